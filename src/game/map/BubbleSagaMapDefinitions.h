#pragma once

#include "platform/scene/DataAsset.h"
#include "platform/ui/controls/Selectable.h"

#include <vector>

namespace vorpex
{

/// Sizes and colours of the level map's nodes.
class BubbleSagaMapDefinitions : public DataAsset
{
public:
    float currentLevelNodeScale = 1.15f;
    ColorBlock buttonInteractionShades; // multiplied by the tint
    ColorBlock textInteractionShades;
    Color challengeLevelBottomSpriteColor{1, 0.75f, 0, 1};
    std::vector<Color> levelGroupColors;

    /// White without group colours.
    Color GetSagaMapNodeColorTintForLevelIndex(int levelIndex) const;

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
