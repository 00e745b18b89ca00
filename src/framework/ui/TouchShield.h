#pragma once

#include "core/managers/KESIUpdatable.h"
#include "core/ui/Views.h"

namespace vorpex
{
class KESUIManager;

/// Lies above all views for a moment when one comes or leaves, so that a tap that was meant for what stood
/// there before presses nothing else.
class TouchShield
{
public:
    /// Briefly for a view that the player opens, perhaps by tapping twice. One that opens by itself may do so
    /// under a tapping finger, so there the shield stays until the view has rested a little.
    void RaiseOver(KESIPresentableUIView& argView, SceneObject& argCanvas);
    /// Briefly, as the view that covers it leaves.
    void RaiseOverUncovered(const KESIPresentableUIView& argLeaving, SceneObject& argCanvas);
    bool IsUp() const { return secondsLeft > 0; }
    void DoUpdate(const KESUIManager& argViews, const KESTimeVals& timeVals);

private:
    void Show(SceneObject& argCanvas);

    Ref<SceneObject> shield;
    Ref<KESIPresentableUIView> view; // the new one, if any
    bool isViewAtRest = true;        // what the player opened needn't rest
    float secondsLeft = 0;
};

} // namespace vorpex
