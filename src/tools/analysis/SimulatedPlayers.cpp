#include "tools/analysis/SimulatedPlayers.h"

#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"

#include <algorithm>

namespace vorpex
{

namespace
{

const BoardActionList& Shoot(BubbleBoard& board, int color, float angle, MoveMode mode)
{
    return board.ExecuteBoardAction(
        std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(color), angle), mode);
}

/// Clearing counts most, then landing beside a bubble of the shot's colour.
float AppealOf(const BubbleBoard& after, const BoardActionList& actions, int color)
{
    const int pops = actions.GetNumOfType<BoardActionBubblePop>();
    const int drops = actions.GetNumOfType<BoardActionBubbleDrop>();
    if (pops + drops > 0)
        return 100.0f + 10.0f * pops + 10.1f * drops;
    const auto landing = actions.FindFirstOfType<BoardActionBubbleLand>();
    if (!landing)
        return 0;
    const auto neighbors = after.bubbleGrid.GetNeighborsOf(landing->position, 1);
    const auto matches = [&](const BubblePtr& bubble) { return bubble->MatchesWithColors({color}); };
    return std::ranges::any_of(neighbors, matches) ? 5.0f : 1.0f;
}

/// Random angles, without those that end in the same cell as an earlier one.
std::vector<float> DrawAngles(BubbleBoard& board, int numAngles)
{
    std::vector<float> angles;
    std::vector<RowCol> cells;
    for (int i = 0; i < numAngles; ++i) {
        const float angle = EngineHost::Current().random.Range(-165.0f, -15.0f);
        const auto landing = Shoot(board, 0, angle, MoveMode::Aim).FindFirstOfType<BoardActionBubbleLand>();
        const RowCol cell = landing ? landing->position : RowCol::INVALID;
        if (std::ranges::find(cells, cell) == cells.end()) {
            cells.push_back(cell);
            angles.push_back(angle);
        }
    }
    return angles;
}

} // namespace

PlayedGame SimulatedPlayer::Play(const BubbleBoard& level, const ScoringValues& scoring) const
{
    struct Choice {
        int color = -1;
        float angle = -90;
        float appeal = -1;
    };

    BubbleBoard board = level.Clone();
    BubbleBoard trial;
    ScoreCounts counts;
    std::vector<int> hand;
    int shots = 0;
    for (; shots < PlayedGame::MAX_SHOTS && board.GetNumBubblesWithColor() > 0; ++shots) {
        const std::vector<int> onBoard = board.GetAllUniqueColorsOnBoard(false);
        std::erase_if(hand, [&](int color) { return std::ranges::find(onBoard, color) == onBoard.end(); });
        while (hand.size() < (swaps ? 2u : 1u))
            hand.push_back(board.GetNextBulletColor());
        Choice best;
        for (const float angle : DrawAngles(board, numAngles)) {
            for (const int color : hand) {
                board.CloneInto(trial);
                const float appeal = AppealOf(trial, Shoot(trial, color, angle, MoveMode::Fire), color);
                if (appeal > best.appeal)
                    best = {color, angle, appeal};
            }
        }
        counts.CountShot(Shoot(board, best.color, best.angle, MoveMode::Fire));
        hand.erase(std::ranges::find(hand, best.color));
    }
    counts.CountBoardClear(0, board.GetAllBubbles());
    return {shots, counts.GetScoreValue(scoring)};
}

std::vector<PlayedGame> SimulatedPlayer::PlayGames(const BubbleBoard& level, const ScoringValues& scoring,
                                                   int numGames, std::uint64_t seed) const
{
    EngineHost::Current().random.Seed(seed);
    std::vector<PlayedGame> games(numGames);
    std::ranges::generate(games, [&] { return Play(level, scoring); });
    return games;
}

int WinRate(std::span<const PlayedGame> games, int shotsDealt)
{
    const auto isWon = [&](const PlayedGame& game) { return game.shots <= shotsDealt; };
    return static_cast<int>(100 * std::ranges::count_if(games, isWon) / std::ssize(games));
}

double AverageShots(std::span<const PlayedGame> games)
{
    double sum = 0;
    for (const PlayedGame& game : games)
        sum += game.shots;
    return sum / static_cast<double>(games.size());
}

int MostShots(std::span<const PlayedGame> games)
{
    return std::ranges::max(games, {}, &PlayedGame::shots).shots;
}

} // namespace vorpex
