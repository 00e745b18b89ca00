/*
 * Loads a text asset, decodes its bytes as an image and makes a texture of the pixels.
 */
#include "core/assets/DecodedTexture.h"

#include "platform/scene/TextAsset.h"

namespace vorpex
{

std::shared_ptr<Texture> DecodeTexture(const std::string& textAssetPath)
{
    std::string problem;
    const auto bytes = std::static_pointer_cast<TextAsset>(
        AssetLibrary::Shared().TryLoad(typeid(TextAsset), textAssetPath, problem));
    if (!bytes)
        return nullptr;
    // The local pointer still holds the asset, so its bytes can be decoded below.
    AssetLibrary::Shared().Drop(*bytes); // the texture has all of it
    PixelImage image = DecodeImage(bytes->Bytes(), textAssetPath);
    return image.pixels.empty() ? nullptr : Texture::Create(std::move(image));
}

} // namespace vorpex
