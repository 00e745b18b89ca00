// How many levels each goal of the library takes a player who goes for it, lost ones included. Run it after a
// change of the goals or of the levels.
//     GoalEfforts [ROUNDS [PART_OF_A_NAME]]
#include "framework/goals/DOVGoalLibrary.h"
#include "game/goals/GoalPlayer.h"

#include <cstdio>
#include <numeric>

using namespace vorpex;

namespace
{

constexpr int GIVE_UP_AFTER = 40; // levels

/// Empty when the goal can't be drawn at this level.
std::optional<int> LevelsNeeded(const DOVGoalPtr& pattern, int levelIndex)
{
    SessionFixture game;
    GoalPlayer player(game);
    // Two levels to warm up: they charge the power-ups, and leave something to replay.
    game.session().DealGame(levelIndex - 2);
    game.Step();
    while (game.session().HighestUnlockedLevelIndex() < levelIndex)
        player.PlayLevel();
    if (!DOVGoalLibrary::SuitsPlayer(*pattern, levelIndex + 1, 0, {}))
        return std::nullopt;

    // As the only one, it lands in a slot; the other two stay empty once the starter goals are used up.
    BubbleGoalsManager& goals = game.goals();
    const int numStarters = goals.goalLibrary->starterGoals->numGoalsPerDifficulty();
    goals.goalLibrary = std::make_shared<DOVGoalLibrary>();
    for (int day = 0; day < numStarters; ++day)
        goals.RefreshGoalsIfNeeded(true);
    goals.goalLibrary->allGoals = {pattern};
    goals.RefreshGoalsIfNeeded(true);

    int levels = 0;
    for (; levels < GIVE_UP_AFTER && !player.OpenGoals().empty(); ++levels)
        player.PlayLevel();
    if (levels == GIVE_UP_AFTER)
        std::printf("  gave up on the way from level %d to %d\n", levelIndex + 1,
                    game.session().HighestUnlockedLevelIndex() + 1);
    return levels;
}

double Mean(const std::vector<int>& values)
{
    return values.empty()
               ? 0
               : std::reduce(values.begin(), values.end(), 0.0) / static_cast<double>(values.size());
}

} // namespace

int main(int numArguments, char** arguments)
{
    const int rounds = numArguments > 1 ? std::atoi(arguments[1]) : 10;
    const std::string wanted = numArguments > 2 ? arguments[2] : "";
    Random::Shared().Seed(1);
    EngineHost::Current().random.Seed(1);
    const int numLevels = SessionFixture().session().GetNumLevels();

    std::map<DOVGoal::GoalDifficulty, std::vector<int>> byDifficulty;
    std::printf("%-30s %6s %6s %6s\n", "goal", "drawn", "mean", "most");
    for (const DOVGoalPtr& pattern :
         AssetLibrary::Shared().Load<DOVGoalLibrary>("goals/Library")->GetAllTemplates()) {
        if (pattern->name().find(wanted) == std::string::npos)
            continue;
        std::vector<int> efforts;
        for (int round = 0; round < rounds; ++round)
            if (const auto levels = LevelsNeeded(pattern, 5 + (2 * round + 1) * numLevels / (2 * rounds)))
                efforts.push_back(*levels);
        std::printf("%-30s %6zu %6.1f %6d\n", pattern->name().c_str(), efforts.size(), Mean(efforts),
                    efforts.empty() ? 0 : std::ranges::max(efforts));
        std::fflush(stdout);
        std::ranges::copy(efforts, std::back_inserter(byDifficulty[pattern->difficulty]));
    }
    for (const auto& [difficulty, efforts] : byDifficulty)
        std::printf("%s: %.1f levels\n", ToText(difficulty).c_str(), Mean(efforts));
}
