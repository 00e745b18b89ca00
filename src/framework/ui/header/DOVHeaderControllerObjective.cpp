// The header's part in a weekly event's deal.
#include "framework/ui/header/DOVHeaderController.h"

#include "core/ui/KESBackgroundDimmer.h"
#include "framework/weekly/views/header/DOVObjectiveHeaderElements.h"

namespace vorpex
{
namespace
{
template <class Operation, class... Arguments>
void ForEachObjective(const DOVHeaderController& header, Operation operation, const Arguments&... arguments)
{
    header.ForEachLayout([&](DOVHeaderElements& layout) {
        if (layout.objectiveHeaderElements)
            (*layout.objectiveHeaderElements.*operation)(arguments...);
    });
}
} // namespace

void DOVHeaderController::ConfigureObjectiveDisplay(const DOVObjectiveGoal& argGoal, bool argIsAchieved)
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::ConfigureObjectiveDisplay, argGoal, argIsAchieved);
}

void DOVHeaderController::UpdateObjectiveProgressDisplay(const DOVObjectiveGoal& argGoal)
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::UpdateObjectiveProgressDisplay, argGoal);
}

void DOVHeaderController::SetObjectiveDisplayAchievedState(bool argIsAchieved)
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::SetObjectiveDisplayAchievedState, argIsAchieved);
}

void DOVHeaderController::SetObjectiveDecorationImages(const std::shared_ptr<Sprite>& argLeft,
                                                       const std::shared_ptr<Sprite>& argRight)
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::SetObjectiveDecorationImages, argLeft, argRight);
}

void DOVHeaderController::SetObjectiveContainerVisibility(bool argIsVisible)
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::SetObjectiveContainerVisibility, argIsVisible);
}

void DOVHeaderController::ResetObjectiveContainerState()
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::ResetObjectiveContainerState);
}

void DOVHeaderController::CleanUpObjectiveCompleteAnimation()
{
    ForEachObjective(*this, &DOVObjectiveHeaderElements::CleanUpObjectiveAnimationSequence, false, false);
}

void DOVHeaderController::PrepareForObjectiveIntroAnimation()
{
    if (const auto& objective = DisplayedLayout().objectiveHeaderElements)
        objective->PrepareForObjectiveIntroAnimation();
}

void DOVHeaderController::PlayObjectiveIntroAnimation()
{
    if (const auto& objective = DisplayedLayout().objectiveHeaderElements)
        objective->PlayObjectiveIntroAnimation(dimmer);
}

void DOVHeaderController::PlayObjectiveCompleteAnimation(Listener<> argOnComplete)
{
    if (const auto& objective = DisplayedLayout().objectiveHeaderElements)
        objective->PlayObjectiveCompleteAnimation(dimmer, std::move(argOnComplete));
    else
        argOnComplete();
}

bool DOVHeaderController::IsObjectiveHeaderAnimationPlaying() const
{
    const auto& objective = DisplayedLayout().objectiveHeaderElements;
    return objective && objective->IsTweenSequencePlaying();
}

void DOVHeaderController::Describe(FieldVisitor& fields)
{
    KESMultiLayoutUI::Describe(fields);
    VORPEX_FIELDS(fields, dimmer);
}

} // namespace vorpex
