#pragma once

#include "framework/weekly/Forward.h"
#include "framework/weekly/data/DOVWeeklyEventBadgeStatus.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// An event's badge, wherever one is shown. Only the badge's image is required. A picture that is missing is
/// left out.
class DOVEventBadgeWidget : public Component
{
public:
    using BadgeStatus = DOVWeeklyEventBadgeStatus;

    /// With the colours and the border of this status.
    virtual void SetEvent(const std::shared_ptr<Texture>& badgeTexture, BadgeStatus status,
                          const std::string& yearText);
    /// With the current event's year. Colours and border stay.
    void SetEvent(const DOVWeeklyEventDefinition* definition);
    /// Any picture, without a year.
    void SetImage(const std::shared_ptr<Texture>& texture);
    virtual void SetColorVersionForStatus(BadgeStatus status);
    void SetColorForBorder(BadgeStatus status);
    /// Either way the badge loses the colour of its status.
    virtual void ToggleGleamEffect(bool showGleamEffect);
    void SetAlpha(float alpha);
    void SetTimerText(const std::string& timerText);
    void DisplayTimerContainer(bool showTimerContainer);

    Ref<RawImage> badgeImage;
    Ref<RawImage> badgeBorderImage;

    // For the animation of a badge that was just earned.
    Ref<SceneObject> containerImage;
    Ref<Image> badgeEarnedDimmerImage;
    Ref<CanvasGroup> dimmerCanvasGroup;
    Ref<ParticleSystem> badgeCompleteConfetti;

    void Describe(FieldVisitor& fields) override;

private:
    void Show(const std::shared_ptr<Texture>& texture, const std::string& yearText);

    Ref<CanvasGroup> badgeCanvasGroup;
    Ref<TextLabel> yearLabel;
    Ref<TextLabel> timerLabel;
    Ref<SceneObject> timerContainer;
    std::shared_ptr<Material> recolorEffectMaterial;
    std::shared_ptr<Material> gleamEffectMaterial;
};

} // namespace vorpex
