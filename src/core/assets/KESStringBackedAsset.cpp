#include "core/assets/KESStringBackedAsset.h"

#include "core/assets/KESResourcesAssetLoader.h"

namespace vorpex
{

void KESStringBackedAsset::SetAssetPath(std::string path)
{
    if (path == _assetPath)
        return;
    _assetPath = std::move(path);
    assetPathChanged(_assetPath);
}

std::string KESStringBackedAsset::GetFixedPath() const
{
    return KESResourcesAssetLoader::RemoveFilePathExtensions(
        KESResourcesAssetLoader::GetResourcesPath(_assetPath));
}

} // namespace vorpex
