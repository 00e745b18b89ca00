#include "platform/device/DataFolder.h"

#include "platform/base/Log.h"

#include <cstdlib>

namespace vorpex
{

namespace
{

Path chosenFolder;

Path UsualFolder()
{
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data)
        return Path(data) / "vorpex";
    const char* home = std::getenv("HOME");
    return Path(home ? home : ".") / ".local/share/vorpex";
}

} // namespace

const Path& DataFolder()
{
    if (chosenFolder.empty())
        SetDataFolder(UsualFolder());
    return chosenFolder;
}

void SetDataFolder(Path folder)
{
    chosenFolder = std::move(folder);
    std::error_code error;
    std::filesystem::create_directories(chosenFolder, error);
    if (error)
        LogError("Can't make the data folder " + chosenFolder.string() + ": " + error.message());
}

} // namespace vorpex
