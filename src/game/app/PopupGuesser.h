#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/Referable.h"
#include "platform/scene/Forward.h"

#include <vector>

namespace vorpex
{

/// Gets past popups without knowing them, by the conventions of the game's look. Tries the green button
/// first. If the popup stays, it tries the close button and the back key, and only after some rounds the
/// other buttons. A popup without buttons is tapped in the middle.
class PopupGuesser
{
public:
    struct Move {
        enum class Kind { Wait, Tap, BackKey };
        Kind kind = Kind::Wait;
        Vector2 place; // pixels
    };

    /// For the popup that is in front now. Each call counts as a try.
    Move NextMove();

private:
    int CountTry(SceneObject& popup);

    struct Tries {
        Ref<SceneObject> popup;
        int count = 0;
    };
    std::vector<Tries> tries; // of the popups that still exist
};

} // namespace vorpex
