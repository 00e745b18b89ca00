// The save store: all the player's progress as one enciphered text.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/save/KESDictionaryStorage.h"
#include "platform/base/Files.h"

#include <map>
#include <memory>
#include <optional>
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
    /// While the whole game writes its values anew, a key that comes twice is a mistake.
    bool takesEachKeyOnce = false;
    /// Whether anything has changed since the last completed save.
    bool dictionaryChanged = false;
    bool IsEmpty() const { return dictionary.empty(); }

    /// "key : value : type ; key : value : type": separators inside keys and values stand behind a backslash.
    std::string Serialize() const;
    /// Adds the entries of a text. A damaged entry is reported and skipped; a value that can't be read and a
    /// repeated key throw.
    void Deserialize(std::string_view text);
    /// With three more entries at the end: the game's name, the save's number, and a digest of all the text
    /// before the digest.
    std::string SerializeAndEncrypt() const;
    /// False when the text is no save or doesn't match its digest, and throws when another game wrote it. One
    /// without a digest or a name loads.
    bool DecryptAndDeserialize(std::string_view text);

    /// Loads the newest sound save of all places; the store is empty when there is none. Throws
    /// UnreadableSave.
    void LoadPrefs();
    /// Saves into the first place that takes it. `dictionaryChanged` stays set when none does.
    void SavePrefs();
    /// Whether the newest save, perhaps one in the background, has found a place. Answers once for each save.
    std::optional<bool> TakeOutcome() { return std::exchange(run->isSaved, std::nullopt); }

    /// Counts up with each save, over all runs: of several sound copies the highest is the newest. 0 in saves
    /// of older versions.
    std::int64_t SaveNumber() const { return run->number; }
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

    /// What all copies of this store share.
    struct Run {
        std::int64_t number = 0; // of the newest save that was found or written
        /// What this run has read or written, by file.
        std::map<std::string, std::string> knownTexts;
        std::optional<bool> isSaved; // how the newest save went, until somebody asks
    };

    /// The key as the cipher takes it, made of the one in the settings.
    static std::string WorkingKey();
    std::string SerializeAndEncrypt(const std::string& key) const;
    /// The text of the next save, with its number.
    std::string MakeNextText(const std::string& key);
    /// Overwrites only what this run has read there or written itself. Anything else may be the player's
    /// progress, such as a save that couldn't be read for a moment or was put back during play: it is
    /// renamed, and takes part at the next start.
    FileResult WriteSaveFile(const std::string& file, const std::string& text) const;
    bool SaveThroughChain();
    /// For another thread: saves without reporting anything, and returns false if anything is unusual.
    bool SaveQuietly(const std::vector<std::string>& files, const std::string& key);
    std::unique_ptr<KESSaveLoadChain> GetLoadChain() const;
    std::unique_ptr<KESSaveLoadChain> GetSaveChain() const;

    std::string defaultDirectory;
    std::shared_ptr<Run> run = std::make_shared<Run>();
};

} // namespace vorpex
