// How each badge of an event looks, and how it is celebrated.
#pragma once

#include "framework/weekly/data/DOVWeeklyEventBadgeStatus.h"
#include "platform/base/Geometry.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Forward.h"

#include <memory>
#include <vector>

namespace vorpex
{

enum class BadgeRecolorMode { NoRecolor = 0, RecolorLocked = 1, RecolorUnlocked = 2, RecolorBoth = 3 };
VORPEX_ENUM_NAMES(BadgeRecolorMode, NoRecolor, RecolorLocked, RecolorUnlocked, RecolorBoth);

struct WeeklyEventsSagaMapBadgeConfig {
    DOVWeeklyEventBadgeStatus badgeStatus = DOVWeeklyEventBadgeStatus::FirstBadge;
    std::shared_ptr<Sprite> mapBadgeBorderSprite;
    std::shared_ptr<Sprite> mapBadgePathFillSprite;
    std::shared_ptr<Sprite> mapBadgeLockedSprite;
    std::shared_ptr<Sprite> mapBadgeBorderShadow;
    Color badgeColor = Color::White();
    BadgeRecolorMode badgeRecolorMode = BadgeRecolorMode::NoRecolor;
    bool shouldRecolorBorder = false;

    void Describe(FieldVisitor& fields);
};

struct WeeklyEventsSagaMapBadgeNodeConfig {
    std::vector<WeeklyEventsSagaMapBadgeConfig> sagaMapBadgeConfigs;

    // The animation of a badge that was just earned. Durations are seconds.
    float dimmerFadeInDuration = 0.15f;
    float badgeFadeInDuration = 0.3f;
    float badgeAppearDuration = 0.6f;
    float holdDuration = 1.35f;
    float moveToTabDuration = 0.6f;
    float badgeFadeOutDuration = 0.3f;
    float dimmerAlpha = 0.7f;
    float appearTweenElasticity = 2;
    float minimumBadgeScale = 0.05f;

    /// Null when there is none; that is logged, except for NONE.
    const WeeklyEventsSagaMapBadgeConfig*
    GetBadgeConfigForBadgeStatus(DOVWeeklyEventBadgeStatus status) const;
    void Describe(FieldVisitor& fields);
};

} // namespace vorpex
