/*
 * Holds an asset's path as text, tells listeners when it changes, and checks that the named
 * picture or template exists.
 */
#include "core/assets/KESStringBackedAsset.h"

#include "core/assets/KESResourcesAssetLoader.h"
#include "platform/base/AssetFiles.h"
#include "platform/draw/Texture.h"

namespace vorpex
{

void KESStringBackedAsset::SetAssetPath(std::string path)
{
    if (path == _assetPath)
        return;
    // Stored before the listeners run, so they already read the new path.
    _assetPath = std::move(path);
    assetPathChanged(_assetPath);
}

std::string KESStringBackedAsset::GetFixedPath() const
{
    // The folder is cut first, then the ending.
    return KESResourcesAssetLoader::RemoveFilePathExtensions(
        KESResourcesAssetLoader::GetResourcesPath(_assetPath));
}

std::vector<std::string> KESStringBackedTextureAsset::FindMistakes() const
{
    // An unset reference is allowed and isn't a mistake.
    if (!IsSet() || Texture::HasPicture(GetFixedPath()))
        return {};
    return {"names the picture \"" + GetFixedPath() + "\", which doesn't exist"};
}

std::vector<std::string> KESStringBackedGameObjectAsset::FindMistakes() const
{
    // "Popups/Frame" is looked up as "templates/Popups/Frame.json".
    if (!IsSet() || FindAssetFile("templates/" + GetFixedPath() + ".json"))
        return {};
    return {"names the template \"" + GetFixedPath() + "\", which doesn't exist"};
}

} // namespace vorpex
