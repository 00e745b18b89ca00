#include "framework/weekly/data/DOVWeeklyEventResources.h"

namespace vorpex
{
VORPEX_DATA_ASSET(DOVWeeklyEventResources);

std::shared_ptr<Texture>
DOVWeeklyEventResources::GetBadgeTextureForStatus(DOVWeeklyEventBadgeStatus argStatus) const
{
    const auto grey = argStatus < DOVWeeklyEventBadgeStatus::ThirdBadge ? grayscaleBadgeTexture() : nullptr;
    return grey ? grey : badgeTexture();
}

std::vector<std::shared_ptr<Texture>> DOVWeeklyEventResources::GetDecorationRevealedTextures() const
{
    std::vector<std::shared_ptr<Texture>> textures;
    for (const DecorationResourcesContainer& decoration : decorationRevealedResources)
        textures.push_back(decoration.Get());
    return textures;
}

std::shared_ptr<Texture> DOVWeeklyEventResources::GetRevealedDecorationByIndex(int argIndex) const
{
    if (argIndex >= 0 && argIndex < std::ssize(decorationRevealedResources))
        return decorationRevealedResources[argIndex].Get();
    KESLogger::LogErrorFormat("Unable to load decoration revealed texture at index {0} - index out of range",
                              argIndex);
    return nullptr;
}

void DOVWeeklyEventResources::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, badge, grayscaleBadge, marker, decorationRevealedResources);
}

} // namespace vorpex
