#include "platform/device/KeyValueStore.h"

#include "platform/base/Log.h"
#include "platform/device/DataFolder.h"
#include "platform/device/WorkerThread.h"

#include <utility>

namespace vorpex
{
namespace
{

Path VersionBefore(const Path& file)
{
    return file.string() + ".before";
}

/// Nothing when the file is missing, damaged or unreadable. Only an unreadable one is a failure.
std::optional<JsonObject> ReadValues(const Path& file, FileResult& result)
{
    const auto text = ReadPlayersFile(file, result);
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
    return std::nullopt;
}

FileResult WriteAll(const Path& file, JsonObject values)
{
    return WriteFileAtomically(file, Json(std::move(values)).WriteIndented());
}

/// Writes only the changes, since another copy of the program may have written the file after this one read
/// it.
FileResult WriteChanges(const Path& file, JsonObject values, const std::set<std::string>& changedKeys)
{
    FileResult ignored;
    std::optional<Json> found = Json::TryParse(ReadPlayersFile(file, ignored).value_or(""));
    if (!found || !found->AsObject())
        return WriteAll(file, std::move(values));

    JsonObject& merged = *found->AsObject();
    for (const std::string& key : changedKeys) {
        if (Json* value = values.Find(key))
            merged[key] = std::move(*value);
        else
            merged.erase(key);
    }
    std::error_code error; // the backup is optional
    std::filesystem::rename(file, VersionBefore(file), error);
    return WriteAll(file, std::move(merged));
}

} // namespace

struct KeyValueStore::Writing {
    std::future<FileResult> result;
    std::set<std::string> changedKeys;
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
        loading = loadingBefore;
    }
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
    if (place == value)
        return;
    place = std::move(value);
    changedKeys.emplace(key);
}

void KeyValueStore::DeleteKey(std::string_view key)
{
    if (values.erase(key))
        changedKeys.emplace(key);
}

void KeyValueStore::DeleteAll()
{
    EndFlush(); // it has the old values
    values = {};
    isWiped = true;
    loading = {}; // also drops a file that couldn't be read yet
}

FileResult KeyValueStore::Flush()
{
    EndFlush();
    if (!loading)
        return loading;
    if (!IsChanged())
        return {};
    const FileResult result = isWiped ? WriteAll(file, values) : WriteChanges(file, values, changedKeys);
    return Conclude(result, std::exchange(changedKeys, {}));
}

void KeyValueStore::BeginFlush(WorkerThread& worker)
{
    EndFlush();
    if (!IsChanged() || !loading)
        return;
    const auto write = [file = file, values = values, keys = changedKeys, isWiped = isWiped] {
        return isWiped ? WriteAll(file, values) : WriteChanges(file, values, keys);
    };
    writing = std::make_unique<Writing>(Writing{worker.Run(write), std::exchange(changedKeys, {})});
}

FileResult KeyValueStore::EndFlush()
{
    if (!writing)
        return loading;
    const auto ended = std::exchange(writing, nullptr);
    return Conclude(ended->result.get(), std::move(ended->changedKeys));
}

FileResult KeyValueStore::Conclude(FileResult result, std::set<std::string> writtenKeys)
{
    if (!result) {
        changedKeys.merge(writtenKeys);
        LogError(result.message);
    } else if (std::exchange(isWiped, false)) {
        std::error_code ignored;
        std::filesystem::remove(VersionBefore(file), ignored);
    }
    return result;
}

} // namespace vorpex
