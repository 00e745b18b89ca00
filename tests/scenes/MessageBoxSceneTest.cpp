/*
 * Shows message boxes over a dimmed game and answers them by taps. The callbacks given to a box
 * write words into the fixture's diary, so comparing the whole diary checks which callbacks ran,
 * how often and in which order. One test follows a short question until its object is gone, the
 * other a long text with a link and a check box while the tablet turns.
 */
#include "platform/ui/TextLabel.h"
#include "support/GameBackdrop.h"
#include "support/KeepsDiary.h"
#include "support/ShownParts.h"
#include "support/ViewStage.h"
#include "support/WatchableScene.h"

namespace vorpex
{
namespace
{

struct MessageBoxScene : testing::Test, KeepsDiary {
};

TEST_F(MessageBoxScene, AsksWithTwoButtons)
{
    ViewStage<WatchableScene> scene("message box");
    scene.AddDimmer();
    ShowGameBehind(scene);

    DOVMessageBoxController& box = scene.ui.CreateMessageBox();
    box.SetTitle("Colour symbols")
        .SetMainText("Each colour can show a small picture of its own. Shall we switch the pictures on?")
        .SetImage("BUBBLE_messagebox_try_symbols")
        .SetButton1("Yes, please", Write("yes"), MessageBoxButtonColor::Green)
        .SetButton2("No, thanks", Write("no"), MessageBoxButtonColor::Blue)
        .SetOnDismissedAction(Write("leaves"))
        .SetOnDismissedCompleteAction(Write("gone"));
    scene.Do("It swells up", [&] { scene.ui.ShowView(box); }, 0.15f);
    scene.Do("and asks", [] {});
    // Kept to see at the end that the object is gone. The plain references to the box and its
    // button must not be used after that.
    const Ref<SceneObject> object(box.Object());
    SceneObject& yes = ShownPart(box.Object(), "Button1");
    scene.Do(
        "A tap answers",
        [&] {
            scene.Tap(yes);
            scene.Tap(yes);
        },
        0.1f);
    // The dismissal is reported before the answer of the button. "gone" is still missing here, as
    // it comes only when the box has finished leaving.
    EXPECT_EQ(diary, "leaves yes ") << "once, though tapped twice";
    scene.Do("The game goes on", [] {});
    EXPECT_EQ(diary, "leaves yes gone ");
    EXPECT_FALSE(object);
}

TEST_F(MessageBoxScene, TellsLongStoriesOnATurningTablet)
{
    ViewStage<WatchableScene> scene(
        "long message", Screen::Facts{.width = 1536, .height = 2048, .dotsPerInch = 264, .isTablet = true});
    scene.AddDimmer();
    ShowGameBehind(scene);

    DOVMessageBoxController& box = scene.ui.CreateMessageBox();
    // The link's name has to be the key given to EnableTouchOnTextLinks, or the tap finds no
    // callback.
    std::string story = "Before you play on, please read our <link=\"TOS\"><u>terms of service</u></link>.";
    for (int i = 0; i < 9; ++i)
        story += " They tell what we promise you and what we ask of you, in plain words and in as few as we "
                 "could.";
    box.SetTitle("Good to know")
        .SetMainText(story)
        .SetCheckBox("Don't show this again", false)
        .SetButton1("Got it", Write("read"), MessageBoxButtonColor::Green)
        .SetCancelable(false);
    box.SetButton2Active(false);
    box.EnableTouchOnTextLinks({{"TOS", Write("terms")}});
    scene.Do("A long text shows through a window", [&] { scene.ui.ShowView(box); });

    auto& message = *ShownPart(box.Object(), "Message").GetComponent<TextLabel>();
    scene.Do("Its link answers a tap", [&] {
        // Boxes of links are in the label's own coordinates, so the middle goes through the world
        // to the screen before it is tapped. With no link in the layout, at() throws instead of
        // tapping somewhere else.
        const Rect link = message.Layout().Links().at(0).boxes.at(0);
        scene.Tap(scene.interfaceCamera->WorldToScreen(message.GetTransform().LocalToWorld(link.Center())));
    });
    EXPECT_EQ(diary, "terms ");
    scene.Do("The box is ticked", [&] { scene.Tap(ShownPart(box.Object(), "CheckBox")); });
    scene.Do("The tablet turns", [&] { Screen::Resize(2048, 1536); });
    EXPECT_TRUE(box.IsChecked());
    // The back button counts as handled although the box stays.
    EXPECT_TRUE(scene.ui.OnAndroidBackButtonPressed());
    EXPECT_TRUE(scene.ui.IsViewDisplayed(box)) << "it can't be cancelled";
    scene.Do("It turns back while the box leaves", [&] {
        scene.Tap(ShownPart(box.Object(), "Button1"));
        Screen::Resize(1536, 2048);
    });
    EXPECT_EQ(diary, "terms read ");
    EXPECT_FALSE(scene.ui.IsViewDisplayed());
}

} // namespace
} // namespace vorpex
