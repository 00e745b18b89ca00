/*
 * Looks at the saga map in three situations: travelling along it, coming back to it after a win,
 * and showing it on a tablet that turns. MapStage provides the map and its nodes, and the checks
 * ask which parts of a node show, how many batches a frame takes and how wide the view is.
 */
#include "platform/draw/Renderer.h"
#include "support/MapStage.h"
#include "support/WatchableScene.h"

namespace vorpex
{
namespace
{

using Country = MapStage<WatchableScene>;

TEST(MapScene, LeadsThroughAllLandscapes)
{
    Country scene(0, "map", Screen::Facts{.width = 720, .height = 1440, .insetTop = 40});
    // The stops are 0, 19, 38 and so on up to 152, since 171 is past the limit. The check after
    // the loop therefore asks node 152.
    for (int level = 0; level <= 160; level += 19) {
        scene.Do(
            Format("At level {0}", level + 1),
            [level] {
                // The stage already starts at level 0, so only later stops need restoring.
                if (level > 0)
                    Country::Restore(level);
                Country::map().SetSagaMapToLevel(level);
            },
            0.05f);
        // Scenery that spills over onto a second page makes hundreds, at 64 KB each in the software driver.
        EXPECT_LT(RenderDevice::FrameStatistics().batches, 70);
    }
    EXPECT_TRUE(FindShown(Country::Node(152).Object(), "Current"));
}

TEST(MapScene, ShowsAWinOnTheWayToAPrizeBox)
{
    Country scene(8, "won level", Screen::Facts{.width = 540, .height = 1080});
    scene.Enter(8);
    scene.Win();
    Country::LeaveResults();
    scene.Do("A star flies", [] {}, 0.55f);
    scene.WaitUntil("The path fills", [] { return FindShown(Country::map().Object(), "Trail"); });
    EXPECT_TRUE(FindShown(Country::Node(10).Object(), "PrizeBox"));
}

TEST(MapScene, FillsATabletBothWays)
{
    Country scene(26, "map on a tablet",
                  Screen::Facts{.width = 900, .height = 1200, .dotsPerInch = 150, .isTablet = true});
    scene.Do("Upright", [] {}, 0.05f);
    scene.Do(
        "Sideways", [] { Screen::Set({.width = 1600, .height = 900, .dotsPerInch = 150, .isTablet = true}); },
        0.05f);
    const Rect view = Country::screens().SagaMapCamera().VisibleWorld();
    const Rect scenery = Country::map().Object().GetComponentInChildren<Renderer>()->WorldBounds();
    // A view wider than the scenery would show what lies beyond its edges.
    EXPECT_LT(view.width, scenery.width);
}

} // namespace
} // namespace vorpex
