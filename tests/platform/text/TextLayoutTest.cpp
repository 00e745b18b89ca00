/*
 * Checks how text with tags becomes lines, glyphs, links, underlines and pictures. Most tests make
 * a TextLayout from a text, a style and a box, then compare its parts with values worked out by
 * hand or with a second layout. The later ones look at TextBlock, which keeps a layout between
 * calls, and at the fonts beneath. Heights grow upwards, so the top line has the largest y, and a
 * box width of 0 means no wrapping.
 */
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/text/TextBlock.h"
#include "support/AssetFolder.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

// Cuts the characters at each line's range, whose end is exclusive. Spaces and line ends at the
// end of a line are kept, so the tests see which line they belong to.
std::vector<std::string> LinesOf(const TextLayout& layout)
{
    std::vector<std::string> lines;
    for (const TextLayout::Line& line : layout.Lines()) {
        const auto begin = static_cast<std::size_t>(line.firstCharacter);
        const auto count = static_cast<std::size_t>(line.endCharacter - line.firstCharacter);
        lines.push_back(ToUtf8(layout.Characters().substr(begin, count)));
    }
    return lines;
}

TEST(TextLayout, SizesBeyondAnyUseAreNoTags)
{
    for (const char* size : {"nan", "inf", "1e30", "-5", "0", ""}) {
        const std::string tag = "<size=" + std::string(size) + ">";
        const TextLayout layout = TextLayout::Make(tag, {}, {});
        // A refused tag is shown as ordinary text, so the characters equal the input.
        EXPECT_EQ(ToUtf8(layout.Characters()), tag);
    }
    std::string nested;
    for (int i = 0; i < 50; ++i)
        nested += "<size=900%>";
    // Percentages multiply when nested: 9 to the power of 50 is about 5e47, beyond the largest
    // float of about 3.4e38. The size has to be held back somewhere for the width to stay finite.
    EXPECT_TRUE(std::isfinite(TextLayout::Make(nested + "a", {}, {}).Bounds().width));
}

TEST(TextLayout, LinesEndWhereTheBoxOrTheTextSaysSo)
{
    const TextStyle style{.size = 10};
    const auto lines = [&style](std::string_view text, float width) {
        return LinesOf(TextLayout::Make(text, style, {0, 0, width, 0}));
    };
    EXPECT_THAT(lines("Pop the bubbles", 50), ElementsAre("Pop the ", "bubbles"));
    EXPECT_THAT(lines("Pop the bubbles", 0), ElementsAre("Pop the bubbles"));
    // A line end belongs to the line it closes, and <br> counts as one. After a final line end
    // there is one more line, which is empty.
    EXPECT_THAT(lines("One\n\nTwo<br>", 500), ElementsAre("One\n", "\n", "Two\n", ""));
    // Even an empty text has a line.
    EXPECT_THAT(lines("", 50), ElementsAre(""));
    // A number's thousands stay together, and a word that is too long is cut.
    EXPECT_THAT(lines("Score 18\u00A0450", 45), ElementsAre("Score ", "18\u00A0450"));
    // How many pieces there are depends on the font, so only a cut as such is asked for.
    EXPECT_THAT(lines("Bubbleburst", 30), testing::SizeIs(testing::Ge(2u)));
}

TEST(TextLayout, TagsChangeTheLookUntilTheyClose)
{
    const auto words = [](std::string_view text) {
        return ToUtf8(TextLayout::Make(text, {.size = 10}, {}).Characters());
    };
    // Tags that are understood vanish. An unknown name, an unknown colour or a lone "<" stays as
    // text.
    EXPECT_EQ(words("1 < 2 <b>and</b> <unknown> <color=nocolor> <"), "1 < 2 and <unknown> <color=nocolor> <");

    // One letter for each stretch of the same look, a to m. At size 10, d is 200% and so 20, and e
    // is half of that, 10 again. Closing a tag brings back what was in force before it: f is 20
    // and g is still red. Tags may overlap, so l is slanted after </b> has ended the bold. Names
    // are read in either case.
    const auto glyphs =
        TextLayout::Make(
            "a<COLOR=#FF0000>b<color=blue>c</color><size=200%>d<size=50%>e</size>f</size>g</COLOR>h"
            "<size=7>i</size><b>j<i>k</b>l</i>m",
            {.size = 10}, {})
            .Glyphs();
    const Color red{1, 0, 0};
    const Color blue{0, 0, 1};
    const struct {
        std::optional<Color> color;
        float size = 10;
        bool isBold = false;
        bool isSlanted = false;
    } expected[] = {{},
                    {red},
                    {blue},
                    {red, 20},
                    {red, 10},
                    {red, 20},
                    {red},
                    {},
                    {{}, 7},
                    {{}, 10, true},
                    {{}, 10, true, true},
                    {{}, 10, false, true},
                    {}};
    // Stops here on a mismatch, as the loop below would read past the end of expected.
    ASSERT_EQ(glyphs.size(), std::size(expected));
    for (std::size_t i = 0; i < glyphs.size(); ++i) {
        SCOPED_TRACE(static_cast<char>('a' + i));
        EXPECT_EQ(glyphs[i].color, expected[i].color);
        EXPECT_FLOAT_EQ(glyphs[i].size, expected[i].size);
        EXPECT_EQ(glyphs[i].isBold, expected[i].isBold);
        EXPECT_EQ(glyphs[i].isSlanted, expected[i].isSlanted);
    }
}

TEST(TextLayout, StandsInItsBoxAsAligned)
{
    // Reaches from 100 to 300 across and from 50 to 130 upwards, with its middle at 200, 90. The
    // corners below are lower left ones, so a text at the top begins at 130 less its height.
    const Rect box{100, 50, 200, 80};
    const Vector2 size = TextLayout::PreferredSize("Next", {.size = 20});
    ASSERT_GT(size.x, 0);
    const struct {
        TextAlignment alignment;
        TextPosition position;
        Vector2 corner;
    } examples[] = {
        {TextAlignment::Left, TextPosition::Top, {100, 130 - size.y}},
        {TextAlignment::Center, TextPosition::Middle, {200 - size.x / 2, 90 - size.y / 2}},
        {TextAlignment::Right, TextPosition::Bottom, {300 - size.x, 50}},
    };
    for (const auto& example : examples) {
        const TextStyle style{.size = 20, .alignment = example.alignment, .position = example.position};
        const Rect bounds = TextLayout::Make("Next", style, box).Bounds();
        EXPECT_NEAR(bounds.x, example.corner.x, 0.01f);
        EXPECT_NEAR(bounds.y, example.corner.y, 0.01f);
        EXPECT_NEAR(bounds.width, size.x, 0.01f);
    }
}

TEST(TextLayout, ChoosesTheLargestSizeThatFits)
{
    TextStyle style{.fitsSize = true, .minimumSize = 10, .maximumSize = 100};
    const std::string_view text = "Clear all the bubbles before the shots run out!";
    const Rect box{0, 0, 400, 120};
    const TextLayout layout = TextLayout::Make(text, style, box);
    // The thousandth leaves room for rounding.
    EXPECT_LE(layout.Bounds().width, box.width * 1.001f);
    EXPECT_LE(layout.Bounds().height, box.height * 1.001f);
    // More than the minimum shows that a size was really searched for.
    EXPECT_GT(layout.FontSize(), 10);

    style.fitsSize = false;
    // At 3% more the text must be too high, so the size found lies close to the largest possible
    // one.
    style.size = layout.FontSize() * 1.03f;
    EXPECT_GT(TextLayout::Make(text, style, box).Bounds().height, box.height);

    style.fitsSize = true;
    // A short text stops at the maximum. In a box too small for any size the minimum is used, even
    // though the text sticks out.
    EXPECT_FLOAT_EQ(TextLayout::Make("Hi", style, box).FontSize(), 100);
    EXPECT_FLOAT_EQ(TextLayout::Make(text, style, {0, 0, 20, 20}).FontSize(), 10);
}

TEST(TextLayout, ShowsASoftHyphenOnlyWhereItEndsALine)
{
    const std::string text = "Fire\u00ADflies";
    const TextStyle style{.size = 20};
    const TextLayout whole = TextLayout::Make(text, style, {0, 0, 200, 0});
    EXPECT_EQ(whole.Lines().size(), 1u);
    // Four letters and five: within a line the hyphen has no glyph and, as the next check shows,
    // no width.
    EXPECT_EQ(whole.Glyphs().size(), 9u);
    EXPECT_FLOAT_EQ(whole.Bounds().width,
                    TextLayout::Make("Fireflies", style, {0, 0, 200, 0}).Bounds().width);

    // Too narrow for the whole word, so it breaks at the hyphen, which now shows as the tenth
    // glyph and widens the first line to that of "Fire-".
    const TextLayout broken = TextLayout::Make(text, style, {0, 0, whole.Bounds().width * 0.8f, 0});
    ASSERT_EQ(broken.Lines().size(), 2u);
    EXPECT_EQ(broken.Glyphs().size(), 10u);
    EXPECT_FLOAT_EQ(broken.Lines()[0].box.width,
                    TextLayout::Make("Fire-", style, {0, 0, 200, 0}).Bounds().width);
}

TEST(TextLayout, CutsWhatDoesNotFitWhenAsked)
{
    // Without wrapping the width decides what is cut. With wrapping, further down, it is the
    // height: 55 holds two lines of size 20, but no third.
    TextStyle style{.size = 20, .wraps = false, .overflow = TextOverflow::Ellipsis};
    const TextLayout cut = TextLayout::Make("A rather long name", style, {0, 0, 100, 30});
    EXPECT_TRUE(cut.IsCut());
    EXPECT_LE(cut.Bounds().width, 100.1f);
    EXPECT_LT(cut.Glyphs().size(), 12u);
    EXPECT_FALSE(TextLayout::Make("Short", style, {0, 0, 100, 30}).IsCut());

    style.wraps = true;
    const TextLayout rows = TextLayout::Make("One two three four five six seven", style, {0, 0, 100, 55});
    EXPECT_TRUE(rows.IsCut());
    EXPECT_EQ(rows.Lines().size(), 2u);
}

TEST(TextLayout, LinksAreFoundOnEveryLineTheyTouch)
{
    const TextLayout layout =
        TextLayout::Make("Read our <link=\"TOS\"><u>terms of service</u></link> and <link=PP>privacy</link>.",
                         {.size = 20}, {0, 0, 150, 0});
    // At a width of 150 the first link runs over a line end, so it has two boxes and two
    // underlines.
    ASSERT_EQ(layout.Links().size(), 2u);
    const auto& terms = layout.Links()[0];
    EXPECT_EQ(terms.boxes.size(), 2u); // of a line each, not of a letter each
    ASSERT_EQ(layout.Underlines().size(), 2u);
    const Rect firstLine = layout.Lines()[0].box;
    const Rect underline = layout.Underlines()[0].box;
    EXPECT_NEAR(underline.x + underline.width, firstLine.x + firstLine.width, 0.01f)
        << "without the last space";
    for (const TextLayout::Link& link : layout.Links()) {
        for (const Rect& box : link.boxes) {
            // Each box has to lead back to its own link, which covers both halves of the broken
            // one.
            const std::string* found = layout.LinkAt(box.Center());
            ASSERT_TRUE(found);
            EXPECT_EQ(*found, link.id);
        }
    }
    // The corner lies in "Read our", before the link, and there the answer is null.
    EXPECT_FALSE(layout.LinkAt(layout.Lines()[0].box.Min() + Vector2{2, 2}));
}

TEST(TextLayout, CursorsStandBetweenCharacters)
{
    const TextLayout layout = TextLayout::Make("Äpfel\nund Birnen", {.size = 20}, {0, 0, 300, 0});
    // The end is included, because a cursor can also stand behind the last character. The small
    // offset moves the point off the edge, into the line and towards the character that follows.
    for (int i = 0; i <= static_cast<int>(layout.Characters().size()); ++i)
        EXPECT_EQ(layout.CharacterAt(layout.CursorAt(i) + Vector2{0.1f, 1}), i);
    // Points far outside go to the nearest end: above and to the left it is 0, below and to the
    // right 16, which is 5 letters, a line end and 10 more characters.
    EXPECT_EQ(layout.CharacterAt({-50, 500}), 0);
    EXPECT_EQ(layout.CharacterAt({500, -500}), 16);
}

TEST(TextLayout, PicturesComeByNameAndNumber)
{
    const auto set = std::make_shared<SpriteSet>();
    for (const char* name : {"Coin", "Bubble_Bomb"}) {
        auto sprite = std::make_shared<Sprite>();
        sprite->pixels = {0, 0, 20, 10};
        set->sprites.push_back({name, sprite, 1});
    }
    const TextStyle style{.size = 10, .sprites = set};
    const TextLayout layout = TextLayout::Make(
        "Pop <sprite name=Bubble_Bomb> for 5 <sprite index=0><SPRITE NAME=\"COIN\">", style, {});
    // The set holds "Coin" as 0 and "Bubble_Bomb" as 1. Names are found whatever their case, in
    // quotes or without.
    ASSERT_EQ(layout.Pictures().size(), 3u);
    EXPECT_EQ(layout.Pictures()[0].sprite, set->sprites[1].sprite);
    EXPECT_EQ(layout.Pictures()[1].sprite, set->sprites[0].sprite);
    EXPECT_EQ(layout.Pictures()[2].sprite, set->sprites[0].sprite);
    // A sprite of 20 x 10 pixels is 20 wide in a text of size 10.
    EXPECT_FLOAT_EQ(layout.Pictures()[0].box.width, 20);

    // Has to listen before the layout is made, as that is when the missing name is reported.
    LogCapture log;
    EXPECT_TRUE(TextLayout::Make("<sprite name=Nothing>", style, {}).Pictures().empty());
    EXPECT_TRUE(log.Contains("Nothing"));
}

// The least a TextBlock needs: a fixed box and no material, so layouts can be tested without
// drawing.
class BoxedText : public TextBlock
{
public:
    void SetTextMaterial(std::shared_ptr<Material>) override {}

protected:
    Rect TextBox() const override { return {0, 0, 300, 50}; }
};

TEST(TextBlock, FollowsTheFallbackFontsAndElseKeepsItsLayout)
{
    const auto names = AssetLibrary::Shared().Load<Font>("fonts/Names");
    BoxedText text;
    text.SetText("한글");
    // Asks for the layout anew at each call, so a rebuilt one is noticed.
    const auto font = [&text] { return text.Layout().Glyphs().at(0).font; };
    EXPECT_EQ(font(), names.get());
    // The address tells whether the layout was kept: setting an equal text and an equal style must
    // not make new glyphs.
    const void* glyphs = text.Layout().Glyphs().data();
    text.SetText("한글");
    text.SetStyle(text.Style());
    EXPECT_EQ(text.Layout().Glyphs().data(), glyphs);

    const auto asian = AssetLibrary::Shared().Load<Font>("fonts/Korean");
    ASSERT_TRUE(asian);
    // Nothing is called on the text itself, yet its next layout has to use the new font.
    Font::SetFallbacks({asian});
    EXPECT_EQ(font(), asian.get());
    // Also puts the shared list back for the tests that follow.
    Font::SetFallbacks({});
    EXPECT_EQ(font(), names.get());
}

// Some systems have a file for each weight, others one with all of them.
TEST(Fonts, RunningTextIsBolderThanTheToolsTexts)
{
    // Measures the letter I, which is a single stem: how far it moves the pen and how wide its
    // picture is. Bolder text has to grow in both, or its letters would crowd together.
    const auto sizeOfStem = [](const char* name) {
        const auto font = AssetLibrary::Shared().Load<Font>(name);
        const Font::PlacedGlyph stem = font->Shape(u"I", 0, 1).at(0);
        return Vector2{stem.advance, font->PictureOf(stem.id).box.width};
    };
    const Vector2 more = sizeOfStem("fonts/Body") - sizeOfStem("fonts/Tool");
    EXPECT_GT(more.x, 0.04f);
    EXPECT_GT(more.y, 0.04f);
}

TEST(Fonts, ADamagedOneIsNamedOnceAndTextsGoOn)
{
    ASSERT_TRUE(Font::Default()->Has('A'));
    AssetFolder assets;
    assets.Write("fonts/Broken.ttf", "This is no font.");
    // The description is sound, but it points to the broken file, and the log has to name that
    // file.
    assets.Write("fonts/Fancy.json", R"({"file": "Broken.ttf", "weight": 0.02})");
    LogCapture log;
    TextStyle style{.font = AssetLibrary::Shared().Load<Font>("fonts/Fancy"), .size = 20};
    EXPECT_FALSE(style.font);
    EXPECT_TRUE(log.Contains("Broken.ttf")) << log.Text();
    // A style without a font still gives glyphs.
    EXPECT_FALSE(TextLayout::Make("Still here", style, {}).Glyphs().empty());
}

} // namespace
} // namespace vorpex
