/*
 * Puts the bank item with a given index into an image, a text and graphic pair, or the texture of
 * a mesh's material. SwapTo checks the bank and the index, then calls the subclass's Show, which
 * finds its target and applies the item. The index is remembered only if Show succeeds; otherwise
 * ReportFailure logs the problem. The two mesh variants differ only in the material that they hand
 * to Show.
 */
#include "core/ui/widgets/HotSwapping.h"

#include "core/containers/KESLogger.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_DATA_ASSET(KESHotSwapImageBank);
VORPEX_DATA_ASSET(KESHotSwapTextureBank);
VORPEX_DATA_ASSET(KESHotSwapTextGraphicDefinitionBank);
VORPEX_COMPONENT(KESHotSwapImage);
VORPEX_COMPONENT(KESHotSwapTextGraphicPair);
VORPEX_COMPONENT(KESHotSwapMeshRendererMaterial);
VORPEX_COMPONENT(KESHotSwapMeshRendererSharedMaterial);

/// What the template named, else the one on the swapper's own object.
template <class T> static T* Resolve(Ref<T>& target, const Component& swapper)
{
    // The component found is kept in the reference, so later swaps skip the search. The result is
    // null if the object has none.
    if (!target)
        target = swapper.Object().GetComponent<T>();
    return target.Get();
}

template <class Bank> void KESHotSwapper<Bank>::SwapTo(int imageIndex)
{
    // Show comes last in the chain because it reads the bank without checks of its own.
    if (_bank && imageIndex >= 0 && imageIndex < _bank->Count() && Show(imageIndex))
        currentHotSwapIndex = imageIndex;
    else
        ReportFailure(imageIndex);
}

template <class Bank> void KESHotSwapper<Bank>::ReportFailure(int imageIndex) const
{
    KESLogger::LogErrorFormat(
        "{0} can not swap to index {1}. Make sure the index is in range and it is setup "
        "for hotswapping!",
        Object().Name(), imageIndex);
}

// SwapTo and ReportFailure are defined in this source file, so a new type of bank needs its own
// line here.
template class KESHotSwapper<KESHotSwapImageBank>;
template class KESHotSwapper<KESHotSwapTextureBank>;
template class KESHotSwapper<KESHotSwapTextGraphicDefinitionBank>;

bool KESHotSwapImage::Show(int imageIndex)
{
    Image* target = Resolve(_targetImage, *this);
    if (target)
        target->SetSprite((*GetBank())[imageIndex]);
    return target;
}

void KESHotSwapImage::Describe(FieldVisitor& fields)
{
    KESHotSwapper::Describe(fields);
    fields("targetImage", _targetImage);
}

bool KESHotSwapTextGraphicPair::Show(int imageIndex)
{
    KESTextGraphicPair* target = Resolve(_targetTextGraphicPair, *this);
    if (target)
        target->SetImageAndText((*GetBank())[imageIndex]);
    return target;
}

void KESHotSwapTextGraphicPair::Describe(FieldVisitor& fields)
{
    KESHotSwapper::Describe(fields);
    fields("targetTextGraphicPair", _targetTextGraphicPair);
}

bool KESHotSwapMeshRendererMaterialBase::Show(int imageIndex)
{
    // Has to come before targetMaterial(), whose implementations use the renderer unchecked.
    if (!Resolve(_targetMeshRenderer, *this))
        return false;
    targetMaterial().Set("texture", (*GetBank())[imageIndex]);
    return true;
}

void KESHotSwapMeshRendererMaterialBase::ReportFailure(int imageIndex) const
{
    // With both a bank and a renderer, only the index can be wrong, so the general message fits.
    if (GetBank() && _targetMeshRenderer)
        KESHotSwapper::ReportFailure(imageIndex);
    else
        KESLogger::LogError(Object().Name() + " is not set up for hot swapping!");
}

void KESHotSwapMeshRendererMaterialBase::Describe(FieldVisitor& fields)
{
    KESHotSwapper::Describe(fields);
    fields("targetMeshRenderer", _targetMeshRenderer);
}

Material& KESHotSwapMeshRendererSharedMaterial::targetMaterial()
{
    // A reference to the renderer's own pointer, so a material created below is also the one it
    // draws with.
    std::shared_ptr<Material>& material = _targetMeshRenderer->material;
    if (!material)
        material = std::make_shared<Material>(); // the default one is everybody's
    return *material;
}

Material& KESHotSwapMeshRendererMaterial::targetMaterial()
{
    std::shared_ptr<Material>& material = _targetMeshRenderer->material;
    // The copy is made once and reused as long as the renderer still has it. If another material
    // was assigned since, that one is copied instead. The null test matters when both pointers are
    // empty: they would compare equal and leave nothing to return.
    if (!ownMaterial || material != ownMaterial)
        material = ownMaterial = material ? material->Copy() : std::make_shared<Material>();
    return *ownMaterial;
}

} // namespace vorpex
