/*
 * Loads a packed background or its thumbnail by its asset path. Both go through one helper, so
 * both get the same wrap mode.
 */
#include "framework/customization/DOVResourcesBackgroundOption.h"

#include "core/assets/KESResourcesAssetLoader.h"
#include "platform/draw/Texture.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVResourcesBackgroundOption);

DOVBackgroundOption::TextureHandle
DOVResourcesBackgroundOption::Load(const KESStringBackedTextureAsset& picture) const
{
    const TextureHandle handle = KESResourcesAssetLoader::LoadAsset<Texture>(picture.assetPath(), true);
    // The wrap is set on the loaded texture itself, not on the handle. A load that failed is
    // passed on as null.
    if (handle && scaleMode == BgScaleMode::QuadFit)
        handle->asset()->SetWrap(Texture::Wrap::Mirror);
    return handle;
}

void DOVResourcesBackgroundOption::Describe(FieldVisitor& fields)
{
    DOVBackgroundOption::Describe(fields);
    VORPEX_FIELDS(fields, background, thumbnail);
}

} // namespace vorpex
