/*
 * Drives buttons, toggles, toggle groups, sliders and scrollbars with simulated touches and keys
 * and checks what they show and report. A test puts controls on a fresh stage, sends input, lets
 * frames pass where something fades, and then compares tint, value or selection. Where events
 * matter, a listener counts or logs them, so a missing, doubled or misplaced event shows up as a
 * different count or text.
 */
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/Slider.h"
#include "platform/ui/controls/Toggle.h"

#include "support/Stage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct Controls : testing::Test {
    template <class T> T& Add(const char* name, const Rect& place)
    {
        SceneObject& box = stage.AddBox(name, place);
        box.AddComponent<Image>();
        return box.AddComponent<T>();
    }
    Stage stage;
};

TEST_F(Controls, AButtonShowsItsStateAndClicksOnlyWhenItMay)
{
    auto& button = Add<Button>("Button", {0, 0, 400, 200});
    auto& image = *button.Object().GetComponent<Image>();
    int clicks = 0;
    button.onClick += Listener<>(button, [&clicks] { ++clicks; });
    ColorBlock colors;
    colors.pressedColor = {1, 0, 0, 1};
    colors.disabledColor = {0, 0, 1, 1};
    // White here lets the test expect white after the release even if the press leaves the button
    // selected.
    colors.selectedColor = Color::White();
    button.SetColors(colors);

    stage.Press({10, 10});
    // Three frames of 0.02 seconds stop the fade on its way from white to red: green falls from 1
    // to 0 and has to be caught in between.
    stage.Frames(3, 0.02f);
    EXPECT_LT(image.Tint().g, 0.9f);
    EXPECT_GT(image.Tint().g, 0.1f) << "it fades";
    stage.Frames(10);
    EXPECT_EQ(image.Tint(), colors.pressedColor);
    stage.Release({10, 10});
    stage.Frames(10);
    EXPECT_EQ(image.Tint(), Color::White());
    EXPECT_EQ(clicks, 1);

    auto& group = stage.canvas->Object().AddComponent<CanvasGroup>();
    group.SetInteractable(false);
    stage.Frames(10);
    EXPECT_EQ(image.Tint(), colors.disabledColor) << "a locked group disables what stands below it";
    stage.Tap(button.Object());
    button.Click();
    EXPECT_EQ(clicks, 1);
    group.SetInteractable(true);
    // The group is open again at this point, so the button's own switch has to stop the tap by
    // itself.
    button.SetInteractable(false);
    stage.Tap(button.Object());
    EXPECT_EQ(clicks, 1);
    button.SetInteractable(true);
    button.Click();
    EXPECT_EQ(clicks, 2);
}

TEST_F(Controls, ArrowKeysLeadFromControlToControl)
{
    auto& first = Add<Button>("First", {0, 300, 400, 200});
    auto& second = Add<Button>("Second", {0, 0, 400, 200});
    first.down = second;
    second.up = first;
    // Only first.down and second.up are linked, so Up on the first button has no target and must
    // leave the selection alone.
    first.Select();
    stage.Key("Up");
    EXPECT_TRUE(first.IsSelected());
    stage.Key("Down");
    EXPECT_TRUE(second.IsSelected());
    first.Object().SetActive(false);
    stage.Key("Up");
    EXPECT_TRUE(second.IsSelected()) << "nothing to see there";
}

TEST_F(Controls, AToggleSpeaksOnlyOfRealChanges)
{
    auto& toggle = Add<Toggle>("Toggle", {0, 0, 200, 100});
    std::string log;
    toggle.onValueChanged += Listener<bool>(toggle, [&log](bool isOn) { log += isOn ? "on " : "off "; });
    // The toggle starts off, so this changes nothing; the next call changes it without an event,
    // and the third finds it on already.
    toggle.SetIsOn(false);
    toggle.SetIsOnSilently(true);
    toggle.SetIsOn(true);
    EXPECT_EQ(log, "");
    stage.Tap(toggle.Object());
    stage.Tap(toggle.Object());
    toggle.SetIsOn(false);
    EXPECT_EQ(log, "off on off ");
}

TEST_F(Controls, TheOldChoiceOfAGroupGoesOffBeforeTheNewOneSpeaks)
{
    auto& group = stage.AddBox("Group", {}).AddComponent<ToggleGroup>();
    std::string log;
    Toggle* toggles[3];
    for (int i = 0; i < 3; ++i) {
        Toggle& toggle = *(toggles[i] = &Add<Toggle>("Toggle", {i * 300.0f, 0, 200, 200}));
        toggle.SetGroup(&group);
        // An entry holds the index, the new state and "none" if the group has no toggle on at that
        // moment, which reveals the order within one switch. The index is captured by value
        // because the listener outlives its turn of the loop.
        toggle.onValueChanged += Listener<bool>(toggle, [&log, &group, i](bool isOn) {
            log += std::to_string(i) + (isOn ? "+" : "-") + (group.IsAnyOn() ? "" : "none") + " ";
        });
    }
    toggles[0]->SetIsOn(true);
    stage.Tap(toggles[1]->Object());
    EXPECT_EQ(log, "0+ 0-none 1+ ");
    log.clear();
    stage.Tap(toggles[1]->Object());
    EXPECT_EQ(log, "") << "a choice can't be taken back";
    // Choosing silently also silences the toggle that has to make way: number 1 is off afterwards,
    // yet the log stays empty.
    toggles[2]->SetIsOnSilently(true);
    EXPECT_EQ(log, "");
    EXPECT_EQ(group.ActiveToggle(), toggles[2]);
    EXPECT_FALSE(toggles[1]->IsOn());
    group.mayAllBeOff = true;
    stage.Tap(toggles[2]->Object());
    EXPECT_EQ(log, "2-none ");
}

TEST_F(Controls, ASliderFollowsTheFinger)
{
    // A width of 1000 units for values up to 10 makes 100 units per step. The press at 310
    // therefore rounds to 3 and the end at 820 to 8, which fills 800 units.
    SceneObject& object = stage.Make(R"({
        "anchors": "bottom left", "pivot": "bottom left", "size": [1000, 100], "TouchCatcher": {},
        "Slider": { "maxValue": 10, "wholeNumbers": true, "fillRect": "Fill", "handleRect": "Handle" },
        "children": [{ "name": "Fill", "anchors": "stretch" }, { "name": "Handle", "size": [50, 0], "anchors": "left stretch" }] })");
    auto& slider = *object.GetComponent<Slider>();
    std::string log;
    slider.onValueChanged += Listener<float>(
        slider, [&log](float value) { log += std::to_string(static_cast<int>(value)) + " "; });
    const auto at = [&](float units) { return Vector2{units, 50} * stage.canvas->ScaleFactor(); };
    stage.Drag(at(310), at(820), 1);
    EXPECT_EQ(log, "3 8 ");
    EXPECT_FLOAT_EQ(object.FindChild("Fill")->GetRectTransform()->Size().x, 800);
    EXPECT_NEAR(stage.MiddleOf(*object.FindChild("Handle")).x, at(800).x, 0.1);
    // The silent setter clamps 99 to 10, so setting 10 afterwards is no change and adds nothing to
    // the log.
    slider.SetValueSilently(99);
    EXPECT_EQ(slider.Value(), 10);
    slider.SetValue(10);
    EXPECT_EQ(log, "3 8 ");
}

TEST_F(Controls, AScrollbarIsHeldWhereItWasTouched)
{
    SceneObject& object = stage.Make(R"({
        "anchors": "bottom left", "pivot": "bottom left", "size": [1000, 100], "TouchCatcher": {},
        "Scrollbar": { "size": 0.4, "direction": "LeftToRight", "handleRect": "Handle" },
        "children": [{ "name": "Handle", "anchors": "stretch" }] })");
    auto& bar = *object.GetComponent<Scrollbar>();
    const auto at = [&](float units) { return Vector2{units, 50} * stage.canvas->ScaleFactor(); };
    // A handle of 0.4 is 400 units wide and has 600 left to travel. Held at 100, it moves by the
    // finger's 300 units, and 300 / 600 gives 0.5.
    stage.Drag(at(100), at(400), 1);
    EXPECT_NEAR(bar.Value(), 0.5, 0.001);
    EXPECT_NEAR(object.FindChild("Handle")->GetRectTransform()->Size().x, 400, 0.01);
    // The handle now covers 300 to 700, so 900 lies beside it. Its left edge can go no further
    // than 600, which is the value 1.
    stage.Tap(at(900));
    EXPECT_EQ(bar.Value(), 1) << "a tap beside the handle brings it there";
}

} // namespace
} // namespace vorpex
