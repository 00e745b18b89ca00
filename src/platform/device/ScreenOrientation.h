// Which way the device is held, and which ways the game allows.
#pragma once

#include "platform/base/EnumNames.h"

namespace vorpex
{

enum class ScreenOrientation {
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 3,
    LandscapeRight = 4,
    AutoRotation = 5
};
VORPEX_ENUM_NAMES(ScreenOrientation, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight,
                  AutoRotation);

/// The window's shape decides between portrait and landscape.
class ScreenRotation
{
public:
    static ScreenOrientation Current();
    /// Turns the screen, which swaps its width and height when needed; AutoRotation leaves it as it is, and
    /// so does a maximised window.
    static void Turn(ScreenOrientation orientation);

    struct Allowed {
        bool portrait = true;
        bool portraitUpsideDown = true;
        bool landscapeLeft = true;
        bool landscapeRight = true;
        bool operator==(const Allowed&) const = default;
    };
    static const Allowed& GetAllowed();
    static void SetAllowed(const Allowed& orientations);
};

} // namespace vorpex
