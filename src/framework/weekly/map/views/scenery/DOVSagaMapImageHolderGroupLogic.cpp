/*
 * Chooses the scenery of one map element from its index. The children are hidden, one definition
 * is picked at random, and that definition shows some of its primary holders, which then choose
 * their own pictures. A single generator seeded with the index serves all these steps, so the same
 * index and data give the same scenery again.
 */
#include "framework/weekly/map/views/scenery/DOVSagaMapImageHolderGroupLogic.h"

#include "core/containers/ListExtensions.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapImageHolderGroupLogic);

void DOVSagaMapImageHolderGroupLogic::Randomize(int pathElementIndex)
{
    // Returns before the children are hidden, so a fixed group stays as it was set up.
    if (doNotRandomize)
        return;
    for (const Ref<SceneObject>& spot : Object().Children())
        spot->SetActive(false);
    if (imageHolderDefinitions.empty() || config->ShouldBeEmpty(pathElementIndex))
        return;
    Random random(static_cast<std::uint32_t>(pathElementIndex));
    ListExtensions::SelectRandom(imageHolderDefinitions, random).Randomize(random, *config);
}

void DOVSagaMapImageHolderGroupLogic::SagaMapImageHolderDefinition::Randomize(
    Random& random, const DOVSagaMapImageHolderConfiguration& config) const
{
    if (primaryImageHolders.empty())
        return;
    const bool isAlwaysOne = minPrimaryVisible == 1 && maxPrimaryVisible == 1;
    // The upper bound is exclusive, hence the + 1: 2 and 4 give 2, 3 or 4. A maximum below the
    // minimum is raised to it, so 3 and 1 give 3. The fixed case of one makes no draw.
    const int count =
        isAlwaysOne ? 1 : random.Range(minPrimaryVisible, std::max(minPrimaryVisible, maxPrimaryVisible) + 1);
    if (count == 1)
        return ListExtensions::SelectRandom(primaryImageHolders, random)->Randomize(random, config, false);
    // A copy is shuffled, because a changed order in the definition would alter later results for
    // the same index.
    std::vector shuffled = primaryImageHolders;
    ListExtensions::SortShuffle(shuffled, random);
    for (int i = 0; i < count && i < std::ssize(shuffled); ++i)
        shuffled[i]->Randomize(random, config, i > 0 && !randomizeAllSecondaryHolders);
}

void DOVSagaMapImageHolderGroupLogic::SagaMapImageHolderDefinition::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, primaryImageHolders, minPrimaryVisible, maxPrimaryVisible,
                  randomizeAllSecondaryHolders);
}

void DOVSagaMapImageHolderGroupLogic::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, config);
    VORPEX_FIELDS(fields, doNotRandomize, imageHolderDefinitions);
}

} // namespace vorpex
