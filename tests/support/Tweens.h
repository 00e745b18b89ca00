#pragma once

#include "core/tween/KESTweenManager.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

namespace vorpex
{

/// A world in which tweens run, for tests.
struct TweenWorld {
    World world;
    KESTweenManager& manager = SceneObject::Create("Tweens").AddComponent<KESTweenManager>();

    /// One update of the manager for each step.
    void Update(float seconds, int steps = 1)
    {
        for (int i = 0; i < steps; ++i)
            manager.DoUpdate({seconds, seconds});
    }
};

} // namespace vorpex
