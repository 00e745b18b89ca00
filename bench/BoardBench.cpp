// The speed of the board's rules on the levels of the game.
#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "support/Folders.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <iostream>

using namespace vorpex;

namespace
{

// The files are read on the first call only; later calls return the same texts, so going round the
// levels again costs no more disk reads.
const std::vector<std::string>& LevelTexts()
{
    static const std::vector<std::string> texts = [] {
        std::vector<std::string> found;
        for (int number = 1; number <= 30; ++number) {
            // Pads the number to three digits: 7 gives "level-007" and 12 gives "level-012". This
            // holds because the loop stays below 100.
            const std::string name =
                "level-" + std::string(number < 10 ? "00" : "0") + std::to_string(number);
            const auto text = ReadFile(SourceFolder() / "assets/levels" / (name + ".json"));
            if (!text) {
                // Ends the program, since a set with a gap would give times that can't be compared
                // with those of other runs.
                std::cerr << "missing " << name << '\n';
                std::exit(1);
            }
            found.push_back(*text);
        }
        return found;
    }();
    return texts;
}

std::vector<BubbleBoard> LoadLevels()
{
    std::vector<BubbleBoard> levels;
    for (const std::string& text : LevelTexts())
        LoadDataFromJson(levels.emplace_back(), text);
    return levels;
}

/// Eleven full rows in groups of colours.
BubbleBoard FullBoard()
{
    BubbleBoard board(11, 6);
    // IsValid ends each row, so the loop needn't know how wide it is. The colour makes groups two
    // rows high and three cells wide: row 4, column 7 gives (2 + 2) % 4 = 0.
    for (int row = 0; row < 11; ++row)
        for (RowCol cell(row, 0); board.IsValid(cell); ++cell.col)
            board.SetBubble(std::make_shared<BubbleBasic>(cell, (row / 2 + cell.col / 3) % 4));
    return board;
}

BoardActionPtr RandomLaunch(Random& random)
{
    return std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(random.Range(0, 4)),
                                                     random.Range(-165.0f, -15.0f));
}

// Each shot goes into a fresh clone, so the boards passed in stay as they are and no shot meets
// what an earlier one left. The clone is part of the measured time.
void ShootAt(benchmark::State& state, const std::vector<BubbleBoard>& boards)
{
    Random& random = EngineHost::Current().random;
    random.Seed(1);
    BubbleBoard scratch;
    std::size_t next = 0;
    for (auto _ : state) {
        boards[next].CloneInto(scratch);
        // Wraps round: after the thirtieth level comes the first, and with a single board the
        // index stays 0.
        next = (next + 1) % boards.size();
        benchmark::DoNotOptimize(scratch.ExecuteBoardAction(RandomLaunch(random), MoveMode::Fire));
    }
    state.SetItemsProcessed(state.iterations());
}

/// A clone and a resolved shot.
void ResolveShotOnLevels(benchmark::State& state)
{
    ShootAt(state, LoadLevels());
}

void ResolveShotOnFullBoard(benchmark::State& state)
{
    std::vector<BubbleBoard> boards;
    boards.push_back(FullBoard());
    ShootAt(state, boards);
}

void CloneFullBoard(benchmark::State& state)
{
    // The target outlives the loop, so from the second round on the clone goes into a board that
    // was filled before.
    const BubbleBoard board = FullBoard();
    BubbleBoard scratch;
    for (auto _ : state)
        board.CloneInto(scratch);
}

void TraceAim(benchmark::State& state)
{
    std::vector<BubbleBoard> levels = LoadLevels();
    Random random(1);
    std::size_t next = 0;
    for (auto _ : state) {
        // Aims on the loaded boards themselves, so unlike in ShootAt no clone is in the measured
        // time.
        benchmark::DoNotOptimize(levels[next].ExecuteBoardAction(RandomLaunch(random), MoveMode::Aim));
        next = (next + 1) % levels.size();
    }
}

void LoadLevelText(benchmark::State& state)
{
    std::size_t next = 0;
    for (auto _ : state) {
        BubbleBoard level;
        benchmark::DoNotOptimize(LoadDataFromJson(level, LevelTexts()[next]));
        next = (next + 1) % LevelTexts().size();
    }
}

BENCHMARK(ResolveShotOnLevels);
BENCHMARK(ResolveShotOnFullBoard);
// Each of the eight threads runs the whole function and so builds its own boards. Wall-clock time
// shows whether they hold each other up.
BENCHMARK(ResolveShotOnFullBoard)->Threads(8)->UseRealTime();
BENCHMARK(CloneFullBoard);
BENCHMARK(TraceAim);
BENCHMARK(LoadLevelText);

} // namespace

BENCHMARK_MAIN();
