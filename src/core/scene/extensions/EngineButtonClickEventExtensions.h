#pragma once

#include "platform/base/Listener.h"

namespace vorpex
{

class Button;

namespace EngineButtonClickEventExtensions
{

/// Does nothing when the button or the action is missing.
void AddListener(Button* source, const Listener<>& action);

} // namespace EngineButtonClickEventExtensions

} // namespace vorpex
