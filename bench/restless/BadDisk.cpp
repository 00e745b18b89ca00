#include "BadDisk.h"

#include "platform/base/Files.h"
#include "platform/base/Format.h"
#include "platform/device/DataFolder.h"

#include <dlfcn.h>
#include <fcntl.h>

#include <cerrno>
#include <cstdarg>

std::atomic<int> vorpex::refusalsOfDisk = 0;

static std::string damagedFile; // the end of its path
static std::atomic<int> refusalsOfFile = 0;
static std::atomic<bool> isFull = false;
static std::filesystem::path awayFolder; // where the data folder is meanwhile

static bool IsRefused(const char* path)
{
    if (refusalsOfFile > 0 && std::string_view(path).ends_with(damagedFile)) {
        --refusalsOfFile;
        return true;
    }
    if (vorpex::refusalsOfDisk <= 0 || !vorpex::TellsOfPlayersFile(path))
        return false;
    --vorpex::refusalsOfDisk;
    return true;
}

/// In place of the system's, for the whole program.
extern "C" int open(const char* path, int flags, ...)
{
    va_list rest;
    va_start(rest, flags);
    const mode_t mode = flags & O_CREAT ? va_arg(rest, mode_t) : 0;
    va_end(rest);
    if ((flags & O_ACCMODE) == O_RDONLY && IsRefused(path)) {
        errno = EIO;
        return -1;
    }
    static const auto systems = reinterpret_cast<decltype(&open)>(dlsym(RTLD_NEXT, "open"));
    return systems(path, flags, mode);
}

/// Replaces the system's function, too. The game writes all of the player's files by way of temporary ones.
extern "C" int mkostemp(char* path, int flags)
{
    if (isFull) {
        errno = ENOSPC;
        return -1;
    }
    static const auto systems = reinterpret_cast<decltype(&mkostemp)>(dlsym(RTLD_NEXT, "mkostemp"));
    return systems(path, flags);
}

namespace vorpex
{

std::string DamageOneFile(Chance& chance)
{
    std::vector<Path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(DataFolder())) {
        const std::string name = entry.path().filename();
        if (name == "preferences.json" || name == "KESPlayerPrefsA.txt" || name == "KESPlayerPrefsB.txt")
            files.push_back(entry.path());
    }
    if (files.empty())
        return "no file to damage";
    std::ranges::sort(files);
    const Path file = chance.OneOf(files);
    damagedFile = "/" + file.filename().string();
    refusalsOfFile = 0;
    if (chance.OneIn(2)) {
        constexpr int FOR_GOOD = 1'000'000; // the game can do without its preferences
        const bool isSave = damagedFile.starts_with("/KESPlayerPrefs");
        refusalsOfFile = chance.OneOf({4, 9, isSave ? 40 : FOR_GOOD});
        return Format("{0} can't be read {1} times", file.filename().string(), refusalsOfFile.load());
    }
    const int refusals = refusalsOfDisk.exchange(0);
    std::string text = ReadFile(file).value();
    refusalsOfDisk = refusals;
    // Half of the damage hits the end of the file, where the save's digest is.
    constexpr int CHARACTERS_AT_THE_END = 200;
    const int length = static_cast<int>(text.size());
    const int place = chance.Range(chance.OneIn(2) ? 0 : std::max(length - CHARACTERS_AT_THE_END, 0), length);
    text[place] = text[place] == 'A' ? 'B' : 'A';
    if (const FileResult result = WriteFileAtomically(file, text); !result)
        throw std::runtime_error(result.message);
    return Format("{0} is damaged at {1} of {2}", file.filename().string(), place, length);
}

std::string DisturbDisk(Chance& chance)
{
    switch (chance.Range(0, 3)) {
    case 0:
        isFull = true;
        return "the disk is full";
    case 1:
        awayFolder = DataFolder().string() + "-away";
        std::filesystem::rename(DataFolder(), awayFolder);
        return "the data folder is away";
    default:
        return DamageOneFile(chance);
    }
}

void MendDisk()
{
    isFull = false;
    std::error_code error;
    while (!awayFolder.empty()) { // the game may be writing into the folder that it has made instead
        std::filesystem::remove_all(DataFolder(), error);
        std::filesystem::rename(awayFolder, DataFolder(), error);
        if (!error)
            awayFolder.clear();
    }
}

bool TellsOfPlayersFile(std::string_view error)
{
    return error.find("/KESPlayerPrefs") != error.npos || error.find("/preferences.json") != error.npos;
}

} // namespace vorpex
