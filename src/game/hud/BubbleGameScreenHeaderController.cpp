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

void BubbleGameScreenHeaderController::Init(const KESLayout& argCurrentLayout,
                                            const KESLayout& argSupportedLayouts)
{
    BubbleHeaderController::Init(argCurrentLayout, argSupportedLayouts);
    ResetScoreMeter();
}

void BubbleGameScreenHeaderController::HandleLayoutChanged(const KESLayout& argLayout)
{
    BubbleHeaderController::HandleLayoutChanged(argLayout);
    UpdateScoreMeterStarPositions();
}

void BubbleGameScreenHeaderController::SetHeaderHeight(float argTotalHeight, float argSafeAreaTopOffset)
{
    BubbleHeaderController::SetHeaderHeight(argTotalHeight, argSafeAreaTopOffset);
    UpdateScoreMeterStarPositions();
}

// Showing the session's current values.

void BubbleGameScreenHeaderController::SetupForNewBoard()
{
    UpdateScoreMeterStarPositions();
    UpdateScoreMeter();
    UpdateBubblesRemainingValue();
}

void BubbleGameScreenHeaderController::UpdateScoreMeter()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    if (session.IsGameInProgress())
        SetScoreMeterValue(session.Score().currentTotalScore());
    else
        ResetScoreMeter();
}

void BubbleGameScreenHeaderController::UpdateBubblesRemainingValue()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const int bubbles = session.IsGameInProgress() ? session.ActiveBoardModel()->GetNumBubbles() : 0;
    SetBubblesRemainingText(std::to_string(bubbles));
}

// Showing other values, for animations.

void BubbleGameScreenHeaderController::SetScoreMeterValue(int argScore)
{
    SetScoreMeterFill(static_cast<float>(argScore) / static_cast<float>(FullScaleOfScoreMeter()));
    SetScoreMeterNumStars(BubbleGameLogic::instance->Score().GetStarCountForScore(argScore));
    SetScoreText(argScore);
}

void BubbleGameScreenHeaderController::ResetScoreMeter()
{
    SetScoreMeterFill(0);
    SetScoreMeterNumStars(0);
    SetScoreText(0);
}

void BubbleGameScreenHeaderController::SetScoreMeterFill(float argFraction)
{
    ForEachLayout(&Elements::SetScoreMeterFill, argFraction);
}

void BubbleGameScreenHeaderController::SetScoreMeterNumStars(int argCount)
{
    ForEachLayout(&Elements::SetScoreMeterNumStars, argCount);
}

void BubbleGameScreenHeaderController::SetScoreText(int argScore)
{
    ForEachLayout(&Elements::SetScoreText, argScore);
}

void BubbleGameScreenHeaderController::SetBubblesRemainingText(const std::string& argText)
{
    ForEachLayout(&Elements::SetBubblesRemainingText, argText);
}

TweenerPtr BubbleGameScreenHeaderController::GetScoreMeterTween(int argFromScore, int argToScore,
                                                                int argFromBubbles, int argToBubbles,
                                                                float argDelay, float argDuration)
{
    const auto count = [=, this, fullScale = static_cast<float>(FullScaleOfScoreMeter())](float factor) {
        const auto between = [t = Clamp01(factor)](int from, int to) {
            return static_cast<float>(from) + t * static_cast<float>(to - from);
        };
        SetScoreMeterFill(between(argFromScore, argToScore) / fullScale);
        SetScoreText(static_cast<int>(between(argFromScore, argToScore)));
        SetBubblesRemainingText(std::to_string(RoundToInt(between(argFromBubbles, argToBubbles))));
    };
    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(KESGenericTweener::Create(Listener<float>(*this, count), {.duration = argDuration}));

    const auto& starPrefab = BubbleUIAnimationParameters::instance().starEarnedAnimationPrefab;
    const BubbleScore& score = BubbleGameLogic::instance->Score();
    const BubbleScore::StarThresholds thresholds = score.GetStarThresholds();
    for (int star = score.GetStarCountForScore(argFromScore);
         starPrefab && star < score.GetStarCountForScore(argToScore); ++star) {
        const float crossing = static_cast<float>(thresholds[star] - argFromScore) /
                               static_cast<float>(argToScore - argFromScore);
        if (auto* celebration = starPrefab->Instantiate<BubbleStarEarnedAnimation>())
            sequence->AddTweener(celebration->GetStarEarnedTween(star, Clamp01(crossing) * argDuration));
    }
    return std::make_shared<KESSequenceTweener>(sequence, argDelay);
}

// Stars.

int BubbleGameScreenHeaderController::FullScaleOfScoreMeter() const
{
    // A level or a save may set any threshold.
    const std::int64_t lastStar = BubbleGameLogic::instance->Score().GetStarThresholds().back();
    return static_cast<int>(
        std::clamp<std::int64_t>(lastStar + scoreMeterEndBufferPoints, 1, std::numeric_limits<int>::max()));
}

BubbleGameScreenHeaderController::StarPositions
BubbleGameScreenHeaderController::GetNormalizedScoreMeterStarPositions() const
{
    const BubbleScore::StarThresholds thresholds = BubbleGameLogic::instance->Score().GetStarThresholds();
    StarPositions positions;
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

RectTransform* BubbleGameScreenHeaderController::GetStarContainerTransformForIndex(int argStarIndex) const
{
    return DisplayedLayout<Elements>().GetStarContainerTransformForIndex(argStarIndex);
}

Image* BubbleGameScreenHeaderController::GetStarImageForIndex(int argStarIndex) const
{
    return DisplayedLayout<Elements>().GetStarImageForIndex(argStarIndex);
}

void BubbleGameScreenHeaderController::UpdateForColorScheme(const BubbleScreenColorScheme& argScheme)
{
    ForEachLayout(&Elements::UpdateForColorScheme, argScheme);
}

bool BubbleGameScreenHeaderController::BlocksButtons(float argScreenX, float argScreenY,
                                                     const Camera& argUICamera) const
{
    const auto isHit = [&](HeaderButton which) {
        const Button* button = GetButton(which);
        return button && RectangleContainsScreenPoint(button->GetRectTransform(), {argScreenX, argScreenY},
                                                      argUICamera);
    };
    return isHit(HeaderButton::Left) || isHit(HeaderButton::MidLeft);
}

void BubbleGameScreenHeaderController::Describe(FieldVisitor& fields)
{
    BubbleHeaderController::Describe(fields);
    VORPEX_FIELDS(fields, scoreMeterEndBufferPoints);
}

} // namespace vorpex
