#pragma once

#include "platform/draw/Texture.h"
#include "platform/ui/Graphic.h"

#include <memory>

namespace vorpex
{

/// A whole texture or a part of it; parts beyond 0..1 repeat as the texture wraps.
class RawImage : public Graphic
{
public:
    std::shared_ptr<Texture> texture; // null: plain colour
    Rect shownPart{0, 0, 1, 1};       // origin at the lower left

    void Draw(DrawList& list) override;
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
