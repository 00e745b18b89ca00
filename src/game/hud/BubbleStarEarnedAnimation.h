#pragma once

#include "core/tween/TweenEasing.h"
#include "game/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// A new star: it appears in the middle of the game, spins into the header's meter and lands in its slot.
/// Made for one celebration, at whose end it destroys itself.
class BubbleStarEarnedAnimation : public Component
{
public:
    TweenerPtr GetStarEarnedTween(int starIndex, float delay, Listener<> onComplete = {});
    void Describe(FieldVisitor& fields) override;

private:
    struct Flight;
    void PlaceInFrontOfGame();
    Vector3 LandingScale(float side) const;
    std::shared_ptr<Flight> FlightTo(int starIndex);
    TweenerPtr CreateAppearance();
    TweenerPtr CreateMove(const std::shared_ptr<Flight>& flight);
    TweenerPtr CreatePulse(const std::shared_ptr<Flight>& flight);
    void LeaveForeground(bool isCancelled) const;
    void LeaveLandingParticles();

    Ref<ClipPlayer> animator; // plays the appearance
    Ref<SpriteRenderer> starSpriteRenderer;
    Ref<ParticleSystem> appearParticles;
    Ref<ParticleSystem> landParticles;
    // Seconds.
    float starAppearDuration = 1.83f;
    float starMoveDuration = 1.83f;
    float landParticleDuration = 1;
    float pulseDuration = 0.2f;
    int numRevolutions = 1;
    float pulseScaleFactor = 1.5f;
    TweenEasing moveTweenEaseType = TweenEasing::Linear;
    TweenEasing scaleTweenEaseType = TweenEasing::Linear;
    TweenEasing rotationTweenEaseType = TweenEasing::QuadIn;
};

} // namespace vorpex
