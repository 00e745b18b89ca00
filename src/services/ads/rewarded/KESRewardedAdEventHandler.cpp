/*
 * Each stage of a rewarded video becomes one analytics event. The details are gathered in
 * EventDictionary, which starts from the request's params and adds the session's count and the
 * current deal. The count lives in KESAdManager's instance, so that instance must exist before the
 * first stage is reported.
 */
#include "services/ads/rewarded/KESRewardedAdEventHandler.h"

#include "services/ads/KESAdManager.h"
#include "services/analytics/FixedEvents.h"

namespace vorpex
{
namespace RVEvents = KESRewardedAdEventKeys::Events;
namespace RVParameters = KESRewardedAdEventKeys::Parameters;

JsonObject KESRewardedAdEventHandler::EventDictionary(const KESIAdEventParams* params) const
{
    // Later sources win: the subclass hook sees the request's params first, then the count and
    // last the deal overwrite equal keys. A deal with its own Entry_Point thus replaces that of
    // the request.
    JsonObject details = GetAdParams(params ? params->ToDictionary() : JsonObject());
    details[RVParameters::RV_WATCHED_CURRENT_SESSION] = KESAdManager::instance->rvsWatchedInCurrentSession;
    if (getDealParams)
        for (const auto& [key, value] : getDealParams())
            details[key] = value;
    return details;
}

void KESRewardedAdEventHandler::OnAdRequested(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_REQUESTED_EVENT, EventDictionary(params)));
}

void KESRewardedAdEventHandler::OnAdStarted(const KESIAdEventParams* params)
{
    // Of the events here, only the start is sent with TdValues::Unchanged.
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_STARTED_EVENT, EventDictionary(params),
                                         RewardedVideoEvent::TdValues::Unchanged));
}

void KESRewardedAdEventHandler::OnAdCompleted(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_FINISHED_EVENT, EventDictionary(params)));
}

void KESRewardedAdEventHandler::OnAdRewarded(const KESIAdEventParams* params)
{
    // Counted before the details are built, so the event includes this video: after two rewarded
    // ones, the third reports 3.
    ++KESAdManager::instance->rvsWatchedInCurrentSession;
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_REWARDED_EVENT, EventDictionary(params)));
}

void KESRewardedAdEventHandler::OnAdSkipped(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_SKIPPED_EVENT, EventDictionary(params)));
}

void KESRewardedAdEventHandler::OnAdFailed(const std::string& errorMessage, const KESIAdEventParams* params)
{
    JsonObject details = EventDictionary(params);
    // Set last, so no param or deal can hide the reason.
    details[RVParameters::RV_FAILED_REASON] = errorMessage;
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_FAILED_EVENT, details));
}

void KESRewardedAdEventHandler::OnAdClicked(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(RewardedVideoEvent(RVEvents::RV_CLICKED_EVENT, EventDictionary(params)));
}

} // namespace vorpex
