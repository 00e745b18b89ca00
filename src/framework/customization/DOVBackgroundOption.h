// A background picture, with the rules by which it fills a rectangle of any shape.
#pragma once

#include "core/assets/KESAsset.h"
#include "framework/customization/DOVCustomizationOption.h"
#include "platform/draw/Forward.h"

namespace vorpex
{

enum class BgScaleMode {
    Crop,       // a square picture, of which a band shows
    ScaleToFit, // stretched
    QuadFit,    // twice across and twice up, mirrored
};
enum class BgRotationMode { DontRotate, RotateInLandscape };
enum class BgPortraitCropMode { Center, Left, Right };
enum class BgLandscapeCropMode { Bottom, Center, Top };
VORPEX_ENUM_NAMES(BgScaleMode, Crop, ScaleToFit, QuadFit);
VORPEX_ENUM_NAMES(BgRotationMode, DontRotate, RotateInLandscape);
VORPEX_ENUM_NAMES(BgPortraitCropMode, Center, Left, Right);
VORPEX_ENUM_NAMES(BgLandscapeCropMode, Bottom, Center, Top);

class DOVBackgroundOption : public DOVCustomizationOption
{
public:
    using TextureHandle = std::shared_ptr<KESAsset<Texture>>;

    BgScaleMode scaleMode = BgScaleMode::Crop;
    BgRotationMode rotationMode = BgRotationMode::DontRotate;
    BgPortraitCropMode portraitCropMode = BgPortraitCropMode::Center;
    BgLandscapeCropMode landscapeCropMode = BgLandscapeCropMode::Bottom;

    // Null, with a message, when the picture can't be loaded.
    virtual TextureHandle LoadBackground() const = 0;
    virtual TextureHandle LoadThumbnail() const = 0;

    // The part of the texture for a target of this size; see RawImage::shownPart.
    virtual Rect GetUVRectForBackground(float width, float height) const;
    virtual Rect GetUVRectForThumbnails(float width, float height) const;
    Rect GetUVRectForBackground(BgScaleMode argScaleMode, float width, float height) const;
    // Where the band lies, from 0 (left, bottom) to 1.
    float GetPortraitCropOffset() const;
    float GetLandscapeCropOffset() const;
    /// Turns the transform, if one is given, a quarter to the right or back upright. True when turned.
    bool RotateBackgroundIfNeeded(float width, float height, Transform* transform) const;

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
