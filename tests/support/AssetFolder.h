// Assets written by a test, in place of the game's.
#pragma once

#include "platform/base/AssetFiles.h"
#include "platform/scene/Asset.h"
#include "support/TemporaryFolder.h"

#include <string_view>

namespace vorpex
{

class AssetFolder
{
public:
    enum class Others { Hidden, Visible };
    explicit AssetFolder(Others others = Others::Hidden) : previous(AssetFolders())
    {
        std::vector<Path> folders{folder};
        if (others == Others::Visible)
            folders.insert(folders.end(), previous.begin(), previous.end());
        SetAssetFolders(folders);
    }
    ~AssetFolder()
    {
        SetAssetFolders(previous);
        AssetLibrary::Shared().DropUnused();
    }

    /// `Write("templates/Shop.json", "{ … }")`
    void Write(const Path& pathInAssets, std::string_view text)
    {
        std::filesystem::create_directories((folder / pathInAssets).parent_path());
        const FileResult result = WriteFileAtomically(folder / pathInAssets, text);
        if (!result)
            throw std::runtime_error(result.message);
    }

private:
    TemporaryFolder folder;
    std::vector<Path> previous;
};

} // namespace vorpex
