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
    return instance && instance->hasBeenInitialized;
}

void BubbleGameLogic::Describe(FieldVisitor& fields)
{
    fields.Required("scoringParameters", _scoringParameters);
    fields.Required("bubbleDefinitions", _bubbleDefinitions);
    fields.Required("colorDefinitions", _colorDefinitions);
    fields.Required("instructionPopupDefinitions", _instructionPopupDefinitions);
    fields.Required("prizeBoxSchedule", _prizeBoxSchedule);
    VORPEX_REQUIRED_FIELDS(fields, levelsManager);
    fields("dynamicDifficultyEnabled", _dynamicDifficultyEnabled);
    fields("maxReplayEasingLevelIndex", defaultMaxReplayEasingLevelIndex);
    fields("maxTimesCanWatchRVToContinue", defaultMaxTimesCanWatchRVToContinue);
    VORPEX_FIELDS(fields, numLevelsToDisableContinueLevelPopupFor);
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
    if (isGameInProgress) {
        ResumeGame();
        LogAnalyticsEvent(BubbleAnalyticEvents::InitialScene(true));
    } else if (levelIndex != 0 || highestUnlockedLevelIndex != 0) {
        Screens().ShowSagaMapScreen();
        LogAnalyticsEvent(BubbleAnalyticEvents::InitialScene(false));
        Popups().ReopenLevelStartPopup();
    } else {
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
    return activeBoardModel ? activeBoardModel->numCols : DEFAULT_NUM_COLS;
}

float BubbleGameLogic::CurrentShooterDist() const
{
    return activeBoardModel ? activeBoardModel->shooterToBottomRowDist : DEFAULT_SHOOTER_TO_BOTTOM_ROW_DIST;
}

int BubbleGameLogic::TotalNumShotsUsed() const
{
    const Ref<BubbleInventoryManager> inventory = BubbleInventoryManager::instance;
    return numBasicShotsUsed + (inventory ? inventory->GetTotalPowerUpsUsedCountForCurrentLevel() : 0);
}

float BubbleGameLogic::GetGameplaySeconds() const
{
    return gameplayTimer ? gameplayTimer->time : 0;
}

const std::string& BubbleGameLogic::CurrLevelID() const
{
    if (currLevelID.empty() && currLevelStartState)
        currLevelID = KESUtil::CalcMD5(SaveDataToJson(*currLevelStartState));
    return currLevelID;
}

float BubbleGameLogic::GetGoalCompleteFraction() const
{
    if (!activeBoardModel || !currLevelStartState || currLevelStartState->GetNumBubbles() == 0)
        return 0;
    const float left = static_cast<float>(activeBoardModel->GetNumBubbles()) /
                       static_cast<float>(currLevelStartState->GetNumBubbles());
    return std::min(1 - left, 1.0f);
}

// Levels.

int BubbleGameLogic::GetNumLevels() const
{
    return levelsManager ? levelsManager->GetNumLevels() : 0;
}

int BubbleGameLogic::GetLoopedLevelIndex(int levelIndex) const
{
    constexpr int NUM_LEVELS_TO_SKIP_WHEN_REPEATING = 400; // too easy by then
    const int count = GetNumLevels();
    if (levelIndex < count || count == 0)
        return levelIndex;
    if (count - 1 <= NUM_LEVELS_TO_SKIP_WHEN_REPEATING)
        return levelIndex % count;
    return NUM_LEVELS_TO_SKIP_WHEN_REPEATING +
           (levelIndex - count) % (count - NUM_LEVELS_TO_SKIP_WHEN_REPEATING);
}

int BubbleGameLogic::GetActualLevelIndex(int levelIndex) const
{
    const int looped = GetLoopedLevelIndex(levelIndex);
    const int replacement = KESAdParams::GetInt(Format("ReplaceLevel{0}", looped + 1), 0);
    return replacement > 0 && replacement < GetNumLevels() ? replacement - 1 : looped;
}

std::string BubbleGameLogic::GetGameLevelData(int levelIndex) const
{
    return levelsManager ? levelsManager->GetLevelDataForLevelIndex(GetActualLevelIndex(levelIndex)) : "";
}

std::unique_ptr<BubbleBoard> BubbleGameLogic::GetGameLevel(int levelIndex) const
{
    std::unique_ptr<BubbleBoard> board = LoadBoard(GetGameLevelData(levelIndex));
    if (board)
        board->isChallengeLevel = IsChallengeLevel(levelIndex);
    return board;
}

bool BubbleGameLogic::IsChallengeLevel(int levelIndex) const
{
    return levelsManager && levelsManager->LevelCollectionLibrary() &&
           levelsManager->LevelCollectionLibrary()->IsChallengeLevel(GetLoopedLevelIndex(levelIndex));
}

std::string BubbleGameLogic::GetLevelName(int levelIndex) const
{
    return LocStringExtentions::Format(LocKey::LEVEL_NUMBER, GroupedNumber(levelIndex + 1));
}

const BubbleGameLogic::LevelContents& BubbleGameLogic::GetLevelContents(int levelIndex)
{
    const auto [entry, isNew] = levelContents.try_emplace(levelIndex);
    LevelContents& contents = entry->second;
    if (const std::unique_ptr<BubbleBoard> level = isNew ? GetGameLevel(levelIndex) : nullptr) {
        contents.bubbleTypes = level->GetContainingBubbleTypes();
        for (const BubbleColorData* data :
             _colorDefinitions->GetAllUniqueColorDataForBoard(*level, levelIndex))
            contents.colorNameIDs.insert(static_cast<int>(data->nameID));
    }
    return contents;
}

const std::set<BubbleType>& BubbleGameLogic::GetBubbleTypesForLevel(int levelIndex)
{
    return GetLevelContents(levelIndex).bubbleTypes;
}

const std::set<int>& BubbleGameLogic::GetAllBubbleColorNameIDsForLevel(int levelIndex)
{
    return GetLevelContents(levelIndex).colorNameIDs;
}

bool BubbleGameLogic::HasBubbleTypeBeenUnlocked(BubbleType type) const
{
    return levelsManager && levelsManager->LevelCollectionLibrary() &&
           levelsManager->LevelCollectionLibrary()->GetUnlockLevelForBubbleType(type) <
               highestUnlockedLevelIndex;
}

// Prize boxes.

bool BubbleGameLogic::IsPrizeBoxAtLevelIndex(int levelIndex) const
{
    return _prizeBoxSchedule->IsPrizeBoxAtLevelIndex(levelIndex);
}

bool BubbleGameLogic::IsPrizeBoxVisibleAtLevelIndex(int levelIndex) const
{
    return _prizeBoxSchedule->IsPrizeBoxVisibleAtLevelIndex(levelIndex);
}

std::optional<BubblePrizeBoxData> BubbleGameLogic::GetPrizeBoxDataAtLevelIndex(int levelIndex) const
{
    return _prizeBoxSchedule->GetPrizeBoxAtLevelIndex(levelIndex);
}

bool BubbleGameLogic::ShouldAwardPrizeBoxAtLevelIndex(int levelIndex) const
{
    return levelIndex == highestUnlockedLevelIndex && IsPrizeBoxAtLevelIndex(levelIndex);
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

} // namespace vorpex
