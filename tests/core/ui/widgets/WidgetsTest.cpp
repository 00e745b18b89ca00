/*
 * Checks user interface widgets by building them from JSON descriptions on a test stage, touching
 * them at computed points, letting time pass and then looking at what changed. Most tests share
 * one fixture: listeners made by Write() add a word to a diary when an event fires, and
 * TakeDiary() hands over the words and empties it, so each expectation covers just the events
 * since the last one. Time moves through Seconds() and Frames(), so the durations between two
 * steps decide what a widget has done by then. Warnings are checked through a LogCapture created
 * just before the calls that should cause them.
 */
#include "core/app/KESDebugExceptionNotifier.h"
#include "core/tween/KESTweenManager.h"
#include "core/ui/layout/KESDebugSafeAreaInsets.h"
#include "core/ui/layout/KESDynamicGridGroupLayout.h"
#include "core/ui/layout/SafeAreaComponents.h"
#include "core/ui/widgets/Buttons.h"
#include "core/ui/widgets/HotSwapping.h"
#include "core/ui/widgets/KESImageFlasher.h"
#include "core/ui/widgets/KESInputBlocker.h"
#include "core/ui/widgets/KESToggleableContainer.h"
#include "core/ui/widgets/Toggles.h"
#include "platform/base/Log.h"
#include "platform/ui/Image.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/ScrollView.h"
#include "support/KeepsDiary.h"
#include "support/ViewStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

// Joins the diary and the stage, so a test can call Make(), Tap(), Seconds(), Write() and
// TakeDiary() as its own methods.
struct Widgets : testing::Test, KeepsDiary, ViewStage<Stage> {
    static Rect PlaceOf(const SceneObject& object) // in the parent, from its lower left corner
    {
        const RectTransform& rectangle = *object.GetRectTransform();
        const auto& parent = *object.Parent()->GetRectTransform();
        // Local coordinates count from the parent's pivot, so its rectangle's minimum is taken off
        // to count from the corner instead. Rounding the position lets tests compare it exactly in
        // spite of the conversion through world space.
        const Vector2 corner = parent.WorldToLocal(rectangle.WorldCorners()[0]).XY() - parent.GetRect().Min();
        return {std::round(corner.x), std::round(corner.y), rectangle.Size().x, rectangle.Size().y};
    }
};

TEST_F(Widgets, LongPressesAreNoClicks)
{
    SceneObject& box =
        Make(R"({ "name": "Button", "size": 200, "TouchCatcher": {}, "KESLongPressButton": {} })");
    auto& button = *box.GetComponent<KESLongPressButton>();
    button.onClick += Write("click");
    button.onLongPress += Write("long");
    const Vector2 middle = MiddleOf(box);
    // The box reaches 100 canvas units from its middle; this point is meant to lie beyond its
    // edge.
    const Vector2 outside = middle + Vector2{300, 0};

    Press(middle);
    // Half a second is still a click, while the 0.8 seconds further down are already a long press,
    // so the threshold must stay between the two.
    Seconds(0.5f);
    Release(middle);
    EXPECT_EQ(TakeDiary(), "click ") << "a short press";
    Press(middle);
    Seconds(0.8f);
    Release(middle);
    // This tap follows the release without a pause and must be ignored, just as the release itself
    // gave no click.
    Tap(middle);
    EXPECT_EQ(TakeDiary(), "long ") << "deaf for a moment afterwards";
    Seconds(0.2f);
    Press(middle);
    // A finger that stays down well after the long press was reported does give a click when it
    // lifts: 0.8 seconds brought only "long", a full second brings both words.
    Seconds(1);
    Release(middle);
    EXPECT_EQ(TakeDiary(), "long click ") << "lifted late";
    Press(middle);
    Move(outside);
    Seconds(1);
    Release(outside);
    EXPECT_EQ(TakeDiary(), "") << "slid off";
    // Hiding has to come first: the loop shows the box again after each pass, but nothing makes
    // the button interactable again.
    for (const bool isHidden : {true, false}) {
        Press(middle);
        Seconds(0.5f);
        if (isHidden)
            box.SetActive(false);
        else
            button.SetInteractable(false);
        // Together with the half second before, the finger is down for a whole second, enough for
        // a long press had the button still been available.
        Seconds(0.5f);
        Release(middle);
        box.SetActive(true);
        EXPECT_EQ(TakeDiary(), "") << "taken away from the finger";
    }
}

TEST_F(Widgets, AnInputBlockerSwallowsTheTouchesOfLaterSiblingsUntilItUnblocks)
{
    // The button comes after the blocker among the children and so lies above it. Blocking must
    // therefore do more than cover what is underneath.
    SceneObject& panel = Make(R"({ "name": "Panel", "size": 400, "children": [
        { "name": "Blocker", "size": 400, "TouchCatcher": {}, "KESInputBlocker": { "inputBlocker": "." } },
        { "name": "Button", "size": 200, "TouchCatcher": {}, "Button": {} } ] })");
    auto& blocker = *panel.FindChild("Blocker")->GetComponent<KESInputBlocker>();
    panel.FindChild("Button")->GetComponent<Button>()->onClick += Write("click");
    // The button ends 100 units from the middle and the blocker 200, so 150 units to the side only
    // the blocker can be hit. The scale factor turns canvas units into screen pixels.
    const Vector2 besideButton = MiddleOf(panel) + Vector2{150, 0} * canvas->ScaleFactor();
    Frames();
    EXPECT_FALSE(EventSystem::IsInterfaceAt(besideButton)) << "it starts unblocked";
    blocker.BlockInput();
    // Tapping the middle of the panel aims at the button, whose click must not arrive while input
    // is blocked.
    Tap(panel);
    EXPECT_EQ(TakeDiary(), "");
    blocker.UnblockInput();
    Tap(panel);
    EXPECT_EQ(TakeDiary(), "click ");
}

TEST_F(Widgets, AFadingScrollbarShowsWhileItsListMoves)
{
    SceneObject& list = Make(R"({ "name": "List", "size": 1000, "TouchCatcher": {},
        "ScrollView": { "content": "Content", "horizontal": false },
        "KESFadingScrollbar": { "targetScrollingArea": ".", "targetImage": "Bar" },
        "children": [{ "name": "Content", "anchors": "top stretch", "pivot": "top", "size": [0, 9000] },
                     { "name": "Bar", "size": [10, 1000], "Image": {} }] })");
    // A reference, not a copy, so that the later expectations read the current colour.
    const Color& bar = list.FindChild("Bar")->GetComponent<Image>()->color;
    Seconds(0.2f);
    EXPECT_EQ(bar.a, 0);
    Drag(MiddleOf(list), MiddleOf(list) + Vector2{0, 300}, 30);
    EXPECT_EQ(bar.a, 1);
    // Without this the list could glide on after the drag, and the wait before fading would not
    // start here.
    list.GetComponent<ScrollView>()->StopMovement();
    Seconds(0.4f);
    EXPECT_EQ(bar.a, 1) << "it waits half a second";
    // One second after the stop, half a second of waiting and half of fading have passed. An alpha
    // of 0.5 then means that the fade takes about a second, so 0.6 seconds later it is over.
    Seconds(0.6f);
    EXPECT_NEAR(bar.a, 0.5f, 0.05f);
    Seconds(0.6f);
    EXPECT_EQ(bar.a, 0);
}

TEST_F(Widgets, SimulatedNotchesFollowTheOrientation)
{
    // The insets are fractions of the screen's width or height, with one set for each orientation.
    KESDebugSafeAreaInsets notches{.portrait = {.left = 0.125f, .top = 0.25f},
                                   .landscape = {.right = 0.25f, .bottom = 0.125f}};
    Screen::Resize(1000, 2000);
    Frames(2);
    // While the simulation is not enabled, the safe area is the whole screen.
    EXPECT_EQ(notches.GetCurrSafeAreaRect(), (Rect{0, 0, 1000, 2000}));
    notches.enabled = true;
    // The left inset takes 0.125 * 1000 = 125 pixels and the top one 0.25 * 2000 = 500. Since y
    // counts from the bottom, the top inset shortens the height to 1500 and leaves y at 0.
    EXPECT_EQ(notches.GetCurrSafeAreaRect(), (Rect{125, 0, 875, 1500}));
    Screen::Resize(2000, 1000);
    Frames(2);
    // Now the landscape set counts: 0.25 * 2000 = 500 pixels go on the right, and 0.125 * 1000 =
    // 125 at the bottom, which also raises y to 125.
    EXPECT_EQ(notches.GetCurrSafeAreaRect(), (Rect{0, 125, 1500, 875}));
}

TEST_F(Widgets, TheExceptionNotifierNeverReachesThePlayer)
{
    // The notifier sits inside a panel so that the test can look for it through a parent that
    // stays, without holding a reference to an object that gets removed.
    Make(R"({ "name": "Panel", "children": [{ "name": "Notifier", "KESDebugExceptionNotifier": {} }] })");
    Frames();
    EXPECT_FALSE(canvas->Object().FindChild("Panel")->FindChild("Notifier"));
    EXPECT_FALSE(KESDebugExceptionNotifier::instance);
}

TEST_F(Widgets, EachPressHasOneRelease)
{
    SceneObject& box =
        Make(R"({ "name": "Button", "size": 200, "TouchCatcher": {}, "KESPressReleaseTMPButton": {} })");
    auto& button = *box.GetComponent<KESPressReleaseTMPButton>();
    button.onPress += Write("press");
    button.onRelease += Write("release");
    const Vector2 middle = MiddleOf(box);
    // The finger goes down on the button and lifts outside it, which still has to give a release.
    Drag(middle, middle + Vector2{300, 0});
    Tap(middle);
    EXPECT_EQ(TakeDiary(), "press release press release ");
    Press(middle);
    box.SetActive(false);
    // Hiding the button delivers the release at once, without waiting for the finger. When the
    // finger lifts later, no second one may follow.
    EXPECT_EQ(TakeDiary(), "press release ");
    Release(middle);
    EXPECT_EQ(TakeDiary(), "");
}

TEST_F(Widgets, AButtonMayOnlyLookDisabled)
{
    SceneObject& box = Make(R"({ "name": "Button", "size": 200, "Image": {}, "Button": {},
                                 "KESButtonVisualDisable": { "targetButton": "." } })");
    auto& button = *box.GetComponent<Button>();
    auto& looks = *box.GetComponent<KESButtonVisualDisable>();
    button.onClick += Write("click");
    // A copy, because the button's own colours are about to change and must be compared with these
    // at the end.
    const ColorBlock before = button.Colors();
    looks.VisuallyDisableButton();
    // The pressed state borrows the disabled colour too; otherwise a touch would show that the
    // button still works, as the tap below proves it does.
    EXPECT_EQ(button.Colors().pressedColor, before.disabledColor);
    Tap(box);
    EXPECT_EQ(TakeDiary(), "click ");
    looks.VisuallyEnableButton();
    EXPECT_EQ(button.Colors(), before);
}

TEST_F(Widgets, TabBarsKeepOneTabChosen)
{
    // Makes a fresh bar on each call, since a bar can be populated only once. Each toggle is 200
    // wide, and the layout group is told to leave widths alone, so the widths seen later are the
    // toggle group's doing.
    const auto makeBar = [this]() -> KESToggleGroup& {
        return *Make(R"({
            "name": "Bar", "size": [1000, 100],
            "KESToggleGroup": { "leftEndToggle": "Left", "middleToggle": "Middle", "rightEndToggle": "Right" },
            "HorizontalLayoutGroup": { "setsChildWidths": false },
            "children": [
                { "name": "Left", "size": [200, 100], "TouchCatcher": {}, "KESToggle": { "label": "Text" },
                  "children": [{ "name": "Text", "TextLabel": { "takesTouches": false } }] },
                { "name": "Middle", "size": [200, 100], "TouchCatcher": {}, "KESToggle": { "label": "Text" },
                  "children": [{ "name": "Text", "TextLabel": { "takesTouches": false } }] },
                { "name": "Right", "size": [200, 100], "TouchCatcher": {}, "KESToggle": { "label": "Text" },
                  "children": [{ "name": "Text", "TextLabel": { "takesTouches": false } }] }
            ] })")
                    .GetComponent<KESToggleGroup>();
    };
    KESToggleGroup& five = makeBar();
    // Records the index of each announced change. The initial choice made by Populate() is not
    // announced, as the diary later holds only the tapped tab.
    five.onSelectionChanged = Listener<int>([this](int index) { diary += std::to_string(index) + " "; });
    five.Populate({"a", "b", "c", "d", "e"}, 9);
    // Writes each tab as its label, then "+" if it is chosen and "!" if it is not switched on. The
    // chosen tab shows both signs.
    const auto state = [&] {
        std::string text;
        for (int i = 0; i < 5; ++i) {
            const KESToggle& toggle = *five.GetToggleAtIndex(i);
            text +=
                toggle.label->Text() + (toggle.IsOn() ? "+" : "") + (toggle.IsSwitchedOn() ? "" : "!") + " ";
        }
        return text;
    };
    EXPECT_EQ(state(), "a b c d e+! ") << "the last one for an index beyond it";
    // Tabs added between the left and right ends must also stand in index order among the
    // siblings, as that order decides their place in the bar.
    EXPECT_EQ(five.GetToggleAtIndex(3)->Object().SiblingIndex(), 3);
    Tap(five.GetToggleAtIndex(3)->Object());
    // The second tap hits the tab that is already chosen. It must neither clear the choice nor be
    // announced, hence the single "3 " in the diary.
    Tap(five.GetToggleAtIndex(3)->Object());
    EXPECT_EQ(state(), "a b c d+! e ");
    EXPECT_EQ(TakeDiary(), "3 ");

    const LogCapture log;
    five.Populate({"x", "y"});
    EXPECT_TRUE(log.Contains("already been populated"));
    KESToggleGroup& two = makeBar();
    // With only two tabs the middle toggle is not needed and is switched off. The last argument
    // asks for the width of three tabs: 3 * 200 = 600, shared by two, gives 300 each.
    two.Populate({"x", "y"}, 0, 3);
    EXPECT_FALSE(two.Object().FindChild("Middle")->IsSwitchedOn());
    EXPECT_EQ(two.GetToggleAtIndex(1)->GetRectTransform().Size().x, 300) << "as wide as three";
}

TEST_F(Widgets, ContainersSlideInAndOut)
{
    // Each parameter set lays a pivot of the drawer on a pivot of its target. Shown, bottom meets
    // bottom, so the lower edge is at 0; hidden, the drawer's top meets the target's bottom, so
    // the lower edge is at -300, its own height below.
    SceneObject& box = Make(R"({
        "name": "Drawer", "size": [400, 300],
        "CanvasGroup": {},
        "KESToggleableContainer": {
            "fadeCanvasGroup": ".",
            "showParameters": { "localPivot": "BottomCenter", "targetPivot": "BottomCenter" },
            "hideParameters": { "localPivot": "TopCenter", "targetPivot": "BottomCenter" }
        } })");
    auto& drawer = *box.GetComponent<KESToggleableContainer>();
    const auto height = [&] { return PlaceOf(box).y; };
    drawer.SetVisibility(false, Animate::No, Write("hidden"));
    EXPECT_EQ(height(), -300);
    drawer.SetVisibility(true, Animate::Yes, Write("shown"));
    Seconds(0.15f);
    EXPECT_EQ(TakeDiary(), "hidden ");
    EXPECT_GT(height(), -300);
    const float halfWay = height();
    // Turning round in the middle of the animation calls the waiting "shown" callback at once, so
    // no caller waits for ever. The drawer starts back from where it is instead of jumping to an
    // end.
    drawer.SetVisibility(false, Animate::Yes, Write("hidden"));
    EXPECT_EQ(TakeDiary(), "shown ") << "whoever waited goes on";
    EXPECT_EQ(height(), halfWay);
    Seconds(0.4f);
    EXPECT_EQ(height(), -300);
    EXPECT_EQ(box.GetComponent<CanvasGroup>()->alpha, 0);
    // Drops the "hidden" of the finished animation so that the next expectations see only the
    // following call.
    TakeDiary();
    drawer.SetVisibility(false, Animate::Yes, Write("hidden"));
    EXPECT_EQ(TakeDiary(), "") << "the animation's time passes, though there is nowhere to go";
    Seconds(0.4f);
    EXPECT_EQ(TakeDiary(), "hidden ");

    drawer.SetVisibility(true);
    Seconds(0.1f);
    // Hiding without animation must also end the running fade. The wait that follows gives a
    // leftover fade time to raise the alpha again, which would fail the last expectation.
    drawer.SetVisibility(false, Animate::No);
    Seconds(0.4f);
    EXPECT_EQ(box.GetComponent<CanvasGroup>()->alpha, 0) << "the fade that was under way has stopped";
}

TEST_F(Widgets, GridsDivideTheirRectangle)
{
    // Lays out the given number of cells in a grid of 300 x 200 and returns the lower left corner
    // of each, in child order.
    const auto places = [this](const char* settings, int count) {
        std::string children;
        for (int i = 0; i < count; ++i)
            children += std::string(i > 0 ? "," : "") + R"({ "name": "Cell", "size": 10 })";
        SceneObject& grid =
            Make(std::string(R"({ "name": "Grid", "size": [300, 200], "KESDynamicGridGroupLayout": )") +
                 settings + R"(, "children": [)" + children + "] }");
        std::string text;
        for (const auto& child : grid.Children()) {
            const Rect place = PlaceOf(*child);
            text += Format("{0},{1} ", place.x, place.y);
        }
        return text;
    };
    // Four cells in three columns need two rows, so each is 100 x 100. Filling starts at the upper
    // left, and the fourth cell opens the lower row.
    EXPECT_EQ(places(R"({ "columnConstraint": 3 })", 4), "0,100 100,100 200,100 0,0 ");
    // Two columns and two rows make cells of 150 x 100. From the lower right corner, rows fill
    // leftwards and then upwards.
    EXPECT_EQ(places(R"({ "columnConstraint": 2, "startCorner": "LowerRight" })", 3), "150,0 0,0 150,100 ");
    // With only the rows fixed, three cells need two columns, and filling runs down each column
    // before starting the next.
    EXPECT_EQ(places(R"({ "columnConstraint": 0, "rowConstraint": 2 })", 3), "0,100 0,0 150,100 ");
    // A grid given no usable column count must still lay out its children without throwing.
    EXPECT_NO_THROW(places(R"({ "columnConstraint": 0 })", 2));
    EXPECT_EQ(places("{}", 0), "");
}

TEST(SafeAreaWidgets, KeepClearOfTheNotch)
{
    // 2048 x 4096 canvas units, so a pixel is two units.
    ViewStage<Stage> stage(Screen::Facts{.width = 1024, .height = 2048, .insetTop = 50, .insetBottom = 20});
    SceneObject& moved = stage.Make(R"({ "name": "Frame", "anchors": "stretch", "margins": 10,
        "KESSafeAreaOffset": { "offsetOptions": { "top": true, "bottom": true }, "invertOffset": { "bottom": true } } })");
    RectTransform& rect = *moved.GetRectTransform();
    // The margin of 10 grows by the inset at the top: -10 - 100 = -110. The bottom is inverted and
    // moves outwards: 10 - 40 = -30.
    EXPECT_EQ(rect.OffsetMax(), (Vector2{-10, -110}));
    EXPECT_EQ(rect.OffsetMin(), (Vector2{10, -30}));
    // Deactivating takes the offset back and activating applies it anew, so repeated switching
    // must not add it up.
    moved.SetActive(false);
    EXPECT_EQ(rect.OffsetMax(), (Vector2{-10, -10}));
    moved.SetActive(true);
    EXPECT_EQ(rect.OffsetMax(), (Vector2{-10, -110}));

    // In overlap mode an edge moves only as far as it reaches into an inset. This label lies at
    // the very top, so it gets the full 100 there and nothing at the bottom.
    SceneObject& overlapping =
        stage.Make(R"({ "name": "Label", "anchors": "top stretch", "pivot": "top", "size": [0, 0],
        "KESSafeAreaOffset": { "offsetOptions": { "top": true, "bottom": true }, "useOverlapMode": true } })");
    EXPECT_NEAR(overlapping.GetRectTransform()->OffsetMax().y, -100, 0.01);
    EXPECT_EQ(overlapping.GetRectTransform()->OffsetMin().y, 0) << "it doesn't reach down there";

    SceneObject& padded = stage.Make(R"({ "name": "List", "size": 500,
        "VerticalLayoutGroup": { "padding": { "top": 5, "bottom": 5 } },
        "KESSafeAreaPadding": { "paddingOptions": { "top": true } } })");
    // The inset is added to the padding already set, 5 + 100 = 105; the bottom was not chosen and
    // keeps its 5.
    EXPECT_EQ(padded.GetComponent<LayoutGroup>()->Padding(), (LayoutPadding{0, 0, 105, 5}));
}

TEST_F(Widgets, SwapWhatTheyShow)
{
    SceneObject& box = Make(R"({ "name": "Lamp", "size": 100, "Image": {}, "KESHotSwapImage": {} })");
    auto& swapper = *box.GetComponent<KESHotSwapImage>();
    const auto bank = std::make_shared<KESHotSwapImageBank>();
    bank->items = {std::make_shared<Sprite>(), std::make_shared<Sprite>()};
    swapper.SetBank(bank);
    swapper.SwapTo(1);
    EXPECT_EQ(box.GetComponent<Image>()->GetSprite(), bank->items[1]);
    const LogCapture log;
    // The bank holds two sprites, so only 0 and 1 are valid. Both bad indices are logged with the
    // object's name and leave the current choice at 1.
    swapper.SwapTo(2);
    swapper.SwapTo(-1);
    EXPECT_TRUE(log.Contains("Lamp can not swap to index 2"));
    EXPECT_TRUE(log.Contains("Lamp can not swap to index -1"));
    EXPECT_EQ(swapper.GetCurrentHotSwapImageIndex(), 1);
    const auto smaller = std::make_shared<KESHotSwapImageBank>();
    smaller->Initialize(1);
    // Index 1 does not exist in a bank of one item, so the choice falls back to 0.
    swapper.SetBank(smaller);
    EXPECT_EQ(swapper.GetCurrentHotSwapImageIndex(), 0);
}

TEST_F(Widgets, HoldAPictureOnlyWhileItIsSeen)
{
    SceneObject& box = Make(R"({ "name": "Photo", "size": 100, "RawImage": {},
        "KESRawImageResourceLoader": { "resourceTexture": { "assetPath": "messages/gift" } } })");
    auto& image = *box.GetComponent<RawImage>();
    ASSERT_TRUE(image.texture);
    // Held weakly so that the test does not itself keep the texture alive, which would make the
    // last expectation fail.
    const std::weak_ptr<Texture> texture = image.texture;
    box.SetActive(false);
    EXPECT_FALSE(image.texture);
    box.SetActive(true);
    EXPECT_EQ(image.texture, texture.lock()) << "it was still there";
    // Waits out the delay after which a hidden picture is let go, to show that coming back in time
    // has cancelled it.
    Seconds(0.5f);
    EXPECT_EQ(image.texture, texture.lock());
    box.SetActive(false);
    // Hiding clears the image at once, but the texture may live a little longer for a quick
    // return. After half a second its last owner must be gone.
    Seconds(0.5f);
    EXPECT_TRUE(texture.expired());
}

TEST_F(Widgets, FlashUntilToldToStop)
{
    SceneObject& box = Make(R"({ "name": "Sign", "size": 100, "Image": {}, "KESImageFlasher": {
        "graphic": ".", "materialWithColorAdd": { "type": "Material", "_ColorAdd": "clear" } } })");
    auto& flasher = *box.GetComponent<KESImageFlasher>();
    // Asks the image for its material on each call, so the value comes from whichever material is
    // in use at that time.
    const auto added = [&] { return box.GetComponent<Image>()->GetMaterial()->GetColor("_ColorAdd").r; };
    flasher.SetFlashing(true);
    Seconds(0.3f);
    EXPECT_NEAR(added(), 0.9f, 0.1f);
    Seconds(0.5f);
    EXPECT_EQ(added(), 0) << "it rests between the flashes";
    // By now 1.8 seconds have passed since the start and a further flash is under way, so flashing
    // repeats by itself.
    Seconds(1);
    EXPECT_GT(added(), 0);
    flasher.SetFlashing(false);
    // Stopping must bring the added colour back to zero and not freeze it in the middle of the
    // flash.
    Seconds(0.1f);
    EXPECT_EQ(added(), 0);

    const LogCapture log;
    // Without a graphic there is nothing to flash; the call logs the object's name and what is
    // missing.
    Make(R"({ "name": "Plain", "KESImageFlasher": {} })").GetComponent<KESImageFlasher>()->SetFlashing(true);
    EXPECT_TRUE(log.Contains("KESImageFlasher, gameObject:Plain, Missing graphic"));
}

} // namespace
} // namespace vorpex
