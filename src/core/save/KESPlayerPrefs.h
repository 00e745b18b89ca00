// The save store: all the player's progress as one enciphered text.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/save/KESDictionaryStorage.h"

#include <filesystem>
#include <map>
#include <memory>
#include <stdexcept>
#include <utility>
#include <vector>

namespace vorpex
{

class KESSaveLoadChain;
struct StoredSave;

/// The save exists, but can't be read now. It may be undamaged, so the game must neither start over nor
/// overwrite it.
struct UnreadableSave : std::runtime_error {
    explicit UnreadableSave(const std::string& file) : std::runtime_error("The save can't be read: " + file)
    {
    }
};

/// Why nothing was saved.
enum class SaveObstacle {
    NoPlaceLeft, // no place could be written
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
    bool IsEmpty() const { return dictionary.empty(); }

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

    /// Loads the newest sound save of all places; the store is empty when there is none. Throws
    /// UnreadableSave.
    void LoadPrefs();
    /// Saves into the first place that takes it. `dictionaryChanged` stays set when none does.
    void SavePrefs();
    /// Why the last save, perhaps one in the background, was not kept. Returned once.
    std::optional<SaveObstacle> TakeObstacle() { return std::exchange(run->obstacle, std::nullopt); }

    /// Counts up with each save, over all runs: of several sound copies the highest is the newest. 0 in saves
    /// of older versions.
    std::int64_t saveNumber() const { return run->number; }
    /// True when there is no save yet, or only one of a game that had to start over because its files were
    /// damaged.
    bool HasBegunAnew() const;
    /// Called by the load chain for each place: takes the save found there if it is newer than the store's.
    bool Offer(const std::string& place, const StoredSave& found);

    static bool DoesPlayerPrefsDataExist(const std::string& folder);
    static void DeleteAllFilesOnDisk(const std::string& folder);
    /// Deletes the save files, the plain key-value store and the log of the services. Other files in the
    /// folder stay.
    static void ClearAllPlayerPrefsSaveData(const std::string& folder);

    static void LogFailure(const std::string& failType, const std::string& failDesc,
                           const std::exception* error = nullptr);

private:
    friend class BackgroundSaver;

    /// What this program knows about the save files. All copies of this store share it.
    struct Run {
        std::int64_t number = 0; // of the newest save that was found or written
        /// Digests of the text that each file had when this program last read it, and of the text written
        /// last.
        std::map<std::string, std::string> textsFound;
        std::string textWritten;
        /// Files that couldn't be read while loading, and when. If one is written after that time, another
        /// copy of the game did it.
        std::map<std::string, std::filesystem::file_time_type> unreadFiles;
        std::optional<SaveObstacle> obstacle;

        bool WasUnread(const std::string& file) const;
    };

    /// The key as the cipher takes it, made of the one in the settings.
    static std::string WorkingKey();
    std::string SerializeAndEncrypt(const std::string& key) const;
    /// The text of the next save, with its number.
    std::string MakeNextText(const std::string& key);
    /// True when the file's text is one that this program has loaded or written itself.
    bool IsAsLeft(const std::string& file);
    /// Sets aside files that must not be overwritten. False when a file has a save that this program has
    /// neither loaded nor written: another copy of the game has played on. Save numbers can't show that,
    /// since clocks differ.
    bool ClaimFiles();
    std::optional<SaveObstacle> SaveThroughChain();
    /// For another thread: saves without reporting anything, and returns false if anything is unusual.
    bool SaveQuietly(const std::vector<std::string>& files, const std::string& key);
    std::unique_ptr<KESSaveLoadChain> GetLoadChain() const;
    std::unique_ptr<KESSaveLoadChain> GetSaveChain() const;

    std::string defaultDirectory;
    std::shared_ptr<Run> run = std::make_shared<Run>();
};

} // namespace vorpex
