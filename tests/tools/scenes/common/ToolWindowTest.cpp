/*
 * Checks where the Tab key leads in the tools' windows: on to the next text field, back with
 * Shift, and round within a dialog while one is shown.
 */
#include "platform/ui/controls/InputField.h"
#include "support/ToolStage.h"
#include "tools/scenes/common/ToolScenes.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

using namespace BubbleToolsUtil;

TEST(ToolWindow, TabLeadsToTheNextTextField)
{
    const struct {
        std::string_view tool;
        const char* field;
        const char* next;
    } examples[] = {
        {LEVEL_PICKER_SCENE_PATH, "Shots", "ForcedLevel"},
        {LEVEL_EDITOR_SCENE_PATH, "Shots", "ForcedLevel"},
        {VALIDATOR_SCENE_PATH, "TestName", "Comment"},
        {GENERATOR_SCENE_PATH, "MinHeight/Input", "MaxHeight/Input"},
    };
    for (const auto& [tool, field, next] : examples) {
        SCOPED_TRACE(tool);
        // A new stage for each tool, so neither texts nor held keys carry over to the next
        // example.
        ToolStage stage(tool);
        stage.Click(field);
        stage.Type("20");
        stage.Key("Tab");
        stage.Type("39");
        stage.Key("Return");
        // Both texts are checked, since Tab has to keep what was typed before it moves on.
        EXPECT_EQ(stage.TextOf(field), "20");
        EXPECT_EQ(stage.TextOf(next), "39");

        stage.Click(next);
        Input::PostKey("Left Shift", true);
        stage.Key("Tab");
        EXPECT_TRUE(stage.Get<InputField>(field).IsEditing());
    }
}

TEST(ToolWindow, TabStaysInTheShownDialog)
{
    ToolStage stage(LEVEL_EDITOR_SCENE_PATH);
    stage.Key("F6");
    // The dialog has to hold the focus right after it opens as well as 60 frames later; the field
    // for the name is where Tab ends both times.
    for (const char* when : {"at once", "later"}) {
        stage.Key("Tab");
        EXPECT_TRUE(stage.Get<InputField>("FileDialog/FileName").IsEditing()) << when;
        stage.Frames(60);
    }
}

} // namespace
} // namespace vorpex
