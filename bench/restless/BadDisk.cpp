#include "BadDisk.h"

#include <dlfcn.h>
#include <fcntl.h>

#include <cerrno>
#include <cstdarg>
#include <cstring>

std::atomic<int> vorpex::refusalsOfDisk = 0;

/// In place of the system's, for the whole program.
extern "C" int open(const char* path, int flags, ...)
{
    va_list rest;
    va_start(rest, flags);
    const mode_t mode = flags & O_CREAT ? va_arg(rest, mode_t) : 0;
    va_end(rest);
    const bool isPlayersFile = std::strstr(path, "/KESPlayerPrefs") || std::strstr(path, "/preferences.json");
    if (isPlayersFile && (flags & O_ACCMODE) == O_RDONLY && vorpex::refusalsOfDisk > 0) {
        --vorpex::refusalsOfDisk;
        errno = EIO;
        return -1;
    }
    static const auto systems = reinterpret_cast<decltype(&open)>(dlsym(RTLD_NEXT, "open"));
    return systems(path, flags, mode);
}
