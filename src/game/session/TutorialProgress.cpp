#include "game/session/TutorialProgress.h"

#include "engine/actions/BoardActions.h"
#include "game/economy/BubbleInventoryManager.h"

namespace vorpex
{

constexpr struct {
    std::string_view key;
    bool TutorialProgress::* isDone;
    int levelIndex;
} TUTORIALS[] = {
    {"hasCompletedBounceFTUE", &TutorialProgress::hasCompletedBounceFTUE,
     TutorialProgress::BOUNCE_FTUE_LEVEL_INDEX},
    {"hasCompletedSwapFTUE", &TutorialProgress::hasCompletedSwapFTUE,
     TutorialProgress::SWAP_FTUE_LEVEL_INDEX},
    {"hasCompletedBombPowerupFTUE", &TutorialProgress::hasCompletedBombPowerupFTUE,
     TutorialProgress::BOMB_POWERUP_FTUE_LEVEL_INDEX},
    {"hasCompletedLaserPowerupFTUE", &TutorialProgress::hasCompletedLaserPowerupFTUE,
     TutorialProgress::LASER_POWERUP_FTUE_LEVEL_INDEX},
    {"hasCompletedRainbowPowerupFTUE", &TutorialProgress::hasCompletedRainbowPowerupFTUE,
     TutorialProgress::RAINBOW_POWERUP_FTUE_LEVEL_INDEX},
    {"hasCompletedSidewaysPowerupFTUE", &TutorialProgress::hasCompletedSidewaysPowerupFTUE,
     TutorialProgress::SIDEWAYS_POWERUP_FTUE_LEVEL_INDEX},
    {"hasCompletedGlitterPowerupFTUE", &TutorialProgress::hasCompletedGlitterPowerupFTUE,
     TutorialProgress::GLITTER_POWERUP_FTUE_LEVEL_INDEX},
    {"hasCompletedFireballPowerupFTUE", &TutorialProgress::hasCompletedFireballPowerupFTUE,
     TutorialProgress::FIREBALL_POWERUP_FTUE_LEVEL_INDEX},
};

struct PowerUpTutorial {
    BulletBubbleType type;
    int levelIndex;
    bool TutorialProgress::* isDone;
    bool waitsForCharge; // play has to charge it first
};
constexpr PowerUpTutorial POWER_UP_TUTORIALS[] = {
    {BulletBubbleType::Radius, TutorialProgress::BOMB_POWERUP_FTUE_LEVEL_INDEX,
     &TutorialProgress::hasCompletedBombPowerupFTUE, true},
    {BulletBubbleType::Laser, TutorialProgress::LASER_POWERUP_FTUE_LEVEL_INDEX,
     &TutorialProgress::hasCompletedLaserPowerupFTUE, true},
    {BulletBubbleType::Rainbow, TutorialProgress::RAINBOW_POWERUP_FTUE_LEVEL_INDEX,
     &TutorialProgress::hasCompletedRainbowPowerupFTUE, false},
    {BulletBubbleType::Sideways, TutorialProgress::SIDEWAYS_POWERUP_FTUE_LEVEL_INDEX,
     &TutorialProgress::hasCompletedSidewaysPowerupFTUE, false},
    {BulletBubbleType::Glitter, TutorialProgress::GLITTER_POWERUP_FTUE_LEVEL_INDEX,
     &TutorialProgress::hasCompletedGlitterPowerupFTUE, false},
    {BulletBubbleType::Fireball, TutorialProgress::FIREBALL_POWERUP_FTUE_LEVEL_INDEX,
     &TutorialProgress::hasCompletedFireballPowerupFTUE, false},
};

bool TutorialProgress::IsArrowDue(int levelIndex, BulletBubbleType type) const
{
    for (const PowerUpTutorial& tutorial : POWER_UP_TUTORIALS)
        if (tutorial.type == type)
            return levelIndex == tutorial.levelIndex && !(this->*tutorial.isDone) &&
                   (!tutorial.waitsForCharge ||
                    numShotsSinceFTUEPowerupCharged > NUM_SHOTS_TO_SHOW_TUTORIAL_ARROW);
    return false;
}

void TutorialProgress::OnShotStarted(int levelIndex, const BoardActionList& actions)
{
    if (levelIndex == BOUNCE_FTUE_LEVEL_INDEX) {
        const auto path = actions.FindFirstOfType<BoardActionBulletBubblePath>();
        if (path && path->GetNumberOfBounces().numWallBounces > 0 &&
            actions.ContainsType<BoardActionBubbleLand>() && actions.ContainsType<BoardActionBubblePop>())
            hasCompletedBounceFTUE = true;
        return;
    }
    for (const PowerUpTutorial& tutorial : POWER_UP_TUTORIALS) {
        if (tutorial.levelIndex != levelIndex)
            continue;
        const auto inventory = BubbleInventoryManager::instance;
        if (tutorial.waitsForCharge &&
            !(inventory && inventory->GetCurrentPowerUpChargeCount(tutorial.type) > 0))
            return;
        if (numShotsSinceFTUEPowerupCharged++ >= NUM_SHOTS_TO_SHOW_TUTORIAL_ARROW)
            this->*tutorial.isDone = false;
    }
}

void TutorialProgress::OnBulletsSwapped(int levelIndex)
{
    hasCompletedSwapFTUE |= IsSwapTutorialDue(levelIndex);
}

void TutorialProgress::OnPowerUpSelected(int levelIndex, BulletBubbleType type)
{
    numShotsSinceFTUEPowerupCharged = 0;
    for (const PowerUpTutorial& tutorial : POWER_UP_TUTORIALS)
        if (tutorial.type == type && levelIndex >= tutorial.levelIndex)
            this->*tutorial.isDone = true;
}

void TutorialProgress::SaveMyData(KESIStorageWriter& writer) const
{
    for (const auto& tutorial : TUTORIALS)
        writer.SetBool(tutorial.key, this->*tutorial.isDone);
    writer.SetInt("numShotsSinceFTUEPowerupCharged", numShotsSinceFTUEPowerupCharged);
}

void TutorialProgress::LoadMyData(KESIStorageReader& reader, int highestUnlockedLevelIndex)
{
    const bool isFromBefore = !reader.HasKey(TUTORIALS[0].key) && highestUnlockedLevelIndex > 0;
    for (const auto& tutorial : TUTORIALS)
        this->*tutorial.isDone =
            reader.GetBool(tutorial.key, isFromBefore && highestUnlockedLevelIndex > tutorial.levelIndex);
    numShotsSinceFTUEPowerupCharged = reader.GetCount("numShotsSinceFTUEPowerupCharged");
}

} // namespace vorpex
