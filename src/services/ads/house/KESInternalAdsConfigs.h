// The maker's own full-screen ads, and the texts in which they are handed to the advertising library.
#pragma once

#include "platform/scene/DataAsset.h"

namespace vorpex
{

class KESInternalAd : public DataAsset
{
public:
    std::string creative;
    std::string lcreative; // sideways
    std::string lcreativeTablet;
    std::string clickurl;
    std::string altclickurl;

    void Describe(FieldVisitor& fields) override;
};

class KESInternalRewardedVideoAd : public DataAsset
{
public:
    std::string creative;
    std::string clickurl;

    void Describe(FieldVisitor& fields) override;
};

/// One ad with the addresses that count its clicks and impressions.
template <class Ad> struct KESInternalAdConfig {
    std::string appName;
    std::shared_ptr<Ad> adBaseData;
    std::string kochavaurl;
    std::string impressionUrl;

    /// Empty without an ad.
    std::string ToJSONString() const;
    void Describe(FieldVisitor& fields)
    {
        VORPEX_FIELDS(fields, appName, adBaseData, kochavaurl, impressionUrl);
    }
};
using KESInternalImageAdsConfig = KESInternalAdConfig<KESInternalAd>;
using KESInternalVideoAdsConfig = KESInternalAdConfig<KESInternalRewardedVideoAd>;

class KESInternalAdsConfigs : public DataAsset
{
public:
    std::string internalAdsImageDirectory;
    std::string internalAdsVideoDirectory;
    std::vector<KESInternalImageAdsConfig> ads;
    std::vector<KESInternalVideoAdsConfig> videoAds;

    /// `{ "ads":[…] }`; empty without entries.
    std::string ToImageAdsJSONString() const;
    /// `{ "videos":[…] }`.
    std::string ToVideoAdsJSONString() const;

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
