/*
 * Drives the level editor's file dialog with clicks and keys and then looks at its texts and at
 * the files in a temporary design folder. The tests cover loading after a wrong name, saving under
 * a name that is taken, and names with a blank at the end. Mouse and keyboard have to lead to the
 * same results.
 */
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
        // The dialog has stayed open, and the new name takes the place of the refused one instead
        // of being added to it.
        stage.Type("mine");
        apply();
        EXPECT_FALSE(stage.Shows("FileDialog"));
        EXPECT_EQ(stage.TextOf("LoadedFile"), "mine");
    }

    stage.Click("Load");
    stage.Type("nothing");
    stage.Key("Return");
    stage.Key("Escape");
    // The refused name must not leave anything behind that takes up the Escape.
    EXPECT_FALSE(stage.Shows("FileDialog")) << "one press is enough";
}

TEST(FileDialog, NothingIsReplacedInAHurry)
{
    ToolStage stage(BubbleToolsUtil::LEVEL_EDITOR_SCENE_PATH);
    // The text needn't be a valid level; it only shows whether the file has been written.
    const Path file = stage.designRoot.Put(DesignFolder::Levels, "mine", "old");
    const auto saveAs = [&](std::string_view name) {
        stage.Key("F6");
        stage.Type(name);
    };
    saveAs("mine");
    // Repeated presses of Return reach the question about replacing, but must not answer it with
    // yes.
    for (int press = 0; press < 4; ++press)
        stage.Key("Return");
    EXPECT_EQ(ReadFile(file), "old");
    stage.Key("Escape");

    saveAs("mine");
    // Likewise, the second half of a double click must not confirm the question that the first has
    // raised. Only the separate click below replaces the file.
    stage.DoubleClick("FileDialog/Apply");
    EXPECT_EQ(ReadFile(file), "old");
    EXPECT_EQ(stage.TextOf("DiscardDialog/Apply"), "Replace");
    stage.Picture("tool-replace");
    stage.Click("DiscardDialog/Apply");
    EXPECT_NE(ReadFile(file), "old");
    EXPECT_FALSE(stage.Shows("FileDialog"));
}

TEST(FileDialog, TakesAnotherNameWhenAFileIsKept)
{
    ToolStage stage(BubbleToolsUtil::LEVEL_EDITOR_SCENE_PATH);
    stage.designRoot.Put(DesignFolder::Levels, "mine", "old");
    // The text serves both as the way of declining and as the new file's name.
    for (const std::string name : {"by mouse", "by keyboard"}) {
        stage.Key("F6");
        stage.Type("mine");
        stage.Key("Return");
        name == "by mouse" ? stage.Click("DiscardDialog/Cancel") : stage.Key("Escape");
        // Declining leads back to the file dialog, where another name can be typed at once. The
        // blank at the end of a typed name is dropped, as the checks below show.
        stage.Type(name + " ");
        stage.Key("Return");
        EXPECT_EQ(stage.TextOf("LoadedFile"), name);
        EXPECT_TRUE(std::filesystem::exists(stage.designRoot.FileIn(DesignFolder::Levels, name)));
    }
}

TEST(FileDialog, OpensAListedFileWhoseNameEndsWithABlank)
{
    ToolStage stage(BubbleToolsUtil::LEVEL_EDITOR_SCENE_PATH);
    std::string problem;
    ASSERT_TRUE(DesignFiles::SaveLevel(stage.designRoot.FileIn(DesignFolder::Levels, "mine "),
                                       BoardFrom("R R"), {}, problem));
    stage.Click("Load");
    // A name picked from the list has to keep its blank, unlike a typed one, or the file wouldn't
    // be found.
    stage.Click("FileDialog/mine ");
    stage.Click("FileDialog/Apply");
    EXPECT_EQ(stage.TextOf("LoadedFile"), "mine ");
}

} // namespace
} // namespace vorpex
