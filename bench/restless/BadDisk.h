// A disk that doesn't always give out or take the player's files, and damages them.
#pragma once

#include "Chance.h"

#include <atomic>
#include <string>

namespace vorpex
{

/// So many more times a save or the preferences can't be opened for reading, as on a disk or network that
/// fails.
extern std::atomic<int> refusalsOfDisk;

/// Damages one of the player's files, or makes it unreadable for a while, and returns a description. Both
/// save files must have the same content before, so that the game has no excuse for losing anything.
std::string DamageOneFile(Chance& chance);
/// The same, or takes no more writes, or takes the whole data folder away. Until MendDisk, what the game
/// saves is lost.
std::string DisturbDisk(Chance& chance);
void MendDisk();
/// Whether the error names one of the player's files.
bool TellsOfPlayersFile(std::string_view error);

} // namespace vorpex
