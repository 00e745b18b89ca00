/*
 * Adds the state of the level to its events when their parameters are filled, with the event's
 * Details choosing the optional parts.
 */
#include "game/analytics/events/LevelEvents.h"

#include "game/ads/BubbleAdManager.h"
#include "game/analytics/BubbleAnalyticsManager.h"
#include "game/session/BubbleGameLogic.h"

namespace vorpex::BubbleAnalyticEvents
{

void LevelEvent::FillTreasureDataParams(JsonObject& params) const
{
    // Calls KESFlurryTdEventBase directly, past FixedFlurryTdEvent, and adds tdParams last, so
    // that the event's own values win over a group's value with the same key.
    KESFlurryTdEventBase::FillTreasureDataParams(params);
    BubbleAnalyticsManager::PopulateGameParameters(params);
    if (details.playStats)
        BubbleAnalyticsManager::PopulateGamePlayStatsParameters(params);
    BubbleAnalyticsManager::PopulatePreviousPlayParameters(params);
    for (const auto& [key, value] : tdParams)
        params[key] = value;
}

void LevelEvent::FillFlurryParameters(EventParameters& params) const
{
    FixedFlurryTdEvent::FillFlurryParameters(params);
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    // Without a session, Flurry gets only what the base class filled in.
    if (!session)
        return;
    // The index counts from 0, so index 0 is reported as level "1".
    params["parameter_currentlevel"] = ToText(session->LevelIndex() + 1);
    params["parameter_shotsallowed"] =
        ToText(session->GetBulletAllowedForCurrLevelIncludingExtrasGivenDuringLevel());
    if (details.shotsUsed)
        params["parameter_shotsused"] = ToText(session->NumBasicShotsUsed());
    if (details.videosWatched)
        params["parameter_RV_Watched"] = ToText(BubbleAdManager::VideosWatchedInCurrentGame());
}

} // namespace vorpex::BubbleAnalyticEvents
