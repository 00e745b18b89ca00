/*
 * Gives a copy of a colour with another alpha.
 */
#pragma once

#include "platform/base/Geometry.h"

namespace vorpex::ColorExtensions
{

inline Color SetAlpha(Color color, float alpha)
{
    return color.WithAlpha(alpha);
}

} // namespace vorpex::ColorExtensions
