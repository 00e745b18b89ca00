#include "framework/audio/DOVAudioHooks.h"

#include "platform/scene/Describe.h"

namespace vorpex
{

void DOVAudioHooks::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    fields("windowInSound", windowInSound);
    fields("windowOutSound", windowOutSound);
    fields("defaultButtonTapSound", defaultButtonTapSound);
    fields("defaultSettingChangedSound", defaultSettingChangedSound);
    fields("resultsScoreCountUp", resultsScoreCountUp);
    fields("resultsScoreCountUpDone", resultsScoreCountUpDone);
    fields("errorSound", errorSound);
    fields("undoSound", undoSound);
    fields("hintButtonSound", hintButtonSound);
    fields("victorySound", victorySound);
    fields("progressionBarXpAdded", progressionBarXpAdded);
    fields("shouldProgressionBarXpAddedLoop", shouldProgressionBarXpAddedLoop);
    fields("progressionBarXpAddDone", progressionBarXpAddDone);
    fields("progressionBarLevelUp", progressionBarLevelUp);
    fields("progressionTitlePickerShow", progressionTitlePickerShow);
    fields("progressionTitlePickerHide", progressionTitlePickerHide);
    fields("progressionTitlePickerPick", progressionTitlePickerPick);
    fields("progressionGenderMalePicked", progressionGenderMalePicked);
    fields("progressionGenderFemalePicked", progressionGenderFemalePicked);
    fields("progressionLevelUpPopup", progressionLevelUpPopup);
    fields("progressionLevelUpPopupCelebration", progressionLevelUpPopupCelebration);
    fields("bonusXPMessageSound", bonusXPMessageSound);
    fields("weeklyEventArrowMovesFromCheckpoint", weeklyEventArrowMovesFromCheckpoint);
    fields("weeklyEventArrowArrivesAtCheckpoint", weeklyEventArrowArrivesAtCheckpoint);
    fields("weeklyEventArrowArrivesAtFinalCheckpoint", weeklyEventArrowArrivesAtFinalCheckpoint);
    fields("weeklyEventCongratulationsScreen", weeklyEventCongratulationsScreen);
    fields("weeklyEventMileSignAppear", weeklyEventMileSignAppear);
    fields("weeklyEventMilestoneBadgeAppear", weeklyEventMilestoneBadgeAppear);
    fields("weeklyEventCompleteBadgeAppear", weeklyEventCompleteBadgeAppear);
    fields("weeklyEventBadgeMove", weeklyEventBadgeMove);
    fields("weeklyEventMilestoneBadgeLand", weeklyEventMilestoneBadgeLand);
    fields("weeklyEventCompleteBadgeLand", weeklyEventCompleteBadgeLand);
    fields("weeklyEventFinalConfettiFlutter", weeklyEventFinalConfettiFlutter);
    fields("weeklyEventObjectiveHeaderIntroIn", weeklyEventObjectiveHeaderIntroIn);
    fields("weeklyEventObjectiveHeaderIntroUp", weeklyEventObjectiveHeaderIntroUp);
    fields("sagaMapOpen", sagaMapOpen);
    fields("sagaMapPlayfieldButton", sagaMapPlayfieldButton);
    fields("sagaMapHomeButton", sagaMapHomeButton);
    fields("sagaMapPlayButton", sagaMapPlayButton);
    fields("sagaMapUnlockMovement", sagaMapUnlockMovement);
    fields("sagaMapUnlockOpen", sagaMapUnlockOpen);
    fields("sagaMapBlockerBreak", sagaMapBlockerBreak);
    fields("sagaMapDecorationNodeUnlock", sagaMapDecorationNodeUnlock);
    fields("sagaMapDecorationReveal", sagaMapDecorationReveal);
    fields("sagaMapDecorationMovement", sagaMapDecorationMovement);
    fields("sagaMapDecorationCardLand", sagaMapDecorationCardLand);
    fields("carouselArrowTap", carouselArrowTap);
    fields("carouselScrollTick", carouselScrollTick);
    fields("winningAnimationFireworksSounds", winningAnimationFireworksSounds.hooks);
    fields("winningAnimationBigFireworksSounds", winningAnimationBigFireworksSounds.hooks);
}

static const RegisterDataAsset<DOVAudioHooks> registration("DOVAudioHooks");

} // namespace vorpex
