/*
 * Draws small scenes through one or more cameras and compares single pixels of the result.
 * Square() puts coloured sprites on chosen layers, the cameras pick them by layerMask and draw by
 * order, and DrawnWorld returns the finished picture. World and screen positions count upwards
 * from the bottom, whereas row 0 of a PixelImage is the top. The cases range from the conversion
 * of points through render targets and blur to frames whose size differs from the window's.
 */
#include "platform/draw/SpriteRenderer.h"

#include "support/DrawnWorld.h"

namespace vorpex
{
namespace
{

constexpr Color RED{1, 0, 0, 1};
constexpr Color BLUE{0, 0, 1, 1};
constexpr Color32 RED32{255, 0, 0, 255};
constexpr Color32 BLUE32{0, 0, 255, 255};
constexpr Color32 GREEN32{0, 255, 0, 255};

// The 1 is the number of texture pixels per world unit. The result is a reference to the
// component, so a test can still change its size, sprite or material.
SpriteRenderer& Square(Color color, Vector3 position, int layer = 0)
{
    auto& made = SceneObject::Create("Square").AddComponent<SpriteRenderer>();
    made.sprite = Sprite::FromTexture(Texture::White(), 1);
    made.color = color;
    made.GetTransform().SetPosition(position);
    made.Object().SetLayer(layer);
    return made;
}

TEST(Cameras, MapScreenPointsToTheWorldAndBack)
{
    // A size of 5 is half the visible height: 200 pixels show 10 units, so a unit takes 20 pixels
    // and the width is 400 / 20 = 20 units. Around the camera at (10, 20) the bottom left corner
    // is thus (0, 15).
    DrawnWorld scene(400, 200, 5);
    scene.camera->GetTransform().SetPosition({10, 20, 0});
    const struct {
        Vector2 screen;
        Vector2 world;
        Vector2 viewport;
    } examples[] = {
        {{200, 100}, {10, 20}, {0.5f, 0.5f}},
        {{0, 0}, {0, 15}, {0, 0}}, // pixels start at the bottom left
        {{400, 200}, {20, 25}, {1, 1}},
    };
    for (const auto& example : examples) {
        const Vector3 world = scene.camera->ScreenToWorld(example.screen);
        EXPECT_NEAR(world.x, example.world.x, 1e-4f);
        EXPECT_NEAR(world.y, example.world.y, 1e-4f);
        EXPECT_NEAR(scene.camera->WorldToScreen(example.world).x, example.screen.x, 1e-3f);
        EXPECT_NEAR(scene.camera->WorldToScreen(example.world).y, example.screen.y, 1e-3f);
        EXPECT_NEAR(scene.camera->WorldToViewport(example.world).y, example.viewport.y, 1e-5f);
    }
    EXPECT_NEAR(scene.camera->VisibleWorld().width, 20, 1e-4f);
}

TEST(Cameras, DrawTheirLayersInOrderWithoutClearingEachOther)
{
    DrawnWorld scene;
    Square(RED, {0, 0}, 0).GetTransform().SetLocalScale(4);
    Square(BLUE, {0, 0}, 10);
    // A mask has one bit per layer, so this camera sees layer 10 alone, and with order 5 it draws
    // after the background camera.
    scene.camera->layerMask = 1u << 10;
    scene.camera->order = 5;
    scene.camera->clearMode = Camera::ClearMode::Nothing;
    auto& background = SceneObject::Create("Background camera").AddComponent<Camera>();
    background.layerMask = 1u << 0;
    background.background = {0, 1, 0, 1};
    EXPECT_EQ(Camera::Main(), &background);

    PixelImage image = scene.Draw();
    EXPECT_TRUE(IsNear(scene.At(image, {0, 0}), BLUE32));
    // Outside the small blue square but inside the red one, which is four times as large. Red here
    // means that the second camera kept what the first had drawn.
    EXPECT_TRUE(IsNear(scene.At(image, {1.5f, 0}), RED32));
    EXPECT_TRUE(IsNear(scene.At(image, {4, 0}), GREEN32));

    scene.camera->clearMode = Camera::ClearMode::Color;
    image = scene.Draw();
    // Now the second camera clears first, and its own black covers what the background camera
    // drew.
    EXPECT_TRUE(IsNear(scene.At(image, {1.5f, 0}), {0, 0, 0, 255}));
}

TEST(Cameras, DrawUprightIntoTexturesThatSpritesShow)
{
    DrawnWorld scene;
    Square(RED, {0, 1, 0}, 9).GetTransform().SetLocalScale(2);
    auto& remote = SceneObject::Create("Preview").AddComponent<Camera>();
    // Four units fill the 64 rows, so a unit takes 16 pixels and the red square covers y from 0 to
    // 2.
    remote.size = 2;
    remote.layerMask = 1u << 9;
    remote.background = Color::Clear();
    remote.target = Texture::CreateTarget(64, 64);
    scene.camera->layerMask = 1;
    scene.camera->background = {0, 1, 0, 1};
    auto& screen = Square(Color::White(), {0, 0});
    // 64 pixels at 8 per unit show the four units twice as large, so the red centre at y = 1
    // appears at y = 2.
    screen.sprite = Sprite::FromTexture(remote.target, 8); // eight units wide

    const PixelImage image = scene.Draw("draw-target");
    EXPECT_TRUE(IsNear(scene.At(image, {0, 2}), RED32));
    EXPECT_TRUE(IsNear(scene.At(image, {0, -2}), GREEN32)) << "the clear background shows what lies behind";

    const PixelImage pixels = remote.target->ReadPixels();
    // Row 16 lies 16 pixels, or one unit, above the middle, where the square is. Row 48 lies one
    // unit below and has to stay transparent.
    EXPECT_EQ(pixels.At(32, 16), RED32) << "row 0 is the top";
    EXPECT_EQ(pixels.At(32, 48).a, 0);
    EXPECT_EQ(scene.camera.Get(), Camera::Main()) << "a camera with a target isn't the main one";
}

TEST(Cameras, BlurOnlyWhatLiesBehind)
{
    DrawnWorld scene(400, 400);
    // Five wide around x = -2.5, so its right edge is at x = 0, in the middle of the picture, and
    // can be measured there.
    auto& behind = Square(RED, {-2.5f, 0});
    behind.GetTransform().SetLocalScale({5, 10, 1});
    auto& blur = Square(Color::White(), {0, 0});
    blur.GetTransform().SetLocalScale(10);
    blur.material = std::make_shared<Material>(Material::Shader::Blur);
    auto& popup = Square(BLUE, {0, 3});
    popup.GetTransform().SetLocalScale(2);

    int widthBefore = 0;
    for (const float factor : {0.0f, 2.0f, 4.0f}) {
        blur.material->Set("_BlurFactor", factor);
        const PixelImage image = scene.Draw("draw-blur-" + std::to_string(static_cast<int>(factor)));
        int width = 0; // pixels that are neither red nor black in a row through the edge
        // Row 200 crosses that edge at y = 0, below the popup, whose blue would otherwise be
        // counted.
        for (int x = 0; x < image.width; ++x)
            width += image.At(x, 200).r > 10 && image.At(x, 200).r < 245;
        EXPECT_GE(width, widthBefore);
        // Each stronger blur must widen the soft edge by at least 6 pixels; a plain comparison
        // would also accept a blur that does nothing.
        widthBefore = width + 6;
        EXPECT_TRUE(IsNear(scene.At(image, {-0.97f, 3}), BLUE32)) << "the popup itself stays sharp";
        EXPECT_TRUE(IsNear(scene.At(image, {-4.8f, 4.8f}), RED32)) << "the screen's edge doesn't darken";
    }
}

TEST(Cameras, ShowAFrameOfAnotherSizeThanTheWindow)
{
    DrawnWorld scene(200, 200);
    // Differs from the window's 200 x 200 in size and in shape; the picture has to follow the
    // screen.
    Screen::Set({300, 150});
    Square(RED, {0, 4});
    const PixelImage image = scene.Draw();
    EXPECT_EQ(image.width, 300);
    EXPECT_EQ(image.height, 150);
    EXPECT_TRUE(IsNear(scene.At(image, {0, 4}), RED32));

    // The area starts at x = 143 and y = 128 and is 10 pixels wide and high. The square lies above
    // the middle at 75, so y counts from the bottom here too.
    const auto part = RenderDevice::CaptureFrame({150 - 7, 75 + 53, 10, 10});
    EXPECT_EQ(part->Width(), 10);
    EXPECT_EQ(part->ReadPixels().At(5, 5), RED32);
}

TEST(LargeTargets, ShowNothingOfEarlierOnesOfTheirSize)
{
    DrawnWorld scene;
    scene.camera->background = {1, 0, 0, 1};
    for (int round = 0; round < 2; ++round) {
        scene.camera->target = Texture::CreateTarget(1000, 1000);
        // The first round leaves a red target behind. The second asks for one of the same size,
        // which must start out transparent even if it reuses the first one's memory.
        if (round > 0) {
            EXPECT_EQ(scene.camera->target->ReadPixels().At(999, 999), (Color32{0, 0, 0, 0}));
        }
        scene.camera->Render();
        EXPECT_EQ(scene.camera->target->ReadPixels().At(999, 999), (Color32{255, 0, 0, 255}));
    }
}

} // namespace
} // namespace vorpex
