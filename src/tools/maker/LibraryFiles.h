// The library on the disk: level files, the tables with a line for each level, and the game's lists.
#pragma once

#include "platform/base/Files.h"
#include "tools/maker/LibraryMaker.h"

namespace vorpex::LibraryFiles
{

Path LevelPath(int number);
/// Whether levelmaker makes the level in this file, so that its next run replaces what a designer saves
/// there.
bool IsGenerated(const Path& file);
/// One line for each level: a GameRecord.
Path SolutionsPath();

/// Writes the levels that met their orders, and their lines in the tables. Of a level made by hand only the
/// numbers of shots and stars change.
bool SaveLevels(const std::vector<MadeLevel>& levels, int numLevelsInLibrary, std::string& problem);
/// Writes the collections and Library.json, with the challenge and unlock levels that the level files give.
bool SaveLists(int numLevels, std::string& problem);

} // namespace vorpex::LibraryFiles
