// What becomes of a designer's work when tools change, other work comes, or the program dies.
#include "PaintingStage.h"
#include "core/util/KESUtilData.h"
#include "engine/bubbles/BulletBubble.h"
#include "platform/base/Text.h"
#include "platform/device/Crypto.h"
#include "platform/ui/controls/Toggle.h"
#include "support/ExpectedErrors.h"
#include "tools/generator/GeneratorParams.h"
#include "tools/library/CollectionFiles.h"

#include <set>

namespace vorpex
{
namespace
{

using namespace BubbleToolsUtil;

// A stage with loadable files for each tool, on which whole sessions can be written as short
// scripts. It has no helper for a discard question, since in these tests work is brought back with
// Undo.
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
        // The loaded definition has one pattern and no bubbles, so a painted pattern is easily
        // told from it.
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
        HandCollectionToLevelPicker(designRoot.FileIn(DesignFolder::Collections, "other"));
    }

    /// Words for what the mouse does on the board and in a dialog; others are keys and buttons.
    void Do(std::string_view steps)
    {
        // A few words stand for strokes, dialogs and keys; anything else is clicked and so must be
        // the name of a visible button. Words are compared whole, so a space after a comma would
        // make a step unknown.
        for (const std::string& step : Split(steps, ',')) {
            if (step == "paint")
                PaintAt(0, 0);
            else if (step == "phase")
                Phase("Line");
            else if (step == "file")
                AnswerFileDialog("other");
            else if (step == "A" || step == "C" || step == "Down" || step == "F5")
                Key(step);
            else
                Click(step);
        }
    }
    // Puts the generator's settings into one text, so that two moments can be compared with a
    // single check, including the order of the phases.
    std::string Recipe() const
    {
        std::string recipe = TextOf("MinHeight/Input") + "-" + TextOf("MaxHeight/Input");
        for (int color = 0; color < BubbleBoard::NUM_COLORS; ++color)
            recipe += Get<Toggle>("Color " + std::to_string(color)).IsOn() ? " on" : " off";
        // Stops at the first line that isn't shown, as phase lines are numbered from 0 without
        // gaps.
        for (int line = 0; Shows("Line " + std::to_string(line)); ++line)
            recipe += ", " + TextOf("Line " + std::to_string(line) + "/Name");
        return recipe;
    }
};

TEST(WorkHistory, ARecipeGoesToTheEditorAndComesBack)
{
    Workshop designer;
    designer.Open(GENERATOR_SCENE_PATH);
    designer.Click("Color 2");
    designer.Fill("MinHeight/Input", "12");
    designer.Phase("Line");
    designer.Phase("Expand");
    const std::string recipe = designer.Recipe();
    designer.Click("EditLevel");
    // The board now differs from what the recipe made. Going back must keep this stroke and still
    // bring the whole recipe along.
    designer.PaintAt(20, 5);
    const std::string edited = designer.Bubbles();
    designer.Click("OpenInGenerator");
    EXPECT_EQ(designer.Recipe(), recipe);
    EXPECT_EQ(designer.Bubbles(), edited);

    // The same level goes on, so nothing is lost when it replaces its older self.
    designer.Phase("Mirror Horiz.");
    const std::string mirrored = designer.Bubbles();
    // Handing the changed board back to the editor must replace the older one there.
    designer.Click("EditLevel");
    EXPECT_EQ(designer.Bubbles(), mirrored);
}

TEST(WorkHistory, NothingIsAskedBecauseUndoBringsItBack)
{
    // "work" and "loss" are scripts for Do. Each loss replaces the board of the tool named in its
    // row, partly by way of another tool.
    const struct {
        const char* why;
        std::string_view tool;
        const char* work;
        const char* loss;
    } examples[] = {
        {"a drawing, after a file", LEVEL_EDITOR_SCENE_PATH, "paint", "Load,file"},
        {"a drawing, after an empty board", LEVEL_EDITOR_SCENE_PATH, "paint", "ClearAll"},
        {"a drawing, after the picker's level", LEVEL_EDITOR_SCENE_PATH, "paint", "LevelPickerTab,EditLevel"},
        {"a recipe, after a file", GENERATOR_SCENE_PATH, "phase", "File,FileMenu/LoadSegment,file"},
        {"a recipe, after an empty one", GENERATOR_SCENE_PATH, "phase", "C"},
        {"a recipe, after a drawing", GENERATOR_SCENE_PATH, "phase", "LevelEditorTab,paint,OpenInGenerator"},
        {"a board, after another by the same recipe", GENERATOR_SCENE_PATH, "phase", "Randomize"},
        {"patterns, after a file", PLACEMENT_EDITOR_SCENE_PATH, "paint", "Load,file"},
        {"patterns, after an empty one", PLACEMENT_EDITOR_SCENE_PATH, "paint", "ClearAll"},
        {"one pattern", PLACEMENT_EDITOR_SCENE_PATH, "NewPattern,Pattern 1,paint", "DeletePattern"},
        {"a test, after the next one", VALIDATOR_SCENE_PATH, "paint", "Down"},
        {"a test, after a new one", VALIDATOR_SCENE_PATH, "paint", "ClearAll"},
        {"a test, after one on a level", VALIDATOR_SCENE_PATH, "paint", "LoadLevel,file"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Workshop designer;
        designer.Open(example.tool);
        designer.Do(example.work);
        const std::string work = designer.Bubbles();
        designer.Do(example.loss);
        EXPECT_FALSE(designer.Shows("DiscardDialog"));
        // Leaving and coming back in between makes sure that the history is stored with the tool
        // and doesn't live only in the open scene.
        designer.Open(VALIDATOR_SCENE_PATH);
        designer.Open(example.tool);
        // A single undo must be enough, however many steps the loss was made of.
        designer.Click("Undo");
        EXPECT_EQ(designer.Bubbles(), work);
    }
}

TEST(WorkHistory, UndoWalksStraightBackThroughAllThatWasInTheEditor)
{
    Workshop designer;
    std::vector<std::string> works;
    // Runs the steps and notes the board they lead to. Steps within one script are not noted one
    // by one.
    const auto work = [&](std::string_view steps) {
        designer.Do(steps);
        works.push_back(designer.Bubbles());
    };
    designer.Open(LEVEL_EDITOR_SCENE_PATH);
    work("paint");
    designer.PaintAt(3, 3);
    work("TurnRight");
    // A setting that isn't part of the picture. It is checked further down, when the walk back
    // reaches the drawing it belongs to.
    designer.Fill("Shots", "25");
    designer.Key("F5");
    designer.AnswerFileDialog("drawn");
    const std::string drawing = works.back();

    // Two phases in the generator, and the drawing's file holds something else.
    work("OpenInGenerator,phase,phase,EditLevel");
    designer.Key("F5");
    // The generator's board has gone into the drawing's file without a question, because it is the
    // same level carried on. From here on the file no longer holds the drawing.
    ASSERT_EQ(designer.SavedLevel("drawn").board.GetNumBubbles(), designer.NumBubbles());
    ASSERT_NE(works.back(), drawing);
    work("LevelPickerTab,EditLevel");
    work("ShiftDown,GeneratorTab,LevelEditorTab");
    work("Load,file");
    work("ClearAll,paint");
    designer.Open(LEVEL_EDITOR_SCENE_PATH);

    // Starts with the board on the screen, since the last work is there before the first undo.
    std::set<std::string> seen{designer.Bubbles()};
    for (int step = 0; designer.IsUsable("Undo"); ++step) {
        // Undo must come to an end. A history that led back to its own later states would keep the
        // button usable for good.
        ASSERT_LT(step, 30) << "it goes round in a circle";
        designer.Click("Undo");
        // insert() reports true just for a board not seen before, so the checks on the drawing run
        // once, even if the walk passes it again.
        if (seen.insert(designer.Bubbles()).second && designer.Bubbles() == drawing) {
            EXPECT_EQ(designer.TextOf("Shots"), "25");
            designer.Key("F5");
            EXPECT_TRUE(designer.Shows("FileDialog")) << "its file holds something else now";
            // Closes the file dialog, so that the walk can go on with the next undo.
            designer.Key("Escape");
        }
    }
    // The order isn't checked here, just that each noted board came up somewhere on the way back.
    for (const std::string& once : works)
        EXPECT_TRUE(seen.contains(once)) << once;
}

TEST(WorkHistory, PaintingAfterAnUndoLosesNothing)
{
    Workshop designer;
    designer.Open(LEVEL_EDITOR_SCENE_PATH);
    // Thirty levels of one bubble each, in cells (0, 0) to (2, 9), so that no two boards are
    // alike.
    for (int level = 0; level < 30; ++level) {
        designer.Click("ClearAll");
        designer.PaintAt(level / 10, level % 10);
    }
    designer.Click("ShiftDown");
    const std::string newest = designer.Bubbles();
    // Goes back to the very beginning, which leaves the newest board ahead of the current place in
    // the history.
    while (designer.IsUsable("Undo"))
        designer.Click("Undo");
    // Twenty-five strokes in cells (5, 0) to (7, 4), painted from that early place. In a plain
    // undo list they would cut off all that lay ahead.
    for (int stroke = 0; stroke < 25; ++stroke)
        designer.PaintAt(5 + stroke / 10, stroke % 10);
    // Twenty-five undos take back the strokes, and the twenty-sixth must show the newest board. So
    // what was undone is put right behind the new strokes and isn't dropped.
    for (int i = 0; i < 26 && designer.Bubbles() != newest; ++i)
        designer.Click("Undo");
    EXPECT_EQ(designer.Bubbles(), newest);
}

TEST(WorkHistory, ALevelKeepsItsNewNameAndItsSettingsInAllItsSteps)
{
    Workshop designer;
    const Path original = designer.designRoot.FileIn(DesignFolder::Levels, "original");
    std::string problem;
    ASSERT_TRUE(DesignFiles::SaveLevel(original, BoardFrom("R R"), {}, problem));
    designer.Open(LEVEL_EDITOR_SCENE_PATH);
    // Two levels after each other: "G G" from "other", then "R R" from "original". The walk back
    // below must tell them apart.
    designer.Do("Load,file,Load");
    designer.AnswerFileDialog("original");
    // Taken before any change, to show at the end that the file was left untouched byte for byte.
    const auto originalText = ReadFile(original);
    designer.PaintAt(3, 3);
    designer.PaintAt(3, 5);
    const std::string drawing = designer.Bubbles();
    // The drawing with four bubbles now lies ahead in the history. The number of shots and the new
    // name are given to the state before it, with three.
    designer.Click("Undo");
    designer.Fill("Shots", "88");
    designer.Key("F6");
    designer.AnswerFileDialog("copy");

    // One undo takes back the stroke at (3, 3), and the next returns to the level before, "G G".
    // Neither the number of shots nor the new name takes a step of its own.
    designer.Do("Undo,Undo");
    ASSERT_EQ(designer.Board(), Tidy("G G"));
    EXPECT_NE(designer.TextOf("Shots"), "88") << "it is another level";
    // Painting on "G G" starts a new branch; the drawing must still be found behind it.
    designer.PaintAt(5, 5);
    while (designer.Bubbles() != drawing && designer.IsUsable("Undo"))
        designer.Click("Undo");
    ASSERT_EQ(designer.Bubbles(), drawing);
    // The drawing is from before the copy was saved, yet it must go to "copy" with 88 shots,
    // because name and settings belong to the level and not to a single step.
    designer.Key("F5");
    EXPECT_EQ(ReadFile(original), originalText);
    EXPECT_EQ(designer.SavedLevel("copy").board.GetNumBubbles(), 4);
    EXPECT_EQ(designer.SavedLevel("copy").board.totalBulletsAllowed, 88);
}

TEST(WorkHistory, ADrawingOutlivesItsUndoAndALotOfPainting)
{
    // The drawing is undone completely, once to go on from the empty board and once to load
    // another level on top.
    for (const std::string_view wayAway : {"Undo,Undo", "Undo,Undo,Load,file"}) {
        SCOPED_TRACE(wayAway);
        Workshop designer;
        designer.Open(LEVEL_EDITOR_SCENE_PATH);
        designer.PaintAt(0, 0);
        designer.PaintAt(0, 5);
        const std::string drawing = designer.Bubbles();
        designer.Do(wayAway);
        // Enough strokes to push the drawing far back. None of them touches row 0, where the
        // drawing was.
        for (int stroke = 0; stroke < 25; ++stroke)
            designer.PaintAt(5 + stroke / 10, stroke % 10);
        // Opened again, so the search goes through the history as it was stored.
        designer.Open(LEVEL_EDITOR_SCENE_PATH);
        while (designer.Bubbles() != drawing && designer.IsUsable("Undo"))
            designer.Click("Undo");
        EXPECT_EQ(designer.Bubbles(), drawing);
    }
}

TEST(WorkHistory, ADrawingIsNotPushedOutByWhatIsOnlyTried)
{
    Workshop designer;
    designer.Open(LEVEL_EDITOR_SCENE_PATH);
    designer.PaintAt(0, 0);
    const std::string drawing = designer.Bubbles();
    designer.Click("ClearAll");
    // Each attempt paints and takes back the same bubble. If these 250 attempts took up room in
    // the history, the drawing could be pushed out by work that the designer had dropped.
    for (int attempt = 0; attempt < 250; ++attempt) {
        designer.PaintAt(5, 5);
        designer.Click("Undo");
    }
    designer.Open(LEVEL_EDITOR_SCENE_PATH);
    // Stops at the drawing or at the end of the history, so a lost drawing fails the check below
    // instead of looping.
    while (designer.Bubbles() != drawing && designer.IsUsable("Undo"))
        designer.Click("Undo");
    EXPECT_EQ(designer.Bubbles(), drawing);
}

TEST(WorkHistory, ALookAtAnotherToolIsNoStep)
{
    Workshop designer;
    std::string problem;
    BubbleBoard level = BoardFrom("R R");
    level.totalBulletsAllowed = 9;
    ASSERT_TRUE(DesignFiles::SaveLevel(designer.designRoot.FileIn(DesignFolder::Levels, "other"), level, {},
                                       problem));
    designer.Open(LEVEL_EDITOR_SCENE_PATH);
    designer.Do("Load,file,paint");
    designer.PaintAt(0, 5);
    // The level goes to the generator and back twice without a change. The one undo must then take
    // away the bubble at (0, 5); if looking were a step, the undo would be spent on that and F5
    // would save three bubbles.
    designer.Do("OpenInGenerator,EditLevel,GeneratorTab,EditLevel,Undo,F5");
    EXPECT_EQ(PictureOf(designer.SavedLevel("other").board), Tidy("R R"));
    EXPECT_FALSE(designer.Shows("FileDialog")) << "a step back within a level isn't somebody else's change";
}

TEST(WorkHistory, AFileThatWasChangedOutsideIsNotOverwrittenUnasked)
{
    // Each row loads a file, changes the work and saves it. "file" names what "load" opens, which
    // for the validator is the test that Down leads to.
    const struct {
        std::string_view tool;
        const char* load;
        DesignFolder folder;
        const char* file;
        const char* work;
        const char* save;
    } examples[] = {
        {GENERATOR_SCENE_PATH, "File,FileMenu/Load,file", DesignFolder::Levels, "other", "phase", "F5"},
        {LEVEL_EDITOR_SCENE_PATH, "Load,file", DesignFolder::Levels, "other", "paint", "F5"},
        {PLACEMENT_EDITOR_SCENE_PATH, "Load,file", DesignFolder::PlacementDefinitions, "other", "paint",
         "F5"},
        {VALIDATOR_SCENE_PATH, "Down", DesignFolder::LogicTests, "b", "paint", "F5"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.tool);
        Workshop designer;
        designer.Open(example.tool);
        designer.Do(example.load);
        // Must come after loading and before saving: the tool knows the file as it was, and now
        // finds something else there.
        const Path file = designer.designRoot.Put(example.folder, example.file, "changed outside");
        designer.Do(example.work);
        designer.Do(example.save);
        EXPECT_EQ(ReadFile(file), "changed outside");
        // The dialog that F5 has opened takes a new name, so the work is saved beside the changed
        // file.
        designer.AnswerFileDialog("mine");
        EXPECT_TRUE(std::filesystem::exists(designer.designRoot.FileIn(example.folder, "mine")));
        EXPECT_FALSE(designer.Shows("FileDialog"));
    }
}

TEST(WorkHistory, AFileThatHoldsMoreThanTheToolKeepsIsNotOverwrittenUnasked)
{
    // A phase with an unknown name. It ends in a comma because it is put right behind the file's
    // opening brace, before the members already there.
    const std::string phases = R"("generatorParams": {"phasesCount": 2, "phase0": "PhaseOfTomorrow"}, )";
    // "before" is replaced by "after" in the stored file, and "news" is the word that the status
    // line must mention. The rows add an unknown member, effector or phase, or a fraction where
    // the tool keeps a whole number.
    const struct {
        const char* news;
        std::string_view tool;
        const char* load;
        DesignFolder folder;
        const char* file;
        std::string before, after;
        const char* save;
    } examples[] = {
        {"memberOfTomorrow", LEVEL_EDITOR_SCENE_PATH, "Load,file", DesignFolder::Levels, "other", "{",
         R"({"memberOfTomorrow": 1, )", "F5"},
        {"15.5", LEVEL_EDITOR_SCENE_PATH, "Load,file", DesignFolder::Levels, "other", R"("numBullets": -1)",
         R"("numBullets": 15.5)", "F5"},
        {"effectorOfTomorrow", LEVEL_EDITOR_SCENE_PATH, "Load,file", DesignFolder::Levels, "other",
         R"(\"color\":2)", R"(\"color\":2,\"effectors\":[{\"type\":\"effectorOfTomorrow\"}])", "F5"},
        {"PhaseOfTomorrow", GENERATOR_SCENE_PATH, "File,FileMenu/Load,file", DesignFolder::Levels, "other",
         "{", "{" + phases, "F5"},
        {"PhaseOfTomorrow", LEVEL_EDITOR_SCENE_PATH, "Load,file,OpenInGenerator", DesignFolder::Levels,
         "other", "{", "{" + phases, "F5"},
        {"memberOfTomorrow", PLACEMENT_EDITOR_SCENE_PATH, "Load,file", DesignFolder::PlacementDefinitions,
         "other", "{", R"({"memberOfTomorrow": 1, )", "F5"},
        {"memberOfTomorrow", VALIDATOR_SCENE_PATH, "Down", DesignFolder::LogicTests, "b", "{",
         R"({"memberOfTomorrow": 1, )", "Save"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(testing::Message() << example.news << " in " << example.tool);
        Workshop designer;
        const Path file = designer.designRoot.FileIn(example.folder, example.file);
        std::string text = ReadFile(file).value();
        // Replaces the first match, so "{" means the brace that opens the file. Should the text
        // not be found, replace() throws std::out_of_range, and the row can't pass without its
        // change.
        text.replace(text.find(example.before), example.before.size(), example.after);
        // Has to be in place before the tool loads it, unlike a change made from outside during
        // the work.
        designer.designRoot.Put(example.folder, example.file, text);
        designer.Open(example.tool);
        designer.Do(example.load);
        EXPECT_THAT(designer.TextOf("Status"), testing::HasSubstr(example.news));
        // Nothing was painted, yet saving must ask: writing the level back would drop what the
        // tool couldn't keep.
        designer.Do(example.save);
        EXPECT_EQ(ReadFile(file), text);
        designer.AnswerFileDialog("mine");
        EXPECT_TRUE(std::filesystem::exists(designer.designRoot.FileIn(example.folder, "mine")));
    }
}

TEST(WorkHistory, CommentsInAFileAreNotDroppedUnasked)
{
    const struct {
        std::string_view tool;
        DesignFolder folder;
        const char* steps;
    } examples[] = {
        {LEVEL_EDITOR_SCENE_PATH, DesignFolder::Levels, "Load,file,paint,F5"},
        {PLACEMENT_EDITOR_SCENE_PATH, DesignFolder::PlacementDefinitions, "Load,file,paint,F5"},
        {LEVEL_PICKER_SCENE_PATH, DesignFolder::Collections, "A"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.tool);
        Workshop designer;
        const Path file = designer.designRoot.FileIn(example.folder, "other");
        // The files can be read with a comment in them, but a tool that writes its data anew would
        // lose that line.
        const std::string text = "// Keep the bell on its rope.\n" + ReadFile(file).value();
        designer.designRoot.Put(example.folder, "other", text);
        designer.Open(example.tool);
        designer.Do(example.steps);
        EXPECT_EQ(ReadFile(file), text);
        const bool isPicker = example.tool == LEVEL_PICKER_SCENE_PATH; // it takes a new name by itself
        EXPECT_EQ(designer.Shows("FileDialog"), !isPicker);
        // The picker stores the accepted level without being asked to save, so no dialog can come
        // up. It leaves the commented file as it is and writes to "other-2".
        EXPECT_EQ(std::filesystem::exists(designer.designRoot.FileIn(example.folder, "other-2")), isPicker);
    }
}

TEST(WorkHistory, AnOlderStateOfAFileNeedsANameOfItsOwn)
{
    Workshop designer;
    designer.Open(GENERATOR_SCENE_PATH);
    // After this the editor has "R G" and the generator the level without the stroke. F5 in the
    // editor settles which of them the file holds.
    designer.Do("File,FileMenu/Load,file,EditLevel,paint");
    designer.Key("F5");
    designer.Do("GeneratorTab,phase");
    // The generator's branch started before the file's present state, so it gets a name of its own
    // instead of replacing "R G".
    designer.Key("F5");
    EXPECT_TRUE(designer.Shows("FileDialog"));
    EXPECT_EQ(PictureOf(designer.SavedLevel("other").board), Tidy("R G"));
}

TEST(WorkHistory, WorkThatCantBeReadLeavesItsFileAlone)
{
    // Each tool keeps its present work under the key given here, besides the history that all of
    // them have.
    for (const auto& [tool, load, key] :
         {std::tuple(LEVEL_EDITOR_SCENE_PATH, "Load,file", "EDITOR_LEVEL_DATA"),
          {GENERATOR_SCENE_PATH, "File,FileMenu/Load,file", "GenLevelData"}}) {
        SCOPED_TRACE(tool);
        Workshop designer;
        designer.Open(tool);
        designer.Do(load);
        // Another tool is opened first, so that the damaged text is what the tool finds when it
        // comes back.
        designer.Open(VALIDATOR_SCENE_PATH);
        KeyValueStore::Shared().SetText(key, "{");
        designer.Open(tool);
        EXPECT_EQ(designer.NumBubbles(), 2) << "the history has it, too";

        designer.Open(VALIDATOR_SCENE_PATH);
        KeyValueStore::Shared().SetText(key, "{");
        WorkHistory history;
        const std::string historyKey = "HISTORY " + std::string(tool);
        history.Load(historyKey);
        // Now the newest state in the history is damaged in the same way, so neither place has a
        // readable level.
        history.Update(JsonObject{{"level", "{"}});
        history.Store(historyKey);
        designer.Open(tool);
        EXPECT_EQ(designer.NumBubbles(), 0);
        // The board is empty because nothing could be read. Saving it to "other" would wipe out
        // the last good copy, so F5 must ask for a name.
        designer.Key("F5");
        EXPECT_TRUE(designer.Shows("FileDialog"));
        EXPECT_EQ(designer.SavedLevel("other").board.GetNumBubbles(), 2);
    }
}

/// Renames the bubbles in all that a tool keeps, as if another version had written it.
void RenameKeptBubbles(std::string_view tool, std::string_view from, std::string_view to)
{
    KeyValueStore& store = KeyValueStore::Shared();
    store.SetText("EDITOR_LEVEL_DATA", ReplaceAll(store.GetText("EDITOR_LEVEL_DATA"), from, to));
    const std::string key = "HISTORY " + std::string(tool);
    // The stored history is a line of parts divided by spaces. The first two are left as they are;
    // the others are compressed states in Base64, which has no spaces of its own, so splitting is
    // exact.
    std::vector<std::string> parts = Split(store.GetText(key), ' ');
    // A name can't be replaced within compressed text, so each state is unpacked, changed and
    // packed again.
    for (std::size_t i = 2; i < parts.size(); ++i)
        parts[i] = KESUtil::CompressStringToBase64String(
            ReplaceAll(KESUtil::DecompressStringFromBase64String(parts[i]), from, to));
    store.SetText(key, Join(parts, " "));
}

TEST(WorkHistory, AnOlderVersionKeepsWhatItCannotRead)
{
    // The name to be replaced is the type that the tool's bubbles are stored under, which is a
    // different one in the placement editor.
    for (const auto& [tool, bubble] : {std::pair(LEVEL_EDITOR_SCENE_PATH, "BubbleBasic"),
                                       {VALIDATOR_SCENE_PATH, "BubbleBasic"},
                                       {PLACEMENT_EDITOR_SCENE_PATH, "BubblePlacementInfo"}}) {
        SCOPED_TRACE(tool);
        Workshop designer;
        designer.Open(tool);
        std::set<std::string> works;
        // Four strokes leave four different boards, all of which must be found again at the end.
        for (int col = 0; col < 4; ++col) {
            designer.PaintAt(0, col);
            works.insert(designer.Bubbles());
        }
        designer.Open(GENERATOR_SCENE_PATH);
        // Done while the generator is open, so that the tool reads the unknown names when it is
        // opened next.
        RenameKeptBubbles(tool, bubble, "BubbleOfTomorrow");
        designer.Open(tool);
        ASSERT_EQ(designer.NumBubbles(), 0);
        // Works on over states that can't be read, and then undoes. Neither may throw those states
        // out of the history.
        designer.PaintAt(5, 5);
        for (int i = 0; i < 10 && designer.IsUsable("Undo"); ++i)
            designer.Click("Undo");
        designer.Open(GENERATOR_SCENE_PATH);
        // The names are put back, as if the newer version were used again. Bubbles painted in
        // between have the right name already and aren't affected.
        RenameKeptBubbles(tool, "BubbleOfTomorrow", bubble);
        designer.Open(tool);
        designer.PaintAt(5, 6);
        while (designer.IsUsable("Undo")) {
            designer.Click("Undo");
            works.erase(designer.Bubbles());
        }
        // What is left in the set are boards that didn't come back. The message is evaluated just
        // when the check fails, so begin() isn't read from an empty set.
        EXPECT_TRUE(works.empty()) << *works.begin();
    }
}

TEST(WorkHistory, HoldsAStrokeThatWasUnderTheFinger)
{
    // Each step interrupts a stroke before its button is let go. It is a button where one of that
    // name is shown, otherwise a key.
    const struct {
        std::string_view tool;
        const char* step;
    } examples[] = {
        {VALIDATOR_SCENE_PATH, "Down"},
        {VALIDATOR_SCENE_PATH, "U"},
        {VALIDATOR_SCENE_PATH, "ClearView"},
        {LEVEL_EDITOR_SCENE_PATH, "ClearAll"},
        {LEVEL_EDITOR_SCENE_PATH, "Undo"},
        {PLACEMENT_EDITOR_SCENE_PATH, "Undo"},
        {PLACEMENT_EDITOR_SCENE_PATH, "DeletePattern"},
    };
    for (const auto& [tool, step] : examples) {
        SCOPED_TRACE(step);
        Workshop designer;
        designer.Open(tool);
        // Gives DeletePattern a second pattern, since the last one can't be deleted.
        if (tool == PLACEMENT_EDITOR_SCENE_PATH)
            designer.Click("NewPattern");
        designer.PaintAt(3, 3);
        designer.Hover(designer.PixelsOf({0, 0}));
        designer.Press(Input::PointerPosition());
        // The stroke now covers (0, 0) to (0, 3) and is still held.
        designer.Move(designer.PixelsOf({0, 3}));
        if (designer.Shows(step)) { // the mouse needs its left button for that
            designer.Move(designer.PixelsOf({0, 10}));
            // The right button is pressed before the left one is let go, so there is still an
            // unfinished stroke while the left button is free to click the step.
            Input::PostKey("Mouse Right", true);
            designer.Release(Input::PointerPosition());
            designer.Hover(step);
        }
        // Counted in the middle of the stroke, right before the step. This is the state that undo
        // has to find again.
        const int numBubbles = designer.NumBubbles();
        designer.Shows(step) ? designer.Click(step) : designer.Key(step);
        // Both buttons are let go after the step, whichever of them was held, so the next stroke
        // starts afresh.
        Input::PostKey("Mouse Right", false);
        designer.Release(Input::PointerPosition());
        designer.PaintAt(5, 5);
        while (designer.NumBubbles() != numBubbles && designer.IsUsable("Undo"))
            designer.Click("Undo");
        EXPECT_EQ(designer.NumBubbles(), numBubbles);
    }
}

TEST(WorkHistory, OutlivesACrashButForAMinute)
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
            // Sixty frames of one second each: the work must be stored by then without the window
            // being closed.
            designer.Frames(60, 1);
            KeyValueStore::Shared().EndFlush();
            std::filesystem::copy(designer.dataFolder / "preferences.json", disk);
        }
        // A stage without the prepared files, so the work can come just from the copied
        // preferences.
        PaintingStage again;
        std::filesystem::copy(disk / "preferences.json", again.dataFolder);
        again.Open(tool);
        EXPECT_EQ(again.Bubbles(), work);
    }
}

TEST(WorkHistory, FollowsAProjectThatIsRenamedOrCopied)
{
    // In the first case the copied project has the file as it was, in the second its level was
    // changed in the meantime.
    for (const bool isFileTheSame : {true, false}) {
        SCOPED_TRACE(isFileTheSame);
        const TemporaryFolder disk;
        Path formerRoot;
        {
            Workshop designer;
            formerRoot = designer.designRoot;
            designer.Open(LEVEL_EDITOR_SCENE_PATH);
            // Opening the picker as well leaves two tools with stored paths into the old project
            // folder.
            designer.Do("Load,file,LevelPickerTab");
            designer.CloseWindow();
            std::filesystem::copy(designer.dataFolder / "preferences.json", disk);
            std::filesystem::copy(formerRoot, disk / "project", std::filesystem::copy_options::recursive);
        }
        // The first stage and its folders are gone by now, so the stored paths lead nowhere and
        // must be carried over to the new project folder.
        PaintingStage again;
        std::filesystem::copy(disk / "preferences.json", again.dataFolder);
        std::filesystem::copy(disk / "project", again.designRoot, std::filesystem::copy_options::recursive);
        const Path level = again.designRoot.FileIn(DesignFolder::Levels, "other");
        if (!isFileTheSame)
            WriteFileAtomically(level, "by the other copy");
        again.Open(LEVEL_EDITOR_SCENE_PATH);
        again.PaintAt(5, 5);
        again.Key("F5");
        // The file is recognised by what it holds and not by its old path: with the same content
        // F5 writes to it, with another it asks.
        EXPECT_EQ(again.Shows("FileDialog"), !isFileTheSame);
        if (isFileTheSame)
            EXPECT_EQ(again.SavedLevel("other").board.GetNumBubbles(), 3);
        else
            EXPECT_EQ(ReadFile(level), "by the other copy");

        again.Open(LEVEL_PICKER_SCENE_PATH);
        // Accepts the candidate, which the picker must write to the collection in the new folder.
        again.Key("A");
        std::string problem;
        const auto collection = CollectionFiles::LoadLevelCollection(
            again.designRoot.FileIn(DesignFolder::Collections, "other"), problem);
        EXPECT_EQ(collection->acceptedLevels.size(), 1u);
        // A tool that still used the old path could have created the folder again.
        EXPECT_FALSE(std::filesystem::exists(formerRoot));
    }
}

TEST(WorkHistory, KnowsANewNameRightAfterTheSave)
{
    const TemporaryFolder disk;
    {
        Workshop designer;
        designer.Open(LEVEL_EDITOR_SCENE_PATH);
        designer.Do("Load,file,paint");
        designer.Key("F6");
        designer.AnswerFileDialog("copy");
        // Two frames, far less than the minute that painted work may wait. After a crash, an
        // outdated name would send the next F5 to the wrong file.
        designer.Frames(2);
        KeyValueStore::Shared().EndFlush();
        std::filesystem::copy(designer.dataFolder / "preferences.json", disk);
    }
    PaintingStage again;
    std::filesystem::copy(disk / "preferences.json", again.dataFolder);
    again.Open(LEVEL_EDITOR_SCENE_PATH);
    EXPECT_EQ(again.TextOf("LoadedFile"), "copy");
}

TEST(WorkHistory, HoldsAStrokeThatIsStillGoingOn)
{
    for (const std::string_view tool :
         {LEVEL_EDITOR_SCENE_PATH, PLACEMENT_EDITOR_SCENE_PATH, VALIDATOR_SCENE_PATH}) {
        SCOPED_TRACE(tool);
        const TemporaryFolder disk;
        {
            Workshop designer;
            designer.Open(tool);
            designer.PaintAt(3, 3);
            designer.Hover(designer.PixelsOf({0, 0}));
            designer.Press(Input::PointerPosition());
            for (const int col : {2, 4}) {
                // The stroke rests for a minute at column 2 and again at column 4, so it is stored
                // twice while the button is down.
                designer.Move(designer.PixelsOf({0, col}));
                designer.Frames(60, 1);
            }
            KeyValueStore::Shared().EndFlush();
            // Copied before the stroke goes on, so it has columns 0 to 4 and the bubble at (3, 3):
            // six in all.
            std::filesystem::copy(designer.dataFolder / "preferences.json", disk);

            designer.Move(designer.PixelsOf({0, 6}));
            designer.Release(Input::PointerPosition());
            // Columns 0 to 6 make seven, and (3, 3) is the eighth.
            EXPECT_EQ(designer.NumBubbles(), 8);
            designer.Click("Undo");
            EXPECT_EQ(designer.NumBubbles(), 1) << "it is one step";
        }
        PaintingStage again;
        std::filesystem::copy(disk / "preferences.json", again.dataFolder);
        again.Open(tool);
        EXPECT_EQ(again.NumBubbles(), 6);
        // The half stroke is one step here too, although it was stored twice on the way.
        again.Click("Undo");
        EXPECT_EQ(again.NumBubbles(), 1);
    }
}

TEST(WorkHistory, HoldsANumberThatIsStillBeingTypedWhenTheWindowIsClosed)
{
    const std::pair<std::string_view, const char*> examples[] = {{GENERATOR_SCENE_PATH, "MinHeight/Input"},
                                                                 {LEVEL_EDITOR_SCENE_PATH, "Shots"}};
    for (const auto& [tool, field] : examples) {
        SCOPED_TRACE(tool);
        const TemporaryFolder disk;
        {
            Workshop designer;
            designer.Open(tool);
            designer.Click(field);
            designer.Type("12");
            // The field still has the focus, with neither Return nor a click elsewhere to end the
            // typing. Closing must take the number over before the work is stored.
            designer.CloseWindow();
            std::filesystem::copy(designer.dataFolder / "preferences.json", disk);
        }
        PaintingStage again;
        std::filesystem::copy(disk / "preferences.json", again.dataFolder);
        again.Open(tool);
        EXPECT_EQ(again.TextOf(field), "12");
    }
}

TEST(WorkHistory, OutlivesADataFolderThatIsDeletedOrReplacedByAnOlderOne)
{
    // The flags choose what happens to the folder, whether the work is in the open tool or already
    // left, and whether the window is closed or the program just stops.
    const struct {
        const char* why;
        bool isReplaced, isAnotherToolOpen, isKilled;
    } examples[] = {
        {"deleted", false, false, false},
        {"deleted, and the program is killed a minute later", false, false, true},
        {"replaced", true, false, false},
        {"replaced while another tool is open", true, true, false},
    };
    for (const auto& [why, isReplaced, isAnotherToolOpen, isKilled] : examples) {
        SCOPED_TRACE(why);
        const TemporaryFolder disk;
        std::string work;
        {
            PaintingStage designer(LEVEL_EDITOR_SCENE_PATH);
            const Path file = designer.dataFolder / "preferences.json";
            designer.PaintAt(0, 0);
            designer.Frames(60, 1);
            KeyValueStore::Shared().EndFlush();
            // An earlier state of the same file, with just the first bubble, as a backup would
            // have it.
            const std::string older = ReadFile(file).value();
            designer.PaintAt(5, 5);
            work = designer.Bubbles();
            if (isAnotherToolOpen)
                designer.Open(VALIDATOR_SCENE_PATH);
            // The newest work has reached the disk before the folder goes. So it isn't enough to
            // write what has changed since: all of it must be written again.
            designer.Frames(60, 1);
            KeyValueStore::Shared().EndFlush();
            std::filesystem::remove_all(designer.dataFolder);
            if (isReplaced) {
                std::filesystem::create_directory(designer.dataFolder);
                // An older file in place of the deleted one must not be taken for the newest
                // state.
                WriteFileAtomically(file, older);
            }
            isKilled ? designer.Frames(60, 1) : designer.CloseWindow();
            KeyValueStore::Shared().EndFlush();
            // Throws if the file wasn't written again, which fails the test even before the work
            // is compared.
            std::filesystem::copy(file, disk);
        }
        PaintingStage again;
        std::filesystem::copy(disk / "preferences.json", again.dataFolder);
        again.Open(LEVEL_EDITOR_SCENE_PATH);
        EXPECT_EQ(again.Bubbles(), work);
    }
}

TEST(WorkHistory, IsReadInItsOlderForm)
{
    PaintingStage designer;
    const Path file = designer.designRoot.Put(DesignFolder::Levels, "green", "as last seen");
    // One state in the older form: the level, its file and the digest of that file's present
    // content.
    const auto state = [&file](std::string_view picture, int level) {
        return Json(JsonObject{{"work", JsonObject{{"level", SaveDataToJson(BoardFrom(picture))}}},
                               {"file", file.string()},
                               {"digest", Md5HexOfFile(file).value()},
                               {"level", level},
                               {"isLast", false}});
    };
    // "place" is an index into the states, so 1 makes "G G" the current one and leaves "R R" for
    // undo.
    const Json older = JsonObject{{"place", 1}, {"states", JsonArray{state("R R", 4), state("G G", 7)}}};
    KeyValueStore::Shared().SetText("HISTORY tools/LevelEditor", older.Write());
    designer.Open(LEVEL_EDITOR_SCENE_PATH);
    EXPECT_EQ(designer.Board(), Tidy("G G"));
    // The digest still fits the file, so F5 writes to it without a question.
    designer.Key("F5");
    EXPECT_EQ(PictureOf(designer.SavedLevel("green").board), Tidy("G G"));
    designer.Click("ClearAll");
    // The first undo takes back the clearing, the second goes on into the states that were read
    // from the older form.
    designer.Click("Undo");
    designer.Click("Undo");
    EXPECT_EQ(designer.Board(), Tidy("R R"));
}

TEST(WorkHistory, TheDesignerIsToldWhenItCannotBeKept)
{
    AllowAnyErrors();
    PaintingStage designer;
    // Both the preferences and the copy beside them are blocked, so there is nothing to fall back
    // on.
    for (const char* file : {"preferences.json", "preferences.json.before"})
        std::filesystem::create_symlink("/proc/self/mem", designer.dataFolder / file); // can't be read
    designer.Open(LEVEL_EDITOR_SCENE_PATH);
    designer.PaintAt(0, 0);
    designer.Frames(60, 1);
    EXPECT_THAT(designer.TextOf("Status"), testing::StartsWith("Save your work to a file"));
    designer.Key("F6");
    designer.AnswerFileDialog("mine");
    designer.Frames(60, 1);
    // The preferences still can't be kept, but the work is now in a file, so the warning doesn't
    // return.
    EXPECT_THAT(designer.TextOf("Status"), testing::StartsWith("Saved"));
    designer.PaintAt(0, 1);
    // One more bubble that is in no file brings the warning back.
    designer.Frames(60, 1);
    EXPECT_THAT(designer.TextOf("Status"), testing::StartsWith("Save your work to a file"));
    designer.CloseWindow();
    // Closing would lose that bubble, so here a question is asked after all.
    EXPECT_TRUE(designer.Shows("DiscardDialog"));
}

TEST(WorkHistory, TheDesignerIsNoLongerWarnedOnceItIsKeptAgain)
{
    AllowAnyErrors();
    PaintingStage designer;
    // A folder that isn't empty stands where the file should go, and a file can't be moved over
    // it.
    const Path obstacle = designer.dataFolder / "preferences.json/in the way"; // stops root, too
    std::filesystem::create_directories(obstacle);
    designer.Open(LEVEL_EDITOR_SCENE_PATH);
    designer.PaintAt(0, 0);
    designer.Frames(90, 1);
    EXPECT_THAT(designer.TextOf("Status"), testing::StartsWith("Save your work to a file"));
    std::filesystem::remove_all(obstacle.parent_path());
    // With the way free, the next attempt to store succeeds and must also take the warning back.
    designer.Frames(90, 1);
    EXPECT_EQ(designer.TextOf("Status"), "");
}

TEST(WorkHistory, TheDesignerIsToldWhereDamagedWorkIsKept)
{
    AllowAnyErrors();
    PaintingStage designer;
    designer.designRoot.Put(DesignFolder::LogicTests, "a", "{}");
    // Text that breaks off in the middle, in both files, so neither can be parsed.
    for (const char* file : {"preferences.json", "preferences.json.before"})
        WriteFileAtomically(designer.dataFolder / file, "{ \"HISTORY");
    for (const std::string_view tool : {LEVEL_EDITOR_SCENE_PATH, VALIDATOR_SCENE_PATH}) {
        // Each tool names the kept file the first time it is opened, and not again after it has
        // been closed.
        for (const bool isFirstTime : {true, false}) {
            designer.Open(tool);
            EXPECT_EQ(designer.TextOf("Status").ends_with("preferences.json.unreadable-1"), isFirstTime);
            designer.PaintAt(0, 0);
            designer.CloseWindow();
        }
    }
    // The damaged text must survive unchanged through four sessions that store new preferences.
    EXPECT_EQ(ReadFile(designer.dataFolder / "preferences.json.unreadable-1"), "{ \"HISTORY");
}

TEST(WorkHistory, ANewLevelHasNothingOfTheOneBefore)
{
    // None of these settings shows in the picture of a board, so they are compared in the saved
    // file instead.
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
        // Takes out what may rightly differ from a new board: the bubbles just made and what the
        // analysis worked out from them.
        saved.ClearEntireBoard();
        saved.totalBulletsAllowed = -1; // the analysis has set it
        saved.cachedAnalysis.reset();
        EXPECT_EQ(SaveDataToJson(saved), SaveDataToJson(BubbleBoard(11, 6)));
    }
}

TEST(WorkHistory, ASegmentEditedByHandBecomesALevelOfItsOwn)
{
    Workshop designer;
    designer.Open(GENERATOR_SCENE_PATH);
    designer.Do("File,FileMenu/LoadSegment,file,EditLevel");
    designer.PaintAt(5, 5);
    // A segment's file must not be turned into a level by F5, so a name is asked for. The saved
    // level has three bubbles, the segment still two.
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
