#pragma once

#include "framework/assets/DOVAssetBundleResource.h"

namespace vorpex
{

/// A picture of an event, loaded when it is first asked for. In files: `{ "assetBundleName", "resourceName"
/// }`.
template <class T> class BundledPicture
{
public:
    DOVAssetBundleResourceDefinition definition;

    /// Null when none is set, and, with a message, when it can't be loaded.
    std::shared_ptr<T> Get() const { return definition.IsSet() ? resource.GetAsset(&definition) : nullptr; }
    void Describe(FieldVisitor& fields) { definition.Describe(fields); }

private:
    mutable DOVAssetBundleResource<T> resource;
};

} // namespace vorpex
