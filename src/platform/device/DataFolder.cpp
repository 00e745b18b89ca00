#include "platform/device/DataFolder.h"

#include "platform/base/Log.h"

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace vorpex
{

namespace
{

Path chosenFolder;
/// The folder that this program has reserved. The lock lasts until the system closes this descriptor, when
/// the program ends.
int reservedFolder = -1;

/// Ignores a relative path: it would give each folder in which the game is started its own save.
Path FolderFrom(const char* variable)
{
    const char* const value = std::getenv(variable);
    return value && *value == '/' ? value : "";
}

/// The same path may lead to another folder by now.
bool IsReservedFolder(const Path& folder)
{
    struct stat reserved = {};
    struct stat present = {};
    return ::fstat(reservedFolder, &reserved) == 0 && ::stat(folder.c_str(), &present) == 0 &&
           reserved.st_dev == present.st_dev && reserved.st_ino == present.st_ino;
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

bool KeepDataFolder()
{
    std::error_code ignored; // the next write reports it
    std::filesystem::create_directories(DataFolder(), ignored);
    return reservedFolder < 0 || IsReservedFolder(DataFolder()) || ReserveDataFolder();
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
    // The lock is on the folder itself, so deleting the player's files doesn't lift it.
    const int folder = ::open(DataFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder >= 0 && ::flock(folder, LOCK_EX | LOCK_NB) == 0) {
        if (reservedFolder >= 0)
            ::close(reservedFolder);
        reservedFolder = folder;
        return true;
    }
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
