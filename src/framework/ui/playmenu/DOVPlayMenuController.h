#pragma once

#include "core/ui/KESPopup.h"
#include "framework/ui/playmenu/DOVPlayMenuElements.h"

namespace vorpex
{

/// The list of the ways to begin a game. Made once and shown many times. It never dismisses itself: the
/// callbacks of its buttons do that.
class DOVPlayMenuController : public KESPopup<DOVPlayMenuElements>
{
public:
    KESEvent<> onViewWillShow;

    void ConfigureWithButtons(const std::vector<DOVPlayButtonConfig>& configs);
    void SetButtonCallback(const Listener<>& callback, PlayButtonId id);
    void SetButtonSprite(const std::shared_ptr<Sprite>& sprite, PlayButtonId id);
    void SetButtonInteractability(bool canInteract, const std::vector<PlayButtonId>& ids);
    void SetButtonVisibility(bool isVisible, const std::vector<PlayButtonId>& ids);
    /// Shows the weekly event's badge on this button, while the event has deals left.
    void SetupWeeklyEventsBadgeForId(PlayButtonId id);
    /// For the cancel button, and for a tap beside the menu.
    void SetCancelButtonCallback(Listener<> callback) { onCancelCallback = std::move(callback); }

    void ViewWillBeShown() override { onViewWillShow.Trigger(); }
    void ViewWasDismissed() override {}
    bool clickingDimmerDismissesView() override { return true; }
    void ViewDismissedByClickingDimmer() override { Cancel(); }

private:
    void Cancel() const { onCancelCallback(); }

    Listener<> onCancelCallback;
};

} // namespace vorpex
