#include "tools/maker/FirstShots.h"

#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "platform/base/Ranges.h"
#include "tools/analysis/SimulatedPlayers.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace vorpex
{
namespace
{

/// How many of the aims, a degree apart, clear something with this colour. A colour that could bring down
/// most of the level at once is better kept for later.
int NumTargets(const BubbleBoard& level, int color)
{
    constexpr int MOST_TO_CLEAR = 45; // percent of the bubbles
    constexpr int WORTH_IF_TOO_MUCH = 4;
    const int numBubbles = level.GetNumBubbles();
    const auto shot = std::make_shared<BulletBubbleBasic>(color);
    int numTargets = 0;
    int mostCleared = 0;
    BubbleBoard trial;
    for (float angle = -160; angle <= -20; ++angle) {
        level.CloneInto(trial);
        trial.ExecuteBoardAction(std::make_shared<BoardActionBubbleLaunch>(shot, angle), MoveMode::Fire);
        const int numCleared = numBubbles + 1 - trial.GetNumBubbles();
        numTargets += numCleared > 1;
        mostCleared = std::max(mostCleared, numCleared);
    }
    return mostCleared * 100 > numBubbles * MOST_TO_CLEAR ? numTargets / WORTH_IF_TOO_MUCH : numTargets;
}

/// The colours for which one needn't search long, the easiest first. At least two if the level has two.
std::vector<int> EasyColors(const BubbleBoard& level)
{
    constexpr int ENOUGH_TARGETS = 15;
    std::vector<int> colors = level.GetAllUniqueColorsOnBoard(false);
    std::map<int, int> numTargets;
    for (const int color : colors)
        numTargets[color] = NumTargets(level, color);
    const auto ease = [&](int color) { return numTargets[color]; };
    std::ranges::stable_sort(colors, std::ranges::greater(), ease);
    while (colors.size() > 2 && numTargets[colors.back()] < ENOUGH_TARGETS)
        colors.pop_back();
    return colors;
}

/// The game's colours in their order, after the two easiest unless it begins with two easy ones.
std::vector<int> ColorsOf(const PlayedGame& game, const std::vector<int>& easy)
{
    constexpr std::size_t NUM_SHOTS = 8;
    std::vector<int> colors;
    for (const GameRecord::Move& move : game.record.moves)
        colors.push_back(move.color);
    const bool beginsEasily =
        colors.size() > 1 && colors[0] != colors[1] && Contains(easy, colors[0]) && Contains(easy, colors[1]);
    if (!beginsEasily) {
        const auto easiest = std::span(easy).first(std::min<std::size_t>(easy.size(), 2));
        for (const int color : easiest)
            if (const auto later = std::ranges::find(colors, color); later != colors.end())
                colors.erase(later);
        colors.insert(colors.begin(), easiest.begin(), easiest.end());
    }
    colors.resize(std::min(colors.size(), NUM_SHOTS));
    return colors;
}

} // namespace

void SetFirstShots(BubbleBoard& level, std::span<const int> colors)
{
    level.startingBullets.clear();
    for (const int color : colors)
        level.startingBullets.push_back(std::make_shared<BulletBubbleBasic>(color));
}

std::vector<int> ChooseFirstShots(const BubbleBoard& level, const ScoringValues& scoring, std::uint64_t seed)
{
    constexpr int NUM_GAMES = 40;
    constexpr int NUM_CANDIDATES = 8;
    constexpr int NUM_TRIALS = 24;
    constexpr int FEW_IDLE_SHOTS = NUM_TRIALS / 3; // in all trials
    constexpr SimulatedPlayer MODEST_PLAYER{.numAngles = 25, .swaps = true};

    EngineHost::Current().random.Seed(seed);
    const std::vector<int> easy = EasyColors(level);
    BubbleBoard trial = level.Clone();
    std::vector<PlayedGame> games = CAREFUL_PLAYER.PlayGames(trial, scoring, NUM_GAMES, seed);
    // Neither lucky nor dull ones, or the level would be over too soon.
    std::ranges::stable_sort(games, {}, [average = AverageShots(games)](const PlayedGame& game) {
        return std::abs(game.shots - average) + 2 * game.idleShots;
    });

    std::vector<int> best;
    int fewestIdleShots = NUM_TRIALS * PlayedGame::MAX_SHOTS;
    for (const PlayedGame& game : std::span(games).first(NUM_CANDIDATES)) {
        const std::vector<int> colors = ColorsOf(game, easy);
        SetFirstShots(trial, colors);
        int idleShots = 0;
        for (const PlayedGame& played : MODEST_PLAYER.PlayGames(trial, scoring, NUM_TRIALS, seed))
            idleShots += played.idleShots;
        if (idleShots < fewestIdleShots)
            best = colors;
        fewestIdleShots = std::min(fewestIdleShots, idleShots);
        if (fewestIdleShots <= FEW_IDLE_SHOTS)
            break;
    }
    return best;
}

} // namespace vorpex
