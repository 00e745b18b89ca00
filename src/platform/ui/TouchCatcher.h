#pragma once

#include "platform/ui/Graphic.h"

namespace vorpex
{

/// Catches touches and draws nothing.
class TouchCatcher : public Graphic
{
public:
    /// Where the rectangle is smaller than a fingertip, 48 dp, touches beside it count too. Of two that meet,
    /// the later one gets them.
    bool isFingerSized = false;

    bool IsHitAt(Vector2 localPoint) const override;
    void Draw(DrawList&) override {}
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
