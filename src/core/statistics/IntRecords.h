// Records of one number: the last, the total, the highest, the lowest.
#pragma once

#include "core/statistics/KESRecord.h"

#include <limits>

namespace vorpex
{

/// The smallest and the largest int mean "not set": they are saved as they are, and read as 0.
class KESSingleIntRecordBase : public KESRecord
{
public:
    int value() const { return IsUnsetMarker(_value) ? 0 : _value; }
    void SetValue(int argValue);

    void Reset() override;
    void SaveMyData(KESIStorageWriter& argWriter) override;
    void LoadMyData(KESIStorageReader& argReader) override;
    std::string ValueString(const Culture& argCulture) const override;
    std::string ToString() const override;
    void Copy(const KESRecord& argSource) override;

protected:
    static constexpr int SMALLEST = std::numeric_limits<int>::min();
    static constexpr int LARGEST = std::numeric_limits<int>::max();
    static bool IsUnsetMarker(int argValue) { return argValue == SMALLEST || argValue == LARGEST; }

    KESSingleIntRecordBase(std::string argKey, int argUnsetValue)
        : KESRecord(std::move(argKey)), _value(argUnsetValue), unsetValue(argUnsetValue)
    {
    }

private:
    int _value;
    int unsetValue;
};

class KESIntRecord : public KESSingleIntRecordBase
{
public:
    explicit KESIntRecord(std::string argKey) : KESSingleIntRecordBase(std::move(argKey), 0) {}
    void Update(int argValue) { SetValue(argValue); }
};

class KESCumulativeIntRecord : public KESSingleIntRecordBase,
                               public KESICombinableRecord<KESCumulativeIntRecord>
{
public:
    explicit KESCumulativeIntRecord(std::string argKey) : KESSingleIntRecordBase(std::move(argKey), 0) {}
    /// Returns the new total, which stops short of the two markers.
    int Update(int argAmount);
    void Combine(const KESCumulativeIntRecord& argOther) override;
    void MergeFromCloud(KESIStorageReader& argNewData, KESIStorageReader* argPreviousData) override;

private:
    void SetTotal(long long argTotal);
};

class KESMinMaxIntRecordBase : public KESSingleIntRecordBase,
                               public KESICombinableRecord<KESMinMaxIntRecordBase>
{
public:
    /// True for the first value, and for one that is strictly better than the best so far.
    bool Update(int argValue);
    void Combine(const KESMinMaxIntRecordBase& argOther) override;
    void MergeFromCloud(KESIStorageReader& argNewData, KESIStorageReader* argPreviousData) override;

protected:
    using KESSingleIntRecordBase::KESSingleIntRecordBase;
    virtual bool Beats(int argValue, int argBest) const = 0;
};

class KESMaximumIntRecord : public KESMinMaxIntRecordBase
{
public:
    explicit KESMaximumIntRecord(std::string argKey) : KESMinMaxIntRecordBase(std::move(argKey), SMALLEST) {}

protected:
    bool Beats(int argValue, int argBest) const override { return argValue > argBest; }
};

class KESMinimumIntRecord : public KESMinMaxIntRecordBase
{
public:
    explicit KESMinimumIntRecord(std::string argKey) : KESMinMaxIntRecordBase(std::move(argKey), LARGEST) {}

protected:
    bool Beats(int argValue, int argBest) const override { return argValue < argBest; }
};

} // namespace vorpex
