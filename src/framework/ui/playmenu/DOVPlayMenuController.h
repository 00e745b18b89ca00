// The list of the ways to begin a game.
#pragma once

#include "core/ui/KESPopup.h"
#include "framework/ui/playmenu/DOVPlayMenuElements.h"

namespace vorpex
{

/// Made once and shown many times. It never dismisses itself: the callbacks of its buttons do that.
class DOVPlayMenuController : public KESPopup<DOVPlayMenuElements>
{
public:
    KESEvent<> onViewWillShow;

    void ConfigureWithButtons(const std::vector<DOVPlayButtonConfig>& argConfigs);
    void SetButtonCallback(const Listener<>& argCallback, PlayButtonId argId);
    void SetButtonSprite(const std::shared_ptr<Sprite>& argSprite, PlayButtonId argId);
    void SetButtonInteractability(bool argCanInteract, const std::vector<PlayButtonId>& argIds);
    void SetButtonVisibility(bool argIsVisible, const std::vector<PlayButtonId>& argIds);
    /// Shows the weekly event's badge on this button, while the event has deals left.
    void SetupWeeklyEventsBadgeForId(PlayButtonId argId);
    /// For the cancel button, and for a tap beside the menu.
    void SetCancelButtonCallback(Listener<> argCallback) { onCancelCallback = std::move(argCallback); }

    void ViewWillBeShown() override { onViewWillShow.Trigger(); }
    void ViewWasDismissed() override {}
    bool clickingDimmerDismissesView() override { return true; }
    void ViewDismissedByClickingDimmer() override { Cancel(); }

private:
    void Cancel() const { onCancelCallback(); }

    Listener<> onCancelCallback;
};

} // namespace vorpex
