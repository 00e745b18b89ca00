// Plays every level with players of different skill, to judge its number of shots:
//     LevelDifficulty [games for each level] [first level] [last level]
//
// The careful player tries sixty angles and swaps shots, the casual one looks at eight angles and takes what
// comes. Nobody uses power-ups. "Needed" is how many shots they take without a limit; the casual player's
// figure is what assets/levels/average-shots.txt holds.
#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "support/Folders.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <thread>

using namespace vorpex;

namespace
{

struct Player {
    const char* name;
    int numAngles;
    // Holds two colours and fires the better one, instead of taking the single one that comes.
    bool swaps;
};

constexpr Player players[] = {{"careful", 60, true}, {"casual", 8, false}};
// Ends games that would go on forever. A game cut off here enters the average as 80 shots, so a
// high "needed" may understate the truth.
constexpr int maxShots = 80;

struct Shot {
    int color = -1;
    float angle = -90;
    // Below the 0 that ScoreOf gives at worst, so the first attempt always replaces these defaults
    // and colour -1 is never fired.
    float score = -1;
};

/// Clearing counts most, then landing beside a bubble of the shot's colour.
float ScoreOf(const BubbleBoard& after, const BoardActionList& actions, int color)
{
    const int pops = actions.GetNumOfType<BoardActionBubblePop>();
    const int drops = actions.GetNumOfType<BoardActionBubbleDrop>();
    // Two pops and a drop give 100 + 20 + 10.1 = 130.1, three pops 130: with equally many bubbles
    // cleared, dropping wins. The 100 keeps any clearing shot above the 5 and 1 given below.
    if (pops + drops > 0)
        return 100.0f + 10.0f * pops + 10.1f * drops;
    const auto landing = actions.FindFirstOfType<BoardActionBubbleLand>();
    if (!landing)
        return 0;
    const auto neighbors = after.bubbleGrid.GetNeighborsOf(landing->position, 1);
    const auto matches = [&](const BubblePtr& bubble) { return bubble->MatchesWithColors({color}); };
    return std::ranges::any_of(neighbors, matches) ? 5.0f : 1.0f;
}

struct Game {
    int shots = 0;  // that cleared the board, or maxShots
    int points = 0; // without those for saved shots
};

int PointsOf(const BoardActionList& actions)
{
    return 10 * actions.GetNumOfType<BoardActionBubblePop>() +
           50 * actions.GetNumOfType<BoardActionBubbleDrop>();
}

// Plays one game on a copy of the level. For each shot it tries random angles with every colour in
// hand on a scratch board, then fires the best on the real one.
Game PlayGame(const BubbleBoard& level, const Player& player)
{
    Random& random = EngineHost::Current().random;
    BubbleBoard board = level.Clone();
    // Reused for every attempt; CloneInto brings it back to the current board.
    BubbleBoard attempt;
    std::vector<int> colors;
    Game game;
    // Bubbles without a colour needn't go. The count rises after each shot, so a board cleared by
    // the third shot gives 3.
    for (; game.shots < maxShots && board.GetNumBubblesWithColor() > 0; ++game.shots) {
        const std::vector<int> onBoard = board.GetAllUniqueColorsOnBoard(false);
        // A colour that has vanished from the board is thrown away and replaced below, so no shot
        // is wasted on it.
        std::erase_if(colors, [&](int color) { return std::ranges::find(onBoard, color) == onBoard.end(); });
        while (colors.size() < (player.swaps ? 2u : 1u))
            colors.push_back(board.GetNextBulletColor());
        Shot best;
        for (const int color : colors) {
            // The careful player makes 2 times 60 attempts for a shot, the casual one 8.
            for (int i = 0; i < player.numAngles; ++i) {
                const float angle = random.Range(-165.0f, -15.0f);
                board.CloneInto(attempt);
                const BoardActionList& actions =
                    attempt.ExecuteBoardAction(std::make_shared<BoardActionBubbleLaunch>(
                                                   std::make_shared<BulletBubbleBasic>(color), angle),
                                               MoveMode::Fire);
                // Of equal scores the earliest attempt stays.
                if (const float score = ScoreOf(attempt, actions, color); score > best.score)
                    best = {color, angle, score};
            }
        }
        game.points += PointsOf(
            board.ExecuteBoardAction(std::make_shared<BoardActionBubbleLaunch>(
                                         std::make_shared<BulletBubbleBasic>(best.color), best.angle),
                                     MoveMode::Fire));
        // Takes out one entry only: both colours in hand may be the same, and the other stays for
        // the next shot.
        colors.erase(std::ranges::find(colors, best.color));
    }
    return game;
}

// Gives one line for the level, or an empty text when its file can't be read or loaded.
std::string Report(int levelNumber, int numGames)
{
    char name[32];
    std::snprintf(name, sizeof name, "level-%03d.json", levelNumber);
    BubbleBoard level;
    const auto text = ReadFile(SourceFolder() / "assets/levels" / name);
    if (!text || !LoadDataFromJson(level, *text))
        return {};
    char line[200];
    int length = std::snprintf(line, sizeof line, "%3d %3d bubbles %2d shots", levelNumber,
                               level.GetNumBubbles(), level.totalBulletsAllowed);
    for (const Player& player : players) {
        // Seeded again for each player, so that the draws of the first don't shift those of the
        // second.
        EngineHost::Current().random.Seed(levelNumber);
        int wins = 0;
        int shots = 0;
        int points = 0;
        for (int i = 0; i < numGames; ++i) {
            const Game game = PlayGame(level, player);
            // Games go on past the allowed shots, so the same game tells both whether it was won
            // and how many shots were needed.
            wins += game.shots <= level.totalBulletsAllowed;
            shots += game.shots;
            points += game.points;
        }
        // Each player's part is appended where the last one ended. Percentages are cut, not
        // rounded: 2 wins in 3 games show as 66.
        length +=
            std::snprintf(line + length, sizeof line - length, " | %s wins %3d %%, needed %4.1f, %4d points",
                          player.name, 100 * wins / numGames, double(shots) / numGames, points / numGames);
    }
    return line;
}

} // namespace

int main(int argc, char** argv)
{
    // At least one game, also for an argument that isn't a number, because Report divides by this.
    const int numGames = argc > 1 ? std::max(1, std::atoi(argv[1])) : 30;
    const int first = argc > 2 ? std::atoi(argv[2]) : 1;
    const int last = argc > 3 ? std::atoi(argv[3]) : 30;
    // One slot for each level, sized before the threads start. Each thread writes only to the
    // slots of levels it took, so no lock is needed.
    std::vector<std::string> reports(last - first + 1);
    std::atomic<int> next = first;
    std::vector<std::thread> threads;
    // Half the processors plus one: 8 give 5 threads, and one still runs where the number is
    // unknown and reported as 0.
    for (unsigned i = 0; i < std::thread::hardware_concurrency() / 2 + 1; ++i)
        threads.emplace_back([&] {
            // The atomic counter hands out each level once, so a thread that finishes early just
            // takes the next.
            for (int level = next++; level <= last; level = next++)
                reports[level - first] = Report(level, numGames);
        });
    // The threads use locals of main by reference, and the reports are complete only once all have
    // ended. Printing afterwards keeps the order of the levels, whichever finished first.
    for (std::thread& thread : threads)
        thread.join();
    for (const std::string& report : reports)
        std::puts(report.c_str());
}
