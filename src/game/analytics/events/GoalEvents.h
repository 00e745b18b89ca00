// The daily goals, their toasts and their reminders.
#pragma once

#include "services/analytics/FixedEvents.h"

namespace vorpex::BubbleAnalyticEvents
{

/// What events tell of a goal. A copy, since the goal may be gone when the event is delivered.
struct GoalFacts {
    int goalID = 0;
    std::string difficulty; // "Easy", "Medium", "Hard" or "Any"
    bool isEased = false;
    int numGamesStartedWhileInProgress = 0;
};

EventParameters GetParamsForGoal(const GoalFacts& goal);

class GoalEvent : public FixedFlurryTdEvent
{
protected:
    /// The goal's parameters follow those given for Treasure Data.
    GoalEvent(const std::string& argName, const GoalFacts& goal, JsonObject firstTdParams = {});
};

struct GoalAssigned : GoalEvent {
    explicit GoalAssigned(const GoalFacts& goal) : GoalEvent("GoalAssigned", goal) {}
};

struct GoalCompleted : GoalEvent {
    explicit GoalCompleted(const GoalFacts& goal)
        : GoalEvent("GoalCompleted", goal,
                    {{"parameter_goal_games", std::to_string(goal.numGamesStartedWhileInProgress)}})
    {
    }
};

/// The goal is the new one. The reports expect its id under "parameter_skipped_goal_id" all the same.
struct GoalReplaced : GoalEvent {
    explicit GoalReplaced(const GoalFacts& goal) : GoalEvent("GoalReplaced", goal)
    {
        Add("parameter_skipped_goal_id", std::to_string(goal.goalID));
    }
};

/// The player starts a game from a goal on the goals screen.
struct GoalScreenStart : GoalEvent {
    explicit GoalScreenStart(const GoalFacts& goal) : GoalEvent("GoalScreenStart", goal) {}
};

struct GoalEased : FixedFlurryTdEvent {
    explicit GoalEased(std::string_view newDifficulty)
        : FixedFlurryTdEvent("GoalEased", {{"parameter_progression_goaleasetype", newDifficulty}},
                             {{"progression_goaleasetype", newDifficulty}})
    {
    }
};

struct GoalsBonusCompleted : FixedFlurryTdEvent {
    explicit GoalsBonusCompleted(int numTimesBonusCompleted)
        : FixedFlurryTdEvent("BonusCompleted",
                             {{"parameter_progression_goalscompletedbonus", numTimesBonusCompleted}},
                             {{"progression_goalscompletedbonus", numTimesBonusCompleted}})
    {
    }
};

struct GoalsResetWithXCompleted : KESFlurryTdEventBase {
    explicit GoalsResetWithXCompleted(int numCompleted)
        : KESFlurryTdEventBase("GoalsResetWith" + std::to_string(numCompleted) + "Completed")
    {
    }
};

struct GoalsButtonTapped : KESFlurryTdEventBase {
    GoalsButtonTapped() : KESFlurryTdEventBase("ToolBarGoals") {}
};

struct GoalToastTapped : KESFlurryTdEventBase {
    GoalToastTapped() : KESFlurryTdEventBase("GoalToastTap") {}
};

struct EnteredFromGoalNotification : KESFlurryTdEventBase {
    EnteredFromGoalNotification() : KESFlurryTdEventBase("EnteredFromGoalNotification") {}
};

struct NotificationPromptGoals : KESFlurryTdEventBase {
    NotificationPromptGoals() : KESFlurryTdEventBase("NotificationPromptGoals") {}
};

struct NotificationPromptYesGoals : KESFlurryTdEventBase {
    NotificationPromptYesGoals() : KESFlurryTdEventBase("NotificationPromptYesGoals") {}
};

struct NotificationPromptNoGoals : KESFlurryTdEventBase {
    NotificationPromptNoGoals() : KESFlurryTdEventBase("NotificationPromptNoGoals") {}
};

} // namespace vorpex::BubbleAnalyticEvents
