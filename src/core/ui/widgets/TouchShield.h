#pragma once

#include "platform/scene/Forward.h"

namespace vorpex
{

/// Takes all taps in an area for a moment after something has come, moved or left there, so that a tap that
/// was meant for what stood there before presses nothing else. What the area stands on can still be dragged.
class TouchShield
{
public:
    /// For what the player has tapped for, perhaps twice.
    static constexpr float SECONDS_OF_A_DOUBLE_TAP = 0.3f;
    /// For what has come by itself, perhaps under a tapping finger, from when it stands still.
    static constexpr float SECONDS_TO_SEE_IT = 0.5f;

    /// Covers all that is in the area now: `TouchShield::Raise(row).DestroyAfter(seconds)`.
    static SceneObject& Raise(SceneObject& area);
    /// Null when there is none.
    static SceneObject* Find(const SceneObject& area);
};

} // namespace vorpex
