/*
 * Plays finger movements on a button and a toggle laid one above the other, both adding words to
 * one string, so that a single comparison checks which events came and in what order.
 */
#include "game/hud/controls/DragCancel.h"
#include "support/ViewStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(DragCancelControls, IgnoreAFingerThatSlidOffAndCameBack)
{
    ViewStage<Stage> stage;
    const SceneObject& controls = stage.Make(R"({ "size": 0, "children": [
        { "name": "Button", "position": [0, 300], "size": 300, "TouchCatcher": {}, "ButtonDragCancel": {} },
        { "name": "Toggle", "position": [0, -300], "size": 300, "TouchCatcher": {}, "ToggleDragCancel": {} } ] })");
    std::string heard;
    auto& button = *controls.GetComponentInChildren<ButtonDragCancel>();
    auto& toggle = *controls.GetComponentInChildren<ToggleDragCancel>();
    button.onClick += [&] { heard += "click "; };
    button.onLongPress += [&] { heard += "long "; };
    toggle.onValueChanged += [&](bool) { heard += "flip "; };

    for (const SceneObject* control : {&button.Object(), &toggle.Object()}) {
        const Vector2 middle = stage.MiddleOf(*control);
        stage.Press(middle);
        stage.Move({5, 5});
        stage.Move(middle);
        // Longer than the 48 frames that make a long press below, so a press that had survived the
        // slide would add "long " here. The two words expected come from the taps.
        stage.Frames(60);
        stage.Release(middle);
        stage.Tap(middle);
    }
    EXPECT_EQ(std::exchange(heard, {}), "click flip ");

    stage.Press(stage.MiddleOf(button.Object()));
    stage.Frames(48);
    // The release after a long press must add no click.
    stage.Release(stage.MiddleOf(button.Object()));
    EXPECT_EQ(heard, "long ");
    EXPECT_NE(button.CurrentState(), ControlState::Pressed);
}

} // namespace

} // namespace vorpex
