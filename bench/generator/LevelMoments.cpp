// Tells what the careful player meets in twenty games of each level:
//     LevelMoments [first level] [last level]
//
// A special bubble that is seldom set off, or brings down little, isn't worth its place. A colour that hits
// nothing at the start shouldn't be among the level's first shots.
#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "platform/base/Format.h"
#include "tools/analysis/SimulatedPlayers.h"
#include "tools/files/DesignFiles.h"
#include "tools/maker/LibraryFiles.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <thread>

using namespace vorpex;

namespace
{

// Also the divisor of the averages below, so games and figures stay in step.
constexpr int NUM_GAMES = 20;

struct Shot {
    int numCleared = 0;
    std::vector<RowCol> specialsSetOff;
};

// Fires one basic bubble, changes the board and compares the number of bubbles before and after.
Shot Shoot(BubbleBoard& board, int color, float angle)
{
    const int numBubbles = board.GetNumBubbles();
    const auto bullet = std::make_shared<BulletBubbleBasic>(color);
    const BoardActionList& actions =
        board.ExecuteBoardAction(std::make_shared<BoardActionBubbleLaunch>(bullet, angle), MoveMode::Fire);
    // A shot that only sticks adds a bubble: from 50 to 51 counts as 0, not as -1. From 50 to 46
    // counts as 4.
    Shot shot{.numCleared = std::max(0, numBubbles - board.GetNumBubbles())};
    for (const auto& trigger : actions.GetAllOfType<BoardActionBubbleTrigger>())
        if (trigger->bubbleTriggered->IsSpecialBubble())
            shot.specialsSetOff.push_back(trigger->bubbleTriggered->position);
    return shot;
}

// For one special bubble, identified by its cell in the level, summed over the games.
struct SpecialUse {
    int numGames = 0; // in which it was set off
    int numCleared = 0;
};

struct Moments {
    int numShots = 0;
    int numLargeShots = 0; // that clear a fifth of the level or more
    int mostCleared = 0;   // by one shot; the games' sum
    int lastCleared = 0;   // by the last shot; the games' sum
    std::map<RowCol, SpecialUse> specials;
};

// Takes the largest and last clears from the played games, then replays each game's record to
// learn what single shots did and which special bubbles they set off.
Moments WatchGames(const BubbleBoard& level, const ScoringValues& scoring, int seed)
{
    Moments moments;
    for (const PlayedGame& game : CAREFUL_PLAYER.PlayGames(level, scoring, NUM_GAMES, seed)) {
        moments.mostCleared += game.mostCleared;
        moments.lastCleared += game.lastCleared;
        // The replay must begin with the game's own luck, or random choices on the board could
        // differ from those that the recorded moves met.
        EngineHost::Current().random.Seed(game.record.luck);
        // A copy for each game, since shots change the board and the level must stay as it was for
        // the next game and for the counts.
        BubbleBoard board = level.Clone();
        for (const GameRecord::Move& move : game.record.moves) {
            const Shot shot = Shoot(board, move.color, move.angle);
            ++moments.numShots;
            // Multiplying avoids the rounding of a division. Of 52 bubbles, 11 make a large shot
            // (55 against 52), but 10 don't (50).
            moments.numLargeShots += 5 * shot.numCleared >= level.GetNumBubbles();
            for (const RowCol cell : shot.specialsSetOff) {
                ++moments.specials[cell].numGames;
                // The whole shot is credited to each special bubble it set off, so two in one shot
                // both get the full number.
                moments.specials[cell].numCleared += shot.numCleared;
            }
        }
    }
    return moments;
}

std::string DescribeGames(const BubbleBoard& level, const Moments& moments)
{
    const auto perGame = [](int sum) { return static_cast<double>(sum) / NUM_GAMES; };
    // The sum covers all games, so it is divided by the bubbles of all games: 300 cleared in 20
    // games of 50 bubbles are 30 %. The level must have at least one bubble.
    const auto percentPerGame = [&](int sum) { return 100 * sum / (NUM_GAMES * level.GetNumBubbles()); };
    int numVisible = 0;
    level.ForEachVisibleBubble([&](const BubblePtr&) { ++numVisible; });
    return Format(
        "{0} bubbles, {1} % in view; {2:F1} shots, {3:F1} of them large, the largest {4} %, the last {5} %\n",
        level.GetNumBubbles(), 100 * numVisible / level.GetNumBubbles(), perGame(moments.numShots),
        perGame(moments.numLargeShots), percentPerGame(moments.mostCleared),
        percentPerGame(moments.lastCleared));
}

std::string DescribeSpecials(const BubbleBoard& level, Moments& moments)
{
    std::string text;
    for (const BubblePtr& bubble : level.GetAllBubbles()) {
        if (!bubble->IsSpecialBubble())
            continue;
        // A special bubble that was never set off has no entry yet; the lookup adds one with
        // zeros, which is why moments isn't const.
        const SpecialUse use = moments.specials[bubble->position];
        // The average is over the times it was set off, not over all games: 25 cleared in 4 times
        // gives 6. The lower limit of 1 avoids dividing by zero.
        text += Format("    {0} in row {1}, column {2}: set off in {3} % of the games, which clears {4}\n",
                       Bubble::GetSaveKeyForBubble(*bubble), bubble->position.row, bubble->position.col,
                       100 * use.numGames / NUM_GAMES, use.numCleared / std::max(1, use.numGames));
    }
    return text;
}

// Tries each colour of the untouched level at 141 angles, one degree apart from -160 to -20, and
// counts those that clear something.
std::string DescribeTargets(const BubbleBoard& level)
{
    std::string text = "    at the start";
    BubbleBoard trial;
    for (const int color : level.GetAllUniqueColorsOnBoard(false)) {
        int numAngles = 0;
        int mostCleared = 0;
        for (float angle = -160; angle <= -20; ++angle) {
            // Each trial shot starts from the full level again, so that earlier ones don't affect
            // it.
            level.CloneInto(trial);
            const int numCleared = Shoot(trial, color, angle).numCleared;
            numAngles += numCleared > 0;
            mostCleared = std::max(mostCleared, numCleared);
        }
        // The colour is an index into the eight letters and must be from 0 to 7.
        text += Format("; {0}: {1} angles, clears up to {2}", "RBGYNPTU"[color], numAngles, mostCleared);
    }
    return text + "\n";
}

// Returns a failure as text, too, so that it appears in the level's place in the output. The
// level's number is the seed, so another run plays the same games.
std::string Describe(int number, const ScoringValues& scoring)
{
    std::string problem;
    const auto file = DesignFiles::LoadLevel(LibraryFiles::LevelPath(number), problem);
    if (!file)
        return problem + "\n";
    Moments moments = WatchGames(file->board, scoring, number);
    return Format("{0}: ", number) + DescribeGames(file->board, moments) +
           DescribeSpecials(file->board, moments) + DescribeTargets(file->board);
}

} // namespace

int main(int numArguments, char** arguments)
{
    const int first = numArguments > 1 ? std::atoi(arguments[1]) : 1;
    // Without arguments the levels are 1 to 600; with only a first one, just that level.
    const int last = numArguments > 2 ? std::atoi(arguments[2]) : numArguments > 1 ? first : 600;
    std::string problem;
    const auto scoring = DesignFiles::LoadScoringValues(problem);
    if (!scoring) {
        std::fprintf(stderr, "%s\n", problem.c_str());
        return EXIT_FAILURE;
    }
    // One place for each level, made before the threads start: they write to different elements
    // and need no lock. Levels 5 to 9 give five places, a last level before the first gives none.
    std::vector<std::string> texts(std::max(0, last - first + 1));
    std::atomic<std::size_t> next = 0;
    std::vector<std::jthread> workers;
    // hardware_concurrency may return 0 if the number is unknown; one worker is started even then.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        workers.emplace_back([&] {
            // The atomic counter gives each place to one worker, and a worker that finishes early
            // takes the next.
            for (std::size_t place = next++; place < texts.size(); place = next++)
                texts[place] = Describe(first + static_cast<int>(place), *scoring);
        });
    workers.clear(); // joins them
    // Printed only after all workers have ended, so the texts are complete and in the order of the
    // levels.
    for (const std::string& text : texts)
        std::fputs(text.c_str(), stdout);
}
