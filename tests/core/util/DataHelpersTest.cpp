/*
 * Pins down the exact results of small helpers for texts, numbers, streams, random draws and
 * comparisons by calling them with literal input. Much of it concerns input that is damaged, cut
 * off or out of range, which mostly yields a fallback value instead of an exception. Where a
 * failure is also logged, a LogCapture created before the calls collects the messages. The tests
 * share no state and can run in any order.
 */
#include "core/containers/KESRandomGenerator.h"
#include "core/util/KESLogicOperator.h"
#include "core/util/KESRandomUtil.h"
#include "core/util/KESUtilData.h"
#include "core/util/KESWatchedValue.h"
#include "core/util/StreamExtensions.h"
#include "core/util/StringExtensions.h"
#include "platform/base/Log.h"
#include "support/TemporaryFolder.h"

#include <gmock/gmock.h>

#include <cmath>

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using testing::IsEmpty;

TEST(Data, HashesTextsAsLinksDo)
{
    EXPECT_EQ(KESUtil::CalcMD5(""), "d41d8cd98f00b204e9800998ecf8427e");
    // Characters outside ASCII are hashed as question marks, so different texts can have the same
    // hash.
    EXPECT_EQ(KESUtil::CalcMD5("é"), KESUtil::CalcMD5("?"));
    const TemporaryFolder folder;
    WriteFileAtomically(folder / "x", "abc");
    EXPECT_EQ(KESUtil::CalcMD5FromFile((folder / "x").string()), KESUtil::CalcMD5("abc"));
    // The file "y" was never written; a file that can't be read gives an empty text, not the hash
    // of one.
    EXPECT_EQ(KESUtil::CalcMD5FromFile((folder / "y").string()), "");
}

TEST(Data, EnciphersTextsAndNeverLogsThem)
{
    const LogCapture log;
    const std::string secret = KESUtil::DESEncryptToBase64("Grüße", "8 bytes!");
    EXPECT_EQ(KESUtil::DESDecryptFromBase64(secret, "8 bytes!"), "Grüße");
    EXPECT_EQ(log.Text(), "");
    // The space and the question mark are no Base64 characters, so nothing can be decoded and the
    // result is null.
    EXPECT_EQ(KESUtil::DESDecryptFromBase64("no secret?", "8 bytes!"), std::nullopt);
    // This is proper Base64, but its five bytes do not fill a DES block of eight. That failure
    // gives an empty text, unlike the null above.
    EXPECT_EQ(KESUtil::DESDecryptFromBase64("c2hvcnQ=", "8 bytes!"), "");
    // DES needs a key of eight bytes and this one has five.
    EXPECT_EQ(KESUtil::DESEncryptToBase64("my secret", "short"), "");
    // Both the undecodable text and the one that could not be encrypted contain this word, so a
    // log message quoting either would be noticed.
    EXPECT_FALSE(log.Contains("secret"));
    EXPECT_TRUE(log.Contains("Unable to encrypt string"));
    EXPECT_TRUE(log.Contains("error decoding the Base64 ciphertext"));
    EXPECT_TRUE(log.Contains("Unable to decrypt string"));
}

TEST(Data, CompressesTexts)
{
    const LogCapture log;
    const std::string text(5000, 'x');
    const std::string packed = KESUtil::CompressStringToBase64String(text);
    EXPECT_LT(packed.size(), 100u);
    EXPECT_EQ(KESUtil::DecompressStringFromBase64String(packed), text);
    // Valid Base64 again, but the bytes are no compressed text, so the failure comes from
    // unpacking.
    EXPECT_EQ(KESUtil::DecompressStringFromBase64String("AAAA"), "");
    EXPECT_TRUE(log.Contains("The compressed text is damaged"));
}

TEST(Data, StoresArraysAsTexts)
{
    using namespace KESUtil;
    EXPECT_EQ(SerializeIntArrayToString(std::vector<int>{1, -2, 3}), "1 -2 3 ");
    // Repeated spaces count as one separator, while an entry that is no number becomes 0 and keeps
    // its place.
    EXPECT_THAT(DeserializeStringToIntArray("1  x 3"), ElementsAre(1, 0, 3));
    EXPECT_EQ(SerializeBoolArrayToString({true, false}), "10");
    // Only "1" means true; other characters give false.
    EXPECT_THAT(DeserializeStringToBoolArray("10t1"), ElementsAre(true, false, false, true));
    EXPECT_THAT(ParseListOfIntArraysFromString("1 2 3 4", 2, ' '),
                ElementsAre(ElementsAre(1, 2), ElementsAre(3, 4)));
    // Five numbers can't be split into pairs, and the whole result is then empty instead of ending
    // in a shorter group.
    EXPECT_THAT(ParseListOfIntArraysFromString("1 2 3 4 5", 2, ' '), IsEmpty());
    // Empty entries are skipped and unreadable ones become 0. The first number does not fit into
    // 32 bits.
    EXPECT_THAT(ParseListOfLongsFromString("5000000000,,x", ','), ElementsAre(5000000000, 0));
}

TEST(Data, FindsTheParametersOfAddresses)
{
    // The name is matched whole, without regard to case, and literally: "aid" is not "id", and the
    // dot in "i." is no wildcard. An empty value differs from a missing one, and percent codes
    // stay undecoded.
    const struct {
        const char* url;
        const char* name;
        const char* value; // null: none
    } examples[] = {
        {"app://x?ID=7&y=1", "id", "7"},  {"app://x?id=7#top", "id", nullptr},
        {"app://x?aid=7", "id", nullptr}, {"app://x?a=1&b=", "b", ""},
        {"app://x?id=7", "i.", nullptr},  {"app://x?id=a%20b/", "id", "a%20b/"},
    };
    for (const auto& example : examples) {
        const auto value = KESUtil::GetUrlParamByName(example.name, example.url);
        EXPECT_EQ(value, example.value ? std::optional<std::string>(example.value) : std::nullopt)
            << example.url;
    }
    EXPECT_EQ(KESUtil::TranslateRange(5, 0, 10, 100, 200), 150);
    // The source range has no width, so the lower target bound is returned instead of a division
    // by zero.
    EXPECT_EQ(KESUtil::TranslateRange(5, 3, 3, 100, 200), 100);
}

TEST(Texts, ReadNumbersForgivingly)
{
    using namespace StringExtensions;
    EXPECT_EQ(ToInt32(" 42 ", -1), 42);
    // The whole text must be an integer; it is not cut at the point.
    EXPECT_EQ(ToInt32("4.2", -1), -1);
    EXPECT_EQ(ToInt32("", -1), -1);
    EXPECT_EQ(ToFloat("1,000.5", -1), 1000.5f);
    // The number is too large for a float and counts as unreadable.
    EXPECT_EQ(ToFloat("1e99", -1), -1);
}

TEST(Texts, AreCutSearchedAndCleaned)
{
    using namespace StringExtensions;
    // The limit includes the ending: seven characters and three dots make ten.
    EXPECT_EQ(Truncate("12345678901234567890", 10, "..."), "1234567...");
    EXPECT_EQ(Truncate("12345678901234567890", 20, "..."), "12345678901234567890");
    EXPECT_EQ(Truncate("ab👍c", 3), "ab"); // no half characters
    // The skin tone goes along with its emoji, but the variation selector after the heart stays.
    EXPECT_EQ(RemoveEmojis("a👍🏽b❤\uFE0Fc"), "ab\uFE0Fc");
    EXPECT_EQ(Reverse("aé👍"), "👍éa");
    // The search goes on behind each match, so the overlapping one at 1 is not reported.
    EXPECT_THAT(AllIndicesOf("aaaa", "aa"), ElementsAre(0, 2));
    using namespace StringBuilderExtensions;
    EXPECT_EQ(IndexOf("aab", "ab"), 1);
    EXPECT_EQ(IndexOf("x<SIZE=", "<size=", 0, LetterCase::Ignored), 1);
    EXPECT_EQ(IndexOf("x<si", "<size="), -1);
    // There is no sign above M, so 4000 repeats it; zero has no numeral at all.
    const std::pair<int, const char*> numerals[] = {
        {1994, "MCMXCIV"}, {4000, "MMMM"}, {0, ""}, {-14, "-XIV"}};
    for (const auto& [number, numeral] : numerals)
        EXPECT_EQ(IntExtensions::ToRomanNumeral(number), numeral);
}

TEST(Streams, StopBeforeAValueThatIsCutOff)
{
    // The length is given because the data contains zero bytes, at which a plain C string would
    // end. It holds one byte for the boolean, four for the integer 2, lowest byte first, and three
    // left over.
    BinaryReader reader(std::string_view("\1\2\0\0\0\7\7\7", 8));
    EXPECT_TRUE(StreamExtensions::ReadBooleanSafe(reader));
    EXPECT_EQ(StreamExtensions::ReadInt32Safe(reader), 2);
    // An integer needs four bytes and three are left, so the default is returned and the reader
    // stays where it is.
    EXPECT_EQ(StreamExtensions::ReadInt32Safe(reader, -1), -1);
    EXPECT_EQ(reader.Left(), 3u);
    // Takes the three bytes that remain and fills up to the requested four with 9.
    EXPECT_THAT(StreamExtensions::ReadBytesSafe(reader, 4, 9), ElementsAre(7, 7, 7, 9));
}

TEST(RandomGenerator, DrawsAKnownSequence)
{
    KESRandomGenerator random(1);
    std::vector<int> drawn(4);
    for (int& number : drawn)
        number = random.GetNext();
    // The seed fixes the sequence, so any change to the generator's arithmetic shows here.
    EXPECT_THAT(drawn, ElementsAre(41, 18467, 6334, 26500));
    const int seed = random.RandomSeed();
    // A range of one value needs no draw, so the seed must not advance; otherwise all later
    // numbers would shift.
    EXPECT_EQ(random.GetNextRange(5, 5), 5);
    EXPECT_EQ(random.RandomSeed(), seed);
    EXPECT_THROW(random.GetNextRange(0, 32768), std::invalid_argument);
    // The draws are random, so many are made to give a number in the gap between the ranges a
    // chance to appear.
    for (int i = 0; i < 200; ++i) {
        const float number = KESRandomUtil::RandomFromFloatRanges({{0, 1}, {10, 11}});
        EXPECT_TRUE(number <= 1 || number >= 10) << number;
    }
}

TEST(LogicOperator, ComparesAsConfigured)
{
    const KESLogicOperatorFloat atLeastThree{LogicalOperators::GreaterThanOrEqual, 3};
    EXPECT_TRUE(atLeastThree.Evaluate(3));
    EXPECT_FALSE(atLeastThree.Evaluate(2.9f));
    // NaN compares false with any number, so the condition is not met.
    EXPECT_FALSE(atLeastThree.Evaluate(std::nanf("")));
    // The extra parentheses keep the macro from splitting its argument at the comma inside the
    // braces.
    EXPECT_TRUE((KESLogicOperatorInt{LogicalOperators::NotEqual, 3}.Evaluate(4)));
}

TEST(WatchedValue, TellsOfEveryWrite)
{
    KESWatchedValue<int> value(1);
    std::vector<int> told;
    value.onValueChanged() += Listener<int>([&](int number) { told.push_back(number); });
    value = 2;
    // Writing the same value again is announced too; listeners can't take a call to mean that the
    // value differs.
    value = 2;
    EXPECT_THAT(told, ElementsAre(2, 2));
    EXPECT_EQ(value + 1, 3);
}

} // namespace
} // namespace vorpex
