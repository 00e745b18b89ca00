#include "framework/ui/DOVHeaderController.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVHeaderController);

void DOVHeaderController::SetButtonVisible(HeaderButton argButton, bool argIsVisible)
{
    ForEachLayout([&](DOVHeaderElements& layout) { layout.SetButtonVisible(argButton, argIsVisible); });
}

void DOVHeaderController::SetButtonCallback(HeaderButton argButton, Listener<> argAction)
{
    ForEachLayout([&](DOVHeaderElements& layout) { layout.SetButtonCallback(argButton, argAction); });
}

void DOVHeaderController::SetButtonSprite(HeaderButton argButton, std::shared_ptr<Sprite> argSprite)
{
    ForEachLayout([&](DOVHeaderElements& layout) { layout.SetButtonImage(argButton, argSprite); });
}

void DOVHeaderController::SetAllButtonsInteractable(bool argAllow)
{
    ForEachLayout([&](DOVHeaderElements& layout) { layout.SetAllButtonsInteractable(argAllow); });
}

Button* DOVHeaderController::GetButton(HeaderButton argButton) const
{
    const DOVHeaderElements* shown = currentlyDisplayedElement();
    return shown ? shown->GetButton(argButton) : nullptr;
}

bool DOVHeaderController::BlocksScreenPoint(Vector2 argScreenPoint, const Camera& argUICamera) const
{
    const DOVHeaderElements* shown = currentlyDisplayedElement();
    return shown && shown->BlocksScreenPoint(argScreenPoint, argUICamera);
}

void DOVHeaderController::HandleLayoutChanged(const KESLayout& argLayout)
{
    KESMultiLayoutUI::HandleLayoutChanged(argLayout);
    ForEachLayout([&](DOVHeaderElements& layout) { layout.HandleLayoutChanged(argLayout); });
}

void DOVHeaderController::HandleHandednessChanged(KESHandedness argHandedness)
{
    ForEachLayout([&](DOVHeaderElements& layout) { layout.HandleHandednessChanged(argHandedness); });
}

} // namespace vorpex
