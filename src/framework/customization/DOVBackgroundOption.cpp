#include "framework/customization/DOVBackgroundOption.h"

#include "platform/scene/Transform.h"

namespace vorpex
{

Rect DOVBackgroundOption::GetUVRectForBackground(float width, float height) const
{
    return GetUVRectForBackground(scaleMode, width, height);
}

Rect DOVBackgroundOption::GetUVRectForThumbnails(float width, float height) const
{
    return GetUVRectForBackground(scaleMode, width, height);
}

Rect DOVBackgroundOption::GetUVRectForBackground(BgScaleMode scaleMode, float argWidth, float argHeight) const
{
    if (scaleMode == BgScaleMode::QuadFit)
        return {0, 0, 2, 2};
    if (scaleMode != BgScaleMode::Crop || argWidth <= 0 || argHeight <= 0)
        return {0, 0, 1, 1};
    if (argWidth > argHeight) {
        const float height = argHeight / argWidth;
        return {0, (1 - height) * GetLandscapeCropOffset(), 1, height};
    }
    const float width = argWidth / argHeight;
    return {(1 - width) * GetPortraitCropOffset(), 0, width, 1};
}

float DOVBackgroundOption::GetPortraitCropOffset() const
{
    if (portraitCropMode == BgPortraitCropMode::Left)
        return 0;
    return portraitCropMode == BgPortraitCropMode::Right ? 1 : 0.5f;
}

float DOVBackgroundOption::GetLandscapeCropOffset() const
{
    if (landscapeCropMode == BgLandscapeCropMode::Bottom)
        return 0;
    return landscapeCropMode == BgLandscapeCropMode::Top ? 1 : 0.5f;
}

bool DOVBackgroundOption::RotateBackgroundIfNeeded(float width, float height, Transform* transform) const
{
    const bool isTurned = rotationMode == BgRotationMode::RotateInLandscape && width > height;
    if (transform)
        transform->SetRotation(isTurned ? -90 : 0);
    return isTurned;
}

void DOVBackgroundOption::Describe(FieldVisitor& fields)
{
    DOVCustomizationOption::Describe(fields);
    VORPEX_FIELDS(fields, scaleMode, rotationMode, portraitCropMode, landscapeCropMode);
}

} // namespace vorpex
