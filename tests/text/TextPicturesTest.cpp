// Draws texts in many styles and sizes into build/pictures, for people to look at.
#include "platform/device/Screen.h"
#include "platform/draw/DrawList.h"
#include "platform/draw/RenderDevice.h"
#include "platform/text/WorldText.h"

#include "support/Folders.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

/// A text that stands in no scene.
class FreeText : public TextBlock
{
public:
    Rect box;
    std::shared_ptr<Material> material;
    // Keeps the material alive for as long as the text lives, while Draw hands on just the bare
    // pointer.
    void SetTextMaterial(std::shared_ptr<Material> newMaterial) override
    {
        material = std::move(newMaterial);
    }
    void Draw(DrawList& list, Color color) const { DrawText(list, {}, color, material.get()); }

protected:
    Rect TextBox() const override { return box; }
};

// Collects all texts in one list and draws them in a single frame. The test fails only if the
// picture can't be saved; how the texts look is left to the eye.
TEST(TextPictures, ShowStylesAndSizes)
{
    Screen::Set({.width = 1080, .height = 1400});
    if (!RenderDevice::Open("texts", 1080, 1400))
        GTEST_SKIP() << "No window can be had.";
    const auto title = AssetLibrary::Shared().Load<Font>("fonts/Title");
    DrawList list;
    const auto write = [&](float x, float y, std::string words, float size, std::shared_ptr<Font> font,
                           Color color, float outline, float drop) {
        FreeText text;
        text.box = {x, y, 0, 0};
        text.SetText(words);
        text.ChangeStyle().font = font;
        text.ChangeStyle().size = size;
        // Without an outline the material stays null, and a drop given alone has no effect.
        if (outline > 0) {
            text.material = std::make_shared<Material>(Material::Shader::Text);
            text.material->Set("_OutlineWidth", outline);
            text.material->Set("_OverlayColor", Color{0.173f, 0.086f, 0.314f});
            if (drop > 0) {
                text.material->Set("_UnderlayColor", Color{0.173f, 0.086f, 0.314f});
                // Negative because y grows upwards here, and the drop is to lie below the letters.
                text.material->Set("_UnderlayOffsetY", -drop);
            }
        }
        text.Draw(list, color);
    };
    // Starts 20 below the upper edge of 1400 and goes down from there.
    float y = 1380;
    // Outline and drop are fractions of the text size: 5 / 78 is an outline of 5 units at size 78.
    write(100, y, "Out of shots!", 78, title, Color::White(), 5 / 78.f, 4 / 78.f);
    y -= 100;
    write(100, y, "Play on", 76, title, Color::White(), 5 / 76.f, 3 / 76.f);
    y -= 100;
    write(100, y, "Watch a video", 56, title, Color::White(), 4 / 56.f, 3 / 56.f);
    y -= 100;
    write(100, y, "Level 24", 42, title, Color::White(), 4 / 42.f, 2 / 42.f);
    y -= 100;
    // The sizes add up to 564, so at 1.25 a line these rows take 705 and lead from y = 980 to 275.
    // The four below take another 185, which leaves the last line at 90. A further size would push
    // it off the picture.
    for (const float size : {20.0f, 28.0f, 42.0f, 60.0f, 84.0f, 130.0f, 200.0f}) {
        write(20, y, "Out of shots! 18 450", size, title, Color::White(), 0.06f, 0.04f);
        y -= size * 1.25f;
    }
    for (const float size : {20.0f, 28.0f, 40.0f, 60.0f}) {
        // Latin, Greek and Cyrillic letters and signs in one line, with no font given.
        write(20, y, "Only 9 bubbles to go! × ∞ äöüß Жук Ωμέγα", size, nullptr, Color{0.29f, 0.165f, 0.494f},
              0, 0);
        y -= size * 1.25f;
    }
    write(20, y,
          "Text with <b>bold</b>, <i>slanted</i>, <u>under</u>, <color=red>red</color>, "
          "<size=150%>large</size>",
          40, nullptr, Color{0.29f, 0.165f, 0.494f}, 0, 0);

    RenderDevice::BeginFrame();
    // Maps the screen's units to -1 to 1 on both axes: x = 540 gives 540 * 2 / 1080 - 1 = 0, the
    // middle.
    RenderDevice::Draw(list, {{2 / 1080.0f, 0, 0, 2 / 1400.0f, -1, -1},
                              nullptr,
                              Camera::ClearMode::Color,
                              {0.62f, 0.55f, 0.86f, 1}});
    EXPECT_TRUE(RenderDevice::SaveScreenshot(BuildFolder() / "pictures/text-styles.png"));
    RenderDevice::Present();
    RenderDevice::Close();
}

} // namespace
} // namespace vorpex
