/*
 * Names the ad classes for headers that need only pointers or references.
 */
#pragma once

namespace vorpex
{

class AdControl;
class KESAdManager;
class KESBannerAd;
class KESIAdEventParams;
class KESIAdManagerAppDelegate;
class KESIBannerAdDisplayer;
class KESInternalBannerAdDefinition;
class KESIRewardedAdEventHandler;

} // namespace vorpex
