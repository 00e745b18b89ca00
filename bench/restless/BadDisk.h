// A disk that doesn't always give out the player's files.
#pragma once

#include <atomic>

namespace vorpex
{

/// So many more times a save or the preferences can't be opened for reading, as on a disk or network that
/// fails.
extern std::atomic<int> refusalsOfDisk;

} // namespace vorpex
