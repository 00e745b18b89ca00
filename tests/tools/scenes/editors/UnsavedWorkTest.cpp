// What becomes of a designer's work when tools change, other work comes, or the program dies.
#include "PaintingStage.h"
#include "platform/base/Text.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/generator/GeneratorParams.h"
#include "tools/library/CollectionFiles.h"

namespace vorpex
{
namespace
{

using namespace BubbleToolsUtil;

// A stage on which every tool finds something to load under the one name "other", so a script of
// steps can answer any file dialog in the same way.
struct Workshop : PaintingStage {
    /// With a file for each tool to load, and two stored tests.
    Workshop()
    {
        std::string problem;
        DesignFiles::SaveLevel(designRoot.FileIn(DesignFolder::Levels, "other"), BoardFrom("G G"), {},
                               problem);
        DesignFiles::SaveLevel(designRoot.FileIn(DesignFolder::Segments, "other"), BoardFrom("G G"), {},
                               problem);
        BubblePlacementDefinition definition;
        // One pattern without bubbles: loading this definition visibly replaces whatever was
        // painted.
        definition.patterns.emplace_back();
        DesignFiles::SavePlacementDefinition(designRoot.FileIn(DesignFolder::PlacementDefinitions, "other"),
                                             definition, problem);
        BoardLogicValidator test;
        for (const char* name : {"a", "b"})
            DesignFiles::SaveLogicTest(designRoot.FileIn(DesignFolder::LogicTests, name), test, problem);
        BubbleLevelCollection collection;
        collection.candidateLevels.push_back(SaveDataToJson(BoardFrom("Y Y")));
        CollectionFiles::SaveLevelCollection(designRoot.FileIn(DesignFolder::Collections, "other"),
                                             collection, problem);
        // The picker is given its collection before a test opens it, so its EditLevel has the "Y
        // Y" candidate to hand on.
        HandCollectionToLevelPicker(designRoot.FileIn(DesignFolder::Collections, "other"));
    }

    /// Words for what the mouse does on the board and in a dialog; others are keys and buttons.
    void Do(std::string_view steps)
    {
        // Steps are split at commas and compared whole, so a script must not have spaces after its
        // commas. A word that isn't listed here must be the name of a button on the screen at that
        // moment.
        for (const std::string& step : Split(steps, ',')) {
            if (step == "paint")
                PaintAt(0, 0);
            else if (step == "phase")
                Phase("Line");
            else if (step == "file")
                AnswerFileDialog("other");
            else if (step == "C" || step == "Down")
                Key(step);
            else
                Click(step);
        }
    }
    bool IsAsked() const { return Shows("DiscardDialog"); }
    std::string Recipe() const
    {
        // Builds one comparable text: the two heights, then on or off for each colour, then the
        // phase names in order.
        std::string recipe = TextOf("MinHeight/Input") + "-" + TextOf("MaxHeight/Input");
        for (int color = 0; color < BubbleBoard::NUM_COLORS; ++color)
            recipe += Get<Toggle>("Color " + std::to_string(color)).IsOn() ? " on" : " off";
        // Lines are numbered from 0 without gaps, so the first one that isn't shown ends the list.
        for (int line = 0; Shows("Line " + std::to_string(line)); ++line)
            recipe += ", " + TextOf("Line " + std::to_string(line) + "/Name");
        return recipe;
    }
};

TEST(UnsavedWork, ARecipeGoesToTheEditorAndComesBack)
{
    Workshop designer;
    designer.Open(GENERATOR_SCENE_PATH);
    designer.Click("Color 2");
    designer.Fill("MinHeight/Input", "12");
    designer.Phase("Line");
    designer.Phase("Expand");
    const std::string recipe = designer.Recipe();
    designer.Click("EditLevel");
    // An edit by hand on top of the generated board. On the way back both must hold: the recipe is
    // unchanged, and the board is the edited one, not a newly generated one.
    designer.PaintAt(20, 5);
    const std::string edited = designer.Bubbles();
    designer.Click("OpenInGenerator");
    EXPECT_EQ(designer.Recipe(), recipe);
    EXPECT_EQ(designer.Bubbles(), edited);

    // The same level goes on, so nothing is lost when it replaces its older self.
    designer.Phase("Mirror Horiz.");
    const std::string mirrored = designer.Bubbles();
    designer.Click("EditLevel");
    EXPECT_EQ(designer.Bubbles(), mirrored);

    // That isn't so for a new one out of the same recipe.
    designer.PaintAt(21, 5);
    designer.Click("GeneratorTab");
    // The editor still holds the stroke at (21, 5), which the new board would replace, so handing
    // it over must ask first.
    designer.Key("R");
    designer.Click("EditLevel");
    EXPECT_TRUE(designer.IsAsked());
}

TEST(UnsavedWork, OneQuestionStandsBeforeEachLoss)
{
    // Both scripts are run by Do: "work" makes something that is in no file, and "loss" ends with
    // the step that would replace it. "loss" starts from the same tool as "work", though it may
    // lead through others.
    const struct {
        const char* why;
        std::string_view tool;
        const char* work;
        const char* loss;
    } examples[] = {
        {"a drawing, for a file", LEVEL_EDITOR_SCENE_PATH, "paint", "Load,file"},
        {"a drawing, for an empty board", LEVEL_EDITOR_SCENE_PATH, "paint", "ClearAll"},
        {"a drawing, for the picker's level", LEVEL_EDITOR_SCENE_PATH, "paint", "LevelPickerTab,EditLevel"},
        {"a recipe, for a file", GENERATOR_SCENE_PATH, "phase", "File,FileMenu/LoadSegment,file"},
        {"a recipe, for an empty one", GENERATOR_SCENE_PATH, "phase", "C"},
        {"a recipe, for a drawing", GENERATOR_SCENE_PATH, "phase", "LevelEditorTab,paint,OpenInGenerator"},
        {"patterns, for a file", PLACEMENT_EDITOR_SCENE_PATH, "paint", "Load,file"},
        {"patterns, for an empty one", PLACEMENT_EDITOR_SCENE_PATH, "paint", "ClearAll"},
        {"one pattern", PLACEMENT_EDITOR_SCENE_PATH, "NewPattern,Pattern 1,paint", "DeletePattern"},
        {"a test, for the next one", VALIDATOR_SCENE_PATH, "paint", "Down"},
        {"a test, for a new one", VALIDATOR_SCENE_PATH, "paint", "ClearAll"},
        {"a test, for one on a level", VALIDATOR_SCENE_PATH, "paint", "LoadLevel,file"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Workshop designer;
        designer.Open(example.tool);
        designer.Do(example.work);
        const std::string work = designer.Bubbles();
        designer.Do(example.loss);
        ASSERT_TRUE(designer.IsAsked());
        // Return closes the question and keeps the work.
        designer.Key("Return");
        EXPECT_FALSE(designer.IsAsked());
        // Some losses are attempted from another tool, so the first one has to be opened again
        // before its board can be compared. This also puts the second attempt at the same starting
        // point.
        designer.Open(example.tool);
        EXPECT_EQ(designer.Bubbles(), work);

        designer.Do(example.loss);
        // The same loss again, now agreed to: this time the board must differ from the work.
        designer.Click("DiscardDialog/Apply");
        EXPECT_FALSE(designer.IsAsked());
        designer.Open(example.tool);
        EXPECT_NE(designer.Bubbles(), work);
    }
}

TEST(UnsavedWork, SavedWorkGivesWayWithoutAQuestion)
{
    Workshop designer;
    designer.Open(GENERATOR_SCENE_PATH);
    designer.Phase("Line");
    designer.Click("EditLevel");
    designer.PaintAt(0, 0);
    designer.Key("F5"); // it has no file yet
    designer.AnswerFileDialog("mine");
    // A question would hold the clearing back, so the count of 0 also shows that none was asked.
    designer.Click("ClearAll");
    EXPECT_EQ(designer.NumBubbles(), 0);

    // The recipe is in that file too.
    designer.Click("GeneratorTab");
    designer.Key("C");
    EXPECT_EQ(designer.NumBubbles(), 0);
    designer.Click("LevelPickerTab");
    // The picker's level replaces the emptied board, again at once.
    designer.Click("EditLevel");
    EXPECT_EQ(designer.Board(), Tidy("Y Y"));
}

TEST(UnsavedWork, NoQuestionComesWithoutALoss)
{
    // Each script ends with a step that replaces a board, in a case where the board still exists
    // elsewhere or was not changed.
    const struct {
        const char* why;
        std::string_view tool;
        const char* steps;
    } examples[] = {
        {"the editor holds a copy", GENERATOR_SCENE_PATH, "phase,EditLevel,GeneratorTab,C"},
        {"the editor has the drawing", LEVEL_EDITOR_SCENE_PATH, "paint,OpenInGenerator,C"},
        {"the same comes again", GENERATOR_SCENE_PATH, "phase,EditLevel,GeneratorTab,EditLevel"},
        {"a file's level has only been looked at", LEVEL_EDITOR_SCENE_PATH,
         "Load,file,OpenInGenerator,LevelEditorTab,ClearAll"},
        {"the collection holds it", LEVEL_PICKER_SCENE_PATH, "EditLevel,ClearAll"},
        {"an undone stroke is no work", LEVEL_EDITOR_SCENE_PATH, "Load,file,paint,Undo,ClearAll"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Workshop designer;
        designer.Open(example.tool);
        designer.Do(example.steps);
        EXPECT_FALSE(designer.IsAsked());
    }
}

TEST(UnsavedWork, AFileThatHasChangedSinceKeepsNothingSafe)
{
    Workshop designer;
    designer.Open(LEVEL_EDITOR_SCENE_PATH);
    designer.Do("Load,file");
    std::string problem;
    // The editor has "G G" from this file. Once the file holds "Y Y", the editor has the only
    // copy, so clearing it is a loss even though nothing was painted.
    ASSERT_TRUE(DesignFiles::SaveLevel(designer.designRoot.FileIn(DesignFolder::Levels, "other"),
                                       BoardFrom("Y Y"), {}, problem));
    designer.Click("ClearAll");
    EXPECT_TRUE(designer.IsAsked());
}

TEST(UnsavedWork, AnOlderStateOfAFileNeedsANameOfItsOwn)
{
    Workshop designer;
    designer.Open(GENERATOR_SCENE_PATH);
    // The editor's stroke turns "G G" into "R G" and F5 writes that to the file. The generator
    // still holds the level from before the stroke.
    designer.Do("File,FileMenu/Load,file,EditLevel,paint");
    designer.Key("F5");
    designer.Do("GeneratorTab,phase");
    designer.Key("F5");
    // Saving the generator's level would put an older line of work over "R G", so it asks for a
    // name and leaves the file alone.
    EXPECT_TRUE(designer.Shows("FileDialog"));
    EXPECT_EQ(PictureOf(designer.SavedLevel("other").board), Tidy("R G"));
}

TEST(UnsavedWork, OutlivesACrashButForAMinute)
{
    for (const std::string_view tool :
         {GENERATOR_SCENE_PATH, LEVEL_EDITOR_SCENE_PATH, PLACEMENT_EDITOR_SCENE_PATH, VALIDATOR_SCENE_PATH}) {
        SCOPED_TRACE(tool);
        const TemporaryFolder disk;
        std::string work;
        {
            Workshop designer;
            designer.Open(tool);
            designer.Do(tool == GENERATOR_SCENE_PATH ? "phase" : "paint");
            work = designer.Bubbles();
            // A minute passes in steps of one second, within which the tool must have stored its
            // work by itself.
            designer.Frames(60, 1);
            KeyValueStore::Shared().EndFlush();
            // The copy is taken while the window is still open, so nothing that is stored on
            // closing can be in it. That stands in for the crash.
            std::filesystem::copy(designer.dataFolder / "preferences.json", disk);
        }
        PaintingStage again;
        std::filesystem::copy(disk / "preferences.json", again.dataFolder);
        again.Open(tool);
        EXPECT_EQ(again.Bubbles(), work);
    }
}

TEST(UnsavedWork, ANewLevelHasNothingOfTheOneBefore)
{
    // Gives the loaded level settings that differ from a new board's, so that any of them left
    // behind after ClearAll shows up in the saved file.
    BubbleBoard old = BoardFrom("R R");
    old.isChallengeLevel = true;
    old.instructionPopupType = InstructionPopupType(3);
    old.starScore2Override = 4000;
    old.startingBullets.push_back(std::make_shared<BulletBubbleBasic>(3));
    old.forcedLevelNumber = 7;

    for (const std::string_view tool : {GENERATOR_SCENE_PATH, LEVEL_EDITOR_SCENE_PATH}) {
        SCOPED_TRACE(tool);
        Workshop designer;
        std::string problem;
        ASSERT_TRUE(DesignFiles::SaveLevel(designer.designRoot.FileIn(DesignFolder::Levels, "other"), old, {},
                                           problem));
        designer.Open(tool);
        designer.Do(tool == GENERATOR_SCENE_PATH ? "File,FileMenu/Load,file" : "Load,file");
        designer.Click("ClearAll");
        designer.Do(tool == GENERATOR_SCENE_PATH ? "phase" : "paint");
        designer.Key("F6");
        designer.AnswerFileDialog("new");

        BubbleBoard saved = designer.SavedLevel("new").board;
        EXPECT_GT(saved.GetNumBubbles(), 0);
        saved.ClearEntireBoard();
        saved.totalBulletsAllowed = -1; // the analysis has set it
        saved.cachedAnalysis.reset();
        // With the bubbles and the analysis taken out, the rest must equal an untouched board.
        // Comparing the written text covers every setting that is saved, not just those set above.
        EXPECT_EQ(SaveDataToJson(saved), SaveDataToJson(BubbleBoard(11, 6)));
    }
}

TEST(UnsavedWork, ASegmentEditedByHandBecomesALevelOfItsOwn)
{
    Workshop designer;
    designer.Open(GENERATOR_SCENE_PATH);
    designer.Do("File,FileMenu/LoadSegment,file,EditLevel");
    designer.PaintAt(5, 5);
    // The level came from a segment, so F5 asks for a name instead of writing to the segment's
    // file. The new level has the two loaded bubbles and the painted one; the segment keeps its
    // two.
    designer.Key("F5");
    designer.AnswerFileDialog("mine");
    EXPECT_EQ(designer.SavedLevel("mine").board.GetNumBubbles(), 3);
    std::string problem;
    const auto segment =
        DesignFiles::LoadLevel(designer.designRoot.FileIn(DesignFolder::Segments, "other"), problem);
    EXPECT_EQ(segment.value().board.GetNumBubbles(), 2);
}

} // namespace
} // namespace vorpex
