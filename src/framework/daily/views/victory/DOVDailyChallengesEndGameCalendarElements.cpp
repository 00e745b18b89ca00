/*
 * Adds a month title and an optional theme to the calendar view. SelectDay sets both from the
 * chosen date, and UnloadResources releases the theme once the calendar is dismissed.
 */
#include "framework/daily/views/victory/DOVDailyChallengesEndGameCalendarElements.h"

#include "core/localization/KESLocalization.h"
#include "framework/daily/views/calendar/DOVThemedDailyChallengeUI.h"
#include "framework/daily/views/trophies/DOVTrophyMeterView.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVDailyChallengesEndGameCalendarElements);

void DOVDailyChallengesEndGameCalendarElements::SelectDay(DateTime date)
{
    DOVDailyChallengesCalendarView::SelectDay(date);
    headerLabel->SetText(KESLocalization::GetMonthName(date.Month(), KESLocalization::LetterCase::Title));
    // A layout without themed elements still gets its title and selected day.
    if (themedElements)
        themedElements->SetTheme(date.Month());
}

void DOVDailyChallengesEndGameCalendarElements::UnloadResources()
{
    // The title and selection stay; selecting a day sets the theme again.
    if (themedElements)
        themedElements->UnloadCurrentTheme();
}

void DOVDailyChallengesEndGameCalendarElements::Describe(FieldVisitor& fields)
{
    DOVDailyChallengesCalendarView::Describe(fields);
    fields("layoutType", _layoutType);
    VORPEX_REQUIRED_FIELDS(fields, presentationParams, presentationTarget, headerLabel);
    // Listed apart from the macro above so that its name goes without the member's underscore.
    fields.Required("trophyMeter", _trophyMeter);
    VORPEX_FIELDS(fields, themedElements);
}

} // namespace vorpex
