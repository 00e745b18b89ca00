// The save store: all the player's progress as one enciphered text.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/save/KESDictionaryStorage.h"

#include <atomic>
#include <memory>
#include <stdexcept>
#include <utility>
#include <vector>

namespace vorpex
{

class KESSaveLoadChain;

/// The player's files are there, but the disk doesn't give them out. They may be sound, so the game must
/// neither begin anew nor write.
struct UnreadableSave : std::runtime_error {
    explicit UnreadableSave(const std::string& file) : std::runtime_error("The save can't be read: " + file)
    {
    }
};

/// Why nothing was saved.
enum class SaveObstacle {
    NoPlaceLeft, // all attempts have failed
    NewerSave,   // another copy of the program has saved meanwhile; locks keep that out, where a disk knows
                 // them
};

class KESPlayerPrefs : public KESDictionaryStorage
{
public:
    /// Kind of the failure and what happened, for every report of saving and loading.
    static KESEvent<const std::string&, const std::string&> onSaveLoadFailure;

    /// The folder of the save files.
    explicit KESPlayerPrefs(std::string argDefaultDirectory)
        : defaultDirectory(std::move(argDefaultDirectory))
    {
    }

    bool SetValue(std::string_view key, KESStorageValue value) override;
    void DeleteKey(std::string_view key) override;
    void DeleteAll() override;
    /// Whether anything has changed since the last completed save.
    bool dictionaryChanged = false;

    /// "key : value : type ; key : value : type": separators inside keys and values stand behind a backslash.
    std::string Serialize() const;
    /// Adds the entries of a text. A damaged entry is reported and skipped; a value that can't be read and a
    /// repeated key throw.
    void Deserialize(std::string_view text);
    /// With two more entries at the end: the save's number, and a digest of all the text before the digest.
    std::string SerializeAndEncrypt() const;
    /// False when the text wasn't written by this game or doesn't match its digest. One without a digest
    /// loads.
    bool DecryptAndDeserialize(std::string_view text);

    /// Loads from the first place that has a save; the store is empty when none has. Throws UnreadableSave.
    void LoadPrefs();
    /// Saves into the first place that takes it. `dictionaryChanged` stays set when none does.
    void SavePrefs();
    /// Counts up with each save, over all runs: of several sound copies the highest is the newest.
    std::int64_t saveNumber() const { return _saveNumber; }
    /// The number of the save in a file's text: 0 when it is from an older version, nothing when it is
    /// damaged. Reports nothing.
    static std::optional<std::int64_t> SaveNumberIn(std::string_view text);
    /// Whether a file has a newer save than this store.
    bool HasNewerFile() const;
    void TakeEntriesOf(KESPlayerPrefs& other);
    /// Save files that the load found and could not read. The next save sets them aside before it writes.
    std::vector<std::string> unreadableFiles;
    /// Why the last save, perhaps one in the background, was not kept. Returned once.
    std::optional<SaveObstacle> TakeObstacle() { return std::exchange(run->obstacle, std::nullopt); }

    static bool DoesPlayerPrefsDataExist(const std::string& folder);
    static void DeleteAllFilesOnDisk(const std::string& folder);
    /// Deletes the save files, the plain key-value store and the log of the services. Other files in the
    /// folder stay.
    static void ClearAllPlayerPrefsSaveData(const std::string& folder);

    static void LogFailure(const std::string& argFailType, const std::string& argFailDesc,
                           const std::exception* argError = nullptr);

private:
    friend class BackgroundSaver;

    /// The key as the cipher takes it, made of the one in the settings.
    static std::string WorkingKey();
    /// Reads nothing but this store, so any thread may call it.
    std::string SerializeAndEncrypt(const std::string& key) const;
    void NumberNextSave();
    /// False when a file has a newer save than any that this program has read or written: nothing may be
    /// written.
    bool ClaimFiles(const std::string& key) const;
    void SaveThroughChain();
    std::unique_ptr<KESSaveLoadChain> GetLoadChain() const;
    std::unique_ptr<KESSaveLoadChain> GetSaveChain() const;
    void SetUnreadableFilesAside();

    std::string defaultDirectory;
    std::int64_t _saveNumber = 0;
    /// All copies of this store share it.
    struct Run {
        std::atomic<std::int64_t> lastOwnNumber = 0; // of the last save that this program has read or written
        std::optional<SaveObstacle> obstacle;
    };
    std::shared_ptr<Run> run = std::make_shared<Run>();
};

} // namespace vorpex
