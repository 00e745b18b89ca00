// What the graphics chip can take.
#pragma once

namespace vorpex
{

/// In pixels. Without a window, what every chip takes.
int LargestTextureSide();

} // namespace vorpex
