#pragma once

#include "framework/daily/views/DailyScreen.h"
#include "framework/daily/views/calendar/DOVDailyChallengeElements.h"

namespace vorpex
{

/// The calendar screen, where the player picks a day's challenge. The game makes it once, gives it clock and
/// archives, says what its buttons do, and selects a month before each showing. Only a tap on the dimmer
/// dismisses it without the done action.
class DOVDailyChallengeController : public DailyScreen<DOVDailyChallengeElements>, public KESIDimmableView
{
public:
    static constexpr const char* NOTIFICATIONS_ENABLED_ANALYTIC_TYPE = "Clicks";

    KESEvent<DateTime> onMonthSelected; // by an arrow or a swipe

    /// May follow the plain Init. Clock and archives must outlive the screen.
    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts,
              const KESITimeProvider* timeProvider, const DOVDailyChallengeArchives* archives);

    void PopulateCalendar(DateTime month) { ForEachLayout(&Elements::SelectMonth, month); }
    void SelectDay(DateTime day) { ForEachLayout(&Elements::SelectDay, day); }
    void RefreshCalendar() { ForEachLayout(&Elements::Refresh); }
    DateTime selectedDay() const { return DisplayedLayout().selectedDay(); }

    /// Also for the back key.
    void SetDoneButtonCallback(Listener<> action) { delOnDoneButtonPressed = std::move(action); }
    /// Also runs on the first visit.
    void SetHelpButtonCallback(Listener<> action) { delOnHelpButtonPressed = std::move(action); }
    void SetPlayButtonCallback(Listener<DateTime> action) { onPlayButtonPressedCB = std::move(action); }
    void SetTrophyMeterButtonCallback(const Listener<>& action);
    void SetLeaderboardButtonCallback(const Listener<>& action);
    void SetLeaderboardButtonVisible(bool isVisible);

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override
    {
        Init(currentLayout, supportedLayouts, nullptr, nullptr);
    }
    void DoUpdate(const KESTimeVals&) override { ForEachLayout(&Elements::FollowClock); }
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    bool onlyDimTablet() override { return true; }
    bool clickingDimmerDismissesView() override { return true; }
    void ViewDismissedByClickingDimmer() override { KESUIManager::instance->DismissView(*this); }
    bool ShouldDoSafeAreaDim() override { return KESMultiLayoutUIBase::ShouldDoSafeAreaDim(); }

private:
    void OnDaySelected(DateTime day);
    void TurnMonth(void (Elements::*turn)());
    void OnNotificationsToggled(bool isOn);
    void OnNotificationsAnswer(bool isGranted);
    /// Makes the check boxes show the manager's setting.
    void ShowNotificationsSetting();

    Listener<> delOnDoneButtonPressed;
    Listener<> delOnHelpButtonPressed;
    Listener<DateTime> onPlayButtonPressedCB;
};

} // namespace vorpex
