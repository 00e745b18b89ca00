/*
 * Stores a save in one of several places and reads it back: a pair of files in one or more
 * folders, or the key-value store. Load and Save run a class's own AttemptLoad or AttemptSave and
 * call its failure hook when that returns false. Loading offers what each place holds to
 * KESPlayerPrefs, which decides whether to take it. Saving writes one of the two files in each
 * folder and notes the path, from which IsFileANext picks the other file for the next save.
 * KESSaveLoadFailed ends the chain.
 */
#include "core/save/KESSaveLoadChain.h"

#include "core/containers/KESLogger.h"
#include "core/device/KESUtilDevice.h"
#include "core/save/KESPlayerPrefs.h"
#include "core/save/StoredSave.h"
#include "platform/base/ErrorCollector.h"
#include "platform/device/DataFolder.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/KeyValueStore.h"

#include <algorithm>

namespace vorpex
{
namespace
{

bool Exists(const std::string& path)
{
    std::error_code ignored;
    return std::filesystem::is_regular_file(path, ignored);
}

// Asks the file system instead of comparing text, so two spellings of one folder, or a link to it,
// count as the same. When either folder doesn't exist or can't be examined, the answer is false.
bool IsSameFolder(const Path& one, const Path& other)
{
    std::error_code ignored;
    return std::filesystem::equivalent(one, other, ignored);
}

// The data folder is a second home for saves. It is left out when it is the default directory
// itself, since each save would otherwise write the same file twice.
std::vector<std::string> SaveFolders(const std::string& defaultDirectory)
{
    if (IsSameFolder(defaultDirectory, DataFolder()))
        return {defaultDirectory};
    return {defaultDirectory, DataFolder().string()};
}

/// Each kind of error is reported under a type of its own, so that reports can be counted by it.
void ReportWriteFailure(const FileResult& result, const std::string& path)
{
    static constexpr struct {
        FileError error;
        const char* type;
        const char* text;
    } REPORTS[] = {
        {FileError::AccessDenied, "FileSaveUnauthorizedAccessException",
         "Access to the save file path was denied. The save file path attempted to use was '{0}'"},
        {FileError::NotPermitted, "FileSaveSecurityException",
         "The user does not have the required permissions. The save file path attempted to use was '{0}'"},
        {FileError::TooManyOpenFiles, "FileSaveOpeningException",
         "PlayerPrefs::Flush() opening file for writing failed: {0}"},
        {FileError::DirectoryMissing, "FileSaveDirectoryNotFoundException",
         "The given path at '{0}' was not valid. The directory could not be found."},
        {FileError::WriteFailed, "FileSaveWriteException",
         "PlayerPrefs was not able to write the encrypted serialized output."},
        {FileError::Other, "FileSaveException",
         "KESPlayerPrefs.SavePrefs: There was an error with the file path provided. (File Path: {0})"},
    };
    const auto* report = std::ranges::find(REPORTS, result.error, [](const auto& row) { return row.error; });
    // An error without a row of its own falls back to the last one, so the row for
    // FileError::Other has to stay at the end of the table.
    if (report == std::end(REPORTS))
        --report;
    const std::runtime_error error(result.message);
    KESPlayerPrefs::LogFailure(report->type, Format(report->text, path), &error);
}

// A missing file and a sound one give no report. A damaged one is reported with the exception's
// details when decrypting threw, and without any when it merely returned false.
void ReportLoadFailure(const StoredSave& found, const std::string& path)
{
    const auto report = [&](const char* type, const char* text) {
        KESPlayerPrefs::LogFailure(type, Format(text, path), found.problem ? &*found.problem : nullptr);
    };
    if (found.state == StoredSave::State::Unread)
        report("DirectoryException", "Unknown exception thrown when loading from directory. File was: [{0}]");
    else if (found.state == StoredSave::State::Damaged && found.problem)
        report("FileDecryptionException", "Exception thrown when decrypting file data. File was: {0}");
    else if (found.state == StoredSave::State::Damaged)
        report("FileDecryptionFail", "Failed to decrypt the data stored in the file. File was: {0}");
}

/// Also deletes its temporary files, and the damaged versions that were renamed.
void DeleteSaveFile(const std::string& path)
{
    std::error_code error;
    std::filesystem::remove(path, error);
    if (error)
        KESLogger::LogError("Can't delete " + path + ": " + error.message());
    RemoveUnfinishedWrites(path);
    RemoveFilesSetAside(path);
}

} // namespace

bool KESSaveLoadChain::Load(KESPlayerPrefs& playerPrefs)
{
    const bool isLoaded = AttemptLoad(playerPrefs);
    if (!isLoaded)
        LoadFailed();
    return isLoaded;
}

bool KESSaveLoadChain::Save(const std::string& saveData)
{
    const bool isSaved = AttemptSave(saveData);
    if (!isSaved)
        SaveFailed();
    return isSaved;
}

std::string KESFileSaveLoad::GetFilePathA(const std::string& directory)
{
    return (Path(directory) / FILENAME_A).string();
}

std::string KESFileSaveLoad::GetFilePathB(const std::string& directory)
{
    return (Path(directory) / FILENAME_B).string();
}

// Keeps the folder and swaps the name: saves/KESPlayerPrefsA.txt gives saves/KESPlayerPrefsB.txt.
// Any name other than FILENAME_A gives A.
std::string KESFileSaveLoad::GetAlternateFilePath(const std::string& pathToFile)
{
    const Path path(pathToFile);
    return (path.parent_path() / (path.filename() == FILENAME_A ? FILENAME_B : FILENAME_A)).string();
}

std::optional<std::string> KESFileSaveLoad::GetLastFileSavedPath()
{
    const KeyValueStore& values = KeyValueStore::Shared();
    return values.HasKey(LAST_SAVE_FILE_KEY) ? std::optional(values.GetText(LAST_SAVE_FILE_KEY))
                                             : std::nullopt;
}

// With nothing noted, A comes first. A noted B gives A, and a noted A gives B; only the file name
// counts, whatever folder the path lies in.
bool KESFileSaveLoad::IsFileANext()
{
    const std::string last = GetLastFileSavedPath().value_or("");
    return last.empty() || Path(last).filename() == FILENAME_B;
}

// Each folder gets the same letter, since the choice rests on one noted path. With two folders and
// A noted last, the result is B in the default directory, then B in the data folder.
std::vector<std::string> KESFileSaveLoad::GetNextFilePaths(const std::string& argDefaultDirectory)
{
    std::vector<std::string> paths;
    for (const std::string& folder : SaveFolders(argDefaultDirectory))
        paths.push_back(IsFileANext() ? GetFilePathA(folder) : GetFilePathB(folder));
    return paths;
}

// Both keys change together: the method key tells HasLastSave that the newest save is in a file
// and no longer in the key-value store.
void KESFileSaveLoad::NoteLastFileSaved(const std::string& path)
{
    KeyValueStore& values = KeyValueStore::Shared();
    values.SetText(LAST_SAVE_FILE_KEY, path);
    values.SetText(KESPlayerPrefsSaveLoad::LAST_SAVE_METHOD_KEY, FILE_SAVE_METHOD_VALUE);
}

// Lists both files of a folder before going on to the next. Two save folders and the Android one
// give six paths, or four when the default directory is the data folder. The files need not exist.
std::vector<std::string> KESFileSaveLoad::GetPossibleFilePaths(const std::string& argDefaultDirectory,
                                                               bool checkFileAFirst)
{
    std::vector<std::string> folders = SaveFolders(argDefaultDirectory);
    folders.push_back(Format(ALT_ANDROID_PATH, DeviceFacts::Current().packageId));
    std::vector<std::string> paths;
    for (const std::string& folder : folders) {
        const std::string first = checkFileAFirst ? GetFilePathA(folder) : GetFilePathB(folder);
        paths.insert(paths.end(), {first, GetAlternateFilePath(first)});
    }
    return paths;
}

bool KESFileSaveLoad::AttemptLoad(KESPlayerPrefs& playerPrefs)
{
    const std::vector<std::string> paths = GetPossibleFilePaths(defaultDirectory, useFileAFirst);
    std::string unread;
    // A save that was taken leaves its path both in the loaded values and in the key-value store.
    // A later file changes the note only when it is taken too, so the note ends up naming the save
    // that is in memory.
    const auto offer = [&](const std::string& path, const StoredSave& found) {
        if (!playerPrefs.Offer(path, found))
            return;
        playerPrefs.SetValue(LAST_SAVE_FILE_KEY, path);
        KeyValueStore::Shared().SetText(LAST_SAVE_FILE_KEY, path); // the next save overwrites the other file
    };
    for (const std::string& path : paths) {
        const StoredSave found = StoredSave::InFile(path);
        if (playerPrefs.IsEmpty()) // with a sound save loaded, the other files don't matter
            ReportLoadFailure(found, path);
        if (found.state == StoredSave::State::Unread)
            unread = path;
        offer(path, found);
        RemoveUnfinishedWrites(path);
    }
    // Comes before the renamed copies are tried: the file that couldn't be read may hold a newer,
    // undamaged save, and going on with an old copy would hide that.
    if (playerPrefs.IsEmpty() && !unread.empty())
        throw UnreadableSave(unread);

    for (const std::string& path : paths) {
        for (const Path& kept : FilesSetAside(path)) {
            const ErrorCollector complaints; // its damage was reported before it was renamed
            offer(kept, StoredSave::InText(ReadFile(kept).value_or("")));
        }
    }
    // A first start has no noted path, so finding nothing is reported only when a file was saved
    // or loaded before.
    if (playerPrefs.IsEmpty() && GetLastFileSavedPath())
        KESPlayerPrefs::LogFailure(
            "SavedFileNotFound",
            Format("File not found but expected. Expected location was: [{0}]", paths.front()));
    return !playerPrefs.IsEmpty();
}

// Stops at the first file that could be written. With useFileAFirst the order is A, then B.
// writeFile must be set: an empty std::function throws std::bad_function_call when called.
std::optional<std::string> KESFileSaveLoad::WriteToDirectory(const std::string& directory,
                                                             const std::string& text) const
{
    const std::string preferred = useFileAFirst ? GetFilePathA(directory) : GetFilePathB(directory);
    for (const std::string& path : {preferred, GetAlternateFilePath(preferred)}) {
        const FileResult result = writeFile(path, text);
        if (!result.closingProblem.empty()) {
            const std::runtime_error error(result.closingProblem);
            KESPlayerPrefs::LogFailure("FileSaveFlushException", "Exception when closing save stream.",
                                       &error);
        }
        if (result)
            return path;
        ReportWriteFailure(result, path);
    }
    return std::nullopt;
}

bool KESFileSaveLoad::AttemptSave(const std::string& saveData)
{
    std::optional<std::string> written;
    // The write sits in the initializer of the if, so it runs for each folder even after one has
    // succeeded. `written` keeps the first success: if the default directory fails and the data
    // folder works, it names the file in the data folder.
    for (const std::string& folder : SaveFolders(defaultDirectory))
        if (const auto path = WriteToDirectory(folder, saveData); !written)
            written = path;
    if (!written)
        return false;

    NoteLastFileSaved(*written);
    // If this fails, the save still counts: the next load compares all files.
    if (const FileResult result = KeyValueStore::Shared().Flush(); !result) {
        const std::runtime_error error(result.message);
        KESPlayerPrefs::LogFailure("FilePlayerPrefsException",
                                   "Failed to save to file location in Engine Player Prefs", &error);
    }
    return true;
}

bool KESFileSaveLoad::DoPlayerPrefsFilesExist(const std::string& argDefaultDirectory, bool searchAltLocations)
{
    if (searchAltLocations)
        return std::ranges::any_of(GetPossibleFilePaths(argDefaultDirectory, true), Exists);
    return Exists(GetFilePathA(argDefaultDirectory)) || Exists(GetFilePathB(argDefaultDirectory));
}

void KESFileSaveLoad::DeleteAllFilesOnDisk(const std::string& directory)
{
    KeyValueStore::Shared().DeleteKey(LAST_SAVE_FILE_KEY);
    DeleteSaveFile(GetFilePathA(directory));
    DeleteSaveFile(GetFilePathB(directory));
}

void KESFileSaveLoad::DeleteAllFilesOnDiskInKnownDirectories()
{
    for (const std::string& path : GetPossibleFilePaths(KESUtil::GetPersistentDataPath(), true))
        DeleteSaveFile(path);
}

bool KESPlayerPrefsSaveLoad::AttemptLoad(KESPlayerPrefs& playerPrefs)
{
    constexpr const char* TYPE = "PlayerPrefsLoadException";
    constexpr const char* TEXT = "Unknown exception thrown when loading from PlayerPrefs";
    const std::string saved = KeyValueStore::Shared().GetText(PLAYER_PREFS_SAVE_KEY);
    if (saved.empty())
        return false;
    const StoredSave found = StoredSave::InText(saved);
    if (found.problem)
        KESPlayerPrefs::LogFailure(TYPE, TEXT, &*found.problem);
    if (found.state == StoredSave::State::Damaged)
        KESPlayerPrefs::LogFailure(TYPE, TEXT);
    return playerPrefs.Offer(PLAYER_PREFS_SAVE_KEY, found);
}

// Both values go out with the same flush. The method key is what makes HasLastSave true until a
// file save overwrites it.
bool KESPlayerPrefsSaveLoad::AttemptSave(const std::string& saveData)
{
    KeyValueStore& values = KeyValueStore::Shared();
    values.SetText(PLAYER_PREFS_SAVE_KEY, saveData);
    values.SetText(LAST_SAVE_METHOD_KEY, PLAYER_PREFS_METHOD_VALUE);
    const FileResult result = values.Flush();
    if (result)
        return true;
    const std::runtime_error error(result.message);
    KESPlayerPrefs::LogFailure("PlayerPrefsSaveException", "Unknown error when saving to Engine PlayerPrefs",
                               &error);
    return false;
}

bool KESPlayerPrefsSaveLoad::HasLastSave()
{
    return KeyValueStore::Shared().GetText(LAST_SAVE_METHOD_KEY) == PLAYER_PREFS_METHOD_VALUE;
}

bool KESPlayerPrefsSaveLoad::DoesPlayerPrefsSaveDataExist()
{
    return !KeyValueStore::Shared().GetText(PLAYER_PREFS_SAVE_KEY).empty();
}

// Empties the whole key-value store, not just the save: the noted file path and save method go
// too, along with all other keys.
void KESPlayerPrefsSaveLoad::DeleteKnownPlayerDataFromPlayerPrefs()
{
    KeyValueStore::Shared().DeleteAll();
    if (const FileResult result = KeyValueStore::Shared().Flush(); !result)
        KESLogger::LogException(std::runtime_error(result.message));
}

// Returns true even with nothing loaded, so LoadFailed isn't called here and an empty store counts
// as a first start. Only a save that is present in the key-value store but wasn't loaded is
// reported.
bool KESSaveLoadFailed::AttemptLoad(KESPlayerPrefs& playerPrefs)
{
    if (playerPrefs.IsEmpty() &&
        KeyValueStore::Shared().HasKey(KESPlayerPrefsSaveLoad::PLAYER_PREFS_SAVE_KEY))
        KESPlayerPrefs::LogFailure("FailedToLoadAll",
                                   "No file was loaded, and player prefs could not be loaded either.");
    return true;
}

bool KESSaveLoadFailed::AttemptSave(const std::string&)
{
    KESLogger::LogError("All attempts to save have failed!");
    return false;
}

} // namespace vorpex
