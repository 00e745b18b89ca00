#pragma once

#include "core/assets/KESAssetBundleAssetLoader.h"
#include "core/containers/KESLogger.h"

namespace vorpex
{

/// Null, and an error, when the bundle or the asset is missing.
template <class T>
std::shared_ptr<KESAsset<T>> LoadBundledArt(const std::string& bundle, const std::string& path)
{
    const auto handle = KESAssetBundleAssetLoader::LoadAsset<T>(bundle, path);
    if (!handle || handle->asset())
        return handle; // the loader reports a missing bundle
    KESLogger::LogErrorFormat("Unable to load asset ({0}) from AssetBundle ({1})", path, bundle);
    return nullptr;
}

template <class T> std::shared_ptr<T> AssetOf(const std::shared_ptr<KESAsset<T>>& handle)
{
    return handle ? handle->asset() : nullptr;
}

} // namespace vorpex
