// Hints: the useful moves are the buttons "Score" and "Win".
#pragma once

#include "framework/ui/hints/DOVHintManager.h"
#include "samples/game/SampleFeature.h"

namespace vorpex
{

// The manager is a plain member of SampleHints below, which has to pass on the first update, each
// later update and each reason to cancel.
class SampleHintManager : public DOVHintManager, public Referable
{
public:
    // Read afresh by AreAutoHintsEnabled at each call, so a change needs no further notice to the
    // manager.
    bool areAutoHintsEnabled = false;
    void DoFirstUpdate() override;

protected:
    bool CanShowHints() const override;
    Moves GetUsefulMovesList() const override;
    void PerformSingleHint(const Moves& moves, int moveIndex) override;
    void ClearHints() override;
    bool AreAutoHintsEnabled() const override { return areAutoHintsEnabled; }
    bool CanShowAutoHints() const override;
    float GetAutoHintDelay() const override { return 8; }
    void PerformAutoHint(const Moves& moves) override;
};

class SampleHints : public SampleFeature
{
public:
    SampleHintManager hints;

    void DoFirstUpdate() override { hints.DoFirstUpdate(); }
    void DoUpdate(const KESTimeVals& timeVals) override { hints.DoUpdate(timeVals); }
    void ListSaved(Saved& save) override;
    void AddSettings(DOVListViewEntryModels& entries) override;
    void OnDealt() override;
    // A hint was worked out for the state before the move, so it is withdrawn as soon as the deal
    // scores. A win or a loss withdraws it too, since no useful move is left to point at.
    void OnScored() override { hints.CancelHints(); }
    void OnWon(SampleEnding&) override { hints.CancelHints(); }
    void OnLost(SampleEnding&) override { hints.CancelHints(); }
};

} // namespace vorpex
