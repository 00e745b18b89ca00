#pragma once

#include "core/containers/KESEvent.h"
#include "framework/prompts/ReminderOffer.h"

namespace vorpex
{

/// Offers to switch the daily challenge's reminders on.
class DOVDailyChallengeNotificationPrompt : public ReminderOffer, public Referable
{
public:
    /// The number tells the prompt's first, second and third showing.
    enum class AnalyticType {
        NotificationPrompt1,
        NotificationPrompt2,
        NotificationPrompt3,
        NotificationYes1,
        NotificationYes2,
        NotificationYes3
    };

    KESEvent<AnalyticType> sendAnalytic;

    bool AttemptToShow();
    bool ShouldShow() const;
    using ReminderOffer::ShouldShow;
    virtual void Show();

private:
    void Accept();
    void SendAnalytic(AnalyticType ofFirstShowing, int showing);
};

} // namespace vorpex
