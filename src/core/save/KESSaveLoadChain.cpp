#include "core/save/KESSaveLoadChain.h"

#include "core/containers/KESLogger.h"
#include "core/device/KESUtilDevice.h"
#include "core/save/KESPlayerPrefs.h"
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

bool IsSameFolder(const Path& one, const Path& other)
{
    std::error_code ignored;
    return std::filesystem::equivalent(one, other, ignored);
}

std::vector<std::string> SaveFolders(const std::string& defaultDirectory)
{
    if (IsSameFolder(defaultDirectory, DataFolder()))
        return {defaultDirectory};
    return {defaultDirectory, DataFolder().string()};
}

/// Each kind of trouble has its own name in the reports.
void ReportWriteFailure(const FileResult& result, const std::string& path)
{
    const std::runtime_error error(result.message);
    const auto report = [&error](const char* type, const std::string& text) {
        KESPlayerPrefs::LogFailure(type, text, &error);
    };
    switch (result.error) {
    case FileError::None:
        break;
    case FileError::AccessDenied:
        report(
            "FileSaveUnauthorizedAccessException",
            Format("Access to the save file path was denied. The save file path attempted to use was '{0}'",
                   path));
        break;
    case FileError::NotPermitted:
        report("FileSaveSecurityException",
               Format("The user does not have the required permissions. The save file path attempted to use "
                      "was '{0}'",
                      path));
        break;
    case FileError::TooManyOpenFiles:
        report("FileSaveOpeningException",
               Format("PlayerPrefs::Flush() opening file for writing failed: {0}", path));
        break;
    case FileError::DirectoryMissing:
        report("FileSaveDirectoryNotFoundException",
               Format("The given path at '{0}' was not valid. The directory could not be found.", path));
        break;
    case FileError::WriteFailed:
        report("FileSaveWriteException",
               "PlayerPrefs was not able to write the encrypted serialized output.");
        break;
    case FileError::NotFound:
    case FileError::Other:
        report(
            "FileSaveException",
            Format(
                "KESPlayerPrefs.SavePrefs: There was an error with the file path provided. (File Path: {0})",
                path));
        break;
    }
}

/// Why a file gave no save. Without a type there is no such file.
struct LoadFailure {
    std::string type;
    std::string text;
    std::optional<std::runtime_error> cause;
    bool isUnread = false; // so it may be sound
};

/// Fills the store from one file.
std::optional<LoadFailure> LoadFile(const std::string& path, KESPlayerPrefs& store)
{
    FileResult result;
    const auto text = ReadPlayersFile(path, result);
    if (result.error == FileError::NotFound)
        return LoadFailure();
    if (result.error == FileError::DirectoryMissing)
        return LoadFailure{"DirectoryInaccessible",
                           Format("Directory could not be accessed or found. File was: [{0}]", path)};
    if (!text)
        return LoadFailure{
            "DirectoryException",
            Format("Unknown exception thrown when loading from directory. File was: [{0}]", path),
            std::runtime_error(result.message), true};
    try {
        if (!text->empty() && store.DecryptAndDeserialize(*text))
            return std::nullopt;
        return LoadFailure{"FileDecryptionFail",
                           Format("Failed to decrypt the data stored in the file. File was: {0}", path)};
    } catch (const std::exception& error) {
        return LoadFailure{"FileDecryptionException",
                           Format("Exception thrown when decrypting file data. File was: {0}", path),
                           std::runtime_error(error.what())};
    }
}

} // namespace

bool KESSaveLoadChain::Load(KESPlayerPrefs& argPlayerPrefs)
{
    const bool isLoaded = AttemptLoad(argPlayerPrefs);
    if (!isLoaded)
        LoadFailed();
    return isLoaded;
}

bool KESSaveLoadChain::Save(const std::string& argSaveData)
{
    const bool isSaved = AttemptSave(argSaveData);
    if (!isSaved)
        SaveFailed();
    return isSaved;
}

std::string KESFileSaveLoad::GetFilePathA(const std::string& argDirectory)
{
    return (Path(argDirectory) / FILENAME_A).string();
}

std::string KESFileSaveLoad::GetFilePathB(const std::string& argDirectory)
{
    return (Path(argDirectory) / FILENAME_B).string();
}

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

bool KESFileSaveLoad::IsFileANext()
{
    const std::string last = GetLastFileSavedPath().value_or("");
    return last.empty() || Path(last).filename() == FILENAME_B;
}

std::vector<std::string> KESFileSaveLoad::GetFilePaths(const std::string& argDefaultDirectory)
{
    std::vector<std::string> paths;
    for (const std::string& folder : SaveFolders(argDefaultDirectory))
        paths.insert(paths.end(), {GetFilePathA(folder), GetFilePathB(folder)});
    return paths;
}

std::vector<std::string> KESFileSaveLoad::GetNextFilePaths(const std::string& argDefaultDirectory)
{
    std::vector<std::string> paths;
    for (const std::string& folder : SaveFolders(argDefaultDirectory))
        paths.push_back(IsFileANext() ? GetFilePathA(folder) : GetFilePathB(folder));
    return paths;
}

void KESFileSaveLoad::NoteLastFileSaved(const std::string& path)
{
    KeyValueStore& values = KeyValueStore::Shared();
    values.SetText(LAST_SAVE_FILE_KEY, path);
    values.SetText(KESPlayerPrefsSaveLoad::LAST_SAVE_METHOD_KEY, FILE_SAVE_METHOD_VALUE);
}

std::vector<std::string> KESFileSaveLoad::GetPossibleFilePaths(const std::string& argDefaultDirectory,
                                                               bool checkFileAFirst)
{
    const std::string folders[] = {argDefaultDirectory, DataFolder().string(),
                                   Format(ALT_ANDROID_PATH, DeviceFacts::Current().packageId)};
    std::vector<std::string> paths;
    const auto addPair = [&paths](const std::string& folder, bool isFileAFirst) {
        const std::string path = isFileAFirst ? GetFilePathA(folder) : GetFilePathB(folder);
        if (std::ranges::find(paths, path) == paths.end())
            paths.insert(paths.end(), {path, GetAlternateFilePath(path)});
    };
    const Path last = GetLastFileSavedPath().value_or("");
    for (const std::string& folder : folders)
        if (IsSameFolder(folder, last.parent_path()))
            addPair(folder, last.filename() == FILENAME_A);
    for (const std::string& folder : folders)
        addPair(folder, checkFileAFirst);
    return paths;
}

bool KESFileSaveLoad::AttemptLoad(KESPlayerPrefs& argPlayerPrefs)
{
    const std::vector<std::string> candidates = GetPossibleFilePaths(defaultDirectory, useFileAFirst);
    // A start can be cut off between writing a file and noting down that it is the last one, so the files
    // themselves tell which is the newest.
    std::unique_ptr<KESPlayerPrefs> newest;
    std::string newestPath;
    std::string unreadFile;
    for (const std::string& path : candidates) {
        auto found = std::make_unique<KESPlayerPrefs>(defaultDirectory);
        const auto failure = LoadFile(path, *found);
        if (!failure) {
            if (!newest || found->saveNumber() > newest->saveNumber()) {
                newest = std::move(found);
                newestPath = path;
            }
        } else if (!failure->type.empty()) {
            if (!newest) // damage to an older file costs the player nothing
                KESPlayerPrefs::LogFailure(failure->type, failure->text,
                                           failure->cause ? &*failure->cause : nullptr);
            if (SavesInto(Path(path).parent_path()))
                argPlayerPrefs.unreadableFiles.push_back(path);
            if (failure->isUnread)
                unreadFile = path;
        }
    }
    if (!newest && !unreadFile.empty())
        throw UnreadableSave(unreadFile);
    for (const std::string& path : candidates) {
        RemoveUnfinishedWrites(path);
        for (const Path& kept : FilesSetAside(path)) {
            const auto number = KESPlayerPrefs::SaveNumberIn(ReadFile(kept).value_or(""));
            auto found = std::make_unique<KESPlayerPrefs>(defaultDirectory);
            if (number && (!newest || *number > newest->saveNumber()) && !LoadFile(kept, *found)) {
                newest = std::move(found);
                newestPath = kept;
            }
        }
    }

    const auto expected = GetLastFileSavedPath();
    if (!newest) {
        if (expected)
            KESPlayerPrefs::LogFailure(
                "SavedFileNotFound",
                Format("File not found but expected. Expected location was: [{0}]", candidates.front()));
        return false;
    }
    if (expected != newestPath) // so the next save spares this one
        KeyValueStore::Shared().SetText(LAST_SAVE_FILE_KEY, newestPath);
    argPlayerPrefs.DeleteAll();
    argPlayerPrefs.TakeEntriesOf(*newest);
    argPlayerPrefs.SetValue(LAST_SAVE_FILE_KEY, newestPath);
    return true;
}

bool KESFileSaveLoad::SavesInto(const Path& folder) const
{
    return IsSameFolder(folder, defaultDirectory) || IsSameFolder(folder, DataFolder());
}

std::optional<std::string> KESFileSaveLoad::WriteToDirectory(const std::string& directory,
                                                             const std::string& text) const
{
    const std::string preferred = useFileAFirst ? GetFilePathA(directory) : GetFilePathB(directory);
    for (const std::string& path : {preferred, GetAlternateFilePath(preferred)}) {
        const FileResult result = WriteFileAtomically(path, text);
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

bool KESFileSaveLoad::AttemptSave(const std::string& argSaveData)
{
    std::optional<std::string> written;
    for (const std::string& folder : SaveFolders(defaultDirectory))
        if (const auto path = WriteToDirectory(folder, argSaveData); !written)
            written = path;
    if (!written)
        return false;

    NoteLastFileSaved(*written);
    const FileResult result = KeyValueStore::Shared().Flush();
    if (result)
        return true;
    const std::runtime_error error(result.message);
    KESPlayerPrefs::LogFailure("FilePlayerPrefsException",
                               "Failed to save to file location in Engine Player Prefs", &error);
    return false;
}

bool KESFileSaveLoad::DoPlayerPrefsFilesExist(const std::string& argDefaultDirectory,
                                              bool argSearchAltLocations)
{
    if (argSearchAltLocations)
        return std::ranges::any_of(GetPossibleFilePaths(argDefaultDirectory, true), Exists);
    return Exists(GetFilePathA(argDefaultDirectory)) || Exists(GetFilePathB(argDefaultDirectory));
}

void KESFileSaveLoad::DeleteAllFilesOnDisk(const std::string& argDirectory)
{
    KeyValueStore::Shared().DeleteKey(LAST_SAVE_FILE_KEY);
    for (const std::string& path : {GetFilePathA(argDirectory), GetFilePathB(argDirectory)}) {
        std::error_code ignored;
        std::filesystem::remove(path, ignored);
        RemoveUnfinishedWrites(path);
        RemoveFilesSetAside(path);
    }
}

void KESFileSaveLoad::DeleteAllFilesOnDiskInKnownDirectories()
{
    for (const std::string& path : GetPossibleFilePaths(KESUtil::GetPersistentDataPath(), true)) {
        std::error_code error;
        std::filesystem::remove(path, error);
        if (error)
            KESLogger::LogError("Can't delete " + path + ": " + error.message());
        RemoveUnfinishedWrites(path);
        RemoveFilesSetAside(path);
    }
}

bool KESPlayerPrefsSaveLoad::AttemptLoad(KESPlayerPrefs& argPlayerPrefs)
{
    constexpr const char* type = "PlayerPrefsLoadException";
    constexpr const char* text = "Unknown exception thrown when loading from PlayerPrefs";
    argPlayerPrefs.DeleteAll();
    const std::string saved = KeyValueStore::Shared().GetText(PLAYER_PREFS_SAVE_KEY);
    if (saved.empty())
        return false;
    try {
        if (argPlayerPrefs.DecryptAndDeserialize(saved))
            return !argPlayerPrefs.HasNewerFile(); // written after this, but without its note
    } catch (const std::exception& error) {
        KESPlayerPrefs::LogFailure(type, text, &error);
    }
    KESPlayerPrefs::LogFailure(type, text);
    return false;
}

bool KESPlayerPrefsSaveLoad::AttemptSave(const std::string& argSaveData)
{
    KeyValueStore& values = KeyValueStore::Shared();
    values.SetText(PLAYER_PREFS_SAVE_KEY, argSaveData);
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

void KESPlayerPrefsSaveLoad::DeleteKnownPlayerDataFromPlayerPrefs()
{
    KeyValueStore::Shared().DeleteAll();
    if (const FileResult result = KeyValueStore::Shared().Flush(); !result)
        KESLogger::LogException(std::runtime_error(result.message));
}

bool KESSaveLoadFailed::AttemptLoad(KESPlayerPrefs&)
{
    if (KeyValueStore::Shared().HasKey(KESPlayerPrefsSaveLoad::PLAYER_PREFS_SAVE_KEY))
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
