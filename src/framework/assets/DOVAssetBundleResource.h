// Pictures in asset bundles, as designers point at them.
#pragma once

#include "core/assets/KESAssetBundleAssetLoader.h"
#include "core/containers/KESLogger.h"
#include "platform/draw/Texture.h"
#include "platform/scene/Describe.h"

#include <string>

namespace vorpex
{

// Names an asset by its bundle and its name within it, and holds no loaded data itself. Each
// LoadAsset asks the loader again; DOVAssetBundleResource is what keeps a result for reuse.
class DOVAssetBundleResourceDefinition
{
public:
    std::string assetBundleName; // "None": unset
    std::string resourceName;
    std::string assetPath; // for editors

    DOVAssetBundleResourceDefinition() = default;
    DOVAssetBundleResourceDefinition(std::string argAssetBundleName, std::string argResourceName)
        : assetBundleName(std::move(argAssetBundleName)), resourceName(std::move(argResourceName))
    {
    }

    bool IsSet() const
    {
        // Both names are needed; assetPath plays no part in this or in loading.
        return !assetBundleName.empty() && assetBundleName != "None" && !resourceName.empty();
    }
    /// Null, with a message, when a name is missing. Give the handle back with UnloadSafely.
    template <class T> std::shared_ptr<KESAssetBundleAsset<T>> LoadAsset() const
    {
        if (assetBundleName.empty() || resourceName.empty()) {
            // When both names are empty, the message speaks of the bundle.
            KESLogger::LogError(assetBundleName.empty() ? "Failed to load asset. AssetBundle name was null."
                                                        : "Failed to load asset. Resource name was null.");
            return nullptr;
        }
        return KESAssetBundleAssetLoader::LoadAsset<T>(assetBundleName, resourceName);
    }

    void Describe(FieldVisitor& fields) { VORPEX_FIELDS(fields, assetBundleName, resourceName, assetPath); }
};

// Fixes the asset type in the declaration, so that a texture field can't be loaded as a sprite by
// mistake. It adds no data, so it can be passed wherever the base is expected, as in GetAsset.
template <class T> class DOVAssetBundleResourceDefinitionTyped : public DOVAssetBundleResourceDefinition
{
public:
    using DOVAssetBundleResourceDefinition::DOVAssetBundleResourceDefinition;
    std::shared_ptr<KESAssetBundleAsset<T>> LoadAsset() const
    {
        // The qualified name is needed because the LoadAsset declared here hides the base's
        // template.
        return DOVAssetBundleResourceDefinition::LoadAsset<T>();
    }
};
using DOVAssetBundleTextureResourceDefinition = DOVAssetBundleResourceDefinitionTyped<Texture>;
using DOVAssetBundleSpriteResourceDefinition = DOVAssetBundleResourceDefinitionTyped<Sprite>;

/// Stands beside a definition and loads its asset when first asked for.
template <class T> class DOVAssetBundleResource
{
public:
    bool isLoaded() const { return assetContainer != nullptr; }

    /// Null, with a message, when it can't be loaded; the next call tries again.
    std::shared_ptr<T> GetAsset(const DOVAssetBundleResourceDefinition* definition)
    {
        // The kept asset isn't tied to a definition: after loading A, a call with B still returns
        // A until UnloadIfNeeded has run. The definition may even be null by then.
        if (assetContainer)
            return assetContainer->asset();
        if (!definition) {
            KESLogger::LogError("Unable to load asset. DOVAssetBundleResourceDefinition is null.");
            return nullptr;
        }
        auto loaded = definition->LoadAsset<T>();
        if (!loaded || !loaded->asset()) {
            KESLogger::LogErrorFormat("Unable to load asset ({0}) from AssetBundle ({1})",
                                      definition->resourceName, definition->assetBundleName);
            return nullptr;
        }
        // Kept only once the asset itself is there, so after a failure isLoaded stays false and
        // the next call loads again.
        assetContainer = std::move(loaded);
        return assetContainer->asset();
    }
    void UnloadIfNeeded()
    {
        KESAssetExtensions::UnloadSafely(assetContainer);
        // Clearing the member makes isLoaded false and lets the next GetAsset load anew, from
        // another definition if need be.
        assetContainer = nullptr;
    }

private:
    // Doubles as the loaded flag; when set, it held an asset at the time of loading.
    std::shared_ptr<KESAsset<T>> assetContainer;
};

} // namespace vorpex
