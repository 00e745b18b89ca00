#pragma once

#include "core/managers/KESIUpdatable.h"
#include "core/ui/Views.h"

namespace vorpex
{
class KESUIManager;

/// Lies above a new view for a moment, so that a tap that was meant for what stood there before presses none
/// of its buttons.
class TouchShield
{
public:
    /// Briefly for a view that the player opens, perhaps by tapping twice. One that opens by itself may do so
    /// under a tapping finger, so there the shield stays until the view has rested a little.
    void Raise(KESIPresentableUIView& argView, SceneObject& argCanvas);
    bool IsUp() const { return secondsLeft > 0; }
    void DoUpdate(const KESUIManager& argViews, const KESTimeVals& timeVals);

private:
    Ref<SceneObject> shield;
    Ref<KESIPresentableUIView> view;
    bool waitsForRest = false;
    float secondsLeft = 0;
};

} // namespace vorpex
