/*
 * Announces a charged power-up above the shooter and sends a bubble from there to the power-up's
 * button. Make creates the object under the camera rig; GetPowerUpChargedTween then fills in text
 * and bubble and returns a tween for the caller to start. Text animation, flight and fade share
 * one sequence, with delays that chain them. The bubble changes its parent in mid-sequence, so the
 * sequence's cleanup destroys it.
 */
#include "game/hud/BubblePowerUpChargedAnimation.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "game/board/BulletBubbleView.h"
#include "game/data/BubbleDefinitions.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"
#include "platform/text/WorldText.h"

namespace vorpex
{

VORPEX_COMPONENT(BubblePowerUpChargedAnimation);

static std::string ChargedText(BulletBubbleType type)
{
    if (type == BulletBubbleType::Radius)
        return LocStringExtentions::Get(LocKey::RADIUS_POWERUP_CHARGED);
    if (type == BulletBubbleType::Laser)
        return LocStringExtentions::Get(LocKey::LASER_POWERUP_CHARGED);
    return "POWERUP CHARGED"; // the game's data lets no other kind charge, so it has no translation
}

BubblePowerUpChargedAnimation* BubblePowerUpChargedAnimation::Make()
{
    constexpr float HEIGHT_ABOVE_SHOOTER = 3.5f;
    const auto& prefab = BubbleUIAnimationParameters::instance().powerUpChargedAnimationPrefab;
    const Ref<BubbleGameplayScreen> screen = BubbleGameplayScreen::instance();
    // Callers must expect null when the prefab, the screen or the shooter's view is absent.
    if (!prefab || !screen || !screen->GetShootingWidgetView())
        return nullptr;
    Transform& rig = screen->CameraRig();
    auto* animation = prefab->Instantiate<BubblePowerUpChargedAnimation>(&rig.Object());
    if (!animation)
        return nullptr;
    // The object is a child of the rig, so the shooter's world position is converted to the rig's
    // space before it is used as a local position.
    const Vector3 shooter = rig.WorldToLocal(screen->GetShootingWidgetView()->GetCurrentOriginPos());
    animation->GetTransform().SetLocalPosition({shooter.x, shooter.y + HEIGHT_ABOVE_SHOOTER, 0});
    return animation;
}

TweenerPtr BubblePowerUpChargedAnimation::GetPowerUpChargedTween(BulletBubbleType type,
                                                                 Transform* powerUpContainer, float delay)
{
    const BubbleUIAnimationParameters& parameters = BubbleUIAnimationParameters::instance();
    // As a child of the container, the bubble follows the container's movement until the flight
    // takes it away.
    auto* bullet =
        BubbleGameLogic::instance->GetBubbleDefinitions().bulletPrefab->Instantiate<BulletBubbleView>(
            &bubbleContainer->Object());
    bullet->Initialize(BulletBubble::NewBulletOfBulletType(type));
    messageText->SetText(ChargedText(type));
    // Sets the first pose at once, so that it already holds during the delay before the sequence
    // runs.
    animator->SampleAt(0);

    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(KESGenericTweener::Create(
        Listener<float>(*this, [this](float factor) { animator->SampleAt(factor); }),
        {.duration = parameters.powerUpChargedScreenTextDuration}));
    // Without a button to fly to, the bubble stays in its container until the cleanup.
    if (powerUpContainer) {
        sequence->AddTweener(GetFlightTween(*bullet, *powerUpContainer));
        const float fadeDuration = parameters.powerUpChargedBulletFadeOutDuration;
        // The delay is chosen so that the fade ends together with the flight: 2 s of text, 0.5 s
        // of flight and 0.2 s of fade start it at 2.3 s and end it at 2.5 s.
        sequence->AddTweener(KESGenericTweener::Create(
            Listener<float>(*bullet, [bullet](float factor) { bullet->SetAlpha(1 - factor); }),
            {.duration = fadeDuration,
             .delay = parameters.powerUpChargedScreenTextDuration +
                      parameters.powerUpChargedBulletToMeterDuration - fadeDuration,
             .easing = parameters.powerUpChargedBulletFadeOutTweenEasing}));
    }
    // After the flight the bubble hangs under the button, so destroying this animation's object
    // would not remove it.
    sequence->onSequenceCleanup +=
        Listener<bool, bool>(*bullet, [bullet](bool, bool) { bullet->Object().Destroy(); });
    return std::make_shared<KESSequenceTweener>(sequence, delay);
}

TweenerPtr BubblePowerUpChargedAnimation::GetFlightTween(BulletBubbleView& bullet, Transform& button)
{
    const BubbleUIAnimationParameters& parameters = BubbleUIAnimationParameters::instance();
    struct Start {
        Vector3 position;
        Vector3 scale;
    };
    // The starting pose is known only when the flight begins. Both listeners share this object:
    // the one for the beginning fills it and the one for each step reads it.
    const auto start = std::make_shared<Start>();
    Transform& place = bullet.GetTransform();
    const TweenerPtr flight = KESGenericTweener::Create(
        Listener<float>(bullet,
                        [&place, start](float factor) {
                            // The target is the origin of the new parent at scale 1. From (4, 2,
                            // 0), a factor of 0.5 gives (2, 1, 0).
                            place.SetLocalPosition(Lerp(start->position, Vector3(), factor));
                            place.SetLocalScale(Lerp(start->scale, Vector3(1, 1, 1), factor));
                        }),
        {.duration = parameters.powerUpChargedBulletToMeterDuration,
         .delay = parameters.powerUpChargedScreenTextDuration,
         .easing = parameters.powerUpChargedBulletToMeterTweenEasing});
    flight->onTweenBegan +=
        Listener<>(bullet, [&bullet, start, container = Ref<SceneObject>(button.Object())] {
            // The parent changes before the pose is read, because the steps work in the new
            // parent's space; keeping the world pose avoids a visible jump. The reference is
            // checked since the button may have been destroyed during the text; the bubble then
            // flies to the origin of its present parent.
            if (container)
                bullet.Object().SetParent(container.Get(), SceneObject::Pose::KeepWorld);
            *start = {bullet.GetTransform().LocalPosition(), bullet.GetTransform().LocalScale()};
        });
    return flight;
}

void BubblePowerUpChargedAnimation::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, animator, bubbleContainer, messageText);
}

} // namespace vorpex
