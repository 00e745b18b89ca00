// Which goal a slot gets, on a new day and after a skip.
#include "framework/goals/DOVGoalsManager.h"

#include "framework/goals/DOVStarterGoalsController.h"
#include "framework/progression/DOVProgressionManager.h"

#include <numeric>

namespace vorpex
{

// Fills the goal slots: the whole set for a new day, single slots whose saved goal could not be
// restored, and one slot after a skip. These paths share RollGoalForIndex, which prefers a starter
// goal, then draws at random from the library; the premium slot has its own draw. Draws leave out
// the ids in currentGoals, so slots are filled one at a time and a later draw sees what the
// earlier ones placed. RollNextGoals only places goals, while the other two paths also call
// StartGoal.
void DOVGoalsManager::RollNextGoals()
{
    for (int slot = 0; slot < numGoalSlots(); ++slot)
        currentGoals[slot] = RollGoalForIndex(slot);
    // A full roll covers the lost slots too; an entry left here would make RedrawLostGoals replace
    // a fresh goal.
    slotsToRedraw.clear();
}

void DOVGoalsManager::RedrawLostGoals()
{
    // The list is emptied before drawing, so a slot for which nothing is found isn't tried again
    // on the next call.
    for (const int slot : std::exchange(slotsToRedraw, {})) {
        currentGoals[slot] = RollGoalForIndex(slot);
        if (currentGoals[slot])
            StartGoal(*currentGoals[slot]);
    }
}

DOVGoalPtr DOVGoalsManager::RollGoalForIndex(int slot)
{
    if (slot == PREMIUM_GOAL_INDEX)
        return RollPremiumGoal();
    const Difficulty difficulty = GetDefaultDifficultyForSlot(slot);
    // A starter goal keeps the slot's own difficulty: it returns before the easing, however often
    // the slot was skipped.
    if (ShouldUseStarterGoal(difficulty))
        if (DOVGoalPtr starter = starterGoals->GetNextGoal(difficulty))
            return starter;
    const DOVGoalPtr goal = RollRandomGoal(EaseDifficultyIfAppropriate(difficulty));
    // Compared with the slot's difficulty and not the eased one, so a goal also counts as eased
    // when the library had only an easier one left.
    if (goal)
        goal->isEased = goal->difficulty < difficulty;
    return goal;
}

/// When the library has nothing as wanted, a skipped goal will do, then an easier one, then any.
DOVGoalPtr DOVGoalsManager::RollRandomGoal(Difficulty difficulty) const
{
    const int games = GetNumberOfGamesWon();
    const std::uint32_t experience = GetPlayerExperience();
    DOVGoalPtr goal =
        goalLibrary->CreateRandomGoal(difficulty, games, experience, GetExcludedGoalsList(), false);

    const std::vector<int> current = GetCurrentGoalIds();
    // Starts again at the wanted difficulty, now excluding only the current goals; a hard draw
    // tries hard, medium, then easy.
    for (int easier = static_cast<int>(difficulty); !goal && easier >= 0; --easier)
        goal =
            goalLibrary->CreateRandomGoal(static_cast<Difficulty>(easier), games, experience, current, false);
    const auto suitsPlayer = [&](const DOVGoal& candidate) {
        return DOVGoalLibrary::SuitsPlayer(candidate, games, experience, current);
    };
    // The last resort ignores difficulty, so it can give a harder goal, but still checks games
    // won, experience and duplicates.
    return goal ? goal : goalLibrary->CreateRandomGoal(suitsPlayer);
}

// The first pass avoids skipped goals and the second allows them. Difficulty doesn't matter here.
DOVGoalPtr DOVGoalsManager::RollPremiumGoal() const
{
    for (const std::vector<int>& excluded : {GetExcludedGoalsList(), GetCurrentGoalIds()}) {
        if (const DOVGoalPtr goal = goalLibrary->CreateRandomGoal(Difficulty::Any, GetNumberOfGamesWon(),
                                                                  GetPlayerExperience(), excluded, true)) {
            goal->MarkGoalAsPremium();
            return goal;
        }
    }
    return nullptr;
}

bool DOVGoalsManager::ShouldUseStarterGoal(Difficulty difficulty) const
{
    return starterGoals->HasMoreGoalsAvailableForDifficulty(difficulty);
}

DOVGoalsManager::Difficulty DOVGoalsManager::EaseDifficultyIfAppropriate(Difficulty difficulty)
{
    constexpr struct {
        Difficulty slot;
        int fromSkips;
        Difficulty eased;
    } EASINGS[] = {
        {Difficulty::Hard, 4, Difficulty::Easy},
        {Difficulty::Hard, 1, Difficulty::Medium},
        {Difficulty::Medium, 3, Difficulty::Easy},
    };
    // The first match wins, so the larger count must come first: 5 skips of the hard slot give
    // easy, 2 give medium.
    for (const auto& easing : EASINGS) {
        if (easing.slot == difficulty && numGoalsSkipped[static_cast<int>(easing.slot)] >= easing.fromSkips) {
            onGoalEased.Trigger(easing.eased);
            return easing.eased;
        }
    }
    return difficulty;
}

std::vector<int> DOVGoalsManager::GetCurrentGoalIds() const
{
    std::vector<int> ids;
    for (const DOVGoalPtr& goal : currentGoals)
        if (goal)
            ids.push_back(goal->goalID);
    return ids;
}

std::vector<int> DOVGoalsManager::GetExcludedGoalsList() const
{
    std::vector<int> ids = GetCurrentGoalIds();
    std::ranges::copy_if(skippedGoals, std::back_inserter(ids), [](int id) { return id > 0; });
    return ids;
}

std::uint32_t DOVGoalsManager::GetPlayerExperience()
{
    return DOVProgressionManager::IsInitialized() ? DOVProgressionManager::instance->GetTotalPlayerExp() : 0;
}

// Skipping.

void DOVGoalsManager::SkipGoalAtIndex(int slot)
{
    if (slot < 0 || slot >= numGoalSlots())
        return KESLogger::LogError("Index out of Range for HandleGoalWasSkipped(int).");
    const DOVGoalPtr skipped = currentGoals[slot];
    if (!skipped)
        return;

    HandleGoalWasSkipped(slot); // before the draw, which eases by the count
    const DOVGoalPtr replacement = RollGoalForIndex(slot);
    // The count already includes this skip: the first goes to entry 0, and the fourth, (4 - 1) %
    // 3, overwrites entry 0 again.
    skippedGoals[(numTotalGoalsSkipped() - 1) % MAX_NUM_RECORDED_GOALS_SKIPPED] = skipped->goalID;
    currentGoals[slot] = replacement;
    if (!replacement)
        return;
    StartGoal(*replacement);
    replacement->Evaluate(nullptr);
    onGoalReplaced.Trigger(*replacement);
}

void DOVGoalsManager::HandleGoalWasSkipped(int slot)
{
    hasEverSkippedGoal = true;
    ++numGoalsSkipped[slot];
}

int DOVGoalsManager::numTotalGoalsSkipped() const
{
    return std::reduce(numGoalsSkipped.begin(), numGoalsSkipped.end());
}

// Both are cleared together, because the place in skippedGoals follows from the counts.
void DOVGoalsManager::ResetGoalSkipTracking()
{
    numGoalsSkipped = {};
    skippedGoals = {};
}

} // namespace vorpex
