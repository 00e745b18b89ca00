/*
 * Fills one tile of the badges screen from an archived week: it looks up the week's event, picks
 * the badge picture, and hands picture, status and year to the badge widget.
 */
#include "framework/weekly/views/badges/DOVEventBadgeTile.h"

#include "core/time/KESUtilCalendar.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/data/DOVWeeklyEventDefinition.h"
#include "framework/weekly/data/DOVWeeklyEventResources.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVEventBadgeTile);

static std::shared_ptr<Texture> BadgeOfWeek(const DOVWeeklyEventsWeekArchive& week,
                                            const DOVWeeklyEventDefinition& event)
{
    // Travel weeks, and weeks that ended before the changeover date, use the migrated travel
    // picture whatever their status. A week ending exactly on that date already goes by its
    // status.
    if (week.eventType == DOVWeeklyEventType::TRAVEL ||
        week.endDate < DOVWeeklyEventsManager::instance->eventChangedStartDate)
        return event.travelEventMigratedBadgeTexture();
    // An event without resources gives no picture, and the widget then hides its image.
    return event.eventResources ? event.eventResources->GetBadgeTextureForStatus(week.badgeEarnedStatus)
                                : nullptr;
}

void DOVEventBadgeTile::SetEvent(const DOVWeeklyEventsWeekArchive& week)
{
    const DOVWeeklyEventDefinition* event = DOVWeeklyEventsManager::instance->GetEventDefinitionForWeek(week);
    badgeWidget->SetEvent(event ? BadgeOfWeek(week, *event) : nullptr, week.badgeEarnedStatus,
                          std::to_string(week.startDate.Year()));
    eventNameText->SetText(LocationNameOf(event));
    dateText->SetText(KESUtil::GetCultureAppropriateDateTimeString(week.startDate));
}

void DOVEventBadgeTile::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, badgeWidget, eventNameText, dateText);
}

} // namespace vorpex
