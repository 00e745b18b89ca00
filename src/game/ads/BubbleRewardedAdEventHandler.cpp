/*
 * Turns the callbacks of a rewarded ad into the game's analytics events. Each callback gets its
 * parameters from ParamsOf, which adds the watch count by way of GetAdParams, and logs one event.
 */
#include "game/ads/BubbleRewardedAdEventHandler.h"

#include "game/ads/BubbleAdManager.h"
#include "game/analytics/events/AdEvents.h"

namespace vorpex
{

JsonObject BubbleRewardedAdEventHandler::GetAdParams(JsonObject params) const
{
    // The count is read at the moment of the event, so a continue video isn't in it until
    // OnContinueGameRewardedVideoShown has run.
    params[KESRewardedAdEventKeys::Parameters::RV_WATCH_COUNT] =
        BubbleAdManager::VideosWatchedInCurrentGame();
    return params;
}

JsonObject BubbleRewardedAdEventHandler::ParamsOf(const KESIAdEventParams* params) const
{
    // Without params GetAdParams isn't reached, so the watch count is missing too.
    return params ? GetAdParams(params->ToDictionary()) : JsonObject();
}

void BubbleRewardedAdEventHandler::OnAdRequested(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::RVRequested(ParamsOf(params)));
}

void BubbleRewardedAdEventHandler::OnAdStarted(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::RVStarted(ParamsOf(params)));
}

void BubbleRewardedAdEventHandler::OnAdCompleted(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::RVCompleted(ParamsOf(params)));
}

void BubbleRewardedAdEventHandler::OnAdRewarded(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::RVRewarded(ParamsOf(params)));
}

void BubbleRewardedAdEventHandler::OnAdSkipped(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::RVSkipped(ParamsOf(params)));
}

void BubbleRewardedAdEventHandler::OnAdClicked(const KESIAdEventParams* params)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::RVClicked(ParamsOf(params)));
}

void BubbleRewardedAdEventHandler::OnAdFailed(const std::string& errorMessage,
                                              const KESIAdEventParams* params)
{
    JsonObject details = ParamsOf(params);
    // Added last, the reason replaces any entry under the same key.
    details[KESRewardedAdEventKeys::Parameters::RV_FAILED_REASON] = errorMessage;
    LogAnalyticsEvent(BubbleAnalyticEvents::RVFailed(details));
}

} // namespace vorpex
