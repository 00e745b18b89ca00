/*
 * Turns picture files on the disk into textures and shares one texture among the handles made for
 * the same key. LoadTexture looks in the reference counter first and decodes the file when nothing
 * is found there. The handle keeps the key; its cleanup passes that key to UnloadAsset, which
 * takes one user off, and the counter lets go of the texture once its delay has passed.
 */
#include "core/assets/KESFileAssetLoader.h"

#include "core/assets/KESAssetReferenceCounter.h"
#include "core/containers/KESLogger.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"

namespace vorpex
{
namespace
{

constexpr int LARGEST_SIDE = 1024; // takes a fraction of a frame to decode

struct FileAssetRefCounter : KESAssetReferenceBase {
    // The counter's own hold on the texture. Clearing it frees the texture unless someone else
    // still shares it.
    std::shared_ptr<Texture> asset;
};

KESAssetReferenceCounter<FileAssetRefCounter>& FileAssetRefCounts()
{
    // Allocated and not deleted, so handles destroyed while the program exits still find a
    // counter.
    static auto& counter = *new KESAssetReferenceCounter<FileAssetRefCounter>(
        [](FileAssetRefCounter& reference) { reference.asset = nullptr; });
    return counter;
}

} // namespace

std::string KESFileAssetLoader::GetFileAssetPathKey(const std::string& filePath)
{
    std::error_code ignored;
    // If the time can't be read, this is the library's fixed minimum value, so a key still
    // results.
    const auto changed = std::filesystem::last_write_time(filePath, ignored).time_since_epoch();
    return filePath + std::to_string(changed.count());
}

std::shared_ptr<KESFileLoadAsset> KESFileAssetLoader::LoadTexture(const std::string& filePath,
                                                                  Texture::Wrap wrapMode)
{
    std::error_code ignored;
    if (!std::filesystem::is_regular_file(filePath, ignored))
        return std::make_shared<KESFileLoadAsset>(nullptr, "");
    const std::string key = GetFileAssetPathKey(filePath);
    if (const auto reference = FileAssetRefCounts().GetReferenceAndIncrementForKey(key))
        return std::make_shared<KESFileLoadAsset>(reference->asset, key);

    FileResult result;
    const auto bytes = ReadFile(filePath, &result);
    if (!bytes)
        KESLogger::LogError(result.message);
    PixelImage image = bytes ? DecodeImage(*bytes, filePath, LARGEST_SIDE) : PixelImage();
    // A failure isn't stored, so the next call tries the file again.
    if (image.pixels.empty())
        return std::make_shared<KESFileLoadAsset>(nullptr, "");
    const auto reference = std::make_shared<FileAssetRefCounter>();
    reference->asset = Texture::Create(std::move(image), wrapMode);
    // Storing starts the count at one, which stands for the handle returned below.
    FileAssetRefCounts().AddReferenceForKey(key, reference);
    return std::make_shared<KESFileLoadAsset>(reference->asset, key);
}

void KESFileAssetLoader::UnloadAsset(const std::string& fileKey)
{
    FileAssetRefCounts().DecrementReferenceForKey(fileKey);
}

void KESFileAssetLoader::DebugOutputLoadedAssets()
{
    std::string text = Format("KESFileAssetLoader - Assets: {0}", FileAssetRefCounts().Count());
    FileAssetRefCounts().ExecuteForEachReference([&text](FileAssetRefCounter& reference) {
        text +=
            Format("\nAsset: {0} Type: {1} RefCount: {2}", reference.refKey, "Texture", reference.refCount);
    });
    LogInfo(text);
}

} // namespace vorpex
