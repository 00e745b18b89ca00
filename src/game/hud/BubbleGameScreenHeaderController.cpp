/*
 * Puts the session's score, stars and bubble count into the header. Values go out through
 * ForEachLayout, while the getters for single star objects ask the displayed layout alone.
 * FullScaleOfScoreMeter ties the parts together: the fill and the star positions are both divided
 * by it, so a star's slot lies where the fill ends when its score is reached. Star offsets also
 * depend on the meter's width, which is why each change of layout, height or board places them
 * again. For a running count, GetScoreMeterTween drives the same setters from a tween that the
 * caller has to start.
 */
#include "game/hud/BubbleGameScreenHeaderController.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "engine/level/BubbleBoard.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/hud/BubbleStarEarnedAnimation.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Numbers.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/Button.h"

#include <algorithm>
#include <cstdint>
#include <limits>

namespace vorpex
{

VORPEX_COMPONENT(BubbleGameScreenHeaderController);

void BubbleGameScreenHeaderController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    // The base class goes first because it places the layouts in their container; the reset then
    // writes to them.
    BubbleHeaderController::Init(currentLayout, supportedLayouts);
    ResetScoreMeter();
}

void BubbleGameScreenHeaderController::HandleLayoutChanged(const KESLayout& layout)
{
    // Star offsets are measured from the meter's width, so they are worked out after the base
    // class has applied the new layout.
    BubbleHeaderController::HandleLayoutChanged(layout);
    UpdateScoreMeterStarPositions();
}

void BubbleGameScreenHeaderController::SetHeaderHeight(float totalHeight, float safeAreaTopOffset)
{
    BubbleHeaderController::SetHeaderHeight(totalHeight, safeAreaTopOffset);
    UpdateScoreMeterStarPositions();
}

// Showing the session's current values.

void BubbleGameScreenHeaderController::SetupForNewBoard()
{
    // A new board can bring other star thresholds, which move the stars and change the scale of
    // the fill.
    UpdateScoreMeterStarPositions();
    UpdateScoreMeter();
    UpdateBubblesRemainingValue();
}

void BubbleGameScreenHeaderController::UpdateScoreMeter()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    // Outside a game the meter shows zero, whatever score the session may still hold.
    if (session.IsGameInProgress())
        SetScoreMeterValue(session.Score().currentTotalScore());
    else
        ResetScoreMeter();
}

void BubbleGameScreenHeaderController::UpdateBubblesRemainingValue()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    // The board model is asked for only while a game is in progress; otherwise the label shows 0.
    const int bubbles = session.IsGameInProgress() ? session.ActiveBoardModel()->GetNumBubbles() : 0;
    SetBubblesRemainingText(std::to_string(bubbles));
}

// Showing other values, for animations.

void BubbleGameScreenHeaderController::SetScoreMeterValue(int score)
{
    // The casts keep this from being an integer division: 1500 of 3000 gives 0.5, not 0. A score
    // beyond the full scale gives more than 1, which the layouts clamp.
    SetScoreMeterFill(static_cast<float>(score) / static_cast<float>(FullScaleOfScoreMeter()));
    SetScoreMeterNumStars(BubbleGameLogic::instance->Score().GetStarCountForScore(score));
    SetScoreText(score);
}

void BubbleGameScreenHeaderController::ResetScoreMeter()
{
    SetScoreMeterFill(0);
    SetScoreMeterNumStars(0);
    SetScoreText(0);
}

void BubbleGameScreenHeaderController::SetScoreMeterFill(float fraction)
{
    ForEachLayout(&Elements::SetScoreMeterFill, fraction);
}

void BubbleGameScreenHeaderController::SetScoreMeterNumStars(int count)
{
    ForEachLayout(&Elements::SetScoreMeterNumStars, count);
}

void BubbleGameScreenHeaderController::SetScoreText(int score)
{
    ForEachLayout(&Elements::SetScoreText, score);
}

void BubbleGameScreenHeaderController::SetBubblesRemainingText(const std::string& text)
{
    ForEachLayout(&Elements::SetBubblesRemainingText, text);
}

TweenerPtr BubbleGameScreenHeaderController::GetScoreMeterTween(int fromScore, int toScore, int fromBubbles,
                                                                int toBubbles, float delay, float duration)
{
    // The tween outlives this call, so the arguments are captured by value. The full scale is read
    // once here and stays the same for the whole count.
    const auto count = [=, this, fullScale = static_cast<float>(FullScaleOfScoreMeter())](float factor) {
        // Clamping keeps an overshooting factor from showing values outside the range. From 100 to
        // 300, a factor of 0.25 gives 150.
        const auto between = [t = Clamp01(factor)](int from, int to) {
            return static_cast<float>(from) + t * static_cast<float>(to - from);
        };
        SetScoreMeterFill(between(fromScore, toScore) / fullScale);
        // The score is cut to a whole number, so it doesn't show a point before it is reached,
        // while bubbles are rounded: from 10 to 7 at 0.4 is 8.8, shown as 9. The number of lit
        // stars is not set by this listener.
        SetScoreText(static_cast<int>(between(fromScore, toScore)));
        SetBubblesRemainingText(std::to_string(RoundToInt(between(fromBubbles, toBubbles))));
    };
    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(KESGenericTweener::Create(Listener<float>(*this, count), {.duration = duration}));

    const auto& starPrefab = BubbleUIAnimationParameters::instance().starEarnedAnimationPrefab;
    const BubbleScore& score = BubbleGameLogic::instance->Score();
    const BubbleScore::StarThresholds thresholds = score.GetStarThresholds();
    // The star count at the old score is also the index of the first star still to be earned. With
    // thresholds 1000, 2000 and 3000, going from 500 to 2500 celebrates stars 0 and 1. Without a
    // prefab the loop does nothing.
    for (int star = score.GetStarCountForScore(fromScore);
         starPrefab && star < score.GetStarCountForScore(toScore); ++star) {
        // Share of the way at which the star is reached: from 500 to 2500, a threshold of 1000
        // gives 0.25, or 0.5 s into a count of 2 s. The divisor can't be 0, because equal scores
        // have equal star counts and never enter the loop.
        const float crossing =
            static_cast<float>(thresholds[star] - fromScore) / static_cast<float>(toScore - fromScore);
        if (auto* celebration = starPrefab->Instantiate<BubbleStarEarnedAnimation>())
            sequence->AddTweener(celebration->GetStarEarnedTween(star, Clamp01(crossing) * duration));
    }
    // The delay applies to the sequence as a whole, so the star times above stay relative to the
    // start of the count.
    return std::make_shared<KESSequenceTweener>(sequence, delay);
}

// Stars.

int BubbleGameScreenHeaderController::FullScaleOfScoreMeter() const
{
    // A level or a save may set any threshold.
    const std::int64_t lastStar = BubbleGameLogic::instance->Score().GetStarThresholds().back();
    // The sum is made in 64 bits because a threshold near the largest int plus the buffer would
    // overflow an int. The lower bound of 1 keeps the divisions by this value valid when
    // thresholds are zero or negative.
    return static_cast<int>(
        std::clamp<std::int64_t>(lastStar + scoreMeterEndBufferPoints, 1, std::numeric_limits<int>::max()));
}

BubbleGameScreenHeaderController::StarPositions
BubbleGameScreenHeaderController::GetNormalizedScoreMeterStarPositions() const
{
    const BubbleScore::StarThresholds thresholds = BubbleGameLogic::instance->Score().GetStarThresholds();
    StarPositions positions;
    // Writes one position per threshold, so there must not be more thresholds than StarPositions
    // has room for. Thresholds 1000, 2000 and 3000 with a buffer of 1000 give 0.25, 0.5 and 0.75.
    std::transform(thresholds.begin(), thresholds.end(), positions.begin(), [this](int threshold) {
        return static_cast<float>(threshold) / static_cast<float>(FullScaleOfScoreMeter());
    });
    return positions;
}

void BubbleGameScreenHeaderController::UpdateScoreMeterStarPositions()
{
    const StarPositions positions = GetNormalizedScoreMeterStarPositions();
    ForEachLayout(&Elements::UpdateScoreMeterStarPositions, positions);
}

void BubbleGameScreenHeaderController::ResetScoreMeterStarContainers()
{
    ForEachLayout(&Elements::ResetStarContainers);
}

RectTransform* BubbleGameScreenHeaderController::GetStarContainerTransformForIndex(int starIndex) const
{
    // The result belongs to the layout displayed now; ask again after a layout change instead of
    // keeping the pointer.
    return DisplayedLayout<Elements>().GetStarContainerTransformForIndex(starIndex);
}

Image* BubbleGameScreenHeaderController::GetStarImageForIndex(int starIndex) const
{
    return DisplayedLayout<Elements>().GetStarImageForIndex(starIndex);
}

void BubbleGameScreenHeaderController::UpdateForColorScheme(const BubbleScreenColorScheme& scheme)
{
    ForEachLayout(&Elements::UpdateForColorScheme, scheme);
}

bool BubbleGameScreenHeaderController::BlocksButtons(float screenX, float screenY,
                                                     const Camera& uiCamera) const
{
    // A button that this layout lacks counts as not hit.
    const auto isHit = [&](HeaderButton which) {
        const Button* button = GetButton(which);
        return button &&
               RectangleContainsScreenPoint(button->GetRectTransform(), {screenX, screenY}, uiCamera);
    };
    return isHit(HeaderButton::Left) || isHit(HeaderButton::MidLeft);
}

void BubbleGameScreenHeaderController::Describe(FieldVisitor& fields)
{
    BubbleHeaderController::Describe(fields);
    VORPEX_FIELDS(fields, scoreMeterEndBufferPoints);
}

} // namespace vorpex
