// Which objective each deal gets.
#include "framework/weekly/DOVWeeklyEventsManager.h"

#include "core/containers/ListExtensions.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESDateTime.h"
#include "framework/weekly/data/DOVObjectiveGoal.h"
#include "framework/weekly/data/DOVWeeklyEventsData.h"
#include "platform/scene/RecordText.h"

#include <set>

namespace vorpex
{
namespace
{

// A missing pool counts as empty, so callers can compare sizes and check index bounds without
// testing for null first.
int SizeOfPool(const DealObjectivePool* pool)
{
    return pool ? static_cast<int>(pool->size()) : 0;
}

// The true flag lets the manager adjust the targets while the goal is being made. An empty
// objective passes through unchanged, and one that already has its goal keeps it, because
// RetrieveBackingGoal then returns early.
DOVWeeklyEventsManager::Objective WithGoal(DOVWeeklyEventsManager::Objective objective)
{
    if (objective)
        objective->RetrieveBackingGoal(true);
    return objective;
}

} // namespace

// The pools.

void DOVWeeklyEventsManager::LoadDealObjectives()
{
    const DOVWeeklyEventsData& data = *weeklyEventsData;
    dealObjectives.clear();
    // The position in dealObjectives is the objective type itself, so GetActiveObjectives can
    // index the list with activeObjectiveType. The entries must therefore stay in type order with
    // none skipped.
    for (int type = 0; type < data.GetObjectiveTypeCount(); ++type)
        dealObjectives.push_back({data.GetTutorialDealObjectives(type), data.GetAllDealObjectives(type),
                                  data.GetEasyDealObjectives(type)});
    // Set 0 is the yardstick for the others. A mismatch is only logged and the sets stay in use,
    // and the easy pools are not compared. With no types at all the loop body never runs, so
    // dealObjectives[0] isn't touched.
    for (const DealObjectiveSet& set : dealObjectives)
        if (SizeOfPool(set.tutorialDealObjectives) != SizeOfPool(dealObjectives[0].tutorialDealObjectives) ||
            SizeOfPool(set.allDealObjectives) != SizeOfPool(dealObjectives[0].allDealObjectives))
            KESLogger::LogError("Weekly Events Data Error: Data sets contain different number of objectives");
}

void DOVWeeklyEventsManager::ReInitializeWeeklyEventObjectivesWithNewData(bool forceRefreshEvent)
{
    // The pools are reloaded first, because every later choice of an objective reads them through
    // GetActiveObjectives.
    LoadDealObjectives();
    RefreshEventIfNeeded(forceRefreshEvent);
    EvaluateDealObjective(nullptr);
}

// A type outside the loaded sets gives a default set instead of an invalid access, which is why
// callers test the pool they take from it for null.
DealObjectiveSet DOVWeeklyEventsManager::GetActiveObjectives() const
{
    const bool exists = activeObjectiveType >= 0 && activeObjectiveType < std::ssize(dealObjectives);
    return exists ? dealObjectives[activeObjectiveType] : DealObjectiveSet();
}

// In Date mode the tutorial covers every deal until its end date. Otherwise it also needs an index
// inside the tutorial pool: with five entries, deals 0 to 4 are tutorial deals and deal 5 comes
// from the regular pool. A default end date means that no end is set.
bool DOVWeeklyEventsManager::IsTutorialActive(int dealIndex) const
{
    const DealObjectivePool* pool = GetActiveObjectives().tutorialDealObjectives;
    const TimeSpan week = TimeSpan::FromDays(NUM_DAYS_IN_WEEK);
    const bool hasEnded = tutorialEndDate != DateTime() &&
                          KESDateTime::EndAtLatest(tutorialEndDate, week) <= KESDateTime::Now();
    return pool && !hasEnded && (tutorialType == TutorialType::Date || dealIndex < SizeOfPool(pool));
}

// Choosing.

DOVWeeklyEventsManager::Objective DOVWeeklyEventsManager::GetDealObjective(int dealIndex) const
{
    const bool isTutorial = IsTutorialActive(dealIndex);
    const DealObjectiveSet pools = GetActiveObjectives();
    const DealObjectivePool* pool = isTutorial ? pools.tutorialDealObjectives : pools.allDealObjectives;
    if (!pool)
        return std::nullopt;

    // Tutorial deals use the deal index directly, so each event that is still in the tutorial
    // starts at the front of the pool.
    int index = dealIndex;
    if (!isTutorial) {
        // By the event's start, so that its objectives stay the same over New Year.
        const DateTime start = currentEventStartDate();
        // Counts weeks on from the year the feature was introduced, so the walk through the pool
        // carries on in January instead of starting over.
        const int week = GetWeekIndexForDate(start) + DOVWeeklyEventsData::NUM_WEEKS_IN_YEAR *
                                                          (start.Year() - dateFeatureIntroduced().Year());
        // Each week moves on by one week's worth of deals. With 7 deals a week, running week 12
        // and a pool of 70, the offset is 84 % 70 = 14, so deal 2 takes entry 16. The deal index
        // is added after the remainder, so a pool size that is a multiple of the weekly maximum
        // keeps the whole week inside the pool.
        index += std::abs(GetMaximumNumberDealObjectivesPerWeek() * week) % SizeOfPool(pool);
    }
    if (index >= 0 && index < SizeOfPool(pool))
        return WithReplacement((*pool)[index]);
    KESLogger::LogErrorFormat("GetDealObjective() produced an invalid {0}deal objective index: {1}",
                              isTutorial ? "tutorial " : "", index);
    return std::nullopt;
}

// Both stored objectives came from the pools of the old type, so neither may outlive a change of
// type. With the current one gone, AssignNextDealObjective treats the deal as new.
void DOVWeeklyEventsManager::DropObjectivesIfTypeChanged()
{
    if (!UpdateActiveObjectiveType())
        return;
    currentDealObjective.reset();
    nextDealObjective.reset();
}

void DOVWeeklyEventsManager::AssignNextDealObjective()
{
    // This comes before the tutorial check, which looks at the pool of the active type.
    DropObjectivesIfTypeChanged();
    isTutorialActive = IsTutorialActive(dealsCompleted);

    // A deal is new when there is no objective or the current one has been won. Otherwise the
    // player is replaying the same objective.
    const bool isNewDeal = !currentDealObjective || HasCompletedCurrentEventDeal();
    if (isNewDeal) {
        // Moving the queued objective takes its backing goal along, where a copy would lose it.
        // The exchange also empties the queue, so that it can be filled again further down.
        currentDealObjective = std::exchange(nextDealObjective, std::nullopt);
        numReplaysOfCurrentObjective = 0;
    }
    // An empty queue means drawing from the pool. An objective that is already there is checked
    // against the ad params again, since they may have changed since it was drawn, and it keeps
    // its goal when they ask for nothing different.
    if (!currentDealObjective)
        currentDealObjective = WithGoal(GetDealObjective(dealsCompleted));
    else if (Objective replacement = FindReplacement(*currentDealObjective))
        currentDealObjective = WithGoal(std::move(replacement));
    // A replay starts again from zero progress.
    if (!isNewDeal)
        ResetDealObjectiveProgress();
    if (const DOVObjectiveGoalPtr goal = CurrentGoal())
        goal->SetCurrentGoalState(DOVGoal::GoalState::InProgress);

    // The last deal of an event queues nothing: with 7 deals and 6 completed, 7 < 7 fails.
    if (!nextDealObjective && dealsCompleted + 1 < dealsInCurrentEvent)
        nextDealObjective = WithGoal(GetDealObjective(dealsCompleted + 1));
    // The header needs a current goal to show, so it is set up only once the objective is settled.
    InitializeUIForCurrentDealObjective();
    HideToolbarForObjective();
}

// Draws a random easy deal whose number doesn't occur in the current event. The result is a fresh
// copy without a backing goal, so the caller has to retrieve one before it is played.
DOVWeeklyEventsManager::Objective DOVWeeklyEventsManager::GetEasyDealObjective()
{
    DropObjectivesIfTypeChanged();
    const DealObjectivePool* pool = GetActiveObjectives().easyDealObjectives;
    if (!pool)
        return std::nullopt;

    // GetDealObjective has already applied the replacements, as draw does below, so the numbers
    // compared are the ones really played.
    std::set<int> dealsOfEvent;
    for (int i = 0; i < dealsInCurrentEvent; ++i)
        if (const Objective objective = GetDealObjective(i))
            dealsOfEvent.insert(objective->dealNumber);
    const auto draw = [&] { return WithReplacement(ListExtensions::SelectRandom(*pool, Random::Shared())); };
    // Each draw is independent and may repeat an earlier one, so the number of attempts is capped
    // at the pool's size. After that a deal that is already in the event is accepted.
    for (int attempt = 0; attempt < SizeOfPool(pool); ++attempt)
        if (DOVDealObjective easy = draw(); !dealsOfEvent.contains(easy.dealNumber))
            return easy;
    KESLogger::LogError("No unique easy deals found! Make sure the objective lists contain unique deals.");
    return draw();
}

// Replacements from the ad params.

std::string DOVWeeklyEventsManager::GetReplacementKeyForObjectiveJSON(const DOVDealObjective& objective,
                                                                      const std::string& typeName) const
{
    // For a type named Foo, deal 123 and goal 4 the key is replaceObjectiveDealJSONFoo_123_4.
    return Format("replaceObjectiveDealJSON{0}_{1}_{2}", typeName, objective.dealNumber, objective.goalId);
}

std::string DOVWeeklyEventsManager::GetReplacementKeyForObjectiveDealNumber(const DOVDealObjective& objective,
                                                                            const std::string& typeName) const
{
    return Format("replaceObjectiveDealNumber{0}_{1}_{2}", typeName, objective.dealNumber, objective.goalId);
}

// A whole record in the ad params takes precedence over a mere deal number, which is looked up
// only when there is no record. An invalid record leaves the objective as it was, without trying
// the number.
DOVDealObjective DOVWeeklyEventsManager::ReplaceDealObjectiveIfNeeded(const DOVDealObjective& objective,
                                                                      bool& replacementFound) const
{
    replacementFound = false;
    const std::string text = KESAdParams::GetString(
        GetReplacementKeyForObjectiveJSON(objective, GetObjectiveTypeName(activeObjectiveType)));
    if (text.empty()) {
        DOVDealObjective copy = objective;
        replacementFound = ReplaceDealNumberIfNeeded(copy);
        return copy;
    }
    // One without a goal could never be won.
    DOVDealObjective replacement;
    if (!ReadRecord(text, replacement) || !weeklyEventsData->GetObjectiveGoalFromGoalID(replacement.goalId)) {
        KESLogger::LogError("Attempted to parse invalid deal objective from adparams");
        return objective;
    }
    // Only a real difference counts as a replacement. Otherwise a record equal to the present
    // objective would cost it its goal and progress on every replay.
    replacementFound = replacement != objective;
    return replacementFound ? replacement : objective;
}

bool DOVWeeklyEventsManager::ReplaceDealNumberIfNeeded(DOVDealObjective& objective) const
{
    const int dealNumber = KESAdParams::GetInt(
        GetReplacementKeyForObjectiveDealNumber(objective, GetObjectiveTypeName(activeObjectiveType)), -1);
    // The default of -1 means that no number is set, while 0 is accepted. The exchange hands back
    // the old number, so for deal 12 a param of 40 gives true and a param of 12 gives false.
    return dealNumber >= 0 && std::exchange(objective.dealNumber, dealNumber) != dealNumber;
}

DOVDealObjective DOVWeeklyEventsManager::WithReplacement(const DOVDealObjective& objective) const
{
    bool wasFound = false;
    return ReplaceDealObjectiveIfNeeded(objective, wasFound);
}

// Empty when nothing changes, so that the caller can keep its own objective with the goal in it.
// The keys are built from the objective's present numbers, so one that was replaced before is
// looked up under its new numbers.
DOVWeeklyEventsManager::Objective
DOVWeeklyEventsManager::FindReplacement(const DOVDealObjective& objective) const
{
    bool wasFound = false;
    DOVDealObjective replacement = ReplaceDealObjectiveIfNeeded(objective, wasFound);
    return wasFound ? Objective(std::move(replacement)) : std::nullopt;
}

} // namespace vorpex
