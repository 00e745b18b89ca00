// What the daily goals add to a shot, and what a new day costs.
#include "framework/goals/DOVGoalLibrary.h"
#include "game/session/GoalTriggers.h"
#include "game/session/SessionFixture.h"

#include <benchmark/benchmark.h>

namespace vorpex
{
namespace
{

constexpr int LEVEL_INDEX = 19;

/// A level's best first shot, judged by three copies of a goal that looks at each of its actions.
void ShotJudgedByThreeGoals(benchmark::State& state, const char* goalName)
{
    SessionFixture game;
    game.session().DealGame(LEVEL_INDEX);
    BubbleBoard board = game.session().ActiveBoardModel()->Clone();
    const BulletBubblePtr bomb = BulletBubble::NewBulletOfBulletType(BulletBubbleType::Radius);
    const BulletBubblePtr bullet = state.range(0) ? bomb : game.session().CurrentBulletModel();
    const auto launch = std::make_shared<BoardActionBubbleLaunch>(bullet, game.BestAim(bullet).angle);
    const BoardActionList actions = board.ExecuteBoardAction(launch, MoveMode::Fire);
    const BubbleScoreData score = BubbleScore::GetScoreDataDeltasForShot(actions);
    const BubbleShotMadeTrigger shot(score, actions, *launch);
    const DOVGoalPtr goal = game.goals().goalLibrary->CreateGoalInstanceForName(goalName);
    for (auto _ : state) {
        for (int slot = 0; slot < 3; ++slot) {
            goal->ResetGoalStats();
            goal->SetCurrentGoalState(DOVGoal::GoalState::InProgress);
            goal->Evaluate(&shot);
        }
    }
    state.counters["actions"] = actions.Count();
}
BENCHMARK_CAPTURE(ShotJudgedByThreeGoals, Colours, "PopColor.Hard")->Arg(0)->Arg(1)->ArgName("bomb");
BENCHMARK_CAPTURE(ShotJudgedByThreeGoals, Groups, "JoinGroups.Hard")->Arg(0)->Arg(1)->ArgName("bomb");

/// The first refresh of a run, which has to load the ten levels ahead.
void RefreshWithLookAhead(benchmark::State& state)
{
    std::optional<SessionFixture> game(std::in_place);
    game->session().DealGame(LEVEL_INDEX);
    for (int day = 0; day < game->goals().goalLibrary->starterGoals->numGoalsPerDifficulty(); ++day)
        game->goals().RefreshGoalsIfNeeded(true);
    const auto save = game->Save();
    for (auto _ : state) {
        state.PauseTiming();
        game.emplace(save.get());
        state.ResumeTiming();
        game->goals().RefreshGoalsIfNeeded(true);
    }
}
BENCHMARK(RefreshWithLookAhead)->Unit(benchmark::kMillisecond)->Iterations(50);

} // namespace
} // namespace vorpex

BENCHMARK_MAIN();
