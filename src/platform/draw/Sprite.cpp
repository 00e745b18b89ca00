/*
 * Converts a sprite's rectangle from pixels to local units around its pivot and to texture
 * coordinates.
 */
#include "platform/draw/Texture.h"

namespace vorpex
{

std::shared_ptr<Sprite> Sprite::FromTexture(std::shared_ptr<Texture> argTexture, float argPixelsPerUnit)
{
    auto sprite = std::make_shared<Sprite>();
    if (argTexture)
        sprite->pixels = {0, 0, static_cast<float>(argTexture->Width()),
                          static_cast<float>(argTexture->Height())};
    sprite->texture = std::move(argTexture);
    sprite->pixelsPerUnit = argPixelsPerUnit;
    return sprite;
}

Rect Sprite::RectInUnits() const
{
    const Vector2 size = SizeInUnits();
    // A size of 2 x 4 with the pivot (0.5, 0.5) starts at (-1, -2).
    const Vector2 min = -(size * pivot);
    return {min.x, min.y, size.x, size.y};
}

Rect Sprite::TextureCoordinates() const
{
    // Avoids dividing by zero below.
    if (!texture || texture->Width() == 0 || texture->Height() == 0)
        return {0, 0, 1, 1};
    // Pixels {0, 0, 64, 32} of a 128 x 64 texture give {0, 0.5, 0.5, -0.5}.
    const float width = static_cast<float>(texture->Width());
    const float height = static_cast<float>(texture->Height());
    // Row 0 is the top, so going up means going back in v.
    return {pixels.x / width, (pixels.y + pixels.height) / height, pixels.width / width,
            -pixels.height / height};
}

} // namespace vorpex
