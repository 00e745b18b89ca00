// Plays the game through the screen, as a person would: for demonstrations without a display and for tests.
#pragma once

#include "engine/Forward.h"
#include "platform/base/Geometry.h"

namespace vorpex
{

/// Looks for a good shot, swaps when the other one does more, puts a finger down, aims, and lets go.
class SelfPlayer
{
public:
    /// Once before each frame.
    void Act();
    /// Whose celebrations are over, too.
    int LevelsWon() const { return levelsWon; }

private:
    enum class Step { Looking, Aiming };
    void BeginShot();
    /// A place on the screen in the direction of this shot.
    static Vector2 PointToAimAt(float angle);

    Step step = Step::Looking;
    int framesToAim = 0;
    Vector2 finger;
    int shotsWhenSwapped = -1;
    int levelIndex = -1; // of the level in play
    int levelsWon = 0;
};

} // namespace vorpex
