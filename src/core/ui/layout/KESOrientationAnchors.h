/*
 * Declares a component that holds one pair of corner points per orientation, plus a tablet pair
 * for each, next to a reference to the KESOrientationChangeEvent that knows the current
 * orientation.
 */
#pragma once

#include "core/ui/layout/KESOrientationChangeEvent.h"
#include "platform/base/Geometry.h"

namespace vorpex
{

/// Anchors for each orientation, with values of their own for tablets.
class KESOrientationAnchors : public Component
{
public:
    struct Anchors {
        Vector2 minimum;
        Vector2 maximum;
        void Describe(FieldVisitor& fields);
    };

    void SetLandscapeOrientation();
    void SetPortraitOrientation();
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Apply(const Anchors& anchors);

    Anchors landscape;
    Anchors portrait;
    // Separate from the portrait flag, so either tablet set can be switched on alone.
    bool useTabletLandscapeValues = false;
    Anchors tabletLandscape;
    bool useTabletPortraitValues = false;
    Anchors tabletPortrait;
    Ref<KESOrientationChangeEvent> orientationReference;
};

} // namespace vorpex
