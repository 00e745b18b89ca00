/*
 * Queues toasts and checks when they show, when they go and what is reported. The constructor
 * registers a view for two of the config classes, and Make builds a config whose callbacks write
 * "shows" and "gone" behind its text. The tests let time pass with Seconds and compare the diary,
 * so their waits depend on the one second that Make sets as duration.
 */
#include "platform/ui/Canvas.h"
#include "support/AssetFolder.h"
#include "support/KeepsDiary.h"
#include "support/ViewStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

// Has no view unless a test registers one. Deriving from the base config does not help, since the
// lookup goes by the exact class.
struct OtherToast : DOVToastBaseConfig {
};
struct StaleToast : DOVToastBaseConfig {
    bool IsStillValid() const override { return false; }
};

struct Toasts : testing::Test, KeepsDiary, ViewStage<Stage> {

    Toasts()
    {
        const auto view = AssetLibrary::Shared().Load<Template>("ui/ToastView");
        toasts.AddToastSupport<DOVToastBaseConfig>(view);
        toasts.AddToastSupport<StaleToast>(view);
    }
    template <class Config = DOVToastBaseConfig> std::shared_ptr<Config> Make(const std::string& text)
    {
        auto config = std::make_shared<Config>();
        config->text = text;
        config->showDuration = 1;
        config->icon = std::make_shared<Sprite>();
        config->showingCB = Write(text + " shows");
        config->dismissedCB = Write(text + " gone");
        return config;
    }
};

TEST_F(Toasts, ShowOneAfterTheOther)
{
    const auto first = Make("first");
    EXPECT_TRUE(toasts.EnqueueToast(first));
    // A toast that is no longer valid is still accepted, because validity is asked when its turn
    // comes. It then reports "gone" without ever having shown.
    EXPECT_TRUE(toasts.EnqueueToast(Make<StaleToast>("stale")));
    EXPECT_TRUE(toasts.EnqueueToast(Make("second")));
    EXPECT_FALSE(toasts.EnqueueToast(nullptr));
    EXPECT_FALSE(toasts.EnqueueToast(Make<OtherToast>("other"))) << "no view shows this class";
    Seconds(1.2f);
    EXPECT_EQ(TakeDiary(), "first shows ");
    Seconds(1);
    EXPECT_EQ(TakeDiary(), "first gone stale gone second shows ");
    EXPECT_EQ(first->icon, nullptr) << "its picture is freed";
    Seconds(2);
    EXPECT_EQ(TakeDiary(), "second gone ");
}

TEST_F(Toasts, StayInSightWhenTheScreenTurns)
{
    AssetFolder files(AssetFolder::Others::Visible);
    files.Write("templates/Turning.json", R"({
        "anchors": "stretch", "DOVToastController": { "layoutPrefabs": ["Tall", "Wide"] },
        "children": [
            { "name": "Tall", "active": false,
              "DOVToastElements": { "layoutType": { "orientation": "Portrait" }, "clickableArea": "Body",
                                    "toastLabel": "Body" },
              "children": [{ "name": "Body", "Button": {}, "TextLabel": {} }] },
            { "name": "Wide", "active": false,
              "DOVToastElements": { "layoutType": { "orientation": "Landscape" }, "clickableArea": "Body",
                                    "toastLabel": "Body" },
              "children": [{ "name": "Body", "Button": {}, "TextLabel": {} }] }
        ]
    })");
    // The class gets its own view with one layout per orientation, so turning the screen swaps the
    // element that displays the toast.
    toasts.AddToastSupport<OtherToast>(AssetLibrary::Shared().Load<Template>("Turning"));
    // Reads the alpha of the layout in use at the time of the call, so the same lambda measures
    // the wide layout first and the tall one after the turn.
    const auto opacity = [this] {
        const auto* view = toasts.Object().GetComponentInChildren<DOVToastController>();
        return view->currentlyDisplayedElement()
            ->GetClickableArea()
            .Object()
            .GetComponent<CanvasGroup>()
            ->alpha;
    };

    // This toast fades out in the tall layout and leaves it transparent. When the screen turns
    // back during "wide", that layout must become opaque again, or the running toast would vanish.
    toasts.EnqueueToast(Make<OtherToast>("tall"));
    Seconds(2.2f);
    EXPECT_EQ(TakeDiary(), "tall shows tall gone ");
    Screen::Resize(2160, 1080);
    toasts.EnqueueToast(Make<OtherToast>("wide"));
    Seconds(0.8f);
    EXPECT_EQ(opacity(), 1);
    Screen::Resize(1080, 2160);
    Seconds(0.1f);
    EXPECT_EQ(opacity(), 1) << "though the last toast of this layout has faded out";
}

TEST_F(Toasts, WaitWhileAViewIsDisplayed)
{
    DOVMessageBoxController& box = ui.CreateMessageBox();
    ui.ShowView(box);
    toasts.EnqueueToast(Make("patient"));
    // A second would be ample for the toast to show, so the empty diary means that it is held back
    // by the box. Once the box is dismissed, it comes by itself.
    Seconds(1);
    EXPECT_EQ(TakeDiary(), "");
    box.Dismiss();
    Seconds(0.5f);
    EXPECT_EQ(TakeDiary(), "patient shows ");
}

TEST_F(Toasts, EndEarlyOnlyOnceFullyShownAndIfTheyMay)
{
    const auto stubborn = Make("stubborn");
    stubborn->canBeDismissedEarly = false;
    toasts.EnqueueToast(stubborn);
    Seconds(0.1f);
    // Even a forced dismissal does nothing during the way in. Later, false respects
    // `canBeDismissedEarly` and true overrides it. The toast is gone after about 1.1 seconds,
    // earlier than one that runs its full time.
    toasts.DismissCurrentToast(true); // still on its way in
    Seconds(0.5f);
    EXPECT_EQ(toasts.GetState(), DOVToastSystem::ToastState::Showing);
    toasts.DismissCurrentToast(false);
    EXPECT_EQ(toasts.GetState(), DOVToastSystem::ToastState::Showing);
    toasts.DismissCurrentToast(true);
    Seconds(0.5f);
    EXPECT_EQ(TakeDiary(), "stubborn shows stubborn gone ");
}

TEST_F(Toasts, AreDroppedByKind)
{
    toasts.EnqueueToast(Make("plain"));
    toasts.EnqueueToast(Make<StaleToast>("stale"));
    // Matches the waiting toast by its own class and leaves the plain one, although that is of the
    // base class. Dropped toasts report "gone" even though they never showed.
    toasts.DismissToastsOfType<StaleToast>();
    EXPECT_EQ(TakeDiary(), "stale gone ");
    toasts.DequeueNextToast();
    EXPECT_EQ(TakeDiary(), "plain gone ");
    EXPECT_EQ(toasts.WaitingCount(), 0u);

    for (const float seconds : {0.05f, 0.7f}) { // while it slides in, and when it stands
        const auto shown = Make("shown");
        // With a duration of 10 seconds, an end within the 1.2 seconds waited below can come from
        // the dismissal alone. Unlike DismissCurrentToast, this dismissal also takes effect on a
        // toast that is still sliding in.
        shown->showDuration = 10;
        toasts.EnqueueToast(shown);
        Seconds(seconds);
        toasts.DismissToastsOfType<DOVToastBaseConfig>();
        Seconds(1.2f);
        EXPECT_EQ(TakeDiary(), "shown shows shown gone ");
    }
}

} // namespace
} // namespace vorpex
