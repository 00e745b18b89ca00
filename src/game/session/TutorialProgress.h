#pragma once

#include "core/managers/KESIStorage.h"
#include "engine/actions/BoardAction.h"
#include "engine/bubbles/BulletBubble.h"

namespace vorpex
{

/// Which tutorials inside the levels the player has done. A power-up's flag can go back: set means that it
/// needs no guide at the moment.
class TutorialProgress
{
public:
    static constexpr int BOUNCE_FTUE_LEVEL_INDEX = 3;
    static constexpr int SWAP_FTUE_LEVEL_INDEX = 6;
    static constexpr int BOMB_POWERUP_FTUE_LEVEL_INDEX = 7;
    static constexpr int LASER_POWERUP_FTUE_LEVEL_INDEX = 12;
    static constexpr int RAINBOW_POWERUP_FTUE_LEVEL_INDEX = 17;
    static constexpr int SIDEWAYS_POWERUP_FTUE_LEVEL_INDEX = 27;
    static constexpr int GLITTER_POWERUP_FTUE_LEVEL_INDEX = 37;
    static constexpr int FIREBALL_POWERUP_FTUE_LEVEL_INDEX = 47;
    static constexpr int NUM_SHOTS_TO_SHOW_TUTORIAL_ARROW = 3;

    bool hasCompletedBounceFTUE = false;
    bool hasCompletedSwapFTUE = false;
    bool hasCompletedBombPowerupFTUE = false;
    bool hasCompletedLaserPowerupFTUE = false;
    bool hasCompletedRainbowPowerupFTUE = false;
    bool hasCompletedSidewaysPowerupFTUE = false;
    bool hasCompletedGlitterPowerupFTUE = false;
    bool hasCompletedFireballPowerupFTUE = false;
    /// Ordinary shots on the level that introduces a power-up, while that was charged but not used.
    int numShotsSinceFTUEPowerupCharged = 0;

    bool IsBounceTutorialDue(int levelIndex) const
    {
        return levelIndex == BOUNCE_FTUE_LEVEL_INDEX && !hasCompletedBounceFTUE;
    }
    bool IsSwapTutorialDue(int levelIndex) const
    {
        return levelIndex >= SWAP_FTUE_LEVEL_INDEX && !hasCompletedSwapFTUE;
    }
    bool IsArrowDue(int levelIndex, BulletBubbleType type) const;

    void OnShotStarted(int levelIndex, const BoardActionList& actions);
    void OnBulletsSwapped(int levelIndex);
    void OnPowerUpSelected(int levelIndex, BulletBubbleType type);

    void SaveMyData(KESIStorageWriter& writer) const;
    /// A save from before the tutorials counts those as done that lie behind the player.
    void LoadMyData(KESIStorageReader& reader, int highestUnlockedLevelIndex);
};

} // namespace vorpex
