// The goals in the save. A goal is stored by its template's name, with its own state beside it.
#include "core/managers/KESIStorage.h"
#include "core/time/KESDateTime.h"
#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/goals/DOVStarterGoalsController.h"

namespace vorpex
{

namespace
{

constexpr std::string_view NOTIFICATIONS_ENABLED_KEY = "DOVGoalsManager.GoalNotificationsEnabled";
constexpr std::string_view ANIMATIONS_ENABLED_KEY = "DOVGoalsManager.GoalAnimationsEnabled";
constexpr std::string_view HAS_EVER_SKIPPED_KEY = "DOVGoalsManager.HasEverSkippedGoal";
constexpr std::string_view TUTORIAL_SHOWN_KEY = "HasEverShownGoalsTutorial";
constexpr std::string_view REFRESH_DATE_KEY = "DOVGoalsManager.RefreshDate";
constexpr std::string_view HAS_OLD_GOALS_KEY = "DOVGoalsManager.HasOldGoals";
constexpr std::string_view SKIPPED_GOAL_KEY = "DOVGoalsManager.SkippedGoals.Skip{0}";
constexpr std::string_view STARTER_GOALS_PREFIX = "DOVGoalsManager.StarterGoals.";
constexpr std::string_view NOTIFICATION_PROMPT_KEY_PREFIX = "DOVDailyGoalsNotificationPrompt";
constexpr std::string_view CURRENT_GOAL_PREFIX = "DOVGoalsManager.CurrentGoals.Slot{0}.";
constexpr std::string_view OLD_GOAL_PREFIX = "DOVGoalsManager.OldGoals.Slot{0}.";

void SaveGoal(KESIStorageWriter& writer, std::string_view prefixPattern, int slot, DOVGoal& goal)
{
    const std::string prefix = Format(prefixPattern, slot);
    writer.SetString(prefix + "TypeID", goal.name());
    writer.SaveMyDataWithPrefix(goal, prefix);
}

} // namespace

std::array<std::pair<std::string_view, int*>, 10> DOVGoalsManager::SavedCounters()
{
    return {{
        {"numEasyGoalsSkipped", &numGoalsSkipped[0]},
        {"numMediumGoalsSkipped", &numGoalsSkipped[1]},
        {"numHardGoalsSkipped", &numGoalsSkipped[2]},
        {"numPremiumGoalsSkipped", &numGoalsSkipped[PREMIUM_GOAL_INDEX]},
        {"numEasyGoalsWon", &numEasyGoalsWon},
        {"numMediumGoalsWon", &numMediumGoalsWon},
        {"numHardGoalsWon", &numHardGoalsWon},
        {"numPremiumGoalsWon", &numPremiumGoalsWon},
        {"numTimesBonusEarned", &numTimesBonusEarned},
        {"totalXPEarnedFromGoals", &totalXPEarnedFromGoals},
    }};
}

void DOVGoalsManager::SaveMyData(KESIStorageWriter& argWriter)
{
    argWriter.SetBool(NOTIFICATIONS_ENABLED_KEY, goalNotificationsEnabled);
    argWriter.SetBool(ANIMATIONS_ENABLED_KEY, goalAnimationsEnabled);
    argWriter.SetBool(HAS_EVER_SKIPPED_KEY, hasEverSkippedGoal);
    for (const auto& [key, counter] : SavedCounters())
        argWriter.SetInt(key, *counter);
    argWriter.SetBool(TUTORIAL_SHOWN_KEY, hasEverShownGoalsTutorial);
    argWriter.SetLong(REFRESH_DATE_KEY, _nextGoalRefreshTime.Ticks());
    argWriter.SaveMyDataWithPrefix(*starterGoals, STARTER_GOALS_PREFIX);
    argWriter.SaveMyDataWithPrefix(*_notificationPrompt, NOTIFICATION_PROMPT_KEY_PREFIX);

    for (int slot = 0; slot < numGoalSlots(); ++slot)
        if (currentGoals[slot])
            SaveGoal(argWriter, CURRENT_GOAL_PREFIX, slot, *currentGoals[slot]);
    argWriter.SetBool(HAS_OLD_GOALS_KEY, hasOldGoals());
    for (int slot = 0; slot < numGoalSlots() && hasOldGoals(); ++slot) {
        if (oldGoals[slot])
            SaveGoal(argWriter, OLD_GOAL_PREFIX, slot, *oldGoals[slot]);
        else
            KESLogger::LogErrorFormat("GoalManager - SaveMyData() - OldGoal[{0}] is null", slot);
    }
    if (numTotalGoalsSkipped() > 0)
        for (std::size_t i = 0; i < skippedGoals.size(); ++i)
            argWriter.SetInt(Format(SKIPPED_GOAL_KEY, i), skippedGoals[i]);
}

void DOVGoalsManager::LoadMyData(KESIStorageReader& argReader)
{
    goalNotificationsEnabled = argReader.GetBool(NOTIFICATIONS_ENABLED_KEY, false);
    goalAnimationsEnabled = argReader.GetBool(ANIMATIONS_ENABLED_KEY, true);
    hasEverSkippedGoal = argReader.GetBool(HAS_EVER_SKIPPED_KEY, false);
    for (const auto& [key, counter] : SavedCounters())
        *counter = argReader.GetCount(key);
    hasEverShownGoalsTutorial = argReader.GetBool(TUTORIAL_SHOWN_KEY, false);
    argReader.LoadMyDataWithPrefix(*starterGoals, STARTER_GOALS_PREFIX);
    argReader.LoadMyDataWithPrefix(*_notificationPrompt, NOTIFICATION_PROMPT_KEY_PREFIX);

    // Without a date the day is over at once, and the first refresh fills the slots.
    const std::int64_t ticks = argReader.GetLong(REFRESH_DATE_KEY, -1);
    const bool hasRefreshDate = ticks >= 0 && ticks <= DateTime::MaximumTicks;
    _nextGoalRefreshTime = hasRefreshDate ? DateTime(ticks, DateTime::Kind::Local) : KESDateTime::Now();

    currentGoals = oldGoals = {};
    slotsToRedraw.clear();
    if (!IsGoalsEnabled())
        return;
    for (std::size_t i = 0; i < skippedGoals.size(); ++i)
        skippedGoals[i] = numTotalGoalsSkipped() > 0 ? argReader.GetInt(Format(SKIPPED_GOAL_KEY, i), 0) : 0;
    if (argReader.GetBool(HAS_OLD_GOALS_KEY, false))
        LoadOldGoals(argReader);
    if (hasRefreshDate)
        LoadCurrentGoals(argReader);
}

/// Null when the library doesn't know the saved name.
DOVGoalPtr DOVGoalsManager::LoadGoal(KESIStorageReader& argReader, std::string_view argPrefixPattern,
                                     int argSlot) const
{
    const std::string prefix = Format(argPrefixPattern, argSlot);
    const DOVGoalPtr goal = goalLibrary->CreateGoalInstanceForName(argReader.GetString(prefix + "TypeID"));
    if (!goal)
        return nullptr;
    argReader.LoadMyDataWithPrefix(*goal, prefix);
    // Only a damaged save says otherwise, and the goal could then never be awarded.
    goal->isPremiumGoal &= argSlot == PREMIUM_GOAL_INDEX;
    goal->SetCurrentGoalState(std::max(goal->currentGoalState(), DOVGoal::GoalState::InProgress));
    return goal;
}

/// All of them or none: the screen turns them over together.
void DOVGoalsManager::LoadOldGoals(KESIStorageReader& argReader)
{
    Slots loaded;
    for (int slot = 0; slot < numGoalSlots(); ++slot) {
        loaded[slot] = LoadGoal(argReader, OLD_GOAL_PREFIX, slot);
        if (!loaded[slot])
            return;
    }
    oldGoals = loaded;
}

void DOVGoalsManager::LoadCurrentGoals(KESIStorageReader& argReader)
{
    for (int slot = 0; slot < numGoalSlots(); ++slot) {
        currentGoals[slot] = LoadGoal(argReader, CURRENT_GOAL_PREFIX, slot);
        if (currentGoals[slot])
            SubscribeToGoalNotifications(*currentGoals[slot]);
        else
            slotsToRedraw.push_back(slot);
    }
}

void DOVGoalsManager::MergeNewDataFromCloud(KESIStorageReader& argNewData, KESIStorageReader&)
{
    hasEverShownGoalsTutorial |= argNewData.GetBool(TUTORIAL_SHOWN_KEY, false);
}

} // namespace vorpex
