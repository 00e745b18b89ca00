/*
 * Wraps OpenSSL and zlib in functions that take and return whole strings of bytes. EncryptDes and
 * DecryptDes add and check the padding around RunDes, which does the ciphering for both. Base64 is
 * written by the library but read by hand, digit by digit. Data that can't be decoded gives an
 * empty optional, while a key of the wrong length or a refusing library throws. No state is kept
 * from one call to the next.
 */
#include "platform/device/Crypto.h"

// The library's newer interface has only triple DES, which gives the same with three equal keys but takes
// three times as long. Every shot enciphers the whole save. Starting that interface for MD5 takes 2 MB.
#define OPENSSL_API_COMPAT 10101
#include <openssl/des.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/md5.h>
#include <zlib.h>

#include <algorithm>
#include <fstream>
#include <memory>
#include <stdexcept>

namespace vorpex
{
namespace
{

const unsigned char* Bytes(std::string_view text)
{
    return reinterpret_cast<const unsigned char*>(text.data());
}

unsigned char* Bytes(std::string& text)
{
    return reinterpret_cast<unsigned char*>(text.data());
}

class Md5
{
public:
    Md5() { MD5_Init(&context); }
    void Add(std::string_view bytes) { MD5_Update(&context, bytes.data(), bytes.size()); }
    // Call it once, after the last Add, because MD5_Final ends the context. The high half of a
    // byte comes first: 0x3f gives "3f".
    std::string Hex()
    {
        unsigned char digest[16];
        MD5_Final(digest, &context);
        std::string text;
        for (const unsigned char byte : digest) {
            text += "0123456789abcdef"[byte >> 4];
            text += "0123456789abcdef"[byte & 15];
        }
        return text;
    }

private:
    MD5_CTX context;
};

constexpr std::size_t DES_BLOCK_SIZE = 8;

/// Whole blocks, chained, with the key as the starting vector. `direction` is DES_ENCRYPT or DES_DECRYPT.
void RunDes(std::string& blocks, std::string_view key, int direction)
{
    if (key.size() != DES_BLOCK_SIZE)
        throw std::invalid_argument("A DES key has 8 bytes.");
    // Must be a copy of the key: the library writes the last cipher block back into the starting
    // vector. The key schedule is therefore made before the ciphering.
    DES_cblock start;
    std::ranges::copy(key, start);
    DES_key_schedule schedule;
    DES_set_key_unchecked(&start, &schedule);
    // Works in place. The length must be a multiple of 8, which EncryptDes reaches by padding and
    // DecryptDes by cutting.
    DES_ncbc_encrypt(Bytes(blocks), Bytes(blocks), static_cast<long>(blocks.size()), &schedule, &start,
                     direction);
}

constexpr std::string_view BASE64_DIGITS = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr int RAW_STREAM = -MAX_WBITS; // tells zlib to leave out header and trailer

} // namespace

std::string Md5Hex(std::string_view bytes)
{
    Md5 digest;
    digest.Add(bytes);
    return digest.Hex();
}

std::optional<std::string> Md5HexOfFile(const Path& file)
{
    std::ifstream stream(file, std::ios::binary);
    // On Linux a directory can be opened like a file and fails only when read.
    if (!stream || std::filesystem::is_directory(file))
        return std::nullopt;
    Md5 digest;
    std::string block(1 << 16, '\0');
    // The last read usually comes up short and ends the loop, but gcount still tells how many
    // bytes it brought, so they are added first.
    while (stream) {
        stream.read(block.data(), static_cast<std::streamsize>(block.size()));
        digest.Add(std::string_view(block).substr(0, static_cast<std::size_t>(stream.gcount())));
    }
    // Reaching the end sets other flags than this one. It stands for a real read error, after
    // which the digest would cover only part of the file.
    return stream.bad() ? std::nullopt : std::optional(digest.Hex());
}

std::string HmacSha256(std::string_view key, std::string_view bytes)
{
    std::string digest(32, '\0');
    if (!HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), Bytes(bytes), bytes.size(),
              Bytes(digest), nullptr))
        throw std::runtime_error("This machine's cipher library refuses HMAC-SHA256.");
    return digest;
}

std::string EncryptDes(std::string_view bytes, std::string_view key)
{
    // Each of its bytes tells its size.
    const std::size_t padding = DES_BLOCK_SIZE - bytes.size() % DES_BLOCK_SIZE;
    // Bytes that already fill their blocks get a whole block more: 13 bytes gain 3, but 16 gain 8.
    // So there is always a last byte that tells the size.
    std::string blocks(bytes.size() + padding, static_cast<char>(padding));
    std::ranges::copy(bytes, blocks.begin());
    RunDes(blocks, key, DES_ENCRYPT);
    return blocks;
}

std::optional<std::string> DecryptDes(std::string_view bytes, std::string_view key)
{
    // Bytes that don't fill their blocks are cut, 13 to 8, and refused by the size comparison
    // below. RunDes comes first, so a key of the wrong length throws even then.
    std::string blocks(bytes.substr(0, bytes.size() / DES_BLOCK_SIZE * DES_BLOCK_SIZE));
    RunDes(blocks, key, DES_DECRYPT);
    if (blocks.empty() || blocks.size() != bytes.size())
        return std::nullopt;
    const std::size_t padding = static_cast<unsigned char>(blocks.back());
    // If the last byte is 3, the last three must all be 3. Another key can pass by chance, for
    // example when the last byte comes out as 1.
    if (padding < 1 || padding > DES_BLOCK_SIZE || !blocks.ends_with(std::string(padding, blocks.back())))
        return std::nullopt;
    blocks.resize(blocks.size() - padding);
    return blocks;
}

std::string ToBase64(std::string_view bytes)
{
    // Each started group of three bytes takes four digits: 4 bytes need (4 + 2) / 3 * 4 = 8. The
    // library adds a zero byte, which falls on the string's own terminator.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text)
{
    if (text.size() % 4 != 0)
        return std::nullopt;
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    text.remove_suffix(padding);

    std::string bytes;
    bytes.reserve(text.size() / 4 * 3 + 2);
    unsigned bits = 0;
    int numBits = 0;
    // Each digit brings six bits, and a byte leaves once eight are waiting. "TWE=" without its
    // padding brings 18 bits: two bytes, "Ma", and two spare bits that are dropped.
    for (const char digit : text) {
        const std::size_t value = BASE64_DIGITS.find(digit);
        if (value == std::string_view::npos)
            return std::nullopt;
        bits = bits << 6 | static_cast<unsigned>(value);
        numBits += 6;
        if (numBits >= 8) {
            numBits -= 8;
            bytes += static_cast<char>(bits >> numBits & 255);
        }
    }
    return bytes;
}

std::string Deflate(std::string_view bytes)
{
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, RAW_STREAM, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    std::string result(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = const_cast<unsigned char*>(Bytes(bytes));
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = Bytes(result);
    stream.avail_out = static_cast<uInt>(result.size());
    deflate(&stream, Z_FINISH); // the bound leaves room for everything
    result.resize(stream.total_out);
    deflateEnd(&stream);
    return result;
}

std::optional<std::string> Inflate(std::string_view bytes, std::size_t maximumSize)
{
    z_stream stream{};
    if (inflateInit2(&stream, RAW_STREAM) != Z_OK)
        throw std::bad_alloc();
    stream.next_in = const_cast<unsigned char*>(Bytes(bytes));
    stream.avail_in = static_cast<uInt>(bytes.size());

    std::string result;
    std::string block(1 << 16, '\0');
    int state = Z_OK;
    // The size is tested before each round, so at most one block more than the limit is unpacked,
    // however far the stream would expand. An unfinished stream leaves the loop too, as zlib
    // reports an error once it can't go on.
    while (state == Z_OK && result.size() <= maximumSize) {
        stream.next_out = Bytes(block);
        stream.avail_out = static_cast<uInt>(block.size());
        state = inflate(&stream, Z_NO_FLUSH);
        result.append(block, 0, block.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    if (state != Z_STREAM_END || result.size() > maximumSize)
        return std::nullopt;
    return result;
}

} // namespace vorpex
