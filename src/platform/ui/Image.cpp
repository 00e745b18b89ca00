/*
 * Turns a sprite and the image's settings into draw commands. Draw chooses by type: simple, sliced
 * and tiled images become a single DrawSprite call, while filled ones go to DrawFilled. That
 * method builds its own triangles, or hands a bordered sprite to DrawBar unless the fill is
 * radial. Rectangle, matrix, colour and material are read again on every call, so drawing leaves
 * the image's fields as they are.
 */
#include "platform/ui/Image.h"

#include "platform/draw/DrawList.h"
#include "platform/scene/Describe.h"

#include <cmath>
#include <numbers>

namespace vorpex
{

VORPEX_COMPONENT(Image);

namespace
{

/// A picture with this many pixels per unit has one canvas unit for each pixel.
constexpr float CANVAS_PIXELS_PER_UNIT = 100;

} // namespace

// The smaller of the two ratios wins, so the picture touches two opposite sides and is centred
// between the others. A 1 x 1 picture in a 200 x 100 rectangle gets scale 100 and starts 50 from
// the left.
Rect Image::DrawnRect(const Sprite& shown) const
{
    const Rect rect = GetRectTransform().GetRect();
    const Vector2 picture = shown.SizeInUnits();
    // A picture without width or height has no proportions and would divide by zero below.
    if (!keepsAspectRatio || picture.x <= 0 || picture.y <= 0)
        return rect;
    const float scale = std::min(rect.width / picture.x, rect.height / picture.y);
    const Vector2 size = picture * scale;
    const Vector2 corner = rect.Center() - size / 2;
    return {corner.x, corner.y, size.x, size.y};
}

void Image::Draw(DrawList& list)
{
    const Affine2D& transform = GetRectTransform().WorldMatrix();
    const Color visible = VisibleColor();
    const Material* material = GetMaterial().get();
    const auto& shown = ShownSprite();
    if (!shown) {
        // Without a sprite the type and fill settings play no part: the whole rectangle is
        // covered.
        static const Sprite plain;
        list.DrawSprite(plain, transform, GetRectTransform().GetRect(), visible, DrawList::Fill::Stretched,
                        material);
        return;
    }
    // A divisor of 2 gives 50, which halves the borders.
    const float borderScale = CANVAS_PIXELS_PER_UNIT / borderDivisor;
    switch (type) {
    case Type::Simple:
        list.DrawSprite(*shown, transform, DrawnRect(*shown), visible, DrawList::Fill::Stretched, material);
        return;
    case Type::Sliced:
        list.DrawSprite(*shown, transform, GetRectTransform().GetRect(), visible, DrawList::Fill::Sliced,
                        material, borderScale);
        return;
    case Type::Tiled:
        list.DrawSprite(*shown, transform, GetRectTransform().GetRect(), visible, DrawList::Fill::Tiled,
                        material, borderScale);
        return;
    case Type::Filled:
        DrawFilled(list, *shown);
        return;
    }
}

void Image::DrawFilled(DrawList& list, const Sprite& shown) const
{
    const float part = Clamp01(fillAmount);
    if (part == 0)
        return;
    // Radial fills skip the bar and ignore borders, since a sector can't be drawn as a shorter
    // rectangle.
    if (fillMethod != FillMethod::Radial && !shown.border.IsEmpty()) {
        DrawBar(list, shown, part);
        return;
    }
    // The visible part's outline, in parts of the rectangle.
    std::vector<Vector2> outline;
    // A full circle takes the other branch, where part 1 gives the whole rectangle.
    if (fillMethod == FillMethod::Radial && part < 1) {
        // The centre must come first, because all triangles below share point 0.
        outline.push_back({0.5f, 0.5f});
        const auto add = [&](float turn) {
            const float angle = turn * 2 * std::numbers::pi_v<float>;
            // Turn 0 points straight up and grows clockwise; negating x mirrors that.
            const Vector2 direction{fillReversed ? -std::sin(angle) : std::sin(angle), std::cos(angle)};
            // Stretches the direction to the edge of the unit square: an eighth of a turn gives
            // (0.71, 0.71) with reach 0.71, which lands on the corner (1, 1).
            const float reach = 0.5f / std::max(std::abs(direction.x), std::abs(direction.y));
            outline.push_back(Vector2{0.5f, 0.5f} + direction * reach);
        };
        add(0);
        // Corners that the sweep has passed are added in order, or the outline would cut across
        // them. A part of 0.5 adds two, then ends at the middle of the bottom edge.
        for (const float corner : {0.125f, 0.375f, 0.625f, 0.875f})
            if (corner < part)
                add(corner);
        add(part);
    } else {
        Vector2 min{0, 0};
        Vector2 max{1, 1};
        // Refers to the one edge that moves. A part of 0.25 sets max.x to 0.25, or min.x to 0.75
        // when reversed.
        float& end = fillMethod == FillMethod::Vertical ? (fillReversed ? min.y : max.y)
                                                        : (fillReversed ? min.x : max.x);
        end = fillReversed ? 1 - part : part;
        outline = {min, {min.x, max.y}, max, {max.x, min.y}};
    }

    const Affine2D& transform = GetRectTransform().WorldMatrix();
    const Rect rect = DrawnRect(shown);
    const Rect uv = shown.TextureCoordinates();
    const Color32 visible = ToColor32(VisibleColor());
    std::vector<Vertex> vertices;
    std::vector<std::uint16_t> indices;
    // The same point picks the place in the rectangle and in the texture, so the picture is cut
    // off, not squeezed. Four points give the triangles 0, 1, 2 and 0, 2, 3.
    for (const Vector2 point : outline) {
        vertices.push_back(
            {transform.Point(rect.Min() + rect.Size() * point), uv.Min() + uv.Size() * point, visible});
        if (vertices.size() > 2)
            for (const std::size_t corner : {std::size_t{0}, vertices.size() - 2, vertices.size() - 1})
                indices.push_back(static_cast<std::uint16_t>(corner));
    }
    list.Triangles(shown.texture.get(), GetMaterial().get(), vertices, indices);
}

void Image::DrawBar(DrawList& list, const Sprite& shown, float part) const
{
    const float borderScale = CANVAS_PIXELS_PER_UNIT / borderDivisor;
    // Canvas units for each unit of border: 1 for a sprite with 100 pixels per unit and a divisor
    // of 1.
    const float borderUnit = borderScale / shown.pixelsPerUnit;
    const bool isVertical = fillMethod == FillMethod::Vertical;
    Rect bar = GetRectTransform().GetRect();
    float& start = isVertical ? bar.y : bar.x;
    float& length = isVertical ? bar.height : bar.width;
    const float ends =
        (isVertical ? shown.border.top + shown.border.bottom : shown.border.left + shown.border.right) *
        borderUnit;
    const float whole = length;
    // The bar never gets shorter than its two ends, unless the rectangle itself is. With a length
    // of 200 and ends of 40, a part of 0.1 gives 40 instead of 20.
    length = std::max(whole * part, std::min(ends, whole));
    // Keeps the far edge in place while the near one moves.
    if (fillReversed)
        start += whole - length;
    list.DrawSprite(shown, GetRectTransform().WorldMatrix(), bar, VisibleColor(), DrawList::Fill::Sliced,
                    GetMaterial().get(), borderScale);
}

void Image::Describe(FieldVisitor& fields)
{
    Graphic::Describe(fields);
    VORPEX_FIELDS(fields, sprite, overrideSprite, type, keepsAspectRatio, borderDivisor, fillMethod,
                  fillAmount, fillReversed);
}

} // namespace vorpex
