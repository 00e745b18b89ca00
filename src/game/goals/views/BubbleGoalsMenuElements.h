// The layout of the game's goals screen: each goal lights a letter of the bonus, with confetti.
#pragma once

#include "framework/goals/views/DOVGoalsElements.h"

namespace vorpex
{
class KESAudioRequest;
class ParticleSystem;

class BubbleGoalsMenuElements : public DOVGoalsElements
{
public:
    void Init() override;
    void SetGoalChecked(int argSlot, bool argIsAchieved, bool argIsAnimated) override;
    void AnimateGoalCompletion(int argSlot, Listener<> argOnComplete) override;
    void CancelAnimateGoalCompletion(int argSlot, bool argPerformCallback) override;
    void AnimateBonusAchieved(Listener<> argOnComplete) override;
    void CancelAnimateBonusAchieved(bool argUseOnCompleteCallback) override;
    /// Ends the animations and fades the confetti's sound, as the screen closes.
    void HandleViewDismissed();
    void Describe(FieldVisitor& fields) override;

private:
    void PulseLetter(int argSlot, float argDelay, Listener<> argOnPeak);
    void FadeLetter(int argSlot, bool argIsLit, float argDuration, float argDelay);
    void BurstSmallConfetti(const Transform& argPlace, int argCount);
    void BurstAtGoal(int argSlot);
    void BurstAtBonus();

    Ref<ParticleSystem> smallConfettiParticles;
    Ref<ParticleSystem> largeConfettiParticles;
    // One for each goal slot.
    std::vector<Ref<RectTransform>> bonusLetterContainers;
    std::vector<Ref<Image>> bonusLettersAchieved; // lit, in its container
    std::vector<Ref<Image>> bonusLettersAwarded;  // over its container, once the bonus is won
    Ref<Button> continueButton;                   // never locked, so that an award can be left

    GoalTweens activeTweens;
    std::shared_ptr<KESAudioRequest> largeConfettiBurstAudioRequest;
};

} // namespace vorpex
