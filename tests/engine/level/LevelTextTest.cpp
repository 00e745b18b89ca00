// The board's JSON: what is written, and what becomes of texts that nobody should have written.
#include "engine/level/BoardPicture.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/solver/BubbleBoardAnalysis.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "support/ExpectedErrors.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// A failed read is reported with the whole text, but the board is still returned: the fatal ASSERT
// macros don't compile in a function that returns a value, so a caller goes on with whatever was
// loaded.
BubbleBoard Load(std::string_view text)
{
    BubbleBoard board;
    EXPECT_TRUE(LoadDataFromJson(board, text)) << text;
    return board;
}

} // namespace

// The text is compared character by character, so a change in key order, key names or default
// values shows here. In the grid a bubble takes a two-character code and a free cell a single
// space: "AAAA" and nine spaces make the 11 cells of row 0, "AB" and nine spaces the 10 cells of
// the short row 1. Equal bubbles share one code. Weights, bag and dictionary entries are JSON
// texts inside strings, hence the escaped quotes.
TEST(LevelText, HasOneFormForEveryBoard)
{
    BubbleBoard board = BoardFrom("R R\n B");
    board.starScore2Override = 500;
    board.startingBullets.push_back(std::make_shared<BulletBubbleBasic>(4));
    EXPECT_EQ(
        SaveDataToJson(board),
        R"({"numCols":11,"shooterToBottomRowDist":6,"isChallengeLevel":false,"shouldUseOriginalColors":false,)"
        R"("instructionPopupType":0,"numBullets":-1,"StartingBulletsIndex":0,"RepeatedBulletColorIndex":0,)"
        R"("RepeatedBulletColorCount":0,)"
        R"("BulletColorWeights":"{\"0\":100,\"1\":100,\"2\":100,\"3\":100,\"4\":100,\"5\":100,\"6\":100,\"7\":100}",)"
        R"("BulletColorBag":"[]","star2Override":500,"forcedLevelNumber":-1,)"
        R"("startingBullets":[{"type":"BulletBasic","color":4}],"bubbleGrid":["AAAA         ","AB         "],)"
        R"("bubbleDictionary":{"AA":"{\"type\":\"BubbleBasic\",\"hasBeenSeen\":false,\"color\":0}",)"
        R"("AB":"{\"type\":\"BubbleBasic\",\"hasBeenSeen\":false,\"color\":1}"}})");
}

// Two texts are compared instead of single fields: the board is written, read into a fresh board
// and written again. Equals then compares the boards themselves.
TEST(LevelText, BringsBackEveryPieceAndTheColourSequence)
{
    BubbleBoard board = BoardFrom("Ra Rh Ro Rc R7 Rf Rac * - ^ v\n"
                                  " % ! D S O I C ? G B\n"
                                  ". R . . . . . . . . Y");
    board.GetBubbleAt(0, 0)->hasBeenSeen = true;
    board.isChallengeLevel = true;
    board.instructionPopupType = InstructionPopupType::Sponge;
    board.totalBulletsAllowed = 20;
    board.generatorSegmentsUsed = {"arch", "tower"};
    board.cachedAnalysis = std::make_shared<BubbleBoardAnalysis>();
    board.cachedAnalysis->avgColorGroupSize = 2.5f;
    board.cachedAnalysis->solverDataGood.resize(2);
    // Each call moves the colour sequence on, so its counters no longer hold the values of a new
    // board when they are written.
    for (int i = 0; i < 5; ++i)
        board.GetNextBulletColor();
    const std::string text = SaveDataToJson(board);
    EXPECT_EQ(SaveDataToJson(Load(text)), text);

    // Loading into a board that is in use leaves nothing of it.
    BubbleBoard used = BoardFrom("G G G\n G G\nG");
    // An extra shot shows whether loading replaces the list or appends to it.
    used.startingBullets.push_back(std::make_shared<BulletBubbleBasic>(1));
    ASSERT_TRUE(LoadDataFromJson(used, text));
    EXPECT_EQ(SaveDataToJson(used), text);
    EXPECT_TRUE(used.Equals(board));
}

// The row "r . r  r " is cut into "r ", ". ", "r ", a single space and "r ", five cells in all.
// The second code isn't in the dictionary and the lone space is a free cell, which gives R . R .
// R, since a missing colour reads as 0. The "bubbles" list is applied over the grid and turns the
// first cell into G.
TEST(LevelText, ReadsLenientlyWhatItCan)
{
    // Halves go to the even neighbour: 6.5 becomes 6 and 7.5 becomes 8. Cutting off would give 7
    // for the second, rounding up 7 for the first.
    EXPECT_EQ(Load(R"({"shooterToBottomRowDist": 6.5})").shooterToBottomRowDist, 6);
    EXPECT_EQ(Load(R"({"shooterToBottomRowDist": 7.5})").shooterToBottomRowDist, 8);
    EXPECT_EQ(Load(R"({"numBullets": "12", "isChallengeLevel": 1})").totalBulletsAllowed, 12);
    // A missing column count stays 0; the usual 11 isn't filled in.
    EXPECT_EQ(Load("{}").numCols, 0);
    EXPECT_EQ(Load(R"({"StartingBulletsIndex": -3})").bulletColors.currentBulletIndex, 0);

    // Codes may be any two characters; one without meaning is a free cell.
    EXPECT_EQ(PictureOf(Load(R"({"numCols": 11, "bubbleGrid": ["r . r  r "],
        "bubbleDictionary": {"r ": "{\"type\":\"BubbleBasic\"}", "x ": ""},
        "bubbles": [{"type": "BubbleBasic", "color": 2, "position": [0, 0]}]})")),
              "G . R . R");
}

// None of these texts makes loading fail, as Load itself expects success. Only the entry that
// doesn't fit is lost, its neighbours are kept, and the log has to name what was passed over.
TEST(LevelText, PassesOverWhatMakesNoSenseWithALogLine)
{
    // The log member is a fragment that must occur in the message. In the row that is too long it
    // is "[0,11]", the first cell behind the last column, 10; the row below is still read. The
    // picture leaves out free cells at the end of a row.
    const struct {
        const char* why;
        std::string text;
        const char* log;
        const char* picture;
    } examples[] = {
        {"an unknown bubble",
         R"({"numCols": 11, "bubbleGrid": ["a b "], "bubbleDictionary":
             {"a ": "{\"type\":\"BubbleBalloon\"}", "b ": "{\"type\":\"BubbleBasic\"}"}})",
         "BubbleBalloon", ". R"},
        {"an unknown shot",
         R"({"numCols": 11, "startingBullets": [{"type": "BulletPea"}], "bubbleGrid": ["b "],
             "bubbleDictionary": {"b ": "{\"type\":\"BubbleBasic\"}"}})",
         "BulletPea", "R"},
        {"a row that is too long",
         R"({"numCols": 11, "bubbleGrid": ["b b b b b b b b b b b b b ", "b "],
             "bubbleDictionary": {"b ": "{\"type\":\"BubbleBasic\"}"}})",
         "[0,11]", "R R R R R R R R R R R\nR"},
        {"cells outside the board",
         R"({"numCols": 11, "bubbles": [{"type": "BubbleBasic", "position": [0, 40]},
             {"type": "BubbleBasic", "position": [-1, 0]}, {"type": "BubbleBasic", "position": [2000000000, 0]},
             {"type": "BubbleBasic", "position": [0, 1]}]})",
         "No room for an entry at [", ". R"},
        {"a board that is too wide", R"({"numCols": 2000000000})", "2000000000", ""},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        // A capture for each example, so that a message from an earlier one can't satisfy the
        // check.
        LogCapture log;
        EXPECT_EQ(PictureOf(Load(example.text)), example.picture);
        EXPECT_TRUE(log.Contains(example.log)) << log.Text();
    }
}

TEST(LevelText, CanBePlayedEvenWithNumbersThatNobodyMeant)
{
    // Stands before the loop because numCols is the first key to get an extreme value.
    ExpectError("columns; a board holds 11");
    // Texts that a fuzzer broke the board with.
    for (const char* key : {"numCols", "shooterToBottomRowDist", "StartingBulletsIndex",
                            "RepeatedBulletColorIndex", "RepeatedBulletColorCount", "numBullets"}) {
        // The smallest and the largest 32-bit integer. Adding to or subtracting from them
        // unchecked would overflow.
        for (const std::int64_t number : {-2147483648LL, 2147483647LL}) {
            SCOPED_TRACE(Format("{0}: {1}", key, number));
            // Starts from a valid level and replaces one value, so a failure points at a single
            // key, which the trace names.
            JsonObject level = SaveData(BoardFrom("R R B B\n G R"));
            level[key] = number;
            BubbleBoard board = Load(Json(level).Write());
            // Several shots, because each one takes the next colour and so works with the counters
            // that the previous one left behind.
            for (int i = 0; i < 3; ++i) {
                const auto shot = std::make_shared<BulletBubbleBasic>(board.GetNextBulletColor());
                board.ExecuteBoardAction(std::make_shared<BoardActionBubbleLaunch>(shot, -100.0f),
                                         MoveMode::Fire);
                // The result isn't looked at; what counts is that the call comes back on such a
                // board.
                BulletBubbleLaser().GetAffectedArea(board, {}, -100);
            }
            Load(SaveDataToJson(board)); // checks that it can be read
        }
    }
}

TEST(LevelText, SaysWhenItCannotBeRead)
{
    // In turn: a root that isn't an object, a text that breaks off, no text, a colour that isn't a
    // number, a grid that isn't a list, and nesting so deep that a parser recursing without limit
    // would run out of stack.
    for (const std::string& text :
         {std::string("[1]"), std::string("{\"numCols\":"), std::string(),
          std::string(R"({"BulletColorWeights": "{\"red\":1}"})"),
          std::string(R"({"bubbleGrid": 3, "bubbleDictionary": {}})"), std::string(100'000, '[')}) {
        LogCapture log;
        BubbleBoard board;
        EXPECT_FALSE(LoadDataFromJson(board, text));
        EXPECT_TRUE(log.Contains("Exception while deserializing json string: " + text.substr(0, 500)));
        // Matters for the 100,000 brackets: the message quotes 500 characters at most, which with
        // its 43 characters of introduction stays well below the limit.
        EXPECT_LT(log.Text().size(), 1000u);
        EXPECT_EQ(board.GetNumBubbles(), 0);
    }
}

TEST(Board, StoresABubbleInTheLastPlaceOfAShortRowAndSaysSo)
{
    LogCapture log;
    BubbleBoard board(11, 6);
    // Row 1 is a short row with columns 0 to 9, so column 10 exists in long rows only. The bubble
    // is stored all the same and the call returns true; just the log tells.
    EXPECT_TRUE(board.SetBubble(std::make_shared<BubbleBasic>(RowCol(1, 10), 0)));
    EXPECT_TRUE(log.Contains("Attempting to set bubble at invalid position for this board: [1,10]"));
    EXPECT_EQ(board.GetNumBubbles(), 1);
}

TEST(Board, ClonesShareNothingThatChanges)
{
    BubbleBoard board = BoardFrom("Ra B R3\n G G");
    board.bulletColors.nextBulletColorOverride = 1;
    const std::string before = SaveDataToJson(board);
    BubbleBoard clone = BoardFrom("Y Y Y Y Y Y\n Yf Y Y"); // its bubbles may serve again
    // This second owner is the point: CloneInto may reuse the target's bubbles, but not one that
    // somebody else still holds, so this one must keep its yellow, 3.
    const BubblePtr kept = clone.GetBubbleAt(0, 0);
    board.CloneInto(clone);
    EXPECT_TRUE(clone.Equals(board));
    // The override isn't carried over; the clone starts with -1, none.
    EXPECT_EQ(clone.bulletColors.nextBulletColorOverride, -1);
    EXPECT_EQ(kept->AsBasic()->colorIndex, 3) << "someone still looks at it";
    // An effector points back at its bubble. In the clone that has to be the clone's bubble, not
    // the one it was copied from.
    EXPECT_EQ(clone.GetBubbleAt(0, 0)->GetTopEffector()->bubble, clone.GetBubbleAt(0, 0).get());

    // Colours, effectors, a cell and the colour sequence of the clone are changed. Anything still
    // shared would show up in the text of the original.
    clone.ForEachBubble([](const BubblePtr& bubble) {
        bubble->AsBasic()->colorIndex = 7;
        bubble->effectors.clear();
    });
    clone.ClearBubbleAt({0, 1});
    clone.GetNextBulletColor();
    EXPECT_EQ(SaveDataToJson(board), before);
}

TEST(Board, DealsBoostersToTheirShareOfTheBubbles)
{
    // Exactly 100 bubbles, so the percentage is also the expected number. The inner condition
    // stops in the middle of a row once they are reached.
    const auto numWith = [](int percent) {
        BubbleBoard board(11, 6);
        for (int row = 0; board.GetNumBubbles() < 100; ++row)
            for (RowCol cell(row, 0); board.IsValid(cell) && board.GetNumBubbles() < 100; ++cell.col)
                board.SetBubble(std::make_shared<BubbleBasic>(cell, 0));
        board.AddFireFliesToBasicBubblesWithPercentage(percent);
        const auto fireflies = std::ranges::count_if(board.GetAllBubbles(), [](const BubblePtr& bubble) {
            return bubble->HasEffectorOfBubbleType(BubbleType::SpecialFirefly);
        });
        board.ConvertBasicBubblesToBombsWithPercentage(percent);
        EXPECT_EQ(board.GetNumBubbles(), 100);
        // Bombs replace basic bubbles, so the basic ones that are missing are the bombs, and there
        // must be as many as there were fireflies.
        EXPECT_EQ(100 - static_cast<int>(board.GetAllBasicBubbles().size()), fireflies);
        return fireflies;
    };
    EXPECT_EQ(numWith(0), 0);
    // 53 percent becomes about 0.52999997 as a float; times 100 that is just below 53 and is cut
    // to 52.
    EXPECT_EQ(numWith(53), 52); // 0.53 lies a little lower in 32 bits
    EXPECT_EQ(numWith(100), 100);
    EXPECT_EQ(numWith(250), 100);
}

TEST(Board, CountsColours)
{
    BubbleBoard board = BoardFrom("B R R B . Y\n G B D");
    // Colours come in the order in which they are first met, row by row: B, R, Y, then G from the
    // second row.
    EXPECT_EQ(board.GetAllUniqueColorsOnBoard(false), (std::vector{1, 0, 3, 2}));
    // Maps a colour to its rank, 0 being the most frequent: three B, two R, one G and one Y. The
    // tie goes to the lower number, so G stands before Y.
    EXPECT_EQ(board.GetBubbleColorPriorityMap(), (std::map<int, int>{{1, 0}, {0, 1}, {2, 2}, {3, 3}}));
    EXPECT_EQ(board.GetMostCommonNeighborColor({1, 1}), 0); // R, R, G, D
    // One B becomes a colour that doesn't exist. B and R now have two each, and the tie again goes
    // to the lower number, R.
    board.GetBubbleAt(0, 0)->AsBasic()->colorIndex = 99;
    EXPECT_EQ(BubbleBoard::GetMostCommonColor(board.GetAllBubbles()), 0);
    EXPECT_EQ(board.GetBubbleColorPriorityMap().count(99), 0u);

    const auto groups = BoardFrom("R R . B").GetAllColorGroups(3);
    ASSERT_EQ(groups.size(), 1u); // two touching bubbles count 3, one alone counts 2
    EXPECT_EQ(groups[0].size(), 3u);
}

TEST(Board, ComparesAndDrawsItself)
{
    const BubbleBoard a = BoardFrom("R B Ra\n . D");
    const BubbleBoard b = BoardFrom("R G Ra\n . D\nG");
    // The G in the third row, which only b has, isn't listed; the difference is the cell that is
    // filled differently in both.
    EXPECT_EQ(BubbleBoard::GetDifferencePositionsBetweenBoards(a, b), std::vector{RowCol(0, 1)});
    EXPECT_FALSE(a.EqualsBoardDataOnly(b));
    EXPECT_TRUE(a.EqualsBoardDataOnly(a.Clone()));
    EXPECT_EQ(BubbleBoard().ToDetailedString(), "<empty board>");
    // A cell takes two characters and odd rows are shifted by one, so F in column 1 stands at 4 +
    // 1 + 2 = 7, counted from 0.
    EXPECT_EQ(a.ToDetailedString(), "\n 0: 0 1 H                 \n 1:    F                 ");
}

} // namespace vorpex
