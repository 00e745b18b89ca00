// Data that files bring: pictures, fonts, sounds, templates, designers' records.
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
    /// Path without extension, relative to assets/: "bubbles/bubble_red". Empty for assets made in code.
    const std::string& AssetPath() const { return assetPath; }
    /// The file's name without folders.
    std::string AssetName() const;

private:
    friend class AssetLibrary;
    std::string assetPath;
};

/// Finds assets by type and path. A missing or damaged file is reported once, with its name and place,
/// and answers null; the program goes on without it.
class AssetLibrary
{
public:
    static AssetLibrary& Shared();

    template <class T> std::shared_ptr<T> Load(std::string_view path)
    {
        return std::static_pointer_cast<T>(Load(typeid(T), path));
    }
    std::shared_ptr<Asset> Load(std::type_index type, std::string_view path);

    /// How a type is read from a file; each type's own module registers it before main().
    using Loader = std::function<std::shared_ptr<Asset>(std::string_view path)>;
    void RegisterLoader(std::type_index type, std::string_view typeName, Loader loader);

    /// Forgets cached assets that nobody holds any more.
    void DropUnused();

private:
    struct Data;
    AssetLibrary();
    std::unique_ptr<Data> data;
};

} // namespace vorpex
