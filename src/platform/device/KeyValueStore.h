#pragma once

#include "platform/base/Files.h"
#include "platform/base/Json.h"

#include <memory>
#include <string>
#include <string_view>

namespace vorpex
{

class WorkerThread;

/// Small values by key that outlive the program, beside the game's own save. Reads come from memory. Writes
/// reach the disk on Flush and when the store closes. The previous version of the file is kept as a backup,
/// and is loaded when the file is damaged or can't be read. A damaged file is set aside (`SetFileAside`). If
/// neither can be read, the store is empty and nothing is written. The data folder belongs to one program at
/// a time, so each write replaces the whole file, whatever has been put there since.
class KeyValueStore
{
public:
    /// A missing file is an empty store.
    explicit KeyValueStore(Path argFile);
    ~KeyValueStore();
    KeyValueStore(const KeyValueStore&) = delete;

    /// `preferences.json` in the data folder.
    static KeyValueStore& Shared();

    /// The fallback also answers for a value of another kind; numbers convert into each other.
    std::string GetText(std::string_view key, std::string_view fallback = {}) const;
    int GetInt(std::string_view key, int fallback = 0) const;
    float GetFloat(std::string_view key, float fallback = 0) const;
    bool HasKey(std::string_view key) const;

    void SetText(std::string_view key, std::string_view value);
    void SetInt(std::string_view key, int value);
    void SetFloat(std::string_view key, float value);
    void DeleteKey(std::string_view key);
    /// Also deletes the backup and what couldn't be read.
    void DeleteAll();

    /// A failure is logged too, and the next flush tries again.
    FileResult Flush();
    /// A flush that leaves the waiting for the disk to another thread. Values may change meanwhile; they
    /// belong to the next flush. Also writes a file that was deleted.
    void BeginFlush(WorkerThread& worker);
    /// Waits for the flush that was begun, if any, and tells how it went, or why nothing can be written.
    FileResult EndFlush();

private:
    struct Writing;

    void Set(std::string_view key, Json value);
    void Load();
    FileResult Conclude(FileResult result);

    Path file;
    FileResult loading;
    JsonObject values;
    std::unique_ptr<Writing> writing;
    bool isChanged = false; // since the last flush
    bool isWiped = false;   // by DeleteAll, since the last flush
};

} // namespace vorpex
