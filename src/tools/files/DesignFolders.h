// Where the level design tools keep their files. Any thread may ask.
#pragma once

#include "platform/base/Files.h"

#include <vector>

namespace vorpex
{

enum class DesignFolder {
    Levels,               // levels: those of the game
    GameCollections,      // data/levels: the collections that the game deals from
    Collections,          // design/collections: generated levels on their way through the picker
    Segments,             // design/segments: boards and phase lists that other phase lists use
    PlacementDefinitions, // design/placements
    LogicTests,           // design/logic-tests
};

namespace DesignFolders
{

/// The folder that holds all others: the checkout's assets, unless another is set.
Path Root();
/// An empty path goes back to the checkout's assets.
void SetRoot(Path root);
Path PathOf(DesignFolder folder);

/// The file for a name that someone typed or a phase key holds; ".json" is added where it is missing.
/// Nothing, and a problem, for a name that is empty, hidden, leads into another folder or would break a phase
/// key.
std::optional<Path> FileFor(DesignFolder folder, std::string_view name, std::string& problem);
/// The JSON files of a folder without their ending, sorted. A missing folder has none.
std::vector<std::string> NamesIn(DesignFolder folder);

// How a file is remembered beyond the run of the program: relative to the root, so that a project that was
// renamed or copied never reaches into another one.

std::string ToStoredName(const Path& file);
/// Older versions stored whole paths; one that leads out of the root gives an empty path.
Path FromStoredName(std::string_view name);

/// Makes the file's folder. But a root that was there when it was set is never made again: the project was
/// renamed or its drive has dropped out, so that nobody would find the file. False, and a problem, until it
/// is back.
bool MakeFolderOf(const Path& file, std::string& problem);
/// This file, or the first of NAME-2, NAME-3 … that doesn't exist yet.
Path FirstFree(const Path& file);
/// Also makes an empty file there, so that no other program gets the same name.
Path TakeFirstFree(const Path& file);

} // namespace DesignFolders

} // namespace vorpex
