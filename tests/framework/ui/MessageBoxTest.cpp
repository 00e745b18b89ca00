/*
 * Shows message boxes and checks their texts, pictures, buttons, input and scrolling through the
 * parts that are visible. Boxes are set up either from one description or by chained calls on a
 * controller, before or after they are shown. Part searches the box that is showing, so it needs a
 * shown box, and callbacks leave their words in the diary.
 */
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "support/KeepsDiary.h"
#include "support/ShownParts.h"
#include "support/ViewStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct MessageBoxes : testing::Test, KeepsDiary, ViewStage<Stage> {
    DOVMessageBoxController& Shown() { return *ui.GetShowingUI<DOVMessageBoxController>(); }
    // Throws when no such part is visible, which the tests use to prove that a button, picture or
    // scrollbar is absent.
    SceneObject& Part(std::string_view name) { return ShownPart(Shown().Object(), name); }
};

TEST_F(MessageBoxes, AreSetUpFromTheirDescription)
{
    ui.ShowMessageBox({.bodyText = "Hello",
                       .button1Text = "Yes",
                       .button1Color = {0, 1, 0, 1},
                       .button1Action = Write("yes"),
                       .cancelAction = Write("cancelled"),
                       .dismissAction = Write("leaves"),
                       .dismissCompleteAction = Write("gone")});
    EXPECT_EQ(Part("Message").GetComponent<TextLabel>()->Text(), "Hello");
    SceneObject& yes = Part("Button1");
    EXPECT_EQ(yes.GetComponentInChildren<TextLabel>()->Text(), "Yes");
    EXPECT_EQ(dynamic_cast<Image&>(*yes.GetComponent<Button>()->targetGraphic).GetSprite()->AssetPath(),
              "popup/button_green");
    EXPECT_THROW(Part("Button2"), std::runtime_error) << "without a text there is no second button";
    EXPECT_THROW(Part("Picture"), std::runtime_error);

    // The box gets time to arrive before Back is pressed, and time to leave afterwards, because
    // "gone" is reported at the end of its way out. Back counts as cancelling, so "cancelled"
    // comes before "leaves".
    Frames(30);
    EXPECT_TRUE(ui.OnAndroidBackButtonPressed());
    Frames(30);
    EXPECT_EQ(TakeDiary(), "cancelled leaves gone ");
}

TEST_F(MessageBoxes, FindTheirPicturesByName)
{
    DOVMessageBoxController& box = ui.CreateMessageBox();
    ui.ShowView(box);
    // A file extension is dropped, so both spellings lead to the same asset.
    for (const char* name : {"img_messagebox_wifi", "img_messagebox_wifi.png"}) {
        box.SetImage(name);
        EXPECT_EQ(Part("Picture").GetComponent<Image>()->GetSprite()->AssetPath(),
                  "MessageBox_Images/img_messagebox_wifi");
    }
}

TEST_F(MessageBoxes, MirrorWhatIsTypedAndTickedInEveryLayout)
{
    AssetFolder files(AssetFolder::Others::Visible);
    // Adds a second layout for landscape to the standard box. The file has to be written before
    // the template is loaded by its name below.
    files.Write("templates/TwoLayouts.json", R"({
        "template": "ui/MessageBox", "DOVMessageBoxController": { "layoutPrefabs": ["Layout", "Wide"] },
        "children": [{ "template": "ui/MessageBoxLayout", "name": "Wide",
                       "DOVMessageBoxElements": { "layoutType": { "orientation": "Landscape" } } }]
    })");
    auto& box = *ui.InstantiateMultiLayoutUI<DOVMessageBoxController>(
        AssetLibrary::Shared().Load<Template>("TwoLayouts"));
    // These calls go to the controller before any layout is displayed, and the values must reach
    // whichever layout is shown later.
    box.SetCheckBox("Remember", false);
    box.SetInputFieldActive(true);
    box.SetInputField(InputField::ContentType::IntegerNumber,
                      Listener<const std::string&>([this](const std::string& text) { diary += text + " "; }));
    ui.ShowView(box);
    Frames(30);
    Tap(Part("InputField"));
    // The integer field refuses "x" and reports nothing for it, so the listener hears "4" and then
    // "42".
    Type("4");
    Type("x");
    Type("2");
    EXPECT_EQ(TakeDiary(), "4 42 ");
    Tap(Part("CheckBox"));
    // The wide screen brings in the other layout, which must take over the tick and the typed
    // text.
    Screen::Resize(2160, 1080);
    Frames(2);
    EXPECT_EQ(box.DisplayedLayout().Object().Name(), "Wide");
    EXPECT_TRUE(box.IsChecked());
    EXPECT_EQ(box.GetInputFieldText(), "42");
    // With true as the second argument, a text set by code reaches the listener just like a typed
    // one.
    box.SetInputFieldText("7", true);
    EXPECT_EQ(TakeDiary(), "7 ");
}

TEST_F(MessageBoxes, ReplaceAButtonThatIsSetTwice)
{
    DOVMessageBoxController& box = ui.CreateMessageBox();
    // The second call must replace the action along with the label; if both actions were kept, one
    // tap would write "old" too. The last call keeps the box open after the tap.
    box.SetButton1("Old", Write("old"), MessageBoxButtonColor::Blue)
        .SetButton1("New", Write("new"), MessageBoxButtonColor::Blue)
        .SetDismissOnButton1Click(false);
    ui.ShowView(box);
    Frames(30);
    Tap(Part("Button1"));
    EXPECT_EQ(TakeDiary(), "new ");
    EXPECT_TRUE(ui.IsViewDisplayed(box));
}

TEST_F(MessageBoxes, GiveBothButtonsTheTextSizeOfTheLongerLabel)
{
    DOVMessageBoxController& box = ui.CreateMessageBox();
    ui.ShowView(box.SetButton1("Yes", {}, MessageBoxButtonColor::Green));
    const auto sizeOn = [this](const char* button) {
        return Part(button).GetComponentInChildren<TextLabel>()->Layout().FontSize();
    };
    // The size is read after a frame, when the labels have been laid out with their new texts.
    Frames();
    const float alone = sizeOn("Button1");

    box.SetButton2("No, perhaps some other time", {}, MessageBoxButtonColor::Blue);
    Frames();
    EXPECT_LT(sizeOn("Button2"), alone);
    EXPECT_NEAR(sizeOn("Button1"), sizeOn("Button2"), 0.5f);

    // Hiding the longer label must give the first button its old size back, so the shared size
    // depends on visible buttons alone.
    box.SetButton2Active(false);
    Frames();
    EXPECT_EQ(sizeOn("Button1"), alone);
}

TEST_F(MessageBoxes, ShowALongTextUpToTheirLimitBesideAScrollbar)
{
    DOVMessageBoxController& box = ui.CreateMessageBox();
    ui.ShowView(box.SetMainText("Short."));
    Frames(30);
    EXPECT_THROW(Part("Scrollbar"), std::runtime_error);

    std::string story;
    for (int i = 0; i < 40; ++i)
        story += "And so it went on. ";
    box.SetMainText(story);
    Frames(2);
    EXPECT_NO_THROW(Part("Scrollbar"));
    const TextLayout& text = Part("Message").GetComponent<TextLabel>()->Layout();
    // The comparison holds just when the text is taller than the whole window. For a text from 0
    // to 900 in a window of 600, 900 - 600 = 300 is greater than 0.
    const float lowerEdge = text.Bounds().Max().y - Part("MessageWindow").GetRectTransform()->Size().y;
    EXPECT_GT(lowerEdge, text.Bounds().y) << "some of it is hidden";
}

} // namespace
} // namespace vorpex
