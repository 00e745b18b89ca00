#pragma once

#include "core/containers/KESEvent.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "platform/base/Geometry.h"

namespace vorpex
{

/// Turns the first touch, or the mouse, into the events that the game listens to. Positions are screen
/// pixels, origin at the bottom left. Whether a position is covered by the interface is for the listeners to
/// find out.
class KESInputManager : public KESSingletonManagerBehaviour<KESInputManager>
{
public:
    KESEvent<Vector2> onTouchStarted;
    /// Every frame while the finger is down, the first one included.
    KESEvent<Vector2> onTouchHappening;
    /// Once for each touch that moves far enough.
    KESEvent<> onTouchBecameDrag;
    KESEvent<Vector2> onTouchEnded;

    /// Still valid after the touch has ended.
    bool IsCurrentTouchADrag() const { return isCurrTouchADrag; }

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals& timeVals) override;
    void Describe(FieldVisitor& fields) override;

private:
    float dragTapDistanceThreshold = 15.0f / 163; // inches
    bool isCurrTouchADrag = false;
    Vector2 currTouchStartPos;
    bool wasTouchDownLastFrame = false;
};

} // namespace vorpex
