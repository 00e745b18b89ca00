// Experience flies into the bar, and is counted up.
#include "framework/progression/views/bar/DOVProgressionElements.h"

#include "core/app/KESAppManager.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/progression/views/bar/DOVProgressionParticles.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Graphic.h"

#include <algorithm>

namespace vorpex
{

// Takes an award through its states. The particles set out in Start, and their callback switches
// to Award, where the count-up supplies level and experience for the labels. Ending fades the
// stripes out, and AnimationCompleted resets everything to Done, which a cancellation does from
// any state. The count starts from the data source's current values and is given the particles'
// spawn duration as its length. AnimationUpdate must be called on each frame, or the award never
// ends.
void DOVProgressionElements::StartProgressAnimation(const Transform& origin, std::uint32_t xp)
{
    experienceParticles->StartUp(origin, xp, Bind<&DOVProgressionElements::StartAwardAnimation>(*this));
    currentAnimationState = AnimState::Start;
    const ExpCountUp::Award award{.startingLevel = dataSource->GetCurrentLevel(),
                                  .startingXp = dataSource->GetXpSinceLevel(),
                                  .xp = xp,
                                  .seconds = experienceParticles->particleSpawnDuration()};
    countUp.emplace(award, [this](std::uint32_t level) { return dataSource->GetXpForLevel(level); });
    // Uses isAnimating as the condition for blocking the limiter. AnimationCompleted takes the
    // blocker away again, for cancelled awards too.
    if (const auto app = KESAppManager::instance)
        app->frameRateLimiter().AddFrameRateLimiterBlocker<&DOVProgressionElements::isAnimating>(*this);
}

void DOVProgressionElements::StartAwardAnimation()
{
    xpCoinAnimation->Play();
    currentAnimationState = AnimState::Award;
}

void DOVProgressionElements::AnimationUpdate(const KESTimeVals& timeVals)
{
    if (!isAnimating())
        return;
    // Comes before the state is read, so if the particles' callback arrives during this call,
    // counting begins in the same frame.
    experienceParticles->ParticleUpdate(timeVals);
    if (currentAnimationState == AnimState::Award) {
        UpdateProgressBarStripeFade(timeVals.deltaGameTime);
        AnimateAward(timeVals.deltaGameTime);
    } else if (currentAnimationState == AnimState::Ending) {
        UpdateProgressBarStripeFade(-timeVals.deltaGameTime);
        // The exact comparison works because the clamp in UpdateProgressBarStripeFade stops at
        // precisely 0.
        if (stripeAlphaTime == 0)
            AnimationCompleted(false);
    }
}

void DOVProgressionElements::UpdateProgressBarStripeFade(float seconds)
{
    // Positive seconds fade the stripes in, negative ones out. With a duration of 0.25, a first
    // frame of 0.05 gives a progress of 0.2. A duration of 0 keeps the time at 0, and the test
    // below then avoids the division.
    stripeAlphaTime = std::clamp(stripeAlphaTime + seconds, 0.0f, progressBarFadeDurationSeconds);
    const float progress = stripeAlphaTime > 0 ? stripeAlphaTime / progressBarFadeDurationSeconds : 0;
    editableProgressMaterial->Set("_StripeAlpha", progressBarFadeAnimation.Evaluate(progress));
}

void DOVProgressionElements::AnimateAward(float seconds)
{
    DOVAudioHooks& sounds = DOVAudioManager::Sounds();
    if (countUp->Advance(seconds)) {
        levelUpAnim->Object().SetActive(true);
        levelUpAnim->Play();
        sounds.progressionBarLevelUp.Play();
        ShowLevel(countUp->Level());
    }
    ShowXp(countUp->Xp(), countUp->XpToNextLevel());
    if (!countUp->IsOver())
        return;
    // This part runs on each frame while a level-up clip outlasts the count. StopCoin below ends
    // the coin's clip, so the closing sound isn't repeated.
    if (xpCoinAnimation->IsPlaying() && !sounds.shouldProgressionBarXpAddedLoop)
        sounds.progressionBarXpAddDone.Play();
    StopCoin();
    // The state stays at Award until the level-up clip is over, since AnimationCompleted would cut
    // it off.
    if (!levelUpAnim->IsPlaying())
        currentAnimationState = AnimState::Ending;
}

void DOVProgressionElements::StopCoin()
{
    xpCoinAnimation->Stop();
    // The clip may be stopped halfway through a change of size.
    xpProgressCoinIcon->GetTransform().SetLocalScale(1);
}

void DOVProgressionElements::AnimationCompleted(bool isCancelled)
{
    currentAnimationState = AnimState::Done;
    StopCoin();
    levelUpAnim->Stop();
    levelUpAnim->Object().SetActive(false);
    experienceParticles->Shutdown(isCancelled);
    // A cancelled award hasn't gone through Ending, so its stripes are cleared here at once.
    stripeAlphaTime = 0;
    editableProgressMaterial->Set("_StripeAlpha", 0.0f);
    if (const auto app = KESAppManager::instance)
        app->frameRateLimiter().RemoveFrameRateLimiterBlocker<&DOVProgressionElements::isAnimating>(*this);
}

} // namespace vorpex
