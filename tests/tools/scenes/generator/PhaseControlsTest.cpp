// The phase buttons, the phase list and its selections.
#include "GeneratorStage.h"
#include "platform/ui/controls/DropDown.h"
#include "platform/ui/controls/InputField.h"

namespace vorpex
{
namespace
{

using PhaseControls = GeneratorStage;

// Neighbouring equal phases share one line, so the four keys show as three lines with counts 2, 1
// and 1. Add and Delete change a count by one, whereas Up and Down move the whole run, which joins
// an equal neighbour: the run of two moved below Do Nothing meets the single one and gives x3.
TEST_F(PhaseControls, ALineEditsItsOwnRun)
{
    const std::string mirror = "MirrorHorizontalPhase", nothing = "DoNothingPhase";
    // A typed quantity is held within limits: 5000 becomes 999, and -4 removes Do Nothing, so the
    // runs around it join as 2 + 1 = 3. Text that is no number gives 1, and typing the present
    // count changes nothing.
    const struct {
        const char* control;
        const char* typed; // null: clicked
        const char* lines;
        bool regenerates;
    } examples[] = {
        {"Line 0/Delete", nullptr, "0. Mirror Horiz. x1, 1. Do Nothing x1, 2. Mirror Horiz. x1", true},
        {"Line 2/Delete", nullptr, "0. Mirror Horiz. x2, 1. Do Nothing x1", true},
        {"Line 1/Add", nullptr, "0. Mirror Horiz. x2, 1. Do Nothing x2, 2. Mirror Horiz. x1", true},
        {"Line 2/Add", nullptr, "0. Mirror Horiz. x2, 1. Do Nothing x1, 2. Mirror Horiz. x2", false},
        {"Line 0/Down", nullptr, "0. Do Nothing x1, 1. Mirror Horiz. x3", true},
        {"Line 2/Up", nullptr, "0. Mirror Horiz. x3, 1. Do Nothing x1", true},
        {"Line 0/Up", nullptr, "0. Mirror Horiz. x2, 1. Do Nothing x1, 2. Mirror Horiz. x1", false},
        {"Line 2/Down", nullptr, "0. Mirror Horiz. x2, 1. Do Nothing x1, 2. Mirror Horiz. x1", false},
        {"Line 0/Quantity", "2", "0. Mirror Horiz. x2, 1. Do Nothing x1, 2. Mirror Horiz. x1", false},
        {"Line 0/Quantity", "many", "0. Mirror Horiz. x1, 1. Do Nothing x1, 2. Mirror Horiz. x1", true},
        {"Line 1/Quantity", "-4", "0. Mirror Horiz. x3", true},
        {"Line 1/Quantity", "5000", "0. Mirror Horiz. x2, 1. Do Nothing x999, 2. Mirror Horiz. x1", true},
    };
    for (const auto& [control, typed, lines, regenerates] : examples) {
        SCOPED_TRACE(control);
        Given("I", {mirror, mirror, nothing, mirror});
        if (typed)
            Fill(control, typed);
        else
            Click(control);
        EXPECT_EQ(Lines(), lines);
        // The loaded board holds one bubble and neither phase creates any, so running the recipe
        // from scratch leaves 0, while 1 means the board was kept.
        EXPECT_EQ(generator().gameBoard.GetNumBubbles(), regenerates ? 0 : 1);
    }
}

TEST_F(PhaseControls, SelectionsNestAndLeaveTheLevelAloneUntilApplied)
{
    Given("I", {"DoNothingPhase", "DoNothingPhase"});
    Click("Line 0/Insert");
    EXPECT_EQ(TextOf("SelectionDialog/Header"), "Select Phase(s) to Insert");
    ClickPhase("Clear Board");
    // Line names now refer to the selection's own list, so this raises Clear Board to x2 and not
    // the level's Do Nothing.
    Click("Line 0/Add");
    ClickPhase("Pick Random Phase...");
    ClickPhase("Swap");
    ClickPhase("Push");
    Key("C");
    EXPECT_EQ(Lines(), "0. Swap x1, 1. Push x1");
    for (const char* wouldLoseThem : {"ClearAll", "LevelEditorTab", "File"})
        EXPECT_THROW(Click(wouldLoseThem), std::runtime_error);
    Picture("tool-generator-selection");

    // Taken once and tapped twice: after the first tap closes the random pick, the outer
    // selection's Apply lies at the same spot.
    const Vector2 apply = MiddleOf(Part("SelectionDialog/Apply"));
    Tap(apply);
    EXPECT_EQ(Lines(), "0. Clear Board x2, 1. Random[Swap, Push] x1");
    EXPECT_EQ(Board(), Cells("I"));
    Tap(apply);
    // The level's two Do Nothing phases were one line; the insertion goes between them and splits
    // the run.
    EXPECT_EQ(Lines(), "0. Do Nothing x1, 1. Clear Board x2, 2. Random[Swap, Push] x1, 3. Do Nothing x1");
    EXPECT_EQ(Board(), Cells(""));
    EXPECT_EQ(GetPhasesString(generator().parameters.phasesList),
              "1. DoNothingPhase\n2. ClearBoardPhase (x2)\n3. PickRandom_SwapStackPhase, StackPushPhase@\n4. "
              "DoNothingPhase\n");
    EXPECT_FALSE(Shows("Dimmer"));
}

TEST_F(PhaseControls, KeysAnswerTheInnermostSelection)
{
    Given("I", {"DoNothingPhase"});
    Click("Line 0/Insert");
    ClickPhase("Invert");
    ClickPhase("Pick Random Phase...");
    ClickPhase("Swap");
    Click("Line 0/Quantity");
    Type("2");
    Key("Return");
    EXPECT_EQ(Lines(), "0. Swap x2") << "Return belongs to the number";
    // Return ended only the edit of the number, so the nested selection is still open. Escape
    // drops it with its Swap x2, and the next Return applies the outer one.
    Key("Escape");
    EXPECT_EQ(Lines(), "0. Invert x1");
    Key("Return");
    EXPECT_EQ(Lines(), "0. Do Nothing x1, 1. Invert x1");

    Click("Line 0/Insert");
    Key("Escape");
    EXPECT_FALSE(Shows("SelectionDialog"));
}

TEST_F(PhaseControls, TabLeadsFromQuantityToQuantity)
{
    Given("I", {"SwapStackPhase", "DoNothingPhase"});
    Click("Line 0/Quantity");
    Type("2");
    Key("Tab");
    Type("3");
    Key("Return");
    EXPECT_EQ(Lines(), "0. Swap x2, 1. Do Nothing x3");

    Click("Line 0/Insert");
    ClickPhase("Invert");
    Click("Line 0/Quantity");
    // Invert is the selection's only line, so Tab comes back to the same field.
    Key("Tab");
    EXPECT_TRUE(Get<InputField>("Line 0/Quantity").IsEditing()) << "the dialog covers the heights";
}

TEST_F(PhaseControls, ARandomPickIsEditedInItsOwnLineAndKeepsTwoMembers)
{
    const std::string pick = "PickRandom_SwapStackPhase#DoNothingPhase@";
    Given("I", {pick, "InvertPhase", pick});
    const auto edit = [this](const char* answer, const std::function<void()>& change) {
        Tap(Part("Line 2/Name"));
        EXPECT_EQ(Lines(), "0. Swap x1, 1. Do Nothing x1");
        change();
        Click(answer);
    };
    edit("SelectionDialog/Apply", [this] { Click("RemoveLast"); });
    edit("SelectionDialog/Cancel", [this] { ClickPhase("Invert"); });
    edit("SelectionDialog/Apply", [this] { ClickPhase("Push"); });
    EXPECT_EQ(Lines(), "0. Random[Swap, Do Nothing] x1, 1. Invert x1, 2. Random[Swap, Do Nothing, Push] x1");
    EXPECT_EQ(Board(), Cells("I"));
}

TEST_F(PhaseControls, ALongListShowsItsNewestLine)
{
    std::vector<std::string> keys;
    while (keys.size() < 60)
        keys.push_back(keys.size() % 2 ? "DoNothingPhase" : "SwapStackPhase");
    Given("R", keys);
    ClickPhase("Invert");
    SceneObject& newest = Part("Line 60/Delete");
    // Asks what lies topmost at that spot, since a line can exist while scrolled out of view or
    // covered.
    EXPECT_EQ(EventSystem::ObjectAt(MiddleOf(newest)), &newest);
}

TEST_F(PhaseControls, SegmentsAndPlacementsAreAskedForByName)
{
    Given("G G");
    Click("File");
    Click("SaveSegment");
    AnswerFileDialog("pair");
    Click("ClearAll");
    ClickPhase("Apply Segment Phases...");
    // The segment was saved from a level without phases, so it isn't offered here, and Apply with
    // nothing to choose adds no line.
    EXPECT_THAT(Get<DropDown>("Names").Options(), testing::IsEmpty());
    Click("SelectFromList/Apply");
    ClickPhase("Apply Segment Only...");
    Picture("tool-generator-segments");
    Choose("Names", "pair");
    Click("SelectFromList/Apply");
    EXPECT_EQ(Lines(), "0. Apply Segment Only (pair) x1");
    EXPECT_EQ(Board(), Cells("G G"));

    // A lone brace is not valid JSON. The name can still be chosen and its line is added, while
    // the status names the file.
    designRoot.Put(DesignFolder::PlacementDefinitions, "damaged", "{");
    EXPECT_THAT(Get<DropDown>("PlaceSpecials").Options(),
                testing::ElementsAre("Radius", "Sideways", "Upward", "PaintBomb", "Lightning", "Firefly"));
    Choose("PlaceObstacles/Choice", "Iron");
    Choose("PlaceObstacles/Band", "BottomThird");
    ClickPhase("PlaceObstacles");
    Choose("Names", "damaged");
    Click("SelectFromList/Apply");
    EXPECT_EQ(TextOf("Line 1/Name"), "1. Specials Obstacles Placement (ObstacleIron_BottomThird_damaged)");
    EXPECT_THAT(TextOf("Status"), testing::HasSubstr("damaged.json"));
}

TEST_F(PhaseControls, TheWheelStepsRoundADropDownButNotTooFast)
{
    Hover("Line/Choice");
    Wheel(1);
    Wheel(1);
    EXPECT_EQ(TextOf("Line/Caption"), "Diagonal");
    Frames(4);
    Wheel(-0.2f);
    EXPECT_EQ(TextOf("Line/Caption"), "Diagonal");
    // Comes straight after the small turn and still counts, so -0.2 neither moves the choice nor
    // holds up the next turn.
    Wheel(-1);
    EXPECT_EQ(TextOf("Line/Caption"), "Vertical");
}

TEST_F(PhaseControls, APhaseIsDescribedAfterAWhile)
{
    Hover(MiddleOf(Part("Expand/Label")));
    Frames(30);
    // The description appears after more than 30 frames of hovering and by 40 at the latest.
    EXPECT_FALSE(Shows("PhaseInfo"));
    Frames(10);
    EXPECT_THAT(TextOf("PhaseInfo"), testing::StartsWith("Expand 1: "));
    Click("Expand/Choice");
    Hover("Item 4: Inner");
    EXPECT_THAT(TextOf("PhaseInfo"), testing::StartsWith("Expand Inner: "));
    Picture("tool-generator-tooltip");
    Key("Escape");

    Click("Tooltips");
    Hover("Invert");
    // Longer than the 40 frames that were enough above, so a description still on its way can't
    // pass for one switched off.
    Frames(60);
    EXPECT_FALSE(Shows("PhaseInfo"));
}

} // namespace
} // namespace vorpex
