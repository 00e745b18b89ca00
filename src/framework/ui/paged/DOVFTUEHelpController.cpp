/*
 * Adds a background fade to the paged popup. The view's callbacks drive it: a fade starts as the
 * view comes or goes, and is brought to its end once the view has arrived or left. Both fades
 * share one tweener, so at most one runs at a time.
 */
#include "framework/ui/paged/DOVFTUEHelpController.h"

#include "core/tween/ColorTweeners.h"
#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVFTUEHelpController);

void DOVFTUEHelpController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    DOVPaginatedPopupController::Init(currentLayout, supportedLayouts);
    // Must be read before the first fade, which overwrites the image's color.
    backgroundEndColor = backgroundImage->color;
}

void DOVFTUEHelpController::SetKeepOpenUntilEnd(bool keepOpen)
{
    ForEachLayout(&DOVFTUEHelpElements::SetKeepOpenUntilEnd, keepOpen);
}

void DOVFTUEHelpController::ViewWillBeShown()
{
    FadeBackground(BACKGROUND_START_COLOR, backgroundEndColor);
}

void DOVFTUEHelpController::ViewWasShown()
{
    FinishBackgroundFade();
}

void DOVFTUEHelpController::ViewWillBeDismissed()
{
    FadeBackground(backgroundEndColor, BACKGROUND_START_COLOR);
}

void DOVFTUEHelpController::ViewWasDismissed()
{
    // A countdown or a flash may still be running when the view closes.
    ForEachLayout(&DOVFTUEHelpElements::StopFlashing);
    FinishBackgroundFade();
    DOVPaginatedPopupController::ViewWasDismissed();
}

void DOVFTUEHelpController::FadeBackground(Color from, Color to)
{
    // A view dismissed while it still fades in would otherwise have two tweeners writing the same
    // color.
    FinishBackgroundFade();
    backgroundTweener = KESUIGraphicColorTweener::Create(
        from, to, backgroundImage, {.duration = BACKGROUND_FADE_SECONDS, .easing = TweenEasing::IOSEaseOut});
    backgroundTweener->Start();
}

void DOVFTUEHelpController::FinishBackgroundFade()
{
    RemoveAndForget(backgroundTweener, TweenedValue::JumpsToItsEnd);
}

void DOVFTUEHelpController::Describe(FieldVisitor& fields)
{
    DOVPaginatedPopupController::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, backgroundImage);
}

} // namespace vorpex
