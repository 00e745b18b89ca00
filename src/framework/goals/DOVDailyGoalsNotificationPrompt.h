// Invites the player to switch on reminders of new goals: three times at most, a week apart.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/managers/KESISaveable.h"
#include "platform/base/DateTime.h"

namespace vorpex
{
class DOVMessageBoxController;

class DOVDailyGoalsNotificationPrompt : public Referable, public KESISaveable
{
public:
    static constexpr int MAX_NUM_TIMES_SHOWN = 3;
    static constexpr int MIN_DAYS_BETWEEN_PROMPTS = 7;

    KESEvent<> onPromptShown;
    KESEvent<> onPromptAccepted; // and the device allows it
    KESEvent<> onPromptDeclined;

    /// False when it isn't due; the callback is then never called.
    bool AttemptToShow(Listener<> argOnCloseCallback);
    bool ShouldShow() const;
    static bool ShouldShow(int argNumTimesDisplayed, bool argNotificationsEnabled, DateTime argCurrTime,
                           DateTime argEarliestDisplayDate, DateTime argLastTimeDisplayed);
    void Show(Listener<> argOnDismissedCallback);
    /// Never brings the date forward.
    void ForbidPromptUntilDate(DateTime argAllowedDate);

    void SaveMyData(KESIStorageWriter& argWriter) override;
    void LoadMyData(KESIStorageReader& argReader) override;

protected:
    /// Null when its template is missing.
    virtual DOVMessageBoxController* CreateMessageBox(Listener<> argOnDismissedCallback);
    // The two answers.
    Listener<> Accept();
    Listener<> Decline();

private:
    int numTimesDisplayed = 0;
    DateTime lastTimeDisplayed;
    DateTime earliestDisplayDate;
};

} // namespace vorpex
