/*
 * Checks rounding and parsing of numbers, conversion between UTF-8 and UTF-16, and the random
 * generator. Input that is out of range or damaged gives a defined result instead of an exception:
 * a fixed number, no value or a replacement character.
 */
#include "platform/base/Numbers.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"

#include <gtest/gtest.h>

#include <array>

namespace vorpex
{
namespace
{

TEST(Numbers, RoundToTheEvenNeighbour)
{
    // Halves go to the even neighbour, so 1.5 and 2.5 both become 2. Values beyond the range of
    // int give INT32_MIN.
    const std::pair<double, int> examples[] = {
        {0.5, 0}, {1.5, 2}, {2.5, 2}, {-0.5, 0}, {-1.5, -2}, {2147483647.4, 2147483647}, {1e10, INT32_MIN}};
    for (const auto& [value, rounded] : examples)
        EXPECT_EQ(RoundToInt(value), rounded) << value;
    EXPECT_EQ(ToInt(std::nan("")), INT32_MIN);
    EXPECT_EQ(ToInt(-2.9), -2);
}

TEST(Numbers, AreParsedWholeOrNotAtAll)
{
    EXPECT_EQ(ParseInt(" +42\n"), 42);
    for (const char* text : {"", " ", "4 2", "42x", "+-4", "2147483648", "0x10"})
        EXPECT_FALSE(ParseInt(text)) << text;
    EXPECT_EQ(ParseReal("-1.5e3"), -1500);
    EXPECT_EQ(ParseReal(ShortestText(0.1 + 0.2)), 0.1 + 0.2);
    EXPECT_EQ(ShortestText(1e-5f), "0.00001");
}

TEST(Utf8, SurvivesDamage)
{
    const std::string text = "aé€👍";
    EXPECT_EQ(ToUtf8(ToUtf16(text)), text);
    // The first three characters take one UTF-16 unit each and the last one takes a pair, which
    // makes 5.
    EXPECT_EQ(LengthInUnits(text), 5u);
    const std::pair<std::string, std::string> damaged[] = {
        {"a\xFF", "a\uFFFD"},
        {"\xE2\x82", "\uFFFD\uFFFD"},           // cut off
        {"\xC0\xAF", "\uFFFD\uFFFD"},           // a slash in disguise
        {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"}, // half a pair
    };
    for (const auto& [bytes, repaired] : damaged)
        EXPECT_EQ(ToUtf8(ToUtf16(bytes)), repaired);
}

TEST(Random, StaysInItsRangesAndRepeatsForASeed)
{
    Random random(7);
    std::array<int, 5> counts{};
    for (int i = 0; i < 5000; ++i) {
        // The upper end is excluded for whole numbers, so the results -2 to 2 fill the indices 0
        // to 4, each about 5000 / 5 = 1000 times.
        ++counts[static_cast<std::size_t>(random.Range(-2, 3) + 2)];
        const float share = random.Range(2.0f, 3.0f);
        EXPECT_TRUE(share >= 2 && share <= 3);
    }
    for (const int count : counts)
        EXPECT_NEAR(count, 1000, 150);
    EXPECT_EQ(random.Range(4, 4), 4);
    // Prize boxes and recorded games depend on this sequence.
    EXPECT_EQ(Random(1).Next(), 12966619160104079557u);
}

} // namespace
} // namespace vorpex
