/*
 * Finds data files by trying a list of folders in order. The list is made at first use from the
 * place of the running program's file, and the setters change that one shared list.
 */
#include "platform/base/AssetFiles.h"

namespace vorpex
{

Path ProgramFolder()
{
    std::error_code ignored; // without /proc the path is empty, which means the working directory
    return std::filesystem::read_symlink("/proc/self/exe", ignored).parent_path();
}

static std::vector<Path> FoldersBesideProgram()
{
    std::vector<Path> folders{ProgramFolder() / "assets"};
    std::error_code error;
    // Fails where the link does not exist, and the folder is then left out.
    if (Path source = std::filesystem::canonical(ProgramFolder() / "source-assets", error); !error)
        folders.push_back(std::move(source));
    return folders;
}

static std::vector<Path>& Folders()
{
    static std::vector<Path> folders = FoldersBesideProgram();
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

void AddAssetFolder(Path folder)
{
    Folders().push_back(std::move(folder));
}

Path SourceAssetsFolder()
{
    // Built anew, so SetAssetFolders has no effect here; without the link this is `assets`.
    return FoldersBesideProgram().back();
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
