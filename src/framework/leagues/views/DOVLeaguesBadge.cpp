/*
 * Deals the sprites of the player's current tier out to the badge's images by position, and
 * switches off an image that is left without one.
 */
#include "framework/leagues/views/DOVLeaguesBadge.h"

#include "core/containers/ListExtensions.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLeaguesBadge);

void DOVLeaguesBadge::SetUpLeagueBadgeIcon(const DOVLeaguesManager& manager)
{
    const auto sprites = manager.GetCurrentLeagueTier().GetBadgeSprites();
    int index = 0;
    // The images stand in the order in which the tier lists its sprites, not in that of the
    // fields.
    for (const Ref<Image>& layer : {leagueTierBadgeBase, leagueTierBadgePrize, leagueTierBadgeLaurel}) {
        layer->SetSprite(ListExtensions::GetIndexOrDefault(sprites, index++));
        // Set both ways, so a later call can bring back an image that an earlier tier left off.
        layer->Object().SetActive(layer->GetSprite() != nullptr);
    }
}

void DOVLeaguesBadge::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, leagueTierBadgeBase, leagueTierBadgeLaurel, leagueTierBadgePrize);
}

} // namespace vorpex
