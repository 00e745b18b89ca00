// Hashes, ciphers, Base64 and raw Deflate. Texts are taken as the bytes they are.
#pragma once

#include "platform/base/Files.h"

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace vorpex
{

/// 32 lower-case hexadecimal digits.
std::string Md5Hex(std::string_view bytes);
/// Nothing when the file can't be read.
std::optional<std::string> Md5HexOfFile(const Path& file);
/// The 32 bytes of the digest.
std::string HmacSha256(std::string_view key, std::string_view bytes);

/// DES in CBC mode with PKCS#7 padding, the 8-byte key being the initialisation vector too.
/// Throws std::invalid_argument for a key of another length.
std::string EncryptDes(std::string_view bytes, std::string_view key);
/// Nothing when the bytes weren't made with this key, as far as their padding tells.
std::optional<std::string> DecryptDes(std::string_view bytes, std::string_view key);

/// Standard alphabet, with padding.
std::string ToBase64(std::string_view bytes);
/// Nothing when padding is missing or the text has any other character, even white space.
std::optional<std::string> FromBase64(std::string_view text);

/// A raw Deflate stream without header or trailer.
std::string Deflate(std::string_view bytes);
/// Nothing for a damaged or unfinished stream, or when more than `maximumSize` bytes would come out.
std::optional<std::string> Inflate(std::string_view stream, std::size_t maximumSize = 64 << 20);

} // namespace vorpex
