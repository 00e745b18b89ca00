/*
 * Turns the advertising service's key and value report into events for Treasure Data and
 * AppsFlyer, and adds the state of the current ad to two other events. The two report events are
 * filled while they are made, so they need nothing but the report. AdEvent and BadAd instead ask
 * KESAdManager when their parameters are filled, and manage without it if there is none.
 */
#include "game/analytics/events/AdEvents.h"

#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "services/ads/KESAdAnalyticEvents.h"
#include "services/ads/KESAdManager.h"

namespace vorpex::BubbleAnalyticEvents
{
namespace
{

constexpr std::string_view AD_DATA_NAME_KEY = "td_session_event";

/// The last entry with this key holds.
std::string ValueIn(const AdData& logData, std::string_view wantedKey, std::string value = {})
{
    for (const auto& [key, text] : logData)
        if (key == wantedKey)
            value = text;
    return value;
}

// The tier is checked before the kind, so an "Internal" rewarded ad is "CP" and not "RWD". A kind
// that is missing or not listed here counts as "INT".
std::string AdTypeCode(const AdData& logData)
{
    if (ValueIn(logData, "tier") == "Internal")
        return "CP";
    const std::string kind = ValueIn(logData, AD_DATA_NAME_KEY);
    return kind == "Rewarded" ? "RWD" : kind == "Banner" ? "BAN" : kind == "NativeAd" ? "NAT" : "INT";
}

struct AdRevenue {
    std::string source = "None";
    std::string reportedText = "0";
    double dollars = 0;
};

// The last usable price wins, whichever of the two keys it has. "$1,250.5" becomes 1250.5 and so
// 1.2505 dollars for one impression, while reportedText keeps the text as it came. Text that is no
// number, zero or negative leaves the earlier result, or the defaults, in place.
AdRevenue RevenueOf(const AdData& logData)
{
    AdRevenue revenue;
    for (const auto& [key, text] : logData) {
        if (key != "price" && key != "pricefloor")
            continue;
        // Prices are for a thousand impressions, and may be written like "$1,250.5".
        const double price = ParseReal(ReplaceAll(ReplaceAll(text, ",", ""), "$", "")).value_or(0);
        if (price > 0 && std::isfinite(price))
            revenue = {key == "price" ? "price" : "floor", text, price / 1000};
    }
    return revenue;
}

/// Up to eight decimals. A whole number keeps its point: "0.".
std::string RevenueText(double dollars)
{
    std::string text = Format("{0:F8}", dollars);
    // The point ends the trimming, so zeros before it survive: 10 gives "10." and 0.0025 gives
    // "0.0025".
    text.erase(text.find_last_not_of('0') + 1);
    return text;
}

} // namespace

TreasureDataAdDataLog::TreasureDataAdDataLog(const AdData& logData)
    : FixedTdEvent(ValueIn(logData, AD_DATA_NAME_KEY))
{
    for (const auto& [key, value] : logData)
        if (!key.empty() && key != AD_DATA_NAME_KEY && key != "vqx_global_id")
            tdParams[ToLowerAscii("parameter_" + key)] = value;
}

AppsFlyerAdDataLog::AppsFlyerAdDataLog(const AdData& logData) : FixedAppsFlyerEvent("af_ad_view")
{
    const std::string adTypeCode = AdTypeCode(logData);
    const std::string placementId = ValueIn(logData, "placementid", "Unknown");
    const AdRevenue revenue = RevenueOf(logData);
    params = {{"af_adrev_ad_type", adTypeCode},
              {"placement_id", placementId},
              {"af_currency", "USD"},
              {"af_revenue", RevenueText(revenue.dollars)},
              {"revenue_source", revenue.source},
              {"revenue_ac2", revenue.reportedText}};

    const auto isClick = [](const auto& entry) {
        return entry.first == "clicked" && EqualsIgnoringCase(entry.second, "y");
    };
    // One click event at most, however many entries say so. It is logged before the caller can log
    // this event.
    if (std::ranges::any_of(logData, isClick))
        LogAnalyticsEvent(AppsFlyerAdClicked(adTypeCode, placementId));
}

void AdEvent::FillTreasureDataParams(JsonObject& params) const
{
    KESTreasureDataEventBase::FillTreasureDataParams(params);
    if (!KESAdManager::instance)
        return;
    for (const auto& [key, value] :
         KESAdAnalyticEvents::GetAdMetaData(KESAdManager::instance->currentDisplayAdType))
        if (!value.IsNull())
            params[key] = value;
}

void BadAd::FillTreasureDataParams(JsonObject& params) const
{
    KESFlurryTdEventBase::FillTreasureDataParams(params);
    // The key is written even when there is no ad manager.
    params["CachedAdInfo"] = KESAdManager::instance ? KESAdManager::instance->GetCachedAdInfo() : "";
}

} // namespace vorpex::BubbleAnalyticEvents
