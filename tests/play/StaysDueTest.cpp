// What the game has to ask or to tell stays due until the player has seen it.
#include "StartingGame.h"
#include "core/localization/LocKeys.h"
#include "framework/goals/views/DOVGoalsController.h"
#include "game/goals/BubbleGoalsManager.h"
#include "support/MapStage.h"

namespace vorpex
{
namespace
{

struct StaysDue : StartingGame {
    static BubbleGoalsManager& goals() { return *BubbleGoalsManager::gameInstance(); }

    // Compares with the localized title, so it holds for the language the device is set to. False
    // when no view is open or the top one has no title.
    static bool Shows(LocKey title)
    {
        return ui().GetTopDisplayedView() && FindShown(TopView(), "Title") &&
               ShownText(TopView(), "Title") == LocStringExtentions::Get(title);
    }
    static bool AsksToStayInTouch() { return Shows(LocKey::DOV_ANDROID_COMEBACK_HOOK_PROMPT_TITLE); }
    /// Ends on the goals that the win has completed.
    void WinTenthLevelWithGoals(int numGoals)
    {
        // From API level 33 on, Android lets an app notify only after the player has agreed. With
        // notifications not yet allowed, the game has something to ask.
        device->sdkLevel = 33;
        settings->Set("services.notifications.areAllowed", false);
        Start();
        // Level indices begin at 0, so 9 is the tenth level.
        session().DealGame(9, true);
        game->PlayUntil([] { return session().LevelIndex() == 9 && session().CanShoot(); });
        goals().UnlockGoalsSystem();
        goals().OnGoalsTutorialWasShown();
        goals().RefreshGoalsIfNeeded(true);
        goals().ClearOldGoals();
        // Done before the board is cleared, so the goals are already complete when the win is
        // counted and their screen opens.
        for (int goal = 0; goal < numGoals; ++goal)
            goals().GetActiveGoalAtIndex(goal)->SetCurrentGoalState(DOVGoal::GoalState::Achieved);
        MapStage<Stage>::ClearBoard();
        game->WaitUntil([] { return ui().IsShowingUI<DOVGoalsController>(); }, 60);
    }
    // Expects the question to be held back until one more level is won. Both waits also end when
    // the player has got past the point in question, so a wrong order fails at a check and not by
    // running out of time.
    void ExpectQuestionAfterNextLevel()
    {
        game->PlayUntil(
            [] { return AsksToStayInTouch() || (session().LevelIndex() > 9 && session().CanShoot()); });
        EXPECT_FALSE(AsksToStayInTouch()) << "so soon after another question";
        MapStage<Stage>::ClearBoard();
        game->PlayUntil([] { return AsksToStayInTouch() || session().LevelIndex() > 11; });
        EXPECT_TRUE(AsksToStayInTouch());
    }
    static bool ShowsTerms()
    {
        return ui().GetTopDisplayedView() && FindShown(TopView(), "Message") &&
               ShownText(TopView(), "Message").find("Terms of Service") != std::string::npos;
    }
    void SetTerms(const char* version)
    {
        settings->Set("services.adParameters", JsonObject{{"TermsOfServiceUpdatePromptVersion", version}});
    }
    // Steps the frames without tapping anything and stops as soon as the terms show. Unlike
    // WaitUntil it doesn't throw, so a test can also expect that they stay away.
    bool DoTermsComeWithin(float seconds)
    {
        for (int frame = 0; frame < seconds / RunningGame::FRAME_SECONDS && !ShowsTerms(); ++frame)
            game->Frame();
        return ShowsTerms();
    }
};

TEST_F(StaysDue, WhetherToStayInTouchWhenAGoalLeadsToTheNextLevel)
{
    WinTenthLevelWithGoals(1);
    Frames(200); // the goals come one after the other
    TapOn(TopView(), "Play");
    ExpectQuestionAfterNextLevel();
}

TEST_F(StaysDue, WhetherToStayInTouchAfterRemindersOfGoalsWereDeclined)
{
    WinTenthLevelWithGoals(3);
    game->WaitUntil([] { return Shows(LocKey::DOV_GOAL_NOTIFICATION_PROMPT_TITLE); }, 60);
    Frames(60);
    // Going back counts as declining the reminders.
    ui().OnAndroidBackButtonPressed();
    ExpectQuestionAfterNextLevel();
}

TEST_F(StaysDue, NewTermsThatComeOnASlowNetwork)
{
    // The first start makes 2023 the version the player knows, so 2024 is news in the later ones.
    // The test never answers the prompt, which is why it remains due.
    SetTerms("2023");
    Start();
    SetTerms("2024");
    // The answer comes after the loading screen has gone, but while the terms can still be shown:
    // not at once, yet within ten seconds.
    settings->Set("services.answerSeconds", 8);
    Start();
    EXPECT_FALSE(ShowsTerms());
    EXPECT_TRUE(DoTermsComeWithin(10));
    // The 60 seconds go well past the answer, so the terms are being held back and not merely
    // late.
    settings->Set("services.answerSeconds", 40);
    Start();
    EXPECT_FALSE(DoTermsComeWithin(60)) << "the player has begun a level";
    settings->Set("services.answerSeconds", 0);
    Start();
    EXPECT_TRUE(DoTermsComeWithin(2));
}

} // namespace
} // namespace vorpex
