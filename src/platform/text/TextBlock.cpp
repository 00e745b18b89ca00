/*
 * Keeps a text with its style, and lays it out, measures and draws it on demand. Each cached
 * result carries the text, the style and the version of the fallback fonts it was made from. A
 * change doesn't clear the caches: the next Layout or PreferredSize finds the difference and
 * computes anew. DrawText works from the layout in passes, first the letters, then underlines and
 * pictures.
 */
#include "platform/text/TextBlock.h"

#include "platform/draw/DrawList.h"
#include "platform/scene/Describe.h"

namespace vorpex
{
namespace
{

constexpr float BOLD_WEIGHT = 0.025f; // em, added on every side for <b>
constexpr float SLANT = 0.2f;         // sideways for each unit upwards, for <i>

/// What add.r tells the text shader.
enum class GlyphPart : std::uint8_t { Whole = 0, Back = 1, Face = 2 };

void DrawGlyphs(DrawList& list, const TextLayout& layout, const Affine2D& transform, Color color,
                const Material& material, GlyphPart part)
{
    for (const TextLayout::Glyph& glyph : layout.Glyphs()) {
        const Font::GlyphPicture& picture = glyph.font->PictureOf(glyph.id);
        if (!picture.texture)
            continue;
        // A tag's own colour replaces the text's but still fades with it: an alpha of 0.5 in both
        // gives 0.25.
        const Color32 face = ToColor32(glyph.color ? *glyph.color * Color{1, 1, 1, color.a} : color);
        // Thousandths of an em in one byte: 0.025 becomes 25, and a weight above 0.255 em wouldn't
        // fit.
        const std::uint8_t weight = glyph.isBold ? static_cast<std::uint8_t>(BOLD_WEIGHT * 1000) : 0;
        const Color32 add{static_cast<std::uint8_t>(part), weight, 0, 0};
        const float lean = glyph.isSlanted ? SLANT : 0;
        const auto corner = [&](float x, float y) {
            const Vector2 em{picture.box.x + x * picture.box.width, picture.box.y + y * picture.box.height};
            // Slants around the baseline: a point 0.5 em above it moves 0.1 em to the right, one
            // 0.2 em below it moves 0.04 em to the left.
            const Vector2 place = glyph.origin + Vector2{em.x + lean * em.y, em.y} * glyph.size;
            const Rect& uv = picture.coordinates;
            return Vertex{transform.Point(place), {uv.x + x * uv.width, uv.y + y * uv.height}, face, add};
        };
        list.Quad(picture.texture, &material, {corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)});
    }
}

void DrawBar(DrawList& list, const Rect& box, const Affine2D& transform, Color color)
{
    const Color32 fill = ToColor32(color);
    const Vector2 min = box.Min();
    const Vector2 max = box.Max();
    list.Quad(nullptr, nullptr,
              {{transform.Point(min), {}, fill},
               {transform.Point({min.x, max.y}), {}, fill},
               {transform.Point(max), {}, fill},
               {transform.Point({max.x, min.y}), {}, fill}});
}

} // namespace

void TextBlock::SetText(std::string argText)
{
    if (argText == text)
        return;
    OnTextChanging();
    text = std::move(argText);
}

void TextBlock::SetStyle(const TextStyle& argStyle)
{
    if (argStyle != style)
        ChangeStyle() = argStyle;
}

TextStyle& TextBlock::ChangeStyle()
{
    // Runs before the caller writes through the reference. Later writes through a kept reference
    // skip this call, though the caches still notice them.
    OnTextChanging();
    return style;
}

bool TextBlock::IsPresent(const Source& source) const
{
    return source.fallbacks == Font::FallbacksVersion() && source.text == text && source.style == style;
}

const TextLayout& TextBlock::Layout() const
{
    const Rect box = TextBox();
    // The returned reference holds until a later call finds a change and replaces the layout.
    if (!made || made->box != box || !IsPresent(*made))
        made = Made{{text, style, Font::FallbacksVersion()}, box, TextLayout::Make(text, style, box)};
    return made->layout;
}

Vector2 TextBlock::PreferredSize(float maximumWidth) const
{
    // Two slots, so asking in turn for the free and the wrapped size throws neither away. Each
    // remembers only its latest width.
    std::optional<Measured>& known = maximumWidth > 0 ? wrapped : unwrapped;
    if (!known || known->maximumWidth != maximumWidth || !IsPresent(*known))
        known = Measured{{text, style, Font::FallbacksVersion()},
                         maximumWidth,
                         TextLayout::PreferredSize(text, style, maximumWidth)};
    return known->size;
}

void TextBlock::DrawText(DrawList& list, const Affine2D& transform, Color color,
                         const Material* material) const
{
    static const Material plainLetters(Material::Shader::Text);
    if (text.empty() || color.a <= 0)
        return;
    const TextLayout& layout = Layout();
    const Material& look = material ? *material : plainLetters;
    const bool hasBacks =
        look.GetFloat("outlineWidth") > 0 || look.GetColor("_UnderlayColor", Color::Clear()).a > 0;
    if (hasBacks) // all of them first, or each would cover its left neighbour's face
        DrawGlyphs(list, layout, transform, color, look, GlyphPart::Back);
    DrawGlyphs(list, layout, transform, color, look, hasBacks ? GlyphPart::Face : GlyphPart::Whole);
    for (const TextLayout::Underline& line : layout.Underlines())
        DrawBar(list, line.box, transform, line.color ? *line.color * Color{1, 1, 1, color.a} : color);
    // Pictures keep their own colours and take just the alpha from the text.
    for (const TextLayout::Picture& picture : layout.Pictures())
        if (picture.sprite)
            list.DrawSprite(*picture.sprite, transform, picture.box, Color{1, 1, 1, color.a});
}

void TextBlock::DescribeText(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, text);
    // Goes to the same visitor, so the style's fields stand beside the text and not in a group of
    // their own.
    style.Describe(fields);
}

} // namespace vorpex
