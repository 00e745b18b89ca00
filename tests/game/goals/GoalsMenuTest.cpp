// The goals screen and the toasts, by touches in the whole game.
#include "core/ui/badges/KESBadge.h"
#include "framework/goals/views/DOVGoalsController.h"
#include "framework/goals/views/DOVGoalsTutorialController.h"
#include "framework/goals/views/toasts/GoalToastConfigs.h"
#include "framework/ui/DOVToastController.h"
#include "framework/ui/DOVToastSystem.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/controls/Selectable.h"
#include "support/GameStage.h"
#include "support/LoggedEvents.h"
#include "support/ShownParts.h"
#include "support/WatchableScene.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using enum DOVGoal::GoalState;

constexpr Screen::Facts SMALL_PHONE{.width = 540, .height = 1080, .dotsPerInch = 210};
constexpr Screen::Facts SMALL_TABLET{.width = 768, .height = 1024, .dotsPerInch = 132, .isTablet = true};

// As the first base of GoalsMenuGame it is built before the stage and destroyed after it, so the
// game starts and ends under the set clock. Noon is far from a change of day, which would swap the
// goals in the middle of a test.
struct Noon {
    Noon() { Clock::Set(DateTime(2026, 3, 10, 12, 0, 0, DateTime::Kind::Local)); }
    ~Noon() { Clock::Release(); }
};

/// In the level that unlocks the goals, before its first shot.
struct GoalsMenuGame : Noon, GameStage<WatchableScene> {
    explicit GoalsMenuGame(const std::string& name, const Screen::Facts& screen = SMALL_PHONE)
        : GameStage(3, name, screen)
    {
    }
    static BubbleGoalsManager& goals() { return *BubbleGoalsManager::gameInstance(); }
    static BubbleUIManager& ui() { return *BubbleUIManager::gameInstance(); }
    static DOVGoal& Goal(int slot) { return *goals().GetActiveGoalAtIndex(slot); }
    // Slots count from 0 and the cards on the screen from 1, so slot 0 is Card1.
    static const SceneObject& Card(int slot) { return ShownPart(TopView(), Format("Card{0}", slot + 1)); }
    // A toast has its config before it is in place, so the state is asked too. With no config the
    // cast gives null and the answer is false.
    template <class Config> static bool IsToastShown()
    {
        const DOVToastSystem& toasts = *ui().ToastSystem();
        return toasts.GetState() == DOVToastSystem::ToastState::Showing &&
               dynamic_cast<const Config*>(toasts.CurrentConfig().get());
    }
    // FindShown must come before ShownPart, as the button may not be there while a card flips or a
    // popup lies on top. That the button can be pressed again tells that the awards have run their
    // course.
    static bool IsMenuAtRest()
    {
        return ui().IsGoalsUIShowing() && !ui().IsViewAnimating() && FindShown(TopView(), "Info") &&
               ShownPart(TopView(), "Info").GetComponent<Selectable>()->IsInteractable();
    }
    // An awarded goal has its text in another part of the card, so the goal's state decides which
    // one is read.
    static void ExpectCardsToShowTheGoals()
    {
        for (int slot = 0; slot < 3; ++slot)
            EXPECT_EQ(ShownText(Card(slot), Goal(slot).WasAwarded() ? "DoneDescription" : "Description"),
                      Goal(slot).GetGoalDisplayDescription())
                << "slot " << slot;
    }

    // Waits until the views stand still, so the next tap can follow at once. Animations inside a
    // view, such as the flip of a card, may go on and need a wait of their own.
    void Click(const SceneObject& root, std::string_view part)
    {
        Tap(MiddleOnScreen(ShownPart(root, part)));
        Until([] { return !ui().IsViewAnimating(); });
        Frames(10); // the dimmer takes touches a little longer
    }
    void OpenMenu()
    {
        // Otherwise the button would open the tutorial first and the assertion below would fail.
        // Tests of the tutorial therefore do not come through here.
        goals().OnGoalsTutorialWasShown();
        Click(ui().GameScreenHeader()->Object(), "Goals");
        ASSERT_TRUE(ui().IsGoalsUIShowing());
    }
    void Turn()
    {
        // Width and height change places, so a second turn restores the first layout. The three
        // frames count for a caller that measures time.
        Screen::Resize(Screen::Height(), Screen::Width());
        Frames(3);
    }
    // From noon to noon of the next day. The manager notices the new date on resuming, so both
    // steps are needed, and any view that is open stays open.
    void PassMidnight()
    {
        Clock::Advance(TimeSpan::FromDays(1));
        goals().OnAppResume();
    }
};

TEST(GoalsMenu, GoalsUnlockInPlayWithAToastAndExplainThemselvesOnce)
{
    GoalsMenuGame game("goals unlock");
    game.WaitUntil("the toast", &GoalsMenuGame::IsToastShown<DOVNewGoalsToastConfig>, 10);

    // Nothing has marked the tutorial as shown, so this first tap leads to it and not to the
    // goals. Closing it with Escape brings up the goals.
    game.Click(game.ui().GameScreenHeader()->Object(), "Goals");
    game.WaitUntil("the tutorial",
                   [&] { return game.ui().IsViewTypeDisplayed<DOVGoalsTutorialController>(); });
    game.Until([&] { return !game.ui().IsViewAnimating(); });
    game.Key("Escape");
    game.WaitUntil("the goals", &GoalsMenuGame::IsMenuAtRest);
    game.ExpectCardsToShowTheGoals();
    EXPECT_TRUE(game.goals().hasEverShownGoalsTutorial);

    game.Frames(10);
    game.Click(TopView(), "Continue");
    EXPECT_FALSE(game.ui().IsViewDisplayed());
}

TEST(GoalsMenu, TheNewGoalsToastBadgesTheButtonWheneverTheTabletTurns)
{
    GoalsMenuGame game("goals toast", SMALL_TABLET);
    const auto isBadged = [&] {
        // The pointer serves as a yes or no: it is null while the button has no badge.
        return game.ui().GameScreenHeader()->Object().GetComponentInChildren<KESBadge>();
    };
    const auto isGone = [&] { return !game.ui().ToastSystem()->CurrentConfig(); };
    game.Until(&GoalsMenuGame::IsToastShown<DOVNewGoalsToastConfig>);
    game.Until(isBadged);
    EXPECT_TRUE(game.IsToastShown<DOVNewGoalsToastConfig>()) << "the flight badges it, not the toast's end";

    // The wait, the fade, the first bounce, the flight, the button's bounce.
    for (const int frames : {30, 148, 168, 195, 218}) {
        // The frames count from the moment the toast is at rest, so a change to its timing moves
        // these turns into other steps.
        SCOPED_TRACE(frames);
        // The old toast has to be gone and its badge removed before the next day starts. Otherwise
        // the checks below could be met by what the round before left behind.
        game.Until(isGone);
        game.goals().SetGoalsButtonBadged(false);
        game.PassMidnight();
        game.Until(&GoalsMenuGame::IsToastShown<DOVNewGoalsToastConfig>);
        game.Frames(frames);
        game.Turn();
        game.Until(isGone);
        EXPECT_TRUE(isBadged());
        // A turn in the middle of a bounce must not leave the mark larger or smaller than it
        // belongs.
        EXPECT_FLOAT_EQ(game.ui().GetGoalsCheckmark()->LocalScale().x, 1);
    }
}

TEST(GoalsMenu, AToastLetsThePlayerShootAndOnlyItsSignOpensTheGoals)
{
    GoalsMenuGame game("goals toast is tapped");
    game.Until(&GoalsMenuGame::IsToastShown<DOVNewGoalsToastConfig>);
    // The tap goes through the toast to the board, which the one shot used below proves.
    game.Click(game.ui().ToastSystem()->Object(), "Background");
    EXPECT_FALSE(game.ui().IsViewDisplayed());
    EXPECT_EQ(game.session().TotalNumShotsUsed(), 1);

    game.UntilShotIsOver();
    game.Click(game.ui().ToastSystem()->Object(), "Check");
    EXPECT_TRUE(game.ui().IsGoalsUIShowing());
    // Still 1: the sign keeps the touch to itself, so opening the goals does not cost a shot.
    EXPECT_EQ(game.session().TotalNumShotsUsed(), 1);
}

TEST(GoalsMenu, AToastTakesTouchesOnlyWhileItRests)
{
    GoalsMenuGame game("goals toast on its way");
    const DOVToastSystem& toasts = *game.ui().ToastSystem();
    // Waits for the config and not for the resting state, so the way in is watched as well.
    game.Until([&] { return toasts.CurrentConfig() != nullptr; });
    const SceneObject& body = toasts.Object().GetComponentInChildren<DOVToastElements>()->Object();
    const auto place = [&] { return body.GetTransform().Position(); };
    int tappableFrames = 0;
    for (int frame = 0; frame < 6 * 60 && toasts.CurrentConfig(); ++frame) {
        const Vector3 before = place();
        const bool takesTouches = body.GetComponent<CanvasGroup>()->takesTouches;
        game.Frames();
        // Touches must be taken both before and after the frame. In a frame in which that changes,
        // the toast may still have moved or begun to move, which is allowed.
        if (takesTouches && body.GetComponent<CanvasGroup>()->takesTouches) {
            ++tappableFrames;
            ASSERT_EQ(place(), before) << "it passes over the shooter and the board; frame " << frame;
        }
    }
    // Without this, a toast that never takes touches would pass, as the loop would then compare
    // nothing.
    EXPECT_GT(tappableFrames, 2 * 60);
}

TEST(GoalsMenu, AToastThatIsDismissedLeavesTheFlyingMarkAlone)
{
    GoalsMenuGame game("goals toast is dismissed");
    game.Until(&GoalsMenuGame::IsToastShown<DOVNewGoalsToastConfig>);
    game.goals().SetGoalsButtonBadged(false);
    // Lies between the 168 frames of the first bounce and the 195 of the flight, which the test of
    // the turning tablet uses.
    game.Frames(190); // its check mark is on its way to the button
    game.ui().ToastSystem()->DismissCurrentToast(true);
    const RectTransform& mark =
        game.ui().ToastSystem()->Object().GetComponentInChildren<DOVToastElements>()->GetClickableArea();
    for (int frame = 0; frame < 20; ++frame) {
        // The button is above, so on its way the mark may rise or stand still but not sink.
        const float height = mark.Position().y;
        game.Frames();
        ASSERT_GE(mark.Position().y, height) << "it fell; frame " << frame;
    }
}

TEST(GoalsMenu, AReachedGoalsToastSurvivesATurnWhileItSlidesIn)
{
    GoalsMenuGame game("goals toast turns", SMALL_TABLET);
    // Clears the toast about the new goals, which would otherwise come first.
    game.goals().DismissGoalToasts();
    // Without this the goal would wait for the end of the level, and no toast would come during
    // play.
    game.Goal(0).onlyEvaluateOnGameOver = false;
    game.Goal(0).SetCurrentGoalState(Achieved);
    const DOVToastSystem& toasts = *game.ui().ToastSystem();
    // Asks for the config alone: once the toast is at rest, it would be too late to turn during
    // the slide.
    game.Until(
        [&] { return dynamic_cast<const DOVGoalsProgressToastConfig*>(toasts.CurrentConfig().get()); });
    game.Frames(5);
    game.Turn();
    game.WaitUntil("the toast", &GoalsMenuGame::IsToastShown<DOVGoalsProgressToastConfig>);
    const auto& toast = *toasts.Object().GetComponentInChildren<DOVToastElements>();
    // A slide that kept its old target would end at the height that suited the other layout. The
    // tap after it shows that the sign can also be reached there.
    EXPECT_FLOAT_EQ(toast.GetClickableArea().AnchoredPosition().y, toast.GetDesiredYPos());
    game.Click(toasts.Object(), "Check");
    EXPECT_TRUE(game.ui().IsGoalsUIShowing());
}

TEST(GoalsMenu, TheTutorialGoesOnWheneverTheTabletTurns)
{
    GoalsMenuGame game("goals tutorial turns", SMALL_TABLET);
    game.ui().ShowGoalsTutorialPopup({});
    game.Until([&] { return !game.ui().IsViewAnimating(); });
    const auto isChecked = [&] { return FindShown(TopView(), "DoneDescription") != nullptr; };
    // While the card is checked, in the pause, and in both halves of the flip back.
    for (const int frames : {10, 60, 133, 146}) {
        SCOPED_TRACE(frames);
        // The frames count from this turn, and the second turn then falls into the chosen step.
        // Sixty frames later the card must be checked again, even if the turn came during the flip
        // back.
        game.Turn();
        game.Frames(frames);
        game.Turn();
        game.Frames(60);
        EXPECT_TRUE(isChecked());
        // The limit of 2 makes a card that stays checked fail: the demonstration has to go on, not
        // just show the right picture.
        game.Until([&] { return !isChecked(); }, 2);
    }
}

TEST(GoalsMenu, ReachedGoalsToastAndAreCollectedWithTheirBonus)
{
    GoalsMenuGame game("goals are collected");
    game.goals().DismissGoalToasts();
    game.Goal(0).onlyEvaluateOnGameOver = false;
    game.Goal(0).SetCurrentGoalState(Achieved);
    // The first goal alone brings the toast; the other two are reached only afterwards, so that
    // the menu has all three to collect.
    game.WaitUntil("the toast", &GoalsMenuGame::IsToastShown<DOVGoalsProgressToastConfig>, 15);

    game.Goal(1).SetCurrentGoalState(Achieved);
    game.Goal(2).SetCurrentGoalState(Achieved);
    game.OpenMenu();
    game.WaitUntil("the first is checked", [&] { return game.Goal(0).currentGoalState() == AwardedAndSeen; });
    // Comes only after the cards are checked one by one, hence the longer limit.
    game.WaitUntil("the bonus", [&] { return FindShown(TopView(), "Won"); }, 15);
    EXPECT_TRUE(game.goals().AreAllGoalsAwardedAndSeen());
    EXPECT_EQ(game.goals().numTotalGoalsWon(), 3);
    EXPECT_EQ(game.goals().numTimesBonusEarned, 1);
}

TEST(GoalsMenu, TheFirstSkipAsksAndLaterOnesDoNot)
{
    GoalsMenuGame game("goals are skipped");
    game.OpenMenu();
    game.Until(&GoalsMenuGame::IsMenuAtRest);
    const DOVGoalPtr first = game.goals().GetActiveGoalAtIndex(0);
    game.Click(game.Card(0), "Skip");
    game.Click(TopView(), "CloseButton");
    // The same object is still in the slot, so closing the question changed nothing.
    EXPECT_EQ(game.goals().GetActiveGoalAtIndex(0), first);

    // A question that was declined does not count as answered, so it comes again and this time is
    // confirmed.
    game.Click(game.Card(0), "Skip");
    game.Click(TopView(), "Button1");
    EXPECT_NE(game.goals().GetActiveGoalAtIndex(0), first);
    game.Frames(90);
    // No Button1 follows: the count of 2 below is reached only if this skip went through without a
    // question.
    game.Click(game.Card(2), "Skip");
    EXPECT_EQ(game.goals().numTotalGoalsSkipped(), 2);
    game.Frames(90);
    game.ExpectCardsToShowTheGoals();
}

TEST(GoalsMenu, ASkipThatIsConfirmedAfterMidnightLeavesTheNewGoalAlone)
{
    GoalsMenuGame game("goals skip at midnight");
    game.OpenMenu();
    game.Until(&GoalsMenuGame::IsMenuAtRest);
    game.Click(game.Card(0), "Skip");
    game.PassMidnight();
    // Taken after midnight, while the question about yesterday's goal is still open. Confirming it
    // must not replace the goal that now holds the same slot.
    const DOVGoalPtr todays = game.goals().GetActiveGoalAtIndex(0);
    game.Click(TopView(), "Button1");
    EXPECT_EQ(game.goals().GetActiveGoalAtIndex(0), todays);
    game.Until(&GoalsMenuGame::IsMenuAtRest);
    game.ExpectCardsToShowTheGoals();
}

TEST(GoalsMenu, MidnightDuringAnAwardFinishesNoNewGoal)
{
    GoalsMenuGame game("goals at midnight");
    game.Goal(0).SetCurrentGoalState(Achieved);
    game.Goal(2).SetCurrentGoalState(Achieved);
    // The shared pointer keeps the goal alive when the new day takes its slot, so its end can
    // still be checked.
    const DOVGoalPtr yesterdays = game.goals().GetActiveGoalAtIndex(2);
    game.OpenMenu();
    // Awarded on opening, but its card is not yet checked. Midnight has to fall into this gap, or
    // the test would prove nothing.
    ASSERT_EQ(yesterdays->currentGoalState(), Awarded);
    game.PassMidnight();

    game.WaitUntil("the new day's", &GoalsMenuGame::IsMenuAtRest, 14);
    // Yesterday's award is carried through to its end on the old goal, while the slots already
    // hold new ones. Finishing by slot number would mark a goal of today as seen.
    EXPECT_EQ(yesterdays->currentGoalState(), AwardedAndSeen);
    for (int slot = 0; slot < 3; ++slot)
        EXPECT_EQ(game.Goal(slot).currentGoalState(), InProgress);
    game.ExpectCardsToShowTheGoals();
    EXPECT_FALSE(game.goals().hasOldGoals());
}

TEST(GoalsMenu, EveryAnimationSurvivesATurnOfTheTablet)
{
    GoalsMenuGame game("goals on a turning tablet", SMALL_TABLET);
    game.goals().DoSetGoalNotificationsEnabled(true); // so that no prompt asks for them
    game.OpenMenu();
    // With each pace the turns fall into other steps: checks, pauses, the bonus, the flips to the next day.
    for (const int framesBetweenTurns : {7, 31, 67}) {
        SCOPED_TRACE(framesBetweenTurns);
        game.Until(&GoalsMenuGame::IsMenuAtRest);
        game.Click(TopView(), "Continue");
        // Each round has to add exactly one bonus, so the count is taken before the goals are
        // reached.
        const int bonuses = game.goals().numTimesBonusEarned;
        for (int slot = 0; slot < 3; ++slot)
            game.Goal(slot).SetCurrentGoalState(Achieved);
        // The goals are awarded while the menu is closed and then the day changes, so on opening
        // the menu still has to check three old goals, pay the bonus and flip to the new ones.
        game.goals().ProcessCompletedGoals();
        game.PassMidnight();

        game.OpenMenu();
        // A turn takes 3 frames itself, so with a pace of 7 each round adds 10. The limit is 840
        // frames.
        for (int frames = 0; !game.IsMenuAtRest(); frames += framesBetweenTurns + 3) {
            ASSERT_LT(frames, 14 * 60) << "only the failsafe would unlock the buttons";
            game.Frames(framesBetweenTurns);
            game.Turn();
        }
        game.Frames(30);
        game.ExpectCardsToShowTheGoals();
        EXPECT_FALSE(game.goals().IsAnyGoalAwarded());
        // One more, not two: an animation that starts again after a turn must not pay the bonus
        // again.
        EXPECT_EQ(game.goals().numTimesBonusEarned, bonuses + 1);
    }
    game.Do("at rest", [] {}, 0);
}

TEST(GoalsMenu, PlayAsksBeforeItGivesUpTheLevel)
{
    GoalsMenuGame game("goals are played");
    // Made after the game, so nothing that the staging logs can pass for a start by the Play
    // button.
    LoggedEvents events;
    game.OpenMenu();
    game.Until(&GoalsMenuGame::IsMenuAtRest);
    game.Click(game.Card(0), "Play");
    // The tap on Play has only brought up the question; the level under way goes on until Button2
    // confirms.
    EXPECT_THAT(events.Names(), testing::Not(testing::Contains("LevelStart")));
    game.Click(TopView(), "Button2");
    game.UntilPlayable();
    EXPECT_FALSE(game.ui().IsGoalsUIShowing());
    EXPECT_THAT(events.Names(), testing::Contains("LevelStart"));
}

} // namespace
} // namespace vorpex
