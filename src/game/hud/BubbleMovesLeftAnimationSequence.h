#pragma once

#include "core/time/KESSequenceQueue.h"
#include "core/tween/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/ui/Forward.h"

#include <memory>

namespace vorpex
{

/// A text that slides in, rests above the shooter and slides out: few shots are left.
class BubbleMovesLeftAnimationSequence : public KESISequence, public Referable
{
public:
    struct Timing {
        float transitionInDelay = 0; // seconds
        float transitionInDuration = 0;
        float transitionOutDelay = 0;
        float transitionOutDuration = 0;
    };
    /// The text belongs to whoever made it.
    BubbleMovesLeftAnimationSequence(Ref<TextLabel> warningInstance, const Timing& argTiming,
                                     float argYOffset);

    bool canBeSkipped() const override { return true; }
    bool canBeAutoSkipped() const override { return true; }
    void StartSequence(Listener<> onComplete) override;
    void CancelSequence(bool performCallback, bool immediate) override;
    void SkipSequence() override;
    /// Seconds, without the delay before the text comes.
    float GetDuration() const override;
    void DoUpdate(const KESTimeVals&) override {}

    bool IsPlaying() const;
    void StopMovesLeftWarningSequence(OnComplete callbacks, bool isUndo);

private:
    void UpdateWarningTextAlpha(float alpha);
    void FitTextToGameArea(Vector2 canvasSize);
    float RestingHeight(Vector2 canvasSize) const;

    std::shared_ptr<KESTweenSequencer> movesLeftWarningSequence;
    Ref<TextLabel> movesLeftWarningInstance;
    Timing timing;
    float yOffset; // canvas units
};

} // namespace vorpex
