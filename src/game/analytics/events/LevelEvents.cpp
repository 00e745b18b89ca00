#include "game/analytics/events/LevelEvents.h"

#include "game/ads/BubbleAdManager.h"
#include "game/analytics/BubbleAnalyticsManager.h"
#include "game/session/BubbleGameLogic.h"

namespace vorpex::BubbleAnalyticEvents
{

void LevelEvent::FillTreasureDataParams(JsonObject& argParams) const
{
    KESFlurryTdEventBase::FillTreasureDataParams(argParams);
    BubbleAnalyticsManager::PopulateGameParameters(argParams);
    if (details.playStats)
        BubbleAnalyticsManager::PopulateGamePlayStatsParameters(argParams);
    BubbleAnalyticsManager::PopulatePreviousPlayParameters(argParams);
    for (const auto& [key, value] : tdParams)
        argParams[key] = value;
}

void LevelEvent::FillFlurryParameters(EventParameters& argParams) const
{
    FixedFlurryTdEvent::FillFlurryParameters(argParams);
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    if (!session)
        return;
    argParams["parameter_currentlevel"] = ToText(session->LevelIndex() + 1);
    argParams["parameter_shotsallowed"] =
        ToText(session->GetBulletAllowedForCurrLevelIncludingExtrasGivenDuringLevel());
    if (details.shotsUsed)
        argParams["parameter_shotsused"] = ToText(session->NumBasicShotsUsed());
    if (details.videosWatched)
        argParams["parameter_RV_Watched"] = ToText(BubbleAdManager::VideosWatchedInCurrentGame());
}

} // namespace vorpex::BubbleAnalyticEvents
