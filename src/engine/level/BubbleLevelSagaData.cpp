/*
 * Keeps the player's best result and number of attempts for each level, with totals over all
 * levels, and turns them into JSON text and back. The totals aren't stored: loading adds them up
 * again, and each later change to a record adjusts them by the difference. The text is cached in
 * blocks of neighbouring levels, and a change discards only the block it falls in. A snapshot
 * shares the blocks and builds missing text when it is called, so the records can go on changing
 * meanwhile. Code that changes a record must get it through RecordToChange, or the cached text
 * goes stale.
 */
#include "engine/level/BubbleLevelSagaData.h"

#include "core/containers/KESLogger.h"
#include "engine/records/RecordValues.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"

#include <algorithm>
#include <mutex>

namespace vorpex
{
namespace
{

// These names are part of the stored text; with a changed name, a player's existing records would
// read as 0.
constexpr std::string_view BEST_PLAY_NUM_POPPED_KEY = "NUM_POPPED_KEY";
constexpr std::string_view BEST_PLAY_NUM_DROPPED_KEY = "NUM_DROPPED_KEY";
constexpr std::string_view BEST_PLAY_NUM_REMAINING_KEY = "NUM_REMAINING_KEY";
constexpr std::string_view BEST_PLAY_SCORE_EARNED_KEY = "SCORE_EARNED_KEY";
constexpr std::string_view BEST_PLAY_STARS_EARNED_KEY = "STARS_EARNED_KEY";
constexpr std::string_view NUM_ATTEMPTS_KEY = "NUM_ATTEMPTS";
constexpr std::string_view NUM_ATTEMPTS_PLAYED_KEY = "NUM_ATTEMPTS_PLAYED";

// Block 0 holds levels 1 to 63, as there is no level 0, block 1 holds 64 to 127, and so on.
constexpr int LEVELS_IN_BLOCK = 64;

constexpr int MAX_STARS = 3;
constexpr int MAX_SCORE = 1'000'000'000;
constexpr int MAX_BUBBLES = 1'000'000;
/// Of attempts, and of shots left: their sums over all levels must fit into an int.
constexpr int MAX_SUMMED = 20'000;
// Dividing instead of multiplying keeps the check itself from overflowing. With 20,000 for each
// level it holds up to a MAX_LEVEL_NUMBER of 107,374.
static_assert(MAX_SUMMED <= std::numeric_limits<int>::max() / BubbleLevelSagaData::MAX_LEVEL_NUMBER);

/// 0, and a message, for a number that no play can have given.
int GetRecordedCount(const JsonObject& record, std::string_view key, int highest)
{
    const int count = GetIntValue(record, key, 0);
    // Values out of range are dropped, not cut down: 4 stars with a limit of 3 count as 0 stars.
    if (count >= 0 && count <= highest)
        return count;
    KESLogger::LogErrorFormat("\"{0}\" of a level's record is ignored: {1} isn't between 0 and {2}.", key,
                              count, highest);
    return 0;
}

} // namespace

// Stars decide, and the score only breaks a tie: 3 stars with 4000 points replace 2 stars with
// 5000. An equal result keeps the old one. The result is replaced as a whole, so single numbers,
// such as the shots left, can go down.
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
    // The best result has to be filled before numAttemptsPlayed, whose fallback asks it whether
    // the level has been won, giving 1 or 0.
    bestPlayResults.numPopped = GetRecordedCount(dictionary, BEST_PLAY_NUM_POPPED_KEY, MAX_BUBBLES);
    bestPlayResults.numDropped = GetRecordedCount(dictionary, BEST_PLAY_NUM_DROPPED_KEY, MAX_BUBBLES);
    bestPlayResults.numRemaining = GetRecordedCount(dictionary, BEST_PLAY_NUM_REMAINING_KEY, MAX_SUMMED);
    bestPlayResults.scoreEarned = GetRecordedCount(dictionary, BEST_PLAY_SCORE_EARNED_KEY, MAX_SCORE);
    bestPlayResults.starsEarned = GetRecordedCount(dictionary, BEST_PLAY_STARS_EARNED_KEY, MAX_STARS);
    numAttempts = GetRecordedCount(dictionary, NUM_ATTEMPTS_KEY, MAX_SUMMED);
    // Older records don't tell: whoever has won has played.
    numAttemptsPlayed = dictionary.contains(NUM_ATTEMPTS_PLAYED_KEY)
                            ? GetRecordedCount(dictionary, NUM_ATTEMPTS_PLAYED_KEY, MAX_SUMMED)
                            : bestPlayResults.HasBeenWon();
}

std::string BubbleLevelPlayData::ToString() const
{
    return Format("PlayData[attempts:{0}, attemptsPlayed:{1}, popped:{2}, dropped:{3}, score:{4}, stars:{5}]",
                  numAttempts, numAttemptsPlayed, bestPlayResults.numPopped, bestPlayResults.numDropped,
                  bestPlayResults.scoreEarned, bestPlayResults.starsEarned);
}

// Null for a level without a record. The pointer survives the adding of other levels, since a
// std::map doesn't move its entries, but not LoadStoredText.
const BubbleLevelPlayData* BubbleLevelSagaData::GetPlayDataForLevel(int levelNum) const
{
    const auto found = allLevelsPlayData.find(levelNum);
    return found == allLevelsPlayData.end() ? nullptr : &found->second;
}

// 0 stands both for a level without a record and for one not won yet.
int BubbleLevelSagaData::GetStarCountForLevel(int levelNum) const
{
    const BubbleLevelPlayData* level = GetPlayDataForLevel(levelNum);
    return level ? level->bestPlayResults.starsEarned : 0;
}

int BubbleLevelSagaData::GetHighestLevelReached() const
{
    if (allLevelsPlayData.empty())
        return 1;
    // The map is sorted by level, so its last entry is the highest. If that is level 12, the
    // answer is 13 when it has been won and 12 when not; the cap keeps a win on the last level
    // from leading beyond it.
    const auto& [levelNum, level] = *allLevelsPlayData.rbegin();
    return std::min(levelNum + level.bestPlayResults.HasBeenWon(), MAX_LEVEL_NUMBER);
}

// Discards the cached text of the level's block and returns the record, creating an empty one if
// needed. Level 130 lies in block 2. Snapshots taken earlier hold their own pointers to the old
// block and aren't affected.
BubbleLevelPlayData& BubbleLevelSagaData::RecordToChange(int levelNum)
{
    if (const std::size_t block = levelNum / LEVELS_IN_BLOCK; block < storedBlocks.size())
        storedBlocks[block] = nullptr;
    return allLevelsPlayData[levelNum];
}

void BubbleLevelSagaData::UpdateWithNewAttempt(int levelNum)
{
    RecordToChange(levelNum).IncrementAttempts();
    ++numGamesDealtTotal;
}

void BubbleLevelSagaData::HandleAttemptStarted(int levelNum)
{
    // A level without a record is passed over; asking first keeps RecordToChange from creating
    // one.
    if (allLevelsPlayData.contains(levelNum))
        RecordToChange(levelNum).IncrementAttemptsPlayed();
}

void BubbleLevelSagaData::UpdateWithNewLevelPlayed(int levelNum,
                                                   const BubbleLevelPlayedResults& playedResults)
{
    BubbleLevelPlayData& level = RecordToChange(levelNum);
    // Must be a copy, because the update overwrites the record and the totals need the difference.
    const BubbleLevelPlayedResults before = level.bestPlayResults;
    level.UpdateWithResults(playedResults);
    numStarsEarnedTotal += level.bestPlayResults.starsEarned - before.starsEarned;
    // Can be negative: if a better result has 5 shots left where the old one had 8, the total
    // falls by 3.
    numShotsLeftTotal += level.bestPlayResults.numRemaining - before.numRemaining;
    // Counts a level once, at its first win; later wins start from more than 0 stars.
    numCompletedGames += before.starsEarned == 0 && level.bestPlayResults.starsEarned > 0;
}

/// Records that never change, and their piece of the stored text, made by the first thread that needs it.
class BubbleLevelSagaData::StoredBlock
{
public:
    // Copies the records of levels firstLevel to firstLevel + 63, so the text can be made later
    // without touching the map, which may have changed by then.
    StoredBlock(const std::map<int, BubbleLevelPlayData>& all, int firstLevel)
        : records(all.lower_bound(firstLevel), all.lower_bound(firstLevel + LEVELS_IN_BLOCK))
    {
    }

    /// With a comma behind each member.
    const std::string& Members()
    {
        // Several snapshots can share a block and be called on different threads; the lock lets
        // one of them make the text while the others wait.
        const std::lock_guard lock(mutex);
        if (members.empty())
            members = MakeMembers();
        return members;
    }

private:
    std::string MakeMembers() const
    {
        std::string text;
        for (const auto& [levelNum, level] : records) // each level's record is a text inside the text
            text += '"' + std::to_string(levelNum) + "\":" + Json(SaveDataToJson(level)).Write() + ',';
        return text;
    }

    const std::vector<std::pair<int, BubbleLevelPlayData>> records;
    std::mutex mutex;
    std::string members;
};

std::function<std::string()> BubbleLevelSagaData::SnapshotOfStoredText() const
{
    // Sized by the highest level: 130 needs 130 / 64 + 1 = 3 blocks. New places start out null and
    // are filled below, like those RecordToChange has emptied.
    storedBlocks.resize(allLevelsPlayData.empty() ? 0
                                                  : allLevelsPlayData.rbegin()->first / LEVELS_IN_BLOCK + 1);
    for (int block = 0; block < std::ssize(storedBlocks); ++block)
        if (!storedBlocks[block])
            storedBlocks[block] = std::make_shared<StoredBlock>(allLevelsPlayData, block * LEVELS_IN_BLOCK);
    // Captures the pointers, not the board of records itself, so the function doesn't depend on
    // this object and can run after it has changed or gone.
    return [blocks = storedBlocks] {
        std::string text = "{";
        for (const auto& block : blocks)
            text += block->Members();
        // Blocks without records add nothing, so at most one comma is left over at the end. With
        // no records at all the text is {}.
        if (text.ends_with(','))
            text.pop_back();
        text += '}';
        return text;
    };
}

void BubbleLevelSagaData::LoadStoredText(std::string_view text)
{
    *this = {};
    const std::optional<Json> root = Json::TryParse(text);
    // A text that can't be read leaves no records at all, as everything was cleared before.
    if (!root || !root->AsObject())
        return;
    for (const auto& [key, record] : *root->AsObject()) {
        const std::optional<int> levelNum = ParseInt(key);
        // The upper limit also keeps the totals within an int, as the assertion on MAX_SUMMED
        // counts on at most that many levels.
        if (!levelNum || *levelNum < 1 || *levelNum > MAX_LEVEL_NUMBER) {
            KESLogger::LogErrorFormat("The record of level {0} names no level and is left out", key);
            continue;
        }
        BubbleLevelPlayData& level = allLevelsPlayData[*levelNum];
        LoadDataFromJson(level, record.TextOr(""));
        // Rebuilt from the values after LoadData has checked them, so a number it rejected counts
        // as 0 here too.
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
