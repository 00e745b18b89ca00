#pragma once

#include "platform/ui/Graphic.h"

namespace vorpex
{

/// Catches touches and draws nothing.
class TouchCatcher : public Graphic
{
public:
    void Draw(DrawList&) override {}
};

} // namespace vorpex
