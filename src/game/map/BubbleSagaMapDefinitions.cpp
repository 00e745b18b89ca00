/*
 * Holds the look of the map's nodes as data and picks a level's tint from the group colours.
 */
#include "game/map/BubbleSagaMapDefinitions.h"

#include "game/data/BubbleColorDefinitions.h"

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleSagaMapDefinitions);

Color BubbleSagaMapDefinitions::GetSagaMapNodeColorTintForLevelIndex(int levelIndex) const
{
    // Guards the lookup below, which needs at least one group. The level index can be -1, from a
    // node's Init.
    if (levelGroupColors.empty())
        return Color::White();
    const int groupCount = static_cast<int>(levelGroupColors.size());
    return levelGroupColors[BubbleColorDefinitions::GetLevelGroupIndex(levelIndex, groupCount)];
}

void BubbleSagaMapDefinitions::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, currentLevelNodeScale, buttonInteractionShades, textInteractionShades,
                  challengeLevelBottomSpriteColor, levelGroupColors);
}

} // namespace vorpex
