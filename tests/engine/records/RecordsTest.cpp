// Records that live as JSON: actions, shots, solutions, patterns, progress.
#include "engine/level/BoardPicture.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BubbleChainPath.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleLevelSagaData.h"
#include "engine/level/BubblePlacement.h"
#include "engine/solver/BoardLogicValidator.h"
#include "engine/solver/BubbleBoardSolver.h"
#include "platform/base/Log.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

/// Written, read and written again.
template <class Record> std::string Again(const Record& record)
{
    // Starts from a default record, so a value that isn't read back falls to its default and
    // changes the second text. Callers compare the result with the first text; the record type
    // needs a default constructor.
    Record copy;
    EXPECT_TRUE(LoadDataFromJson(copy, SaveDataToJson(record)));
    return SaveDataToJson(copy);
}

// The bubbles here aren't on a shared board, which is enough, as the list is only written and
// read, never performed.
BoardActionList OneOfEachAction()
{
    const BubblePtr red = std::make_shared<BubbleBasic>(RowCol(3, 4), 0);
    const BubblePtr armoured = BoardFrom("Ba").GetBubbleAt(0, 0);
    const auto trunk = std::make_shared<BubbleChainPath>();
    trunk->Add({5, 3});
    trunk->Add({4, 3});
    const auto fork = std::make_shared<BubbleChainPath>();
    // The fork leaves the trunk at [4,3], the trunk's second point, and begins with that same
    // point.
    fork->SetChainParent(trunk, {4, 3});
    fork->Add({4, 3});

    BoardActionList list;
    list.Request<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleGlitter>(), -72.5f);
    // 12.5 is exact in binary but 0.1 isn't, so the text has to carry enough digits to give the
    // same float again.
    list.Request<BoardActionBulletBubblePath>(std::vector<Vector2>{{5, 12.5f}, {0.1f, 3}}, 0);
    list.Request<BoardActionBubbleLand>(std::make_shared<BulletBubbleFireball>(), RowCol(4, 3), -72.5f);
    list.Request<BoardActionBubbleAdd>(red);
    list.Request<BoardActionBubbleTrigger>(armoured, red, TriggeredBy::ColorMatch);
    list.Request<BoardActionBubblePop>(red);
    list.Request<BoardActionBubbleEaten>(red, armoured);
    list.Request<BoardActionBubbleEffectorRemove>(armoured, armoured->GetTopEffector());
    list.Request<BoardActionBubbleEffectorSpread>(red, std::make_shared<BubbleEffectorCounter>(4));
    // Stands for an action without a source; the missing bubble has to survive writing and reading
    // too.
    list.Request<BoardActionBubbleSpecialDamage>(nullptr, red);
    list.Request<BoardActionBubbleChainPath>(red, BoardActionBubbleChainPath::ChainPaths{trunk, fork});
    list.Request<BoardActionBubbleDrop>(red);
    list.Request<BoardActionBubbleColorChange>(red, 5);
    list.Request<BoardActionBubbleMorph>(red, armoured);
    list.Request<BoardActionBubbleInternalStateChange>(red);
    list.Request<BoardActionBubbleExecuteAfterDrops>(red);
    return list;
}

} // namespace

TEST(ActionRecords, KeepEveryField)
{
    const BoardActionList list = OneOfEachAction();
    EXPECT_EQ(Again(list), SaveDataToJson(list));
    EXPECT_EQ(list[0]->ToString(),
              R"({"type":"Launch","angle":-72.5,"bulletBubble":{"type":"BulletGlitter","color":-1}})");
    // The trigger has no source here, and the text has no key for it: a null bubble is left out,
    // not written as null.
    EXPECT_EQ(
        BoardActionBubbleTrigger(std::make_shared<BubbleBasic>(RowCol(1, 2), 3), nullptr,
                                 TriggeredBy::NeighborPop)
            .ToString(),
        R"({"type":"Trigger","bubbleTriggered":{"type":"BubbleBasic","position":[1,2],"hasBeenSeen":false,)"
        R"("color":3},"triggeredBy":"NeighborPop"})");

    BoardActionList loaded;
    // Fatal on failure, because the lines below reach into the loaded list.
    ASSERT_TRUE(LoadDataFromJson(loaded, SaveDataToJson(list)));
    const auto way = loaded.FindFirstOfType<BoardActionBubbleChainPath>();
    // Compares pointers: the fork must refer to the trunk in the same loaded list, not to a copy
    // of it.
    EXPECT_EQ(way->chainPaths[1]->GetParentChainPath(), way->chainPaths[0]);
    // Indices go on from the parent: [5,3] is 0 and [4,3] is 1 on the trunk, so the fork's first
    // point has 1, not 0.
    EXPECT_EQ(way->chainPaths[1]->GetChainIndexOfPoint({4, 3}), 1);
}

// Kinds are matched with their case, so "pop" is unknown. Neither it, nor a number as type, nor an
// entry that isn't an object makes the loading fail; only the valid last entry stays.
TEST(ActionRecords, OfUnknownKindsAreLeftOut)
{
    LogCapture log;
    BoardActionList list;
    EXPECT_TRUE(
        LoadDataFromJson(list, R"({"boardActionList": [{"type": "pop"}, {"type": 5}, 7, {"type": "Pop"}]})"));
    EXPECT_EQ(list.Count(), 1);
    EXPECT_TRUE(log.Contains("Missing action type for string: pop"));
    // The remaining action has no bubble and has not been performed, hence the time -1.
    EXPECT_EQ(list.ToString(), "[\n  Time:-1 {\"type\":\"Pop\"}\n]");
}

// The type alone must lead back to the right class, and a clone of the loaded shot must write the
// same text as the original. Type 0, the plain shot, is the only one of these that isn't a
// power-up.
TEST(ShotRecords, NameTheirKind)
{
    for (int type = 0; type <= 7; ++type) {
        const BulletBubblePtr shot = BulletBubble::NewBulletOfBulletType(BulletBubbleType(type));
        const BulletBubblePtr loaded = BulletBubble::NewBulletFromData(SaveData(*shot));
        EXPECT_EQ(loaded->GetBulletType(), shot->GetBulletType());
        EXPECT_EQ(SaveDataToJson(*loaded->Clone()), SaveDataToJson(*shot));
        EXPECT_EQ(shot->IsPowerUp(), type != 0);
    }
    EXPECT_FALSE(BulletBubble::NewBulletOfBulletType(BulletBubbleType::Invalid));
    // Names of shots are matched with their case as well, and an unknown one gives null instead of
    // a default shot.
    EXPECT_FALSE(BulletBubble::NewBulletFromData(JsonObject{{"type", "bulletlaser"}}));
    const auto bomb = BulletBubble::NewBulletFromData(JsonObject{{"type", "BulletPaintBomb"}});
    // The record has no colour, and the missing number reads as 0.
    EXPECT_EQ(static_cast<BulletBubblePaintBomb&>(*bomb).colorIndex, 0);
}

TEST(EffectorRecords, ReadMissingValuesAsNothing)
{
    const auto load = [](std::string_view type) {
        return BubbleEffector::NewEffectorFromData(JsonObject{{"type", type}});
    };
    EXPECT_EQ(static_cast<BubbleEffectorCounter&>(*load("BubbleEffectorCounter")).counterValue, 0);
    EXPECT_FALSE(static_cast<BubbleEffectorBoolean&>(*load("BubbleEffectorBoolean")).canBeMatched);
    EXPECT_FALSE(load("BubbleEffectorWater"));
    // Runs past both ends of the range and through its gaps. Each defined type except -1 must be
    // either an effector or a bubble, never both, and an undefined number must be neither. A new
    // type that no factory knows fails here.
    for (int type = -1; type <= 1001; ++type) {
        const bool isEffector = BubbleEffector::IsBubbleTypeEffector(BubbleType(type));
        const bool isBubble = Bubble::NewBubbleOfBubbleType(BubbleType(type)) != nullptr;
        EXPECT_EQ(isEffector || isBubble, IsDefined(BubbleType(type)) && type != -1) << type;
        EXPECT_FALSE(isEffector && isBubble) << type;
    }
}

TEST(LogicValidator, TellsWhetherTheRulesStillGiveTheSameBoard)
{
    BoardLogicValidator test;
    test.boardBefore = BoardFrom(". . . . R R . . . . .");
    test.action = std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(1), -90.0f);
    test.boardAfter = BoardFrom(". . . . R R . . . . .\n . . . . . B");
    test.comments = "a shot without match stays";
    EXPECT_TRUE(test.Validate());
    // Validate has to play the action on a copy; the stored starting board stays as it was.
    EXPECT_EQ(PictureOf(test.boardBefore), ". . . . R R");
    EXPECT_EQ(Again(test), SaveDataToJson(test));

    // Differs from the right result in nothing but the colour of the landed shot, which must be
    // enough for a no.
    test.boardAfter = BoardFrom(". . . . R R . . . . .\n . . . . . G");
    EXPECT_FALSE(test.Validate());

    // The answer doesn't wear off.
    test.boardBefore = BoardFrom("R B");
    test.boardBefore.ForEachBubble([](const BubblePtr& bubble) { bubble->hasBeenSeen = true; });
    // The action holds the very bubble that stands on boardBefore. If Validate recoloured it in
    // place, the second call would start from a different board.
    test.action = std::make_shared<BoardActionBubbleColorChange>(test.boardBefore.GetBubbleAt(0, 0), 2);
    test.boardAfter = BoardFrom("G B");
    EXPECT_TRUE(test.Validate());
    EXPECT_TRUE(test.Validate());
}

// The shots are random, so only limits are checked that hold for any outcome: at most five moves,
// and none without moves to spend or bubbles to hit.
TEST(RandomSolver, ReportsItsShots)
{
    BubbleBoardSolverRandom solver;
    const BubbleBoard board = BoardFrom("R R B B R R B B R R B");
    const std::string before = SaveDataToJson(board);
    BubbleBoardSolverData solution = solver.GetSolutionForBoard(board, {}, 5);
    // A const board still hands out pointers to bubbles that can be changed, so the text is
    // compared to see that the solver left them alone.
    EXPECT_EQ(SaveDataToJson(board), before);
    EXPECT_LE(solution.GetLength(), 5);
    EXPECT_EQ(solver.GetSolutionForBoard(board, {}, 0).GetLength(), 0);
    EXPECT_EQ(solver.GetSolutionForBoard(BubbleBoard(11, 6), {}, 5).GetLength(), 0);

    solution.bubblesPoppedPerMove = {3, 0, 12};
    EXPECT_EQ(Again(solution), SaveDataToJson(solution));
    // The pops per move are stored as one string of numbers with spaces between them. "4  x 2 "
    // gives 4, 0, 2: additional spaces add no entry, and a word that isn't a number counts as 0 so
    // that later moves keep their place.
    ASSERT_TRUE(LoadDataFromJson(solution, R"({"bubblesPoppedPerMove": "4  x 2 ", "starsEarned": 2.5})"));
    EXPECT_EQ(solution.bubblesPoppedPerMove, (std::vector{4, 0, 2}));
    EXPECT_EQ(solution.starsEarned, 2);
}

// Each type gets a new cell, so nothing set for the previous type can help the next one to pass.
TEST(Placement, CellsKnowWhatTheyStandFor)
{
    for (int type = 0; type <= 10; ++type) {
        BubblePlacementInfo info;
        EXPECT_EQ(info.GetPlacementType(), PlacementInfoType::Invalid);
        info.SetPlacementType(PlacementInfoType(type));
        EXPECT_EQ(info.GetPlacementType(), PlacementInfoType(type));
        EXPECT_EQ(info.CanBeAnything(), PlacementInfoType(type) == PlacementInfoType::Anything);
        EXPECT_TRUE(info.Clone()->Equals(info));
    }
}

TEST(Placement, PatternsTravelAsLevelTexts)
{
    BubblePlacementDefinition definition;
    definition.symmetryType = PlacementSymmetryType::AttemptVertical;
    // The reference stays valid because no further pattern is added to the vector afterwards.
    BubblePlacementPattern& pattern = definition.patterns.emplace_back();
    pattern.rotation120Enabled = true;
    const auto info = std::make_shared<BubblePlacementInfo>(RowCol(2, 3));
    info->SetPlacementType(PlacementInfoType::BasicOrSelf);
    info->AddEffector(std::make_shared<BubbleEffectorPlacementTarget>());
    pattern.board.SetBubble(info);
    EXPECT_EQ(Again(definition), SaveDataToJson(definition));

    BubblePlacementDefinition copy;
    // The target has three patterns and the source one, so CloneInto must also remove what is too
    // much.
    copy.patterns.resize(3);
    definition.CloneInto(copy);
    EXPECT_EQ(SaveDataToJson(copy), SaveDataToJson(definition));
    // The pattern's bubbles are copied, not shared: the same cell holds another object.
    EXPECT_NE(copy.patterns[0].board.GetBubbleAt(2, 3), info);

    // A marked bubble is out of the game.
    BubbleBoard board = BoardFrom("R R R");
    board.GetBubbleAt(0, 1)->AddEffector(std::make_shared<BubbleEffectorPlacementTarget>());
    // Without the mark the three R would form one group. The marked one in the middle cuts it, and
    // the first is left alone.
    EXPECT_EQ(board.GetLargestMatchingColorGroup({0, 0}, 0).size(), 1u);
}

TEST(LevelProgress, KeepsTheBestResultAndTheTotals)
{
    BubbleLevelSagaData saga;
    saga.HandleAttemptStarted(5);
    // Starting an attempt makes no record for a level that has none; UpdateWithNewAttempt does.
    EXPECT_EQ(saga.GetPlayDataForLevel(5), nullptr);
    saga.UpdateWithNewAttempt(5);
    saga.HandleAttemptStarted(5);
    // More stars win, and points decide between equal stars. The better result replaces the old
    // one as a whole: 1600 points with 1 shot left beat 1500 with 4, so the total goes down to 1,
    // and 900 points with three stars beat 1600 with two. A game without a star stores its score
    // but doesn't count as completed, and further wins in the same level keep that count at 1.
    const struct {
        BubbleLevelPlayedResults result;
        int stars, shotsLeft, completed, bestScore;
    } games[] = {
        {{10, 5, 0, 100, 0}, 0, 0, 0, 100},                                         // won, but without a star
        {{10, 5, 4, 1500, 2}, 2, 4, 1, 1500}, {{90, 9, 9, 1400, 2}, 2, 4, 1, 1500}, // fewer points
        {{10, 5, 1, 1600, 2}, 2, 1, 1, 1600}, {{10, 5, 3, 900, 3}, 3, 3, 1, 900},
    };
    for (const auto& game : games) {
        saga.UpdateWithNewLevelPlayed(5, game.result);
        EXPECT_EQ(saga.GetTotalStarCountForAllLevels(), game.stars);
        EXPECT_EQ(saga.GetTotalShotsLeft(), game.shotsLeft);
        EXPECT_EQ(saga.GetTotalCompletedGames(), game.completed);
        EXPECT_EQ(saga.GetPlayDataForLevel(5)->bestPlayResults.scoreEarned, game.bestScore);
    }
    saga.UpdateWithNewAttempt(12);

    BubbleLevelSagaData loaded;
    // Loading has to set the totals anew. If it added to them, the second round would give 6 stars
    // instead of 3.
    for (int times = 0; times < 2; ++times) { // once more changes nothing
        loaded.LoadStoredText(saga.ToStoredText());
        EXPECT_EQ(loaded.ToStoredText(), saga.ToStoredText());
        EXPECT_EQ(loaded.GetTotalStarCountForAllLevels(), 3);
        // The two calls of UpdateWithNewAttempt, for levels 5 and 12; starting or finishing a game
        // doesn't add to this.
        EXPECT_EQ(loaded.GetNumGamesDealtTotal(), 2);
        EXPECT_EQ(loaded.GetTotalCompletedGames(), 1);
    }
    EXPECT_EQ(loaded.GetStarCountForLevel(5), 3);
    EXPECT_EQ(loaded.GetStarCountForLevel(6), 0);
}

TEST(LevelProgress, StoresEveryChangeSinceTheLastSave)
{
    BubbleLevelSagaData saga;
    // Reads the stored text into an empty object and compares the descriptions, so a change that
    // reached the object but not its text is noticed.
    const auto expectStored = [&saga] {
        BubbleLevelSagaData loaded;
        loaded.LoadStoredText(saga.ToStoredText());
        EXPECT_EQ(loaded.ToString(), saga.ToString());
    };
    // Level 5 comes twice in a row and once more after others, so records are both created and
    // updated. The check after each single call shows which kind of change was missed.
    for (const int level : {5, 5, 6, 63, 64, 300, 5}) {
        saga.UpdateWithNewAttempt(level);
        expectStored();
        saga.HandleAttemptStarted(level);
        expectStored();
        saga.UpdateWithNewLevelPlayed(level, {10, 5, 4, 1500, 2});
        expectStored();
    }
}

// The snapshot is called only after the object has changed and been emptied, and must still give
// the text of the moment when it was taken. The twin, which had the same single attempt, provides
// that text.
TEST(LevelProgress, ASnapshotOutlivesLaterChanges)
{
    BubbleLevelSagaData saga, same;
    saga.UpdateWithNewAttempt(5);
    same.UpdateWithNewAttempt(5);
    const auto snapshot = saga.SnapshotOfStoredText();
    saga.UpdateWithNewAttempt(5);
    saga.LoadStoredText("{}");
    EXPECT_EQ(snapshot(), same.ToStoredText());
    EXPECT_EQ(saga.ToStoredText(), "{}");
}

TEST(LevelProgress, SurvivesOldAndDamagedTexts)
{
    LogCapture log;
    BubbleLevelSagaData saga;
    // The record of a level is itself a JSON text in a string, so one that can't be parsed spoils
    // only its own level.
    saga.LoadStoredText(R"({"3": "{\"STARS_EARNED_KEY\":3,\"NUM_ATTEMPTS\":4}", "4": "{\"NUM_ATTEMPTS\":1}",
        "seven": "{}", "8": "{broken"})");
    // Without a stored number of games played, the stars decide: three stars mean at least one
    // game, while level 4, which has an attempt but no stars, gets 0.
    EXPECT_EQ(saga.GetPlayDataForLevel(3)->numAttemptsPlayed, 1); // older records don't say
    EXPECT_EQ(saga.GetPlayDataForLevel(4)->numAttemptsPlayed, 0);
    // The damaged record still yields an entry, with zeros in it, so the pointer isn't null.
    EXPECT_EQ(saga.GetPlayDataForLevel(8)->numAttempts, 0);
    EXPECT_TRUE(log.Contains("seven"));
    EXPECT_TRUE(log.Contains("{broken"));
    // Not an object, so nothing can be read; the three stars from the previous text must be gone
    // all the same.
    saga.LoadStoredText("[]");
    EXPECT_EQ(saga.GetTotalStarCountForAllLevels(), 0);
}

} // namespace vorpex
