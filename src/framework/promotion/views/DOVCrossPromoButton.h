#pragma once

#include "core/containers/KESEvent.h"
#include "core/tween/TweenEasing.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class KESTMPButton;
class KESTweenSequencer;
class RawImage;

/// One promoted app in a tray. Shows what the manager has assigned to its tag, and is hidden while there is
/// nothing.
class DOVCrossPromoButton : public Component
{
public:
    /// Two hops: up, down to below its place, up again and back. Canvas units and seconds.
    struct Pulse {
        float height1 = 0;
        float height2 = 0;
        float dropHeight = 0;
        float up1Duration = 0;
        float up2Duration = 0;
        float dropDuration = 0;
        TweenEasing easing = TweenEasing::Linear;
    };

    std::string crossPromoTag;
    KESEvent<> buttonReady; // after each change of its promotion

    void Init();
    bool IsCrossPromoButtonReady() const;
    void ImpressionAction();
    void ClickAction();
    void LoadNewPlacement();
    /// However the sequence ends, the picture is back in its place.
    void AnimateButtonPulse(KESTweenSequencer& sequence, const Pulse& pulse, float delay);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnDestroyed() override;

private:
    void HandleCrossPromoAdReady(const std::string& tag);
    void SetupCrossPromoButton();

    Ref<KESTMPButton> button;
    Ref<RawImage> image;
    Ref<RectTransform> buttonImageTransform;
};

} // namespace vorpex
