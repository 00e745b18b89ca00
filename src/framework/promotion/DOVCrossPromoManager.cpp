/*
 * Starts the promotions, syncs them again when the game resumes, and lists what outlasts a run.
 * OnCreated must come first, since it creates the image cache that the other methods dereference.
 * Initialize then offers the bursts of the stored configuration and waits for two callbacks, which
 * together release the first download. The trays get their promotions later, once that download
 * has been answered.
 */
#include "framework/promotion/DOVCrossPromoManager.h"

#include "core/device/KESUserDeviceInfo.h"
#include "core/device/KESUtilDevice.h"
#include "core/managers/Saved.h"
#include "core/remote/KESAdParams.h"
#include "platform/base/Text.h"
#include "platform/scene/Describe.h"
#include "services/web/KESNetworkingManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVCrossPromoManager);

namespace
{

// These strings identify the saved values; after a change, the value stored under the old one is
// no longer found.
constexpr const char* PREFS_KEY_LAST_USED_TRAY_BADGE_ID = "LastUsedBadgeID";
constexpr const char* PREFS_CONFIG_MD5 = "VQCrossPromoConfigMD5";
constexpr const char* PREFS_SEEN_GETX = "SeenGetXPromos";
constexpr const char* PREFS_KEY_LAST_USED_RESULTS_ID = "LastUsedResultsID";
constexpr const char* PREFS_KEY_LAST_RESULTS_INDEX = "ResultPromoIndex";
constexpr const char* PREFS_KEY_CACHED_CPX_ENDPOINT = "CrossPromoCachedEndpoint";
constexpr const char* PREFS_USE_CPX_FOR_TRAY = "UseCPXTray";
constexpr const char* PREFS_IMAGE_CACHE = "CROSS_PROMO_IMAGE_CACHE";
constexpr char SEEN_GET_X_SEPARATOR = '\x02';

} // namespace

void DOVCrossPromoManager::OnCreated()
{
    KESSingletonManagerBehaviour::OnCreated();
    const Path folder = Path(KESUtil::GetPersistentDataPath()) / "xpromo";
    cpxConfigFilepath = folder / "xpromoconfig.json";
    crossPromoImageCache.emplace(folder / "images");
}

void DOVCrossPromoManager::Initialize(const std::string& argTreasureDataUdid)
{
    using Self = DOVCrossPromoManager;
    treasureDataUdid = argTreasureDataUdid;
    // Relies on the endpoint address from the save, because the ad params aren't there yet. With
    // an empty address, LoadLocalCpxConfig deletes the stored files and no burst is set up.
    if (LoadLocalCpxConfig())
        InitializeCpxBurstFromConfig(loadedConfigData);
    KESAdParams::RegisterOnAdParamsReadyCB(Bind<&Self::HandleAdParamsReady>(*this));
    KESUserDeviceInfo::GetAdvertisingIdAsync(Bind<&Self::HandleAdvertisingIDReady>(*this));
}

void DOVCrossPromoManager::OnPause(bool isPaused)
{
    // Runs on pausing and on resuming, so a click lock doesn't outlast a visit to the store.
    UnlockClicks();
    if (!isPaused && KESUtil::IsInternetAvailable() && IsSyncDue())
        DownloadCacheNextCpxConfig();
}

void DOVCrossPromoManager::SendTracker(const std::string& url)
{
    if (!url.empty())
        KESNetworkingManager::ExecuteAsyncTarnwickRESTRequest(KESRESTMethod::GET, url, "", {});
}

void DOVCrossPromoManager::ListSaved(Saved& save)
{
    save(PREFS_KEY_LAST_USED_TRAY_BADGE_ID, lastUsedTrayBadgeId);
    save(PREFS_CONFIG_MD5, vqCrossPromoConfigMD5);
    // The list is saved as one text: "a" and "b" become a, separator, b, separator. It is rebuilt
    // from `seen` after the call, as loading may have replaced that text. The erase drops the
    // empty piece that the last separator leaves.
    std::string seen;
    for (const std::string& id : seenGetXOrdered)
        seen += id + SEEN_GET_X_SEPARATOR;
    save(PREFS_SEEN_GETX, seen);
    seenGetXOrdered = Split(seen, SEEN_GET_X_SEPARATOR);
    std::erase(seenGetXOrdered, "");
    save(PREFS_KEY_LAST_USED_RESULTS_ID, lastResultsId);
    save(PREFS_KEY_LAST_RESULTS_INDEX, currentResultPromoIndex);
    save(PREFS_KEY_CACHED_CPX_ENDPOINT, cachedEndpointUrl);
    save(PREFS_USE_CPX_FOR_TRAY, cachedUsedCpxForTray);
    save(PREFS_IMAGE_CACHE, *crossPromoImageCache);
}

void DOVCrossPromoManager::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, scaleTabletSizeWithDeviceDpi, tabletTrayImageSize, tabletResultsImageSize,
                  tabletBurstImageSize);
    VORPEX_FIELDS(fields, scalePhoneSizeWithDeviceDpi, phoneTrayImageSize, phoneResultsImageSize,
                  phoneBurstImageSize);
    VORPEX_FIELDS(fields, crossPromoAdTags, resultsScreenTrayEnabled, resultsScreenTrayMinAspectRatioPhone,
                  useAlternateResultScreenUIForCrossPromoTray, pulseAnimationOnResultsScreenPromo);
}

} // namespace vorpex
