#pragma once

#include "platform/scene/Forward.h"

namespace vorpex
{

/// When a view appears, moves or leaves under a tapping finger, the tap would press a button that the player
/// never saw. So an invisible shield covers the area for a moment and takes all taps. Lists below it can
/// still be dragged.
class TouchShield
{
public:
    /// After the player's own tap, whose second half may follow.
    static constexpr float SECONDS_OF_A_DOUBLE_TAP = 0.3f;
    /// So long must a new view have been at rest before it counts as seen.
    static constexpr float SECONDS_TO_SEE_IT = 0.5f;
    /// A tap that follows another one sooner belongs to the same row, such as fast shots.
    static constexpr float SECONDS_BETWEEN_TAPS = 0.8f;

    /// Covers all that is in the area now: `TouchShield::Raise(row).DestroyAfter(seconds)`.
    static SceneObject& Raise(SceneObject& area);
    /// Null when there is none.
    static SceneObject* Find(const SceneObject& area);
};

} // namespace vorpex
