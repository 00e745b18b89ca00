// The library on the disk: level files, the tables with a line for each level, and the game's lists.
#pragma once

#include "platform/base/Files.h"
#include "tools/maker/LibraryMaker.h"

namespace vorpex::LibraryFiles
{

Path LevelPath(int number);
/// One line for each level: a GameRecord.
Path SolutionsPath();

/// Writes the shots and stars of the levels that met their orders, and their lines in the tables.
bool SaveLevels(const std::vector<MadeLevel>& levels, int numLevelsInLibrary, std::string& problem);
/// Writes the collections and Library.json, with the challenge and unlock levels that the level files give.
bool SaveLists(int numLevels, std::string& problem);

} // namespace vorpex::LibraryFiles
