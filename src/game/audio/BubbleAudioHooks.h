// The game's sounds, and which one suits a bubble, a shot or a level.
#pragma once

#include "engine/Forward.h"
#include "framework/audio/DOVAudioHooks.h"

#include <memory>
#include <vector>

namespace vorpex
{

/// `assets/data/audio/sounds.json`. Hooks are played once, lists in random order unless said otherwise.
class BubbleAudioHooks : public DOVAudioHooks
{
public:
    /// The audio manager's catalogue; a silent one as long as there is no audio manager.
    static BubbleAudioHooks& instance();

    // The shot.
    DOVAudioHook bubbleLaunchSound;
    KESAudioHookArray bubbleBounceSounds;
    DOVAudioHook bubbleSwapSound;

    // Bubbles that pop.
    KESAudioHookArray defaultPopSounds; // a shot's first, second … pop
    KESAudioHookArray radiusExplosionSounds;
    KESAudioHookArray sidewaysZapSounds;
    KESAudioHookArray upwardSounds;
    KESAudioHookArray downwardSounds;
    KESAudioHookArray lightningSounds;
    KESAudioHookArray paintBombSounds;
    KESAudioHookArray blackHoleSounds;

    // Overlays.
    KESAudioHookArray heavyArmorBreakSounds;
    KESAudioHookArray lightArmorBreakSounds;
    DOVAudioHook booleanOpenSound;
    DOVAudioHook booleanCloseSound;
    KESAudioHookArray fireflyAppearSounds;
    KESAudioHookArray fireflyStartMoveSounds;
    KESAudioHookArray fireflyLandSounds;

    // Bubbles that fell and pop below.
    KESAudioHookArray specialDropPopSounds;
    KESAudioHookArray radiusDropPopSounds;
    KESAudioHookArray blackHoleDropPopSounds;
    KESAudioHookArray lightningDropPopSounds;
    KESAudioHookArray diamondDropPopSounds;
    KESAudioHookArray ironDropPopSounds;
    KESAudioHookArray heavyArmorDropPopSounds;
    KESAudioHookArray lightArmorDropPopSounds;
    KESAudioHookArray fireflyDropPopSounds;

    // What the shot strikes.
    KESAudioHookArray basicBubbleImpactSounds;
    KESAudioHookArray specialBubbleImpactSounds;
    KESAudioHookArray diamondImpactSounds;
    KESAudioHookArray ironImpactSounds;
    KESAudioHookArray heavyArmorImpactSounds;
    KESAudioHookArray lightArmorImpactSounds;
    KESAudioHookArray booleanClosedImpactSounds;

    // Power-ups.
    DOVAudioHook radiusPowerUpGainChargeSound;
    DOVAudioHook laserPowerUpGainChargeSound;
    DOVAudioHook radiusPowerUpLaunchSound;
    DOVAudioHook laserPowerUpLaunchSound;
    DOVAudioHook fireballPowerUpLaunchSound;
    DOVAudioHook radiusPowerUpSelectSound;
    DOVAudioHook laserPowerUpSelectSound;
    DOVAudioHook glitterPowerUpSelectSound;
    DOVAudioHook rainbowPowerUpSelectSound;
    DOVAudioHook horizontalPowerUpSelectSound;
    DOVAudioHook fireballPowerUpSelectSound;
    KESAudioHookArray radiusPowerUpHitSounds;
    KESAudioHookArray laserPowerUpHitSounds;
    KESAudioHookArray glitterPowerUpHitSounds;
    KESAudioHookArray rainbowPowerUpHitSounds;
    KESAudioHookArray horizontalPowerUpHitSounds;
    DOVAudioHook deselectPowerUpSound;

    // Buttons and stars.
    DOVAudioHook lockedSagaNodeTappedSound;
    DOVAudioHook buttonShortTapSound;
    DOVAudioHook playButtonSound;
    KESAudioHookArray starEarnedAppearSounds;
    DOVAudioHook starEarnedMoveSound;
    KESAudioHookArray starEarnedLandSounds;
    KESAudioHookArray starEarnedPulseSounds;

    // Level start.
    KESAudioHookArray defaultLevelStartPopupAppearSounds;
    KESAudioHookArray defaultLevelStartPopupDismissSounds;
    KESAudioHookArray challengeLevelStartPopupAppearSounds;
    KESAudioHookArray challengeLevelStartPopupDismissSounds;
    DOVAudioHook challengeLevelFireLoop; // until stopped
    DOVAudioHook bubbleBoosterGeneralDeselectSound;
    DOVAudioHook bubbleBoosterPopulateBombSelectSound;
    DOVAudioHook bubbleBoosterThirdBubbleSelectSwapSound;
    DOVAudioHook bubbleBoosterExtraShotsSelectSound;
    DOVAudioHook bubbleBoosterFireFliesSelectSound;
    DOVAudioHook bubbleBoosterFireFliesInGameActivatedSound;
    DOVAudioHook bubbleBoosterPopulateBombInGameActivatedSound;
    DOVAudioHook bubbleBoosterCombinedBoosterActivatedSound;
    KESAudioHookSet bubbleBoosterPopulateBubbleAppearSounds;
    DOVAudioHook bubbleBoosterExtraBubbleActivatedSound;
    DOVAudioHook bubbleBoosterThirdBubbleActivatedSound;

    // How a level goes.
    KESAudioHookArray defaultLevelFailedPopupAppearSounds;
    KESAudioHookArray defaultLevelFailedPopupDismissSounds;
    KESAudioHookArray challengeLevelFailedPopupAppearSounds;
    KESAudioHookArray challengeLevelFailedPopupDismissSounds;
    DOVAudioHook defaultLevelStartSound;
    DOVAudioHook challengeLevelStartSound;
    DOVAudioHook defaultLevelPreviewSkipSound;
    DOVAudioHook challengeLevelPreviewSkipSound;
    DOVAudioHook defaultResultsScreenAppearSound;
    DOVAudioHook defaultResultsScreenDismissSound;
    DOVAudioHook challengeResultsScreenAppearSound;
    DOVAudioHook challengeResultsScreenDismissSound;
    float levelPreviewSoundFadeOutDuration = 0.5f; // seconds, when the preview is skipped
    DOVAudioHook movesLeftWarningSound;
    DOVAudioHook winLevelIntro;
    DOVAudioHook winLevelLaunchBullet;
    KESAudioHookArray winLevelPopSounds; // in this order
    DOVAudioHook defaultLevelShowWinTextSound;
    DOVAudioHook challengeLevelShowWinTextSound;

    // Level map.
    KESAudioHookArray starFallSounds;          // by star
    KESAudioHookArray starLandSounds;          // by star
    KESAudioHookArray challengeStarLandSounds; // by star

    // Prizes and purchases.
    DOVAudioHook goalsConfettiBurstSmall;
    DOVAudioHook goalsConfettiBurstLarge;
    float goalsConfettiBurstFadeOutDuration = 0.8f; // seconds, when the goals menu leaves
    DOVAudioHook purchaseWithCurrencyFailedSound;
    DOVAudioHook purchaseWithCurrencySuccessSound;
    DOVAudioHook dailyBonusClaimSound;
    DOVAudioHook dailyBonusAppearSound;
    DOVAudioHook defaultCollectCoinsLoop; // until stopped
    DOVAudioHook defaultCollectCoinsCap;
    DOVAudioHook prizeBoxDoubledCollectCoinsLoop;
    DOVAudioHook prizeBoxDoubledCollectCoinsCap;
    DOVAudioHook prizeBoxShakesBreaks;
    DOVAudioHook prizeBoxWindowAppears;
    DOVAudioHook prizeBoxOpens;
    DOVAudioHook prizeBoxClaimButton;
    DOVAudioHook prizeBoxVideoRewardButton;
    KESAudioHookSet prizeBoxItemAppears; // by item
    KESAudioHookSet prizeBoxItemHits;    // by item
    KESAudioHookSet prizeBoxDoubleItem;  // by item

    /// The kind of the bubble chooses the sound.
    void PlayPopSound(const Bubble* bubbleModel);
    void PlayDefaultPopSound() { PlayPop(defaultPopSounds); }
    void PlayDropPopSound(const Bubble* bubbleModel);
    void PlayBubbleImpactSound(const Bubble* bubbleModel);

    /// Shots without a sound of their own stay silent.
    void PlayBulletLaunchSound(BulletBubbleType bulletType);
    void PlayBulletLandSound(BulletBubbleType bulletType);
    void PlayPowerUpGainChargeSound(BulletBubbleType bulletType);
    void PlayPowerUpSelectSound(BulletBubbleType bulletType);
    void PlayEffectorRemovedSound(const BoardActionBubbleEffectorRemove& removeAction);

    /// Challenge levels have their own sounds; the requests allow a fade-out.
    using Request = std::shared_ptr<KESAudioRequest>;
    Request PlayLevelPreviewSoundForBoard(const BubbleBoard& board);
    Request PlayLevelPreviewSkipSoundForBoard(const BubbleBoard& board);
    Request PlayWinLevelShowTextSoundForBoard(const BubbleBoard& board);
    void PlayResultsScreenAppearSound(bool isChallengeLevel);
    void PlayResultsScreenDismissSound(bool isChallengeLevel);
    void PlayLevelStartPopupAppearSound(bool isChallengeLevel);
    void PlayLevelStartPopupDismissSound(bool isChallengeLevel);
    void PlayLevelFailedPopupAppearSound(bool isChallengeLevel);
    void PlayLevelFailedPopupDismissSound(bool isChallengeLevel);

    void Describe(FieldVisitor& fields) override;

private:
    void PlayPop(KESAudioHookArray& sounds);

    std::size_t popsOfShot = 0; // with the default sound
};

} // namespace vorpex
