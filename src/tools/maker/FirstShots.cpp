#include "tools/maker/FirstShots.h"

#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "platform/base/Ranges.h"

#include <algorithm>

namespace vorpex
{
namespace
{

constexpr int USEFUL = 8; // bubbles; nobody swaps for fewer

struct Target {
    int color = 0;
    float angle = -90;
    int numCleared = 0;
};

void Fire(BubbleBoard& board, const Target& target)
{
    const auto shot = std::make_shared<BulletBubbleBasic>(target.color);
    board.ExecuteBoardAction(std::make_shared<BoardActionBubbleLaunch>(shot, target.angle), MoveMode::Fire);
}

/// Where a shot of this colour clears most.
Target FindTarget(const BubbleBoard& board, int color)
{
    constexpr float STEP = 4; // degrees
    Target best{.color = color};
    BubbleBoard trial;
    for (float angle = -160; angle <= -20; angle += STEP) {
        board.CloneInto(trial);
        Fire(trial, {color, angle});
        const int numCleared = board.GetNumBubbles() + 1 - trial.GetNumBubbles();
        if (numCleared > best.numCleared)
            best = {color, angle, numCleared};
    }
    return best;
}

/// Another colour than the one in hand, if possible one that is of use now.
int DealKindly(const BubbleBoard& board, std::vector<int> colors, const std::vector<int>& hand)
{
    std::erase_if(colors, [&](int color) { return Contains(hand, color); });
    while (true) {
        const int index = EngineHost::Current().random.Range(0, static_cast<int>(colors.size()));
        const int color = colors[index];
        if (colors.size() == 1 || FindTarget(board, color).numCleared >= USEFUL)
            return color;
        colors.erase(colors.begin() + index);
    }
}

struct Turn {
    int numCleared = 0;
    int numClearedByOther = 0; // if that had been fired
};

/// A game by somebody who takes the larger or the smaller of two shots that are both of use. It ends when
/// nothing is left to choose. Shots that aren't known yet are dealt on the way.
std::vector<Turn> PlayWith(std::vector<int>& deal, BubbleBoard board, bool takesLarger)
{
    constexpr std::size_t MAX_SHOTS = 8;
    std::vector<Turn> turns;
    std::vector<int> hand;
    std::size_t numDealt = 0;
    while (true) {
        const std::vector<int> colors = board.GetAllUniqueColorsOnBoard(false);
        if (colors.size() < 2)
            return turns;
        const auto isGone = [&](int color) { return !Contains(colors, color); };
        std::erase_if(hand, isGone);
        while (hand.size() < 2) {
            while (numDealt < deal.size() && isGone(deal[numDealt]))
                ++numDealt;
            if (numDealt == MAX_SHOTS)
                return turns;
            if (numDealt == deal.size())
                deal.push_back(DealKindly(board, colors, hand));
            hand.push_back(deal[numDealt++]);
        }
        Target fired = FindTarget(board, hand[0]);
        Target kept = FindTarget(board, hand[1]);
        const bool isKeptLarger = kept.numCleared > fired.numCleared;
        const bool areUseful = std::min(fired.numCleared, kept.numCleared) >= USEFUL;
        if (isKeptLarger == (takesLarger || !areUseful))
            std::swap(fired, kept);
        turns.push_back({fired.numCleared, kept.numCleared});
        Fire(board, fired);
        hand = {kept.color};
    }
}

/// In points: much to choose, no wasted shots, and the best not at once.
int Appeal(std::span<const Turn> turns)
{
    constexpr int MIN_TURNS = 4; // and a last one that leaves no choice
    const int numTurns = static_cast<int>(turns.size());
    const auto choice = [](const Turn& turn) {
        const int least = std::min(turn.numCleared, turn.numClearedByOther);
        return least >= USEFUL ? 160 : least > 2 ? 60 : 0;
    };
    int appeal = -110 * std::max(0, MIN_TURNS - numTurns);
    for (const Turn& turn : turns) {
        appeal += choice(turn) / numTurns;
        appeal -= turn.numCleared < 3 ? 120 : turn.numCleared < USEFUL ? 40 : 0;
    }
    if (!turns.empty()) {
        const bool beginsWithBest = std::ranges::max_element(turns, {}, &Turn::numCleared) == turns.begin();
        appeal += choice(turns.front()) / 2 - (beginsWithBest ? 60 : 0);
    }
    return appeal;
}

} // namespace

void SetFirstShots(BubbleBoard& level, std::span<const int> colors)
{
    level.startingBullets.clear();
    for (const int color : colors)
        level.startingBullets.push_back(std::make_shared<BulletBubbleBasic>(color));
}

std::vector<int> ChooseFirstShots(const BubbleBoard& level, std::uint64_t seed)
{
    constexpr int NUM_DEALS = 40;
    Random& random = EngineHost::Current().random;
    random.Seed(seed);
    std::vector<int> best;
    int highestAppeal = 0;
    for (int i = 0; i < NUM_DEALS; ++i) {
        std::vector<int> deal = best; // up to some shot; the rest is dealt anew
        deal.resize(random.Range(0, static_cast<int>(deal.size()) + 1));
        const int appeal =
            2 * Appeal(PlayWith(deal, level.Clone(), true)) + Appeal(PlayWith(deal, level.Clone(), false));
        if (i == 0 || appeal > highestAppeal) {
            best = std::move(deal);
            highestAppeal = appeal;
        }
    }
    return best;
}

} // namespace vorpex
