#include "game/session/BubbleDynamicDifficultyManager.h"

#include "core/managers/KESIStorage.h"
#include "core/remote/FirebaseRemoteConfig.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/scene/Describe.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleDynamicDifficultyManager);

constexpr std::string_view KEY_HISTORY_COUNT = "HandicapHistoryCount";
constexpr std::string_view KEY_HISTORY_ITEM = "HandicapHistoryItem_{0}";
constexpr float MAX_HANDICAP_ENTRY = 10'000; // shots more or fewer than the average

static std::vector<float> ReadAverages(const TextAsset& text)
{
    std::vector<float> averages;
    const std::string_view lines = text.Bytes();
    for (const std::string& line : Split(lines.substr(0, lines.find_last_not_of(" \r\n") + 1), '\n')) {
        const std::optional<double> average = ParseReal(line);
        if (!average)
            LogError(Format("{0}: the average of level {1} is no number: \"{2}\"", text.AssetPath(),
                            averages.size() + 1, line));
        averages.push_back(
            static_cast<float>(average.value_or(BubbleDynamicDifficultyManager::DEFAULT_AVERAGE_SHOTS)));
    }
    return averages;
}

void BubbleDynamicDifficultyManager::LevelAdjustment::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, levelName, bulletAdjustment);
}

void BubbleDynamicDifficultyManager::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, historyWindowSize, minimumHistoryNeededToCalculateHandicap,
                  defaultHandicapWhenNotEnoughHistory, handicapMinimumValue, handicapMaximumValue,
                  csvAvgShotsUsedPerLevelData, defaultReserveShots, levelAdjustmentCycle,
                  specificLevelAdjustments);
}

// Shots for a level.

int BubbleDynamicDifficultyManager::GetMovesForLevel(int argActualLevelIndex) const
{
    const float moves = GetAverageMovesUsedOnLevel(argActualLevelIndex) + GetPlayerHandicap() +
                        static_cast<float>(GetReserveShots(argActualLevelIndex)) +
                        static_cast<float>(GetAdjustmentForLevel(argActualLevelIndex));
    return RoundToInt(moves);
}

int BubbleDynamicDifficultyManager::GetReserveShots(int argActualLevelIndex) const
{
    const LateGameReserve* last = nullptr;
    for (const LateGameReserve& range : lateGameReserves)
        if (range.firstLevel <= argActualLevelIndex + 1 && (!last || range.firstLevel > last->firstLevel))
            last = &range;
    return last ? last->reserve : defaultReserveShots;
}

int BubbleDynamicDifficultyManager::GetAdjustmentForLevel(int argActualLevelIndex) const
{
    for (const LevelAdjustment& adjustment : specificLevelAdjustments)
        if (adjustment.levelName == argActualLevelIndex + 1)
            return adjustment.bulletAdjustment;
    return argActualLevelIndex < 0 ? 0 : repeatingLevelAdjustmentCycleValues[argActualLevelIndex % 10];
}

float BubbleDynamicDifficultyManager::GetAverageMovesUsedOnLevel(int argActualLevelIndex) const
{
    const bool isMeasured =
        argActualLevelIndex >= 0 && argActualLevelIndex < static_cast<int>(avgMovesForEachLevel.size());
    return isMeasured ? avgMovesForEachLevel[argActualLevelIndex] : DEFAULT_AVERAGE_SHOTS;
}

// The player's history.

float BubbleDynamicDifficultyManager::GetPlayerHandicap() const
{
    if (GetPlayerHandicapHistorySize() < minimumHistoryNeededToCalculateHandicap ||
        recentHandicapEntries.empty())
        return defaultHandicapWhenNotEnoughHistory;
    std::vector<float> sorted = recentHandicapEntries;
    std::sort(sorted.begin(), sorted.end());
    const float median = (sorted[(sorted.size() - 1) / 2] + sorted[sorted.size() / 2]) / 2;
    return std::clamp(median, handicapMinimumValue, handicapMaximumValue);
}

std::string BubbleDynamicDifficultyManager::GetPlayerHandicapOrEmptyString() const
{
    const bool isShort = GetPlayerHandicapHistorySize() < minimumHistoryNeededToCalculateHandicap;
    return Format(isShort ? "Default: {0:N1}" : "{0:N1}", GetPlayerHandicap());
}

std::string BubbleDynamicDifficultyManager::GetPlayerHandicapHistoryString() const
{
    std::vector<std::string> entries;
    for (const float entry : recentHandicapEntries)
        entries.push_back(ToText(entry));
    return Join(entries, ", ");
}

void BubbleDynamicDifficultyManager::RecordMovesNeeded(int argActualLevelIndex, float argMoves)
{
    recentHandicapEntries.push_back(argMoves - GetAverageMovesUsedOnLevel(argActualLevelIndex));
    while (historyWindowSize > 1 && GetPlayerHandicapHistorySize() > historyWindowSize)
        recentHandicapEntries.erase(recentHandicapEntries.begin());
}

void BubbleDynamicDifficultyManager::RecordLoss(int argActualLevelIndex, float argMovesUsed,
                                                float argFractionOfLevelFinished)
{
    constexpr float MINIMUM_MOVES = 5;
    constexpr float MINIMUM_FRACTION = 0.5f;
    if (argMovesUsed < MINIMUM_MOVES || !(argFractionOfLevelFinished >= MINIMUM_FRACTION))
        return;
    const float movesNeeded = argMovesUsed / argFractionOfLevelFinished;
    RecordMovesNeeded(argActualLevelIndex, static_cast<float>(RoundToInt(movesNeeded * 10.0)) / 10);
}

void BubbleDynamicDifficultyManager::SaveMyData(KESIStorageWriter& argWriter)
{
    argWriter.SetInt(KEY_HISTORY_COUNT, GetPlayerHandicapHistorySize());
    for (std::size_t i = 0; i < recentHandicapEntries.size(); ++i)
        argWriter.SetFloat(Format(KEY_HISTORY_ITEM, i), recentHandicapEntries[i]);
}

void BubbleDynamicDifficultyManager::LoadMyData(KESIStorageReader& argReader)
{
    recentHandicapEntries.clear();
    const int count = std::clamp(argReader.GetInt(KEY_HISTORY_COUNT, 0), 0, MAX_HANDICAP_HISTORY_COUNT);
    for (int i = 0; i < count; ++i)
        recentHandicapEntries.push_back(argReader.GetFloatInRange(Format(KEY_HISTORY_ITEM, i), 0,
                                                                  -MAX_HANDICAP_ENTRY, MAX_HANDICAP_ENTRY));
    while (GetPlayerHandicapHistorySize() < minimumHistoryNeededToCalculateHandicap)
        recentHandicapEntries.push_back(defaultHandicapWhenNotEnoughHistory);
    if (avgMovesForEachLevel.empty() && csvAvgShotsUsedPerLevelData)
        avgMovesForEachLevel = ReadAverages(*csvAvgShotsUsedPerLevelData);
}

// The remote configuration.

void BubbleDynamicDifficultyManager::ResetToInAppDefaults()
{
    repeatingLevelAdjustmentCycleValues = levelAdjustmentCycle;
    lateGameReserves = {{{36, defaultReserveShots}, {171, defaultReserveShots}, {301, defaultReserveShots}}};
}

void BubbleDynamicDifficultyManager::LoadRemoteConfigDataForNewDeal()
{
    ResetToInAppDefaults();
    const FirebaseRemoteConfig& config = FirebaseRemoteConfig::Shared();
    for (std::size_t i = 0; i < lateGameReserves.size(); ++i) {
        LateGameReserve& range = lateGameReserves[i];
        range.firstLevel = config.GetRemoteConfigValueInt(
            Format("difficulty_level_range_{0}_start_level", i + 1), range.firstLevel);
        range.reserve = config.GetRemoteConfigValueIntClamped(
            Format("difficulty_level_range_{0}_reserve", i + 1), range.reserve, -5, 5);
    }
    for (int i = 0; i < 10; ++i) {
        int& adjustment = repeatingLevelAdjustmentCycleValues[i];
        adjustment = config.GetRemoteConfigValueIntClamped(
            Format("difficulty_level_x{0}_level_adjustment", (i + 1) % 10), adjustment, -10, 10);
    }
}

} // namespace vorpex
