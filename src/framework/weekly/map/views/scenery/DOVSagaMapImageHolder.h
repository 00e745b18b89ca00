// Spots for scenery, and the pictures that they draw from.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"
#include "platform/scene/DataAsset.h"

#include <array>

namespace vorpex
{

class Random;

enum class SagaMapImageHolderType { A, B, C, D, E, F, G, H };
VORPEX_ENUM_NAMES(SagaMapImageHolderType, A, B, C, D, E, F, G, H);

class DOVSagaMapImageHolderConfiguration : public DataAsset
{
public:
    std::vector<bool> emptySpaceMask;                                  // repeats along the elements
    std::array<std::vector<std::shared_ptr<Sprite>>, 8> spritesByType; // in files a_Sprites to h_Sprites

    /// Null for a kind without pictures.
    std::shared_ptr<Sprite> GetRandomSprite(SagaMapImageHolderType holderType, Random& random) const;
    bool ShouldBeEmpty(int segmentIndex) const;
    void Describe(FieldVisitor& fields) override;
};

class DOVSagaMapImageHolder : public Component
{
public:
    /// Shows itself, its required companions, and each of the others by the toss of a coin.
    void Randomize(Random& random, const DOVSagaMapImageHolderConfiguration& config, bool skipSecondary);
    void RandomizeImage(Random& random, const DOVSagaMapImageHolderConfiguration& config);
    void SetVisibility(bool visible);
    void Describe(FieldVisitor& fields) override;

private:
    SagaMapImageHolderType holderType = SagaMapImageHolderType::A;
    Ref<SpriteRenderer> spriteRenderer;
    std::vector<Ref<DOVSagaMapImageHolder>> secondaryImageHoldersRequired;
    std::vector<Ref<DOVSagaMapImageHolder>> secondaryImageHoldersRandomized;
};

} // namespace vorpex
