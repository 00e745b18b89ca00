#pragma once

#include "framework/weekly/Forward.h"
#include "framework/weekly/views/header/DOVObjectiveHeaderAnimations.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVIObjectiveHeader;

/// The part of a header that shows the deal's objective. Works while it is inactive, too. One animation plays
/// at a time: a new one cancels the old.
class DOVObjectiveHeaderElements : public Component
{
public:
    /// Throws std::invalid_argument for a goal that names no display.
    void ConfigureObjectiveDisplay(const DOVObjectiveGoal& goal, bool isAchieved);
    void UpdateObjectiveProgressDisplay(const DOVObjectiveGoal& goal);
    void SetObjectiveDisplayAchievedState(bool isAchieved);
    void SetObjectiveDecorationImages(const std::shared_ptr<Sprite>& left,
                                      const std::shared_ptr<Sprite>& right);
    void SetObjectiveContainerVisibility(bool isVisible);
    void ResetObjectiveContainerState() { Animations().ResetObjectiveContainerState(); }

    // Animations. The dimmer may be null; a tap on it speeds them up.

    void PrepareForObjectiveIntroAnimation();
    void PlayObjectiveIntroAnimation(const Ref<KESBackgroundDimmer>& dimmer);
    /// Calls back once, however it ends.
    void PlayObjectiveCompleteAnimation(const Ref<KESBackgroundDimmer>& dimmer, Listener<> onComplete);
    void CleanUpObjectiveAnimationSequence(OnComplete callbacks = OnComplete::IsSkipped, bool isUndo = false);
    /// Jumps to the animation's end.
    void EndTweeners();
    bool IsTweenSequencePlaying() const { return tweenSequence && tweenSequence->IsPlaying(); }
    void HandleScreenSizeChanged();

    void Describe(FieldVisitor& fields) override;

private:
    DOVObjectiveHeaderAnimations& Animations();
    void SetObjectiveHeaderType(const DOVObjectiveGoal& goal);
    void OnDimmerClicked(KESBackgroundDimmer& dimmer);

    Ref<RectTransform> objectiveContainer;
    Ref<RectTransform> objectiveHeaderBarContainer;
    Ref<RectTransform> objectiveGleamContainer;
    Ref<RectTransform> objectiveCompleteContainer;
    Ref<ParticleSystem> achievedObjectiveParticles;
    Ref<Image> objectiveLeftDecoration;
    Ref<Image> objectiveRightDecoration;
    std::shared_ptr<DOVObjectiveHeaderAnimations> objectiveHeaderAnimations;

    Ref<DOVIObjectiveHeader> activeObjectiveHeader;
    std::shared_ptr<DOVObjectiveHeaderAnimations> ownAnimations;
    DOVObjectiveHeaderAnimations::Sequence tweenSequence; // the last one started
};

} // namespace vorpex
