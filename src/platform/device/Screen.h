#pragma once

#include "platform/base/Geometry.h"

namespace vorpex
{

/// The window's size and the device's facts that layouts depend on. Pixels, origin at the bottom left.
/// Follows the window; tests set it to any device's.
class Screen
{
public:
    static int Width();
    static int Height();
    static float DotsPerInch();
    /// The part without notches and rounded corners.
    static Rect SafeArea();
    static bool IsTablet();

    struct Facts {
        int width = 1080;
        int height = 2160;
        float dotsPerInch = 420;
        float insetLeft = 0, insetTop = 0, insetRight = 0, insetBottom = 0; // outside the safe area
        bool isTablet = false;
        bool isMaximized = false; // a maximised window can't change its orientation
    };
    static void Set(const Facts& facts);
    /// Whether a window and its pictures can be this large, in pixels.
    static bool IsPossibleSize(int width, int height);
    static const Facts& Get();
    /// Call when the window that simulates the device was resized. Density and insets scale and rotate with
    /// it.
    static void Resize(int width, int height);
    static void SetMaximized(bool isMaximized);
};

} // namespace vorpex
