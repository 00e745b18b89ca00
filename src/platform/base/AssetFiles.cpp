#include "platform/base/AssetFiles.h"

namespace vorpex
{

// Written by cmake/Pictures.cmake.
extern const char* const builtAssetsFolder;
extern const char* const sourceAssetsFolder;

static std::vector<Path>& Folders()
{
    static std::vector<Path> folders{builtAssetsFolder, sourceAssetsFolder};
    return folders;
}

const std::vector<Path>& AssetFolders()
{
    return Folders();
}

void SetAssetFolders(std::vector<Path> folders)
{
    Folders() = std::move(folders);
}

Path SourceAssetsFolder()
{
    return sourceAssetsFolder;
}

std::optional<Path> FindAssetFile(std::string_view pathInAssets)
{
    std::error_code ignored;
    for (const Path& folder : Folders())
        if (Path file = folder / pathInAssets; std::filesystem::is_regular_file(file, ignored))
            return file;
    return std::nullopt;
}

} // namespace vorpex
