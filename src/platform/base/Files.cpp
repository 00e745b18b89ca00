/*
 * Reads and writes whole files through the system's own calls, and turns errno into a FileResult
 * with a message naming the file. A write goes to a marked temporary file beside the target, is
 * flushed, and only then takes the target's name, so a reader finds either the old bytes or the
 * new ones. Damaged files can be renamed out of the way with a second mark. Both marks are also
 * how the leftovers are found again, since the clean-up calls search the folder for names that
 * begin with the file's name and the mark.
 */
#include "platform/base/Files.h"

#include "platform/base/Log.h"

#include <cerrno>
#include <chrono>
#include <cstring>
#include <fcntl.h>
#include <stdexcept>
#include <sys/stat.h>
#include <thread>
#include <tuple>
#include <unistd.h>
#include <utility>

namespace vorpex
{
namespace
{

// Takes the code as an argument because building the message may itself change errno.
FileResult Failure(const char* action, const Path& file, int code)
{
    FileResult result;
    switch (code) {
    case ENOENT:
        result.error = FileError::NotFound;
        break;
    case EACCES:
    case EROFS:
        result.error = FileError::AccessDenied;
        break;
    case EPERM:
        result.error = FileError::NotPermitted;
        break;
    case ENOTDIR:
        result.error = FileError::DirectoryMissing;
        break;
    case EMFILE:
    case ENFILE:
        result.error = FileError::TooManyOpenFiles;
        break;
    default:
        result.error = FileError::Other;
    }
    result.message = std::string(action) + " " + file.string() + ": " + std::strerror(code);
    return result;
}

// Owns one open file; copying is forbidden because two owners would close the same number twice.
class Descriptor
{
public:
    explicit Descriptor(int argNumber) : number(argNumber) {}
    ~Descriptor()
    {
        if (number >= 0)
            ::close(number);
    }
    Descriptor(const Descriptor&) = delete;
    operator int() const { return number; }
    /// False when the system reports a late write error.
    bool Close()
    {
        // The number is given up before closing, so the destructor can't close it again after
        // another thread has been handed the same number.
        const int closing = std::exchange(number, -1);
        return ::close(closing) == 0;
    }

private:
    int number;
};

bool WriteAll(int descriptor, std::string_view bytes)
{
    while (!bytes.empty()) {
        const ssize_t written = ::write(descriptor, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR)
            continue;
        if (written < 0)
            return false;
        // The system may take fewer bytes than offered: if 4,096 of 10,000 are written, the next
        // round offers the other 5,904.
        bytes.remove_prefix(static_cast<std::size_t>(written));
    }
    return true;
}

/// The files in the same folder whose names begin with this file's name and the mark.
std::vector<Path> MarkedFiles(const Path& file, const char* mark)
{
    // For "a.sav" and ".new-" this matches "a.sav.new-x1Y2z3", but not "a.sav" itself.
    const std::string start = file.filename().string() + mark;
    std::vector<Path> found;
    // A folder that can't be opened gives an empty list instead of an exception.
    std::error_code ignored;
    for (const auto& entry : std::filesystem::directory_iterator(file.parent_path(), ignored))
        if (entry.path().filename().string().starts_with(start))
            found.push_back(entry.path());
    return found;
}

void Remove(const std::vector<Path>& files)
{
    std::error_code ignored;
    for (const Path& file : files)
        std::filesystem::remove(file, ignored);
}

/// A file in a folder that this user can't open counts as missing.
bool IsMissing(const Path& file)
{
    // A folder with this name also counts as missing, and so does a link whose target is gone,
    // since status follows links.
    std::error_code error;
    const std::filesystem::file_type type = std::filesystem::status(file, error).type();
    return type == std::filesystem::file_type::not_found || type == std::filesystem::file_type::directory ||
           error == std::errc::permission_denied;
}

constexpr const char* UNFINISHED_MARK = ".new-";
constexpr const char* SET_ASIDE_MARK = ".unreadable-";

} // namespace

std::optional<std::string> ReadFile(const Path& file, FileResult* result)
{
    const auto fail = [&](int code) {
        if (result)
            *result = Failure("Can't read", file, code);
        return std::nullopt;
    };
    const Descriptor descriptor(::open(file.c_str(), O_RDONLY | O_CLOEXEC));
    if (descriptor < 0)
        return fail(errno);
    std::string bytes;
    struct stat facts{};
    // The size is only a hint that saves reallocations. The loop below reads until the end, so a
    // file that grows meanwhile, or reports a size of 0, is still read whole.
    if (::fstat(descriptor, &facts) == 0 && facts.st_size > 0)
        bytes.reserve(static_cast<std::size_t>(facts.st_size));
    char block[65536];
    for (;;) {
        const ssize_t count = ::read(descriptor, block, sizeof block);
        if (count < 0 && errno == EINTR)
            continue;
        if (count < 0)
            return fail(errno);
        if (count == 0)
            break;
        bytes.append(block, static_cast<std::size_t>(count));
    }
    // Clears what an earlier try may have left, as ReadPlayersFile passes the same result each
    // time.
    if (result)
        *result = {};
    return bytes;
}

std::optional<std::string> ReadPlayersFile(const Path& file, FileResult& result)
{
    constexpr int TRIES = 6;
    // The pause is the loop's step, so the first try comes at once, and six tries have five pauses
    // of 100 ms between them. The file is looked for again before each try; one that vanishes
    // meanwhile ends as NotFound. After the sixth failure the result holds the last error.
    for (int tried = 0; !IsMissing(file); std::this_thread::sleep_for(std::chrono::milliseconds(100)))
        if (auto bytes = ReadFile(file, &result); bytes || ++tried == TRIES)
            return bytes;
    result = {FileError::NotFound, "There is no " + file.string()};
    return std::nullopt;
}

std::string ReadFileOrThrow(const Path& file)
{
    FileResult result;
    std::optional<std::string> bytes = ReadFile(file, &result);
    if (!bytes)
        throw std::runtime_error(result.message);
    return std::move(*bytes);
}

/// As far as the disk knows owners and modes: a folder shared with another system may refuse both.
static void SetAccess(const Path& folder, int descriptor, Readers readers)
{
    // Unlike a mode given on creation, fchmod isn't narrowed by the umask. It runs before the
    // rename, so the target's name never shows a file with the wrong mode.
    std::ignore = ::fchmod(descriptor, readers == Readers::Everyone ? 0644 : 0600);
    // After one start as root, the player must still own the files. Without root's rights this does nothing.
    struct stat facts;
    if (::stat(folder.c_str(), &facts) == 0)
        std::ignore = ::fchown(descriptor, facts.st_uid, facts.st_gid);
}

/// Not once the folder has been replaced by a copy of itself, which may hold only a part of the file.
static bool IsStillAt(const std::string& file, int descriptor)
{
    struct stat present;
    struct stat own;
    return ::stat(file.c_str(), &present) == 0 && ::fstat(descriptor, &own) == 0 &&
           present.st_ino == own.st_ino;
}

static FileResult TryToWriteAtomically(const Path& file, std::string_view bytes, Readers readers)
{
    const Path folder = file.has_parent_path() ? file.parent_path() : Path(".");
    // The file must lie in the target's folder, because a rename can't cross file systems.
    // mkostemp replaces the six X in this string, so that two writers at once get different files.
    std::string temporary = file.string() + UNFINISHED_MARK + "XXXXXX";
    Descriptor descriptor(::mkostemp(temporary.data(), O_CLOEXEC));
    if (descriptor < 0) {
        FileResult result = Failure("Can't write", file, errno);
        // From here on, NotFound means only that the temporary file has vanished, which is the one
        // error that WriteFileAtomically tries again.
        if (result.error == FileError::NotFound)
            result.error = FileError::DirectoryMissing;
        return result;
    }
    SetAccess(folder, descriptor, readers);
    // Without the flush before the rename, a power cut could leave the new name on a file with
    // missing bytes.
    if (!WriteAll(descriptor, bytes) || ::fsync(descriptor) != 0) {
        FileResult result = Failure("Can't write", file, errno);
        // The message still gives the system's reason, such as a full disk.
        result.error = FileError::WriteFailed;
        ::unlink(temporary.c_str());
        return result;
    }
    if (!IsStillAt(temporary, descriptor)) {
        ::unlink(temporary.c_str());
        return Failure("Can't write", file, ENOENT);
    }
    FileResult written;
    if (!descriptor.Close()) // fsync has confirmed the bytes already
        written.closingProblem = Failure("Can't close", file, errno).message;
    if (::rename(temporary.c_str(), file.c_str()) != 0) {
        // Kept because unlink may overwrite errno.
        const int code = errno;
        ::unlink(temporary.c_str());
        return Failure("Can't write", file, code);
    }
    // The new name must survive a power cut too. A folder that can't be flushed is no failure of the write.
    const Descriptor folderDescriptor(::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (folderDescriptor >= 0)
        ::fsync(folderDescriptor);
    return written;
}

FileResult WriteFileAtomically(const Path& file, std::string_view bytes, Readers readers)
{
    const FileResult result = TryToWriteAtomically(file, bytes, readers);
    // Another copy of the program may have removed the temporary file while starting, or the folder is
    // another one.
    return result.error == FileError::NotFound ? TryToWriteAtomically(file, bytes, readers) : result;
}

Path MountPointOf(const Path& path)
{
    const auto isMountPoint = [](const Path& folder) {
        struct statx facts;
        return ::statx(AT_FDCWD, folder.c_str(), 0, 0, &facts) == 0 &&
               (facts.stx_attributes & STATX_ATTR_MOUNT_ROOT) != 0;
    };
    std::error_code unreadable; // then the path is empty
    // Resolves links in the part of the path that exists and keeps the missing rest. The loop then
    // climbs, as statx fails on missing folders: with a drive at /mnt/usb, "/mnt/usb/a/b" ends at
    // /mnt/usb even if "a" doesn't exist. It stops at the root at the latest.
    Path folder = std::filesystem::weakly_canonical(std::filesystem::absolute(path, unreadable), unreadable);
    while (folder.has_relative_path() && !isMountPoint(folder))
        folder = folder.parent_path();
    return folder;
}

void LetOnlyOwnerRead(const Path& file)
{
    using std::filesystem::perms;
    std::error_code ignored; // some disks have no permissions
    std::filesystem::permissions(file, perms::owner_read | perms::owner_write, ignored);
}

// Can also hit a file that another running copy is still writing; WriteFileAtomically's second try
// is there for that.
void RemoveUnfinishedWrites(const Path& file)
{
    Remove(MarkedFiles(file, UNFINISHED_MARK));
}

FileResult SetFileAside(const Path& file)
{
    std::string kept;
    std::error_code error;
    if (std::filesystem::is_directory(file, error))
        return {};
    int number = 0;
    // A rename would silently replace an existing file, so taken numbers are skipped: with 1 and 2
    // present, the file becomes number 3. On an error exists returns false, which ends the loop
    // and leads to the check below.
    do
        kept = file.string() + SET_ASIDE_MARK + std::to_string(++number);
    while (std::filesystem::exists(kept, error));
    if (error) // the name may be taken
        return Failure("Can't set aside", file, error.value());
    if (::rename(file.c_str(), kept.c_str()) != 0)
        return errno == ENOENT ? FileResult() : Failure("Can't set aside", file, errno);
    LogWarning(file.string() + " was not loaded. It is kept as " + kept);
    return {};
}

std::vector<Path> FilesSetAside(const Path& file)
{
    return MarkedFiles(file, SET_ASIDE_MARK);
}

void RemoveFilesSetAside(const Path& file)
{
    Remove(FilesSetAside(file));
}

} // namespace vorpex
