#include "platform/device/DataFolder.h"

#include "platform/base/Log.h"
#include "platform/device/Crypto.h"

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <functional>
#include <pwd.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <thread>
#include <unistd.h>

namespace vorpex
{
namespace
{

Path chosenFolder;
Path mountPoint; // of its drive
int nameHolder = -1;
int lockedFolder = -1;

/// Ignores a relative path: it would give each folder in which the game is started its own save.
Path FolderFrom(const char* variable)
{
    const char* const value = std::getenv(variable);
    return value && *value == '/' ? value : "";
}

/// The game may have been closed and started again while it still saves.
bool WaitUntil(const std::function<bool()>& isFree)
{
    using namespace std::chrono_literals;
    for (const auto end = std::chrono::steady_clock::now() + 2s; !isFree(); std::this_thread::sleep_for(50ms))
        if (std::chrono::steady_clock::now() > end)
            return false;
    return true;
}

/// Takes a name in the system that no other program can take until this one ends. It needs no file that could
/// be moved or deleted.
bool TakeName(const std::string& name)
{
    sockaddr_un address = {.sun_family = AF_UNIX, .sun_path = {}}; // its first byte stays 0: no file's path
    std::ranges::copy(name, address.sun_path + 1);
    const auto length = static_cast<socklen_t>(offsetof(sockaddr_un, sun_path) + 1 + name.size());
    nameHolder = ::socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    return WaitUntil([&] {
        return ::bind(nameHolder, reinterpret_cast<const sockaddr*>(&address), length) == 0 ||
               errno != EADDRINUSE;
    });
}

/// Fails only when another program has locked the folder: a disk that knows no locks must not keep the player
/// out.
bool Lock(const Path& folder)
{
    lockedFolder = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    return WaitUntil([] { return ::flock(lockedFolder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK; });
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
        SetDataFolder(UsersDataFolder() / gameName);
    return chosenFolder;
}

void SetDataFolder(Path folder)
{
    chosenFolder = std::move(folder);
    mountPoint = MountPointOf(chosenFolder);
    if (const FileResult made = MakeDataFolder(); !made)
        LogError(made.message);
}

FileResult MakeDataFolder()
{
    const Path& folder = DataFolder();
    const auto fail = [&](const std::string& reason) {
        return FileResult{
            FileError::DirectoryMissing, "Can't make the data folder " + folder.string() + ": " + reason, {}};
    };
    if (MountPointOf(folder) != mountPoint)
        return fail("its drive is gone");
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    return error ? fail(error.message()) : FileResult();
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
    // The path, where another folder may lie soon; and the folder, which another path may lead to, perhaps
    // from another machine.
    std::error_code ignored;
    const Path path = std::filesystem::weakly_canonical(DataFolder(), ignored);
    return TakeName("vorpex data folder " + Md5Hex(path.string())) && Lock(DataFolder());
}

void ReleaseDataFolder()
{
    ::close(nameHolder);
    ::close(lockedFolder);
}

} // namespace vorpex
