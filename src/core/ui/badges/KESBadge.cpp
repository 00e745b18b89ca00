/*
 * Creates, places and removes the marker on a button. Attach clears away old badges, instantiates
 * the template under the target and fills in the default text, then lets the target's options
 * decide on place, scale, text and colour. A single table turns a location into both an anchor and
 * a direction. One SetPosition uses the anchor on the parent's rectangle, the other uses the
 * direction to go around a label's letters.
 */
#include "core/ui/badges/KESBadge.h"

#include "core/ui/badges/KESBadgeOptions.h"
#include "platform/scene/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(KESBadge);

namespace
{

struct BadgePlace {
    AnchorPreset anchor = AnchorPreset::MiddleCenter;
    Vector2 direction;
};

BadgePlace PlaceFor(KESBadge::Location location)
{
    static constexpr BadgePlace PLACES[] = {
        // in the order of Location
        {AnchorPreset::TopRight, {1, 1}},     {AnchorPreset::TopCenter, {0, 1}},
        {AnchorPreset::TopLeft, {-1, 1}},     {AnchorPreset::MiddleLeft, {-1, 0}},
        {AnchorPreset::MiddleCenter, {0, 0}}, {AnchorPreset::MiddleRight, {1, 0}},
        {AnchorPreset::BottomRight, {1, -1}}, {AnchorPreset::BottomCenter, {0, -1}},
        {AnchorPreset::BottomLeft, {-1, -1}},
    };
    const auto index = static_cast<std::size_t>(location);
    // A value outside the table, negative ones included since they turn into huge indexes, gives
    // the middle without a direction.
    return index < std::size(PLACES) ? PLACES[index] : BadgePlace{};
}

} // namespace

KESBadge* KESBadge::Attach(const std::shared_ptr<Template>& badgePrefab, const Component* target)
{
    if (!target || !badgePrefab)
        return nullptr;
    // Must come before Instantiate: the search goes through the target's children and would find
    // the new badge too.
    Remove(target);
    auto* badge = badgePrefab->Instantiate<KESBadge>(&target->Object());
    if (!badge)
        return nullptr;
    // SetContent switches the label on, so the options have to follow it, or a textVisible of
    // false would be lost.
    badge->SetContent(DEFAULT_BADGE_TEXT);
    if (const auto* options = target->Object().GetComponent<KESBadgeOptions>())
        badge->ApplyOptions(*options);
    return badge;
}

void KESBadge::Remove(const Component* target)
{
    if (!target)
        return;
    // Hidden ones too: the layouts that aren't displayed carry badges as well.
    for (const KESBadge* badge :
         target->Object().GetComponentsInChildren<KESBadge>(SceneObject::Inactive::Include))
        badge->Object().Destroy();
}

AnchorPreset KESBadge::GetAnchorPresetForLocation(Location location)
{
    return PlaceFor(location).anchor;
}

Vector2 KESBadge::GetOffsetFactorForLocation(Location location)
{
    return PlaceFor(location).direction;
}

void KESBadge::SetContent(const std::string& badgeText)
{
    SetTextComponentVisible(true);
    textComponent->SetText(badgeText);
}

void KESBadge::SetTextComponentVisible(bool visible)
{
    textComponent->Object().SetActive(visible);
}

void KESBadge::SetTextComponentAlpha(float alpha)
{
    textComponent->color.a = alpha;
}

void KESBadge::SetImageComponentColor(Color color)
{
    imageComponent->color = color;
}

void KESBadge::SetImageComponentAlpha(float alpha)
{
    imageComponent->color.a = alpha;
}

void KESBadge::SetPosition(Location location, PivotPreset pivot, Vector2 offset)
{
    RectTransform& rect = GetRectTransform();
    RectTransformExtensions::SetAnchor(rect, GetAnchorPresetForLocation(location));
    RectTransformExtensions::SetPivot(rect, pivot);
    rect.SetAnchoredPosition(offset);
}

void KESBadge::SetPosition(const TextLabel& label, Location location, PivotPreset pivot, Vector2 offset)
{
    const Rect letters = label.TextBounds();
    // This call is needed for the anchor and the pivot; the position it sets is replaced by the
    // next statement.
    SetPosition(Location::MiddleCenter, pivot, {});
    // Half the size leads from the centre of the letters to their edge. For letters 100 by 40
    // around (0, 0), TopRight gives (50, 20) plus the offset.
    GetTransform().SetLocalPosition(offset + letters.Center() +
                                    GetOffsetFactorForLocation(location) * letters.Size() / 2);
}

void KESBadge::SetScale(float scale)
{
    GetTransform().SetLocalScale(scale);
}

void KESBadge::ApplyOptions(const KESBadgeOptions& options)
{
    const KESButtonBadgeOptions& look = options.badgeOptions;
    SetPosition(look.badgeLocation, look.pivot, look.offset);
    SetScale(look.scale);
    SetTextComponentVisible(look.textVisible);
    // Without a custom colour the image keeps the one from its template.
    if (look.useCustomColor)
        SetImageComponentColor(look.customColor);
}

void KESBadge::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, textComponent, imageComponent);
}

} // namespace vorpex
