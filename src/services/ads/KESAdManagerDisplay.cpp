// Interstitials, and what all full-screen ads share: the loading screen, the counts, the watch over the
// library.
#include "services/ads/KESAdManager.h"

#include "core/time/KESDateTime.h"
#include "core/time/KESTimers.h"
#include "platform/base/Ranges.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "services/ads/sdk/AdControl.h"

namespace vorpex
{
namespace
{

constexpr const char* AD_LOADING_LOCATION = "UI_Ad_Loading/KES_UI_Ad_Loading";
/// How long a video's result may still be on its way when nothing is on the screen.
constexpr float LATE_RESULT_SECONDS = 2;
/// The same, once the player has closed the video: he mustn't be told that there was none.
constexpr float SLOW_RESULT_SECONDS = 20;
/// No ad lasts this long. After that, the game continues even if the library still claims to show one.
constexpr double LONGEST_AD_SECONDS = 300;

bool IsPaidNetwork(std::string_view name)
{
    constexpr std::string_view UNPAID[] = {"",         "ERROR",         "(None)",
                                           "Internal", "InternalVideo", "Internal Demo"};
    return !Contains(UNPAID, name);
}

} // namespace

double KESAdManager::SteadySeconds()
{
    return World::Current().Time().sinceStart;
}

bool KESAdManager::DisplayAd(const Listener<>& onAdShowStarted, const Listener<>& argOnAdFinishedDisplaying,
                             const Listener<>& onNoAdShown)
{
    if (!ShouldShowNextInterstitial()) {
        dontShowNextInterstitialAd = false;
        argOnAdFinishedDisplaying();
        return false;
    }
    PrepareDisplay(AdType::Interstitial);
    return DisplayAd(IfAdsAreEnabled([this] { return adController->displayAd(); }),
                     {onAdShowStarted, argOnAdFinishedDisplaying, onNoAdShown});
}

/// A request that the running ad turns away must leave that ad's state alone.
void KESAdManager::PrepareDisplay(AdType type)
{
    if (ShouldIgnoreInputBelowAd())
        return;
    if (isRewardProcessing)
        GiveUpDisplay();
    currentDisplayAdType = type;
    isInternalAdShowing = false;
}

std::function<bool()> KESAdManager::IfAdsAreEnabled(std::function<bool()> display) const
{
    return AreAdsEnabled() ? std::move(display) : nullptr;
}

bool KESAdManager::DisplayAd(const std::function<bool()>& display, const DisplayCallbacks& callbacks)
{
    if (ShouldIgnoreInputBelowAd()) {
        callbacks.onNoAdShown();
        return false;
    }
    if (display)
        StartLoadingScreen(static_cast<float>(loadingScreenMaxDurationSeconds), false);
    isShowingAd = display && display();
    if (!isShowingAd) {
        StopLoadingScreen();
        callbacks.onNoAdShown();
        return false;
    }
    CountDisplay();
    onAdFinishedDisplaying = callbacks.onFinished;
    onAdRewarded = callbacks.onRewarded;
    callbacks.onShowStarted();
    CountImpression();
    return true;
}

void KESAdManager::CountDisplay()
{
    displayStartSeconds = SteadySeconds();
    lastTimeAdShown = KESDateTime::UtcNow();
    if (lastDayAdsShown.Date() != KESDateTime::Today()) {
        lastDayAdsShown = KESDateTime::Today();
        adsShownToday = 0;
    }
    ++adsShownInSession;
    ++adsShownToday;
    ++adsShownLifetime;
}

void KESAdManager::CountImpression()
{
    bool isPaid = currentDisplayAdType == AdType::Rewarded && !isInternalAdShowing;
    if (currentDisplayAdType == AdType::Interstitial) {
        ++interstitialAdsShownLifetime;
        onLogAdImpression.Trigger();
        isPaid = IsPaidNetwork(GetLastDisplayAdNetworkName().value_or(""));
    }
    if (isPaid)
        onPaidAdImpression.Trigger(++paidInterstitialAndRVAdsShownLifetime);
}

bool KESAdManager::IsRetryAfterPriorIncompleteAd() const
{
    return isShowingAd && SteadySeconds() - displayStartSeconds > loadingScreenMaxDurationSeconds;
}

void KESAdManager::CheckCancelAdShowing()
{
    const bool isResultDue = isRewardProcessing && !adController->isAdDisplaying();
    if (IsRetryAfterPriorIncompleteAd() && !isResultDue)
        GiveUpDisplay();
}

void KESAdManager::GiveUpDisplay()
{
    if (std::exchange(isRewardProcessing, false))
        World::Guarded("Giving up a rewarded video",
                       [this] { ReportVideoFailure(*unpaidVideos.back(), "The video gave no result."); });
    OnAdNoLongerShowing();
}

void KESAdManager::OnAdNoLongerShowing()
{
    if (!isShowingAd)
        return;
    isShowingAd = false;
    isInternalAdShowing = false;
    StopLoadingScreen();
    std::exchange(onAdFinishedDisplaying, {})();
}

// The loading screen, and the watch over the library.

void KESAdManager::OnStarted()
{
    if (const auto screen = AssetLibrary::Shared().Load<Template>(AD_LOADING_LOCATION))
        adLoadingScreen = screen->Instantiate(nullptr, Template::Start::Inactive);
}

void KESAdManager::StartLoadingScreen(float longest, bool wasGoneBefore)
{
    if (adLoadingScreen)
        adLoadingScreen->SetActive(true);
    else
        KESLogger::LogException(std::runtime_error("SHOULD NEVER OCCUR: AD LOADING SCREEN IS MISSING!"));
    CheckDisplayAfter(longest, wasGoneBefore);
}

void KESAdManager::StopLoadingScreen()
{
    if (const auto timer = std::exchange(hideLoadingScreenTimer, nullptr))
        timer->Stop();
    if (adLoadingScreen)
        adLoadingScreen->SetActive(false);
}

void KESAdManager::CheckDisplayAfter(float seconds, bool wasGoneBefore)
{
    if (hideLoadingScreenTimer)
        hideLoadingScreenTimer->Stop();
    const KESTimerCallback check(*this, [this, wasGoneBefore] { CheckDisplay(wasGoneBefore); });
    hideLoadingScreenTimer = std::make_shared<KESCountdownTimer>(seconds, check)->Start();
}

/// The game goes on once no ad is on the screen. If the library only claims that one is, a touch ends the
/// display sooner: see CheckCancelAdShowing.
void KESAdManager::CheckDisplay(bool wasGoneBefore)
{
    const bool isGone = !(adController && adController->isAdDisplaying()) ||
                        SteadySeconds() - displayStartSeconds > LONGEST_AD_SECONDS;
    if (isGone && isRewardProcessing && !wasGoneBefore)
        return CheckDisplayAfter(LATE_RESULT_SECONDS, true);
    StopLoadingScreen();
    if (isGone)
        GiveUpDisplay();
    else
        CheckDisplayAfter(1, false);
}

/// The report may belong to an earlier ad, so the current display ends only once its ad is off the screen.
void KESAdManager::OnAdDismissed()
{
    if (isShowingAd && adController->isAdDisplaying())
        CheckDisplayAfter(1, false);
    else if (isRewardProcessing)
        StartLoadingScreen(SLOW_RESULT_SECONDS, true);
    else
        OnAdNoLongerShowing();
}

} // namespace vorpex
