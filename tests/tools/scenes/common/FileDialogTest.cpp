#include "engine/level/BoardPicture.h"
#include "support/ToolStage.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/common/ToolScenes.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(FileDialog, TakesAnotherNameAfterOneThatWontDo)
{
    ToolStage stage(BubbleToolsUtil::LEVEL_EDITOR_SCENE_PATH);
    std::string problem;
    ASSERT_TRUE(DesignFiles::SaveLevel(stage.designRoot.FileIn(DesignFolder::Levels, "mine"),
                                       BoardFrom("R R"), {}, problem));
    for (const bool isMouseUsed : {false, true}) {
        SCOPED_TRACE(isMouseUsed ? "by mouse" : "by keyboard");
        const auto apply = [&] { isMouseUsed ? stage.Click("FileDialog/Apply") : stage.Key("Return"); };
        stage.Click("Load");
        stage.Type("nothing");
        apply();
        EXPECT_EQ(stage.TextOf("FileDialog/Notice"), "There is no such file.");
        stage.Type("mine");
        apply();
        EXPECT_FALSE(stage.Shows("FileDialog"));
        EXPECT_EQ(stage.TextOf("LoadedFile"), "mine");
    }

    stage.Click("Load");
    stage.Type("nothing");
    stage.Key("Return");
    stage.Key("Escape");
    EXPECT_FALSE(stage.Shows("FileDialog")) << "one press is enough";
}

} // namespace
} // namespace vorpex
