#pragma once

#include "platform/ui/Graphic.h"

namespace vorpex
{

/// Catches touches and draws nothing.
class TouchCatcher : public Graphic
{
public:
    /// Adds a touch margin to a rectangle that is smaller than a fingertip (48 dp).
    bool isFingerSized = false;

    Vector2 TouchMargin() const override;
    void Draw(DrawList&) override {}
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
