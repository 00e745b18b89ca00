/*
 * Checks how the game picks a language and what follows from it: texts, culture, fonts, line
 * breaks, and the forms of dates, numbers and times. Localization is one global state that reads
 * the device when it starts, so the tests set up DeviceFacts first and then call Restart, or
 * switch with SetLanguage. Some replace the text files by their own through an AssetFolder to see
 * what happens when texts are missing.
 */
#include "core/localization/GroupedNumber.h"
#include "core/localization/KESLocalization.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "platform/base/Log.h"
#include "platform/device/DeviceFacts.h"
#include "platform/text/Font.h"
#include "platform/text/LineBreaks.h"
#include "support/AssetFolder.h"

#include <gtest/gtest.h>

#include <set>

namespace vorpex
{
namespace
{

/// Starts localization anew with a device of the test's choice, and leaves nothing behind.
struct Localization : testing::Test {
    Localization()
    {
        KESLocalization::SetLocalizationSupported(true);
        Device().language = "en";
        Device().country = "US";
        KESLocalization::Restart();
    }
    ~Localization() override
    {
        Device() = facts;
        KESLocalization::SetLocalizationSupported(true);
        KESLocalization::Restart();
    }
    static DeviceFacts& Device() { return DeviceFacts::Current(); }

    // Copied before the constructor's body changes the device, so the destructor can put the real
    // facts back before it restarts.
    DeviceFacts facts = Device();
    LogCapture log;
};

TEST(LocKeys, TakeTheirNumbersFromTheirNames)
{
    EXPECT_EQ(static_cast<int>(LocKey::BUBBLE_GOAL_SWAP_BULLETS), -1367037603);
    std::set<std::int64_t> numbers;
    for (const EnumName& row : EnumNames<LocKey>::ROWS)
        EXPECT_TRUE(numbers.insert(row.value).second) << row.name;
    EXPECT_EQ(LocString::IntToLocKey(-1367037603), LocKey::BUBBLE_GOAL_SWAP_BULLETS);
    EXPECT_EQ(LocString::IntToLocKey(12345), LocKey::INVALID_KEY);
    EXPECT_EQ(LocString::GetKeyName(12345), "12345");
}

TEST_F(Localization, StartsInTheDevicesLanguage)
{
    const struct {
        const char* deviceLanguage;
        const char* country;
        const char* loaded;
        const char* culture;
    } examples[] = {
        {"de", "AT", "DE", "de-AT"},    {"de", "US", "DE", "de-DE"},
        {"pt", "BR", "PT-BR", "pt-BR"}, {"el", "US", "EN", "en-US"}, // a language that the game doesn't know
        {"ko", "KR", "KO", "ko-KR"},    {"zh-Hant", "TW", "ZH-HANT", "zh-HK"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.deviceLanguage);
        Device().language = example.deviceLanguage;
        Device().country = example.country;
        // A changed device has no effect until localization starts again.
        KESLocalization::Restart();
        EXPECT_EQ(KESLocalization::currentLoadedLanguage(), example.loaded);
        EXPECT_EQ(KESLocalization::currentLanguageMode(), "SYSTEM");
        EXPECT_EQ(KESLocalization::currentCulture().Name(), example.culture);
    }
}

TEST_F(Localization, ShowsEnglishWhenTheChosenLanguagesTextsAreMissing)
{
    AssetFolder assets;
    assets.Write("texts/en.json", R"({"texts": {}})");
    KESLocalization::SetLanguage("KO");
    EXPECT_EQ(KESLocalization::currentLoadedLanguage(), "EN");
    // English as a substitute comes with the British culture, although the device is in the US.
    EXPECT_EQ(KESLocalization::currentCulture().Name(), "en-GB");
    EXPECT_TRUE(log.Contains("Found nothing when loading the localization files for KO language!"));
}

TEST_F(Localization, ChangesTextsAndFormsWithTheLanguage)
{
    std::string told;
    const Listener<> will([&] { told += LocStringExtentions::Get(LocKey::DOV_YES); });
    const Listener<> changed([&] { told += LocStringExtentions::Get(LocKey::DOV_YES); });
    KESLocalization::currentCulture(); // started
    KESLocalization::LanguageWillChange += will;
    KESLocalization::LanguageChanged += changed;
    EXPECT_EQ(KESLocalization::ToPercent(0.256, 2), "25.60%");
    KESLocalization::SetLanguage("DE");
    // Choosing the current language again tells nobody, otherwise more than "YesJa" would be
    // heard. The first listener still gets the old text, the second the new one.
    KESLocalization::SetLanguage("DE");
    KESLocalization::LanguageWillChange -= will;
    KESLocalization::LanguageChanged -= changed;

    EXPECT_EQ(told, "YesJa");
    EXPECT_EQ(KESLocalization::ToPercent(0.256, 2), "25,60%");
    EXPECT_EQ(KESLocalization::GetMonthName(3), "März");
    EXPECT_EQ(KESLocalization::FormatDateToMoreFriendlyDisplay(DateTime(2024, 3, 9)), "09.03.24");
    EXPECT_EQ(KESLocalization::GetWrittenOutFormForInt(3, KESLocalization::LetterCase::Lower), "drei");
    EXPECT_EQ(LocStringExtentions::GetEnglish(LocKey::DOV_YES), "Yes");
    KESLocalization::Restart();
    EXPECT_EQ(KESLocalization::currentLoadedLanguage(), "DE"); // the choice is remembered
    // Without support for localization the remembered German is passed over.
    KESLocalization::SetLocalizationSupported(false);
    KESLocalization::Restart();
    EXPECT_TRUE(KESLocalization::IsLanguageEnglish());
}

TEST_F(Localization, FallsBackToEnglishAndThenToAVisiblePlaceholder)
{
    AssetFolder assets;
    assets.Write("texts/en.json", R"({"texts": {"DOV_YES": "Yes", "DOV_OK": "Fine", "NO_SUCH_KEY": "x"}})");
    assets.Write("texts/de.json", R"({"language": "German", "texts": {"DOV_YES": ""}})");
    Device().language = "de";
    KESLocalization::Restart();
    EXPECT_EQ(LocStringExtentions::Get(LocKey::DOV_YES), "Yes");
    // The German file lacks this key, so the English text is shown and the gap is logged. A key
    // that the game doesn't know, such as NO_SUCH_KEY, is reported with its file.
    EXPECT_EQ(LocStringExtentions::Get(LocKey::DOV_OK), "Fine");
    EXPECT_TRUE(log.Contains("German has no text yet for DOV_OK;"));
    EXPECT_TRUE(log.Contains("en.json: \"NO_SUCH_KEY\""));
    log.Clear();
    // Neither file has this key, so its name is shown between marks. Both languages are logged:
    // German by the name in its file, English by its code, as its file gives no name.
    EXPECT_EQ(LocStringExtentions::Get(LocKey::DOV_NO), "$$$_DOV_NO_$$$");
    EXPECT_TRUE(log.Contains("in the German language"));
    EXPECT_TRUE(log.Contains("in the EN language"));
    KESLocalization::Restart();
}

TEST_F(Localization, BringsTheLettersThatALanguageNeeds)
{
    // Collects the glyph that each language's fallback font has for one character; two different
    // glyphs make two entries.
    std::set<std::uint32_t> shapesOfBone;
    for (const char* language : {"ZH-HANS", "ZH-HANT"}) {
        KESLocalization::SetLanguage(language);
        ASSERT_EQ(Font::Fallbacks().size(), 1u);
        shapesOfBone.insert(Font::Fallbacks()[0]->Shape(u"骨", 0, 1).at(0).id);
    }
    EXPECT_EQ(shapesOfBone.size(), 2u) << "each Chinese writes this character in its own way";

    KESLocalization::SetLanguage("KO");
    EXPECT_TRUE(Font::Fallbacks().at(0)->Has(U'한'));
    EXPECT_FALSE(Font::Fallbacks().at(0)->Has(U'쀍')) << "it is blank in the font";
    EXPECT_FALSE(FindLineBreaks(u"버블")[1]) << "the language's line breaks come with it";

    // A weak pointer doesn't keep the font alive, so it shows whether changing the language really
    // frees it.
    const std::weak_ptr<Font> korean = Font::Fallbacks().at(0);
    KESLocalization::SetLanguage("EN");
    EXPECT_TRUE(Font::Fallbacks().empty());
    EXPECT_TRUE(korean.expired());
}

TEST_F(Localization, WritesDatesAndNumbersAsTheLanguageDoes)
{
    // Day 4 and month 7 differ, so a swapped order would show: the traditional Chinese date puts
    // the day first, the simplified one the year. Russian groups digits with a no-break space.
    const struct {
        const char* language;
        const char* date;
        const char* monthAndDay;
        const char* number;
    } examples[] = {
        {"RU", "04.07.2021", "4 июля", "12\u00A0345"}, {"KO", "21. 7. 4.", "7월 4일", "12,345"},
        {"JA", "2021/07/04", "7月4日", "12,345"},      {"ZH-HANS", "2021/7/4", "7月4日", "12,345"},
        {"ZH-HANT", "4/7/2021", "7月4日", "12,345"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.language);
        KESLocalization::SetLanguage(example.language);
        EXPECT_EQ(KESLocalization::FormatDateToMoreFriendlyDisplay(DateTime(2021, 7, 4)), example.date);
        // The month is the first value of the pattern and the day the second; each language's text
        // places them.
        EXPECT_EQ(LocStringExtentions::Format(LocKey::KES_MONTH_AND_DATE,
                                              KESLocalization::GetMonthAbbreviation(7), 4),
                  example.monthAndDay);
        EXPECT_EQ(GroupedNumber(12345), example.number);
    }
}

TEST_F(Localization, WritesTimesForLabels)
{
    std::string text = "old";
    // Replaces the old text, unlike AppendTimeStringHours below, which adds to it and therefore
    // needs the clear.
    KESLocalization::ToTimeString(65, text);
    EXPECT_EQ(text, "1:05");
    EXPECT_EQ(KESLocalization::ToTimeString(600), "10:00");
    // 3725 seconds are 1 * 3600 + 2 * 60 + 5, so 01:02:05. Hours have at least two digits and grow
    // beyond that instead of turning into days.
    const std::pair<int, const char*> examples[] = {
        {59, "00:00:59"}, {3725, "01:02:05"}, {36000, "10:00:00"}, {360000, "100:00:00"}};
    for (const auto& [seconds, expected] : examples) {
        text.clear();
        KESLocalization::AppendTimeStringHours(seconds, text);
        EXPECT_EQ(text, expected);
    }
    // Small numbers such as 3 are written as words, this one stays in digits.
    EXPECT_EQ(KESLocalization::GetWrittenOutFormForInt(21), "21");
    EXPECT_EQ(KESLocalization::FormatDateToMoreFriendlyDisplay(DateTime(2021, 7, 4)), "7/4/21");
    // Months count from 1, and one past December is refused instead of wrapping around.
    EXPECT_THROW(KESLocalization::GetMonthName(13), std::invalid_argument);
}

} // namespace
} // namespace vorpex
