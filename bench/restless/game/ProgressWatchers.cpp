#include "GameWatchers.h"

#include "game/goals/BubbleGoalsManager.h"
#include "game/goals/stats/GoalStatCompleteLevel.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"

namespace vorpex
{
namespace
{

/// "There was a box on the map, and I never got it."
class PrizeBoxesAreGiven : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        const BubbleGameLogic& session = *BubbleGameLogic::instance;
        const int highestBefore = std::exchange(highest, session.HighestUnlockedLevelIndex());
        for (const Senses::Event& event : senses.events) {
            const int level = session.LevelIndex();
            if (event.name == "LevelStart")
                levelWithBox = session.IsPrizeBoxAtLevelIndex(level) ? level : -1;
            if (event.name == "LevelWon" && level == highestBefore && level == levelWithBox &&
                BubbleScreenController::instance()->HighestPrizeBoxAwardedLevelIndex() < level)
                return Format("level {0} was won, and its prize box was never given", level + 1);
        }
        return {};
    }

    int highest = -1;      // a support link may skip boxes
    int levelWithBox = -1; // as it began; a new schedule may arrive meanwhile
};

std::vector<DOVGoalPtr> GoalsOfToday()
{
    std::vector<DOVGoalPtr> goals;
    for (int slot = 0; slot < DOVGoalsManager::NON_PREMIUM_GOAL_SLOTS; ++slot)
        if (const DOVGoalPtr goal = DOVGoalsManager::instance->GetActiveGoalAtIndex(slot))
            goals.push_back(goal);
    return goals;
}

/// "I had done that goal, and it is gone."
class ReachedGoalsCount : public Watcher
{
    std::string Watch(const Senses&) override
    {
        int count = DOVGoalsManager::instance->numTotalGoalsWon();
        for (const DOVGoalPtr& goal : GoalsOfToday())
            count += goal->currentGoalState() == DOVGoal::GoalState::Achieved;
        const int lost = std::exchange(reached, count) - count;
        return lost > 0 ? Format("{0} goals were reached, and are gone without an award", lost) : "";
    }

    int reached = 0;
};

/// "The goal said level 3, and I got another one."
class GoalsDealTheirLevel : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        for (const Senses::Event& event : senses.events) {
            if (event.name == "GoalScreenStart")
                wanted = LevelOf(ParseInt(event["goal_id"]).value_or(0));
            if (event.name != "LevelStart" || !wanted)
                continue;
            const int level = BubbleGameLogic::instance->LevelIndex() + 1;
            const int right = *std::exchange(wanted, std::nullopt);
            if (level != right)
                return Format("Play on a goal for level {0} dealt level {1}", right, level);
        }
        levelBefore = BubbleGameLogic::instance->LevelIndex();
        if (wanted && senses.ad && senses.ad->began == senses.now && !senses.ad->isVideo)
            return "Play on a goal showed an ad first";
        return {};
    }

    /// The one after the last played, unless the goal names its own; nothing when it asks for a kind of
    /// level, or has gone at midnight while the player was asked whether to leave a level for it.
    std::optional<int> LevelOf(int goalID) const
    {
        const std::vector<DOVGoalPtr> goals = GoalsOfToday();
        const auto goal =
            std::ranges::find(goals, goalID, [](const DOVGoalPtr& each) { return each->goalID; });
        if (goal == goals.end())
            return std::nullopt;
        const auto* stat = (*goal)->GetGoalStatOfType<GoalStatCompleteLevel>();
        if (!stat)
            return std::min(levelBefore + 1, BubbleGameLogic::instance->HighestUnlockedLevelIndex()) + 1;
        return stat->requiredReplayLevelNum > 0 ? std::optional(stat->requiredReplayLevelNum) : std::nullopt;
    }

    std::optional<int> wanted;
    int levelBefore = 0; // the goal's level is dealt in the frame that reports the tap
};

/// "Goals from level 4 on, it says. I am at level 60."
class GoalsAreOpenInTime : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        const int level = BubbleGameLogic::instance->HighestUnlockedLevelIndex() + 1;
        for (const Senses::Event& event : senses.events)
            if (event.name == "PopupShown" && event["popup_name"] == "Goals Locked" &&
                level > BubbleGoalsManager::GOALS_FEATURE_UNLOCK_LEVEL_REQUIREMENT)
                return Format("the goals claim to be locked at level {0}", level);
        return {};
    }
};

/// "Reminders are on, and the report says off."
class RemindersAreReportedRight : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        for (const Senses::Event& event : senses.events)
            if (event.name == "SettingSelected" && event["settingselection"] == "DailyGoalNotifications")
                reported = event["settingselectionvalue"] == "True";
        if (senses.lastPress.lifted == senses.now && senses.events.empty())
            reported.reset(); // the player may have changed them since
        if (!reported || *reported == DOVGoalsManager::instance->goalNotificationsEnabled)
            return {};
        return Format("reminders were reported as {0}, and then changed",
                      *std::exchange(reported, std::nullopt));
    }

    std::optional<bool> reported;
};

} // namespace

Watchers MakeProgressWatchers()
{
    return MakeWatchers<PrizeBoxesAreGiven, ReachedGoalsCount, GoalsDealTheirLevel, GoalsAreOpenInTime,
                        RemindersAreReportedRight>();
}

} // namespace vorpex
