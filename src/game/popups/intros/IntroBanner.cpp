/*
 * Builds the tween that plays an intro banner and starts the level's music. The clip and a timer
 * of popupAnimationShowDuration seconds run side by side in one sequence, so the music can start
 * before or after the clip's end. The container is switched on when the clip begins, not when the
 * tween is made, and is switched off again through Hide.
 */
#include "game/popups/intros/IntroBanner.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/MotionTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "game/audio/BubbleMusicManager.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

TweenerPtr IntroBanner::GetTween(float delay, const Listener<>& onBegin) const
{
    const TweenerPtr animation = KESEngineAnimationTweener::Create(popupAnimation, nullptr);
    // The listeners hold a copy of the banner, so the tween doesn't depend on this struct staying
    // where it is.
    animation->onTweenBegan += Listener<>(*popupContainer, [banner = *this, onBegin] {
        banner.popupContainer->Object().SetActive(true);
        onBegin();
    });
    const Listener<> hide(*popupContainer, [banner = *this] { banner.Hide(); });
    animation->onTweenCompleted += hide;

    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(animation);
    sequence->AddTweener(KESGenericTweener::CreateDelay(
        popupAnimationShowDuration,
        Bind<&BubbleMusicManager::PlayGameplayBackgroundMusic>(*BubbleMusicManager::gameInstance())));
    // Covers a sequence that is cut short before the clip completes. After a normal run it hides
    // the banner a second time, which changes nothing.
    sequence->onSequenceCleanup += [hide](bool, bool) { hide(); };
    return std::make_shared<KESSequenceTweener>(sequence, delay);
}

void IntroBanner::Hide() const
{
    popupContainer->Object().SetActive(false);
}

void IntroBanner::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, popupContainer, popupAnimation);
    VORPEX_FIELDS(fields, popupAnimationShowDuration);
}

} // namespace vorpex
