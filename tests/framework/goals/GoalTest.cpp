/*
 * Tests a single goal apart from its manager: its progress, state changes, text, deal requirements
 * and saving. Goals are read from short JSON records, and most tests copy them into runtime goals,
 * because a template keeps no progress. PlayEvents turns a string into triggers for Evaluate, and
 * the tests then read progress and state back.
 */
#include "framework/goals/DOVDealDescription.h"
#include "framework/goals/TestGoals.h"
#include "framework/goals/stats/DOVGoalStatUndos.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

DOVGoalPtr StartedGoal(const std::string& fields)
{
    const DOVGoalPtr goal = DOVGoalLibrary::CreateRuntimeGoalFromTemplate(*GoalFrom(fields));
    goal->SetCurrentGoalState(GoalState::InProgress);
    return goal;
}

/// Deal, Won, Lost, a digit for a score, or ? for no trigger.
void PlayEvents(DOVGoal& goal, std::string_view events)
{
    const DOVGoalTriggerGameDealt dealt;
    const DOVGoalTriggerGameWon won;
    const DOVGoalTriggerGameLost lost;
    for (const char event : events) {
        // Built for letters too, where its value means nothing, because the map then supplies the
        // trigger. The lookup asks contains, since the null stored for ? is a valid result.
        const ScoreTrigger score(event - '0');
        const std::map<char, const DOVGoalTrigger*> others{
            {'D', &dealt}, {'W', &won}, {'L', &lost}, {'?', nullptr}};
        goal.Evaluate(others.contains(event) ? others.at(event) : &score);
    }
}

TEST(Goal, CountsWithinAndAcrossGames)
{
    const std::string carried = R"("stats": [{"type": "ScoreStat", "target": 5, "isProgressive": true}])";
    const std::string single = R"("stats": [{"type": "ScoreStat", "target": 5, "useStatProgress": true}])";
    const std::string latest =
        R"("stats": [{"type": "ScoreStat", "target": 5, "useStatProgress": true, "ignoreMaxValue": true}])";
    const std::string wins =
        R"("stats": [{"type": "DOVGoalStatWinCount", "target": 2, "isProgressive": true}])";
    // The second statistic waits for the first. In D2 the score misses 3, so progress stays 0. In
    // D4LD2 the 4 meets the first and is banked at L, and the later 2 adds nothing.
    const std::string two = R"("stats": [{"type": "ScoreStat", "target": 3},
                                         {"type": "ScoreStat", "target": 9, "isProgressive": true}])";
    const std::string low = R"("stats": [{"type": "ScoreStat", "target": 3, "operator": "LessThan"}])";
    // With no statistics nothing is unmet, so progress reads 1 during the game, but the goal is
    // achieved at its end.
    const std::string atEnd = R"("onlyEvaluateOnGameOver": true)";
    // In D2LLD1 the first L banks 2, the second adds nothing, and 1 more makes 3. In D2D1 no game
    // ended, so the 2 is dropped. In D2WD9 the sum is 11, but progress stops at the target, 5.
    const struct {
        const char* why;
        std::string goal;
        const char* events;
        int progress;
        bool isAchieved;
    } examples[] = {
        {"a game's best value counts", single, "D43", 4, false},
        {"or its latest", latest, "D43", 3, false},
        {"a single game's progress goes with it", single, "D4L", 0, false},
        {"carried progress is banked, once", carried, "D2LLD1", 3, false},
        {"but not by a game that is only dealt over", carried, "D2D1", 1, false},
        {"it adds up to the target, and shows no more", carried, "D2WD9", 5, true},
        {"only wins are wins", wins, "DWDL?", 1, false},
        {"two of them", wins, "DWDLDW", 2, true},
        {"a statistic sees nothing while an earlier one is unmet", two, "D2", 0, false},
        {"yet is told when the game is over", two, "D4LD2", 4, false},
        {"what holds at 0 is met by a mere test", low, "?", 1, true},
        {"some goals wait for the end", atEnd, "D?5", 1, false},
        {"and are judged there", atEnd, "DL", 1, true},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        const DOVGoalPtr goal = StartedGoal(example.goal);
        PlayEvents(*goal, example.events);
        EXPECT_EQ(goal->GetProgressCurValue(), example.progress);
        EXPECT_EQ(goal->currentGoalState() == GoalState::Achieved, example.isAchieved);
    }
}

TEST(Goal, TellsOfEachChangeOnceAndCountsGamesUntilItIsAwarded)
{
    const DOVGoalPtr goal =
        StartedGoal(R"("stats": [{"type": "ScoreStat", "target": 5, "isProgressive": true}])");
    std::vector<GoalState> heard;
    goal->onGoalStateChanged += [&](DOVGoal& changed) { heard.push_back(changed.currentGoalState()); };
    // The goal is already in progress, so this must not be heard as a change.
    goal->SetCurrentGoalState(GoalState::InProgress);
    PlayEvents(*goal, "D79D");
    goal->SetCurrentGoalState(GoalState::Awarded);
    PlayEvents(*goal, "D9");
    EXPECT_THAT(heard, testing::ElementsAre(GoalState::Achieved, GoalState::Awarded));
    EXPECT_EQ(goal->numGamesStartedWhileInProgress, 3);
    // With true the value is not cut off at the target of 5. The 9s came after the achievement and
    // left the 7 as it was.
    EXPECT_EQ(goal->GetProgressCurValue(true), 7);
}

TEST(Goal, FillsItsTextFromItsStatistics)
{
    struct Undos : DOVGoalStatUndos {
        int GetNumUndos() const override { return 2; }
    };
    const DOVGoalPtr goal =
        StartedGoal(R"("displayFormatString": {"key": "DOV_PROGRESSION_BAR_XP"}, "stats": [
        {"type": "ScoreStat", "target": 3, "useWrittenOutNumber": true}, {"type": "ScoreStat", "target": 12500}])");
    const auto undos = std::make_shared<Undos>();
    // Standing first in the list, this statistic would otherwise take the first field of the text,
    // which belongs to the written-out 3.
    undos->ignoreDescriptionFormatParameter = true;
    goal->stats.insert(goal->stats.begin(), undos);
    EXPECT_EQ(goal->GetGoalDisplayDescription(), "three/12,500 XP");
    goal->Evaluate(nullptr);
    EXPECT_EQ(undos->GetTotalTrackedValues(), 2);
}

TEST(Goal, MergesTheDealsThatItsStatisticsNeed)
{
    // Joins the cards in merging order, so the result shows which deals took part and in what
    // sequence.
    struct Deal : DOVDealDescription {
        std::string cards;
        explicit Deal(std::string argCards) : cards(std::move(argCards)) {}
        DOVDealDescriptionPtr MergedWith(const DOVDealDescription& other) const override
        {
            return std::make_shared<Deal>(cards + static_cast<const Deal&>(other).cards);
        }
    };
    struct DealStat : DOVGoalStatBase {
        DOVDealDescriptionPtr deal;
        explicit DealStat(const char* cards) : deal(cards ? std::make_shared<Deal>(cards) : nullptr) {}
        DOVDealDescriptionPtr GetRequiredDealDescription() const override { return deal; }
    };
    DOVGoal goal;
    goal.SetCurrentGoalState(GoalState::InProgress);
    goal.stats = {std::make_shared<DealStat>(nullptr)};
    EXPECT_FALSE(DOVGoalsManager::IsSpecificDealRequiredForGoal(&goal));
    // The cast gives the list one element type, which a bare nullptr would prevent. The statistics
    // need nothing, A, nothing and K; those without a deal are passed over.
    for (const char* cards : {"A", static_cast<const char*>(nullptr), "K"})
        goal.stats.push_back(std::make_shared<DealStat>(cards));
    EXPECT_TRUE(DOVGoalsManager::IsSpecificDealRequiredForGoal(&goal));
    EXPECT_EQ(static_cast<const Deal&>(*goal.GetRequiredDealDescription()).cards, "AK");
}

TEST(Goal, IsNeverSavedOrLoadedAsATemplate)
{
    // A template, not a runtime copy. If it took on a saved state, goals created from it later
    // could start with that state.
    const DOVGoalPtr pattern = ScoreGoal(7, GoalDifficulty::Easy);
    KESDictionaryStorage save;
    const LogCapture log;
    pattern->SaveMyData(save);
    pattern->LoadMyData(save);
    EXPECT_FALSE(save.HasKey("Status"));
    EXPECT_EQ(pattern->currentGoalState(), GoalState::New);
    EXPECT_TRUE(log.Contains("LoadMyData was called on a Goal asset (Goal 7)"));
}

} // namespace
} // namespace vorpex
