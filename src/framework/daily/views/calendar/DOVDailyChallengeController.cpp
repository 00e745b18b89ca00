/*
 * Runs the calendar screen: it wires the buttons to its handlers and keeps the layouts in step by
 * sending each change to all of them, so a turn of the device shows the same state. Init sets up
 * the layouts and must come before the calls that go to them. Showing the view refreshes the
 * calendar and subscribes to the manager; dismissing it undoes both the subscription and the
 * loading. The reminder setting lives in the manager, and the check boxes are made to follow it.
 */
#include "framework/daily/views/calendar/DOVDailyChallengeController.h"

#include "core/device/KESUtilDevice.h"
#include "core/localization/LocKeys.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/prompts/DailyPrompt.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVDailyChallengeController);

void DOVDailyChallengeController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts,
                                       const KESITimeProvider* timeProvider,
                                       const DOVDailyChallengeArchives* archives)
{
    // Init can be called again: the layouts are set up only while none is on display, but they get
    // the providers and actions each time.
    if (!currentlyDisplayedElement())
        DailyScreen::Init(currentLayout, supportedLayouts);
    // The lambdas read the controller's callbacks at the press, so one assigned after Init still
    // takes effect. The play button likewise takes the day selected at that moment.
    const Elements::Actions actions{
        .done = {*this, [this] { delOnDoneButtonPressed(); }},
        .help = {*this, [this] { delOnHelpButtonPressed(); }},
        .play = {*this, [this] { onPlayButtonPressedCB(selectedDay()); }},
        .previousMonth = {*this, [this] { TurnMonth(&Elements::SelectPreviousMonth); }},
        .nextMonth = {*this, [this] { TurnMonth(&Elements::SelectNextMonth); }},
        .selectDay = Bind<&DOVDailyChallengeController::OnDaySelected>(*this),
        .setNotifications = Bind<&DOVDailyChallengeController::OnNotificationsToggled>(*this),
    };
    ForEachLayout(&Elements::Init, timeProvider, archives, actions);
}

void DOVDailyChallengeController::SetTrophyMeterButtonCallback(const Listener<>& action)
{
    // The badge is updated after the action, so that it reflects what the action changed.
    const Listener<> open(*this, [this, action] {
        action();
        ForEachLayout(&Elements::UpdateTrophyMeterBadge);
    });
    ForEachLayout(&Elements::SetTrophyMeterButtonCallback, open);
}

void DOVDailyChallengeController::SetLeaderboardButtonCallback(const Listener<>& action)
{
    ForEachLayout(&Elements::SetLeaderboardButtonCallback, action);
}

void DOVDailyChallengeController::SetLeaderboardButtonVisible(bool isVisible)
{
    ForEachLayout(&Elements::SetLeaderboardButtonVisible, isVisible);
}

// As a view.

void DOVDailyChallengeController::ViewWillBeShown()
{
    RefreshCalendar();
    DailyScreen::ViewWillBeShown();
    // Paired with the removal in ViewWasDismissed, which has to bind the same method.
    DOVDailyChallengeManager::instance->onNotificationsDisabledExternally +=
        Bind<&DOVDailyChallengeController::ShowNotificationsSetting>(*this);
}

void DOVDailyChallengeController::ViewWasShown()
{
    DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    // The exchange sets the flag and returns its old value, so just the first visit gets past this
    // block, to the help and the first-time event. Later visits try the warning of an expiring
    // month instead, so the two do not meet on one visit.
    if (std::exchange(daily.hasViewedDailyChallengeMenu, true)) {
        daily.AttemptDisplayDailyChallengeMonthExpirationPopup();
        return;
    }
    delOnHelpButtonPressed();
    daily.onFTUEDaily.Trigger();
}

void DOVDailyChallengeController::ViewWasDismissed()
{
    // Done once the view is gone; any sooner, the calendar would lose its resources while still on
    // screen.
    ForEachLayout(&Elements::UnloadResources);
    DOVDailyChallengeManager::instance->onNotificationsDisabledExternally -=
        Bind<&DOVDailyChallengeController::ShowNotificationsSetting>(*this);
}

bool DOVDailyChallengeController::HandleBackButtonPressed()
{
    // Back does the same as the done button, and true reports the press as handled.
    delOnDoneButtonPressed();
    return true;
}

// The player's choice of month and day.

void DOVDailyChallengeController::OnDaySelected(DateTime day)
{
    SelectDay(day);
    DOVAudioManager::Sounds().defaultButtonTapSound.Play();
}

void DOVDailyChallengeController::TurnMonth(void (Elements::*turn)())
{
    // The layout on display speaks for all of them here. If the turn leaves its month unchanged,
    // listeners hear nothing, but the tap still sounds.
    const DateTime before = DisplayedLayout().selectedMonth();
    ForEachLayout(turn);
    if (const DateTime after = DisplayedLayout().selectedMonth(); after != before)
        onMonthSelected.Trigger(after);
    DOVAudioManager::Sounds().defaultButtonTapSound.Play();
}

// The check box for reminders.

void DOVDailyChallengeController::OnNotificationsToggled(bool isOn)
{
    DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    // Switching on is answered through OnNotificationsAnswer, which sets the check boxes.
    // Switching off has no answer to wait for, so they are set right here.
    if (isOn) {
        daily.EnableNotifications(Bind<&DOVDailyChallengeController::OnNotificationsAnswer>(*this),
                                  NOTIFICATIONS_ENABLED_ANALYTIC_TYPE);
    } else {
        daily.DisableNotifications();
        ShowNotificationsSetting();
    }
    DOVAudioManager::Sounds().defaultSettingChangedSound.Play();
}

void DOVDailyChallengeController::OnNotificationsAnswer(bool isGranted)
{
    // On a refusal this clears the check mark in all layouts before the player is offered the
    // system's page.
    ForEachLayout(&Elements::SetNotificationsToggleChecked, isGranted);
    if (isGranted)
        return;
    // If the player allows nothing on that page, the next resume switches the reminders off again.
    const Listener<> openPage(*this, [this] {
        // The callback is left empty: with OnNotificationsAnswer here, another refusal would bring
        // this same prompt up again.
        DOVDailyChallengeManager::instance->EnableNotifications({}, NOTIFICATIONS_ENABLED_ANALYTIC_TYPE,
                                                                false);
        ShowNotificationsSetting();
        // Comes last, as it takes the player out of the game; setting and check boxes are up to
        // date by then.
        KESUtil::OpenAppNotificationsPage();
    });
    DailyPrompt{.header = LocKey::DOV_ALLOW_NOTIFICATIONS_TITLE,
                .body = LocStringExtentions::Get(LocKey::DOV_ALLOW_NOTIFICATIONS_MESSAGE),
                .icon = "img_messagebox_warning",
                .button1 = {LocKey::DOV_NO_THANKS},
                .button2 = {LocKey::DOV_YES, DailyPrompt::GREEN, openPage}}
        .Show();
}

void DOVDailyChallengeController::ShowNotificationsSetting()
{
    // Reads the manager's flag at the time of the call, so a caller must change the setting first.
    ForEachLayout(&Elements::SetNotificationsToggleChecked,
                  DOVDailyChallengeManager::instance->notificationsEnabled);
}

} // namespace vorpex
