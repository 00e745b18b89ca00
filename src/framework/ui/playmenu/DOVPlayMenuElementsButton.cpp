/*
 * Loads a play button from its config and shapes the simple kind so that neighbours join up.
 * LoadConfig overwrites what an earlier use left, because the menu hands the same button a new
 * config each time. SetupSimpleButton comes after it and depends only on the button's place in the
 * menu.
 */
#include "framework/ui/playmenu/DOVPlayMenuElementsButton.h"

#include "core/localization/LocalizeText.h"
#include "framework/weekly/views/badges/DOVEventBadgeWidget.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"

#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(DOVPlayMenuElementsButton);
VORPEX_COMPONENT(DOVSimplePlayMenuButton);

// Sets the sign of the height scale and keeps its size, so calling it twice does not turn the part
// back: with true, 1.5 becomes -1.5 and stays there, and false makes it 1.5 again.
static void SetUpsideDown(Transform& part, bool isUpsideDown)
{
    Vector3 scale = part.LocalScale();
    scale.y = std::copysign(scale.y, isUpsideDown ? -1.0f : 1.0f);
    part.SetLocalScale(scale);
}

void DOVPlayMenuElementsButton::LoadConfig(const DOVPlayButtonConfig& config)
{
    buttonId = config.id;
    buttonIcon->SetSprite(config.icon);
    buttonText->SetOverrideId(config.labelLocKey);
    onClick.Set(config.clickAction);
    SetWeeklyEventsBadge(false, nullptr, ""); // the button may have served the event before
}

void DOVPlayMenuElementsButton::SetWeeklyEventsBadge(bool isEnabled, const std::shared_ptr<Texture>& texture,
                                                     const std::string& yearText)
{
    if (!weeklyEventBadgeWidget)
        return;
    weeklyEventBadgeWidget->Object().SetActive(isEnabled);
    if (texture)
        weeklyEventBadgeWidget->SetEvent(texture, DOVWeeklyEventBadgeStatus::NONE, yearText);
}

bool DOVPlayMenuElementsButton::IsWeeklyEventBadgeShowing() const
{
    // Also false for a button that has no badge widget.
    return weeklyEventBadgeWidget && weeklyEventBadgeWidget->Object().IsSwitchedOn();
}

void DOVPlayMenuElementsButton::Describe(FieldVisitor& fields)
{
    KESTMPButton::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, buttonIcon, buttonText);
    // Kept apart from the required fields, because the badge methods cope without the widget.
    VORPEX_FIELDS(fields, weeklyEventBadgeWidget);
}

void DOVSimplePlayMenuButton::SetupSimpleButton(SimpleButtonType argType)
{
    using enum SimpleButtonType;
    type = argType;
    buttonImage->SetSprite(type == Single   ? simpleFullCurveSprite
                           : type == Middle ? simpleSquareSprite
                                            : simpleHalfCurveSprite);
    // Runs for the other places as well, to undo the turn of a button that was last before.
    SetUpsideDown(*buttonTransform, type == Bottom);
    // The flip of the parent carries over to its children, and a second flip cancels it: -1 times
    // -1 is 1.
    for (const Ref<SceneObject>& child : buttonTransform->Object().Children()) // so that they stay upright
        SetUpsideDown(child->GetTransform(), type == Bottom);
    // The line is drawn only where another button follows below.
    buttonSeparator->SetActive(type == Top || type == Middle);
}

void DOVSimplePlayMenuButton::Describe(FieldVisitor& fields)
{
    DOVPlayMenuElementsButton::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, simpleHalfCurveSprite, simpleFullCurveSprite, simpleSquareSprite,
                           buttonTransform, buttonImage, buttonSeparator);
}

} // namespace vorpex
