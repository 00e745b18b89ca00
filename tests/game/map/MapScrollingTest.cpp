/*
 * Checks how the saga map is drawn and how it scrolls. The scenery tests compare pixels of drawn
 * pictures, while the scrolling tests move a simulated finger or jump to a level and then read
 * where level nodes lie on the screen. Screen heights grow upwards, so a finger that moves down
 * brings higher levels into view. Slide ends with a resting finger and Drag with a moving one,
 * which is what separates an exact shift from a fling. LevelsPlaced supplies the range of nodes
 * that the tests hold against the edges of the view.
 */
#include "core/app/KESAppManager.h"
#include "game/map/scroller/BubbleProceduralVerticalScroller.h"
#include "platform/ui/ScreenPoints.h"
#include "support/LoggedEvents.h"
#include "support/MapStage.h"
#include "support/WatchableScene.h"

#include <gmock/gmock.h>

#include <set>

namespace vorpex
{
namespace
{

using Map = MapStage<Stage>;
constexpr Screen::Facts UPRIGHT_TABLET{.width = 1536, .height = 2048, .dotsPerInch = 264, .isTablet = true};

/// The finger rests before it lifts, so the map doesn't coast.
void Slide(Map& game, Vector2 from, float pixelsUp)
{
    const Vector2 to = from + Vector2{0, pixelsUp};
    game.Press(from);
    // Ten even steps make the movement look like a real finger: from height 1500 with -400 it
    // passes 1460, 1420 and so on, down to 1100.
    for (int step = 1; step <= 10; ++step)
        game.Move(Lerp(from, to, static_cast<float>(step) / 10));
    game.Frames();
    game.Release(to);
}

/// The levels whose nodes exist, which must be neighbours.
std::pair<int, int> LevelsPlaced()
{
    std::vector<int> levels;
    for (const auto* node : Map::map().Scroller().Object().GetComponentsInChildren<BubbleSagaMapLevelNode>())
        levels.push_back(node->LevelIndex());
    // Sorting makes the gap check possible. Levels 10 to 14 give 14 - 10 + 1 = 5, which equals
    // their number, while a missing or doubled node breaks the equation. At least one node has to
    // be there, as front and back need an element.
    std::ranges::sort(levels);
    EXPECT_EQ(levels.back() - levels.front() + 1, std::ssize(levels));
    return {levels.front(), levels.back()};
}

TEST(MapScenery, ReachesTheEdgesOfAnyWindow)
{
    MapStage<WatchableScene> game(
        0, "wide map", Screen::Facts{.width = 1500, .height = 500, .dotsPerInch = 194, .isMaximized = true});
    const PixelImage picture = DrawnWorld::Draw("map in a wide window");
    // The outermost columns are the first to run out of scenery when a window is very wide. A
    // single flat colour or a plain gradient of few shades stays below the limit of 40 colours.
    for (const int column : {0, picture.width - 1}) {
        std::set<std::tuple<int, int, int>> colors;
        for (int row = 0; row < picture.height; ++row) {
            const Color32 pixel = picture.At(column, row);
            colors.emplace(pixel.r, pixel.g, pixel.b);
        }
        EXPECT_GT(colors.size(), 40u) << "the ground behind the hills has one colour";
    }
}

TEST(MapScenery, LooksTheSameInANarrowerWindow)
{
    // Both pictures have the same height, so their rows correspond and only the width differs.
    const auto picture = [](int width) {
        MapStage<WatchableScene> game(
            0, "map", Screen::Facts{.width = width, .height = 384, .dotsPerInch = 65, .isTablet = true});
        return DrawnWorld::Draw(Format("map {0} wide", width));
    };
    const PixelImage wide = picture(900);
    const PixelImage tablet = picture(512);
    int different = 0;
    for (int row = 0; row < tablet.height; ++row) {
        for (const int column : {2, tablet.width - 3}) {
            const Color32 one = tablet.At(column, row);
            // The narrow picture is laid over the middle of the wide one. With widths 900 and 512
            // the offset is 194, so column 2 is compared with 196 and column 509 with 703.
            const Color32 other = wide.At(column + (wide.width - tablet.width) / 2, row);
            // A pixel counts as different when its three channels are off by more than 20 in sum,
            // which forgives slight blending. Of the 768 pixels compared, at most 4 may differ.
            different +=
                std::abs(one.r - other.r) + std::abs(one.g - other.g) + std::abs(one.b - other.b) > 20;
        }
    }
    EXPECT_LT(different, 5) << "a hill ends within the window";
}

TEST(MapScrolling, AFingerHoldsTheTopFrameRateAndAMapLeftAloneDoesNot)
{
    Map game(39);
    const KESFrameRateLimiter& limiter = KESAppManager::instance->frameRateLimiter();
    game.Press({20, 1000});
    // The finger is held still for 120 frames of 0.1 seconds, so it is the touch and not a
    // movement that has to keep the rate up. After the release 2 seconds must be enough for it to
    // drop.
    game.Frames(120, 0.1f);
    EXPECT_TRUE(limiter.IsAtTopRate());
    game.Release({20, 1000});
    game.Frames(20, 0.1f);
    EXPECT_FALSE(limiter.IsAtTopRate());
}

TEST(MapScrolling, JumpsToALevelAtTheLayoutsHeightWithTheViewFilled)
{
    Map game(0, Screen::Facts{.width = 1080, .height = 2520, .insetTop = 90, .insetBottom = 60});
    // The list has neighbours such as 4 and 5 or 14 and 15, then a very long jump and one back to
    // the start, so nodes have to be replaced in both directions.
    for (const int level : {0, 4, 5, 14, 15, 19, 20, 24, 4999, 3}) {
        SCOPED_TRACE(level);
        Map::map().SetSagaMapToLevel(level);
        // The level lies at 35 percent of the screen's height above the lower inset: 882 + 60 =
        // 942.
        EXPECT_NEAR(Map::PlaceOf(level).y, 2520 * 0.35f + 60, 1);
        const auto [lowest, highest] = LevelsPlaced();
        // The nodes must reach beyond both edges, or the player would see where they stop. Only
        // level 0 may lie within the view as the lowest, since nothing comes before it.
        EXPECT_GT(Map::PlaceOf(highest).y, 2520);
        EXPECT_TRUE(lowest == 0 || Map::PlaceOf(lowest).y < 0);
    }
}

TEST(MapScrolling, FollowsTheFingerAndCoastsOnlyAfterAFling)
{
    Map game(40);
    const float start = Map::PlaceOf(40).y;
    Slide(game, {100, 1500}, -400);
    game.Frames(10);
    EXPECT_NEAR(Map::PlaceOf(40).y, start - 400, 1);

    // This finger lifts while it is moving, so the map has to travel at least 200 pixels further
    // on its own, and come to rest before the wait runs out.
    game.Drag({100, 800}, {100, 1000});
    const float released = Map::PlaceOf(40).y;
    game.Until([] { return !Map::map().Scroller().IsMoving(); }, 2);
    EXPECT_GT(Map::PlaceOf(40).y, released + 200);

    // A second fling, so that the map is still coasting when the other screen takes its place.
    game.Drag({100, 1000}, {100, 800});
    Map::screens().ShowGameplayScreenImmediately();
    game.Frames();
    EXPECT_FALSE(Map::map().Scroller().IsMoving()) << "a hidden map stands still";
}

TEST(MapScrolling, EndsAtTheFirstLevelButNeverAtTheTop)
{
    Map game(0);
    // Inactive nodes are counted too. Otherwise nodes that wait in the pool would be missed and
    // the comparison at the end would say nothing about new ones.
    const auto instances = [] {
        return Map::map()
            .Object()
            .GetComponentsInChildren<BubbleSagaMapLevelNode>(SceneObject::Inactive::Include)
            .size();
    };
    const std::size_t nodesAtStart = instances();
    const auto fling = [&game](float from, float to) {
        game.Drag({100, from}, {100, to});
        // The edges are checked in each frame of the coasting, since a gap could show for a moment
        // only. A failed assertion leaves just this lambda, not the test.
        while (Map::map().Scroller().IsMoving()) {
            game.Frames();
            const auto [lowest, highest] = LevelsPlaced();
            ASSERT_GT(Map::PlaceOf(highest).y, 2100);
            ASSERT_TRUE(lowest == 0 || Map::PlaceOf(lowest).y < 0);
        }
    };
    for (int i = 0; i < 3; ++i)
        fling(1700, 500);
    EXPECT_GT(LevelsPlaced().first, 100);
    // One fling more than on the way out, so that the map surely runs against its end.
    for (int i = 0; i < 4; ++i)
        fling(500, 1700);
    const float atTheEnd = Map::PlaceOf(0).y;
    // At the end the first level must stay well clear of the footer button, by over 200 pixels,
    // and still lie in the lower part of the screen.
    EXPECT_GT(atTheEnd,
              ScreenRectOf(*Map::FooterButton().GetRectTransform(), *Map::ui().GetUiCamera()).Max().y + 200);
    EXPECT_LT(atTheEnd, 1080);
    // Pulling on past the end may not shift the resting place once the finger is gone.
    Slide(game, {100, 500}, 300);
    EXPECT_NEAR(Map::PlaceOf(0).y, atTheEnd, 0.1f);
    EXPECT_EQ(instances(), nodesAtStart) << "stretches come from the pool";
}

TEST(MapScrolling, ADragThatBeginsOnANodeScrollsAndOpensNothing)
{
    Map game(12);
    for (const int level : {12, 13}) { // open, locked
        // The place is read before the slide, because the node moves along with the finger.
        const Vector2 start = Map::PlaceOf(level);
        Slide(game, start, 120);
        EXPECT_NEAR(Map::PlaceOf(level).y, start.y + 120, 1);
        EXPECT_FALSE(Map::ui().IsViewDisplayed());
    }
    // In contrast to the 120 pixels above, 18 are still within what counts as a tap, so the
    // level's popup opens.
    Slide(game, Map::PlaceOf(12), 18);
    EXPECT_TRUE(Map::StartPopup()) << "a finger that slips a little still taps";
}

TEST(MapScrolling, KeepsItsPlaceWhenTheScreenTurns)
{
    Map game(40, UPRIGHT_TABLET);
    Slide(game, {100, 1500}, -700);
    // The position in the scene is compared, as pixel positions mean something else once the
    // screen has new dimensions.
    const Vector3 before = Map::Node(44).GetTransform().Position();
    Screen::Set({.width = 2048, .height = 1536, .dotsPerInch = 264, .isTablet = true});
    game.Frames(3);
    EXPECT_NEAR(Map::Node(44).GetTransform().Position().y, before.y, 0.001f);

    const float sideways = Map::PlaceOf(44).y;
    // The finger starts at 2000, beyond the 1536 pixels of the upright screen, so a touch area
    // that kept its old width would miss it.
    Slide(game, {2000, 900}, -200);
    EXPECT_NEAR(Map::PlaceOf(44).y, sideways - 200, 1) << "the wider screen scrolls, too";
}

TEST(MapScrolling, IsReportedForEveryTenLevelsInOneDirection)
{
    Map game(42);
    LoggedEvents events;
    // Slides until the scroller's index changes, which makes one stretch. A direction of 1 pulls
    // the finger 300 pixels down and so leads to higher levels, -1 leads back.
    const auto scrollByStretch = [&game](float direction) {
        const int stretch = Map::map().GetCurrentScrollerIndex();
        while (Map::map().GetCurrentScrollerIndex() == stretch)
            Slide(game, {100, 1000}, direction * -300);
    };
    // One stretch ahead and one back cancel out, and the jump to level 202 isn't scrolling. The
    // single stretch after it isn't enough for a report either.
    scrollByStretch(1);
    scrollByStretch(-1);
    Map::map().SetSagaMapToLevel(202);
    scrollByStretch(1);
    EXPECT_THAT(events.Names(), testing::IsEmpty());
    // With the stretch before the loop this makes three ahead and three back. A report for two
    // stretches in a row gives one event each way, and the odd third stretch adds none.
    for (const float direction : {1.0f, 1.0f, -1.0f, -1.0f, -1.0f})
        scrollByStretch(direction);
    EXPECT_THAT(events.Names(), testing::ElementsAre("map_scrolled_ahead", "map_scrolled_back"));
}

} // namespace
} // namespace vorpex
