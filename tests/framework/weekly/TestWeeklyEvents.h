// A least game with weekly events and without a screen.
#pragma once

#include "core/app/KESAppSessionInfo.h"
#include "core/localization/LocKeys.h"
#include "core/time/KESDateTime.h"
#include "framework/goals/TestGoals.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/data/DOVObjectiveGoal.h"
#include "framework/weekly/data/DOVWeeklyEventsData.h"
#include "platform/scene/World.h"
#include "support/CentralEuropeanTime.h"
#include "support/ExpectedErrors.h"
#include "support/Restored.h"

#include <gmock/gmock.h>

namespace vorpex
{

using BadgeStatus = DOVWeeklyEventBadgeStatus;

/// The hooks note what they are asked to do.
class TestWeeklyEventsManager : public DOVWeeklyEventsManager
{
public:
    using DOVWeeklyEventsManager::dealsToBadgeStatus;
    using DOVWeeklyEventsManager::nextDealObjective;
    using DOVWeeklyEventsManager::paceOfPrevEvent;
    using DOVWeeklyEventsManager::paceOfTwicePrevEvent;
    using DOVWeeklyEventsManager::tutorialType;
    using DOVWeeklyEventsManager::useOldEventLockout;

    // Answers the three hooks that ask about a deal in progress. Deal sets it, ClearCurrDeal and
    // WinDeals take it back, so a test that calls only Deal stays in the deal.
    bool isInDeal = false;
    bool isCelebrating = false;
    // In call order. Only the deal, replay and clear hooks write to it; the state queries and
    // AttemptToEvaluateTimerObjective leave no trace.
    std::vector<std::string> calls;

    /// The next deal, as a game deals it.
    void Deal()
    {
        // The objective is assigned first, and the flag is set before the manager hears of the
        // deal, so its queries during that call already find a deal in progress.
        AssignNextDealObjective();
        isInDeal = true;
        OnWeeklyEventGameDealt();
    }
    void Score(int score)
    {
        const ScoreTrigger trigger(score);
        EvaluateDealObjective(&trigger);
    }
    // Each win scores exactly the value asked for, 100 for a regular deal or 10 for an easy one. A
    // failed assertion leaves only this method; the calling test goes on.
    void WinDeals(int count)
    {
        for (int i = 0; i < count; ++i) {
            Deal();
            Score(currentDealObjective->statValue);
            ASSERT_TRUE(HasCompletedDealObjective());
            OnDealComplete();
            isInDeal = false;
        }
    }

    bool IsFeatureEnabled() const override { return true; }
    bool IsGameInProgress() const override { return isInDeal; }
    bool CurrentDealIsWeeklyEventsDeal() const override { return isInDeal; }
    bool IsWeeklyEventsDealInProgress() const override { return isInDeal; }
    bool IsDoingWinningSequence() const override { return isCelebrating; }
    bool IsOutOfMoves() const override { return false; }
    void DealWeeklyEventGame() override { calls.push_back(Format("deal {0}", GetCurrentDealNumber())); }
    void ReplayWeeklyEventDeal() override { calls.push_back(Format("replay {0}", GetCurrentDealNumber())); }
    void ReplayWeeklyEventDealWithoutObjective() override { calls.push_back("replay without objective"); }
    void ClearCurrDeal() override
    {
        calls.push_back("clear");
        isInDeal = false;
    }
    void AttemptToEvaluateTimerObjective(DOVGoalStatBase&) override {}
};

/// Deals 0 to 89 are regular, 500 and 501 the tutorial's, 900 is easy. Goal 1 asks for a score: 100, or 10 if
/// easy.
inline std::shared_ptr<DOVWeeklyEventsData> ScoreEventsData()
{
    const auto stat = std::make_shared<ScoreStat>();
    stat->useStatProgress = stat->saveGoalStatData = true;
    const auto goal = std::make_shared<DOVObjectiveGoal>();
    goal->goalID = 1;
    // The objective's value is put into this text, so a goal of 100 reads "Level 100".
    goal->displayFormatString = LocString(LocKey::DOV_GENERAL_LEVEL_X);
    goal->stats = {stat};

    const auto pools = std::make_shared<DOVWeeklyEventsObjectives>();
    // An entry is a deal number, the goal's id and the value to reach. Ninety regular deals make
    // three blocks of 30, which the test over two years counts on.
    for (int deal = 0; deal < 90; ++deal)
        pools->allDealObjectives.emplace_back(deal, 1, 100);
    pools->tutorialDealObjectives = {{500, 1, 100}, {501, 1, 100}};
    pools->easyDealObjectives = {{900, 1, 10}};

    const auto data = std::make_shared<DOVWeeklyEventsData>();
    data->eventDefinitions.resize(DOVWeeklyEventsData::NUM_WEEKS_IN_YEAR);
    // The events all carry the same location, so tests tell them apart by their index in this
    // vector.
    for (DOVWeeklyEventDefinition& event : data->eventDefinitions)
        event.locationName = LocString(LocKey::DOV_WEEKLY_EVENTS_CAMPING_TITLE);
    data->objectiveGoalsLibrary = {goal};
    data->allEventObjectives = {pools};
    return data;
}

/// A player who installed the game long ago, in Central Europe.
struct WeeklyEventsFixture : testing::Test, ChangeableDevice {
    CentralEuropeanTime zone;
    Restored<bool> freshInstall{KESAppSessionInfo::isFreshInstall};
    Restored<DateTime> installTime{KESAppSessionInfo::freshInstallDateTime};
    World world;
    // Shared by all managers of a test, so an event's index stays comparable across restarts.
    std::shared_ptr<DOVWeeklyEventsData> data = ScoreEventsData();
    // Runs on each new manager before the save is loaded, and stays in force for later restarts
    // until a test replaces it.
    std::function<void(TestWeeklyEventsManager&)> configure = [](TestWeeklyEventsManager&) {};
    KESDictionaryStorage save;
    Ref<TestWeeklyEventsManager> events;

    WeeklyEventsFixture()
    {
        KESAppSessionInfo::isFreshInstall = false;
        KESAppSessionInfo::freshInstallDateTime = {2020, 1, 1};
    }
    static void SetLocalTime(DateTime time) { Clock::Set(time.ToUniversalTime()); }
    // Writes to the save, so it counts only for a manager started afterwards.
    void EndTutorial() { save.SetLong("TutorialEndDate", DateTime(2020, 1, 5).Ticks()); }

    /// With a new manager, from `save`.
    void StartAt(DateTime time)
    {
        SetLocalTime(time);
        // The old manager is told to go before the new one is created and reads the save.
        if (events)
            events->Object().Destroy();
        events = SceneObject::Create("Events").AddComponent<TestWeeklyEventsManager>();
        events->weeklyEventsData = data;
        events->tutorialType = DOVWeeklyEventsManager::TutorialType::Length;
        configure(*events);
        events->LoadMyData(save);
        events->DoFirstUpdate();
    }
    void Save()
    {
        // Emptied first, or keys that the manager no longer writes would live on into the next
        // start.
        save.DeleteAll();
        events->SaveMyData(save);
    }
    void RestartAt(DateTime time)
    {
        Save();
        StartAt(time);
    }
    /// The game goes on running. One frame notices the time, the next acts on it.
    void ContinueAt(DateTime time)
    {
        SetLocalTime(time);
        events->DoUpdate({0.01f, 0.01f});
        events->DoUpdate({0.01f, 0.01f});
    }
    std::ptrdiff_t IndexOf(const DOVWeeklyEventDefinition* event) const
    {
        // Pointer subtraction, valid only for an event inside this vector.
        return event - data->eventDefinitions.data();
    }
};

} // namespace vorpex
