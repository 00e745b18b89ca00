// A hint in words that fades in and out.
#pragma once

#include "core/tween/Forward.h"
#include "core/ui/KESMultiLayoutUI.h"
#include "platform/base/Listener.h"

namespace vorpex
{

class DOVHintsBannerElements : public Component, public KESIMultiLayoutElement
{
public:
    Ref<Image> hintBanner;
    Ref<TextLabel> hintLabel;

    const KESLayout& layoutType() const override { return _layoutType; }
    void Describe(FieldVisitor& fields) override;

private:
    KESLayout _layoutType;
};

class DOVHintsBannerController : public KESMultiLayoutUI<DOVHintsBannerElements>
{
public:
    struct Timing {
        float fadeInSeconds = 0;
        float showSeconds = 0;
        float fadeOutSeconds = 0; // negative: it stays until CancelHintUI
    };
    /// Replaces the hint that shows, whose callback is dropped.
    void ShowBannerWithText(const std::string& text, const Timing& timing, Listener<> onFadedOut = {});
    /// Hides the hint at once, without the callback.
    void CancelHintUI();

    void SetHintText(const std::string& text);
    void SetCanvasPosition(float x, float y);
    float GetHeight() const;
    void SetWidth(float width);
    void Describe(FieldVisitor& fields) override;

private:
    void StopFading();

    Ref<CanvasGroup> hintFadeTarget;
    std::shared_ptr<KESTweenerBase> fadeInTweener;
    std::shared_ptr<KESTweenerBase> fadeOutTweener;
};

} // namespace vorpex
