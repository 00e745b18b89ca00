/*
 * Picks the display that fits a goal, forwards the goal's state to it, and runs the objective's
 * intro and completion animations. ConfigureObjectiveDisplay comes first: until it has found a
 * display, progress and achieved state are dropped. The animations come from a private copy of the
 * animation asset, made on first use. The last sequence started is kept so that it can be
 * cancelled, sped up or ended, and each new one is preceded by a cancel.
 */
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

void DOVObjectiveHeaderElements::ConfigureObjectiveDisplay(const DOVObjectiveGoal& goal, bool isAchieved)
{
    // Goes first, because it sets the display that the next steps write to. If it throws, the
    // former display stays active with its former content.
    SetObjectiveHeaderType(goal);
    if (activeObjectiveHeader)
        activeObjectiveHeader->ConfigureObjectiveDisplay(goal);
    SetObjectiveDisplayAchievedState(isAchieved);
}

void DOVObjectiveHeaderElements::SetObjectiveHeaderType(const DOVObjectiveGoal& goal)
{
    const DOVObjectiveHeaderDisplayBaseSO* wanted = goal.objectiveHeaderDisplaySO.get();
    if (!wanted) {
        KESLogger::LogErrorFormat("Objective goal: {0} requires an ObjectiveHeaderDisplayBaseSo",
                                  goal.name());
        throw std::invalid_argument(
            "Add a type of ObjectiveHeaderDisplayBaseSo to display this Objective goal: " + goal.name());
    }
    activeObjectiveHeader = nullptr;
    // Inactive children have to be included: this loop switches off the displays that don't match,
    // and a later goal couldn't find them otherwise.
    for (auto* display :
         Object().GetComponentsInChildren<DOVIObjectiveHeader>(SceneObject::Inactive::Include)) {
        // The first match wins, so a second display with the same record is switched off.
        if (!activeObjectiveHeader && display->GetHeaderDisplaySO() == wanted)
            activeObjectiveHeader = display;
        // Until the match is found activeObjectiveHeader is null and equals no display, so the
        // ones before it are switched off as well.
        display->SetActive(activeObjectiveHeader == display);
    }
    // Only logged, unlike a goal without a record: every display is now off, and later updates do
    // nothing until a goal with a known record comes.
    if (!activeObjectiveHeader)
        KESLogger::LogErrorFormat("Objective header: {0} not found for {1}", wanted->AssetName(),
                                  goal.name());
}

void DOVObjectiveHeaderElements::UpdateObjectiveProgressDisplay(const DOVObjectiveGoal& goal)
{
    if (activeObjectiveHeader)
        activeObjectiveHeader->UpdateObjectiveProgressDisplay(goal);
}

void DOVObjectiveHeaderElements::SetObjectiveDisplayAchievedState(bool isAchieved)
{
    if (activeObjectiveHeader)
        activeObjectiveHeader->SetObjectiveDisplayAchievedState(isAchieved);
}

void DOVObjectiveHeaderElements::SetObjectiveDecorationImages(const std::shared_ptr<Sprite>& left,
                                                              const std::shared_ptr<Sprite>& right)
{
    const auto show = [](Image& image, const std::shared_ptr<Sprite>& sprite) {
        image.SetSprite(sprite);
        // Each side is judged alone, so there may be one decoration, both or none.
        image.Object().SetActive(sprite != nullptr);
    };
    show(*objectiveLeftDecoration, left);
    show(*objectiveRightDecoration, right);
}

void DOVObjectiveHeaderElements::SetObjectiveContainerVisibility(bool isVisible)
{
    objectiveContainer->Object().SetActive(isVisible);
}

// Animations.

DOVObjectiveHeaderAnimations& DOVObjectiveHeaderElements::Animations()
{
    if (!ownAnimations) {
        // The elements are set on a copy, since a second header that used the same asset would
        // otherwise replace them with its own.
        ownAnimations =
            std::static_pointer_cast<DOVObjectiveHeaderAnimations>(objectiveHeaderAnimations->Copy());
        // The order matters: the first four have the same type, so two of them swapped would still
        // compile.
        ownAnimations->SetElements({objectiveContainer, objectiveHeaderBarContainer, objectiveGleamContainer,
                                    objectiveCompleteContainer, achievedObjectiveParticles});
    }
    return *ownAnimations;
}

void DOVObjectiveHeaderElements::PrepareForObjectiveIntroAnimation()
{
    // A sequence still running would go on changing the elements that the next line prepares.
    CleanUpObjectiveAnimationSequence();
    Animations().PrepareForObjectiveIntroAnimation();
}

void DOVObjectiveHeaderElements::PlayObjectiveIntroAnimation(const Ref<KESBackgroundDimmer>& dimmer)
{
    PrepareForObjectiveIntroAnimation(); // first, because the animation that it cancels clears the dimmer
    if (dimmer) {
        dimmer->Dim();
        dimmer->onClicked = Bind<&DOVObjectiveHeaderElements::OnDimmerClicked>(*this);
    }
    tweenSequence = Animations().GetIntroTweenSequenceController(dimmer);
    tweenSequence->StartSequence();
}

void DOVObjectiveHeaderElements::PlayObjectiveCompleteAnimation(const Ref<KESBackgroundDimmer>& dimmer,
                                                                Listener<> onComplete)
{
    CleanUpObjectiveAnimationSequence();
    // After the cancel, so that the old sequence can't move the container again. The completion
    // animation then starts from the same state whatever was interrupted.
    ResetObjectiveContainerState();
    if (dimmer)
        dimmer->onClicked = Bind<&DOVObjectiveHeaderElements::OnDimmerClicked>(*this);
    tweenSequence = Animations().GetObjectiveCompleteTweenSequenceController(dimmer);
    // Set before the start, so that even a sequence that ends at once finds it. The two flags are
    // dropped: the caller learns that the animation is over, not how.
    tweenSequence->onSequenceCompleted = [done = std::move(onComplete)](bool, bool) { done(); };
    tweenSequence->StartSequence();
}

void DOVObjectiveHeaderElements::OnDimmerClicked(KESBackgroundDimmer& dimmer)
{
    // Only the first tap counts, since the speed is set to a fixed factor and more taps would
    // change nothing.
    dimmer.onClicked = {};
    if (tweenSequence)
        tweenSequence->SetSpeedMultiplier(objectiveHeaderAnimations->fastForwardTimeScale);
}

// The field keeps the cancelled sequence, so use IsTweenSequencePlaying, not a null check, to
// learn whether an animation runs.
void DOVObjectiveHeaderElements::CleanUpObjectiveAnimationSequence(OnComplete callbacks, bool isUndo)
{
    if (const auto sequence = tweenSequence) // a copy, since its callback may start the next
        sequence->CancelSequence(callbacks, isUndo);
}

void DOVObjectiveHeaderElements::EndTweeners()
{
    // A copy here too, because the completion callbacks are called and may start another
    // animation.
    if (const auto sequence = tweenSequence; IsTweenSequencePlaying())
        sequence->EndTweeners(TweenedValue::JumpsToItsEnd, OnComplete::IsCalled);
}

void DOVObjectiveHeaderElements::HandleScreenSizeChanged()
{
    // A reset in the middle of an animation wouldn't last, as the sequence goes on writing to the
    // same elements. It is brought to its end instead.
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
