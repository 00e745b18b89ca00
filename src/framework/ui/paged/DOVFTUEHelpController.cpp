#include "framework/ui/paged/DOVFTUEHelpController.h"

#include "core/tween/ColorTweeners.h"
#include "platform/ui/Image.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVFTUEHelpController);

void DOVFTUEHelpController::Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts)
{
    DOVPaginatedPopupController::Init(argCurrentLayout, argSupportedLayouts);
    backgroundEndColor = backgroundImage->color;
}

void DOVFTUEHelpController::SetKeepOpenUntilEnd(bool argKeepOpen)
{
    ForEachLayout(&DOVFTUEHelpElements::SetKeepOpenUntilEnd, argKeepOpen);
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
    ForEachLayout(&DOVFTUEHelpElements::StopFlashing);
    FinishBackgroundFade();
    DOVPaginatedPopupController::ViewWasDismissed();
}

void DOVFTUEHelpController::FadeBackground(Color argFrom, Color argTo)
{
    FinishBackgroundFade();
    backgroundTweener = KESUIGraphicColorTweener::Create(
        argFrom, argTo, backgroundImage,
        {.duration = BACKGROUND_FADE_DURATION, .easing = TweenEasing::IOSEaseOut});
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
