/*
 * Plays the celebration of one earned star as a single tween that the caller starts.
 * GetStarEarnedTween places the star before the game, works out its path to the header slot and
 * joins three parts: appearance, move and pulse, whose delays put them one after the other. The
 * move and the pulse share one Flight, and the move fills in its landing scale for the pulse to
 * use. The sequence's start and cleanup frame it all: they hide and show the header's own star,
 * claim and release the foreground camera, and finally destroy this object.
 */
#include "game/hud/BubbleStarEarnedAnimation.h"

#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/time/KESTimers.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Clip.h"
#include "platform/ui/Image.h"

#include <algorithm>

namespace vorpex
{
namespace
{

VORPEX_COMPONENT(BubbleStarEarnedAnimation);

// An index beyond the list plays nothing, so designers may fill in fewer sounds than there are
// stars. The index itself must not be negative.
void PlayForStar(KESAudioHookArray& sounds, int starIndex)
{
    if (starIndex < static_cast<int>(sounds.hooks.size()))
        sounds.hooks[starIndex].Play();
}

void ShowHeaderStar(const Ref<Image>& star)
{
    if (!star)
        return;
    star->Object().SetActive(true);
    star->SetEnabled(true);
}

} // namespace

/// From the middle of the game to the slot in the header. Its tweens share it, and where they are dropped
/// before they have begun, it removes the star.
struct BubbleStarEarnedAnimation::Flight {
    Ref<SceneObject> star;
    // The callbacks of the move and the pulse hold the Flight, so this runs once both tweens have
    // been released.
    ~Flight()
    {
        if (star)
            star->Destroy();
    }
    Vector3 start;
    Vector3 end;
    float slotSide = 0; // world units
    // Stays 1 until the move begins and measures the star. The pulse reads it after that.
    Vector3 landingScale{1, 1, 1};
};

// Must run before FlightTo, which takes the local position as the start of the path. Sampling the
// clip at 0 gives the star its first pose already now, since the tween may still wait out its
// delay.
void BubbleStarEarnedAnimation::PlaceInFrontOfGame()
{
    Object().SetParent(&BubbleGameplayScreen::instance()->CameraRig().Object(), SceneObject::Pose::KeepLocal);
    GetTransform().SetLocalPosition({});
    GetTransform().SetLocalScale(1);
    Object().SetLayerRecursively(BubbleScreenController::FOREGROUND_LAYER_INDEX);
    animator->SampleAt(0);
}

/// The scale at which the star is as wide as its slot.
Vector3 BubbleStarEarnedAnimation::LandingScale(float side) const
{
    // The result is meant for the root, so the sprite's own scale is divided out. A sprite 2 units
    // wide at scale 0.5 covers 1 unit; for a slot side of 0.4 the root gets 0.4. Neither size nor
    // scale may be zero.
    const Vector2 size = starSpriteRenderer->LocalRect().Size();
    const Vector3 own = starSpriteRenderer->GetTransform().LocalScale();
    return {side / (size.x * own.x), side / (size.y * own.y), 1};
}

TweenerPtr BubbleStarEarnedAnimation::GetStarEarnedTween(int starIndex, float delay, Listener<> onComplete)
{
    const Ref<Image> headerStar =
        BubbleUIManager::gameInstance()->GameScreenHeader()->GetStarImageForIndex(starIndex);
    PlaceInFrontOfGame();
    const std::shared_ptr<Flight> flight = FlightTo(starIndex);

    const TweenerPtr appear = CreateAppearance();
    const TweenerPtr move = CreateMove(flight);
    // The header's star is switched on under the flying one at landing, so it is already in place
    // while the pulse plays and when this object goes.
    move->onTweenCompleted += {*this, [this, headerStar, starIndex] {
                                   ShowHeaderStar(headerStar);
                                   PlayForStar(BubbleAudioHooks::instance().starEarnedLandSounds, starIndex);
                                   LeaveLandingParticles();
                               }};
    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweeners(std::vector<TweenerPtr>{appear, move, CreatePulse(flight)});
    // The slot must look empty until the star lands. This waits for the start of the sequence, so
    // the header is left alone during the delay.
    sequence->onSequenceStarted +=
        {*this, [headerStar, starIndex] {
             if (headerStar)
                 headerStar->SetEnabled(false);
             BubbleGameplayScreen::instance()->AddForegroundCameraUser();
             PlayForStar(BubbleAudioHooks::instance().starEarnedAppearSounds, starIndex);
         }};
    // Runs for a cancelled sequence too, so the header's star comes back even if the flight never
    // landed, and onComplete is called in both cases. Destroying the object comes last because the
    // steps before it still use its fields.
    sequence->onSequenceCleanup +=
        Listener<bool, bool>(*this, [this, headerStar, onComplete](bool isCancelled, bool) {
            ShowHeaderStar(headerStar);
            LeaveForeground(isCancelled);
            onComplete();
            Object().Destroy();
        });
    return std::make_shared<KESSequenceTweener>(sequence, delay);
}

std::shared_ptr<BubbleStarEarnedAnimation::Flight> BubbleStarEarnedAnimation::FlightTo(int starIndex)
{
    const BubbleGameplayScreen& screen = *BubbleGameplayScreen::instance();
    const BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    // The slot belongs to the interface's camera, so its rectangle is first brought into the view
    // of the game's camera, and its centre then into the rig's local space, where the star moves.
    const Rect slot = RectTransformExtensions::GetWorldSpaceRectRelativeToCamera(
        *ui.GameScreenHeader()->GetStarContainerTransformForIndex(starIndex), *ui.GetUiCamera(),
        screen.ScreenCamera());
    const auto flight = std::make_shared<Flight>();
    flight->star = Object();
    flight->start = GetTransform().LocalPosition();
    flight->end = screen.CameraRig().WorldToLocal(Vector3(slot.Center()));
    // The shorter side keeps the star inside a slot that isn't square: 0.8 by 0.6 gives 0.6.
    flight->slotSide = std::min(slot.width, slot.height);
    return flight;
}

TweenerPtr BubbleStarEarnedAnimation::CreateAppearance()
{
    const auto appear = KESGenericTweener::Create(
        Listener<float>(*this, [this](float factor) { animator->SampleAt(factor); }),
        {.duration = starAppearDuration});
    appear->onTweenBegan += {*this, [this] { appearParticles->Play(); }};
    return appear;
}

TweenerPtr BubbleStarEarnedAnimation::CreateMove(const std::shared_ptr<Flight>& flight)
{
    // Easings that overshoot are cut to the range from 0 to 1, so the star never passes its slot.
    // With one revolution and QuadIn, half the time gives 0.25 and thus 90 degrees; whole
    // revolutions end upright.
    const auto moveTo = [this, flight](float factor) {
        const auto eased = [factor](TweenEasing easing) {
            return Clamp01(TweenEasings::EaseValue(easing, factor));
        };
        GetTransform().SetLocalPosition(Lerp(flight->start, flight->end, eased(moveTweenEaseType)));
        GetTransform().SetLocalScale(Lerp(Vector3(1, 1, 1), flight->landingScale, eased(scaleTweenEaseType)));
        GetTransform().SetLocalRotation(360 * static_cast<float>(numRevolutions) *
                                        eased(rotationTweenEaseType));
    };
    const auto move = KESGenericTweener::Create(Listener<float>(*this, moveTo),
                                                {.duration = starMoveDuration, .delay = starAppearDuration});
    // Measured only now, because the appearance clip has run by then and the sprite's scale is
    // read as it left it.
    move->onTweenBegan += {*this, [this, flight] {
                               flight->landingScale = LandingScale(flight->slotSide);
                               BubbleAudioHooks::instance().starEarnedMoveSound.Play();
                           }};
    return move;
}

TweenerPtr BubbleStarEarnedAnimation::CreatePulse(const std::shared_ptr<Flight>& flight)
{
    // Half of pulseDuration goes out and half comes back: with the defaults, a landing scale of
    // 0.4 grows to 0.6 in 0.1 seconds and returns.
    const auto scaleTo = [this, flight](float factor) {
        GetTransform().SetLocalScale(
            Lerp(flight->landingScale, flight->landingScale * pulseScaleFactor, factor));
    };
    return KESGenericTweener::Create(Listener<float>(*this, scaleTo),
                                     {.duration = pulseDuration / 2,
                                      .delay = starAppearDuration + starMoveDuration,
                                      .style = PlayStyle::PingPongOnce});
}

/// After a landing its particles are still to be seen.
void BubbleStarEarnedAnimation::LeaveForeground(bool isCancelled) const
{
    // Balances the AddForegroundCameraUser of the sequence's start, once on either path. The timer
    // is bound to the screen and not to this object, which is destroyed right after this call.
    BubbleGameplayScreen& screen = *BubbleGameplayScreen::instance();
    if (isCancelled)
        return screen.RemoveForegroundCameraUser();
    std::make_shared<KESCountdownTimer>(landParticleDuration,
                                        Bind<&BubbleGameplayScreen::RemoveForegroundCameraUser>(screen))
        ->Start();
}

void BubbleStarEarnedAnimation::LeaveLandingParticles()
{
    // Detached from the star, or they would vanish with it when the sequence is cleaned up. They
    // live as long as LeaveForeground keeps the foreground camera.
    landParticles->Play();
    landParticles->Object().SetParent(nullptr);
    landParticles->Object().DestroyAfter(landParticleDuration);
}

void BubbleStarEarnedAnimation::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, animator, starSpriteRenderer, appearParticles, landParticles);
    VORPEX_FIELDS(fields, starAppearDuration, starMoveDuration, landParticleDuration, pulseDuration,
                  numRevolutions, pulseScaleFactor, moveTweenEaseType, scaleTweenEaseType,
                  rotationTweenEaseType);
}

} // namespace vorpex
