#pragma once

#include "core/containers/KESEvent.h"
#include "core/managers/KESISaveable.h"

namespace vorpex
{

/// The system's question whether ads may track the player, with an explanation of our own before it. This
/// platform has no such question, so AttemptToShow never shows anything.
class DOVUserTrackingPopup : public Referable, public KESISaveable
{
public:
    KESEvent<> onPrePopupShown;
    KESEvent<> onPrePopupClicked;
    KESEvent<> onPopupComplete; // the advertising id has been fetched anew

    bool ShouldShow() const { return false; }
    /// False when nothing is shown; the callback isn't called then.
    bool AttemptToShow(Listener<> onPopupDismissed, bool shouldShowPrePopup);
    /// Our own explanation; ShowPopup follows when it is dismissed.
    void ShowPrePopup();
    void ShowPopup();
    std::string GetPrePopupBody() const;

    void ListSaved(Saved& save) override;

private:
    void HandlePopupComplete();

    bool hasShownPopup = false;
    Listener<> popupDismissedCallback;
};

} // namespace vorpex
