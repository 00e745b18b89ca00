#pragma once

#include "core/time/KESSequenceQueue.h"
#include "core/tween/KESTweenerBase.h"
#include "platform/base/DateTime.h"

namespace vorpex
{

class DOVDailyChallengeVictoryAnimation;

/// Plays the plain banner of a won day; base of the crown's and the trophy's sequence. Each runs once and
/// can't be skipped. A cancelled one never calls back, whatever the caller asks.
class DOVDailyChallengeVictoryAnimationSequence : public KESISequence, public Referable
{
public:
    static constexpr const char* CLIP_FULL_ANIM = "Anim_Victory";
    static constexpr const char* CLIP_HALF_A_ANIM = "Anim_Victory_A";
    static constexpr const char* CLIP_HALF_B_ANIM = "Anim_Victory_B";
    static constexpr const char* CLIP_FULL_GOLD_TROPHY_ANIM = "Anim_Victory_GoldTrophy";

    DOVDailyChallengeVictoryAnimationSequence(DOVDailyChallengeVictoryAnimation& ui,
                                              DateTime argCompletedDate);

    bool canBeSkipped() const override { return false; }
    bool canBeAutoSkipped() const override { return false; }
    void StartSequence(Listener<> onComplete) override;
    void CancelSequence(bool performCallback, bool immediate) override;
    void SkipSequence() override {}
    float GetDuration() const override;

protected:
    using Tweener = std::shared_ptr<KESTweenerBase>;

    /// Shows the banner with its icon, and plays this clip up to OnAnimationComplete.
    void ShowBanner(const char* clip, Listener<> argOnSequenceComplete);
    /// Ends the sequence.
    virtual void OnAnimationComplete();
    /// Starts it as one of `sequenceTweeners`.
    KESTweenerBase& Run(const Tweener& tweener);
    void RunClip(const Ref<ClipPlayer>& player, const char* clip, const TweenSettings& settings = {});

    Ref<DOVDailyChallengeVictoryAnimation> victoryUI;
    DateTime completedDate;
    std::vector<Tweener> sequenceTweeners; // of the present step

private:
    Listener<> onSequenceComplete;
};

} // namespace vorpex
