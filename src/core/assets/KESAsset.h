// Handles of loaded assets. Whoever loads an asset releases it through its handle.
#pragma once

#include "platform/base/Format.h"
#include "platform/base/TypeName.h"
#include "platform/scene/Asset.h"

#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace vorpex
{

/// Releases its reference on Unload, or else in the destructor.
template <class T> class KESAsset
{
public:
    virtual ~KESAsset() = default;
    KESAsset(const KESAsset&) = delete;
    KESAsset& operator=(const KESAsset&) = delete;

    bool isLoaded() const { return _isLoaded; }
    /// Null when there was no such object.
    const std::shared_ptr<T>& asset() const { return _asset; }
    /// Safe to call twice.
    void Unload()
    {
        if (!std::exchange(_isLoaded, false))
            return;
        PerformMemoryCleanup();
        _asset = nullptr;
    }
    virtual std::string ToString() const = 0;

protected:
    explicit KESAsset(std::shared_ptr<T> asset) : _asset(std::move(asset)) {}
    virtual void PerformMemoryCleanup() = 0;
    template <class... Fields> std::string Describe(std::string_view pattern, const Fields&... fields) const
    {
        return Format(pattern, fields..., TypeName(typeid(T)), _isLoaded);
    }

private:
    std::shared_ptr<T> _asset;
    bool _isLoaded = true;
};

namespace KESAssetExtensions
{

/// Nothing happens for a null handle.
template <class Handle> void UnloadSafely(const std::shared_ptr<Handle>& handle)
{
    if (handle)
        handle->Unload();
}

} // namespace KESAssetExtensions

/// Wraps an object that was made at run time.
template <class T> class KESRuntimeAsset : public KESAsset<T>
{
public:
    explicit KESRuntimeAsset(std::shared_ptr<T> asset) : KESAsset<T>(std::move(asset)) {}
    ~KESRuntimeAsset() override { this->Unload(); }
    std::string ToString() const override
    {
        return this->Describe("[KESRuntimeAsset-Asset:{0}-Type:{1}-Loaded:{2}",
                              this->asset() ? this->asset()->AssetName() : "");
    }

protected:
    void PerformMemoryCleanup() override {}
};

} // namespace vorpex
