#pragma once

#include "core/time/KESSequenceQueue.h"

#include <string>

namespace vorpex
{

class KESTimerBase;

/// Base of the steps that celebrate a win.
class DOVWinningSequenceBase : public KESISequence, public Referable
{
public:
    bool isRunning() const { return _isRunning; }
    bool canBeSkipped() const override { return _canBeSkipped; }
    virtual void SetCanBeSkipped(bool canBeSkipped) { _canBeSkipped = canBeSkipped; }
    bool canBeAutoSkipped() const override { return true; }

    /// Only keeps the callback.
    void StartSequence(Listener<> onComplete) override { delOnAnimationDone = std::move(onComplete); }
    void SkipSequence() override {}
    /// Follows the animation's name in reports.
    virtual std::string GetAdditionalDescription() const { return {}; }
    /// An owner may give it to the frame rate limiter while the step plays.
    bool WinningAnimationFrameRateBlocker() const { return true; }

protected:
    /// Cleans up and calls back after so many seconds.
    void StartAnimationTimer(float duration);
    /// The callback may destroy this step, so an override calls the base last.
    virtual void Cleanup(bool performCallback);

    bool _isRunning = false;

private:
    Listener<> delOnAnimationDone;
    std::shared_ptr<KESTimerBase> animTimer;
    bool _canBeSkipped = true;
};

} // namespace vorpex
