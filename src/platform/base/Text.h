// UTF-8 helpers. The game's text length limits are counted in UTF-16 units.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

std::u16string ToUtf16(std::string_view text); // damaged bytes become U+FFFD
std::string ToUtf8(std::u16string_view text);
std::string ToUtf8(std::u32string_view text);
/// Code points, for drawing.
std::u32string ToUtf32(std::string_view text);
std::size_t LengthInUnits(std::string_view text);

std::vector<std::string> Split(std::string_view text, char separator);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string_view Trim(std::string_view text);                    // ASCII white space
std::string ToLowerAscii(std::string text);                      // leaves all other letters alone
bool EqualsIgnoringCase(std::string_view a, std::string_view b); // ASCII letters
std::string ReplaceAll(std::string text, std::string_view what, std::string_view with);

} // namespace vorpex
