/*
 * Picks the pictures of an event from its bundled resources. A badge request goes through the
 * player's status, with the coloured badge as the fallback, and decorations are reached by index
 * or as a whole list.
 */
#include "framework/weekly/data/DOVWeeklyEventResources.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVWeeklyEventResources);

std::shared_ptr<Texture>
DOVWeeklyEventResources::GetBadgeTextureForStatus(DOVWeeklyEventBadgeStatus status) const
{
    // NONE, FirstBadge and SecondBadge ask for grey; from ThirdBadge on, the grey picture isn't
    // fetched at all.
    const auto grey = status < DOVWeeklyEventBadgeStatus::ThirdBadge ? grayscaleBadgeTexture() : nullptr;
    return grey ? grey : badgeTexture();
}

std::vector<std::shared_ptr<Texture>> DOVWeeklyEventResources::GetDecorationRevealedTextures() const
{
    std::vector<std::shared_ptr<Texture>> textures;
    // Pictures that come back null stay in the list, so positions still match the decoration
    // indices.
    for (const DecorationResourcesContainer& decoration : decorationRevealedResources)
        textures.push_back(decoration.Get());
    return textures;
}

std::shared_ptr<Texture> DOVWeeklyEventResources::GetRevealedDecorationByIndex(int index) const
{
    // With three decorations, 0 to 2 are valid; -1 and 3 log an error and give null.
    if (index >= 0 && index < std::ssize(decorationRevealedResources))
        return decorationRevealedResources[index].Get();
    KESLogger::LogErrorFormat("Unable to load decoration revealed texture at index {0} - index out of range",
                              index);
    return nullptr;
}

void DOVWeeklyEventResources::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, badge, grayscaleBadge, marker, decorationRevealedResources);
}

} // namespace vorpex
