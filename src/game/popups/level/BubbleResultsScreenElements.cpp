/*
 * Shows one layout of the results and animates it. The star clip, the coins' flight and a closing
 * pause share one sequence; its tweeners start together, so their order comes from delays computed
 * from the total so far. SetFilledStarAmount sets the final look and PrepareForResultsAnimation
 * the first frame, both by sampling the same clip that is played. The buttons have a clip of their
 * own, which LightUpButtons plays separately.
 */
#include "game/popups/level/BubbleResultsScreenElements.h"

#include "core/localization/GroupedNumber.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/MotionTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleResultsScreenElements);

void BubbleResultsScreenElements::Init()
{
    for (const Ref<Image>& star : filledStarImages)
        star->SetSprite(filledStarSprite);
    for (const Ref<Image>& star : containerStarImages)
        star->SetSprite(containerStarSprite);
}

void BubbleResultsScreenElements::SetHeaderText(const std::string& text)
{
    headerLabel->SetText(text);
}

void BubbleResultsScreenElements::SetSubHeaderText(const std::string& text)
{
    subHeaderLabel->SetText(text);
}

void BubbleResultsScreenElements::SetScore(int score)
{
    scoreLabel->SetText(GroupedNumber(score));
}

void BubbleResultsScreenElements::SetCoinsEarned(int coins)
{
    coinsEarned->SetText(GroupedNumber(coins));
}

void BubbleResultsScreenElements::SetFilledStarAmount(int count)
{
    // Puts the animated parts into the clip's last pose. Zero stars have no clip, so then just the
    // switches below take effect.
    if (const auto clip = ClipFor(count))
        clip->Sample(animationComponent->Object(), clip->Length());
    int number = 0;
    // Counts from one: for 2 stars out of 3 images, numbers 1 and 2 are switched on and 3 is
    // switched off.
    for (const Ref<Image>& star : filledStarImages)
        star->Object().SetActive(++number <= count);
    raysEffect->SetActive(count > 0);
    glowEffect->SetActive(count > 0);
    // Sparks are kept for a full set of stars.
    sparksEffect->SetActive(count == std::ssize(filledStarImages));
}

void BubbleResultsScreenElements::SetReplayButtonCallback(const Listener<>& callback)
{
    replayButton->onClick += callback;
}

void BubbleResultsScreenElements::SetNextButtonCallback(const Listener<>& callback)
{
    nextButton->onClick += callback;
}

// The animation.

std::shared_ptr<Clip> BubbleResultsScreenElements::ClipFor(int stars) const
{
    // With three clips, 3 stars give index 2, while 0 or 4 give null. Callers test for null and
    // skip the clip.
    const bool hasClip = stars >= 1 && stars <= std::ssize(starResultAnimationClips);
    return hasClip ? starResultAnimationClips[stars - 1] : nullptr;
}

void BubbleResultsScreenElements::PrepareForResultsAnimation(int stars)
{
    buttonsClip->Sample(*buttons, 0);
    SetFilledStarAmount(0);
    // Comes after the stars and effects are switched off, so that the clip's first frame has the
    // last word on whatever it controls.
    if (const auto clip = ClipFor(stars))
        clip->Sample(animationComponent->Object(), 0);
}

void BubbleResultsScreenElements::PlayResultsAnimation(int stars, int coins, const Listener<>& onComplete)
{
    PrepareForResultsAnimation(stars);
    resultsAnimation = std::make_shared<KESTweenSequencer>();
    if (const auto clip = ClipFor(stars))
        resultsAnimation->AddTweener(KESEngineAnimationTweener::GetPooledTween(animationComponent, clip));
    if (coins > 0) {
        const TweenerPtr flight =
            BubbleInventoryHeaderController::instance()->GetCollectCoinsTween(coins, *coinRewardSourceImage);
        // If the star clip takes 2 seconds, the coins set off at 2. Adding the flight first would
        // make the total include the flight itself.
        flight->delay = resultsAnimation->CalculateTotalDuration();
        resultsAnimation->AddTweener(flight);
    }
    // This tweener also counts from the start, hence the whole total plus the pause: after 3
    // seconds of stars and coins it ends at 3.3 and holds the sequence open until then. With no
    // clip and no coins the total is 0 and there is no pause.
    if (const float seconds = resultsAnimation->CalculateTotalDuration(); seconds > 0)
        resultsAnimation->AddTweener(KESGenericTweener::CreateDelay(seconds + RESULTS_ANIMATION_END_DELAY));
    resultsAnimation->onSequenceCompleted += [onComplete](bool, bool) { onComplete(); };
    resultsAnimation->StartSequence();
}

void BubbleResultsScreenElements::CancelResultsAnimation()
{
    // Cancelling makes the sequence report completion, so PlayResultsAnimation's callback runs. If
    // nothing is playing, no callback comes from here.
    if (IsResultsAnimationRunning())
        resultsAnimation->CancelSequence(OnComplete::IsCalled);
}

bool BubbleResultsScreenElements::IsResultsAnimationRunning() const
{
    return resultsAnimation && resultsAnimation->IsPlaying();
}

void BubbleResultsScreenElements::LightUpButtons()
{
    const float seconds = buttonsClip->Length();
    // Turns the tween's factor into a time in the clip: at 0.5 a clip of 0.4 seconds is sampled at
    // 0.2.
    const Listener<float> pose(
        *this, [this, seconds](float factor) { buttonsClip->Sample(*buttons, factor * seconds); });
    KESGenericTweener::Create(pose, {.duration = seconds})->Start();
}

void BubbleResultsScreenElements::Describe(FieldVisitor& fields)
{
    BubbleLevelPopupElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, headerLabel, subHeaderLabel, scoreLabel, coinsEarned,
                           coinRewardSourceImage, containerStarImages, filledStarImages, containerStarSprite,
                           filledStarSprite, replayButton, nextButton, buttons, buttonsClip,
                           animationComponent, starResultAnimationClips, raysEffect, glowEffect,
                           sparksEffect);
}

} // namespace vorpex
