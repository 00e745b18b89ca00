#include "tools/maker/FirstShots.h"

#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "engine/solver/BestShot.h"
#include "platform/base/Ranges.h"
#include "tools/analysis/SimulatedPlayers.h"

#include <algorithm>
#include <limits>

namespace vorpex
{
namespace
{

constexpr std::size_t NUM_SHOTS = 8;

void Fire(BubbleBoard& board, int color, float angle)
{
    const auto shot = std::make_shared<BulletBubbleBasic>(color);
    board.ExecuteBoardAction(std::make_shared<BoardActionBubbleLaunch>(shot, angle), MoveMode::Fire);
}

bool HasTarget(const BubbleBoard& board, int color)
{
    constexpr float STEP = 4; // degrees
    BubbleBoard trial;
    for (float angle = -158; angle <= -20; angle += STEP) {
        board.CloneInto(trial);
        Fire(trial, color, angle);
        if (trial.GetNumBubbles() < board.GetNumBubbles())
            return true;
    }
    return false;
}

/// Another colour than the one in hand, which can hit something now. Any colour where there is none.
int DealColor(const BubbleBoard& board, const std::vector<int>& hand)
{
    const std::vector<int> colors = board.GetAllUniqueColorsOnBoard(false);
    std::vector<int> useful = colors;
    std::erase_if(useful, [&](int color) { return Contains(hand, color) || !HasTarget(board, color); });
    const std::vector<int>& choice = useful.empty() ? colors : useful;
    return choice[EngineHost::Current().random.Range(0, static_cast<int>(choice.size()))];
}

/// The first colours of a game that is played well, with two in hand.
std::vector<int> DealKindly(const BubbleBoard& level)
{
    BubbleBoard board = level.Clone();
    std::vector<int> dealt;
    std::vector<int> hand;
    while (board.GetNumBubblesWithColor() > 0) {
        while (hand.size() < 2) {
            hand.push_back(DealColor(board, hand));
            dealt.push_back(hand.back());
            if (dealt.size() == NUM_SHOTS)
                return dealt;
        }
        const auto find = [&](int color) {
            return BestShot::Find(board, std::make_shared<BulletBubbleBasic>(color));
        };
        const BestShot shots[] = {find(hand[0]), find(hand[1])};
        const int better = shots[1].score > shots[0].score;
        Fire(board, hand[better], shots[better].angle);
        hand.erase(hand.begin() + better);
    }
    return dealt;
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
    constexpr int NUM_DEALS = 10;
    constexpr int NUM_TRIALS = 24;
    constexpr int COST_OF_IDLE_SHOT = 20;
    constexpr SimulatedPlayer MODEST_PLAYER{.numAngles = 25, .swaps = true};

    EngineHost::Current().random.Seed(seed);
    std::vector<std::vector<int>> deals(NUM_DEALS);
    std::ranges::generate(deals, [&] { return DealKindly(level); });
    std::vector<int> best;
    int highestAppeal = std::numeric_limits<int>::min();
    BubbleBoard trial = level.Clone();
    for (const std::vector<int>& colors : deals) {
        SetFirstShots(trial, colors);
        int appeal = 0; // in bubbles
        for (const PlayedGame& game : MODEST_PLAYER.PlayGames(trial, scoring, NUM_TRIALS, seed))
            appeal += game.lastCleared - COST_OF_IDLE_SHOT * game.idleShots;
        if (appeal > highestAppeal)
            best = colors;
        highestAppeal = std::max(highestAppeal, appeal);
    }
    return best;
}

} // namespace vorpex
