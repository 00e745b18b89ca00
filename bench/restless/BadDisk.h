// A disk that doesn't always give out the player's files, and damages them.
#pragma once

#include "Chance.h"

#include <atomic>
#include <string>

namespace vorpex
{

/// So many more times a save or the preferences can't be opened for reading, as on a disk or network that
/// fails.
extern std::atomic<int> refusalsOfDisk;

/// Damages one of the player's files, or keeps it back for a while. Answers what has happened. Both saves
/// must hold the same, so that nothing may be lost.
std::string DamageOneFile(Chance& chance);
/// Whether the error names one of the player's files.
bool TellsOfPlayersFile(std::string_view error);

} // namespace vorpex
