/*
 * Finds the places where a text may wrap: ICU proposes them, and a rule of the chosen language may
 * refuse some. SetLineBreakLanguage puts the rules into one shared breaker, and FindLineBreaks
 * uses whatever is set when it is called, so the language has to be chosen before texts are laid
 * out. BreakIntoLines uses the same places to put line feeds into a text.
 */
#include "platform/text/LineBreaks.h"

#include "platform/base/Text.h"

#include <unicode/ubrk.h>
#include <unicode/uchar.h>

#include <algorithm>

namespace vorpex
{
namespace
{

/// The text on both sides of a break that Unicode allows. Neither side is empty.
struct BreakPlace {
    std::u16string_view before;
    std::u16string_view behind;
};

bool AllowsChineseBreak(const BreakPlace& place)
{
    const std::u16string_view paragraph = place.behind.substr(0, place.behind.find(u'\n'));
    // Punctuation doesn't count: 吗。 gives 1, so no break comes before it, but 好吗。 gives 2 and may
    // begin a line.
    const auto shown = std::ranges::count_if(paragraph, [](char16_t unit) { return !u_ispunct(unit); });
    const char16_t last = place.before.back();
    return shown > 1 && !u_isdigit(last) && last != u'\uFFFC';
}

/// A phrase is a word in kanji or katakana with the hiragana behind it. ICU's own phrases come from a
/// dictionary, and part prefixes and endings from their words (お|庭, 消|そう).
bool AllowsJapaneseBreak(const BreakPlace& place)
{
    constexpr std::u16string_view PHRASE_ENDINGS = u"はがにでとものへやかてたるいなら";
    const char16_t last = place.before.back();
    if (u_ispunct(last) || u_isWhitespace(last) || last == u'を') // を is never part of a word
        return true;
    // The next unit shows whether the phrase is over: 私は|学校 may break, since 学 isn't hiragana, but
    // 学校に|は may not.
    return PHRASE_ENDINGS.find(last) != PHRASE_ENDINGS.npos &&
           ublock_getCode(place.behind.front()) != UBLOCK_HIRAGANA;
}

bool AllowsKoreanBreak(const BreakPlace& place)
{
    return u_isWhitespace(place.before.back());
}

bool AllowsRussianBreak(const BreakPlace& place)
{
    const std::size_t length = place.before.size();
    // In "он и дом" the text before дом ends in a space, one letter and a space, so the break is
    // refused. At a length of 2 the letter begins the text, and there is no unit before it to look
    // at.
    const bool followsOneLetter = length >= 2 && place.before.back() == u' ' &&
                                  u_isalpha(place.before[length - 2]) &&
                                  (length == 2 || u_isWhitespace(place.before[length - 3]));
    return !followsOneLetter && place.behind.front() != u'—';
}

struct BreakRules {
    std::string_view language;
    const char* locale;                // ICU's
    bool (*allows)(const BreakPlace&); // null: wherever ICU does
};
constexpr BreakRules PLAIN_RULES{"", "en", nullptr};
constexpr BreakRules RULES_OF_LANGUAGES[] = {
    {"ja", "ja@lb=strict", &AllowsJapaneseBreak},
    {"ko", "en", &AllowsKoreanBreak},
    {"ru", "en", &AllowsRussianBreak},
    {"zh", "zh", &AllowsChineseBreak},
};

struct LineBreaker {
    const BreakRules* rules = &PLAIN_RULES;
    icu::LocalUBreakIteratorPointer iterator; // kept, since opening it takes longer than using it
};

LineBreaker& SharedLineBreaker()
{
    static LineBreaker breaker;
    return breaker;
}

} // namespace

void SetLineBreakLanguage(std::string_view languageCode)
{
    const std::string language = ToLowerAscii(std::string(languageCode.substr(0, languageCode.find('-'))));
    const auto own = std::ranges::find(RULES_OF_LANGUAGES, language, &BreakRules::language);
    const BreakRules* const rules = own != std::end(RULES_OF_LANGUAGES) ? own : &PLAIN_RULES;
    // Another locale needs another iterator, which FindLineBreaks opens at its next call.
    // Languages that share the plain rules keep the open one.
    if (rules != SharedLineBreaker().rules)
        SharedLineBreaker() = {rules, icu::LocalUBreakIteratorPointer()};
}

std::vector<bool> FindLineBreaks(const std::u16string& text)
{
    auto& [rules, iterator] = SharedLineBreaker();
    std::vector<bool> breaks(text.size() + 1);
    UErrorCode error = U_ZERO_ERROR;
    if (iterator.isNull())
        iterator.adoptInstead(ubrk_open(UBRK_LINE, rules->locale, nullptr, 0, &error));
    UBreakIterator* const places = iterator.getAlias();
    if (!places)
        return breaks;
    // ICU goes on pointing at this text after the call, so the iterator mustn't be moved again
    // before it gets a new one.
    ubrk_setText(places, text.data(), static_cast<int>(text.size()), &error);
    const std::u16string_view whole = text;
    for (int next = ubrk_first(places); next != UBRK_DONE; next = ubrk_next(places)) {
        const auto at = static_cast<std::size_t>(next);
        const bool isInside = at > 0 && at < text.size();
        // The text's two ends count without asking the rule, which reads a unit on each side.
        breaks[at] = !isInside || !rules->allows || rules->allows({whole.substr(0, at), whole.substr(at)});
    }
    return breaks;
}

std::string BreakIntoLines(std::string_view text, std::size_t lineLength)
{
    const std::u16string units = ToUtf16(text);
    const std::vector<bool> breaks = FindLineBreaks(units);
    std::u16string lines;
    std::size_t start = 0;
    std::size_t lastBreak = 0;
    for (std::size_t index = 1; index < breaks.size(); ++index) {
        if (!breaks[index])
            continue;
        // With breaks at 4, 8 and 11 and a lineLength of 7, index 8 is too far, so the line ends
        // at 4, and from there 11 is just near enough. Without a break after start, the word stays
        // longer than the limit.
        if (index - start > lineLength && lastBreak > start) {
            lines += units.substr(start, lastBreak - start) + u'\n';
            start = lastBreak;
        }
        lastBreak = index;
    }
    return ToUtf8(lines + units.substr(start));
}

} // namespace vorpex
