// What a designer has made stays as it is until the designer says otherwise.
#include "PaintingStage.h"
#include "platform/base/Text.h"
#include "platform/program/FrameLoop.h"
#include "tools/library/CollectionFiles.h"

#include <SDL.h>

#include <thread>

namespace vorpex
{
namespace
{

using namespace BubbleToolsUtil;

// The fixture names no scene when PaintingStage is built, unlike LevelEditor's, so each test opens
// its first tool itself, directly or through DrawInEditor or LoadInGenerator. Levels lie as files
// under designRoot.
struct KeptWork : testing::Test, PaintingStage {
    void Put(const std::string& name, const BubbleBoard& level)
    {
        std::string problem;
        ASSERT_TRUE(
            DesignFiles::SaveLevel(designRoot.FileIn(DesignFolder::Levels, name), level, {}, problem));
    }
    void LoadInGenerator(const std::string& name)
    {
        Open(GENERATOR_SCENE_PATH);
        Click("File");
        Click("FileMenu/Load");
        AnswerFileDialog(name);
    }
    // F6 asks for a name, whereas F5 writes to the file the tool already has and opens the dialog
    // if there is none it may write to.
    void SaveAs(const std::string& name)
    {
        Key("F6");
        AnswerFileDialog(name);
    }
    std::string DrawInEditor()
    {
        Open(LEVEL_EDITOR_SCENE_PATH);
        // Two strokes make two undo steps. A test that gets this whole picture back with one Undo
        // has therefore returned to the finished drawing and not to a state between the strokes.
        Paint({{0, 0}, {0, 10}});
        Paint({{1, 0}, {1, 9}});
        return Bubbles();
    }
    /// For a designer who didn't mean the last step.
    std::string AfterUndo()
    {
        Click("Undo");
        return Bubbles();
    }
};

TEST_F(KeptWork, ADrawingIsNotSavedWithWhatThePhasesHaveLeftOfIt)
{
    Put("other", BoardFrom("G G"));
    const std::string drawing = DrawInEditor();
    Click("OpenInGenerator");
    Phase("Recolor");
    Phase("Pyramid Top");
    // If the phases had changed nothing, the comparison at the end couldn't tell the drawing from
    // what they left of it.
    ASSERT_NE(Bubbles(), drawing);
    SaveAs("pyramid");
    Click("LevelEditorTab");
    Click("Load");
    AnswerFileDialog("other");
    EXPECT_EQ(AfterUndo(), drawing);
}

TEST_F(KeptWork, ADrawingDoesNotGoOnInALevelThatWasBegunAnew)
{
    const std::string drawing = DrawInEditor();
    Click("OpenInGenerator");
    // Clearing begins a new level, so the Line that follows isn't a continuation of the drawing,
    // and the editor must keep the drawing as the step before it.
    Phase("Clear Board");
    Phase("Line");
    Click("EditLevel");
    EXPECT_EQ(AfterUndo(), drawing);
}

TEST_F(KeptWork, ADrawingThatCameBackChangedIsStillThereAfterALookAtAnotherTool)
{
    const std::string drawing = DrawInEditor();
    Click("OpenInGenerator");
    Phase("Pyramid Top");
    Click("EditLevel");
    const std::string changed = Bubbles();
    Click("GeneratorTab");
    Click("LevelEditorTab");
    EXPECT_EQ(AfterUndo(), drawing);
    // The undo above has gone from changed back to drawing. A new stroke mustn't drop the board
    // that was left: the history becomes changed, drawing, stroke, so the first Undo gives drawing
    // and the second gives changed.
    PaintAt(5, 5);
    EXPECT_EQ(AfterUndo(), drawing);
    EXPECT_EQ(AfterUndo(), changed) << "neither is lost to the other";
}

TEST_F(KeptWork, ALevelParkedInTheEditorOutlivesTheNextOne)
{
    Open(GENERATOR_SCENE_PATH);
    Phase("Symmetric Diagonals");
    Phase("Recolor");
    Click("EditLevel");
    const std::string parked = Bubbles();
    Click("GeneratorTab");
    // R may happen to produce the parked level again, and then the undo below couldn't be told
    // from no undo at all, so it is pressed until the board differs.
    do
        Key("R");
    while (Bubbles() == parked);
    Click("EditLevel");
    EXPECT_EQ(AfterUndo(), parked);
}

TEST_F(KeptWork, ALookInTheGeneratorLeavesALevelItsShots)
{
    BubbleBoard level = BoardFrom("R R");
    level.totalBulletsAllowed = 29;
    Put("mine", level);
    LoadInGenerator("mine");
    // The analysis has to be finished before F5, because its end is the moment at which a number
    // of shots could be filled in over the 29.
    UntilAnalysed();
    Key("F5");
    EXPECT_EQ(SavedLevel("mine").board.totalBulletsAllowed, 29);

    Click("EditLevel");
    Fill("Shots", "33");
    Click("OpenInGenerator");
    UntilAnalysed();
    Click("EditLevel");
    EXPECT_EQ(TextOf("Shots"), "33");
}

TEST_F(KeptWork, ARandomizedLevelHasNothingOfTheOneBefore)
{
    BubbleBoard level = BoardFrom("R R");
    // Two settings that differ from a fresh board's, so that anything carried over from the old
    // level shows in the saved file.
    level.instructionPopupType = InstructionPopupType(3);
    level.starScore2Override = 4000;
    Put("old", level);
    for (const bool isCleared : {false, true}) {
        LoadInGenerator("old");
        if (isCleared)
            Phase("Clear Board");
        else
            Key("R");
        Phase("Line");
        SaveAs(isCleared ? "cleared" : "new"); // at once, while the bots are playing
        const BubbleBoard saved = SavedLevel(isCleared ? "cleared" : "new").board;
        EXPECT_GT(saved.GetNumBubbles(), 0);
        EXPECT_GT(saved.totalBulletsAllowed, 0);
        EXPECT_EQ(saved.instructionPopupType, InstructionPopupType::None);
        EXPECT_EQ(saved.starScore2Override, BubbleBoard(11, 6).starScore2Override);
    }
}

TEST_F(KeptWork, ADrawingsFileIsNotReplacedByWhatPhasesBeginAnew)
{
    // Each entry is a comma-separated way to empty the board; a single letter is pressed as a key
    // and a longer word is run as a phase. "Mirror Horiz.,R" thus runs the phase and then presses
    // R.
    for (const std::string_view steps : {"R", "U", "Mirror Horiz.,R", "Clear Board", "Push & Clear"}) {
        SCOPED_TRACE(steps);
        Put("drawn", BoardFrom("R R"));
        const Path file = designRoot.FileIn(DesignFolder::Levels, "drawn");
        const auto drawing = ReadFile(file);
        LoadInGenerator("drawn");
        for (const std::string& step : Split(steps, ','))
            step.size() == 1 ? Key(step) : Phase(step);
        ASSERT_EQ(NumBubbles(), 0);
        // Do Nothing leaves the board empty and Line fills it. In both cases F5 has to ask for a
        // name and leave the file's bytes as they were.
        for (const char* next : {"Do Nothing", "Line"}) {
            Phase(next);
            Key("F5");
            EXPECT_EQ(ReadFile(file), drawing);
            EXPECT_TRUE(Shows("FileDialog"));
            Key("Escape");
        }

        // The ways to empty the board may take different numbers of steps, so undo runs until the
        // loaded picture is back. The board is then the file's own again, and F5 writes without
        // asking.
        while (Board() != Tidy("R R"))
            Click("Undo");
        Key("F5");
        EXPECT_FALSE(Shows("FileDialog"));
    }
}

TEST_F(KeptWork, ALevelMadeAnewAsksOnceForItsName)
{
    BubbleBoard drawn = BoardFrom("R R");
    drawn.forcedLevelNumber = 7;
    drawn.isChallengeLevel = true;
    for (const char* step : {"R", "U", "Line 0/Delete", "Line 0/Down"}) {
        SCOPED_TRACE(step);
        Put("drawn", drawn);
        const Path file = designRoot.FileIn(DesignFolder::Levels, "drawn");
        const auto before = ReadFile(file);
        LoadInGenerator("drawn");
        for (const char* phase : {"Line", "Symmetric Diagonals", "Line"})
            Phase(phase);
        Shows(step) ? Click(step) : Key(step);
        ASSERT_GT(NumBubbles(), 0);
        Key("F5");
        EXPECT_EQ(ReadFile(file), before);
        ASSERT_TRUE(Shows("FileDialog"));
        AnswerFileDialog("made");
        EXPECT_FALSE(SavedLevel("made").board.isChallengeLevel);

        // The first round clicks the tab of the tool that is open already, the second goes away
        // and comes back. Neither may make F5 forget that "made" was chosen.
        for (const char* tab : {"GeneratorTab", "ValidatorTab"}) {
            Click(tab);
            Click("GeneratorTab");
            Key("R");
            Key("F5");
            EXPECT_FALSE(Shows("FileDialog")) << "it is the designer's own";
            EXPECT_EQ(PictureOf(SavedLevel("made").board), Board());
        }
        std::filesystem::remove(designRoot.FileIn(DesignFolder::Levels, "made"));
    }
}

TEST_F(KeptWork, ALevelOfPhasesIsMadeAnewAndSavedUnasked)
{
    Open(GENERATOR_SCENE_PATH);
    for (const char* beginning : {"", "C", "Clear Board"}) {
        SCOPED_TRACE(beginning);
        std::string(beginning).size() > 1 ? Phase(beginning) : Key(beginning);
        Phase("Line");
        SaveAs(std::string("made") + beginning);
        Key("R");
        Key("F5");
        // Unlike a level that began as a drawing, one made of phases alone stays with its file
        // when R makes it again.
        EXPECT_FALSE(Shows("FileDialog"));
    }
}

TEST_F(KeptWork, ALevelInTheSegmentCatalogueIsACopy)
{
    Open(GENERATOR_SCENE_PATH);
    Phase("Line");
    SaveAs("made");
    Click("File");
    Click("FileMenu/SaveSegment");
    AnswerFileDialog("made");
    const Path segment = designRoot.FileIn(DesignFolder::Segments, "made");
    const auto published = ReadFile(segment);
    // ReadFile gives an empty optional when there is nothing to read, and two empty ones would
    // compare equal below.
    ASSERT_TRUE(published);

    Phase("Symmetric Diagonals");
    Key("F5");
    EXPECT_FALSE(Shows("FileDialog"));
    EXPECT_EQ(PictureOf(SavedLevel("made").board), Board());
    EXPECT_EQ(ReadFile(segment), published);

    Click("File");
    Click("FileMenu/LoadSegment");
    AnswerFileDialog("made");
    Phase("Symmetric Diagonals");
    Click("File");
    Click("FileMenu/SaveSegment");
    AnswerFileDialog("copy");
    Phase("Symmetric Diagonals");
    // The board came from a segment and was saved as another segment, and neither gives it a level
    // file. F5 must therefore ask instead of writing to either segment or to the earlier "made"
    // level.
    Key("F5");
    ASSERT_TRUE(Shows("FileDialog"));
    AnswerFileDialog("other");
    EXPECT_EQ(ReadFile(segment), published);
    EXPECT_EQ(PictureOf(SavedLevel("other").board), Board());
}

TEST_F(KeptWork, AFileThatLandsWhileF5WaitsForTheBotsIsNotOverwritten)
{
    Put("mine", BoardFrom("R R"));
    LoadInGenerator("mine");
    // A tall level keeps the bots busy, so that F5 is still waiting when the other thread writes
    // its file.
    Fill("MinHeight/Input", "120");
    Phase("Symmetric Diagonals");
    std::thread colleague([this] {
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        designRoot.Put(DesignFolder::Levels, "mine", "by a colleague");
    });
    Key("F5");
    colleague.join();
    EXPECT_EQ(ReadFile(designRoot.FileIn(DesignFolder::Levels, "mine")), "by a colleague");
    EXPECT_TRUE(Shows("FileDialog"));
}

TEST_F(KeptWork, ADrawingOnTheStackComesBackWhateverHasHappened)
{
    Put("drawn", BoardFrom("R R"));
    // Pop takes the drawing off the stack and Undo must put it back; the other entries change tool
    // or close the window while it lies there.
    for (const std::string_view between :
         {"Pop,Undo", "LevelPickerTab,GeneratorTab", "EditLevel,OpenInGenerator", "closed"}) {
        SCOPED_TRACE(between);
        LoadInGenerator("drawn");
        Phase("Push & Clear");
        Phase("Symmetric Diagonals");
        for (const std::string& step : Split(between, ',')) {
            if (step == "Pop") {
                Phase(step);
            } else if (step == "closed") {
                CloseWindow();
                Open(GENERATOR_SCENE_PATH);
            } else {
                Click(step);
            }
        }
        Phase("Clear Board");
        Phase("Pop");
        EXPECT_EQ(Board(), Tidy("R R"));
    }
}

TEST_F(KeptWork, PhasesThatAreBeingChosenOutliveTheWindow)
{
    Open(GENERATOR_SCENE_PATH);
    Phase("Pick Random Phase...");
    Phase("Swap");
    Phase("Do Nothing");
    CloseWindow();
    Open(GENERATOR_SCENE_PATH);
    EXPECT_EQ(TextOf("Line 0/Name"), "0. Random[Swap, Do Nothing]");
}

TEST_F(KeptWork, AStrokeUnderTheFingerOutlivesTheWindow)
{
    for (const std::string_view tool :
         {LEVEL_EDITOR_SCENE_PATH, PLACEMENT_EDITOR_SCENE_PATH, VALIDATOR_SCENE_PATH}) {
        SCOPED_TRACE(tool);
        Open(tool);
        Hover(PixelsOf({0, 0}));
        Press(Input::PointerPosition());
        Move(PixelsOf({0, 3}));
        // The button is still down when the window closes. The release reaches the reopened tool,
        // where the stroke must hold columns 0 to 3, four bubbles, and be a single undo step.
        CloseWindow();
        Open(tool);
        Release(Input::PointerPosition());
        EXPECT_EQ(NumBubbles(), 4);
        EXPECT_EQ(AfterUndo(), "");
    }
}

TEST_F(KeptWork, ADoubleClickInADialogDoesNotPaintBelowIt)
{
    Open(LEVEL_EDITOR_SCENE_PATH);
    Hover("BoardViewport");
    Wheel(-0.4f); // brings a cell below the button
    Key("F6");
    DoubleClick("FileDialog/Cancel");
    EXPECT_EQ(NumBubbles(), 0);
    // A later tap at the same place does paint, which shows that a cell lies there and that the
    // zero above came from ignoring the second click.
    Tap(Input::PointerPosition());
    EXPECT_EQ(NumBubbles(), 1);
}

TEST_F(KeptWork, ADoubleClickAnswersOneOfTwoSelections)
{
    Open(GENERATOR_SCENE_PATH);
    Phase("Pick Random Phase...");
    Phase("Swap");
    Phase("Pick Random Phase...");
    // The inner selection is cancelled by the first tap. The second follows at once at the same
    // place and mustn't cancel the outer selection too, in which Swap is already picked.
    const Vector2 cancel = MiddleOf(Part("SelectionDialog/Cancel"));
    Tap(cancel);
    Stage::Tap(cancel);
    EXPECT_EQ(TextOf("Line 0/Name"), "0. Swap");
}

TEST_F(KeptWork, AClickInAToolThatHasJustOpenedCountsUnlessItIsTheTabsSecond)
{
    Open(LEVEL_EDITOR_SCENE_PATH);
    Click("LevelPickerTab");
    const Vector2 tab = Input::PointerPosition();
    const auto reaches = [](const Vector2& place) {
        const SceneObject* hit = EventSystem::ObjectAt(place);
        return hit && hit->GetComponentInParents<Button>();
    };
    EXPECT_FALSE(reaches(tab));
    Stage::Tap(Part("Load")); // by somebody who knows where it is
    Frames();
    EXPECT_TRUE(Shows("FileDialog"));
}

TEST_F(KeptWork, AKeyPressedWhileAnotherToolOpensSavesNothingThere)
{
    Put("mine", BoardFrom("R R"));
    Open(LEVEL_EDITOR_SCENE_PATH);
    Click("Load");
    AnswerFileDialog("mine");
    PaintAt(0, 5);
    Click("GeneratorTab");

    // These events go into SDL's own queue instead of through Input, so they wait there while the
    // tab is clicked and are read by FrameLoop::Advance, when the editor with its unsaved bubble
    // is open. F5 must not save it then.
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    for (const SDL_EventType type : {SDL_KEYDOWN, SDL_KEYUP}) {
        SDL_Event event{.type = type};
        event.key.state = type == SDL_KEYDOWN ? SDL_PRESSED : SDL_RELEASED;
        event.key.keysym.sym = SDLK_F5;
        SDL_PushEvent(&event);
    }
    Click("LevelEditorTab");
    for (int i = 0; i < 3; ++i)
        FrameLoop::Advance(world, 1.0f / 60);
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
    EXPECT_EQ(PictureOf(SavedLevel("mine").board), Tidy("R R"));
}

TEST_F(KeptWork, TheEditorLeavesTheFileThatThePickerHasWrittenSince)
{
    Put("mine", BoardFrom("R R"));
    Open(LEVEL_EDITOR_SCENE_PATH);
    Click("Load");
    AnswerFileDialog("mine");

    BubbleLevelCollection collection;
    collection.candidateLevels.push_back(SaveDataToJson(BoardFrom("Y Y")));
    const Path file = designRoot.FileIn(DesignFolder::Collections, "picked");
    std::string problem;
    ASSERT_TRUE(CollectionFiles::SaveLevelCollection(file, collection, problem));
    HandCollectionToLevelPicker(file);
    Click("LevelPickerTab");
    Click("SaveLevel");
    AnswerFileDialog("mine");
    Click("DiscardDialog/Apply"); // "Replace"
    ASSERT_EQ(PictureOf(SavedLevel("mine").board), Tidy("Y Y"));

    // The editor still holds the level as it was loaded, R R, and gets a new bubble. Since the
    // file has changed in the meantime, F5 must leave Y Y in place.
    Click("LevelEditorTab");
    PaintAt(0, 5);
    Key("F5");
    EXPECT_EQ(PictureOf(SavedLevel("mine").board), Tidy("Y Y"));
}

} // namespace
} // namespace vorpex
