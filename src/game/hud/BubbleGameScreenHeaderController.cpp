#include "game/hud/BubbleGameScreenHeaderController.h"

#include "engine/level/BubbleBoard.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/Button.h"

#include <algorithm>

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(BubbleGameScreenHeaderController);
using HeaderElements = BubbleGameScreenHeaderElements;
} // namespace

void BubbleGameScreenHeaderController::ForEachGameLayout(
    const std::function<void(HeaderElements&)>& argAction) const
{
    ForEachLayout(
        [&argAction](DOVHeaderElements& layout) { argAction(dynamic_cast<HeaderElements&>(layout)); });
}

HeaderElements* BubbleGameScreenHeaderController::CurrentElement() const
{
    return dynamic_cast<HeaderElements*>(currentlyDisplayedElement());
}

void BubbleGameScreenHeaderController::Init(const KESLayout& argCurrentLayout,
                                            const KESLayout& argSupportedLayouts)
{
    DOVHeaderController::Init(argCurrentLayout, argSupportedLayouts);
    ForEachGameLayout([this](HeaderElements& layout) {
        layout.SetController(*this);
        layout.Object().SetParent(&safeAreaContainer->Object(), SceneObject::Pose::KeepLocal);
        layout.GetRectTransform().SetPivot({0.5f, 0.5f});
        layout.GetRectTransform().Stretch();
    });
    ResetScoreMeter();
    SetGoalsFeatureUIVisible(true);
}

void BubbleGameScreenHeaderController::HandleLayoutChanged(const KESLayout& argLayout)
{
    DOVHeaderController::HandleLayoutChanged(argLayout);
    UpdateScoreMeterStarPositions();
}

void BubbleGameScreenHeaderController::SetHeaderHeight(float argTotalHeight, float argSafeAreaTopOffset)
{
    safeAreaContainer->SetAnchoredPosition({0, -argSafeAreaTopOffset});
    safeAreaContainer->SetSizeDelta({0, argTotalHeight - argSafeAreaTopOffset});
    UpdateScoreMeterStarPositions();
}

// What the session says now.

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
    SetBubblesRemainingText(
        session.IsGameInProgress() ? std::to_string(session.ActiveBoardModel()->GetNumBubbles()) : "0");
}

// Values of one's own.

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
    ForEachGameLayout([=](HeaderElements& layout) { layout.SetScoreMeterFill(argFraction); });
}

void BubbleGameScreenHeaderController::SetScoreMeterNumStars(int argCount)
{
    ForEachGameLayout([=](HeaderElements& layout) { layout.SetScoreMeterNumStars(argCount); });
}

void BubbleGameScreenHeaderController::SetScoreText(int argScore)
{
    ForEachGameLayout([=](HeaderElements& layout) { layout.SetScoreText(argScore); });
}

void BubbleGameScreenHeaderController::SetBubblesRemainingText(const std::string& argText)
{
    ForEachGameLayout([&](HeaderElements& layout) { layout.SetBubblesRemainingText(argText); });
}

TweenerPtr BubbleGameScreenHeaderController::GetScoreMeterTween(int argFromScore, int argToScore,
                                                                int argFromBubbles, int argToBubbles,
                                                                float argDelay, float argDuration)
{
    HeaderElements* shown = CurrentElement();
    return shown ? shown->GetScoreMeterTween(argFromScore, argToScore, argFromBubbles, argToBubbles, argDelay,
                                             argDuration)
                 : nullptr;
}

// Stars.

int BubbleGameScreenHeaderController::FullScaleOfScoreMeter() const
{
    const int lastStar = BubbleGameLogic::instance->Score().GetStarThresholds().back();
    return std::max(lastStar + scoreMeterEndBufferPoints, 1);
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
    ForEachGameLayout([&](HeaderElements& layout) { layout.UpdateScoreMeterStarPositions(positions); });
}

void BubbleGameScreenHeaderController::ResetScoreMeterStarContainers()
{
    ForEachGameLayout([](HeaderElements& layout) { layout.ResetStarContainers(); });
}

RectTransform* BubbleGameScreenHeaderController::GetStarContainerTransformForIndex(int argStarIndex) const
{
    const HeaderElements* shown = CurrentElement();
    return shown ? shown->GetStarContainerTransformForIndex(argStarIndex) : nullptr;
}

Image* BubbleGameScreenHeaderController::GetStarImageForIndex(int argStarIndex) const
{
    const HeaderElements* shown = CurrentElement();
    return shown ? shown->GetStarImageForIndex(argStarIndex) : nullptr;
}

// Goals.

void BubbleGameScreenHeaderController::SetGoalsCheckMarkCompleteStatus(bool argIsComplete)
{
    ForEachGameLayout([=](HeaderElements& layout) { layout.SetGoalsCheckMarkCompleteStatus(argIsComplete); });
}

void BubbleGameScreenHeaderController::SetGoalsFeatureUIVisible(bool argIsVisible)
{
    ForEachGameLayout([=](HeaderElements& layout) { layout.SetGoalsFeatureUIVisible(argIsVisible); });
}

RectTransform* BubbleGameScreenHeaderController::GoalsButtonCheckmarkRectTransform() const
{
    const HeaderElements* shown = CurrentElement();
    return shown ? shown->GoalsButtonCheckmarkRectTransform() : nullptr;
}

void BubbleGameScreenHeaderController::UpdateForColorScheme(const BubbleScreenColorScheme& argScheme)
{
    if (backgroundImage)
        backgroundImage->color = argScheme.gameplayHeaderBackgroundColor;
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
    DOVHeaderController::Describe(fields);
    VORPEX_FIELDS(fields, safeAreaContainer, scoreMeterEndBufferPoints, backgroundImage);
}

} // namespace vorpex
