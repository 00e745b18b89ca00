#include "game/session/SessionServices.h"

#include "platform/device/MainThread.h"

namespace vorpex
{

SessionServices& SessionServices::Current()
{
    static SessionServices services;
    return services;
}

void SessionAds::DisplayInterstitial(InterstitialAnswers argAnswers)
{
    MainThread::Post([answer = std::move(argAnswers.onNoAdShown)] { answer(); });
}

void SessionAds::DisplayRewardedVideo(const JsonObject&, Listener<RewardedVideoResult> argOnDone)
{
    MainThread::Post([answer = std::move(argOnDone)] { answer(RewardedVideoResult::NoAdShown); });
}

} // namespace vorpex
