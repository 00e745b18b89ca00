// The game's languages, and one more for trying layouts.
#pragma once

#include "core/localization/KESLocalization.h"

#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

/// The codes of all languages that have texts.
std::vector<std::string> LanguageCodes();

/// As KESLocalization::SetLanguage, except that DEBUG_LONGEST_CODE gives each key its widest text. Languages
/// with a font of their own take no part in that, since only one such font is open at a time.
void ShowLanguage(std::string_view code);

/// The language outlives a game, so a test puts it back.
struct ChosenLanguage {
    explicit ChosenLanguage(std::string_view code) { ShowLanguage(code); }
    ~ChosenLanguage() { KESLocalization::SetLanguage(before); }
    const std::string before = KESLocalization::currentLanguageMode();
};

} // namespace vorpex
