// The session's part of the save, and progress restored from a support link.
#include "core/app/RestoreLinks.h"
#include "core/containers/KESLogger.h"
#include "core/time/KESTimers.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/SessionMap.h"
#include "game/session/stage/SessionScreens.h"
#include "platform/base/Numbers.h"

#include <algorithm>

namespace vorpex
{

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

template <class Record> static std::string TextOf(const Record& record)
{
    return record ? SaveDataToJson(*record) : std::string();
}

void BubbleGameLogic::SaveMyData(KESIStorageWriter& argWriter)
{
    argWriter.SetString(KEY_BOARD, TextOf(activeBoardModel));
    argWriter.SetBool(KEY_IN_PROGRESS, isGameInProgress);
    argWriter.SetBool(KEY_NOTIFICATION_PROMPT, hasSeenAndroidNotificationPrompt);
    argWriter.SetInt(KEY_LEVEL, levelIndex);
    argWriter.SetInt(KEY_HIGHEST_LEVEL, highestUnlockedLevelIndex);
    argWriter.SetInt(KEY_REPLAYS, currentReplayCount);
    argWriter.SetInt(KEY_EASING_REPLAYS, currentReplayEasingCount);
    argWriter.SetInt(KEY_RESERVE_SHOTS, currentReserveShots);
    argWriter.SetInt(KEY_EASING_SHOTS, currentReplayEasingShots);
    argWriter.SetInt(KEY_BULLETS, currentNumOfBullets);
    argWriter.SetInt(KEY_BASIC_SHOTS, numBasicShotsUsed);
    argWriter.SetString(KEY_START_STATE, TextOf(currLevelStartState));
    argWriter.SetFloat(KEY_ELAPSED_SECONDS, GetGameplaySeconds());
    argWriter.SetInt(KEY_SWAPS, totalNumSwaps);
    // A loaded power-up goes back to its button: the save has the shot that it displaced.
    argWriter.SetString(KEY_CURRENT_BULLET,
                        TextOf(prevLoadedBulletModel ? prevLoadedBulletModel : currentBulletModel));
    argWriter.SetString(KEY_SECOND_BULLET, TextOf(secondBulletModel));
    argWriter.SetString(KEY_THIRD_BULLET, TextOf(thirdBulletModel));
    Screens().SaveMyData(argWriter);
    score.SaveMyData(argWriter);
    levelSagaData.SaveMyData(argWriter);
    tutorials.SaveMyData(argWriter);
    argWriter.SetInt(KEY_PRIZE_BOX_SKIP, levelIndexToSkipForPrizeBoxScheduleGeneration);
}

/// The level format takes any numbers; the shooter and the screen don't.
static bool IsPlayable(const BubbleBoard& board)
{
    constexpr float NEAREST_SHOOTER = 1; // rows
    constexpr float FARTHEST_SHOOTER = 30;
    const auto isSound = [&board](const BubblePtr& bubble) {
        const auto* basic = dynamic_cast<const BubbleBasic*>(bubble.get());
        return board.IsValid(bubble->position) &&
               (!basic || (basic->colorIndex >= 0 && basic->colorIndex < BubbleBoard::NUM_COLORS));
    };
    return board.numCols > 1 && board.shooterToBottomRowDist >= NEAREST_SHOOTER &&
           board.shooterToBottomRowDist <= FARTHEST_SHOOTER &&
           std::ranges::all_of(board.GetAllBubbles(), isSound);
}

static bool HasAllColorsOf(const BubbleBoard& played, const BubbleBoard& start)
{
    const std::map<int, int> startColors = start.GetBubbleColorPriorityMap();
    return std::ranges::all_of(played.GetBubbleColorPriorityMap(),
                               [&](const auto& color) { return startColors.contains(color.first); });
}

std::unique_ptr<BubbleBoard> BubbleGameLogic::LoadBoard(const std::string& argText)
{
    auto board = std::make_unique<BubbleBoard>();
    const bool isSound = !argText.empty() && LoadDataFromJson(*board, argText) && IsPlayable(*board);
    return isSound ? std::move(board) : nullptr;
}

static BulletBubblePtr LoadBullet(const std::string& text)
{
    const std::optional<Json> record = Json::TryParse(text);
    return record ? BulletBubble::NewBulletFromData(*record) : nullptr;
}

constexpr int MAX_LEVEL_INDEX = BubbleLevelSagaData::MAX_LEVEL_NUMBER - 1;
/// Far above what a deal, a booster and a continue give. A win shows each shot that is left, one by one.
constexpr int MAX_SAVED_SHOTS = 999;

void BubbleGameLogic::LoadMyData(KESIStorageReader& argReader)
{
    levelSagaData.LoadMyData(argReader);
    const bool isLevelKnown = LoadLevelIndices(argReader);
    const bool isAttemptSound = LoadAttempt(argReader) && isLevelKnown;
    isGameInProgress = argReader.GetBool(KEY_IN_PROGRESS, false);
    if (isGameInProgress && !isAttemptSound) {
        KESLogger::LogError("The saved attempt is damaged and is given up. The player's progress is kept.");
        isGameInProgress = false;
        ResetBoostersAfterGameResult(); // or the next deal would take them from the stock again
    }
    if (isGameInProgress) {
        StartGameplayTimer(
            argReader.GetFloatInRange(KEY_ELAPSED_SECONDS, 0, 0, KESIStorageReader::MAX_COUNT));
        // The colour scheme is made from the start state, and must have every colour that is in play.
        if (!currLevelStartState || !HasAllColorsOf(*activeBoardModel, *currLevelStartState)) {
            currLevelStartState = std::make_unique<BubbleBoard>(activeBoardModel->Clone());
            currLevelID.clear();
        }
    }
    _colorDefinitions->LoadColorSchemeForBoard(currLevelStartState ? *currLevelStartState : *activeBoardModel,
                                               levelIndex);
    hasSeenAndroidNotificationPrompt = argReader.GetBool(KEY_NOTIFICATION_PROMPT, false);
    currentReplayCount = argReader.GetCount(KEY_REPLAYS);
    currentReplayEasingCount = argReader.GetCount(KEY_EASING_REPLAYS);
    Screens().LoadMyData(argReader);
    tutorials.LoadMyData(argReader, highestUnlockedLevelIndex);

    const Ref<BubbleDynamicDifficultyManager> difficulty = BubbleDynamicDifficultyManager::instance;
    const int usualReserve = difficulty ? difficulty->GetReserveShots(GetActualLevelIndex(levelIndex)) : 0;
    currentReserveShots =
        argReader.GetIntInRange(KEY_RESERVE_SHOTS, usualReserve, -MAX_BULLET_COUNT, MAX_BULLET_COUNT);
    currentReplayEasingShots =
        argReader.GetIntInRange(KEY_EASING_SHOTS, GetLevelEasingBulletCount(), 0, MAX_BULLET_COUNT);
    // Players from before the prize boxes get none on levels that they had reached.
    const bool isFromBefore = !argReader.HasKey(KEY_PRIZE_BOX_SKIP) && highestUnlockedLevelIndex > 0;
    levelIndexToSkipForPrizeBoxScheduleGeneration =
        isFromBefore ? highestUnlockedLevelIndex + 1
                     : argReader.GetIntInRange(KEY_PRIZE_BOX_SKIP, -1, 0, highestUnlockedLevelIndex + 1);
}

bool BubbleGameLogic::LoadLevelIndices(KESIStorageReader& argReader)
{
    // The levels' records tell how far the player has come, too, so either makes up for the other.
    highestUnlockedLevelIndex = std::max(argReader.GetIntInRange(KEY_HIGHEST_LEVEL, 0, 0, MAX_LEVEL_INDEX),
                                         levelSagaData.GetHighestLevelReached() - 1);
    const int saved = argReader.GetIntInRange(KEY_LEVEL, -1, 0, highestUnlockedLevelIndex);
    levelIndex = saved < 0 ? highestUnlockedLevelIndex : saved;
    return saved >= 0;
}

bool BubbleGameLogic::LoadAttempt(KESIStorageReader& argReader)
{
    activeBoardModel = LoadBoard(argReader.GetString(KEY_BOARD));
    const bool hasBoard = activeBoardModel != nullptr;
    currentBulletModel = secondBulletModel = thirdBulletModel = prevLoadedBulletModel = nullptr;
    if (hasBoard) {
        currentBulletModel = LoadBullet(argReader.GetString(KEY_CURRENT_BULLET));
        secondBulletModel = LoadBullet(argReader.GetString(KEY_SECOND_BULLET));
        thirdBulletModel = LoadBullet(argReader.GetString(KEY_THIRD_BULLET));
    } else {
        activeBoardModel =
            std::make_unique<BubbleBoard>(DEFAULT_NUM_COLS, DEFAULT_SHOOTER_TO_BOTTOM_ROW_DIST);
    }
    currLevelStartState = LoadBoard(argReader.GetString(KEY_START_STATE));
    currLevelID.clear();
    const int shots = argReader.GetIntInRange(KEY_BULLETS, -1, 0, MAX_SAVED_SHOTS);
    currentNumOfBullets = std::max(shots, 0);
    numBasicShotsUsed = argReader.GetCount(KEY_BASIC_SHOTS);
    totalNumSwaps = argReader.GetCount(KEY_SWAPS);
    score = BubbleScore(_scoringParameters);
    score.LoadMyData(argReader);
    return hasBoard && shots >= 0;
}

// Progress from a support link.

void BubbleGameLogic::AttemptRestoreFromUrl(std::string_view argAppLaunchUrl)
{
    if (restoreLink.Read(argAppLaunchUrl) && IsInitialized())
        instance->ApplyPendingRestore();
}

void BubbleGameLogic::ApplyPendingRestore()
{
    restoreLink.Apply(
        [this](const std::string& code, const std::string& hash) { AttemptLevelRestore(code, hash); });
}

void BubbleGameLogic::AttemptLevelRestore(std::string_view argRestoreLevel, std::string_view argRestoreHash)
{
    const std::optional<int> level =
        CheckedRestoreLevel("Level", argRestoreLevel, argRestoreHash, MAX_LEVEL_INDEX);
    if (!level)
        return;
    constexpr BubbleLevelPlayedResults THREE_STARS{.starsEarned = 3};
    for (int levelNumber = 1; levelNumber <= *level; ++levelNumber)
        if (levelSagaData.GetStarCountForLevel(levelNumber) == 0)
            levelSagaData.UpdateWithNewLevelPlayed(levelNumber, THREE_STARS);
    highestUnlockedLevelIndex = std::max(highestUnlockedLevelIndex, *level);
    Map().UpdateStarsCountText(levelSagaData.GetTotalStarCountForAllLevels());
    Map().RefreshSagaMap();
    UnlockGoalsIfDue();
    SaveRestoredProgress();
}

} // namespace vorpex
