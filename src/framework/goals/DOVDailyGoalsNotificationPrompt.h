#pragma once

#include "core/containers/KESEvent.h"
#include "framework/prompts/ReminderOffer.h"

namespace vorpex
{

class DOVMessageBoxController;

/// Invites the player to switch on reminders of new goals.
class DOVDailyGoalsNotificationPrompt : public Referable, public ReminderOffer
{
public:
    KESEvent<> onPromptShown;
    KESEvent<> onPromptAccepted; // and the device allows it
    KESEvent<> onPromptDeclined;

    /// False when it isn't due; the callback is then never called.
    bool AttemptToShow(Listener<> onCloseCallback);
    bool ShouldShow() const;
    using ReminderOffer::ShouldShow;
    void Show(Listener<> onDismissedCallback);

protected:
    /// Null when its template is missing.
    virtual DOVMessageBoxController* CreateMessageBox(Listener<> onDismissedCallback);
    Listener<> Accept();
    Listener<> Decline();
};

} // namespace vorpex
