/*
 * Adds to the picker item an image and the handle of the thumbnail drawn in it. The handle is
 * taken on load and given up in UnloadAssets, so an item holds one thumbnail at most.
 */
#pragma once

#include "framework/customization/DOVBackgroundOption.h"
#include "framework/customization/views/picker/DOVCustomizeItem.h"

namespace vorpex
{

/// A background's thumbnail, fitted like the background itself.
class DOVCustomizeBackgroundItem : public DOVCustomizeItem
{
public:
    void ResetView() override;
    void Describe(FieldVisitor& fields) override;

protected:
    void UnloadAssets() override;
    void LoadViewForOption(const Option& option, Vector2 size) override;

private:
    Ref<RawImage> targetImage;
    DOVBackgroundOption::TextureHandle loadedThumbnailAsset;
};

} // namespace vorpex
