// Where the program's data files are.
#pragma once

#include "platform/base/Files.h"

#include <string_view>
#include <vector>

namespace vorpex
{

/// The folder of the running program's file, wherever it was started from.
Path ProgramFolder();

/// Folders that hold assets, searched in this order. At first `assets` beside the program and, in a build
/// folder, the checkout's assets, to which the link `source-assets` leads.
const std::vector<Path>& AssetFolders();
void SetAssetFolders(std::vector<Path> folders);
/// Searched last. For a game's own folder, see vorpex_game in cmake/Sources.cmake.
void AddAssetFolder(Path folder);
/// Where designers' files are edited, whatever the folders above are: the checkout's assets, or those of an
/// installed copy.
Path SourceAssetsFolder();

/// "texts/en.json" → the first folder's file of that path; nothing when no folder has it.
std::optional<Path> FindAssetFile(std::string_view pathInAssets);

} // namespace vorpex
