/*
 * Loads the map background on request and names the theme's colours for a visitor. The sprite
 * comes from a resource holder that is given this theme's own definition.
 */
#include "framework/weekly/map/DOVEventMapTheme.h"

#include "framework/weekly/map/DOVSagaMapBlockerTheme.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVEventMapTheme);
// The blocker theme is an empty class with no source file of its own, so it is declared as an
// asset here.
VORPEX_DATA_ASSET(DOVSagaMapBlockerTheme);

std::shared_ptr<Sprite> DOVEventMapTheme::mapBackgroundSprite() const
{
    return mapBackgroundResource.GetAsset(&mapBackgroundResourceDefinition);
}

void DOVEventMapTheme::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, mapBackgroundColor, subheaderColor, dividerColor, progressionColor, buttonColor,
                  mapPathColor, mapPathFilledColor, mapBackgroundResourceDefinition);
    // The fields go to the visitor in groups: screen and road, nodes, then decorations.
    VORPEX_FIELDS(fields, nodeBaseColor, nodeDarkColor, nodeOuterCircleColor, nodeOutlineColor, StartColor,
                  nodeOutlineFilledColor);
    VORPEX_FIELDS(fields, decorationNodeCenterColor, decorationNodeIconLockedColor,
                  decorationNodeIconUnlockedColor, decorationCardBackColor, decorationCardBackOutlineColor,
                  decorationHighLightColor);
}

} // namespace vorpex
