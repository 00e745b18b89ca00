/*
 * Reads and writes the design tools' JSON files, and turns a failure into one sentence in
 * `problem`. Reading passes the file's text through the parser to the caller's function, while
 * ReadStrictly gathers what that throws or logs. Writing builds the text first, then makes the
 * folder, probes the old file and swaps in the new one, so a failure before the swap leaves the
 * former content alone.
 */
#include "tools/files/JsonFiles.h"

#include "platform/base/ErrorCollector.h"
#include "tools/files/DesignFolders.h"

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <sys/stat.h>
#include <tuple>
#include <unistd.h>

namespace vorpex
{

bool ReadStrictly(const std::string& source, std::string& problem, const std::function<void()>& read)
{
    ErrorCollector collector;
    try {
        read();
    } catch (const std::exception& failure) {
        // Lands behind whatever was logged before the throw, so the first logged complaint wins
        // over the exception.
        collector.errors.emplace_back(failure.what());
    }
    if (collector.errors.empty())
        return true;
    // Some complaints quote the whole text, and give their reason in the last line.
    const std::string& complaint = collector.errors.front();
    // Without a line break rfind gives npos, and npos + 1 wraps to 0, so the whole complaint
    // stays.
    problem = source + " is damaged: " + complaint.substr(complaint.rfind('\n') + 1);
    return false;
}

bool ReadJsonFile(const Path& file, std::string& problem, const std::function<void(const JsonObject&)>& read)
{
    FileResult result;
    const std::optional<std::string> text = ReadFile(file, &result);
    if (!text) {
        problem =
            result.error == FileError::NotFound ? "File does not exist: " + file.string() : result.message;
        return false;
    }
    return ReadStrictly(file.string(), problem, [&] {
        const Json root = Json::Parse(*text, Json::Comments::Allowed);
        if (!root.AsObject())
            throw JsonError("it holds no JSON object");
        read(*root.AsObject());
    });
}

/// Follows links, also one whose target is still missing.
static Path TargetOf(Path file)
{
    // Reading a link fails on anything that is none, which ends the loop. Links in a circle don't
    // get this far: the probe in WriteTextFile fails on them first.
    std::error_code isNoLink;
    for (Path next = std::filesystem::read_symlink(file, isNoLink); !isNoLink;
         next = std::filesystem::read_symlink(file, isNoLink))
        file = file.parent_path() / next;
    return file;
}

bool WriteTextFile(const Path& file, std::string& problem, const std::function<std::string()>& makeText)
{
    std::string text;
    try {
        text = makeText();
    } catch (const std::exception& failure) {
        problem = "Can't write " + file.string() + ": " + failure.what();
        return false;
    }
    if (!text.ends_with('\n'))
        text += '\n';
    if (!DesignFolders::MakeFolderOf(file, problem))
        return false;
    // The write replaces the file, which would get round its protection.
    if (std::FILE* present = std::fopen(file.c_str(), "r+")) {
        std::fclose(present);
    } else if (errno != ENOENT) {
        problem = "Can't write " + file.string() + ": " + std::strerror(errno);
        return false;
    }
    struct stat former;
    const bool isReplaced = ::stat(file.c_str(), &former) == 0;
    const FileResult result = WriteFileAtomically(TargetOf(file), text, Readers::Everyone);
    if (!result) {
        problem = result.message;
    } else if (isReplaced) { // colleagues may write it, or may not even read it
        // The -1 leaves the owner alone. A change of group can clear the set-ID bits, which the
        // mode then puts back.
        std::ignore = ::chown(file.c_str(), static_cast<uid_t>(-1), former.st_gid); // before the mode
        std::ignore = ::chmod(file.c_str(), former.st_mode);
    }
    return static_cast<bool>(result);
}

} // namespace vorpex
