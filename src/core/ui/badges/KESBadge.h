#pragma once

#include "core/scene/extensions/RectTransformExtensions.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <memory>
#include <string>

namespace vorpex
{

class KESBadgeOptions;
class Template;

/// The small marker on a button that draws the eye to it: a picture, perhaps with a count.
class KESBadge : public Component
{
public:
    enum class Location {
        TopRight,
        TopCenter,
        TopLeft,
        MiddleLeft,
        MiddleCenter,
        MiddleRight,
        BottomRight,
        BottomCenter,
        BottomLeft
    };
    static constexpr const char* DEFAULT_BADGE_TEXT = "1";

    /// Replaces the badge that the target has. It stands where the target's KESBadgeOptions say, else where
    /// its template does. Null without a target or a template.
    static KESBadge* Attach(const std::shared_ptr<Template>& badgePrefab, const Component* target);
    /// Destroys all badges on and below the target.
    static void Remove(const Component* target);

    static AnchorPreset GetAnchorPresetForLocation(Location location);
    /// -1, 0 or 1 on each axis: the direction from the middle.
    static Vector2 GetOffsetFactorForLocation(Location location);

    /// Also shows the label.
    void SetContent(const std::string& badgeText);
    void SetTextComponentVisible(bool visible);
    void SetTextComponentAlpha(float alpha);
    void SetImageComponentColor(Color color);
    void SetImageComponentAlpha(float alpha);
    /// On the rectangle of its parent.
    void SetPosition(Location location, PivotPreset pivot, Vector2 offset);
    /// Around the letters of the label that it is attached to.
    void SetPosition(const TextLabel& label, Location location, PivotPreset pivot, Vector2 offset);
    void SetScale(float scale);
    void ApplyOptions(const KESBadgeOptions& options);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> textComponent;
    Ref<Image> imageComponent;
};
VORPEX_ENUM_NAMES(KESBadge::Location, TopRight, TopCenter, TopLeft, MiddleLeft, MiddleCenter, MiddleRight,
                  BottomRight, BottomCenter, BottomLeft);

} // namespace vorpex
