/*
 * Switches the HUD at the start and reports completion in the next update.
 */
#include "framework/ui/DOVSetHudVisibleSequence.h"

#include "framework/ui/DOVStandardUIManager.h"

#include <utility>

namespace vorpex
{

void DOVSetHudVisibleSequence::StartSequence(Listener<> argOnComplete)
{
    onComplete = std::move(argOnComplete);
    DOVStandardUIManager::dovInstance()->SetHUDVisible(isVisible);
}

void DOVSetHudVisibleSequence::DoUpdate(const KESTimeVals&)
{
    // Emptied before the call, so a callback that starts this step again keeps its new listener.
    std::exchange(onComplete, {})();
}

} // namespace vorpex
