#pragma once

#include "core/tween/Forward.h"
#include "framework/ui/results/DOVResultsData.h"
#include "platform/scene/Clip.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class KESScaleTweener;
class KESTimerBase;

/// One line of the results: a title, two values and the star of a record.
class DOVResultsElementsRow : public Component
{
public:
    // Optional.
    Ref<ClipPlayer> personalRecordStar;
    Ref<TextLabel> leaderboardRanking;

    /// Counting begins now, after its delay. The row has one counting sound, however many values count.
    void Configure(const DOVResultsData::DOVResultDataRow& row, bool playScoreAudio);
    void SetVisible(bool isVisible);
    /// The star appears in place of the rank, and then turns once in so many seconds.
    void StartStarRotation(float duration);
    /// The star stays visible. The screen does this when it has left.
    void StopStarRotation();
    void Describe(FieldVisitor& fields) override;

protected:
    void OnDisabled() override { StopCountUpAudio(); }
    void OnDestroyed() override { StopStarRotation(); }

private:
    struct Cell {
        Ref<TextLabel> label;
        std::shared_ptr<KESTweenerBase> countUp;
        std::shared_ptr<KESScaleTweener> bounce;
    };
    void SetCell(Cell& cell, const DOVIResultsValue& value);
    void CountUp(Cell& cell, const DOVResultsTweenedValue& value);
    static void StopAnimating(Cell& cell);
    void BeginCountUpAudio();
    /// False when it wasn't sounding or waiting to.
    bool StopCountUpAudio();
    void SpinStar(float duration);

    Ref<TextLabel> rowTitle;
    Cell left;
    Cell right;
    std::shared_ptr<KESTweenerBase> starRotationTweener; // its appearance first, then its spin
    bool shouldPlayScoreAudio = false;
    std::shared_ptr<KESTimerBase> scoreCountUpAudioTimer; // the delay first, then the beat
};

} // namespace vorpex
