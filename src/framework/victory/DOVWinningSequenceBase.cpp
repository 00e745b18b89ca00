/*
 * Ends a step in one place, Cleanup, whether its timer runs out or something stops it earlier.
 */
#include "framework/victory/DOVWinningSequenceBase.h"

#include "core/time/KESTimers.h"

#include <utility>

namespace vorpex
{

void DOVWinningSequenceBase::StartAnimationTimer(float duration)
{
    const Listener<> finish(*this, [this] { Cleanup(true); });
    animTimer = std::make_shared<KESCountdownTimer>(duration, finish)->Start();
}

void DOVWinningSequenceBase::Cleanup(bool performCallback)
{
    _isRunning = false;
    if (const auto timer = std::exchange(animTimer, nullptr))
        timer->Stop();
    // Moved out before the call, so a second Cleanup finds no callback to run again.
    const Listener<> done = std::exchange(delOnAnimationDone, {});
    if (performCallback)
        done();
}

} // namespace vorpex
