// What analytics and the support team ask about ads.
#include "services/ads/KESAdManager.h"

#include "core/time/KESTimers.h"
#include "services/ads/sdk/AdControl.h"

namespace vorpex
{

std::string KESAdManager::GetAdControlVersion()
{
    // A non-empty answer is kept for good. An empty one is not, so the next call asks the library
    // again. Without a controller the result is the empty text.
    if (cachedAdControlVersion.empty() && AreAdsEnabled(false) && adController)
        cachedAdControlVersion = adController->getVersion();
    return cachedAdControlVersion;
}

// Null means that there is no controller, which callers can tell from a library that answered with
// an empty text.
std::optional<std::string> KESAdManager::GetLastAdNets() const
{
    return adController ? std::optional(adController->getLastAdNets()) : std::nullopt;
}

std::optional<std::string> KESAdManager::GetLastDisplayAdNetworkName() const
{
    return adController ? std::optional(adController->getLastDisplayAdNetworkName()) : std::nullopt;
}

std::string KESAdManager::GetCachedAdInfo() const
{
    return adController ? adController->getCachedAdInfo() : "";
}

// While the house video's flag is set, INTERNAL_RV_TIER stands for both network and source, since
// the library's last names are not asked for then.
std::string KESAdManager::currentRewardedAdNetwork() const
{
    return isInternalAdShowing ? INTERNAL_RV_TIER : lastRewardedAdNetwork();
}

std::string KESAdManager::currentRewardedAdSource() const
{
    return isInternalAdShowing ? INTERNAL_RV_TIER : lastRewardedAdSource();
}

std::string KESAdManager::lastRewardedAdNetwork() const
{
    return adController ? adController->getLastRewardedAdNetworkName() : "";
}

std::string KESAdManager::lastRewardedAdSource() const
{
    return adController ? adController->getLastRewardedAdSourceName() : "";
}

std::string KESAdManager::GetDemographicGender()
{
    // The optional lets an empty answer count as an answer: once the ad params are in, the library
    // is asked a single time. Before that nothing is stored, and callers get the empty text.
    if (!cachedAdControlGender && adController && adParamsReceived())
        cachedAdControlGender = adController->getGender();
    return cachedAdControlGender.value_or("");
}

std::string KESAdManager::GetDemographicAgeRange()
{
    if (!cachedAdControlAge && adController && adParamsReceived())
        cachedAdControlAge = adController->getAgeRange();
    return cachedAdControlAge.value_or("");
}

std::vector<KESAdManager::MetaData> KESAdManager::GetAdMetaData()
{
    // Each function looks at instance when it is called, not when the list is built, so the list
    // may be made before the manager exists.
    return {{"Ad Control Version", [] { return instance ? instance->GetAdControlVersion() : "N/A"; }},
            {"Last Ad Networks", [] { return instance ? instance->GetLastAdNets().value_or("") : "N/A"; }}};
}

std::string KESAdManager::GetVQXID()
{
    TryCacheVQXID();
    return cachedVQXID;
}

// Asks at once, then again each second while the answer is empty. Each failed try adds 1 to the
// accumulated time, so the eleventh finds 10 >= 10, reports an empty ID and stops. Setting the sum
// back to 0 lets a later GetVQXID begin a new round.
void KESAdManager::TryCacheVQXID()
{
    constexpr float VQX_ID_CACHE_MAX_SECONDS = 10;
    constexpr float VQX_ID_CACHE_CHECK_SECONDS = 1;
    if (!cachedVQXID.empty())
        return;
    cachedVQXID = AdControl::getVQXGlobalID();
    if (!cachedVQXID.empty())
        return onVQXIDCached(cachedVQXID);
    // A call during the wait has already asked the library above. It must not start a second timer
    // or count the second twice.
    if (vqxIDCacheTimer)
        return;
    if (vqxIDCacheTimeAccumulated >= VQX_ID_CACHE_MAX_SECONDS) {
        vqxIDCacheTimeAccumulated = 0;
        return onVQXIDCached("");
    }
    vqxIDCacheTimeAccumulated += VQX_ID_CACHE_CHECK_SECONDS;
    const KESTimerCallback tryAgain(*this, [this] {
        // Cleared before the retry, which would otherwise take this finished timer for a pending
        // one and end the round.
        vqxIDCacheTimer = nullptr;
        TryCacheVQXID();
    });
    vqxIDCacheTimer = std::make_shared<KESCountdownTimer>(VQX_ID_CACHE_CHECK_SECONDS, tryAgain)->Start();
}

} // namespace vorpex
