/*
 * Ties a texture's lifetime to the time its image is enabled. Enabling leads through
 * LoadResourceAsset to the virtual Load, where the subclasses choose between resources and an
 * asset bundle. The returned handle is kept next to the image's texture until disabling clears the
 * image and hands the handle to a short routine.
 */
#include "core/ui/widgets/KESRawImageLoaders.h"

#include "core/assets/KESAssetBundleAssetLoader.h"
#include "core/assets/KESResourcesAssetLoader.h"
#include "core/containers/KESLogger.h"
#include "core/ui/KESUIManager.h"
#include "platform/base/Files.h"
#include "platform/ui/RawImage.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(KESRawImageResourceLoader);
VORPEX_COMPONENT(KESRawImageAssetBundleLoader);

void RawImageLoader::OnEnabled()
{
    if (resourceTexture.IsSet())
        LoadResourceAsset(resourceTexture.assetPath());
}

void RawImageLoader::SetResourceTexture(const KESStringBackedTextureAsset& texture)
{
    resourceTexture = texture;
    // While inactive the texture is only remembered, and the next OnEnabled loads it.
    if (IsActive())
        OnEnabled();
}

void RawImageLoader::LoadResourceAsset(const std::string& assetImagePath)
{
    if (!targetRawImage)
        targetRawImage = Object().GetComponent<RawImage>();
    const TextureAsset loaded = Load(assetImagePath);
    // On failure the image and the handle of an earlier load stay as they were.
    if (!loaded || !loaded->asset()) {
        LogWarning("Unable to load texture from Resources path: " + assetImagePath);
        return;
    }
    assetToUnload = loaded;
    if (targetRawImage)
        targetRawImage->texture = loaded->asset();
}

void RawImageLoader::UnloadResource()
{
    if (targetRawImage)
        targetRawImage->texture = nullptr;
    // Emptying the member first means that a second unload finds nothing to release. Without a UI
    // manager the handle is dropped as this method returns.
    const TextureAsset released = std::exchange(assetToUnload, nullptr);
    if (!released || !KESUIManager::instance)
        return;
    // The view stack outlives this object; the handle goes with the routine.
    KESUIManager::instance->Object().StartRoutine([released, frames = 0]() mutable { return ++frames < 2; });
}

void RawImageLoader::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, resourceTexture, targetRawImage);
}

RawImageLoader::TextureAsset KESRawImageResourceLoader::Load(const std::string& assetImagePath)
{
    return KESResourcesAssetLoader::LoadAsset<Texture>(assetImagePath, true);
}

RawImageLoader::TextureAsset KESRawImageAssetBundleLoader::Load(const std::string& assetImagePath)
{
    // The bundle is asked for the bare file name: "ui/icons/star.png" becomes "star.png".
    return KESAssetBundleAssetLoader::LoadAsset<Texture>(assetBundleName,
                                                         Path(assetImagePath).filename().string());
}

void KESRawImageAssetBundleLoader::Describe(FieldVisitor& fields)
{
    RawImageLoader::Describe(fields);
    VORPEX_FIELDS(fields, assetBundleName);
}

} // namespace vorpex
