// The header's part in a weekly event's deal.
#include "framework/ui/header/DOVHeaderController.h"

#include "core/ui/KESBackgroundDimmer.h"
#include "framework/weekly/views/header/DOVObjectiveHeaderElements.h"

namespace vorpex
{
namespace
{

// Calls one method of the objective's elements in each layout that has them. The arguments are
// taken by const reference and never moved, since the same ones serve several layouts. The inner
// dereference binds tighter than the member pointer operator, so the operation applies to the
// object and not to the Ref.
template <class Operation, class... Arguments>
void ForEachObjective(const DOVHeaderController& header, Operation operation, const Arguments&... arguments)
{
    header.ForEachLayout([&](DOVHeaderElements& layout) {
        if (layout.objectiveHeaderElements)
            (*layout.objectiveHeaderElements.*operation)(arguments...);
    });
}

} // namespace

void DOVHeaderController::ConfigureObjectiveDisplay(const DOVObjectiveGoal& goal, bool isAchieved)
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::ConfigureObjectiveDisplay, goal, isAchieved);
}

void DOVHeaderController::UpdateObjectiveProgressDisplay(const DOVObjectiveGoal& goal)
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::UpdateObjectiveProgressDisplay, goal);
}

void DOVHeaderController::SetObjectiveDisplayAchievedState(bool isAchieved)
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::SetObjectiveDisplayAchievedState, isAchieved);
}

void DOVHeaderController::SetObjectiveDecorationImages(const std::shared_ptr<Sprite>& left,
                                                       const std::shared_ptr<Sprite>& right)
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::SetObjectiveDecorationImages, left, right);
}

void DOVHeaderController::SetObjectiveContainerVisibility(bool isVisible)
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::SetObjectiveContainerVisibility, isVisible);
}

void DOVHeaderController::ResetObjectiveContainerState()
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::ResetObjectiveContainerState);
}

// Goes to all layouts, although an animation is started in the displayed one only: the displayed
// layout may have changed since then. IsSkipped asks that the completion callback not be called,
// so a caller mustn't wait for it after this.
void DOVHeaderController::CleanUpObjectiveCompleteAnimation()
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::CleanUpObjectiveAnimationSequence,
                     OnComplete::IsSkipped, false);
}

void DOVHeaderController::PrepareForObjectiveIntroAnimation()
{
    if (const auto& objective = DisplayedLayout().objectiveHeaderElements)
        objective->PrepareForObjectiveIntroAnimation();
}

void DOVHeaderController::PlayObjectiveIntroAnimation()
{
    // The header has a single dimmer, which it lends to the layout that plays. A layout without an
    // objective plays nothing.
    if (const auto& objective = DisplayedLayout().objectiveHeaderElements)
        objective->PlayObjectiveIntroAnimation(dimmer);
}

void DOVHeaderController::PlayObjectiveCompleteAnimation(Listener<> onComplete)
{
    // The callback goes to exactly one of the two branches, so it may be moved in the first.
    // Without an objective it is called before this method returns, so that a caller who waits for
    // the end can go on.
    if (const auto& objective = DisplayedLayout().objectiveHeaderElements)
        objective->PlayObjectiveCompleteAnimation(dimmer, std::move(onComplete));
    else
        onComplete();
}

bool DOVHeaderController::IsObjectiveHeaderAnimationPlaying() const
{
    const auto& objective = DisplayedLayout().objectiveHeaderElements;
    // A displayed layout without an objective counts as not playing.
    return objective && objective->IsTweenSequencePlaying();
}

void DOVHeaderController::Describe(FieldVisitor& fields)
{
    // The base class describes its own fields first; this class adds only the dimmer, as the
    // content mode is runtime state.
    KESMultiLayoutUI::Describe(fields);
    VORPEX_FIELDS(fields, dimmer);
}

} // namespace vorpex
