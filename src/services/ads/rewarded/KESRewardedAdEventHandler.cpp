#include "services/ads/rewarded/KESRewardedAdEventHandler.h"

#include "services/ads/KESAdManager.h"
#include "services/analytics/FixedEvents.h"

namespace vorpex
{
namespace RVEvents = KESRewardedAdEventKeys::Events;
namespace RVParameters = KESRewardedAdEventKeys::Parameters;

JsonObject KESRewardedAdEventHandler::EventDictionary(const KESIAdEventParams* argParams) const
{
    JsonObject params = GetAdParams(argParams ? argParams->ToDictionary() : JsonObject());
    params[RVParameters::RV_WATCHED_CURRENT_SESSION] = KESAdManager::instance->rvsWatchedInCurrentSession;
    if (getDealParams)
        for (const auto& [key, value] : getDealParams())
            params[key] = value;
    return params;
}

void KESRewardedAdEventHandler::OnAdRequested(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_REQUESTED_EVENT, EventDictionary(params)));
}

void KESRewardedAdEventHandler::OnAdStarted(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_STARTED_EVENT, EventDictionary(params),
                                         RewardedVideoEvent::TdValues::Unchanged));
}

void KESRewardedAdEventHandler::OnAdCompleted(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_FINISHED_EVENT, EventDictionary(params)));
}

void KESRewardedAdEventHandler::OnAdRewarded(const KESIAdEventParams* params)
{
    ++KESAdManager::instance->rvsWatchedInCurrentSession;
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_REWARDED_EVENT, EventDictionary(params)));
}

void KESRewardedAdEventHandler::OnAdSkipped(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_SKIPPED_EVENT, EventDictionary(params)));
}

void KESRewardedAdEventHandler::OnAdFailed(const std::string& errorMessage,
                                           const KESIAdEventParams* argParams)
{
    JsonObject params = EventDictionary(argParams);
    params[RVParameters::RV_FAILED_REASON] = errorMessage;
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_FAILED_EVENT, params));
}

void KESRewardedAdEventHandler::OnAdClicked(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_CLICKED_EVENT, EventDictionary(params)));
}

} // namespace vorpex
