/*
 * Wins deals in the sample to reach the results screen, then checks its records, counting numbers,
 * buttons and the tray of promoted apps beside it. WinUntilResults is the usual way in; the
 * counting and button tests open the screen directly to control its contents and callbacks.
 * ResultsWithTray adds a served app list and a tray that is ready before any deal is won. Timing
 * matters throughout, because numbers count up, views slide and the tray follows the screen, so
 * values are read only after a chosen time has passed.
 */
#include "core/app/KESAppManager.h"
#include "core/tween/ValueTweeners.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "framework/promotion/views/DOVCrossPromoResultScreenTray.h"
#include "framework/ui/results/DOVResultsController.h"
#include "platform/base/Numbers.h"
#include "platform/ui/ScreenPoints.h"
#include "samples/SampleStage.h"
#include "samples/TimesSounding.h"
#include "samples/features/SampleStatistics.h"
#include "services/web/KESNetworkingManager.h"
#include "support/AdParams.h"
#include "support/MadeUpApps.h"
#include "support/PopupFaults.h"
#include "support/PopupWalk.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// Each move adds 100 to the score, so the number of moves decides the result: 3 moves give 300.
// With 0 moves the deal is simply won.
DOVResultsController& WinUntilResults(SampleStage& game, int moves)
{
    for (int move = 0; move < moves; ++move)
        game.deal().Score();
    game.deal().Win();
    game.SkipUntil([&] { return game.ui().IsShowingUI<DOVResultsController>(); });
    return game.UntilShown<DOVResultsController>();
}

const PopupOpener
    resultsOpener({.name = "SampleResults",
                   .listedAs = "resultsScreenPath",
                   .open = [](WatchableScene& game) { WinUntilResults(static_cast<SampleStage&>(game), 3); },
                   .settleSeconds = 2,
                   .keepsMoving = true});
const PopupOpener recordOpener({.name = "SampleResultsOfRecord",
                                .open =
                                    [](WatchableScene& game) {
                                        // The earlier best has to be stored before the win, or
                                        // there would be nothing to beat. 120 moves score 12000,
                                        // well above 90.
                                        KESStatistics& records = SampleStatistics::Get().records;
                                        records.UpdateMinMaxRecord(90, {"BestScore", "BestTime"});
                                        WinUntilResults(static_cast<SampleStage&>(game), 120);
                                    },
                                .settleSeconds = 2,
                                .keepsMoving = true});

// The function also formats the values on the way to the target, and rounding keeps those whole:
// 749.6 is shown as 750.
DOVResultsTweenedValue CountedTo(float target)
{
    return {target, [](float value) { return std::to_string(RoundToInt(value)); }};
}

TEST(SampleResults, ShowTheBestOfEarlierRunsAndAStarOnlyForThisRecord)
{
    SampleStage game("results");
    // Leaves a best score of 200 from an earlier run. After the restart 300 beats it and earns the
    // star; the next win with 100 still shows 300 as the best, without a star.
    WinUntilResults(game, 2);
    game.Restart();
    for (const auto& [moves, isRecord] : {std::pair(3, true), {1, false}}) {
        const SceneObject& row = ShownPart(WinUntilResults(game, moves).Object(), "Row1");
        game.Pass(2.5f);
        EXPECT_EQ(ShownText(row, "Left"), std::to_string(moves * 100));
        EXPECT_EQ(ShownText(row, "Right"), "300");
        EXPECT_EQ(game.ShowsText("That's your best score yet!"), isRecord);
        const SceneObject* star = FindShown(row, "Star");
        ASSERT_EQ(star != nullptr, isRecord);
        EXPECT_TRUE(!star || star->GetTransform().LocalRotation() != 0);
        game.UntilNextDeal();
        game.Pass(3);
        EXPECT_FALSE(KESAppManager::instance->frameRateLimiter().ShouldBeBlocked());
    }
}

TEST(SampleResults, ComeAgainForAWinWhileTheyAreLeaving)
{
    SampleStage game("results twice");
    DOVResultsController& screen = WinUntilResults(game, 1);
    // Keeps the screen leaving for the rest of the test. The loop below runs for at most 100 steps
    // of 0.2, about 20 seconds, so the screen can only be displayed again by being called back,
    // not by having finished its exit first.
    game.ui().DismissView(screen, {.tweener = KESGenericTweener::CreateDelay(600)}); // very slowly
    game.deal().Deal();
    game.deal().Win();
    for (int step = 0; step < 100 && !game.ui().IsViewDisplayed(screen); ++step) {
        // Another view on top would hold up the results, so it is closed with the back button.
        if (KESIPresentableUIView* other = game.ui().GetTopDisplayedView()) // the goals, or a new level
            other->HandleBackButtonPressed();
        game.deal().SkipEnding();
        game.Frames(1, 0.2f);
    }
    EXPECT_TRUE(game.ui().IsViewDisplayed(screen));
}

TEST(SampleResults, NumbersCountWithOneSoundThatEndsAndThenBounce)
{
    SampleStage game("results counting");
    const DOVAudioHooks& sounds = DOVAudioManager::Sounds();
    DOVResultsController& screen = *game.ui().ResultsScreen();
    screen.InsertTableEntries(
        {"Now", "Best", {{"Score", CountedTo(1000), CountedTo(40), false}, {"Time", "1:05", "0:59", false}}});
    game.ui().ShowResultsScreen();
    const SceneObject& first = ShownPart(screen.Object(), "Row1");
    const Transform& number = ShownPart(first, "Left").GetTransform();
    EXPECT_EQ(ShownText(ShownPart(screen.Object(), "Row2"), "Left"), "1:05");
    EXPECT_FALSE(FindShown(screen.Object(), "Row3"));

    // Counting starts after a short delay, so neither the number nor the sound has moved yet.
    game.Pass(0.45f);
    EXPECT_EQ(ShownText(first, "Left"), "0");
    EXPECT_EQ(TimesSounding(sounds.resultsScoreCountUp), 0);
    // 1.05 seconds after showing, the count is under way. The tolerance of 70 allows for frame
    // steps.
    game.Pass(0.6f);
    EXPECT_NEAR(std::stoi(ShownText(first, "Left")), 750, 70);
    EXPECT_GT(TimesSounding(sounds.resultsScoreCountUp), 0);
    game.Pass(0.65f);
    EXPECT_EQ(ShownText(first, "Left"), "1000");
    // Two numbers count in this row, to 1000 and to 40, but they share one closing sound.
    EXPECT_EQ(TimesSounding(sounds.resultsScoreCountUpDone), 1);
    EXPECT_GT(number.LocalScale().x, 1.2f);

    // New numbers in the middle of the bounce.
    screen.InsertTableEntries({"Now", "Best", {{"Score", CountedTo(7), DOVIResultsValue(), false}}});
    // The empty second value leaves the 40 in place. The interrupted bounce must still end at a
    // scale of exactly 1, or the number would stay enlarged, and the counting sound must not go
    // on.
    game.Pass(3);
    EXPECT_EQ(ShownText(first, "Left") + " " + ShownText(first, "Right"), "7 40");
    EXPECT_EQ(number.LocalScale().x, 1);
    EXPECT_EQ(TimesSounding(sounds.resultsScoreCountUp), 0);
}

TEST(SampleResults, EachButtonHasItsActionAndTheBackKeyIsTheFirst)
{
    SampleStage game("results buttons");
    std::string pressed;
    DOVResultsController& screen = *game.ui().ShowResultsScreen([&] { pressed += "shown "; });
    screen.SetupButtonOne("Menu", [&] { pressed += "1"; });
    screen.SetupButtonTwo("On", [&] { pressed += "2"; });
    game.UntilViewsRest();
    game.TapOnText("On");
    game.TapOnText("Menu");
    game.Key("Escape");
    game.Tap(Vector2{5, 5});
    game.ui().DismissResultsScreen([&] { pressed += " gone"; });
    game.UntilViewsRest();
    // Reads in order of events: 2 for On, 1 for Menu, 1 again for the back key, and nothing for
    // the tap in the corner.
    EXPECT_EQ(pressed, "shown 211 gone");
}

/// The sample with promoted apps, which it doesn't have by itself.
struct ResultsWithTray : MadeUpApps {
    // The order counts: apps are served and the tray is set up before the manager is initialized,
    // and the manager's settings are in place by then too.
    ResultsWithTray(const std::string& name, const Screen::Facts& screen, bool usesAlternates = false)
        : game("results " + name, screen)
    {
        Serve({App("Tile Garden"), App("Word Harbour"), App("Sudoku"), App("Gem Trail")});
        if (!KESNetworkingManager::instance)
            SceneObject::Create("Web").AddComponent<KESNetworkingManager>();
        AssetLibrary& assets = AssetLibrary::Shared();
        auto& promotions = *assets.Load<Template>("promotion/Manager")->Instantiate<DOVCrossPromoManager>();
        promotions.resultsScreenTrayMinAspectRatioPhone = 1;
        promotions.useAlternateResultScreenUIForCrossPromoTray = usesAlternates;
        tray = assets.Load<Template>("promotion/ResultsTrayHolder")
                   ->Instantiate<DOVCrossPromoResultScreenTray>(&game.Interface());
        game.ui().resultsScreenCrossPromoTray = tray;
        tray->SetupCrossPromoResultsTray();
        promotions.Initialize("player");
        // The answers come over a web connection, so frames have to run while waiting or the tray
        // would never get to handle them.
        WebPeer::WaitUntil([&] { return tray->IsResultScreenTrayReady(); }, [this] { game.Frames(); });
    }
    bool IsTrayOpen() const { return FindShown(tray->Object(), "Panel") != nullptr; }

    SampleStage game;
    // Takes effect before the constructor's body runs, so the manager finds these parameters when
    // it starts. The peer belongs to the base class and therefore already exists.
    GivenAdParams adParams{{{"CpxEndpointUrl", peer.Url("/config")}, {"CpxTrayResults", true}}};
    Ref<DOVCrossPromoResultScreenTray> tray;
};

TEST(SampleResults, MakeRoomForPromotedAppsWhereTheScreenIsHighEnough)
{
    // The two phones differ by only 20 in height, which pins the limit between ratios of 1.7 and
    // 1.75.
    const struct {
        const char* name;
        Screen::Facts screen;
        bool hasTray;
    } examples[] = {
        {"short phone", {.width = 400, .height = 680}, false},
        {"tall phone", {.width = 400, .height = 700}, true},
        {"tablet", SampleStage::TABLET, true},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.name);
        ResultsWithTray sample(example.name, example.screen);
        DOVResultsController& screen = WinUntilResults(sample.game, 1);
        sample.game.Do("tray", [] {});
        // Attached doesn't mean open: the short phone has the tray attached as well, but its panel
        // stays hidden.
        EXPECT_TRUE(sample.tray->trayIsAttached());
        ASSERT_EQ(sample.IsTrayOpen(), example.hasTray);
        // The contents move up by half the tray's height to make room, and stay at 0 without a
        // tray.
        EXPECT_EQ(screen.DisplayedLayout().contentsContainer->AnchoredPosition().y,
                  example.hasTray ? sample.tray->GetResultsTrayHeight(true) / 2 : 0);
        EXPECT_THAT(FindPopupFaults(screen.Object()), testing::IsEmpty());
        if (example.hasTray) {
            const auto placeOf = [](const SceneObject& root) {
                return WorldRectOf(*ShownPart(root, "Panel").GetRectTransform());
            };
            EXPECT_FALSE(placeOf(screen.Object()).Overlaps(placeOf(sample.tray->Object())));
        }
        sample.game.UntilNextDeal();
        EXPECT_FALSE(sample.IsTrayOpen());
    }
}

TEST(SampleResults, APhoneOnItsSideHasTheTrayOnlyWithAlternateLayouts)
{
    for (const bool usesAlternates : {false, true}) {
        ResultsWithTray sample("alternates", SampleStage::PHONE, usesAlternates);
        // Adds a second landscape layout, Low, and names it as the alternate for use with the
        // tray. It is present in both rounds, so only the manager's setting decides whether it is
        // used.
        SceneObject& object = sample.game.Make(R"({ "template": "ui/victory/Results",
            "DOVResultsController": { "alternatePrefabsForCrossPromoTraySupport": ["Low"] },
            "children": [{ "template": "ui/victory/ResultsLayout", "name": "Low",
                "DOVResultsElements": { "layoutType": { "orientation": "Landscape" }, "leaderboardContainer": "Ranks" },
                "changes": { "Panel": { "children": [{ "name": "Ranks" }] } } }] })");
        object.SetParent(&sample.game.Interface(), SceneObject::Pose::KeepLocal);
        auto& screen = *object.GetComponent<DOVResultsController>();
        screen.Init(KESUIManager::currentLayout, sample.game.ui().supportedLayouts);
        sample.game.ui().ShowView(screen);
        sample.game.UntilViewsRest();
        EXPECT_TRUE(sample.IsTrayOpen());

        // Swapping the sides turns the phone. The displayed layout is fetched afterwards because
        // the turn replaces it.
        Screen::Resize(Screen::Height(), Screen::Width());
        sample.game.Pass(0.3f);
        const DOVResultsElements& layout = screen.DisplayedLayout();
        EXPECT_EQ(layout.Object().Name(), usesAlternates ? "Low" : "Sideways");
        EXPECT_EQ(sample.IsTrayOpen(), usesAlternates);
        // The JSON gives a leaderboard container to Low alone, so its parent is looked at only
        // when that layout is in use.
        EXPECT_TRUE(!usesAlternates ||
                    layout.leaderboardContainer->Parent() == &layout.contentsContainer->Object());
    }
}

} // namespace
} // namespace vorpex
