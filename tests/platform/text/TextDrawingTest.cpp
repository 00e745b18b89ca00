/*
 * Draws texts and looks at the pixels, or asks labels for their size. The first test reads colours
 * along one row of a picture, the second compares a label's wishes with its measured text, and the
 * last keeps a picture of a sample sheet without judging it.
 */
#include "platform/text/WorldText.h"
#include "platform/ui/TextLabel.h"
#include "support/DrawnWorld.h"
#include "support/Stage.h"

namespace vorpex
{
namespace
{

constexpr Color32 INK{0x2C, 0x16, 0x50};
constexpr Color32 SKY{0, 0, 255};

TEST(TextDrawing, OutlinesLieBehindAllLettersOfAText)
{
    DrawnWorld drawn(200, 200, 5);
    drawn.camera->background = ToColor(SKY);
    WorldText& text = SceneObject::Create("Score").AddComponent<WorldText>();
    text.SetTextMaterial(AssetLibrary::Shared().Load<Material>("materials/TextOnColor"));
    text.ChangeStyle() = {.font = AssetLibrary::Shared().Load<Font>("fonts/Title"),
                          .size = 8,
                          .alignment = TextAlignment::Center,
                          .position = TextPosition::Middle,
                          .letterSpacing = -0.11f}; // so tight that outlines reach into the neighbours
    text.SetText("lll");
    const PixelImage image = drawn.Draw("text-outline");

    // From left to right at half the height: sky, ink, white, ink, white, ink, white, ink, sky.
    std::vector<Color32> seen;
    // Row 100 crosses the middle of the letters. Runs of one colour are noted once, and blended
    // pixels at the edges match none of the three colours and are skipped. An outline lying over a
    // neighbouring letter would break the expected sequence.
    for (int x = 0; x < image.width; ++x) {
        const Color32 pixel = image.At(x, 100);
        for (const Color32 known : {SKY, INK, Color32{}})
            if (IsNear(pixel, known) && (seen.empty() || seen.back() != known))
                seen.push_back(known);
    }
    const Color32 white;
    EXPECT_EQ(seen, (std::vector<Color32>{SKY, INK, white, INK, white, INK, white, INK, SKY}));

    text.color.a = 0;
    // The outline has to vanish along with the letters when the text's own alpha is 0.
    EXPECT_TRUE(IsNear(drawn.At(drawn.Draw(), {0, 0}), SKY));
}

TEST(TextDrawing, LabelsAskForTheRoomTheyNeed)
{
    Stage stage;
    SceneObject& object = stage.AddBox("Hint", {0, 0, 400, 100});
    TextLabel& label = object.AddComponent<TextLabel>();
    label.ChangeStyle().size = 50;
    label.SetMargins({10, 5, 10, 5});
    label.SetText("One line");
    // Height of one line with its margins, kept as the measure for the longer text below.
    const float lineHeight = label.GetSizeWish(Axis::Vertical).preferred;
    // The 20 are the left and right margins of 10 each.
    EXPECT_NEAR(label.GetSizeWish(Axis::Horizontal).preferred, label.TextBounds().width + 20, 0.1f);
    EXPECT_NEAR(label.TextBounds().x, label.GetRectTransform().GetRect().x + 10, 0.1f);

    label.SetText("A text that takes more than one line");
    // Not quite twice, because the upper and lower margins count once however many lines there
    // are.
    EXPECT_GT(label.GetSizeWish(Axis::Vertical).preferred, 1.8f * lineHeight);
}

/// All styles side by side in build/pictures, for people to look at.
TEST(TextDrawing, TheSampleSheetIsDrawn)
{
    Stage stage({.width = 1080, .height = 2160});
    ASSERT_TRUE(RenderDevice::Open("Texts", 1080, 2160));
    const auto sheet = AssetLibrary::Shared().Load<Template>("Samples/Texts");
    ASSERT_TRUE(sheet);
    sheet->Instantiate(&stage.canvas->Object());
    stage.Frames();
    RenderDevice::BeginFrame();
    Camera::RenderAll();
    // The picture is taken after the cameras have rendered and before the frame is presented.
    DrawnWorld::Keep(RenderDevice::CaptureFrame(), "texts");
    RenderDevice::Present();
}

} // namespace
} // namespace vorpex
