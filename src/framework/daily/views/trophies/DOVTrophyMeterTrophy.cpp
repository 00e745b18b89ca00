/*
 * Displays one mark of the trophy meter: a trophy picture for the month, the crowns it takes, and
 * optional effects. The trophy type comes from a described field, not from SetState, so a mark
 * keeps its type while the month changes.
 */
#include "framework/daily/views/trophies/DOVTrophyMeterTrophy.h"

#include "framework/daily/views/trophies/DOVTrophyMonthView.h"
#include "framework/daily/views/trophies/DOVTrophyViewProxy.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVTrophyMeterTrophy);

void DOVTrophyMeterTrophy::SetState(int month, bool isDecorated)
{
    // The picture and the effects are checked separately, since a mark may have either one without
    // the other. A type outside Bronze to Gold is logged by the conversion and loaded as None.
    if (trophyView)
        trophyView->LoadTrophy(month, DOVTrophyMonthView::ConvertDailyChallengeTrophyToViewColor(_trophyType),
                               false);
    if (decorativeEffects)
        decorativeEffects->SetActive(isDecorated);
}

void DOVTrophyMeterTrophy::SetCrownRequirement(int crowns)
{
    crownRequirementLabel->SetText(std::to_string(crowns));
}

void DOVTrophyMeterTrophy::UnloadResources()
{
    if (trophyView)
        trophyView->UnloadResources();
}

void DOVTrophyMeterTrophy::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("trophyType", _trophyType);
    VORPEX_REQUIRED_FIELDS(fields, crownRequirementLabel, stateTransitionAnimation);
    VORPEX_FIELDS(fields, trophyView, decorativeEffects);
}

} // namespace vorpex
