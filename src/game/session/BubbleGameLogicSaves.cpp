// The session's part of the save, and progress restored from a support link.
#include "game/session/BubbleGameLogic.h"

#include "core/app/RestoreLinks.h"
#include "core/containers/KESLogger.h"
#include "core/managers/Saved.h"
#include "core/time/KESTimers.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/stage/SessionMap.h"
#include "game/session/stage/SessionScreens.h"
#include "platform/base/Numbers.h"

#include <algorithm>

namespace vorpex
{

// These names are what the save is read by: a renamed key finds nothing in the saves that players
// already have, and its value is lost to them.
constexpr std::string_view KEY_BOARD = "BoardModel";
constexpr std::string_view KEY_IN_PROGRESS = "GameInProgress";
constexpr std::string_view KEY_NOTIFICATION_PROMPT = "HasSeenAndroidNotificationPrompt";
constexpr std::string_view KEY_LEVEL = "LevelIndex";
constexpr std::string_view KEY_HIGHEST_LEVEL = "HighestLevelIndex";
constexpr std::string_view KEY_REPLAYS = "CurrentReplayCount";
constexpr std::string_view KEY_EASING_REPLAYS = "CurrentReplayEasingCount";
constexpr std::string_view KEY_RESERVE_SHOTS = "CurrentReserveShots";
constexpr std::string_view KEY_EASING_SHOTS = "CurrentReplayEasingShots";
constexpr std::string_view KEY_BULLETS = "NumBullets";
constexpr std::string_view KEY_BASIC_SHOTS = "NumBasicShotsUsed";
constexpr std::string_view KEY_START_STATE = "CurrLevelStartState";
constexpr std::string_view KEY_ELAPSED_SECONDS = "CurrGameElapsedTime";
constexpr std::string_view KEY_SWAPS = "TotalNumSwaps";
constexpr std::string_view KEY_CURRENT_BULLET = "CurrentBullet";
constexpr std::string_view KEY_SECOND_BULLET = "SecondBullet";
constexpr std::string_view KEY_THIRD_BULLET = "ThridBullet"; // sic: saves have it
constexpr std::string_view KEY_PRIZE_BOX_SKIP = "LevelIndexToSkipForPrizeBoxScheduleGeneration";

// An absent record is saved as empty text, which LoadBoard turns back into a null board.
template <class Record> static std::string TextOf(const Record& record)
{
    return record ? SaveDataToJson(*record) : std::string();
}

/// The level format takes any numbers; the shooter and the screen don't.
static bool IsPlayable(const BubbleBoard& board)
{
    constexpr float NEAREST_SHOOTER = 1; // rows
    constexpr float FARTHEST_SHOOTER = 30;
    // Each bubble must lie on a valid cell. The colour check applies to BubbleBasic alone, from 0
    // to NUM_COLORS - 1, since an index outside it has no colour; other kinds pass on position.
    const auto isSound = [&board](const BubblePtr& bubble) {
        const auto* basic = dynamic_cast<const BubbleBasic*>(bubble.get());
        return board.IsValid(bubble->position) &&
               (!basic || (basic->colorIndex >= 0 && basic->colorIndex < BubbleBoard::NUM_COLORS));
    };
    // A board without bubbles passes, as all_of is true for an empty list. A distance that is not
    // a number fails, because both comparisons with it are false.
    return board.numCols > 1 && board.shooterToBottomRowDist >= NEAREST_SHOOTER &&
           board.shooterToBottomRowDist <= FARTHEST_SHOOTER &&
           std::ranges::all_of(board.GetAllBubbles(), isSound);
}

// Compares which colours occur and ignores the mapped values. Colours {0, 2} in play against a
// start of {0, 1, 2} pass; a 4 in play would fail.
static bool HasAllColorsOf(const BubbleBoard& played, const BubbleBoard& start)
{
    const std::map<int, int> startColors = start.GetBubbleColorPriorityMap();
    return std::ranges::all_of(played.GetBubbleColorPriorityMap(),
                               [&](const auto& color) { return startColors.contains(color.first); });
}

// Gives null for empty, unreadable or unplayable text alike. RepairAttempt takes a null active
// board as a damaged attempt, while LoadMyData replaces a null start state with a copy of the
// board in play.
std::unique_ptr<BubbleBoard> BubbleGameLogic::LoadBoard(const std::string& text)
{
    auto board = std::make_unique<BubbleBoard>();
    // The order matters: IsPlayable must only judge a board that has been filled from the text.
    const bool isSound = !text.empty() && LoadDataFromJson(*board, text) && IsPlayable(*board);
    return isSound ? std::move(board) : nullptr;
}

static BulletBubblePtr LoadBullet(const std::string& text)
{
    const std::optional<Json> record = Json::TryParse(text);
    return record ? BulletBubble::NewBulletFromData(*record) : nullptr;
}

// Level numbers count from 1 and indices from 0, so the last index is one below the last number.
constexpr int MAX_LEVEL_INDEX = BubbleLevelSagaData::MAX_LEVEL_NUMBER - 1;
/// Far above what a deal, a booster and a continue give. A win shows each shot that is left, one by one.
constexpr int MAX_SAVED_SHOTS = 999;
// Marks a value that the save could not give. It must stay outside the valid range of each field
// that uses it; the reserve shots come closest, as they may go down to -MAX_BULLET_COUNT.
constexpr int MISSING = -MAX_SAVED_SHOTS;

void BubbleGameLogic::SaveMyData(KESIStorageWriter& writer)
{
    // The running time lives in the timer, but ListSaved lists this field, so it has to be brought
    // up to date before the listed values are written.
    savedGameplaySeconds = GetGameplaySeconds();
    KESISaveable::SaveMyData(writer);
    Screens().SaveMyData(writer);
    score.SaveMyData(writer);
    levelSagaData.SaveMyData(writer);
    tutorials.SaveMyData(writer);
    // Kept out of ListSaved because its upper bound on loading depends on
    // highestUnlockedLevelIndex, which is final only after RepairLevelIndices.
    writer.SetInt(KEY_PRIZE_BOX_SKIP, levelIndexToSkipForPrizeBoxScheduleGeneration);
}

/// Loads each value by itself; LoadMyData judges them together.
void BubbleGameLogic::ListSaved(Saved& save)
{
    // One listing serves both directions: the first function makes the text to save, the second
    // rebuilds the board from loaded text.
    const auto listBoard = [&save](std::string_view key, std::unique_ptr<BubbleBoard>& board) {
        save.AsText(
            key, [&] { return TextOf(board); }, [&](const std::string& text) { board = LoadBoard(text); });
    };
    const auto listBullet = [&save](std::string_view key, BulletBubblePtr& bullet) {
        save.AsText(
            key, [&] { return TextOf(bullet); }, [&](const std::string& text) { bullet = LoadBullet(text); });
    };
    listBoard(KEY_BOARD, activeBoardModel);
    save(KEY_IN_PROGRESS, isGameInProgress);
    save(KEY_NOTIFICATION_PROMPT, hasSeenAndroidNotificationPrompt);
    // A fallback of MISSING defers the decision: RepairLevelIndices and RepairAttempt fill such
    // fields once the values that they depend on are loaded.
    save.InRange(KEY_LEVEL, levelIndex, MISSING, 0, MAX_LEVEL_INDEX);
    save.InRange(KEY_HIGHEST_LEVEL, highestUnlockedLevelIndex, 0, 0, MAX_LEVEL_INDEX);
    save(KEY_REPLAYS, currentReplayCount);
    save(KEY_EASING_REPLAYS, currentReplayEasingCount);
    save.InRange(KEY_RESERVE_SHOTS, currentReserveShots, MISSING, -MAX_BULLET_COUNT, MAX_BULLET_COUNT);
    save.InRange(KEY_EASING_SHOTS, currentReplayEasingShots, MISSING, 0, MAX_BULLET_COUNT);
    save.InRange(KEY_BULLETS, currentNumOfBullets, MISSING, 0, MAX_SAVED_SHOTS);
    save(KEY_BASIC_SHOTS, numBasicShotsUsed);
    listBoard(KEY_START_STATE, currLevelStartState);
    save.InRange(KEY_ELAPSED_SECONDS, savedGameplaySeconds, 0, 0, KESIStorageReader::MAX_COUNT);
    save(KEY_SWAPS, totalNumSwaps);
    // A loaded power-up goes back to its button: the save has the shot that it displaced.
    listBullet(KEY_CURRENT_BULLET, prevLoadedBulletModel ? prevLoadedBulletModel : currentBulletModel);
    listBullet(KEY_SECOND_BULLET, secondBulletModel);
    listBullet(KEY_THIRD_BULLET, thirdBulletModel);
}

// Loads in order of dependence: raw values, then the level records, then the repairs that compare
// them, and last the colours, screens and tutorials that rely on repaired values.
void BubbleGameLogic::LoadMyData(KESIStorageReader& reader)
{
    // ListSaved puts the saved shot into prevLoadedBulletModel whenever that is set. Left over
    // from earlier play, it would catch the loaded shot and leave the old power-up as the current
    // one.
    prevLoadedBulletModel = nullptr;
    KESISaveable::LoadMyData(reader);
    score = BubbleScore(_scoringParameters);
    score.LoadMyData(reader);
    levelSagaData.LoadMyData(reader);
    // Has to come before RepairAttempt, which looks up the reserve shots by levelIndex.
    const bool isLevelKnown = RepairLevelIndices();
    // RepairAttempt stands first so that && can't skip it: even with an unknown level it must run,
    // since the code below dereferences the board that it guarantees.
    const bool isAttemptSound = RepairAttempt() && isLevelKnown;
    // Damage matters only to an attempt in progress; between attempts, a save without a board is
    // no error.
    if (isGameInProgress && !isAttemptSound) {
        KESLogger::LogError("The saved attempt is damaged and is given up. The player's progress is kept.");
        isGameInProgress = false;
        ResetBoostersAfterGameResult(); // or the next deal would take them from the stock again
    }
    if (isGameInProgress) {
        StartGameplayTimer(savedGameplaySeconds);
        // The colour scheme is made from the start state, and must have every colour that is in play.
        if (!currLevelStartState || !HasAllColorsOf(*activeBoardModel, *currLevelStartState))
            currLevelStartState = std::make_unique<BubbleBoard>(activeBoardModel->Clone());
    }
    currentLevelId.clear();
    // Between attempts there may be no start state, and then the active board, which is never null
    // here, supplies the colours.
    _colorDefinitions->LoadColorSchemeForBoard(currLevelStartState ? *currLevelStartState : *activeBoardModel,
                                               levelIndex);
    Screens().LoadMyData(reader);
    tutorials.LoadMyData(reader, highestUnlockedLevelIndex);
    // Players from before the prize boxes get none on levels that they had reached.
    const bool isFromBefore = !reader.HasKey(KEY_PRIZE_BOX_SKIP) && highestUnlockedLevelIndex > 0;
    // Someone with no key and a highest index of 41 gets 42. A new player with a highest index of
    // 0 takes the other branch, with -1 as the fallback.
    levelIndexToSkipForPrizeBoxScheduleGeneration =
        isFromBefore ? highestUnlockedLevelIndex + 1
                     : reader.GetIntInRange(KEY_PRIZE_BOX_SKIP, -1, 0, highestUnlockedLevelIndex + 1);
}

// Returns whether the loaded levelIndex was usable as it stood. With a saved highest index of 4
// and level 8 reached in the records, the highest becomes max(4, 7) = 7; a levelIndex of MISSING
// then also becomes 7 and the result is false.
bool BubbleGameLogic::RepairLevelIndices()
{
    // The levels' records tell how far the player has come, too, so either makes up for the other.
    highestUnlockedLevelIndex =
        std::max(highestUnlockedLevelIndex, levelSagaData.GetHighestLevelReached() - 1);
    const bool isKnown = 0 <= levelIndex && levelIndex <= highestUnlockedLevelIndex;
    if (!isKnown)
        levelIndex = highestUnlockedLevelIndex;
    return isKnown;
}

// Fills the gaps in the attempt and returns false if the board or the shot count was lost. Lost
// reserve or easing shots can be worked out again, so they don't spoil the attempt.
bool BubbleGameLogic::RepairAttempt()
{
    const Ref<BubbleDynamicDifficultyManager> difficulty = BubbleDynamicDifficultyManager::instance;
    if (currentReserveShots == MISSING)
        currentReserveShots = difficulty ? difficulty->GetReserveShots(GetActualLevelIndex(levelIndex)) : 0;
    if (currentReplayEasingShots == MISSING)
        currentReplayEasingShots = GetLevelEasingBulletCount();
    // Must be read before the lines below, which overwrite both signs of damage.
    const bool isSound = activeBoardModel && currentNumOfBullets != MISSING;
    // Turns MISSING into zero shots; other loaded counts are not negative and stay as they are.
    currentNumOfBullets = std::max(currentNumOfBullets, 0);
    // The loaded shots mean nothing without their board. An empty board of default size takes its
    // place, so that activeBoardModel can be dereferenced after loading.
    if (!activeBoardModel) {
        currentBulletModel = secondBulletModel = thirdBulletModel = nullptr;
        activeBoardModel =
            std::make_unique<BubbleBoard>(DEFAULT_NUM_COLS, DEFAULT_SHOOTER_TO_BOTTOM_ROW_DIST);
    }
    return isSound;
}

// Progress from a support link.

void BubbleGameLogic::AttemptRestoreFromUrl(std::string_view appLaunchUrl)
{
    // Read comes first, so a link that arrives before the session is initialized is still taken in
    // and can be applied later by ApplyPendingRestore.
    if (restoreLink.Read(appLaunchUrl) && IsInitialized())
        instance->ApplyPendingRestore();
}

void BubbleGameLogic::ApplyPendingRestore()
{
    restoreLink.Apply(
        [this](const std::string& code, const std::string& hash) { AttemptLevelRestore(code, hash); });
}

// The restored level counts as completed. Level 12 gives three stars to those of levels 1 to 12
// that have none, and unlocks index 12, which is level 13. The limit of MAX_LEVEL_INDEX leaves
// room for that next level.
void BubbleGameLogic::AttemptLevelRestore(std::string_view restoreLevel, std::string_view restoreHash)
{
    const std::optional<int> level = CheckedRestoreLevel("Level", restoreLevel, restoreHash, MAX_LEVEL_INDEX);
    if (!level)
        return;
    constexpr BubbleLevelPlayedResults THREE_STARS{.starsEarned = 3};
    // Levels that already have stars keep them, even if there are fewer than three.
    for (int levelNumber = 1; levelNumber <= *level; ++levelNumber)
        if (levelSagaData.GetStarCountForLevel(levelNumber) == 0)
            levelSagaData.UpdateWithNewLevelPlayed(levelNumber, THREE_STARS);
    // The maximum keeps a link for an earlier level from taking progress away.
    highestUnlockedLevelIndex = std::max(highestUnlockedLevelIndex, *level);
    Map().UpdateStarsCountText(levelSagaData.GetTotalStarCountForAllLevels());
    Map().RefreshSagaMap();
    UnlockGoalsIfDue();
    SaveRestoredProgress();
}

} // namespace vorpex
