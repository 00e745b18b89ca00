/*
 * Keeps the state of the current deal and announces its changes through onChanged, with the fields
 * already updated. Win and Lose share End, which counts the result, lets the features add their
 * ending steps, saves, and then plays those steps from a queue that DoUpdate drives. When the
 * queue is through, a new deal starts unless one is already in progress.
 */
#include "samples/game/SampleDeal.h"

#include "core/app/KESAppManager.h"
#include "core/managers/Saved.h"
#include "samples/game/SampleFeature.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(SampleDeal);

void SampleDeal::Deal(Ref<SampleFeature> argDealer)
{
    endingSteps.CancelAllSequences(false);
    dealer = std::move(argDealer);
    isInProgress = true;
    _moves = 0;
    _seconds = 0;
    onChanged.Trigger();
    for (SampleFeature* feature : SampleFeature::All())
        feature->OnDealt();
}

void SampleDeal::Score()
{
    if (!isInProgress)
        return;
    ++_moves;
    onChanged.Trigger();
    for (SampleFeature* feature : SampleFeature::All())
        feature->OnScored();
}

void SampleDeal::TakeBackMove()
{
    // Keeps the moves, and with them the score, from going below zero.
    if (!isInProgress || _moves == 0)
        return;
    --_moves;
    onChanged.Trigger();
}

void SampleDeal::Win()
{
    End(gamesWon, &SampleFeature::OnWon);
}

void SampleDeal::Lose()
{
    End(gamesLost, &SampleFeature::OnLost);
}

void SampleDeal::End(int& counter, void (SampleFeature::*tell)(SampleEnding&))
{
    // Reads and clears the flag in one step, so a deal counts once, even if a feature calls Win or
    // Lose again while it is being told.
    if (!std::exchange(isInProgress, false))
        return;
    ++counter;
    onChanged.Trigger();
    SampleEnding ending;
    for (SampleFeature* feature : SampleFeature::All())
        (feature->*tell)(ending);
    KESAppManager::instance->SaveApplicationState(SaveTime::Now);

    // Queued by kind, not by feature: with two features, both celebrations play before the rewards
    // of either.
    for (const SampleEnding::Steps& steps : {ending.celebration, ending.rewards, ending.results})
        endingSteps.Enqueue(steps);
    const Listener<> dealAgain(*this, [this] {
        if (!isInProgress)
            Deal();
    });
    endingSteps.BeginSequences(dealAgain);
}

void SampleDeal::DoUpdate(const KESTimeVals& timeVals)
{
    // The time stops with the deal, but the queue below must go on, as it plays while no deal is
    // in progress.
    if (isInProgress)
        _seconds += timeVals.deltaGameTime;
    endingSteps.DoUpdate(timeVals);
}

void SampleDeal::ListSaved(Saved& save)
{
    save("GamesWon", gamesWon);
    save("GamesLost", gamesLost);
}

} // namespace vorpex
