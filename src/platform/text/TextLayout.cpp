/*
 * Places a text's glyphs, underlines, pictures, links and cursors in a box whose y points up. A
 * TextSetter serves one layout: its constructor makes the items, ChooseSize settles the size and
 * divides them into rows, and then Size measures the rows or Place turns them into the finished
 * layout. Each new size means new rows, since wrapping depends on it. Place moves its results out,
 * so it comes last and only once.
 */
#include "platform/text/TextLayout.h"

#include "platform/scene/Describe.h"
#include "platform/text/TextItems.h"

#include <algorithm>
#include <limits>
#include <span>

namespace vorpex
{
namespace
{

constexpr float PICTURE_MIDDLE = 0.34f;    // em above the baseline: half the height of capitals
constexpr float UNDERLINE_BOTTOM = -0.17f; // em
constexpr float UNDERLINE_HEIGHT = 0.07f;  // em
constexpr float TOLERANCE = 1.0001f;       // sums of advances aren't exact

float ShareBefore(TextAlignment alignment)
{
    return alignment == TextAlignment::Left ? 0 : alignment == TextAlignment::Center ? 0.5f : 1;
}

float ShareAbove(TextPosition position)
{
    return position == TextPosition::Top ? 0 : position == TextPosition::Middle ? 0.5f : 1;
}

/// Makes one long box of those that touch.
bool Extend(Rect& box, const Rect& next)
{
    if (box.y != next.y || box.height != next.height ||
        std::abs(box.x + box.width - next.x) > 0.01f * box.height)
        return false;
    box.width = next.x + next.width - box.x;
    return true;
}

} // namespace

/// Makes one layout: items, rows for the box, places.
class TextSetter
{
public:
    TextSetter(std::string_view text, const TextStyle& argStyle, const Rect& argBox)
        : style(argStyle), box(argBox),
          tagged(argStyle.hasTags ? ReadTags(text, argStyle.sprites) : WithoutTags(text)),
          items(MakeItems(tagged, argStyle, layout.fonts))
    {
    }

    void ChooseSize()
    {
        SetSize(style.fitsSize ? style.maximumSize : style.size);
        if (!style.fitsSize || Fits())
            return;
        // The minimum is taken without a test: a text that doesn't fit even then keeps this size
        // and overflows.
        float fitting = style.minimumSize;
        float tooLarge = style.maximumSize;
        // The upper end is known not to fit. From 10 to 40, a failure at 25 leaves 10 to 25, and
        // then a success at 17.5 leaves 17.5 to 25, until the ends are within half a percent.
        while (tooLarge - fitting > 0.005f * tooLarge) {
            const float middle = (fitting + tooLarge) / 2;
            SetSize(middle);
            (Fits() ? fitting : tooLarge) = middle;
        }
        // The last size tried may have been too large, and the rows are still the ones made for
        // it.
        SetSize(fitting);
    }

    Vector2 Size() const
    {
        const auto widest = std::ranges::max_element(rows, {}, &Row::width);
        return {widest->width, TextHeight()};
    }

    TextLayout Place()
    {
        if (style.overflow != TextOverflow::Show)
            DropRowsBelowBox();
        layout.fontSize = size;
        layout.cursors.assign(tagged.characters.size() + 1, 0);
        for (const std::string& id : tagged.links)
            layout.links.push_back({id, {}});

        // Negative when the text is taller than the box, so that it sticks out, in the middle
        // position equally at both ends. For a box from 0 to 100, 40 of text in the middle and an
        // ascent of 16, the first baseline is 100 - 30 - 16 = 54.
        const float spare = box.height - TextHeight();
        float baseline = box.y + box.height - spare * ShareAbove(style.position) - rows[0].ascent;
        for (std::size_t i = 0; i < rows.size(); ++i) {
            if (i > 0)
                baseline -= rows[i - 1].descent + GapBetweenRows() + rows[i].ascent;
            PlaceRow(rows[i], baseline);
        }
        layout.bounds = layout.lines[0].box;
        for (const TextLayout::Line& line : layout.lines)
            layout.bounds = layout.bounds.Joined(line.box);
        // Moved only now, because PlaceRow needs the text's length.
        layout.characters = std::move(tagged.characters);
        return std::move(layout);
    }

private:
    struct Row {
        std::size_t begin = 0; // items
        std::size_t end = 0;
        float width = 0; // without the spaces at its end
        float ascent = 0;
        float descent = 0;
        bool endsInWord = false;
    };

    float SizeOf(const TextItem& item) const
    {
        // Without a fixed size, the run's size is a factor: 0.8 in a text of 20 gives 16. Fixed
        // sizes don't change while ChooseSize tries others.
        return item.run->hasFixedSize ? item.run->size : item.run->size * size;
    }

    /// The advance of an item that isn't the last in its line.
    float AdvanceWithin(const TextItem& item) const
    {
        return item.isSoftHyphen ? 0 : item.advance * SizeOf(item);
    }

    float WidthOf(std::span<const TextItem> shown) const
    {
        while (!shown.empty() && shown.back().isSpace)
            shown = shown.first(shown.size() - 1);
        if (shown.empty())
            return 0;
        // The last item loses its trailing part, and a soft hyphen counts here because it shows.
        // Three letters of 10, each with 1 trailing, are 29 wide and not 30.
        float width = (shown.back().advance - shown.back().trailing) * SizeOf(shown.back());
        for (const TextItem& item : shown.first(shown.size() - 1))
            width += AdvanceWithin(item);
        return width;
    }

    void SetSize(float argSize)
    {
        size = argSize;
        rows.clear();
        // Comes to an end because MakeRow takes at least one item each time.
        for (std::size_t begin = 0; begin < items.size(); begin = rows.back().end)
            rows.push_back(MakeRow(begin));
        if (items.empty() || items.back().isLineEnd) // a last line without letters
            rows.push_back(Measured({items.size(), items.size()}));
    }

    Row MakeRow(std::size_t begin) const
    {
        const float limit =
            style.wraps && box.width > 0 ? box.width * TOLERANCE : std::numeric_limits<float>::max();
        std::size_t lastBreak = begin;
        float width = 0;
        for (std::size_t i = begin; i < items.size(); ++i) {
            const TextItem& item = items[i];
            if (item.isLineEnd)
                return Measured({begin, i + 1});
            const bool isHyphenated = i > begin && items[i - 1].isSoftHyphen;
            // width leaves out a soft hyphen just passed, so a break behind it counts only if the
            // hyphen itself still fits.
            if (item.mayBreakBefore &&
                (!isHyphenated || width + items[i - 1].advance * SizeOf(item) <= limit))
                lastBreak = i;
            width += AdvanceWithin(item);
            // Spaces may hang over the edge, and the first item stays however wide it is, or the
            // row would be empty.
            if (item.isSpace || i == begin || width - item.trailing * SizeOf(item) <= limit)
                continue;
            // With letters of 10, a space of 5 and a limit of 70, "aaaa bbbb" runs over at its
            // third b, at 75, and goes back to the first b, which begins the next row.
            if (lastBreak > begin)
                return Measured({begin, lastBreak});
            // A word that is wider than the box ends wherever the box does.
            while (i > begin + 1 && !items[i].beginsCharacter)
                --i;
            Row row = Measured({begin, i});
            row.endsInWord = true;
            return row;
        }
        return Measured({begin, items.size()});
    }

    Row Measured(Row row) const
    {
        const auto makeRoom = [&row, this](const Font& font, float fontSize) {
            row.ascent = std::max(row.ascent, font.Ascender() * fontSize);
            row.descent = std::max(row.descent, font.Descender() * fontSize);
        };
        if (row.begin == row.end)
            makeRoom(*layout.fonts[0], size);
        // A picture counts with its font's height and not its own, so a tall one doesn't push the
        // rows apart.
        for (std::size_t i = row.begin; i < row.end; ++i)
            makeRoom(*items[i].font, SizeOf(items[i]));
        row.width = WidthOf(std::span(items).subspan(row.begin, row.end - row.begin));
        return row;
    }

    float GapBetweenRows() const
    {
        const Font& font = *layout.fonts[0];
        return (font.LineHeight() - font.Ascender() - font.Descender() + style.lineSpacing) * size;
    }

    float TextHeight() const
    {
        // There is one gap fewer than there are rows, so one is taken off beforehand.
        float height = -GapBetweenRows();
        for (const Row& row : rows)
            height += GapBetweenRows() + row.ascent + row.descent;
        return height;
    }

    bool Fits() const
    {
        const Vector2 taken = Size();
        // A torn word counts as not fitting even when the widths do, so a fitted text gets smaller
        // before its words are broken. A box side of zero or less sets no limit.
        return std::ranges::none_of(rows, &Row::endsInWord) &&
               (box.width <= 0 || taken.x <= box.width * TOLERANCE) &&
               (box.height <= 0 || taken.y <= box.height * TOLERANCE);
    }

    void DropRowsBelowBox()
    {
        while (rows.size() > 1 && box.height > 0 && TextHeight() > box.height * TOLERANCE) {
            rows.pop_back();
            layout.isCut = true;
        }
    }

    /// Takes items off the end until the rest, with three dots if wanted, is no wider than the box.
    void Shorten(std::vector<TextItem>& shown) const
    {
        std::vector<TextItem> dots;
        // Copied from the last item before any are taken off, so shown mustn't be empty here.
        if (style.overflow == TextOverflow::Ellipsis)
            dots = MakeEllipsis(shown.back(), *layout.fonts[0]);
        const float limit = box.width > 0 ? box.width * TOLERANCE : std::numeric_limits<float>::max();
        // Spaces go too, so the dots directly follow a letter. In a box narrower than the dots,
        // they alone remain.
        while (!shown.empty() && (shown.back().isSpace || WidthOf(shown) + WidthOf(dots) > limit))
            shown.pop_back();
        shown.insert(shown.end(), dots.begin(), dots.end());
    }

    void PlaceRow(const Row& row, float baseline)
    {
        std::vector<TextItem> shown(items.begin() + static_cast<std::ptrdiff_t>(row.begin),
                                    items.begin() + static_cast<std::ptrdiff_t>(row.end));
        const bool isTooWide = box.width > 0 && row.width > box.width * TOLERANCE;
        // Compares addresses, so row must be the element of rows and not a copy. After
        // DropRowsBelowBox the last row can end before the items do, and then it gets the dots
        // even if it isn't too wide.
        const bool isLastOfMore = &row == &rows.back() && row.end < items.size();
        if (style.overflow != TextOverflow::Show && !shown.empty() && (isTooWide || isLastOfMore)) {
            Shorten(shown);
            layout.isCut = true;
        }

        const float width = WidthOf(shown);
        const float left = box.x + (box.width - width) * ShareBefore(style.alignment);
        const auto characterAt = [this](std::size_t item) {
            return item < items.size() ? items[item].character : static_cast<int>(tagged.characters.size());
        };
        const TextLayout::Line line{{left, baseline - row.descent, width, row.ascent + row.descent},
                                    baseline,
                                    characterAt(row.begin),
                                    characterAt(row.end)};
        layout.lines.push_back(line);

        float pen = left;
        int character = line.firstCharacter;
        for (const TextItem& item : shown) {
            // Characters without an item of their own, as inside a ligature, get the next item's
            // place: after one glyph for characters 0 and 1, the item of character 2 sets cursors
            // 1 and 2.
            for (; character <= item.character; ++character)
                layout.cursors[static_cast<std::size_t>(character)] = pen;
            if (item.isSoftHyphen && &item != &shown.back())
                continue;
            PlaceItem(item, pen, line);
            pen += item.advance * SizeOf(item);
        }
        // Characters that were cut off, or that finish a ligature, stand at the row's end. The
        // second condition sets the cursor behind the whole text, which lies outside the last
        // row's range.
        for (; character < line.endCharacter || character == static_cast<int>(tagged.characters.size());
             ++character)
            layout.cursors[static_cast<std::size_t>(character)] = pen;
    }

    void PlaceItem(const TextItem& item, float pen, const TextLayout::Line& line)
    {
        const TextRun& run = *item.run;
        const float em = SizeOf(item);
        const float width = item.advance * em;
        if (run.picture) {
            const float height = run.picture->height * em;
            const Vector2 shape = run.picture->sprite ? run.picture->sprite->pixels.Size() : Vector2{1, 1};
            const float shownWidth = height * shape.x / std::max(shape.y, 1.0f);
            layout.pictures.push_back(
                {run.picture->sprite,
                 {pen + (width - shownWidth) / 2, line.baseline + PICTURE_MIDDLE * em - height / 2,
                  shownWidth, height}});
        } else if (!item.isLineEnd) {
            layout.glyphs.push_back({item.font, item.glyph, Vector2{pen, line.baseline} + item.offset * em,
                                     em, run.color, run.isBold, run.isSlanted});
        }
        // Excludes spaces at the end of the line.
        const float widthInLine = std::min(width, line.box.x + line.box.width - pen);
        if (run.isUnderlined && widthInLine > 0) {
            const Rect bar{pen, line.baseline + UNDERLINE_BOTTOM * em, widthInLine, UNDERLINE_HEIGHT * em};
            auto& bars = layout.underlines;
            if (bars.empty() || bars.back().color != run.color || !Extend(bars.back().box, bar))
                bars.push_back({bar, run.color});
        }
        if (run.link >= 0) {
            // As high as the line, so that letters of different sizes in one link can still join
            // into one box.
            const Rect box{pen, line.box.y, width, line.box.height};
            auto& boxes = layout.links[static_cast<std::size_t>(run.link)].boxes;
            if (boxes.empty() || !Extend(boxes.back(), box))
                boxes.push_back(box);
        }
    }

    const TextStyle& style;
    const Rect box;
    // The order of these members matters: making the items fills layout.fonts and points into
    // tagged, so both must exist before items.
    TextLayout layout;
    TaggedText tagged;
    std::vector<TextItem> items;
    std::vector<Row> rows; // at least one
    float size = 0;
};

TextLayout TextLayout::Make(std::string_view text, const TextStyle& style, const Rect& box)
{
    TextSetter setter(text, style, box);
    setter.ChooseSize();
    return setter.Place();
}

Vector2 TextLayout::PreferredSize(std::string_view text, const TextStyle& style, float maximumWidth)
{
    // The height of zero sets no limit, and neither does a width of zero, so without a maximum
    // width a fitted text is measured at its maximum size.
    TextSetter setter(text, style, {0, 0, maximumWidth, 0});
    setter.ChooseSize();
    return setter.Size();
}

const std::string* TextLayout::LinkAt(Vector2 point) const
{
    for (const Link& link : links)
        for (const Rect& box : link.boxes)
            if (box.Contains(point))
                return &link.id;
    return nullptr;
}

Vector2 TextLayout::CursorAt(int character) const
{
    character = std::clamp(character, 0, static_cast<int>(characters.size()));
    // At a wrap the place belongs to the later line: with lines from 0 to 5 and 5 to 9, character
    // 5 is on the second. The text's end lies behind both ranges and takes the last line.
    const auto line = std::ranges::find_if(
        lines, [character](const Line& candidate) { return character < candidate.endCharacter; });
    return {cursors[static_cast<std::size_t>(character)],
            line != lines.end() ? line->baseline : lines.back().baseline};
}

int TextLayout::CharacterAt(Vector2 point) const
{
    // Lines run from the top down, so this finds the first whose bottom isn't above the point. A
    // point in a gap goes to the line under it, and one below all lines to the last.
    const auto isAbove = [point](const Line& line) { return line.box.y <= point.y; };
    auto line = std::ranges::find_if(lines, isAbove);
    if (line == lines.end())
        --line;
    int nearest = line->firstCharacter;
    // The end of an earlier line is already the next line's first cursor, so it is left out here.
    const int last = line + 1 == lines.end() ? line->endCharacter : line->endCharacter - 1;
    for (int i = line->firstCharacter; i <= last; ++i) {
        const auto distance = [this, point](int character) {
            return std::abs(cursors[static_cast<std::size_t>(character)] - point.x);
        };
        if (distance(i) < distance(nearest))
            nearest = i;
    }
    return nearest;
}

void TextStyle::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, font, size, fitsSize, minimumSize, maximumSize, alignment, position, wraps,
                  overflow, hasTags, letterSpacing, lineSpacing, sprites);
}

} // namespace vorpex
