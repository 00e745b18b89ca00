// Typefaces: which characters they show, how wide and how high.
#pragma once

#include "platform/scene/Asset.h"

#include <memory>
#include <vector>

namespace vorpex
{

/// `Load<Font>("fonts/Title")` reads `assets/fonts/Title.json`: a font file, how much to thicken its letters
/// and how far to set them apart. A font file alone will do too. All lengths are in em, parts of the size.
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

    bool Has(char32_t character) const;
    float Ascender() const;  // above the baseline
    float Descender() const; // below it, positive
    float LineHeight() const;
    float Weight() const { return weight; }     // added to the letters on every side
    float Tracking() const { return tracking; } // added between letters

private:
    friend class GlyphAtlas;
    friend class TextShaper;
    struct Face;
    Font();
    std::unique_ptr<Face> face;
    float weight = 0;
    float tracking = 0;
};

} // namespace vorpex
