#pragma once

#include "game/app/PopupGuesser.h"
#include "platform/base/Geometry.h"

#include <optional>

namespace vorpex
{

/// Plays the game through the screen, as a person would: for demonstrations without a display and for tests.
/// Opens the highest level on the map and gets past all popups. In a level it looks for a good shot, swaps
/// when the other one does more, puts a finger down, aims, and lets go.
class SelfPlayer
{
public:
    /// Call it once before each frame.
    void Act();
    /// Levels won for the first time. A win counts when the next level has been dealt.
    int LevelsWon() const { return levelsWon; }

private:
    void CountWins();
    /// True when it has looked at a popup or the map for long enough.
    bool HasLooked();
    void AnswerPopup();
    void TouchBesideAd();
    void ChooseLevel();
    void BeginShot();
    void Touch(Vector2 place, int frames = 2);
    /// A place on the screen in the direction of this shot.
    static Vector2 PointToAimAt(float angle);

    Vector2 finger;
    int framesToHold = 0; // until the finger is lifted
    bool isBackKeyDown = false;
    float secondsLooked = 0;
    PopupGuesser popups;
    int shotsWhenSwapped = -1;
    std::optional<int> highestLevelAtStart;
    int levelsWon = 0;
};

} // namespace vorpex
