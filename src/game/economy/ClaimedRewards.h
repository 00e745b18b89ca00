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
    void AddPowerUp(BulletBubbleType argType, int argCount) { powerUps[argType] += argCount; }
    void AddBooster(BubblePreLevelBoosterType argType, int argCount, bool argCountIsMinutes);
    void LogEvents(std::string_view argSource) const;

private:
    OrderedMap<BulletBubbleType, int> powerUps;
    OrderedMap<BubblePreLevelBoosterType, int> boosters;
    bool hasUnlimitedBooster = false;
};

} // namespace vorpex
