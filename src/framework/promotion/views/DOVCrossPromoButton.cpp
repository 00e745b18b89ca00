/*
 * Ties one button to the promotion that the manager holds for crossPromoTag. Init hides the
 * button, fills it if a promotion is ready and then listens to the manager, whose
 * CrossPromoAdReady event leads back to the same setup for a matching tag. Impressions, clicks and
 * reloads go the other way, to the manager under that tag, and need it to exist.
 */
#include "framework/promotion/views/DOVCrossPromoButton.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/TransformTweeners.h"
#include "core/ui/widgets/Buttons.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVCrossPromoButton);

void DOVCrossPromoButton::Init()
{
    // Without a manager the object keeps its active state and the click stays unbound.
    if (!DOVCrossPromoManager::instance)
        return;
    Object().SetActive(false);
    button->onClick += Bind<&DOVCrossPromoButton::ClickAction>(*this);
    if (IsCrossPromoButtonReady())
        SetupCrossPromoButton();
    DOVCrossPromoManager::instance->CrossPromoAdReady +=
        Bind<&DOVCrossPromoButton::HandleCrossPromoAdReady>(*this);
}

void DOVCrossPromoButton::OnDestroyed()
{
    if (DOVCrossPromoManager::instance)
        DOVCrossPromoManager::instance->CrossPromoAdReady -=
            Bind<&DOVCrossPromoButton::HandleCrossPromoAdReady>(*this);
}

bool DOVCrossPromoButton::IsCrossPromoButtonReady() const
{
    return DOVCrossPromoManager::instance &&
           DOVCrossPromoManager::instance->IsCrossPromoAdReady(crossPromoTag);
}

void DOVCrossPromoButton::HandleCrossPromoAdReady(const std::string& tag)
{
    if (tag == crossPromoTag)
        SetupCrossPromoButton();
}

void DOVCrossPromoButton::SetupCrossPromoButton()
{
    const DOVCrossPromoManager& manager = *DOVCrossPromoManager::instance;
    // Readiness is asked again here, so an event for a tag that has lost its promotion hides the
    // button.
    Object().SetActive(IsCrossPromoButtonReady());
    image->texture = manager.GetCrossPromoSpotImage(crossPromoTag);
    button->label->SetText(manager.GetCrossPromoButtonText(crossPromoTag));
    // Last, so that listeners find the new picture and text in place; it also fires when the
    // button was just hidden.
    buttonReady.Trigger();
}

void DOVCrossPromoButton::ImpressionAction()
{
    DOVCrossPromoManager::instance->CrossPromoSpotImpression(crossPromoTag);
}

void DOVCrossPromoButton::ClickAction()
{
    DOVCrossPromoManager::instance->CrossPromoAdClick(crossPromoTag);
}

void DOVCrossPromoButton::LoadNewPlacement()
{
    DOVCrossPromoManager::instance->ReloadCrossPromoAd(crossPromoTag);
}

void DOVCrossPromoButton::AnimateButtonPulse(KESTweenSequencer& sequence, const Pulse& pulse, float delay)
{
    // Heights count from the resting place. With height1 30, dropHeight 10 and height2 15 the
    // targets are +30, -10, +15 and 0.
    const struct {
        float height;
        float seconds;
    } moves[] = {{pulse.height1, pulse.up1Duration},
                 {-pulse.dropHeight, pulse.dropDuration},
                 {pulse.height2, pulse.up2Duration},
                 {0, pulse.dropDuration}};

    // Taken as the resting place, so the picture must not be in mid-pulse when this is called.
    const Vector2 home = buttonImageTransform->AnchoredPosition();
    Vector2 from = home;
    for (const auto& [height, seconds] : moves) {
        const Vector2 to = home + Vector2{0, height};
        sequence.AddTweener(KESAnchoredPositionTweener::Create(
            from, to, buttonImageTransform, {.duration = seconds, .delay = delay, .easing = pulse.easing}));
        from = to;
        // Each move waits for those before it: a delay of 0.5 and durations of 0.2, 0.1 and 0.15
        // start the four at 0.5, 0.7, 0.8 and 0.95.
        delay += seconds;
    }
    sequence.onSequenceCleanup += {*buttonImageTransform, [picture = buttonImageTransform, home](bool, bool) {
                                       picture->SetAnchoredPosition(home);
                                   }};
}

void DOVCrossPromoButton::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, crossPromoTag);
    VORPEX_REQUIRED_FIELDS(fields, button, image, buttonImageTransform);
}

} // namespace vorpex
