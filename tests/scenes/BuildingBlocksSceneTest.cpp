/*
 * Instantiates the sheet of sample controls below the canvas of a test scene and, after one step,
 * expects the search for popup faults to come back empty.
 */
#include "support/PopupFaults.h"
#include "support/WatchableScene.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

TEST(BuildingBlocksScene, ShowsAllControlsWithTheirTextsWhole)
{
    WatchableScene scene("building blocks");
    const auto sheet = AssetLibrary::Shared().Load<Template>("Samples/Controls");
    ASSERT_TRUE(sheet);
    const SceneObject& controls = sheet->Instantiate(&scene.canvas->Object());
    scene.Do("They stand side by side", [] {});
    EXPECT_THAT(FindPopupFaults(controls), testing::IsEmpty());
}

} // namespace
} // namespace vorpex
