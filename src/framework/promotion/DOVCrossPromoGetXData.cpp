/*
 * Turns the "getx" entries of a configuration into burst offers and tells whether two versions of
 * an offer differ. AllIn passes the entries to Parse one by one and keeps those that yield an
 * offer, so a bad entry doesn't cost the others. HasSignificantDifference serves to compare a
 * running offer with its successor in a newer configuration.
 */
#include "framework/promotion/DOVCrossPromoGetXData.h"

#include "platform/base/Format.h"
#include "services/web/IsoTime.h"

#include <tuple>

namespace vorpex
{

std::optional<DOVCrossPromoGetXData> DOVCrossPromoGetXData::Parse(const Json& entry)
{
    DOVCrossPromoGetXData offer;
    offer.id = TextIn(entry["getXId"]);
    offer.descriptionText = TextIn(entry["descriptionText"]);
    const auto start = ParseIsoTime(TextIn(entry["startDate"]));
    const auto end = ParseIsoTime(TextIn(entry["endDate"]));
    // ReadCommonValues has to stay first: the test of analyticsAppName relies on what it reads.
    // The dates are dereferenced only after this check.
    if (!offer.ReadCommonValues(entry) || offer.id.empty() || offer.descriptionText.empty() ||
        offer.analyticsAppName.empty() || !start || !end)
        return std::nullopt;
    offer.dateStart = start->ToLocalTime();
    offer.dateEnd = end->ToLocalTime();
    // These values are optional; when absent they don't make the entry invalid.
    offer.androidBundleId = TextIn(entry["bundleId"]);
    offer.getButtonLabel = TextIn(entry["getButtonLabel"]);
    offer.cancelButtonLabel = TextIn(entry["cancelButtonLabel"]);
    offer.vqxDismissUrl = WebAddressIn(entry["vqxDismissTracker"]);
    offer.specialTags = TextIn(entry["specialTags"]);
    return offer;
}

std::vector<DOVCrossPromoGetXData> DOVCrossPromoGetXData::AllIn(const Json& config)
{
    std::vector<DOVCrossPromoGetXData> offers;
    // A missing or differently typed "getx" gives an empty list, not an error.
    if (const JsonArray* entries = config["getx"].AsArray())
        for (const Json& entry : *entries)
            if (auto offer = Parse(entry))
                offers.push_back(std::move(*offer));
    return offers;
}

bool DOVCrossPromoGetXData::HasSignificantDifference(const DOVCrossPromoGetXData& other) const
{
    const auto significant = [](const DOVCrossPromoGetXData& offer) {
        const Json sk = offer.skAdNetworkParams;
        // The tuple holds copies, so the values taken from the local `sk` outlive the lambda. Only
        // four named keys of the attribution parameters are compared; a change in another one
        // doesn't count.
        return std::tuple(
            offer.id, offer.analyticsAppName, offer.titleText, offer.descriptionText, offer.dateStart,
            offer.dateEnd, offer.imageUrl, offer.getButtonLabel, offer.cancelButtonLabel,
            offer.androidBundleId, offer.vqxImpressionUrl, offer.vqxDismissUrl, offer.vqxClickUrl,
            offer.kochavaAttribution, offer.androidStoreUrl, offer.specialTags, sk["skVersion"],
            sk["skAdNetworkIdentifier"], sk["skiTunesItemIdentifier"], sk["skAdNetworkSourceAppIdentifier"]);
    };
    return significant(*this) != significant(other);
}

std::string DOVCrossPromoGetXData::ToString() const
{
    return Format("GetXData - id: {0}, imageUrl: {1}, title: {2}, description: {3}, dateRange: {4} - {5}", id,
                  imageUrl, titleText, descriptionText, dateStart, dateEnd);
}

} // namespace vorpex
