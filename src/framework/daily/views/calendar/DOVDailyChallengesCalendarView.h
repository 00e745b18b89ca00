#pragma once

#include "core/containers/KESPool.h"
#include "framework/daily/Forward.h"
#include "platform/base/DateTime.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class LayoutGroup;

/// A month as a grid of days, in weeks that begin on Sunday.
class DOVDailyChallengesCalendarView : public Component
{
public:
    static constexpr int MAX_DAYS_PER_MONTH = 31;
    using DayIcon = Ref<DOVDailyChallengeDayIcon>;

    /// Before a day is selected. Clock and archives must outlive the calendar.
    void Init(const KESITimeProvider& argTimeProvider, const DOVDailyChallengeArchives& archives);
    /// Hears of a tap on another day than the selected one, and answers with SelectDay.
    void SetDaySelectedCallback(Listener<DateTime> callback) { newDaySelectedCallback = std::move(callback); }

    /// The zero date before the first selection.
    DateTime selectedDay() const { return _selectedDay; }
    bool IsInSelectedMonth(DateTime date) const;
    /// Goes to its month if need be.
    virtual void SelectDay(DateTime date);
    /// Builds the selected day's month.
    void Populate();
    /// By the clock, when the month was last built.
    DateTime BuiltOn() const { return _builtOn; }
    /// Reads the shown days' records again.
    void Refresh();
    void Clear();
    /// Only the date's day of the month counts.
    DOVDailyChallengeDayIcon& GetDayIconForDate(DateTime date) const;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;

private:
    void CreatePools();
    void AddToGrid(SceneObject& cell) const;
    void AddDay(DateTime day, DateTime today);
    void OnDayButtonToggledOn(DateTime date);

    Ref<LayoutGroup> calendarGrid; // seven columns; its object has the days' ToggleGroup
    std::shared_ptr<Template> calendarDayTemplate;

    const KESITimeProvider* timeProvider = nullptr;
    const DOVDailyChallengeArchives* dailyChallengeArchives = nullptr;
    Listener<DateTime> newDaySelectedCallback;
    DateTime _selectedDay;
    DateTime _builtOn;
    KESPool<DayIcon> calendarDayPool;
    std::vector<DayIcon> activeCalendarDays; // from the first of the month
    KESPool<Ref<SceneObject>> spacerPool;
    std::vector<Ref<SceneObject>> activeSpacers;
};

} // namespace vorpex
