/*
 * Builds the tweens of one laser shot. A charge tween and a fire tween share one sequence; the
 * fire tween waits out the charge time, then tells the caller that the shot has landed and lets
 * the beam grow. The object is switched off, not destroyed, when the sequence completes.
 */
#include "game/board/playback/BubbleLaserShotEffect.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "game/board/BoardSurroundings.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleLaserShotEffect);

template <class Part> static void Show(const Ref<Part>& part)
{
    if (part)
        part->Object().SetActive(true);
}

BubbleLaserShotEffect::Shot
BubbleLaserShotEffect::GetLaserShotEffectTweener(const LaserShotEffectAnimationParameters& parameters,
                                                 Listener<> onLandCallback)
{
    constexpr float BEAM_WIDTH = 0.6f;
    const TweenerPtr charge =
        KESGenericTweener::Create(Listener<float>(), {.duration = parameters.chargeTime});
    charge->onTweenBegan += Listener<>(*this, [this] { Show(laserChargeParticles); });

    if (laserLineRenderer) {
        laserLineRenderer->widthScale = BEAM_WIDTH;
        // Both points start at the same place, so the beam has no length until the fire tween
        // moves the second one.
        laserLineRenderer->positions = {{}, {}};
    }
    // Measured once, so later camera movement does not change the beam's reach.
    const float length = CalculateMaximumLaserLength();
    const TweenerPtr fire = KESGenericTweener::Create(
        Listener<float>(*this,
                        [this, length](float factor) {
                            if (laserLineRenderer)
                                laserLineRenderer->positions.back() = {0, Clamp01(factor) * length};
                        }),
        {.duration = parameters.fireTime, .delay = parameters.chargeTime, .easing = TweenEasing::ExpoOut});
    fire->onTweenBegan += Listener<>(*this, [this, onLand = std::move(onLandCallback)] {
        Show(laserFireParticles);
        Show(laserLineRenderer);
        onLand();
    });

    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(charge);
    sequence->AddTweener(fire);
    sequence->onSequenceCompleted +=
        Listener<bool, bool>(*this, [this](bool, bool) { Object().SetActive(false); });
    // The shot lands when the beam starts, not when it is fully grown: 0.5 s of charge and 0.2 s
    // of fire give 0.5 and 0.7.
    return {std::make_shared<KESSequenceTweener>(sequence), parameters.chargeTime,
            parameters.chargeTime + parameters.fireTime};
}

float BubbleLaserShotEffect::CalculateMaximumLaserLength()
{
    // The upper right corner, which is the farthest while the shooter is neither right of nor
    // above the camera's middle.
    const Vector2 corner =
        BoardSurroundings::CameraRig().Position().XY() + BoardSurroundings::CameraRect().Size() / 2;
    return Distance(BoardSurroundings::ShooterPosition().XY(), corner);
}

void BubbleLaserShotEffect::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, laserChargeParticles, laserFireParticles, laserLineRenderer);
}

} // namespace vorpex
