/*
 * Checks how the width of a playfield is chosen from a table of layouts and then fitted to the
 * screen's shape. Each case sets the screen and the layout before asking.
 */
#include "framework/map/DOVPlayfieldSpacingValues.h"

#include "core/ui/KESUIManager.h"
#include "support/Restored.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(PlayfieldSpacing, FollowsTheLayoutAndTheScreensShape)
{
    using Device = KESLayout::LayoutDevices;
    using Orientation = KESLayout::LayoutOrientations;
    DOVPlayfieldSpacingValues spacing;
    spacing.playfieldHorizontalSize = {{{Device::Tablet, Orientation::Landscape}, 10, 20},
                                       {{Device::Phone}, 7, 9}};
    // The two sizes belong to 4:3 and 16:9. 1280 by 853 is about 1.5, some 0.376 of the way, hence
    // 13.76; wider screens stay at 20. The upright tablet has no entry and takes the phone's.
    const struct {
        int width, height;
        float size;
    } tablets[] = {{1024, 768, 10}, {1280, 853, 13.76f}, {1920, 1080, 20}, {2400, 1080, 20}, {768, 1024, 7}};

    const Restored layout(KESUIManager::currentLayout);
    for (const auto& tablet : tablets) {
        Screen::Set({.width = tablet.width, .height = tablet.height});
        KESUIManager::currentLayout = {Device::Tablet, tablet.width > tablet.height ? Orientation::Landscape
                                                                                    : Orientation::Portrait};
        EXPECT_NEAR(spacing.GetPlayfieldHorizontalSize(), tablet.size, 0.01f) << tablet.width;
    }
    Screen::Set({});
}

} // namespace
} // namespace vorpex
