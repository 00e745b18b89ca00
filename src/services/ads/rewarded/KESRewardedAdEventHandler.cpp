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

void KESRewardedAdEventHandler::OnAdRequested(const KESIAdEventParams* argParams)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_REQUESTED_EVENT, EventDictionary(argParams)));
}

void KESRewardedAdEventHandler::OnAdStarted(const KESIAdEventParams* argParams)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_STARTED_EVENT, EventDictionary(argParams),
                                         RewardedVideoEvent::TdValues::Unchanged));
}

void KESRewardedAdEventHandler::OnAdCompleted(const KESIAdEventParams* argParams)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_FINISHED_EVENT, EventDictionary(argParams)));
}

void KESRewardedAdEventHandler::OnAdRewarded(const KESIAdEventParams* argParams)
{
    ++KESAdManager::instance->rvsWatchedInCurrentSession;
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_REWARDED_EVENT, EventDictionary(argParams)));
}

void KESRewardedAdEventHandler::OnAdSkipped(const KESIAdEventParams* argParams)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_SKIPPED_EVENT, EventDictionary(argParams)));
}

void KESRewardedAdEventHandler::OnAdFailed(const std::string& argErrorMessage,
                                           const KESIAdEventParams* argParams)
{
    JsonObject params = EventDictionary(argParams);
    params[RVParameters::RV_FAILED_REASON] = argErrorMessage;
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_FAILED_EVENT, params));
}

void KESRewardedAdEventHandler::OnAdClicked(const KESIAdEventParams* argParams)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_CLICKED_EVENT, EventDictionary(argParams)));
}

} // namespace vorpex
