#pragma once

#include "core/ui/KESPopup.h"
#include "framework/ui/paged/DOVPaginatedPopupElements.h"

namespace vorpex
{

/// A popup that shows its pages one at a time: tutorials and explanations. Templates begin with
/// ui/PagedLayout. Never dismisses itself: its close actions do that.
class DOVPaginatedPopupController : public KESPopup<DOVPaginatedPopupElements>
{
public:
    void SetHeader(const std::string& text);
    /// Adds an action for the close button, the back key and a tap on the dimmer.
    void SetOnCloseButtonPressed(const Listener<>& action) { onCloseButtonPressed += action; }
    /// These replace the action. It runs after the turn, also that of a drag.
    void SetOnNextButtonPressed(Listener<> action) { onNextButtonPressed = std::move(action); }
    void SetOnPreviousButtonPressed(Listener<> action) { onPrevButtonPressed = std::move(action); }

    void ShowPage(int index);
    int GetCurrentPageIndex() const { return DisplayedLayout().GetCurrentPageIndex(); }
    int GetPageCount() const { return DisplayedLayout().GetPageCount(); }
    CanvasGroup& GetCanvasGroupRoot() const { return RootGroup(); }

    /// While the close button is off, so are the back key and the dimmer.
    virtual void SetCloseButtonInteractable(bool isInteractable);
    bool CanBeDismissed() const;

    virtual void OnCloseButtonPressed();
    virtual void OnNextButtonPressed();
    virtual void OnPreviousButtonPressed();

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    bool HandleBackButtonPressed() override;
    /// The view stack asks only once, while CanBeDismissed may change.
    bool clickingDimmerDismissesView() override { return true; }
    void ViewDismissedByClickingDimmer() override { OnCloseButtonPressed(); }

private:
    void TurnPage(void (Elements::*turn)(), const Listener<>& onTurned);

    ListenerList<> onCloseButtonPressed;
    Listener<> onNextButtonPressed;
    Listener<> onPrevButtonPressed;
};

} // namespace vorpex
