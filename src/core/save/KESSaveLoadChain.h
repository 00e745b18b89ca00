// The places where a save can be stored: files, and the key-value store for when these fail.
#pragma once

#include "platform/base/Files.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace vorpex
{

class KESPlayerPrefs;

class KESSaveLoadChain
{
public:
    explicit KESSaveLoadChain(std::unique_ptr<KESSaveLoadChain> argNextChain = nullptr)
        : nextChain(std::move(argNextChain))
    {
    }
    virtual ~KESSaveLoadChain() = default;

    std::unique_ptr<KESSaveLoadChain> nextChain;

    virtual void LoadFailed() {}
    /// Loads the save stored here if it is newer than the one already loaded. Returns whether it did.
    virtual bool AttemptLoad(KESPlayerPrefs& playerPrefs) = 0;
    virtual bool AttemptSave(const std::string& saveData) = 0;
    virtual void SaveFailed() {}

    /// These try this place only; KESPlayerPrefs goes on with nextChain.
    bool Load(KESPlayerPrefs& playerPrefs);
    bool Save(const std::string& saveData);
};

/// Writes two files in turn, so that an interrupted save leaves the previous one intact.
class KESFileSaveLoad : public KESSaveLoadChain
{
public:
    static constexpr const char* FILENAME_A = "KESPlayerPrefsA.txt";
    static constexpr const char* FILENAME_B = "KESPlayerPrefsB.txt";
    static constexpr const char* LAST_SAVE_FILE_KEY = "KES_LastSaveFile";
    static constexpr const char* FILE_SAVE_METHOD_VALUE = "FileSave";
    static constexpr const char* ALT_ANDROID_PATH = "/data/user/0/{0}/files/";

    using WriteFile = std::function<FileResult(const std::string& file, const std::string& text)>;

    /// Only saving needs to write.
    KESFileSaveLoad(std::unique_ptr<KESSaveLoadChain> argNextChain, std::string argDefaultDirectory,
                    bool argUseFileAFirst, WriteFile argWriteFile = {})
        : KESSaveLoadChain(std::move(argNextChain)), defaultDirectory(std::move(argDefaultDirectory)),
          useFileAFirst(argUseFileAFirst), writeFile(std::move(argWriteFile))
    {
    }

    /// Throws UnreadableSave when no save was loaded and the disk failed to read one of the files.
    bool AttemptLoad(KESPlayerPrefs& playerPrefs) override;
    bool AttemptSave(const std::string& saveData) override;

    static std::string GetFilePathA(const std::string& directory);
    static std::string GetFilePathB(const std::string& directory);
    static std::string GetAlternateFilePath(const std::string& pathToFile);
    /// Nothing before the first save.
    static std::optional<std::string> GetLastFileSavedPath();
    static bool IsFileANext();
    /// What the next save writes when nothing fails: one file in each folder that keeps saves.
    static std::vector<std::string> GetNextFilePaths(const std::string& argDefaultDirectory);
    /// Notes the path in the key-value store, which the caller has to flush.
    static void NoteLastFileSaved(const std::string& path);
    /// All paths where a save file may be. GetLastFileSavedPath isn't among them: in a copied data folder it
    /// still names the original's file.
    static std::vector<std::string> GetPossibleFilePaths(const std::string& argDefaultDirectory,
                                                         bool checkFileAFirst);
    static bool DoPlayerPrefsFilesExist(const std::string& argDefaultDirectory, bool searchAltLocations);
    /// Also deletes the damaged files that were renamed.
    static void DeleteAllFilesOnDisk(const std::string& directory);
    static void DeleteAllFilesOnDiskInKnownDirectories();

private:
    /// Returns the path of the file written, or nothing when both failed.
    std::optional<std::string> WriteToDirectory(const std::string& directory, const std::string& text) const;

    std::string defaultDirectory;
    bool useFileAFirst;
    WriteFile writeFile;
};

/// The plain key-value store, for when no file can be written.
class KESPlayerPrefsSaveLoad : public KESSaveLoadChain
{
public:
    static constexpr const char* PLAYER_PREFS_SAVE_KEY = "PlayerPrefsStorage";
    static constexpr const char* PLAYER_PREFS_METHOD_VALUE = "EnginePlayerPrefsSave";
    static constexpr const char* LAST_SAVE_METHOD_KEY = "KES_LastSaveMethod";

    using KESSaveLoadChain::KESSaveLoadChain;
    bool AttemptLoad(KESPlayerPrefs& playerPrefs) override;
    bool AttemptSave(const std::string& saveData) override;

    /// Whether the last save went here. The next load then looks here first.
    static bool HasLastSave();
    static bool DoesPlayerPrefsSaveDataExist();
    static void DeleteKnownPlayerDataFromPlayerPrefs();
};

/// The end of the chain: a first start, or no place left to try.
class KESSaveLoadFailed : public KESSaveLoadChain
{
public:
    using KESSaveLoadChain::KESSaveLoadChain;
    bool AttemptLoad(KESPlayerPrefs& playerPrefs) override;
    /// Reports that nothing was saved, and returns false.
    bool AttemptSave(const std::string& saveData) override;
};

} // namespace vorpex
