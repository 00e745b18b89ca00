// The files in assets/texts.
#include "core/localization/KESLocalization.h"
#include "core/localization/LocKeys.h"
#include "platform/text/Font.h"
#include "platform/text/TextTags.h"
#include "support/Languages.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

namespace vorpex
{
namespace
{

/// Every stretch from an opening to a closing character, with both. One that isn't closed takes the rest.
std::vector<std::string> Enclosed(const std::string& text, char opening, char closing)
{
    std::vector<std::string> found;
    // The search goes on one character after the last opening, so an opening inside a stretch
    // starts a stretch of its own. Without a closing character, end is the text's size: in "a{0"
    // start is 1 and end 3, and substr cuts the count of 3 down to the two characters left, "{0".
    for (std::size_t start = text.find(opening); start != text.npos; start = text.find(opening, start + 1)) {
        const std::size_t end = std::min(text.find(closing, start), text.size());
        found.push_back(text.substr(start, end - start + 1));
    }
    return found;
}

/// "{0}" and "{1:D2}", which a language may put in any order.
std::set<std::string> PlaceholdersOf(const std::string& text)
{
    // The set drops order and repetition, so "{1} {0} {1}" equals "{0} {1}".
    const std::vector<std::string> placeholders = Enclosed(text, '{', '}');
    return {placeholders.begin(), placeholders.end()};
}

class LanguageFile : public testing::TestWithParam<std::string>
{
protected:
    // A failed assertion here keeps the test body from running, which would otherwise use a null
    // language.
    void SetUp() override { ASSERT_TRUE(language); }

    template <class Check> void ForEachText(Check check) const
    {
        // A missing text is a failure that doesn't end the loop, so one run names all the keys
        // that a language lacks.
        for (const EnumName& row : EnumNames<LocKey>::ROWS) {
            const auto key = static_cast<LocKey>(row.value);
            if (key == LocKey::INVALID_KEY)
                continue;
            SCOPED_TRACE(row.name);
            if (const std::string* const text = language->GetTranslation(key))
                check(key, *text);
            else
                ADD_FAILURE() << "is missing";
        }
    }

    const std::shared_ptr<const LocalizationLanguageAsset> language =
        LocalizationLanguageAsset::Load(GetParam(), KESLocalization::englishStrings());
};

TEST_P(LanguageFile, KeepsThePlaceholdersAndTagsOfEnglish)
{
    ForEachText([](LocKey key, const std::string& text) {
        const std::string english = KESLocalization::GetEnglishString(key);
        EXPECT_NE(text, "");
        EXPECT_EQ(PlaceholdersOf(text), PlaceholdersOf(english));
        // Unlike the placeholders, tags are compared as lists: their order, number and spelling
        // must be those of English.
        EXPECT_EQ(Enclosed(text, '<', '>'), Enclosed(english, '<', '>'));
    });
}

// Whatever a label's own font lacks comes from one of these two.
TEST_P(LanguageFile, UsesOnlyCharactersThatAFontHas)
{
    // May be null, and then the default font must have every character itself.
    const std::shared_ptr<Font>& fallback = language->fallbackFont();
    ForEachText([&](LocKey, const std::string& text) {
        for (const char16_t character : WithoutTags(text).characters)
            EXPECT_TRUE(character == u'\n' || Font::Default()->Has(character) ||
                        (fallback && fallback->Has(character)))
                << "U+" << std::hex << static_cast<int>(character) << " in " << text;
    });
}

// GoogleTest allows no hyphen in the name of a parameter, so a code such as "pt-BR" becomes
// "ptBR".
INSTANTIATE_TEST_SUITE_P(Every, LanguageFile, testing::ValuesIn(LanguageCodes()), [](const auto& code) {
    std::string name = code.param;
    std::erase(name, '-');
    return name;
});

} // namespace
} // namespace vorpex
