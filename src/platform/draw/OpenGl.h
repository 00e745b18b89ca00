// What the drawing sources share about OpenGL. Included in sources only.
#pragma once

#include "platform/base/Geometry.h"

#include <GLES3/gl3.h>

namespace vorpex
{

/// Textures and targets hold colours multiplied by their alpha: filtering then makes no dark fringes.
inline Color32 Premultiplied(Color32 c)
{
    if (c.a == 255)
        return c;
    const auto times = [alpha = c.a](int channel) {
        const int product = channel * alpha + 128;
        return static_cast<std::uint8_t>((product + (product >> 8)) >> 8);
    };
    return {times(c.r), times(c.g), times(c.b), c.a};
}

inline Color32 Unmultiplied(Color32 c)
{
    if (c.a == 255 || c.a == 0)
        return c;
    const auto over = [alpha = c.a](int channel) {
        return static_cast<std::uint8_t>(std::min(255, (channel * 255 + alpha / 2) / alpha));
    };
    return {over(c.r), over(c.g), over(c.b), c.a};
}

} // namespace vorpex
