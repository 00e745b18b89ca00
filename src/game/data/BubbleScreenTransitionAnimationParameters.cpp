/*
 * Hands the screen transition settings to a FieldVisitor, in two groups: first the preview of a
 * level with its boosters, then the cross-fades and the level map's animations after a win. The
 * default values stand as initialisers in the class itself.
 */
#include "game/data/BubbleScreenTransitionAnimationParameters.h"

#include "platform/scene/Template.h"

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleScreenTransitionAnimationParameters);

void BubbleScreenTransitionAnimationParameters::Describe(FieldVisitor& fields)
{
    // A field that is missing from both lists stays at its initialiser whatever the visitor does,
    // so a new member needs an entry here too.
    VORPEX_FIELDS(fields, levelPreviewScrollStartDelay, levelPreviewScrollSpeed, levelPreviewMaxDuration,
                  levelPreviewScrollBlendedCurve, levelPreviewSkipInputLockDuration,
                  populatePreLevelBoostersStartDelay, populatePreLevelBoostersDelayPerRow,
                  populatePreLevelBoostersAppearDuration, populatePreLevelBoostersAppearTweenEasing,
                  populateBombPreLevelBoosterEffect, populateFireflyPreLevelBoosterEffect);
    VORPEX_FIELDS(fields, toGameScreenCrossFadeDuration, toGameScreenCrossFadeTweenType,
                  toSagaMapCrossFadeDuration, toSagaMapCrossFadeTweenType, starMoveDuration,
                  headerSlideOutDelay, headerSlideOutDuration, sagaMapPathFillDuration,
                  sagaMapPathFillTweenType, sagaMapNodePulsePathFillOverlapDuration, sagaMapNodePulseDuration,
                  sagaMapNodePulseTweenType);
}

} // namespace vorpex
