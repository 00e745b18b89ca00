/*
 * Checks how sprites, masks, meshes and draw lists look by drawing small pictures made in memory
 * and reading single pixels at world positions. SpriteOf turns a list of pixels into a sprite, and
 * Quarters and Plain build on it. The fixture owns the scene; its Make puts a sprite there and
 * returns the renderer for further changes. Examples that share a scene take away their sprites
 * before the next one begins. One test counts batches instead of looking at pixels.
 */
#include "platform/draw/DrawList.h"
#include "platform/draw/Mesh.h"
#include "platform/draw/SpriteRenderer.h"

#include "support/DrawnWorld.h"

namespace vorpex
{
namespace
{

constexpr Color32 PURE_RED{255, 0, 0, 255};
constexpr Color32 GREEN{0, 255, 0, 255};
constexpr Color32 PURE_BLUE{0, 0, 255, 255};
constexpr Color32 WHITE{255, 255, 255, 255};
constexpr Color32 BLACK{0, 0, 0, 255};

std::shared_ptr<Sprite> SpriteOf(int width, std::vector<Color32> pixels, float pixelsPerUnit)
{
    // Worked out before the pixels are moved away in the next line. Their number must be a
    // multiple of the width, as the division drops a remainder.
    const int height = static_cast<int>(pixels.size()) / width;
    return Sprite::FromTexture(Texture::Create({width, height, std::move(pixels)}), pixelsPerUnit);
}

/// One unit wide: red and blue above green and white.
std::shared_ptr<Sprite> Quarters()
{
    std::vector<Color32> pixels;
    // Rows run from top to bottom, so y < 8 is the upper half.
    for (int y = 0; y < 16; ++y)
        for (int x = 0; x < 16; ++x)
            pixels.push_back(y < 8 ? (x < 8 ? PURE_RED : PURE_BLUE) : (x < 8 ? GREEN : WHITE));
    return SpriteOf(16, pixels, 16);
}

struct Sprites : testing::Test {
    static SpriteRenderer& Make(std::shared_ptr<Sprite> sprite, Vector3 position = {}, Color color = {})
    {
        // The object lives in the scene and not with the caller; the reference holds until the
        // object is destroyed.
        auto& made = SceneObject::Create("Sprite").AddComponent<SpriteRenderer>();
        made.sprite = std::move(sprite);
        made.color = color;
        made.GetTransform().SetPosition(position);
        return made;
    }
    static std::shared_ptr<Sprite> Plain(Color32 color = WHITE) { return SpriteOf(1, {color}, 1); }

    DrawnWorld scene;
};

TEST_F(Sprites, StandUprightTurnAndTakeTheirColour)
{
    Make(Quarters(), {-2, 0}).GetTransform().SetLocalScale(2);
    auto& turned = Make(Quarters(), {2, 0}, {1, 1, 1, 0.5f});
    turned.GetTransform().SetLocalScale(2);
    turned.GetTransform().SetLocalRotation(90); // counter-clockwise: the top left comes to the lower left

    const PixelImage image = scene.Draw("draw-sprites");
    EXPECT_TRUE(IsNear(scene.At(image, {-2.5f, 0.5f}), PURE_RED));
    EXPECT_TRUE(IsNear(scene.At(image, {-1.5f, 0.5f}), PURE_BLUE));
    EXPECT_TRUE(IsNear(scene.At(image, {-2.5f, -0.5f}), GREEN));
    // Half of 255 over the black background gives 128.
    EXPECT_TRUE(IsNear(scene.At(image, {1.5f, -0.5f}), {128, 0, 0, 255}));
    EXPECT_TRUE(IsNear(scene.At(image, {1.5f, 0.5f}), {0, 0, 128, 255}));
    EXPECT_TRUE(IsNear(scene.At(image, {0, 3}), BLACK));
}

TEST_F(Sprites, AreDrawnBySortingOrderThenDepthThenHierarchy)
{
    // The first sprite is red and the second, made later, blue. In the last row the blue one is
    // nearer by far, -3 against 300, and still lies behind.
    const struct {
        const char* why;
        int firstOrder, secondOrder;
        float firstDepth, secondDepth;
        Color32 inFront;
    } examples[] = {
        {"a later sibling covers an earlier one", 0, 0, 0, 0, PURE_BLUE},
        {"a smaller depth is nearer", 0, 0, -1, 0, PURE_RED},
        {"the sorting order counts more than the depth", 1, 0, 300, -3, PURE_RED},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        auto& first = Make(Plain(PURE_RED), {0, 0, example.firstDepth});
        auto& second = Make(Plain(PURE_BLUE), {0, 0, example.secondDepth});
        first.sortingOrder = example.firstOrder;
        second.sortingOrder = example.secondOrder;
        EXPECT_TRUE(IsNear(scene.At(scene.Draw(), {0, 0}), example.inFront));
        // The scene is shared, so this pair has to go before the next is compared.
        first.Object().Destroy();
        second.Object().Destroy();
        scene.world.Step(0.02f);
    }
}

TEST_F(Sprites, KeepTheirBordersAndRepeatTheirMiddle)
{
    // A red frame around green and white halves; one pixel is a tenth of a unit.
    std::vector<Color32> pixels;
    // Of ten pixels, 0 to 2 and 7 to 9 are border; 3 and 4 are green, 5 and 6 white.
    for (int y = 0; y < 10; ++y)
        for (int x = 0; x < 10; ++x)
            pixels.push_back(x < 3 || x > 6 || y < 3 || y > 6 ? PURE_RED : x < 5 ? GREEN : WHITE);
    const auto frame = SpriteOf(10, pixels, 10);
    frame->border = {3, 3, 3, 3};

    auto& sliced = Make(frame, {0, 2});
    // Reaches from -4 to 4 with borders that stay 0.3 wide, so -3.85 is in the red, while the
    // middle is stretched from 0.4 to 7.4.
    sliced.fill = DrawList::Fill::Sliced;
    sliced.size = {8, 2};
    auto& tiled = Make(frame, {0, -2});
    tiled.fill = DrawList::Fill::Tiled;
    tiled.size = {3, 2};

    const PixelImage image = scene.Draw("draw-borders");
    EXPECT_TRUE(IsNear(scene.At(image, {-3.85f, 2}), PURE_RED));
    EXPECT_TRUE(IsNear(scene.At(image, {-2.5f, 2}), GREEN)) << "the border grew with the middle";
    EXPECT_TRUE(IsNear(scene.At(image, {2.5f, 2}), WHITE));
    // The middle is 0.4 wide: from -1.2 on, each second 0.2 shows green.
    for (int tile = 0; tile < 6; ++tile) {
        // A width of 3 less two borders of 0.3 leaves 2.4, room for six tiles; the points are in
        // the middle of each colour.
        const float left = -1.2f + 0.4f * static_cast<float>(tile);
        EXPECT_TRUE(IsNear(scene.At(image, {left + 0.1f, -2}), GREEN, 60)) << tile;
        EXPECT_TRUE(IsNear(scene.At(image, {left + 0.3f, -2}), WHITE, 60)) << tile;
    }
    EXPECT_TRUE(IsNear(scene.At(image, {1.35f, -2}), PURE_RED));
}

TEST_F(Sprites, HaveNoDarkFringes)
{
    // Transparent pixels are black, as most programs write them.
    scene.camera->background = Color::White();
    // Halfway between a clear black pixel and a white one, plain averaging gives grey at half
    // opacity, which over white is about 191. The leeway of 1 lets no such grey pass.
    const auto sprite = SpriteOf(4, {{0, 0, 0, 0}, WHITE, WHITE, {0, 0, 0, 0}}, 4);
    Make(sprite).GetTransform().SetLocalScale(8);
    const PixelImage image = scene.Draw();
    for (float x = -4; x < 4; x += 0.25f)
        EXPECT_TRUE(IsNear(scene.At(image, {x, 0}), WHITE, 1)) << x;
}

TEST_F(Sprites, ShowInsideOrOutsideOfMasksInAnyOrder)
{
    auto& inside = Make(Plain(PURE_RED), {-2, 0});
    inside.masking = Masking::VisibleInside;
    auto& outside = Make(Plain(PURE_BLUE), {2, 0});
    outside.masking = Masking::VisibleOutside;
    for (SpriteRenderer* sprite : {&inside, &outside}) {
        sprite->GetTransform().SetLocalScale(4);
        // Two pixels at 4 a unit, enlarged by the parent's scale of 4, make a mask 2 wide and 1
        // high. Its opaque half covers x from -3 to -2 on the red sprite and from 1 to 2 on the
        // blue one, with y from -0.5 to 0.5.
        auto& mask = SceneObject::Create("Mask", &sprite->Object()).AddComponent<SpriteMask>();
        // Only the left half of the mask's picture is opaque.
        mask.sprite = SpriteOf(2, {WHITE, {0, 0, 0, 0}}, 4);
        mask.GetTransform().SetLocalPosition({});
    }
    const PixelImage image = scene.Draw("draw-masks");
    EXPECT_TRUE(IsNear(scene.At(image, {-2.6f, 0}), PURE_RED));
    EXPECT_TRUE(IsNear(scene.At(image, {-1.4f, 0}), BLACK)) << "transparent parts of a mask don't mask";
    EXPECT_TRUE(IsNear(scene.At(image, {-2.6f, 1.5f}), BLACK));
    // Here the mask hides: 1.4 is under its opaque half, 2.6 under the clear one.
    EXPECT_TRUE(IsNear(scene.At(image, {1.4f, 0}), BLACK));
    EXPECT_TRUE(IsNear(scene.At(image, {2.6f, 0}), PURE_BLUE));
    EXPECT_TRUE(IsNear(scene.At(image, {1.4f, 1.5f}), PURE_BLUE));

    // The texture is as large as the screen image, so At finds the same places in it. Its pixels
    // are read before the camera lets go of it.
    scene.camera->target = Texture::CreateTarget(image.width, image.height);
    scene.camera->Render();
    const PixelImage filmed = scene.camera->target->ReadPixels();
    scene.camera->target = nullptr;
    EXPECT_TRUE(IsNear(scene.At(filmed, {-2.6f, 0}), PURE_RED));
    EXPECT_TRUE(IsNear(scene.At(filmed, {-1.4f, 0}), BLACK)) << "a texture is masked too";
}

TEST_F(Sprites, ForgetAMaskThatIsGone)
{
    auto& sprite = Make(Plain(PURE_RED));
    sprite.masking = Masking::VisibleInside;
    auto& mask = SceneObject::Create("Mask").AddComponent<SpriteMask>();
    mask.sprite = Plain();
    EXPECT_TRUE(IsNear(scene.At(scene.Draw(), {0, 0}), PURE_RED));
    mask.Object().SetActive(false);
    // Without a mask there is no inside, so the sprite vanishes instead of showing whole.
    EXPECT_TRUE(IsNear(scene.At(scene.Draw(), {0, 0}), BLACK));
}

TEST_F(Sprites, TakeTheEffectsThatTheirMaterialNames)
{
    const Color32 grey{128, 128, 128, 255};
    // Half green over blue gives 0, 128, 128. Adding half of red to a grey of 128 reaches 255, and
    // a name that no effect uses changes nothing.
    const struct {
        const char* name;
        Material::Value value;
        Color32 picture;
        Color32 seen; // over blue
    } examples[] = {
        {"_Color", Color{1, 0, 0, 1}, WHITE, PURE_RED},
        {"_HighlightColor", Color{0, 1, 0, 1}, WHITE, GREEN},
        {"_color_manual", Color{0, 1, 0, 0.5f}, WHITE, {0, 128, 128, 255}},
        {"_ColorAdd", Color{0.5f, 0, 0, 0}, grey, {255, 128, 128, 255}},
        {"_ColorAdd", Color{1, 1, 1, 0}, {0, 0, 0, 0}, PURE_BLUE}, // a flash stays within the picture
        {"_UnheardOf", 1.0f, grey, grey},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.name);
        scene.camera->background = {0, 0, 1, 1};
        auto& sprite = Make(Plain(example.picture));
        sprite.material = std::make_shared<Material>();
        sprite.material->Set(example.name, example.value);
        EXPECT_TRUE(IsNear(scene.At(scene.Draw(), {0, 0}), example.seen));
        sprite.Object().Destroy();
        scene.world.Step(0.02f);
    }

    // The background is still blue, and additive red leaves it in place: 255, 0, 255.
    auto& glow = Make(Plain(PURE_RED));
    glow.material = std::make_shared<Material>(Material::Shader::Additive);
    EXPECT_TRUE(IsNear(scene.At(scene.Draw(), {0, 0}), {255, 0, 255, 255}));

    glow.material = std::make_shared<Material>();
    // With the toggle, a grey of 128 takes on the full green; a product of the two would give 0,
    // 128, 0.
    glow.material->Set("_EffectToggle", 1.0f);
    glow.material->Set("_Color", Color{0, 1, 0, 1});
    glow.sprite = Plain(grey);
    EXPECT_TRUE(IsNear(scene.At(scene.Draw(), {0, 0}), GREEN, 6)) << "recoloured by its lightness";
}

TEST_F(Sprites, ShareOneBatchWhateverTheirColoursAre)
{
    const auto sprite = Quarters();
    for (int i = 0; i < 30; ++i) {
        auto& made = Make(sprite, {static_cast<float>(i % 6), static_cast<float>(i / 6)}, {1, 1, 0.5f, 0.7f});
        made.material =
            std::make_shared<Material>(i % 2 ? Material::Shader::Sprite : Material::Shader::Additive);
        // Each sprite has a material of its own, with two shaders in turn and a different blue
        // added, yet all 30 must fit into one batch, as they share their texture.
        made.material->Set("_ColorAdd", Color{0, 0, static_cast<float>(i) / 30, 0});
    }
    scene.Draw();
    EXPECT_EQ(RenderDevice::FrameStatistics().batches, 1);
}

TEST_F(Sprites, AreCutByClipsAndFadedByGroups)
{
    DrawList list;
    const auto sprite = Plain();
    const auto draw = [&] { list.DrawSprite(*sprite, {}, {-5, -5, 10, 10}, Color::White()); };
    list.PushClip({-4, -4, 6, 6});
    list.PushAlpha(0.5f);
    draw();
    list.PushClip({0, 0, 5, 5});
    list.PushAlpha(0.5f);
    draw();
    // What is already in the list keeps the clip and alpha of its moment, so popping before the
    // list is drawn doesn't change it. After as many pops as pushes the alpha is 1 again, and one
    // more pop throws.
    list.PopClip();
    list.PopAlpha();
    list.PopClip();
    list.PopAlpha();
    EXPECT_EQ(list.Alpha(), 1);
    EXPECT_THROW(list.PopClip(), std::logic_error);

    RenderDevice::BeginFrame();
    RenderDevice::Draw(list, {scene.camera->WorldToClip()});
    const PixelImage image = RenderDevice::CaptureFrame();
    EXPECT_TRUE(IsNear(scene.At(image, {-3, -3}), {128, 128, 128, 255}));
    // Inside both clips, which share 0 to 2: the first draw leaves 128, and the second, at 0.5 x
    // 0.5, adds a quarter of the missing 127, which makes 160.
    EXPECT_TRUE(IsNear(scene.At(image, {1, 1}), {160, 160, 160, 255}));
    EXPECT_TRUE(IsNear(scene.At(image, {3, 3}), BLACK)) << "an inner clip reaches beyond the outer one";
}

TEST_F(Sprites, MeshesShowTheirPartOfATexture)
{
    auto& quad = SceneObject::Create("Quad").AddComponent<MeshRenderer>();
    quad.texture = Quarters()->texture;
    quad.texture->SetWrap(Texture::Wrap::Repeat);
    quad.mesh = std::make_shared<Mesh>();
    quad.mesh->vertices = {{-2, -2}, {-2, 2}, {2, -2}, {2, 2}};
    quad.mesh->uvs = {{0, 0}, {0, 0.5f}, {1, 0}, {1, 0.5f}}; // the lower half
    // Both triangles run clockwise and share the edge between corners 1 and 2.
    quad.mesh->triangles = {0, 1, 2, 3, 2, 1};
    PixelImage image = scene.Draw();
    EXPECT_TRUE(IsNear(scene.At(image, {-1, 1}), GREEN));
    EXPECT_TRUE(IsNear(scene.At(image, {1, -1}), WHITE));

    quad.material = std::make_shared<Material>();
    // The point at the upper left goes from u 0.25, v 0.375 to 0.75, 0.875, which is blue. At the
    // lower right, u goes from 0.75 to 1.25 and, as the texture repeats, reads at 0.25, which is
    // red.
    quad.material->SetTextureOffset({0.5f, 0.5f}); // one quarter to the left and up
    quad.mesh->colors = {WHITE, WHITE, WHITE, WHITE};
    image = scene.Draw();
    EXPECT_TRUE(IsNear(scene.At(image, {-1, 1}), PURE_BLUE));
    EXPECT_TRUE(IsNear(scene.At(image, {1, -1}), PURE_RED));
}

} // namespace
} // namespace vorpex
