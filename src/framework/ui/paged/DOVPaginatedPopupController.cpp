/*
 * Passes the popup's calls on to its layouts, so that all of them stand on the same page, while
 * questions go to the displayed layout alone. Presses and drags in a layout come back here as
 * actions, and TurnPage then turns every layout. Closing by button, back key or dimmer passes
 * through OnCloseButtonPressed, which asks CanBeDismissed first.
 */
#include "framework/ui/paged/DOVPaginatedPopupController.h"

#include "framework/audio/DOVAudioManager.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVPaginatedPopupController);

void DOVPaginatedPopupController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESPopup::Init(currentLayout, supportedLayouts);
    ForEachLayout(&Elements::Init, Bind<&DOVPaginatedPopupController::OnCloseButtonPressed>(*this),
                  Bind<&DOVPaginatedPopupController::OnNextButtonPressed>(*this),
                  Bind<&DOVPaginatedPopupController::OnPreviousButtonPressed>(*this));
}

void DOVPaginatedPopupController::SetHeader(const std::string& text)
{
    ForEachLayout(&Elements::SetHeaderText, text);
}

void DOVPaginatedPopupController::ShowPage(int index)
{
    ForEachLayout(&Elements::ShowPage, index);
}

void DOVPaginatedPopupController::OnNextButtonPressed()
{
    TurnPage(&Elements::ShowNextPage, onNextButtonPressed);
}

void DOVPaginatedPopupController::OnPreviousButtonPressed()
{
    TurnPage(&Elements::ShowPreviousPage, onPrevButtonPressed);
}

void DOVPaginatedPopupController::TurnPage(void (Elements::*turn)(), const Listener<>& onTurned)
{
    // Checked before any layout turns: the displayed one would ignore the turn during its
    // cross-fade while others might accept it, and their pages would drift apart.
    if (DisplayedLayout().IsAnimatingNextPage())
        return;
    ForEachLayout(turn);
    // Runs after the turn, so the action reads the new page index.
    onTurned();
    DOVAudioManager::Sounds().defaultButtonTapSound.Play();
}

void DOVPaginatedPopupController::SetCloseButtonInteractable(bool isInteractable)
{
    ForEachLayout(&Elements::SetCloseButtonInteractable, isInteractable);
}

bool DOVPaginatedPopupController::CanBeDismissed() const
{
    const Button* close = DisplayedLayout().GetCloseButton();
    // A layout without a close button can be dismissed at any time.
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
    // True even when closing was refused.
    return true;
}

} // namespace vorpex
