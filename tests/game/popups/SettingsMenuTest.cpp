/*
 * Opens the settings from a level or the map, taps their rows and checks what follows in the
 * logged events, the stored settings, the music, the opened addresses and the session. Open
 * empties the log before its tap and returns what the opening logged, and each later Take hands
 * over what came since, so an expected list covers the latest step. Parts are looked up by name in
 * the top view, which is why a tap has to settle before the next lookup. Music serves as a sign
 * throughout: it rests while the menu or a list above it is open.
 */
#include "core/ui/badges/KESBadge.h"
#include "framework/lists/DOVListViewController.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleUserSettings.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/services/ServiceLog.h"
#include "platform/ui/Image.h"
#include "platform/ui/controls/Button.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"
#include "support/GameStage.h"
#include "support/LoggedEvents.h"
#include "support/OpenedAddresses.h"
#include "support/Restored.h"
#include "support/ShownParts.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr Screen::Facts SETTINGS_PHONE{.width = 540, .height = 1080, .dotsPerInch = 210};
constexpr Screen::Facts SETTINGS_TABLET{.width = 1024, .height = 768, .dotsPerInch = 132, .isTablet = true};

// The device is the first base, so it is set up before the stage starts and outlives it. The
// references to the game's instances are bound after both bases, when the stage has started the
// game.
struct SettingsGame : ChangeableDevice, GameStage<Stage> {
    explicit SettingsGame(const Screen::Facts& screen = SETTINGS_PHONE) : GameStage(0, screen)
    {
        Frames(40, 0.1f); // the level's banner passes, and starts the music
    }
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    BubbleUserSettings& stored = BubbleUserSettings::instance();
    LoggedEvents events;
    OpenedAddresses addresses;

    void Settle()
    {
        // A tap may take a few frames to start an animation. Without them the wait could end
        // before the view has begun to move.
        Frames(3);
        Until([this] { return !ui.IsViewAnimating(); });
    }
    void TapPart(std::string_view name)
    {
        Tap(ShownPart(TopView(), name));
        Settle();
    }
    const SceneObject& SettingsButton() const { return ui.Header()->GetButton(HeaderButton::Left)->Object(); }
    /// Answers what that has logged.
    std::vector<std::string> Open()
    {
        Frames(20); // a dimmer that still fades would take the tap
        // Drops what earlier steps logged, so that the answer holds the events of this opening
        // alone.
        events.Take();
        Tap(SettingsButton());
        Settle();
        return events.Take();
    }
    static bool PlaysMusic() { return BubbleMusicManager::gameInstance()->isPlaying(); }
};
struct SettingsMenu : testing::Test, SettingsGame {
};

TEST_F(SettingsMenu, PausesTheMusicUntilItIsLeft)
{
    // The close button, the back key and a tap in the corner of the screen, beside the menu. All
    // three must log the same two events, as if the close button had been hit.
    const std::function<void()> waysOut[] = {[&] { Tap(ShownPart(TopView(), "CloseButton")); },
                                             [&] { Key("Escape"); }, [&] { Tap({5, 5}); }};
    for (const auto& leave : waysOut) {
        EXPECT_THAT(Open(), ElementsAre("PopupShown: Settings In Game", "SettingsEnter: Game"));
        EXPECT_EQ(ShownText(TopView(), "Title"), "Level 1");
        EXPECT_FALSE(PlaysMusic());
        leave();
        Settle();
        EXPECT_THAT(events.Take(),
                    ElementsAre("PopupClicked: Settings In Game, Close", "SettingSelected: Close"));
        EXPECT_FALSE(ui.IsViewDisplayed());
        EXPECT_TRUE(PlaysMusic());
    }
}

TEST(SettingsSwitches, ChangeTheStoredSettingsAndStayWhenTheDeviceTurns)
{
    SettingsGame game(SETTINGS_TABLET);
    // The values are references into the stored settings, so they show a change as soon as a tap
    // has made it. The expected events also fix the start: sounds and music are on, symbols are
    // off.
    const struct {
        const char* row;
        const bool& value;
        const char* clicked;
        const char* selected;
    } switches[] = {
        {"Sounds", game.stored.areSoundsEnabled, "PopupClicked: Settings In Game, Sound",
         "SettingSelected: Sound, False"},
        {"Music", game.stored.isMusicEnabled, "PopupClicked: Settings In Game, Music",
         "SettingSelected: Music, False"},
        {"Symbols", game.stored.areBubbleSymbolsEnabled, "PopupClicked: Settings In Game, BubbleSymbols",
         "SettingSelected: Symbols, True"},
    };
    const auto expectShownAsStored = [&] {
        for (const auto& each : switches) {
            const SceneObject& row = ShownPart(TopView(), each.row);
            EXPECT_EQ(ShownPart(row, "On").GetComponent<Image>()->IsEnabled(), each.value) << each.row;
            EXPECT_NE(ShownPart(row, "Crossed").GetComponent<Image>()->IsEnabled(), each.value) << each.row;
        }
    };
    game.Open();
    expectShownAsStored();
    for (const auto& each : switches) {
        // This has to be a copy; a reference would change along with the setting and the
        // comparison below would always fail.
        const bool before = each.value;
        game.TapPart(each.row);
        EXPECT_NE(each.value, before) << each.row;
        EXPECT_THAT(game.events.Take(), ElementsAre(each.clicked, each.selected));
    }
    expectShownAsStored();
    // The turned device shows another layout, and the rows are looked up anew in it. The check for
    // Upright comes first, so that the old layout can't answer for the new one.
    Screen::Resize(768, 1024);
    game.Settle();
    ASSERT_TRUE(FindShown(TopView(), "Upright"));
    expectShownAsStored();

    game.TapPart("CloseButton");
    // The loop has switched the music off, so leaving the menu must not start it. It plays again
    // after a second visit has switched it on.
    EXPECT_FALSE(game.PlaysMusic());
    game.Open();
    game.TapPart("Music");
    game.TapPart("CloseButton");
    EXPECT_TRUE(game.PlaysMusic());
}

TEST_F(SettingsMenu, SwitchesGoalRemindersOnOnlyWhereTheDeviceAllowsThem)
{
    auto& goals = dynamic_cast<BubbleGoalsManager&>(*DOVGoalsManager::instance);
    Open();
    EXPECT_FALSE(FindShown(TopView(), "Reminders")) << "goals are still locked";
    TapPart("CloseButton");
    goals.UnlockGoalsSystem();
    goals.DoSetGoalNotificationsEnabled(true);
    Open();
    // The sign is looked up once and read again after each tap. That works as long as the menu
    // stays open, which it does from here to the end, even under the question about the device's
    // settings.
    const Image& onSign = *ShownPart(ShownPart(TopView(), "Reminders"), "On").GetComponent<Image>();
    const auto expectReminders = [&](bool areOn, const char* why) {
        EXPECT_EQ(goals.goalNotificationsEnabled, areOn) << why;
        EXPECT_EQ(onSign.IsEnabled(), areOn) << why;
    };
    expectReminders(true, "as stored");
    TapPart("Reminders");
    expectReminders(false, "switched off");
    EXPECT_THAT(events.Take(), testing::Contains("SettingSelected: DailyGoalNotifications, False"));
    TapPart("Reminders");
    expectReminders(true, "switched on");
    EXPECT_THAT(events.Take(), testing::Contains("SettingSelected: DailyGoalNotifications, True"));

    // Reminders are switched off first, because the device's permission matters when they are
    // switched on. The tap after the refusal opens a question above the menu, so CloseButton there
    // closes the question and the menu stays for the next try.
    TapPart("Reminders");
    settings->Set("services.notifications.areAllowed", false);
    TapPart("Reminders");
    TapPart("CloseButton");
    expectReminders(false, "the player won't open the device's settings");
    TapPart("Reminders");
    TapPart("Button2");
    expectReminders(true, "the player goes there");
}

TEST_F(SettingsMenu, LeadsToHelpAndMarksAWaitingReply)
{
    // Looks for both marks, the badge on the header's button and the one in the menu, so it needs
    // the menu on top.
    const auto isMarked = [&] {
        return SettingsButton().GetComponentInChildren<KESBadge>() && FindShown(TopView(), "ReplyBadge");
    };
    // Answers what the log has gained since the last call. The exchange stores the new length and
    // returns the old one: if the log grows from 100 to 160 characters, the last 60 come back and
    // the next call starts at 160. Without new calls the answer is empty.
    auto newCalls = [logged = ReadServiceLog().size()]() mutable {
        const std::string log = ReadServiceLog();
        return log.substr(std::exchange(logged, log.size()));
    };
    Open();
    EXPECT_FALSE(isMarked());
    TapPart("Help");
    Key("Escape"); // leaves the desk
    EXPECT_THAT(newCalls(), HasSubstr("show questions"));
    EXPECT_THAT(events.Take(), ElementsAre("PopupClicked: Settings In Game, Help", "SettingSelected: Help"));

    TapPart("CloseButton");
    settings->Set("services.supportDesk.unreadCount", 1);
    Open();
    EXPECT_TRUE(isMarked());
    TapPart("Help");
    Key("Escape");
    EXPECT_THAT(newCalls(), HasSubstr("show conversation"));

    const Vector2 help = MiddleOf(ShownPart(TopView(), "Help"));
    // Held for 48 frames instead of tapped, Help opens a mail address.
    Press(help);
    Frames(48);
    Release(help);
    Frames(10);
    EXPECT_THAT(addresses.Take(), ElementsAre(testing::StartsWith("mailto:")));

    device->dontKeepActivities = true;
    TapPart("Help");
    EXPECT_THAT(ShownText(TopView(), "Message"), HasSubstr("Don't keep activities"));
    // The log was last read before the long press, so this also shows that holding the button
    // didn't call the desk.
    EXPECT_THAT(newCalls(), testing::Not(HasSubstr("support desk: show")));
}

TEST_F(SettingsMenu, LeadsToTheMaker)
{
    Open();
    TapPart("MoreGames");
    TapPart("Maker");
    EXPECT_THAT(addresses.Take(),
                ElementsAre(settings->Text("addresses.storePage"), settings->Text("addresses.website")));
    // Two events for each button, with MoreGames logged between them. The order of the addresses
    // shows which button leads where.
    EXPECT_THAT(events.Names(), ElementsAre("PopupClicked", "SettingSelected", "MoreGames", "PopupClicked",
                                            "SettingSelected"));
}

TEST_F(SettingsMenu, ReplaysALevelAfterAskingAboutItsBoosters)
{
    // An active booster would be lost with the level, and that is what makes Replay ask first.
    inventory().GetPreLevelBoosterItemDataForType(BubblePreLevelBoosterType::ExtraShots)->isCurrentlyActive =
        true;
    Open();
    TapPart("Replay");
    Key("Escape");
    Settle();
    EXPECT_THAT(events.Take(), ElementsAre("PopupClicked: Settings In Game, Replay",
                                           "SettingSelected: Replay", "PopupShown: LevelQuitVerification",
                                           "PopupClicked: LevelQuitVerification, Close"));
    // Escape has answered the question with no: the level goes on and the booster is still active.
    EXPECT_TRUE(session().IsGameInProgress() && inventory().IsAnyPreLevelBoosterActive());

    TapPart("Replay");
    // Drops the events of asking again, so that the list below starts with the answer.
    events.Take();
    TapPart("Button1");
    EXPECT_THAT(events.Names(), ElementsAre("PopupClicked", "LevelQuit", "LevelComplete", "PopupShown"));
    EXPECT_FALSE(session().IsGameInProgress() || inventory().IsAnyPreLevelBoosterActive());
    EXPECT_EQ(ui.DisplayedViews().size(), 1u);
    TapPart("Play");
    Until([] { return session().CanShoot(); });
}

TEST_F(SettingsMenu, AsksBeforeBoughtShotsAreGivenUp)
{
    // The level now has bought shots to lose, so both ways out of it have to ask.
    session().ContinueGameWithMoreBullets(5);
    for (const char* button : {"Map", "Replay"}) {
        SCOPED_TRACE(button);
        Open();
        TapPart(button);
        EXPECT_THAT(events.Take(), testing::Contains("PopupShown: LevelQuitVerification"));
        // The first Escape closes the question and the second the menu. With either still open,
        // the next round couldn't reach the settings button.
        Key("Escape");
        Settle();
        Key("Escape");
        Settle();
        EXPECT_TRUE(session().IsGameInProgress());
    }
}

TEST_F(SettingsMenu, LeavesForTheMapEvenWhileAShotFlies)
{
    Press(Towards(-90));
    Frames(5);
    Release(Towards(-90));
    Frames(2);
    // Open would wait for frames and for the animation, and the shot could land meanwhile. Hence
    // the plain tap, and the check below that no new shot is possible yet.
    Tap(SettingsButton());
    Frames(8);
    ASSERT_FALSE(session().CanShoot());
    events.Take();
    // Clicks the button itself, since after eight frames the menu may still be moving and a place
    // on the screen could miss it.
    ShownPart(TopView(), "Map").GetComponent<Button>()->Click();
    EXPECT_THAT(events.Names(), testing::IsSupersetOf({"LevelQuit", "LevelComplete"}));
    EXPECT_FALSE(session().IsGameInProgress());
    Frames(5);
    // The settings are opened from the map next, and the header takes no tap while its input is
    // blocked.
    Until([this] { return !ui.IsHeaderInputBlocked(); });
    EXPECT_TRUE(BubbleScreenController::instance()->IsSagaMapCurrent());
    EXPECT_TRUE(PlaysMusic());

    EXPECT_THAT(Open(), ElementsAre("PopupShown: Settings Saga Map", "SettingsEnter: Saga Map"));
    EXPECT_EQ(ShownText(TopView(), "Title"), "Settings");
    EXPECT_FALSE(FindShown(TopView(), "Map") || FindShown(TopView(), "Replay"));
}

TEST_F(SettingsMenu, IsReachedFromTheSymbolsNotice)
{
    ASSERT_TRUE(session().Popups().ShowSymbolsInfoPopup());
    Settle();
    TapPart("Button1");
    // The menu opens before the notice logs its click, so the order is shown, shown, clicked.
    EXPECT_THAT(events.Take(), ElementsAre("PopupShown: SymbolPopup", "PopupShown: Settings In Game",
                                           "PopupClicked: SymbolPopup, Settings"));
    session().OnGameLost();
    Settle();
    EXPECT_FALSE(ui.IsViewDisplayed()) << "the end of the level closes the menu";
}

TEST_F(SettingsMenu, OpensOneLegalListForTwoQuickTaps)
{
    Open();
    const Vector2 legal = MiddleOf(ShownPart(TopView(), "Legal"));
    Tap(legal);
    // Nothing settles between the taps, so the second comes while the first list is opening. A
    // second list would remain after the one Done and make two views.
    Tap(legal);
    Settle();
    TapPart("Done");
    EXPECT_EQ(ui.DisplayedViews().size(), 1u);
}

TEST(LegalLists, OfferThePlayersRightsAndLeadBackToTheSettings)
{
    using enum KESUserDataRightsFlagHandler::UserDataRightsDesignation;
    const struct {
        Screen::Facts screen;
        KESUserDataRightsFlagHandler::UserDataRightsDesignation law;
        const char* lastRight; // none: no list of rights
    } examples[] = {{SETTINGS_PHONE, None, nullptr},
                    {SETTINGS_PHONE, GDPR, "userDataRevocation"},
                    {SETTINGS_TABLET, CCPA, "californiaRights"}};
    for (const auto& example : examples) {
        SettingsGame game(example.screen);
        Restored law(KESUserDataRightsFlagHandler::instance());
        law->currentUserDataRightsDesignation = example.law;
        // Looks the list up at each call, because the row UserData puts another list on top.
        const auto list = [&] { return TopView().GetComponent<DOVListViewController>(); };
        const auto tapRow = [&](std::string_view id) {
            game.Tap(list()->GetAllListViewEntriesForID(id).at(0)->Object());
            game.Settle();
        };
        game.Open();
        game.TapPart("Legal");
        tapRow("PrivacyPolicy");
        tapRow("TermsOfService");
        EXPECT_THAT(game.addresses.Take(), ElementsAre(HasSubstr("privacy"), HasSubstr("terms")));
        if (example.lastRight) {
            tapRow("UserData");
            std::vector<std::string> ids;
            list()->ForEachEntryModel([&](const auto& model) { ids.push_back(model.ID); });
            EXPECT_THAT(ids, ElementsAre("userDataPortability", "userDataDeleteMyData", example.lastRight));
            // On the phone the settings, the legal list and the list of rights are three views. On
            // the tablet they count as one, though Done still has to be tapped once for each list.
            EXPECT_EQ(game.ui.DisplayedViews().size(), example.screen.isTablet ? 1u : 3u);
            game.TapPart("Done");
        } else {
            EXPECT_THAT(list()->GetAllListViewEntriesForID("UserData"), IsEmpty());
        }
        // Leaving the rights leads back to the legal list, not to the game, so the music still
        // rests. It returns when the settings close.
        EXPECT_FALSE(game.PlaysMusic());
        game.TapPart("Done");
        game.TapPart("CloseButton");
        EXPECT_FALSE(game.ui.IsViewDisplayed());
        EXPECT_TRUE(game.PlaysMusic());
    }
}

} // namespace

} // namespace vorpex
