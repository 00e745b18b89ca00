#pragma once

#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// Animations and delays for the tools, which run without the game's tween and timer managers. One in the
/// scene drives all of them. Give callbacks their owner: the lists outlive a scene.
class AnimationController : public Component
{
public:
    /// Reports the elapsed share of the duration in each frame; the last value lies above 1.
    static void Animate(float duration, float delay, Listener<float> onUpdate);
    static void PerformAfter(float delay, Listener<> action);

protected:
    void OnCreated() override { RequestFrames(); }
    void OnFrame(float seconds) override;
};

} // namespace vorpex
