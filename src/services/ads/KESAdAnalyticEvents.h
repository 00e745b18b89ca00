// What analytics events say about an ad. All values are texts, or null where nothing is known.
#pragma once

#include "platform/base/Json.h"
#include "platform/services/AdService.h"

namespace vorpex::KESAdAnalyticEvents
{

/// "wireless" or "notreachable": this platform knows no mobile data.
std::string GetConnectionType();
/// Facts about the ad in progress.
JsonObject GetAdMetaData(AdService::AdType adType);
/// Facts about the last interstitial and the last video.
JsonObject GetLastAdMetaData(AdService::AdType adType);

} // namespace vorpex::KESAdAnalyticEvents
