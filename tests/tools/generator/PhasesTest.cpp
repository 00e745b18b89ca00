// What the fixed phases do, in small pictures.
#include "engine/level/BoardPicture.h"
#include "platform/base/Log.h"
#include "tools/analysis/ColorGroups.h"
#include "tools/generator/Recipes.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// The phases run on the board drawn in before and must leave the one drawn in after. Rows go from
// the roof down. Odd rows are shifted half a cell to the right and hold 10 cells instead of 11,
// and this decides which cells are neighbours.
struct PhaseExample {
    // Printed behind the phase keys when the example fails; empty where the two pictures say
    // enough.
    const char* why;
    // One or more keys between spaces. They run from left to right on the same board, and a later
    // phase goes on with the colour that the earlier one has reached.
    const char* phases;
    const char* before; // rows between slashes
    const char* after;
};

BubbleBoard BoardOfRows(const char* rows)
{
    // The added space keeps an empty row between two slashes from becoming a line without
    // characters.
    return BoardFrom(ReplaceAll(rows, "/", " \n"));
}

std::string RowsOf(const BubbleBoard& board)
{
    return ReplaceAll(PictureOf(board), "\n", "/");
}

// Both sides are parsed or generated as boards and then drawn by RowsOf, so a table may spell its
// rows more loosely than PictureOf does. Each example gets a new board, the default seed and the
// first active colour, so the order of a table doesn't matter.
void ExpectExamples(std::initializer_list<PhaseExample> examples)
{
    for (const PhaseExample& example : examples)
        EXPECT_EQ(RowsOf(After(RecipeOf(example.phases), BoardOfRows(example.before))),
                  RowsOf(BoardOfRows(example.after)))
            << example.phases << ": " << example.why;
}

constexpr const char* RING = ". . G G/. G . G/. . G G";
// RING moved away from the roof. The distance has to be even: one row down, the half-cell shift
// would change sides and the six bubbles would no longer close around the hole.
constexpr const char* LOW_RING = "//. . G G/. G . G/. . G G";

TEST(Phases, Add)
{
    // In the example of equally common colours, the cell below both Y and G has one neighbour of
    // each and becomes G, because the order is R, B, G, Y. In the one for ExpandLightPhase, cells
    // with one neighbour are filled and the cell below both G has two and stays empty. Inverting
    // the board after Expand2AltColorPhase shows its two new cells as gaps; they used up R and B,
    // so the filling starts with G.
    ExpectExamples({
        {"one ring in the current colour", "ExpandPhase", ". . G", ". R G R/. R R"},
        {"the next ring takes the next colour", "ExpandPhase ExpandPhase", "G", "G R B/R B/B B"},
        {"the lowest of equally common colours", "ExpandAltColorPhase", ". Y G", "Y Y G G/Y G G"},
        {"neighbours are counted before anything is added", "ExpandLightPhase", ". G G", "R G G R/R . R"},
        {"new bubbles count, and each moves the colour on", "Expand2AltColorPhase InvertPhase", "G",
         ". . G Y R B G Y R B G/. Y R B G Y R B G Y"},
        {"a closed hole", "ExpandInnerPhase", RING, ". . G G/. G R G/. . G G"},
        {"a closed hole", "ExpandInnerAltColorPhase", RING, ". . G G/. G G G/. . G G"},
        {"a hole at the roof is open", "ExpandInnerPhase", ". G . G/. G G", ". G . G/. G G"},
        {"a hole at the wall is open", "ExpandInnerPhase", "G G/. G/G G", "G G/. G/G G"},
        {"", "ExpandLeftPhase", "/. G", ". G/G G/. G"},
        {"", "ExpandRightPhase", "/. G", ". . G/. G G/. . G"},
        {"", "ExpandTopPhase", "/. G", ". G G/. G"},
        {"beside other kinds the colour is the first", "ExpandBottomPhase", "/. I", "/. I/. R R"},
        {"a gap between two bubbles gets a copy of the first", "ConnectClosePhase", "Ya . G", "Ya Ga G"},
        {"one stretch of neighbours is no gap", "ConnectClosePhase", "G G/G", "G G/G"},
        {"four neighbours are", "ConnectClosePhase", ". G G/G . G", ". G G/G G G"},
        {"closed holes stay", "ConnectClosePhase", RING, RING},
    });
}

TEST(Phases, Subtract)
{
    // The ring with its hole filled. The middle bubble has six neighbours and each of the others
    // has three, two in the ring and the middle one, so one picture tells the limits of the
    // contracting phases apart.
    constexpr const char* FLOWER = ". . G G/. G R G/. . G G";
    ExpectExamples({
        {"all are judged before any goes", "ContractPhase", FLOWER, "/. . R"},
        {"three neighbours are too few", "ContractLightPhase", FLOWER, "/. . R"},
        {"three neighbours are enough", "ContractLighterPhase", FLOWER, FLOWER},
        {"six neighbours", "HolePuncherRemovePopularPhase", FLOWER, RING},
        {"a thin wall stays", "ContractInnerPhase", LOW_RING, LOW_RING},
        {"a thick one gets thinner", "ContractInnerPhase", "//. . G G G/. G . G G/. . G G G",
         "//. . G G G/. G . . G/. . G G G"},
        {"nothing would drop", "HolePuncherRemoveUnneeded", FLOWER, RING},
        {"without the lowest bubble the left one would", "HolePuncherRemoveUnneeded",
         ". . . G/. G R G/. . G G", ". . . G/. G R G/. . G G"},
        {"other kinds stay", "RemoveRandomColor", "Ga I G", ". I"},
        {"no colour", "RemoveRandomColor", "I", "I"},
    });
    // The upper four rows keep 1, 2, 3 and 4 bubbles around the middle, while the fifth keeps all
    // 11.
    EXPECT_EQ(RowsOf(After(RecipeOf("PyramidTop"), FullRows(5))),
              ". . . . . R/. . . . R R/. . . . R R R/. . . R R R R/R R R R R R R R R R R");
    // Counts the bubbles that a phase takes from seven full rows, which hold 74. Only the number
    // is compared, not the places.
    const auto numPunched = [](const char* key) {
        return FullRows(7).GetNumBubbles() - After(RecipeOf(key), FullRows(7)).GetNumBubbles();
    };
    // Seven full rows have 7 + 6 + 7 cells, in their three middle rows, with two whole rings of
    // cells around them. Just 4 cells, all in the middle row, have three whole rings, which is the
    // number expected next.
    EXPECT_EQ(numPunched("HolePuncherRemoveVeryPopular"), 7 + 6 + 7);
    EXPECT_EQ(numPunched("HolePuncherRemoveVeryVeryPopular"), 4);
}

TEST(Phases, Mirror)
{
    ExpectExamples({
        {"the left half wins", "CreateVerticalSymmetryPhase", "Ra . . . . G . . . B Y/. I",
         "Ra . . . . G . . . . Ra/. I . . . . . . I"},
        {"an odd lowest row is lost", "CreateHorizontalSymmetryPhase", "R/B/G/Y/Y/Y", "R/B/G/B/R"},
        {"a new row joins the halves", "HorizontalSymmetryExtend", "R/B G", "R/B G/B B G/B G/R"},
        {"", "MirrorHorizontalPhase", "R/B", ". . . . . . . . . . R/. . . . . . . . . B"},
        {"", "MirrorVerticalPhase", "R/B/G", "G/B/R"},
        {"an odd lowest row is lost", "MirrorVerticalPhase", "R/B/G/Y", "G/B/R"},
    });
}

TEST(Phases, Move)
{
    // Straight moves up and down go by two rows, so that bubbles keep their neighbours; the
    // diagonal ones go by one row and half a cell. What crosses the roof or a wall is gone. With
    // its highest bubble in row 3, AttachToRoofPhase has to move by four, which loses R and brings
    // B to row 0.
    ExpectExamples({
        {"", "ClearBoardPhase", "R", ""},
        {"", "RemoveDisconnected", "R/R . I", "R/R"},
        {"", "AttachToRoofPhase", "//R/B", "R/B"},
        {"an odd highest row is lost", "AttachToRoofPhase", "///R/B", "B"},
        {"an empty board has one row", "InvertPhase", "", "R B G Y R B G Y R B G"},
        {"", "ShiftUpPhase", "R/B/G", "G"},
        {"", "ShiftDownPhase", "Ra", "//Ra"},
        {"", "ShiftLeftPhase", "R B", "B"},
        {"", "ShiftRightPhase", "R B", ". R B"},
        {"", "ShiftUpRightPhase", "/R/. B", ". R/. B"},
        {"", "ShiftUpLeftPhase", "/R/. B", "R/B"},
        {"", "ShiftDownRightPhase", ". R/B", "/. R/. B"},
        {"", "ShiftDownLeftPhase", ". R/B", "/R/B"},
        {"60 degrees about the middle", "RotateRightPhase", "//. . . . . R B", "//. . . . . R/. . . . . B"},
        {"", "RotateLeftPhase", "//. . . . . R B", "/. . . . . B/. . . . . R"},
    });
}

TEST(Phases, Recolor)
{
    // Colours run R, B, G, Y and then R again, as only these four are active. RecolorNotRandom
    // takes the number of neighbours as the place in that order: none gives R, one B, two G.
    // RecolorRadial does so with the distance from column 5. For MergeColors a plain lead isn't
    // enough: two against none and three against one both lead by two, but only the first
    // recolours.
    ExpectExamples({
        {"other kinds stay, overlays too", "RecolorByRow", "Y I/Ya/Y/Y/Y", "R I/Ba/G/Y/R"},
        {"", "RecolorByCol", "Y Y Y Y Y", "R B G Y R"},
        {"", "RecolorByRowCol2", "Y Y Y/Y Y Y/Y Y Y", "R R B/R R B/B B G"},
        {"", "RecolorByRowCol3", "Y Y Y Y///Y Y Y Y", "R R R B///B B B G"},
        {"by the number of neighbours", "RecolorNotRandom", "Y Y Y . Y", "B G B . R"},
        {"about a long row's middle", "RecolorRadial", "//. . . Y Y Y Y", "//. . . G B R B"},
        {"in the order first met", "RecolorAvailable", "Y G Y B", "R B R G"},
        {"the colour after the twin's", "AlternateColorsVerticalSymmetry", "Y G B . . . . . . G Y",
         "G B B . . . . . . G Y"},
        {"two against none", "MergeColors", "B R B", "B B B"},
        {"four against one", "MergeColors", ". B B/B R B/. R", ". B B/B B B/. R"},
        {"three against one", "MergeColors", ". B B/B R/. R", ". B B/B R/. R"},
    });
}

TEST(Phases, JoinTheBoardToTheTopOfTheStack)
{
    // The Pop and the Peek phase of a pair must give the same board. Where boards are put together
    // below or above, the lower one starts in an even row: three rows of R can't be followed in
    // row 3, so the stored B lands in row 2 and replaces the R there.
    const struct {
        const char* popKey;
        const char* peekKey;
        const char* stored;
        const char* before;
        const char* after;
    } examples[] = {
        {"StackPopLevelPutBelow", "StackPeekLevelPutBelow", "B", "R/R", "R/R/B"},
        {"StackPopLevelPutBelow", "StackPeekLevelPutBelow", "B", "R/R/R R", "R/R/B R"},
        {"StackPopLevelPutAbove", "StackPeekLevelPutAbove", "B/B", "R", "B/B/R"},
        {"StackPopLevelPutAbove", "StackPeekLevelPutAbove", "B/B/B", "R R", "B/B/B R"},
        {"StackPopLevelOverlay", "StackPeekLevelOverlay", ". B I", "R R", "R B I"},
        {"StackPopColorOnly", "StackPeekColorOnly", "B B I B", "Ra I R", "Ba I R"},
        {"StackPopXor", "StackPeekXor", ". B B", "R R/G", "R . B/G"},
        {"StackPopLevelMiddle", "StackPeekLevelMiddle", "B B/B B/B B/B B", "R/R/R/G", "R/R/R B/B B/B B/G B"},
        {"StackPopLevelMiddle", "StackPeekLevelMiddle", "B B/B B/B B", "R/R/R/G", "R/R/R B/B B/B B/G"},
        {"StackPopLevelMiddle", "StackPeekLevelMiddle", "B B/B B/B B", "R/R/R/R/G/G", "R/R/R B/R B/G B/G"},
    };
    const GeneratorParams recipe = RecipeOf("");
    for (const auto& example : examples) {
        // Has to live until the stack has been checked, because the phases are called directly
        // here and not through After.
        const SeededGeneration seeded(recipe, 1);
        GeneratorPhases::levelStack().push_back(BoardOfRows(example.stored));
        // Peek goes first, since it leaves the stored board for Pop. The other way round it would
        // find an empty stack.
        for (const char* key : {example.peekKey, example.popKey}) {
            BubbleBoard board = BoardOfRows(example.before);
            GeneratorPhases::GetPhaseFromKey(key)->ExecuteOnBoard(board);
            EXPECT_EQ(RowsOf(board), example.after) << key;
        }
        EXPECT_TRUE(GeneratorPhases::levelStack().empty());
    }
    // Starts after the pairs have run, so it holds only what the next three recipes log.
    const LogCapture log;
    // In the second recipe the cleared board is inverted to a full row, the swap brings back Y Y
    // and stores that row, and the exclusive or leaves the nine cells that only one of them fills.
    ExpectExamples({
        {"a copy is stored", "StackPushPhase RecolorByCol StackPopLevelPutBelow", "G G/G", "R B/R/G G/G"},
        {"", "StackPushAndClearPhase InvertPhase SwapStackPhase StackPopXor", "Y Y", ". . G Y R B G Y R B G"},
        {"an empty stack", "SwapStackPhase StackPopXor", "G", "G"},
    });
    // The whole text is compared, so the three recipes together may warn just once.
    EXPECT_EQ(log.Text(), "warning: Attempting to pop an empty level stack\n");
}

TEST(Phases, ThatNeedActiveColorsDoNothingWithoutAny)
{
    GeneratorParams recipe =
        RecipeOf("RecolorRandom RecolorRadial RecolorAvailable CheckerboardColoring BreakUpColors5");
    // Replaces the four colours that RecipeOf has switched on. The seven G in a row are more than
    // BreakUpColors5 allows, so without this line the board would give that phase something to do.
    recipe.basicColorsActive = {};
    EXPECT_EQ(RowsOf(After(recipe, BoardOfRows("G G G G G G G Y"))), "G G G G G G G Y");
}

TEST(Phases, BreakUpOnlyGroupsAboveTheirLimit)
{
    // 8 + 7 touching bubbles of one colour.
    constexpr const char* FIFTEEN = "R R R R R R R R/R R R R R R R";
    ExpectExamples({{"exactly the limit", "BreakUpColors15", FIFTEEN, FIFTEEN}});
    for (const int limit : {5, 10, 15}) {
        const BubbleBoard board = After(RecipeOf("BreakUpColors" + std::to_string(limit)), FullRows(8));
        // With the limit 5, no group of 6 may be left, but one of at least 3 must be. The second
        // check keeps a phase from passing by breaking everything into crumbs.
        EXPECT_TRUE(ColorGroups(board, limit + 1).All().empty()) << limit;
        EXPECT_FALSE(ColorGroups(board, limit / 2 + 1).All().empty()) << limit;
    }
}

// Phases that draw random numbers.

/// The different pictures that a recipe gives with many seeds.
std::set<std::string> OutcomesOf(const GeneratorParams& recipe, const char* before = "")
{
    std::set<std::string> outcomes;
    // The seeds are fixed, so a failure can be repeated. A set keeps one copy of each picture,
    // however many seeds lead to it.
    for (int seed = 0; seed < 100; ++seed)
        outcomes.insert(RowsOf(After(recipe, BoardOfRows(before), seed)));
    return outcomes;
}

TEST(RandomPhases, GiveAllTheirOutcomesAndNoOthers)
{
    using testing::UnorderedElementsAre;
    // The line runs from the roof to row 1, the minimum height, in one of the columns 2 to 8. The
    // number of pictures and the two outermost columns are checked.
    const auto lines = OutcomesOf(RecipeOf("CreateVerticalLinePhase", 1));
    EXPECT_EQ(lines.size(), 7u);
    EXPECT_THAT(lines, testing::IsSupersetOf({". . R/. . R", ". . . . . . . . R/. . . . . . . . R"}));
    EXPECT_THAT(OutcomesOf(RecipeOf("CreateHorizontalLinePhase", 2)),
                UnorderedElementsAre("R R R R R R R R R R R", "/R R R R R R R R R R"));
    EXPECT_THAT(OutcomesOf(RecipeOf("CreateDiagonalLinePhase", 2, 2)),
                UnorderedElementsAre("R", "R/R/. R", ". . . . . . . . . . R",
                                     ". . . . . . . . . . R/. . . . . . . . . R/. . . . . . . . . R"));
    EXPECT_THAT(OutcomesOf(RecipeOf("ExtendRandomDirectionPhase"), "/. G"),
                UnorderedElementsAre(". R/. G", "/R G", "/. G R", "/. G/. R"));
    EXPECT_THAT(OutcomesOf(RecipeOf("RemoveRandomColor"), "G Y G"), UnorderedElementsAre(". Y", "G . G"));
    EXPECT_THAT(OutcomesOf(RecipeOf("RecolorRandom"), "G"), UnorderedElementsAre("R", "B", "G", "Y"));
    GeneratorParams checkerboard = RecipeOf("CheckerboardColoring");
    // Only B and Y are left. Either may begin, and the colour changes after every two, three or
    // four cells, which makes six pictures.
    checkerboard.basicColorsActive = {false, true, false, true};
    EXPECT_THAT(
        OutcomesOf(checkerboard, "R R R R R"),
        UnorderedElementsAre("B B Y Y B", "B B B Y Y", "B B B B Y", "Y Y B B Y", "Y Y Y B B", "Y Y Y Y B"));
}

TEST(RandomPhases, DrawPathsWithinTheLevelsHeight)
{
    // Sorted, so its two ends are the fewest and the most bubbles that any seed has scattered.
    std::set<int> numsScattered;
    bool hasSnakeHitAWall = false;
    for (int seed = 0; seed < 200; ++seed) {
        SCOPED_TRACE(seed);
        const BubbleBoard scattered = After(RecipeOf("RandomBubblesPhase", 20), FullRows(0), seed);
        EXPECT_LT(scattered.bubbleGrid.GetLowestRow(), 20);
        numsScattered.insert(scattered.GetNumBubbles());

        BubbleBoard pong = After(RecipeOf("CreatePongPathPhase", 20), FullRows(0), seed);
        EXPECT_EQ(pong.bubbleGrid.GetLowestRow(), 20);
        EXPECT_EQ(pong.bubbleGrid.GetAllConnectedNeighborGroups(1).size(), 1u);
        EXPECT_GT(pong.GetAllUniqueColorsOnBoard(false).size(), 1u);

        const BubbleBoard snake = After(RecipeOf("SnakeDownPhase", 20), FullRows(0), seed);
        EXPECT_THAT(snake.bubbleGrid.GetLowestRow(), testing::AnyOf(19, 20));
        // One bubble in each of the rows 0 to 20 makes 21; a snake with fewer has lost some on its
        // way.
        EXPECT_LE(snake.GetNumBubbles(), 21);
        hasSnakeHitAWall |= snake.GetNumBubbles() < 21;
    }
    EXPECT_EQ(*numsScattered.begin(), 1);
    EXPECT_EQ(*numsScattered.rbegin(), 14);
    // Makes sure that the 200 seeds include the shorter snake, as the limits above would also hold
    // without one.
    EXPECT_TRUE(hasSnakeHitAWall);
}

TEST(Phases, DrawSymmetricDiagonalsThatTurnAtTheCentreLine)
{
    // The R lines start at the walls and the B lines in the middle. They cross in row 5, where the
    // shared cells show R. In row 9 the R lines meet and the B lines reach the walls, so both
    // pairs turn and go on in the next colours, G and Y.
    EXPECT_EQ(PictureOf(After(RecipeOf("CreateSymmetricDiagonals", 12), FullRows(0))), Tidy(R"(
R . . . . B . . . . R
 R . . . B B . . . R
. R . . B . B . . R .
 . R . B . . B . R .
. . R B . . . B R . .
 . . R . . . . R . .
. . B R . . . R B . .
 . B . R . . R . B .
. B . . R . R . . B .
 B . . . R R . . . B
Y . . . G . G . . . Y
 Y . . G . . G . . Y
. Y . G . . . G . Y .)"));
}

} // namespace
} // namespace vorpex
