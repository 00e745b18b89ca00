/*
 * Checks where lines may begin in several languages, and how text is cut for boxes that don't wrap
 * by themselves. The examples carry their own answers: bars or line ends stand in the expected
 * text, and the result is written in the same form, so a failure shows the wrong place at once.
 */
#include "platform/text/LineBreaks.h"

#include "platform/base/Text.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(LineBreaks, FollowTheRulesOfTheLanguage)
{
    const struct {
        const char* why;
        const char* language;
        std::u16string marked; // with a bar wherever a line may begin
    } examples[] = {
        {"phrases stay whole", "JA", u"お庭の|バブルを|ぜんぶ消そう！|もう一度"},
        {"a counter stays with its number, a particle with its picture", "JA", u"\uFFFCを|12個消す"},
        {"punctuation begins no line, and no character ends alone", "ZH-HANS", u"好，|再|试|一次！"},
        {"quotes hold on to what they enclose", "ZH-HANS", u"点|“开|始”|按钮"},
        {"a measure word stays with its number", "ZH-HANT", u"消|除|12個|泡泡"},
        {"words stay whole, with numbers and particles", "KO", u"버블 |12개를 |\uFFFC로 |터뜨리세요!"},
        {"short words go with the next, dashes with the last", "RU", u"В саду — |шары |и звёзды"},
        {"other languages have none of this", "EN", u"A |bubble |— |a |star"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        // The bars are taken out before the search and put back where breaks were found.
        std::u16string text = example.marked;
        std::erase(text, u'|');
        SetLineBreakLanguage(example.language);
        const std::vector<bool> breaks = FindLineBreaks(text);
        // Goes from the end to the front, because a bar moves what follows it and the earlier
        // places have to keep matching their entries in breaks. Examples must not be empty, or
        // size() - 1 would wrap around.
        for (std::size_t at = text.size() - 1; at > 0; --at)
            if (breaks[at])
                text.insert(at, u"|");
        EXPECT_EQ(ToUtf8(text), ToUtf8(example.marked));
    }
    // The language is shared by the whole program, so later tests get a known one back.
    SetLineBreakLanguage("EN");
}

TEST(LineBreaks, MakeLinesForABoxThatDoesNotWrap)
{
    const struct {
        const char* text;
        const char* lines;
    } examples[] = {
        {"It fits.", "It fits."},
        {"Your game can't be read.", "Your game \ncan't be \nread."},
        {"See /home/player/saves now.", "See /home/\nplayer/\nsaves now."},
        {"An incomprehensible word", "An \nincomprehensible \nword"},
    };
    // Ten characters to a line, the last space included: "Your game " is exactly ten. A longer
    // word stays whole, while a path may part after a slash.
    for (const auto& example : examples)
        EXPECT_EQ(BreakIntoLines(example.text, 10), example.lines);
}

} // namespace
} // namespace vorpex
