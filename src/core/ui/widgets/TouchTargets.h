// Graphics whose job is to be touched.
#pragma once

#include "platform/ui/TextLabel.h"
#include "platform/ui/TouchCatcher.h"

namespace vorpex
{

/// Takes touches and draws nothing.
using KESNonDrawableGraphic = TouchCatcher;
/// A text that takes touches. Every TextLabel can.
using KESTouchable = TextLabel;

} // namespace vorpex
