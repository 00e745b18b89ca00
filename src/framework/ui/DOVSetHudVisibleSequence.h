#pragma once

#include "core/time/KESSequenceQueue.h"

namespace vorpex
{

/// A step of a sequence queue that shows or hides the HUD. It completes in the next update, without waiting
/// for the animation.
class DOVSetHudVisibleSequence : public KESISequence
{
public:
    explicit DOVSetHudVisibleSequence(bool argIsVisible) : isVisible(argIsVisible) {}

    bool canBeSkipped() const override { return isSkippable; }
    bool canBeAutoSkipped() const override { return isAutoSkippable; }
    void SetCanBeSkipped(bool value) { isSkippable = value; }
    void SetCanBeAutoSkipped(bool value) { isAutoSkippable = value; }

    void StartSequence(Listener<> argOnComplete) override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void CancelSequence(bool, bool) override {}
    void SkipSequence() override {}
    float GetDuration() const override { return 0; }

private:
    bool isVisible;
    bool isSkippable = false;
    bool isAutoSkippable = false;
    Listener<> onComplete;
};

} // namespace vorpex
