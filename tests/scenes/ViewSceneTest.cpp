/*
 * Shows the moving parts of the interface in action: popups on top of each other, a queue of
 * toasts, and one bubble for each easing. The first two run through the stage's own view and toast
 * managers, while the easings are tweeners that the test creates and starts itself. Screens turn
 * in the middle of animations on purpose, so the short times given to some steps matter: a longer
 * one would let the movement end first.
 */
#include "core/tween/TransformTweeners.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "support/GameBackdrop.h"
#include "support/ViewStage.h"
#include "support/WatchableScene.h"

namespace vorpex
{
namespace
{

TEST(PopupStackScene, StacksThreeAndTurns)
{
    ViewStage<WatchableScene> scene(
        "popup stack", Screen::Facts{.width = 1536, .height = 2048, .dotsPerInch = 264, .isTablet = true});
    scene.AddDimmer();
    ShowGameBehind(scene);
    const auto show = [&](const char* title, const char* text, const char* image) {
        DOVMessageBoxController& box = scene.ui.CreateMessageBox();
        box.SetTitle(title).SetMainText(text).SetButton1("Go on", {}, MessageBoxButtonColor::Green);
        if (*image)
            box.SetImage(image);
        scene.ui.ShowView(box);
    };
    scene.Do("One popup", [&] {
        show("Welcome", "A garden full of bubbles waits for you. Let us have a look!",
             "img_messagebox_welcome");
    });
    scene.Do("A second one covers it",
             [&] { show("A gift", "Take these coins along.", "BUBBLE_messagebox_currency_large_icon"); });
    // Only 0.1, so that the popup is still moving when the next step turns the tablet.
    scene.Do("A third one is on its way", [&] { show("One more thing", "Have fun!", ""); }, 0.1f);
    scene.Do("when the tablet turns", [&] { Screen::Resize(2048, 1536); });
    // Covered popups count as displayed too.
    EXPECT_EQ(scene.ui.DisplayedViews().size(), 3u);
    // Dismisses whichever view is on top, here the third; the second one comes to light.
    scene.Do("The second one is on top again",
             [&] { scene.ui.DismissView(*scene.ui.GetTopDisplayedView()); });
    scene.Do("All are gone", [&] { scene.ui.DismissAllViewsImmediately(); });
    EXPECT_FALSE(scene.ui.IsViewDisplayed());
}

TEST(ToastScene, ShowsAQueue)
{
    ViewStage<WatchableScene> scene("toasts");
    ShowGameBehind(scene);
    // Ties this kind of config to the template that shows it; this has to come before the first
    // toast of that kind is enqueued.
    scene.toasts.AddToastSupport<DOVToastBaseConfig>(AssetLibrary::Shared().Load<Template>("ui/ToastView"));
    const auto enqueue = [&](const char* text, const char* icon) {
        auto toast = std::make_shared<DOVToastBaseConfig>();
        toast->text = text;
        toast->showDuration = 1;
        if (*icon)
            toast->icon = AssetLibrary::Shared().Load<Sprite>(icon);
        scene.toasts.EnqueueToast(toast);
    };
    scene.Do(
        "A toast slides in",
        [&] {
            // Both are enqueued in one step, so the second has to wait for the first.
            enqueue("Three new goals!", "messages/goal_reached");
            enqueue("Symbols are on", "");
        },
        0.15f);
    scene.Do("and stays for a while", [] {}, 0.6f);
    // Nothing waits any more once the second toast has left the queue to be shown.
    scene.WaitUntil("The next one follows", [&] { return scene.toasts.WaitingCount() == 0; });
    scene.Do("The phone turns", [&] { Screen::Resize(2160, 1080); });
    // An empty queue is not enough here, as the last toast may still be showing; there must be no
    // current one either.
    scene.WaitUntil("All have been shown", [&] { return !scene.toasts.CurrentConfig(); });
}

TEST(EasingScene, ShowsAllSideBySide)
{
    ViewStage<WatchableScene> scene("easings");
    const auto bubble = AssetLibrary::Shared().Load<Sprite>("bubbles/bubble_blue");
    // The rows come from the names of the enum, so a new easing gets its line without a change
    // here. Each further one needs 136 of height.
    const auto rows = std::span(EnumNames<TweenEasing>::ROWS);
    constexpr float ROW_HEIGHT = 136;
    std::vector<std::shared_ptr<KESTweenerBase>> tweeners;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        // Counts down from the top: the first row is at 4096 - 150 = 3946, the second at 3810.
        const float y = 4096 - 150 - ROW_HEIGHT * static_cast<float>(i);
        SceneObject& name = scene.AddBox("Name", {60, y - 50, 500, 100});
        TextLabel& label = name.AddComponent<TextLabel>();
        label.ChangeStyle().size = 60;
        label.SetText(std::string(rows[i].name));
        SceneObject& runner = scene.AddBox("Bubble", {0, 0, 120, 120});
        runner.AddComponent<Image>().SetSprite(bubble);
        // Half the bubble's height is taken off y, as with the label's box above, to bring both to
        // the middle of the row. The tweeners are kept in the vector so that they can be started
        // together and asked later.
        tweeners.push_back(
            KESAnchoredPositionTweener::Create({740, y - 60}, {1640, y - 60}, *runner.GetRectTransform(),
                                               {.duration = 1,
                                                .easing = static_cast<TweenEasing>(rows[i].value),
                                                .style = PlayStyle::PingPongOnce}));
    }
    scene.Do(
        "They set out together",
        [&] {
            // Started in one go after all have been made, so that differences between the bubbles
            // come from the easings alone.
            for (const auto& tweener : tweeners)
                tweener->Start();
        },
        0.3f);
    // 0.3 and 0.4 make 0.7, less than the duration of 1, so the bubbles are still under way.
    scene.Do("and spread", [] {}, 0.4f);
    scene.WaitUntil("All are back", [&] {
        return std::all_of(tweeners.begin(), tweeners.end(),
                           [](const auto& tweener) { return tweener->TweenCompleted(); });
    });
}

} // namespace
} // namespace vorpex
