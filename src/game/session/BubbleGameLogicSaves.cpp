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

void BubbleGameLogic::SaveMyData(KESIStorageWriter& writer)
{
    writer.SetString(KEY_BOARD, TextOf(activeBoardModel));
    writer.SetBool(KEY_IN_PROGRESS, isGameInProgress);
    writer.SetBool(KEY_NOTIFICATION_PROMPT, hasSeenAndroidNotificationPrompt);
    writer.SetInt(KEY_LEVEL, levelIndex);
    writer.SetInt(KEY_HIGHEST_LEVEL, highestUnlockedLevelIndex);
    writer.SetInt(KEY_REPLAYS, currentReplayCount);
    writer.SetInt(KEY_EASING_REPLAYS, currentReplayEasingCount);
    writer.SetInt(KEY_RESERVE_SHOTS, currentReserveShots);
    writer.SetInt(KEY_EASING_SHOTS, currentReplayEasingShots);
    writer.SetInt(KEY_BULLETS, currentNumOfBullets);
    writer.SetInt(KEY_BASIC_SHOTS, numBasicShotsUsed);
    writer.SetString(KEY_START_STATE, TextOf(currLevelStartState));
    writer.SetFloat(KEY_ELAPSED_SECONDS, GetGameplaySeconds());
    writer.SetInt(KEY_SWAPS, totalNumSwaps);
    // A loaded power-up goes back to its button: the save has the shot that it displaced.
    writer.SetString(KEY_CURRENT_BULLET,
                     TextOf(prevLoadedBulletModel ? prevLoadedBulletModel : currentBulletModel));
    writer.SetString(KEY_SECOND_BULLET, TextOf(secondBulletModel));
    writer.SetString(KEY_THIRD_BULLET, TextOf(thirdBulletModel));
    Screens().SaveMyData(writer);
    score.SaveMyData(writer);
    levelSagaData.SaveMyData(writer);
    tutorials.SaveMyData(writer);
    writer.SetInt(KEY_PRIZE_BOX_SKIP, levelIndexToSkipForPrizeBoxScheduleGeneration);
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

std::unique_ptr<BubbleBoard> BubbleGameLogic::LoadBoard(const std::string& text)
{
    auto board = std::make_unique<BubbleBoard>();
    const bool isSound = !text.empty() && LoadDataFromJson(*board, text) && IsPlayable(*board);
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

void BubbleGameLogic::LoadMyData(KESIStorageReader& reader)
{
    levelSagaData.LoadMyData(reader);
    const bool isLevelKnown = LoadLevelIndices(reader);
    const bool isAttemptSound = LoadAttempt(reader) && isLevelKnown;
    isGameInProgress = reader.GetBool(KEY_IN_PROGRESS, false);
    if (isGameInProgress && !isAttemptSound) {
        KESLogger::LogError("The saved attempt is damaged and is given up. The player's progress is kept.");
        isGameInProgress = false;
        ResetBoostersAfterGameResult(); // or the next deal would take them from the stock again
    }
    if (isGameInProgress) {
        StartGameplayTimer(reader.GetFloatInRange(KEY_ELAPSED_SECONDS, 0, 0, KESIStorageReader::MAX_COUNT));
        // The colour scheme is made from the start state, and must have every colour that is in play.
        if (!currLevelStartState || !HasAllColorsOf(*activeBoardModel, *currLevelStartState)) {
            currLevelStartState = std::make_unique<BubbleBoard>(activeBoardModel->Clone());
            currLevelID.clear();
        }
    }
    _colorDefinitions->LoadColorSchemeForBoard(currLevelStartState ? *currLevelStartState : *activeBoardModel,
                                               levelIndex);
    hasSeenAndroidNotificationPrompt = reader.GetBool(KEY_NOTIFICATION_PROMPT, false);
    currentReplayCount = reader.GetCount(KEY_REPLAYS);
    currentReplayEasingCount = reader.GetCount(KEY_EASING_REPLAYS);
    Screens().LoadMyData(reader);
    tutorials.LoadMyData(reader, highestUnlockedLevelIndex);

    const Ref<BubbleDynamicDifficultyManager> difficulty = BubbleDynamicDifficultyManager::instance;
    const int usualReserve = difficulty ? difficulty->GetReserveShots(GetActualLevelIndex(levelIndex)) : 0;
    currentReserveShots =
        reader.GetIntInRange(KEY_RESERVE_SHOTS, usualReserve, -MAX_BULLET_COUNT, MAX_BULLET_COUNT);
    currentReplayEasingShots =
        reader.GetIntInRange(KEY_EASING_SHOTS, GetLevelEasingBulletCount(), 0, MAX_BULLET_COUNT);
    // Players from before the prize boxes get none on levels that they had reached.
    const bool isFromBefore = !reader.HasKey(KEY_PRIZE_BOX_SKIP) && highestUnlockedLevelIndex > 0;
    levelIndexToSkipForPrizeBoxScheduleGeneration =
        isFromBefore ? highestUnlockedLevelIndex + 1
                     : reader.GetIntInRange(KEY_PRIZE_BOX_SKIP, -1, 0, highestUnlockedLevelIndex + 1);
}

bool BubbleGameLogic::LoadLevelIndices(KESIStorageReader& reader)
{
    // The levels' records tell how far the player has come, too, so either makes up for the other.
    highestUnlockedLevelIndex = std::max(reader.GetIntInRange(KEY_HIGHEST_LEVEL, 0, 0, MAX_LEVEL_INDEX),
                                         levelSagaData.GetHighestLevelReached() - 1);
    const int saved = reader.GetIntInRange(KEY_LEVEL, -1, 0, highestUnlockedLevelIndex);
    levelIndex = saved < 0 ? highestUnlockedLevelIndex : saved;
    return saved >= 0;
}

bool BubbleGameLogic::LoadAttempt(KESIStorageReader& reader)
{
    activeBoardModel = LoadBoard(reader.GetString(KEY_BOARD));
    const bool hasBoard = activeBoardModel != nullptr;
    currentBulletModel = secondBulletModel = thirdBulletModel = prevLoadedBulletModel = nullptr;
    if (hasBoard) {
        currentBulletModel = LoadBullet(reader.GetString(KEY_CURRENT_BULLET));
        secondBulletModel = LoadBullet(reader.GetString(KEY_SECOND_BULLET));
        thirdBulletModel = LoadBullet(reader.GetString(KEY_THIRD_BULLET));
    } else {
        activeBoardModel =
            std::make_unique<BubbleBoard>(DEFAULT_NUM_COLS, DEFAULT_SHOOTER_TO_BOTTOM_ROW_DIST);
    }
    currLevelStartState = LoadBoard(reader.GetString(KEY_START_STATE));
    currLevelID.clear();
    const int shots = reader.GetIntInRange(KEY_BULLETS, -1, 0, MAX_SAVED_SHOTS);
    currentNumOfBullets = std::max(shots, 0);
    numBasicShotsUsed = reader.GetCount(KEY_BASIC_SHOTS);
    totalNumSwaps = reader.GetCount(KEY_SWAPS);
    score = BubbleScore(_scoringParameters);
    score.LoadMyData(reader);
    return hasBoard && shots >= 0;
}

// Progress from a support link.

void BubbleGameLogic::AttemptRestoreFromUrl(std::string_view appLaunchUrl)
{
    if (restoreLink.Read(appLaunchUrl) && IsInitialized())
        instance->ApplyPendingRestore();
}

void BubbleGameLogic::ApplyPendingRestore()
{
    restoreLink.Apply(
        [this](const std::string& code, const std::string& hash) { AttemptLevelRestore(code, hash); });
}

void BubbleGameLogic::AttemptLevelRestore(std::string_view restoreLevel, std::string_view restoreHash)
{
    const std::optional<int> level = CheckedRestoreLevel("Level", restoreLevel, restoreHash, MAX_LEVEL_INDEX);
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
