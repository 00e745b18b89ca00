// The player's progress on the numbered levels. Level numbers count from 1.
#pragma once

#include "engine/records/IVorpexSerializable.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

/// One game's result.
struct BubbleLevelPlayedResults {
    int numPopped = 0;
    int numDropped = 0;
    int numRemaining = 0; // shots left
    int scoreEarned = 0;
    int starsEarned = 0;

    bool HasBeenWon() const { return scoreEarned > 0 || starsEarned > 0; }
    bool operator==(const BubbleLevelPlayedResults&) const = default;
};

/// One level's progress.
class BubbleLevelPlayData : public IVorpexSerializable
{
public:
    int numAttempts = 0;       // times dealt
    int numAttemptsPlayed = 0; // of these, with at least one shot
    BubbleLevelPlayedResults bestPlayResults;

    /// Takes the result if it has more stars, or as many and a higher score.
    void UpdateWithResults(const BubbleLevelPlayedResults& results);
    void IncrementAttempts() { ++numAttempts; }
    void IncrementAttemptsPlayed() { ++numAttemptsPlayed; }

    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;
    std::string ToString() const;
};

/// The player's progress on all levels.
class BubbleLevelSagaData
{
public:
    static constexpr std::string_view LEVEL_SAGA_DATA_KEY = "BubbleLevelSagaData";
    /// Nobody gets further, although the levels repeat; a higher number in a save is damage.
    static constexpr int MAX_LEVEL_NUMBER = 100'000;

    /// Null for a level that was never dealt.
    const BubbleLevelPlayData* GetPlayDataForLevel(int levelNum) const;
    int GetStarCountForLevel(int levelNum) const;
    int GetTotalStarCountForAllLevels() const { return numStarsEarnedTotal; }
    int GetTotalShotsLeft() const { return numShotsLeftTotal; }
    int GetTotalCompletedGames() const { return numCompletedGames; }
    int GetNumGamesDealtTotal() const { return numGamesDealtTotal; }
    /// The highest level that was dealt, or that follows a won one; 1 without records.
    int GetHighestLevelReached() const;

    /// Call it when the level is dealt.
    void UpdateWithNewAttempt(int levelNum);
    /// Call it at the first shot of an attempt.
    void HandleAttemptStarted(int levelNum);
    /// Call it when the level is won.
    void UpdateWithNewLevelPlayed(int levelNum, const BubbleLevelPlayedResults& playedResults);

    template <class StorageWriter> void SaveMyData(StorageWriter& writer) const
    {
        writer.SetLazyString(LEVEL_SAGA_DATA_KEY, SnapshotOfStoredText());
    }
    template <class StorageReader> void LoadMyData(StorageReader& reader)
    {
        LoadStoredText(reader.GetString(LEVEL_SAGA_DATA_KEY, ""));
    }
    std::string ToStoredText() const { return SnapshotOfStoredText()(); }
    /// Gives the text of the records as they are now, whenever and on whichever thread it is called.
    std::function<std::string()> SnapshotOfStoredText() const;
    /// Replaces everything by what the text holds. Entries that make no sense are logged and left out.
    void LoadStoredText(std::string_view text);
    std::string ToString() const;

private:
    class StoredBlock;

    BubbleLevelPlayData& RecordToChange(int levelNum);

    std::map<int, BubbleLevelPlayData> allLevelsPlayData;
    /// Every shot saves all levels, so snapshots share copies of the records, in blocks of neighbouring
    /// levels. A block is null from a change until the next snapshot.
    mutable std::vector<std::shared_ptr<StoredBlock>> storedBlocks;
    // Kept up to date with the records, not stored.
    int numStarsEarnedTotal = 0;
    int numShotsLeftTotal = 0;
    int numCompletedGames = 0;
    int numGamesDealtTotal = 0;
};

} // namespace vorpex
