#include "platform/device/DataFolder.h"

#include "platform/base/Log.h"

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <unistd.h>

namespace vorpex
{

namespace
{

Path chosenFolder;
bool isReserved = false;

/// Ignores a relative path: it would give each folder in which the game is started its own save.
Path FolderFrom(const char* variable)
{
    const char* const value = std::getenv(variable);
    return value && *value == '/' ? value : "";
}

Path HomeFolder()
{
    if (Path home = FolderFrom("HOME"); !home.empty())
        return home;
    const passwd* const user = ::getpwuid(::getuid());
    return user ? user->pw_dir : "/";
}

} // namespace

Path UsersDataFolder()
{
    const Path chosen = FolderFrom("XDG_DATA_HOME");
    return chosen.empty() ? HomeFolder() / ".local/share" : chosen;
}

Path UsersSettingsFolder()
{
    const Path chosen = FolderFrom("XDG_CONFIG_HOME");
    return chosen.empty() ? HomeFolder() / ".config" : chosen;
}

const Path& DataFolder()
{
    if (chosenFolder.empty())
        SetDataFolder(UsersDataFolder() / "vorpex");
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

void KeepDataFolder()
{
    std::error_code ignored; // the next write reports it
    if (std::filesystem::create_directories(DataFolder(), ignored) && isReserved)
        ReserveDataFolder();
}

bool UseTemporaryDataFolder()
{
    // Made before the key-value store, and so destroyed after the store's last write.
    static struct Removal {
        Path folder;
        ~Removal()
        {
            std::error_code ignored;
            std::filesystem::remove_all(folder, ignored);
        }
    } removal;

    const char* parent = std::getenv("TMPDIR");
    std::string name = Path(parent && *parent ? parent : "/tmp") / "vorpex.XXXXXX";
    if (!::mkdtemp(name.data())) {
        LogError("Can't make the temporary folder " + name + ": " + std::strerror(errno));
        return false;
    }
    removal.folder = name;
    SetDataFolder(name);
    return true;
}

bool ReserveDataFolder()
{
    // The lock is on the folder itself, so deleting the player's files doesn't lift it. Its descriptor stays
    // open; the system closes it when the program ends.
    const int folder = ::open(DataFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder >= 0 && ::flock(folder, LOCK_EX | LOCK_NB) == 0)
        return isReserved = true;
    const int code = errno;
    if (folder >= 0)
        ::close(folder);
    if (code == EWOULDBLOCK)
        return false;
    // A disk that knows no locks must not keep the player out.
    LogWarning("Can't lock the data folder " + DataFolder().string() + ": " + std::strerror(code));
    return true;
}

} // namespace vorpex
