/*
 * Runs the whole game against a local web peer that serves made-up apps, and checks how the
 * promotion trays on the map and below the results behave. Start serves a list, points the
 * settings at the peer, starts the game and waits until the first tray is ready. From there the
 * tests tap, drag, turn the screen and let days pass, then compare the shown places, the logged
 * events, the opened store pages and the peer's requests. Downloads take real time, so waiting
 * goes through Until, which keeps the game's frames running.
 */
#include "core/app/KESAppSessionInfo.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "framework/promotion/views/DOVCrossPromoResultScreenTray.h"
#include "framework/promotion/views/DOVCrossPromoTrayController.h"
#include "game/app/BubbleAppManager.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "platform/ui/ScreenPoints.h"
#include "support/LoggedEvents.h"
#include "support/MadeUpApps.h"
#include "support/MapStage.h"
#include "support/WatchableScene.h"

#include <chrono>
#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

// The first test checks that the map's tray stays above this bottom inset of 20.
const Screen::Facts tallPhone{.width = 450, .height = 900, .insetBottom = 20};
const Screen::Facts smallTablet{.width = 600, .height = 800, .dotsPerInch = 100, .isTablet = true};

struct PromotingGame : testing::Test, MadeUpApps {
    using Game = MapStage<WatchableScene>;

    /// On the map, with its tray at rest.
    void Start(const std::string& name, const Screen::Facts& screen, std::size_t numApps = 7,
               int framesUntilAtRest = 100)
    {
        JsonArray apps;
        for (const char* title : {"Tile Garden", "Word Harbour", "Solitaire of the Seven Northern Seas",
                                  "Sudoku", "Gem Trail", "Hearts", "Jigsaw Days"})
            apps.push_back(
                App(title, {{"descriptionText", "Do you like <!GameName!> Then try this one, too."}}));
        // Keeps the first numApps titles, so the count must not exceed the seven made above.
        apps.resize(numApps);
        Serve(apps);
        // Set before the game is created, so that its first request already goes to the peer.
        settings->Set("services.adParameters",
                      JsonObject{{"CpxEndpointUrl", peer.Url("/config")}, {"CpxTrayResults", true}});
        // Replaces a game that is still running, which lets a test call Start once for each
        // screen.
        game.emplace(1, "promotion " + name, screen);
        Until([] { return promotions().IsCrossPromoAdReady("tray1"); });
        game->Frames(framesUntilAtRest);
    }
    void Until(const std::function<bool()>& condition)
    {
        WebPeer::WaitUntil(condition, [this] { game->Frames(); });
    }
    void Picture(const std::string& name, float seconds = 0.1f)
    {
        // The action is empty: this only gives the current state a name and lets it run for the
        // given seconds.
        game->Do(name, [] {}, seconds);
    }
    void Turn()
    {
        // Swaps width and height, so a second call would turn the screen back.
        game->Do("sideways", [] { Screen::Resize(Screen::Height(), Screen::Width()); });
    }

    static DOVCrossPromoManager& promotions() { return *DOVCrossPromoManager::instance; }
    static DOVCrossPromoTrayController& MapTray()
    {
        return *Game::ui()
                    .GameAreaContainer()
                    ->Object()
                    .GetComponentInChildren<DOVCrossPromoTrayController>();
    }
    static SceneObject& ResultsTray() { return Game::ui().resultsScreenCrossPromoTray->Object(); }
    static Rect PlaceOf(const SceneObject& object)
    {
        return ScreenRectOf(*object.GetRectTransform(), *Game::ui().GetUiCamera());
    }
    void TapOn(const SceneObject& root, std::string_view part)
    {
        game->Tap(PlaceOf(ShownPart(root, part)).Center());
    }
    std::vector<std::string> TakeEvents()
    {
        // Take also empties the log, so some tests call this just to drop earlier events. What is
        // not about promotion is filtered out.
        std::vector<std::string> taken = events.Take();
        std::erase_if(taken,
                      [](const std::string& e) { return !e.starts_with("CP_") && !e.starts_with("Tray"); });
        return taken;
    }

    // Declared before the game and therefore destroyed after it, so the log is still there while
    // the game shuts down.
    LoggedEvents events;
    std::optional<Game> game;
};

TEST_F(PromotingGame, TheMapsTrayCountsWhatThePlayerSeesAndTaps)
{
    Start("map", tallPhone);
    Picture("open");
    EXPECT_THAT(TakeEvents(), ElementsAre(StartsWith("CP_Tray_Impression: Tile Garden, Word Harbour")));
    const Rect tray = PlaceOf(ShownPart(MapTray().Object(), "Panel"));
    EXPECT_GE(tray.y, 20);
    // Screen y grows upwards: the footer button begins where the tray's upper edge ends, or
    // higher.
    EXPECT_GE(PlaceOf(Game::FooterButton()).y, tray.Max().y);
    Until([&] { return Queries("/seen").size() >= 4; });
    EXPECT_THAT(Queries("/seen"), ElementsAre("app0", "app1", "app2", "app3"));

    // Three drags over the same apps must be logged as one TrayScroll, and an app that comes into
    // view again must not be reported as seen twice.
    for (const float way : {-200, 200, -200}) {
        game->Drag(tray.Center(), tray.Center() + Vector2{way, 0}, 10);
        game->Frames(90);
    }
    Picture("scrolled");
    // Parts count from 1 and app ids from 0, so App7 opens the page of app6.
    TapOn(MapTray().Object(), "App7");
    EXPECT_THAT(TakeEvents(), ElementsAre("TrayScroll", "CP_Tray_Click: tray7, Jigsaw Days"));
    EXPECT_THAT(opened.Take(), ElementsAre("market://details?id=app6"));
    // Waits for at least seven reports, so that the exact check below would notice an eighth.
    Until([&] { return Queries("/seen").size() >= 7 && !Queries("/attribution").empty(); });
    EXPECT_EQ(Queries("/seen").size(), 7u);
}

TEST_F(PromotingGame, AListThatArrivesAfterTheDeletionOfThePlayersDataIsDropped)
{
    Start("deletion", tallPhone, 1);
    // Start made seven apps, app0 to app6, before it cut the list to one, so this new one is app7.
    const Json next = JsonObject{{"validationId", "v2"}, {"getx", JsonArray{App("Words")}}};
    // The delay of one second leaves time to delete the data while the answer is still under way.
    peer.Answer("/config", WebPeer::Reply{.body = next.Write(), .delaySeconds = 1, .needsToken = true});
    Clock::Advance(TimeSpan::FromDays(1));
    game->world.Pause(false);
    Until([&] { return peer.RequestsFor("/config").size() > 1; });
    // Measured on the real clock, since the peer answers in real time. Counted from the request,
    // 1.5 seconds cover the delay of one second and leave half a second for a wrongly started
    // picture download.
    const auto answered = std::chrono::steady_clock::now() + std::chrono::milliseconds(1500);
    BubbleAppManager::gameInstance()->DeleteThirdPartyData();
    Until([&] { return std::chrono::steady_clock::now() > answered; });
    EXPECT_THAT(peer.RequestsFor("/app7.png"), IsEmpty()) << "the new app's picture";
}

TEST_F(PromotingGame, TheMapsTrayMakesWayForPopupsAndLevels)
{
    Start("few apps", tallPhone, 2);
    Picture("open");
    TakeEvents();
    Game::ui().ShowNotEnoughCurrencyPopup();
    // After so few frames the tray is still closing, and the dismissal has to turn it round.
    game->Frames(3);
    Game::ui().DismissAllViewsImmediately(); // while it is closing
    game->Frames(30);
    EXPECT_FALSE(MapTray().IsTrayClosed());
    TapOn(MapTray().Object(), "App1");
    EXPECT_THAT(opened.Take(), IsEmpty()) << "the tray has just come under the finger";

    Game::ui().ShowLevelSelectPopupOverMap(1);
    // Hiding a hidden tray must change nothing, nor may it let the results' tray appear instead.
    Game::ui().HideCrossPromoTray(); // a second time
    game->Frames(30);
    EXPECT_FALSE(MapTray().IsTrayVisible());
    EXPECT_FALSE(FindShown(ResultsTray(), "Panel"));
    Game::ui().DismissAllViewsImmediately();
    game->Enter(1);
    EXPECT_FALSE(MapTray().IsTrayVisible());
    game->Win();
    Game::LeaveResults();
    // Drops the events of the level and its results, so that an impression of the map's tray
    // behind the next popup would stand out.
    TakeEvents();
    game->Until([] { return Game::StartPopup(); });
    EXPECT_THAT(TakeEvents(), IsEmpty()) << "the next level's popup comes first";
    Game::ui().DismissAllViewsImmediately();
    EXPECT_FALSE(MapTray().IsTrayClosed());
}

TEST_F(PromotingGame, TheMapsTrayStaysAwayWhileThereIsNothingToPromote)
{
    const auto buttonHeight = [] { return PlaceOf(Game::FooterButton()).y; };
    const auto download = [this] { // as the next day, when the game returns from the background
        Clock::Advance(TimeSpan::FromDays(1));
        game->world.Pause(false);
    };
    Start("emptied", tallPhone, 2);
    const float height = buttonHeight();
    // A new validation id marks the empty list as a change from the one the game already has.
    Serve({}, "v2");
    download();
    Until([] { return !promotions().IsCrossPromoAdReady("tray1"); });
    game->Frames(60);
    Picture("nothing left");
    EXPECT_FALSE(MapTray().IsTrayVisible());
    EXPECT_LT(buttonHeight(), height);
    TakeEvents();
    // Closing a popup normally brings the tray back; with no apps it must stay hidden and log no
    // impression.
    Game::ui().ShowNotEnoughCurrencyPopup();
    game->Frames(30);
    Game::ui().DismissAllViewsImmediately();
    game->Frames(60);
    EXPECT_FALSE(MapTray().IsTrayVisible());
    EXPECT_THAT(TakeEvents(), IsEmpty());

    Serve({App("Tile Garden")}, "v3");
    download();
    Until([] { return MapTray().IsTrayVisible(); });
    game->Frames(60);
    // The button returns to exactly the height it had before the apps went away.
    EXPECT_EQ(buttonHeight(), height);
}

TEST_F(PromotingGame, TheMapsTrayTakesNoTapsWhileItsRowMoves)
{
    // No frames are run in advance, so the loop below sees the row's entrance from its start.
    Start("row moves", tallPhone, 7, 0);
    const SceneObject& tray = MapTray().Object();
    // Gives 0 until App1 is shown, so its first appearance counts as a movement, too.
    const auto placeOfApp = [&] { return FindShown(tray, "App1") ? PlaceOf(ShownPart(tray, "App1")).x : 0; };
    float place = placeOfApp();
    int movingFrames = 0;
    for (int frame = 0; frame < 240; ++frame) {
        game->Frames();
        // Compares the app's place with that of the frame before and stores the new one in the
        // same step. A move from 300 to 280 differs and is counted; a second 280 is skipped.
        if (placeOfApp() == std::exchange(place, placeOfApp()))
            continue;
        ++movingFrames;
        ASSERT_TRUE(FindShown(tray, "TouchShield")) << "frame " << frame;
    }
    // Without this the test would also pass if the row never moved and the shield was never
    // checked.
    EXPECT_GT(movingFrames, 30);
    TapOn(tray, "App1");
    EXPECT_THAT(TakeEvents(), Contains(StartsWith("CP_Tray_Click")));
}

TEST_F(PromotingGame, ATrayLeavesTheLevelInViewAndMayCloseAtATapBesideIt)
{
    Start("tablet map", smallTablet);
    Picture("open");
    Turn();
    game->Do("at the level", [] { Game::map().SetSagaMapToLevel(8); });
    // Level 8 has to stay more than 20 above the footer button's upper edge, even in the low
    // landscape view.
    EXPECT_GT(Game::PlaceOf(8).y, PlaceOf(Game::FooterButton()).Max().y + 20);
    MapTray().closeIfTouchedOutsideTray = true;
    const Vector2 inside = PlaceOf(ShownPart(MapTray().Object(), "Panel")).Center();
    const Vector2 outside{5, 300};
    // A drag that starts in the tray and ends beside it must not close it; the blocked point
    // inside shows that it is still open.
    game->Drag(inside, outside);
    EXPECT_TRUE(Game::ui().IsScreenPointBlockedByUI(inside));
    game->Tap(outside);
    EXPECT_TRUE(MapTray().IsTrayClosed());
}

TEST_F(PromotingGame, TheResultsStandAboveTheirTray)
{
    for (const Screen::Facts& screen : {tallPhone, smallTablet}) {
        Start(screen.width == tallPhone.width ? "results" : "tablet results", screen);
        game->Enter(1);
        TakeEvents();
        game->Win();
        Picture("open", 5);
        // Only the tablet is turned, with the results already open, so they have to arrange
        // themselves anew.
        if (screen.width == smallTablet.width)
            Turn();
        // The lower edge of the results must not reach below the upper edge of the tray.
        EXPECT_GE(PlaceOf(ShownPart(TopView(), "Panel")).y,
                  PlaceOf(ShownPart(ResultsTray(), "Panel")).Max().y);
        TapOn(ResultsTray(), "App2");
        EXPECT_THAT(TakeEvents(), ElementsAre(AllOf(StartsWith("CP_Results_Tray_Impression: Tile"),
                                                    testing::EndsWith("Scroll")),
                                              "CP_Results_Tray_Click: results-tray2, Word Harbour"));
        Game::LeaveResults();
        EXPECT_FALSE(FindShown(ResultsTray(), "Panel"));
    }
}

TEST_F(PromotingGame, MoreShotsAreOfferedBetweenTheCoinsAndTheTray)
{
    Start("more shots", smallTablet);
    game->Enter(1);
    // Turned during the level, so the continue screen opens straight into the low landscape view,
    // where room is scarcest.
    Turn();
    Game::ui().ShowContinueLevelScreen(*Game::session().ActiveBoardModel(), true);
    game->Until([] { return FindShown(ResultsTray(), "Panel"); });
    Picture("open", 2);
    EXPECT_GE(PlaceOf(ShownPart(TopView(), "Panel")).y, PlaceOf(ShownPart(ResultsTray(), "Panel")).Max().y);
    EXPECT_LE(PlaceOf(ShownPart(TopView(), "CloseButton")).Max().y,
              PlaceOf(ShownPart(Game::ui().InventoryHeader()->Object(), "Icon")).y);
}

TEST_F(PromotingGame, EndsWithoutAnErrorWhileItsTrayScrollsIn)
{
    Start("left early", tallPhone);
    game->Enter(1);
    game->Win();
    game->Until([] { return FindShown(ResultsTray(), "Panel"); });
    game->Frames(30);
    // Ends the game while the tray is still moving; the test passes if nothing fails during the
    // shutdown.
    game.reset();
}

TEST_F(PromotingGame, BouncingButtonsTakeNoTaps)
{
    Start("failed", tallPhone);
    game->Enter(1);
    Game::ui().ShowLevelFailedScreen(*Game::session().ActiveBoardModel());
    game->Until([] { return FindShown(ResultsTray(), "Panel"); });
    // The tray has only just appeared and its buttons still bounce, so this tap must open no page.
    TapOn(ResultsTray(), "App1");
    Picture("bouncing", 0.4f);
    EXPECT_THAT(opened.Take(), IsEmpty());
    Screen::Resize(tallPhone.width, tallPhone.height + 10); // ends the bounce
    game->Frames(5);
    TapOn(ResultsTray(), "App1");
    EXPECT_THAT(TakeEvents(), Contains("CP_Tray_Click: results-tray1, Tile Garden"));
}

TEST_F(PromotingGame, AShortPhoneHasNoTrayBelowTheResults)
{
    // At 850 by 500 the height is 1.7 times the width, against 2 times on tallPhone, which leaves
    // no room for the tray.
    Start("short phone", {.width = 500, .height = 850});
    EXPECT_FALSE(Game::ui().resultsScreenCrossPromoTray->IsResultScreenTrayReady());
}

TEST_F(PromotingGame, AnOfferFollowsAWinFromTheSecondDayOn)
{
    for (const Screen::Facts& screen : {tallPhone, smallTablet}) {
        Start(screen.width == tallPhone.width ? "offer" : "tablet offer", screen);
        promotions().Initialize(""); // reads the downloaded offers, as the next start would
        // On the day of the installation no offer may appear, although the list is loaded.
        EXPECT_FALSE(Game::ui().TryToShowEndGamePrompt());
        // Moves the installation back by one day, which makes today the second day.
        KESAppSessionInfo::freshInstallDateTime = KESAppSessionInfo::freshInstallDateTime.AddDays(-1);
        game->Enter(1);
        game->Win();
        TakeEvents();
        game->Until([] { return FindShown(TopView(), "Button2"); });
        Picture("shown", 1);
        TapOn(TopView(), "Button2");
        game->Frames(60);
        EXPECT_THAT(TakeEvents(),
                    testing::IsSupersetOf({"CP_Prompt: Tile Garden", "CP_Prompt_TryNow: Tile Garden"}));
        EXPECT_THAT(opened.Take(), ElementsAre("market://details?id=app0"));
        // Checks that the closed offer no longer keeps taps from the tray: App2 is app1, the
        // second in the list.
        TapOn(ResultsTray(), "App2"); // the dimmer is behind it again
        EXPECT_THAT(opened.Take(), ElementsAre("market://details?id=app1"));
    }
}

} // namespace
} // namespace vorpex
