// A glyph's curves as straight pieces.
#pragma once

#include "platform/text/DistanceField.h"

struct FT_Outline_;

namespace vorpex
{

/// With y down from `corner`, which is given with y up, like the outline.
std::vector<OutlineEdge> EdgesOf(FT_Outline_& outline, Vector2 corner);

} // namespace vorpex
