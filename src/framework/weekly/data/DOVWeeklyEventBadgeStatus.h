#pragma once

#include "platform/base/EnumNames.h"

namespace vorpex
{

/// How many of an event's badge levels the player has won. The numbers stand in saves.
enum class DOVWeeklyEventBadgeStatus {
    NONE = 0,
    FirstBadge = 1,
    SecondBadge = 2,
    ThirdBadge = 3,
    FourthBadge = 4,
    FifthBadge = 5
};
VORPEX_ENUM_NAMES(DOVWeeklyEventBadgeStatus, NONE, FirstBadge, SecondBadge, ThirdBadge, FourthBadge,
                  FifthBadge);

inline constexpr int MAX_WEEKLY_EVENT_BADGES = static_cast<int>(DOVWeeklyEventBadgeStatus::FifthBadge);

} // namespace vorpex
