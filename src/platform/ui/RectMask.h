#pragma once

#include "platform/draw/Renderer.h"

namespace vorpex
{

/// Nothing below it shows or is touched outside of its rectangle.
class RectMask : public Renderer
{
public:
    void Draw(DrawList& list) override;
    void DrawAfterChildren(DrawList& list) override;
    Rect WorldBounds() const override;
};

} // namespace vorpex
