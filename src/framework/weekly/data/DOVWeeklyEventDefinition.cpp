/*
 * Answers for the pictures and texts of a single event. The two free functions take a pointer that
 * may be null, so callers can pass a week without an event directly.
 */
#include "framework/weekly/data/DOVWeeklyEventDefinition.h"

#include "framework/weekly/data/DOVObjectiveHeaderTheme.h"
#include "framework/weekly/data/DOVWeeklyEventResources.h"
#include "framework/weekly/map/DOVEventMapTheme.h"
#include "framework/weekly/map/DOVSagaMapBlockerTheme.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVObjectiveHeaderTheme);

std::shared_ptr<Texture> DOVWeeklyEventDefinition::travelEventMigratedBadgeTexture() const
{
    // The first successful load is kept in a mutable member. A null result is not remembered, so
    // the next call tries again.
    if (!migratedBadgeTexture)
        migratedBadgeTexture = badgeTexturePath.LoadFromResources<Texture>();
    return migratedBadgeTexture;
}

void DOVWeeklyEventDefinition::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, locationName, mapTheme, headerTheme, blockerTheme, eventResources,
                  badgeTexturePath);
}

std::shared_ptr<Texture> BadgeTextureOf(const DOVWeeklyEventDefinition* definition)
{
    // Resources are checked as well, because a definition can exist without them.
    return definition && definition->eventResources ? definition->eventResources->badgeTexture() : nullptr;
}

std::string LocationNameOf(const DOVWeeklyEventDefinition* definition)
{
    return definition ? definition->GetEventLocationName() : std::string();
}

} // namespace vorpex
