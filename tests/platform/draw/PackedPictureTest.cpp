#include "platform/base/AssetFiles.h"
#include "platform/base/Log.h"
#include "platform/draw/SpriteRenderer.h"
#include "support/AssetFolder.h"
#include "support/DrawnWorld.h"

namespace vorpex
{
namespace
{

TEST(PackedPictures, OfDamagedFilesAreNamedOnceAndTheRestIsDrawn)
{
    const std::string good = ReadFile(*FindAssetFile("pictures/popup-ribbon.pixels")).value();
    std::string huge = good;
    huge.replace(4, 4, std::string("\0\0\1\0", 4)); // 65536 wide
    std::string wrongByte = good;
    wrongByte[good.size() / 2] ^= 1;
    std::string wrongEnd = good;
    wrongEnd.back() ^= 1;

    const struct {
        const char* why;
        std::string bytes;
        const char* message; // none for a good one
    } examples[] = {
        {"as built", good, nullptr},
        {"cut off in its header", good.substr(0, 9), "cut off"},
        {"cut off in its pixels", good.substr(0, good.size() / 2), "cut off"},
        {"would fill the memory", huge, "65536 x"},
        {"one wrong bit", wrongByte, "damaged"},
        {"a wrong check sum", wrongEnd, "damaged"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        AssetFolder assets(AssetFolder::Others::Visible);
        assets.Write("ribbon.pixels", example.bytes);
        DrawnWorld scene;
        const LogCapture log;
        auto& renderer = SceneObject::Create("Ribbon").AddComponent<SpriteRenderer>();
        renderer.sprite = AssetLibrary::Shared().Load<Sprite>("ribbon.pixels");
        scene.Draw();
        scene.Draw();
        const std::string text = log.Text();
        if (!example.message) {
            EXPECT_EQ(text, "");
            continue;
        }
        EXPECT_EQ(std::count(text.begin(), text.end(), '\n'), 1) << text;
        EXPECT_NE(text.find("ribbon.pixels"), text.npos) << text;
        EXPECT_NE(text.find(example.message), text.npos) << text;
    }
}

TEST(PackedPictures, ThatComeGraduallyShowAtOnceAndEndAsSharpAsOthers)
{
    const std::string bytes = ReadFile(*FindAssetFile("pictures/title-logo.pixels")).value();
    DrawnWorld scene(200, 200, 1); // a pixel for each of the picture's
    auto& renderer = SceneObject::Create("Logo").AddComponent<SpriteRenderer>();
    const auto loadAnew = [&] {
        renderer.sprite = Sprite::FromTexture(Texture::Create(PackedPicture(bytes)));
    };
    loadAnew();
    const PixelImage sharp = scene.Draw();
    const auto meanErrorOfFrame = [&] {
        RenderDevice::BeginFrame(RenderDevice::Unpack::Gradually);
        Camera::RenderAll();
        const PixelImage frame = RenderDevice::CaptureFrame();
        RenderDevice::Present();
        double sum = 0;
        for (std::size_t i = 0; i < frame.pixels.size(); ++i)
            sum += std::abs(frame.pixels[i].r - sharp.pixels[i].r);
        return sum / static_cast<double>(frame.pixels.size());
    };

    loadAnew();
    const double firstError = meanErrorOfFrame();
    EXPECT_GT(firstError, 0);
    EXPECT_LT(firstError, 8);
    for (int frame = 0; frame < 5; ++frame)
        EXPECT_LE(meanErrorOfFrame(), firstError); // no half-sent copy shows
    EXPECT_EQ(meanErrorOfFrame(), 0);

    loadAnew();
    meanErrorOfFrame();
    scene.camera->Render(); // between frames, as for a snapshot
    EXPECT_EQ(meanErrorOfFrame(), 0);
}

TEST(PackedPictures, ThatNothingShowsForMinutesAreUnloadedAndComeBackTheSame)
{
    DrawnWorld scene(200, 200, 1);
    auto& logo = SceneObject::Create("Logo").AddComponent<SpriteRenderer>();
    logo.sprite = AssetLibrary::Shared().Load<Sprite>("title/logo");
    SceneObject::Create("Other").AddComponent<SpriteRenderer>().sprite =
        Sprite::FromTexture(Texture::White());
    const PixelImage sharp = scene.Draw();
    // Only a picture that has to be unpacked anew begins less sharp.
    const auto staysLoaded = [&](int minutes, bool isShown) {
        logo.SetEnabled(isShown);
        for (int step = 1; step <= minutes * 600; ++step) {
            scene.world.Step(0.1f);
            if (step % 100 == 0) {
                scene.Draw();
                RenderDevice::Present();
            }
        }
        logo.SetEnabled(true);
        RenderDevice::BeginFrame(RenderDevice::Unpack::Gradually);
        Camera::RenderAll();
        const bool isSharp = RenderDevice::CaptureFrame().pixels == sharp.pixels;
        RenderDevice::Present();
        return isSharp;
    };
    EXPECT_TRUE(staysLoaded(3, true));
    EXPECT_TRUE(staysLoaded(1, false));
    EXPECT_FALSE(staysLoaded(3, false));
    EXPECT_TRUE(scene.Draw().pixels == sharp.pixels);
}

} // namespace
} // namespace vorpex
