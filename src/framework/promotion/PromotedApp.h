#pragma once

#include "platform/base/Json.h"

#include <memory>

namespace vorpex
{

class KESFileLoadAsset;
class KESWebImageCache;

/// What a promotion says about one of the maker's other apps, wherever it is shown. Read from a download, so
/// a value of the wrong kind counts as missing, and so does an address that is neither a web address nor,
/// where it gets opened, a store link.
struct PromotedApp {
    std::string titleText;
    std::string analyticsAppName;
    std::string imageUrl;
    std::string imageCacheFilepath; // set by CacheImage
    std::string androidBundleId;
    std::string androidStoreUrl;
    std::string kochavaAttribution;
    std::string vqxImpressionUrl; // trackers; may be empty
    std::string vqxClickUrl;
    /// The eight parameters of the iOS store's attribution, by key. Android only carries them.
    JsonObject skAdNetworkParams;

    /// Empty unless all eight are given.
    std::string skAdNetworkParamsJson() const;
    bool IsInstalled() const;
    void NavigateToStorePage() const;
    /// Starts the download unless the picture is there.
    void CacheImage(KESWebImageCache& cache);
    /// From the cache. The handle has no texture when the file is missing or no usable picture; that one is
    /// forgotten, so that it is downloaded again.
    std::shared_ptr<KESFileLoadAsset> LoadImageTexture(KESWebImageCache& cache) const;

    // Readers for the configuration's values; empty for anything else.
    static std::string TextIn(const Json& value); // also of a whole number
    static std::string WebAddressIn(const Json& value);
    static std::string WebOrStoreAddressIn(const Json& value);

protected:
    /// Reads all but the bundle id, whose key differs. False when a required value is missing.
    bool ReadCommonValues(const Json& entry);
};

} // namespace vorpex
