#include "framework/weekly/views/header/DOVWeeklyEventDealObjectiveAchievedSequence.h"

#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{

void DOVWeeklyEventDealObjectiveAchievedSequence::StartSequence(Listener<> argOnComplete)
{
    const Ref<DOVHeaderController> header = DOVStandardUIManager::dovInstance()->Header();
    if (!header)
        return argOnComplete();
    // A queue that has dropped this step isn't called back.
    const Listener<> finish(*this, [header, argOnComplete] {
        header->CleanUpObjectiveCompleteAnimation();
        header->SetObjectiveContainerVisibility(false);
        argOnComplete();
    });
    header->SetObjectiveDisplayAchievedState(true);
    header->PlayObjectiveCompleteAnimation(finish);
}

} // namespace vorpex
