/*
 * Lists the catalogue's members for the field visitor, which is how the sounds chosen in the data
 * reach them. The list is kept by hand and has to match the class in the header.
 */
#include "framework/audio/DOVAudioHooks.h"

#include "platform/scene/Describe.h"

namespace vorpex
{

void DOVAudioHooks::Describe(FieldVisitor& fields)
{
    // The base's fields come first; without this call the visitor would never see them.
    DataAsset::Describe(fields);
    // A sound that is added to the class but not here keeps its default value, whatever the data
    // says, and no error points to it.
    VORPEX_FIELDS(
        fields, windowInSound, windowOutSound, defaultButtonTapSound, defaultSettingChangedSound,
        resultsScoreCountUp, resultsScoreCountUpDone, errorSound, undoSound, hintButtonSound, victorySound,
        progressionBarXpAdded, shouldProgressionBarXpAddedLoop, progressionBarXpAddDone,
        progressionBarLevelUp, progressionTitlePickerShow, progressionTitlePickerHide,
        progressionTitlePickerPick, progressionGenderMalePicked, progressionGenderFemalePicked,
        progressionLevelUpPopup, progressionLevelUpPopupCelebration, bonusXPMessageSound,
        weeklyEventArrowMovesFromCheckpoint, weeklyEventArrowArrivesAtCheckpoint,
        weeklyEventArrowArrivesAtFinalCheckpoint, weeklyEventCongratulationsScreen, weeklyEventMileSignAppear,
        weeklyEventMilestoneBadgeAppear, weeklyEventCompleteBadgeAppear, weeklyEventBadgeMove,
        weeklyEventMilestoneBadgeLand, weeklyEventCompleteBadgeLand, weeklyEventFinalConfettiFlutter,
        weeklyEventObjectiveHeaderIntroIn, weeklyEventObjectiveHeaderIntroUp, sagaMapOpen,
        sagaMapPlayfieldButton, sagaMapHomeButton, sagaMapPlayButton, sagaMapUnlockMovement,
        sagaMapUnlockOpen, sagaMapBlockerBreak, sagaMapDecorationNodeUnlock, sagaMapDecorationReveal,
        sagaMapDecorationMovement, sagaMapDecorationCardLand, carouselArrowTap, carouselScrollTick);
    // These two are arrays of hooks rather than single ones, but they are described in the same
    // way.
    VORPEX_FIELDS(fields, winningAnimationFireworksSounds, winningAnimationBigFireworksSounds);
}

VORPEX_DATA_ASSET(DOVAudioHooks);

} // namespace vorpex
