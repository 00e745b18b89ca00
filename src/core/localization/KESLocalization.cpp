/*
 * Keeps the player's language in one State object, which Started makes at first use and through
 * which the accessors and lookups go. A change runs through SetLanguage: it announces the change,
 * loads texts and culture, sets fallback fonts and line breaks, saves the choice and announces
 * again. A text is looked up in the current language, then in English, and at last replaced by its
 * marked key name.
 */
#include "core/localization/KESLocalization.h"

#include "core/containers/KESLogger.h"
#include "core/device/KESUtilDevice.h"
#include "core/localization/LocString.h"
#include "platform/base/AssetFiles.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/KeyValueStore.h"
#include "platform/text/Font.h"
#include "platform/text/LineBreaks.h"

#include <algorithm>
#include <cctype>
#include <climits>
#include <filesystem>
#include <set>

namespace vorpex
{
namespace
{

using Texts = std::shared_ptr<const LocalizationLanguageAsset>;

constexpr std::string_view KEY_NOT_FOUND_WRAPPER = "$$$";

/// "DE", "PT-BR": one for each file in assets/texts.
std::set<std::string> CodesOfLanguages()
{
    // The set drops a code found in more than one asset folder and sorts the rest.
    std::set<std::string> codes;
    for (const Path& folder : AssetFolders()) {
        std::error_code ignored; // of a folder without texts
        for (const auto& entry : std::filesystem::directory_iterator(folder / "texts", ignored)) {
            if (entry.path().extension() == ".json") {
                std::string code = entry.path().stem().string();
                std::ranges::transform(code, code.begin(),
                                       [](unsigned char letter) { return std::toupper(letter); });
                codes.insert(std::move(code));
            }
        }
    }
    return codes;
}

/// "de" gives "DE", and "pt" the one Portuguese that the game has.
std::string CodeOf(SystemLanguage language)
{
    const std::size_t length = language.name.size();
    // The name must match the whole code or the part before a hyphen: "pt" finds "PT-BR". The
    // first match in alphabetical order wins, so a bare "zh" gives "ZH-HANS" rather than "ZH-HANT"
    // when the game has both.
    for (const std::string& code : CodesOfLanguages())
        if (EqualsIgnoringCase(std::string_view(code).substr(0, length), language.name) &&
            (code.size() == length || code[length] == '-'))
            return code;
    return std::string(KESLocalization::ENGLISH_LANGUAGE_CODE);
}

// The comparison follows the order of the members: place, then code, then name. Moving a member
// would reorder the list that players see.
struct LanguageRow {
    int place = 0;
    std::string code;
    std::string displayName;
    auto operator<=>(const LanguageRow&) const = default;
};

/// In the order in which players choose.
std::vector<LanguageRow> SupportedLanguages()
{
    // Negative places put the two modes before files numbered from 0; a file without a place goes
    // to the end.
    std::vector<LanguageRow> rows = {
        {-2, std::string(KESLocalization::SYSTEM_LANGUAGE_CODE), "Use System Language"},
        {-1, std::string(KESLocalization::DEBUG_LONGEST_CODE), "DEBUG - Longest Language"},
    };
    for (const std::string& code : CodesOfLanguages())
        if (const std::optional<Json> file = LocalizationLanguageAsset::Read(code))
            rows.push_back({(*file)["place"].IntOr(INT_MAX), code,
                            Format("{0} ({1})", (*file)["language"].TextOr(code), code)});
    std::ranges::sort(rows);
    return rows;
}

Texts LoadEnglish()
{
    Texts english = LocalizationLanguageAsset::Load(KESLocalization::ENGLISH_LANGUAGE_CODE);
    if (!english)
        KESLogger::LogError(
            "Was not able to find the English Localization file for English! Localization is likely not "
            "initialized");
    return english;
}

Culture CultureFor(const std::string& language, const LocalizationLanguageAsset* texts,
                   bool isEnglishFallback)
{
    // The texts are the English ones here, and their own culture name is passed over.
    if (isEnglishFallback)
        return Culture("en-GB");
    if (texts && !texts->CultureName().empty())
        return Culture(texts->CultureName());
    // DE in the country AT tries "DE-AT" and, if there is no such culture, takes the one for DE
    // alone.
    const std::string inThisCountry = language + "-" + KESUtil::GetCountryCode(true);
    return Culture::Exists(inThisCountry) ? Culture(inThisCountry) : Culture::ForLanguage(language);
}

} // namespace

// The English texts stay loaded to fill gaps; current may be the same object, and both may be
// null. The mode starts empty, so the first code set counts as a change.
struct KESLocalization::State {
    Texts english;
    Texts current;
    std::string languageMode;
    std::string loadedLanguage;
    Culture culture{""};
};

KESEvent<> KESLocalization::LanguageWillChange;
KESEvent<> KESLocalization::LanguageChanged;
std::unique_ptr<KESLocalization::State> KESLocalization::state;

KESLocalization::State& KESLocalization::Started()
{
    if (state)
        return *state;
    LanguageWillChange.logMultipleSubscribes = false;
    LanguageChanged.logMultipleSubscribes = false;
    // The state must exist before SetLanguage runs, as that calls Started again and would
    // otherwise recurse without end.
    state = std::make_unique<State>();
    state->english = state->current = LoadEnglish();
    SetLanguage(IsLocalizationSupported()
                    ? KeyValueStore::Shared().GetText(LANGUAGE_SAVE_KEY, SYSTEM_LANGUAGE_CODE)
                    : std::string(ENGLISH_LANGUAGE_CODE));
    return *state;
}

void KESLocalization::Restart()
{
    // References and pointers into the old state become invalid. Subscriptions stay, as the events
    // are not part of it.
    state = nullptr;
}

void KESLocalization::SetLanguage(std::string_view languageCode)
{
    State& now = Started();
    // Compares with the mode, not with the language shown: if SYSTEM has led to DE, choosing DE
    // still goes on and saves DE.
    if (languageCode == now.languageMode)
        return;
    const std::string code(languageCode); // the argument may be part of what changes
    LanguageWillChange.Trigger();
    // The old language's font goes first, so that none is left when the new language brings no
    // font.
    Font::SetFallbacks({}); // also makes every text lay itself out anew
    LoadLanguage(now, code);
    SetLineBreakLanguage(now.loadedLanguage);
    if (now.current && now.current->fallbackFont())
        Font::SetFallbacks({now.current->fallbackFont()});
    KeyValueStore::Shared().SetText(LANGUAGE_SAVE_KEY, now.languageMode);
    LanguageChanged.Trigger();
    // Comes last, when the state has let go of the old texts and the listeners have run.
    AssetLibrary::Shared().DropUnused();
}

void KESLocalization::LoadLanguage(State& now, std::string_view languageCode)
{
    const bool followsSystem = languageCode == SYSTEM_LANGUAGE_CODE || languageCode == DEBUG_LONGEST_CODE;
    std::string code(languageCode);
    if (followsSystem) {
        code = CodeOf({DeviceFacts::Current().language});
        LogInfo("Converted System language to " + code);
    }
    // English is shared, not loaded twice. If it is null, the fallback below tries to load it
    // again.
    now.current = code == ENGLISH_LANGUAGE_CODE ? now.english
                                                : LocalizationLanguageAsset::Load(code, now.english.get());
    const bool isEnglishFallback = !now.current;
    if (isEnglishFallback) {
        LogWarning(Format("Found nothing when loading the localization files for {0} language! Attempting to "
                          "fallback to English.",
                          code));
        if (!now.english)
            now.english = LoadEnglish();
        now.current = now.english;
        code = ENGLISH_LANGUAGE_CODE;
    }
    // Keeps SYSTEM, not the code found, so that later starts follow the device again. After a
    // fallback from FR the mode stays FR, while the loaded language is EN.
    now.languageMode = followsSystem ? SYSTEM_LANGUAGE_CODE : languageCode;
    now.loadedLanguage = code;
    now.culture = CultureFor(code, now.current.get(), isEnglishFallback);
}

void KESLocalization::SetLanguage(SystemLanguage language)
{
    // The result is a fixed code, so the language no longer follows the device.
    SetLanguage(CodeOf(language));
}

// The reference leads into the state: a change of language rewrites the string, and Restart ends
// it.
const std::string& KESLocalization::currentLanguageMode()
{
    return Started().languageMode;
}

const std::string& KESLocalization::currentLoadedLanguage()
{
    return Started().loadedLanguage;
}

const Culture& KESLocalization::currentCulture()
{
    return Started().culture;
}

const LocalizationLanguageAsset* KESLocalization::englishStrings()
{
    return Started().english.get();
}

std::string KESLocalization::GetTranslatedValue(LocKey locKey)
{
    const State& now = Started();
    if (!now.current)
        LogWarning("Current Language strings are not initialized: " + now.languageMode);
    const std::string* const text = now.current ? now.current->GetTranslation(locKey) : nullptr;
    // An empty translation counts as missing.
    return text && !text->empty() ? *text : GetEnglishString(locKey);
}

std::string KESLocalization::GetEnglishString(LocKey key)
{
    State& now = Started();
    // Tries again on each call as long as the English texts could not be loaded.
    if (!now.english)
        now.english = LoadEnglish();
    if (!now.english)
        KESLogger::LogError("English strings are not initialized");
    const std::string* const text = now.english ? now.english->GetTranslation(key) : nullptr;
    if (text && !text->empty())
        return *text;
    return Format("{0}_{1}_{0}", KEY_NOT_FOUND_WRAPPER, LocString::GetKeyName(key));
}

// Names and codes come from the same sorted rows, so name i belongs to code i of
// GetSupportedLanguageCodes. The rows are built anew on each call.
std::vector<std::string> KESLocalization::GetSupportedLanguageStrings()
{
    std::vector<std::string> names;
    for (LanguageRow& row : SupportedLanguages())
        names.push_back(std::move(row.displayName));
    return names;
}

std::vector<std::string> KESLocalization::GetSupportedLanguageCodes()
{
    std::vector<std::string> codes;
    for (LanguageRow& row : SupportedLanguages())
        codes.push_back(std::move(row.code));
    return codes;
}

bool KESLocalization::IsLocalizationSupported()
{
    // Without a stored setting the answer is yes; a stored number other than 1 means no.
    return KeyValueStore::Shared().GetInt(SUPPORTS_LOCALIZATION_KEY, 1) == 1;
}

void KESLocalization::SetLocalizationSupported(bool isSupported)
{
    KeyValueStore& store = KeyValueStore::Shared();
    store.SetInt(SUPPORTS_LOCALIZATION_KEY, isSupported ? 1 : 0);
    // Turning support back on returns to the device's language and forgets an earlier choice.
    store.SetText(LANGUAGE_SAVE_KEY, isSupported ? SYSTEM_LANGUAGE_CODE : ENGLISH_LANGUAGE_CODE);
}

std::string KESLocalizationFormatPair::ToString() const
{
    // The pattern gets a single argument, so {0} is the only one it can use.
    return FormatWith(KESLocalization::currentCulture(), formatString, {&targetObject, 1});
}

ParsedLocalizationInformation::ParsedLocalizationInformation(std::string context, int characterLimit,
                                                             std::string key)
    : _context(std::move(context)), _characterLimit(characterLimit), _key(std::move(key))
{
}

void ParsedLocalizationInformation::AddLanguageValue(const std::string& languageCode,
                                                     std::string languageTranslation)
{
    // emplace leaves an existing entry alone, so the first text stays.
    if (!_languageTranslations.emplace(languageCode, std::move(languageTranslation)).second)
        KESLogger::LogError(
            Format("Trying to add a translation for {0} to the '{1}' key when one already exists.",
                   languageCode, _key));
}

} // namespace vorpex
