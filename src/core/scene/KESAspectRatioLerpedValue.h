#pragma once

#include "platform/base/FieldList.h"
#include "platform/base/Geometry.h"

#include <utility>
#include <vector>

namespace vorpex
{

/// Numbers that depend on the screen's shape. Designers give the number for a few aspect ratios. It is
/// interpolated between them and clamped beyond.
class KESAspectRatioLerpedValue
{
public:
    struct KESAspectRatioValue {
        float aspectRatio = 0; // longer side by shorter side
        float value = 0;

        template <class Visitor> void Describe(Visitor& fields) { VORPEX_FIELDS(fields, aspectRatio, value); }
    };
    std::vector<KESAspectRatioValue> entries{1}; // in any order

    KESAspectRatioLerpedValue() = default;
    explicit KESAspectRatioLerpedValue(std::vector<KESAspectRatioValue> argEntries)
        : entries(std::move(argEntries))
    {
    }

    float GetValue(float currentAspectRatio) const;
    float GetValue(const Rect& currentCameraRect) const;

    template <class Visitor> void Describe(Visitor& fields) { VORPEX_FIELDS(fields, entries); }
};

} // namespace vorpex
