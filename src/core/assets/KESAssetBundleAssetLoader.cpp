/*
 * Keeps two tables of counted references, one for open bundles and one for single assets. An asset
 * loaded by itself holds one reference to its bundle and returns it when its own entry ends, while
 * LoadAll takes a bundle reference for each call. Opening a bundle only checks that its folder
 * exists and records it; AssetLibrary then loads the files by path. Every successful load needs
 * one matching unload, which the handles in the header perform.
 */
#include "core/assets/KESAssetBundleAssetLoader.h"

#include "core/assets/DecodedTexture.h"
#include "core/assets/KESAssetReferenceCounter.h"
#include "core/containers/KESLogger.h"
#include "platform/base/AssetFiles.h"
#include "platform/base/Log.h"

#include <set>

namespace vorpex
{
namespace
{

constexpr const char* BUNDLE_ENDING = ".engine3d";

struct AssetBundleRefCounter : KESAssetReferenceBase {
    std::string assetBundlePath;
    std::vector<std::shared_ptr<Asset>> loaded; // go with their bundle
};
struct AssetBundleAssetRefCounter : KESAssetReferenceBase {
    std::shared_ptr<Asset> asset;
    bool loadedAsBytes = false; // has let go of its bundle already
    std::string srcAssetBundlePath;
};

// Accepts null, because LoadAsset also records assets that weren't found.
void Forget(const std::shared_ptr<Asset>& asset)
{
    if (asset)
        AssetLibrary::Shared().Drop(*asset);
}

KESAssetReferenceCounter<AssetBundleRefCounter>& BundleRefCounts()
{
    // Allocated once and not deleted, so handles released while the program's static objects are
    // destroyed still find the table.
    static auto& counter =
        *new KESAssetReferenceCounter<AssetBundleRefCounter>([](AssetBundleRefCounter& bundle) {
            for (const auto& asset : bundle.loaded)
                Forget(asset);
        });
    return counter;
}

KESAssetReferenceCounter<AssetBundleAssetRefCounter>& AssetRefCounts()
{
    static auto& counter =
        *new KESAssetReferenceCounter<AssetBundleAssetRefCounter>([](AssetBundleAssetRefCounter& reference) {
            Forget(reference.asset);
            // Returns the reference that LoadAsset took. A decoded texture has returned its own
            // already, and a second decrement would take away one that belongs to another user.
            if (!reference.loadedAsBytes)
                BundleRefCounts().DecrementReferenceForKey(reference.srcAssetBundlePath);
        });
    return counter;
}

/// The names of the bundle's files without their endings; nothing when there is no such bundle.
std::optional<std::set<std::string>> ListBundle(const std::string& bundlePath)
{
    std::optional<std::set<std::string>> names;
    std::error_code error;
    for (const Path& folder : AssetFolders()) {
        const Path bundle =
            folder / KESAssetBundleAssetLoader::GetAssetBundlePathForCurrentPlatform(bundlePath);
        // The first folder that has the bundle wins; its files aren't merged with those of later
        // folders.
        if (!std::filesystem::is_directory(bundle, error))
            continue;
        // Makes an empty bundle yield an empty set, which differs from a bundle that doesn't
        // exist.
        names.emplace();
        // Only the last ending is cut off, and files that then share a name appear once:
        // `icon.png` and `icon.json` both give `icon`.
        for (const auto& file : std::filesystem::directory_iterator(bundle, error))
            names->insert(file.path().stem().string());
        break;
    }
    return names;
}

/// Takes one reference of the bundle, opening it if need be. Null when it can't be opened.
std::shared_ptr<AssetBundleRefCounter> OpenBundle(const std::string& bundlePath)
{
    // A bundle that is already open only gains a reference; its folder isn't looked up again.
    if (auto open = BundleRefCounts().GetReferenceAndIncrementForKey(bundlePath))
        return open;
    if (!ListBundle(bundlePath)) {
        KESLogger::LogError(
            Format("AssetBundleLoader.Load() - Unable to load asset bundle from path: {0}", bundlePath));
        return nullptr;
    }
    auto bundle = std::make_shared<AssetBundleRefCounter>();
    bundle->assetBundlePath = bundlePath;
    BundleRefCounts().AddReferenceForKey(bundlePath, bundle);
    return bundle;
}

// Bundle `ui` and asset `icon` give `AssetBundles/Android/ui.engine3d/icon`.
std::string PathInAssets(const std::string& bundlePath, const std::string& assetPath)
{
    return KESAssetBundleAssetLoader::GetAssetBundlePathForCurrentPlatform(bundlePath) + "/" + assetPath;
}

} // namespace

// Serves as part of the reference key and not as a place on disk. It keeps the bundle path as
// given, so an asset must be unloaded with the spelling it was loaded with.
std::string KESAssetBundleAssetLoader::GenerateAssetLookupPath(const std::string& bundlePath,
                                                               const std::string& assetPath)
{
    return (Path(bundlePath) / assetPath).string();
}

std::string KESAssetBundleAssetLoader::GetAssetBundlePathForCurrentPlatform(const std::string& relativePath)
{
    return "AssetBundles/Android/" + ValidateFileEndingForAssetBundlePath(relativePath);
}

std::string KESAssetBundleAssetLoader::ValidateFileEndingForAssetBundlePath(const std::string& path)
{
    return path.ends_with(BUNDLE_ENDING) ? path : path + BUNDLE_ENDING;
}

std::optional<std::shared_ptr<Asset>> KESAssetBundleAssetLoader::LoadAsset(std::type_index family,
                                                                           const std::string& bundlePath,
                                                                           const std::string& assetPath,
                                                                           bool mayDecodeBytes)
{
    // The family is part of the key, so one path loaded as two types has two separate counts.
    const std::string key = AssetReferenceKey(family, GenerateAssetLookupPath(bundlePath, assetPath));
    // A further load adds no bundle reference, since the entry holds one for all its users. The
    // asset is null here if the first load didn't find it.
    if (const auto reference = AssetRefCounts().GetReferenceAndIncrementForKey(key))
        return reference->asset;
    const auto bundle = OpenBundle(bundlePath);
    if (!bundle)
        return std::nullopt;

    const auto reference = std::make_shared<AssetBundleAssetRefCounter>();
    reference->srcAssetBundlePath = bundlePath;
    std::string problem;
    const std::string path = PathInAssets(bundlePath, assetPath);
    reference->asset = AssetLibrary::Shared().TryLoad(family, path, problem);
    // A picture may be stored as plain bytes under the same path, so a texture that isn't found
    // directly gets a second try.
    if (!reference->asset && mayDecodeBytes) {
        reference->asset = DecodeTexture(path);
        reference->loadedAsBytes = reference->asset != nullptr;
        // The decoded texture no longer needs the bundle, so the reference taken by OpenBundle
        // goes back at once.
        if (reference->loadedAsBytes)
            BundleRefCounts().DecrementReferenceForKey(bundlePath);
    }
    // Recorded even without an asset: the caller still gets a handle, and its unload needs this
    // entry to return the bundle reference.
    AssetRefCounts().AddReferenceForKey(key, reference);
    return reference->asset;
}

std::optional<std::vector<std::shared_ptr<Asset>>>
KESAssetBundleAssetLoader::LoadAll(std::type_index family, const std::string& bundlePath)
{
    // This reference stays with the caller until UnloadAllAssetsFromBundle returns it, even if
    // nothing of the family is found.
    const auto bundle = OpenBundle(bundlePath);
    if (!bundle)
        return std::nullopt;
    std::vector<std::shared_ptr<Asset>> all;
    std::string problem;
    // The names come sorted from the set, which also settles which asset is first. Names that
    // don't load as this family are skipped.
    for (const std::string& name : ListBundle(bundlePath).value_or(std::set<std::string>()))
        if (auto asset = AssetLibrary::Shared().TryLoad(family, PathInAssets(bundlePath, name), problem))
            all.push_back(std::move(asset));
    // These assets have no entries of their own. The bundle's entry keeps them and drops them from
    // the library when it ends.
    bundle->loaded.insert(bundle->loaded.end(), all.begin(), all.end());
    return all;
}

void KESAssetBundleAssetLoader::UnloadAsset(std::type_index family, const std::string& bundlePath,
                                            const std::string& assetPath)
{
    // Has to build the same key as LoadAsset. When the asset's entry ends, its cleanup returns the
    // bundle reference too.
    AssetRefCounts().DecrementReferenceForKey(
        AssetReferenceKey(family, GenerateAssetLookupPath(bundlePath, assetPath)));
}

void KESAssetBundleAssetLoader::UnloadAllAssetsFromBundle(const std::string& bundlePath)
{
    // Returns the reference of one LoadAll call; the bundle stays open while other loads still
    // hold it.
    BundleRefCounts().DecrementReferenceForKey(bundlePath);
}

void KESAssetBundleAssetLoader::DebugOutputLoadedAssets()
{
    std::string text = Format("KESAssetBundleAssetLoader - OpenAssets: {0} OpenAssetBundles: {1}",
                              AssetRefCounts().Count(), BundleRefCounts().Count());
    text += Format("\nOpen Assets ({0}):", AssetRefCounts().Count());
    AssetRefCounts().ExecuteForEachReference([&text](AssetBundleAssetRefCounter& reference) {
        // Shows the object's real type, which may be more specific than the family it was loaded
        // as, and nothing for an asset that wasn't found.
        text += Format("\nAsset: {0} Type: {1} RefCount: {2}", reference.refKey,
                       reference.asset ? TypeName(typeid(*reference.asset)) : "", reference.refCount);
    });
    text += Format("\nOpen AssetBundles ({0}):", BundleRefCounts().Count());
    BundleRefCounts().ExecuteForEachReference([&text](AssetBundleRefCounter& bundle) {
        text += Format("\nAssetBundle: {0} RefCount: {1}", bundle.refKey, bundle.refCount);
    });
    LogInfo(text);
}

} // namespace vorpex
