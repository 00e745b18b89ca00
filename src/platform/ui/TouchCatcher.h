#pragma once

#include "platform/ui/Graphic.h"

namespace vorpex
{

/// Catches touches and draws nothing.
class TouchCatcher : public Graphic
{
public:
    /// Where the rectangle is smaller than a fingertip, 48 dp, it has a touch margin that makes up for it.
    bool isFingerSized = false;

    Vector2 TouchMargin() const override;
    void Draw(DrawList&) override {}
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
