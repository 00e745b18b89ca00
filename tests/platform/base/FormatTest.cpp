/*
 * Checks how patterns with numbered places are filled, and how numbers, dates and letters are
 * written in different cultures. The number table runs each pattern twice, once invariant and once
 * German, so that a separator fixed in the code would be noticed. Faulty patterns are not errors:
 * their text comes out as it went in.
 */
#include "platform/base/Format.h"
#include "platform/base/Culture.h"

#include <gtest/gtest.h>

namespace vorpex
{

enum class Fruit { Apple, Pear };
// These names are what Format writes for a Fruit. A value without a name, such as 9, is written as
// its number.
VORPEX_ENUM_NAMES(Fruit, Apple, Pear);

namespace
{

TEST(Format, FillsPlacesAndLeavesBrokenOnesAsTheyStand)
{
    EXPECT_EQ(Format("{1} of {0}", 7, 3), "3 of 7");
    EXPECT_EQ(Format("{0}, {1}, {2}, {3}", 1.5f, true, Fruit::Pear, static_cast<Fruit>(9)),
              "1.5, True, Pear, 9");
    // A positive width pads on the left and a negative one on the right, up to 4 characters in
    // all.
    EXPECT_EQ(Format("[{0,4}] [{0,-4}]", 12), "[  12] [12  ]");
    EXPECT_EQ(Format("{{0}} {0}", 1), "{0} 1");
    EXPECT_EQ(Format("{ {} {0 {x} {1} {0,y} }", 1), "{ {} {0 {x} {1} {0,y} }");
}

TEST(Format, WritesNumbersInTheAskedForm)
{
    const Culture german("de-DE");
    // Halves are rounded away from zero here, so 2.5 becomes 3. A value that rounds to zero loses
    // its minus sign, D2 counts digits without the sign, and P multiplies by 100. The last row is
    // 2^53 + 1, which a double can't hold, so it shows that whole numbers aren't converted on the
    // way.
    const struct {
        const char* pattern;
        FormatArgument value;
        const char* invariant;
        const char* german;
    } examples[] = {
        {"{0:N0}", 1234567, "1,234,567", "1.234.567"},
        {"{0:N2}", -1234.565, "-1,234.57", "-1.234,57"},
        {"{0:F0}", 2.5f, "3", "3"},
        {"{0:F1}", -0.04, "0.0", "0,0"},
        {"{0:F2}", 999.999, "1000.00", "1000,00"},
        {"{0:D2}", 5, "05", "05"},
        {"{0:D2}", -5, "-05", "-05"},
        {"{0:P}", 0.256, "25.60 %", "25,60\u00A0%"},
        {"{0:P0}", 1, "100 %", "100\u00A0%"},
        {"{0:X4}", 255, "00FF", "00FF"},
        {"{0:0.##}", 1.5, "1.5", "1,5"},
        {"{0:0.##}", 2.0, "2", "2"},
        {"{0:#,##0}", 12345, "12,345", "12.345"},
        {"{0:000}", 7, "007", "007"},
        {"{0}", 0.5, "0.5", "0,5"},
        {"{0:N0}", std::int64_t(9007199254740993), "9,007,199,254,740,993", "9.007.199.254.740.993"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.pattern);
        const FormatArgument arguments[] = {example.value};
        EXPECT_EQ(FormatInvariant(example.pattern, arguments), example.invariant);
        EXPECT_EQ(FormatWith(german, example.pattern, arguments), example.german);
    }
}

TEST(Culture, WritesDatesAndLettersAsTheCountryDoes)
{
    const DateTime date(2024, 3, 9, 15, 4, 5);
    EXPECT_EQ(Format("{0:M/d/yy}", date), "3/9/24");
    EXPECT_EQ(Format("{0}", date), "03/09/2024 15:04:05");
    EXPECT_EQ(Culture("de-DE").ShortDate(date), "09.03.24");
    EXPECT_EQ(Culture("en-GB").ShortDate(date), "09/03/2024");
    EXPECT_EQ(FormatArgument(date).Text("", Culture("en-GB")), "09/03/2024 15:04:05");
    // The American time has a narrow no-break space before PM, which looks like an ordinary space
    // but doesn't compare equal to one.
    EXPECT_EQ(FormatArgument(date).Text("", Culture("en-US")), "3/9/24 3:04:05\u202FPM");
    // The quotes keep "at" as plain text; its t would otherwise be read as part of the time.
    EXPECT_EQ(Culture::Invariant().FormatDate(date, "dddd, d MMMM yyyy 'at' h:mm tt"),
              "Saturday, 9 March 2024 at 3:04 PM");
    EXPECT_EQ(Culture("ru").ToUpper("шар"), "ШАР");
    EXPECT_EQ(Culture("de").ToTitleCase("januar"), "Januar");
    EXPECT_EQ(Culture::ForLanguage("de").Name(), "de-DE");
    EXPECT_TRUE(Culture::Exists("de-AT"));
    EXPECT_FALSE(Culture::Exists("de-JP"));
    EXPECT_EQ(Culture("xx-YY").Name(), "");
}

} // namespace
} // namespace vorpex
