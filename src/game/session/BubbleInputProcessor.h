#pragma once

#include "platform/base/Geometry.h"

namespace vorpex
{

/// Turns touches into aiming and shots. A shot fires when a valid touch ends, never when it begins.
class BubbleInputProcessor
{
public:
    static inline bool isPerformingValidTouch = false; // the present touch may aim and fire
    static inline bool isTouching = false;
    static inline Vector2 lastValidTouchPosition; // pixels; where the shooter aims

    /// Subscribes to the input manager's touches. Safe to call twice.
    static void Init();
    /// The current touch no longer aims or fires.
    static void ForgetTouch() { beganOnPlayfield = isPerformingValidTouch = false; }
    static bool CanProcessTouches();
    /// Whether no touch may begin to aim here.
    static bool IsScreenPositionBlocked(Vector2 point);

private:
    static void OnTouchStarted(Vector2 point);
    static void OnTouchHappening(Vector2 point);
    static void OnTouchEnded(Vector2 point);
    /// A popup or an ad lies over the board.
    static bool IsBoardCovered();
    static inline bool beganOnPlayfield = false; // whether the current touch began on the uncovered board
};

} // namespace vorpex
