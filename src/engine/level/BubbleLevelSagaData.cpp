#include "engine/level/BubbleLevelSagaData.h"

#include "core/containers/KESLogger.h"
#include "engine/records/RecordValues.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"

namespace vorpex
{

namespace
{

constexpr std::string_view BEST_PLAY_NUM_POPPED_KEY = "NUM_POPPED_KEY";
constexpr std::string_view BEST_PLAY_NUM_DROPPED_KEY = "NUM_DROPPED_KEY";
constexpr std::string_view BEST_PLAY_NUM_REMAINING_KEY = "NUM_REMAINING_KEY";
constexpr std::string_view BEST_PLAY_SCORE_EARNED_KEY = "SCORE_EARNED_KEY";
constexpr std::string_view BEST_PLAY_STARS_EARNED_KEY = "STARS_EARNED_KEY";
constexpr std::string_view NUM_ATTEMPTS_KEY = "NUM_ATTEMPTS";
constexpr std::string_view NUM_ATTEMPTS_PLAYED_KEY = "NUM_ATTEMPTS_PLAYED";

} // namespace

void BubbleLevelPlayData::UpdateWithResults(const BubbleLevelPlayedResults& results)
{
    const bool hasMoreStars = results.starsEarned > bestPlayResults.starsEarned;
    const bool hasAsManyStars = results.starsEarned == bestPlayResults.starsEarned;
    if (hasMoreStars || (hasAsManyStars && results.scoreEarned > bestPlayResults.scoreEarned))
        bestPlayResults = results;
}

void BubbleLevelPlayData::SaveData(JsonObject& dictionary) const
{
    dictionary[BEST_PLAY_NUM_POPPED_KEY] = bestPlayResults.numPopped;
    dictionary[BEST_PLAY_NUM_DROPPED_KEY] = bestPlayResults.numDropped;
    dictionary[BEST_PLAY_NUM_REMAINING_KEY] = bestPlayResults.numRemaining;
    dictionary[BEST_PLAY_SCORE_EARNED_KEY] = bestPlayResults.scoreEarned;
    dictionary[BEST_PLAY_STARS_EARNED_KEY] = bestPlayResults.starsEarned;
    dictionary[NUM_ATTEMPTS_KEY] = numAttempts;
    dictionary[NUM_ATTEMPTS_PLAYED_KEY] = numAttemptsPlayed;
}

void BubbleLevelPlayData::LoadData(const JsonObject& dictionary)
{
    bestPlayResults.numPopped = GetIntValue(dictionary, BEST_PLAY_NUM_POPPED_KEY, 0);
    bestPlayResults.numDropped = GetIntValue(dictionary, BEST_PLAY_NUM_DROPPED_KEY, 0);
    bestPlayResults.numRemaining = GetIntValue(dictionary, BEST_PLAY_NUM_REMAINING_KEY, 0);
    bestPlayResults.scoreEarned = GetIntValue(dictionary, BEST_PLAY_SCORE_EARNED_KEY, 0);
    bestPlayResults.starsEarned = GetIntValue(dictionary, BEST_PLAY_STARS_EARNED_KEY, 0);
    numAttempts = GetIntValue(dictionary, NUM_ATTEMPTS_KEY, 0);
    // Older records don't tell: whoever has won has played.
    const int fallback = dictionary.contains(NUM_ATTEMPTS_PLAYED_KEY) ? 0 : bestPlayResults.HasBeenWon();
    numAttemptsPlayed = GetIntValue(dictionary, NUM_ATTEMPTS_PLAYED_KEY, fallback);
}

std::string BubbleLevelPlayData::ToString() const
{
    return Format("PlayData[attempts:{0}, attemptsPlayed:{1}, popped:{2}, dropped:{3}, score:{4}, stars:{5}]",
                  numAttempts, numAttemptsPlayed, bestPlayResults.numPopped, bestPlayResults.numDropped,
                  bestPlayResults.scoreEarned, bestPlayResults.starsEarned);
}

const BubbleLevelPlayData* BubbleLevelSagaData::GetPlayDataForLevel(int levelNum) const
{
    const auto found = allLevelsPlayData.find(levelNum);
    return found == allLevelsPlayData.end() ? nullptr : &found->second;
}

int BubbleLevelSagaData::GetStarCountForLevel(int levelNum) const
{
    const BubbleLevelPlayData* level = GetPlayDataForLevel(levelNum);
    return level ? level->bestPlayResults.starsEarned : 0;
}

void BubbleLevelSagaData::UpdateWithNewAttempt(int levelNum)
{
    allLevelsPlayData[levelNum].IncrementAttempts();
    ++numGamesDealtTotal;
}

void BubbleLevelSagaData::HandleAttemptStarted(int levelNum)
{
    if (const auto found = allLevelsPlayData.find(levelNum); found != allLevelsPlayData.end())
        found->second.IncrementAttemptsPlayed();
}

void BubbleLevelSagaData::UpdateWithNewLevelPlayed(int levelNum,
                                                   const BubbleLevelPlayedResults& playedResults)
{
    BubbleLevelPlayData& level = allLevelsPlayData[levelNum];
    const BubbleLevelPlayedResults before = level.bestPlayResults;
    level.UpdateWithResults(playedResults);
    numStarsEarnedTotal += level.bestPlayResults.starsEarned - before.starsEarned;
    numShotsLeftTotal += level.bestPlayResults.numRemaining - before.numRemaining;
    numCompletedGames += before.starsEarned == 0 && level.bestPlayResults.starsEarned > 0;
}

std::string BubbleLevelSagaData::ToStoredText() const
{
    // Each level's record is a text inside the text.
    std::vector<JsonObject::Member> records;
    for (const auto& [levelNum, level] : allLevelsPlayData)
        records.emplace_back(std::to_string(levelNum), SaveDataToJson(level));
    return Json(JsonObject(std::move(records))).Write();
}

void BubbleLevelSagaData::LoadStoredText(std::string_view text)
{
    *this = {};
    const std::optional<Json> root = Json::TryParse(text);
    if (!root || !root->AsObject())
        return;
    for (const auto& [key, record] : *root->AsObject()) {
        const std::optional<int> levelNum = ParseInt(key);
        if (!levelNum) {
            KESLogger::LogErrorFormat("The record of level {0} names no level and is left out", key);
            continue;
        }
        BubbleLevelPlayData& level = allLevelsPlayData[*levelNum];
        LoadDataFromJson(level, record.TextOr(""));
        numStarsEarnedTotal += level.bestPlayResults.starsEarned;
        numShotsLeftTotal += level.bestPlayResults.numRemaining;
        numGamesDealtTotal += level.numAttempts;
        numCompletedGames += level.bestPlayResults.starsEarned > 0;
    }
}

std::string BubbleLevelSagaData::ToString() const
{
    std::string lines;
    for (const auto& [levelNum, level] : allLevelsPlayData)
        lines += Format("Level {0} - {1}\n", levelNum, level);
    return lines;
}

} // namespace vorpex
