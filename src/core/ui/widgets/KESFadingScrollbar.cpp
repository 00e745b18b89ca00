/*
 * Fades an image in while a scroll view moves and out again after a pause. Scroll events only set
 * the state and restart the countdown; OnFrame runs the countdown and changes the alpha.
 */
#include "core/ui/widgets/KESFadingScrollbar.h"

#include "platform/scene/Describe.h"
#include "platform/scene/World.h"
#include "platform/ui/Image.h"
#include "platform/ui/controls/ScrollView.h"

namespace vorpex
{

VORPEX_COMPONENT(KESFadingScrollbar);

void KESFadingScrollbar::OnEnabled()
{
    // Starts out transparent, so nothing flashes up on enabling.
    targetImage->color = colorVisible.WithAlpha(0);
    curState = State::Hiding;
    targetScrollingArea->onValueChanged += Bind<&KESFadingScrollbar::HandleScrolled>(*this);
    if (showOnEnable)
        HandleScrolled({});
}

void KESFadingScrollbar::OnDisabled()
{
    if (targetScrollingArea)
        targetScrollingArea->onValueChanged -= Bind<&KESFadingScrollbar::HandleScrolled>(*this);
}

void KESFadingScrollbar::HandleScrolled(Vector2 /*position*/)
{
    // Compares the squared speed, so movement at a speed of 1 or less doesn't restart the
    // countdown.
    if (targetScrollingArea->Velocity().SquaredLength() <= 1)
        return;
    curState = State::Showing;
    timeUntilHide = hideWaitDuration;
}

void KESFadingScrollbar::OnFrame(float /*seconds*/)
{
    // Unscaled time keeps the fade independent of the game's time scale.
    const float seconds = World::Current().Time().unscaledSeconds;
    if (timeUntilHide > 0) {
        timeUntilHide -= seconds;
        if (timeUntilHide <= 0)
            curState = State::Hiding;
    }
    const float change = curState == State::Showing ? fadeInSpeed : -fadeOutSpeed;
    // At the default speeds, a full fade in takes a third of a second and a fade out one second.
    targetImage->color.a = Clamp01(targetImage->color.a + seconds * change);
}

void KESFadingScrollbar::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, targetScrollingArea, targetImage);
    VORPEX_FIELDS(fields, colorVisible, showOnEnable, hideWaitDuration, fadeInSpeed, fadeOutSpeed);
}

} // namespace vorpex
