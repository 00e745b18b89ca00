#pragma once

#include "framework/goals/views/DOVGoalsElements.h"

namespace vorpex
{

class KESAudioRequest;
class ParticleSystem;

/// The layout of the game's goals screen: each goal lights a letter of the bonus, with confetti.
class BubbleGoalsMenuElements : public DOVGoalsElements
{
public:
    void Init() override;
    void SetGoalChecked(int slot, bool isAchieved, Animate animate) override;
    void AnimateGoalCompletion(int slot, Listener<> onComplete) override;
    void CancelAnimateGoalCompletion(int slot, bool performCallback) override;
    void AnimateBonusAchieved(Listener<> onComplete) override;
    void CancelAnimateBonusAchieved(bool useOnCompleteCallback) override;
    /// Ends the animations and fades the confetti's sound, as the screen closes.
    void HandleViewDismissed();
    void Describe(FieldVisitor& fields) override;

private:
    void PulseLetter(int slot, float delay, Listener<> onPeak);
    void FadeLetter(int slot, bool isLit, float duration, float delay);
    void BurstSmallConfetti(const Transform& place, int count);
    void BurstAtGoal(int slot);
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
