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

/// Nothing for a missing or damaged file, and for one that can't be read; only that is a failure.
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

FileResult WriteValues(const Path& file, const std::string& text, bool keepsVersionBefore)
{
    if (keepsVersionBefore) {
        std::error_code ignored; // without the version before, the store still works
        std::filesystem::rename(file, VersionBefore(file), ignored);
    }
    return WriteFileAtomically(file, text);
}

} // namespace

struct KeyValueStore::Writing {
    std::future<FileResult> result;
};

KeyValueStore::KeyValueStore(Path file) : file(std::move(file))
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
    if (auto found = ReadValues(file, loading)) {
        values = std::move(*found);
        isFileSound = true;
    } else if (auto before = loading ? ReadValues(VersionBefore(file), loading) : std::nullopt) {
        LogWarning("Went back to the values before the last write of " + file.string() + ".");
        values = std::move(*before);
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
    isChanged = true;
}

void KeyValueStore::DeleteKey(std::string_view key)
{
    if (values.erase(key))
        isChanged = true;
}

void KeyValueStore::DeleteAll()
{
    EndFlush(); // it has the old values
    values = {};
    isChanged = isWiped = true;
}

FileResult KeyValueStore::Flush()
{
    EndFlush();
    if (!loading)
        return loading;
    if (!std::exchange(isChanged, false))
        return {};
    return Conclude(WriteValues(file, Json(values).WriteIndented(), isFileSound && !isWiped));
}

void KeyValueStore::BeginFlush(WorkerThread& worker)
{
    EndFlush();
    if (!isChanged || !loading)
        return;
    const auto write = [file = file, text = Json(values).WriteIndented(), keeps = isFileSound && !isWiped] {
        return WriteValues(file, text, keeps);
    };
    writing = std::make_unique<Writing>(worker.Run(write));
    isChanged = false;
}

bool KeyValueStore::IsFlushing() const
{
    return writing && !IsReady(writing->result);
}

FileResult KeyValueStore::EndFlush()
{
    return writing ? Conclude(std::exchange(writing, nullptr)->result.get()) : FileResult();
}

FileResult KeyValueStore::Conclude(FileResult result)
{
    isFileSound = static_cast<bool>(result);
    if (!result) {
        isChanged = true;
        LogError(result.message);
    } else if (std::exchange(isWiped, false)) {
        std::error_code ignored;
        std::filesystem::remove(VersionBefore(file), ignored);
    }
    return result;
}

} // namespace vorpex
