/*
 * Gives screen transitions their phase, in or out, and their side.
 */
#pragma once

namespace vorpex
{

enum class TransitionType { In, Out };
enum class TransitionDirection { LeftSide, RightSide, Top, Bottom };

} // namespace vorpex
