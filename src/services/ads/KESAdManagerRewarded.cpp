// Rewarded videos.
#include "services/ads/KESAdManager.h"

#include "core/ui/KESUIManager.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"
#include "platform/scene/World.h"
#include "services/ads/rewarded/KESRewardedAdEventHandler.h"
#include "services/ads/sdk/AdControl.h"

namespace vorpex
{

// One request is shared by the callbacks of each tier tried and by unpaidVideos, so it outlives
// DisplayRewardedVideo until its reward or skip is known. If onSkipped or onNoAdShown is unset,
// the UI manager shows a message instead.
struct KESAdManager::RewardedRequest {
    Listener<> onShowStarted;
    Listener<> onRewarded;
    Listener<> onSkipped;
    Listener<> onNoAdShown;
    std::shared_ptr<KESIAdEventParams> params; // may be null
};

// Expects an object such as {"arraydata":["a","b"]}. The tiers are stored in that order, which is
// also the order in which a request tries them.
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
        // An "arraydata" that is no array counts as an empty list: nothing is activated and
        // nothing is logged.
        for (const Json& tier : tiers ? *tiers : JsonArray()) {
            // Tiers before the bad entry stay active: of ["a", 5, "b"], "a" is activated and "b"
            // is never reached.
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

void KESAdManager::ActivateRewardedAdTier(const std::string& tier)
{
    // A tier listed twice would be tried twice for one request.
    if (!adController || Contains(activatedRewardedTiers, tier))
        return;
    adController->activateRewardedAd(tier);
    activatedRewardedTiers.push_back(tier);
}

void KESAdManager::SetAdEventHandler(std::shared_ptr<KESIRewardedAdEventHandler> handler)
{
    // Null selects the default handler, so the display and report methods can call the handler
    // without a check.
    rewardedAdEventHandler = handler ? std::move(handler) : std::make_shared<KESRewardedAdEventHandler>();
}

bool KESAdManager::IsRewardedAdAvailable() const
{
    // The order matters: the controller is dereferenced only after AreAdsEnabled has said yes.
    return AreAdsEnabled() && adController->isRewardedAdAvailable();
}

bool KESAdManager::IsRewardedVideoRequestTooSoon() const
{
    constexpr double DEBOUNCE_SECONDS = 1;
    // With no earlier request the optional is empty and nothing is too soon. After a request at
    // 5.0 seconds, one at 5.4 is refused and one at 6.0 passes, because a refused request does not
    // move the stored time.
    return lastRVRequestSeconds && SteadySeconds() - *lastRVRequestSeconds < DEBOUNCE_SECONDS;
}

bool KESAdManager::DisplayRewardedVideo(const Listener<>& onAdShowStarted, const Listener<>& argOnAdRewarded,
                                        const Listener<>& onAdSkipped, const Listener<>& onNoAdShown,
                                        std::shared_ptr<KESIAdEventParams> adEventParams)
{
    // A request refused here calls none of its listeners and reports nothing to the event handler;
    // the caller learns of it from the result alone.
    if (IsRewardedVideoRequestTooSoon())
        return false;
    lastRVRequestSeconds = SteadySeconds();
    if (!rewardedAdEventHandler)
        SetAdEventHandler(nullptr);
    const auto request = std::make_shared<const RewardedRequest>(RewardedRequest{
        onAdShowStarted, argOnAdRewarded, onAdSkipped, onNoAdShown, std::move(adEventParams)});
    PrepareDisplay(AdType::Rewarded);
    rewardedAdEventHandler->OnAdRequested(request->params.get());

    // Tiers come first, and the house video is tried only when none of them shows. True means that
    // a video was shown, not that a reward is due: that is settled later in OnAdRewarded.
    if (DisplayActivatedRewardedVideo(request) ||
        DisplayedIncentivizedBakedAd(CallbacksFor(request, INTERNAL_RV_TIER)))
        return true;
    ReportVideoFailure(*request, "Tiers: " + Join(activatedRewardedTiers, ", ") + " failed.");
    return false;
}

bool KESAdManager::DisplayActivatedRewardedVideo(const RequestPtr& request)
{
    // Stops at the first tier that shows. Each try gets callbacks of its own, so the started event
    // carries the tier that was really shown. Without activated tiers the result is false.
    return std::ranges::any_of(activatedRewardedTiers, [&](const std::string& tier) {
        return DisplayedIncentivizedAdWithTierName(tier, CallbacksFor(request, tier));
    });
}

bool KESAdManager::DisplayedIncentivizedAd(const DisplayCallbacks& callbacks)
{
    return DisplayAd(IfAdsAreEnabled([this] { return adController->displayRewardedAd(); }), callbacks);
}

bool KESAdManager::DisplayedIncentivizedAdWithTierName(const std::string& tier,
                                                       const DisplayCallbacks& callbacks)
{
    const auto display = [&] { return adController->displayRewardedAdWithTierName(tier); };
    return DisplayAd(IfAdsAreEnabled(display), callbacks);
}

bool KESAdManager::DisplayedIncentivizedBakedAd(const DisplayCallbacks& callbacks)
{
    // Assigns and returns in one step: the flag keeps whether the library showed the house video,
    // and currentRewardedAdNetwork and currentRewardedAdSource read it.
    const auto display = [this] { return isInternalAdShowing = adController->displayInternalRewardedAd(); };
    return DisplayAd(IfAdsAreEnabled(display), callbacks);
}

// The callbacks hold the request by shared pointer because they can run after DisplayRewardedVideo
// has returned. A request joins unpaidVideos when its video starts, so one that never starts is
// not waited for.
KESAdManager::DisplayCallbacks KESAdManager::CallbacksFor(const RequestPtr& request, const std::string& tier)
{
    const auto start = [this, request, tier] {
        // Queued and marked before the listener runs, so a click or reward that arrives during
        // that call finds its request.
        unpaidVideos.push_back(request);
        isRewardProcessing = true;
        request->onShowStarted();
        // Added before OnAdStarted so that the handler sees the tier. The later events of this
        // video get the same params object.
        if (request->params)
            request->params->Add(KESRewardedAdEventKeys::Parameters::RV_EVENT_TIER, tier);
        rewardedAdEventHandler->OnAdStarted(request->params.get());
    };
    const auto complete = [this, request] { rewardedAdEventHandler->OnAdCompleted(request->params.get()); };
    return {.onShowStarted = start, .onFinished = complete};
}

void KESAdManager::ReportVideoClick(const AdClickEventArgs& click)
{
    // This check also protects back(): the flag is set along with a push and cleared along with a
    // pop, and the erase in OnAdRewarded leaves at least one entry while it is set.
    if (!isRewardProcessing)
        return;
    KESIAdEventParams* params = unpaidVideos.back()->params.get();
    if (params) {
        params->Add("AdSource", click.adSource);
        params->Add("AdNet", click.adNet);
        params->Add("Placement", click.placement);
    }
    rewardedAdEventHandler->OnAdClicked(params);
}

void KESAdManager::ReportVideoFailure(const RewardedRequest& request, const std::string& reason)
{
    if (request.onNoAdShown)
        request.onNoAdShown();
    else if (KESUIManager::instance)
        KESUIManager::instance->ShowAdNotAvailableMessage();
    rewardedAdEventHandler->OnAdFailed(reason, request.params.get());
}

// Matches the library's answer to a started video. A reward goes to the latest entry of
// unpaidVideos, and so does a refusal once that video has left the screen. Other refusals are
// taken to be about the oldest entry.
void KESAdManager::OnAdRewarded(const AdRewardEventArgs& data)
{
    const bool isRewarded = ShouldRewardUser(data);
    // Emptied before the call, so this listener hears one answer, and a new one set from inside
    // the call is not wiped.
    std::exchange(onAdRewarded, {})(isRewarded);
    if (unpaidVideos.empty())
        return;
    // The library doesn't say which video it means. A late word about a skipped one must not end the latest
    // while that is on the screen.
    if (!isRewarded && (!isRewardProcessing || adController->isAdDisplaying())) {
        // With A and B unpaid and B on the screen, a refusal removes A and leaves B waiting. With
        // B alone it changes nothing. If B was already rewarded and A is left over, the refusal
        // removes A.
        if (!isRewardProcessing || unpaidVideos.size() > 1) // else said twice
            unpaidVideos.erase(unpaidVideos.begin());
        return;
    }
    const RequestPtr request = unpaidVideos.back();
    // The entry and the flag are cleared before the listeners run. If a listener starts the next
    // video, clearing them afterwards would undo that video's state.
    unpaidVideos.pop_back();
    isRewardProcessing = false;
    World::Guarded("Answering a rewarded video", [&] {
        if (isRewarded) {
            request->onRewarded();
            // Leaves the lambda only, so the skip branch is passed over but OnAdDismissed still
            // runs.
            return rewardedAdEventHandler->OnAdRewarded(request->params.get());
        }
        if (request->onSkipped)
            request->onSkipped();
        else if (KESUIManager::instance)
            KESUIManager::instance->ShowNoSkippingAdMessage();
        rewardedAdEventHandler->OnAdSkipped(request->params.get());
    });
    OnAdDismissed(); // unless it still shows: some libraries reward before the end
}

} // namespace vorpex
