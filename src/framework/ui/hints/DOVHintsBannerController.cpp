#include "framework/ui/hints/DOVHintsBannerController.h"

#include "core/tween/ValueTweeners.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVHintsBannerElements);
VORPEX_COMPONENT(DOVHintsBannerController);

void DOVHintsBannerElements::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("layoutType", _layoutType);
    VORPEX_REQUIRED_FIELDS(fields, hintBanner, hintLabel);
}

void DOVHintsBannerController::ShowBannerWithText(const std::string& argText, const Timing& argTiming,
                                                  Listener<> argOnFadedOut)
{
    StopFading();
    SetHintText(argText);
    hintFadeTarget->alpha = 0;
    fadeInTweener = KESCanvasGroupAlphaTweener::Create(
        0, 1, hintFadeTarget, {.duration = argTiming.fadeInSeconds, .easing = TweenEasing::IOSEaseInOut});
    fadeInTweener->Start();
    if (argTiming.fadeOutSeconds >= 0) {
        fadeOutTweener =
            KESCanvasGroupAlphaTweener::Create(1, 0, hintFadeTarget,
                                               {.duration = argTiming.fadeOutSeconds,
                                                .delay = argTiming.fadeInSeconds + argTiming.showSeconds,
                                                .easing = TweenEasing::IOSEaseInOut,
                                                .onComplete = std::move(argOnFadedOut)});
        fadeOutTweener->blockFrameRateLimiter = false;
        fadeOutTweener->Start();
    }
    Object().SetActive(true);
}

void DOVHintsBannerController::CancelHintUI()
{
    StopFading();
    Object().SetActive(false);
}

void DOVHintsBannerController::StopFading()
{
    for (const auto& fade : {std::exchange(fadeInTweener, nullptr), std::exchange(fadeOutTweener, nullptr)})
        if (fade)
            fade->Remove(false, false);
}

void DOVHintsBannerController::SetHintText(const std::string& argText)
{
    ForEachLayout([&](Elements& layout) { layout.hintLabel->SetText(argText); });
}

void DOVHintsBannerController::SetCanvasPosition(float argX, float argY)
{
    ForEachLayout([&](Elements& layout) { layout.GetRectTransform().SetAnchoredPosition({argX, argY}); });
}

float DOVHintsBannerController::GetHeight() const
{
    return DisplayedLayout().hintBanner->GetRectTransform().Size().y;
}

void DOVHintsBannerController::SetWidth(float argWidth)
{
    DisplayedLayout().hintBanner->GetRectTransform().SetSizeAlong(RectTransform::Axis::Horizontal, argWidth);
}

void DOVHintsBannerController::Describe(FieldVisitor& fields)
{
    KESMultiLayoutUI::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, hintFadeTarget);
}

} // namespace vorpex
