#include "core/ui/badges/KESBadge.h"

#include "core/ui/badges/KESBadgeOptions.h"
#include "platform/scene/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(KESBadge);

struct BadgePlace {
    AnchorPreset anchor = AnchorPreset::MiddleCenter;
    Vector2 direction;
};

BadgePlace PlaceFor(KESBadge::Location location)
{
    static constexpr BadgePlace places[] = {
        // in the order of Location
        {AnchorPreset::TopRight, {1, 1}},     {AnchorPreset::TopCenter, {0, 1}},
        {AnchorPreset::TopLeft, {-1, 1}},     {AnchorPreset::MiddleLeft, {-1, 0}},
        {AnchorPreset::MiddleCenter, {0, 0}}, {AnchorPreset::MiddleRight, {1, 0}},
        {AnchorPreset::BottomRight, {1, -1}}, {AnchorPreset::BottomCenter, {0, -1}},
        {AnchorPreset::BottomLeft, {-1, -1}},
    };
    const auto index = static_cast<std::size_t>(location);
    return index < std::size(places) ? places[index] : BadgePlace{};
}
} // namespace

KESBadge* KESBadge::Attach(const std::shared_ptr<Template>& argBadgePrefab, const Component* argTarget)
{
    if (!argTarget || !argBadgePrefab)
        return nullptr;
    Remove(argTarget);
    auto* badge = argBadgePrefab->Instantiate<KESBadge>(&argTarget->Object());
    if (!badge)
        return nullptr;
    badge->SetContent(DEFAULT_BADGE_TEXT);
    if (const auto* options = argTarget->Object().GetComponent<KESBadgeOptions>())
        badge->ApplyOptions(*options);
    return badge;
}

void KESBadge::Remove(const Component* argTarget)
{
    if (!argTarget)
        return;
    // Hidden ones too: the layouts that aren't displayed carry badges as well.
    for (const KESBadge* badge :
         argTarget->Object().GetComponentsInChildren<KESBadge>(SceneObject::Inactive::Include))
        badge->Object().Destroy();
}

AnchorPreset KESBadge::GetAnchorPresetForLocation(Location argLocation)
{
    return PlaceFor(argLocation).anchor;
}

Vector2 KESBadge::GetOffsetFactorForLocation(Location argLocation)
{
    return PlaceFor(argLocation).direction;
}

void KESBadge::SetContent(const std::string& argBadgeText)
{
    SetTextComponentVisible(true);
    textComponent->SetText(argBadgeText);
}

void KESBadge::SetTextComponentVisible(bool argVisible)
{
    textComponent->Object().SetActive(argVisible);
}

void KESBadge::SetTextComponentAlpha(float argAlpha)
{
    textComponent->color.a = argAlpha;
}

void KESBadge::SetImageComponentColor(Color argColor)
{
    imageComponent->color = argColor;
}

void KESBadge::SetImageComponentAlpha(float argAlpha)
{
    imageComponent->color.a = argAlpha;
}

void KESBadge::SetPosition(Location argLocation, PivotPreset argPivot, Vector2 argOffset)
{
    RectTransform& rect = GetRectTransform();
    RectTransformExtensions::SetAnchor(rect, GetAnchorPresetForLocation(argLocation));
    RectTransformExtensions::SetPivot(rect, argPivot);
    rect.SetAnchoredPosition(argOffset);
}

void KESBadge::SetPosition(const TextLabel& argLabel, Location argLocation, PivotPreset argPivot,
                           Vector2 argOffset)
{
    const Rect letters = argLabel.TextBounds();
    SetPosition(Location::MiddleCenter, argPivot, {});
    GetTransform().SetLocalPosition(argOffset + letters.Center() +
                                    GetOffsetFactorForLocation(argLocation) * letters.Size() / 2);
}

void KESBadge::SetScale(float argScale)
{
    GetTransform().SetLocalScale(argScale);
}

void KESBadge::ApplyOptions(const KESBadgeOptions& argOptions)
{
    const KESButtonBadgeOptions& options = argOptions.badgeOptions;
    SetPosition(options.badgeLocation, options.pivot, options.offset);
    SetScale(options.scale);
    SetTextComponentVisible(options.textVisible);
    if (options.useCustomColor)
        SetImageComponentColor(options.customColor);
}

void KESBadge::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, textComponent, imageComponent);
}

} // namespace vorpex
