// The save store: all the player's progress as one enciphered text.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/save/KESDictionaryStorage.h"

#include <exception>
#include <memory>
#include <vector>

namespace vorpex
{

class KESSaveLoadChain;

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
    /// Since the last completed save.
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

    /// From the first place that has them; an empty store when none does.
    void LoadPrefs();
    /// Into the first place that takes them. The store stays changed when none does.
    void SavePrefs();
    /// Counts up with each save, over all runs: of several sound copies the highest is the newest.
    std::int64_t saveNumber() const { return _saveNumber; }
    void TakeEntriesOf(KESPlayerPrefs& other);
    /// Save files that the load found and could not read. The next save sets them aside before it writes.
    std::vector<std::string> unreadableFiles;

    static bool DoesPlayerPrefsDataExist(const std::string& folder);
    static void DeleteAllFilesOnDisk(const std::string& folder);
    /// Also the plain key-value store. Deletes the folder itself only when it is the game's own.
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
    void SaveThroughChain();
    std::unique_ptr<KESSaveLoadChain> GetLoadChain() const;
    std::unique_ptr<KESSaveLoadChain> GetSaveChain() const;
    void SetUnreadableFilesAside();

    std::string defaultDirectory;
    std::int64_t _saveNumber = 0;
};

} // namespace vorpex
