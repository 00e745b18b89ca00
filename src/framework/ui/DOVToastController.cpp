/*
 * Fills a toast's view from its config and slides its body between a place below the screen and
 * its resting place, fading on the way. The config goes to the elements of all layouts, so a
 * change of layout needs no new config, while the tweens move only the displayed layout's body.
 * Both animations build their tweens in one method and keep them in one tracker, which has to be
 * stopped before the layout changes. Touches are off from the start of a slide and come back only
 * when the toast has arrived.
 */
#include "framework/ui/DOVToastController.h"

#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "core/ui/KESUIManager.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/layout/LayoutElement.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVToastElements);
VORPEX_COMPONENT(DOVToastController);

void DOVToastElements::ConfigToast(const DOVToastBaseConfig& config, bool sizeToSafeArea)
{
    SetToastText(config);
    SetToastImage(config);
    clickableArea->onClick.Set(config.tappedCB);
    clickableArea->Object().GetOrAddComponent<CanvasGroup>().alpha = 1; // the last toast faded out

    const float lowered = sizeToSafeArea ? KESUIManager::safeAreaBottomOffset : 0;
    // Zero stays zero because GetDesiredYPos reads it as "use the default". With an offset of 34,
    // a wanted 600 becomes 566, while 0 stays 0 and later yields defaultToastYPos.
    const auto place = [lowered](float y) { return y == 0 ? 0 : y - lowered; };
    portraitYPosition = place(config.portraitYPosition);
    landscapeYPosition = place(config.landscapeYPosition);
    if (sizeToSafeArea)
        FitHeightToSafeArea();
    // Comes last, since it reads the two positions set above.
    UpdateToastYPosition();
}

void DOVToastElements::FitHeightToSafeArea()
{
    RectTransform& rect = GetRectTransform();
    // The call below resizes the whole rect. The horizontal place and the width are saved before
    // it and put back after it, so only the vertical fit remains.
    const float x = rect.AnchoredPosition().x;
    const float width = rect.SizeDelta().x;
    KESUIManager::instance->UpdateFullscreenRectTransformToSafeAreaSize(rect);
    RectTransformExtensions::SetAnchoredPositionX(rect, x);
    RectTransformExtensions::SetSizeDeltaX(rect, width);
}

void DOVToastElements::SetToastText(const DOVToastBaseConfig& config)
{
    // The underline marks a link, so without a tap action the flag has no effect.
    const bool isUnderlined = config.tappedCB && config.shouldUnderlineTextIfTappable;
    toastLabel->SetText(isUnderlined ? "<u>" + config.text + "</u>" : config.text);
}

void DOVToastElements::SetPlainText(const DOVToastBaseConfig& config)
{
    toastLabel->SetText(config.text);
}

void DOVToastElements::ScaleToWidth(float width)
{
    // One factor serves all axes: a rect 600 wide that should look 300 wide is scaled by 0.5. The
    // rect must already have a width, as it is the divisor.
    GetTransform().SetLocalScale(width / GetRectTransform().Size().x);
}

void DOVToastElements::SetToastImage(const DOVToastBaseConfig& config)
{
    if (!toastIcon)
        return;
    // Set both ways, because the view is reused: a toast without an icon hides the last one's, and
    // the next icon shows it again.
    toastIcon->Object().SetActive(config.icon != nullptr);
    toastIcon->SetSprite(config.icon);
    // Keeps the picture's proportions at the layout's preferred height: 200 by 100 pixels at a
    // height of 40 gives a width of 80. A picture without height would divide by zero, so the
    // width is left alone.
    if (config.icon && toastIconLayout && config.icon->pixels.height > 0)
        toastIconLayout->SetPreferredWidth(config.icon->pixels.width / config.icon->pixels.height *
                                           toastIconLayout->PreferredHeight());
}

float DOVToastElements::GetDesiredYPos() const
{
    // The orientation comes from the UI's current layout, not from this element's own layout type.
    const bool isPortrait =
        KESUIManager::currentLayout.IsOrientationMatch(KESLayout::LayoutOrientations::Portrait);
    const float wanted = isPortrait ? portraitYPosition : landscapeYPosition;
    return wanted != 0 ? wanted : defaultToastYPos;
}

void DOVToastElements::UpdateToastYPosition()
{
    SetYPosition(GetDesiredYPos());
}

RectTransform& DOVToastElements::GetClickableArea() const
{
    return clickableArea->GetRectTransform();
}

void DOVToastElements::SetTakesTouches(bool takesTouches)
{
    clickableArea->Object().GetOrAddComponent<CanvasGroup>().takesTouches = takesTouches;
}

void DOVToastElements::SetYPosition(float y)
{
    RectTransformExtensions::SetAnchoredPositionY(GetClickableArea(), y);
}

void DOVToastElements::SetXPosition(float x)
{
    RectTransformExtensions::SetAnchoredPositionX(GetClickableArea(), x);
}

void DOVToastElements::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("layoutType", _layoutType);
    // The code uses these two without a test, so they must be set. The icon and its layout element
    // are tested before use and may be missing.
    VORPEX_REQUIRED_FIELDS(fields, clickableArea, toastLabel);
    VORPEX_FIELDS(fields, defaultToastYPos, defaultToastXPos, toastIcon, toastIconLayout);
}

void DOVToastController::ConfigToast(const DOVToastBaseConfig& config)
{
    ForEachLayout(&Elements::ConfigToast, config, true);
}

void DOVToastController::AnimateIn()
{
    // This is what gives the touches back. Whoever cuts the slide short must let the callbacks
    // run, as OnToastViewShown does, or the toast stays on screen without answering taps.
    const auto arrive = [this] {
        ForEachLayout(&Elements::SetTakesTouches, true);
        OnAnimatedIn();
    };
    ForEachLayout(&Elements::SetTakesTouches, false);
    StartTweens(GetSimpleToastAnimationTweens(Direction::In), {*this, arrive});
}

void DOVToastController::AnimateOut()
{
    ForEachLayout(&Elements::SetTakesTouches, false);
    StartTweens(GetSimpleToastAnimationTweens(Direction::Out),
                Bind<&DOVToastController::OnAnimatedOut>(*this));
}

DOVToastController::Tweens DOVToastController::GetSimpleToastAnimationTweens(Direction direction) const
{
    const Elements& layout = DisplayedLayout();
    RectTransform& body = layout.GetClickableArea();
    CanvasGroup& group = body.Object().GetOrAddComponent<CanvasGroup>();
    // A body 120 high is hidden at -120, one full height below zero.
    const float hiddenY = -KESUIManager::instance->CalculateViewSize(body).y;
    const Vector2 hidden{layout.GetDesiredXPos(), hiddenY};
    const Vector2 shown{layout.GetDesiredXPos(), layout.GetDesiredYPos()};
    const TweenSettings settings{.duration = tweenDuration(), .curve = tweenCurve};
    if (direction == Direction::In)
        return {KESAnchoredPositionTweener::GetPooledTween(hidden, shown, body, settings),
                KESCanvasGroupAlphaTweener::GetPooledTween(0, 1, group, settings)};
    // The fade starts from the present alpha, so a toast that is already partly faded doesn't
    // flash up first.
    return {KESAnchoredPositionTweener::GetPooledTween(shown, hidden, body, settings),
            KESCanvasGroupAlphaTweener::GetPooledTween(group.alpha, 0, group, settings)};
}

void DOVToastController::StartTweens(const Tweens& tweens, const Listener<>& onComplete)
{
    currentTweens = std::make_shared<KESTweenTracker>(tweens);
    // Subscribed before the start, so that tweens which end at once are still heard.
    currentTweens->onAllTweensComplete += onComplete;
    currentTweens->StartAllTweens(true);
}

void DOVToastController::StopTweens(OnComplete callbacks)
{
    // The member is emptied before the callbacks run: one that stops the tweens again finds
    // nothing to stop, and one that starts new tweens keeps its tracker.
    if (const auto tweens = std::exchange(currentTweens, nullptr))
        tweens->StopAllTweens(callbacks, TweenedValue::JumpsToItsEnd, callbacks);
}

void DOVToastController::HandleLayoutChanged(const KESLayout& layout)
{
    StopTweens(OnComplete::IsCalled); // a slide would end at the old layout's place
    KESMultiLayoutUI::HandleLayoutChanged(layout);
    // Only after the base class has switched does DisplayedLayout give the new layout, the one
    // that needs placing.
    DisplayedLayout().UpdateToastYPosition();
}

void DOVToastController::Describe(FieldVisitor& fields)
{
    KESMultiLayoutUI::Describe(fields);
    VORPEX_FIELDS(fields, tweenCurve);
    fields("tweenDuration", _tweenDuration);
}

} // namespace vorpex
