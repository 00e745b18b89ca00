/*
 * Holds a JSON object in memory and writes it to its file as a whole. The constructor loads it,
 * the setters change it and raise isChanged, and Flush writes it here or BeginFlush on a worker.
 * Both first wait in EndFlush for a write still running, so two never overlap, and each finished
 * write goes through Conclude, which settles the flags. As long as `loading` holds a failure,
 * nothing is written, until DeleteAll clears it.
 */
#include "platform/device/KeyValueStore.h"

#include "platform/base/Log.h"
#include "platform/device/DataFolder.h"
#include "platform/device/WorkerThread.h"

#include <utility>

namespace vorpex
{
namespace
{

// "preferences.json" has its backup in "preferences.json.before".
Path VersionBefore(const Path& file)
{
    return file.string() + ".before";
}

/// Nothing when the file is missing, damaged or unreadable. Only an unreadable one is a failure. A damaged
/// one gets another name, so that nothing overwrites it.
std::optional<JsonObject> ReadValues(const Path& file, FileResult& result)
{
    const auto text = ReadPlayersFile(file, result);
    // A missing file becomes a success without values, so a new store may be written.
    if (result.error == FileError::NotFound)
        result = {};
    if (!text) {
        if (!result)
            LogError(result.message);
        return std::nullopt;
    }
    try {
        Json json = Json::Parse(*text);
        if (JsonObject* object = json.AsObject())
            return std::move(*object);
        LogError(file.string() + " holds no values by key.");
    } catch (const JsonError& error) {
        LogError(file.string() + " is damaged: " + error.what());
    }
    // The damage itself doesn't count as a failure, but the outcome of setting the file aside is
    // passed on.
    result = SetFileAside(file);
    return std::nullopt;
}

enum class Backup { Keep, None };

FileResult Write(const Path& file, JsonObject values, Backup backup)
{
    if (FileResult made = MakeDataFolder(); !made)
        return made;
    FileResult ignored;
    const std::optional<Json> before = Json::TryParse(ReadPlayersFile(file, ignored).value_or(""));
    if (backup == Backup::Keep && before &&
        before->AsObject()) {  // a damaged file must not replace the backup
        std::error_code error; // the backup is optional
        // From here until the new file is in place only the backup exists; Load falls back to it
        // if the program stops in between.
        std::filesystem::rename(file, VersionBefore(file), error);
    }
    return WriteFileAtomically(file, Json(std::move(values)).WriteIndented());
}

} // namespace

// Complete only in this file, so the constructor and destructor, which need it for the unique_ptr,
// must stay here as well.
struct KeyValueStore::Writing {
    std::future<FileResult> result;
};

KeyValueStore::KeyValueStore(Path argFile) : file(std::move(argFile))
{
    Load();
}

KeyValueStore::~KeyValueStore()
{
    Flush();
}

KeyValueStore& KeyValueStore::Shared()
{
    static std::unique_ptr<KeyValueStore> store;
    const Path file = DataFolder() / "preferences.json";
    // The old store is destroyed here, which flushes it to its own file and ends the references
    // handed out for it.
    if (!store || store->file != file) // a test moved on to another folder
        store = std::make_unique<KeyValueStore>(file);
    return *store;
}

void KeyValueStore::Load()
{
    RemoveUnfinishedWrites(file);
    RemoveUnfinishedWrites(VersionBefore(file));
    FileResult loadingBefore;
    if (auto found = ReadValues(file, loading)) {
        values = std::move(*found);
    } else if (auto before = ReadValues(VersionBefore(file), loadingBefore)) {
        LogWarning("Went back to the values before the last write of " + file.string() + ".");
        values = std::move(*before);
        loading = {};
    } else if (loading) {
        // The main file was missing or damaged, so the backup's result decides: a missing one
        // leaves an empty store that can be written, an unreadable one blocks writing.
        loading = loadingBefore;
    }
    if (!loading)
        loading.message += ". Nothing is kept there until the next start.";
}

std::string KeyValueStore::GetText(std::string_view key, std::string_view fallback) const
{
    const Json* value = values.Find(key);
    return value ? value->TextOr(fallback) : std::string(fallback);
}

int KeyValueStore::GetInt(std::string_view key, int fallback) const
{
    const Json* value = values.Find(key);
    return value ? value->IntOr(fallback) : fallback;
}

float KeyValueStore::GetFloat(std::string_view key, float fallback) const
{
    const Json* value = values.Find(key);
    return value ? value->FloatOr(fallback) : fallback;
}

bool KeyValueStore::HasKey(std::string_view key) const
{
    return values.contains(key);
}

void KeyValueStore::SetText(std::string_view key, std::string_view value)
{
    Set(key, value);
}

void KeyValueStore::SetInt(std::string_view key, int value)
{
    Set(key, value);
}

void KeyValueStore::SetFloat(std::string_view key, float value)
{
    Set(key, value);
}

void KeyValueStore::Set(std::string_view key, Json value)
{
    Json& place = values[key];
    // An equal value leaves isChanged alone and so causes no write.
    if (place == value)
        return;
    place = std::move(value);
    isChanged = true;
}

void KeyValueStore::DeleteKey(std::string_view key)
{
    isChanged |= values.erase(key);
}

void KeyValueStore::DeleteAll()
{
    EndFlush(); // it has the old values
    values = {};
    // isWiped makes the next write skip the backup and lets Conclude delete the old one, but only
    // once that write has succeeded.
    isChanged = isWiped = true;
    loading = {}; // also drops a file that couldn't be read yet
}

FileResult KeyValueStore::Flush()
{
    // If the write begun earlier failed, Conclude has raised isChanged again and the values are
    // written once more below.
    EndFlush();
    if (!loading)
        return loading;
    if (!std::exchange(isChanged, false))
        return {};
    return Conclude(Write(file, values, isWiped ? Backup::None : Backup::Keep));
}

void KeyValueStore::BeginFlush(WorkerThread& worker)
{
    EndFlush();
    std::error_code unreadable;
    // Unchanged values are still written when the file is gone or can't be checked.
    if (!loading || (!isChanged && std::filesystem::exists(file, unreadable)))
        return;
    // Lowered before the write starts, so a change made meanwhile raises it for the next flush.
    // The worker gets copies and never touches the members.
    isChanged = false;
    const auto write = [file = file, values = values, backup = isWiped ? Backup::None : Backup::Keep] {
        return Write(file, values, backup);
    };
    writing = std::make_unique<Writing>(worker.Run(write));
}

FileResult KeyValueStore::EndFlush()
{
    if (!writing)
        return loading;
    // Emptied before the wait, so a second call finds no write and returns `loading`.
    return Conclude(std::exchange(writing, nullptr)->result.get());
}

FileResult KeyValueStore::Conclude(FileResult result)
{
    if (!result) {
        // isWiped stays as it is, so a retry after DeleteAll makes no backup either.
        isChanged = true;
        LogError(result.message);
    } else if (std::exchange(isWiped, false)) {
        std::error_code ignored;
        std::filesystem::remove(VersionBefore(file), ignored);
        RemoveFilesSetAside(file);
        RemoveFilesSetAside(VersionBefore(file));
    }
    return result;
}

} // namespace vorpex
