/*
 * Describes the badge settings that a button carries, which KESBadge reads when it attaches a
 * badge.
 */
#include "core/ui/badges/KESBadgeOptions.h"

#include "platform/scene/Describe.h"
#include "platform/scene/Template.h"

namespace vorpex
{

VORPEX_COMPONENT(KESBadgeOptions);

void KESButtonBadgeOptions::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, prefab, scale, offset, badgeLocation, pivot, textVisible, useCustomColor,
                  customColor);
}

void KESBadgeOptions::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    // Passing the visitor straight on lists the settings among the component's own fields.
    badgeOptions.Describe(fields);
}

} // namespace vorpex
