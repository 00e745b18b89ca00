#include "tools/files/DesignFolders.h"

#include "platform/base/AssetFiles.h"
#include "platform/base/Format.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <mutex>

namespace vorpex::DesignFolders
{
namespace
{

constexpr std::string_view FILE_ENDING = ".json";

std::mutex rootMutex;
struct {
    Path path;
    Path mountPoint; // of its drive
    bool isMade = false;
} chosenRoot;

const char* PathBelowRoot(DesignFolder folder)
{
    switch (folder) {
    case DesignFolder::Levels:
        return "levels";
    case DesignFolder::GameCollections:
        return "data/levels";
    case DesignFolder::Collections:
        return "design/collections";
    case DesignFolder::Segments:
        return "design/segments";
    case DesignFolder::PlacementDefinitions:
        return "design/placements";
    case DesignFolder::LogicTests:
        return "design/logic-tests";
    }
    return "";
}

/// # and @ are the punctuation of a random pick's key, in which segments and placements stand by name.
bool IsPlainName(std::string_view name)
{
    const auto isControl = [](unsigned char letter) { return letter < ' '; };
    return !name.empty() && !name.starts_with('.') && name.find_first_of("/\\#@") == name.npos &&
           std::ranges::none_of(name, isControl);
}

} // namespace

Path Root()
{
    const std::lock_guard lock(rootMutex);
    return chosenRoot.path.empty() ? SourceAssetsFolder() : chosenRoot.path;
}

void SetRoot(Path root)
{
    if (root.empty())
        root = SourceAssetsFolder();
    const std::lock_guard lock(rootMutex);
    if (root == chosenRoot.path) // each tool sets it, also while it is gone
        return;
    std::error_code unreadable;
    chosenRoot = {root, MountPointOf(root), std::filesystem::exists(root, unreadable)};
}

Path PathOf(DesignFolder folder)
{
    return Root() / PathBelowRoot(folder);
}

std::optional<Path> FileFor(DesignFolder folder, std::string_view name, std::string& problem)
{
    constexpr std::size_t LONGEST_NAME = 239; // bytes; leaves room for the endings of an unfinished write
    if (!IsPlainName(name) || name.size() > LONGEST_NAME) {
        problem = "Must enter a valid filename";
        if (!name.empty()) // the reason first, since a line ends before a long name does
            problem +=
                ": a shorter one, or without / \\ # @ and a dot in front, than \"" + std::string(name) + '"';
        return std::nullopt;
    }
    std::string file(name);
    if (!file.ends_with(FILE_ENDING))
        file += FILE_ENDING;
    return PathOf(folder) / file;
}

std::vector<std::string> NamesIn(DesignFolder folder)
{
    std::vector<std::string> names;
    std::error_code ignored;
    for (const auto& entry : std::filesystem::directory_iterator(PathOf(folder), ignored))
        if (const Path& file = entry.path(); file.extension() == FILE_ENDING &&
                                             IsPlainName(file.filename().string()) &&
                                             entry.is_regular_file(ignored))
            names.push_back(file.stem().string());
    std::ranges::sort(names);
    return names;
}

std::string ToStoredName(const Path& file)
{
    return file.lexically_relative(Root()).string();
}

Path FromStoredName(std::string_view name)
{
    const Path root = Root();
    const Path file = root / name; // a whole path replaces the root
    const Path relative = file.lexically_relative(root);
    return name.empty() || relative.empty() || *relative.begin() == ".." ? Path() : file;
}

bool MakeFolderOf(const Path& file, std::string& problem)
{
    const std::lock_guard lock(rootMutex);
    const auto& [root, mountPoint, isMade] = chosenRoot;
    std::error_code ignored; // the write tells what is wrong
    if (isMade && (!std::filesystem::exists(root, ignored) || MountPointOf(root) != mountPoint)) {
        problem = "Can't write " + file.string() + ": the project's folder is gone";
        return false;
    }
    std::filesystem::create_directories(file.parent_path(), ignored);
    chosenRoot.isMade = std::filesystem::exists(root, ignored);
    return true;
}

Path FirstFree(const Path& file)
{
    Path free = file;
    std::error_code unreadable;
    // A link that leads nowhere takes the name, too.
    for (int number = 2; std::filesystem::exists(std::filesystem::symlink_status(free, unreadable)); ++number)
        free = file.parent_path() / Format("{0}-{1}{2}", file.stem().string(), number, FILE_ENDING);
    return free;
}

Path TakeFirstFree(const Path& file)
{
    std::string ignored; // the first write tells what is wrong
    MakeFolderOf(file, ignored);
    for (;;) {
        Path free = FirstFree(file);
        if (std::FILE* made = std::fopen(free.c_str(), "wx"))
            std::fclose(made);
        else if (errno == EEXIST)
            continue; // another program has been faster
        return free;
    }
}

} // namespace vorpex::DesignFolders
