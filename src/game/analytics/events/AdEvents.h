// Ads that were shown and clicked, and what they earned.
#pragma once

#include "services/analytics/FixedEvents.h"

namespace vorpex::BubbleAnalyticEvents
{

/// The advertising service's report on one ad: keys and values in its order, without those that have no
/// value.
using AdData = std::vector<std::pair<std::string, std::string>>;

/// The event's name comes from the report, too.
struct TreasureDataAdDataLog : FixedTdEvent {
    explicit TreasureDataAdDataLog(const AdData& logData);
};

/// What the ad earned. When the report says that the ad was clicked, making this logs AppsFlyerAdClicked.
struct AppsFlyerAdDataLog : FixedAppsFlyerEvent {
    explicit AppsFlyerAdDataLog(const AdData& logData);
};

struct AppsFlyerAdClicked : FixedAppsFlyerEvent {
    AppsFlyerAdClicked(const std::string& adTypeCode, const std::string& placementId)
        : FixedAppsFlyerEvent("af_ad_click",
                              {{"af_adrev_ad_type", adTypeCode}, {"placement_id", placementId}})
    {
    }
};

/// Tells of the ad that is on the screen.
struct AdEvent : KESTreasureDataEventBase {
    AdEvent() : KESTreasureDataEventBase("AdShown") {}
    void FillTreasureDataParams(JsonObject& params) const override;
};

struct AdClicked : FixedTdEvent {
    AdClicked(std::string_view adSource, std::string_view adNet, std::string_view adPlacement)
        : FixedTdEvent("AdClick", {{"parameter_AdSource", adSource},
                                   {"parameter_AdNet", adNet},
                                   {"parameter_Placement", adPlacement}})
    {
    }
};

/// An interstitial came although the player had begun to shoot.
struct AdShownAfterStart : FixedTdEvent {
    explicit AdShownAfterStart(std::string_view last3AdNetworks)
        : FixedTdEvent("AdAfterGameStart", {{"last_3_networks", last3AdNetworks}})
    {
    }
};

struct AdBannerClicked : KESTreasureDataEventBase {
    AdBannerClicked() : KESTreasureDataEventBase("DunvaleAdClick") {}
};

struct NativeAdImpression : KESTreasureDataEventBase {
    NativeAdImpression() : KESTreasureDataEventBase("NativeAd_Impression") {}
};

struct NativeAdClick : KESTreasureDataEventBase {
    NativeAdClick() : KESTreasureDataEventBase("NativeAd_Click") {}
};

/// The game runs slowly during a level; an ad that is loaded is the usual suspect.
struct BadAd : KESFlurryTdEventBase {
    BadAd() : KESFlurryTdEventBase("BadAd") {}
    void FillTreasureDataParams(JsonObject& params) const override;
};

// The stages of a rewarded video.

struct RVRequested : RewardedVideoEvent {
    explicit RVRequested(const JsonObject& params) : RewardedVideoEvent("RVRequested", params) {}
};

struct RVStarted : RewardedVideoEvent {
    explicit RVStarted(const JsonObject& params)
        : RewardedVideoEvent("RVStarted", params, TdValues::Unchanged)
    {
    }
};

struct RVCompleted : RewardedVideoEvent {
    explicit RVCompleted(const JsonObject& params) : RewardedVideoEvent("RVCompleted", params) {}
};

struct RVRewarded : RewardedVideoEvent {
    explicit RVRewarded(const JsonObject& params) : RewardedVideoEvent("RVRewarded", params) {}
};

struct RVSkipped : RewardedVideoEvent {
    explicit RVSkipped(const JsonObject& params) : RewardedVideoEvent("RVSkipped", params) {}
};

struct RVFailed : RewardedVideoEvent {
    explicit RVFailed(const JsonObject& params) : RewardedVideoEvent("RVFailed", params) {}
};

struct RVClicked : RewardedVideoEvent {
    explicit RVClicked(const JsonObject& params) : RewardedVideoEvent("RVClicked", params) {}
};

// The question whether ads may track the player.

struct AdUserTrackingPrePopupShown : KESFlurryTdEventBase {
    AdUserTrackingPrePopupShown() : KESFlurryTdEventBase("AdUserTrackingPrePrompt") {}
};

struct AdUserTrackingPrePopupClicked : KESFlurryTdEventBase {
    AdUserTrackingPrePopupClicked() : KESFlurryTdEventBase("AdUserTrackingPreClick") {}
};

struct AdUserTrackingPromptComplete : KESFlurryTdEventBase {
    AdUserTrackingPromptComplete() : KESFlurryTdEventBase("AdUserTrackingPromptComplete") {}
};

} // namespace vorpex::BubbleAnalyticEvents
