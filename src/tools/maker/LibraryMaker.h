// Gives drawn levels their first shots, the number of shots and the scores for stars.
#pragma once

#include "engine/level/BubbleBoard.h"
#include "tools/maker/Balancing.h"

#include <functional>

namespace vorpex
{

struct MadeLevel {
    LevelOrder order;
    BubbleBoard board;
    Balance balance;
    /// Empty when the order was met.
    std::string problem;
};

struct LibraryWork {
    std::vector<MadeLevel> levels; // with their boards as they were drawn
    ScoringValues scoring;
    int numThreads = 1;
    /// Called by one thread at a time.
    std::function<void(int numDone)> onProgress;
};

/// The outcome is the same on any number of threads.
std::vector<MadeLevel> MakeLevels(LibraryWork work);

} // namespace vorpex
