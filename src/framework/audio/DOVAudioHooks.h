/*
 * Holds one public member for each moment that can have a sound, so callers pick a sound by member
 * name and a misspelt one fails to compile. The members are filled through Describe and reached
 * through DOVAudioManager::Sounds(). That function hands out a reference to one shared catalogue,
 * so a change to a member is seen by all who use it.
 */
#pragma once

#include "core/audio/KESAudioHook.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

using DOVAudioHook = KESAudioHook; // the framework adds nothing of its own

/// The game framework's sounds by name. Designers choose the clips in one file; a game's catalogue derives
/// from this one.
class DOVAudioHooks : public DataAsset
{
public:
    // General.
    DOVAudioHook windowInSound;
    DOVAudioHook windowOutSound;
    // TapSound plays this one for controls that were interactable when the press began.
    DOVAudioHook defaultButtonTapSound;
    DOVAudioHook defaultSettingChangedSound;
    DOVAudioHook resultsScoreCountUp;
    DOVAudioHook resultsScoreCountUpDone;
    DOVAudioHook errorSound;
    DOVAudioHook undoSound;
    DOVAudioHook hintButtonSound;
    DOVAudioHook victorySound;

    // Progression.
    DOVAudioHook progressionBarXpAdded;
    // A switch that goes with the sound above, not a sound. As a plain bool it needs its initial
    // value: without one it would be indeterminate in a catalogue whose data was never read, such
    // as the silent one in DOVAudioManager::Sounds().
    bool shouldProgressionBarXpAddedLoop = false;
    DOVAudioHook progressionBarXpAddDone;
    DOVAudioHook progressionBarLevelUp;
    DOVAudioHook progressionTitlePickerShow;
    DOVAudioHook progressionTitlePickerHide;
    DOVAudioHook progressionTitlePickerPick;
    DOVAudioHook progressionGenderMalePicked;
    DOVAudioHook progressionGenderFemalePicked;
    DOVAudioHook progressionLevelUpPopup;
    DOVAudioHook progressionLevelUpPopupCelebration;
    DOVAudioHook bonusXPMessageSound;

    // Weekly events.
    DOVAudioHook weeklyEventArrowMovesFromCheckpoint;
    DOVAudioHook weeklyEventArrowArrivesAtCheckpoint;
    DOVAudioHook weeklyEventArrowArrivesAtFinalCheckpoint;
    DOVAudioHook weeklyEventCongratulationsScreen;
    DOVAudioHook weeklyEventMileSignAppear;
    DOVAudioHook weeklyEventMilestoneBadgeAppear;
    DOVAudioHook weeklyEventCompleteBadgeAppear;
    DOVAudioHook weeklyEventBadgeMove;
    DOVAudioHook weeklyEventMilestoneBadgeLand;
    DOVAudioHook weeklyEventCompleteBadgeLand;
    DOVAudioHook weeklyEventFinalConfettiFlutter;
    DOVAudioHook weeklyEventObjectiveHeaderIntroIn;
    DOVAudioHook weeklyEventObjectiveHeaderIntroUp;

    // Level map.
    DOVAudioHook sagaMapOpen;
    DOVAudioHook sagaMapPlayfieldButton;
    DOVAudioHook sagaMapHomeButton;
    DOVAudioHook sagaMapPlayButton;
    DOVAudioHook sagaMapUnlockMovement;
    DOVAudioHook sagaMapUnlockOpen;
    DOVAudioHook sagaMapBlockerBreak;
    DOVAudioHook sagaMapDecorationNodeUnlock;
    DOVAudioHook sagaMapDecorationReveal;
    DOVAudioHook sagaMapDecorationMovement;
    DOVAudioHook sagaMapDecorationCardLand;

    // Carousel.
    DOVAudioHook carouselArrowTap;
    DOVAudioHook carouselScrollTick;

    // Victory.
    KESAudioHookArray winningAnimationFireworksSounds;
    // Separate from the array above, so the big fireworks can have their own set of sounds.
    KESAudioHookArray winningAnimationBigFireworksSounds;

    // Each member above has to be listed there. An override in a derived catalogue has to call
    // this one, or the framework's sounds are left out.
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
