// The step after a won game that shows its banner.
#pragma once

#include "core/containers/KESTuple.h"
#include "core/time/KESSequenceQueue.h"
#include "core/tween/Forward.h"

#include <string>

namespace vorpex
{

class DOVVictoryAnimation;
class KESTimerBase;

struct ShownVictory {
    std::string headerText;
    std::string subheaderText;
    bool gotNewRecord = false;       // blue letters in place of golden ones
    bool useReducedAnimMode = false; // a still banner
};

/// Lasts as long as the banner's clip, also when the banner stands still.
class DOVVictoryAnimationSequence : public KESISequence, public Referable
{
public:
    /// Each pair of font sizes is the largest and the smallest.
    DOVVictoryAnimationSequence(DOVVictoryAnimation& argVictoryUI, ShownVictory argShown,
                                KESIntTuple headerFontSizes, KESIntTuple subheaderFontSizes);

    bool canBeSkipped() const override { return true; }
    bool canBeAutoSkipped() const override { return true; }
    void StartSequence(Listener<> onComplete) override;
    /// Never calls back, whatever `performCallback` says.
    void CancelSequence(bool performCallback, bool immediate) override;
    void SkipSequence() override {}
    float GetDuration() const override;

protected:
    virtual void ShowVictoryUI();
    virtual void StartAnimation();
    virtual void OnAnimationComplete();

    Ref<DOVVictoryAnimation> victoryUI;
    ShownVictory shown;

private:
    KESIntTuple standardFontSize;
    KESIntTuple smallFontSize;
    Listener<> onSequenceComplete;
    std::shared_ptr<KESTweenerBase> sequenceTweener;
    std::shared_ptr<KESTimerBase> reduceAnimTimer;
};

} // namespace vorpex
