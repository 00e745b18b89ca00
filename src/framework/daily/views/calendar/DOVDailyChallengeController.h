// The calendar screen, where the player picks a day's challenge.
#pragma once

#include "framework/daily/views/DailyScreen.h"
#include "framework/daily/views/calendar/DOVDailyChallengeElements.h"

namespace vorpex
{

/// The game makes it once, gives it clock and archives, says what its buttons do, and selects a month before
/// each showing. Only a tap on the dimmer dismisses it without the done action.
class DOVDailyChallengeController : public DailyScreen<DOVDailyChallengeElements>, public KESIDimmableView
{
public:
    static constexpr const char* NOTIFICATIONS_ENABLED_ANALYTIC_TYPE = "Clicks";

    KESEvent<DateTime> onMonthSelected; // by an arrow or a swipe

    /// May follow the plain Init. Clock and archives must outlive the screen.
    void Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts,
              const KESITimeProvider* argTimeProvider, const DOVDailyChallengeArchives* argArchives);

    void PopulateCalendar(DateTime argMonth) { ForEachLayout(&Elements::SelectMonth, argMonth); }
    void SelectDay(DateTime argDay) { ForEachLayout(&Elements::SelectDay, argDay); }
    void RefreshCalendar() { ForEachLayout(&Elements::Refresh); }
    DateTime selectedDay() const { return DisplayedLayout().selectedDay(); }

    /// Also for the back key.
    void SetDoneButtonCallback(Listener<> argAction) { delOnDoneButtonPressed = std::move(argAction); }
    /// Also runs on the first visit.
    void SetHelpButtonCallback(Listener<> argAction) { delOnHelpButtonPressed = std::move(argAction); }
    void SetPlayButtonCallback(Listener<DateTime> argAction) { onPlayButtonPressedCB = std::move(argAction); }
    void SetTrophyMeterButtonCallback(const Listener<>& argAction);
    void SetLeaderboardButtonCallback(const Listener<>& argAction);
    void SetLeaderboardButtonVisible(bool argIsVisible);

    void Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts) override
    {
        Init(argCurrentLayout, argSupportedLayouts, nullptr, nullptr);
    }
    void DoUpdate(const KESTimeVals&) override { ForEachLayout(&Elements::FollowClock); }
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    bool onlyDimTablet() override { return true; }
    bool clickingDimmerDismissesView() override { return true; }
    void ViewDismissedByClickingDimmer() override {}
    bool ShouldDoSafeAreaDim() override { return KESMultiLayoutUIBase::ShouldDoSafeAreaDim(); }

private:
    void OnDaySelected(DateTime argDay);
    void TurnMonth(void (Elements::*argTurn)());
    void OnNotificationsToggled(bool argIsOn);
    void OnNotificationsAnswer(bool argIsGranted);
    /// Makes the check boxes show the manager's setting.
    void ShowNotificationsSetting();

    Listener<> delOnDoneButtonPressed;
    Listener<> delOnHelpButtonPressed;
    Listener<DateTime> onPlayButtonPressedCB;
};

} // namespace vorpex
