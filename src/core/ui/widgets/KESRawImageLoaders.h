// Textures that are loaded only while their image is enabled.
#pragma once

#include "core/assets/KESAsset.h"
#include "core/assets/KESStringBackedAsset.h"
#include "platform/draw/Texture.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <memory>
#include <string>

namespace vorpex
{

/// Loads the texture of its raw image when it is enabled and gives it back a frame after it was disabled, so
/// that switching it off and on again shows it at once.
class RawImageLoader : public Component
{
public:
    /// In place of the template's texture.
    void SetResourceTexture(const KESStringBackedTextureAsset& texture);
    void LoadResourceAsset(const std::string& assetImagePath);
    void UnloadResource();
    void Describe(FieldVisitor& fields) override;

protected:
    using TextureAsset = std::shared_ptr<KESAsset<Texture>>;
    virtual TextureAsset Load(const std::string& assetImagePath) = 0;

    void OnEnabled() override;
    void OnDisabled() override { UnloadResource(); }

private:
    KESStringBackedTextureAsset resourceTexture;
    Ref<RawImage> targetRawImage; // the one on its object when the template names none
    TextureAsset assetToUnload;
};

class KESRawImageResourceLoader : public RawImageLoader
{
protected:
    TextureAsset Load(const std::string& assetImagePath) override;
};

class KESRawImageAssetBundleLoader : public RawImageLoader
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    TextureAsset Load(const std::string& assetImagePath) override;

private:
    std::string assetBundleName;
};

} // namespace vorpex
