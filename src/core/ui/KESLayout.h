#pragma once

#include "platform/base/EnumNames.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

/// Which screens a layout is made for. Each field holds flags; Any matches everything. A new layout fits
/// every screen.
struct KESLayout {
    enum class LayoutDevices { Any = -1, Phone = 1, Tablet = 2 };
    enum class LayoutOrientations { Any = -1, Portrait = 1, Landscape = 2 };
    enum class LayoutAspectRatios { Any = -1, FourThree = 1, SixteenNine = 2 };

    LayoutDevices device = LayoutDevices::Any;
    LayoutOrientations orientation = LayoutOrientations::Any;
    LayoutAspectRatios aspectRatio = LayoutAspectRatios::Any;

    bool operator==(const KESLayout&) const = default;

    static bool IsMatch(const KESLayout& a, const KESLayout& b);
    /// Compares one field of two layouts: true when they share a flag or one of them is Any.
    template <class Flags> static bool IsMatch(Flags a, Flags b)
    {
        const int x = static_cast<int>(a);
        const int y = static_cast<int>(b);
        return x < 0 || y < 0 || (x & y) != 0;
    }
    bool IsDeviceMatch(LayoutDevices argDevice) const { return IsMatch(device, argDevice); }
    bool IsOrientationMatch(LayoutOrientations argOrientation) const
    {
        return IsMatch(orientation, argOrientation);
    }
    bool IsAspectRatioMatch(LayoutAspectRatios argAspectRatio) const
    {
        return IsMatch(aspectRatio, argAspectRatio);
    }

    void Describe(FieldVisitor& fields);
};
VORPEX_ENUM_NAMES(KESLayout::LayoutDevices, Any, Phone, Tablet);
VORPEX_ENUM_NAMES(KESLayout::LayoutOrientations, Any, Portrait, Landscape);
VORPEX_ENUM_NAMES(KESLayout::LayoutAspectRatios, Any, FourThree, SixteenNine);

} // namespace vorpex
