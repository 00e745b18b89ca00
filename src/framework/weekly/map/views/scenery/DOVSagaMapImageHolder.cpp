/*
 * Fills scenery spots with random pictures. The configuration holds one list of sprites for each
 * kind of spot and a mask of elements to be left empty; a holder draws a sprite of its kind and
 * passes the same generator on to its companions. Since they share one stream of random numbers,
 * the order of the draws decides the result, and changing it changes the scenery for a given seed.
 */
#include "framework/weekly/map/views/scenery/DOVSagaMapImageHolder.h"

#include "core/containers/ListExtensions.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVSagaMapImageHolderConfiguration);
VORPEX_COMPONENT(DOVSagaMapImageHolder);

std::shared_ptr<Sprite> DOVSagaMapImageHolderConfiguration::GetRandomSprite(SagaMapImageHolderType holderType,
                                                                            Random& random) const
{
    const auto type = static_cast<std::size_t>(holderType);
    // The kind is used as an index, so A is 0 and H is 7, and a value outside the eight lists
    // throws.
    if (type >= spritesByType.size())
        throw std::invalid_argument("holderType");
    return spritesByType[type].empty() ? nullptr : ListExtensions::SelectRandom(spritesByType[type], random);
}

bool DOVSagaMapImageHolderConfiguration::ShouldBeEmpty(int segmentIndex) const
{
    // An empty mask leaves no element empty and must be tested first, as the remainder by zero is
    // undefined. With a mask of three, index 4 reads entry 1.
    return !emptySpaceMask.empty() &&
           emptySpaceMask[static_cast<std::size_t>(segmentIndex) % emptySpaceMask.size()];
}

void DOVSagaMapImageHolderConfiguration::Describe(FieldVisitor& fields)
{
    // The names are bound in order, so a_Sprites must stay the list for kind A, and so on to H.
    auto& [a_Sprites, b_Sprites, c_Sprites, d_Sprites, e_Sprites, f_Sprites, g_Sprites, h_Sprites] =
        spritesByType;
    VORPEX_FIELDS(fields, emptySpaceMask, a_Sprites, b_Sprites, c_Sprites, d_Sprites, e_Sprites, f_Sprites,
                  g_Sprites, h_Sprites);
}

void DOVSagaMapImageHolder::Randomize(Random& random, const DOVSagaMapImageHolderConfiguration& config,
                                      bool skipSecondary)
{
    SetVisibility(true);
    RandomizeImage(random, config);
    // Companions are left as they are, not hidden. Those below are called with true, so they bring
    // no companions of their own and the recursion ends after one step.
    if (skipSecondary)
        return;
    for (const Ref<DOVSagaMapImageHolder>& secondary : secondaryImageHoldersRequired)
        secondary->Randomize(random, config, true);
    for (const Ref<DOVSagaMapImageHolder>& secondary : secondaryImageHoldersRandomized) {
        // The range gives 0 or 1, a draw for each companion even if it ends up hidden.
        if (random.Range(0, 2) == 1)
            secondary->Randomize(random, config, true);
        else
            secondary->SetVisibility(false);
    }
}

void DOVSagaMapImageHolder::RandomizeImage(Random& random, const DOVSagaMapImageHolderConfiguration& config)
{
    spriteRenderer->sprite = config.GetRandomSprite(holderType, random);
}

void DOVSagaMapImageHolder::SetVisibility(bool visible)
{
    Object().SetActive(visible);
}

void DOVSagaMapImageHolder::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, spriteRenderer);
    VORPEX_FIELDS(fields, holderType, secondaryImageHoldersRequired, secondaryImageHoldersRandomized);
}

} // namespace vorpex
