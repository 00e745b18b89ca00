// Where a text may go on in a new line.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

/// Chooses the rules for all texts laid out from now on, by a code such as "ja" or "ZH-HANS". All languages
/// follow Unicode's rules, and four add to them:
/// - Japanese breaks between phrases, and never before a small kana or a long vowel's bar;
/// - Chinese leaves no single character for the last line, and keeps a number or a picture with what follows;
/// - Korean breaks only at spaces;
/// - Russian keeps a word of one letter with the next word, and a dash with the word before.
void SetLineBreakLanguage(std::string_view languageCode);

/// For each 16-bit unit, and for the text's end: whether a line may begin there.
std::vector<bool> FindLineBreaks(const std::u16string& text);

/// For boxes that don't wrap: lines of at most so many units, unless a word is longer.
std::string BreakIntoLines(std::string_view text, std::size_t lineLength);

} // namespace vorpex
