/*
 * Declares a single mark of the trophy meter, which DOVTrophyMeterView drives with the month, the
 * decoration and the crown requirement.
 */
#pragma once

#include "framework/daily/Forward.h"
#include "framework/daily/archive/DOVDailyChallengeDayRecord.h"
#include "platform/scene/Clip.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// One of the three marks on the trophy meter.
class DOVTrophyMeterTrophy : public Component
{
public:
    DOVDailyChallengeTrophyType trophyType() const { return _trophyType; }
    void SetState(int month, bool isDecorated);
    void SetCrownRequirement(int crowns);
    // Played without a check because the clip is a required field, unlike the two optional ones
    // below.
    void PlayEarnedAnimation() { stateTransitionAnimation->Play(); }
    void UnloadResources();

    void Describe(FieldVisitor& fields) override;

private:
    // Bronze is just the default. The meter asks each mark for this type to look up its
    // requirement, so it must match the mark's place.
    DOVDailyChallengeTrophyType _trophyType = DOVDailyChallengeTrophyType::Bronze;
    Ref<TextLabel> crownRequirementLabel;
    Ref<ClipPlayer> stateTransitionAnimation;
    Ref<DOVTrophyViewProxy> trophyView; // optional
    Ref<SceneObject> decorativeEffects; // optional
};

} // namespace vorpex
