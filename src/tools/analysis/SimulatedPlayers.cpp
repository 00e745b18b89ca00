/*
 * Plays a level by trying random angles on copies of the board and firing the most appealing shot
 * at the real one, until no coloured bubble is left or MAX_SHOTS is reached. Each fired shot
 * passes through GameUnderWay, which keeps the board, the counts and the record in step. A game is
 * recorded as its luck and its moves, and Replay sends these through the same class again. The
 * functions at the end sum up finished games.
 */
#include "tools/analysis/SimulatedPlayers.h"

#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "engine/solver/BestShot.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"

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
    if (IsShotWasted(actions))
        return 0;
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
        // Drawn in half degrees: -187 gives -93.5. The cast comes before the division, as whole
        // numbers would lose the half.
        const float angle = static_cast<float>(EngineHost::Current().random.Range(-330, -29)) / 2;
        // This runs on the caller's board and not on a copy, so it relies on Aim leaving the board
        // as it is. Only the landing cell is read, so one colour serves for all angles.
        const auto landing = Shoot(board, 0, angle, MoveMode::Aim).FindFirstOfType<BoardActionBubbleLand>();
        // All angles that land nowhere share INVALID, so at most one of them is kept. The first
        // angle is kept in any case, which gives Play a move to make whenever numAngles is
        // positive.
        const RowCol cell = landing ? landing->position : RowCol::INVALID;
        if (!Contains(cells, cell)) {
            cells.push_back(cell);
            angles.push_back(angle);
        }
    }
    return angles;
}

/// The game's shots have a random source of their own, so what the player tries out in between doesn't change
/// them.
class GameUnderWay
{
public:
    // Open to Play for aiming, copying and dealing colours. A shot that is to count must go
    // through Fire, or the record and the figures no longer fit the board.
    BubbleBoard board;

    GameUnderWay(const BubbleBoard& level, int luck)
        : board(level.Clone()), numBubblesOfLevel(level.GetNumBubbles()), chance(luck), record{.luck = luck}
    {
    }

    int NumShots() const { return static_cast<int>(record.moves.size()); }
    bool IsWon() const { return board.GetNumBubblesWithColor() == 0; }

    void Fire(GameRecord::Move move, const ScoringValues& scoring)
    {
        constexpr int FEW = 15; // percent of the level's bubbles
        const int numBubbles = board.GetNumBubbles();
        // Multiplied out, so nothing is rounded: of 60 bubbles 15 percent are 9, and a shot counts
        // from 8 left (800 < 900) but not at 9.
        mopUpShots += numBubbles * 100 < numBubblesOfLevel * FEW;
        // Has to come before this shot is counted; after the last Fire it holds the score without
        // the last shot.
        pointsBeforeLastShot = counts.GetScoreValue(scoring);
        // The game's own source stands in for the thread's during this one shot. The second swap
        // also brings back its advanced state, so the next shot goes on where this one stopped.
        std::swap(chance, EngineHost::Current().random);
        counts.CountShot(Shoot(board, move.color, move.angle, MoveMode::Fire));
        std::swap(chance, EngineHost::Current().random);
        // The shot itself is the extra 1. From 40 bubbles, a shot that sticks leaves 41 and
        // cleared 0; one that pops with two others leaves 38 and cleared 3.
        lastCleared = numBubbles + 1 - board.GetNumBubbles();
        idleShots += lastCleared <= 1; // nothing, or the shot itself
        mostCleared = std::max(mostCleared, lastCleared);
        record.moves.push_back(move);
    }

    PlayedGame End(const ScoringValues& scoring)
    {
        // This adds to the counts, so End is meant to be called once, after the last Fire, and the
        // points below are taken only afterwards.
        counts.CountBoardClear(0, board.GetAllBubbles());
        return {.shots = IsWon() ? NumShots() : PlayedGame::MAX_SHOTS,
                .points = counts.GetScoreValue(scoring),
                .pointsBeforeLastShot = pointsBeforeLastShot,
                .idleShots = idleShots,
                .mopUpShots = mopUpShots,
                .mostCleared = mostCleared,
                .lastCleared = lastCleared,
                .record = record};
    }

private:
    const int numBubblesOfLevel;
    Random chance;
    GameRecord record;
    ScoreCounts counts;
    int pointsBeforeLastShot = 0;
    int idleShots = 0;
    int mopUpShots = 0;
    int mostCleared = 0;
    int lastCleared = 0;
};

} // namespace

std::string GameRecord::ToText() const
{
    std::string text = std::to_string(luck);
    for (const Move& move : moves)
        text += Format(" {0}:{1}", move.color, move.angle);
    return text;
}

// All or nothing: one word that isn't two numbers around a colon rejects the whole text. A luck
// without moves is a valid record.
std::optional<GameRecord> GameRecord::FromText(std::string_view text)
{
    const std::vector<std::string> words = Split(text, ' ');
    const std::optional<int> luck = words.empty() ? std::nullopt : ParseInt(words.front());
    if (!luck)
        return std::nullopt;
    GameRecord record{.luck = *luck};
    for (const std::string& word : std::span(words).subspan(1)) {
        const std::vector<std::string> halves = Split(word, ':');
        const std::optional<int> color = halves.size() == 2 ? ParseInt(halves[0]) : std::nullopt;
        const std::optional<double> angle = color ? ParseReal(halves[1]) : std::nullopt;
        if (!angle)
            return std::nullopt;
        record.moves.push_back({*color, static_cast<float>(*angle)});
    }
    return record;
}

PlayedGame Replay(const BubbleBoard& level, const ScoringValues& scoring, const GameRecord& record)
{
    GameUnderWay game(level, record.luck);
    for (const GameRecord::Move& move : record.moves)
        game.Fire(move, scoring);
    return game.End(scoring);
}

PlayedGame SimulatedPlayer::Play(const BubbleBoard& level, const ScoringValues& scoring) const
{
    GameUnderWay game(level, EngineHost::Current().random.Range(0, 1000));
    BubbleBoard& board = game.board;
    BubbleBoard trial;
    std::vector<int> hand;
    while (game.NumShots() < PlayedGame::MAX_SHOTS && !game.IsWon()) {
        const std::vector<int> onBoard = board.GetAllUniqueColorsOnBoard(false);
        // Colours that have left the board go first, then the hand is filled up again, so the
        // shots tried below include fresh ones in their place.
        std::erase_if(hand, [&](int color) { return !Contains(onBoard, color); });
        while (hand.size() < (swaps ? 2u : 1u))
            hand.push_back(board.GetNextBulletColor());
        GameRecord::Move best;
        // Below the 0 of a wasted shot, so even when every shot is wasted one of them gets picked.
        // Ties go to the angle drawn first, then to the colour first in hand.
        float bestAppeal = -1;
        for (const float angle : DrawAngles(board, numAngles)) {
            for (const int color : hand) {
                // A fresh copy for each try, as the shot before it has changed the trial board.
                board.CloneInto(trial);
                // AppealOf gets the trial board by reference and so sees it after the shot.
                const float appeal = AppealOf(trial, Shoot(trial, color, angle, MoveMode::Fire), color);
                if (appeal > bestAppeal) {
                    best = {color, angle};
                    bestAppeal = appeal;
                }
            }
        }
        game.Fire(best, scoring);
        // Removes a single entry: with two of the same colour in hand, the other stays for the
        // next shot.
        hand.erase(std::ranges::find(hand, best.color));
    }
    return game.End(scoring);
}

std::vector<PlayedGame> SimulatedPlayer::PlayGames(const BubbleBoard& level, const ScoringValues& scoring,
                                                   int numGames, std::uint64_t seed) const
{
    EngineHost::Current().random.Seed(seed);
    std::vector<PlayedGame> games(numGames);
    std::ranges::generate(games, [&] { return Play(level, scoring); });
    return games;
}

// Needs at least one game, as do the functions below. A game that was given up has 80 shots, so it
// counts as lost only while fewer are dealt. Two wins in three games give 66.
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

// The shares are taken over all shots together, so long games weigh more: 5 idle of 10 and 3 idle
// of 30 give 800 / 40 = 20, not the 30 that averaging the games would give. The games must hold at
// least one shot, and the level one bubble.
PlayFigures PlayFigures::Of(const BubbleBoard& level, std::span<const PlayedGame> games)
{
    int allShots = 0;
    PlayFigures sums;
    for (const PlayedGame& game : games) {
        allShots += static_cast<int>(game.record.moves.size());
        sums.idleShots += game.idleShots;
        sums.mopUpShots += game.mopUpShots;
        sums.mostCleared += game.mostCleared;
    }
    return {.idleShots = 100 * sums.idleShots / allShots,
            .mopUpShots = 100 * sums.mopUpShots / allShots,
            .mostCleared = 100 * sums.mostCleared / (level.GetNumBubbles() * static_cast<int>(games.size()))};
}

} // namespace vorpex
