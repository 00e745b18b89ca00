// Textures from picture files on the disk, such as downloaded ones.
#pragma once

#include "core/assets/KESAsset.h"
#include "platform/draw/Texture.h"

namespace vorpex
{

class KESFileLoadAsset;

class KESFileAssetLoader
{
public:
    /// A missing or damaged file gives a handle without a texture, and so does one of more than 1024 pixels a
    /// side, which would hold up the game while it is decoded. A file that was replaced since is read
    /// anew.
    static std::shared_ptr<KESFileLoadAsset> LoadTexture(const std::string& filePath,
                                                         Texture::Wrap wrapMode = Texture::Wrap::Clamp);
    static void UnloadAsset(const std::string& fileKey);
    /// The path followed by the file's modification time.
    static std::string GetFileAssetPathKey(const std::string& filePath);
    static void DebugOutputLoadedAssets();
};

class KESFileLoadAsset : public KESAsset<Texture>
{
public:
    KESFileLoadAsset(std::shared_ptr<Texture> asset, std::string argFilePathCacheKey)
        : KESAsset(std::move(asset)), filePathCacheKey(std::move(argFilePathCacheKey))
    {
    }
    ~KESFileLoadAsset() override { Unload(); }
    std::string ToString() const override
    {
        return Describe("[KESFileLoadedAsset-FilePath:{0}-Type:{1}-Loaded:{2}", filePathCacheKey);
    }

protected:
    void PerformMemoryCleanup() override { KESFileAssetLoader::UnloadAsset(filePathCacheKey); }

private:
    std::string filePathCacheKey;
};

} // namespace vorpex
