/*
 * Fits a header layout into the controller's container and treats the mid-left button as the goals
 * button, whose visibility and check mark are set here.
 */
#include "game/hud/BubbleHeaderElements.h"

#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

void BubbleHeaderElements::FillContainer(RectTransform& container)
{
    // The parent is set before stretching, since the stretch refers to the parent's rectangle.
    Object().SetParent(&container.Object(), SceneObject::Pose::KeepLocal);
    GetRectTransform().SetPivot({0.5f, 0.5f});
    GetRectTransform().Stretch();
}

void BubbleHeaderElements::SetGoalsFeatureUIVisible(bool isVisible)
{
    SetButtonVisible(HeaderButton::MidLeft, isVisible);
}

void BubbleHeaderElements::SetGoalsCheckMarkCompleteStatus(bool isComplete)
{
    SetButtonImage(HeaderButton::MidLeft,
                   isComplete ? goalsCheckMarkCompleteSprite : goalsCheckMarkIncompleteSprite);
}

RectTransform* BubbleHeaderElements::GoalsButtonCheckmarkRectTransform() const
{
    // Null when the layout has no such button or the button has no target graphic, so callers must
    // check.
    const Button* button = GetButton(HeaderButton::MidLeft);
    const Graphic* image = button ? button->targetGraphic.Get() : nullptr;
    return image ? &image->GetRectTransform() : nullptr;
}

void BubbleHeaderElements::Describe(FieldVisitor& fields)
{
    DOVHeaderElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, goalsCheckMarkIncompleteSprite, goalsCheckMarkCompleteSprite);
}

} // namespace vorpex
