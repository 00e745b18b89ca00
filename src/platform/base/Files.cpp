#include "platform/base/Files.h"

#include "platform/base/Log.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <stdexcept>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace vorpex
{
namespace
{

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

class Descriptor
{
public:
    explicit Descriptor(int number) : number(number) {}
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
        bytes.remove_prefix(static_cast<std::size_t>(written));
    }
    return true;
}

/// Deletes the files beside this one whose names go on from its name with this mark.
void RemoveMarkedFiles(const Path& file, const char* mark)
{
    const std::string start = file.filename().string() + mark;
    std::error_code ignored;
    for (const auto& entry : std::filesystem::directory_iterator(file.parent_path(), ignored))
        if (entry.path().filename().string().starts_with(start))
            std::filesystem::remove(entry.path(), ignored);
}

constexpr const char* unfinishedMark = ".new-";
constexpr const char* setAsideMark = ".unreadable-";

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
    struct stat facts {
    };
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
    if (result)
        *result = {};
    return bytes;
}

std::string ReadFileOrThrow(const Path& file)
{
    FileResult result;
    std::optional<std::string> bytes = ReadFile(file, &result);
    if (!bytes)
        throw std::runtime_error(result.message);
    return std::move(*bytes);
}

FileResult WriteFileAtomically(const Path& file, std::string_view bytes)
{
    const Path folder = file.has_parent_path() ? file.parent_path() : Path(".");
    std::string temporary = file.string() + unfinishedMark + "XXXXXX";
    Descriptor descriptor(::mkostemp(temporary.data(), O_CLOEXEC));
    if (descriptor < 0) {
        FileResult result = Failure("Can't write", file, errno);
        if (result.error == FileError::NotFound)
            result.error = FileError::DirectoryMissing;
        return result;
    }
    if (!WriteAll(descriptor, bytes) || ::fchmod(descriptor, 0644) != 0 || ::fsync(descriptor) != 0) {
        FileResult result = Failure("Can't write", file, errno);
        result.error = FileError::WriteFailed;
        ::unlink(temporary.c_str());
        return result;
    }
    FileResult written;
    if (!descriptor.Close()) // fsync has confirmed the bytes already
        written.closingProblem = Failure("Can't close", file, errno).message;
    if (::rename(temporary.c_str(), file.c_str()) != 0) {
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

void RemoveUnfinishedWrites(const Path& file)
{
    RemoveMarkedFiles(file, unfinishedMark);
}

FileResult SetFileAside(const Path& file)
{
    std::string kept;
    std::error_code error;
    int number = 0;
    do
        kept = file.string() + setAsideMark + std::to_string(++number);
    while (std::filesystem::exists(kept, error));
    if (error) // the name may be taken
        return Failure("Can't set aside", file, error.value());
    if (::rename(file.c_str(), kept.c_str()) != 0)
        return errno == ENOENT ? FileResult() : Failure("Can't set aside", file, errno);
    LogWarning(file.string() + " could not be read. It is kept as " + kept);
    return {};
}

void RemoveFilesSetAside(const Path& file)
{
    RemoveMarkedFiles(file, setAsideMark);
}

} // namespace vorpex
