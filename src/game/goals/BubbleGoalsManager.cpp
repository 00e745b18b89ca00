/*
 * Connects the framework's daily goals to this game's levels, save and header. The first update
 * and UnlockGoalsIfDue both compare the highest unlocked level with the requirement, and unlocking
 * draws the first goals at once. Loading raises a flag that the statistics read, so that a loaded
 * goal keeps the requirements it once drew. The remaining overrides tell the framework which level
 * suits a goal, how to deal it, and when the goals button carries its badge.
 */
#include "game/goals/BubbleGoalsManager.h"

#include "core/localization/LocKeys.h"
#include "core/managers/KESIStorage.h"
#include "core/managers/Saved.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/goals/BubbleDailyGoalsNotificationPrompt.h"
#include "game/goals/BubbleLevelToDeal.h"
#include "game/session/BubbleGameLogic.h"
#include "game/ui/BubbleUIManager.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleGoalsManager);
VORPEX_DATA_ASSET(BubbleGoal);

namespace
{

constexpr std::string_view HAVE_GOALS_BEEN_UNLOCKED_KEY = "HaveGoalsBeenUnlocked";
constexpr std::string_view HAS_EVER_SHOWN_GOALS_KEY = "HasEverShownGoals";

} // namespace

void BubbleGoalsManager::OnCreated()
{
    DOVGoalsManager::OnCreated();
    onGoalAssigned += Bind<&BubbleGoalsManager::NewGoalReceived>(*this);
    onGoalReplaced += Bind<&BubbleGoalsManager::NewGoalReceived>(*this);
}

void BubbleGoalsManager::DoFirstUpdate()
{
    DOVGoalsManager::DoFirstUpdate();
    // A player whose save is already past the requirement gets the goals here, without the popup
    // that UnlockGoalsIfDue asks for.
    if (!AreGoalsAvailable() && ShouldGoalsBeUnlocked())
        UnlockGoalsSystem();
    if (const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance())
        ui->SetGoalsCheckMarkCompleteStatus(AreAllGoalsAwardedAndSeen());
}

void BubbleGoalsManager::ListSaved(Saved& save)
{
    save(HAVE_GOALS_BEEN_UNLOCKED_KEY, haveGoalsBeenUnlocked);
    save(HAS_EVER_SHOWN_GOALS_KEY, hasEverShownGoals);
    DOVGoalsManager::ListSaved(save);
}

void BubbleGoalsManager::LoadMyData(KESIStorageReader& reader)
{
    // BubbleGoalStat::DetermineDynamicGoalInfo looks at this flag while the base class loads. It
    // has to enclose the whole call, or loaded goals would draw new requirements.
    isLoadingGoals = true;
    DOVGoalsManager::LoadMyData(reader);
    isLoadingGoals = false;
}

// Unlocking.

bool BubbleGoalsManager::ShouldGoalsBeUnlocked()
{
    // The index counts from zero: index 3 is level 4, which just meets the requirement of 4.
    return BubbleGameLogic::instance->HighestUnlockedLevelIndex() + 1 >=
           GOALS_FEATURE_UNLOCK_LEVEL_REQUIREMENT;
}

void BubbleGoalsManager::UnlockGoalsSystem()
{
    // AreGoalsAvailable answers from this flag, so it is already true while the first goals are
    // drawn.
    haveGoalsBeenUnlocked = true;
    RefreshGoalsIfNeeded(true);
}

void BubbleGoalsManager::UnlockGoalsIfDue()
{
    if (AreGoalsAvailable() || !ShouldGoalsBeUnlocked())
        return;
    UnlockGoalsSystem();
    shouldShowGoalsUnlockedPopup = true;
}

// Levels.

int BubbleGoalsManager::GetNumberOfGamesWon() const
{
    return BubbleGameLogic::instance->HighestUnlockedLevelIndex() + 1;
}

bool BubbleGoalsManager::IsGameInProgress() const
{
    return BubbleGameLogic::instance->IsGameInProgress();
}

void BubbleGoalsManager::NewGoalReceived(DOVGoal& goal)
{
    // A goal that arrives between games starts with a count of zero. During a game, the value it
    // came with stays.
    if (!IsGameInProgress())
        goal.numGamesStartedWhileInProgress = 0;
}

bool BubbleGoalsManager::IsCurrentGameValidForDealDescription(const DOVDealDescription* description) const
{
    const auto* level = dynamic_cast<const BubbleLevelToDeal*>(description);
    // The cast gives null both for another kind of description and for no description, so either
    // one accepts the current level.
    return !level || level->levelIndex == BubbleGameLogic::instance->LevelIndex();
}

void BubbleGoalsManager::DealGameForDealDescription(const DOVDealDescription* description)
{
    // Boosters that were chosen in a level's start popup were meant for that level.
    BubbleInventoryManager::instance->ClearActivePreLevelBoosters();
    if (const auto* level = dynamic_cast<const BubbleLevelToDeal*>(description))
        BubbleGameLogic::instance->BeginLevel(level->levelIndex, BubbleGameLogic::DealKind::Skip);
    else
        BubbleGameLogic::instance->DealNextGame(false);
}

// The interface.

bool BubbleGoalsManager::AreAllGoalsAwardedAndSeen() const
{
    // An empty slot counts as unfinished, so the check mark waits until each slot holds a goal
    // that was awarded and seen.
    for (int slot = 0; slot < numGoalSlots(); ++slot) {
        const DOVGoalPtr goal = GetActiveGoalAtIndex(slot);
        if (!goal || goal->currentGoalState() != DOVGoal::GoalState::AwardedAndSeen)
            return false;
    }
    return true;
}

void BubbleGoalsManager::UpdateGoalsButtonBadgeIfNeeded()
{
    // A queued toast holds the badge back. OnNewGoalsToastDismissed runs this again, so the badge
    // can appear afterwards.
    SetGoalsButtonBadged(goalAnimationsEnabled && (hasOldGoals() || !hasEverShownGoals) &&
                         !isNewGoalsToastQueued);
}

void BubbleGoalsManager::SetGoalsButtonBadged(bool isBadged)
{
    if (const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance())
        ui->SetGoalsButtonBadged(isBadged);
}

std::string BubbleGoalsManager::GetGoalProgressToastTextForIndex(int slot) const
{
    // Slots count from zero but the player's text counts from one: slot 0 is shown as 1.
    return LocStringExtentions::Format(LocKey::BUBBLE_GOAL_COMPLETE_TOAST, slot + 1);
}

std::unique_ptr<DOVDailyGoalsNotificationPrompt>
BubbleGoalsManager::CreateDailyGoalsNotificationPromptObject() const
{
    return std::make_unique<BubbleDailyGoalsNotificationPrompt>();
}

} // namespace vorpex
