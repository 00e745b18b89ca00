/*
 * Tests the manager that deals three daily goals, easy to hard, and replaces them at local
 * midnight. The fixture holds what outlives a manager: library, save and clock. Save followed by
 * Start is a restart, while Start alone goes back to the last save. A goal from ScoreLibrary takes
 * as many points as its id, 10 to 17, 20 to 27 or 30 to 37 by default, so the scores decide which
 * goals a test wins.
 */
#include "framework/goals/TestGoals.h"
#include "framework/progression/DOVProgressionManager.h"
#include "platform/scene/World.h"
#include "support/CentralEuropeanTime.h"
#include "support/ExpectedErrors.h"
#include "support/Restored.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

struct DailyGoals : testing::Test, ChangeableDevice {
    CentralEuropeanTime zone;
    World world;
    std::shared_ptr<DOVGoalLibrary> library = ScoreLibrary(8, 8, 8);
    bool hasPremiumSlot = false;
    KESDictionaryStorage save;
    Ref<TestGoalsManager> goals;
    int refreshes = 0;

    DailyGoals() { SetLocalTime({2024, 3, 30, 12}); }
    static void SetLocalTime(DateTime time) { Clock::Set(time.ToUniversalTime()); }

    void Load()
    {
        // Subscribed before the first update, so the goals dealt there count as the first refresh.
        goals = TestGoalsManager::Load(library, save, hasPremiumSlot);
        goals->onNewGoalsReady += [this] { ++refreshes; };
    }
    void Start()
    {
        Load();
        goals->DoFirstUpdate();
    }
    void Save()
    {
        // Without this, entries that are no longer written would linger from the save before.
        save.DeleteAll();
        goals->SaveMyData(save);
    }
    void Wait(int seconds)
    {
        for (int i = 0; i < seconds; ++i) {
            Clock::Advance(TimeSpan::FromSeconds(1));
            goals->DoUpdate({0.2f, 1});
        }
    }
    /// A game with this score.
    void Win(int score)
    {
        // The order matters: dealing drops the points of an unfinished game, winning banks the new
        // ones, and ProcessCompletedGoals awards what was achieved. Raising a score alone leaves a
        // goal achieved but not awarded.
        goals->Raise(DOVGoalTriggerGameDealt());
        goals->Raise(ScoreTrigger(score));
        goals->Raise(DOVGoalTriggerGameWon());
        goals->ProcessCompletedGoals();
    }
    std::vector<int> Ids() { return {goals->IdAt(0), goals->IdAt(1), goals->IdAt(2)}; }
};

TEST_F(DailyGoals, WaitUntilTheyAreUnlocked)
{
    Load();
    goals->isUnlocked = false;
    goals->DoFirstUpdate();
    goals->RefreshGoalsIfNeeded(true);
    Wait(20);
    EXPECT_EQ(goals->IdAt(0), 0);
    goals->isUnlocked = true;
    Wait(1);
    for (int slot = 0; slot < 3; ++slot) {
        EXPECT_EQ(goals->GetActiveGoalAtIndex(slot)->difficulty, GoalDifficulty(slot));
        EXPECT_EQ(goals->StateAt(slot), GoalState::InProgress);
    }
    EXPECT_FALSE(goals->GetActiveGoalAtIndex(3));
    EXPECT_FALSE(goals->hasOldGoals());
}

TEST_F(DailyGoals, TurnOverInTheSecondOfLocalMidnight)
{
    SetLocalTime({2024, 3, 30, 23, 59, 35});
    Start();
    // Wins the easy goal and banks 19 for the others. The next 10 make 29, enough for a medium
    // goal but not for a hard one, so two goals go out as awarded.
    Win(19);
    goals->Raise(ScoreTrigger(10)); // achieved; awarded as the day ends
    int outgoing = -1;
    goals->onGoalsReset += [&](int count) { outgoing = count; };
    const std::vector<int> yesterday = Ids();
    // Leads to 23:59:59, the last second before the change.
    Wait(24);
    EXPECT_EQ(refreshes, 1);
    Wait(1);
    EXPECT_EQ(refreshes, 2);
    EXPECT_EQ(outgoing, 2);
    for (int slot = 0; slot < 3; ++slot) {
        EXPECT_EQ(goals->GetOldGoalAtIndex(slot)->goalID, yesterday[slot]);
        EXPECT_NE(goals->IdAt(slot), yesterday[slot]);
        EXPECT_FALSE(goals->GetSlotOfActiveGoal(*goals->GetOldGoalAtIndex(slot)));
    }
    EXPECT_TRUE(goals->IsAnyOldGoalAwarded());
    EXPECT_FALSE(goals->IsAnyCurrentGoalAwarded());
    // Counting 24 hours from midnight would give 1:00 on 1 April, so the time must come from the
    // calendar.
    EXPECT_EQ(goals->nextGoalRefreshTime(), DateTime(2024, 4, 1)) << "although this day has 23 hours";
}

TEST_F(DailyGoals, FollowAClockThatIsSetWhileTheGameRuns)
{
    const struct {
        const char* why;
        DateTime time;
        bool refreshes;
    } examples[] = {
        {"back within the day", {2024, 3, 30, 0, 1}, false},
        {"back to yesterday", {2024, 3, 29, 23}, false},
        {"on to the day of these goals", {2024, 3, 30, 23}, false},
        {"on by weeks", {2024, 5, 1, 8}, true},
    };
    Start();
    // The cases share one manager, and the clock runs on from one to the next. Going back, or
    // returning to 30 March, deals nothing new; the jump to May refreshes once, however many days
    // were missed.
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        refreshes = 0;
        SetLocalTime(example.time);
        Wait(11);
        EXPECT_EQ(refreshes, example.refreshes);
    }
    SetLocalTime({2024, 5, 2, 8});
    goals->OnAppResume();
    EXPECT_EQ(goals->nextGoalRefreshTime(), DateTime(2024, 5, 3));
}

TEST_F(DailyGoals, AreAwardedOnceWithTheBonusAtTheThird)
{
    auto& progression = SceneObject::Create("Progression").AddComponent<DOVProgressionManager>();
    progression.levelData = std::make_shared<DOVProgressionLevelData>();
    progression.levelData->experiencePointThresholds = {0, 1000};
    Start();
    int bonuses = 0;
    goals->onBonusCompleted += [&] { ++bonuses; };
    Win(29);
    EXPECT_EQ(goals->numTotalGoalsWon(), 2);
    EXPECT_EQ(bonuses, 0);
    // Goals already shown must still count towards the bonus.
    goals->MarkAllAwardedGoalsAsShown();
    // 29 and 10 make 39, enough for the hard goal. Three goals at 10 points and a bonus of 300
    // give 330, in four deltas. The 50 after that award nothing again.
    Win(10);
    Win(50);
    EXPECT_EQ(bonuses, 1);
    EXPECT_THAT((std::array{goals->numEasyGoalsWon, goals->numMediumGoalsWon, goals->numHardGoalsWon}),
                testing::Each(1));
    EXPECT_EQ(goals->totalXPEarnedFromGoals, 330);
    EXPECT_EQ(progression.exp, 330u);
    ASSERT_EQ(goals->goalsProgressionDeltas.size(), 4u);
    EXPECT_EQ(goals->goalsProgressionDeltas.back().expAdded, 300u);
}

TEST_F(DailyGoals, LeaveThePremiumGoalToTheGame)
{
    hasPremiumSlot = true;
    const DOVGoalPtr premium = ScoreGoal(5, GoalDifficulty::Any);
    premium->canBePremiumGoal = true;
    library->allGoals.push_back(premium);
    Start();
    Win(29);
    Save();
    Start();
    // The premium goal takes 5 points and is met, but this call leaves it achieved, and it does
    // not count as the third goal for the bonus. UpdateGoalCompletedStatistics counts it, apart
    // from the total.
    goals->ProcessCompletedGoals();
    EXPECT_EQ(goals->IdAt(3), 5);
    EXPECT_EQ(goals->StateAt(3), GoalState::Achieved);
    EXPECT_EQ(goals->numTimesBonusEarned, 0);
    goals->UpdateGoalCompletedStatistics(*goals->GetActiveGoalAtIndex(3));
    EXPECT_EQ(goals->numPremiumGoalsWon, 1);
    EXPECT_EQ(goals->numTotalGoalsWon(), 2);
}

TEST_F(DailyGoals, GetEasierWithRepeatedSkipsUntilTheNextDay)
{
    Start();
    // The star marks a goal below the difficulty of its slot.
    const auto skipFiveTimes = [this](int slot) {
        std::string drawn;
        for (int i = 0; i < 5; ++i) {
            goals->SkipGoalAtIndex(slot);
            const DOVGoal& goal = *goals->GetActiveGoalAtIndex(slot);
            drawn += Format("{0}{1} ", goal.difficulty, goal.isEased ? "*" : "");
        }
        return drawn;
    };
    EXPECT_EQ(skipFiveTimes(0), "Easy Easy Easy Easy Easy ");
    EXPECT_EQ(skipFiveTimes(2), "Medium* Medium* Medium* Easy* Easy* ");
    // Two plain medium goals come first even after ten skips in the other slots, so those do not
    // count against this one.
    EXPECT_EQ(skipFiveTimes(1), "Medium Medium Easy* Easy* Easy* ");
    goals->RefreshGoalsIfNeeded(true);
    EXPECT_EQ(goals->numTotalGoalsSkipped(), 0);
    EXPECT_EQ(goals->GetActiveGoalAtIndex(2)->difficulty, GoalDifficulty::Hard);
}

TEST_F(DailyGoals, DontBringBackTheLastThreeSkippedEvenAfterARestart)
{
    // The goal being skipped and the three skipped before it are held back, so from the fourth
    // skip on one of the five is left to draw. The first five therefore differ, and the next five
    // repeat them in order.
    library = ScoreLibrary(5, 1, 1);
    Start();
    std::vector<int> shown{goals->IdAt(0)};
    for (int i = 0; i < 9; ++i) {
        goals->SkipGoalAtIndex(0);
        shown.push_back(goals->IdAt(0));
        Save();
        Start();
    }
    EXPECT_EQ(std::set(shown.begin(), shown.begin() + 5).size(), 5u);
    EXPECT_TRUE(std::equal(shown.begin(), shown.begin() + 5, shown.begin() + 5));
}

TEST_F(DailyGoals, MakeDoWithASmallLibrary)
{
    library = ScoreLibrary(2, 1, 1);
    Start();
    const int first = goals->IdAt(0);
    goals->SkipGoalAtIndex(0);
    goals->SkipGoalAtIndex(0);
    EXPECT_EQ(goals->IdAt(0), first) << "a skipped goal rather than none";
    // There is no other medium goal, so the free easy one moves in. Both easy goals are then in
    // use, which leaves 20 for the next skip in slot 0.
    goals->SkipGoalAtIndex(1);
    EXPECT_EQ(goals->IdAt(1) / 10, 1) << "an easier one";
    EXPECT_TRUE(goals->GetActiveGoalAtIndex(1)->isEased);
    goals->SkipGoalAtIndex(0);
    EXPECT_EQ(goals->IdAt(0), 20) << "any";

    // Nothing was saved, so this is a fresh start: the two hard goals fill the first slots and the
    // third stays empty.
    library = ScoreLibrary(0, 0, 2);
    Start();
    EXPECT_EQ(goals->IdAt(2), 0) << "none";
    ExpectError("Index out of Range");
    for (const int slot : {2, 3, -1})
        goals->SkipGoalAtIndex(slot);
    EXPECT_FALSE(goals->hasEverSkippedGoal);
    EXPECT_EQ(goals->numTotalGoalsSkipped(), 0);
    Win(99);
    EXPECT_EQ(goals->numTotalGoalsWon(), 2);
}

TEST_F(DailyGoals, BeginWithTheStarterGoals)
{
    DOVStarterGoalLibrary& starters = *library->starterGoals;
    starters.easyGoals = {ScoreGoal(1, GoalDifficulty::Easy), ScoreGoal(2, GoalDifficulty::Easy)};
    starters.mediumGoals = {ScoreGoal(3, GoalDifficulty::Medium), ScoreGoal(4, GoalDifficulty::Medium)};
    starters.hardGoals = {ScoreGoal(5, GoalDifficulty::Hard), ScoreGoal(6, GoalDifficulty::Hard)};
    Start();
    // Uses up the second hard starter, which the save must remember. At the refresh the other
    // slots take their second starters, while this one draws from the library.
    goals->SkipGoalAtIndex(2);
    Save();
    Start();
    EXPECT_THAT(Ids(), testing::ElementsAre(1, 3, 6));
    goals->RefreshGoalsIfNeeded(true);
    EXPECT_THAT(Ids(), testing::ElementsAre(2, 4, testing::Ge(30)));
}

TEST_F(DailyGoals, SurviveARestart)
{
    Start();
    goals->RefreshGoalsIfNeeded(true);
    Win(18);
    // Leaves a game unfinished: 18 points are banked and 1 is pending. Both must survive, as
    // progress reads 19 after loading.
    goals->Raise(ScoreTrigger(1));
    goals->SetGoalAnimationsEnabled(false);
    const std::vector<int> before = Ids();
    Save();
    EXPECT_EQ(save.GetInt("DOVGoalsManager.CurrentGoals.Slot1.STAT0.StoredValue", 0), 18);

    Load();
    goals->LoadMyData(save); // as after a failed first update
    goals->DoFirstUpdate();
    int achieved = 0;
    goals->onGoalWasAchieved += [&](DOVGoal&) { ++achieved; };
    EXPECT_EQ(Ids(), before);
    EXPECT_TRUE(goals->hasOldGoals());
    EXPECT_FALSE(goals->goalAnimationsEnabled);
    EXPECT_EQ(goals->StateAt(0), GoalState::AwardedAndSeen);
    EXPECT_EQ(goals->GetActiveGoalAtIndex(2)->GetProgressCurValue(), 19);
    // Dealing drops the pending 1, but 18 and 30 make 48, enough for the medium and the hard goal.
    // With the easy one from before the restart, that earns the bonus.
    Win(30);
    EXPECT_EQ(achieved, 2);
    EXPECT_EQ(goals->numTotalGoalsWon(), 3);
    EXPECT_EQ(goals->numTimesBonusEarned, 1);
}

TEST_F(DailyGoals, ReplaceWhatLeftTheLibraryButNotWhileLoading)
{
    Start();
    goals->RefreshGoalsIfNeeded(true);
    const std::vector<int> before = Ids();
    // The manager shares this library, so the save now names two goals that cannot be found: the
    // current medium one and an old one.
    std::erase_if(library->allGoals, [&](const DOVGoalPtr& goal) {
        return goal->goalID == before[1] || goal->goalID == goals->GetOldGoalAtIndex(2)->goalID;
    });
    Save();
    Load();
    EXPECT_EQ(goals->timesAskedForGames, 0);
    goals->DoFirstUpdate();
    // The missing goal is replaced in its own slot, while a single missing old goal drops the
    // whole old set.
    EXPECT_THAT(Ids(), testing::ElementsAre(before[0], testing::Ge(20), before[2]));
    EXPECT_EQ(goals->StateAt(1), GoalState::InProgress);
    EXPECT_FALSE(goals->hasOldGoals());
}

TEST_F(DailyGoals, BadgeTheirButtonForWhatThePlayerHasNotSeen)
{
    Start();
    Save();
    Start();
    EXPECT_TRUE(goals->isBadged) << "the tutorial";
    KESDictionaryStorage cloud;
    // Tells of a tutorial already shown, which removes the first reason for the badge.
    cloud.SetBool("HasEverShownGoalsTutorial", true);
    goals->MergeNewDataFromCloud(cloud, save);
    goals->UpdateGoalsButtonBadgeIfNeeded();
    EXPECT_FALSE(goals->isBadged);
    goals->RefreshGoalsIfNeeded(true);
    goals->isNewGoalsToastQueued = false;
    goals->UpdateGoalsButtonBadgeIfNeeded();
    EXPECT_TRUE(goals->isBadged) << "new goals";
    goals->SetGoalAnimationsEnabled(false);
    EXPECT_FALSE(goals->isBadged);
}

} // namespace
} // namespace vorpex
