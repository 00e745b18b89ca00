/*
 * Works out which part of a texture to show in a target of a given size, as a rectangle in texture
 * coordinates where 1 is the full width or height. Only cropping depends on the size and the
 * offsets.
 */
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

Rect DOVBackgroundOption::GetUVRectForBackground(BgScaleMode argScaleMode, float width, float height) const
{
    if (argScaleMode == BgScaleMode::QuadFit)
        return {0, 0, 2, 2};
    // Sizes of zero or less show the whole picture, which also keeps the divisions below from
    // dividing by zero.
    if (argScaleMode != BgScaleMode::Crop || width <= 0 || height <= 0)
        return {0, 0, 1, 1};
    if (width > height) {
        // For 200 by 100 the band is 0.5 high; it starts at 0 for Bottom, 0.25 for Center and 0.5
        // for Top.
        const float part = height / width;
        return {0, (1 - part) * GetLandscapeCropOffset(), 1, part};
    }
    const float part = width / height;
    return {(1 - part) * GetPortraitCropOffset(), 0, part, 1};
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
    // Also sets 0 when not turned, to undo an earlier turn after the target has become upright.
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
