/*
 * Shows a text by fading one canvas group, while the text and position go to the elements of each
 * layout. ShowBannerWithText starts up to two tweens on the same alpha, the second delayed until
 * the first and the showing time are over. The tweens are kept as members so that a new hint or a
 * cancel can remove them midway.
 */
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

void DOVHintsBannerController::ShowBannerWithText(const std::string& text, const Timing& timing,
                                                  Listener<> onFadedOut)
{
    // Tweens of the previous hint would otherwise go on changing the alpha that the new ones
    // drive.
    StopFading();
    SetHintText(text);
    hintFadeTarget->alpha = 0;
    fadeInTweener = KESCanvasGroupAlphaTweener::Create(
        0, 1, hintFadeTarget, {.duration = timing.fadeInSeconds, .easing = TweenEasing::IOSEaseInOut});
    fadeInTweener->Start();
    // The delay counts from the start of the fade-in: 0.5 seconds of fading in and 3 of showing
    // make the fade-out begin at 3.5. With a negative time there is no second tween, and the
    // callback is not used.
    if (timing.fadeOutSeconds >= 0) {
        fadeOutTweener =
            KESCanvasGroupAlphaTweener::Create(1, 0, hintFadeTarget,
                                               {.duration = timing.fadeOutSeconds,
                                                .delay = timing.fadeInSeconds + timing.showSeconds,
                                                .easing = TweenEasing::IOSEaseInOut,
                                                .onComplete = std::move(onFadedOut)});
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
    // The exchange empties both members before a tween is removed, so neither points to a removed
    // one.
    for (const auto& fade : {std::exchange(fadeInTweener, nullptr), std::exchange(fadeOutTweener, nullptr)})
        if (fade)
            fade->Remove();
}

void DOVHintsBannerController::SetHintText(const std::string& text)
{
    // Each layout gets the text, so a change of layout finds it in place.
    ForEachLayout([&](Elements& layout) { layout.hintLabel->SetText(text); });
}

void DOVHintsBannerController::SetCanvasPosition(float x, float y)
{
    ForEachLayout([&](Elements& layout) { layout.GetRectTransform().SetAnchoredPosition({x, y}); });
}

float DOVHintsBannerController::GetHeight() const
{
    return DisplayedLayout().hintBanner->GetRectTransform().Size().y;
}

void DOVHintsBannerController::SetWidth(float width)
{
    // Unlike text and position, the width is set in the displayed layout alone, the one GetHeight
    // measures.
    DisplayedLayout().hintBanner->GetRectTransform().SetSizeAlong(RectTransform::Axis::Horizontal, width);
}

void DOVHintsBannerController::Describe(FieldVisitor& fields)
{
    KESMultiLayoutUI::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, hintFadeTarget);
}

} // namespace vorpex
