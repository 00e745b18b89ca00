#include "framework/victory/DOVWinningSequenceBase.h"

#include "core/time/KESTimers.h"

#include <utility>

namespace vorpex
{

void DOVWinningSequenceBase::StartAnimationTimer(float argDuration)
{
    const Listener<> finish(*this, [this] { Cleanup(true); });
    animTimer = std::make_shared<KESCountdownTimer>(argDuration, finish)->Start();
}

void DOVWinningSequenceBase::Cleanup(bool argPerformCallback)
{
    _isRunning = false;
    if (const auto timer = std::exchange(animTimer, nullptr))
        timer->Stop();
    const Listener<> done = std::exchange(delOnAnimationDone, {});
    if (argPerformCallback)
        done();
}

} // namespace vorpex
