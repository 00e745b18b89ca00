#pragma once

#include "game/Forward.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class SpriteRenderer;

/// One dot of the guide line.
class GuideDotView : public Component
{
public:
    static constexpr float ANIM_MIN_SCALE = 0.17f;
    static constexpr float ANIM_MAX_SCALE = 0.27f;
    static constexpr float ANIM_DURATION = 0.5f; // seconds to grow, and again to shrink

    SpriteRenderer& GetSpriteRenderer() const { return *spriteRenderer; }
    void SetRootActive(bool active);
    /// Pulses from now on, beginning at a part (0..1) of its cycle: it grows in the first half.
    void SetPulseAnimationTime(float time);
    bool IsPulsing() const { return animTweener != nullptr; }

    void Describe(FieldVisitor& fields) override;

private:
    Ref<SpriteRenderer> spriteRenderer;
    Ref<SceneObject> root; // shown, hidden and scaled
    TweenerPtr animTweener;
};

} // namespace vorpex
