/*
 * Finds the look of a badge by its status and names the badge settings for a visitor. The search
 * is linear over a list set by designers, which needs neither an order nor an entry for each
 * status.
 */
#include "framework/weekly/data/WeeklyEventsSagaMapBadgeNodeConfig.h"

#include "core/containers/KESLogger.h"
#include "platform/draw/Texture.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

void WeeklyEventsSagaMapBadgeConfig::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, badgeStatus, mapBadgeBorderSprite, mapBadgePathFillSprite, mapBadgeLockedSprite,
                  mapBadgeBorderShadow, badgeColor, badgeRecolorMode, shouldRecolorBorder);
}

const WeeklyEventsSagaMapBadgeConfig*
WeeklyEventsSagaMapBadgeNodeConfig::GetBadgeConfigForBadgeStatus(DOVWeeklyEventBadgeStatus status) const
{
    // The first entry with the status wins. The pointer leads into the vector, so it is valid only
    // until the list changes.
    for (const WeeklyEventsSagaMapBadgeConfig& config : sagaMapBadgeConfigs)
        if (config.badgeStatus == status)
            return &config;
    // NONE means no badge won yet, so having no look for it is normal and isn't logged.
    if (status != DOVWeeklyEventBadgeStatus::NONE)
        KESLogger::LogErrorFormat("Badge Config could not be found for badge status: {0}. Did you forget to "
                                  "assign it in the inspector?",
                                  status);
    return nullptr;
}

void WeeklyEventsSagaMapBadgeNodeConfig::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, sagaMapBadgeConfigs, dimmerFadeInDuration, badgeFadeInDuration, badgeAppearDuration,
                  holdDuration, moveToTabDuration, badgeFadeOutDuration, dimmerAlpha, appearTweenElasticity,
                  minimumBadgeScale);
}

} // namespace vorpex
