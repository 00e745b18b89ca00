// The views of toasts: a short notice that slides in and out at the bottom.
#pragma once

#include "core/tween/KESTweenTracker.h"
#include "core/ui/KESMultiLayoutUI.h"
#include "framework/ui/DOVToastConfig.h"

#include <memory>
#include <vector>

namespace vorpex
{

class DOVToastElements : public Component, public KESIMultiLayoutElement
{
public:
    const KESLayout& layoutType() const override { return _layoutType; }

    virtual void ConfigToast(const DOVToastBaseConfig& config, bool sizeToSafeArea = true);
    /// Where it rests when shown.
    virtual float GetDesiredYPos() const;
    virtual float GetDesiredXPos() const { return defaultToastXPos; }
    virtual void SetToastText(const DOVToastBaseConfig& config);
    virtual void SetToastImage(const DOVToastBaseConfig& config);

    RectTransform& GetClickableArea() const;
    /// Off while the toast moves: on its way it passes over what the player means to touch.
    void SetTakesTouches(bool takesTouches);
    void SetYPosition(float y);
    void SetXPosition(float x);
    /// Call it after a change of the layout.
    void UpdateToastYPosition();
    void Describe(FieldVisitor& fields) override;

protected:
    void SetPlainText(const DOVToastBaseConfig& config);
    /// Scales it, keeping its proportions, until it looks this wide.
    void ScaleToWidth(float width);

private:
    void FitHeightToSafeArea();

    KESLayout _layoutType;
    float defaultToastYPos = 600; // canvas units
    float defaultToastXPos = 0;
    Ref<Button> clickableArea; // the toast's body: it slides and fades
    Ref<TextLabel> toastLabel;
    Ref<Image> toastIcon; // optional, as is its layout element
    Ref<LayoutElement> toastIconLayout;
    float portraitYPosition = 0;
    float landscapeYPosition = 0;
};

class DOVToastController : public KESMultiLayoutUI<DOVToastElements>
{
public:
    using Tweens = std::vector<std::shared_ptr<KESTweenerBase>>;

    virtual float tweenDuration() const { return _tweenDuration; }
    void ConfigToast(const DOVToastBaseConfig& config);
    virtual void AnimateIn();
    virtual void AnimateOut();
    /// True while a subclass plays its own leaving animation, which shouldn't be cut off.
    virtual bool IsLeaving() const { return false; }
    void OnToastViewShown() { StopTweens(OnComplete::IsCalled); }
    virtual void OnToastViewDismissed() { StopTweens(OnComplete::IsSkipped); }

    void HandleLayoutChanged(const KESLayout& layout) override;
    void Describe(FieldVisitor& fields) override;

protected:
    virtual void OnAnimatedIn() {}
    virtual void OnAnimatedOut() {}

    enum class Direction { In, Out };
    /// The shown layout's body between its place and below the screen, fading.
    Tweens GetSimpleToastAnimationTweens(Direction direction) const;
    void StartTweens(const Tweens& tweens, const Listener<>& onComplete = {});
    void StopTweens(OnComplete callbacks);

private:
    Curve tweenCurve;
    float _tweenDuration = 0.35f; // seconds
    std::shared_ptr<KESTweenTracker> currentTweens;
};

} // namespace vorpex
