// When the running game asks the player, reminds them, and tells the support.
#include "ServedGame.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "game/session/BubbleUserSettings.h"
#include "game/support/BubbleCustomerServiceManager.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/Services.h"
#include "support/ExpectedErrors.h"
#include "support/LoggedEvents.h"
#include "support/OpenedAddresses.h"
#include "support/ReceivedEvents.h"
#include "support/Restored.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// The fixture holds no game. Each test sets up the device and the settings first and then builds
// its own, so that the game already finds them when it starts.
struct PlayerServices : testing::Test, ChangeableDevice {
    PlayerServices()
    {
        device->language = "en";
        settings->Set("services.assumeNetwork", true);
    }
    /// Returns the title of what shows over the results; empty for nothing.
    static std::string WinAndSeePrompt(ServedGame& game, int levelIndex)
    {
        // Anything left from the level before would be taken for the new prompt, and the popup
        // about symbols would get in the way of it.
        game.ui().DismissAllViewsImmediately();
        BubbleUserSettings::instance().willShowSymbolsPopup = false;
        game.session().DealGame(levelIndex, true);
        game.UntilPlayable();
        // Replacing the board and evaluating it at once ends the level without a single shot, so
        // the outcome doesn't depend on aim or chance.
        game.Show("I");
        game.session().EvaluateGameState();
        game.Until([&] { return game.ui().IsViewDisplayed(); }, 20);
        // The results are the first view to appear. Another 40 frames of 0.2 seconds, 8 seconds in
        // all, give a prompt the time to come up over them.
        game.Frames(40, 0.2f);
        return game.TopViewShows("Message") ? ShownText(TopView(), "Title") : "";
    }

    LoggedEvents events;
};

TEST_F(PlayerServices, ADueSurveyFollowsAWinOnceInARun)
{
    settings->Set("services.adParameters.surveyUrl", "https://survey.example/");
    OpenedAddresses opened;
    ServedGame game;
    EXPECT_EQ(WinAndSeePrompt(game, 0), "");
    // On the first day no survey is due. A little over three days later it is, and the fraction
    // keeps the test clear of the exact limit.
    Clock::Advance(TimeSpan::FromDays(3.1));
    ASSERT_EQ(WinAndSeePrompt(game, 0), LocStringExtentions::Get(LocKey::DOV_SURVEY_PROMPT_TITLE));
    game.Key("Escape");
    EXPECT_THAT(events.Names(), testing::IsSupersetOf({"SurveyPrompt", "SurveyNo"}));
    // As much time has passed as before the first prompt, so only the limit of one in a run can
    // hold the survey back now.
    Clock::Advance(TimeSpan::FromDays(3.1));
    EXPECT_EQ(WinAndSeePrompt(game, 0), "");

    // Asked directly, the game still brings up the prompt right after a win that showed none. This
    // gives the test a way to the other answer without a second run.
    ASSERT_TRUE(game.ui().TryToShowEndGamePrompt());
    game.Until([&] { return game.TopViewShows("Button2"); });
    game.Click("Button2");
    EXPECT_THAT(opened.Take(), ElementsAre("https://survey.example/"));
    EXPECT_THAT(events.Names(), Contains("SurveyYes"));
}

TEST_F(PlayerServices, TheTenthLevelAsksOnceForNotificationsAndAYesMovesTheReminders)
{
    settings->Set("services.notifications.areAllowed", false);
    ServedGame game;
    // Reads the schedule anew at each call, and throws if nothing is scheduled.
    const auto firstReminder = [] { return Services::Current().notifications->Scheduled().at(0).fireTimeMs; };
    // Indexes count from zero: 8 is the ninth level, which must not ask yet, and 9 is the tenth.
    EXPECT_EQ(WinAndSeePrompt(game, 8), "");
    const std::int64_t before = firstReminder();
    // Reminders planned now lie two days later than those planned at the start, which is how the
    // comparison below tells new ones from old.
    Clock::Advance(TimeSpan::FromDays(2));
    ASSERT_EQ(WinAndSeePrompt(game, 9),
              LocStringExtentions::Get(LocKey::DOV_ANDROID_COMEBACK_HOOK_PROMPT_TITLE));

    settings->Set("services.notifications.areAllowed", true); // in the device's own dialog
    game.Click("Button2");
    EXPECT_GT(firstReminder(), before);
    // Without permission there would be a reason to ask again, so silence after this win shows
    // that the question is put only once.
    settings->Set("services.notifications.areAllowed", false);
    EXPECT_EQ(WinAndSeePrompt(game, 9), "");
}

TEST_F(PlayerServices, NotificationsThatFailAreReportedAndTheGameGoesOn)
{
    settings->Set("services.notifications.behaviour", "fails");
    // Has to be announced before the game runs into the error.
    ExpectError("Could not check if Android notifications are enabled");
    ServedGame game;
    WinAndSeePrompt(game, 8);
    // A check that fails counts like a missing permission: the player is still asked. The yes then
    // closes the prompt but schedules nothing.
    ASSERT_EQ(WinAndSeePrompt(game, 9),
              LocStringExtentions::Get(LocKey::DOV_ANDROID_COMEBACK_HOOK_PROMPT_TITLE));
    game.Click("Button2");
    EXPECT_FALSE(game.TopViewShows("Message"));
    EXPECT_THAT(Services::Current().notifications->Scheduled(), ElementsAre());
}

TEST_F(PlayerServices, AStartByAReminderIsReportedOnce)
{
    ServedGame game;
    const struct {
        const char* launchData;
        std::vector<std::string> logged;
    } examples[] = {
        {R"({"isNewGoalsReminder": true, "comeBackNotificationDay": 2})", {"Comeback_Notification: 2"}},
        {R"({"comeBackNotificationDay": [], "torn)", {}},
        {R"(["comeBackNotificationDay"])", {}},
    };
    // Pausing may log events of its own. They are taken out before the game goes on, so the result
    // holds just what resuming has logged.
    const auto resume = [&] {
        game.world.Pause(true);
        events.Take();
        game.world.Pause(false);
        return events.Take();
    };
    // The second resume finds the same launch data and must stay silent, or each return to the
    // game would count as a new start. The torn text and the list in place of an object must be
    // passed over without an event.
    for (const auto& example : examples) {
        device->launchData = example.launchData;
        EXPECT_EQ(resume(), example.logged);
        EXPECT_THAT(resume(), ElementsAre());
    }
    // The first example did set this flag; the starts after it must have cleared it again.
    EXPECT_FALSE(game.app().enteredFromGoalsNotification());
    device->launchData = R"({"isNewGoalsReminder": true})";
    EXPECT_EQ(resume().size(), 1u);
    EXPECT_TRUE(game.app().enteredFromGoalsNotification());
}

TEST_F(PlayerServices, TheSupportLearnsWhatThePlayerOwnsAndPlays)
{
    ReceivedEvents received;
    ServedGame game;
    received.StartBackEnd();
    BubbleCustomerServiceManager& desk = *BubbleCustomerServiceManager::gameInstance();
    game.inventory().SetCoinCount(77);
    const Json before = desk.GetCurrMetaData();
    // "Coins" still has the amount from the start of the game, while the inventory's line already
    // shows the 77. The new amount reaches "Coins" through UpdateMetaData, as the log confirms
    // below.
    EXPECT_EQ(before["Coins"], "200");
    EXPECT_THAT(before["Player Inventory"].TextOr(""), testing::MatchesRegex("C: 77, R: .*, PLPF: [0-9]+"));
    EXPECT_THAT(before["Radius Power Up Charge"].TextOr(""), testing::MatchesRegex("0 / [1-9][0-9]*"));
    desk.UpdateMetaData();

    game.Frames(50, 0.2f); // until the analytics have started
    EXPECT_THAT(ReadServiceLog(), testing::AllOf(HasSubstr("customer_info = "), HasSubstr("Coins=77"),
                                                 HasSubstr(Format("Current Bullet Count={0}",
                                                                  game.session().CurrentNumOfBullets()))));
}

TEST_F(PlayerServices, ThePowerUpHelpOpensUnlessThatWouldEndTheGame)
{
    ServedGame game;
    // With this Android option, the system destroys an activity as soon as the player leaves it,
    // so opening the support desk would end the game. A view of the game's own has to appear
    // instead, and the desk must stay shut.
    device->dontKeepActivities = true;
    BubbleCustomerServiceManager::gameInstance()->ShowPowerupsFAQ();
    EXPECT_TRUE(game.ui().IsViewDisplayed());
    EXPECT_THAT(ReadServiceLog(), testing::Not(HasSubstr("support desk: show")));
    device->dontKeepActivities = false;
    BubbleCustomerServiceManager::gameInstance()->ShowPowerupsFAQ();
    EXPECT_THAT(ReadServiceLog(), HasSubstr("support desk: show page 3450"));
}

} // namespace
} // namespace vorpex
