// The goals in the save. A goal is stored by its template's name, with its own state beside it.
#include "framework/goals/DOVGoalsManager.h"

#include "core/managers/KESIStorage.h"
#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"
#include "framework/goals/DOVStarterGoalsController.h"

namespace vorpex
{
namespace
{

// Writes the goals, skip tracking, lifetime counts and switches to the save and restores them.
// ListSaved pairs the plain fields with their keys, while SaveMyData and LoadMyData deal with the
// refresh date, the nested objects and the goal slots. Loading takes the plain fields first,
// because the skip counts decide whether the skipped ids are read. A current goal that can't be
// rebuilt leaves its slot in slotsToRedraw. A merge from the cloud takes over only the tutorial
// flag.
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

// The name is stored apart from the goal's own state because LoadGoal needs it to create the
// instance that then reads the state. For current slot 1 it goes under
// DOVGoalsManager.CurrentGoals.Slot1.TypeID.
void SaveGoal(KESIStorageWriter& writer, std::string_view prefixPattern, int slot, DOVGoal& goal)
{
    const std::string prefix = Format(prefixPattern, slot);
    writer.SetString(prefix + "TypeID", goal.name());
    writer.SaveMyDataWithPrefix(goal, prefix);
}

} // namespace

void DOVGoalsManager::ListSaved(Saved& save)
{
    save(NOTIFICATIONS_ENABLED_KEY, goalNotificationsEnabled);
    // The extra true matches the field's initial value; the other fields listed here start as
    // false or zero.
    save(ANIMATIONS_ENABLED_KEY, goalAnimationsEnabled, true);
    save(HAS_EVER_SKIPPED_KEY, hasEverSkippedGoal);
    // The indices are the difficulties' numeric values, which EaseDifficultyIfAppropriate uses to
    // look up the count.
    save("numEasyGoalsSkipped", numGoalsSkipped[0]);
    save("numMediumGoalsSkipped", numGoalsSkipped[1]);
    save("numHardGoalsSkipped", numGoalsSkipped[2]);
    save("numPremiumGoalsSkipped", numGoalsSkipped[PREMIUM_GOAL_INDEX]);
    save("numEasyGoalsWon", numEasyGoalsWon);
    save("numMediumGoalsWon", numMediumGoalsWon);
    save("numHardGoalsWon", numHardGoalsWon);
    save("numPremiumGoalsWon", numPremiumGoalsWon);
    save("numTimesBonusEarned", numTimesBonusEarned);
    save("totalXPEarnedFromGoals", totalXPEarnedFromGoals);
    save(TUTORIAL_SHOWN_KEY, hasEverShownGoalsTutorial);
}

void DOVGoalsManager::SaveMyData(KESIStorageWriter& writer)
{
    KESISaveable::SaveMyData(writer);
    // Ticks carry no time zone, so LoadMyData marks the date as local again.
    writer.SetLong(REFRESH_DATE_KEY, _nextGoalRefreshTime.Ticks());
    writer.SaveMyDataWithPrefix(*starterGoals, STARTER_GOALS_PREFIX);
    writer.SaveMyDataWithPrefix(*_notificationPrompt, NOTIFICATION_PROMPT_KEY_PREFIX);

    for (int slot = 0; slot < numGoalSlots(); ++slot)
        if (currentGoals[slot])
            SaveGoal(writer, CURRENT_GOAL_PREFIX, slot, *currentGoals[slot]);
    writer.SetBool(HAS_OLD_GOALS_KEY, hasOldGoals());
    for (int slot = 0; slot < numGoalSlots() && hasOldGoals(); ++slot) {
        // LoadOldGoals needs every slot, so a single gap here costs the whole old set at the next
        // load.
        if (oldGoals[slot])
            SaveGoal(writer, OLD_GOAL_PREFIX, slot, *oldGoals[slot]);
        else
            KESLogger::LogErrorFormat("GoalManager - SaveMyData() - OldGoal[{0}] is null", slot);
    }
    if (numTotalGoalsSkipped() > 0)
        for (std::size_t i = 0; i < skippedGoals.size(); ++i)
            writer.SetInt(Format(SKIPPED_GOAL_KEY, i), skippedGoals[i]);
}

void DOVGoalsManager::LoadMyData(KESIStorageReader& reader)
{
    KESISaveable::LoadMyData(reader);
    reader.LoadMyDataWithPrefix(*starterGoals, STARTER_GOALS_PREFIX);
    reader.LoadMyDataWithPrefix(*_notificationPrompt, NOTIFICATION_PROMPT_KEY_PREFIX);

    // Without a date the day is over at once, and the first refresh fills the slots.
    const std::int64_t ticks = reader.GetLong(REFRESH_DATE_KEY, -1);
    // Checked before a DateTime is built from it; the fallback of -1 marks a missing date and
    // fails the test just as a damaged value does.
    const bool hasRefreshDate = ticks >= 0 && ticks <= DateTime::MAXIMUM_TICKS;
    _nextGoalRefreshTime = hasRefreshDate ? DateTime(ticks, DateTime::Kind::Local) : KESDateTime::Now();

    // Cleared before the check for locked goals, so that nothing from before the load survives in
    // the slots.
    currentGoals = oldGoals = {};
    slotsToRedraw.clear();
    if (!IsGoalsEnabled())
        return;
    // With no skips counted the ids are set to 0 without reading, since SaveMyData doesn't write
    // them then and the storage may hold those of an earlier day.
    for (std::size_t i = 0; i < skippedGoals.size(); ++i)
        skippedGoals[i] = numTotalGoalsSkipped() > 0 ? reader.GetInt(Format(SKIPPED_GOAL_KEY, i), 0) : 0;
    if (reader.GetBool(HAS_OLD_GOALS_KEY, false))
        LoadOldGoals(reader);
    // Old goals load without a valid date, but current ones don't: their day can't be told, and
    // the refresh draws new ones.
    if (hasRefreshDate)
        LoadCurrentGoals(reader);
}

/// Null when the library doesn't know the saved name.
DOVGoalPtr DOVGoalsManager::LoadGoal(KESIStorageReader& reader, std::string_view prefixPattern,
                                     int slot) const
{
    const std::string prefix = Format(prefixPattern, slot);
    const DOVGoalPtr goal = goalLibrary->CreateGoalInstanceForName(reader.GetString(prefix + "TypeID"));
    if (!goal)
        return nullptr;
    reader.LoadMyDataWithPrefix(*goal, prefix);
    // Only a damaged save says otherwise, and the goal could then never be awarded.
    goal->isPremiumGoal &= slot == PREMIUM_GOAL_INDEX;
    // Raises a lower saved state to InProgress and keeps a later one, which relies on the order of
    // the GoalState values.
    goal->SetCurrentGoalState(std::max(goal->currentGoalState(), DOVGoal::GoalState::InProgress));
    return goal;
}

/// All of them or none: the screen turns them over together.
void DOVGoalsManager::LoadOldGoals(KESIStorageReader& reader)
{
    // Collected apart, so that a failure halfway leaves oldGoals empty, as LoadMyData set it.
    Slots loaded;
    for (int slot = 0; slot < numGoalSlots(); ++slot) {
        loaded[slot] = LoadGoal(reader, OLD_GOAL_PREFIX, slot);
        if (!loaded[slot])
            return;
    }
    oldGoals = loaded;
}

void DOVGoalsManager::LoadCurrentGoals(KESIStorageReader& reader)
{
    for (int slot = 0; slot < numGoalSlots(); ++slot) {
        currentGoals[slot] = LoadGoal(reader, CURRENT_GOAL_PREFIX, slot);
        // A restored goal is already under way, so it is only subscribed again and not passed to
        // StartGoal. An empty slot is noted for RedrawLostGoals.
        if (currentGoals[slot])
            SubscribeToGoalNotifications(*currentGoals[slot]);
        else
            slotsToRedraw.push_back(slot);
    }
}

void DOVGoalsManager::MergeNewDataFromCloud(KESIStorageReader& newData, KESIStorageReader&)
{
    // Once either side has seen the tutorial it stays seen; a false from the cloud can't undo it.
    hasEverShownGoalsTutorial |= newData.GetBool(TUTORIAL_SHOWN_KEY, false);
}

} // namespace vorpex
