// Turns a text and its style into placed letters. Draws nothing and knows no scene.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/Geometry.h"
#include "platform/text/Font.h"
#include "platform/text/SpriteSet.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

class FieldVisitor;

enum class TextAlignment { Left, Center, Right };
enum class TextPosition { Top, Middle, Bottom };
/// What happens to text that doesn't fit.
enum class TextOverflow { Show, Cut, Ellipsis };

/// The text may hold these tags (upper or lower case, values with or without quotes):
///   <b> <i> <u>             bold, slanted, underlined
///   <color=red> <color=#FF8000> <color=#FF800080>
///   <size=40> <size=120%>   a size of its own, or a part of the surrounding one
///   <link="ID">             a touchable stretch
///   <sprite name=X> <sprite index=3> <sprite="SET" name=X>   a picture as high as the letters
///   <br>                    a new line
/// Each but the last two lasts until its closing tag. Anything else in angle brackets is plain text.
struct TextStyle {
    std::shared_ptr<Font> font; // null: Font::Default()
    float size = 36;            // of the letters' em, in the units of the box
    bool fitsSize = false;      // the largest size from minimumSize to maximumSize at which the text fits
    float minimumSize = 18;
    float maximumSize = 72;
    TextAlignment alignment = TextAlignment::Left;
    TextPosition position = TextPosition::Top;
    bool wraps = true;
    TextOverflow overflow = TextOverflow::Show;
    bool hasTags = true;                // off: shows angle brackets as they are
    float letterSpacing = 0;            // em
    float lineSpacing = 0;              // em, added to the font's line height
    std::shared_ptr<SpriteSet> sprites; // for <sprite> tags that name no set

    bool operator==(const TextStyle&) const = default;
    void Describe(FieldVisitor& fields);
};

/// The letters in a box's coordinates, y up.
class TextLayout
{
public:
    /// A box without width never wraps; one without width or height is only a point to align to.
    static TextLayout Make(std::string_view text, const TextStyle& style, const Rect& box);
    /// The size that the text takes at its style's size, or at `maximumSize` when `fitsSize` is set.
    static Vector2 PreferredSize(std::string_view text, const TextStyle& style, float maximumWidth = 0);

    struct Glyph {
        const Font* font = nullptr; // lives as long as the layout
        std::uint32_t id = 0;
        Vector2 origin; // on the baseline
        float size = 0;
        std::optional<Color> color; // of a <color> tag
        bool isBold = false;
        bool isSlanted = false;
    };
    struct Picture {
        std::shared_ptr<const Sprite> sprite;
        Rect box;
    };
    struct Underline {
        Rect box;
        std::optional<Color> color;
    };
    struct Link {
        std::string id;
        std::vector<Rect> boxes; // one for each line that it touches
    };
    struct Line {
        Rect box; // from the highest ascender to the lowest descender
        float baseline = 0;
        int firstCharacter = 0;
        int endCharacter = 0;
    };

    const std::vector<Glyph>& Glyphs() const { return glyphs; }
    const std::vector<Picture>& Pictures() const { return pictures; }
    const std::vector<Underline>& Underlines() const { return underlines; }
    const std::vector<Link>& Links() const { return links; }
    const std::vector<Line>& Lines() const { return lines; }
    /// The text without its tags, in 16-bit units. Pictures are U+FFFC.
    const std::u16string& Characters() const { return characters; }
    /// The rectangle around all lines.
    const Rect& Bounds() const { return bounds; }
    /// The size in use; with `fitsSize`, the one that was found to fit.
    float FontSize() const { return fontSize; }
    bool IsCut() const { return isCut; }

    /// The link's ID; null when there is none at this point.
    const std::string* LinkAt(Vector2 point) const;
    /// Where a cursor before this character stands, on the baseline.
    Vector2 CursorAt(int character) const;
    /// The character whose left edge is nearest.
    int CharacterAt(Vector2 point) const;

private:
    friend class TextSetter;
    std::vector<std::shared_ptr<const Font>> fonts;
    std::vector<Glyph> glyphs;
    std::vector<Picture> pictures;
    std::vector<Underline> underlines;
    std::vector<Link> links;
    std::vector<Line> lines;
    std::u16string characters;
    std::vector<float> cursors; // x before each character of a line and behind its last one
    Rect bounds;
    float fontSize = 0;
    bool isCut = false;
};
VORPEX_ENUM_NAMES(TextAlignment, Left, Center, Right);
VORPEX_ENUM_NAMES(TextPosition, Top, Middle, Bottom);
VORPEX_ENUM_NAMES(TextOverflow, Show, Cut, Ellipsis);

} // namespace vorpex
