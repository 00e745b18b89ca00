/*
 * Widens the touch area of small controls to the size of a fingertip. The rectangle is measured in
 * screen pixels, compared with the fingertip, and the lack is turned back into the rectangle's own
 * units.
 */
#include "platform/ui/TouchCatcher.h"

#include "platform/device/Screen.h"
#include "platform/scene/Describe.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/ScreenPoints.h"

namespace vorpex
{

VORPEX_COMPONENT(TouchCatcher);

static float FingertipPixels()
{
    // On a screen narrower than any phone, buttons would take each other's touches.
    constexpr float NARROWEST_SCREEN_DP = 360;
    const auto shortSide = static_cast<float>(std::min(Screen::Width(), Screen::Height()));
    // At 320 dpi with a short side of 540 pixels this is 48 * min(2, 1.5) = 72 pixels.
    return 48 * std::min(Screen::DotsPerInch() / 160, shortSide / NARROWEST_SCREEN_DP);
}

Vector2 TouchCatcher::TouchMargin() const
{
    const Canvas* canvas = isFingerSized ? Canvas::Of(Object()) : nullptr;
    if (!canvas || !canvas->SeenBy())
        return {};
    const Vector2 pixels = ScreenRectOf(GetRectTransform(), *canvas->SeenBy()).Size();
    if (pixels.x <= 0 || pixels.y <= 0)
        return {};
    // A side of 36 pixels against a fingertip of 72 grows by 1, its own size; half of that goes on
    // either side.
    const Vector2 growth{std::max(0.0f, FingertipPixels() / pixels.x - 1),
                         std::max(0.0f, FingertipPixels() / pixels.y - 1)};
    return GetRectTransform().Size() * growth / 2;
}

void TouchCatcher::Describe(FieldVisitor& fields)
{
    Graphic::Describe(fields);
    VORPEX_FIELDS(fields, isFingerSized);
}

} // namespace vorpex
