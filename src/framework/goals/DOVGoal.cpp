/*
 * Judges a goal's statistics by the events of a game and moves the goal to Achieved once all are
 * met. Evaluate does the judging, and every change of state goes through SetCurrentGoalState,
 * which tells the listeners. The screen's texts, progress and image are gathered from the same
 * list of statistics, whose order matters for evaluation, description and saves. Loops without a
 * null check rely on DOVGoalLibrary having dropped the empty entries when it made the copy.
 */
#include "framework/goals/DOVGoal.h"

#include "core/managers/KESIStorage.h"
#include "core/managers/Saved.h"
#include "framework/goals/DOVDealDescription.h"
#include "framework/goals/DOVGoalTrigger.h"

#include <algorithm>

namespace vorpex
{

VORPEX_DATA_ASSET(DOVGoal);

namespace
{

// These strings are keys in saves, so a changed one no longer finds what was stored under it.
constexpr std::string_view GOAL_STATUS = "Status";
constexpr std::string_view GOAL_EASED = "GoalEased";
constexpr std::string_view NUM_GAMES_STARTED_WHILE_IN_PROGRESS_KEY = "NumGamesStartedWhileInProg";
constexpr std::string_view IS_PREMIUM_GOAL = "IsPremiumGoal";
constexpr std::string_view STAT_SERIALIZE_PREFIX = "STAT{0}.";

} // namespace

void DOVGoal::SetCurrentGoalState(GoalState state)
{
    // The new state is stored before listeners run, so they read it from the goal. Setting the
    // same state again triggers nothing.
    if (std::exchange(_currentGoalState, state) != state)
        onGoalStateChanged.Trigger(*this);
}

bool DOVGoal::MarkGoalAsPremium()
{
    isPremiumGoal |= canBePremiumGoal;
    return canBePremiumGoal;
}

void DOVGoal::DetermineDynamicStatContent()
{
    for (const auto& stat : stats)
        if (stat)
            stat->DetermineDynamicGoalInfo();
}

// During play.

void DOVGoal::Evaluate(const DOVGoalTrigger* trigger)
{
    // Counted before the state test below, so games dealt after the goal is achieved but before it
    // is awarded count too.
    if (TriggerAs<DOVGoalTriggerGameDealt>(trigger) &&
        (_currentGoalState == GoalState::InProgress || _currentGoalState == GoalState::Achieved))
        ++numGamesStartedWhileInProgress;
    const bool isGameOver = TriggerAs<DOVGoalTriggerGameOver>(trigger) != nullptr;
    // A null trigger is no game over, so goals that wait for the end of a game skip the plain
    // retest.
    if (_currentGoalState != GoalState::InProgress || (onlyEvaluateOnGameOver && !isGameOver))
        return;

    // Stops at the first statistic that isn't met: if the second of three answers false, the third
    // never sees this trigger. An empty list counts as met.
    if (std::ranges::all_of(stats, [trigger](const auto& stat) { return stat->Evaluate(trigger); })) {
        SetCurrentGoalState(GoalState::Achieved);
    } else if (isGameOver) {
        // Reached only when this game's end did not achieve the goal. All statistics are told,
        // even those that the trigger did not reach above.
        for (const auto& stat : stats)
            stat->HandleGameOver();
    }
}

void DOVGoal::ProcessGameDealt()
{
    for (const auto& stat : stats)
        stat->EvaluateGameDealt();
}

void DOVGoal::ResetGoalStats()
{
    for (const auto& stat : stats)
        stat->ResetProgress();
}

bool DOVGoal::AreAnyStatsFailed() const
{
    return std::ranges::any_of(stats, &DOVGoalStatBase::IsFailed);
}

DOVDealDescriptionPtr DOVGoal::GetRequiredDealDescription() const
{
    DOVDealDescriptionPtr merged;
    // Statistics without a deal are skipped. If only the first and third of three name one, the
    // result is the first merged with the third.
    for (const auto& stat : stats)
        if (const DOVDealDescriptionPtr deal = stat->GetRequiredDealDescription())
            merged = merged ? merged->MergedWith(*deal) : deal;
    return merged;
}

// For the screen.

std::string DOVGoal::GetGoalDisplayDescription() const
{
    std::vector<std::string> params;
    // Each statistic appends its own values, so their order in the list fixes the order of the
    // format's arguments.
    for (const auto& stat : stats)
        if (stat)
            stat->GetDescriptionFormatParams(params);
    const std::vector<FormatArgument> arguments(params.begin(), params.end());
    return FormatInvariant(LocStringExtentions::Get(displayFormatString), arguments);
}

bool DOVGoal::isProgressive() const
{
    return std::ranges::any_of(stats, &DOVGoalStatBase::isProgressive);
}

const DOVGoalStatBase* DOVGoal::ProgressStat() const
{
    const auto found = std::ranges::find_if(stats, &DOVGoalStatBase::ShouldUseForGoalProgress);
    return found == stats.end() ? nullptr : found->get();
}

int DOVGoal::GetProgressCurValue(bool alwaysReturnCurValue) const
{
    const bool isDone = _currentGoalState >= GoalState::Achieved;
    const DOVGoalStatBase* stat = ProgressStat();
    // Without a statistic to count by, the goal reads as 0 of 1 or 1 of 1. With one, a count of 7
    // for a target of 5 shows 5 once achieved, or 7 if the real count is asked for.
    if (!stat)
        return isDone || std::ranges::all_of(stats, &DOVGoalStatBase::IsAchieved) ? 1 : 0;
    return isDone && !alwaysReturnCurValue ? stat->GetGoalStatMaxProgress()
                                           : stat->GetGoalStatCurrentProgress();
}

int DOVGoal::GetProgressMaxValue() const
{
    const DOVGoalStatBase* stat = ProgressStat();
    return stat ? stat->GetGoalStatMaxProgress() : 1;
}

bool DOVGoal::HasActiveProgress() const
{
    // The state test matters when the target itself is 0, as the current value is then 0 too.
    return GetProgressCurValue() > 0 || _currentGoalState == GoalState::Achieved;
}

bool DOVGoal::HasImage() const
{
    return std::ranges::any_of(stats, &DOVGoalStatBase::HasImage);
}

std::shared_ptr<Texture> DOVGoal::GetImage() const
{
    const auto found = std::ranges::find_if(stats, &DOVGoalStatBase::HasImage);
    return found == stats.end() ? nullptr : (*found)->GetImage();
}

void DOVGoal::CleanUpImageData()
{
    for (const auto& stat : stats)
        stat->CleanUpImageData();
}

// For designers.

std::string DOVGoal::GetDisplayFormatForExporting() const
{
    std::string pattern = LocStringExtentions::GetEnglish(displayFormatString);
    std::erase(pattern, ',');
    return pattern;
}

void DOVGoal::GetInspectorStringParameters(std::vector<std::string>& labels) const
{
    for (const auto& stat : stats)
        if (stat)
            stat->GetStringEditorDisplayParameters(labels);
}

std::string DOVGoal::ToString() const
{
    return Format("DOVGoal Name: {0} RuntimeInstance: {1} Status: {2}", name(), RuntimeInstance,
                  _currentGoalState);
}

// Saves.

static void WarnOfTemplate(std::string_view operation, const DOVGoal& goal)
{
    LogWarning(
        Format("{0} was called on a Goal asset ({1}) and not on a runtime instance. This is not allowed.",
               operation, goal.name()));
}

void DOVGoal::SaveMyData(KESIStorageWriter& writer)
{
    // Goals are copied from the template, so one player's progress must not be loaded into it.
    if (!RuntimeInstance)
        return WarnOfTemplate("SaveMyData", *this);
    KESISaveable::SaveMyData(writer);
}

void DOVGoal::LoadMyData(KESIStorageReader& reader)
{
    if (!RuntimeInstance)
        return WarnOfTemplate("LoadMyData", *this);
    KESISaveable::LoadMyData(reader);
}

void DOVGoal::ListSaved(Saved& save)
{
    save.InRange(GOAL_STATUS, _currentGoalState, GoalState::InProgress, GoalState{},
                 GoalState::AwardedAndSeen);
    save(GOAL_EASED, isEased);
    save(NUM_GAMES_STARTED_WHILE_IN_PROGRESS_KEY, numGamesStartedWhileInProgress, 1);
    save(IS_PREMIUM_GOAL, isPremiumGoal);
    // The key holds the index, as in "STAT0.", and a statistic without data leaves a gap.
    // Reordering a template's statistics would therefore hand stored progress to the wrong one.
    for (std::size_t i = 0; i < stats.size(); ++i)
        if (stats[i]->HasSaveData())
            save(Format(STAT_SERIALIZE_PREFIX, i), *stats[i]);
}

void DOVGoal::Describe(FieldVisitor& fields)
{
    // Named by hand because the keys in the record lack the members' leading underscore.
    fields("name", _name);
    fields("weight", _weight);
    VORPEX_FIELDS(fields, goalID, displayFormatString, difficulty, stats, gamesUntilAvailable, minExpRequired,
                  maxExpRequired);
    VORPEX_FIELDS(fields, xpAwarded, premiumXpBonus, onlyEvaluateOnGameOver, showProgressBar,
                  canBePremiumGoal);
}

} // namespace vorpex
