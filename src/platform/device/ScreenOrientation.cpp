/*
 * Tells and changes the way the screen is held. Screen's width and height decide between portrait
 * and landscape; two flags remember which portrait and which landscape way was asked for last,
 * since a size can't tell them apart.
 */
#include "platform/device/ScreenOrientation.h"

#include "platform/device/Screen.h"

namespace vorpex
{
namespace
{

ScreenRotation::Allowed allowed;
// What a turned window can't show: which of both ways.
bool isUpsideDown = false;
bool isTurnedRight = false;

bool IsLandscape(ScreenOrientation orientation)
{
    return orientation == ScreenOrientation::LandscapeLeft ||
           orientation == ScreenOrientation::LandscapeRight;
}

} // namespace

ScreenOrientation ScreenRotation::Current()
{
    // A square window counts as portrait.
    if (Screen::Width() > Screen::Height())
        return isTurnedRight ? ScreenOrientation::LandscapeRight : ScreenOrientation::LandscapeLeft;
    return isUpsideDown ? ScreenOrientation::PortraitUpsideDown : ScreenOrientation::Portrait;
}

void ScreenRotation::Turn(ScreenOrientation orientation)
{
    if (orientation == ScreenOrientation::AutoRotation)
        return;
    if (IsLandscape(orientation))
        isTurnedRight = orientation == ScreenOrientation::LandscapeRight;
    else
        isUpsideDown = orientation == ScreenOrientation::PortraitUpsideDown;
    // Turning 1080 x 2160 to LandscapeLeft makes it 2160 x 1080; LandscapeRight after that changes
    // only the flag. A maximised window keeps its size, but the flag is set all the same.
    if (IsLandscape(orientation) != IsLandscape(Current()) && !Screen::Get().isMaximized)
        Screen::Resize(Screen::Height(), Screen::Width());
}

const ScreenRotation::Allowed& ScreenRotation::GetAllowed()
{
    return allowed;
}

void ScreenRotation::SetAllowed(const Allowed& orientations)
{
    allowed = orientations;
}

} // namespace vorpex
