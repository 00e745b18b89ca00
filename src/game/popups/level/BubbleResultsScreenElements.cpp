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

void BubbleResultsScreenElements::SetHeaderText(const std::string& argText)
{
    headerLabel->SetText(argText);
}

void BubbleResultsScreenElements::SetSubHeaderText(const std::string& argText)
{
    subHeaderLabel->SetText(argText);
}

void BubbleResultsScreenElements::SetScore(int argScore)
{
    scoreLabel->SetText(GroupedNumber(argScore));
}

void BubbleResultsScreenElements::SetCoinsEarned(int argCoins)
{
    coinsEarned->SetText(GroupedNumber(argCoins));
}

void BubbleResultsScreenElements::SetFilledStarAmount(int argCount)
{
    if (const auto clip = ClipFor(argCount))
        clip->Sample(animationComponent->Object(), clip->Length());
    int number = 0;
    for (const Ref<Image>& star : filledStarImages)
        star->Object().SetActive(++number <= argCount);
    raysEffect->SetActive(argCount > 0);
    glowEffect->SetActive(argCount > 0);
    sparksEffect->SetActive(argCount == std::ssize(filledStarImages));
}

void BubbleResultsScreenElements::SetReplayButtonCallback(const Listener<>& argCallback)
{
    replayButton->onClick += argCallback;
}

void BubbleResultsScreenElements::SetNextButtonCallback(const Listener<>& argCallback)
{
    nextButton->onClick += argCallback;
}

// The animation.

std::shared_ptr<Clip> BubbleResultsScreenElements::ClipFor(int argStars) const
{
    const bool hasClip = argStars >= 1 && argStars <= std::ssize(starResultAnimationClips);
    return hasClip ? starResultAnimationClips[argStars - 1] : nullptr;
}

void BubbleResultsScreenElements::PrepareForResultsAnimation(int argStars)
{
    buttonsClip->Sample(*buttons, 0);
    SetFilledStarAmount(0);
    if (const auto clip = ClipFor(argStars))
        clip->Sample(animationComponent->Object(), 0);
}

void BubbleResultsScreenElements::PlayResultsAnimation(int argStars, int argCoins,
                                                       const Listener<>& argOnComplete)
{
    PrepareForResultsAnimation(argStars);
    resultsAnimation = std::make_shared<KESTweenSequencer>();
    if (const auto clip = ClipFor(argStars))
        resultsAnimation->AddTweener(KESEngineAnimationTweener::GetPooledTween(animationComponent, clip));
    if (argCoins > 0) {
        const TweenerPtr coins = BubbleInventoryHeaderController::Instance()->GetCollectCoinsTween(
            argCoins, *coinRewardSourceImage);
        coins->delay = resultsAnimation->CalculateTotalDuration();
        resultsAnimation->AddTweener(coins);
    }
    if (const float seconds = resultsAnimation->CalculateTotalDuration(); seconds > 0)
        resultsAnimation->AddTweener(KESGenericTweener::CreateDelay(seconds + RESULTS_ANIMATION_END_DELAY));
    resultsAnimation->onSequenceCompleted += [argOnComplete](bool, bool) { argOnComplete(); };
    resultsAnimation->StartSequence();
}

void BubbleResultsScreenElements::CancelResultsAnimation()
{
    if (IsResultsAnimationRunning())
        resultsAnimation->CancelSequence(false, true);
}

bool BubbleResultsScreenElements::IsResultsAnimationRunning() const
{
    return resultsAnimation && resultsAnimation->IsPlaying();
}

void BubbleResultsScreenElements::LightUpButtons()
{
    const float seconds = buttonsClip->Length();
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
