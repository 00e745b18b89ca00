/*
 * Plays fingers on a stage and checks which objects hear of them, and in what order. Ears write
 * the events they get into one shared log, and Heard() hands it out and empties it, so each check
 * covers what happened since the last one. Boxes are placed in units, but touches are given in
 * pixels, with 2048 units to 1080 pixels. Much depends on order: of siblings on the screen, and of
 * components on an object.
 */
#include "platform/ui/PointerEvents.h"

#include "platform/ui/BoxCollider.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/RectMask.h"
#include "platform/ui/TouchCatcher.h"
#include "platform/ui/controls/Button.h"
#include "support/Stage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

/// Writes down what its object hears.
class Ear : public Component, public PointerHandler
{
public:
    // Has to be set before the first event, as Note writes through it unchecked.
    std::string* log = nullptr;
    std::string deaf; // kinds that it doesn't handle

    // Looks for the name anywhere in the string, so "BeginDrag" makes it deaf to "Drag" as well.
    bool Handles(PointerEventKind kind) const override { return deaf.find(NameOf(kind)) == deaf.npos; }
    void OnPointerDown(const PointerEvent&) override { Note("Down"); }
    void OnPointerUp(const PointerEvent&) override { Note("Up"); }
    void OnPointerClick(const PointerEvent&) override { Note("Click"); }
    void OnPointerEnter(const PointerEvent&) override { Note("Enter"); }
    void OnPointerExit(const PointerEvent&) override { Note("Exit"); }
    void OnBeginDrag(const PointerEvent&) override { Note("BeginDrag"); }
    void OnDrag(const PointerEvent&) override { Note("Drag"); }
    void OnEndDrag(const PointerEvent&) override { Note("EndDrag"); }

private:
    // Gives entries such as "ADown ", each with a space behind it, so expected strings end with
    // one too.
    void Note(const char* what) { *log += Object().Name() + what + " "; }
};

struct PointersOnScreen : testing::Test {
    // Entering and leaving are left out by default, which keeps the expected logs short. An empty
    // string hears everything.
    Ear& Listen(SceneObject& object, std::string deaf = "Enter Exit")
    {
        auto& ear = object.AddComponent<Ear>();
        ear.log = &log;
        ear.deaf = std::move(deaf);
        return ear;
    }
    SceneObject& AddTarget(const char* name, const Rect& place, SceneObject* parent = nullptr)
    {
        SceneObject& box = stage.AddBox(name, place, parent);
        // The image is what touches hit. A box without one is no target by itself.
        box.AddComponent<Image>();
        return box;
    }
    std::string Heard() { return std::exchange(log, {}); }

    std::string log; // outlives the stage, whose objects speak to the last
    Stage stage;     // 1080 x 2160 pixels are 2048 x 4096 units
};

TEST_F(PointersOnScreen, APressIsReleasedBeforeItClicks)
{
    Listen(AddTarget("A", {0, 0, 400, 400}), "");
    stage.Press({100, 100});
    EXPECT_EQ(Heard(), "AEnter ADown ");
    // Four pixels are too few for a drag, so it is a click. The exit comes last, because a lifted
    // finger is over nothing.
    stage.Release({104, 100});
    EXPECT_EQ(Heard(), "AUp AClick AExit ");

    stage.Press({100, 100});
    // The box is 400 units wide, about 211 pixels, so this is well outside. It is left before the
    // drag begins.
    stage.Move({600, 600});
    stage.Release({600, 600});
    EXPECT_EQ(Heard(), "AEnter ADown AExit ABeginDrag ADrag AUp AEndDrag ") << "released elsewhere: no click";

    stage.Press({100, 100});
    stage.Move({600, 600});
    stage.Move({110, 100});
    // Throws away what the press and the moves wrote, as only the release matters here.
    Heard();
    stage.Release({110, 100});
    EXPECT_EQ(Heard(), "AUp AClick AEndDrag AExit ") << "a drag that comes back clicks all the same";
}

TEST_F(PointersOnScreen, LaterSiblingsAndChildrenLieInFront)
{
    SceneObject& a = AddTarget("A", {0, 0, 400, 400});
    SceneObject& b = AddTarget("B", {0, 0, 400, 400});
    Listen(a);
    Listen(b);
    stage.Tap({50, 50});
    EXPECT_EQ(Heard(), "BDown BUp BClick ");
    // Changes nothing but the order among siblings, and that alone decides who is hit.
    a.MoveInFrontOfSiblings();
    stage.Tap({50, 50});
    EXPECT_EQ(Heard(), "ADown AUp AClick ");

    // The label is in front but has no ear, so its parent gets the touch.
    SceneObject& label = AddTarget("Label", {0, 0, 400, 400}, &a);
    stage.Tap({50, 50});
    EXPECT_EQ(Heard(), "ADown AUp AClick ") << "what doesn't handle touches hands them up";
    // Both have to stop taking touches before B behind them can be reached.
    label.GetComponent<Image>()->takesTouches = false;
    a.GetComponent<Image>()->takesTouches = false;
    stage.Tap({50, 50});
    EXPECT_EQ(Heard(), "BDown BUp BClick ") << "what is no target lets them through";
    a.GetComponent<Image>()->takesTouches = true;
    // The image takes touches again, but its group refuses them for everything on the object.
    a.AddComponent<CanvasGroup>().takesTouches = false;
    stage.Tap({50, 50});
    EXPECT_EQ(Heard(), "BDown BUp BClick ");
}

TEST_F(PointersOnScreen, TheInterfaceCoversTheWorld)
{
    SceneObject& far = SceneObject::Create("Far");
    SceneObject& near = SceneObject::Create("Near");
    // Moved half a unit aside, so that the two overlap in the middle and a strip on the left
    // belongs to Far alone. At -0.8 the tap meets Far, which reaches to -1, but not Near, which
    // begins at -0.5.
    near.GetTransform().SetLocalPosition({0.5f, 0, -1});
    for (SceneObject* object : {&far, &near}) {
        object->AddComponent<BoxCollider>().size = {2, 2};
        Listen(*object);
    }
    stage.Tap(far);
    EXPECT_EQ(Heard(), "NearDown NearUp NearClick ") << "the smaller depth is nearer";
    stage.Tap(stage.worldCamera->WorldToScreen({-0.8f, 0}));
    EXPECT_EQ(Heard(), "FarDown FarUp FarClick ");

    // Covers the whole screen. It has no ear, yet the touch doesn't go through to the world.
    SceneObject& cover = AddTarget("Cover", {0, 0, 2048, 4096});
    stage.Tap(far);
    EXPECT_EQ(Heard(), "");
    // The cover goes first, so the silence that follows can only come from the events being off.
    cover.SetActive(false);
    stage.events->Object().SetActive(false);
    stage.Tap(far);
    EXPECT_EQ(Heard(), "") << "without events there is silence everywhere";
}

TEST_F(PointersOnScreen, ADragBeyondTheThresholdTakesThePressFromAButton)
{
    SceneObject& list = AddTarget("List", {0, 0, 1000, 1000});
    SceneObject& row = AddTarget("Row", {0, 0, 1000, 200}, &list);
    // The list hears only drags and the row only presses, like a scrolling list with buttons in
    // it.
    Listen(list, "Down Up Click Enter Exit");
    Listen(row, "BeginDrag Drag EndDrag Enter Exit");
    stage.Press({50, 50});
    stage.Move({50, 60});
    EXPECT_EQ(Heard(), "RowDown ") << "10 of 15 pixels";
    // Now 16 pixels from the press and beyond the 15. The row is released without a click before
    // the list's drag begins, so on lifting the finger only the drag is left to end.
    stage.Move({50, 66});
    EXPECT_EQ(Heard(), "RowUp ListBeginDrag ListDrag ");
    stage.Release({50, 66});
    EXPECT_EQ(Heard(), "ListEndDrag ");
}

TEST_F(PointersOnScreen, FingersCountSeparately)
{
    SceneObject& a = AddTarget("A", {0, 0, 400, 400});
    SceneObject& b = AddTarget("B", {1000, 0, 400, 400});
    Listen(a);
    Listen(b);
    // The last argument is the finger. Each has its own press, so the two overlap without mixing
    // up their clicks.
    stage.Press(stage.MiddleOf(a), 0);
    stage.Press(stage.MiddleOf(b), 1);
    stage.Release(stage.MiddleOf(a), 0);
    stage.Release(stage.MiddleOf(b), 1);
    EXPECT_EQ(Heard(), "ADown BDown AUp AClick BUp BClick ");

    stage.events->allowsMultiTouch = false;
    stage.Press(stage.MiddleOf(a), 0);
    // With one finger at a time, the second is ignored while the first is down, and the first
    // still gets its click.
    stage.Tap(stage.MiddleOf(b), 1);
    stage.Release(stage.MiddleOf(a), 0);
    EXPECT_EQ(Heard(), "ADown AUp AClick ");
}

TEST_F(PointersOnScreen, SwitchingEventsOffEndsAPressWithoutClick)
{
    SceneObject& a = AddTarget("A", {0, 0, 400, 400});
    Listen(a);
    // Added after the ear, so "Down" is written before events are switched off in the middle of
    // that same press. The press still has to be closed with an "Up".
    a.AddComponent<PointerTrigger>().On(PointerEventKind::Down) += Listener<const PointerEvent&>(
        *stage.events, [this](const PointerEvent&) { stage.events->Object().SetActive(false); });
    stage.Press({50, 50});
    EXPECT_EQ(Heard(), "ADown AUp ");
    stage.events->Object().SetActive(true);
    // The finger was down all along, but its press ended with the switching off and doesn't come
    // back to life.
    stage.Release({50, 50});
    EXPECT_EQ(Heard(), "") << "the finger has to press anew";
}

TEST_F(PointersOnScreen, WhatBeganIsEndedWhateverHandlersDo)
{
    // Touches are cancelled from inside an event. Whatever was told of a beginning has to hear the
    // matching end, and nothing else may: after a cancel in Enter the list was never entered, so
    // it hears no exit.
    const struct {
        PointerEventKind kind; // at which a handler ends all touches
        const char* heard;
    } examples[] = {
        {PointerEventKind::Enter, "RowEnter RowExit "},
        {PointerEventKind::Down, "RowEnter ListEnter RowDown RowUp RowExit ListExit "},
        {PointerEventKind::Up, "RowEnter ListEnter RowDown RowUp RowExit ListExit "},
        {PointerEventKind::BeginDrag,
         "RowEnter ListEnter RowDown RowUp ListBeginDrag ListEndDrag RowExit ListExit "},
    };
    SceneObject& list = AddTarget("List", {0, 0, 1000, 1000});
    SceneObject& row = AddTarget("Row", {0, 0, 1000, 200}, &list);
    Listen(list, "Down Up Click");
    Listen(row, "BeginDrag Drag EndDrag Click");
    for (const auto& example : examples) {
        SCOPED_TRACE(NameOf(example.kind));
        // The drag goes to the list, as the row is deaf to it, so that is where its trigger has to
        // sit.
        SceneObject& target = example.kind == PointerEventKind::BeginDrag ? list : row;
        auto& trigger = target.AddComponent<PointerTrigger>();
        trigger.On(example.kind) += Listener<const PointerEvent&>(
            *stage.events, [this](const PointerEvent&) { stage.events->CancelPointers(); });
        // It gets the event when the touch has been cancelled already, and must not stay pressed
        // or highlighted because of that.
        auto& button = target.AddComponent<Button>(); // hears of it after the trigger
        stage.Press({50, 50});
        // Forty pixels, enough to begin a drag if the press still stands.
        stage.Move({50, 90});
        stage.Release({50, 90});
        EXPECT_EQ(Heard(), example.heard);
        EXPECT_NE(button.CurrentState(), ControlState::Pressed);
        EXPECT_NE(button.CurrentState(), ControlState::Highlighted);
        // Both go, so that the next example has a single trigger of its own.
        target.RemoveComponent(trigger);
        target.RemoveComponent(button);
    }
}

TEST_F(PointersOnScreen, MasksCutTouchesToo)
{
    SceneObject& window = stage.AddBox("Window", {0, 0, 400, 400});
    window.AddComponent<RectMask>();
    Listen(AddTarget("Row", {0, 0, 400, 1000}, &window));
    // Pixel 400 is about 758 units up: still on the row, which is 1000 high, but above the
    // window's 400.
    stage.Tap({50, 400});
    EXPECT_EQ(Heard(), "");
    stage.Tap({50, 50});
    EXPECT_EQ(Heard(), "RowDown RowUp RowClick ");
}

TEST_F(PointersOnScreen, ATouchMarginLeavesTheFacesOfOtherControlsAlone)
{
    // A fingertip is 239 units wide, so the margins of these small buttons are 70 wide.
    Listen(AddTarget("Card", {300, 300, 1000, 1000}));
    AddTarget("Panel", {300, 1300, 1000, 1000});
    const auto addSmall = [&](const char* name, const Rect& place) {
        SceneObject& button = stage.AddBox(name, place);
        // Widens what can be touched around the 100 units of the button: (239 - 100) / 2 is about
        // 70 on each side.
        button.AddComponent<TouchCatcher>().isFingerSized = true;
        Listen(button);
    };
    // A ends at 600 and B begins at 620, so their margins overlap each other's faces. C stands 20
    // units beside the card, and D lies across the lower edge of the panel.
    addSmall("A", {500, 800, 100, 100});
    addSmall("B", {620, 800, 100, 100});
    addSmall("C", {1320, 800, 100, 100});
    addSmall("D", {800, 1250, 100, 100});
    const struct {
        const char* why;
        Vector2 place;
        const char* heard;
    } examples[] = {
        {"on its own face, beside a later one", {590, 850}, "ADown AUp AClick "},
        {"between two, the later one", {610, 850}, "BDown BUp BClick "},
        {"on the card that it stands on", {440, 850}, "ADown AUp AClick "},
        {"beyond the margin", {420, 850}, "CardDown CardUp CardClick "},
        {"on a card that it stands beside", {1290, 850}, "CardDown CardUp CardClick "},
        {"where nothing lies", {1310, 850}, "CDown CUp CClick "},
        {"on a panel that hears nothing", {850, 1400}, "DDown DUp DClick "},
    };
    // A face wins over a neighbour's margin: 590 is on A, though B's margin begins at 550. At 610
    // two margins meet and the later button wins. A's margin ends at 430, so 440 is A's and 420
    // the card's. At 1290 the card keeps its own face, since C doesn't stand on it.
    for (const auto& example : examples) {
        // The places are in units and Tap wants pixels.
        stage.Tap(example.place * (1080 / 2048.0f));
        EXPECT_EQ(Heard(), example.heard) << example.why;
    }
}

TEST_F(PointersOnScreen, AHandlerMayDestroyItsObject)
{
    SceneObject& a = AddTarget("A", {0, 0, 400, 400});
    Listen(a);
    // The ear was added first and has written its "Click" when the object goes. The rest of the
    // tap has to cope with that, and the next tap finds nothing there.
    a.AddComponent<Button>().onClick += Listener<>(a, [&a] { a.Destroy(); });
    stage.Tap({50, 50});
    EXPECT_EQ(Heard(), "ADown AUp AClick ");
    stage.Tap({50, 50});
    EXPECT_EQ(Heard(), "");
}

} // namespace
} // namespace vorpex
