/*
 * Turns tagged text into a flat list of items, run by run. Words are split at line feeds and where
 * the font has to change, and each piece is shaped by its font into items that remember their
 * character; a picture becomes one item. Breaks are marked only at the end, because they are
 * judged over the whole text, across runs. The items hold plain pointers, so the tagged text and
 * the font list must outlive them.
 */
#include "platform/text/TextItems.h"

#include "platform/text/LineBreaks.h"

#include <algorithm>

namespace vorpex
{
namespace
{

constexpr float BOLD_SPACING = 0.02f; // em, since bold letters are wider
constexpr float PICTURE_GAP = 0.06f;  // em, on both sides
constexpr char16_t SOFT_HYPHEN = 0xAD;

class ItemMaker
{
public:
    ItemMaker(const TaggedText& text, const TextStyle& argStyle,
              std::vector<std::shared_ptr<const Font>>& argFonts)
        : characters(text.characters), style(argStyle), fonts(argFonts)
    {
    }

    std::vector<TextItem> Make(const std::vector<TextRun>& runs)
    {
        for (const TextRun& run : runs) {
            if (run.picture)
                AddPicture(run);
            else
                AddWords(run);
        }
        const std::vector<bool> breaks =
            style.wraps ? FindLineBreaks(characters) : std::vector<bool>(characters.size() + 1);
        for (std::size_t i = 0; i < items.size(); ++i) {
            // Several glyphs can belong to one character, such as a letter and its accent. Only
            // the first may begin a line, which keeps them together.
            items[i].beginsCharacter = i == 0 || items[i].character != items[i - 1].character;
            items[i].mayBreakBefore =
                items[i].beginsCharacter && breaks[static_cast<std::size_t>(items[i].character)];
        }
        return std::move(items);
    }

private:
    char16_t UnitAt(int at) const { return characters[static_cast<std::size_t>(at)]; }

    char32_t CodePointAt(int at) const
    {
        const char16_t unit = UnitAt(at);
        const bool isPair = unit >= 0xD800 && unit < 0xDC00 && at + 1 < static_cast<int>(characters.size());
        // Joins the halves of a pair: D83D and DE00 give 10000 + F400 + 200 = 1F600, all
        // hexadecimal. A first half at the text's very end is returned as it is.
        return isPair ? 0x10000u + ((unit - 0xD800u) << 10) + (UnitAt(at + 1) - 0xDC00u) : unit;
    }

    void AddPicture(const TextRun& run)
    {
        const auto& sprite = run.picture->sprite;
        // A missing sprite takes the room of a square. With 64 by 32 pixels and a height of 1.2,
        // the width is 2.4 em, or 2.52 with both gaps.
        const Vector2 shape = sprite ? sprite->pixels.Size() : Vector2{1, 1};
        const float width = run.picture->height * shape.x / std::max(shape.y, 1.0f);
        items.push_back({&run, fonts[0].get(), 0, run.begin, width + 2 * PICTURE_GAP});
    }

    void AddWords(const TextRun& run)
    {
        for (int begin = run.begin, end = begin; begin < run.end; begin = end) {
            ++end;
            const Font& font = FontFor(CodePointAt(begin), *fonts[0]);
            if (UnitAt(begin) == '\n') {
                TextItem& lineEnd = items.emplace_back(TextItem{&run, &font, 0, begin});
                // Counting as a space, a line end adds nothing to the width of its row.
                lineEnd.isSpace = lineEnd.isLineEnd = true;
                continue;
            }
            // Fonts are compared by address. If 漢字 needs another font, "abc漢字 def" becomes "abc",
            // "漢字 " and "def": the space stays with the font before it.
            while (end < run.end && UnitAt(end) != '\n' && &FontFor(CodePointAt(end), font) == &font)
                ++end;
            Shape(run, font, begin, end);
        }
    }

    /// The first font that has the character. White space and what no font has stays in the present one.
    const Font& FontFor(char32_t character, const Font& present)
    {
        // The pair was looked up at its first half. The second has to stay in that font, or the
        // pair would be torn apart before shaping.
        const bool isSecondOfPair = character >= 0xDC00 && character < 0xE000;
        if (character <= ' ' || character == 0xA0 || character == SOFT_HYPHEN || isSecondOfPair)
            return present;
        if (fonts[0]->Has(character))
            return *fonts[0];
        const auto font = Font::ForCharacter(character);
        return font ? Keep(font) : present;
    }

    const Font& Keep(const std::shared_ptr<const Font>& font)
    {
        if (std::ranges::find(fonts, font) == fonts.end())
            fonts.push_back(font);
        return *font;
    }

    void Shape(const TextRun& run, const Font& font, int begin, int end)
    {
        const float spacing = style.letterSpacing + (run.isBold ? BOLD_SPACING : 0);
        for (const Font::PlacedGlyph& placed : font.Shape(characters, begin, end)) {
            const char16_t unit = UnitAt(placed.character);
            const bool isSoftHyphen = unit == SOFT_HYPHEN;
            // Takes the hyphen's look and width but keeps the soft hyphen's place in the text.
            const Font::PlacedGlyph glyph = isSoftHyphen ? font.Shape(u"-", 0, 1).front() : placed;
            // Glyphs that don't advance, such as accents, get no spacing, or their letter would be
            // spaced twice.
            const float extra = glyph.advance > 0 ? spacing : 0;
            items.push_back({&run, &font, glyph.id, placed.character, glyph.advance + extra,
                             font.Tracking() + extra, glyph.offset, unit == ' ' || unit == '\t',
                             isSoftHyphen});
        }
    }

    const std::u16string& characters;
    const TextStyle& style;
    std::vector<std::shared_ptr<const Font>>& fonts;
    std::vector<TextItem> items;
};

} // namespace

std::vector<TextItem> MakeItems(const TaggedText& text, const TextStyle& style,
                                std::vector<std::shared_ptr<const Font>>& fonts)
{
    // Must become the first entry, so the list has to come in empty.
    fonts.push_back(style.font ? style.font : Font::Default());
    return ItemMaker(text, style, fonts).Make(text.runs);
}

std::vector<TextItem> MakeEllipsis(const TextItem& before, const Font& font)
{
    std::vector<TextItem> dots;
    for (const Font::PlacedGlyph& glyph : font.Shape(u"…", 0, 1))
        dots.push_back(
            {before.run, &font, glyph.id, before.character, glyph.advance, font.Tracking(), glyph.offset});
    return dots;
}

} // namespace vorpex
