/*
 * Keeps the paths of a full picture and its thumbnail and loads either one only when asked. The
 * option stores no handle, so what a load returns is the caller's to hold and release.
 */
#pragma once

#include "core/assets/KESStringBackedAsset.h"
#include "framework/customization/DOVBackgroundOption.h"

namespace vorpex
{

/// A background whose pictures are packed with the game.
class DOVResourcesBackgroundOption : public DOVBackgroundOption
{
public:
    KESStringBackedTextureAsset background;
    KESStringBackedTextureAsset thumbnail;

    TextureHandle LoadBackground() const override { return Load(background); }
    TextureHandle LoadThumbnail() const override { return Load(thumbnail); }
    void Describe(FieldVisitor& fields) override;

private:
    TextureHandle Load(const KESStringBackedTextureAsset& picture) const;
};

} // namespace vorpex
