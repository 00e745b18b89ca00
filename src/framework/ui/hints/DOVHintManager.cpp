/*
 * Runs requested hints as a chain, in which PerformSingleHint leads back to DoSingleHint until the
 * moves run out, and automatic ones from a countdown. Both paths meet in CancelHints, which clears
 * the display and starts the countdown anew.
 */
#include "framework/ui/hints/DOVHintManager.h"

#include "core/time/KESTimers.h"

#include <utility>

namespace vorpex
{

DOVHintManager::~DOVHintManager()
{
    if (autoHintTimer)
        autoHintTimer->Stop();
}

std::optional<DOVHintManager::Moves> DOVHintManager::PerformHints()
{
    // A request withdraws a scheduled cancel, even if it is refused below.
    cancelHintCountdown = 0;
    if (hintsShowing || !CanShowHints())
        return std::nullopt;
    // This must come before the flag is set, because ClearHints resets it.
    ClearHints();
    ++numTimesHintsRequested;
    onHintRequested.Trigger();
    hintsShowing = true;
    const Moves moves = GetUsefulMovesList();
    DoSingleHint(moves, 0);
    return moves;
}

void DOVHintManager::DoSingleHint(const Moves& moves, int moveIndex)
{
    if (!hintsShowing || moveIndex >= std::ssize(moves))
        HintsFinished();
    else
        PerformSingleHint(moves, moveIndex);
}

void DOVHintManager::CancelHints()
{
    ClearHints();
    ScheduleAutoHints();
}

void DOVHintManager::DoUpdate(const KESTimeVals&)
{
    if (cancelHintCountdown > 0 && --cancelHintCountdown == 0)
        CancelHints();
}

void DOVHintManager::ScheduleAutoHints()
{
    if (!AreAutoHintsEnabled() || !CanShowHints())
        return;
    // The old countdown is stopped first, so that one at most is pending.
    if (autoHintTimer)
        autoHintTimer->Stop();
    autoHintTimer =
        std::make_shared<KESCountdownTimer>(GetAutoHintDelay(), [this] { HandleAutoHintTimer(); })->Start();
}

void DOVHintManager::HandleAutoHintTimer()
{
    autoHintTimer = nullptr;
    if (!CanShowAutoHints())
        return;
    PerformAutoHint(GetUsefulMovesList());
    onAutoHintTriggered.Trigger();
}

} // namespace vorpex
