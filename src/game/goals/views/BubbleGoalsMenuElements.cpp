/*
 * Lights the letters of the bonus as goals are met and celebrates with confetti and sound. A met
 * goal pulses its letter, bursts confetti at the pulse's peak and fades the lit letter in, while
 * the base class gets the completion callback. The bonus pulses the letters together, then turns
 * over and fires both kinds of confetti. A slot number indexes the goal views and the letter lists
 * alike. The letters' tweens share activeTweens, which cancelling or closing finishes.
 */
#include "game/goals/views/BubbleGoalsMenuElements.h"

#include "core/tween/ValueTweeners.h"
#include "game/audio/BubbleAudioHooks.h"
#include "platform/base/Random.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleGoalsMenuElements);

void BubbleGoalsMenuElements::Init()
{
    DOVGoalsElements::Init();
    continueButton->onClick.Set({*this, [this] { HandleDoneButtonClicked(); }});
}

// A goal.

void BubbleGoalsMenuElements::SetGoalChecked(int slot, bool isAchieved, Animate animate)
{
    DOVGoalsElements::SetGoalChecked(slot, isAchieved, animate);
    if (!GetGoalViewAtIndex(slot))
        return;
    if (animate == Animate::Yes)
        return FadeLetter(slot, isAchieved, GoalTweens::TURN_OVER_SECONDS, 0);
    Image& letter = *bonusLettersAchieved.at(slot);
    // A letter that was faded out is left at alpha 0, so it needs its full colour back before it
    // is shown without a fade.
    letter.color = Color::White();
    letter.Object().SetActive(isAchieved);
}

void BubbleGoalsMenuElements::AnimateGoalCompletion(int slot, Listener<> onComplete)
{
    if (GetGoalViewAtIndex(slot)) {
        PulseLetter(slot, GoalTweens::CHECK_FADE_SECONDS, {*this, [this, slot] { BurstAtGoal(slot); }});
        // Waits as long as the pulse does, so both start together. The letter's tweens never call
        // onComplete; that goes to the base alone.
        FadeLetter(slot, true, GoalTweens::POP_HALF_SECONDS, GoalTweens::CHECK_FADE_SECONDS);
    }
    DOVGoalsElements::AnimateGoalCompletion(slot, std::move(onComplete));
}

void BubbleGoalsMenuElements::CancelAnimateGoalCompletion(int slot, bool performCallback)
{
    // The tweens aren't kept by slot, so cancelling one goal finishes the other letters' tweens
    // too.
    activeTweens.Finish();
    DOVGoalsElements::CancelAnimateGoalCompletion(slot, performCallback);
}

// The bonus.

void BubbleGoalsMenuElements::AnimateBonusAchieved(Listener<> onComplete)
{
    for (int slot = 0; slot < NumGoalViews(); ++slot)
        PulseLetter(slot, BONUS_GLOW_DELAY_SECONDS, {});
    // Holds its own copy of onComplete and hands it to SetBonusAchieved, so the caller hears
    // nothing before the bonus starts to turn over.
    const auto turnOver = [this, onComplete] {
        SetBonusAchieved(true, Animate::Yes, onComplete);
        BurstAtBonus();
    };
    CelebrateBonus(BONUS_GLOW_DELAY_SECONDS + GoalTweens::POP_HALF_SECONDS, {*this, turnOver});
}

void BubbleGoalsMenuElements::CancelAnimateBonusAchieved(bool useOnCompleteCallback)
{
    DOVGoalsElements::CancelAnimateBonusAchieved(useOnCompleteCallback);
    activeTweens.Finish();
}

void BubbleGoalsMenuElements::HandleViewDismissed()
{
    activeTweens.Finish();
    if (!largeConfettiBurstAudioRequest || !largeConfettiBurstAudioRequest->usedAudioSource)
        return;
    // By way of the request, which lets go of its source when the sound ends: another sound may have it then.
    const auto sound = largeConfettiBurstAudioRequest;
    // The starting volume is read once and scaled down from there: from 0.8, a factor of 0.25
    // gives 0.6. The listener holds the request itself and nothing of this component.
    const Listener<float> fade = [sound, volume = sound->usedAudioSource->Volume()](float factor) {
        if (sound->usedAudioSource)
            sound->usedAudioSource->SetVolume(volume * (1 - factor));
    };
    KESGenericTweener::Create(fade,
                              {.duration = BubbleAudioHooks::instance().goalsConfettiBurstFadeOutDuration})
        ->Start();
}

// Letters.

void BubbleGoalsMenuElements::PulseLetter(int slot, float delay, Listener<> onPeak)
{
    activeTweens.Pop(*bonusLetterContainers.at(slot), delay, std::move(onPeak));
    // The awarded letter lies over the container, not in it, so it needs a pulse of its own. Only
    // the first pulse carries onPeak, which keeps the callback from running twice.
    activeTweens.Pop(bonusLettersAwarded.at(slot)->GetTransform(), delay);
}

void BubbleGoalsMenuElements::FadeLetter(int slot, bool isLit, float duration, float delay)
{
    Image& letter = *bonusLettersAchieved.at(slot);
    // A letter counts as lit from the start of its fade, so asking again midway doesn't restart it
    // from transparent.
    if (letter.Object().IsSwitchedOn() == isLit)
        return;
    const auto fade = [&letter, isLit](float factor, bool isLast) {
        letter.color = {1, 1, 1, isLit ? factor : 1 - factor};
        // A letter going out must stay active until the last step, or its fade would not be seen.
        letter.Object().SetActive(isLit || !isLast);
    };
    // Applies the first step now, so the letter already has its starting look during the delay.
    fade(0, false);
    activeTweens.Play({letter, fade}, {.duration = duration, .delay = delay});
}

// Confetti.

void BubbleGoalsMenuElements::BurstSmallConfetti(const Transform& place, int count)
{
    smallConfettiParticles->GetTransform().SetPosition(place.Position());
    smallConfettiParticles->Emit(count);
}

void BubbleGoalsMenuElements::BurstAtGoal(int slot)
{
    // The slot must have a goal view, which AnimateGoalCompletion checks before it asks for the
    // burst. Without a checkmark the confetti is left out, but the sound still plays.
    if (const RectTransform* checkmark = GetGoalViewAtIndex(slot)->GetCheckmarkRectTransform())
        BurstSmallConfetti(*checkmark, Random::Shared().Range(50, 80));
    BubbleAudioHooks::instance().goalsConfettiBurstSmall.Play();
}

void BubbleGoalsMenuElements::BurstAtBonus()
{
    BurstSmallConfetti(*bonusLetterContainers.at(1), Random::Shared().Range(80, 100));
    largeConfettiParticles->Play();
    // Kept so that HandleViewDismissed can fade this sound if the screen closes while it plays.
    largeConfettiBurstAudioRequest = BubbleAudioHooks::instance().goalsConfettiBurstLarge.Play();
}

void BubbleGoalsMenuElements::Describe(FieldVisitor& fields)
{
    DOVGoalsElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, smallConfettiParticles, largeConfettiParticles, bonusLetterContainers,
                           bonusLettersAchieved, bonusLettersAwarded, continueButton);
}

} // namespace vorpex
