// Goals that award experience.
#include "core/localization/LocKeys.h"
#include "framework/goals/DOVGoalTrigger.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/goals/views/DOVGoalsController.h"
#include "framework/progression/DOVProgressionManager.h"
#include "framework/progression/views/bar/DOVProgressionController.h"
#include "framework/progression/views/levelup/DOVLevelUpController.h"
#include "samples/SampleStage.h"
#include "support/PopupWalk.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

// Stands at namespace scope, so it exists before the first test runs. The cast is to a reference
// and throws std::bad_cast if the scene isn't a SampleStage.
const PopupOpener goalsOpener({.name = "SampleGoals", .open = [](WatchableScene& game) {
                                   dynamic_cast<SampleStage&>(game).TapOn("FarRight");
                               }});

/// The goals ask for 2, 3 and 4 wins, and bring 50, 100 and 200; the bonus brings 300.
struct SampleGoalAwards : testing::Test {
    // Must stay the first member. Members are initialised in the order they are declared, and the
    // references below dereference singletons that need the running game.
    SampleStage game{"goal awards", SampleStage::TABLET};
    DOVGoalsManager& goals = *DOVGoalsManager::instance;
    DOVProgressionManager& player = *DOVProgressionManager::instance;
    DOVProgressionController& bar = *game.ui().ProgressionBar();

    SampleGoalAwards() { player.SetTitleGender(KESGender::Female); }

    /// For the goals alone.
    void CountWins(int wins)
    {
        const DOVGoalTriggerGameWon won;
        // The goals are evaluated once for each win but processed once at the end, so CountWins(4)
        // completes the goals for 2, 3 and 4 wins in one go.
        for (int i = 0; i < wins; ++i)
            goals.EvaluateGoals(&won);
        goals.ProcessCompletedGoals();
    }
    DOVGoalsController& OpenGoals()
    {
        game.TapOn("FarRight");
        return game.UntilShown<DOVGoalsController>();
    }
    // Asks for the displayed layout on each call, because a turn of the screen may bring up
    // another one.
    bool IsFlying() const { return bar.DisplayedLayout().isAnimating(); }

    /// Watches the screen to its end, closing what it opens: where the bar stood after each flight, and each
    /// level-up.
    std::vector<std::string> Watch(DOVGoalsController& screen)
    {
        std::vector<std::string> seen;
        bool wasFlying = IsFlying();
        const auto isOver = [&] {
            // The exchange returns the previous state and stores the new one, so the condition
            // holds just in the step where a flight ends. As wasFlying starts with the present
            // state, a flight already under way when Watch is called counts too.
            if (std::exchange(wasFlying, IsFlying()) && !wasFlying)
                seen.push_back(ShownText(bar.Object(), "Level") + ": " + ShownText(bar.Object(), "Xp"));
            // Waiting until the views rest keeps one level-up from being noted twice while it
            // moves. Its text has to be read before Escape closes it.
            if (game.ui().GetTopDisplayedView() != &screen && !game.ui().IsViewAnimating()) {
                if (const auto* levelUp = game.ui().GetShowingUI<DOVLevelUpController>())
                    seen.push_back(ShownText(levelUp->Object(), "Level"));
                game.Key("Escape");
            }
            return !screen.IsSequencePlaying();
        };
        game.Until(isOver, 40);
        // A finished sequence must leave nothing behind, neither a queued delta nor a goal that is
        // awarded but not yet seen. Each test that calls Watch checks this too.
        EXPECT_FALSE(bar.visible());
        EXPECT_TRUE(goals.goalsProgressionDeltas.empty());
        EXPECT_FALSE(player.PeekProgressionDeltaQueue());
        EXPECT_FALSE(goals.IsAnyGoalAwarded());
        return seen;
    }
};

TEST_F(SampleGoalAwards, NewGoalsAreAnnouncedAboveTheToolbarAndBadgeItsButton)
{
    game.Until([&] { return game.ShowsText(LocStringExtentions::Get(LocKey::DOV_NEW_GOALS_TOAST)); });
    game.Do("toast", [] {}, 0.6f);
    const SceneObject& button = ShownPart(game.Interface(), "FarRight");
    // Screen y grows upwards, so the greater value is the higher place.
    EXPECT_GT(game.MiddleOf(ShownPart(game.Interface(), "Sign")).y, game.MiddleOf(button).y + 80);
    game.Until([&] { return FindShown(button, "Badge"); }, 5);
}

TEST_F(SampleGoalAwards, TheWinThatReachesAGoalOpensTheScreenAndItsExperienceFliesIn)
{
    game.TapOn("Win");
    game.UntilNextDeal();
    game.TapOn("Win");
    game.Until([&] {
        game.deal().SkipEnding();
        return game.ui().IsShowingUI<DOVGoalsController>();
    });
    // Level 2 begins at 150 points, so 120 beyond it make 270. The goal for 2 wins accounts for 50
    // of them.
    EXPECT_THAT(Watch(game.UntilShown<DOVGoalsController>()), ElementsAre("Level 2: 120/300 XP"));
    game.TapOn("CloseButton");
    game.UntilNextDeal();
}

TEST_F(SampleGoalAwards, AScreenThatIsOpenAlreadyServesTheEndingToo)
{
    game.TapOn("Win");
    game.UntilNextDeal();
    game.TapOn("Win");
    game.ui().onGoalsButtonPressed.Trigger();
    for (int seconds = 0; seconds < 10; ++seconds) {
        game.deal().SkipEnding();
        game.Pass(1);
    }
    // The ending would open the goals by itself, as the test above shows. Here it must make do
    // with the open screen and not stack a second one.
    EXPECT_EQ(game.ui().DisplayedViews().size(), 1u);
    game.UntilNextDeal();
}

TEST_F(SampleGoalAwards, AllGoalsBringTheBonusAndOneLevelUp)
{
    CountWins(4);
    DOVGoalsController& screen = OpenGoals();
    game.Until([&] { return IsFlying(); });
    game.Do("the first flies", [] {}, 0.7f);
    // The sums are 50, 150, 350 and 650. Level 1 takes 150 and level 2 takes 300, which leaves 200
    // in level 3. Two levels are gained, but one popup names the last.
    EXPECT_THAT(Watch(screen), ElementsAre("Level 1: 50/150 XP", "Level 2: 0/300 XP", "Level 2: 200/300 XP",
                                           "Level 3: 200/400 XP", "You've reached level 3!"));
    game.Do("all done", [] {}, 0.4f);
}

TEST_F(SampleGoalAwards, YesterdaysAndTodaysAwardsRaiseTheLevelOnce)
{
    CountWins(3);
    game.TapOn("NextDay");
    CountWins(2);
    // Yesterday's 50 and 100 fill level 1 exactly, hence 0/300. Today's first goal adds 50.
    EXPECT_THAT(Watch(OpenGoals()), ElementsAre("Level 1: 50/150 XP", "Level 2: 0/300 XP",
                                                "Level 2: 50/300 XP", "You've reached level 2!"));
}

TEST_F(SampleGoalAwards, AwardsThatWereNeverShownDontHoldTheBarBack)
{
    CountWins(3);
    game.TapOn("NextDay");
    game.TapOn("NextDay");
    CountWins(2);
    EXPECT_EQ(Watch(OpenGoals()).back(), "You've reached level 2!");
    EXPECT_EQ(bar.GetXpSinceLevel(), 50u);
}

TEST(SampleGoals, AnAwardGivenOvernightIsOnTheBarAfterTheNextWin)
{
    SampleStage game("overnight award");
    const auto win = [&game] {
        game.TapOn("Win");
        game.UntilNextDeal();
    };
    win();
    DOVGoalsManager::instance->GetActiveGoalAtIndex(0)->SetCurrentGoalState(DOVGoal::GoalState::Achieved);
    // The clock moves between the two runs, so the goal is left achieved on one day and the game
    // starts on the next.
    game.Restart([] { Clock::Advance(TimeSpan::FromDays(1)); });
    win();
    const DOVProgressionManager& player = *DOVProgressionManager::instance;
    EXPECT_EQ(player.GetDeltaCurrentLevel(), player.playerLevel);
    EXPECT_EQ(player.GetDeltaExpSinceLevel(), player.exp);
}

TEST_F(SampleGoalAwards, TurningTheScreenAtAnyMomentLosesNothing)
{
    CountWins(4);
    DOVGoalsController& screen = OpenGoals();
    while (!game.ui().IsShowingUI<DOVLevelUpController>()) {
        // Also ends the loop if the sequence stops without a level-up.
        ASSERT_TRUE(screen.IsSequencePlaying());
        Screen::Resize(Screen::Height(), Screen::Width());
        game.Pass(0.4f);
    }
    // The flights landed before Watch began, so just the popup is left to note.
    EXPECT_THAT(Watch(screen), ElementsAre("You've reached level 3!"));
    EXPECT_EQ(bar.GetXpSinceLevel(), 200u);
    EXPECT_FALSE(IsFlying());
}

TEST_F(SampleGoalAwards, AScreenThatClosesInMidFlightTakesTheBarAlongAndKeepsTheRestForLater)
{
    CountWins(3);
    DOVGoalsController& screen = OpenGoals();
    game.Until([&] { return IsFlying(); });
    screen.Dismiss();
    game.UntilNextDeal();
    EXPECT_FALSE(bar.visible());
    EXPECT_EQ(goals.GetActiveGoalAtIndex(0)->currentGoalState(), DOVGoal::GoalState::AwardedAndSeen);
    // The 50 of the first goal were in flight at the dismissal and count as seen. The second
    // goal's 100 are still to come and lift 50/150 to level 2.
    EXPECT_THAT(Watch(OpenGoals()), ElementsAre("Level 2: 0/300 XP", "You've reached level 2!"));
}

} // namespace
} // namespace vorpex
