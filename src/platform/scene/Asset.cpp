/*
 * Loads assets through their family's registered loader and caches the outcome by path, failures
 * included. Load and TryLoad both go through Data::Find, which runs the loader only for a path
 * without an entry; Load then logs a failure the first time, while TryLoad hands its text to the
 * caller. A family must be registered before it is looked up, or Find throws std::logic_error.
 * Failed paths stay failed until DropUnused forgets them.
 */
#include "platform/scene/Asset.h"

#include "platform/base/Log.h"
#include "platform/base/TypeName.h"

#include <map>
#include <set>
#include <unordered_map>
#include <utility>

namespace vorpex
{

struct AssetLibrary::Data {
    struct Entry {
        std::shared_ptr<Asset> asset;
        std::string problem;
        // Set by Load alone, so a TryLoad that fails first doesn't swallow the later message.
        bool isReported = false;
    };
    struct Family {
        std::string name;
        Loader loader;
        // Entries keep their address while nested loads add others, so the references that Find
        // returns stay valid.
        std::map<std::string, Entry, std::less<>> entries;
        std::set<std::string, std::less<>> loading;
    };
    std::unordered_map<std::type_index, Family> families;

    Entry& Find(std::type_index type, std::string_view path);
    static Entry Load(Family& family, const std::string& path);
};

std::string Asset::AssetName() const
{
    // Without a slash rfind gives npos, and npos + 1 wraps to 0: the whole path is the name.
    return assetPath.substr(assetPath.rfind('/') + 1);
}

AssetLibrary::AssetLibrary() : data(std::make_unique<Data>()) {}

AssetLibrary::~AssetLibrary() = default;

AssetLibrary& AssetLibrary::Shared()
{
    // Never destroyed: assets may outlive main() in statics.
    static AssetLibrary& library = *new AssetLibrary;
    return library;
}

void AssetLibrary::RegisterLoader(std::type_index family, std::string_view familyName, Loader loader)
{
    data->families[family] = {std::string(familyName), std::move(loader), {}, {}};
}

AssetLibrary::Data::Entry& AssetLibrary::Data::Find(std::type_index type, std::string_view path)
{
    const auto found = families.find(type);
    if (found == families.end())
        throw std::logic_error("No loader is registered for " + TypeName(type) + ".");
    Family& family = found->second;
    if (const auto known = family.entries.find(path); known != family.entries.end())
        return known->second;
    const std::string key(path);
    // The loader may come back to Find for assets that this one contains. In a cycle the inner
    // call stores its failure under the same key, and the outer result then replaces it.
    Entry loaded = Load(family, key);
    return family.entries[key] = std::move(loaded);
}

AssetLibrary::Data::Entry AssetLibrary::Data::Load(Family& family, const std::string& path)
{
    const std::string title = family.name + " \"" + path + "\"";
    // The path is still in the set only while its own loader runs further up the stack.
    if (!family.loading.insert(path).second)
        return {nullptr, title + " contains itself."};
    Entry entry;
    try {
        entry.asset = family.loader(path);
        if (!entry.asset)
            entry.problem = "There is no usable " + title + ".";
    } catch (const std::exception& error) {
        entry.problem = "Can't load " + title + ": " + error.what();
    }
    // Taken out after a failure too, or a later retry would pass for a cycle.
    family.loading.erase(path);
    if (entry.asset)
        entry.asset->assetPath = path;
    return entry;
}

std::shared_ptr<Asset> AssetLibrary::Load(std::type_index family, std::string_view path)
{
    Data::Entry& entry = data->Find(family, path);
    if (!entry.asset && !std::exchange(entry.isReported, true))
        LogError(entry.problem);
    return entry.asset;
}

std::shared_ptr<Asset> AssetLibrary::TryLoad(std::type_index family, std::string_view path,
                                             std::string& problem)
{
    const Data::Entry& entry = data->Find(family, path);
    problem = entry.problem;
    return entry.asset;
}

void AssetLibrary::ReportWrongType(const Asset& asset, const std::type_info& wanted)
{
    LogError("\"" + asset.AssetPath() + "\" is a " + TypeName(typeid(asset)) + ", not a " + TypeName(wanted) +
             ".");
}

void AssetLibrary::Drop(const Asset& asset)
{
    for (auto& [type, family] : data->families)
        std::erase_if(family.entries,
                      [&asset](const auto& item) { return item.second.asset.get() == &asset; });
}

void AssetLibrary::DropUnused()
{
    // What is dropped may have held others, so go on until nothing changes.
    for (bool hasDropped = true; hasDropped;) {
        hasDropped = false;
        for (auto& [type, family] : data->families)
            hasDropped |= std::erase_if(family.entries, [](const auto& item) {
                              // A count of 1 is the cache's own hold, and 0 is a failed load.
                              return item.second.asset.use_count() <= 1;
                          }) > 0;
    }
}

} // namespace vorpex
