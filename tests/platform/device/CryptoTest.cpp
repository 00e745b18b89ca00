/*
 * Checks hashes, DES, Base64 and compression against fixed answers and round trips, then feeds the
 * decoders damaged input. Bad data must come back as std::nullopt, which stays distinct from an
 * empty result, while a key of the wrong length throws.
 */
#include "platform/device/Crypto.h"

#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

// Takes two digits at a time, so "5bdc" becomes the bytes 0x5b and 0xdc. The length must be even,
// or the last digit alone would become a byte; std::stoi throws on a pair that doesn't start with
// a hex digit.
std::string FromHex(std::string_view hex)
{
    std::string bytes;
    for (std::size_t i = 0; i < hex.size(); i += 2)
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

// Expected values come from the published test vectors.
TEST(Crypto, HashesAsPublished)
{
    EXPECT_EQ(Md5Hex(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Md5Hex("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(HmacSha256("Jefe", "what do ya want for nothing?"),
              FromHex("5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843"));

    const TemporaryFolder folder;
    const std::string large(200'000, 'x');
    WriteFileAtomically(folder / "large", large);
    EXPECT_EQ(Md5HexOfFile(folder / "large"), Md5Hex(large));
    EXPECT_EQ(Md5HexOfFile(folder / "missing"), std::nullopt);
}

TEST(Crypto, DesIsSingleDesInCbcMode)
{
    // One block of the classic single-DES vector; the initialisation vector is the key, so it's mixed in
    // first.
    const std::string key = FromHex("133457799BBCDFF1");
    // CBC mixes the initialisation vector into the first block, so doing it here beforehand
    // cancels out: 01 ^ 13 = 12, and 12 ^ 13 = 01 again. Just 8 bytes are compared because padding
    // adds a second block.
    std::string block = FromHex("0123456789ABCDEF");
    for (std::size_t i = 0; i < 8; ++i)
        block[i] = static_cast<char>(block[i] ^ key[i]);
    EXPECT_EQ(EncryptDes(block, key).substr(0, 8), FromHex("85E813540F0AB405"));

    // 24 bytes in UTF-8, three full blocks, so the padding takes a whole block more and the cipher
    // has 32 bytes.
    const std::string text = "Größe 8 Bytes und mehr";
    const std::string cipher = FromHex("E669E8028BD524EEF218CCFC9C235CC01D83101188D02D9169905CC9AB5A301E");
    EXPECT_EQ(EncryptDes(text, key), cipher) << "as the openssl program gives it";
    EXPECT_EQ(DecryptDes(cipher, key), text);
    // Cut at a block's end, so the length is fine and the padding alone gives it away.
    EXPECT_EQ(DecryptDes(cipher.substr(0, 16), key), std::nullopt) << "no padding";
    EXPECT_EQ(DecryptDes("no whole block", key), std::nullopt);
    EXPECT_THROW(EncryptDes(text, "short"), std::invalid_argument);
}

TEST(Crypto, Base64IsStrict)
{
    const struct {
        const char* bytes;
        const char* text;
    } pairs[] = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\xfe\xfd?", "//79Pw=="}};
    for (const auto& pair : pairs) {
        EXPECT_EQ(ToBase64(pair.bytes), pair.text);
        EXPECT_EQ(FromBase64(pair.text), pair.bytes);
    }
    for (const char* broken : {"Zg", "Zg=", "Zg= =", "Zm9v\n", "Z===", "====", "Zm9v=", "Zm-v"})
        EXPECT_EQ(FromBase64(broken), std::nullopt) << broken;
}

TEST(Crypto, InflateKeepsToItsLimitAndRefusesDamage)
{
    const std::string text(300'000, 'a');
    const std::string stream = Deflate(text);
    EXPECT_EQ(Inflate(stream), text);
    EXPECT_EQ(Inflate(stream, text.size() - 1), std::nullopt);
    EXPECT_EQ(Inflate(stream.substr(0, stream.size() / 2)), std::nullopt);
    EXPECT_EQ(Inflate("not deflated"), std::nullopt);
    EXPECT_EQ(Inflate(Deflate("")), "");
}

} // namespace
} // namespace vorpex
