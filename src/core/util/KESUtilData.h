// Hashes, ciphers, compressed texts, and the compact text forms of stored arrays.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/Geometry.h"
#include "platform/base/Random.h"

#include <iterator>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace vorpex::KESUtil
{

inline constexpr char TRUE_CHAR = 't';
inline constexpr char FALSE_CHAR = 'f';
/// Separators for up to four levels of nested text data.
inline constexpr char STRING_DATA_SEPARATOR_CHAR_LEVEL1 = '\x1F';
inline constexpr char STRING_DATA_SEPARATOR_CHAR_LEVEL2 = '\x1E';
inline constexpr char STRING_DATA_SEPARATOR_CHAR_LEVEL3 = '\x1D';
inline constexpr char STRING_DATA_SEPARATOR_CHAR_LEVEL4 = '\x1C';
inline constexpr int NUM_SECONDS_IN_DAY = 86400;
inline constexpr int NUM_MINUTES_IN_DAY = 1440;
inline constexpr int NUM_MB_IN_GB = 1024;

/// 32 lower-case hexadecimal digits. Characters beyond ASCII count as question marks: existing links and
/// signatures rely on it.
std::string CalcMD5(std::string_view text);
/// Of a file's bytes; empty when it can't be read.
std::string CalcMD5FromFile(const std::string& filepath);

/// DES with the 8-byte key as initialisation vector too. Errors are logged and give an empty text.
std::string DESEncryptToBase64(std::string_view cleartext, std::string_view key);
/// Nothing when the text isn't Base64; empty when it can't be decrypted with this key.
std::optional<std::string> DESDecryptFromBase64(std::string_view base64Ciphertext, std::string_view key);

/// A raw Deflate stream in Base64. Errors are logged and give an empty text.
std::string CompressStringToBase64String(std::string_view uncompressedString);
std::string DecompressStringFromBase64String(std::string_view compressedString);

std::string EncodeStringForAndroidJava(std::string_view stringToEncode);
/// Nothing (and a message) when it isn't Base64.
std::optional<std::string> DecodeStringFromAndroidJava(std::string_view stringToDecode);

/// "1 -2 3 ": each number with a blank behind it.
std::string SerializeIntArrayToString(std::span<const int> dataArray);
/// Pieces that are no numbers count as 0.
std::vector<int> DeserializeStringToIntArray(std::string_view data);
/// "101".
std::string SerializeBoolArrayToString(const std::vector<bool>& dataArray);
std::vector<bool> DeserializeStringToBoolArray(std::string_view data);

/// Rows of equal length; no rows when the numbers don't fill them exactly.
std::vector<std::vector<int>> ParseListOfIntArraysFromString(std::string_view dataString,
                                                             int expectedArraySize, char delimiter);
std::vector<std::int64_t> ParseListOfLongsFromString(std::string_view dataString, char delimiter);

/// The raw value of one parameter, its name in any letter case; nothing when it is absent.
std::optional<std::string> GetUrlParamByName(std::string_view paramName, std::string_view url);

/// From one range to another, without limits; `toMin` when the first range is empty.
float TranslateRange(float value, float fromMin, float fromMax, float toMin, float toMax);
inline bool Approximately(float numA, float numB, float epsilon)
{
    return std::abs(numA - numB) < epsilon;
}
template <class T> void Swap(T& itemA, T& itemB)
{
    std::swap(itemA, itemB);
}
template <NamedEnum Enum> Enum GetRandomEnumValue()
{
    const auto& rows = EnumNames<Enum>::ROWS;
    return static_cast<Enum>(rows[Random::Shared().Range(0, static_cast<int>(std::size(rows)))].value);
}
/// Opaque, with each channel between the two values.
Color GetRandomColor(float minVal, float maxVal);

} // namespace vorpex::KESUtil
