/*
 * Runs a play session from start-up on: OnCreated ties the definitions and scoring together,
 * DoFirstUpdate picks the first screen, and DoUpdate passes updates on to the screens. The rest
 * answers questions about the current board and about levels. A level index may run past the last
 * level; GetActualLevelIndex maps it back into the collection and then applies a replacement, and
 * GetGameLevel loads its board through that. Prize box and tutorial questions are passed on to
 * _prizeBoxSchedule and tutorials.
 */
#include "game/session/BubbleGameLogic.h"

#include "core/app/RestoreLinks.h"
#include "core/localization/GroupedNumber.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESTimers.h"
#include "core/util/KESUtilData.h"
#include "engine/EngineHost.h"
#include "game/analytics/events/LevelEvents.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/data/BubbleDefinitions.h"
#include "game/data/BubbleInstructionPopupDefinitions.h"
#include "game/data/BubbleLevelsManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/economy/BubblePrizeBox.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/BubbleInputProcessor.h"
#include "game/session/stage/SessionPopups.h"
#include "game/session/stage/SessionScreens.h"
#include "game/session/stage/SessionShop.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleGameLogic);

BubbleGameLogic::BubbleGameLogic() = default;
BubbleGameLogic::~BubbleGameLogic() = default;

bool BubbleGameLogic::IsInitialized()
{
    // False while there is no instance, and until DoFirstUpdate has reached its last step.
    return instance && instance->hasBeenInitialized;
}

void BubbleGameLogic::OnCreated()
{
    KESSingletonManagerBehaviour::OnCreated();
    _bubbleDefinitions->colors = _colorDefinitions;
    score = BubbleScore(_scoringParameters);
    if (!BubbleLevelsManager::trialLevel.empty())
        _dynamicDifficultyEnabled = false; // it would deal the shots of the level whose place this one takes
    // The rules ask whether the shot in the shooter is a fireball, which flies through the bubbles.
    EngineHost::Current().isLoadedShotFireball = [session = Ref(*this)] {
        // The engine host keeps this callback, so it has to answer at times when no session or no
        // loaded bullet exists; both cases count as no fireball.
        return session && session->currentBulletModel &&
               session->currentBulletModel->GetBulletType() == BulletBubbleType::Fireball;
    };
}

/// Those of every shot and level: reading one from the disk would hold up its first sound.
static void PreloadSounds()
{
    BubbleAudioHooks& sounds = BubbleAudioHooks::instance();
    sounds.defaultPopSounds.PreloadAll();
    sounds.bubbleBounceSounds.PreloadAll();
    sounds.bubbleLaunchSound.Preload();
    sounds.bubbleSwapSound.Preload();
    sounds.defaultLevelStartPopupAppearSounds.PreloadAll();
}

void BubbleGameLogic::DoFirstUpdate()
{
    // The order matters: the screens get their first update before ShowFirstScreen asks them for
    // one, and the flag is set last so that IsInitialized doesn't report true halfway through.
    BubbleInputProcessor::Init();
    Screens().DoFirstUpdate();
    PreloadSounds();
    ShowFirstScreen();
    ApplyPendingRestore();
    Shop().DoInventoryHeaderFirstUpdate();
    hasBeenInitialized = true;
}

void BubbleGameLogic::ShowFirstScreen()
{
    // A game in progress comes before everything else, so a player who left in mid-level returns
    // to the board and not to the map.
    if (isGameInProgress) {
        ResumeGame();
        LogAnalyticsEvent(BubbleAnalyticEvents::InitialScene(true));
    } else if (levelIndex != 0 || highestUnlockedLevelIndex != 0) {
        Screens().ShowSagaMapScreen();
        LogAnalyticsEvent(BubbleAnalyticEvents::InitialScene(false));
        Popups().ReopenLevelStartPopup();
    } else {
        // A new player skips the map and goes straight into a level. The flag is set first, so it
        // already holds while DealGame runs.
        isFirstPlaySession = true;
        Screens().ShowGameplayScreen();
        LogAnalyticsEvent(BubbleAnalyticEvents::InitialScene(true));
        DealGame();
    }
}

void BubbleGameLogic::DoUpdate(const KESTimeVals& timeVals)
{
    Screens().DoUpdate(timeVals);
}

// State.

int BubbleGameLogic::CurrentNumCols() const
{
    // Without a board the default stands in, so callers can lay things out before the first deal.
    return activeBoardModel ? activeBoardModel->numCols : DEFAULT_NUM_COLS;
}

float BubbleGameLogic::CurrentShooterDist() const
{
    return activeBoardModel ? activeBoardModel->shooterToBottomRowDist : DEFAULT_SHOOTER_TO_BOTTOM_ROW_DIST;
}

int BubbleGameLogic::TotalNumShotsUsed() const
{
    const Ref<BubbleInventoryManager> inventory = BubbleInventoryManager::instance;
    // Shots with power-ups are counted by the inventory, not in numBasicShotsUsed, so both are
    // needed for the total.
    return numBasicShotsUsed + (inventory ? inventory->GetTotalPowerUpsUsedCountForCurrentLevel() : 0);
}

float BubbleGameLogic::GetGameplaySeconds() const
{
    return gameplayTimer ? gameplayTimer->time : 0;
}

const std::string& BubbleGameLogic::CurrentLevelId() const
{
    // Computed on first use and then kept: an MD5 of the starting state as JSON, so equal starting
    // states share an id. Code that replaces currLevelStartState must also empty currentLevelId,
    // or the old id stays. Without a starting state the result is empty.
    if (currentLevelId.empty() && currLevelStartState)
        currentLevelId = KESUtil::CalcMD5(SaveDataToJson(*currLevelStartState));
    return currentLevelId;
}

float BubbleGameLogic::GetGoalCompleteFraction() const
{
    // An empty starting board would mean a division by zero, so it counts as no progress.
    if (!activeBoardModel || !currLevelStartState || currLevelStartState->GetNumBubbles() == 0)
        return 0;
    // Compares bubbles left with those at the start: 10 left of 40 gives 0.75. Only the upper end
    // is limited; a board that has grown from 40 to 50 gives -0.25.
    const float left = static_cast<float>(activeBoardModel->GetNumBubbles()) /
                       static_cast<float>(currLevelStartState->GetNumBubbles());
    return std::min(1 - left, 1.0f);
}

// Levels.

int BubbleGameLogic::GetNumLevels() const
{
    return levelsManager ? levelsManager->GetNumLevels() : 0;
}

int BubbleGameLogic::GetLoopedLevelIndex(int argLevelIndex) const
{
    constexpr int NUM_LEVELS_TO_SKIP_WHEN_REPEATING = 400; // too easy by then
    const int count = GetNumLevels();
    // Indices inside the collection stay as they are, and so does any index when there are no
    // levels, which also avoids a modulo by 0.
    if (argLevelIndex < count || count == 0)
        return argLevelIndex;
    // With 401 levels or fewer the skip would leave at most one level to repeat, so the whole
    // collection repeats instead.
    if (count - 1 <= NUM_LEVELS_TO_SKIP_WHEN_REPEATING)
        return argLevelIndex % count;
    // With 1000 levels, index 1000 becomes 400, 1599 becomes 999 and 1600 is back at 400.
    return NUM_LEVELS_TO_SKIP_WHEN_REPEATING +
           (argLevelIndex - count) % (count - NUM_LEVELS_TO_SKIP_WHEN_REPEATING);
}

int BubbleGameLogic::GetActualLevelIndex(int argLevelIndex) const
{
    // Looping comes first, so a replacement also holds for each later repeat of the level. The
    // parameter's name and value are level numbers from 1: ReplaceLevel5 set to 12 makes index 4
    // play index 11. The result isn't looked up again, so replacements don't chain.
    const int looped = GetLoopedLevelIndex(argLevelIndex);
    const int replacement = KESAdParams::GetInt(Format("ReplaceLevel{0}", looped + 1), 0);
    return replacement > 0 && replacement < GetNumLevels() ? replacement - 1 : looped;
}

std::string BubbleGameLogic::GetGameLevelData(int argLevelIndex) const
{
    return levelsManager ? levelsManager->GetLevelDataForLevelIndex(GetActualLevelIndex(argLevelIndex)) : "";
}

std::unique_ptr<BubbleBoard> BubbleGameLogic::GetGameLevel(int argLevelIndex) const
{
    std::unique_ptr<BubbleBoard> board = LoadBoard(GetGameLevelData(argLevelIndex));
    // The challenge mark follows the place in the sequence, not the board: IsChallengeLevel loops
    // the index but ignores replacements, so a replaced level keeps the mark of its position.
    if (board)
        board->isChallengeLevel = IsChallengeLevel(argLevelIndex);
    return board;
}

bool BubbleGameLogic::IsChallengeLevel(int argLevelIndex) const
{
    return levelsManager && levelsManager->LevelCollectionLibrary() &&
           levelsManager->LevelCollectionLibrary()->IsChallengeLevel(GetLoopedLevelIndex(argLevelIndex));
}

std::string BubbleGameLogic::GetLevelName(int argLevelIndex) const
{
    // Shows the index as asked for, plus 1, without looping, so the numbers keep rising after the
    // last level.
    return LocStringExtentions::Format(LocKey::LEVEL_NUMBER, GroupedNumber(argLevelIndex + 1));
}

const BubbleGameLogic::LevelContents& BubbleGameLogic::GetLevelContents(int argLevelIndex)
{
    // Loads a board only the first time an index is asked for, as that means parsing the whole
    // level. The entry is made before loading, so a level that fails to load stays as empty sets
    // and isn't tried again while the entry exists.
    const auto [entry, isNew] = levelContents.try_emplace(argLevelIndex);
    LevelContents& contents = entry->second;
    if (const std::unique_ptr<BubbleBoard> level = isNew ? GetGameLevel(argLevelIndex) : nullptr) {
        contents.bubbleTypes = level->GetContainingBubbleTypes();
        for (const BubbleColorData* data :
             _colorDefinitions->GetAllUniqueColorDataForBoard(*level, argLevelIndex))
            contents.colorNameIds.insert(static_cast<int>(data->nameID));
    }
    return contents;
}

const std::set<BubbleType>& BubbleGameLogic::GetBubbleTypesForLevel(int argLevelIndex)
{
    return GetLevelContents(argLevelIndex).bubbleTypes;
}

const std::set<int>& BubbleGameLogic::GetAllBubbleColorNameIDsForLevel(int argLevelIndex)
{
    return GetLevelContents(argLevelIndex).colorNameIds;
}

bool BubbleGameLogic::HasBubbleTypeBeenUnlocked(BubbleType type) const
{
    // The comparison is strict: a type with unlock level 12 counts as unlocked once
    // highestUnlockedLevelIndex is 13. Without a library nothing is unlocked.
    return levelsManager && levelsManager->LevelCollectionLibrary() &&
           levelsManager->LevelCollectionLibrary()->GetUnlockLevelForBubbleType(type) <
               highestUnlockedLevelIndex;
}

// Prize boxes.

bool BubbleGameLogic::IsPrizeBoxAtLevelIndex(int argLevelIndex) const
{
    return _prizeBoxSchedule->IsPrizeBoxAtLevelIndex(argLevelIndex);
}

bool BubbleGameLogic::IsPrizeBoxVisibleAtLevelIndex(int argLevelIndex) const
{
    return _prizeBoxSchedule->IsPrizeBoxVisibleAtLevelIndex(argLevelIndex);
}

std::optional<BubblePrizeBoxData> BubbleGameLogic::GetPrizeBoxDataAtLevelIndex(int argLevelIndex) const
{
    return _prizeBoxSchedule->GetPrizeBoxAtLevelIndex(argLevelIndex);
}

bool BubbleGameLogic::ShouldAwardPrizeBoxAtLevelIndex(int argLevelIndex) const
{
    // Only the highest unlocked level qualifies, so replaying an earlier one doesn't award its box
    // again.
    return argLevelIndex == highestUnlockedLevelIndex && IsPrizeBoxAtLevelIndex(argLevelIndex);
}

// Tutorials.

bool BubbleGameLogic::ShouldShowTutorialArrowForPowerUpType(BulletBubbleType type) const
{
    return tutorials.IsArrowDue(levelIndex, type);
}

bool BubbleGameLogic::ShouldShowSwapTutorial() const
{
    return tutorials.IsSwapTutorialDue(levelIndex);
}

void BubbleGameLogic::Describe(FieldVisitor& fields)
{
    // The code above uses the bubble and color definitions and the prize box schedule without null
    // checks, so these must be set.
    fields.Required("scoringParameters", _scoringParameters);
    fields.Required("bubbleDefinitions", _bubbleDefinitions);
    fields.Required("colorDefinitions", _colorDefinitions);
    fields.Required("instructionPopupDefinitions", _instructionPopupDefinitions);
    fields.Required("prizeBoxSchedule", _prizeBoxSchedule);
    VORPEX_REQUIRED_FIELDS(fields, levelsManager);
    fields("dynamicDifficultyEnabled", _dynamicDifficultyEnabled);
    // The quoted names are the keys of the stored data and differ from the members' names here;
    // renaming a member must leave its key alone.
    fields("maxReplayEasingLevelIndex", defaultMaxReplayEasingLevelIndex);
    fields("maxTimesCanWatchRVToContinue", defaultMaxTimesCanWatchRVToContinue);
    VORPEX_FIELDS(fields, numLevelsToDisableContinueLevelPopupFor);
}

} // namespace vorpex
