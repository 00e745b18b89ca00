/*
 * Warns that last month's challenges are about to close and offers to play one. AttemptToShow
 * checks the conditions, marks the warning as shown for this run and calls Show, which notes the
 * time and opens the box. Only that time is saved; it spaces the warnings across runs. The yes
 * button leads to PlayExpiringMonth, which picks the day when pressed.
 */
#include "framework/daily/prompts/DOVDailyChallengeMonthExpirationNotification.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/localization/KESLocalization.h"
#include "core/localization/LocKeys.h"
#include "core/managers/Saved.h"
#include "core/ui/KESUIManager.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/prompts/DailyPrompt.h"

namespace vorpex
{

static void PlayExpiringMonth()
{
    DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    const DateTime oldestMonth = daily.GetFurthestPlayableDateInThePast(KESDateTime::Now());
    const DateTime day = daily.GetBestAvailableDailyChallengeDateInMonth(oldestMonth);
    // If the day picked is already completed, no game is dealt and the open views stay.
    if (daily.HasChallengeBeenCompleted(day))
        return;
    KESUIManager::instance->DismissAllViewsImmediately();
    daily.PlayDailyChallengeGame(day);
}

bool DOVDailyChallengeMonthExpirationNotification::AttemptToShow(DateTime currentDate)
{
    if (!ShouldShow(currentDate))
        return false;
    // Show leaves this flag alone, so a direct call of Show does not count as this run's warning,
    // though it still moves lastDayShown.
    hasShown = true;
    Show();
    return true;
}

bool DOVDailyChallengeMonthExpirationNotification::ShouldShow(DateTime currentDate) const
{
    const DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    // Today is not counted: on 24 January 31 - 24 = 7 is within the limit, on 23 January 8 is not,
    // and a month's last day gives 0.
    const int daysLeft = DateTime::DaysInMonth(currentDate.Year(), currentDate.Month()) - currentDate.Day();
    // Crowns are counted in the current month, but the trophy is last month's, and gold there
    // rules the warning out. Days with 7 to 0 left span eight days, fewer than the 10 between
    // warnings, so a restart does not bring a second one at the same month's end.
    return !hasShown && !KESAppSessionInfo::isFreshInstall &&
           daily.GetNumCrownsEarnedInMonth(currentDate) >= MINIMUM_COMPLETED_CHALLENGES_FOR_WARNING &&
           daysLeft <= MAX_DAYS_LEFT_IN_MONTH && !KESUIManager::instance->IsShowingUI<KESIPopup>() &&
           (currentDate - KESDateTime::AtLatest(lastDayShown)).TotalDays() >= MIN_DAYS_BETWEEN_WARNINGS &&
           daily.GetTrophyTypeEarnedInMonth(currentDate.AddMonths(-1)) != DOVDailyChallengeTrophyType::Gold;
}

void DOVDailyChallengeMonthExpirationNotification::Show()
{
    const DateTime now = KESDateTime::Now();
    lastDayShown = now;
    // The message names the months on either side of this one: in March, February and April.
    DailyPrompt{.header = LocKey::DOV_DAILY_CHALLENGES_EXPIRATION_HEADER,
                .body = LocStringExtentions::Format(LocKey::DOV_DAILY_CHALLENGES_EXPIRATION_MESSAGE,
                                                    KESLocalization::GetMonthName(now.AddMonths(-1).Month()),
                                                    KESLocalization::GetMonthName(now.AddMonths(1).Month())),
                .icon = "img_messagebox_warning",
                .button1 = {LocKey::DOV_DAILY_CHALLENGES_EXPIRATION_DISMISS_BUTTON},
                .button2 = {LocKey::DOV_DAILY_CHALLENGES_EXPIRATION_AFFIRM_BUTTON, DailyPrompt::GREEN,
                            Bind<&PlayExpiringMonth>()}}
        .Show();
    // Holds the offer of notifications back until this time tomorrow, so that it does not follow
    // right after this warning.
    DOVDailyChallengeManager::instance->notificationPrompt.ForbidPromptUntilDate(now.AddDays(1));
}

void DOVDailyChallengeMonthExpirationNotification::ListSaved(Saved& save)
{
    save("DAILY_CHALLENGE_EXPIRATION_NOTIFICATION_LAST_SHOWN", lastDayShown);
}

} // namespace vorpex
