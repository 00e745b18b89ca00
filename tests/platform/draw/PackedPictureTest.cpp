/*
 * Checks how packed pictures reach the screen: damaged ones are reported, others may arrive over
 * several frames, unseen ones are unloaded and small screens do without the finest copy. Three
 * tests keep a sharp frame from DrawnWorld::Draw and compare it with one from DrawGradually, so an
 * equal frame shows that the picture was already loaded. LoadAnew gives them a picture that starts
 * out packed.
 */
#include "platform/base/AssetFiles.h"
#include "platform/base/Log.h"
#include "platform/draw/SpriteRenderer.h"
#include "support/AssetFolder.h"
#include "support/DrawnWorld.h"

namespace vorpex
{
namespace
{

constexpr int FULL_DETAIL_SIDE = 640; // a smaller screen leaves out the finest copies

/// Not from the library, so no earlier test has unpacked it.
std::shared_ptr<Sprite> LoadAnew(const std::string& name)
{
    return Sprite::FromTexture(
        Texture::Create(PackedPicture(*FindAssetFile("pictures/" + name + ".pixels"))));
}

/// As in a window: a picture that has to be unpacked begins less sharp.
PixelImage DrawGradually()
{
    // Each call is one whole frame, so calling it again lets the unpacking go on. The frame is
    // captured before Present hands it over.
    RenderDevice::BeginFrame(RenderDevice::Unpack::Gradually);
    Camera::RenderAll();
    PixelImage frame = RenderDevice::CaptureFrame();
    RenderDevice::Present();
    return frame;
}

TEST(PackedPictures, OfDamagedFilesAreNamedOnceAndTheRestIsDrawn)
{
    const std::string good = ReadFile(*FindAssetFile("pictures/popup-ribbon.pixels")).value();
    std::string huge = good;
    // Bytes 4 to 7 hold the width, lowest byte first: 0, 0, 1, 0 is 1 x 65536. The length is given
    // because the text would otherwise end at its first zero.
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
        DrawnWorld scene(FULL_DETAIL_SIDE, FULL_DETAIL_SIDE);
        // Starts listening once the scene is made, so the count below covers loading and two
        // frames; the second must not report the file again.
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
    DrawnWorld scene(FULL_DETAIL_SIDE, FULL_DETAIL_SIDE, 3.2f); // a pixel for each of the picture's
    auto& renderer = SceneObject::Create("Logo").AddComponent<SpriteRenderer>();
    const auto loadAnew = [&] { renderer.sprite = LoadAnew("title-logo"); };
    loadAnew();
    const PixelImage sharp = scene.Draw();
    const auto meanErrorOfFrame = [&] {
        const PixelImage frame = DrawGradually();
        double sum = 0;
        for (std::size_t i = 0; i < frame.pixels.size(); ++i)
            sum += std::abs(frame.pixels[i].r - sharp.pixels[i].r);
        return sum / static_cast<double>(frame.pixels.size());
    };

    // The first frame must differ from the sharp one, but by less than 8 of 255 levels on average.
    // The five after it may not be worse than the first, and the seventh must show no difference.
    loadAnew();
    const double firstError = meanErrorOfFrame();
    EXPECT_GT(firstError, 0);
    EXPECT_LT(firstError, 8);
    for (int frame = 0; frame < 5; ++frame)
        EXPECT_LE(meanErrorOfFrame(), firstError); // no half-sent copy shows
    EXPECT_EQ(meanErrorOfFrame(), 0);

    // After a single gradual frame, a plain render has to finish the picture, so the next frame
    // shows no difference.
    loadAnew();
    meanErrorOfFrame();
    scene.camera->Render(); // between frames, as for a snapshot
    EXPECT_EQ(meanErrorOfFrame(), 0);
}

TEST(PackedPictures, ThatNothingShowsForMinutesAreUnloadedAndComeBackTheSame)
{
    DrawnWorld scene(FULL_DETAIL_SIDE, FULL_DETAIL_SIDE, 1);
    auto& logo = SceneObject::Create("Logo").AddComponent<SpriteRenderer>();
    logo.sprite = AssetLibrary::Shared().Load<Sprite>("title/logo");
    SceneObject::Create("Other").AddComponent<SpriteRenderer>().sprite =
        Sprite::FromTexture(Texture::White());
    const PixelImage sharp = scene.Draw();
    // Only a picture that has to be unpacked anew begins less sharp.
    const auto staysLoaded = [&](int minutes, bool isShown) {
        logo.SetEnabled(isShown);
        // 600 steps of 0.1 s are a minute, with a frame every 30 s: three minutes give 1800 steps
        // and six frames.
        for (int step = 1; step <= minutes * 600; ++step) {
            scene.world.Step(0.1f);
            if (step % 300 == 0) {
                scene.Draw();
                RenderDevice::Present();
            }
        }
        logo.SetEnabled(true);
        return DrawGradually().pixels == sharp.pixels;
    };
    // Each call ends by drawing the logo, so its time out of sight starts again with the next. One
    // minute hidden is too short for unloading, three are enough.
    EXPECT_TRUE(staysLoaded(3, true));
    EXPECT_TRUE(staysLoaded(1, false));
    EXPECT_FALSE(staysLoaded(3, false));
    EXPECT_TRUE(scene.Draw().pixels == sharp.pixels);
}

TEST(PackedPictures, LeaveOutTheirFinestCopyUntilTheScreenGrows)
{
    DrawnWorld scene(FULL_DETAIL_SIDE, FULL_DETAIL_SIDE, 3.2f);
    auto& renderer = SceneObject::Create("Logo").AddComponent<SpriteRenderer>();
    const auto whole = LoadAnew("title-logo");
    const auto reduced = LoadAnew("title-logo");
    const auto draw = [&](const std::shared_ptr<Sprite>& sprite, int side, float halfHeight) {
        Screen::Resize(side, side);
        renderer.sprite = sprite;
        scene.camera->size = halfHeight;
        return scene.Draw().pixels;
    };
    // Comes first, so that whole has its finest copy before the screen shrinks; reduced is first
    // drawn on the small one.
    const auto sharp = draw(whole, FULL_DETAIL_SIDE, 3.2f);

    // 320 pixels for 6.4 units are 50 a unit, half the picture's 100, so the finest copy isn't
    // needed. With 3.2 units they are 100 again and reduced lacks it.
    EXPECT_TRUE(draw(reduced, 320, 3.2f) == draw(whole, 320, 3.2f)) << "at half its size nothing is missing";
    EXPECT_FALSE(draw(reduced, 320, 1.6f) == draw(whole, 320, 1.6f));
    EXPECT_TRUE(draw(reduced, FULL_DETAIL_SIDE, 3.2f) == sharp);
}

TEST(PackedPictures, OfBackgroundsReplaceOneThatHasStoppedShowing)
{
    DrawnWorld scene(400, 400, 4);
    auto& first = SceneObject::Create("First").AddComponent<SpriteRenderer>();
    auto& second = SceneObject::Create("Second").AddComponent<SpriteRenderer>();
    first.sprite = LoadAnew("play-background");
    const PixelImage dusk = scene.Draw();
    second.sprite = LoadAnew("play-background_lakes");
    const PixelImage lakes = scene.Draw();
    second.sprite = nullptr;
    EXPECT_TRUE(DrawGradually().pixels == dusk.pixels) << "both showed, so both were loaded";

    for (int step = 0; step < 20; ++step)
        scene.world.Step(0.1f);
    // The former sprite is kept, so that the same picture can be shown again after the lakes have
    // taken its place.
    const auto former = std::exchange(first.sprite, LoadAnew("play-background_lakes"));
    EXPECT_TRUE(scene.Draw().pixels == lakes.pixels);
    first.sprite = former;
    EXPECT_FALSE(DrawGradually().pixels == dusk.pixels) << "it has to be unpacked again";
    EXPECT_TRUE(scene.Draw().pixels == dusk.pixels);
}

} // namespace
} // namespace vorpex
