#pragma once

#include "core/curves/KESBezierCurve.h"
#include "game/board/playback/BubbleSpecialEffects.h"

#include <optional>

namespace vorpex
{

/// A firefly that was set free by the pop of its bubble. Waits for its turn, then flies to where the next
/// pops begin.
class FireflyEffect : public BubbleViewSpecialEffectBase
{
public:
    static constexpr float FIREFLY_Z_OFFSET = -0.25f;

    void Initialize(const Origin& origin) override;
    TweenerPtr GetEffectTweener(float delay) override;
    void Describe(FieldVisitor& fields) override;

private:
    void FindTarget(const Origin& origin);
    void TakeOff();
    void Land();

    std::shared_ptr<Template> landingEffect; // optional: a burst
    float executionMoveDelay = 0;            // seconds between the pop and the flight
    Vector3 targetPosition{0, 2, 0};
    bool hasTarget = false;
    int fireflySequenceIndex = 0; // chooses its sounds
    Ref<SceneObject> formerParent;
    std::optional<KESBezierCurve> way;
};

} // namespace vorpex
