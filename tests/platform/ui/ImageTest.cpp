// Looks at what interface graphics draw.
#include "platform/ui/Image.h"

#include "platform/draw/ParticleSystem.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/RectMask.h"
#include "support/DrawnWorld.h"
#include "support/Stage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

constexpr Color32 RED{255, 0, 0, 255};
constexpr Color32 BLACK{0, 0, 0, 255};

// The stage is made before the constructor's body opens the device. Tests place things in units,
// 2048 across the 200 pixels, and read the result in pixels.
struct Images : testing::Test {
    Images() : stage({.width = 200, .height = 200}) { DrawnWorld::OpenDevice(); }
    /// 100 x 100 pixels in the middle of the screen.
    Image& AddImage(Color color)
    {
        // 512 units are 50 pixels, so the image reaches from 50 to 150 both ways.
        SceneObject& object = stage.AddBox("Image", {512, 512, 1024, 1024});
        auto& image = object.AddComponent<Image>();
        image.color = color;
        return image;
    }
    void Draw()
    {
        // Frames run first, so changes made by the test have reached the canvas when the picture
        // is taken.
        stage.Frames();
        picture = DrawnWorld::Draw();
    }
    /// Counted from the lower left.
    Color32 At(int x, int y) const { return picture.At(x, 199 - y); }

    Stage stage;
    PixelImage picture;
};

TEST_F(Images, FillsShowTheirPartOnly)
{
    const struct {
        const char* why;
        Image::FillMethod method;
        float amount;
        bool isReversed;
        const char* quarters; // upper left, upper right, lower left, lower right
    } examples[] = {
        {"whole", Image::FillMethod::Radial, 1, false, "####"},
        {"nothing", Image::FillMethod::Radial, 0, false, "...."},
        {"clockwise from the top", Image::FillMethod::Radial, 0.25f, false, ".#.."},
        {"three quarters", Image::FillMethod::Radial, 0.75f, false, ".###"},
        {"counter-clockwise", Image::FillMethod::Radial, 0.25f, true, "#..."},
        {"from the left", Image::FillMethod::Horizontal, 0.5f, false, "#.#."},
        {"from the right", Image::FillMethod::Horizontal, 0.5f, true, ".#.#"},
        {"from the bottom", Image::FillMethod::Vertical, 0.5f, false, "..##"},
        {"from the top", Image::FillMethod::Vertical, 0.5f, true, "##.."},
    };
    Image& image = AddImage({1, 0, 0, 1});
    image.SetSprite(Sprite::FromTexture(Texture::White()));
    image.type = Image::Type::Filled;
    // One image goes through all the examples, so each sets all three fill values anew.
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        image.fillMethod = example.method;
        image.fillAmount = example.amount;
        image.fillReversed = example.isReversed;
        Draw();
        std::string quarters;
        // Four points, each 30 pixels from the middle at 100, 100 in both directions, in the order
        // of the expected string. A quarter clockwise from the top covers the upper right one
        // alone: ".#..".
        for (const auto& [x, y] : {std::pair{70, 130}, {130, 130}, {70, 70}, {130, 70}})
            quarters += At(x, y) == RED ? '#' : '.';
        EXPECT_EQ(quarters, example.quarters);
    }
}

TEST_F(Images, GroupsFadeWhatStandsBelowThem)
{
    Image& image = AddImage({1, 0, 0, 1});
    // Covers the lower left quarter of the image, pixels 50 to 100. So 60, 60 shows the child over
    // its parent, and 130, 130 the parent alone.
    SceneObject& child = stage.AddBox("Child", {0, 0, 512, 512}, &image.Object());
    child.AddComponent<Image>().color = {0, 1, 0, 1};
    auto& group = image.Object().AddComponent<CanvasGroup>();
    group.alpha = 0.5f;
    Draw();
    // Half of 255 over black is 128.
    EXPECT_TRUE(IsNear(At(130, 130), {128, 0, 0}));
    // Each graphic fades by itself: the parent leaves 128 of red, and the half transparent green
    // over it gives 64 of red and 128 of green.
    EXPECT_TRUE(IsNear(At(60, 60), {64, 128, 0}));
    auto& own = child.AddComponent<CanvasGroup>();
    own.ignoresParentGroups = true;
    Draw();
    EXPECT_TRUE(IsNear(At(60, 60), {0, 255, 0})) << "a group may stand alone";
    // Hides the parent, but not the child, whose own group takes nothing from above.
    group.alpha = 0;
    Draw();
    EXPECT_TRUE(IsNear(At(130, 130), BLACK));
    EXPECT_TRUE(IsNear(At(60, 60), {0, 255, 0}));
}

TEST_F(Images, AGroupOnTheCanvasItselfFadesAllOfIt)
{
    AddImage({1, 0, 0, 1});
    // The group sits on the canvas object, above the image, and has to be found there too.
    stage.canvas->Object().AddComponent<CanvasGroup>().alpha = 0.5f;
    Draw();
    EXPECT_TRUE(IsNear(At(130, 130), {128, 0, 0}));
}

TEST_F(Images, GroupsFadeParticles)
{
    SceneObject& panel = stage.AddBox("Panel", {0, 0, 2048, 2048});
    panel.AddComponent<CanvasGroup>().alpha = 0.5f;
    auto& particles = stage.AddBox("Sparks", {0, 0, 2048, 2048}, &panel).AddComponent<ParticleSystem>();
    particles.size = {1000, 1000};
    // Without speed and with a long life the single particle stays where it is until the picture
    // is taken.
    particles.speed = {0, 0};
    particles.lifetime = {100, 100};
    particles.Emit(1);
    Draw();
    // A white particle at half alpha over black. Particles have to heed the group just as images
    // do.
    EXPECT_TRUE(IsNear(At(20, 20), {128, 128, 128}));
}

TEST_F(Images, AFlashTouchesOneImageOnly)
{
    // Two images side by side, the first over pixels 0 to 100 across and the second over 100 to
    // 200.
    AddImage({0.5f, 0, 0, 1}).GetRectTransform().SetAnchoredPosition({0, 512});
    Image& flashing = AddImage({0.5f, 0, 0, 1});
    flashing.GetRectTransform().SetAnchoredPosition({1024, 512});
    // Added to the image's colour: red becomes 0.5 + 0.5 = 1, or 255, and green and blue become
    // 0.5, or 128. The first image must stay as it was, so the material must not be shared.
    flashing.OwnMaterial().Set("_ColorAdd", Color{0.5f, 0.5f, 0.5f, 0});
    Draw();
    EXPECT_TRUE(IsNear(At(50, 100), {128, 0, 0}));
    EXPECT_TRUE(IsNear(At(150, 100), {255, 128, 128}));
}

TEST_F(Images, MasksCutAndProportionsHold)
{
    SceneObject& window = stage.AddBox("Window", {0, 0, 1024, 2048});
    window.AddComponent<RectMask>();
    AddImage({1, 0, 0, 1}).Object().SetParent(&window);
    Draw();
    // The window ends at pixel 100, in the middle of the image, so 90 is inside and 110 is cut
    // off.
    EXPECT_EQ(At(90, 100), RED);
    EXPECT_EQ(At(110, 100), BLACK);

    Image& wide = AddImage({1, 0, 0, 1});
    PixelImage pixels{40, 20, std::vector<Color32>(800)};
    wide.SetSprite(Sprite::FromTexture(Texture::Create(pixels)));
    // In its box of 100 x 100 pixels the 40 x 20 sprite becomes 100 x 50 and stands in the middle,
    // from 75 to 125 in height. So 120 is red and 130 is not. Both points lie to the right of the
    // window, clear of the masked image.
    wide.keepsAspectRatio = true;
    Draw();
    EXPECT_EQ(At(140, 120), RED);
    EXPECT_EQ(At(140, 130), BLACK) << "half as high as wide";
}

} // namespace
} // namespace vorpex
