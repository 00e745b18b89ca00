/*
 * Replaces the list of asset folders by a temporary one, with the earlier folders behind it if
 * they stay visible.
 */
#include "support/AssetFolder.h"

namespace vorpex
{

AssetFolder::AssetFolder(Others others) : previous(AssetFolders())
{
    std::vector<Path> folders{folder};
    if (others == Others::Visible)
        folders.insert(folders.end(), previous.begin(), previous.end());
    SetAssetFolders(folders);
}

AssetFolder::~AssetFolder()
{
    // Puts back the list found at the start, so nested objects must end in reverse order.
    SetAssetFolders(previous);
    AssetLibrary::Shared().DropUnused();
}

void AssetFolder::Write(const Path& pathInAssets, std::string_view text)
{
    std::filesystem::create_directories((folder / pathInAssets).parent_path());
    const FileResult result = WriteFileAtomically(folder / pathInAssets, text);
    if (!result)
        throw std::runtime_error(result.message);
}

} // namespace vorpex
