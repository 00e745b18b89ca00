// Fills the orders of a plan. A generated level is the best of its order's first few attempts that pass all
// tests and look like no earlier level, so the outcome is the same on any number of threads.
#pragma once

#include "tools/maker/Balancing.h"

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
    std::vector<LevelOrder> orders;
    /// By number: the boards of the orders without a job, and of all levels that aren't ordered.
    std::map<int, BubbleBoard> standingLevels;
    /// Segments that one recognises. None comes twice within a few levels.
    std::set<std::string> motifs;
    ScoringValues scoring;
    int numThreads = 1;
    /// Called by one thread at a time.
    std::function<void(int numDone)> onProgress;
};

/// One level for each order.
std::vector<MadeLevel> MakeLevels(const LibraryWork& work);

} // namespace vorpex
