#pragma once

#include "framework/weekly/data/BundledPicture.h"
#include "framework/weekly/data/DOVWeeklyEventBadgeStatus.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// The pictures of one event. Each is null when the event has none.
class DOVWeeklyEventResources : public DataAsset
{
public:
    std::shared_ptr<Texture> badgeTexture() const { return badge.Get(); }
    std::shared_ptr<Texture> grayscaleBadgeTexture() const { return grayscaleBadge.Get(); }
    bool grayscaleBadgeTextureIsSet() const { return grayscaleBadge.definition.IsSet(); }
    /// Grey below the third badge, if the event has a grey picture.
    std::shared_ptr<Texture> GetBadgeTextureForStatus(DOVWeeklyEventBadgeStatus status) const;
    std::shared_ptr<Sprite> markerSprite() const { return marker.Get(); }

    /// What the decoration levels reveal, in their order.
    std::vector<std::shared_ptr<Texture>> GetDecorationRevealedTextures() const;
    std::shared_ptr<Texture> GetRevealedDecorationByIndex(int index) const;

    void Describe(FieldVisitor& fields) override;

private:
    using DecorationResourcesContainer = BundledPicture<Texture>;

    BundledPicture<Texture> badge;
    BundledPicture<Texture> grayscaleBadge;
    BundledPicture<Sprite> marker;
    std::vector<DecorationResourcesContainer> decorationRevealedResources;
};

} // namespace vorpex
