/*
 * Checks the helpers around scenes: rectangles and scroll views, clips, buttons and particles,
 * fitting to the screen, and pictures and meshes. Most tests build a small world or stage, call a
 * helper, and compare positions, colours or sizes with values worked out by hand. Some let frames
 * or time steps pass first, because layout, events and clips take effect then. The scroll view
 * tests share a fixture with a list of ten items; the others stand alone.
 */
#include "core/scene/KESAspectRatioLerpedValue.h"
#include "core/scene/KESColorField.h"
#include "core/scene/KESUtilMesh.h"
#include "core/scene/KESUtilScene.h"
#include "core/scene/ScreenFitting.h"
#include "core/scene/extensions/EngineAnimationExtensions.h"
#include "core/scene/extensions/EngineButtonClickEventExtensions.h"
#include "core/scene/extensions/ParticleSystemExtensions.h"
#include "core/scene/extensions/RectExtensions.h"
#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/scene/extensions/ScreenSpace.h"
#include "core/scene/extensions/ScrollRectExtensions.h"
#include "core/scene/extensions/TransformExtensions.h"
#include "platform/base/Log.h"
#include "platform/draw/Mesh.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Clip.h"
#include "platform/ui/Image.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/ScrollView.h"
#include "support/DrawnWorld.h"
#include "support/Stage.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

TEST(Rectangles, ChangeTheirPivotInPlace)
{
    Stage stage;
    RectTransform& box = *stage.AddBox("Box", {100, 200, 100, 50}).GetRectTransform();
    const auto corners = box.WorldCorners();
    // Moves the pivot to the middle of the right edge. A pivot change alone would shift the box,
    // so the position has to make up for it and the corners stay where they were.
    RectTransformExtensions::SetPivotAndKeepPosition(box, {1, 0.5f});
    EXPECT_EQ(box.Pivot(), (Vector2{1, 0.5f}));
    EXPECT_NEAR(Distance(box.WorldCorners()[2], corners[2]), 0, 1e-3f);

    RectTransformExtensions::SetAnchor(box, AnchorPreset::HorizontalStretchBottom);
    // Two names for the same anchors, so the values checked next fit both.
    RectTransformExtensions::SetAnchor(box, AnchorPreset::BottomStretch); // changes nothing
    EXPECT_EQ(box.AnchorMax(), (Vector2{1, 0}));
    RectTransformExtensions::SetPivot(box, PivotPreset::BottomCenter);
    EXPECT_EQ(box.Pivot(), (Vector2{0.5f, 0}));
}

TEST(Rectangles, TellWhereTheyAreInPixelsAndUnits)
{
    Stage stage; // 1080 by 2160 pixels, 2048 units wide
    const Rect place{512, 1024, 256, 128};
    RectTransform& box = *stage.AddBox("Box", place).GetRectTransform();
    // The stage maps 2048 units to 1080 pixels, about 0.527 pixels for a unit. So x goes from 512
    // to 270, y from 1024 to 540 and the width from 256 to 135.
    const float pixel = 1080.0f / 2048;
    const Rect screen =
        RectTransformExtensions::GetScreenSpaceRect(box, *stage.canvas, *stage.interfaceCamera);
    EXPECT_NEAR(screen.x, place.x * pixel, 0.1f);
    EXPECT_NEAR(screen.y, place.y * pixel, 0.1f);
    EXPECT_NEAR(screen.width, place.width * pixel, 0.1f);
    const Rect same = RectTransformExtensions::GetScreenSpaceRect(box, *stage.interfaceCamera);
    EXPECT_NEAR(same.x, screen.x, 0.1f);
    const Rect units =
        RectTransformExtensions::GetCanvasSpaceRect(box, RectTransformExtensions::Origin::BottomLeft);
    EXPECT_NEAR(units.height, place.height, 0.1f);

    // Moving a box by the answer brings it there.
    RectTransform& other = *stage.AddBox("Other", {0, 0, 64, 64}).GetRectTransform();
    // AlignToContainer returns the way and leaves the box where it is. Added to the position, it
    // brings the upper right corner of the one box onto the lower left corner of the other.
    const Vector3 way = RectTransformExtensions::AlignToContainer(
        other, *stage.canvas, *stage.interfaceCamera, box, PivotPreset::TopRight, PivotPreset::BottomLeft);
    other.SetPosition(other.Position() + way);
    EXPECT_NEAR(Distance(other.WorldCorners()[2], box.WorldCorners()[0]), 0, 1e-3f);
}

// A window 400 units high over a content of 2000 units with ten items of 200 each. Item 0 lies at
// the top and item 9 at the bottom, so two items fill the window.
struct AScrollRect : testing::Test {
    Stage stage;
    SceneObject& window = stage.AddBox("Window", {0, 0, 400, 400});
    ScrollView& view = window.AddComponent<ScrollView>();
    SceneObject& content = stage.AddBox("Content", {0, 0, 400, 2000}, &window);
    std::vector<SceneObject*> items;

    AScrollRect()
    {
        view.content = content.GetRectTransform();
        // Only the vertical direction moves, so the normalized vertical position alone tells what
        // is shown.
        view.horizontal = false;
        view.movement = ScrollView::Movement::Clamped;
        for (int i = 0; i < 10; ++i)
            items.push_back(
                &stage.AddBox("Item", {0, 1800.0f - 200.0f * static_cast<float>(i), 400, 200}, &content));
        // Lets the layout settle before a test asks for positions.
        stage.Frames();
    }
    bool Shows(int item)
    {
        return ScrollRectExtensions::isItemVisible(view, *items[item]->GetRectTransform());
    }
};

TEST_F(AScrollRect, GoesToItsEndsAndTellsOnlyOfChanges)
{
    ScrollRectExtensions::ResetToBottom(view);
    EXPECT_TRUE(Shows(9));
    EXPECT_FALSE(Shows(0));
    ScrollRectExtensions::ResetToTop(view);
    EXPECT_TRUE(Shows(0));
    // At the top the window shows the heights from 1600 to 2000, and item 2 reaches from 1400 to
    // 1600. A shared edge does not count as visible.
    EXPECT_FALSE(Shows(2)); // only touches the edge
    // Lets the changes made so far be reported before the listener is added, so it counts just
    // what comes after.
    stage.Frames();
    int changes = 0;
    view.onValueChanged += Listener<Vector2>([&](Vector2) { ++changes; });
    ScrollRectExtensions::ResetToTop(view);
    stage.Frames();
    EXPECT_EQ(changes, 0);
}

TEST_F(AScrollRect, BringsItemsIntoView)
{
    const LogCapture log;
    // One item from the middle and the two at the ends. Putting an end item in the middle of the
    // window would scroll beyond the content, so the position must stay between 0 and 1.
    for (const int item : {5, 0, 9}) {
        ScrollRectExtensions::AutoPositionToItem(view, *items[item]->GetRectTransform());
        EXPECT_TRUE(Shows(item)) << item;
        const float place = view.NormalizedPosition(Axis::Vertical);
        EXPECT_TRUE(place >= 0 && place <= 1) << place;
    }
    EXPECT_EQ(log.Text(), "");
    // The view is not one of its own items. This is refused with a message.
    ScrollRectExtensions::AutoPositionToItem(view, view.GetRectTransform());
    EXPECT_TRUE(log.Contains("You can not auto position the scroll rect to itself!"));
}

TEST(AspectRatioValue, ChangesEvenlyBetweenItsPoints)
{
    // The points are given from high to low, so their order must not matter. Between them the
    // value runs evenly, 1.5 giving 10 + 0.5 * 10 = 15, and outside them the nearest point holds.
    const KESAspectRatioLerpedValue value({{2.0f, 20}, {1.0f, 10}});
    const std::pair<float, float> examples[] = {{0.5f, 10}, {1.5f, 15}, {2.0f, 20}, {2.5f, 20}};
    for (const auto& [ratio, expected] : examples)
        EXPECT_FLOAT_EQ(value.GetValue(ratio), expected);
    // 200 by 300 counts as 300 / 200 = 1.5 here. Width by height would be below the first point
    // and give 10.
    EXPECT_FLOAT_EQ(value.GetValue(Rect{0, 0, 200, 300}), 15);
    const LogCapture log;
    // Without points there is nothing to choose from: the value is 0 and a message is logged.
    EXPECT_EQ(
        KESAspectRatioLerpedValue(std::vector<KESAspectRatioLerpedValue::KESAspectRatioValue>()).GetValue(1),
        0);
    EXPECT_TRUE(log.Contains("without any entries"));
}

TEST(RectExtensions, CompareRectangles)
{
    using namespace RectExtensions;
    // The rectangles share an edge but no area, which is not an intersection.
    EXPECT_FALSE(Intersects({0, 0, 1, 1}, {1, 0, 1, 1}));
    EXPECT_EQ(Intersection({0, 0, 2, 2}, {1, 1, 2, 2}), (Rect{1, 1, 1, 1}));
    EXPECT_TRUE(Contains({0, 0, 2, 2}, {0, 0, 2, 2}));
    EXPECT_EQ(AspectRatio({0, 0, 0, 5}), 0);
    // The way starts at the corner (1, 1): 4 units along the width to (5, 1), then 1 unit up to
    // (5, 2).
    EXPECT_EQ(GetPointOnPerimeterSegment({1, 1, 4, 2}, 5), Vector3(5, 2));
    // The whole way round is 2 * (4 + 2) = 12, so it ends where it began.
    EXPECT_EQ(GetPointOnPerimeterSegment({1, 1, 4, 2}, 12), Vector3(1, 1));
    // An empty rectangle at the origin acts as a point, and the distance to (3, 4) is 5.
    EXPECT_EQ(KESUtil::DistPointRect({3, 4}, {}), 5);
    // The two functions undo each other: the angle that shows a height of 4 from a distance of 10
    // leads back to 10.
    EXPECT_NEAR(KESUtil::CalculateCameraDistance(KESUtil::CalculateCameraVerticalFieldOfView(10, 4), 4), 10,
                1e-3f);
    // The angle is in degrees, and a quarter turn takes the x direction to the y direction.
    EXPECT_NEAR(KESVector2Util::Rotate({1, 0}, 90).y, 1, 1e-6f);
}

TEST(SceneObjectHelpers, AreReorderedListedAndNamed)
{
    World world;
    SceneObject& root = SceneObject::Create("Root");
    for (const char* name : {"a", "b", "c", "d"})
        SceneObject::Create(name, &root);
    TransformExtensions::ReverseChildOrdering(root.GetTransform());
    std::string order;
    for (const auto& child : root.Children())
        order += child->Name();
    EXPECT_EQ(order, "dcba");

    root.Child(0).SetActive(false);
    // One of these four roots was made here; the other three belong to the world itself. With the
    // four children under Root that makes eight objects.
    EXPECT_EQ(KESUtil::GetAllRootGameObjectsInScene().size(), 4u);
    EXPECT_EQ(KESUtil::GetAllGameObjectsInScene().size(), 8u);
    std::string path = "/x";
    // The text passed in stays as the end of the path, and the names are put in front of it. After
    // the reversal, child 1 is "c".
    KESUtil::GetFullPath(&root.Child(1), path);
    EXPECT_EQ(path, "Root/c/x");
    EXPECT_EQ(KESUtil::GetRootTransform(&root.Child(1)), &root);
}

TEST(Clips, ShowOneMomentAndMayGoOnFromThere)
{
    AssetFolder assets;
    // The clip moves evenly by 10 units in 2 seconds, so 5 units for each second.
    assets.Write("clips/slide.json", R"({ "length": 2, "tracks": [
        { "property": "position", "curve": "Linear", "keys": [[0, [0, 0]], [2, [10, 0]]] }]})");
    World world;
    SceneObject& object = SceneObject::Create("Door");
    auto& player = object.AddComponent<ClipPlayer>();
    using namespace EngineAnimationExtensions;
    // Half of the length is second 1, so x is 5. The clip stands still there, which the step of
    // 0.1 seconds shows.
    SampleNormalizedTime(player, AssetLibrary::Shared().Load<Clip>("slide"), 0.5f);
    world.Step(0.1f);
    EXPECT_EQ(object.GetTransform().LocalPosition(), Vector3(5, 0));
    // Second 1.6 lies at x = 8. Playing on for 0.1 seconds adds 0.5.
    SampleTime(player, 1.6f, AfterSample::Play);
    world.Step(0.1f);
    EXPECT_NEAR(object.GetTransform().LocalPosition().x, 8.5f, 1e-4f);
}

TEST(Buttons, CallWhatWasAdded)
{
    Stage stage;
    auto& button = stage.AddBox("Play", {0, 0, 100, 100}).AddComponent<Button>();
    int clicks = 0;
    EngineButtonClickEventExtensions::AddListener(&button, Listener<>([&] { ++clicks; }));
    // A missing button and an empty listener are passed over without an error, so the click below
    // counts once.
    EngineButtonClickEventExtensions::AddListener(nullptr, Listener<>([&] { ++clicks; }));
    EngineButtonClickEventExtensions::AddListener(&button, {});
    button.Click();
    EXPECT_EQ(clicks, 1);
}

TEST(ParticleHelpers, AreRecolouredInFlight)
{
    World world;
    auto& particles = SceneObject::Create("Sparks").AddComponent<ParticleSystem>();
    // The particle is emitted before the colour changes, so the checks see whether particles
    // already in flight are changed too.
    particles.Emit(1);
    using namespace ParticleSystemExtensions;
    SetColor(particles, {1, 0, 0, 0.5f});
    // Half of 255 is 127.5, which is rounded up to 128.
    EXPECT_EQ(particles.Particles()[0].startColor, (Color32{255, 0, 0, 128}));
    ParticleStartColor defaults;
    defaults.minColor = {0, 1, 0, 0.8f};
    defaults.color = {0, 1, 0, 0.6f};
    // The alpha is a factor on the defaults: 0.8 becomes 0.4 and 0.6 becomes 0.3. The flying
    // particle is scaled from its own alpha, from 128 to 64.
    SetAlpha(particles, defaults, 0.5f);
    EXPECT_FLOAT_EQ(particles.startColor.minColor.a, 0.4f);
    EXPECT_FLOAT_EQ(particles.startColor.color.a, 0.3f);
    EXPECT_EQ(particles.Particles()[0].startColor.a, 64);
}

TEST(ScreenFitting, AnchorsWorldObjectsToTheScreen)
{
    Stage stage;
    SceneObject& object = SceneObject::Create("Lamp");
    object.GetTransform().SetPosition({9, 9, 3});
    auto& anchor = object.AddComponent<KESAnchorWorldObjectToScreen>();
    anchor.xPosition = 0.5f;
    // The stage is 2160 pixels high, so 216 pixels are one of the ten units that the view spans.
    // Counted from the lower edge at -5, that gives -4.
    anchor.yOffset = 216; // a tenth of the height
    anchor.PositionElement();
    EXPECT_NEAR(Distance(object.GetTransform().Position().XY(), {0, -4}), 0, 1e-4f);
    // Anchoring moves the object across the screen but keeps its depth.
    EXPECT_EQ(object.GetTransform().Position().z, 3);
}

TEST(ScreenFitting, FillsTheViewAndMeasuresPictures)
{
    DrawnWorld world(200, 400);
    // Twice as wide as high, while the view is twice as high as wide. Filling it exactly therefore
    // takes a different scale for each direction.
    PixelImage wide{4, 2, std::vector<Color32>(8)};
    const auto sprite = Sprite::FromTexture(Texture::Create(wide), 1);
    SceneObject& object = SceneObject::Create("Background");
    auto& renderer = object.AddComponent<SpriteRenderer>();
    renderer.sprite = sprite;
    auto& scaler = object.AddComponent<KESFullscreenSpriteScaler>();
    scaler.spriteRenderer = renderer;
    scaler.SetSpriteFullscreen();
    const Rect shown = RendererExtensions::ToScreenSpace(renderer);
    EXPECT_NEAR(Distance(shown.Min(), {0, 0}), 0, 0.01f);
    EXPECT_NEAR(Distance(shown.Size(), {200, 400}), 0, 0.01f);

    SceneObject& box = SceneObject::Create("Picture", nullptr, SceneObject::Space::Interface);
    box.GetRectTransform()->SetSizeDelta({100, 100});
    auto& image = box.AddComponent<Image>();
    image.SetSprite(sprite);
    EXPECT_EQ(KESUtil::GetDisplayedSize(image), (Vector2{100, 100}));
    image.keepsAspectRatio = true;
    // The picture is 4 by 2, so the full width of 100 leaves a height of 50. Without keeping the
    // ratio it fills the box.
    EXPECT_EQ(KESUtil::GetDisplayedSize(image), (Vector2{100, 50}));
}

TEST(ColorField, FollowsItsSharedColour)
{
    KESColorField field;
    EXPECT_EQ(field.GetColor(), Color::White());
    field.colorObject = std::make_shared<KESColorSO>();
    // The value is changed after the object was handed over, and the field must show it, so the
    // colour has to be read from the shared object.
    field.colorObject->value = {1, 0, 0, 1};
    EXPECT_EQ(field.GetColor(), (Color{1, 0, 0, 1}));
}

TEST(ScreenFitting, ShowsDepthAsAShift)
{
    DrawnWorld world;
    auto& oblique = world.camera->Object().AddComponent<KESObliqueProjectionCamera>();
    // With a scale of 1 and an angle of 0, depth turns into an equal shift to the right: 2 units
    // behind the camera's plane appear 2 units to the right.
    oblique.camObliqueScale = 1;
    oblique.SetObliqueRecedingAngle(0);
    SceneObject& object = SceneObject::Create("Box");
    const float cameraDepth = world.camera->GetTransform().Depth();
    object.GetTransform().SetPosition({0, 0, cameraDepth + 2});
    object.AddComponent<SpriteRenderer>().sprite = Sprite::FromTexture(Texture::White(), 1);
    const PixelImage image = world.Draw();
    // The object stands at x = 0 but is drawn at x = 2, so its real place stays black.
    EXPECT_TRUE(IsNear(world.At(image, {0, 0}), {0, 0, 0, 255}));
    EXPECT_TRUE(IsNear(world.At(image, {2, 0}), {255, 255, 255, 255}));
    // The pixel where the object is seen, shift included. The ray through it must undo the shift
    // and meet the object where it really stands.
    const Vector2 pixel = world.camera->WorldToScreen(object.GetTransform().Position());
    const auto ray = oblique.ScreenPointToRay(pixel);
    // Stretches the direction until it has gone 2 units deep, which is how far the object lies
    // behind the camera.
    const Vector3 met = ray.origin + ray.direction * (2 / ray.direction.z);
    EXPECT_NEAR((met - object.GetTransform().Position()).Length(), 0, 1e-3f);
}

TEST(Pictures, AreScaledAndWritten)
{
    DrawnWorld world;
    PixelImage image{2, 1, {{0, 0, 0, 255}, {255, 255, 255, 255}}};
    const auto scaled = KESUtil::CreateScaledTexture(*Texture::Create(image), 4, 1)->ReadPixels();
    std::vector<int> reds;
    for (const Color32& pixel : scaled.pixels)
        reds.push_back(pixel.r);
    // Matches samples at 0, 0.5, 1 and 1.5 in a picture whose pixel centres lie at 0.5 and 1.5.
    // The first two fall on or before the black centre, the third halfway, and the last on the
    // white one.
    EXPECT_THAT(reds, ElementsAre(0, 0, 128, 255));

    const TemporaryFolder folder;
    const auto texture = Texture::Create(image);
    // The path names a.png for each format, but the ending of the written file follows the format.
    for (const auto format :
         {KESUtil::KESImageFormats::JPG, KESUtil::KESImageFormats::PNG, KESUtil::KESImageFormats::EXR})
        KESUtil::SaveOutImage((folder / "a.png").string(), format, *texture,
                              [](bool isSaved) { EXPECT_TRUE(isSaved); });
    // JPEG and EXR files are recognised by their first bytes. PNG keeps the pixels exactly, so
    // that file can be decoded and compared.
    EXPECT_TRUE(ReadFile(folder / "a.jpg")->starts_with("\xFF\xD8"));
    EXPECT_EQ(DecodeImage(*ReadFile(folder / "a.png"), "a").pixels, image.pixels);
    EXPECT_TRUE(ReadFile(folder / "a.exr")->starts_with("\x76\x2F\x31\x01"));
    const LogCapture log;
    // The folder "no" does not exist, so the file cannot be written. The callback is told so, and
    // the log names the file.
    KESUtil::SaveOutImage((folder / "no/a.png").string(), KESUtil::KESImageFormats::PNG, *texture,
                          [](bool isSaved) { EXPECT_FALSE(isSaved); });
    EXPECT_TRUE(log.Contains("a.png"));

    // The second argument multiplies the size: the picture is twice as wide as the camera's view
    // in pixels.
    EXPECT_TRUE(KESUtil::TakeScreenshot((folder / "shot.png").string(), 2));
    EXPECT_EQ(DecodeImage(*ReadFile(folder / "shot.png"), "shot").width, world.camera->PixelWidth() * 2);
}

TEST(Quads, SpanTheirSizeAroundTheMiddle)
{
    // A quad of 2 by 1 around the origin reaches from -1 to 1 and from -0.5 to 0.5. The last
    // argument is the part of the texture it shows.
    const auto mesh = KESUtil::CreateSimpleQuadMesh(2, 1, {0.25f, 0, 0.5f, 1});
    EXPECT_EQ(mesh->Bounds(), (Rect{-1, -0.5f, 2, 1}));
    // The last vertex is the upper right one: 0.25 + 0.5 = 0.75 across and 0 + 1 = 1 up.
    EXPECT_EQ(mesh->uvs[3], (Vector2{0.75f, 1}));
}

} // namespace
} // namespace vorpex
