// Bests and averages of won deals.
#pragma once

#include "core/statistics/KESStatistics.h"
#include "samples/game/SampleFeature.h"

namespace vorpex
{

/// Stands before the features that show its records.
class SampleStatistics : public SampleFeature
{
public:
    static constexpr const char* BEST_SCORE = "BestScore";
    static constexpr const char* BEST_TIME = "BestTime";
    static constexpr const char* AVERAGE_SCORE = "AverageScore";

    SampleStatistics();
    static SampleStatistics& Get();

    KESStatistics records;
    // Of the last win. The very first one has nothing to beat.
    bool isNewBestScore = false;
    bool isNewBestTime = false;
    bool IsNewBest() const { return isNewBestScore || isNewBestTime; }
    /// The one of three texts that names the new best.
    LocKey NewBestText(LocKey forScore, LocKey forTime, LocKey forBoth) const;

    void OnWon(SampleEnding& ending) override;
    void AddStatistics(DOVListViewEntryModels& entries) override;
    void ResetStatistics() override { records.ResetAllRecords(); }
    void SaveMyData(KESIStorageWriter& writer) override { records.SaveMyData(writer); }
    void LoadMyData(KESIStorageReader& reader) override { records.LoadMyData(reader); }
};

} // namespace vorpex
