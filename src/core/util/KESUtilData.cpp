/*
 * Turns texts, numbers and flags into forms that can be stored or sent, and back, with a few
 * helpers for links, ranges and colours. The functions share no state of their own, and the packed
 * forms are built in layers: encrypt or compress first, then Base64, and the reverse on the way
 * back. Bad input mostly ends in an empty result, a missing one or a 0 instead of an exception, so
 * callers have to check what they get.
 */
#include "core/util/KESUtilData.h"

#include "core/containers/KESLogger.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/device/Crypto.h"

#include <cmath>

namespace vorpex::KESUtil
{
namespace
{

/// One byte for each character, as the links and signatures that carry such hashes were made.
std::string ToAscii(std::string_view text)
{
    std::string ascii;
    // Goes by UTF-16 units: an accented letter in one unit gives one question mark, an emoji made
    // of two units gives two.
    for (const char16_t unit : ToUtf16(text))
        ascii += unit < 0x80 ? static_cast<char>(unit) : '?';
    return ascii;
}

// Doubled, leading and trailing delimiters leave no trace: "1  2 " split at spaces gives just 1
// and 2.
std::vector<std::string> SplitWithoutEmptyPieces(std::string_view text, char delimiter)
{
    std::vector<std::string> pieces = Split(text, delimiter);
    std::erase(pieces, "");
    return pieces;
}

std::string WithoutByteOrderMark(std::string text)
{
    constexpr std::string_view MARK = "\xEF\xBB\xBF";
    return text.starts_with(MARK) ? text.substr(MARK.size()) : text;
}

} // namespace

// Texts that differ only in characters beyond ASCII can share a hash, since each such unit is
// hashed as a question mark.
std::string CalcMD5(std::string_view text)
{
    return Md5Hex(ToAscii(text));
}

std::string CalcMD5FromFile(const std::string& filepath)
{
    // An empty result stands for an empty path as well as for a file that couldn't be hashed.
    return filepath.empty() ? std::string() : Md5HexOfFile(filepath).value_or("");
}

// Empty input and a failed encryption both give an empty string; only the failure is logged.
std::string DESEncryptToBase64(std::string_view cleartext, std::string_view key)
{
    if (cleartext.empty())
        return {};
    try {
        return ToBase64(EncryptDes(cleartext, key));
    } catch (const std::exception& ex) {
        KESLogger::LogErrorFormat("Unable to encrypt string: {0}", ex.what());
        return {};
    }
}

// A missing result means that the input was no Base64. A failed decryption is logged and gives an
// empty string, just as empty input does.
std::optional<std::string> DESDecryptFromBase64(std::string_view base64Ciphertext, std::string_view key)
{
    if (base64Ciphertext.empty())
        return "";
    const std::optional<std::string> bytes = FromBase64(base64Ciphertext);
    if (!bytes) {
        // Never the text itself: it may be a player's save.
        KESLogger::LogErrorFormat("There was an error decoding the Base64 ciphertext of {0} characters.",
                                  base64Ciphertext.size());
        return std::nullopt;
    }
    try {
        // A leading byte order mark would otherwise stay in the text as three extra bytes.
        if (std::optional<std::string> text = DecryptDes(*bytes, key))
            return WithoutByteOrderMark(*std::move(text));
        KESLogger::LogErrorFormat("Unable to decrypt string: {0}",
                                  "the padding is damaged or the key is wrong");
    } catch (const std::exception& ex) {
        KESLogger::LogErrorFormat("Unable to decrypt string: {0}", ex.what());
    }
    return "";
}

std::string CompressStringToBase64String(std::string_view uncompressedString)
{
    try {
        return ToBase64(Deflate(uncompressedString));
    } catch (const std::exception& ex) {
        KESLogger::LogException(ex);
        return {};
    }
}

std::string DecompressStringFromBase64String(std::string_view compressedString)
{
    const std::optional<std::string> stream = FromBase64(compressedString);
    // Inflates only what could be decoded; either failure ends in the same empty result, and the
    // log tells which step it was.
    if (std::optional<std::string> text = stream ? Inflate(*stream) : std::nullopt)
        return *std::move(text);
    // The exception is built only for the log and isn't thrown.
    KESLogger::LogException(std::invalid_argument(stream ? "The compressed text is damaged"
                                                         : "The compressed text is no Base64"));
    return {};
}

std::string EncodeStringForAndroidJava(std::string_view stringToEncode)
{
    return ToBase64(stringToEncode);
}

std::optional<std::string> DecodeStringFromAndroidJava(std::string_view stringToDecode)
{
    // An empty text that decodes well is a result, unlike a missing one, so callers can tell the
    // two apart.
    std::optional<std::string> text = FromBase64(stringToDecode);
    if (!text)
        KESLogger::LogErrorFormat(
            "Exception while attempting to decode string: {0} characters that are no Base64",
            stringToDecode.size());
    return text;
}

std::string SerializeIntArrayToString(std::span<const int> dataArray)
{
    std::string text;
    // Each number is followed by a space, the last one too: 1 and 2 give "1 2 ". The reader drops
    // the empty piece this leaves.
    for (const int number : dataArray)
        text += std::to_string(number) + ' ';
    return text;
}

std::vector<int> DeserializeStringToIntArray(std::string_view data)
{
    std::vector<int> numbers;
    // A piece that is no number becomes 0 instead of being skipped, so the others keep their
    // positions: "1 x 3" gives 1, 0, 3.
    for (const std::string& piece : SplitWithoutEmptyPieces(data, ' '))
        numbers.push_back(ParseInt(piece).value_or(0));
    return numbers;
}

std::string SerializeBoolArrayToString(const std::vector<bool>& dataArray)
{
    std::string text;
    for (const bool flag : dataArray)
        text += flag ? '1' : '0';
    return text;
}

std::vector<bool> DeserializeStringToBoolArray(std::string_view data)
{
    std::vector<bool> flags;
    for (const char c : data)
        flags.push_back(c == '1');
    return flags;
}

// Cuts a flat list into rows of equal length: "1,2,3,4,5,6" with a size of 3 gives 1, 2, 3 and 4,
// 5, 6. Five pieces don't divide evenly and give no rows at all.
std::vector<std::vector<int>> ParseListOfIntArraysFromString(std::string_view dataString,
                                                             int expectedArraySize, char delimiter)
{
    // Must precede the remainder below: 0 would divide by zero, and a negative size would turn
    // into a huge unsigned one.
    if (expectedArraySize < 1)
        throw std::invalid_argument("expectedArraySize must be at least 1");
    const std::vector<std::string> pieces = SplitWithoutEmptyPieces(dataString, delimiter);
    const auto size = static_cast<std::size_t>(expectedArraySize);
    std::vector<std::vector<int>> rows;
    if (pieces.size() % size != 0)
        return rows;
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        if (i % size == 0)
            rows.emplace_back();
        rows.back().push_back(ParseInt(pieces[i]).value_or(0));
    }
    return rows;
}

// Pieces that can't be parsed count as 0 here too, and empty ones are dropped.
std::vector<std::int64_t> ParseListOfLongsFromString(std::string_view dataString, char delimiter)
{
    std::vector<std::int64_t> numbers;
    for (const std::string& piece : SplitWithoutEmptyPieces(dataString, delimiter))
        numbers.push_back(ParseLong(piece).value_or(0));
    return numbers;
}

// The first match that counts wins, and its value is returned as it stands, without percent
// decoding. "?id=" gives an empty string, while an absent name gives no result.
std::optional<std::string> GetUrlParamByName(std::string_view paramName, std::string_view url)
{
    for (std::size_t mark = url.find_first_of("?&"); mark != std::string_view::npos;
         mark = url.find_first_of("?&", mark + 1)) {
        const std::string_view rest = url.substr(mark + 1);
        // The length is tested first, so that the index stays inside the text. As the name must
        // start right after the mark and end at the equals sign, "id" doesn't match "?userid=5".
        if (rest.size() <= paramName.size() || rest[paramName.size()] != '=' ||
            !EqualsIgnoringCase(rest.substr(0, paramName.size()), paramName))
            continue;
        const std::string_view value = rest.substr(paramName.size() + 1);
        const std::size_t end = value.find_first_of("&#");
        // A value before a fragment doesn't count: links with one are none of ours.
        if (end == std::string_view::npos || value[end] == '&')
            return std::string(value.substr(0, end));
    }
    return std::nullopt;
}

float TranslateRange(float value, float fromMin, float fromMax, float toMin, float toMax)
{
    const float from = fromMax - fromMin;
    // Taking 0 to 10 into 100 to 200, 5 gives 150. Nothing is clamped, so 15 gives 250. A source
    // range without width gives toMin instead of a division by zero.
    return from == 0 ? toMin : (value - fromMin) * (toMax - toMin) / from + toMin;
}

Color GetRandomColor(float minVal, float maxVal)
{
    Color color;
    // Each channel gets a draw of its own; alpha keeps the default of Color.
    for (float* channel : {&color.r, &color.g, &color.b})
        *channel = Random::Shared().Range(minVal, maxVal);
    return color;
}

} // namespace vorpex::KESUtil
