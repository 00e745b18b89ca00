#include "core/containers/KESRandomGenerator.h"
#include "core/device/KESPlatformStrings.h"
#include "core/formats/KESUtilJson.h"
#include "core/formats/KESUtilXml.h"
#include "core/localization/KESLocalization.h"
#include "core/managers/KESTimeVals.h"
#include "core/time/KESDateTime.h"
#include "core/time/KESUtilCalendar.h"
#include "core/util/KESLogicOperator.h"
#include "core/util/KESRandomUtil.h"
#include "core/util/KESUtilData.h"
#include "core/util/KESWatchedValue.h"
#include "core/util/StreamExtensions.h"
#include "core/util/StringExtensions.h"
#include "platform/base/Log.h"
#include "platform/device/DeviceFacts.h"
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
    EXPECT_EQ(KESUtil::CalcMD5("é"), KESUtil::CalcMD5("?"));
    const TemporaryFolder folder;
    WriteFileAtomically(folder / "x", "abc");
    EXPECT_EQ(KESUtil::CalcMD5FromFile((folder / "x").string()), KESUtil::CalcMD5("abc"));
    EXPECT_EQ(KESUtil::CalcMD5FromFile((folder / "y").string()), "");
}

TEST(Data, EnciphersTextsAndNeverLogsThem)
{
    const LogCapture log;
    const std::string secret = KESUtil::DESEncryptToBase64("Grüße", "8 bytes!");
    EXPECT_EQ(KESUtil::DESDecryptFromBase64(secret, "8 bytes!"), "Grüße");
    EXPECT_EQ(log.Text(), "");
    EXPECT_EQ(KESUtil::DESDecryptFromBase64("no secret?", "8 bytes!"), std::nullopt);
    EXPECT_EQ(KESUtil::DESDecryptFromBase64("c2hvcnQ=", "8 bytes!"), "");
    EXPECT_EQ(KESUtil::DESEncryptToBase64("my secret", "short"), "");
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
    EXPECT_EQ(KESUtil::DecompressStringFromBase64String("AAAA"), "");
    EXPECT_TRUE(log.Contains("The compressed text is damaged"));
}

TEST(Data, StoresArraysAsTexts)
{
    using namespace KESUtil;
    EXPECT_EQ(SerializeIntArrayToString(std::vector<int>{1, -2, 3}), "1 -2 3 ");
    EXPECT_THAT(DeserializeStringToIntArray("1  x 3"), ElementsAre(1, 0, 3));
    EXPECT_EQ(SerializeBoolArrayToString({true, false}), "10");
    EXPECT_THAT(DeserializeStringToBoolArray("10t1"), ElementsAre(true, false, false, true));
    EXPECT_THAT(ParseListOfIntArraysFromString("1 2 3 4", 2, ' '),
                ElementsAre(ElementsAre(1, 2), ElementsAre(3, 4)));
    EXPECT_THAT(ParseListOfIntArraysFromString("1 2 3 4 5", 2, ' '), IsEmpty());
    EXPECT_THAT(ParseListOfLongsFromString("5000000000,,x", ','), ElementsAre(5000000000, 0));
}

TEST(Data, FindsTheParametersOfAddresses)
{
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
    EXPECT_EQ(KESUtil::TranslateRange(5, 3, 3, 100, 200), 100);
}

TEST(Data, RefusesXmlThatDeclaresEntities)
{
    const KESUtil::XmlElement root = KESUtil::LoadDocumentFromXmlString("<a x='1'><b>t&amp;</b><c/></a>");
    EXPECT_EQ(*root.FindAttribute("x"), "1");
    EXPECT_EQ(root.FindChild("b")->text, "t&");
    EXPECT_THROW(KESUtil::LoadDocumentFromXmlString("<!DOCTYPE a [<!ENTITY e 'x'>]><a>&e;</a>"),
                 KESUtil::XmlError);
    try {
        KESUtil::LoadDocumentFromXmlString("<a>\n</b>");
        ADD_FAILURE();
    } catch (const KESUtil::XmlError& error) {
        EXPECT_STREQ(error.what(), "Broken XML: line 2: mismatched tag");
    }
}

TEST(JsonDictionary, ReadsTypedValuesOrTheDefault)
{
    using enum KESUtil::OnProblem;
    EXPECT_FALSE(KESUtil::DeserializeJSonStringToDictionary("[1]"));
    const auto facts = *KESUtil::DeserializeJSonStringToDictionary(
        R"({"n":4294967301,"r":1.5,"t":null,"list":[1,2],"mixed":[1,"x"],"none":[],"day":"12/31/2020","in":{"b":true}})");
    EXPECT_EQ(facts.TryGetInt("n", Throw, 0), 5);
    EXPECT_EQ(facts.TryGetInt("r", UseDefault, 7), 7);
    EXPECT_EQ(facts.TryGetString("t", UseDefault, "x"), "x");
    EXPECT_THAT(facts.TryGetListOfInt("list", Throw, {}), ElementsAre(1, 2));
    EXPECT_THAT(facts.TryGetListOfInt("mixed", UseDefault, {9}), ElementsAre(9));
    EXPECT_TRUE(facts.TryGetObjectDictionary("in", Throw).TryGetBool("b", Throw, false));
    EXPECT_EQ(facts.TryGetDate("day", Throw, {}), DateTime(2020, 12, 31));
    EXPECT_EQ(facts.TryGetDate("missing", UseDefault, DateTime(2021, 5, 6, 7)), DateTime(2021, 5, 6));
    const std::pair<std::string, std::function<void()>> problems[] = {
        {"Key 'x' is not in dictionary", [&] { facts.TryGetBool("x", Throw, false); }},
        {"List for 'none' is empty or null", [&] { facts.TryGetListOfInt("none", Throw, {}); }},
        {"Dictionary value for 'r' is of type 'real', not of type 'integer'",
         [&] { facts.TryGetInt("r", Throw, 0); }},
    };
    for (const auto& [message, read] : problems) {
        try {
            read();
            ADD_FAILURE() << message;
        } catch (const JsonError& error) {
            EXPECT_EQ(error.what(), message);
        }
    }
}

TEST(Calendar, CountsWeeksByEachRule)
{
    using enum CalendarWeekRule;
    using enum DateTime::Weekday;
    const struct {
        DateTime date;
        CalendarWeekRule rule;
        DateTime::Weekday firstDay;
        int week;
    } examples[] = {
        {DateTime(2023, 1, 1), FirstDay, Sunday, 1},
        {DateTime(2023, 1, 7), FirstDay, Sunday, 1},
        {DateTime(2023, 1, 8), FirstDay, Sunday, 2},
        {DateTime(2022, 1, 1), FirstFullWeek, Monday, 52},
        {DateTime(2022, 1, 3), FirstFullWeek, Monday, 1},
        {DateTime(2021, 1, 3), FirstFourDayWeek, Monday, 53},
        {DateTime(2021, 1, 4), FirstFourDayWeek, Monday, 1},
        {DateTime(2020, 1, 1), FirstFourDayWeek, Monday, 1},
        {DateTime(2024, 12, 31), FirstFourDayWeek, Monday, 53}, // never the next year's first
    };
    for (const auto& example : examples)
        EXPECT_EQ(KESUtil::GetWeekOfYear(example.date, example.rule, example.firstDay), example.week)
            << Format("{0}", example.date);
    EXPECT_EQ(KESUtil::GetTotalNumberOfWeeksInYear(2000, FirstDay, Sunday), 54);
    EXPECT_EQ(KESUtil::GetStartDateForWeekOfYear(1, 2023), DateTime(2023, 1, 8));
    EXPECT_EQ(KESUtil::GetStartDateForWeekOfYear(60, 2023), KESUtil::GetStartDateForWeekOfYear(54, 2023));
}

TEST(Calendar, FindsDays)
{
    using enum DateTime::Weekday;
    const DateTime wednesday(2024, 2, 14, 9);
    EXPECT_EQ(KESUtil::FindNextDayAfterDate(wednesday, Wednesday), DateTime(2024, 2, 21, 9));
    EXPECT_EQ(KESUtil::FindNextDayAfterDate(wednesday, Tuesday), DateTime(2024, 2, 20, 9));
    EXPECT_EQ(KESUtil::GetDayOfWeekBefore(Sunday), Saturday);
    EXPECT_EQ(KESUtil::GetLastDayOfMonth(wednesday), DateTime(2024, 2, 29));
    EXPECT_EQ(KESUtil::GetMonthDifference(DateTime(2024, 1, 31), DateTime(2023, 2, 1)), 11);
    EXPECT_EQ(KESUtil::DateFromJavaTimestamp(1500).ToUniversalTime(),
              DateTimeExtensions::EPOCH_TIME + TimeSpan::FromSeconds(1.5));
}

TEST(Calendar, ReadsAndWritesShortTexts)
{
    const LogCapture log;
    EXPECT_EQ(KESUtil::DateFromMonthDayYearString("2/29/2020/x"), DateTime(2020, 2, 29));
    EXPECT_EQ(KESUtil::DateFromMonthDayYearString(""), DateTime());
    EXPECT_EQ(log.Text(), "");
    EXPECT_EQ(KESUtil::DateFromMonthDayYearString("2/29/2021"), DateTime());
    EXPECT_TRUE(log.Contains("Error parsing Date String: "));
    const std::pair<int, const char*> times[] = {
        {3725, "1:02:05"}, {59, "0:59"}, {3599, "59:59"}, {-30, "0:-30"}};
    for (const auto& [seconds, text] : times)
        EXPECT_EQ(KESUtil::GetUserFriendlyTimeString(seconds, Culture::Invariant()), text);
}

TEST(DateTimes, CountFromTheEpochAndBetweenDays)
{
    const DateTime epoch(1970, 1, 1);
    EXPECT_EQ(DateTimeExtensions::SecondsSinceEpoch(epoch + TimeSpan::FromSeconds(-0.5)), 0);
    EXPECT_EQ(DateTimeExtensions::SecondsSinceEpoch(epoch + TimeSpan::FromSeconds(-1)), -1);
    EXPECT_EQ(DateTimeExtensions::DaysSinceEpoch(DateTime(2024, 3, 9, 23)), 19791);
    const KESTimeSpan span(DateTime(2024, 3, 9, 23, 59), DateTime(2024, 3, 10, 0, 1));
    EXPECT_EQ(span.spanBetweenTimes.TotalMinutes(), 2);
    EXPECT_EQ(span.spanBetweenDates.Days(), 1);
    EXPECT_EQ((KESTimeVals{0.2f, 0.5f} * KESTimeVals{2, 3}), (KESTimeVals{0.4f, 1.5f}));

    Clock::Set(DateTime(2024, 3, 9, 12, 0, 0, DateTime::Kind::Utc));
    EXPECT_EQ(KESDateTime::Today().TimeOfDay(), TimeSpan{});
    Clock::Release();
}

TEST(EventPeriod, MayWrapOverTheTurnOfTheYearAndHaveHoles)
{
    KESEventPeriod winter(KESMonth::December, 1, KESMonth::January, 10);
    const std::tuple<int, int, bool> days[] = {{15, 12, true}, {31, 12, true}, {1, 1, true},
                                               {10, 1, true},  {11, 1, false}, {30, 11, false}};
    for (const auto& [day, month, isInside] : days)
        EXPECT_EQ(winter.ContainsDayMonth({day, month}), isInside) << day << '.' << month;
    EXPECT_EQ(winter.GetStartYearForDate(DateTime(2025, 1, 5)), 2024);
    EXPECT_EQ(winter.GetStartYearForDate(DateTime(2025, 3, 1)), 1);
    winter.AddEmbeddedPeriod({KESMonth::December, 24, KESMonth::December, 26});
    EXPECT_FALSE(winter.ContainsDayMonth({25, 12}));
    EXPECT_TRUE(winter.ContainsDayMonth({25, 12}, true));
}

TEST(Texts, ReadNumbersForgivingly)
{
    using namespace StringExtensions;
    EXPECT_EQ(ToInt32(" 42 ", -1), 42);
    EXPECT_EQ(ToInt32("4.2", -1), -1);
    EXPECT_EQ(ToInt32("", -1), -1);
    EXPECT_EQ(ToFloat("1,000.5", -1), 1000.5f);
    EXPECT_EQ(ToFloat("1e99", -1), -1);
}

TEST(Texts, AreCutSearchedAndCleaned)
{
    using namespace StringExtensions;
    EXPECT_EQ(Truncate("12345678901234567890", 10, "..."), "1234567...");
    EXPECT_EQ(Truncate("12345678901234567890", 20, "..."), "12345678901234567890");
    EXPECT_EQ(Truncate("ab👍c", 3), "ab"); // no half characters
    EXPECT_EQ(RemoveEmojis("a👍🏽b❤\uFE0Fc"), "ab\uFE0Fc");
    EXPECT_EQ(Reverse("aé👍"), "👍éa");
    EXPECT_THAT(AllIndicesOf("aaaa", "aa"), ElementsAre(0, 2));
    using namespace StringBuilderExtensions;
    EXPECT_EQ(IndexOf("aab", "ab"), 1);
    EXPECT_EQ(IndexOf("x<SIZE=", "<size=", 0, LetterCase::Ignored), 1);
    EXPECT_EQ(IndexOf("x<si", "<size="), -1);
    const std::pair<int, const char*> numerals[] = {
        {1994, "MCMXCIV"}, {4000, "MMMM"}, {0, ""}, {-14, "-XIV"}};
    for (const auto& [number, numeral] : numerals)
        EXPECT_EQ(IntExtensions::ToRomanNumeral(number), numeral);
}

TEST(Streams, StopBeforeAValueThatIsCutOff)
{
    BinaryReader reader(std::string_view("\1\2\0\0\0\7\7\7", 8));
    EXPECT_TRUE(StreamExtensions::ReadBooleanSafe(reader));
    EXPECT_EQ(StreamExtensions::ReadInt32Safe(reader), 2);
    EXPECT_EQ(StreamExtensions::ReadInt32Safe(reader, -1), -1);
    EXPECT_EQ(reader.Left(), 3u);
    EXPECT_THAT(StreamExtensions::ReadBytesSafe(reader, 4, 9), ElementsAre(7, 7, 7, 9));
}

TEST(RandomGenerator, DrawsAKnownSequence)
{
    KESRandomGenerator random(1);
    std::vector<int> drawn(4);
    for (int& number : drawn)
        number = random.GetNext();
    EXPECT_THAT(drawn, ElementsAre(41, 18467, 6334, 26500));
    const int seed = random.RandomSeed();
    EXPECT_EQ(random.GetNextRange(5, 5), 5);
    EXPECT_EQ(random.RandomSeed(), seed);
    EXPECT_THROW(random.GetNextRange(0, 32768), std::invalid_argument);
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
    EXPECT_FALSE(atLeastThree.Evaluate(std::nanf("")));
    EXPECT_TRUE((KESLogicOperatorInt{LogicalOperators::NotEqual, 3}.Evaluate(4)));
}

TEST(WatchedValue, TellsOfEveryWrite)
{
    KESWatchedValue<int> value(1);
    std::vector<int> told;
    value.onValueChanged() += Listener<int>([&](int number) { told.push_back(number); });
    value = 2;
    value = 2;
    EXPECT_THAT(told, ElementsAre(2, 2));
    EXPECT_EQ(value + 1, 3);
}

TEST(PlatformStrings, FallBackToTheLastOne)
{
    KESPlatformStrings strings;
    strings.values = {{BuildPlatform::Android, "a"}, {BuildPlatform::iOS, "i"}};
    EXPECT_EQ(strings.platformValue(), "a");
    strings.values.erase(strings.values.begin());
    EXPECT_EQ(strings.platformValue(), "i");

    using Entry = KESPlatformSchemeString;
    KESPlatformSchemeStrings schemes;
    schemes.platformSchemeStrings = {{"amazon", -1, Entry::Amazon, -1},
                                     {"google", -1, Entry::Google, Entry::Prod}};
    EXPECT_EQ(schemes.value(), "google");
    schemes.OnValidate();
    EXPECT_TRUE(schemes.lastValidationFailedWithMissingDevice());
    EXPECT_TRUE(schemes.lastValidationFailedWithDuplicateDevice()); // iOS takes both
}

} // namespace
} // namespace vorpex
