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
    if (week.eventType == DOVWeeklyEventType::TRAVEL ||
        week.endDate < DOVWeeklyEventsManager::instance->eventChangedStartDate)
        return event.travelEventMigratedBadgeTexture();
    return event.eventResources ? event.eventResources->GetBadgeTextureForStatus(week.badgeEarnedStatus)
                                : nullptr;
}

void DOVEventBadgeTile::SetEvent(const DOVWeeklyEventsWeekArchive& argWeek)
{
    const DOVWeeklyEventDefinition* event =
        DOVWeeklyEventsManager::instance->GetEventDefinitionForWeek(argWeek);
    badgeWidget->SetEvent(event ? BadgeOfWeek(argWeek, *event) : nullptr, argWeek.badgeEarnedStatus,
                          std::to_string(argWeek.startDate.Year()));
    eventNameText->SetText(LocationNameOf(event));
    dateText->SetText(KESUtil::GetCultureAppropriateDateTimeString(argWeek.startDate));
}

void DOVEventBadgeTile::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, badgeWidget, eventNameText, dateText);
}

} // namespace vorpex
