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

void BubbleGoalsMenuElements::SetGoalChecked(int argSlot, bool argIsAchieved, bool argIsAnimated)
{
    DOVGoalsElements::SetGoalChecked(argSlot, argIsAchieved, argIsAnimated);
    if (!GetGoalViewAtIndex(argSlot))
        return;
    if (argIsAnimated)
        return FadeLetter(argSlot, argIsAchieved, GoalTweens::TURN_OVER_SECONDS, 0);
    Image& letter = *bonusLettersAchieved.at(argSlot);
    letter.color = Color::White();
    letter.Object().SetActive(argIsAchieved);
}

void BubbleGoalsMenuElements::AnimateGoalCompletion(int argSlot, Listener<> argOnComplete)
{
    if (GetGoalViewAtIndex(argSlot)) {
        PulseLetter(argSlot, GoalTweens::CHECK_FADE_SECONDS,
                    {*this, [this, argSlot] { BurstAtGoal(argSlot); }});
        FadeLetter(argSlot, true, GoalTweens::POP_HALF_SECONDS, GoalTweens::CHECK_FADE_SECONDS);
    }
    DOVGoalsElements::AnimateGoalCompletion(argSlot, std::move(argOnComplete));
}

void BubbleGoalsMenuElements::CancelAnimateGoalCompletion(int argSlot, bool argPerformCallback)
{
    activeTweens.Finish();
    DOVGoalsElements::CancelAnimateGoalCompletion(argSlot, argPerformCallback);
}

// The bonus.

void BubbleGoalsMenuElements::AnimateBonusAchieved(Listener<> argOnComplete)
{
    for (int slot = 0; slot < NumGoalViews(); ++slot)
        PulseLetter(slot, BONUS_GLOW_DELAY, {});
    const auto turnOver = [this, argOnComplete] {
        SetBonusAchieved(true, true, argOnComplete);
        BurstAtBonus();
    };
    CelebrateBonus(BONUS_GLOW_DELAY + GoalTweens::POP_HALF_SECONDS, {*this, turnOver});
}

void BubbleGoalsMenuElements::CancelAnimateBonusAchieved(bool argUseOnCompleteCallback)
{
    DOVGoalsElements::CancelAnimateBonusAchieved(argUseOnCompleteCallback);
    activeTweens.Finish();
}

void BubbleGoalsMenuElements::HandleViewDismissed()
{
    activeTweens.Finish();
    if (!largeConfettiBurstAudioRequest || !largeConfettiBurstAudioRequest->usedAudioSource)
        return;
    // By way of the request, which lets go of its source when the sound ends: another sound may have it then.
    const auto sound = largeConfettiBurstAudioRequest;
    const Listener<float> fade = [sound, volume = sound->usedAudioSource->Volume()](float factor) {
        if (sound->usedAudioSource)
            sound->usedAudioSource->SetVolume(volume * (1 - factor));
    };
    KESGenericTweener::Create(fade,
                              {.duration = BubbleAudioHooks::instance().goalsConfettiBurstFadeOutDuration})
        ->Start();
}

// Letters.

void BubbleGoalsMenuElements::PulseLetter(int argSlot, float argDelay, Listener<> argOnPeak)
{
    activeTweens.Pop(*bonusLetterContainers.at(argSlot), argDelay, std::move(argOnPeak));
    activeTweens.Pop(bonusLettersAwarded.at(argSlot)->GetTransform(), argDelay);
}

void BubbleGoalsMenuElements::FadeLetter(int argSlot, bool argIsLit, float argDuration, float argDelay)
{
    Image& letter = *bonusLettersAchieved.at(argSlot);
    if (letter.Object().IsSwitchedOn() == argIsLit)
        return;
    const auto fade = [&letter, argIsLit](float factor, bool isLast) {
        letter.color = {1, 1, 1, argIsLit ? factor : 1 - factor};
        letter.Object().SetActive(argIsLit || !isLast);
    };
    fade(0, false);
    activeTweens.Play({letter, fade}, {.duration = argDuration, .delay = argDelay});
}

// Confetti.

void BubbleGoalsMenuElements::BurstSmallConfetti(const Transform& argPlace, int argCount)
{
    smallConfettiParticles->GetTransform().SetPosition(argPlace.Position());
    smallConfettiParticles->Emit(argCount);
}

void BubbleGoalsMenuElements::BurstAtGoal(int argSlot)
{
    if (const RectTransform* checkmark = GetGoalViewAtIndex(argSlot)->GetCheckmarkRectTransform())
        BurstSmallConfetti(*checkmark, Random::Shared().Range(50, 80));
    BubbleAudioHooks::instance().goalsConfettiBurstSmall.Play();
}

void BubbleGoalsMenuElements::BurstAtBonus()
{
    BurstSmallConfetti(*bonusLetterContainers.at(1), Random::Shared().Range(80, 100));
    largeConfettiParticles->Play();
    largeConfettiBurstAudioRequest = BubbleAudioHooks::instance().goalsConfettiBurstLarge.Play();
}

void BubbleGoalsMenuElements::Describe(FieldVisitor& fields)
{
    DOVGoalsElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, smallConfettiParticles, largeConfettiParticles, bonusLetterContainers,
                           bonusLettersAchieved, bonusLettersAwarded, continueButton);
}

} // namespace vorpex
