/*
 * Lays out the bubble playfield for many screen shapes and checks how the header, the board and
 * the shooter share the height. OnScreen turns a pixel size into the measures that a positioner
 * takes; a test may then add safe areas, a banner or another canvas height. The device test loads
 * the designers' parameters through LaidOut and holds each result against ExpectGoodLayout. The
 * other two use RoundNumbers, so that their expected values don't move when the designers change
 * an asset. LayoutPlayfield has to run before anything is read from a positioner, and again after
 * the measures change.
 */
#include "game/screens/BubbleScreenPositioner.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

// The canvas is scaled so that the shorter side of the screen is 2048 units long. A phone of 1080
// x 1920 gets a canvas about 3641 high, and a tablet of 2048 x 1536 held sideways gets 2048. Safe
// areas and the banner aren't named here and keep their defaults; callers set them afterwards.
BubbleScreenMeasures OnScreen(float width, float height)
{
    return {.screen = {width, height},
            .canvasHeight = 2048 * height / std::min(width, height),
            .boardColumns = 11,
            .shooterToBottomRowDist = 6};
}

// The type of positioner can't be deduced from the arguments, so callers with a landscape screen
// must name it.
template <class Positioner = BubbleScreenPositionerPortrait>
Positioner LaidOut(const char* parameters, const BubbleScreenMeasures& measures)
{
    Positioner positioner(AssetLibrary::Shared().Load<BubbleScreenLayoutParameters>(parameters));
    positioner.LayoutPlayfield(measures);
    return positioner;
}

/// What must hold on every screen, whatever the designers' numbers are.
void ExpectGoodLayout(const BubbleScreenPositionerBase& layout, const BubbleScreenMeasures& measures)
{
    const BubbleScreenLayoutValues& values = layout.LayoutValues();
    // The camera's height spans the whole canvas, so this is the number of canvas units to one
    // unit of the board, which is as wide as one bubble. With a canvas of 4096 and a camera 22
    // high, a bubble is about 186 units wide.
    const float unitsPerBubble = measures.canvasHeight / layout.CameraRect().height;
    EXPECT_GE(layout.CameraRect().width, layout.GameBoardRect().width * 0.999f)
        << "the whole board is in sight";
    // The bands are in canvas units but the board is in its own, so its height must be converted
    // before the three can be added. One unit of difference is allowed for rounding.
    EXPECT_NEAR(values.headerHeight + unitsPerBubble * layout.GameBoardRect().height + values.shooterHeight,
                measures.canvasHeight, 1)
        << "header, board and shooter share the screen without gap or overlap";
    // The header's height includes the safe area, which can't hold words. Below a notch of 150
    // units, the header must therefore be at least 450 high. The shooter's band is treated
    // likewise at the bottom.
    EXPECT_GE(values.headerHeight - measures.safeAreaTop, 300) << "the header's words stay readable";
    EXPECT_GE(values.shooterHeight - measures.safeAreaBottom, 2.35f * unitsPerBubble)
        << "the shooter fits below";
    // On glass, a bubble narrower than this is hard to tell from its neighbours.
    EXPECT_GE(unitsPerBubble, 95);
}

TEST(ScreenLayout, FitsEveryDevice)
{
    constexpr const char* PHONE = "game/screens/PhonePortrait";
    constexpr const char* UPRIGHT = "game/screens/TabletPortrait";
    constexpr const char* SIDEWAYS = "game/screens/TabletLandscape";
    const struct {
        const char* device;
        const char* parameters;
        float width, height;
        // Space at the top and at the bottom that the layout must keep free of content, passed on
        // as the safe areas.
        float notch, bar; // canvas units
    } examples[] = {
        {"old phone, 16:9", PHONE, 1080, 1920, 0, 0},
        {"phone, 18:9", PHONE, 1080, 2160, 0, 0},
        {"phone, 20:9", PHONE, 1080, 2400, 0, 0},
        {"phone, 20:9 with notch and bar", PHONE, 1080, 2400, 150, 90},
        {"phone, 21:9", PHONE, 1080, 2520, 130, 90},
        {"upright tablet, 4:3", UPRIGHT, 1536, 2048, 0, 0},
        {"upright tablet, 16:10 with bars", UPRIGHT, 1200, 1920, 45, 80},
        {"tablet held sideways, 4:3", SIDEWAYS, 2048, 1536, 0, 0},
        {"tablet held sideways, 16:10 with bars", SIDEWAYS, 1920, 1200, 45, 80},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.device);
        BubbleScreenMeasures measures = OnScreen(example.width, example.height);
        measures.safeAreaTop = example.notch;
        measures.safeAreaBottom = example.bar;
        // The positioner is a template argument and must be known when compiling, hence two calls
        // instead of a variable. The screen's shape has to agree with the parameters named in the
        // row.
        if (example.width < example.height)
            ExpectGoodLayout(LaidOut(example.parameters, measures), measures);
        else
            ExpectGoodLayout(LaidOut<BubbleScreenPositionerLandscape>(example.parameters, measures),
                             measures);
    }
}

std::shared_ptr<BubbleScreenLayoutParameters> RoundNumbers()
{
    // A single pair leaves nothing to interpolate between, so the value holds for whatever aspect
    // ratio a test uses.
    const auto always = [](float value) { return KESAspectRatioLerpedValue({{1, value}}); };
    auto parameters = std::make_shared<BubbleScreenLayoutParametersPortrait>();
    parameters->minHeaderHeight = always(400);
    parameters->minFooterHeight = always(300);
    parameters->minShooterOffset = always(100);
    parameters->maxShooterHeight = always(1000);
    return parameters;
}

TEST(ScreenLayout, GivesSpareHeightToTheShooterUpToItsMaximumAndThenToTheHeader)
{
    // A tall phone: the board's width decides how large a bubble is.
    BubbleScreenMeasures measures = OnScreen(1080, 2700);
    BubbleScreenPositionerPortrait layout(RoundNumbers());
    layout.LayoutPlayfield(measures);
    // The canvas is 5120 high here. Eleven columns fill the width exactly, the shooter stops at
    // its maximum of 1000, and what the board leaves over goes to the header, far above its
    // minimum of 400.
    EXPECT_FLOAT_EQ(layout.CameraRect().width, 11);
    EXPECT_FLOAT_EQ(layout.LayoutValues().shooterHeight, 1000);
    EXPECT_GT(layout.LayoutValues().headerHeight, 1500);

    // A wide one: the bands stay as small as they may be, and a banner takes its height from the board.
    measures = OnScreen(1080, 1500);
    layout.LayoutPlayfield(measures);
    // A camera wider than the board means that the height now limits the size of the bubbles, with
    // room left at both sides.
    EXPECT_GT(layout.CameraRect().width, 11);
    EXPECT_NEAR(layout.LayoutValues().headerHeight, 400, 0.1f);
    const float cameraHeight = layout.CameraRect().height;
    measures.bannerHeight = 200;
    layout.LayoutPlayfield(measures);
    // The header keeps its 400 units, so the 200 of the banner can only come from the board. The
    // same rows on fewer units need a camera that sees more height, which makes the bubbles
    // smaller.
    EXPECT_GT(layout.CameraRect().height, cameraHeight);
    EXPECT_NEAR(layout.LayoutValues().headerHeight, 400, 0.1f);
}

TEST(ScreenLayout, KeepsTheBoardInSightInWindowsThatAreTooSmallForTheBands)
{
    BubbleScreenMeasures measures = OnScreen(400, 100);
    // OnScreen gives 2048 here, enough for both bands. With 500, the minimum header of 400 and
    // footer of 300 are already 200 units too high together, so no height would be left for the
    // board if they were both kept.
    measures.canvasHeight = 500;
    BubbleScreenPositionerPortrait layout(RoundNumbers());
    layout.LayoutPlayfield(measures);
    EXPECT_GT(layout.CameraRect().height, layout.GameBoardRect().height);
    // The board must still take more than a fifth of the height. Without this limit, a camera that
    // shrinks the board to a speck would pass too.
    EXPECT_LT(layout.CameraRect().height, 5 * layout.GameBoardRect().height);
}

} // namespace
} // namespace vorpex
