#include "framework/weekly/views/badges/DOVEventBadgeWidget.h"

#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/data/DOVWeeklyEventsData.h"
#include "platform/draw/Material.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(DOVEventBadgeWidget);

const DOVWeeklyEventsData& BadgeLooks()
{
    return *DOVWeeklyEventsManager::instance->weeklyEventsData;
}

/// On a material of its own, so that badges of several colours can be shown at once.
void Recolor(RawImage& image, Color color, bool isRecolored)
{
    const auto material = (image.GetMaterial() ? image.GetMaterial() : Material::Default())->Copy();
    material->Set("_Color", color);
    material->Set("_EffectToggle", isRecolored ? 1.0f : 0.0f);
    image.SetMaterial(material);
}
} // namespace

void DOVEventBadgeWidget::Show(const std::shared_ptr<Texture>& argTexture, const std::string& argYearText)
{
    badgeImage->texture = argTexture;
    badgeImage->SetEnabled(argTexture != nullptr);
    if (yearLabel)
        yearLabel->SetText(argYearText);
}

void DOVEventBadgeWidget::SetEvent(const std::shared_ptr<Texture>& argBadgeTexture, BadgeStatus argStatus,
                                   const std::string& argYearText)
{
    Show(argBadgeTexture, argYearText);
    SetColorVersionForStatus(argStatus);
    if (!badgeBorderImage)
        return;
    const std::shared_ptr<Sprite> border = BadgeLooks().GetBadgeBorderSpriteForStatus(argStatus);
    badgeBorderImage->Object().SetActive(border != nullptr);
    if (!border)
        return;
    badgeBorderImage->texture = border->texture;
    badgeBorderImage->shownPart = border->TextureCoordinates();
    SetColorForBorder(argStatus);
}

void DOVEventBadgeWidget::SetEvent(const DOVWeeklyEventDefinition* argDefinition)
{
    Show(BadgeTextureOf(argDefinition),
         std::to_string(DOVWeeklyEventsManager::instance->currentEventStartDate().Year()));
}

void DOVEventBadgeWidget::SetImage(const std::shared_ptr<Texture>& argTexture)
{
    Show(argTexture, "");
}

void DOVEventBadgeWidget::SetColorVersionForStatus(BadgeStatus argStatus)
{
    Recolor(*badgeImage, BadgeLooks().GetBadgeColorForStatus(argStatus, false),
            BadgeLooks().ShouldRecolorBadge(argStatus, false));
}

void DOVEventBadgeWidget::SetColorForBorder(BadgeStatus argStatus)
{
    if (!badgeBorderImage)
        return;
    // Recolouring leaves white as it is, and borders are drawn white for the map to tint them.
    badgeBorderImage->color = BadgeLooks().GetBorderColorForStatus(argStatus);
    Recolor(*badgeBorderImage, badgeBorderImage->color, BadgeLooks().ShouldRecolorBorder(argStatus));
}

void DOVEventBadgeWidget::ToggleGleamEffect(bool argShowGleamEffect)
{
    const auto& material = argShowGleamEffect ? gleamEffectMaterial : recolorEffectMaterial;
    badgeImage->SetMaterial(material);
    if (badgeBorderImage)
        badgeBorderImage->SetMaterial(material);
}

void DOVEventBadgeWidget::SetAlpha(float argAlpha)
{
    if (badgeCanvasGroup)
        badgeCanvasGroup->alpha = argAlpha;
}

void DOVEventBadgeWidget::SetTimerText(const std::string& argTimerText)
{
    if (timerLabel)
        timerLabel->SetText(argTimerText);
}

void DOVEventBadgeWidget::DisplayTimerContainer(bool argShowTimerContainer)
{
    if (timerContainer)
        timerContainer->SetActive(argShowTimerContainer);
}

void DOVEventBadgeWidget::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, badgeImage);
    VORPEX_FIELDS(fields, badgeBorderImage, badgeCanvasGroup, yearLabel, timerLabel, timerContainer,
                  recolorEffectMaterial, gleamEffectMaterial);
    VORPEX_FIELDS(fields, containerImage, badgeEarnedDimmerImage, dimmerCanvasGroup, badgeCompleteConfetti);
}

} // namespace vorpex
