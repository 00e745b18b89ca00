/*
 * Places the header's layouts in a container below the notch and passes the state of the goals
 * button on to them. Init attaches the layouts to that container, after which SetHeaderHeight only
 * has to move and size the container.
 */
#include "game/hud/BubbleHeaderController.h"

#include "game/hud/BubbleHeaderElements.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

void BubbleHeaderController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    // The base class is initialised before its layouts are used.
    DOVHeaderController::Init(currentLayout, supportedLayouts);
    ForEachLayout(&BubbleHeaderElements::FillContainer, *safeAreaContainer);
    SetGoalsFeatureUIVisible(true);
}

void BubbleHeaderController::SetHeaderHeight(float totalHeight, float safeAreaTopOffset)
{
    // With a height of 200 and an offset of 60, the container moves down by 60 and gets a height
    // of 140.
    safeAreaContainer->SetAnchoredPosition({0, -safeAreaTopOffset});
    safeAreaContainer->SetSizeDelta({0, totalHeight - safeAreaTopOffset});
}

void BubbleHeaderController::SetGoalsCheckMarkCompleteStatus(bool isComplete)
{
    ForEachLayout(&BubbleHeaderElements::SetGoalsCheckMarkCompleteStatus, isComplete);
}

void BubbleHeaderController::SetGoalsFeatureUIVisible(bool isVisible)
{
    ForEachLayout(&BubbleHeaderElements::SetGoalsFeatureUIVisible, isVisible);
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
