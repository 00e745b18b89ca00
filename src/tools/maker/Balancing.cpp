#include "tools/maker/Balancing.h"

#include "engine/level/BoardEdits.h"
#include "platform/base/Format.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{
namespace
{

using Games = std::span<const PlayedGame>;

constexpr int MIN_CAREFUL_WIN_RATE = 96; // so that other games reach 90 too
constexpr int MAX_CAREFUL_SHOTS = 45;
// With the largest handicap, which a player as good as the careful one soon reaches.
constexpr int MIN_HANDICAPPED_WIN_RATE = 74; // so that other games reach 60
constexpr int MIN_HANDICAPPED_SHOTS = 5;
constexpr int MAX_SHOTS_DEALT = 55;
// A level that goes on after its best moments is dull. In percent of the careful player's shots.
constexpr int MAX_MOP_UP_RATE = 40;
constexpr int MAX_IDLE_RATE = 18;
// Handicaps are measured against the table of averages, so it stays near the casual player's true average.
constexpr int MAX_SHIFT_OF_AVERAGE = 4;

bool IsFairToGoodPlayers(Games careful, int shots, const LevelOrder& order)
{
    const int shotsLeft = shots - order.largestHandicap;
    return shotsLeft >= MIN_HANDICAPPED_SHOTS &&
           (careful.empty() || (WinRate(careful, shots) >= MIN_CAREFUL_WIN_RATE &&
                                WinRate(careful, shotsLeft) >= MIN_HANDICAPPED_WIN_RATE));
}

/// The win rate must hold in the reported games and in all together, which lessens the part of luck.
/// Without games of the careful player, only the casual one decides.
std::optional<Balance> ChooseShots(Games casual, Games careful, const LevelOrder& order)
{
    constexpr int COST_OF_SHIFT = 2; // in points of the win rate
    double average = std::round(AverageShots(casual) * 10) / 10;
    if (average - std::floor(average) == 0.5)
        average -= 0.1; // leaves no doubt about how the game rounds it
    std::optional<Balance> best;
    int lowestCost = 0;
    for (int shift = -MAX_SHIFT_OF_AVERAGE; shift <= MAX_SHIFT_OF_AVERAGE; ++shift) {
        const int shots = static_cast<int>(std::lround(average)) + shift + order.spareShots;
        if (shots > MAX_SHOTS_DEALT || !IsFairToGoodPlayers(careful, shots, order))
            continue;
        const int overall = WinRate(casual, shots);
        const int reported = WinRate(casual.first(order.numGames), shots);
        const int cost = std::abs(overall - order.winRate.best) + COST_OF_SHIFT * std::abs(shift);
        if (order.winRate.Allows(overall) && order.winRate.Allows(reported) && (!best || cost < lowestCost)) {
            best = {.averageShots = average + shift, .shotsDealt = shots, .casualWinRate = reported};
            lowestCost = cost;
        }
    }
    return best;
}

/// Of the games that were won, ascending.
std::vector<int> WinningScores(Games games, int shotsDealt, const ScoringValues& scoring)
{
    std::vector<int> scores;
    for (const PlayedGame& game : games)
        if (game.shots <= shotsDealt)
            scores.push_back(game.Score(shotsDealt, scoring));
    std::ranges::sort(scores);
    return scores;
}

/// In hundreds. Of these winning scores, `percent` reach it, as nearly as equal ones allow; perhaps none
/// does.
int ChooseThreshold(const std::vector<int>& scores, int percent)
{
    constexpr int STEP = 100;
    int threshold = STEP;
    int smallestError = 100;
    for (int points = STEP; !scores.empty() && points <= scores.back() + STEP; points += STEP) {
        const auto numReaching = scores.end() - std::ranges::lower_bound(scores, points);
        const int error = std::abs(static_cast<int>(100 * numReaching / std::ssize(scores)) - percent);
        if (error <= smallestError) {
            threshold = points;
            smallestError = error;
        }
    }
    return threshold;
}

/// Any win earns one star, and before its last shot. Of the casual player's wins the middle half earns two
/// and the best quarter three, as do at least three quarters of the careful player's.
StarThresholds ChooseStars(const BubbleBoard& level, Games casual, Games careful, int shotsDealt,
                           const ScoringValues& scoring)
{
    constexpr int MAX_SECOND = 75; // percent of the third, or their stars touch on the meter
    const auto inHundreds = [](int points) { return std::max(100, points / 100 * 100); };
    const std::vector<int> casualScores = WinningScores(casual, shotsDealt, scoring);
    const std::vector<int> carefulScores = WinningScores(careful, shotsDealt, scoring);
    int first = level.GetNumBubbles() * scoring.basicBubblePoppedValue * 4 / 5;
    for (const Games games : {casual, careful})
        for (const PlayedGame& game : games)
            if (game.shots <= shotsDealt)
                first = std::min(first, game.pointsBeforeLastShot);
    int third = ChooseThreshold(casualScores, 25);
    if (!carefulScores.empty())
        third = std::min(third, inHundreds(carefulScores[carefulScores.size() / 4]));
    const int second = std::min(ChooseThreshold(casualScores, 75), third * MAX_SECOND / 100);
    return {inHundreds(first), inHundreds(second), third};
}

std::vector<PlayedGame> CasualGames(const BubbleBoard& level, const LevelOrder& order,
                                    const ScoringValues& scoring)
{
    return CASUAL_PLAYER.PlayGames(level, scoring, 2 * order.numGames, order.number);
}

std::vector<PlayedGame> CarefulGames(const BubbleBoard& level, const LevelOrder& order,
                                     const ScoringValues& scoring)
{
    return CAREFUL_PLAYER.PlayGames(level, scoring, order.numGames, order.number);
}

/// Nothing, and a problem, for a board that is unfair to good players, or dull.
std::optional<Balance> ChooseFairShots(const BubbleBoard& level, Games casual, Games careful,
                                       const LevelOrder& order, std::string& problem)
{
    if (MostShots(careful) > MAX_CAREFUL_SHOTS) {
        problem = Format("the careful player needs up to {0} shots, which is too many", MostShots(careful));
        return std::nullopt;
    }
    std::optional<Balance> balance = ChooseShots(casual, careful, order);
    if (!balance) {
        problem = Format("with shots for the casual player to win {0} to {1} %, a good one gets too few",
                         order.winRate.lowest, order.winRate.highest);
        return std::nullopt;
    }
    balance->figures = PlayFigures::Of(level, careful);
    if (balance->figures.mopUpShots > MAX_MOP_UP_RATE || balance->figures.idleShots > MAX_IDLE_RATE) {
        problem = Format("it drags: {0} % of the shots go into the last bubbles, and {1} % clear nothing",
                         balance->figures.mopUpShots, balance->figures.idleShots);
        return std::nullopt;
    }
    balance->handicappedWinRate = WinRate(careful, balance->shotsDealt - order.largestHandicap);
    balance->carefulWinRate = WinRate(careful, balance->shotsDealt);
    balance->mostCarefulShots = MostShots(careful);
    return balance;
}

/// How many more shots the careful player needs when a basic bubble is in the place of each special one, in a
/// neighbour's colour.
double ShotsSavedBySpecials(const BubbleBoard& level, Games careful, const LevelOrder& order,
                            const ScoringValues& scoring)
{
    BubbleBoard plain = level.Clone();
    for (const BubblePtr& bubble : level.GetAllBubbles()) {
        if (!bubble->IsSpecialBubble())
            continue;
        int color = bubble->IsBasicBubble() ? bubble->AsBasic()->colorIndex : -1;
        for (const BubblePtr& neighbor : level.bubbleGrid.GetNeighborsOf(bubble->position, 1))
            if (color < 0 && neighbor->IsBasicBubble())
                color = neighbor->AsBasic()->colorIndex;
        CopyBubbleTo(plain, BubbleBasic(bubble->position, std::max(color, 0)), bubble->position);
    }
    if (plain.EqualsBoardDataOnly(level))
        return 0;
    const auto games = CAREFUL_PLAYER.PlayGames(plain, scoring, (order.numGames + 1) / 2, order.number);
    return AverageShots(games) - AverageShots(careful);
}

} // namespace

std::optional<Balance> FindBalance(const BubbleBoard& level, const LevelOrder& order,
                                   const ScoringValues& scoring, std::string& problem)
{
    const auto casual = CasualGames(level, order, scoring);
    if (!ChooseShots(casual, {}, order)) { // the careful player's games take far longer
        problem = Format("the casual player needs {0:F1} shots, and no number near that wins {1} to {2} %",
                         AverageShots(casual), order.winRate.lowest, order.winRate.highest);
        return std::nullopt;
    }
    const auto careful = CarefulGames(level, order, scoring);
    std::optional<Balance> balance = ChooseFairShots(level, casual, careful, order, problem);
    if (!balance)
        return std::nullopt;
    balance->shotsSavedBySpecials = ShotsSavedBySpecials(level, careful, order, scoring);
    balance->stars = ChooseStars(level, casual, careful, balance->shotsDealt, scoring);
    const auto scoreOf = [&](const PlayedGame& game) {
        return game.shots <= balance->shotsDealt ? game.Score(balance->shotsDealt, scoring) : 0;
    };
    balance->solution = std::ranges::max(careful, {}, scoreOf).record;
    return balance;
}

StarThresholds FindStars(const BubbleBoard& level, const LevelOrder& order, const ScoringValues& scoring)
{
    return ChooseStars(level, CasualGames(level, order, scoring), CarefulGames(level, order, scoring),
                       level.totalBulletsAllowed, scoring);
}

} // namespace vorpex
