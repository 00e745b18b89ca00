#pragma once

#include "game/Forward.h"
#include "game/board/BubbleAnimationParameters.h"
#include "platform/draw/LineRenderer.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// The laser shot: it charges, then its beam crosses the board. The beam points up in the effect's own space.
class BubbleLaserShotEffect : public Component
{
public:
    struct Shot {
        TweenerPtr tweener;
        float bulletLandTime;    // seconds after its start
        float launchEffectDelay; // until the next shot may be loaded
    };
    Shot GetLaserShotEffectTweener(const LaserShotEffectAnimationParameters& parameters,
                                   Listener<> onLandCallback);
    void Describe(FieldVisitor& fields) override;

private:
    /// From the shooter to the farthest corner of the picture.
    static float CalculateMaximumLaserLength();

    Ref<ParticleSystem> laserChargeParticles;
    Ref<ParticleSystem> laserFireParticles;
    Ref<LineRenderer> laserLineRenderer;
};

} // namespace vorpex
