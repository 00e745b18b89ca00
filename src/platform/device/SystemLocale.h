// Which language and country the system is set to.
#pragma once

#include <string>

namespace vorpex
{

struct SystemLocale {
    /// "de"; Chinese with its script, "zh-Hans" or "zh-Hant". English when the system names none.
    std::string language;
    /// "DE"; empty when unknown.
    std::string country;

    /// From the environment, where the desktop's settings arrive: LANG=de_DE.UTF-8.
    static SystemLocale Read();
};

/// "de" for "de-AT", "zh-Hant" for "zh-TW": what SystemLocale would tell.
std::string LanguageOfLocale(const std::string& name);

/// "German" for "de", "Chinese (Traditional)" for "zh-Hant".
std::string EnglishNameOfLanguage(const std::string& code);

} // namespace vorpex
