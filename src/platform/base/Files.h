// Whole-file reads and writes that tell what went wrong.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace vorpex
{

using Path = std::filesystem::path;

enum class FileError { None, NotFound, AccessDenied, DirectoryMissing, DiskFull, Other };

struct FileResult {
    FileError error = FileError::None;
    std::string message; // names the file
    explicit operator bool() const { return error == FileError::None; }
};

/// Nothing when the file can't be read; `result` tells why.
std::optional<std::string> ReadFile(const Path& file, FileResult* result = nullptr);

/// Writes a temporary file beside the target, flushes it to the disk and renames it over the target.
/// After a failure the old file is untouched.
FileResult WriteFileAtomically(const Path& file, std::string_view bytes);
/// Deletes the temporary files left behind when the program died while writing this file.
void RemoveUnfinishedWrites(const Path& file);

} // namespace vorpex
