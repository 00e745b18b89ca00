// Wherever the player has left the game, and whatever the next start brings: one thing at a time asks, and a
// level runs alone.
#include "StartingGame.h"
#include "engine/level/BoardPicture.h"
#include "framework/goals/views/DOVGoalsController.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "game/board/BubbleBoardView.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/popups/level/BubbleContinueScreenController.h"
#include "game/popups/level/BubbleResultsScreenController.h"
#include "game/popups/level/LevelFailedScreenController.h"
#include "game/popups/level/LevelStartController.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{
namespace
{

// Leaves the game with a chosen popup open, starts it again, and checks frame by frame that no
// more stands on screen than one popup, or one other over a level's own.
struct OneThingAsks : StartingGame {

    /// Bottom first, without those that are leaving.
    static std::vector<KESIPresentableUIView*> Standing()
    {
        std::vector<KESIPresentableUIView*> views;
        for (const auto& view : ui().DisplayedViews())
            if (view && ui().IsViewDisplayed(*view))
                views.push_back(view.Get());
        return views;
    }
    static std::string Names()
    {
        // Each name is followed by a space, so a single view gives "Instruction " and an empty
        // screen gives "".
        std::string names;
        for (const KESIPresentableUIView* view : Standing())
            names += dynamic_cast<const Component*>(view)->Object().Name() + " ";
        return names;
    }
    /// One popup, or one that belongs to a level's.
    static bool IsOneThing()
    {
        // The order counts: the front view is the lowest, so with two standing it is the level
        // start or the results that must lie beneath. Three are too many, whatever they are.
        const auto views = Standing();
        return views.size() < 2 ||
               (views.size() == 2 && (dynamic_cast<LevelStartController*>(views.front()) ||
                                      dynamic_cast<BubbleResultsScreenController*>(views.front())));
    }
    void Pass(int frames)
    {
        // Checking after each frame also catches an overlap that lasts for just one. A failed
        // ASSERT_TRUE returns from Pass alone, so the calling test goes on.
        for (int frame = 0; frame < frames; ++frame) {
            game->Frame();
            ASSERT_TRUE(IsOneThing()) << Names();
        }
    }

    // Wins without a shot: the model is replaced and the view cleared to match before the session
    // judges the game, so that both agree by then.
    static void WinAtOnce()
    {
        *session().ActiveBoardModel() = BoardFrom(". . . . . . . . . . .");
        BubbleScreenController::instance()->GameplayScreen()->GameBoardView()->ClearBoardImmediately();
        session().EvaluateGameState();
    }
    // Brings the game to the named popup and saves it there. A name that matches no branch opens
    // nothing, but the state is saved all the same.
    void LeaveAt(const std::string& popup)
    {
        Start();
        session().DealGame(9, true);
        game->WaitUntil([] { return session().CanShoot() || ui().IsViewDisplayed(); }, 60);
        ui().DismissAllViewsImmediately();
        // Claims the bonus, unlocks the goals and settles their tutorial, so that the next start
        // has goals that a reminder can open.
        BubbleDailyBonusManager::instance->OnDailyBonusClaimed(0);
        BubbleGoalsManager::gameInstance()->UnlockGoalsSystem();
        BubbleGoalsManager::gameInstance()->OnGoalsTutorialWasShown();
        if (popup == "level start") {
            session().AbandonGame();
            // The popup belongs over the map, so the transition out of the abandoned level has to
            // end first.
            game->WaitUntil(
                [] { return !BubbleScreenController::instance()->IsAnimatingScreenTransition(); });
            ui().ShowLevelSelectPopupOverMap(9);
        } else if (popup == "failed") {
            session().EndTheGame();
        } else if (popup == "continue offer") {
            session().DealGame(20, true);
            game->WaitUntil([] { return session().CanShoot() || ui().IsViewDisplayed(); }, 60);
            ui().DismissAllViewsImmediately();
            // Adding the negative of what is left leaves no bullets: with 12 at hand, -12 are
            // added. The evaluation after it then finds a level without shots.
            session().ContinueGameWithMoreBullets(-session().CurrentNumOfBullets());
            session().EvaluateGameState();
        }
        // The popup gets time to come up before the save, as the next start depends on what is
        // saved here.
        Frames(60);
        KESAppManager::instance->SaveApplicationState(SaveTime::Now);
    }
};

TEST_F(OneThingAsks, AfterEveryStart)
{
    for (const std::string popup : {"level start", "continue offer", "failed"}) {
        for (const int daysLater : {0, 1}) {
            for (const bool isByReminder : {false, true}) {
                SCOPED_TRACE(popup +
                             Format(", {0} days later{1}", daysLater, isByReminder ? ", by a reminder" : ""));
                // The game of the run before has to be gone before this run gets a data folder of
                // its own.
                game.reset();
                const TemporaryDataFolder own;
                // The device outlives the runs, so a reminder from the last one would otherwise
                // reach the first start in LeaveAt too.
                device->launchData.clear();
                LeaveAt(popup);
                Clock::Advance(TimeSpan::FromDays(daysLater));
                device->launchData = isByReminder ? R"({"isNewGoalsReminder": true})" : "";
                Start();
                Pass(60);
                bool hasPlayed = false;
                // Closes popup after popup until none is left or the goals can be played from. The
                // limit of twelve ends the loop if one refuses to close.
                for (int key = 0; key < 12 && ui().IsViewDisplayed() && !hasPlayed; ++key) {
                    if (ui().IsShowingUI<DOVGoalsController>()) {
                        Pass(200);
                        ShownPart(TopView(), "Play").GetComponent<Button>()->Click();
                        hasPlayed = true;
                    } else {
                        ui().OnAndroidBackButtonPressed();
                    }
                    Pass(60);
                }
                // Holds both ways: a reminder must lead to the goals, and without one they must
                // not open.
                EXPECT_EQ(hasPlayed, isByReminder);
                if (!hasPlayed)
                    continue;
                game->WaitUntil([] { return session().CanShoot(); }, 60);
                EXPECT_THAT(Names(), testing::AnyOf("", "Instruction ")); // the new level may explain itself
            }
        }
    }
}

// The bubbles that are left over still fall.
TEST_F(OneThingAsks, OnlyOnceTheResultsOfAWonLevelStand)
{
    Start();
    session().DealGame(9, true);
    game->WaitUntil([] { return session().CanShoot(); }, 60);
    WinAtOnce();
    std::string askedOver;
    // Asked right after the win, while the board may still be moving. The callback notes what
    // stands when its turn comes, and "over " keeps the text from being empty, so a question asked
    // too early fails the check below instead of the wait.
    ui().Ask(Asking::Startup, [&] { askedOver = "over " + Names(); });
    game->WaitUntil([&] { return !askedOver.empty(); }, 600);
    EXPECT_THAT(askedOver, testing::HasSubstr("Results"));
}

TEST_F(OneThingAsks, AndASecondTapOnItsButtonReachesNothingBeneath)
{
    // Runs no frames of its own after tapping the button, so the caller's next tap comes while the
    // box may still be closing.
    const auto closeBox = [this] {
        DOVMessageBoxController& box = *ui().CreateMessageBox();
        box.SetMainText("?").SetButton1("OK", {}, MessageBoxButtonColor::Green);
        ui().ShowView(box);
        Frames(60);
        TapOn(box.Object(), "Button1");
    };
    Start();
    session().DealGame(9, true);
    game->WaitUntil([] { return session().CanShoot(); }, 60);
    closeBox();
    // Aimed at the board: if this tap got through, it would fire and the count of shots would no
    // longer be 0.
    TapAt({Screen::Width() / 2.0f, Screen::Height() / 2.0f});
    Frames(60);
    EXPECT_EQ(session().TotalNumShotsUsed(), 0);

    WinAtOnce();
    game->WaitUntil([] { return ui().IsShowingUI<BubbleResultsScreenController>(); }, 60);
    closeBox();
    // Had this tap reached the button, the level would start again and the results would be gone
    // after the 60 frames.
    TapOn(TopView(), "Replay");
    Frames(60);
    EXPECT_TRUE(ui().IsShowingUI<BubbleResultsScreenController>());
}

} // namespace
} // namespace vorpex
