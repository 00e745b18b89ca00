/*
 * Registers the timings and effects of the level preview and the pre-level boosters as a data
 * asset. The registration is a static object, so no other code has to call it. Describe writes the
 * field names out by hand: renaming a member leaves the name that the visitor sees unchanged, and
 * a new member stays unknown to it until it gets a line here.
 */
#include "game/screens/BubbleScreenTransitionAnimationParameters.h"

#include "platform/scene/Template.h"

namespace vorpex
{
static const RegisterDataAsset<BubbleScreenTransitionAnimationParameters>
    registration("BubbleScreenTransitionAnimationParameters");

void BubbleScreenTransitionAnimationParameters::Describe(FieldVisitor& fields)
{
    fields("levelPreviewScrollStartDelay", levelPreviewScrollStartDelay);
    fields("levelPreviewScrollSpeed", levelPreviewScrollSpeed);
    fields("levelPreviewMaxDuration", levelPreviewMaxDuration);
    fields("levelPreviewScrollBlendedCurve", levelPreviewScrollBlendedCurve);
    fields("levelPreviewSkipInputLockDuration", levelPreviewSkipInputLockDuration);
    fields("populatePreLevelBoostersStartDelay", populatePreLevelBoostersStartDelay);
    fields("populatePreLevelBoostersDelayPerRow", populatePreLevelBoostersDelayPerRow);
    fields("populatePreLevelBoostersAppearDuration", populatePreLevelBoostersAppearDuration);
    fields("populatePreLevelBoostersAppearTweenEasing", populatePreLevelBoostersAppearTweenEasing);
    fields("populateBombPreLevelBoosterEffect", populateBombPreLevelBoosterEffect);
    fields("populateFireflyPreLevelBoosterEffect", populateFireflyPreLevelBoosterEffect);
}

} // namespace vorpex
