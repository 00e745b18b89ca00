// The store's text form.
#include "core/save/KESPlayerPrefs.h"

#include "core/containers/KESLogger.h"
#include "core/util/KESUtilData.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/device/Crypto.h"
#include "platform/device/DataFolder.h"
#include "platform/device/Settings.h"

#include <charconv>

namespace vorpex
{
namespace
{

// Escape puts a backslash before each ; and :, so no key or value can contain a separator: "a ; b"
// is written as "a \; b".
constexpr std::string_view ENTRY_SEPARATOR = " ; ";
constexpr std::string_view FIELD_SEPARATOR = " : ";
// These entries exist in the text only, not in the store.
constexpr const char* SAVE_GAME_KEY = "KES_SaveGame";
// The game must not use this name or the one above as a key of its own: the text would then have
// it twice, and Deserialize throws.
constexpr const char* SAVE_NUMBER_KEY = "KES_SaveNumber";
constexpr const char* SAVE_DIGEST_KEY = "KES_SaveDigest";

/// In one pass, for speed: every shot saves the records of all levels.
std::string Escape(std::string_view text)
{
    // Room for the worst case, a backslash before each letter. "a:b" starts as six backslashes;
    // its letters land at 0, 2 and 3, the backslash at 1 stays, and the cut to 4 gives "a\:b".
    std::string escaped(2 * text.size(), '\\');
    char* next = escaped.data();
    for (const char letter : text) {
        next += letter == '\\' || letter == ';' || letter == ':'; // keeps a backslash of the filled string
        *next++ = letter;
    }
    escaped.resize(next - escaped.data());
    return escaped;
}

std::string Unescape(std::string text)
{
    // In an escaped text, each ; and : has its own backslash right before it. So "\\\;" becomes
    // "\\;" and then "\;", which is what Escape was given.
    text = ReplaceAll(std::move(text), "\\;", ";");
    text = ReplaceAll(std::move(text), "\\:", ":");
    return ReplaceAll(std::move(text), "\\\\", "\\");
}

std::string TextOf(const KESStorageValue& stored)
{
    // A bool needs its own branch, since std::to_string(true) gives "1", which ParseBool refuses.
    // A lazy string is made anew at each save and comes back as a plain string.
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

template <class Integer> KESStorageValue ParseInteger(const std::string& text)
{
    // Apart from spaces around it, the whole text must be one number in range: "12x" throws, and
    // so do "-1" and "4294967296" for a UInt32.
    const std::string_view digits = Trim(text);
    Integer number = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (error != std::errc() || end != digits.data() + digits.size())
        throw std::runtime_error("\"" + text + "\" is no whole number of its type.");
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

/// In the order of KESStorageValue's types. The names are part of the file format.
constexpr struct {
    const char* name;
    KESStorageValue (*parse)(const std::string& text);
} VALUE_TYPES[] = {
    {"", nullptr}, // its type was unknown when it was read
    {"System.String", [](const std::string& text) { return KESStorageValue(text); }},
    {"System.Int32", &ParseInteger<std::int32_t>},
    {"System.UInt32", &ParseInteger<std::uint32_t>},
    {"System.Boolean", &ParseBool},
    {"System.Single", &ParseFloat},
    {"System.Int64", &ParseInteger<std::int64_t>},
    {"System.UInt64", &ParseInteger<std::uint64_t>},
    {"System.String", nullptr}, // a LazyString
};
// Serialize picks the type's name by the variant's index, so a new kind without a row would read
// past the table. This checks the count of the rows, not their order.
static_assert(std::size(VALUE_TYPES) == std::variant_size_v<KESStorageValue>);

KESStorageValue ParseValue(const std::string& text, const std::string& typeName)
{
    for (const auto& type : VALUE_TYPES)
        if (type.parse && type.name == typeName)
            return type.parse(text);
    // The caller stores the empty value under its key, and Serialize leaves such values out, so
    // the entry is gone from the next save.
    KESLogger::LogError("Unsupported type: " + typeName);
    return {};
}

std::vector<std::string> SafeSplit(std::string_view text, std::string_view separator, bool removeEmptyEntries)
{
    std::vector<std::string> pieces;
    std::size_t start = 0;
    // With removeEmptyEntries off, an empty value keeps its place between two separators, so its
    // entry still has three parts. An empty piece at the very end is dropped either way: an entry
    // without a type name has two parts and counts as damaged.
    for (std::size_t end; (end = text.find(separator, start)) != text.npos; start = end + separator.size())
        if (end > start || !removeEmptyEntries)
            pieces.emplace_back(text.substr(start, end - start));
    if (start < text.size())
        pieces.emplace_back(text.substr(start));
    return pieces;
}

/// The digest reveals damage. The cipher doesn't: a changed character garbles eight bytes and leaves the rest
/// readable.
std::string DigestEntryFor(std::string_view text)
{
    return Format(" ; {0} : {1} : System.String", SAVE_DIGEST_KEY, Md5Hex(text));
}

/// The text before the digest entry, or all of a text that has none. Nothing when the digest doesn't match.
std::optional<std::string_view> CheckedEntriesOf(std::string_view text)
{
    // The last match is the digest's own entry, as the separators within a key or value are
    // escaped.
    const std::size_t start = text.rfind(Format(" ; {0} : ", SAVE_DIGEST_KEY));
    if (start == text.npos)
        return text;
    const std::string_view entries = text.substr(0, start);
    // The whole tail is compared, so letters added behind the digest count as damage too.
    return text.substr(start) == DigestEntryFor(entries) ? std::optional(entries) : std::nullopt;
}

/// An impossible save number counts as 0: it would overflow, or win over all later saves.
std::int64_t CheckedNumber(std::int64_t number)
{
    return number >= 0 && number <= DateTime::MAXIMUM_TICKS ? number : 0;
}

} // namespace

// Swaps two pairs of the setting's characters and shifts each of the four: "abcdefgh" becomes
// "cbcdkfih". Since shifted reads the constant and not the changed key, the order of the
// assignments doesn't matter. Another length throws, because a DES key has eight bytes.
std::string KESPlayerPrefs::WorkingKey()
{
    const std::string constant = Settings::Shared().Text("save.key");
    if (constant.size() != 8)
        throw std::runtime_error("The setting save.key must have 8 ASCII characters.");
    const auto shifted = [&](int index, int by) { return static_cast<char>(constant[index] + by); };
    std::string key = constant;
    key[0] = shifted(1, 1);
    key[1] = shifted(0, 1);
    key[4] = shifted(6, 4);
    key[6] = shifted(4, 4);
    return key;
}

// With the Int32 Gems at 5 and the bool Music set, the text is "Gems : 5 : System.Int32 ; Music :
// True : System.Boolean".
std::string KESPlayerPrefs::Serialize() const
{
    std::string text;
    for (const auto& [key, value] : dictionary) {
        if (std::holds_alternative<std::monostate>(value))
            continue; // its type was unknown when it was read
        if (!text.empty())
            text += ENTRY_SEPARATOR;
        text += Escape(key);
        text += FIELD_SEPARATOR;
        text += TextOf(value);
        text += FIELD_SEPARATOR;
        text += VALUE_TYPES[value.index()].name;
    }
    return text;
}

// A throw leaves the entries read so far in the store. The test for repeated keys also sees values
// from before the call, so reading the same text twice into one store throws.
void KESPlayerPrefs::Deserialize(std::string_view text)
{
    std::string lastKey;
    int index = 0;
    for (const std::string& entry : SafeSplit(text, ENTRY_SEPARATOR, true)) {
        const std::vector<std::string> parts = SafeSplit(entry, FIELD_SEPARATOR, false);
        if (parts.size() != 3) {
            LogFailure("DeserializeFail",
                       Format("PlayerPrefs::Deserialize() parameterContent has {0} elements "
                              "| String: {1} | Index: {2} | LastKey: {3}",
                              parts.size(), entry, index, lastKey));
        } else {
            // Unescaped only after both splits. Before them, a separator inside a value would cut
            // the entry apart.
            lastKey = Unescape(parts[0]);
            if (dictionary.contains(lastKey))
                throw std::runtime_error("The key \"" + lastKey + "\" stands there twice.");
            dictionary[lastKey] = ParseValue(Unescape(parts[1]), parts[2]);
        }
        // Damaged entries count too, so a reported index is the entry's place in the text.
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
        text += Format(" ; {0} : {1} : System.String", SAVE_GAME_KEY, Escape(gameName));
        text += Format(" ; {0} : {1} : System.Int64", SAVE_NUMBER_KEY, std::to_string(run->number));
        // Added last, because the digest covers the name and the number as well.
        text += DigestEntryFor(text);
    }
    return KESUtil::DESEncryptToBase64(text, key);
}

bool KESPlayerPrefs::DecryptAndDeserialize(std::string_view text)
{
    // A text editor that has opened and stored the file may have added line breaks, a byte order mark, or a
    // zero to each letter.
    std::string letters(text);
    // Leaves the printable ASCII letters, which include all of Base64. Bytes above 127 go whether
    // char is signed or not.
    std::erase_if(letters, [](char letter) { return letter <= ' ' || letter > '~'; });
    const auto clearText = KESUtil::DESDecryptFromBase64(letters, WorkingKey());
    if (!clearText || clearText->empty())
        return false;
    // Checked before the store is touched, so a text that fails here adds nothing to it.
    const auto entries = CheckedEntriesOf(*clearText);
    if (!entries)
        return false;
    const std::size_t countBefore = dictionary.size();
    Deserialize(*entries);
    if (dictionary.size() == countBefore) // a wrong key with a valid padding by chance
        return false;
    // GetString adds the present prefix, so none may be in force here: the name wouldn't be found,
    // and the default would pass as this game's.
    if (const std::string game = GetString(SAVE_GAME_KEY, gameName); game != gameName)
        throw std::runtime_error("It is a save of the game " + game + ".");
    // Taken out because the next save appends its own entry, and the text would then hold the key
    // twice.
    dictionary.erase(SAVE_GAME_KEY);
    if (const KESStorageValue* number = dictionary.Find(SAVE_NUMBER_KEY)) {
        if (const std::int64_t* value = std::get_if<std::int64_t>(number))
            run->number = CheckedNumber(*value);
        dictionary.erase(SAVE_NUMBER_KEY);
    }
    return true;
}

} // namespace vorpex
