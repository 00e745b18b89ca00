// Where and how a button wears its badge.
#pragma once

#include "core/ui/badges/KESBadge.h"

namespace vorpex
{

struct KESButtonBadgeOptions {
    std::shared_ptr<Template> prefab; // for callers that let the button choose its badge
    float scale = 1;
    Vector2 offset;
    KESBadge::Location badgeLocation = KESBadge::Location::BottomRight;
    PivotPreset pivot = PivotPreset::MiddleCenter; // this point of the badge lies at the location
    bool textVisible = true;
    bool useCustomColor = false;
    Color customColor = Color::White();

    void Describe(FieldVisitor& fields);
};

/// Put on a button by designers; KESBadge::Attach follows it.
class KESBadgeOptions : public Component
{
public:
    KESButtonBadgeOptions badgeOptions;

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
