/*
 * Keeps the player's daily challenge record and turns what the game reports into day statuses,
 * events, prompts and reminders. Init supplies the clock that deals, wins and reminders depend on,
 * and the first update then applies a waiting restore link and schedules the reminders again. A
 * deal stores its time, which later decides whether a win is on time or late. The record is
 * created on first use and is shared by play, saving and the merge with the cloud.
 */
#include "framework/daily/DOVDailyChallengeManager.h"

#include "core/localization/LocKeys.h"
#include "core/managers/KESIStorage.h"
#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
#include "core/time/KESITimeProvider.h"
#include "framework/daily/art/DOVDailyChallengeAudioHooks.h"
#include "framework/daily/art/DOVDailyChallengeImagesConfig.h"
#include "framework/daily/art/DOVDailyChallengeThemeConfig.h"
#include "framework/daily/art/DOVTrophyMonthConfig.h"
#include "framework/daily/prompts/DailyPrompt.h"
#include "platform/scene/Describe.h"

namespace vorpex
{
namespace
{

// Saved values are found by these strings, so changing one loses what players have stored under
// it. The cloud merge reads some of the same keys.
constexpr const char* VIEWED_FIRST_TROPHY_KEY = "DOV_DAILY_CHALLENGE_VIEWED_FIRST_TROPHY";
constexpr const char* ARCHIVE_KEY = "DOV_DAILY_CHALLENGE_ARCHIVE_DATA";
constexpr const char* VIEWED_MENU_KEY = "DOV_DAILY_CHALLENGE_VIEWED_MENU";
constexpr const char* EXPIRATION_PREFIX = "DOV_DAILY_CHALLENGE_EXPIRE_POPUP";
constexpr const char* IN_GAME_REMINDER_PREFIX = "DOV_DAILY_CHALLENGE_INGAME_POPUP";
constexpr const char* NOTIFICATION_PROMPT_PREFIX = "DOV_DAILY_CHALLENGE_NOTIFICATION_POPUP";
constexpr const char* INTRO_PREFIX = "DOV_DAILY_CHALLENGE_INTRO_POPUP";
constexpr const char* JEWELED_PROMPT_KEY = "DOV_DAILY_CHALLENGE_JEWELED_POPUP";
constexpr const char* NOTIFICATIONS_ENABLED_KEY = "DOV_DAILY_CHALLENGE_NOTIFICATIONS_ENABLED";
constexpr const char* NOTIFICATION_HOUR_KEY = "DOV_DAILY_CHALLENGE_NOTIFICATION_HOUR";
constexpr const char* NOTIFICATION_MINUTE_KEY = "DOV_DAILY_CHALLENGE_NOTIFICATION_MIN";
constexpr const char* SCHEDULED_DATE_KEY = "DailyChallengeNotificationScheduledDate";
constexpr const char* LAST_PLAYED_KEY = "DOV_DAILY_CHALLENGE_LAST_PLAYED";

} // namespace

void DOVDailyChallengeManager::Init(const KESITimeProvider& argTimeProvider)
{
    // The old pointer is null only on the first call, so calling Init again changes the clock
    // without adding the listeners twice.
    if (!std::exchange(timeProvider, &argTimeProvider)) { // a failed first update is tried again
        introPrompt.triggerAnalytic += Bind<&DOVDailyChallengeManager::HandleIntroAnalytic>(*this);
        notificationPrompt.sendAnalytic +=
            Bind<&DOVDailyChallengeManager::HandleNotificationPromptAnalytic>(*this);
    }
    RegisterNotificationChannel();
    VerifyNotificationsEligibility();
}

void DOVDailyChallengeManager::DoFirstUpdate()
{
    ApplyPendingRestore();
    // Counts from the saved day, not from today, so starting the game does not push reminders
    // back. If they were scheduled on 1 May, a start on 6 May leaves those of 8 and 31 May.
    ScheduleLocalNotificationsIfNeeded(notificationsScheduledDate); // every start clears all notifications
    // Set last, so IsInitialized stays false if a step above throws.
    hasBeenInitialized = true;
}

DateTime DOVDailyChallengeManager::Now() const
{
    if (!timeProvider)
        throw std::logic_error(
            "The daily challenge has no clock: call DOVDailyChallengeManager::Init first.");
    return timeProvider->currentTime();
}

DOVDailyChallengeArchives& DOVDailyChallengeManager::archives() const
{
    // Created on first use instead of in the constructor, where a subclass's CreateArchives could
    // not be reached yet.
    if (!dailyChallengeArchives)
        dailyChallengeArchives = CreateArchives();
    return *dailyChallengeArchives;
}

std::unique_ptr<DOVDailyChallengeArchives> DOVDailyChallengeManager::CreateArchives() const
{
    return std::make_unique<DOVDailyChallengeArchives>();
}

// What the game reports.

void DOVDailyChallengeManager::HandleDailyChallengeGameDealt(DateTime date)
{
    MarkChallengeAsViewed(date);
    // MarkChallengeAsCompleted judges by this time. Now throws without a clock, so Init must come
    // before the first deal.
    lastTimeDailyChallengePlayed = Now();
    onDailyChallengeDealt.Trigger(date);
}

void DOVDailyChallengeManager::MarkChallengeAsViewed(DateTime challengeDate)
{
    archives().SetStatusForDay(challengeDate, Status::Viewed);
}

void DOVDailyChallengeManager::MarkChallengeAsAttempted(DateTime challengeDate)
{
    archives().SetStatusForDay(challengeDate, Status::Attempted);
}

bool DOVDailyChallengeManager::MarkChallengeAsCompleted(DateTime challengeDate)
{
    if (!timeProvider) {
        KESLogger::LogError("Can't mark the challenge as completed because there is no valid time provider!");
        return false;
    }
    // Compares the day of the latest deal, not the moment of the win. The challenge of 5 May,
    // dealt that day at 23:50 and solved after midnight, is on time; dealt on 6 May, it is late.
    const bool isOnTime = lastTimeDailyChallengePlayed.Date() <= challengeDate.Date();
    return archives().SetStatusForDay(challengeDate,
                                      isOnTime ? Status::CompletedOnTime : Status::CompletedLate);
}

void DOVDailyChallengeManager::OnUIShown()
{
    onCalendarUiShown.Trigger();
    RefreshNotifications();
    // Updated last, so listeners of the event above can still read when the calendar was shown
    // before.
    uiLastShown = Now();
}

// Prompts.

bool DOVDailyChallengeManager::DisplayNonJeweledPromptIfNeeded()
{
    if (!needsToSeeNonJeweledPrompt || !archives().HasAnyChallengeWithStatus(Status::CompletedLate))
        return false;
    // Cleared before the prompt is shown, so a second call cannot show it again.
    needsToSeeNonJeweledPrompt = false;
    ShowNonJeweledPrompt();
    // Keeps the notification prompt from following on the same day.
    notificationPrompt.ForbidPromptUntilDate(KESDateTime::Today().AddDays(1));
    return true;
}

void DOVDailyChallengeManager::ShowNonJeweledPrompt()
{
    DailyPrompt{.header = LocKey::DOV_JEWELED_CROWN_PROMPT_TITLE,
                .body = LocStringExtentions::Get(LocKey::DOV_JEWELED_CROWN_PROMPT_TEXT),
                .icon = jeweledCrownMessageBoxIcon(),
                .button1 = {LocKey::DOV_JEWELED_CROWN_PROMPT_DISMISS_BUTTON, DailyPrompt::BLUE}}
        .Show();
}

std::string DOVDailyChallengeManager::jeweledCrownReminderMessageBoxBodyText() const
{
    return LocStringExtentions::Get(LocKey::DOV_DAILY_CHALLENGE_IN_GAME_REMINDER_TEXT);
}

void DOVDailyChallengeManager::HandleIntroAnalytic(DOVDailyChallengesIntroPrompter::IntroAnalytic analytic)
{
    // The order must match the values of IntroAnalytic: 1 triggers onIntroPromptPlay. A value
    // beyond the array makes at() throw.
    const std::array events{&onIntroPromptShown, &onIntroPromptPlay, &onIntroPromptDismiss};
    events.at(static_cast<std::size_t>(analytic))->Trigger();
}

void DOVDailyChallengeManager::HandleNotificationPromptAnalytic(
    DOVDailyChallengeNotificationPrompt::AnalyticType analytic)
{
    // The three prompts come first, then their three acceptances, so a value of 4 triggers
    // onNotificationPromptYes2. The order must match AnalyticType.
    const std::array events{&onNotificationPrompt1,    &onNotificationPrompt2,    &onNotificationPrompt3,
                            &onNotificationPromptYes1, &onNotificationPromptYes2, &onNotificationPromptYes3};
    events.at(static_cast<std::size_t>(analytic))->Trigger();
}

// The save.

void DOVDailyChallengeManager::ListSaved(Saved& save)
{
    save(VIEWED_FIRST_TROPHY_KEY, hasViewedFirstTrophy);
    save.AsText(
        ARCHIVE_KEY, [this] { return archives().ToJson(); },
        [this](const std::string& text) {
            // An empty text leaves the archives as they are instead of being parsed as JSON.
            if (!text.empty())
                archives().LoadFromJson(text);
        });
    save(VIEWED_MENU_KEY, hasViewedDailyChallengeMenu);
    save(EXPIRATION_PREFIX, monthExpirationNotification);
    save(IN_GAME_REMINDER_PREFIX, inGameReminder);
    save(NOTIFICATION_PROMPT_PREFIX, notificationPrompt);
    save(INTRO_PREFIX, introPrompt);
    // The default is true, so a save without this key still leaves the prompt due.
    save(JEWELED_PROMPT_KEY, needsToSeeNonJeweledPrompt, true);
    save(NOTIFICATIONS_ENABLED_KEY, notificationsEnabled);
    save.InRange(NOTIFICATION_HOUR_KEY, notificationHour, 20, 0, 23);
    save.InRange(NOTIFICATION_MINUTE_KEY, notificationMinute, 0, 0, 59);
    // DoFirstUpdate needs this day after a restart to schedule the remaining reminders.
    save(SCHEDULED_DATE_KEY, notificationsScheduledDate);
    // Saved so that a challenge dealt before a restart can still be judged on time or late.
    save(LAST_PLAYED_KEY, lastTimeDailyChallengePlayed);
}

void DOVDailyChallengeManager::MergeNewDataFromCloud(KESIStorageReader& newData, KESIStorageReader&)
{
    if (const std::string text = newData.GetString(ARCHIVE_KEY); !text.empty()) {
        // Loaded into a separate object first, so the local record is untouched until the cloud's
        // is known to hold something.
        DOVDailyChallengeArchives cloud;
        cloud.LoadFromJson(text);
        if (!cloud.HasAnyArchives())
            return; // that device never dealt a challenge: its flags are left too
        archives().Merge(cloud);
    }
    // The prompt stays due only if it is due on both sides, while the menu counts as viewed if
    // either side has viewed it.
    needsToSeeNonJeweledPrompt &= newData.GetBool(JEWELED_PROMPT_KEY, false);
    hasViewedDailyChallengeMenu |= newData.GetBool(VIEWED_MENU_KEY, false);
}

void DOVDailyChallengeManager::Describe(FieldVisitor& fields)
{
    KESSingletonManagerBehaviour::Describe(fields);
    VORPEX_FIELDS(fields, audioHooks, themes, trophies, uiImages, doesSupportFutureDays, numFutureDays);
}

} // namespace vorpex
