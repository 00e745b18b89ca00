#pragma once

#include "framework/daily/Forward.h"
#include "framework/daily/archive/DOVDailyChallengeDayRecord.h"
#include "platform/ui/Forward.h"
#include "services/ads/views/BannerAdElements.h"

namespace vorpex
{

class DOVDailyChallengesCalendarView;
class KESButtonVisualDisable;
class KESImageFlasher;
class KESTMPButton;
class PointerTrigger;
struct PointerEvent;

/// The calendar screen on one kind of device: a month, its trophy meter, and the selected day's details.
class DOVDailyChallengeElements : public BannerAdElements
{
public:
    /// What the player asks for. A month is asked for only when it may be viewed.
    struct Actions {
        Listener<> done, help, play, previousMonth, nextMonth;
        Listener<DateTime> selectDay;
        Listener<bool> setNotifications;
    };

    /// Without clock and archives there is nothing to show.
    void Init(const KESITimeProvider* argTimeProvider, const DOVDailyChallengeArchives* archives,
              const Actions& actions);
    void Refresh();
    /// Call it while the calendar is shown, since midnight may pass and the clock may be set. If today was
    /// selected, or a day that is now closed, the new day becomes selected.
    void FollowClock();
    void UnloadResources();

    DateTime selectedDay() const;
    DateTime selectedMonth() const;
    void SelectDay(DateTime date);
    /// Selects its best day. A month that may not be viewed is ignored.
    void SelectMonth(DateTime month);
    void SelectPreviousMonth() { SelectMonth(selectedMonth().AddMonths(-1)); }
    void SelectNextMonth() { SelectMonth(selectedMonth().AddMonths(1)); }

    /// Doesn't count as the player's change.
    void SetNotificationsToggleChecked(bool isChecked);
    void SetTrophyMeterButtonCallback(const Listener<>& action);
    void UpdateTrophyMeterBadge();
    void SetLeaderboardButtonCallback(const Listener<>& action);
    void SetLeaderboardButtonVisible(bool isVisible);

    void Describe(FieldVisitor& fields) override;

protected:
    virtual void SetDateStatusLabel(const DOVDailyChallengeDayRecord& record);

private:
    void UpdateChallengeDetails(DateTime date);
    void UpdateTheme();
    void UpdateNavigationButtons();
    void OnCalendarDrag(const PointerEvent& event);

    Ref<Button> doneButton;
    Ref<Button> helpButton;
    Ref<TextLabel> headerLabel;
    Ref<DOVDailyChallengesCalendarView> calendar;
    Ref<PointerTrigger> draggableCalendarRegion;
    float changeMonthDragThreshold = 40; // 1/160 inch within one frame
    Ref<DOVTrophyMeterView> trophyMeter;
    Ref<TextLabel> totalCrownsEarnedLabel;
    Ref<TextLabel> dateLabel;
    Ref<TextLabel> solvedStateLabel;
    Color solvedOnTimeLabelColor = Color::White();
    Color unsolvedLabelColor = Color::White();
    Ref<SceneObject> playButtonParent;
    Ref<KESTMPButton> playButton;
    Ref<Toggle> notificationsToggle;
    // Optional.
    Ref<Button> leaderboardButton;
    Ref<SceneObject> leaderboardVisibility;
    Ref<KESButtonVisualDisable> previousMonthButton;
    Ref<KESButtonVisualDisable> nextMonthButton;
    Ref<DOVThemedDailyChallengeUI> themedElements;
    Ref<TextLabel> todayLabel;
    Ref<DOVDailyChallengeSolvedIcon> solvedIcon;

    Ref<KESImageFlasher> playButtonFlasher;
    const KESITimeProvider* timeProvider = nullptr;
    const DOVDailyChallengeArchives* dailyChallengeArchives = nullptr;
    bool changedMonthOnDrag = false;
};

} // namespace vorpex
