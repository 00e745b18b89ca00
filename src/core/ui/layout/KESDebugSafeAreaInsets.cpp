/*
 * Turns the inset fractions for the current orientation into a safe rectangle in pixels, or gives
 * the whole screen when the simulation is off.
 */
#include "core/ui/layout/KESDebugSafeAreaInsets.h"

#include "core/device/KESAppScreenManager.h"
#include "core/device/KESUtilDevice.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

Rect KESDebugSafeAreaInsets::GetCurrSafeAreaRect() const
{
    const Vector2 screen{static_cast<float>(KESScreen::width()), static_cast<float>(KESScreen::height())};
    if (!enabled)
        return {0, 0, screen.x, screen.y};
    const Insets& insets = KESAppScreenManager::instance->isPortrait() ? portrait : landscape;
    // The y axis points up, so the top inset is taken off the far end: on a screen 2000 high, a
    // top of 0.05 ends the rectangle at 1900.
    return Rect::FromMinMax(Vector2{insets.left, insets.bottom} * screen,
                            Vector2{1 - insets.right, 1 - insets.top} * screen);
}

void KESDebugSafeAreaInsets::Insets::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, left, top, right, bottom);
}

void KESDebugSafeAreaInsets::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, enabled, portrait, landscape);
}

} // namespace vorpex
