/*
 * Builds a month from pooled day icons, with blank spacers before the first. SelectDay stores the
 * day, calls Populate if its month isn't shown, and switches its icon on. A tap comes back from
 * the icon through OnDayButtonToggledOn, which passes it to the callback and leaves the selection
 * to the answering SelectDay. The active icons stay in date order, since lookup and Refresh go by
 * position.
 */
#include "framework/daily/views/calendar/DOVDailyChallengesCalendarView.h"

#include "core/time/KESITimeProvider.h"
#include "core/time/KESUtilCalendar.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/views/calendar/DOVDailyChallengeDayIcon.h"
#include "platform/scene/Describe.h"
#include "platform/scene/Template.h"
#include "platform/ui/layout/LayoutElement.h"
#include "platform/ui/layout/LayoutGroup.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVDailyChallengesCalendarView);

void DOVDailyChallengesCalendarView::Init(const KESITimeProvider& argTimeProvider,
                                          const DOVDailyChallengeArchives& archives)
{
    // A missing clock marks the first call, so this test must come before the assignment below.
    if (!timeProvider) // every crown's flight calls this again
        CreatePools();
    timeProvider = &argTimeProvider;
    dailyChallengeArchives = &archives;
}

void DOVDailyChallengesCalendarView::CreatePools()
{
    calendarDayPool.Init([this] {
        return calendarDayTemplate->Instantiate<DOVDailyChallengeDayIcon>(&Object(),
                                                                          Template::Start::Inactive);
    });
    // Clear returns the old month's icons before new ones are fetched, so 31 are enough for any
    // month.
    calendarDayPool.Prepopulate(MAX_DAYS_PER_MONTH);
    spacerPool.Init([this] {
        SceneObject& spacer =
            SceneObject::Create("Empty Spacer Element", &Object(), SceneObject::Space::Interface);
        spacer.AddComponent<LayoutElement>();
        return &spacer;
    });
}

bool DOVDailyChallengesCalendarView::IsInSelectedMonth(DateTime date) const
{
    return KESUtil::GetMonthDifference(date, _selectedDay) == 0;
}

void DOVDailyChallengesCalendarView::SelectDay(DateTime date)
{
    // Worked out before _selectedDay changes, since IsInSelectedMonth compares with it. Populate
    // then needs the new value.
    const bool isShown = IsInSelectedMonth(date) && !activeCalendarDays.empty();
    _selectedDay = date;
    if (!isShown)
        Populate();
    // The icon's event finds this day already stored, so OnDayButtonToggledOn doesn't pass it on
    // as a tap.
    GetDayIconForDate(date).SetIsOn(true);
}

DOVDailyChallengeDayIcon& DOVDailyChallengesCalendarView::GetDayIconForDate(DateTime date) const
{
    // The 1st is at index 0. A day the grid lacks, such as the 31st in a month of 30 days, makes
    // at() throw.
    return *activeCalendarDays.at(date.Day() - 1);
}

void DOVDailyChallengesCalendarView::OnEnabled()
{
    if (_selectedDay == DateTime())
        return;
    Populate(); // it may be another day by now
    // Populate has switched the icons off, so the selection must be shown again.
    GetDayIconForDate(_selectedDay).SetIsOn(true);
}

void DOVDailyChallengesCalendarView::OnDayButtonToggledOn(DateTime date)
{
    if (date.Date() != _selectedDay.Date())
        newDaySelectedCallback(date);
}

// The grid.

void DOVDailyChallengesCalendarView::Populate()
{
    if (!timeProvider)
        throw std::logic_error("A calendar needs its Init before a day is selected.");
    Clear();
    _builtOn = timeProvider->currentTime().Date();
    // A clock still in year 1 counts as having no date. The selected day then stands in for today,
    // which keeps it and the days before it open to taps.
    const DateTime today = _builtOn.Year() > 1 ? _builtOn : _selectedDay.Date();
    const DateTime firstDay = KESUtil::GetFirstDayOfMonth(_selectedDay);
    // Sunday is 0, so a month that begins on a Wednesday gets 3 spacers and its 1st falls in the
    // fourth column.
    for (int i = 0; i < static_cast<int>(firstDay.DayOfWeek()); ++i)
        AddToGrid(*activeSpacers.emplace_back(spacerPool.Fetch()));
    for (int i = 0; i < DateTime::DaysInMonth(firstDay.Year(), firstDay.Month()); ++i)
        AddDay(firstDay.AddDays(i), today);
}

void DOVDailyChallengesCalendarView::AddToGrid(SceneObject& cell) const
{
    cell.SetParent(&calendarGrid->Object(), SceneObject::Pose::KeepLocal);
    // A reused cell is still a child of the grid at its old place. Moving it puts the cells in the
    // order they are added.
    cell.MoveInFrontOfSiblings();
    cell.SetActive(true);
}

void DOVDailyChallengesCalendarView::AddDay(DateTime day, DateTime today)
{
    const DOVDailyChallengeDayRecord record = dailyChallengeArchives->GetRecordForDay(day);
    const bool isOpenAhead = DOVDailyChallengeManager::instance->IsDateFutureDay(day);
    DOVDailyChallengeDayIcon& icon = *activeCalendarDays.emplace_back(calendarDayPool.Fetch());
    icon.SetIsOn(false); // while it is inactive: an active group keeps its last choice
    icon.SetGroup(calendarGrid->Object().GetComponent<ToggleGroup>());
    icon.onToggledOn += Bind<&DOVDailyChallengesCalendarView::OnDayButtonToggledOn>(*this);
    icon.SetInteractable(day <= today || isOpenAhead);
    // A day ahead that is already solved stays open to taps but loses the tint.
    icon.SetIsFutureDay(isOpenAhead && !record.HasCrown());
    icon.SetIsCurrentDay(day == today);
    AddToGrid(icon.Object());
    icon.SetData(record);
}

void DOVDailyChallengesCalendarView::Refresh()
{
    const DateTime firstDay = KESUtil::GetFirstDayOfMonth(_selectedDay);
    // Only the records are read again. The selection, the tints and which days can be tapped stay
    // as they were.
    for (std::size_t i = 0; i < activeCalendarDays.size(); ++i)
        activeCalendarDays[i]->SetData(dailyChallengeArchives->GetRecordForDay(firstDay.AddDays(i)));
}

void DOVDailyChallengesCalendarView::Clear()
{
    for (const DayIcon& icon : std::exchange(activeCalendarDays, {})) {
        // AddDay attaches this again when the icon is reused, so without the removal a tap would
        // be heard more than once.
        icon->onToggledOn -= Bind<&DOVDailyChallengesCalendarView::OnDayButtonToggledOn>(*this);
        icon->Object().SetActive(false);
        calendarDayPool.Return(icon);
    }
    for (const Ref<SceneObject>& spacer : std::exchange(activeSpacers, {})) {
        spacer->SetActive(false);
        spacerPool.Return(spacer);
    }
}

void DOVDailyChallengesCalendarView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, calendarGrid, calendarDayTemplate);
}

} // namespace vorpex
