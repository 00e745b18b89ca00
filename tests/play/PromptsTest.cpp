// The prompts for new terms, updates and ratings, on a test clock.
#include "StartingGame.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "game/goals/BubbleGoalsManager.h"
#include "support/ExpectedErrors.h"
#include "support/MadeUpApps.h"
#include "support/OpenedAddresses.h"

namespace vorpex
{
namespace
{

// Each test is the history of one player, told as a row of starts on later days. What the game
// should ask is steered by the ad parameters, and the prompt is recognized by its text or by the
// event it logs.
struct Prompts : StartingGame {
    // The days add up over the calls, as the clock moves on from where it stood: 0, 1 and 1 end
    // two days after the first start. Without adParams an empty object is set, so nothing stays
    // from the start before.
    void StartDaysLater(int days, JsonObject adParams = {})
    {
        Clock::Advance(TimeSpan::FromDays(days));
        settings->Set("services.adParameters", nullptr); // or the new ones would be added to the old
        settings->Set("services.adParameters", std::move(adParams));
        Start();
        Frames(30); // the prompt takes its turn, and comes to rest
    }
    // Also empty if the top view has no "Message" part, so "" doesn't prove that the screen is
    // free.
    static std::string Message()
    {
        return ui().GetTopDisplayedView() && FindShown(TopView(), "Message") ? ShownText(TopView(), "Message")
                                                                             : "";
    }

    OpenedAddresses opened;
};

TEST_F(Prompts, NewTermsMustBeAcceptedByThoseWhoAcceptedOthers)
{
    const auto terms = [](const char* version) {
        return JsonObject{{"TermsOfServiceUpdatePromptVersion", version}};
    };
    StartDaysLater(0, terms("2023"));
    EXPECT_EQ(Message(), "");
    StartDaysLater(1, terms("2023"));
    EXPECT_EQ(Message(), "") << "they came with the consent";

    JsonObject both = terms("2024");
    // Puts an update on offer in the same start, so that two prompts compete. The terms must win,
    // and the update must not be logged as shown.
    both["UpdatePromptVersionNumber"] = 999;
    StartDaysLater(1, both);
    EXPECT_THAT(Message(), testing::HasSubstr("Terms of Service</u></color></link> and"));
    EXPECT_THAT(Message(), testing::HasSubstr("for Vorpex! Please"));
    EXPECT_FALSE(WasLogged("NewUpdatePrompt_Show")) << "one prompt for each start";
    RunningGame::KeepPicture("prompt for terms");
    // The back button counts as handled, yet the prompt stays. The terms are therefore still open
    // at the next start, which asks again.
    EXPECT_TRUE(ui().OnAndroidBackButtonPressed());
    Frames(20);
    EXPECT_NE(Message(), "");

    JsonObject broken = terms("2024");
    // Has one placeholder without an argument and one that is never closed. Both must come through
    // as written; the check on the ending leaves open what {0} becomes.
    broken["TermsOfServiceUpdatePromptMainText"] = "{0} has {7} new {terms";
    StartDaysLater(0, broken);
    EXPECT_THAT(Message(), testing::EndsWith("has {7} new {terms"));
    Answer("Button1");
    StartDaysLater(1, terms("2024"));
    EXPECT_EQ(Message(), "");
    StartDaysLater(1);
    EXPECT_EQ(Message(), "") << "without ad params";
}

TEST_F(Prompts, AnotherAppIsOfferedOnceAfterTheFirstDay)
{
    MadeUpApps apps;
    apps.Serve({apps.App("Tiles", {{"descriptionText", "Try Tiles."}})});
    const JsonObject adParams{{"CpxEndpointUrl", apps.peer.Url("/config")}, {"CpxTrayResults", true}};
    StartDaysLater(0, adParams);
    // Loads the ad during the first start, with a frame on each turn so that the game can take in
    // the answer. The next start has only its 30 frames to show it.
    WebPeer::WaitUntil([] { return DOVCrossPromoManager::instance->IsCrossPromoAdReady("tray1"); },
                       [this] { Frames(1); });
    StartDaysLater(1, adParams);
    EXPECT_EQ(Message(), "Try Tiles.");
    StartDaysLater(1, adParams);
    EXPECT_EQ(Message(), "");
    // The game belongs to the fixture and would outlive the local apps, so it is ended while their
    // server still runs.
    game.reset();
}

TEST_F(Prompts, AnUpdateIsOfferedOnThreeDaysOrUntilItIsAccepted)
{
    device->versionCode = 120;
    // The rows build on each other and can't be reordered: 121 is declined on three days and then
    // stays away even nine days later, while 122 begins anew. Rows without a last value get a null
    // answer.
    const struct {
        const char* why;
        int daysLater;
        int offeredVersion;
        const char* answer; // null: no prompt
    } starts[] = {
        {"never to a new player", 0, 121},
        {"this version", 0, 120},
        {"at once", 0, 121, "Button1"},
        {"not twice a day", 0, 121},
        {"the second time", 1, 121, "Button1"},
        {"the last time", 1, 121, "Button1"},
        {"no more", 9, 121},
        {"a newer one", 0, 122, "Button2"},
        {"accepted", 9, 122},
    };
    for (const auto& start : starts) {
        SCOPED_TRACE(start.why);
        StartDaysLater(start.daysLater, {{"UpdatePromptVersionNumber", start.offeredVersion}});
        ASSERT_EQ(WasLogged("NewUpdatePrompt_Show"), start.answer != nullptr);
        if (!start.answer)
            continue;
        if (start.offeredVersion == 122)
            RunningGame::KeepPicture("prompt for an update");
        Answer(start.answer);
        // Button2 accepts and Button1 declines, and only the row with 122 uses Button2.
        EXPECT_EQ(WasLogged("NewUpdatePrompt_Confirm"), start.offeredVersion == 122);
        game->Kill(); // the answer is saved by now
    }
    // Exactly one address over all the starts: the three refusals open nothing, and the one
    // acceptance opens the app's own page.
    EXPECT_THAT(opened.Take(), testing::ElementsAre(testing::HasSubstr(device->packageId)));
}

TEST_F(Prompts, TheRatingIsAskedForAfterAWinFromTheThirdDayOn)
{
    StartDaysLater(0);
    // Just short of three days, so the win that leads to level index 1 must not bring the
    // question. The next start comes at 3.9 days.
    Clock::Advance(TimeSpan::FromDays(2.9));
    game->PlayUntil(
        [] { return RunningGame::session().LevelIndex() == 1 && RunningGame::session().IsGameInProgress(); });
    EXPECT_FALSE(WasLogged("RateMessageShown"));

    StartDaysLater(1);
    game->PlayUntil([this] { return WasLogged("RateMessageShown"); });
    // Index 2 shows that it took a second win to bring the question.
    EXPECT_EQ(RunningGame::session().HighestUnlockedLevelIndex(), 2);
    Frames(20);
    RunningGame::KeepPicture("prompt for a rating");
    Answer("Button2");
    EXPECT_TRUE(WasLogged("Rated"));
    EXPECT_THAT(opened.Take(), testing::ElementsAre(testing::HasSubstr(device->packageId)));

    StartDaysLater(20);
    EXPECT_FALSE(ui().TryToShowEndGamePrompt());
}

TEST_F(Prompts, AStoreThatNeverAnswersHoldsNobodyUp)
{
    settings->Set("services.storeReview.behaviour", "hangs");
    StartDaysLater(0);
    StartDaysLater(4);
    // Reaching index 2 takes two wins on the fourth day, so the game has to go on past a review
    // request that gets no reply.
    game->PlayUntil(
        [] { return RunningGame::session().LevelIndex() == 2 && RunningGame::session().IsGameInProgress(); });
}

TEST_F(Prompts, AStoreThatFailsLeavesTheQuestionToTheGame)
{
    settings->Set("services.storeReview.behaviour", "fails");
    StartDaysLater(0);
    StartDaysLater(4);
    // Announced before the call that logs it. After the failure the game shows its own question,
    // which Button2 answers.
    ExpectError("Error requesting Google In-App Rater: Failed.");
    ASSERT_TRUE(ui().TryToShowEndGamePrompt());
    Frames(20);
    Answer("Button2");
    EXPECT_TRUE(WasLogged("Rated"));
}

TEST_F(Prompts, AStartFromAGoalsReminderOpensTheGoals)
{
    StartDaysLater(0);
    BubbleGoalsManager::gameInstance()->UnlockGoalsSystem();
    // An ordinary start for comparison: unlocked goals don't open by themselves, so it is the
    // launch data that opens them below.
    StartDaysLater(1);
    EXPECT_FALSE(ui().IsGoalsUIShowing());

    device->launchData = R"({"isNewGoalsReminder": true})";
    StartDaysLater(1);
    EXPECT_TRUE(ui().IsGoalsUIShowing());
}

} // namespace
} // namespace vorpex
