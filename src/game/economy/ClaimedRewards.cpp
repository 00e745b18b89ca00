/*
 * Sums up what a gift contained and then reports it, sending nothing for kinds that weren't in it.
 */
#include "game/economy/ClaimedRewards.h"

#include "game/analytics/events/EconomyEvents.h"

namespace vorpex
{

// Minutes only set the flag; their type and number are not kept for the event.
void ClaimedRewards::AddBooster(BubblePreLevelBoosterType type, int count, bool countIsMinutes)
{
    if (countIsMinutes)
        hasUnlimitedBooster = true;
    else
        boosters[type] += count;
}

void ClaimedRewards::LogEvents(std::string_view source) const
{
    if (!powerUps.empty())
        LogAnalyticsEvent(BubbleAnalyticEvents::PowerUpClaimed(powerUps, source));
    if (!boosters.empty())
        LogAnalyticsEvent(BubbleAnalyticEvents::BoosterClaimed(boosters, source));
    if (hasUnlimitedBooster)
        LogAnalyticsEvent(BubbleAnalyticEvents::UnlimitedBoosterClaimed(source));
}

} // namespace vorpex
