/*
 * Checks the phases that recipes are made of: how they are listed, found by key, nested, stored
 * and run. Most tests follow one path: RecipeOf turns a string of keys into parameters, After runs
 * them on a board, and PictureOf gives text to compare. Arguments of a phase are part of its key,
 * such as the members of a random pick or the name of a segment, so much of the checking concerns
 * how keys are split. Segments and placement definitions are read from a design folder, and
 * trouble with them is reported in the log while the board stays as it was.
 */
#include "engine/level/BoardPicture.h"
#include "platform/base/Log.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryDesignRoot.h"
#include "tools/files/DesignFiles.h"
#include "tools/generator/Recipes.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using namespace GeneratorPhases;
using testing::ElementsAre;

TEST(PhaseRegistry, ListsEachFamilyWithItsDropDowns)
{
    SetupAllPhases(true);
    std::vector<std::string> outline;
    // Each entry is a group's title and number of children, followed by the text and size of each
    // drop-down in it. For a plain phase get_if gives null, so it counts only in the total.
    for (const PhaseGroup& group : phaseGroups()) {
        outline.push_back(group.title + std::to_string(group.children.size()));
        for (const auto& child : group.children)
            if (const auto* subGroup = std::get_if<PhaseSubGroup>(&child))
                outline.back() += " " + subGroup->baseText + std::to_string(subGroup->itemNames.size());
    }
    EXPECT_THAT(outline, ElementsAre("Addition:8 Expand10 Line3", "Subtract:4 Contract4 Hole Punch4",
                                     "Symmetry:3", "Stack:5 Pop6 Peek6",
                                     "Coloring:5 Recolor8 Breakup Colors3", "Other:12 Shift8 Rotate2"));
    // Two phases with the same key could not both be found by it, so one of them would fail this
    // comparison.
    for (const PhasePtr& phase : allPhases())
        EXPECT_TRUE(GetPhaseFromKey(phase->key) == phase) << phase->key << " is used twice";
    EXPECT_EQ(GetPhaseFromKey("ShiftUpPhase")->GetLongDescription("Shift "),
              "Shift Up: Shifts the entire board up by 2 rows.");
}

TEST(PhaseRegistry, RefusesKeysThatDescribeNoPhase)
{
    // A thousand nested picks, each properly closed, so it is the depth alone that gets this key
    // refused.
    std::string tooDeep = "InvertPhase";
    for (int i = 0; i < 1000; ++i)
        tooDeep = "PickRandom_" + tooDeep + "#InvertPhase@";
    // "Expand" is only the text of a drop-down. The nested pick closes its inner list but not the
    // outer one, and "A@#B@" goes on after its list has ended. "Top" is no window, unlike TopHalf.
    for (const std::string& key : std::vector<std::string>{
             "", "Expand", "PickRandom_", "PickRandom_A#B", "PickRandom_A#PickRandom_B#C@",
             "PickRandom_A@#B@", "SpecialObstaclesPlacement", "SpecialObstaclesPlacement_Basic_TopHalf_x",
             "SpecialObstaclesPlacement_ObstacleIron_Top_x", tooDeep}) {
        const LogCapture log;
        EXPECT_EQ(GetPhaseFromKey(key), nullptr);
        // The whole log is compared, so a nested key must give one message that names the outer
        // key, not one for each member.
        EXPECT_EQ(log.Text(), "error: GetPhaseFromKey() couldn't find phase, key = " + key + "\n");
    }
}

TEST(RandomPick, SplitsItsKeyAtItsOwnSeparatorsOnly)
{
    // A # separates members and an @ ends a list, but inside a nested pick both belong to that
    // pick. PickRandom_ opens a list only at the start of a member, so the segment name
    // PickRandom_1 stays whole.
    const std::pair<const char*, std::vector<std::string>> examples[] = {
        {"PickRandom_A#PickRandom_B#C@#D@", {"A", "PickRandom_B#C@", "D"}},
        {"PickRandom_PickRandom_A#B@#PickRandom_C#D@@", {"PickRandom_A#B@", "PickRandom_C#D@"}},
        {"PickRandom_PickRandom_PickRandom_A#B@#C@#D@", {"PickRandom_PickRandom_A#B@#C@", "D"}},
        {"PickRandom_PickRandom#ApplySegmentOnly_PickRandom_1@",
         {"PickRandom", "ApplySegmentOnly_PickRandom_1"}},
        {"PickRandom_@", {}},
    };
    for (const auto& [key, members] : examples)
        EXPECT_EQ(GetPhaseNameListFromRandomKey(key), members);
}

TEST(RandomPick, RunsOneOfItsMembers)
{
    const std::string inner =
        GetPhaseKeyForRandomPhaseList(RecipeOf("ShiftLeftPhase ShiftRightPhase").phasesList);
    const std::string key = GetPhaseKeyForRandomPhaseList(RecipeOf(inner + " ClearBoardPhase").phasesList);
    // Asking twice must give the same phase object, not a second one built from the key.
    EXPECT_EQ(GetPhaseFromKey(key), GetPhaseFromKey(key));
    EXPECT_EQ(GetPrettyNameForPhase(*GetPhaseFromKey(key)),
              "Random[Random[Shift Left, Shift Right], Clear Board]");
    std::set<std::string> outcomes;
    // Thirty seeds give each of the three possible results a chance to appear. The set sorts them:
    // cleared, shifted right, shifted left.
    for (int seed = 0; seed < 30; ++seed)
        outcomes.insert(PictureOf(After(RecipeOf(key), BoardFrom(". G"), seed)));
    EXPECT_THAT(outcomes, ElementsAre("", ". . G", "G"));

    // A single phase leaves nothing to choose from, so it gets no key.
    EXPECT_EQ(GetPhaseKeyForRandomPhaseList(RecipeOf("InvertPhase").phasesList), "");
    // Must come before the run that logs the error. A pick without members and one whose members
    // are unknown both leave the board alone.
    ExpectError("key = Gone");
    EXPECT_EQ(PictureOf(After(RecipeOf("PickRandom_@ PickRandom_Gone#Gone@"), BoardFrom("G"))), "G");
}

TEST(ColorCycle, VisitsTheActiveColors)
{
    EXPECT_EQ(GetNextColorInCycle(7), 0) << "without parameters all are active";
    GeneratorParams recipe = RecipeOf("InvertPhase");
    // Only blue, index 1, and yellow, index 3, are active, so filling an empty row of three gives
    // blue, yellow and blue again.
    recipe.basicColorsActive = {false, true, false, true};
    EXPECT_EQ(PictureOf(After(recipe, FullRows(0, 3))), "B Y B");
    // With no colour active the cycle has nowhere to go and stays at red.
    recipe.basicColorsActive = {};
    EXPECT_EQ(PictureOf(After(recipe, FullRows(0, 3))), "R R R");
}

TEST(HeightLimit, CutsAfterEveryPhase)
{
    // Shifting down by two moves G to row 4, past the limit of 3, and it is cut at once. Shifting
    // up then returns R and B from rows 2 and 3. A single cut at the end would have kept all
    // three.
    EXPECT_EQ(PictureOf(After(RecipeOf("ShiftDownPhase ShiftUpPhase", 1, 3), BoardFrom("R\nB\nG"))), "R\nB");
    BubbleBoard board = FullRows(50);
    // Runs the phase directly and not through After, so no parameters apply.
    GetPhaseFromKey("DoNothingPhase")->ExecuteOnBoard(board);
    EXPECT_EQ(board.bubbleGrid.GetLowestRow(), 49) << "without parameters there is none";
}

TEST(GeneratorParams, KeepTheirStoredForm)
{
    const std::string text = SaveDataToJson(RecipeOf("InvertPhase PickRandom_ExpandPhase#PyramidTop@", 3, 9));
    EXPECT_THAT(text, testing::StartsWith(R"({"phasesCount":2,"phase0":"InvertPhase",)"
                                          R"("phase1":"PickRandom_ExpandPhase#PyramidTop@","MIN_HEIGHT":3,)"
                                          R"("MAX_HEIGHT":9,"BASIC_COLOR_0_TOGGLE":true,)"));
    GeneratorParams read;
    ASSERT_TRUE(LoadDataFromJson(read, text));
    EXPECT_EQ(SaveDataToJson(read), text);

    ExpectError("couldn't find phase");
    // The count is far larger than the phases that follow. Only those present are read, and the
    // unknown one is dropped with an error.
    ASSERT_TRUE(LoadDataFromJson(
        read,
        R"({"phasesCount":2000000000,"phase0":"Gone","phase1":"InvertPhase","BASIC_COLOR_1_TOGGLE":false})"));
    // The heights 3 and 9 from the first load are still in read, so equality with fresh parameters
    // shows that loading resets the fields that the text leaves out.
    GeneratorParams expected;
    expected.phasesList = {GetPhaseFromKey("InvertPhase")};
    EXPECT_EQ(SaveDataToJson(read), SaveDataToJson(expected));
}

// Gives each test a design folder of its own, so the catalogue lists only the segments that the
// test has saved.
struct Segments : testing::Test {
    // A segment holds both a picture and the keys of a recipe, and either may be empty. A failed
    // assertion here leaves only this helper, and the calling test goes on.
    void SaveSegment(const char* name, const char* picture, const char* keys)
    {
        std::string problem;
        ASSERT_TRUE(DesignFiles::SaveLevel(root.FileIn(DesignFolder::Segments, name), BoardFrom(picture),
                                           SaveDataToJson(RecipeOf(keys, 1, 1)), problem));
    }

    TemporaryDesignRoot root;
};

TEST_F(Segments, ApplyTheirPhasesOrTheirBubbles)
{
    SaveSegment("down", "", "ShiftDownPhase");
    SaveSegment("twice_down", ". Y I", "ApplySegmentPhases_down ApplySegmentPhases_down");
    SaveSegment("drawn", "G", "");
    // Two shifts of two rows take R from row 0 to row 4. The picture stored in twice_down plays no
    // part, and down is recorded once although it ran twice.
    const BubbleBoard moved = After(RecipeOf("ApplySegmentPhases_twice_down"), BoardFrom("R"));
    EXPECT_EQ(PictureOf(moved), "\n\n\n\nR");
    EXPECT_THAT(moved.generatorSegmentsUsed, ElementsAre("down", "twice_down"));
    // Here only the picture counts: its empty first cell leaves the R, and Y replaces the second
    // one.
    EXPECT_EQ(PictureOf(After(RecipeOf("ApplySegmentOnly_twice_down"), BoardFrom("R R"))), "R Y I");
    // False asks for segments with phases and true for those with bubbles; twice_down has both and
    // appears in each list.
    EXPECT_THAT(GetAllSegmentCatalogueFilenames(false), ElementsAre("down", "twice_down"));
    EXPECT_THAT(GetAllSegmentCatalogueFilenames(true), ElementsAre("drawn", "twice_down"));
}

TEST_F(Segments, ThatCannotBeUsedGiveOneErrorAndChangeNothing)
{
    SaveSegment("hen", "", "ApplySegmentPhases_egg");
    SaveSegment("egg", "", "ApplySegmentPhases_hen");
    // The file does exist, so it is the name that gets this segment refused.
    SaveSegment("../outside", "Y", "");
    root.Put(
        DesignFolder::Segments, "typo",
        R"({"generatorParams": {"phasesCount": 3, "phase0": "InvertPhase", "phase1": "A", "phase2": "B"}})");
    const std::pair<const char*, const char*> examples[] = {
        {"ApplySegmentPhases_hen", "applies itself: hen, egg, hen"},
        {"ApplySegmentPhases_typo", "typo.json is damaged"},
        {"ApplySegmentOnly_gone", "File does not exist"},
        {"ApplySegmentOnly_../outside", "valid filename"},
        {"SpecialObstaclesPlacement_ObstacleIron_TopHalf_gone", "File does not exist"},
    };
    for (const auto& [key, error] : examples) {
        const LogCapture log;
        // The typo segment begins with a valid InvertPhase, which must not run either.
        EXPECT_EQ(PictureOf(After(RecipeOf(key), BoardFrom("G"))), "G");
        EXPECT_THAT(log.Text(), testing::HasSubstr(error));
        EXPECT_EQ(std::ranges::count(log.Text(), '\n'), 1) << key;
    }
}

/// Answers every question at once.
struct ObligingScene : GeneratorScene, Referable {
    const GeneratorParams& GetParameters() const override { return parameters; }
    // Puts the index of the group into the red channel, so a button's colour tells which group it
    // belongs to.
    Color GetPhaseGroupColor(int index) const override { return {static_cast<float>(index), 0, 0, 1}; }
    void OnApplySegmentPhaseClicked(NamePicked picked) override { picked(name); }
    void OnApplySegmentOnlyClicked(NamePicked picked) override { picked(name); }
    void OnSpecialsObstaclesPlacementClicked(NamePicked picked) override { picked(name); }
    void OnPickRandomPhaseClicked(PhasesSelected selected) override { selected(parameters.phasesList); }
    // Notes the name instead of running the phase, which lets the test see what was picked and in
    // which order.
    void RunSinglePhase(const PhasePtr& phase) override { ran.push_back(GetPrettyNameForPhase(*phase)); }

    GeneratorParams parameters;
    std::string name;
    std::vector<std::string> ran;
};

TEST(GeneratorScene, GivesColorsAndParametersAndRunsWhatTheDesignerPicks)
{
    ObligingScene scene;
    // The scene has to be in place before the phases are set up, since their button colours come
    // from it.
    GeneratorState::Current().scene = scene;
    SetupAllPhases(true);
    // Groups count from 0 in the order of the list, so Stack is 3 and Other is 5.
    EXPECT_EQ(GetPhaseFromKey("StackPopXor")->buttonBgColor.r, 3);
    EXPECT_EQ(GetPhaseFromKey("ApplySegmentOnly_x")->buttonBgColor.r, 5);
    EXPECT_EQ(GetLevelHeight(FullRows(3)), 25);

    const auto clickAll = [] {
        for (const char* key : {"ApplySegmentPhases", "ApplySegmentOnly", "PickRandom"})
            GetPhaseFromKey(key)->onClickAction();
        PerformSpecialsObstaclesPlacement("ObstacleIron", "TopHalf");
    };
    // With an empty name and only one phase to pick from, none of the clicks has anything to run.
    scene.parameters = RecipeOf("InvertPhase");
    clickAll();
    EXPECT_THAT(scene.ran, ElementsAre());
    scene.parameters = RecipeOf("InvertPhase ExpandAltColorPhase");
    // The underscore in the name must survive, although underscores also separate the parts of a
    // key.
    scene.name = "a_b";
    clickAll();
    EXPECT_THAT(scene.ran, ElementsAre("Apply Segment Phases (a_b)", "Apply Segment Only (a_b)",
                                       "Random[Invert, Expand 1 Alt Color]",
                                       "Specials Obstacles Placement (ObstacleIron_TopHalf_a_b)"));
}

} // namespace
} // namespace vorpex
