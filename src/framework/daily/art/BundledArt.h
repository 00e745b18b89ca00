#pragma once

#include "core/assets/KESAssetBundleAssetLoader.h"
#include "core/containers/KESLogger.h"

namespace vorpex
{

/// Null, and an error, when the bundle or the asset is missing.
template <class T>
std::shared_ptr<KESAsset<T>> LoadBundledArt(const std::string& argBundle, const std::string& argPath)
{
    const auto handle = KESAssetBundleAssetLoader::LoadAsset<T>(argBundle, argPath);
    if (!handle || handle->asset())
        return handle; // the loader reports a missing bundle
    KESLogger::LogErrorFormat("Unable to load asset ({0}) from AssetBundle ({1})", argPath, argBundle);
    return nullptr;
}

template <class T> std::shared_ptr<T> AssetOf(const std::shared_ptr<KESAsset<T>>& argHandle)
{
    return argHandle ? argHandle->asset() : nullptr;
}

} // namespace vorpex
