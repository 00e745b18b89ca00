// Typefaces: which characters they show, how wide and how high, and the pictures of their letters.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Asset.h"

#include <memory>
#include <string_view>
#include <vector>

namespace vorpex
{

/// `Load<Font>("fonts/Title")` reads `assets/fonts/Title.json`: a font file, how much to thicken its letters
/// and how far to set them apart; if need be, the `face` or `boldness` to take of several, and an `ascender`
/// and `descender` in place of the file's. A font file alone will do. Lengths are in em, parts of the size.
class Font : public Asset
{
public:
    ~Font() override;

    /// For texts that name no font: "fonts/Body".
    static const std::shared_ptr<Font>& Default();

    /// Every text takes characters that its own font lacks from the first of these that has them. Texts on
    /// the screen follow a change in the next frame.
    static const std::vector<std::shared_ptr<Font>>& Fallbacks();
    static void SetFallbacks(std::vector<std::shared_ptr<Font>> fonts);
    /// Increases with every change of the fallbacks.
    static int FallbacksVersion();

    /// The first of the fallbacks and of the default font that has the character; else "fonts/Names", for
    /// players' names in any language. Null when the game can't show it.
    static std::shared_ptr<const Font> ForCharacter(char32_t character);

    bool Has(char32_t character) const;
    float Ascender() const { return ascender; }   // above the baseline
    float Descender() const { return descender; } // below it, positive
    float LineHeight() const { return lineHeight; }
    float Tracking() const { return tracking; } // added between letters

    struct PlacedGlyph {
        std::uint32_t id = 0;
        int character = 0; // the first one that it shows
        float advance = 0;
        Vector2 offset; // from the pen
    };
    /// Shapes the range [begin, end), with the whole text as context. With kerning, without ligatures.
    std::vector<PlacedGlyph> Shape(std::u16string_view text, int begin, int end) const;

    /// A glyph's distance field (see GlyphField) in one of the font's atlas pages.
    struct GlyphPicture {
        const Texture* texture = nullptr; // null for blanks
        Rect coordinates;                 // lower left to upper right
        Rect box;                         // em, around the pen on the baseline
    };
    const GlyphPicture& PictureOf(std::uint32_t glyph) const;

private:
    struct Face;
    friend struct FontLoader;
    explicit Font(std::unique_ptr<Face> argFace);
    std::unique_ptr<Face> face; // null when not even the default font could be read
    float ascender = 0.8f;
    float descender = 0.2f;
    float lineHeight = 1;
    float weight = 0; // added to the letters on every side
    float tracking = 0;
};

} // namespace vorpex
