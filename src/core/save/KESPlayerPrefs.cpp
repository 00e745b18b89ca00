/*
 * Turns the table of values into a numbered text and moves it between memory and several places.
 * LoadPrefs walks the whole load chain, whose links hand their finds to Offer, and the highest
 * number wins. SavePrefs makes one text and stops at the first link that takes it. WriteSaveFile
 * compares a file with knownTexts, filled by loading and by earlier writes, before it replaces it.
 * Copies of a store share run, so a save of a copy advances the same number.
 */
#include "core/save/KESPlayerPrefs.h"

#include "core/containers/KESLogger.h"
#include "core/save/KESSaveLoadChain.h"
#include "core/save/StoredSave.h"
#include "platform/device/DataFolder.h"
#include "platform/device/KeyValueStore.h"
#include "platform/services/ServiceLog.h"

#include <algorithm>
#include <functional>

namespace vorpex
{

KESEvent<const std::string&, const std::string&> KESPlayerPrefs::onSaveLoadFailure;

bool KESPlayerPrefs::SetValue(std::string_view key, KESStorageValue value)
{
    if (takesEachKeyOnce && HasKey(key))
        KESLogger::LogErrorFormat("Two saved values have the key \"{0}\", so one is lost.",
                                  GetKeyWithCurrPrefix(key));
    const bool isStored = KESDictionaryStorage::SetValue(key, std::move(value));
    dictionaryChanged |= isStored;
    return isStored;
}

void KESPlayerPrefs::DeleteKey(std::string_view key)
{
    // Asked before the deletion, because afterwards the key is missing either way.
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
    // Of saves with equal numbers, Offer keeps the one found first, so this order decides between
    // old saves that all have 0.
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
    // Begins with the other file than loading does, so the newest save isn't the first to be
    // replaced. The bound this means that the chain must not outlive the store.
    return std::make_unique<KESFileSaveLoad>(
        std::make_unique<KESPlayerPrefsSaveLoad>(std::make_unique<KESSaveLoadFailed>()), defaultDirectory,
        KESFileSaveLoad::IsFileANext(), std::bind_front(&KESPlayerPrefs::WriteSaveFile, this));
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
            // This one has to reach the caller. Handled like the other errors, it could end in an
            // empty store, as if there were no save.
            throw;
        } catch (const std::exception& error) {
            KESLogger::LogError("Exception raised during loading process! Moving to next chain!\n" +
                                std::string(error.what()));
        }
    }
    // Older versions took the clock's ticks as numbers. So a newer file that can't be read now may have any
    // number up to the present time.
    if (run->number > TimeSpan::TICKS_PER_DAY)
        run->number = std::max(run->number, Clock::UtcNow().Ticks());
}

bool KESPlayerPrefs::Offer(const std::string& place, const StoredSave& found)
{
    if (found.state != StoredSave::State::Sound)
        return false;
    // Noted even when the save is then refused as older, because WriteSaveFile overwrites a file
    // in place only if its text is known.
    run->knownTexts[place] = found.text;
    // An empty store takes any sound save, even one with number 0. After that, a store at 7
    // refuses another 7 and takes an 8.
    if (!dictionary.empty() && found.content.SaveNumber() <= SaveNumber())
        return false;
    dictionary = found.content.dictionary;
    run->number = found.content.SaveNumber();
    return true;
}

FileResult KESPlayerPrefs::WriteSaveFile(const std::string& file, const std::string& text) const
{
    if (FileResult made = MakeDataFolder(); !made)
        return made;
    // A file that this run hasn't met gets an empty known text here, so contents found in it are
    // set aside first.
    std::string& known = run->knownTexts[file];
    if (ReadFile(file) != known)
        if (FileResult result = SetFileAside(file); !result)
            return result;
    FileResult result = WriteFileAtomically(file, text);
    // Only after success: when a write has failed, the next attempt must still compare with the
    // former text.
    if (result)
        known = text;
    return result;
}

std::string KESPlayerPrefs::MakeNextText(const std::string& key)
{
    // Raised before the text is made, because the text contains it. A save that fails later leaves
    // a gap in the numbers, which does no harm, as only their order counts.
    ++run->number;
    std::string text = SerializeAndEncrypt(key);
    if (text.empty() && !dictionary.empty())
        throw std::runtime_error("The text of the save can't be enciphered.");
    return text;
}

void KESPlayerPrefs::SavePrefs()
{
    if (!dictionaryChanged)
        return;
    const bool isSaved = SaveThroughChain();
    dictionaryChanged = !isSaved;
    run->isSaved = isSaved;
}

bool KESPlayerPrefs::SaveThroughChain()
{
    std::string text;
    try {
        text = MakeNextText(WorkingKey());
    } catch (const std::exception& error) {
        LogFailure("SaveSerializationException", "Exception thrown when serializing data", &error);
        return false;
    }

    // Older files of an emptied store would come back at the next load. This stands after the
    // making of the text, so a failure there deletes nothing.
    if (dictionary.empty())
        DeleteAllFilesOnDisk(defaultDirectory);
    const auto chain = GetSaveChain();
    for (KESSaveLoadChain* link = chain.get(); link; link = link->nextChain.get()) {
        try {
            if (link->Save(text))
                return true;
        } catch (const std::exception& error) {
            KESLogger::LogError("Failed to save data! Moving to next chain!\n" + std::string(error.what()));
        }
    }
    return false;
}

bool KESPlayerPrefs::SaveQuietly(const std::vector<std::string>& files, const std::string& key)
{
    try {
        // If this makes save 11 and then fails, the repeat on the main thread makes save 12 of the
        // same values, which wins over any file already written as 11.
        const std::string text = MakeNextText(key);
        return std::ranges::all_of(files, [&](auto& file) { return bool(WriteSaveFile(file, text)); });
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
    // Both branches get here, so a failure without an exception reaches the listeners too.
    onSaveLoadFailure.Trigger(failType, failDesc);
}

} // namespace vorpex
