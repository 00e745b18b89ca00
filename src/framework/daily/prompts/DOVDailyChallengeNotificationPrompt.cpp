/*
 * Offers to switch notifications on, with ReminderOffer deciding when the offer is due and
 * counting the showings. AttemptToShow reports the showing and then opens the box; Accept enables
 * the notifications and reports which showing was accepted.
 */
#include "framework/daily/prompts/DOVDailyChallengeNotificationPrompt.h"

#include "core/localization/LocKeys.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/prompts/DailyPrompt.h"

namespace vorpex
{

bool DOVDailyChallengeNotificationPrompt::AttemptToShow()
{
    if (!ShouldShow())
        return false;
    // Show has not counted this showing yet, hence the + 1.
    SendAnalytic(AnalyticType::NotificationPrompt1, numTimesDisplayed + 1);
    Show();
    return true;
}

bool DOVDailyChallengeNotificationPrompt::ShouldShow() const
{
    return IsDue(DOVDailyChallengeManager::instance->notificationsEnabled);
}

void DOVDailyChallengeNotificationPrompt::Show()
{
    DailyPrompt{.header = LocKey::DOV_DAILY_CHALLENGE_NOTIFICATION_PROMPT_TITLE,
                .body = LocStringExtentions::Get(LocKey::DOV_DAILY_CHALLENGE_NOTIFICATION_PROMPT_TEXT),
                .icon = "img_messagebox_thumbs_up",
                .button1 = {LocKey::DOV_DAILY_CHALLENGE_NOTIFICATION_PROMPT_NO},
                .button2 = {LocKey::DOV_DAILY_CHALLENGE_NOTIFICATION_PROMPT_YES, DailyPrompt::BLUE,
                            Bind<&DOVDailyChallengeNotificationPrompt::Accept>(*this)}}
        .Show();
    CountShowing();
}

void DOVDailyChallengeNotificationPrompt::Accept()
{
    DOVDailyChallengeManager::instance->EnableNotifications({}, "Intro");
    // The showing has been counted by now, so the number goes in as it is.
    SendAnalytic(AnalyticType::NotificationYes1, numTimesDisplayed);
}

void DOVDailyChallengeNotificationPrompt::SendAnalytic(AnalyticType ofFirstShowing, int showing)
{
    // Needs each group of three to stand in order without gaps: showing 2 from NotificationYes1,
    // which is 3, gives 3 + 2 - 1 = 4, NotificationYes2. Without the limit, a fourth prompt would
    // be sent as NotificationYes1.
    if (showing >= 1 && showing <= MAX_NUM_TIMES_SHOWN)
        sendAnalytic.Trigger(static_cast<AnalyticType>(static_cast<int>(ofFirstShowing) + showing - 1));
}

} // namespace vorpex
