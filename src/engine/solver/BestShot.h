// A quick look for a good shot: for demonstrations, and for tests that play whole levels.
#pragma once

#include "engine/Forward.h"
#include "engine/bubbles/BulletBubble.h"

namespace vorpex
{

struct BestShot {
    float angle = -90; // whole degrees, as a launch takes them
    float score = -1;

    /// Scores about forty angles, different ones each time: clearing bubbles counts most, then landing beside
    /// the shot's own colour.
    static BestShot Find(const BubbleBoard& board, const BulletBubblePtr& bullet);
};

/// Whether the shot cleared nothing but itself, because it stopped in mid-air and fell. A solver that took
/// that drop for a success would repeat it, and never prepare a match.
bool IsShotWasted(const BoardActionList& actions);

} // namespace vorpex
