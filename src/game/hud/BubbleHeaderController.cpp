#include "game/hud/BubbleHeaderController.h"

#include "game/hud/BubbleHeaderElements.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

void BubbleHeaderController::Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts)
{
    DOVHeaderController::Init(argCurrentLayout, argSupportedLayouts);
    ForEachLayout(&BubbleHeaderElements::FillContainer, *safeAreaContainer);
    SetGoalsFeatureUIVisible(true);
}

void BubbleHeaderController::SetHeaderHeight(float argTotalHeight, float argSafeAreaTopOffset)
{
    safeAreaContainer->SetAnchoredPosition({0, -argSafeAreaTopOffset});
    safeAreaContainer->SetSizeDelta({0, argTotalHeight - argSafeAreaTopOffset});
}

void BubbleHeaderController::SetGoalsCheckMarkCompleteStatus(bool argIsComplete)
{
    ForEachLayout(&BubbleHeaderElements::SetGoalsCheckMarkCompleteStatus, argIsComplete);
}

void BubbleHeaderController::SetGoalsFeatureUIVisible(bool argIsVisible)
{
    ForEachLayout(&BubbleHeaderElements::SetGoalsFeatureUIVisible, argIsVisible);
}

RectTransform* BubbleHeaderController::GoalsButtonCheckmarkRectTransform() const
{
    return DisplayedLayout<BubbleHeaderElements>().GoalsButtonCheckmarkRectTransform();
}

void BubbleHeaderController::Describe(FieldVisitor& fields)
{
    DOVHeaderController::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, safeAreaContainer);
}

} // namespace vorpex
