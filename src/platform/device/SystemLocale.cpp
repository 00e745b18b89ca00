#include "platform/device/SystemLocale.h"

#include <unicode/locid.h>

#include <cstdlib>
#include <string_view>

namespace vorpex
{
namespace
{

/// Empty for "C" and "POSIX", which stand for no language.
icu::Locale LocaleFor(const char* category)
{
    for (const char* variable : {"LC_ALL", category, "LANG"}) {
        const char* const value = std::getenv(variable);
        if (!value || !*value)
            continue;
        const std::string_view text = value;
        const std::string name(text.substr(0, text.find_first_of(".@")));
        return name == "C" || name == "POSIX" ? icu::Locale::getRoot() : icu::Locale(name.c_str());
    }
    return icu::Locale::getRoot();
}

std::string LanguageOf(icu::Locale locale)
{
    const std::string language = locale.getLanguage();
    if (language.empty())
        return "en";
    if (language != "zh")
        return language;
    UErrorCode error = U_ZERO_ERROR;
    locale.addLikelySubtags(error); // tells that Taiwan and Hong Kong write the traditional characters
    return language + "-" + locale.getScript();
}

} // namespace

SystemLocale SystemLocale::Read()
{
    // Someone in Germany who prefers an English desktop has LANG=en_US and LC_MONETARY=de_DE.
    return {LanguageOf(LocaleFor("LC_MESSAGES")), LocaleFor("LC_MONETARY").getCountry()};
}

std::string LanguageOfLocale(const std::string& name)
{
    return LanguageOf(icu::Locale(name.c_str()));
}

std::string EnglishNameOfLanguage(const std::string& code)
{
    icu::UnicodeString name;
    std::string text;
    return icu::Locale(code.c_str()).getDisplayName(icu::Locale::getEnglish(), name).toUTF8String(text);
}

} // namespace vorpex
