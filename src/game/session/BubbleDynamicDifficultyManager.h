#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "platform/scene/Describe.h"
#include "platform/scene/TextAsset.h"

#include <array>
#include <string>
#include <vector>

namespace vorpex
{

/// How many shots a level starts with: the average of all players, and how this one has done lately. Indices
/// are those of the levels really played, after looping and replacement.
class BubbleDynamicDifficultyManager : public KESSingletonManagerBehaviour<BubbleDynamicDifficultyManager>
{
public:
    static constexpr int MAX_HANDICAP_HISTORY_COUNT = 99;
    static constexpr float DEFAULT_AVERAGE_SHOTS = 25; // of levels that nobody measured

    void DoFirstUpdate() override { ResetToInAppDefaults(); }
    void DoUpdate(const KESTimeVals&) override {}
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;
    void LoadRemoteConfigDataForNewDeal();

    int GetMovesForLevel(int actualLevelIndex) const;
    int GetReserveShots(int actualLevelIndex) const;
    int GetAdjustmentForLevel(int actualLevelIndex) const;
    float GetAverageMovesUsedOnLevel(int actualLevelIndex) const;
    /// How many more shots than the average this player needs; less than 0 for a good one.
    float GetPlayerHandicap() const;
    std::string GetPlayerHandicapOrEmptyString() const;

    void RecordMovesNeeded(int actualLevelIndex, float moves);
    void RecordWin(int actualLevelIndex, float moves) { RecordMovesNeeded(actualLevelIndex, moves); }
    /// Records a lost attempt of at least 5 shots and half the level, as if the player had gone on at the
    /// same pace.
    void RecordLoss(int actualLevelIndex, float movesUsed, float fractionOfLevelFinished);

    int GetPlayerHandicapHistorySize() const { return static_cast<int>(recentHandicapEntries.size()); }
    std::string GetPlayerHandicapHistoryString() const;
    void ClearHistory() { recentHandicapEntries.clear(); }

    void Describe(FieldVisitor& fields) override;

private:
    struct LevelAdjustment {
        int levelName = 0; // level number
        int bulletAdjustment = 0;
        void Describe(FieldVisitor& fields);
    };
    struct LateGameReserve {
        int firstLevel = 0; // level number
        int reserve = 0;
    };
    void ResetToInAppDefaults();

    std::vector<float> recentHandicapEntries; // oldest first
    int historyWindowSize = 10;
    int minimumHistoryNeededToCalculateHandicap = 6;
    float defaultHandicapWhenNotEnoughHistory = 0;
    float handicapMinimumValue = -8;
    float handicapMaximumValue = 30;
    std::shared_ptr<TextAsset> csvAvgShotsUsedPerLevelData; // one number a line, by level index
    std::vector<float> avgMovesForEachLevel;
    int defaultReserveShots = 0;
    std::array<int, 10> levelAdjustmentCycle{}; // by level index modulo 10
    std::vector<LevelAdjustment> specificLevelAdjustments;
    // These two follow the remote configuration.
    std::array<int, 10> repeatingLevelAdjustmentCycleValues{};
    std::array<LateGameReserve, 3> lateGameReserves;
};

} // namespace vorpex
