#pragma once

#include "platform/base/Geometry.h"

namespace vorpex
{

namespace ColorExtensions
{
inline Color SetAlpha(Color color, float argAlpha)
{
    return color.WithAlpha(argAlpha);
}
} // namespace ColorExtensions

} // namespace vorpex
