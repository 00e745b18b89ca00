#include "game/economy/ClaimedRewards.h"

#include "game/analytics/events/EconomyEvents.h"

namespace vorpex
{

void ClaimedRewards::AddBooster(BubblePreLevelBoosterType argType, int argCount, bool argCountIsMinutes)
{
    if (argCountIsMinutes)
        hasUnlimitedBooster = true;
    else
        boosters[argType] += argCount;
}

void ClaimedRewards::LogEvents(std::string_view argSource) const
{
    if (!powerUps.empty())
        LogAnalyticsEvent(BubbleAnalyticEvents::PowerUpClaimed(powerUps, argSource));
    if (!boosters.empty())
        LogAnalyticsEvent(BubbleAnalyticEvents::BoosterClaimed(boosters, argSource));
    if (hasUnlimitedBooster)
        LogAnalyticsEvent(BubbleAnalyticEvents::UnlimitedBoosterClaimed(argSource));
}

} // namespace vorpex
