// Where something in the world appears on the screen.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/draw/Forward.h"

namespace vorpex
{

/// Pixels from the top left corner of the screen, y down. Without a camera the main one counts.
namespace BoundsExtensions
{

Rect ToScreenSpace(const Rect& worldBounds, const Camera* camera = nullptr);
}
namespace RendererExtensions
{

Rect ToScreenSpace(const Renderer& renderer, const Camera* camera = nullptr);
}

} // namespace vorpex
