#include "framework/promotion/DOVCrossPromoSpotData.h"

#include "core/device/KESUtilDevice.h"
#include "platform/base/Format.h"
#include "platform/services/OpenAddress.h"

namespace vorpex
{

std::optional<DOVCrossPromoSpotData> DOVCrossPromoSpotData::Parse(const Json& argEntry)
{
    DOVCrossPromoSpotData spot;
    // The iOS store id is required on every platform.
    if (!spot.ReadCommonValues(argEntry) || TextIn(argEntry["iOsStoreId"]).empty())
        return std::nullopt;
    spot.androidBundleId = TextIn(argEntry["androidBundleId"]);
    spot.androidAppUrl = WebOrStoreAddressIn(argEntry["androidAppUrl"]);
    spot.sortToBackWhenInstalled = argEntry["clientSortWhenInstalled"].BoolOr(false);
    spot.appIsAlreadyInstalledOnClient = spot.IsInstalled();
    return spot;
}

bool DOVCrossPromoSpotData::OpenAppOrNavigateToStorePage() const
{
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
