/*
 * Checks how goals are drawn at random by what a request allows, copied from their templates and
 * handed out in a fixed order to starters. Libraries are filled by hand or by helpers, and a null
 * goal means that nothing suited or a place was empty. Errors that a call should log are announced
 * with ExpectError before it.
 */
#include "framework/goals/DOVStarterGoalsController.h"
#include "framework/goals/TestGoals.h"
#include "support/ExpectedErrors.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

TEST(GoalLibrary, DrawsOnlyWhatSuitsTheRequest)
{
    // Both ends belong to the band: 100 and 500 are drawn, 99 and 501 are not. The minimum alone
    // sets no limit, so that goal is drawn even at 0.
    const std::string band = R"("minExpRequired": 100, "maxExpRequired": 500)";
    const struct {
        const char* why;
        std::string goal;
        bool isDrawn;
        std::uint32_t experience = 0;
        bool isPremium = false;
    } examples[] = {
        {"an easy goal", R"("goalID": 1)", true},
        {"another difficulty", R"("difficulty": "Any")", false},
        {"an excluded one, though it is the only one", R"("goalID": 9)", false},
        {"just enough games", R"("gamesUntilAvailable": 5)", true},
        {"too few games", R"("gamesUntilAvailable": 6)", false},
        {"below the band", band, false, 99},
        {"at its start", band, true, 100},
        {"at its end", band, true, 500},
        {"above it", band, false, 501},
        {"no maximum, no band", R"("minExpRequired": 100)", true},
        {"premium goals are of any difficulty", R"("difficulty": "Hard", "canBePremiumGoal": true)", true, 0,
         true},
        {"but must be marked", R"("goalID": 1)", false, 0, true},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        DOVGoalLibrary library;
        // The library holds this one goal, so null means that it was refused and not that another
        // was preferred.
        library.allGoals = {GoalFrom(example.goal)};
        // Each request is for an easy goal after 5 games, with goal 9 excluded. There is no
        // fallback: an excluded goal stays out even when nothing else is left.
        EXPECT_EQ(library.CreateRandomGoal(GoalDifficulty::Easy, 5, example.experience, {9},
                                           example.isPremium) != nullptr,
                  example.isDrawn);
    }
}

TEST(GoalLibrary, DrawsByWeightAmongThoseThatTheirStatisticsAllow)
{
    const auto library = ScoreLibrary(4, 0, 0);
    // Four goals numbered from 10. Weight 0 rules out the first and its statistic the second,
    // which leaves goal 12 at its given weight against goal 13 at 300.
    library->allGoals[0]->SetWeight(0);
    library->allGoals[1]->GetGoalStatOfType<ScoreStat>()->isAllowed = false;
    library->allGoals[3]->SetWeight(300);
    Random::Shared().Seed(1);
    std::map<int, int> draws;
    for (int i = 0; i < 400; ++i)
        ++draws[library->CreateRandomGoal(GoalDifficulty::Easy, 0, 0, {}, false)->goalID];
    EXPECT_EQ(draws.size(), 2u);
    // 400 draws at 1 to 3 give about 100 and 300. The standard deviation is below 9, so a margin
    // of 30 is wide enough for chance but would show equal weights.
    EXPECT_NEAR(draws[12], 100, 30);
    EXPECT_NEAR(draws[13], 300, 30);
}

TEST(GoalLibrary, HandsOutCopiesThatLeaveTheTemplateAlone)
{
    const auto library = ScoreLibrary(1, 0, 0);
    DOVGoal& pattern = *library->allGoals[0];
    // An empty place among the statistics is reported when the goal is copied, and the copy still
    // works. It also moves the template's score to index 1, where it is read below.
    pattern.stats.insert(pattern.stats.begin(), nullptr);
    ExpectError("Goal Stat MISSING! stat[0] on goal \"Goal 10\"");
    const DOVGoalPtr goal = library->CreateGoalInstanceForName("Goal 10");
    goal->SetCurrentGoalState(GoalState::InProgress);
    const ScoreTrigger score(10);
    goal->Evaluate(&score);
    EXPECT_EQ(goal->currentGoalState(), GoalState::Achieved);
    EXPECT_EQ(goal->name(), "Goal 10");
    // Reaching the score changed the copy alone. A shared statistic would hand the next player a
    // goal already under way.
    EXPECT_EQ(pattern.currentGoalState(), GoalState::New);
    EXPECT_EQ(pattern.stats[1]->progressCurVal(), 0);
    // Names are compared with their case.
    EXPECT_FALSE(library->CreateGoalInstanceForName("goal 10"));
}

TEST(GoalLibrary, ReportsGoalsThatSavesCouldNotTellApart)
{
    const auto library = ScoreLibrary(2, 0, 0);
    EXPECT_THAT(library->FindMistakes(), testing::IsEmpty());
    // The same id and name as the library's second goal. Both must be unique across the library
    // and its starters, so the pair gives two mistakes.
    library->starterGoals->easyGoals = {ScoreGoal(11, GoalDifficulty::Easy)};
    EXPECT_THAT(library->FindMistakes(),
                testing::ElementsAre("goal 11 needs a name of its own",
                                     "goal \"Goal 11\" needs a positive goalID of its own"));
    EXPECT_THAT(library->starterGoals->FindMistakes(), testing::SizeIs(1));
}

TEST(StarterGoals, ComeInTheirOrderAndPassOverGaps)
{
    const auto lists = std::make_shared<DOVStarterGoalLibrary>();
    lists->easyGoals = {ScoreGoal(1, GoalDifficulty::Easy), nullptr, ScoreGoal(3, GoalDifficulty::Easy)};
    DOVStarterGoalsController starters(lists);
    ExpectError("Starter Goal is missing for Easy Goals at Element 1");
    ExpectError("Starter Goal is missing for Hard Goals at Element 0");
    ExpectError("passed invalid difficulty");
    EXPECT_EQ(starters.GetNextGoal(GoalDifficulty::Easy)->goalID, 1);
    // The gap gives null but uses up its turn, so the next call moves on to goal 3 instead of
    // stopping here.
    EXPECT_FALSE(starters.GetNextGoal(GoalDifficulty::Easy));
    EXPECT_EQ(starters.GetNextGoal(GoalDifficulty::Easy)->goalID, 3);
    EXPECT_FALSE(starters.HasMoreGoalsAvailableForDifficulty(GoalDifficulty::Easy));
    // The easy goals are used up, but the other difficulties haven't been asked yet. Whether goals
    // remain doesn't mean that the next is there: the hard one below is null.
    EXPECT_TRUE(starters.HasAnyRemainingGoals());
    EXPECT_FALSE(starters.GetNextGoal(GoalDifficulty::Hard)) << "its list is too short";
    EXPECT_FALSE(starters.GetNextGoal(GoalDifficulty::Any));
}

} // namespace
} // namespace vorpex
