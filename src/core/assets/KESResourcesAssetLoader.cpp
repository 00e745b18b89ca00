/*
 * Loads assets packed with the game and counts their users by type and path. The public LoadAsset
 * template wraps the object found here in a handle, and the handle's cleanup calls UnloadAsset
 * with the same type and path. When the last user is gone and the delay has passed, the counter's
 * delegate decides whether the asset library drops the object too.
 */
#include "core/assets/KESResourcesAssetLoader.h"

#include "core/assets/DecodedTexture.h"
#include "core/assets/KESAssetReferenceCounter.h"
#include "core/containers/KESLogger.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/scene/Template.h"

namespace vorpex
{
namespace
{

struct ResourcesAssetRef : KESAssetReferenceBase {
    std::shared_ptr<Asset> assetObj;
    bool loadedByBytes = false;
};

KESAssetReferenceCounter<ResourcesAssetRef>& ResourcesRefCounter()
{
    // A template leaves the counter like other assets but stays in the library, where a later load
    // can find it.
    static auto& counter = *new KESAssetReferenceCounter<ResourcesAssetRef>([](ResourcesAssetRef& reference) {
        // Templates are small and asked for again; everything else goes with its last holder.
        if (!dynamic_cast<Template*>(reference.assetObj.get()))
            AssetLibrary::Shared().Drop(*reference.assetObj);
    });
    return counter;
}

} // namespace

std::string KESResourcesAssetLoader::GetResourcesPath(std::string_view fullAssetPath)
{
    // In "Assets/Art/Resources/Popups/Frame.png" the folder is found at 11, so the result starts
    // at 21: "Popups/Frame.png". A later second "Resources/" stays in the result.
    const std::size_t folder = fullAssetPath.find("Resources/");
    return std::string(folder == fullAssetPath.npos
                           ? fullAssetPath
                           : fullAssetPath.substr(folder + RESOURCES_FILE_PATH_LENGTH));
}

std::string KESResourcesAssetLoader::RemoveFilePathExtensions(std::string_view path)
{
    // Takes off the last ending alone: "Frame.old.png" becomes "Frame.old".
    return Path(path).replace_extension().string();
}

std::shared_ptr<Asset> KESResourcesAssetLoader::LoadAsset(std::type_index family,
                                                          const std::string& assetPath, bool mayDecodeBytes)
{
    // Built from the path as the caller spelled it, because UnloadAsset gets that same spelling
    // back from the handle.
    const std::string key = AssetReferenceKey(family, assetPath);
    if (const auto reference = ResourcesRefCounter().GetReferenceAndIncrementForKey(key))
        return reference->assetObj;
    const std::string path = GetResourcesPath(assetPath);
    if (path.empty())
        return nullptr;

    const auto reference = std::make_shared<ResourcesAssetRef>();
    std::string problem;
    // The path is tried with its ending first, then as encoded bytes if allowed, and last without
    // the ending. The first hit wins.
    reference->assetObj = AssetLibrary::Shared().TryLoad(family, path, problem);
    // The public template allows this for Texture alone, since the decoded object must survive its
    // cast to the requested type.
    if (!reference->assetObj && mayDecodeBytes) {
        reference->assetObj = DecodeTexture(path);
        reference->loadedByBytes = reference->assetObj != nullptr;
    }
    if (!reference->assetObj)
        reference->assetObj = AssetLibrary::Shared().TryLoad(family, RemoveFilePathExtensions(path), problem);
    if (!reference->assetObj) {
        KESLogger::LogError("KESResourcesAssetLoader - Unable to load asset from Resources path: " + path);
        KESLogger::LogError(problem);
        return nullptr;
    }
    ResourcesRefCounter().AddReferenceForKey(key, reference);
    return reference->assetObj;
}

void KESResourcesAssetLoader::UnloadAsset(std::type_index family, const std::string& assetPath)
{
    ResourcesRefCounter().DecrementReferenceForKey(AssetReferenceKey(family, assetPath));
}

void KESResourcesAssetLoader::DebugOutputLoadedAssets()
{
    std::string text = Format("KESResourcesAssetLoader - Assets: {0}", ResourcesRefCounter().Count());
    ResourcesRefCounter().ExecuteForEachReference([&text](ResourcesAssetRef& reference) {
        // Names the type of the object itself, while the key names the type it was asked for.
        text += Format("\nAsset: {0} Type: {1} RefCount: {2} LoadedByte: {3}", reference.refKey,
                       TypeName(typeid(*reference.assetObj)), reference.refCount, reference.loadedByBytes);
    });
    LogInfo(text);
}

} // namespace vorpex
