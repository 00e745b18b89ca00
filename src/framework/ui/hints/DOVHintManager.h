// Shows a puzzle's useful moves: one after the other on request, or by itself when the player rests.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/managers/KESIUpdatable.h"

#include <memory>
#include <optional>
#include <vector>

namespace vorpex
{

class KESTimerBase;

/// A game derives its moves from it.
class DOVHintMove
{
public:
    virtual ~DOVHintMove() = default;
};

/// Decides when hints come; a game's subclass knows the moves and shows them. Its owner updates it.
class DOVHintManager : public KESIUpdatable
{
public:
    using Moves = std::vector<std::shared_ptr<DOVHintMove>>;

    ~DOVHintManager() override;

    KESEvent<> onHintRequested;
    KESEvent<> onAutoHintTriggered;
    int numTimesHintsRequested = 0;
    void ClearNumTimesHintsRequested() { numTimesHintsRequested = 0; }

    /// The moves that will be shown; nothing when hints aren't allowed now, or are showing already.
    std::optional<Moves> PerformHints();
    virtual bool ShowingHints() const { return hintsShowing || autoHintsShowing; }
    int numUsefulMoves() const { return static_cast<int>(GetUsefulMovesList().size()); }
    /// Also begins the wait for the next automatic hint, so a game calls it after every move.
    virtual void CancelHints();
    /// Cancels in the second update from now, unless hints are requested before: a touch may turn out to be
    /// a tap on the hint button.
    void ScheduleCancelHints() { cancelHintCountdown = 2; }

    void DoFirstUpdate() override = 0;
    void DoUpdate(const KESTimeVals& timeVals) override;

protected:
    /// Shows this move, or ends the hints after the last.
    virtual void DoSingleHint(const Moves& moves, int moveIndex);
    virtual void HintsFinished() { CancelHints(); }

    virtual bool CanShowHints() const = 0;
    virtual Moves GetUsefulMovesList() const = 0;
    /// Shows the move, then calls DoSingleHint with the next index.
    virtual void PerformSingleHint(const Moves& moves, int moveIndex) = 0;
    /// Takes away what shows, and clears both flags.
    virtual void ClearHints() = 0;
    virtual bool AreAutoHintsEnabled() const = 0;
    virtual bool CanShowAutoHints() const = 0;
    virtual float GetAutoHintDelay() const = 0; // seconds
    virtual void PerformAutoHint(const Moves& moves) = 0;

    bool hintsShowing = false; // on request
    bool autoHintsShowing = false;

private:
    void ScheduleAutoHints();
    void HandleAutoHintTimer();

    std::shared_ptr<KESTimerBase> autoHintTimer;
    int cancelHintCountdown = 0; // frames
};

} // namespace vorpex
