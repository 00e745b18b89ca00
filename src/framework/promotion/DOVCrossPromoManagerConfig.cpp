// Downloading the configuration, and keeping it as a file.
#include "framework/promotion/DOVCrossPromoManager.h"

#include "core/device/KESAppScreenManager.h"
#include "core/device/KESUserDeviceInfo.h"
#include "core/device/KESUtilDevice.h"
#include "core/localization/KESLocalization.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESDateTime.h"
#include "core/util/KESUtilData.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "services/ads/KESAdManager.h"
#include "services/web/KESNetworkingManager.h"

namespace vorpex
{
namespace
{

constexpr float STANDARD_TRAY_IMAGE_DPI = 160;
constexpr int NUM_MINS_BETWEEN_ATTEMPTS = 10;
constexpr int NUM_HOURS_BETWEEN_SUCCESS = 12;

} // namespace

// The address and the tray switch are taken over at every call, but only the first call tries to
// download. DownloadCacheNextCpxConfig returns early until the advertising id has arrived too, so
// whichever callback comes second starts the request.
void DOVCrossPromoManager::HandleAdParamsReady()
{
    cachedEndpointUrl = KESAdParams::GetString("CpxEndpointUrl");
    cachedUsedCpxForTray = KESAdParams::GetBool("CpxTrayResults", false);
    if (!std::exchange(initAdParamsReady, true))
        DownloadCacheNextCpxConfig();
}

void DOVCrossPromoManager::HandleAdvertisingIDReady(const std::string&)
{
    if (!std::exchange(initAdvertisingId, true))
        DownloadCacheNextCpxConfig();
}

// After a success the next sync is due when more than 12 hours have passed. Before the first
// success, more than 10 minutes must have passed since the last attempt. Without an attempt
// nothing is due, which leaves the first download to the two callbacks. Neither time is saved, so
// a new run starts afresh.
bool DOVCrossPromoManager::IsSyncDue() const
{
    if (lastSuccessfulSync)
        return KESDateTime::Since(*lastSuccessfulSync).TotalHours() > NUM_HOURS_BETWEEN_SUCCESS;
    return lastAttemptedSync &&
           KESDateTime::Since(*lastAttemptedSync).TotalMinutes() > NUM_MINS_BETWEEN_ATTEMPTS;
}

void DOVCrossPromoManager::DownloadCacheNextCpxConfig()
{
    if (!initAdvertisingId || !initAdParamsReady || cachedEndpointUrl.empty())
        return;
    lastAttemptedSync = KESDateTime::Now();
    // Sends the id of the configuration in memory, which lets the service answer NoContent when
    // nothing has changed.
    const std::string validationId = PromotedApp::TextIn(loadedConfigData["validationId"]);
    KESNetworkingManager::ExecuteAsyncTarnwickRESTRequest(
        KESRESTMethod::GET, ReplaceEndpointQueryParameters(cachedEndpointUrl, validationId), "",
        Bind<&DOVCrossPromoManager::HandleConfigResponse>(*this));
}

std::string DOVCrossPromoManager::ReplaceEndpointQueryParameters(std::string url,
                                                                 const std::string& validationId) const
{
    const bool isTablet = KESAppScreenManager::instance->isTablet();
    const bool isScaled = isTablet ? scaleTabletSizeWithDeviceDpi : scalePhoneSizeWithDeviceDpi;
    // Sizes are meant for 160 dots an inch: on a 320 dpi screen the scale is 2, and 100 by 50 is
    // requested as "200x100". Without scaling the sizes go out as set, apart from rounding.
    const float scale = isScaled ? KESUtil::GetScreenDPI() / STANDARD_TRAY_IMAGE_DPI : 1;
    const auto sizeText = [&](Vector2 onTablet, Vector2 onPhone) {
        const Vector2 size = (isTablet ? onTablet : onPhone) * scale;
        return Format("{0}x{1}", RoundToInt(size.x), RoundToInt(size.y));
    };
    const bool hasAdInfo = KESUserDeviceInfo::adInfoReady();
    const std::string globalId = KESAdManager::instance ? KESAdManager::instance->GetVQXID() : "";

    // Applied from top to bottom, each to the result of the one before. Without a global id the
    // placeholder is the whole "&vqGlobalId=" parameter, which the empty value removes from the
    // address.
    const std::pair<const char*, std::string> replacements[] = {
        {"[configValidationId]", validationId},
        {"[appVersion]", KESUtil::versionFull()},
        {"[appLanguage]", KESLocalization::currentLoadedLanguage()},
        {"[deviceRegion]", KESUtil::GetCountryCode(false)},
        {"[deviceOsVersion]", KESUtil::GetAndroidOSVersionString()},
        {"[treasureDataId]", treasureDataUdid},
        {"[deviceId]", hasAdInfo ? KESUserDeviceInfo::deviceAdvertisingId() : "0000-0000-0000-0000"},
        {"[latEnabled]", hasAdInfo && KESUserDeviceInfo::deviceLatEnabled() ? "True" : "False"},
        {globalId.empty() ? "&vqGlobalId=[vqGlobalId]" : "[vqGlobalId]", globalId},
        {"[deviceModel]", KESNetworkingManager::UrlEncode(KESUtil::GetAndroidDeviceModel())},
        {"[burstImageSize]", sizeText(tabletBurstImageSize, phoneBurstImageSize)},
        {"[trayImageSize]", sizeText(tabletTrayImageSize, phoneTrayImageSize)},
        {"[resultsImageSize]", sizeText(tabletResultsImageSize, phoneResultsImageSize)},
    };
    for (const auto& [placeholder, value] : replacements)
        url = ReplaceAll(std::move(url), placeholder, value);
    return url;
}

// Both an unchanged and a failed download still lead to the stored configuration, so the trays are
// filled from the file in either case. An empty or null answer ends the method early: nothing is
// stored, reloaded or counted as a success.
void DOVCrossPromoManager::HandleConfigResponse(const KESRESTResponse& response)
{
    if (cachedEndpointUrl.empty()) // stopped in the meantime
        return;
    if (response.IsCompleted() && response.statusCode == KESHttpStatusCode::NoContent) {
        lastSuccessfulSync = KESDateTime::Now(); // the stored one is still right
    } else if (response.IsCompleted()) {
        const std::optional<Json> config = Json::TryParse(response.content);
        if (Trim(response.content).empty() || (config && config->IsNull()))
            return;
        if (config && config->AsObject())
            StoreConfig(response.content, *config);
        else
            LogWarning("The downloaded promotions are no JSON object; the stored ones stay.");
    }
    // Reads back the file instead of using the answer, so the trays see only what was stored and
    // passes the digest check.
    if (cachedUsedCpxForTray && LoadLocalCpxConfig())
        InitializeCpxTrayResultsFromConfig(loadedConfigData);
    // Comes after the steps above, which ask for the pictures of the new configuration.
    crossPromoImageCache->DeleteUnusedImages();
}

void DOVCrossPromoManager::StoreConfig(const std::string& text, const Json& config)
{
    // When writing fails, the digest, the active offers and the sync time all stay as they were.
    if (const FileResult written = WriteFileAtomically(cpxConfigFilepath, text); !written)
        return LogWarning(written.message);
    // Must follow the write: LoadLocalCpxConfig rejects a file whose digest differs from this one.
    vqCrossPromoConfigMD5 = KESUtil::CalcMD5FromFile(cpxConfigFilepath);
    for (DOVCrossPromoGetXData& offer : DOVCrossPromoGetXData::AllIn(config))
        offer.CacheImage(*crossPromoImageCache);
    FilterActiveGetXWithNextConfig(config);
    lastSuccessfulSync = KESDateTime::Now();
}

void DOVCrossPromoManager::Stop()
{
    // The empty address is what stops further work: DownloadCacheNextCpxConfig returns early, and
    // HandleConfigResponse drops an answer that is still under way.
    cachedEndpointUrl.clear();
    cpxBurstConfigured = false;
    activeGetX.clear();
    seenGetXOrdered.clear();
    // With an error code, the removal doesn't throw, and a file that doesn't exist is no problem.
    std::error_code ignored;
    std::filesystem::remove(cpxConfigFilepath, ignored);
    crossPromoImageCache->DeleteAll();
}

bool DOVCrossPromoManager::LoadLocalCpxConfig()
{
    if (cachedEndpointUrl.empty()) {
        Stop();
        return false;
    }
    // A missing file reads as empty text and ends here, before the digest is compared.
    const std::string text = ReadFile(cpxConfigFilepath).value_or("");
    if (text.empty() || KESUtil::CalcMD5FromFile(cpxConfigFilepath) != vqCrossPromoConfigMD5)
        return false;
    try {
        // Assigned only after parsing succeeds; damaged text leaves the earlier `loadedConfigData`
        // in place.
        loadedConfigData = Json::Parse(text);
        return true;
    } catch (const JsonError& error) {
        KESLogger::LogErrorFormat("DOVCrossPromoManager.ValidateVQCrossPromoConfig - Validation of dynamic "
                                  "config failed. Reason: {0}",
                                  error.what());
        return false;
    }
}

} // namespace vorpex
