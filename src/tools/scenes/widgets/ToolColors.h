// The colours that the tools set from code. The rest of their look is in assets/templates/tools.
#pragma once

#include "platform/base/Geometry.h"

namespace vorpex::ToolColors
{

inline constexpr Color QUIET_TEXT{0.6f, 0.63f, 0.71f, 1};
inline constexpr Color ACCENT{0.34f, 0.47f, 0.94f, 1};
inline constexpr Color SUCCESS{0.5f, 0.85f, 0.6f, 1};
inline constexpr Color WARNING{1, 0.72f, 0.42f, 1};

} // namespace vorpex::ToolColors
