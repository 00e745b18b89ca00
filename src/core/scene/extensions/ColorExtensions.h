#pragma once

#include "platform/base/Geometry.h"

namespace vorpex
{
namespace ColorExtensions
{

inline Color SetAlpha(Color color, float alpha)
{
    return color.WithAlpha(alpha);
}

} // namespace ColorExtensions

} // namespace vorpex
