/*
 * Runs the calendar screen of one layout. The calendar view holds the selected day, and the
 * header, arrows, trophy meter, theme and details are derived from it. SelectMonth chooses a day
 * and hands it to SelectDay, which moves the calendar first and then updates what depends on it.
 * Taps go out through the actions given to Init. A clock and archives must have arrived there
 * before a day is selected, since the grid and the details read both.
 */
#include "framework/daily/views/calendar/DOVDailyChallengeElements.h"

#include "core/device/KESUtilDevice.h"
#include "core/localization/GroupedNumber.h"
#include "core/localization/KESLocalization.h"
#include "core/localization/LocKeys.h"
#include "core/time/KESITimeProvider.h"
#include "core/time/KESUtilCalendar.h"
#include "core/ui/widgets/Buttons.h"
#include "core/ui/widgets/KESImageFlasher.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/prompts/DailyPrompt.h"
#include "framework/daily/views/calendar/DOVDailyChallengeSolvedIcon.h"
#include "framework/daily/views/calendar/DOVDailyChallengesCalendarView.h"
#include "framework/daily/views/calendar/DOVThemedDailyChallengeUI.h"
#include "framework/daily/views/trophies/DOVTrophyMeterView.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Toggle.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVDailyChallengeElements);

/// A grey arrow still answers, with the reason.
static void ConnectMonthArrow(KESButtonVisualDisable* arrow, const Listener<>& turnMonth, LocKey refusal)
{
    if (!arrow)
        return;
    // Captured by value, because the click comes after this function's parameters are gone. The
    // disabled state is read at the click, so a later change to the arrow needs no new connection.
    const auto onClick = [=] {
        if (!arrow->showDisabled())
            return turnMonth();
        DailyPrompt{.header = LocKey::DOV_DAILY_CHALLENGES,
                    .body = LocStringExtentions::Get(refusal),
                    .button1 = {LocKey::DOV_OK, DailyPrompt::BLUE}}
            .Show();
    };
    arrow->targetButton()->onClick.Set({*arrow, onClick});
}

void DOVDailyChallengeElements::Init(const KESITimeProvider* argTimeProvider,
                                     const DOVDailyChallengeArchives* archives, const Actions& actions)
{
    // Taken only as a pair. A call without them still connects the controls, and leaves in place a
    // clock and archives that came earlier.
    if (argTimeProvider && archives) {
        timeProvider = argTimeProvider;
        dailyChallengeArchives = archives;
        calendar->Init(*argTimeProvider, *archives);
    }
    calendar->SetDaySelectedCallback(actions.selectDay);
    doneButton->onClick.Set(actions.done);
    helpButton->onClick.Set(actions.help);
    playButton->onClick.Set(actions.play);
    notificationsToggle->onValueChanged.Set(actions.setNotifications);
    ConnectMonthArrow(previousMonthButton.Get(), actions.previousMonth,
                      LocKey::DOV_DAILY_CHALLENGE_NO_PAST_MONTH);
    ConnectMonthArrow(nextMonthButton.Get(), actions.nextMonth, LocKey::DOV_DAILY_CHALLENGE_NO_FUTURE_MONTH);
    draggableCalendarRegion->On(PointerEventKind::Drag)
        .Set(Bind<&DOVDailyChallengeElements::OnCalendarDrag>(*this));
    // The end of a drag lets the next one turn a month again.
    const auto endDrag = [this](const PointerEvent&) { changedMonthOnDrag = false; };
    draggableCalendarRegion->On(PointerEventKind::EndDrag).Set({*this, endDrag});
    // The search includes inactive objects, so the flasher is found even while the play button is
    // hidden.
    playButtonFlasher =
        playButton->Object().GetComponentInChildren<KESImageFlasher>(SceneObject::Inactive::Include);
}

void DOVDailyChallengeElements::Refresh()
{
    if (!dailyChallengeArchives)
        return;
    calendar->Refresh();
    trophyMeter->SetStateImmediate(selectedDay(), 0);
    totalCrownsEarnedLabel->SetText(
        ": " + GroupedNumber(dailyChallengeArchives->GetTotalNumOfCompletedChallenges()));
    SetNotificationsToggleChecked(DOVDailyChallengeManager::instance->notificationsEnabled);
    UpdateTheme();
    if (selectedDay() != DateTime()) { // it may have been won since the last showing
        UpdateNavigationButtons();
        UpdateChallengeDetails(selectedDay());
    }
}

void DOVDailyChallengeElements::FollowClock()
{
    if (!timeProvider)
        return;
    const DateTime today = timeProvider->currentTime().Date();
    const DateTime before = calendar->BuiltOn();
    // Any difference counts, so a clock that is set back also rebuilds the month.
    if (today == before)
        return;
    const DateTime picked = selectedDay().Date();
    // Rebuilding leaves the day icons off, so both branches below must select a day. If the grid
    // was built on the 14th and it is now the 15th, a player on the 14th is moved on by
    // SelectMonth, while one on the 3rd stays there if that day is still available.
    calendar->Populate();
    if (picked == before || !DOVDailyChallengeManager::instance->IsDateAvailableForPlay(picked))
        SelectMonth(today);
    else
        SelectDay(picked);
}

void DOVDailyChallengeElements::UnloadResources()
{
    // The next Refresh or SelectMonth loads the theme again, and the next UpdateChallengeDetails
    // sets the solved icon.
    if (themedElements)
        themedElements->UnloadCurrentTheme();
    if (solvedIcon)
        solvedIcon->UnloadResources();
    trophyMeter->UnloadResources();
    if (playButtonFlasher)
        playButtonFlasher->SetFlashing(false); // otherwise it keeps flashing after the calendar has closed
}

// Month and day.

DateTime DOVDailyChallengeElements::selectedDay() const
{
    return calendar->selectedDay();
}

DateTime DOVDailyChallengeElements::selectedMonth() const
{
    // Derived from the selected day, so there is no separate month to keep in step.
    return KESUtil::GetFirstDayOfMonth(selectedDay());
}

void DOVDailyChallengeElements::SelectMonth(DateTime month)
{
    const DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    if (!daily.CanViewMonth(month))
        return;
    SelectDay(daily.GetBestAvailableDailyChallengeDateInMonth(month));
    // The theme is read from the selected day, so this must follow SelectDay.
    UpdateTheme();
}

void DOVDailyChallengeElements::SelectDay(DateTime date)
{
    // Asked before the calendar moves, because afterwards the date would be in the selected month
    // in any case. The zero date counts as another month, so the first selection fills the header
    // and the meter too.
    if (!calendar->IsInSelectedMonth(date)) {
        headerLabel->SetText(KESLocalization::GetMonthName(date.Month(), KESLocalization::LetterCase::Title));
        trophyMeter->SetStateImmediate(date, 0);
    }
    calendar->SelectDay(date);
    // Reads the month from the calendar, which must already have the new day.
    UpdateNavigationButtons();
    UpdateChallengeDetails(date);
}

void DOVDailyChallengeElements::UpdateTheme()
{
    if (themedElements)
        themedElements->SetTheme(selectedDay().Month());
}

void DOVDailyChallengeElements::UpdateNavigationButtons()
{
    const DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    // This only changes how the arrow shows itself. A click still reaches the handler from
    // ConnectMonthArrow, which explains the refusal.
    if (previousMonthButton)
        previousMonthButton->SetShowDisabled(!daily.CanViewMonth(selectedMonth().AddMonths(-1)));
    if (nextMonthButton)
        nextMonthButton->SetShowDisabled(!daily.CanViewMonth(selectedMonth().AddMonths(1)));
}

void DOVDailyChallengeElements::OnCalendarDrag(const PointerEvent& event)
{
    // The movement of this one event must be at least as much sideways as vertical, and reach the
    // threshold scaled by the screen's density. With a threshold of 40, that is 40 pixels at 160
    // DPI and 80 at 320. A slow drag may therefore never turn the month, however far it goes.
    const float sideways = std::fabs(event.delta.x);
    if (changedMonthOnDrag || sideways < std::fabs(event.delta.y) ||
        sideways < changeMonthDragThreshold * KESUtil::GetScreenDPI() / 160)
        return;
    // One drag turns one month at most, however many of its events pass the threshold.
    changedMonthOnDrag = true;
    // Dragging to the right brings the earlier month. Going through the arrow's click gives a
    // swipe the same action, and the same refusal, as a tap.
    if (const Ref<KESButtonVisualDisable> arrow = event.delta.x >= 0 ? previousMonthButton : nextMonthButton)
        arrow->targetButton()->Click();
}

// The selected day's details.

void DOVDailyChallengeElements::UpdateChallengeDetails(DateTime date)
{
    using LocStringExtentions::Get;
    // The time of day is dropped, so that the comparisons with today are between whole days.
    const DateTime day = date.Date();
    const DateTime today = timeProvider->currentTime().Date();
    if (todayLabel) {
        // A past day also gets the text for the future here, but the next line hides the label for
        // it.
        todayLabel->SetText(
            Get(day == today ? LocKey::DOV_DAILY_CHALLENGES_TODAY : LocKey::DOV_DAILY_CHALLENGES_FUTURE));
        todayLabel->Object().SetActive(day >= today);
    }
    // Some languages write months in lower case within a date, but this is a heading.
    dateLabel->SetText(LocStringExtentions::Format(
        LocKey::KES_MONTH_AND_DATE, KESLocalization::GetMonthAbbreviation(day.Month()), day.Day()));

    const DOVDailyChallengeDayRecord record = dailyChallengeArchives->GetRecordForDay(day);
    SetDateStatusLabel(record);
    if (solvedIcon)
        solvedIcon->SetStatus(record);

    // A day that is solved or already begun offers a new deal instead of a first play.
    const bool isAgain =
        record.HasCrown() || DOVDailyChallengeManager::instance->IsDailyChallengeInProgress(day);
    playButton->label->SetText(Get(isAgain ? LocKey::DOV_REDEAL : LocKey::DOV_PLAY));
    playButtonParent->SetActive(true);
    if (playButtonFlasher)
        playButtonFlasher->SetFlashing(true);
}

void DOVDailyChallengeElements::SetDateStatusLabel(const DOVDailyChallengeDayRecord& record)
{
    // The text depends on having a crown, the color on its being jeweled. A plain crown therefore
    // reads as solved but keeps unsolvedLabelColor.
    solvedStateLabel->SetText(
        LocStringExtentions::Get(record.HasCrown() ? LocKey::DOV_SOLVED : LocKey::DOV_UNSOLVED));
    solvedStateLabel->color = record.HasJeweledCrown() ? solvedOnTimeLabelColor : unsolvedLabelColor;
}

// The other controls.

void DOVDailyChallengeElements::SetNotificationsToggleChecked(bool isChecked)
{
    // An ordinary change would run the setNotifications action that Init attached to this toggle.
    notificationsToggle->SetIsOnSilently(isChecked);
}

void DOVDailyChallengeElements::SetTrophyMeterButtonCallback(const Listener<>& action)
{
    trophyMeter->SetInteractionCallback(action);
}

void DOVDailyChallengeElements::UpdateTrophyMeterBadge()
{
    trophyMeter->UpdateButtonBadge();
}

void DOVDailyChallengeElements::SetLeaderboardButtonCallback(const Listener<>& action)
{
    // The button and the object that shows or hides it are separate fields, and a layout may lack
    // either one.
    if (leaderboardButton)
        leaderboardButton->onClick.Set(action);
}

void DOVDailyChallengeElements::SetLeaderboardButtonVisible(bool isVisible)
{
    if (leaderboardVisibility)
        leaderboardVisibility->SetActive(isVisible);
}

void DOVDailyChallengeElements::Describe(FieldVisitor& fields)
{
    BannerAdElements::Describe(fields);
    // These are used without a null check. The references in the second list are tested before
    // use, so a field that moves there needs such a test wherever it is used.
    VORPEX_REQUIRED_FIELDS(fields, doneButton, helpButton, headerLabel, calendar, draggableCalendarRegion,
                           trophyMeter, totalCrownsEarnedLabel, dateLabel, solvedStateLabel, playButtonParent,
                           playButton, notificationsToggle);
    VORPEX_FIELDS(fields, changeMonthDragThreshold, solvedOnTimeLabelColor, unsolvedLabelColor,
                  leaderboardButton, leaderboardVisibility, previousMonthButton, nextMonthButton,
                  themedElements, todayLabel, solvedIcon);
}

} // namespace vorpex
