#include "core/save/KESPlayerPrefs.h"

#include "core/containers/KESLogger.h"
#include "core/save/KESSaveLoadChain.h"
#include "core/save/StoredSave.h"
#include "platform/base/Log.h"
#include "platform/device/Crypto.h"
#include "platform/device/DataFolder.h"
#include "platform/device/KeyValueStore.h"
#include "platform/services/ServiceLog.h"

#include <algorithm>

namespace vorpex
{

KESEvent<const std::string&, const std::string&> KESPlayerPrefs::onSaveLoadFailure;

/// When the file was last written; the earliest possible time if that is unknown.
static std::filesystem::file_time_type LastWriteTime(const std::string& file)
{
    std::error_code ignored;
    return std::filesystem::last_write_time(file, ignored);
}

bool KESPlayerPrefs::SetValue(std::string_view key, KESStorageValue value)
{
    const bool isStored = KESDictionaryStorage::SetValue(key, std::move(value));
    dictionaryChanged |= isStored;
    return isStored;
}

void KESPlayerPrefs::DeleteKey(std::string_view key)
{
    dictionaryChanged |= dictionary.contains(std::string(key));
    KESDictionaryStorage::DeleteKey(key);
}

void KESPlayerPrefs::DeleteAll()
{
    dictionaryChanged |= !dictionary.empty();
    KESDictionaryStorage::DeleteAll();
}

std::unique_ptr<KESSaveLoadChain> KESPlayerPrefs::GetLoadChain() const
{
    const bool useFileAFirst = !KESFileSaveLoad::IsFileANext(); // begin with the file that was written last
    auto end = std::make_unique<KESSaveLoadFailed>();
    if (KESPlayerPrefsSaveLoad::HasLastSave())
        return std::make_unique<KESPlayerPrefsSaveLoad>(
            std::make_unique<KESFileSaveLoad>(std::move(end), defaultDirectory, useFileAFirst));
    return std::make_unique<KESFileSaveLoad>(std::make_unique<KESPlayerPrefsSaveLoad>(std::move(end)),
                                             defaultDirectory, useFileAFirst);
}

std::unique_ptr<KESSaveLoadChain> KESPlayerPrefs::GetSaveChain() const
{
    return std::make_unique<KESFileSaveLoad>(
        std::make_unique<KESPlayerPrefsSaveLoad>(std::make_unique<KESSaveLoadFailed>()), defaultDirectory,
        KESFileSaveLoad::IsFileANext());
}

void KESPlayerPrefs::LoadPrefs()
{
    DeleteAll();
    *run = {};
    // Tries every place: if the program was killed right after a save, the note of the newest place is out of
    // date.
    const auto chain = GetLoadChain();
    for (KESSaveLoadChain* link = chain.get(); link; link = link->nextChain.get()) {
        try {
            link->Load(*this);
        } catch (const UnreadableSave&) {
            throw;
        } catch (const std::exception& error) {
            KESLogger::LogError("Exception raised during loading process! Moving to next chain!\n" +
                                std::string(error.what()));
        }
    }
    if (dictionary.empty() && DoesPlayerPrefsDataExist(defaultDirectory))
        run->number = 1; // a low number, so that the older files win if they can be read again
}

bool KESPlayerPrefs::Offer(const std::string& place, const StoredSave& found)
{
    if (found.state == StoredSave::State::Unread)
        run->unreadFiles[place] =
            std::max(LastWriteTime(place), std::filesystem::file_time_type::clock::now());
    if (found.state != StoredSave::State::Sound)
        return false;
    run->textsFound[place] = found.digest;
    if (!dictionary.empty() && found.content.saveNumber() <= saveNumber())
        return false;
    dictionary = found.content.dictionary;
    run->number = found.content.saveNumber();
    return true;
}

bool KESPlayerPrefs::HasBegunAnew() const
{
    return run->number < TimeSpan::TICKS_PER_DAY; // numbers from the clock are far higher
}

bool KESPlayerPrefs::Run::WasUnread(const std::string& file) const
{
    const auto found = unreadFiles.find(file);
    return found != unreadFiles.end() && LastWriteTime(file) <= found->second;
}

bool KESPlayerPrefs::IsAsLeft(const std::string& file)
{
    const auto text = ReadFile(file);
    if (!text)
        return !run->unreadFiles.contains(file);
    const std::string digest = Md5Hex(*text);
    const auto hasIt = [&digest](const auto& known) { return known.second == digest; };
    if (digest != run->textWritten && std::ranges::none_of(run->textsFound, hasIt))
        return false;
    run->textsFound[file] = digest;
    return true;
}

bool KESPlayerPrefs::ClaimFiles()
{
    for (const std::string& file : KESFileSaveLoad::GetFilePaths(defaultDirectory)) {
        if (IsAsLeft(file))
            continue;
        const StoredSave found = StoredSave::InFile(file);
        const bool wasUnread = run->WasUnread(file);
        if (found.state == StoredSave::State::Sound && !wasUnread)
            return false;
        if (found.state == StoredSave::State::Damaged || wasUnread)
            if (const FileResult result = SetFileAside(file); !result)
                KESLogger::LogError(result.message);
    }
    run->unreadFiles.clear();
    return true;
}

std::string KESPlayerPrefs::MakeNextText(const std::string& key)
{
    // Numbers follow the clock, so that saves from several computers stay in order, and never decrease. A
    // game that had to start over because its files were damaged counts from 1 instead: if those files can be
    // read again, they win.
    const bool countsFromOne = run->number > 0 && HasBegunAnew();
    run->number = countsFromOne ? run->number + 1 : std::max(run->number + 1, Clock::UtcNow().Ticks());
    std::string text = SerializeAndEncrypt(key);
    if (text.empty() && !dictionary.empty())
        throw std::runtime_error("The text of the save can't be enciphered.");
    run->textWritten = Md5Hex(text);
    return text;
}

void KESPlayerPrefs::SavePrefs()
{
    if (!dictionaryChanged)
        return;
    run->obstacle = SaveThroughChain();
    dictionaryChanged = run->obstacle.has_value();
}

std::optional<SaveObstacle> KESPlayerPrefs::SaveThroughChain()
{
    std::string text;
    try {
        const std::string key = WorkingKey(); // without a key, all files would seem damaged
        if (!ClaimFiles()) {
            LogWarning("Nothing is saved: another copy of the game has saved in " + defaultDirectory +
                       " meanwhile.");
            return SaveObstacle::NewerSave;
        }
        text = MakeNextText(key);
    } catch (const std::exception& error) {
        LogFailure("SaveSerializationException", "Exception thrown when serializing data", &error);
        return SaveObstacle::NoPlaceLeft;
    }

    KeepDataFolder();
    if (dictionary.empty())
        DeleteAllFilesOnDisk(defaultDirectory);
    const auto chain = GetSaveChain();
    for (KESSaveLoadChain* link = chain.get(); link; link = link->nextChain.get()) {
        try {
            if (link->Save(text))
                return std::nullopt;
        } catch (const std::exception& error) {
            KESLogger::LogError("Failed to save data! Moving to next chain!\n" + std::string(error.what()));
        }
    }
    return SaveObstacle::NoPlaceLeft;
}

bool KESPlayerPrefs::SaveQuietly(const std::vector<std::string>& files, const std::string& key)
{
    const auto isAsLeft = [this](const std::string& file) { return IsAsLeft(file); };
    if (!std::ranges::all_of(KESFileSaveLoad::GetFilePaths(defaultDirectory), isAsLeft))
        return false;
    try {
        const std::string text = MakeNextText(key);
        const auto write = [&text](const std::string& file) { return bool(WriteFileAtomically(file, text)); };
        return std::ranges::all_of(files, write);
    } catch (const std::exception&) {
        return false;
    }
}

bool KESPlayerPrefs::DoesPlayerPrefsDataExist(const std::string& folder)
{
    return KESFileSaveLoad::DoPlayerPrefsFilesExist(folder, true) ||
           KESPlayerPrefsSaveLoad::DoesPlayerPrefsSaveDataExist();
}

void KESPlayerPrefs::DeleteAllFilesOnDisk(const std::string& folder)
{
    KESFileSaveLoad::DeleteAllFilesOnDisk(folder);
}

void KESPlayerPrefs::ClearAllPlayerPrefsSaveData(const std::string& folder)
{
    DeleteAllFilesOnDisk(folder);
    EraseServiceLog();
    KeyValueStore::Shared().DeleteAll();
    KeyValueStore::Shared().Flush();
}

void KESPlayerPrefs::LogFailure(const std::string& failType, const std::string& failDesc,
                                const std::exception* error)
{
    if (error)
        KESLogger::LogExceptionWithDetails(failType, failDesc, *error);
    else
        KESLogger::LogException(std::runtime_error(Format("{0}: {1} {2}", failType, failDesc, "")));
    onSaveLoadFailure.Trigger(failType, failDesc);
}

} // namespace vorpex
