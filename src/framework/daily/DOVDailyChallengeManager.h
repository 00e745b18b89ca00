// One puzzle for each day of the calendar. A solved day earns a crown, a month of crowns a trophy.
#pragma once

#include "core/app/RestoreLinks.h"
#include "core/managers/KESICloudSaveable.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "framework/daily/Forward.h"
#include "framework/daily/archive/DOVDailyChallengeArchives.h"
#include "framework/daily/prompts/DOVDailyChallengeInGameReminder.h"
#include "framework/daily/prompts/DOVDailyChallengeMonthExpirationNotification.h"
#include "framework/daily/prompts/DOVDailyChallengeNotificationPrompt.h"
#include "framework/daily/prompts/DOVDailyChallengesIntroPrompter.h"
#include "platform/base/Occasion.h"

#include <array>

namespace vorpex
{

/// A game derives from it, deals the puzzles, reports deals and wins, and opens the screens in `views`.
class DOVDailyChallengeManager : public KESSingletonManagerBehaviour<DOVDailyChallengeManager>,
                                 public KESICloudSaveable
{
public:
    using Status = DOVDailyChallengeDayStatus;
    using TrophyType = DOVDailyChallengeTrophyType;

    static constexpr int NUM_VIEWABLE_MONTHS = 2;
    static constexpr int NUM_CROWNS_FOR_BRONZE_TROPHY = 10;
    static constexpr int NUM_CROWNS_FOR_SILVER_TROPHY = 20;
    static constexpr std::array NOTIFICATION_DAYS{1, 2, 3, 7, 30};

    /// Call it after the load and before the first update. The clock says which day it is.
    void Init(const KESITimeProvider& argTimeProvider);
    static bool IsInitialized() { return instance && instance->hasBeenInitialized; }
    /// The same object for as long as the manager lives.
    DOVDailyChallengeArchives& archives() const;

    // Supplied by the game.
    virtual void PlayDailyChallengeGame(DateTime dateToPlay) = 0;
    virtual void DealNextBestDailyChallengeGame() = 0;
    virtual bool IsDailyChallengeInProgress(DateTime dateToCheck) const = 0;

    // Called by the game.
    void HandleDailyChallengeGameDealt(DateTime date);
    void MarkChallengeAsViewed(DateTime challengeDate);
    void MarkChallengeAsAttempted(DateTime challengeDate);
    /// Solved on its own day or before, a challenge earns the jewelled crown. True when that is more than it
    /// had.
    bool MarkChallengeAsCompleted(DateTime challengeDate);
    /// Call it when the calendar is opened.
    void OnUIShown();
    void OnAppResume() { VerifyNotificationsEligibility(); }

    // The calendar, in DOVDailyChallengeManagerCalendar.cpp. Bounds fall at midnight.

    DateTime GetFurthestPlayableDateInThePast(DateTime currentDate) const;
    DateTime GetFurthestPlayableDateInThePast() const { return GetFurthestPlayableDateInThePast(Today()); }
    DateTime GetFurthestPlayableDateInTheFuture(DateTime currentDate) const;
    DateTime GetFurthestPlayableDateInTheFuture() const;
    bool IsDateAvailableForPlay(DateTime date) const;
    bool IsDateInPlayableFutureRange(DateTime dateToCheck) const;
    /// Like IsDateInPlayableFutureRange, but ignores the time of day.
    bool IsDateFutureDay(DateTime dateToCheck) const;
    bool CanViewMonth(DateTime dateInMonth) const;

    /// Unsolved days from `fromDate` on, then those before it, nearest first.
    std::vector<DateTime>
    GetOrderedUncompletedDailyChallengesInRange(DateTime currentDate, DateTime fromDate, DateTime maxPastDate,
                                                DateTime maxFutureDate, int numMaxDatesToGather = 1,
                                                const std::vector<DateTime>& datesToSkip = {}) const;
    std::vector<DateTime> GetOrderedUncompletedDailyChallengesInRange(DateTime fromDate) const;
    /// The given date when every playable day is solved.
    DateTime GetNextBestAvailableDailyChallengeDate(DateTime fromDate) const;
    /// The latest unsolved day up to today; in a later month its first day.
    DateTime GetBestAvailableDailyChallengeDateInMonth(DateTime monthDate) const;

    bool HasChallengeBeenCompleted(DateTime challengeDate) const;
    int GetTotalNumberOfChallengesWithStatus(Status statusToCheckFor, bool orHigherStatus = false) const;
    static int GetMaxNumCrownsInMonth(DateTime monthToCheck);
    int GetNumCrownsEarnedInMonth(DateTime monthToCheck) const;
    static int GetNumCrownsNeededForTrophyType(TrophyType trophyType, DateTime monthToCheck);
    TrophyType GetTrophyTypeEarnedInMonth(DateTime monthToCheck) const;
    int GetNumTrophiesOfTypeEarned(TrophyType trophyTypeToSearch, bool orHigher) const;
    static std::string FormatDailyChallengeDateRegionAware(DateTime date);

    // Reminders, in DOVDailyChallengeManagerReminders.cpp. They follow the device's clock.

    bool notificationsEnabled = false;
    int notificationHour = 20; // a change counts from the next refresh
    int notificationMinute = 0;
    /// The callback hears whether the device allows them. The source is for `onEnabledLocalNotifications`.
    void EnableNotifications(Listener<bool> notificationOsCallback, std::string analyticEnableSource = {},
                             bool askOsForNotificationPermission = true);
    void DisableNotifications();
    /// Replaces all five reminders. The new ones count from today.
    void RefreshNotifications();
    bool IsNotificationScheduledForDate(DateTime date) const;
    DateTime GetNotificationTimeForDate(DateTime date) const;

    // Links from the support, `…?dccr=CODE&dccrh=HASH`, in DOVDailyChallengeManagerRestore.cpp.

    /// One that comes before the first update waits for it.
    static void AttemptRestoreFromUrl(std::string_view appLaunchUrl);
    void AttemptCrownRestore(const std::string& restoreCode, const std::string& restoreHash);
    static void RestoreCrownsBetweenDates(DOVDailyChallengeArchives& archives, DateTime startDate,
                                          DateTime endDate);

    // Prompts. Each knows when it is due; the game chooses when to ask.

    DOVDailyChallengesIntroPrompter introPrompt;
    DOVDailyChallengeNotificationPrompt notificationPrompt;
    DOVDailyChallengeInGameReminder inGameReminder;
    DOVDailyChallengeMonthExpirationNotification monthExpirationNotification;
    bool AttemptDisplayDailyChallengeMonthExpirationPopup()
    {
        return monthExpirationNotification.AttemptToShow();
    }
    /// Shows the prompt once, after the first late crown.
    bool DisplayNonJeweledPromptIfNeeded();
    virtual std::string jeweledCrownMessageBoxIcon() const { return "img_messagebox_daily_challenges"; }
    virtual std::string jeweledCrownReminderMessageBoxBodyText() const;

    bool hasViewedDailyChallengeMenu = false;
    bool hasViewedFirstTrophy = false; // set by the game; ends the badge on the trophy room's button
    bool needsToSeeNonJeweledPrompt = true;
    DateTime uiLastShown; // not saved

    // For the game's analytics.
    KESEvent<> onFTUEDaily; // the calendar is shown for the first time
    KESEvent<> onCalendarUiShown;
    KESEvent<DateTime> onDailyChallengeDealt;
    KESEvent<const std::string&> onEnabledLocalNotifications;
    KESEvent<> onNotificationsDisabledExternally;
    KESEvent<> onNotificationPrompt1, onNotificationPrompt2, onNotificationPrompt3;
    KESEvent<> onNotificationPromptYes1, onNotificationPromptYes2, onNotificationPromptYes3;
    KESEvent<> onIntroPromptShown, onIntroPromptPlay, onIntroPromptDismiss;

    // Set by the scene.
    bool doesSupportFutureDays = false; // lets the player play `numFutureDays` ahead
    int numFutureDays = 7;
    std::shared_ptr<DOVDailyChallengeAudioHooks> audioHooks;
    std::shared_ptr<DOVDailyChallengeThemeConfig> themes;
    std::shared_ptr<DOVTrophyMonthConfig> trophies;
    std::shared_ptr<DOVDailyChallengeImagesConfig> uiImages;

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals&) override {}
    void ListSaved(Saved& save) override;
    void MergeNewDataFromCloud(KESIStorageReader& newData, KESIStorageReader& previousData) override;
    void Describe(FieldVisitor& fields) override;

protected:
    virtual std::unique_ptr<DOVDailyChallengeArchives> CreateArchives() const;
    /// One for each of the NOTIFICATION_DAYS; with another number there are no reminders.
    virtual std::vector<int> GetNotificationRequestCodes() const = 0;
    virtual std::string GetLargeNotificationIcon() const = 0;
    virtual void ShowNonJeweledPrompt();
    /// The time provider's time. Throws before Init.
    DateTime Now() const;
    DateTime Today() const { return Now().Date(); }

    int numMaxMonthsPlayableInPast = 1;

private:
    void HandleIntroAnalytic(DOVDailyChallengesIntroPrompter::IntroAnalytic analytic);
    void HandleNotificationPromptAnalytic(DOVDailyChallengeNotificationPrompt::AnalyticType analytic);
    void RegisterNotificationChannel();
    void VerifyNotificationsEligibility();
    /// Schedules the reminders that count from this day and are still to come.
    void ScheduleLocalNotificationsIfNeeded(DateTime firstDay);
    void ApplyPendingRestore();

    static inline RestoreLink restoreLink{"dccr"};

    const KESITimeProvider* timeProvider = nullptr; // outlives the manager
    mutable std::unique_ptr<DOVDailyChallengeArchives> dailyChallengeArchives;
    DateTime lastTimeDailyChallengePlayed;
    DateTime notificationsScheduledDate;
    Occasion latestReminderChoice;
    bool hasBeenInitialized = false;
};

} // namespace vorpex
