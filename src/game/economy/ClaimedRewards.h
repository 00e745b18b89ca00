#pragma once

#include "engine/Forward.h"
#include "game/economy/PreLevelBoosters.h"
#include "platform/base/OrderedMap.h"

#include <string_view>

namespace vorpex
{

/// Gathers the power-ups and boosters of one gift, which analytics gets as one event for each kind.
class ClaimedRewards
{
public:
    void AddPowerUp(BulletBubbleType type, int count) { powerUps[type] += count; }
    void AddBooster(BubblePreLevelBoosterType type, int count, bool countIsMinutes);
    void LogEvents(std::string_view source) const;

private:
    OrderedMap<BulletBubbleType, int> powerUps;
    OrderedMap<BubblePreLevelBoosterType, int> boosters;
    bool hasUnlimitedBooster = false;
};

} // namespace vorpex
