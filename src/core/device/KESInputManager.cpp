/*
 * Reduces the touch list to a single finger and compares its state with that of the frame before,
 * which yields start, move, drag and end events. The state carried between frames is whether the
 * finger was down, where it started and whether it has become a drag.
 */
#include "core/device/KESInputManager.h"

#include "core/device/KESUtilDevice.h"
#include "platform/device/Input.h"
#include "platform/scene/Describe.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(KESInputManager);

void KESInputManager::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, dragTapDistanceThreshold);
}

void KESInputManager::DoUpdate(const KESTimeVals&)
{
    // A held mouse button is a touch as well.
    const std::vector<Touch>& touches = Input::Touches();
    const auto touch = std::ranges::find(touches, false, &Touch::isTaken);
    // A touch in its Ended or Cancelled phase counts as up, yet still supplies the position for
    // onTouchEnded.
    const bool isDown =
        touch != touches.end() && touch->phase != TouchPhase::Ended && touch->phase != TouchPhase::Cancelled;
    const Vector2 position = touch == touches.end() ? Input::PointerPosition() : touch->position;

    if (isDown && !wasTouchDownLastFrame) {
        currTouchStartPos = position;
        isCurrTouchADrag = false;
        onTouchStarted.Trigger(position);
    } else if (!isDown && wasTouchDownLastFrame) {
        onTouchEnded.Trigger(position);
    }
    if (isDown) {
        const Vector2 offset = position - currTouchStartPos;
        // The flag stays set until the next touch starts, so moving back doesn't undo a drag. At
        // 326 dots per inch the threshold is about 30 pixels.
        if (!isCurrTouchADrag &&
            KESUtil::GetScreenVectorLengthInches(offset.x, offset.y) > dragTapDistanceThreshold) {
            isCurrTouchADrag = true;
            onTouchBecameDrag.Trigger();
        }
        onTouchHappening.Trigger(position);
    }
    wasTouchDownLastFrame = isDown;
}

} // namespace vorpex
