// Where the goals manager meets the interface, in the whole game.
#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"
#include "game/economy/BubblePrizeBox.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/popups/level/BubbleResultsScreenController.h"
#include "game/popups/level/LevelStartController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/services/ServedGame.h"
#include "support/LoggedEvents.h"
#include "support/RemoteValues.h"
#include "support/ShownParts.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

struct GameWithGoals : ServedGame {
    using ServedGame::ServedGame;
    static BubbleGoalsManager& goals() { return *BubbleGoalsManager::gameInstance(); }

    /// Wins the level, and presses Play on a view that lies over the results.
    void PlayGoalFromResults()
    {
        // An empty board leaves nothing to clear, so evaluating the state counts as a win and
        // brings the results.
        Show("");
        session().EvaluateGameState();
        Until([] { return ui().GetShowingUI<BubbleResultsScreenController>() && !ui().IsViewAnimating(); },
              30);
        ui().GetShowingUI<BubbleResultsScreenController>()->CancelResultsAnimation();
        // The goal is to be dealt from a view over the results, so one is put there unless blocked
        // input shows that a prompt already is. Without it, the dismissal below would have no such
        // view to take.
        if (!ui().IsResultsScreenInputBlocked()) // no prompt has come by itself
            ui().ShowNotEnoughCurrencyPopup();
        Until([] { return !ui().IsViewAnimating(); });
        ui().DismissView(*ui().GetTopDisplayedView());
        goals().DealGameForGoal(nullptr);
    }
};

TEST(GoalsOnScreen, PlayClosesTheResultsAndBringsTheNextLevel)
{
    GameWithGoals game(4);
    // Level 5 follows the 4 the game starts on. A prize box there would stop the deal on the map,
    // as in the next test, so its absence is required before anything is played.
    ASSERT_FALSE(game.session().IsPrizeBoxAtLevelIndex(5));
    game.PlayGoalFromResults();
    game.UntilPlayable();
    EXPECT_EQ(game.session().LevelIndex(), 5);
    EXPECT_TRUE(BubbleScreenController::instance()->IsGameplayCurrent());
}

TEST(GoalsOnScreen, PlayNeverPassesAPrizeBox)
{
    const GivenRemoteValues remote({{"prize_boxes_enabled", true}});
    GameWithGoals game;
    // Searches upwards from 5 for the first level with a prize box and gives up at 100. Dealing
    // the level before it, such as 9 for a box at 10, makes the box the next step after the win.
    int boxIndex = 5;
    while (!game.session().IsPrizeBoxAtLevelIndex(boxIndex) && boxIndex < 100)
        ++boxIndex;
    game.session().DealGame(boxIndex - 1);
    game.UntilPlayable();
    game.PlayGoalFromResults();
    EXPECT_FALSE(game.session().IsGameInProgress());
    game.Until([] { return BubbleScreenController::instance()->IsSagaMapCurrent(); });
    game.Press({5, 300}); // nothing opens while a finger is down, and the next tap follows at once
    game.Frames(30);
    game.Release({5, 300});
    game.Tap(GameWithGoals::ui().SagaMapFooter()->GetCurrentLevelButtonRectTransform().Object());
    game.Frames(5);
    EXPECT_FALSE(GameWithGoals::ui().IsShowingUI<LevelStartController>())
        << "another level was chosen before the goal's";
    game.Until([] { return BubbleScreenController::instance()->IsAwardingPrizeBox(); });
}

TEST(GoalsOnScreen, OpenOnTheMapOnceTheirFirstLevelIsReached)
{
    GameWithGoals game(2);
    // Taps the goals button, waits for some view, whichever it is, and tells whether the goals are
    // showing. The first press must therefore bring up a different view, not nothing at all.
    const auto press = [&game] {
        game.Tap(ShownPart(GameWithGoals::ui().GetUiRoot()->Object(), "Goals"));
        game.Until([] { return GameWithGoals::ui().IsViewDisplayed(); });
        return GameWithGoals::ui().IsGoalsUIShowing();
    };
    EXPECT_FALSE(press());
    GameWithGoals::ui().DismissAllViewsImmediately();

    // Winning the level moves the player on from 2, which opens the goals for the second press.
    game.Show("");
    game.session().EvaluateGameState();
    game.Until([] { return GameWithGoals::ui().IsShowingUI<BubbleResultsScreenController>(); });
    GameWithGoals::ui().DismissAllViewsImmediately();
    BubbleScreenController::instance()->TransitionToSagaMapScreen(Animate::No, true);
    game.Frames(30);
    EXPECT_TRUE(press());
}

TEST(GoalsOnScreen, AnalyticsHearsOfGoalsAndOfTheReminderPrompt)
{
    GameWithGoals game;
    LoggedEvents events;
    game.session().DealGame(3);
    game.UntilPlayable();
    game.goals().SkipGoalAtIndex(0);
    // A superset match needs a separate event for each name listed, so GoalAssigned must have been
    // logged at least three times.
    EXPECT_THAT(events.Names(), testing::IsSupersetOf({"GoalsResetWith0Completed", "GoalAssigned",
                                                       "GoalAssigned", "GoalAssigned", "GoalReplaced"}));
    int timesClosed = 0;
    for (const char* button : {"CloseButton", "Button1"}) {
        game.goals().notificationPrompt().Show([&] { ++timesClosed; });
        game.Until([&] { return game.TopViewShows(button); });
        // Read before each click, so the second round also proves that closing the prompt left
        // notifications off. Button1 turns them on, while the callback runs for both buttons.
        EXPECT_FALSE(game.goals().goalNotificationsEnabled);
        game.Click(button);
        game.Frames(10);
    }
    EXPECT_EQ(timesClosed, 2);
    EXPECT_TRUE(game.goals().goalNotificationsEnabled);
    EXPECT_THAT(events.Names(),
                testing::IsSupersetOf({"NotificationPromptNoGoals", "NotificationPromptYesGoals"}));
}

} // namespace
} // namespace vorpex
