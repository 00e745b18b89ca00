#include "core/localization/KESLocalization.h"

#include "core/device/KESUtilDevice.h"
#include "core/localization/LocString.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/KeyValueStore.h"
#include "platform/text/Font.h"
#include "platform/text/LineBreaks.h"

namespace vorpex
{
namespace
{

using Texts = std::shared_ptr<const LocalizationLanguageAsset>;

constexpr std::string_view keyNotFoundWrapper = "$$$";

struct LanguageRow {
    std::string_view code;
    std::string_view displayName;
};
constexpr LanguageRow languages[] = {
    {KESLocalization::SYSTEM_LANGUAGE_CODE, "Use System Language"},
    {KESLocalization::DEBUG_LONGEST_CODE, "DEBUG - Longest Language"},
    {KESLocalization::ENGLISH_LANGUAGE_CODE, "English ({0})"},
    {KESLocalization::GERMAN_LANGUAGE_CODE, "German ({0})"},
    {KESLocalization::SPANISH_LANGUAGE_CODE, "Spanish ({0})"},
    {KESLocalization::FRENCH_LANGUAGE_CODE, "French ({0})"},
    {KESLocalization::ITALIAN_LANGUAGE_CODE, "Italian ({0})"},
    {KESLocalization::PORTUGUESE_LANGUAGE_CODE, "Portuguese ({0})"},
    {KESLocalization::RUSSIAN_LANGUAGE_CODE, "Russian ({0})"},
    {KESLocalization::KOREAN_LANGUAGE_CODE, "Korean ({0})"},
    {KESLocalization::JAPANESE_LANGUAGE_CODE, "Japanese ({0})"},
    {KESLocalization::CHINESE_SIMPLIFIED_LANGUAGE_CODE, "Chinese Simplified ({0})"},
    {KESLocalization::CHINESE_TRADITIONAL_LANGUAGE_CODE, "Chinese Traditional ({0})"},
};

/// "de" gives "DE", and "pt" the one Portuguese that the game has.
std::string_view CodeOf(SystemLanguage language)
{
    const std::size_t length = language.name.size();
    for (const LanguageRow& row : languages)
        if (EqualsIgnoringCase(row.code.substr(0, length), language.name) &&
            (row.code.size() == length || row.code[length] == '-'))
            return row.code;
    return KESLocalization::ENGLISH_LANGUAGE_CODE;
}

Texts LoadEnglish()
{
    Texts english = LocalizationLanguageAsset::Load(KESLocalization::ENGLISH_LANGUAGE_CODE);
    if (!english)
        LogError("Was not able to find the English Localization file for English! Localization is likely not "
                 "initialized");
    return english;
}

Culture CultureFor(const std::string& language, bool isEnglishFallback)
{
    if (EqualsIgnoringCase(language, KESLocalization::CHINESE_SIMPLIFIED_LANGUAGE_CODE))
        return Culture("zh-CN");
    if (EqualsIgnoringCase(language, KESLocalization::CHINESE_TRADITIONAL_LANGUAGE_CODE))
        return Culture("zh-HK");
    if (isEnglishFallback)
        return Culture("en-GB");
    const std::string inThisCountry = language + "-" + KESUtil::GetCountryCode(true);
    return Culture::Exists(inThisCountry) ? Culture(inThisCountry) : Culture::ForLanguage(language);
}

} // namespace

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
    state = std::make_unique<State>();
    state->english = state->current = LoadEnglish();
    SetLanguage(IsLocalizationSupported()
                    ? KeyValueStore::Shared().GetText(LANGUAGE_SAVE_KEY, SYSTEM_LANGUAGE_CODE)
                    : std::string(ENGLISH_LANGUAGE_CODE));
    return *state;
}

void KESLocalization::Restart()
{
    state = nullptr;
}

void KESLocalization::SetLanguage(std::string_view languageCode)
{
    State& now = Started();
    if (languageCode == now.languageMode)
        return;
    const std::string code(languageCode); // the argument may be part of what changes
    LanguageWillChange.Trigger();
    Font::SetFallbacks({}); // also makes every text lay itself out anew
    LoadLanguage(now, code);
    SetLineBreakLanguage(now.loadedLanguage);
    if (now.current && now.current->fallbackFont())
        Font::SetFallbacks({now.current->fallbackFont()});
    KeyValueStore::Shared().SetText(LANGUAGE_SAVE_KEY, now.languageMode);
    LanguageChanged.Trigger();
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
    now.current = code == ENGLISH_LANGUAGE_CODE ? now.english : LocalizationLanguageAsset::Load(code);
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
    now.languageMode = followsSystem ? SYSTEM_LANGUAGE_CODE : languageCode;
    now.loadedLanguage = code;
    now.culture = CultureFor(code, isEnglishFallback);
}

void KESLocalization::SetLanguage(SystemLanguage language)
{
    SetLanguage(CodeOf(language));
}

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

std::string KESLocalization::GetTranslatedValue(LocKey argLocKey)
{
    const State& now = Started();
    if (!now.current)
        LogWarning("Current Language strings are not initialized: " + now.languageMode);
    const std::string* const text = now.current ? now.current->GetTranslation(argLocKey) : nullptr;
    return text && !text->empty() ? *text : GetEnglishString(argLocKey);
}

std::string KESLocalization::GetEnglishString(LocKey key)
{
    State& now = Started();
    if (!now.english)
        now.english = LoadEnglish();
    if (!now.english)
        LogError("English strings are not initialized");
    const std::string* const text = now.english ? now.english->GetTranslation(key) : nullptr;
    if (text && !text->empty())
        return *text;
    return Format("{0}_{1}_{0}", keyNotFoundWrapper, LocString::GetKeyName(key));
}

const std::array<std::string, 13>& KESLocalization::GetSupportedLanguageStrings()
{
    static const auto names = [] {
        std::array<std::string, 13> made;
        for (std::size_t i = 0; i < made.size(); ++i)
            made[i] = Format(languages[i].displayName, languages[i].code);
        return made;
    }();
    return names;
}

const std::array<std::string, 13>& KESLocalization::GetSupportedLanguageCodes()
{
    static const auto codes = [] {
        std::array<std::string, 13> made;
        for (std::size_t i = 0; i < made.size(); ++i)
            made[i] = languages[i].code;
        return made;
    }();
    return codes;
}

bool KESLocalization::IsLocalizationSupported()
{
    return KeyValueStore::Shared().GetInt(SUPPORTS_LOCALIZATION_KEY, 1) == 1;
}

void KESLocalization::SetLocalizationSupported(bool argIsSupported)
{
    KeyValueStore& store = KeyValueStore::Shared();
    store.SetInt(SUPPORTS_LOCALIZATION_KEY, argIsSupported ? 1 : 0);
    store.SetText(LANGUAGE_SAVE_KEY, argIsSupported ? SYSTEM_LANGUAGE_CODE : ENGLISH_LANGUAGE_CODE);
}

std::string KESLocalizationFormatPair::ToString() const
{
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
    if (!_languageTranslations.emplace(languageCode, std::move(languageTranslation)).second)
        LogError(Format("Trying to add a translation for {0} to the '{1}' key when one already exists.",
                        languageCode, _key));
}

} // namespace vorpex
