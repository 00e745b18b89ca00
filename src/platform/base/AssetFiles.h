// Where the program's data files are.
#pragma once

#include "platform/base/Files.h"

#include <string_view>
#include <vector>

namespace vorpex
{

/// Folders that hold assets, searched in this order. At first the build's output (rendered pictures and
/// sounds) and the source tree's assets/.
const std::vector<Path>& AssetFolders();
void SetAssetFolders(std::vector<Path> folders);
/// The source tree's assets/, whatever the folders above are.
Path SourceAssetsFolder();

/// "art/pictures.json" → the first folder's file of that path; nothing when no folder has it.
std::optional<Path> FindAssetFile(std::string_view pathInAssets);

} // namespace vorpex
