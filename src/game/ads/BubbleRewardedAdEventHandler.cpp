#include "game/ads/BubbleRewardedAdEventHandler.h"

#include "game/ads/BubbleAdManager.h"
#include "game/analytics/events/AdEvents.h"

namespace vorpex
{

JsonObject BubbleRewardedAdEventHandler::GetAdParams(JsonObject argParams) const
{
    argParams[KESRewardedAdEventKeys::Parameters::RV_WATCH_COUNT] =
        BubbleAdManager::VideosWatchedInCurrentGame();
    return argParams;
}

JsonObject BubbleRewardedAdEventHandler::ParamsOf(const KESIAdEventParams* argParams) const
{
    return argParams ? GetAdParams(argParams->ToDictionary()) : JsonObject();
}

void BubbleRewardedAdEventHandler::OnAdRequested(const KESIAdEventParams* argParams)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::RVRequested(ParamsOf(argParams)));
}

void BubbleRewardedAdEventHandler::OnAdStarted(const KESIAdEventParams* argParams)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::RVStarted(ParamsOf(argParams)));
}

void BubbleRewardedAdEventHandler::OnAdCompleted(const KESIAdEventParams* argParams)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::RVCompleted(ParamsOf(argParams)));
}

void BubbleRewardedAdEventHandler::OnAdRewarded(const KESIAdEventParams* argParams)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::RVRewarded(ParamsOf(argParams)));
}

void BubbleRewardedAdEventHandler::OnAdSkipped(const KESIAdEventParams* argParams)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::RVSkipped(ParamsOf(argParams)));
}

void BubbleRewardedAdEventHandler::OnAdClicked(const KESIAdEventParams* argParams)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::RVClicked(ParamsOf(argParams)));
}

void BubbleRewardedAdEventHandler::OnAdFailed(const std::string& argErrorMessage,
                                              const KESIAdEventParams* argParams)
{
    JsonObject params = ParamsOf(argParams);
    params[KESRewardedAdEventKeys::Parameters::RV_FAILED_REASON] = argErrorMessage;
    LogAnalyticsEvent(BubbleAnalyticEvents::RVFailed(params));
}

} // namespace vorpex
