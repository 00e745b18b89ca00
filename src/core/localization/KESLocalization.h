// Which language the player reads, and how it writes numbers, times and dates.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/localization/LocKey.h"
#include "platform/base/Culture.h"
#include "platform/base/DateTime.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace vorpex
{

class Font;
class Json;

/// The texts of one language: `assets/texts/de.json`. The file's name is the language's code.
class LocalizationLanguageAsset
{
public:
    /// Null when there is no such file. Unknown keys and damaged texts are reported. So are missing ones when
    /// `english` is given, and they show in English.
    static std::shared_ptr<const LocalizationLanguageAsset>
    Load(std::string_view languageCode, const LocalizationLanguageAsset* english = nullptr);
    /// The file itself; nothing (and a message, if it is damaged) when it can't be read.
    static std::optional<Json> Read(std::string_view languageCode);

    /// Null (and a message) for a key without text.
    const std::string* GetTranslation(LocKey localizationId) const;
    /// The language's name in messages.
    const std::string& Language() const { return _language; }
    /// How numbers and dates are written; empty where the player's country decides.
    const std::string& CultureName() const { return cultureName; }
    /// Where letters come from that the game's own typefaces lack; may be null.
    const std::shared_ptr<Font>& fallbackFont() const { return _fallbackFont; }

private:
    void FillGapsFrom(const LocalizationLanguageAsset& english);

    std::unordered_map<LocKey, std::string> translationValues;
    std::shared_ptr<Font> _fallbackFont;
    std::string _language;
    std::string cultureName;
};

/// The device's language as DeviceFacts names it: "de", "zh-Hant".
struct SystemLanguage {
    std::string_view name;
};

/// Starts by itself when first used: with the language that the player chose, or that of the device.
class KESLocalization
{
public:
    static constexpr std::string_view LANGUAGE_SAVE_KEY = "LANG";
    static constexpr std::string_view SUPPORTS_LOCALIZATION_KEY = "SupportsLocalization";
    static constexpr std::string_view SYSTEM_LANGUAGE_CODE = "SYSTEM";
    static constexpr std::string_view ENGLISH_LANGUAGE_CODE = "EN";
    static constexpr std::string_view GERMAN_LANGUAGE_CODE = "DE";
    static constexpr std::string_view SPANISH_LANGUAGE_CODE = "ES";
    static constexpr std::string_view FRENCH_LANGUAGE_CODE = "FR";
    static constexpr std::string_view ITALIAN_LANGUAGE_CODE = "IT";
    static constexpr std::string_view PORTUGUESE_LANGUAGE_CODE = "PT-BR";
    static constexpr std::string_view RUSSIAN_LANGUAGE_CODE = "RU";
    static constexpr std::string_view KOREAN_LANGUAGE_CODE = "KO";
    static constexpr std::string_view JAPANESE_LANGUAGE_CODE = "JA";
    static constexpr std::string_view CHINESE_SIMPLIFIED_LANGUAGE_CODE = "ZH-HANS";
    static constexpr std::string_view CHINESE_TRADITIONAL_LANGUAGE_CODE = "ZH-HANT";
    static constexpr std::string_view DEBUG_LONGEST_CODE = "LONGEST";

    static KESEvent<> LanguageWillChange; // old texts and fonts are still there
    static KESEvent<> LanguageChanged;

    /// "SYSTEM" or the code of the chosen language.
    static const std::string& currentLanguageMode();
    /// The code of the language that is shown: "EN" when the chosen one has no texts.
    static const std::string& currentLoadedLanguage();
    /// For numbers and dates within texts.
    static const Culture& currentCulture();
    /// Null when the English texts are missing.
    static const LocalizationLanguageAsset* englishStrings();

    /// In the player's language, else in English, else "$$$_KEY_NAME_$$$".
    static std::string GetTranslatedValue(LocKey locKey);
    static std::string GetEnglishString(LocKey key);

    /// Remembers the choice for later starts. Nothing happens when it is in force already.
    static void SetLanguage(std::string_view languageCode);
    static void SetLanguage(SystemLanguage language);
    /// The two modes, then each language with a file in assets/texts: "German (DE)".
    static std::vector<std::string> GetSupportedLanguageStrings();
    static std::vector<std::string> GetSupportedLanguageCodes();
    static bool IsLanguageEnglish() { return currentLoadedLanguage() == ENGLISH_LANGUAGE_CODE; }
    /// When false, the game shows English only. A change takes effect at the next start.
    static bool IsLocalizationSupported();
    static void SetLocalizationSupported(bool isSupported);

    /// Months count from 1; any other number throws std::invalid_argument.
    static LocKey GetMonthLocKey(int month);
    static LocKey GetMonthAbbrevLocKey(int month);
    enum class LetterCase { AsWritten, Title, Lower };
    static std::string GetMonthName(int month, LetterCase letterCase = LetterCase::AsWritten);
    static std::string GetMonthAbbreviation(int month);

    /// Minutes and seconds in the words of the language.
    static std::string ToTimeString(int seconds);
    /// Overwrites the string with "m:ss"; allocates nothing if its capacity suffices.
    static void ToTimeString(int seconds, std::string& sb);
    /// Appends "hh:mm:ss".
    static void AppendTimeStringHours(int seconds, std::string& sb);
    /// Appends the digits; "0" for a negative number.
    static void NonAllocNumberString(int number, std::string& sb);
    /// "1" to "9", for any other number "0".
    static std::string_view GetStringForDigit(int number);
    /// "three" up to twenty, digits beyond.
    static std::string GetWrittenOutFormForInt(int number, LetterCase letterCase = LetterCase::AsWritten);
    /// "3/9/24" in the United States, elsewhere as the country writes it.
    static std::string FormatDateToMoreFriendlyDisplay(DateTime date);
    /// 0.256 with two decimals: "25.60%".
    static std::string ToPercent(double value, int decimalPointPrecision);

    /// Resets all state; the next use initializes again from the current device facts.
    static void Restart();

private:
    struct State;
    static State& Started();
    static void LoadLanguage(State& argState, std::string_view languageCode);
    static std::unique_ptr<State> state;
};

/// A value with its own pattern, to be shown within a text in the player's culture.
struct KESLocalizationFormatPair {
    FormatArgument targetObject;
    std::string formatString;
    std::string ToString() const;
};

/// One key's row of a translators' table.
class ParsedLocalizationInformation
{
public:
    ParsedLocalizationInformation(std::string context, int characterLimit, std::string key);
    const std::string& Context() const { return _context; }
    int CharacterLimit() const { return _characterLimit; }
    const std::string& Key() const { return _key; }
    const std::unordered_map<std::string, std::string>& LanguageTranslations() const
    {
        return _languageTranslations;
    }
    /// A second text for a language is refused with a message.
    void AddLanguageValue(const std::string& languageCode, std::string languageTranslation);

private:
    std::string _context;
    int _characterLimit;
    std::string _key;
    std::unordered_map<std::string, std::string> _languageTranslations;
};

} // namespace vorpex
