/*
 * Turns one configuration entry into a promotion spot, and takes the user to the promoted app or
 * to its store page.
 */
#include "framework/promotion/DOVCrossPromoSpotData.h"

#include "core/device/KESUtilDevice.h"
#include "platform/base/Format.h"
#include "platform/services/OpenAddress.h"

namespace vorpex
{

std::optional<DOVCrossPromoSpotData> DOVCrossPromoSpotData::Parse(const Json& entry)
{
    DOVCrossPromoSpotData spot;
    // The iOS store id is required on every platform.
    if (!spot.ReadCommonValues(entry) || TextIn(entry["iOsStoreId"]).empty())
        return std::nullopt;
    spot.androidBundleId = TextIn(entry["androidBundleId"]);
    spot.androidAppUrl = WebOrStoreAddressIn(entry["androidAppUrl"]);
    spot.sortToBackWhenInstalled = entry["clientSortWhenInstalled"].BoolOr(false);
    // Needs androidBundleId, so it comes after that is read. The flag keeps the answer of this
    // moment for sorting; opening the app asks again.
    spot.appIsAlreadyInstalledOnClient = spot.IsInstalled();
    return spot;
}

bool DOVCrossPromoSpotData::OpenAppOrNavigateToStorePage() const
{
    // An app that fails to launch falls through to the store page, just like one that is not
    // installed.
    if (IsInstalled() && (androidAppUrl.empty() ? KESUtil::LaunchAndroidAppFromBundleId(androidBundleId)
                                                : OpenAddress(androidAppUrl)))
        return true;
    if (!KESUtil::IsInternetAvailable())
        return false;
    NavigateToStorePage();
    return true;
}

std::string DOVCrossPromoSpotData::ToString() const
{
    return Format("CrossPromoSpotData - text: {0}, imageUrl: {1} isInstalled: {2}", titleText, imageUrl,
                  appIsAlreadyInstalledOnClient);
}

} // namespace vorpex
