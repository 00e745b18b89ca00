#include "framework/ui/paged/DOVPaginatedPopupController.h"

#include "framework/audio/DOVAudioManager.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVPaginatedPopupController);

void DOVPaginatedPopupController::Init(const KESLayout& argCurrentLayout,
                                       const KESLayout& argSupportedLayouts)
{
    KESPopup::Init(argCurrentLayout, argSupportedLayouts);
    ForEachLayout(&Elements::Init, Bind<&DOVPaginatedPopupController::OnCloseButtonPressed>(*this),
                  Bind<&DOVPaginatedPopupController::OnNextButtonPressed>(*this),
                  Bind<&DOVPaginatedPopupController::OnPreviousButtonPressed>(*this));
}

void DOVPaginatedPopupController::SetHeader(const std::string& argText)
{
    ForEachLayout(&Elements::SetHeaderText, argText);
}

void DOVPaginatedPopupController::ShowPage(int argIndex)
{
    ForEachLayout(&Elements::ShowPage, argIndex);
}

void DOVPaginatedPopupController::OnNextButtonPressed()
{
    TurnPage(&Elements::ShowNextPage, onNextButtonPressed);
}

void DOVPaginatedPopupController::OnPreviousButtonPressed()
{
    TurnPage(&Elements::ShowPreviousPage, onPrevButtonPressed);
}

void DOVPaginatedPopupController::TurnPage(void (Elements::*argTurn)(), const Listener<>& argOnTurned)
{
    if (DisplayedLayout().IsAnimatingNextPage())
        return;
    ForEachLayout(argTurn);
    argOnTurned();
    DOVAudioManager::Sounds().defaultButtonTapSound.Play();
}

void DOVPaginatedPopupController::SetCloseButtonInteractable(bool argIsInteractable)
{
    ForEachLayout(&Elements::SetCloseButtonInteractable, argIsInteractable);
}

bool DOVPaginatedPopupController::CanBeDismissed() const
{
    const Button* close = DisplayedLayout().GetCloseButton();
    return !close || close->IsSwitchedOn();
}

void DOVPaginatedPopupController::OnCloseButtonPressed()
{
    if (CanBeDismissed())
        onCloseButtonPressed();
}

bool DOVPaginatedPopupController::HandleBackButtonPressed()
{
    OnCloseButtonPressed();
    return true;
}

} // namespace vorpex
