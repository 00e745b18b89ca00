/*
 * Turns the pages of a help popup by buttons, drags and direct calls, and checks which page and
 * dot show afterwards. Shown waits for a turn to end and sums up the popup in a short text, while
 * Flashes watches a button over time. The popup is created with the fixture but not shown, so a
 * test can configure it before ShowView.
 */
#include "framework/ui/paged/DOVFTUEHelpController.h"
#include "platform/ui/Image.h"
#include "platform/ui/controls/Button.h"
#include "support/ShownParts.h"
#include "support/ViewStage.h"
#include "support/WatchableScene.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct PagedPopup : testing::Test, ViewStage<WatchableScene> {
    PagedPopup() : ViewStage("paged popup", Screen::Facts{.width = 540, .height = 1080, .dotsPerInch = 320})
    {
        AddDimmer();
        popup->SetOnCloseButtonPressed([this] { popup->Dismiss(); });
    }
    // This initializer runs after the base classes are built and before the constructor's body,
    // which already uses `popup`.
    Ref<DOVFTUEHelpController> popup = ui.InstantiateMultiLayoutUI<DOVFTUEHelpController>(
        AssetLibrary::Shared().Load<Template>("Samples/Help"));

    SceneObject& Part(std::string_view name) const { return ShownPart(popup->Object(), name); }
    /// After any turn has ended: the texts that show, and the dots.
    std::string Shown()
    {
        Frames(30);
        std::string shown;
        // A page that is not fully opaque is marked as faded, which reveals a turn that stopped
        // halfway. On the second of three pages the result is "two .*.".
        for (const auto* page : popup->Object().GetComponentsInChildren<DOVPaginatedPopupPage>())
            shown += page->pageText() + (page->group().alpha == 1 ? " " : " faded ");
        for (const Image* dot : Part("Dots").GetComponentsInChildren<Image>())
            shown += dot->color.a == 1 ? "*" : ".";
        return shown;
    }
    bool Flashes(std::string_view button)
    {
        bool flashes = false;
        // All 90 frames run even after a flash was seen, so a call always moves the time on by the
        // same amount. An image without a material counts as not flashing.
        for (int frame = 0; frame < 90; ++frame, Frames())
            if (const auto material = Part(button).GetComponentInChildren<Image>()->GetMaterial())
                flashes |= material->GetColor("_ColorAdd").r > 0.5f;
        return flashes;
    }
};

TEST_F(PagedPopup, TurnsOnePageForATapOrADrag)
{
    Do("first page", [&] { ui.ShowView(*popup); });
    EXPECT_EQ(Shown(), "one *..");
    EXPECT_FALSE(Part("Previous").GetComponent<Button>()->IsInteractable());
    Tap(Part("Next"));
    Tap(Part("Next"));
    EXPECT_EQ(Shown(), "two .*.") << "no turn during a turn";

    // Each drag starts from the page where the one before ended. Speed decides and not length: 8
    // steps of 19 pixels cover 152 and turn nothing, while 5 steps of 20 cover 100 and do.
    const struct {
        const char* why;
        Vector2 step; // pixels in each frame
        int frames;
        const char* shown;
    } drags[] = {
        {"too slow for this screen", {-19, 0}, 8, "two .*."},
        {"more upwards than sideways", {-25, 30}, 5, "two .*."},
        {"to the left", {-20, 0}, 5, "three ..*"},
        {"beyond the end", {-20, 0}, 5, "three ..*"},
        {"a long one turns once", {20, 0}, 40, "two .*."},
    };
    for (const auto& drag : drags) {
        const Vector2 start = MiddleOf(Part("Pages"));
        // The extra hundredth keeps rounding from pushing a step of 20 under the limit: it becomes
        // 20.2, while 19 becomes 19.19 and stays too slow.
        Drag(start, start + drag.step * 1.01f * static_cast<float>(drag.frames), drag.frames);
        EXPECT_EQ(Shown(), drag.shown) << drag.why;
    }
}

TEST_F(PagedPopup, JumpsAndTakesOtherPagesEvenDuringATurn)
{
    ui.ShowView(*popup);
    popup->OnNextButtonPressed();
    Frames(3);
    // Page 0 is taken although a turn is running. With three pages, -1 and 3 are out of range and
    // must leave that choice alone.
    for (const int index : {0, -1, 3})
        popup->ShowPage(index);
    EXPECT_EQ(Shown(), "one *..");

    DOVPaginatedPopupElements& layout = popup->DisplayedLayout();
    const auto pages = layout.GetPages();
    popup->OnNextButtonPressed();
    // The new pages arrive in the middle of a turn to "two". The popup starts over at the first of
    // them, with two dots instead of three.
    layout.SetPages({pages[2], pages[1]});
    EXPECT_EQ(Shown(), "three *.");
}

TEST_F(PagedPopup, CanInsistOnBeingReadToTheEnd)
{
    popup->SetKeepOpenUntilEnd(true);
    ui.ShowView(*popup);
    Frames(30);
    Key("Escape");
    Tap({10, 10});
    Tap(Part("CloseButton"));
    EXPECT_FALSE(Flashes("Next")) << "not in the first seconds";
    Frames(150);
    EXPECT_TRUE(Flashes("Next"));

    // Having reached the last page once is enough. Back on the middle page, the close button
    // flashes instead of "Next", and a tap outside closes the popup.
    popup->ShowPage(2);
    popup->ShowPage(1);
    Frames(250);
    EXPECT_FALSE(Flashes("Next"));
    EXPECT_TRUE(Flashes("CloseButton"));
    Tap({10, 10});
    Frames(30);
    EXPECT_FALSE(popup);
}

} // namespace

} // namespace vorpex
