// One sitting that never ends: level after level through all screens, played by touches.
//     TwoThousandLevels [levels]
//
// Prints memory and frame times for every fifty levels. Fails when the last fifty need much more memory or
// time, in their median or their slowest frames, than the second fifty, by which time all features have
// appeared. Build it optimised.
#include "FrameClock.h"
#include "game/economy/BubbleInventoryManager.h"
#include "platform/base/Log.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"
#include "play/RunningGame.h"
#include "support/OpenedAddresses.h"
#include "support/TemporaryDataFolder.h"

#include <malloc.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>

using namespace vorpex;

namespace
{

constexpr int LEVELS_IN_ROW = 50;

struct Figures {
    double heapMegabytes = 0;
    double residentMegabytes = 0;
    std::size_t objects = 0;
    double medianMilliseconds = 0;
    double slowMilliseconds = 0; // one frame in a thousand takes longer
    double worstMilliseconds = 0;
};

/// Answers the time of each frame, without the player's thinking and without drawing.
std::vector<float> PlayUpTo(RunningGame& game, SelfPlayer& player, int levels)
{
    constexpr std::size_t MOST_FRAMES = LEVELS_IN_ROW * 30'000;
    constexpr int COINS_TO_CONTINUE = 1000;
    std::vector<float> milliseconds;
    while (player.LevelsWon() < levels) {
        if (milliseconds.size() > MOST_FRAMES)
            throw std::runtime_error("Stuck in " + RunningGame::session().GetLevelName());
        if (!BubbleInventoryManager::instance->CanSpendCoins(COINS_TO_CONTINUE))
            BubbleInventoryManager::instance->AddCoins(COINS_TO_CONTINUE);
        player.Act();
        const FrameClock clock;
        game.Frame();
        milliseconds.push_back(static_cast<float>(clock.Milliseconds()));
        if (milliseconds.size() % 30 == 0)
            Camera::RenderAll(); // loads the pictures and letters that a player would see
    }
    return milliseconds;
}

Figures Measure(std::vector<float> milliseconds)
{
    std::ranges::sort(milliseconds);
    Figures figures{.medianMilliseconds = milliseconds[milliseconds.size() / 2],
                    .slowMilliseconds = milliseconds[milliseconds.size() * 999 / 1000],
                    .worstMilliseconds = milliseconds.back()};
    milliseconds = std::vector<float>(); // not the game's memory

    const struct mallinfo2 heap = mallinfo2();
    figures.heapMegabytes = static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
    long pages = 0;
    std::ifstream("/proc/self/statm") >> pages >> pages; // the second number
    figures.residentMegabytes = static_cast<double>(pages * sysconf(_SC_PAGESIZE)) / 1e6;
    for (const SceneObject* root : World::Current().Roots())
        figures.objects += root->GetComponentsInChildren<Transform>(SceneObject::Inactive::Include).size();
    return figures;
}

} // namespace

int main(int numArguments, char** arguments)
{
    const int levels = numArguments > 1 ? std::atoi(arguments[1]) : 2000;
    const TemporaryDataFolder saves;
    const OpenedAddresses addresses;
    Clock::Set(DateTime(2025, 3, 1, 12));
    RunningGame game(saves);
    SelfPlayer player;

    std::vector<Figures> rows;
    std::puts("level  heap MB  resident MB  objects  median ms  99.9 % ms  worst ms");
    for (int level = LEVELS_IN_ROW; level <= std::max(levels, 2 * LEVELS_IN_ROW); level += LEVELS_IN_ROW) {
        const Figures& row = rows.emplace_back(Measure(PlayUpTo(game, player, level)));
        std::printf("%5d %8.1f %12.1f %8zu %10.3f %10.2f %9.2f\n", level, row.heapMegabytes,
                    row.residentMegabytes, row.objects, row.medianMilliseconds, row.slowMilliseconds,
                    row.worstMilliseconds);
        std::fflush(stdout);
    }
    const struct {
        const char* what;
        double Figures::* figure;
        double mostGrowth;
    } limits[] = {
        {"heap", &Figures::heapMegabytes, 1.1},
        {"median frame", &Figures::medianMilliseconds, 1.5},
        {"slowest frames (99.9 %)", &Figures::slowMilliseconds, 1.5},
    };
    bool doAllHold = true;
    for (const auto& [what, figure, mostGrowth] : limits) {
        const double growth = rows.back().*figure / rows[1].*figure;
        std::printf("%s: %s at %.2f times that of level 100, of %.1f allowed\n",
                    growth <= mostGrowth ? "HOLDS" : "MISSED", what, growth, mostGrowth);
        doAllHold &= growth <= mostGrowth;
    }
    return doAllHold && LoggedErrorCount() == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
}
