/*
 * Checks the level editor from the designer's side: the tests paint, click and type through
 * PaintingStage and then read the board, the fields on screen or the saved file. The fixture opens
 * the editor, and Given puts a picture into it through LevelEditorController::instance, where it
 * counts as an undo step like a stroke. Pictures are text, with a line for a row and a dot for a
 * gap, and Board() is compared with Tidy() of the expected one. Even rows have 11 cells and odd
 * rows 10, which the coordinates rely on.
 */
#include "PaintingStage.h"
#include "engine/solver/BubbleBoardAnalysis.h"
#include "tools/scenes/editor/LevelEditorController.h"
#include "tools/scenes/painting/BubblePalette.h"
#include "tools/scenes/painting/PaletteButton.h"

#include <set>

namespace vorpex
{
namespace
{

struct LevelEditor : testing::Test, PaintingStage {
    LevelEditor() : PaintingStage(BubbleToolsUtil::LEVEL_EDITOR_SCENE_PATH) {}
    void Given(std::string_view picture)
    {
        ASSERT_TRUE(
            LevelEditorController::instance->LoadBoardFromStringData(SaveDataToJson(BoardFrom(picture))));
    }
};

TEST_F(LevelEditor, TheBrushHasASizeAndAMirrorImage)
{
    Click("Symmetry");
    // In row 0 column 0 is mirrored at 10 and column 5 is its own mirror; row 1 has ten cells, so
    // there column 0 is mirrored at 9.
    PaintAt(0, 0);
    PaintAt(0, 5);
    PaintAt(1, 0);
    EXPECT_EQ(Board(), Tidy("R . . . . R . . . . R\n R . . . . . . . . R"));
    Erase({0, 10});
    EXPECT_EQ(Board(), Tidy(". . . . . R\n R . . . . . . . . R"));

    Click("ClearAll");
    // Size 3 is a hexagon of the centre and two rings: 1 + 6 + 12 = 19. The mirror is still on but
    // adds nothing, as column 5 is the middle of row 4.
    Get<Slider>("BrushSize").SetValue(3);
    PaintAt(4, 5);
    EXPECT_EQ(NumBubbles(), 19);
}

TEST_F(LevelEditor, AQuickStrokeHasNoGaps)
{
    // The second runs along the edges between cells.
    for (const RowCol end : {RowCol(12, 2), {4, 6}, {7, 9}, {0, 10}}) {
        tool().ResetLevel();
        Hover(PixelsOf({0, 0}));
        Press(Input::PointerPosition());
        Release(PixelsOf(end));
        EXPECT_TRUE(tool().gameBoard.HasBubbleAt(end));
        // The stroke starts in the top row, so a gap would leave the bubbles after it detached
        // from the top.
        EXPECT_TRUE(tool().gameBoard.bubbleGrid.GetAllDisconnectedEntries().empty()) << Board();
    }
    EXPECT_EQ(Board(), Tidy("R R R R R R R R R R R"));

    Hover(PixelsOf({0, 10}));
    Input::PostKey("Mouse Right", true);
    Frames();
    Input::PostPointer(PixelsOf({0, 0}));
    Input::PostKey("Mouse Right", false);
    Frames();
    EXPECT_EQ(Board(), "");
}

TEST_F(LevelEditor, OffersEveryKindOfBubble)
{
    const auto& palette = Get<BubblePalette>("Palette");
    std::set<BubbleType> offered;
    for (PaletteButton* button : palette.Object().GetComponentsInChildren<PaletteButton>()) {
        button->Click();
        offered.insert(palette.Selected().bubbleType);
    }
    using enum BubbleType;
    const std::set inNoLevel{ObstacleCounter, SpecialDownward, ObstacleRandom};
    // Goes through the enum's own names, so a kind added later and missing from the palette fails
    // here unless it is listed as an exception.
    for (const EnumName& row : EnumNames<BubbleType>::ROWS) {
        const auto type = static_cast<BubbleType>(row.value);
        if (IsPartOfLevels(type) && !inNoLevel.contains(type)) {
            EXPECT_TRUE(offered.contains(type))
                << row.name << ": src/tools/scenes/painting/BubblePalette.cpp";
        }
    }
}

TEST_F(LevelEditor, EffectorsLieOnBubblesAndCycleOncePerVisit)
{
    Given("R Ba");
    Click("Cage");
    // Staying on (0,0) counts as one visit and gives o; (0,1) is left and entered again, so it
    // moves on twice, from a to c. The gap at (0,2) takes no cage.
    Paint({{0, 0}, {0, 0}, {0, 1}, {0, 2}, {0, 1}});
    EXPECT_EQ(Board(), Tidy("Ro Bc"));

    Get<BubblePalette>("Palette").SetupPaletteButton(BubbleType::ObstacleCounter, Part("Obstacles"), -1,
                                                     nullptr, "Counter");
    Click("Counter");
    // Each visit takes one off the counter, and 1 is followed by 3 again.
    for (const char* expected : {"R3 Bc", "R2 Bc", "R1 Bc", "R3 Bc"}) {
        PaintAt(0, 0);
        EXPECT_EQ(Board(), Tidy(expected));
    }
}

TEST_F(LevelEditor, ControlRecoloursOrFillsAndShiftPicks)
{
    const struct {
        const char* why;
        const char* brush;
        const char* before;
        RowCol cell;
        const char* after;
    } examples[] = {
        {"a group", "Colours/2", "R R G R\n R", {0, 0}, "B B G R\n B"},
        {"a lone bubble", "Colours/2", "R G", {0, 0}, "B G"},
        {"an obstacle has no colour", "Colours/2", "I R", {0, 0}, "I R"},
        {"nor has this brush", "Iron", "R R", {0, 0}, "R R"},
        {"a gap", "Colours/2", "R . . R\n R . R", {0, 1}, "R B B R\n R B R"},
        {"far below", "Colours/2", "R", {3, 0}, "R\n .\n.\n B"},
    };
    // In the gap example the fill takes (0,1), (0,2) and (1,1) but not the empty row below; at
    // (3,0), away from the level, it sets just one bubble.
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Given(example.before);
        Click(example.brush);
        ClickHolding("Left Ctrl", example.cell);
        EXPECT_EQ(Board(), Tidy(example.after));
    }

    Given("G *");
    ClickHolding("Right Shift", {0, 0});
    PaintAt(0, 2);
    ClickHolding("Left Shift", {0, 1});
    PaintAt(0, 3);
    Key("Keypad 4");
    // With the field in focus, 2 is typed as a digit and doesn't choose a colour, so the brush is
    // still the one from Keypad 4.
    Click("Shots");
    Key("2");
    PaintAt(0, 4);
    EXPECT_EQ(Board(), Tidy("G * G * Y"));
}

TEST_F(LevelEditor, UndoTakesBackEachChange)
{
    Given("R");
    // Painting R over R and erasing an empty cell change nothing and so make no undo step; one
    // Undo takes back the turn.
    PaintAt(0, 0);
    Erase({0, 1});
    Click("TurnRight");
    Click("Undo");
    EXPECT_EQ(Board(), Tidy("R"));

    for (int stroke = 0; stroke < 25; ++stroke)
        PaintAt(1 + stroke / 10, stroke % 10);
    for (int step = 0; step < 25; ++step)
        Click("Undo");
    EXPECT_EQ(Board(), Tidy("R"));
    Click("Undo"); // the turned board, from which "Undo" has gone back
    EXPECT_NE(Board(), Tidy("R"));
    Click("Undo");
    EXPECT_EQ(Board(), "") << "which was there before the first level";
    EXPECT_FALSE(IsUsable("Undo"));
}

TEST_F(LevelEditor, AStrokeIsOneStepHoweverLongItTakes)
{
    PaintAt(3, 3);
    Hover(PixelsOf({0, 0}));
    Press(Input::PointerPosition());
    Frames(60, 1); // the work is kept twice a minute
    Move(PixelsOf({0, 4}));
    Release(Input::PointerPosition());
    EXPECT_EQ(NumBubbles(), 6);
    Click("Undo");
    EXPECT_EQ(NumBubbles(), 1);
}

TEST_F(LevelEditor, UndoLeavesTheLevelsSettingsAlone)
{
    PaintAt(0, 0);
    Fill("Shots", "17");
    Tap(Part("BulletColours").Child(2));
    Click("Undo");
    EXPECT_EQ(Board(), "");
    EXPECT_EQ(TextOf("Shots"), "17");
    EXPECT_EQ(tool().gameBoard.startingBullets.size(), 1u);
}

TEST_F(LevelEditor, TheWheelScrollsAndADialogShieldsTheBoard)
{
    const Vector2 before = PixelsOf({5, 5});
    Hover(before);
    Wheel(-1);
    EXPECT_NEAR(PixelsOf({6, 5}).y, before.y, 1); // by a row
    Wheel(-100);
    PaintAt(40, 5);
    EXPECT_TRUE(tool().gameBoard.HasBubbleAt({40, 5}));
    Click("SaveAs");
    PaintAt(41, 0);
    EXPECT_EQ(NumBubbles(), 1);
}

TEST_F(LevelEditor, AnAnalysisBelongsToItsBubbles)
{
    Given("R B G Y R B G Y R B G\n Y R B G Y R B G Y R");
    Click("ClearAll");
    // Clearing has to call off the analysis of the level loaded before, or its result would land
    // on an empty board.
    EXPECT_FALSE(Get<AnalysisPanel>("AnalysisPanel").IsWaiting());
    EXPECT_FALSE(tool().gameBoard.cachedAnalysis);

    Given("R R");
    Click("MeasureTime");
    UntilAnalysed();
    EXPECT_THAT(TextOf("Status"), testing::HasSubstr("10 analysis's took"));
    EXPECT_EQ(tool().gameBoard.cachedAnalysis->numConnectedBubbles, 2);
    // Here the analysis doesn't fill in missing shots, unlike in the level picker.
    EXPECT_EQ(TextOf("Shots"), "-1");
    PaintAt(0, 2);
    EXPECT_FALSE(tool().gameBoard.cachedAnalysis);
}

TEST_F(LevelEditor, AFileKeepsItsPhasesAndGetsTheLevelsSettings)
{
    designRoot.Put(DesignFolder::Levels, "made",
                   R"({"generatorParams": {"phasesCount": 1, "phase0": "InvertPhase"}})");
    designRoot.Put(DesignFolder::Levels, "cut", R"({"bubbleGrid": ["r)");
    Click("Load");
    AnswerFileDialog("made");
    PaintAt(0, 0);
    Fill("ForcedLevel", "7");
    for (const std::size_t color : {2, 5, 1})
        Tap(Part("BulletColours").Child(color));
    Click("RemoveBullet");
    Click("Load");
    AnswerFileDialog("cut");
    EXPECT_THAT(TextOf("Status"), testing::HasSubstr("cut.json"));

    // By way of the generator, and another run of the editor.
    Click("OpenInGenerator");
    EXPECT_EQ(Board(), Tidy("R"));
    EXPECT_EQ(TextOf("Line 0/Name"), "0. Invert");
    Click("EditLevel");
    Open(BubbleToolsUtil::LEVEL_EDITOR_SCENE_PATH);
    Fill("Shots", "12");
    // Neither a word nor an emptied field is a number, so the 12 stays in force and is what F5
    // saves.
    Fill("Shots", "many");
    Click("Shots");
    for (const char* key : {"End", "Backspace", "Backspace"}) // digit by digit
        Key(key);
    Key("F5");

    const LevelFile saved = SavedLevel("made");
    EXPECT_EQ(PictureOf(saved.board), Tidy("R"));
    EXPECT_EQ(saved.board.totalBulletsAllowed, 12);
    EXPECT_EQ(saved.board.forcedLevelNumber, 7);
    EXPECT_EQ(saved.board.startingBullets.size(), 2u);
    EXPECT_THAT(saved.generatorData, testing::HasSubstr("InvertPhase"));

    Click("Shots");
    Type("47");
    // Escape comes after the first save and mustn't turn the number back for the second F5.
    for (const char* key : {"F5", "Escape", "F5"})
        Key(key);
    EXPECT_EQ(SavedLevel("made").board.totalBulletsAllowed, 47);
}

} // namespace
} // namespace vorpex
