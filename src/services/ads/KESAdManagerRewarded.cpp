// Rewarded videos.
#include "services/ads/KESAdManager.h"

#include "core/ui/KESUIManager.h"
#include "platform/base/Text.h"
#include "platform/scene/World.h"
#include "services/ads/rewarded/KESRewardedAdEventHandler.h"
#include "services/ads/sdk/AdControl.h"

namespace vorpex
{

struct KESAdManager::RewardedRequest {
    Listener<> onShowStarted;
    Listener<> onRewarded;
    Listener<> onSkipped;
    Listener<> onNoAdShown;
    std::shared_ptr<KESIAdEventParams> params; // may be null
};

void KESAdManager::ActivateRewardedAds()
{
    if (!adController)
        return;
    const std::string text = adController->getRewardTierNames();
    if (text.empty())
        return KESLogger::LogErrorFormat(
            "[Rewarded Video] No rewarded video tiers were activated. JSON from AC2: {0}", text);
    try {
        const Json wrapper = Json::Parse(text);
        if (!wrapper.AsObject() || !wrapper.AsObject()->contains("arraydata"))
            throw JsonError("There is no member \"arraydata\"");
        const JsonArray* tiers = wrapper["arraydata"].AsArray();
        for (const Json& tier : tiers ? *tiers : JsonArray()) {
            if (!tier.AsText())
                throw JsonError("A tier's name is no text");
            adController->activateRewardedAd(*tier.AsText());
            activatedRewardedTiers.push_back(*tier.AsText());
        }
    } catch (const std::exception& error) {
        KESLogger::LogErrorFormat(
            "[Rewarded Video] Failed to activate rewarded video tiers for {0} with exception: {1}.", text,
            error.what());
    }
}

void KESAdManager::ActivateRewardedAdTier(const std::string& argTier)
{
    if (!adController || std::ranges::count(activatedRewardedTiers, argTier) > 0)
        return;
    adController->activateRewardedAd(argTier);
    activatedRewardedTiers.push_back(argTier);
}

void KESAdManager::SetAdEventHandler(std::shared_ptr<KESIRewardedAdEventHandler> argHandler)
{
    rewardedAdEventHandler =
        argHandler ? std::move(argHandler) : std::make_shared<KESRewardedAdEventHandler>();
}

bool KESAdManager::IsRewardedAdAvailable() const
{
    return AreAdsEnabled() && adController->isRewardedAdAvailable();
}

bool KESAdManager::IsRewardedVideoRequestTooSoon() const
{
    constexpr double DEBOUNCE_SECONDS = 1;
    return lastRVRequestSeconds && SteadySeconds() - *lastRVRequestSeconds < DEBOUNCE_SECONDS;
}

bool KESAdManager::DisplayRewardedVideo(const Listener<>& argOnAdShowStarted,
                                        const Listener<>& argOnAdRewarded, const Listener<>& argOnAdSkipped,
                                        const Listener<>& argOnNoAdShown,
                                        std::shared_ptr<KESIAdEventParams> adEventParams)
{
    if (IsRewardedVideoRequestTooSoon())
        return false;
    lastRVRequestSeconds = SteadySeconds();
    if (!rewardedAdEventHandler)
        SetAdEventHandler(nullptr);
    const auto request = std::make_shared<const RewardedRequest>(RewardedRequest{
        argOnAdShowStarted, argOnAdRewarded, argOnAdSkipped, argOnNoAdShown, std::move(adEventParams)});
    PrepareDisplay(AdType::Rewarded);
    rewardedAdEventHandler->OnAdRequested(request->params.get());

    if (DisplayActivatedRewardedVideo(request) ||
        DisplayedIncentivizedBakedAd(CallbacksFor(request, INTERNAL_RV_TIER)))
        return true;
    ReportVideoFailure(*request, "Tiers: " + Join(activatedRewardedTiers, ", ") + " failed.");
    return false;
}

bool KESAdManager::DisplayActivatedRewardedVideo(const RequestPtr& argRequest)
{
    return std::ranges::any_of(activatedRewardedTiers, [&](const std::string& tier) {
        return DisplayedIncentivizedAdWithTierName(tier, CallbacksFor(argRequest, tier));
    });
}

bool KESAdManager::DisplayedIncentivizedAd(const DisplayCallbacks& argCallbacks)
{
    return DisplayAd(IfAdsAreEnabled([this] { return adController->displayRewardedAd(); }), argCallbacks);
}

bool KESAdManager::DisplayedIncentivizedAdWithTierName(const std::string& argTier,
                                                       const DisplayCallbacks& argCallbacks)
{
    const auto display = [&] { return adController->displayRewardedAdWithTierName(argTier); };
    return DisplayAd(IfAdsAreEnabled(display), argCallbacks);
}

bool KESAdManager::DisplayedIncentivizedBakedAd(const DisplayCallbacks& argCallbacks)
{
    const auto display = [this] { return isInternalAdShowing = adController->displayInternalRewardedAd(); };
    return DisplayAd(IfAdsAreEnabled(display), argCallbacks);
}

KESAdManager::DisplayCallbacks KESAdManager::CallbacksFor(const RequestPtr& argRequest,
                                                          const std::string& argTier)
{
    const auto start = [this, argRequest, argTier] {
        startedVideo = argRequest;
        unansweredVideo = nullptr;
        isRewardProcessing = true;
        argRequest->onShowStarted();
        if (argRequest->params)
            argRequest->params->Add(KESRewardedAdEventKeys::Parameters::RV_EVENT_TIER, argTier);
        rewardedAdEventHandler->OnAdStarted(argRequest->params.get());
    };
    const auto complete = [this, argRequest] {
        rewardedAdEventHandler->OnAdCompleted(argRequest->params.get());
    };
    return {.onShowStarted = start, .onFinished = complete};
}

void KESAdManager::ReportVideoClick(const AdClickEventArgs& argClick)
{
    if (!startedVideo)
        return;
    KESIAdEventParams* params = startedVideo->params.get();
    if (params) {
        params->Add("AdSource", argClick.adSource);
        params->Add("AdNet", argClick.adNet);
        params->Add("Placement", argClick.placement);
    }
    rewardedAdEventHandler->OnAdClicked(params);
}

void KESAdManager::ReportVideoFailure(const RewardedRequest& argRequest, const std::string& argReason)
{
    if (argRequest.onNoAdShown)
        argRequest.onNoAdShown();
    else if (KESUIManager::instance)
        KESUIManager::instance->ShowAdNotAvailableMessage();
    rewardedAdEventHandler->OnAdFailed(argReason, argRequest.params.get());
}

void KESAdManager::OnAdRewarded(const AdRewardEventArgs& argData)
{
    std::exchange(onAdRewarded, {})(ShouldRewardUser(argData));
    if (startedVideo)
        return FinishRewardedVideo(argData);
    if (const RequestPtr request = std::exchange(unansweredVideo, nullptr);
        request && ShouldRewardUser(argData))
        Reward(*request);
}

void KESAdManager::Reward(const RewardedRequest& argRequest)
{
    argRequest.onRewarded();
    rewardedAdEventHandler->OnAdRewarded(argRequest.params.get());
}

void KESAdManager::FinishRewardedVideo(std::optional<AdRewardEventArgs> argResult)
{
    const RequestPtr request = std::exchange(startedVideo, nullptr);
    if (!request)
        return;
    World::Guarded("Answering a rewarded video", [&] {
        if (!argResult) {
            unansweredVideo = request;
            return ReportVideoFailure(*request, "The video gave no result.");
        }
        if (ShouldRewardUser(*argResult))
            return Reward(*request);
        if (request->onSkipped)
            request->onSkipped();
        else if (KESUIManager::instance)
            KESUIManager::instance->ShowNoSkippingAdMessage();
        rewardedAdEventHandler->OnAdSkipped(request->params.get());
    });
    // A later ad may have taken the place of this one.
    if (isRewardProcessing && !startedVideo) {
        isRewardProcessing = isInternalAdShowing = false;
        argResult ? OnAdDismissed() : OnAdNoLongerShowing(); // some libraries reward before the end
    }
}

} // namespace vorpex
