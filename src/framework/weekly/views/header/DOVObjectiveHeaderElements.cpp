#include "framework/weekly/views/header/DOVObjectiveHeaderElements.h"

#include "core/containers/KESLogger.h"
#include "core/ui/KESBackgroundDimmer.h"
#include "framework/weekly/data/DOVObjectiveGoal.h"
#include "framework/weekly/views/header/DOVObjectiveHeaderDisplayBase.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/ui/Image.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVObjectiveHeaderElements);

// The objective.

void DOVObjectiveHeaderElements::ConfigureObjectiveDisplay(const DOVObjectiveGoal& argGoal,
                                                           bool argIsAchieved)
{
    SetObjectiveHeaderType(argGoal);
    if (activeObjectiveHeader)
        activeObjectiveHeader->ConfigureObjectiveDisplay(argGoal);
    SetObjectiveDisplayAchievedState(argIsAchieved);
}

void DOVObjectiveHeaderElements::SetObjectiveHeaderType(const DOVObjectiveGoal& argGoal)
{
    const DOVObjectiveHeaderDisplayBaseSO* wanted = argGoal.objectiveHeaderDisplaySO.get();
    if (!wanted) {
        KESLogger::LogErrorFormat("Objective goal: {0} requires an ObjectiveHeaderDisplayBaseSo",
                                  argGoal.name());
        throw std::invalid_argument(
            "Add a type of ObjectiveHeaderDisplayBaseSo to display this Objective goal: " + argGoal.name());
    }
    activeObjectiveHeader = nullptr;
    for (auto* display :
         Object().GetComponentsInChildren<DOVIObjectiveHeader>(SceneObject::Inactive::Include)) {
        if (!activeObjectiveHeader && display->GetHeaderDisplaySO() == wanted)
            activeObjectiveHeader = display;
        display->SetActive(activeObjectiveHeader == display);
    }
    if (!activeObjectiveHeader)
        KESLogger::LogErrorFormat("Objective header: {0} not found for {1}", wanted->AssetName(),
                                  argGoal.name());
}

void DOVObjectiveHeaderElements::UpdateObjectiveProgressDisplay(const DOVObjectiveGoal& argGoal)
{
    if (activeObjectiveHeader)
        activeObjectiveHeader->UpdateObjectiveProgressDisplay(argGoal);
}

void DOVObjectiveHeaderElements::SetObjectiveDisplayAchievedState(bool argIsAchieved)
{
    if (activeObjectiveHeader)
        activeObjectiveHeader->SetObjectiveDisplayAchievedState(argIsAchieved);
}

void DOVObjectiveHeaderElements::SetObjectiveDecorationImages(const std::shared_ptr<Sprite>& argLeft,
                                                              const std::shared_ptr<Sprite>& argRight)
{
    const auto show = [](Image& image, const std::shared_ptr<Sprite>& sprite) {
        image.SetSprite(sprite);
        image.Object().SetActive(sprite != nullptr);
    };
    show(*objectiveLeftDecoration, argLeft);
    show(*objectiveRightDecoration, argRight);
}

void DOVObjectiveHeaderElements::SetObjectiveContainerVisibility(bool argIsVisible)
{
    objectiveContainer->Object().SetActive(argIsVisible);
}

// Animations.

DOVObjectiveHeaderAnimations& DOVObjectiveHeaderElements::Animations()
{
    if (!ownAnimations) {
        ownAnimations =
            std::static_pointer_cast<DOVObjectiveHeaderAnimations>(objectiveHeaderAnimations->Copy());
        ownAnimations->SetElements({objectiveContainer, objectiveHeaderBarContainer, objectiveGleamContainer,
                                    objectiveCompleteContainer, achievedObjectiveParticles});
    }
    return *ownAnimations;
}

void DOVObjectiveHeaderElements::PrepareForObjectiveIntroAnimation()
{
    CleanUpObjectiveAnimationSequence(false, false);
    Animations().PrepareForObjectiveIntroAnimation();
}

void DOVObjectiveHeaderElements::PlayObjectiveIntroAnimation(const Ref<KESBackgroundDimmer>& argDimmer)
{
    PrepareForObjectiveIntroAnimation(); // first, because the animation that it cancels clears the dimmer
    if (argDimmer) {
        argDimmer->Dim();
        argDimmer->onClicked = Bind<&DOVObjectiveHeaderElements::OnDimmerClicked>(*this);
    }
    tweenSequence = Animations().GetIntroTweenSequenceController(argDimmer);
    tweenSequence->StartSequence();
}

void DOVObjectiveHeaderElements::PlayObjectiveCompleteAnimation(const Ref<KESBackgroundDimmer>& argDimmer,
                                                                Listener<> argOnComplete)
{
    CleanUpObjectiveAnimationSequence(false, false);
    ResetObjectiveContainerState();
    if (argDimmer)
        argDimmer->onClicked = Bind<&DOVObjectiveHeaderElements::OnDimmerClicked>(*this);
    tweenSequence = Animations().GetObjectiveCompleteTweenSequenceController(argDimmer);
    tweenSequence->onSequenceCompleted = [done = std::move(argOnComplete)](bool, bool) { done(); };
    tweenSequence->StartSequence();
}

void DOVObjectiveHeaderElements::OnDimmerClicked(KESBackgroundDimmer& argDimmer)
{
    argDimmer.onClicked = {};
    if (tweenSequence)
        tweenSequence->SetSpeedMultiplier(objectiveHeaderAnimations->fastForwardTimeScale);
}

void DOVObjectiveHeaderElements::CleanUpObjectiveAnimationSequence(bool argIsUndoCancel,
                                                                   bool argCallOnComplete)
{
    if (const auto sequence = tweenSequence) // a copy, since its callback may start the next
        sequence->CancelSequence(argIsUndoCancel, argCallOnComplete);
}

void DOVObjectiveHeaderElements::EndTweeners()
{
    if (const auto sequence = tweenSequence; IsTweenSequencePlaying())
        sequence->EndTweeners(true, true);
}

void DOVObjectiveHeaderElements::HandleScreenSizeChanged()
{
    if (IsTweenSequencePlaying())
        EndTweeners();
    else
        ResetObjectiveContainerState();
}

void DOVObjectiveHeaderElements::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, objectiveContainer, objectiveHeaderBarContainer, objectiveGleamContainer,
                           objectiveCompleteContainer, achievedObjectiveParticles, objectiveLeftDecoration,
                           objectiveRightDecoration, objectiveHeaderAnimations);
}

} // namespace vorpex
