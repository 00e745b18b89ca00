#pragma once

namespace vorpex
{

/// Whether something changes before the player's eyes or at once.
enum class Animate { Yes, No };

} // namespace vorpex
