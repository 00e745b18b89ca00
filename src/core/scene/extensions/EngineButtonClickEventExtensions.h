#pragma once

#include "platform/base/Listener.h"

namespace vorpex
{

class Button;

namespace EngineButtonClickEventExtensions
{
/// Nothing when either is missing.
void AddListener(Button* source, const Listener<>& argAction);
} // namespace EngineButtonClickEventExtensions

} // namespace vorpex
