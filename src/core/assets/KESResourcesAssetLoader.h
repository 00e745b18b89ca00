// Loads what is packed with the game, by its project path.
#pragma once

#include "core/assets/KESAsset.h"

#include <string_view>

namespace vorpex
{

template <class T> class KESResourcesAsset;
class Texture;

class KESResourcesAssetLoader
{
public:
    static constexpr int RESOURCES_FILE_PATH_LENGTH = 10; // of "Resources/"

    /// Null when nothing is found. "Assets/Art/Resources/Popups/Frame.png" and "Popups/Frame" are the same
    /// picture. With byte loading, a picture may also be the bytes of a text file.
    template <class T>
    static std::shared_ptr<KESResourcesAsset<T>> LoadAsset(const std::string& assetPath,
                                                           bool supportByteLoading = false)
    {
        constexpr bool IS_TEXTURE = std::is_same_v<T, Texture>;
        const std::shared_ptr<Asset> found =
            LoadAsset(AssetFamily<T>(), assetPath, supportByteLoading && IS_TEXTURE);
        return found ? std::make_shared<KESResourcesAsset<T>>(std::dynamic_pointer_cast<T>(found), assetPath)
                     : nullptr;
    }
    static void UnloadAsset(std::type_index family, const std::string& assetPath);

    /// The part after the first "Resources/", or the whole path.
    static std::string GetResourcesPath(std::string_view fullAssetPath);
    static std::string RemoveFilePathExtensions(std::string_view path);
    static void DebugOutputLoadedAssets();

private:
    static std::shared_ptr<Asset> LoadAsset(std::type_index family, const std::string& assetPath,
                                            bool mayDecodeBytes);
};

template <class T> class KESResourcesAsset : public KESAsset<T>
{
public:
    KESResourcesAsset(std::shared_ptr<T> asset, std::string argResourcesPath)
        : KESAsset<T>(std::move(asset)), resourcesPath(std::move(argResourcesPath))
    {
    }
    ~KESResourcesAsset() override { this->Unload(); }
    std::string ToString() const override
    {
        return this->Describe("[KESResourcesAsset-ResourcePath:{0}-Type:{1}-Loaded:{2}", resourcesPath);
    }

protected:
    void PerformMemoryCleanup() override
    {
        KESResourcesAssetLoader::UnloadAsset(AssetFamily<T>(), resourcesPath);
    }

private:
    std::string resourcesPath;
};

} // namespace vorpex
