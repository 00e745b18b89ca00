/*
 * Turns the configured house ads into JSON text, one list for pictures and one for videos. Each
 * entry starts from the fields of its ad asset, gains the two counting addresses and is joined
 * into a named array. The Describe methods tell the asset system which fields belong to each type.
 */
#include "services/ads/house/KESInternalAdsConfigs.h"

#include "platform/base/Text.h"
#include "platform/scene/RecordText.h"

namespace vorpex
{

VORPEX_DATA_ASSET(KESInternalAd);
VORPEX_DATA_ASSET(KESInternalRewardedVideoAd);
VORPEX_DATA_ASSET(KESInternalAdsConfigs);

template <class Ad> std::string KESInternalAdConfig<Ad>::ToJSONString() const
{
    if (!adBaseData)
        return {};
    // The addresses belong to the config and not to the ad, so they are added afterwards. The
    // impression address goes out as "impurl", and appName is left out.
    Json json = FieldWriter::Write(*adBaseData);
    (*json.AsObject())["kochavaurl"] = kochavaurl;
    (*json.AsObject())["impurl"] = impressionUrl;
    return json.Write();
}
// The template's body is in this source file, so an ad type that is not instantiated here would
// fail to link.
template struct KESInternalAdConfig<KESInternalAd>;
template struct KESInternalAdConfig<KESInternalRewardedVideoAd>;

template <class Config>
static std::string HouseAdListText(const std::string& name, const std::vector<Config>& configs)
{
    if (configs.empty())
        return {};
    std::vector<std::string> entries;
    // An entry without an ad would give an empty text and leave a hole between two commas. If no
    // entry has an ad, the result is still { "ads":[] }, not the empty text.
    for (const Config& config : configs)
        if (config.adBaseData)
            entries.push_back(config.ToJSONString());
    // The name is inserted without escaping, so it must hold no quotes or backslashes.
    return "{ \"" + name + "\":[" + Join(entries, ", ") + "] }";
}

std::string KESInternalAdsConfigs::ToImageAdsJSONString() const
{
    return HouseAdListText("ads", ads);
}

std::string KESInternalAdsConfigs::ToVideoAdsJSONString() const
{
    return HouseAdListText("videos", videoAds);
}

void KESInternalAd::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, creative, lcreative, lcreativeTablet, clickurl, altclickurl);
}

void KESInternalRewardedVideoAd::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, creative, clickurl);
}

void KESInternalAdsConfigs::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, internalAdsImageDirectory, internalAdsVideoDirectory, ads, videoAds);
}

} // namespace vorpex
