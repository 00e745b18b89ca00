/*
 * Passes each call on to the header's layouts. Setters and changes of hand go to every layout, so
 * one that is hidden now is already right when it comes to be displayed, while the two questions
 * are answered by the displayed layout alone. Nothing about the buttons is kept here.
 */
#include "framework/ui/DOVHeaderController.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVHeaderController);

void DOVHeaderController::SetButtonVisible(HeaderButton argButton, bool argIsVisible)
{
    ForEachLayout(&Elements::SetButtonVisible, argButton, argIsVisible);
}

void DOVHeaderController::SetButtonCallback(HeaderButton argButton, Listener<> argAction)
{
    ForEachLayout(&Elements::SetButtonCallback, argButton, argAction);
}

void DOVHeaderController::SetButtonSprite(HeaderButton argButton, std::shared_ptr<Sprite> argSprite)
{
    ForEachLayout(&Elements::SetButtonImage, argButton, argSprite);
}

void DOVHeaderController::SetAllButtonsInteractable(bool argAllow)
{
    ForEachLayout(&Elements::SetAllButtonsInteractable, argAllow);
}

Button* DOVHeaderController::GetButton(HeaderButton argButton) const
{
    // Null when the displayed layout lacks this button, even if another layout has it.
    return DisplayedLayout().GetButton(argButton);
}

bool DOVHeaderController::BlocksScreenPoint(Vector2 argScreenPoint, const Camera& argUICamera) const
{
    return DisplayedLayout().BlocksScreenPoint(argScreenPoint, argUICamera);
}

void DOVHeaderController::HandleLayoutChanged(const KESLayout& argLayout)
{
    // The base handles the new layout first; only then do the elements place their buttons.
    KESMultiLayoutUI::HandleLayoutChanged(argLayout);
    ForEachLayout(&Elements::HandleLayoutChanged, argLayout);
}

void DOVHeaderController::HandleHandednessChanged(KESHandedness argHandedness)
{
    ForEachLayout(&Elements::HandleHandednessChanged, argHandedness);
}

} // namespace vorpex
