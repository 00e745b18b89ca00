/*
 * Shows a background option's thumbnail in a picker item and holds the asset for as long as it is
 * shown. The base class resets the item before each load, which releases the former thumbnail. If
 * the cast or the load fails, the error is logged and the item keeps its reset look.
 */
#include "framework/customization/views/picker/DOVCustomizeBackgroundItem.h"

#include "core/containers/KESLogger.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/RawImage.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVCustomizeBackgroundItem);

void DOVCustomizeBackgroundItem::LoadViewForOption(const Option& option, Vector2 size)
{
    const auto* background = dynamic_cast<const DOVBackgroundOption*>(option.get());
    // A null option ends here too, since the cast of a null pointer gives null.
    if (!background) {
        KESLogger::LogError("DOVCustomizeBackgroundItem tried to load a resource definition that is not a "
                            "DOVBackgroundDefinition.");
        return;
    }
    loadedThumbnailAsset = background->LoadThumbnail();
    if (!loadedThumbnailAsset) {
        KESLogger::LogErrorFormat("Failed to load the background thumbnail for background definition {0}.",
                                  background->AssetName());
        return;
    }
    targetImage->texture = loadedThumbnailAsset->asset();
    targetImage->shownPart = background->GetUVRectForThumbnails(size.x, size.y);
}

void DOVCustomizeBackgroundItem::ResetView()
{
    DOVCustomizeItem::ResetView();
    // The whole picture, in place of the former option's crop.
    targetImage->shownPart = {0, 0, 1, 1};
    targetImage->Object().SetActive(true);
}

void DOVCustomizeBackgroundItem::UnloadAssets()
{
    // Replaced before the unload, so that the image does not go on pointing at a released texture.
    if (targetImage) // it may be destroyed first
        targetImage->texture = Texture::White();
    // The exchange empties the member, so a repeated call does not release the same handle twice.
    KESAssetExtensions::UnloadSafely(std::exchange(loadedThumbnailAsset, nullptr));
}

void DOVCustomizeBackgroundItem::Describe(FieldVisitor& fields)
{
    DOVCustomizeItem::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, targetImage);
}

} // namespace vorpex
