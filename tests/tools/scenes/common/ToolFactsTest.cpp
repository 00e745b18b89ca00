/*
 * Checks small facts that the tools ask for: paths relative to the project, a thumbnail of the
 * game's view and the user's id. They depend on state shared by the whole program, so the tests
 * for paths and ids reset it at their end.
 */
#include "tools/scenes/common/ToolFacts.h"

#include "core/device/KESUserDeviceInfo.h"
#include "platform/device/Crypto.h"
#include "platform/draw/SpriteRenderer.h"
#include "support/DrawnWorld.h"
#include "tools/files/DesignFolders.h"

namespace vorpex::BubbleToolsUtil
{
namespace
{

TEST(ToolFacts, PathsAreToldFromTheProjectsRoot)
{
    DesignFolders::SetRoot("/home/MyGame/assets/");
    EXPECT_EQ(GetProjectRoot(), "/home/MyGame/");
    EXPECT_EQ(GetPathRelativeToProjectRoot("/home/MyGame/assets/levels/a.json"), "assets/levels/a.json");
    // The root has to match as a whole folder. MyGame2 merely begins with the same letters, so its
    // path stays as it is.
    EXPECT_EQ(GetPathRelativeToProjectRoot("/home/MyGame2/a.json"), "/home/MyGame2/a.json");
    for (const char* path : {"assets/levels", "levels"})
        EXPECT_EQ(GetPathIncludingProjectRoot(path), "/home/MyGame/assets/levels");
    DesignFolders::SetRoot({});
}

TEST(ToolFacts, TheThumbnailShowsTheMiddleOfTheScreen)
{
    DrawnWorld drawn(400, 200, 5);
    auto& middle = SceneObject::Create("Middle").AddComponent<SpriteRenderer>();
    middle.sprite = Sprite::FromTexture(Texture::White());
    // The white strip is slightly more than half as wide as it is high, 5.2 to 10, so it just
    // covers a cutting of one to two.
    middle.size = {5.2f, 10};
    RenderDevice::BeginFrame();
    Camera::RenderAll();

    const PixelImage thumbnail =
        DecodeImage(FromBase64(GetThumbnailDataOfGameView(2, 51)).value(), "thumbnail");
    // The width is the height divided by 2: 25.5, rounded up to 26. The outermost columns are
    // white only if the middle was cut out and not the whole width squeezed.
    ASSERT_EQ(std::pair(thumbnail.width, thumbnail.height), std::pair(26, 51));
    for (const int x : {0, 25})
        EXPECT_TRUE(IsNear(thumbnail.At(x, 25), {255, 255, 255, 255}));
}

TEST(ToolFacts, TheAdvertisingIdGoesBeforeTheDevices)
{
    KESUserDeviceInfo::Reset();
    // After a reset there is no advertising id, so the device's own id is used.
    EXPECT_EQ(GetUserId(), KESUserDeviceInfo::GetAndroidID());
    KESUserDeviceInfo::HandleAdvertisingIdInitiallyFetched("ad-id", true, "");
    EXPECT_EQ(GetUserId(), "ad-id");
    KESUserDeviceInfo::Reset();
}

} // namespace
} // namespace vorpex::BubbleToolsUtil
