/*
 * Draws a badge from a picture, a year and a status. Both SetEvent overloads and SetImage go
 * through Show for picture and year; only the overload with a status goes on to the badge's
 * colours and border, which come from the weekly events data. Colours live in the images'
 * materials, so whatever replaces a material, as ToggleGleamEffect does, also replaces the colour
 * set before.
 */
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

VORPEX_COMPONENT(DOVEventBadgeWidget);

namespace
{

const DOVWeeklyEventsData& BadgeLooks()
{
    return *DOVWeeklyEventsManager::instance->weeklyEventsData;
}

/// On a material of its own, so that badges of several colours can be shown at once.
void Recolor(RawImage& image, Color color, bool isRecolored)
{
    // Setting the colour on the material in place would recolour whatever else draws with it. Each
    // call makes a new copy of the material the image has at that moment, with its other settings.
    const auto material = (image.GetMaterial() ? image.GetMaterial() : Material::Default())->Copy();
    material->Set("_Color", color);
    material->Set("_EffectToggle", isRecolored ? 1.0f : 0.0f);
    image.SetMaterial(material);
}

} // namespace

void DOVEventBadgeWidget::Show(const std::shared_ptr<Texture>& texture, const std::string& yearText)
{
    badgeImage->texture = texture;
    // An image without a texture would otherwise still draw, as a plain rectangle.
    badgeImage->SetEnabled(texture != nullptr);
    if (yearLabel)
        yearLabel->SetText(yearText);
}

void DOVEventBadgeWidget::SetEvent(const std::shared_ptr<Texture>& badgeTexture, BadgeStatus status,
                                   const std::string& yearText)
{
    Show(badgeTexture, yearText);
    SetColorVersionForStatus(status);
    if (!badgeBorderImage)
        return;
    const std::shared_ptr<Sprite> border = BadgeLooks().GetBadgeBorderSpriteForStatus(status);
    // A status without a border sprite hides the border object, and a later status that has one
    // brings it back, which matters when a tile is reused.
    badgeBorderImage->Object().SetActive(border != nullptr);
    if (!border)
        return;
    badgeBorderImage->texture = border->texture;
    // A raw image draws a whole texture, so the sprite's own part has to be set as well; otherwise
    // a sprite on a shared sheet would show the entire sheet.
    badgeBorderImage->shownPart = border->TextureCoordinates();
    SetColorForBorder(status);
}

void DOVEventBadgeWidget::SetEvent(const DOVWeeklyEventDefinition* definition)
{
    Show(BadgeTextureOf(definition),
         std::to_string(DOVWeeklyEventsManager::instance->currentEventStartDate().Year()));
}

void DOVEventBadgeWidget::SetImage(const std::shared_ptr<Texture>& texture)
{
    Show(texture, "");
}

void DOVEventBadgeWidget::SetColorVersionForStatus(BadgeStatus status)
{
    Recolor(*badgeImage, BadgeLooks().GetBadgeColorForStatus(status, false),
            BadgeLooks().ShouldRecolorBadge(status, false));
}

void DOVEventBadgeWidget::SetColorForBorder(BadgeStatus status)
{
    if (!badgeBorderImage)
        return;
    // Recolouring leaves white as it is, and borders are drawn white for the map to tint them.
    badgeBorderImage->color = BadgeLooks().GetBorderColorForStatus(status);
    Recolor(*badgeBorderImage, badgeBorderImage->color, BadgeLooks().ShouldRecolorBorder(status));
}

void DOVEventBadgeWidget::ToggleGleamEffect(bool showGleamEffect)
{
    // Badge and border get the very same material, not copies. A later SetColorVersionForStatus
    // copies whichever one is on the badge by then and sets the status colour on the copy.
    const auto& material = showGleamEffect ? gleamEffectMaterial : recolorEffectMaterial;
    badgeImage->SetMaterial(material);
    if (badgeBorderImage)
        badgeBorderImage->SetMaterial(material);
}

void DOVEventBadgeWidget::SetAlpha(float alpha)
{
    if (badgeCanvasGroup)
        badgeCanvasGroup->alpha = alpha;
}

void DOVEventBadgeWidget::SetTimerText(const std::string& timerText)
{
    if (timerLabel)
        timerLabel->SetText(timerText);
}

void DOVEventBadgeWidget::DisplayTimerContainer(bool showTimerContainer)
{
    if (timerContainer)
        timerContainer->SetActive(showTimerContainer);
}

void DOVEventBadgeWidget::Describe(FieldVisitor& fields)
{
    // Only the badge image may be used without a null check; the methods above test the other
    // parts before they touch them.
    VORPEX_REQUIRED_FIELDS(fields, badgeImage);
    VORPEX_FIELDS(fields, badgeBorderImage, badgeCanvasGroup, yearLabel, timerLabel, timerContainer,
                  recolorEffectMaterial, gleamEffectMaterial);
    VORPEX_FIELDS(fields, containerImage, badgeEarnedDimmerImage, dimmerCanvasGroup, badgeCompleteConfetti);
}

} // namespace vorpex
