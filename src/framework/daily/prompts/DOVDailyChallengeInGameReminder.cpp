/*
 * Offers the newest challenge to a player who is in the game before the day's notification is due.
 * AttemptToShow asks ShouldShow, and Show then opens the box and notes today's date. That date is
 * saved, so a restart on the same day does not bring the reminder back.
 */
#include "framework/daily/prompts/DOVDailyChallengeInGameReminder.h"

#include "core/localization/LocKeys.h"
#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
#include "core/ui/KESUIManager.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/prompts/DailyPrompt.h"

namespace vorpex
{

// Runs when the player says yes, and asks for the date only then, not when the box opens.
static void PlayNewestChallenge()
{
    DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    KESUIManager::instance->DismissAllViewsImmediately();
    daily.PlayDailyChallengeGame(daily.GetFurthestPlayableDateInTheFuture());
}

bool DOVDailyChallengeInGameReminder::AttemptToShow()
{
    if (!ShouldShow())
        return false;
    Show();
    return true;
}

bool DOVDailyChallengeInGameReminder::ShouldShow() const
{
    const DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    const DateTime today = KESDateTime::Today();
    if (lastDisplayedDate == today || daily.uiLastShown.Date() == today)
        return false;
    // The reminder is for a notification still to come. With one due at 18:00 it can show up to
    // 18:00 exactly, but not after.
    if (!daily.IsNotificationScheduledForDate(today) ||
        KESDateTime::Now() > daily.GetNotificationTimeForDate(today))
        return false;
    // With today's challenge done, there must be another date to offer, so the furthest playable
    // one has to differ from today.
    return !daily.HasChallengeBeenCompleted(today) || daily.GetFurthestPlayableDateInTheFuture() != today;
}

void DOVDailyChallengeInGameReminder::Show()
{
    const DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    DailyPrompt{.header = LocKey::DOV_DAILY_CHALLENGE_IN_GAME_REMINDER_TITLE,
                .body = daily.jeweledCrownReminderMessageBoxBodyText(),
                .icon = daily.jeweledCrownMessageBoxIcon(),
                .button1 = {LocKey::DOV_DAILY_CHALLENGE_IN_GAME_REMINDER_NO},
                .button2 = {LocKey::DOV_DAILY_CHALLENGE_IN_GAME_REMINDER_YES, DailyPrompt::GREEN,
                            Bind<&PlayNewestChallenge>()}}
        .Show();
    // Set here and not in AttemptToShow, so a direct call of Show uses up the day too.
    lastDisplayedDate = KESDateTime::Today();
}

void DOVDailyChallengeInGameReminder::ListSaved(Saved& save)
{
    save("LastDisplayedDate", lastDisplayedDate);
}

} // namespace vorpex
