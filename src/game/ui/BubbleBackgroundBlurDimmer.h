#pragma once

#include "core/tween/Forward.h"
#include "core/tween/TweenEasing.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <memory>
#include <string>

namespace vorpex
{

/// Blurs the game behind popups, together with the dimmer that it follows.
class BubbleBackgroundBlurDimmer : public Component
{
public:
    void Dim(bool isInstant);
    void Clear(bool isInstant);
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    enum class Afterwards { Show, Hide };
    void BlurTo(float value, Afterwards argAfterwards, bool isInstant);
    void SetBlur(float value);
    void HandleTweenCleanup(KESTweenerBase& tweener);

    Ref<Image> blurImage; // covers the screen with a blurring material
    std::string blurPropertyName = "_BlurFactor";
    float minBlurValue = 0;
    float maxBlurValue = 4;
    float tweenDuration = 0.2f; // seconds
    TweenEasing tweenEasing = TweenEasing::Linear;
    std::shared_ptr<KESGenericTweener> blurTweener;
    Afterwards afterwards = Afterwards::Hide;
};

} // namespace vorpex
