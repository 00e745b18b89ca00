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
    void SetValue(int value);

    void Reset() override;
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;
    std::string ValueString(const Culture& culture) const override;
    std::string ToString() const override;
    void Copy(const KESRecord& source) override;

protected:
    static constexpr int SMALLEST = std::numeric_limits<int>::min();
    static constexpr int LARGEST = std::numeric_limits<int>::max();
    static bool IsUnsetMarker(int value) { return value == SMALLEST || value == LARGEST; }

    KESSingleIntRecordBase(std::string key, int argUnsetValue)
        : KESRecord(std::move(key)), _value(argUnsetValue), unsetValue(argUnsetValue)
    {
    }

private:
    int _value;
    int unsetValue;
};

class KESIntRecord : public KESSingleIntRecordBase
{
public:
    explicit KESIntRecord(std::string key) : KESSingleIntRecordBase(std::move(key), 0) {}
    void Update(int value) { SetValue(value); }
};

class KESCumulativeIntRecord : public KESSingleIntRecordBase,
                               public KESICombinableRecord<KESCumulativeIntRecord>
{
public:
    explicit KESCumulativeIntRecord(std::string key) : KESSingleIntRecordBase(std::move(key), 0) {}
    /// Returns the new total, which stops short of the two markers.
    int Update(int amount);
    void Combine(const KESCumulativeIntRecord& other) override;
    void MergeFromCloud(KESIStorageReader& newData, KESIStorageReader* previousData) override;

private:
    void SetTotal(long long total);
};

class KESMinMaxIntRecordBase : public KESSingleIntRecordBase,
                               public KESICombinableRecord<KESMinMaxIntRecordBase>
{
public:
    /// True for the first value, and for one that is strictly better than the best so far.
    bool Update(int argValue);
    void Combine(const KESMinMaxIntRecordBase& other) override;
    void MergeFromCloud(KESIStorageReader& newData, KESIStorageReader* previousData) override;

protected:
    using KESSingleIntRecordBase::KESSingleIntRecordBase;
    virtual bool Beats(int value, int best) const = 0;
};

class KESMaximumIntRecord : public KESMinMaxIntRecordBase
{
public:
    explicit KESMaximumIntRecord(std::string key) : KESMinMaxIntRecordBase(std::move(key), SMALLEST) {}

protected:
    bool Beats(int value, int best) const override { return value > best; }
};

class KESMinimumIntRecord : public KESMinMaxIntRecordBase
{
public:
    explicit KESMinimumIntRecord(std::string key) : KESMinMaxIntRecordBase(std::move(key), LARGEST) {}

protected:
    bool Beats(int value, int best) const override { return value < best; }
};

} // namespace vorpex
