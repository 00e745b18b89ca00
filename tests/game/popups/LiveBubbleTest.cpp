/*
 * Checks how live bubbles get into popups: a rig films a patch of the world into a texture, and a
 * renderer in the UI shows such a picture of a bubble. Rigs share one stack in the world so that
 * they do not film each other's content. Rig and renderer take over what they are given, the extra
 * cameras and the bubble, and destroy it with themselves.
 */
#include "game/popups/previews/BubbleRenderTextureRig.h"
#include "game/popups/previews/BubbleUISpaceBubbleViewRenderer.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/ui/RawImage.h"
#include "support/DrawnWorld.h"
#include "support/ExpectedErrors.h"
#include "support/Stage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

using Placement = BubbleRenderTextureRig::Placement;

// The scene owns the new part, so the reference is good only until the part or its world is
// destroyed.
template <class T> T& MakePart(const std::string& name, SceneObject* parent = nullptr)
{
    return *AssetLibrary::Shared().Load<Template>("game/popups/parts/" + name)->Instantiate<T>(parent);
}

BubbleRenderTextureRig& StackedRig(float height)
{
    auto& rig = MakePart<BubbleRenderTextureRig>("RenderTextureRig");
    rig.Initialize({2, height}, 8, 8, Placement::InStack);
    return rig;
}

TEST(RenderTextureRigs, StackUpAndFillTheGapsThatAreHighEnough)
{
    // Heights 1, 2 and 1 take up 0 to 1, 1 to 3 and 3 to 4. The position is the middle of a rig,
    // hence 0.5, while the y of its rectangle is the lower edge.
    const World world;
    EXPECT_EQ(StackedRig(1).GetTransform().Position(), Vector3(-199, 0.5f, -100));
    BubbleRenderTextureRig& middle = StackedRig(2);
    EXPECT_EQ(middle.WorldSpaceRect().y, 1);
    EXPECT_EQ(StackedRig(1).WorldSpaceRect().y, 3);
    // Leaves a gap from 1 to 3. Height 3 does not fit and goes on top, from 4 to 7; two rigs of
    // height 1 fill the gap at 1 and 2, and the next has to start at 7. The place is free at once,
    // without a frame in between.
    middle.Object().Destroy();
    EXPECT_EQ(StackedRig(3).WorldSpaceRect().y, 4);
    EXPECT_EQ(StackedRig(1).WorldSpaceRect().y, 1);
    EXPECT_EQ(StackedRig(1).WorldSpaceRect().y, 2);
    EXPECT_EQ(StackedRig(1).WorldSpaceRect().y, 7);
}

TEST(RenderTextureRig, RefusesAnEmptyTexture)
{
    const World world;
    auto& rig = MakePart<BubbleRenderTextureRig>("RenderTextureRig");
    // Has to be announced before the call that logs it.
    ExpectError("negative or zero dimensions");
    rig.Initialize({1, 1}, 0, 8, Placement::InStack);
    EXPECT_FALSE(rig.GetSnapshotTexture());
    EXPECT_TRUE(Camera::All().empty());
}

TEST(RenderTextureRig, TakesAStillOfAllItsCamerasAndDestroysThemWithItself)
{
    DrawnWorld drawn;
    BubbleRenderTextureRig& rig = StackedRig(2);
    // If the rig's own camera cleared the texture, it would wipe out what the camera behind it has
    // drawn.
    rig.RenderTextureCamera().clearMode = Camera::ClearMode::Nothing;
    SceneObject::Create("Bubble", &rig.Object()).AddComponent<SpriteRenderer>().sprite =
        Sprite::FromTexture(Texture::White(), 1);
    const Ref<Camera> behind = SceneObject::Create("Behind").AddComponent<Camera>();
    // The lower order draws first, so its background lies under the bubble.
    behind->order = -1;
    behind->background = {1, 0, 0, 1};
    rig.AddRenderTextureCamera(*behind);

    const auto still = rig.GetSnapshotTexture();
    // The colour changes after the still was taken: the still must keep its red corner, while the
    // live texture turns blue with the next drawing. Pixel 4, 4 is in the middle of the 8 by 8
    // texture, where the white bubble covers the background.
    behind->background = {0, 0, 1, 1};
    drawn.Draw();
    EXPECT_EQ(still->ReadPixels().At(0, 0), (Color32{255, 0, 0, 255}));
    EXPECT_EQ(still->ReadPixels().At(4, 4), (Color32{255, 255, 255, 255}));
    EXPECT_EQ(rig.RenderTexture()->ReadPixels().At(0, 0), (Color32{0, 0, 255, 255}));

    rig.Object().Destroy();
    // The camera was made outside the rig, but adding it handed it over.
    EXPECT_FALSE(behind);
}

TEST(LiveBubble, WaitsForItsSizeAlsoWhileSwitchedOffAndThenFollowsItsPopup)
{
    Stage stage({.width = 1024, .height = 2048}); // half a pixel for a unit
    auto& renderer = MakePart<BubbleUISpaceBubbleViewRenderer>("LiveBubble", &stage.canvas->Object());
    const Ref<SceneObject> bubble = SceneObject::Create("Bubble");
    // With no size there is nothing to make a texture from, so the renderer has to wait.
    renderer.GetRectTransform().SetSizeDelta({});
    renderer.Init(*bubble);
    stage.Frames(3);
    EXPECT_FALSE(renderer.IsInitialized());

    renderer.Object().SetActive(false);
    // The size arrives while the renderer is off, so it has to be noticed after switching on.
    renderer.GetRectTransform().SetSizeDelta({301, 301});
    stage.Frames(3);
    renderer.Object().SetActive(true);
    stage.Frames();
    const auto texture = renderer.Object().FindChild("Picture")->GetComponent<RawImage>()->texture;
    ASSERT_TRUE(texture);
    // The texture is measured in units, not in the 150 or so pixels that these cover on the
    // screen. The odd size may be rounded by one.
    EXPECT_NEAR(texture->Width(), 301, 1);
    EXPECT_TRUE(bubble->IsActiveInScene());

    renderer.Object().SetActive(false);
    EXPECT_FALSE(bubble->IsActiveInScene());
    renderer.Object().SetActive(true);
    EXPECT_TRUE(bubble->IsActiveInScene());
    renderer.Object().Destroy();
    EXPECT_FALSE(bubble);
}

TEST(LiveBubble, LeavesNothingBehindWhenItNeverShowed)
{
    Stage stage;
    SceneObject& hidden = stage.AddBox("Hidden", {});
    hidden.SetActive(false);
    const Ref<SceneObject> bubble = SceneObject::Create("Bubble");
    // The parent is off and no frame passes, so the renderer never starts. The bubble must belong
    // to it from Init on, or it would stay behind.
    MakePart<BubbleUISpaceBubbleViewRenderer>("LiveBubble", &hidden).Init(*bubble);
    hidden.Destroy();
    EXPECT_FALSE(bubble);
}

} // namespace
} // namespace vorpex
