#pragma once

#include "platform/draw/Forward.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// A house banner: a picture 6.4 times as wide as high, and where a tap on it leads in each store.
class KESInternalBannerAdDefinition : public DataAsset
{
public:
    std::shared_ptr<Sprite> image;
    std::string iosClickUrl;
    std::string iosAttributionLink;
    std::string androidClickUrl;
    std::string androidAttributionLink;
    std::string amazonClickUrl;
    std::string amazonAttributionLink;

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
