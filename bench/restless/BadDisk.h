// A disk that doesn't always give out or take the player's files, and damages them.
#pragma once

#include "Chance.h"

#include <atomic>
#include <string>

namespace vorpex
{

/// How many more times opening a save or the preferences for reading fails, as on a bad disk or network.
extern std::atomic<int> refusalsOfDisk;

/// Damages one of the player's files, or makes it unreadable for a while, and returns a description. Both
/// save files must have the same content before, so that the game has no excuse for losing anything.
std::string DamageOneFile(Chance& chance);
/// Damages a file likewise, or takes no more writes, or takes the whole data folder away. Until MendDisk,
/// what the game saves is lost.
std::string DisturbDisk(Chance& chance);
void MendDisk();
/// Whether the error names one of the player's files.
bool TellsOfPlayersFile(std::string_view error);

} // namespace vorpex
