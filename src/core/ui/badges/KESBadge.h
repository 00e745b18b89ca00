// The small marker on a button that draws the eye to it: a picture, perhaps with a count.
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
    static KESBadge* Attach(const std::shared_ptr<Template>& argBadgePrefab, const Component* argTarget);
    /// Destroys all badges on and below the target.
    static void Remove(const Component* argTarget);

    static AnchorPreset GetAnchorPresetForLocation(Location argLocation);
    /// -1, 0 or 1 on each axis: the direction from the middle.
    static Vector2 GetOffsetFactorForLocation(Location argLocation);

    /// Also shows the label.
    void SetContent(const std::string& argBadgeText);
    void SetTextComponentVisible(bool argVisible);
    void SetTextComponentAlpha(float argAlpha);
    void SetImageComponentColor(Color argColor);
    void SetImageComponentAlpha(float argAlpha);
    /// On the rectangle of its parent.
    void SetPosition(Location argLocation, PivotPreset argPivot, Vector2 argOffset);
    /// Around the letters of the label that it is attached to.
    void SetPosition(const TextLabel& argLabel, Location argLocation, PivotPreset argPivot,
                     Vector2 argOffset);
    void SetScale(float argScale);
    void ApplyOptions(const KESBadgeOptions& argOptions);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> textComponent;
    Ref<Image> imageComponent;
};
VORPEX_ENUM_NAMES(KESBadge::Location, TopRight, TopCenter, TopLeft, MiddleLeft, MiddleCenter, MiddleRight,
                  BottomRight, BottomCenter, BottomLeft);

} // namespace vorpex
