/*
 * Drives the placement editor with simulated strokes, clicks and keys, and compares the definition
 * held by its controller with what the labels and toggles show. Each test starts with the scene
 * already open. The fixture's helpers read the controller anew at every call, so nothing is held
 * across a second Open. Patterns are counted by their filled cells, which makes lost, pasted and
 * undone cells visible as plain numbers.
 */
#include "PaintingStage.h"
#include "tools/scenes/placement/PlacementEditorController.h"

namespace vorpex
{
namespace
{

struct PlacementEditor : testing::Test, PaintingStage {
    PlacementEditor() : PaintingStage(BubbleToolsUtil::PLACEMENT_EDITOR_SCENE_PATH) {}

    static PlacementEditorController& editor() { return *PlacementEditorController::instance; }
    /// The number of cells in each pattern.
    static std::vector<int> Sizes()
    {
        std::vector<int> sizes;
        for (const BubblePlacementPattern& pattern : editor().activeDefinition.patterns)
            sizes.push_back(pattern.board.GetNumBubbles());
        return sizes;
    }
    static const BubblePlacementInfo& Cell(RowCol cell)
    {
        // The cell must be filled, as the result is dereferenced at once. A bubble of another type
        // makes the cast throw std::bad_cast, which fails the test.
        return dynamic_cast<const BubblePlacementInfo&>(*editor().GetCurrPattern().board.GetBubbleAt(cell));
    }
};

TEST_F(PlacementEditor, BrushesPaintThePatternsElevenRows)
{
    // Row 11 lies past the last row, 10, and takes nothing. With (9, 1) erased at the end, the
    // three cells counted are (10, 1), (2, 2) and (4, 4); the target brush adds none at the empty
    // (2, 3).
    Paint({{9, 1}, {10, 1}, {11, 1}});
    Click("Basic or Empty");
    PaintAt(2, 2);
    Click("Placement Target");
    Paint({{2, 2}, {2, 3}});
    // Clicking with Shift takes up the brush from the cell, which is why (4, 4) becomes
    // BasicOrEmpty and not a target.
    ClickHolding("Left Shift", {2, 2});
    PaintAt(4, 4);
    Erase({9, 1});

    EXPECT_THAT(Sizes(), testing::ElementsAre(3));
    EXPECT_EQ(Cell({10, 1}).GetPlacementType(), PlacementInfoType::BasicOnly);
    EXPECT_EQ(Cell({4, 4}).GetPlacementType(), PlacementInfoType::BasicOrEmpty);
    EXPECT_TRUE(Cell({2, 2}).HasEffectorOfBubbleType(BubbleType::PlacementTarget));
}

TEST_F(PlacementEditor, EachPatternKeepsItsWholeBoardAndItsOptions)
{
    Paint({{2, 2}, {2, 3}});
    PaintAt(5, 5);
    Click("MirrorVert");
    Click("Copy");
    Click("NewPattern");
    EXPECT_FALSE(Get<Toggle>("MirrorVert").IsOn());
    PaintAt(0, 0);
    Click("NewPattern");
    Click("Paste");
    // A shift moves two rows: row 2 goes to 0 and then off the board, while row 5 goes to 3 and 1.
    // So one cell of three is left, and a single undo brings back all three.
    Click("ShiftUp");
    Click("ShiftUp");
    EXPECT_THAT(Sizes(), testing::ElementsAre(3, 1, 1));
    Click("Undo");
    EXPECT_THAT(Sizes(), testing::ElementsAre(3, 1, 3));

    Click("Pattern 2");
    Key("Up");
    EXPECT_TRUE(Get<Toggle>("MirrorVert").IsOn());
    Click("DeletePattern");
    EXPECT_EQ(NumBubbles(), 1);
    Click("DeletePattern");
    // The last pattern can't be deleted, so this click changes nothing.
    Click("DeletePattern");
    EXPECT_THAT(Sizes(), testing::ElementsAre(3));
}

TEST_F(PlacementEditor, ATurnThatLosesCellsIsMarked)
{
    Paint({{0, 0}, {0, 1}});
    EXPECT_FALSE(Shows("ClippingWarning"));
    const Vector2 newPattern = MiddleOf(Part("NewPattern"));
    Click("Turn60");
    EXPECT_TRUE(Shows("ClippingWarning"));
    EXPECT_EQ(MiddleOf(Part("NewPattern")), newPattern) << "no button may move under the mouse";
    EXPECT_EQ(Get<TextLabel>("Turn60").color, (Color{1, 0, 0, 1}));
    // The turn is an option on the pattern, so moving the pattern away from the corner makes room
    // for its turned shape.
    for (const char* shift : {"ShiftDown", "ShiftDown", "ShiftDown", "ShiftRight", "ShiftRight"})
        Click(shift);
    EXPECT_FALSE(Shows("ClippingWarning"));
}

TEST_F(PlacementEditor, TheDefinitionIsSavedAndOpenedAgain)
{
    PaintAt(3, 3);
    Click("SaveAs");
    AnswerFileDialog("dot");
    EXPECT_FALSE(IsUsable("Save"));
    Click("Turn180");
    Click("Save");
    Click("ForceSymmetry");
    Click("AttemptSymmetry");
    EXPECT_FALSE(Get<Toggle>("ForceSymmetry").IsOn());
    Key("F5");

    Open(BubbleToolsUtil::PLACEMENT_EDITOR_SCENE_PATH);
    // A file that can't be read must leave the opened definition as it was.
    designRoot.Put(DesignFolder::PlacementDefinitions, "cut", "{");
    Click("Load");
    AnswerFileDialog("cut");
    EXPECT_THAT(TextOf("Status"), testing::HasSubstr("cut.json"));
    EXPECT_EQ(TextOf("LoadedFile"), "dot");
    EXPECT_EQ(NumBubbles(), 1);
    EXPECT_TRUE(Get<Toggle>("Turn180").IsOn());
    EXPECT_EQ(editor().activeDefinition.symmetryType, PlacementSymmetryType::AttemptVertical);

    Click("ClearAll");
    EXPECT_EQ(TextOf("LoadedFile"), "");
    EXPECT_FALSE(Get<Toggle>("AttemptSymmetry").IsOn());
}

TEST_F(PlacementEditor, ThePreviewPlacesAsManyBombsAsTheSliderSays)
{
    PaintAt(2, 2);
    Click("Placement Target");
    PaintAt(2, 2);
    designRoot.Put(
        DesignFolder::Segments, "line",
        R"({"generatorParams": {"phasesCount": 1, "phase0": "CreateVerticalLinePhase", "MIN_HEIGHT": 12, "MAX_HEIGHT": 14}})");
    Click("LoadPhases");
    AnswerFileDialog("line");
    // Halves go to the even number: 2.5 gives 2 and 3.5 gives 4.
    for (const auto& [value, bombs] : {std::pair(2.5f, 2), {3.5f, 4}}) {
        Get<Slider>("Quantity").SetValue(value);
        Click("Regenerate");
        const BubbleBoard& preview = editor().generatorPreviewBoard;
        EXPECT_EQ(TextOf("QuantityText"), std::to_string(bombs));
        // Bombs have no colour, so they are what remains after the coloured bubbles are taken off.
        EXPECT_EQ(preview.GetNumBubbles() - preview.GetNumBubblesWithColor(), bombs);
    }
}

} // namespace
} // namespace vorpex
