/*
 * Supplies the numbers of interstitial impressions for conversion values, reports the highest
 * unlocked level as a user property, and logs the winning of chosen levels. The session counts
 * levels from 0, while what is reported counts from 1.
 */
#include "game/analytics/BubbleAnalyticsManager.h"

#include "game/analytics/events/LevelEvents.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/Describe.h"
#include "platform/services/Services.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleAnalyticsManager);

namespace
{

class BubbleConversionValueAnalytics : public DOVConversionValueAnalytics
{
public:
    BubbleConversionValueAnalytics()
    {
        constexpr int IMPRESSIONS[] = {22, 30, 36, 40, 44, 47, 49, 51, 63, 73, 82, 88};
        AddValuesToEvent(DOVConversionEventType::InterstitialImpression, IMPRESSIONS);
    }
};

} // namespace

std::unique_ptr<DOVConversionValueAnalytics> BubbleAnalyticsManager::CreateConversionAnalytics() const
{
    return std::make_unique<BubbleConversionValueAnalytics>();
}

void BubbleAnalyticsManager::ReportFirebaseUserProperties()
{
    if (const Ref<BubbleGameLogic> session = BubbleGameLogic::instance)
        Services::Current().appAnalytics->SetUserProperty("level_unlocked",
                                                          ToText(session->HighestUnlockedLevelIndex() + 1));
}

void BubbleAnalyticsManager::LogMilestoneEventIfEligible(int levelIndex)
{
    constexpr int MILESTONE_LEVELS[] = {1,    10,   20,   50,   100,  250,  500,  1000,
                                        1500, 2000, 2500, 3000, 3500, 4000, 4500, 5000};
    const int levelNumber = levelIndex + 1;
    // The binary search needs the table in ascending order, so a new number must go in its sorted
    // place. Index 9 is level 10 and is logged; index 10 is level 11 and isn't.
    if (std::ranges::binary_search(MILESTONE_LEVELS, levelNumber))
        LogAnalyticsEvent(BubbleAnalyticEvents::MilestoneLevelComplete(levelNumber));
}

} // namespace vorpex
