#include "core/save/KESPlayerPrefs.h"

#include "core/containers/KESLogger.h"
#include "core/save/KESSaveLoadChain.h"
#include "core/util/KESUtilData.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/device/Crypto.h"
#include "platform/device/DataFolder.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/Settings.h"
#include "platform/services/ServiceLog.h"

#include <algorithm>
#include <charconv>

namespace vorpex
{

KESEvent<const std::string&, const std::string&> KESPlayerPrefs::onSaveLoadFailure;

namespace
{

constexpr std::string_view entrySeparator = " ; ";
constexpr std::string_view fieldSeparator = " : ";
// These two entries are part of the text only; the store itself never shows them.
constexpr const char* saveNumberKey = "KES_SaveNumber";
constexpr const char* saveDigestKey = "KES_SaveDigest";

/// The types by their place in KESStorageValue, as the text form has always named them.
constexpr const char* typeNames[] = {"",
                                     "System.String",
                                     "System.Int32",
                                     "System.UInt32",
                                     "System.Boolean",
                                     "System.Single",
                                     "System.Int64",
                                     "System.UInt64",
                                     "System.String"};
static_assert(std::size(typeNames) == std::variant_size_v<KESStorageValue>);

/// In one pass: the levels' records are long, and every shot saves them.
std::string Escape(std::string_view text)
{
    std::string escaped(2 * text.size(), '\\');
    char* next = escaped.data();
    for (const char letter : text) {
        next += letter == '\\' || letter == ';' || letter == ':'; // leaves a backslash standing
        *next++ = letter;
    }
    escaped.resize(next - escaped.data());
    return escaped;
}

std::string Unescape(std::string text)
{
    text = ReplaceAll(std::move(text), "\\;", ";");
    text = ReplaceAll(std::move(text), "\\:", ":");
    return ReplaceAll(std::move(text), "\\\\", "\\");
}

std::string TextOf(const KESStorageValue& stored)
{
    const auto write = [](const auto& value) -> std::string {
        using Kind = std::decay_t<decltype(value)>;
        if constexpr (std::is_same_v<Kind, std::monostate>)
            return {};
        else if constexpr (std::is_same_v<Kind, std::string>)
            return Escape(value);
        else if constexpr (std::is_same_v<Kind, LazyString>)
            return Escape(value());
        else if constexpr (std::is_same_v<Kind, bool>)
            return value ? "True" : "False";
        else if constexpr (std::is_same_v<Kind, float>)
            return ShortestText(value);
        else
            return std::to_string(value);
    };
    return std::visit(write, stored);
}

template <class Integer> KESStorageValue ParseInteger(std::string_view text)
{
    const std::string_view digits = Trim(text);
    Integer number = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (error != std::errc() || end != digits.data() + digits.size())
        throw std::runtime_error("\"" + std::string(text) + "\" is no whole number of its type.");
    return number;
}

KESStorageValue ParseFloat(const std::string& text)
{
    if (const auto number = ParseReal(text))
        return static_cast<float>(*number);
    throw std::runtime_error("\"" + text + "\" is no number.");
}

KESStorageValue ParseBool(const std::string& text)
{
    const std::string_view word = Trim(text);
    if (EqualsIgnoringCase(word, "True") || EqualsIgnoringCase(word, "False"))
        return EqualsIgnoringCase(word, "True");
    throw std::runtime_error("\"" + text + "\" is neither True nor False.");
}

KESStorageValue ParseValue(const std::string& text, const std::string& type)
{
    if (type == "System.String")
        return text;
    if (type == "System.Int32")
        return ParseInteger<std::int32_t>(text);
    if (type == "System.UInt32")
        return ParseInteger<std::uint32_t>(text);
    if (type == "System.Int64")
        return ParseInteger<std::int64_t>(text);
    if (type == "System.UInt64")
        return ParseInteger<std::uint64_t>(text);
    if (type == "System.Boolean")
        return ParseBool(text);
    if (type == "System.Single")
        return ParseFloat(text);
    KESLogger::LogError("Unsupported type: " + type);
    return {};
}

std::vector<std::string> SafeSplit(std::string_view text, std::string_view separator, bool removeEmptyEntries)
{
    std::vector<std::string> pieces;
    std::size_t start = 0;
    for (std::size_t end; (end = text.find(separator, start)) != text.npos; start = end + separator.size())
        if (end > start || !removeEmptyEntries)
            pieces.emplace_back(text.substr(start, end - start));
    if (start < text.size())
        pieces.emplace_back(text.substr(start));
    return pieces;
}

/// The cipher doesn't notice damage: a changed character garbles eight bytes, and the rest deciphers well.
std::string DigestEntryFor(std::string_view text)
{
    return Format(" ; {0} : {1} : System.String", saveDigestKey, Md5Hex(text));
}

/// The text before the digest entry, or all of a text that has none. Nothing when the digest doesn't match.
std::optional<std::string_view> CheckedEntriesOf(std::string_view text)
{
    const std::size_t start = text.rfind(Format(" ; {0} : ", saveDigestKey));
    if (start == text.npos)
        return text;
    const std::string_view entries = text.substr(0, start);
    return text.substr(start) == DigestEntryFor(entries) ? std::optional(entries) : std::nullopt;
}

/// Numbers come from the clock. One that no clock gives would overflow, or go before all later saves.
std::int64_t CheckedNumber(std::int64_t number)
{
    return number >= 0 && number <= DateTime::MaximumTicks ? number : 0;
}

std::optional<std::int64_t> FindSaveNumber(std::string_view text, const std::string& key)
{
    const auto bytes = FromBase64(text);
    const auto clearText = bytes && !bytes->empty() ? DecryptDes(*bytes, key) : std::nullopt;
    const auto entries = clearText ? CheckedEntriesOf(*clearText) : std::nullopt;
    if (!entries)
        return std::nullopt;
    const std::string mark = Format(" ; {0} : ", saveNumberKey);
    const std::size_t place = entries->rfind(mark);
    std::int64_t number = 0;
    if (place != entries->npos)
        std::from_chars(entries->data() + place + mark.size(), entries->data() + entries->size(), number);
    return CheckedNumber(number);
}

} // namespace

std::string KESPlayerPrefs::WorkingKey()
{
    const std::string constant = Settings::Shared().Text("save.key");
    if (constant.size() != 8)
        throw std::runtime_error("The setting save.key must have 8 ASCII characters.");
    const auto shifted = [&](int place, int by) { return static_cast<char>(constant[place] + by); };
    std::string key = constant;
    key[0] = shifted(1, 1);
    key[1] = shifted(0, 1);
    key[4] = shifted(6, 4);
    key[6] = shifted(4, 4);
    return key;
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

std::string KESPlayerPrefs::Serialize() const
{
    std::string text;
    for (const auto& [key, value] : dictionary) {
        if (std::holds_alternative<std::monostate>(value))
            continue; // its type was unknown when it was read
        if (!text.empty())
            text += entrySeparator;
        text += Escape(key);
        text += fieldSeparator;
        text += TextOf(value);
        text += fieldSeparator;
        text += typeNames[value.index()];
    }
    return text;
}

void KESPlayerPrefs::Deserialize(std::string_view text)
{
    std::string lastKey;
    int index = 0;
    for (const std::string& entry : SafeSplit(text, entrySeparator, true)) {
        const std::vector<std::string> parts = SafeSplit(entry, fieldSeparator, false);
        if (parts.size() != 3) {
            LogFailure("DeserializeFail",
                       Format("PlayerPrefs::Deserialize() parameterContent has {0} elements "
                              "| String: {1} | Index: {2} | LastKey: {3}",
                              parts.size(), entry, index, lastKey));
        } else {
            lastKey = Unescape(parts[0]);
            if (dictionary.contains(lastKey))
                throw std::runtime_error("The key \"" + lastKey + "\" stands there twice.");
            dictionary[lastKey] = ParseValue(Unescape(parts[1]), parts[2]);
        }
        ++index;
    }
}

std::string KESPlayerPrefs::SerializeAndEncrypt() const
{
    return SerializeAndEncrypt(WorkingKey());
}

std::string KESPlayerPrefs::SerializeAndEncrypt(const std::string& key) const
{
    std::string text = Serialize();
    if (!text.empty()) {
        text += Format(" ; {0} : {1} : System.Int64", saveNumberKey, std::to_string(_saveNumber));
        text += DigestEntryFor(text);
    }
    return KESUtil::DESEncryptToBase64(text, key);
}

bool KESPlayerPrefs::DecryptAndDeserialize(std::string_view text)
{
    const auto clearText = KESUtil::DESDecryptFromBase64(text, WorkingKey());
    if (!clearText || clearText->empty())
        return false;
    const auto entries = CheckedEntriesOf(*clearText);
    if (!entries)
        return false;
    const std::size_t countBefore = dictionary.size();
    Deserialize(*entries);
    if (dictionary.size() == countBefore) // noise: once in 256 times, a wrong key gives a sound padding
        return false;
    if (const KESStorageValue* number = dictionary.Find(saveNumberKey)) {
        if (const std::int64_t* value = std::get_if<std::int64_t>(number))
            _saveNumber = CheckedNumber(*value);
        dictionary.erase(saveNumberKey);
    }
    return true;
}

std::optional<std::int64_t> KESPlayerPrefs::SaveNumberIn(std::string_view text)
{
    return FindSaveNumber(text, WorkingKey());
}

static bool HasFileAbove(std::int64_t number, const std::string& directory, const std::string& key)
{
    return std::ranges::any_of(KESFileSaveLoad::GetFilePaths(directory), [&](const std::string& path) {
        return FindSaveNumber(ReadFile(path).value_or(""), key).value_or(0) > number;
    });
}

bool KESPlayerPrefs::HasNewerFile() const
{
    return HasFileAbove(_saveNumber, defaultDirectory, WorkingKey());
}

bool KESPlayerPrefs::ClaimFiles(const std::string& key) const
{
    if (HasFileAbove(run->lastOwnNumber, defaultDirectory, key))
        return false;
    run->lastOwnNumber = _saveNumber; // at once, as a write that fails may leave a file
    return true;
}

void KESPlayerPrefs::TakeEntriesOf(KESPlayerPrefs& other)
{
    dictionary = std::move(other.dictionary);
    _saveNumber = other._saveNumber;
}

std::unique_ptr<KESSaveLoadChain> KESPlayerPrefs::GetLoadChain() const
{
    const auto lastFile = KESFileSaveLoad::GetLastFileSavedPath();
    const bool useFileAFirst =
        !lastFile || lastFile->empty() || Path(*lastFile).filename() == KESFileSaveLoad::FILENAME_A;

    auto end = std::make_unique<KESSaveLoadFailed>();
    if (KESPlayerPrefsSaveLoad::HasLastSave())
        return std::make_unique<KESPlayerPrefsSaveLoad>(
            std::make_unique<KESFileSaveLoad>(std::move(end), defaultDirectory, useFileAFirst));
    return std::make_unique<KESFileSaveLoad>(std::make_unique<KESPlayerPrefsSaveLoad>(std::move(end)),
                                             defaultDirectory, useFileAFirst);
}

std::unique_ptr<KESSaveLoadChain> KESPlayerPrefs::GetSaveChain() const
{
    auto fallback = std::make_unique<KESPlayerPrefsSaveLoad>(std::make_unique<KESSaveLoadFailed>());
    if (!unreadableFiles.empty()) // they could not be set aside, and must not be overwritten
        return fallback;
    return std::make_unique<KESFileSaveLoad>(std::move(fallback), defaultDirectory,
                                             KESFileSaveLoad::IsFileANext());
}

void KESPlayerPrefs::SetUnreadableFilesAside()
{
    std::erase_if(unreadableFiles, [](const std::string& file) {
        const FileResult result = SetFileAside(file);
        if (!result)
            KESLogger::LogError(result.message);
        return static_cast<bool>(result);
    });
}

void KESPlayerPrefs::LoadPrefs()
{
    unreadableFiles.clear();
    if (const FileResult& notes = KeyValueStore::Shared().Loading(); !notes) // they tell where the save is
        throw UnreadableSave(notes.message);
    const auto chain = GetLoadChain();
    for (KESSaveLoadChain* link = chain.get(); link; link = link->nextChain.get()) {
        DeleteAll();
        try {
            if (link->AttemptLoad(*this)) {
                run->lastOwnNumber = _saveNumber;
                return;
            }
            link->LoadFailed();
        } catch (const UnreadableSave&) {
            throw;
        } catch (const std::exception& error) {
            KESLogger::LogError("Exception raised during loading process! Moving to next chain!\n" +
                                std::string(error.what()));
        }
    }
}

void KESPlayerPrefs::SavePrefs()
{
    if (!dictionaryChanged)
        return;
    NumberNextSave();
    SaveThroughChain();
}

void KESPlayerPrefs::NumberNextSave()
{
    // By the clock, so that saves of several computers are in order; never back in time. A game that began
    // anew because its files were damaged counts from 1, so that these go before it once they can be read
    // again.
    constexpr std::int64_t LEAST_CLOCK_NUMBER = TimeSpan::TicksPerDay;
    const bool countsFromOne = _saveNumber == 0 ? !unreadableFiles.empty() : _saveNumber < LEAST_CLOCK_NUMBER;
    _saveNumber = countsFromOne ? _saveNumber + 1 : std::max(_saveNumber + 1, Clock::UtcNow().Ticks());
}

void KESPlayerPrefs::SaveThroughChain()
{
    std::string text;
    try {
        text = SerializeAndEncrypt();
        if (text.empty() && !dictionary.empty())
            throw std::runtime_error("The text of the save can't be enciphered.");
    } catch (const std::exception& error) {
        LogFailure("SaveSerializationException", "Exception thrown when serializing data", &error);
        run->obstacle = SaveObstacle::NoPlaceLeft;
        return;
    }
    if (!ClaimFiles(WorkingKey())) {
        LogWarning("Nothing is saved: another copy of the game has saved in " + defaultDirectory +
                   " meanwhile.");
        run->obstacle = SaveObstacle::NewerSave;
        return;
    }

    KeepDataFolder();
    SetUnreadableFilesAside();
    if (dictionary.empty())
        DeleteAllFilesOnDisk(defaultDirectory);
    const auto chain = GetSaveChain();
    for (KESSaveLoadChain* link = chain.get(); link; link = link->nextChain.get()) {
        try {
            if (link->AttemptSave(text)) {
                dictionaryChanged = false;
                return;
            }
            link->SaveFailed();
        } catch (const std::exception& error) {
            KESLogger::LogError("Failed to save data! Moving to next chain!\n" + std::string(error.what()));
        }
    }
    run->obstacle = SaveObstacle::NoPlaceLeft;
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

void KESPlayerPrefs::LogFailure(const std::string& argFailType, const std::string& argFailDesc,
                                const std::exception* argError)
{
    if (argError)
        KESLogger::LogExceptionWithDetails(argFailType, argFailDesc, *argError);
    else
        KESLogger::LogException(std::runtime_error(Format("{0}: {1} {2}", argFailType, argFailDesc, "")));
    onSaveLoadFailure.Trigger(argFailType, argFailDesc);
}

} // namespace vorpex
