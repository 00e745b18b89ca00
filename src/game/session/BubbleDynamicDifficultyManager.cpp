/*
 * Works out how many shots a level starts with and learns from finished attempts. GetMovesForLevel
 * adds up the level's average, the player's handicap, a reserve and an adjustment.
 * RecordMovesNeeded and RecordLoss feed recentHandicapEntries, from which GetPlayerHandicap takes
 * a median, and SaveMyData and LoadMyData carry that history between runs. LoadMyData also reads
 * the averages, so until it has run a level counts as unmeasured. LoadRemoteConfigDataForNewDeal
 * refreshes the reserves and the adjustment cycle.
 */
#include "game/session/BubbleDynamicDifficultyManager.h"

#include "core/containers/KESLogger.h"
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

// Both keys belong to the players' saved data: after a rename, LoadMyData no longer finds a
// history saved under the old key.
constexpr std::string_view KEY_HISTORY_COUNT = "HandicapHistoryCount";
constexpr std::string_view KEY_HISTORY_ITEM = "HandicapHistoryItem_{0}";
constexpr float MAX_HANDICAP_ENTRY = 10'000; // shots more or fewer than the average

static std::vector<float> ReadAverages(const TextAsset& text)
{
    std::vector<float> averages;
    const std::string_view lines = text.Bytes();
    // Cutting the trailing blanks keeps a final line break from adding a level. If the text is all
    // blanks, npos + 1 wraps to 0 and nothing is left.
    for (const std::string& line : Split(lines.substr(0, lines.find_last_not_of(" \r\n") + 1), '\n')) {
        const std::optional<double> average = ParseReal(line);
        if (!average)
            KESLogger::LogError(Format("{0}: the average of level {1} is no number: \"{2}\"",
                                       text.AssetPath(), averages.size() + 1, line));
        // A bad line still takes its place, with the default of 25, because the position in the
        // vector is the level index; skipping it would shift the levels after it.
        averages.push_back(
            static_cast<float>(average.value_or(BubbleDynamicDifficultyManager::DEFAULT_AVERAGE_SHOTS)));
    }
    return averages;
}

void BubbleDynamicDifficultyManager::LevelAdjustment::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, levelName, bulletAdjustment);
}

// Shots for a level.

int BubbleDynamicDifficultyManager::GetMovesForLevel(int actualLevelIndex) const
{
    // The parts are summed before rounding, so fractions count together: 22.6 + 1.7 with no
    // reserve or adjustment gives 24, not 23 + 2.
    const float moves = GetAverageMovesUsedOnLevel(actualLevelIndex) + GetPlayerHandicap() +
                        static_cast<float>(GetReserveShots(actualLevelIndex)) +
                        static_cast<float>(GetAdjustmentForLevel(actualLevelIndex));
    return RoundToInt(moves);
}

int BubbleDynamicDifficultyManager::GetReserveShots(int actualLevelIndex) const
{
    // Takes the range with the highest start that the level has reached, whatever the order of the
    // array, since remote values may reorder it. With starts 36, 171 and 301, index 199 is level
    // 200 and gets the reserve of 171; level 35 gets defaultReserveShots.
    const LateGameReserve* last = nullptr;
    for (const LateGameReserve& range : lateGameReserves)
        if (range.firstLevel <= actualLevelIndex + 1 && (!last || range.firstLevel > last->firstLevel))
            last = &range;
    return last ? last->reserve : defaultReserveShots;
}

int BubbleDynamicDifficultyManager::GetAdjustmentForLevel(int actualLevelIndex) const
{
    // An adjustment for this very level replaces the cycle value rather than adding to it, and the
    // first match wins.
    for (const LevelAdjustment& adjustment : specificLevelAdjustments)
        if (adjustment.levelName == actualLevelIndex + 1)
            return adjustment.bulletAdjustment;
    // The check for a negative index matters because -1 % 10 is -1 in C++, which lies outside the
    // array.
    return actualLevelIndex < 0 ? 0 : repeatingLevelAdjustmentCycleValues[actualLevelIndex % 10];
}

float BubbleDynamicDifficultyManager::GetAverageMovesUsedOnLevel(int actualLevelIndex) const
{
    const bool isMeasured =
        actualLevelIndex >= 0 && actualLevelIndex < static_cast<int>(avgMovesForEachLevel.size());
    return isMeasured ? avgMovesForEachLevel[actualLevelIndex] : DEFAULT_AVERAGE_SHOTS;
}

// The player's history.

float BubbleDynamicDifficultyManager::GetPlayerHandicap() const
{
    // The check for an empty history is needed even with a minimum of 0: size() - 1 would wrap
    // around below.
    if (GetPlayerHandicapHistorySize() < minimumHistoryNeededToCalculateHandicap ||
        recentHandicapEntries.empty())
        return defaultHandicapWhenNotEnoughHistory;
    // Sorts a copy, because RecordMovesNeeded relies on the oldest entry being first.
    std::vector<float> sorted = recentHandicapEntries;
    std::sort(sorted.begin(), sorted.end());
    // Covers odd and even sizes alike: 7 entries use index 3 twice, 6 entries average indices 2
    // and 3. A median keeps one extreme attempt from moving the handicap much.
    const float median = (sorted[(sorted.size() - 1) / 2] + sorted[sorted.size() / 2]) / 2;
    return std::clamp(median, handicapMinimumValue, handicapMaximumValue);
}

std::string BubbleDynamicDifficultyManager::GetPlayerHandicapOrEmptyString() const
{
    // The prefix marks a value that comes from the default and not from the history, by the same
    // test as in GetPlayerHandicap.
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

void BubbleDynamicDifficultyManager::RecordMovesNeeded(int actualLevelIndex, float moves)
{
    // Stores the difference from the average, not the shots, so that attempts at different levels
    // compare: 30 shots where the average is 25 is stored as 5.
    recentHandicapEntries.push_back(moves - GetAverageMovesUsedOnLevel(actualLevelIndex));
    // Drops the oldest entries beyond the window. A window of 1 or less turns the limit off.
    while (historyWindowSize > 1 && GetPlayerHandicapHistorySize() > historyWindowSize)
        recentHandicapEntries.erase(recentHandicapEntries.begin());
}

void BubbleDynamicDifficultyManager::RecordLoss(int actualLevelIndex, float movesUsed,
                                                float fractionOfLevelFinished)
{
    constexpr float MINIMUM_MOVES = 5;
    constexpr float MINIMUM_FRACTION = 0.5f;
    // The negated comparison also turns away NaN, and it keeps the divisor below at 0.5 or more.
    if (movesUsed < MINIMUM_MOVES || !(fractionOfLevelFinished >= MINIMUM_FRACTION))
        return;
    // Projects the whole level from the part finished, to one decimal: 20 shots for 0.6 of it give
    // 33.33, recorded as 33.3.
    const float movesNeeded = movesUsed / fractionOfLevelFinished;
    RecordMovesNeeded(actualLevelIndex, static_cast<float>(RoundToInt(movesNeeded * 10.0)) / 10);
}

void BubbleDynamicDifficultyManager::SaveMyData(KESIStorageWriter& writer)
{
    writer.SetInt(KEY_HISTORY_COUNT, GetPlayerHandicapHistorySize());
    for (std::size_t i = 0; i < recentHandicapEntries.size(); ++i)
        writer.SetFloat(Format(KEY_HISTORY_ITEM, i), recentHandicapEntries[i]);
}

void BubbleDynamicDifficultyManager::LoadMyData(KESIStorageReader& reader)
{
    recentHandicapEntries.clear();
    // The stored count is held to 0 to 99, so a damaged value can't make the loop run on.
    const int count = std::clamp(reader.GetInt(KEY_HISTORY_COUNT, 0), 0, MAX_HANDICAP_HISTORY_COUNT);
    for (int i = 0; i < count; ++i)
        recentHandicapEntries.push_back(
            reader.GetFloatInRange(Format(KEY_HISTORY_ITEM, i), 0, -MAX_HANDICAP_ENTRY, MAX_HANDICAP_ENTRY));
    // Fills a short history up to the minimum, so after loading the median applies at once. Saved
    // entries 4 and 6 with four defaults of 0 give a median of 0.
    while (GetPlayerHandicapHistorySize() < minimumHistoryNeededToCalculateHandicap)
        recentHandicapEntries.push_back(defaultHandicapWhenNotEnoughHistory);
    // The averages are read once; a later load keeps them.
    if (avgMovesForEachLevel.empty() && csvAvgShotsUsedPerLevelData)
        avgMovesForEachLevel = ReadAverages(*csvAvgShotsUsedPerLevelData);
}

// The remote configuration.

void BubbleDynamicDifficultyManager::ResetToInAppDefaults()
{
    // Sets the working copies only, leaving the described settings as they are. The three ranges
    // share one reserve until the remote configuration tells them apart.
    repeatingLevelAdjustmentCycleValues = levelAdjustmentCycle;
    lateGameReserves = {{{36, defaultReserveShots}, {171, defaultReserveShots}, {301, defaultReserveShots}}};
}

void BubbleDynamicDifficultyManager::LoadRemoteConfigDataForNewDeal()
{
    // Starts from the defaults each time, so the fallbacks passed below are the in-app values and
    // not those of the previous deal.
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
        // The keys go by the last digit of the level number: slot 0 is x1 and slot 9, for levels
        // 10, 20 and so on, is x0.
        adjustment = config.GetRemoteConfigValueIntClamped(
            Format("difficulty_level_x{0}_level_adjustment", (i + 1) % 10), adjustment, -10, 10);
    }
}

void BubbleDynamicDifficultyManager::Describe(FieldVisitor& fields)
{
    // Lists the designer's settings only. The history goes through SaveMyData, and the working
    // reserves and cycle are rebuilt from these fields.
    VORPEX_FIELDS(fields, historyWindowSize, minimumHistoryNeededToCalculateHandicap,
                  defaultHandicapWhenNotEnoughHistory, handicapMinimumValue, handicapMaximumValue,
                  csvAvgShotsUsedPerLevelData, defaultReserveShots, levelAdjustmentCycle,
                  specificLevelAdjustments);
}

} // namespace vorpex
