// Whole-file reads and writes that tell what went wrong.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

using Path = std::filesystem::path;

enum class FileError {
    None,
    NotFound,
    AccessDenied, // by the file's permissions, or a read-only disk
    NotPermitted, // by the system's security rules
    DirectoryMissing,
    TooManyOpenFiles,
    WriteFailed, // the file was created, but its bytes didn't reach the disk
    Other,
};

struct FileResult {
    FileError error = FileError::None;
    std::string message;        // names the file
    std::string closingProblem; // of a file that is complete on the disk nevertheless
    explicit operator bool() const { return error == FileError::None; }
};

/// Nothing when the file can't be read; `result` tells why.
std::optional<std::string> ReadFile(const Path& file, FileResult* result = nullptr);
/// Throws std::runtime_error with the reason.
std::string ReadFileOrThrow(const Path& file);

/// For files that a player would miss: a file that can't be read is tried again for half a second. NotFound
/// means that this user has no such file. After any other error the file may be undamaged, and must not be
/// replaced.
std::optional<std::string> ReadPlayersFile(const Path& file, FileResult& result);

/// Which of the machine's users can read a file.
enum class Readers { Owner, Everyone };
/// Writes a temporary file beside the target, flushes it to the disk and renames it over the target.
/// After a failure the old file is untouched.
FileResult WriteFileAtomically(const Path& file, std::string_view bytes, Readers readers = Readers::Owner);
/// Where the drive with this path is mounted; for a missing folder, the drive on which it would be made. A
/// drive that drops out often leaves an empty folder in its place.
Path MountPointOf(const Path& path);
/// For files that are written in other ways.
void LetOnlyOwnerRead(const Path& file);
/// Deletes the temporary files left behind when the program died while writing this file.
void RemoveUnfinishedWrites(const Path& file);

/// Keeps a file from being overwritten: renames it to "NAME.unreadable-1", or the next free number, and logs
/// the new name. A missing file is no failure, nor is a folder, which no file can overwrite.
FileResult SetFileAside(const Path& file);
/// The copies that SetFileAside has made of this file.
std::vector<Path> FilesSetAside(const Path& file);
void RemoveFilesSetAside(const Path& file);

} // namespace vorpex
