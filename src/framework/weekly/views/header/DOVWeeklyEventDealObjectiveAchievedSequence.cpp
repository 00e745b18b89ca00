/*
 * Plays the objective's completion animation as one step of a win, then clears it, hides the
 * objective and reports back. Without a header it reports back at once, so that the win can go on.
 */
#include "framework/weekly/views/header/DOVWeeklyEventDealObjectiveAchievedSequence.h"

#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{

void DOVWeeklyEventDealObjectiveAchievedSequence::StartSequence(Listener<> onComplete)
{
    const Ref<DOVHeaderController> header = DOVStandardUIManager::dovInstance()->Header();
    if (!header)
        return onComplete();
    // A queue that has dropped this step isn't called back.
    const Listener<> finish(*this, [header, onComplete] {
        header->CleanUpObjectiveCompleteAnimation();
        header->SetObjectiveContainerVisibility(false);
        onComplete();
    });
    // Set first, so that the display is already in its achieved state while the animation plays.
    header->SetObjectiveDisplayAchievedState(true);
    header->PlayObjectiveCompleteAnimation(finish);
}

} // namespace vorpex
