// Loads assets from bundles, which are named folders outside the game's packed resources.
#pragma once

#include "core/assets/KESAsset.h"
#include "platform/device/MainThread.h"

#include <functional>
#include <optional>
#include <vector>

namespace vorpex
{

// The loader only compares this type by name, so a declaration is enough here. Code that loads
// textures needs the full type.
class Texture;
// Both handles are defined below the loader because their cleanup calls it, while its templates
// need only their names up to that point.
template <class T> class KESAssetBundleAsset;
template <class T> class KESAssetBundleAllAssets;

/// A bundle stays open as long as one of its assets is in use.
class KESAssetBundleAssetLoader
{
public:
    /// Null when there is no such bundle; a handle without asset when the bundle has none of that name.
    template <class T>
    static std::shared_ptr<KESAssetBundleAsset<T>> LoadAsset(const std::string& bundlePath,
                                                             const std::string& assetPath)
    {
        // Only Texture itself may be decoded from bytes. An object that isn't a T turns into a
        // null asset, but the handle is still made, as it has a reference to return.
        const auto found = LoadAsset(AssetFamily<T>(), bundlePath, assetPath, std::is_same_v<T, Texture>);
        return found ? std::make_shared<KESAssetBundleAsset<T>>(std::dynamic_pointer_cast<T>(*found),
                                                                bundlePath, assetPath)
                     : nullptr;
    }
    /// The callback receives the handle in a later frame.
    template <class T>
    static void LoadAssetAsync(std::string bundlePath, std::string assetPath,
                               std::function<void(std::shared_ptr<KESAssetBundleAsset<T>>)> callback)
    {
        // Copies the paths and the callback, since this call returns before the load starts. The
        // load itself also runs in that later frame, and the callback gets null when the bundle
        // doesn't exist.
        MainThread::Post([=] { callback(LoadAsset<T>(bundlePath, assetPath)); });
    }
    /// Everything of this type; null when there is no such bundle.
    template <class T>
    static std::shared_ptr<KESAssetBundleAllAssets<T>> LoadAllAssetsFromBundle(const std::string& bundlePath)
    {
        // Holds one bundle reference from here on, unless the bundle is missing.
        const auto found = LoadAll(AssetFamily<T>(), bundlePath);
        if (!found)
            return nullptr;
        std::vector<std::shared_ptr<T>> all;
        for (const auto& asset : *found)
            if (auto typed = std::dynamic_pointer_cast<T>(asset))
                all.push_back(std::move(typed));
        // Made even for an empty list, because the handle is what returns the bundle reference.
        return std::make_shared<KESAssetBundleAllAssets<T>>(std::move(all), bundlePath);
    }
    // Handles call this in their cleanup. Calling it directly for an asset whose handle is still
    // loaded would return the same reference twice.
    static void UnloadAsset(std::type_index family, const std::string& bundlePath,
                            const std::string& assetPath);
    // Undoes one LoadAll, and is likewise called by the handle.
    static void UnloadAllAssetsFromBundle(const std::string& bundlePath);

    static std::string GenerateAssetLookupPath(const std::string& bundlePath, const std::string& assetPath);
    /// Relative to assets/.
    static std::string GetAssetBundlePathForCurrentPlatform(const std::string& relativePath);
    // Adds the ending only where it is missing, so `ui` and `ui.engine3d` lead to the same folder.
    static std::string ValidateFileEndingForAssetBundlePath(const std::string& path);
    static void DebugOutputLoadedAssets();

private:
    /// Returns nullopt when the bundle doesn't exist, and a null pointer when the asset doesn't.
    static std::optional<std::shared_ptr<Asset>> LoadAsset(std::type_index family,
                                                           const std::string& bundlePath,
                                                           const std::string& assetPath, bool mayDecodeBytes);
    // Returns nullopt when the bundle doesn't exist, and an empty list when it has nothing of the
    // family.
    static std::optional<std::vector<std::shared_ptr<Asset>>> LoadAll(std::type_index family,
                                                                      const std::string& bundlePath);
};

// Owns one counted reference to a single asset and returns it once, on Unload or at destruction.
template <class T> class KESAssetBundleAsset : public KESAsset<T>
{
public:
    KESAssetBundleAsset(std::shared_ptr<T> asset, std::string argSrcAssetBundlePath,
                        std::string argSrcAssetPath)
        : KESAsset<T>(std::move(asset)), srcAssetBundlePath(std::move(argSrcAssetBundlePath)),
          srcAssetPath(std::move(argSrcAssetPath))
    {
    }
    // Unload has to run here and not in the base destructor, where PerformMemoryCleanup of this
    // class could no longer be reached.
    ~KESAssetBundleAsset() override { this->Unload(); }
    std::string ToString() const override
    {
        return this->Describe("[KESAssetBundleAsset-BundlePath:{0}-AssetPath:{1}-Type:{2}-Loaded:{3}",
                              srcAssetBundlePath, srcAssetPath);
    }

protected:
    void PerformMemoryCleanup() override
    {
        // Family and paths must equal those of the load, or the key wouldn't match its entry.
        KESAssetBundleAssetLoader::UnloadAsset(AssetFamily<T>(), srcAssetBundlePath, srcAssetPath);
    }

private:
    // Both paths are kept exactly as the caller gave them, since the reference key is built from
    // them.
    std::string srcAssetBundlePath;
    std::string srcAssetPath;
};

// Owns one bundle reference for a whole list of assets; asset() gives the first of them, or null
// for an empty list.
template <class T> class KESAssetBundleAllAssets : public KESAsset<T>
{
public:
    // The base class is initialised before the members, so the first asset is read before the list
    // is moved away.
    KESAssetBundleAllAssets(std::vector<std::shared_ptr<T>> argAllAssets, std::string argSrcAssetBundlePath)
        : KESAsset<T>(argAllAssets.empty() ? nullptr : argAllAssets.front()),
          allAssets(std::move(argAllAssets)), srcAssetBundlePath(std::move(argSrcAssetBundlePath))
    {
    }
    ~KESAssetBundleAllAssets() override { this->Unload(); }
    // Unload empties this list, so whoever needs the assets longer must copy it.
    const std::vector<std::shared_ptr<T>>& AllAssets() const { return allAssets; }
    std::string ToString() const override
    {
        return this->Describe("[KESAssetBundleAllAssets-BundlePath:{0}-Type:{1}-Loaded:{2}",
                              srcAssetBundlePath);
    }

protected:
    void PerformMemoryCleanup() override
    {
        KESAssetBundleAssetLoader::UnloadAllAssetsFromBundle(srcAssetBundlePath);
        // Lets go of the handle's own pointers as well; otherwise the assets would live on until
        // the handle is destroyed.
        allAssets.clear();
    }

private:
    std::vector<std::shared_ptr<T>> allAssets;
    std::string srcAssetBundlePath;
};

} // namespace vorpex
