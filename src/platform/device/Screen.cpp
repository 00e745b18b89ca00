/*
 * Keeps one process-wide record of the window's size, density and insets, which the getters read
 * and Set replaces as a whole. Resize works out the new density and insets from the current ones,
 * so each call builds on the result of the last.
 */
#include "platform/device/Screen.h"

#include <algorithm>

namespace vorpex
{
namespace
{

Screen::Facts current;
}

int Screen::Width()
{
    return current.width;
}

int Screen::Height()
{
    return current.height;
}

float Screen::DotsPerInch()
{
    return current.dotsPerInch;
}

Rect Screen::SafeArea()
{
    return Rect::FromMinMax({current.insetLeft, current.insetBottom},
                            {current.width - current.insetRight, current.height - current.insetTop});
}

bool Screen::IsTablet()
{
    return current.isTablet;
}

void Screen::Set(const Facts& facts)
{
    current = facts;
}

bool Screen::IsPossibleSize(int width, int height)
{
    return std::min(width, height) >= 16 && std::max(width, height) <= 8192;
}

const Screen::Facts& Screen::Get()
{
    return current;
}

void Screen::SetMaximized(bool isMaximized)
{
    current.isMaximized = isMaximized;
}

void Screen::Resize(int width, int height)
{
    // A size of zero would scale density and insets to zero, and no later resize could bring them
    // back.
    if (width <= 0 || height <= 0 || (width == current.width && height == current.height))
        return;

    // A copy, because the four insets change places and each is still read after its own field was
    // overwritten.
    const Facts old = current;
    if ((width > height) != (old.width > old.height)) { // the device's top now points to the left, or back
        const bool isTurnedLeft = width > height;
        current.insetLeft = isTurnedLeft ? old.insetTop : old.insetBottom;
        current.insetBottom = isTurnedLeft ? old.insetLeft : old.insetRight;
        current.insetRight = isTurnedLeft ? old.insetBottom : old.insetTop;
        current.insetTop = isTurnedLeft ? old.insetRight : old.insetLeft;
    }
    // The shorter sides are compared, so a mere turn gives 1. From 1080 x 2160 to 540 x 1080 it is
    // 0.5, and 420 dots per inch become 210.
    const float share = float(std::min(width, height)) / float(std::min(old.width, old.height));
    current.width = width;
    current.height = height;
    current.dotsPerInch *= share;
    for (float* inset : {&current.insetLeft, &current.insetTop, &current.insetRight, &current.insetBottom})
        *inset *= share;
}

} // namespace vorpex
