// An event's badge, wherever one is shown.
#pragma once

#include "framework/weekly/Forward.h"
#include "framework/weekly/data/DOVWeeklyEventBadgeStatus.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// Only the badge's image is required. A picture that is missing is left out.
class DOVEventBadgeWidget : public Component
{
public:
    using BadgeStatus = DOVWeeklyEventBadgeStatus;

    /// With the colours and the border of this status.
    virtual void SetEvent(const std::shared_ptr<Texture>& argBadgeTexture, BadgeStatus argStatus,
                          const std::string& argYearText);
    /// With the current event's year. Colours and border stay.
    void SetEvent(const DOVWeeklyEventDefinition* argDefinition);
    /// Any picture, without a year.
    void SetImage(const std::shared_ptr<Texture>& argTexture);
    virtual void SetColorVersionForStatus(BadgeStatus argStatus);
    void SetColorForBorder(BadgeStatus argStatus);
    /// Either way the badge loses the colour of its status.
    virtual void ToggleGleamEffect(bool argShowGleamEffect);
    void SetAlpha(float argAlpha);
    void SetTimerText(const std::string& argTimerText);
    void DisplayTimerContainer(bool argShowTimerContainer);

    Ref<RawImage> badgeImage;
    Ref<RawImage> badgeBorderImage;

    // For the animation of a badge that was just earned.
    Ref<SceneObject> containerImage;
    Ref<Image> badgeEarnedDimmerImage;
    Ref<CanvasGroup> dimmerCanvasGroup;
    Ref<ParticleSystem> badgeCompleteConfetti;

    void Describe(FieldVisitor& fields) override;

private:
    void Show(const std::shared_ptr<Texture>& argTexture, const std::string& argYearText);

    Ref<CanvasGroup> badgeCanvasGroup;
    Ref<TextLabel> yearLabel;
    Ref<TextLabel> timerLabel;
    Ref<SceneObject> timerContainer;
    std::shared_ptr<Material> recolorEffectMaterial;
    std::shared_ptr<Material> gleamEffectMaterial;
};

} // namespace vorpex
