// Everything loaded from files: pictures, fonts, sounds, templates, designers' records.
#pragma once

#include "platform/base/Referable.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>

namespace vorpex
{

/// Base of everything loaded from `assets/` by path and shared by its users.
/// Designers' records derive from it too and list their fields in Describe.
class Asset : public Referable
{
public:
    /// As it was asked for: "bubbles/bubble_red". Empty for assets made in code.
    const std::string& AssetPath() const { return assetPath; }
    /// The file's name without folders.
    std::string AssetName() const;

private:
    friend class AssetLibrary;
    std::string assetPath;
};

/// The type that files are looked up by: families of classes share one folder and one loader by declaring
/// `using Family = TheirBase;`.
template <class T> std::type_index AssetFamily()
{
    if constexpr (requires { typename T::Family; })
        return typeid(typename T::Family);
    else
        return typeid(T);
}

/// Finds assets by type and path. A missing or damaged file is reported once, with its name and place,
/// and answers null; the program goes on without it.
class AssetLibrary
{
public:
    static AssetLibrary& Shared();

    /// Cached: every caller gets the same object. DropUnused frees it once nobody holds it.
    template <class T> std::shared_ptr<T> Load(std::string_view path)
    {
        std::shared_ptr<Asset> asset = Load(AssetFamily<T>(), path);
        auto found = std::dynamic_pointer_cast<T>(asset);
        if (asset && !found)
            ReportWrongType(*asset, typeid(T));
        return found;
    }
    std::shared_ptr<Asset> Load(std::type_index family, std::string_view path);
    /// The same without a message: `problem` tells why there is none.
    std::shared_ptr<Asset> TryLoad(std::type_index family, std::string_view path, std::string& problem);

    /// How a family is read from a file; each type's own module registers it before main(). A loader throws
    /// std::runtime_error, or answers null after messages of its own.
    using Loader = std::function<std::shared_ptr<Asset>(const std::string& path)>;
    void RegisterLoader(std::type_index family, std::string_view familyName, Loader loader);

    /// Removes one asset from the cache: it is freed with its last holder, and the next Load reads the file
    /// again.
    void Drop(const Asset& asset);
    /// Removes assets that nobody holds from the cache, and forgets failed loads so that they are retried.
    void DropUnused();

private:
    struct Data;
    AssetLibrary();
    ~AssetLibrary();
    static void ReportWrongType(const Asset& asset, const std::type_info& wanted);
    std::unique_ptr<Data> data;
};

/// In the type's source file: `const RegisterAssetLoader<Texture> registration("picture", &LoadTexture);`
template <class T> struct RegisterAssetLoader {
    RegisterAssetLoader(std::string_view familyName, AssetLibrary::Loader loader)
    {
        AssetLibrary::Shared().RegisterLoader(AssetFamily<T>(), familyName, std::move(loader));
    }
};

} // namespace vorpex
