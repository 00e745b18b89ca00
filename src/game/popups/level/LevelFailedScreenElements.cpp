/*
 * Fills in and wires one layout of the popup after a lost level: its texts, two sets of
 * decorations, three buttons and the boosters view. The setters write straight through references
 * that Describe lists as required, so they don't check for null. Init has to run before DoUpdate,
 * as both simply drive the boosters view.
 */
#include "game/popups/level/LevelFailedScreenElements.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "game/popups/boosters/BubblePreLevelBoostersView.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(LevelFailedScreenElements);

void LevelFailedScreenElements::Init()
{
    preLevelBoostersView->Init();
}

void LevelFailedScreenElements::DoUpdate(const KESTimeVals& timeVals)
{
    preLevelBoostersView->DoUpdate(timeVals);
}

void LevelFailedScreenElements::SetLevelText(const std::string& text)
{
    levelTextField->SetText(text);
}

void LevelFailedScreenElements::SetPowerupState(bool hasPowerUps)
{
    tryAgainTextField->SetText(LocStringExtentions::Get(LocKey::OUT_OF_BUBBLES_POPUP_BODY));
    // The two sets get opposite states, so exactly one is switched on after the call; the text
    // above is the same either way.
    standardDecorations->SetActive(!hasPowerUps);
    powerupDecorations->SetActive(hasPowerUps);
}

void LevelFailedScreenElements::SetExitButtonCallback(const Listener<>& callback)
{
    // Adds a listener to the button and leaves those already there in place.
    exitButton->onClick += callback;
}

void LevelFailedScreenElements::SetMapButtonCallback(const Listener<>& callback)
{
    mapButton->onClick += callback;
}

void LevelFailedScreenElements::SetReplayButtonCallback(const Listener<>& callback)
{
    largeReplayButton->onClick += callback;
}

void LevelFailedScreenElements::Describe(FieldVisitor& fields)
{
    BubbleLevelPopupElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, levelTextField, tryAgainTextField, standardDecorations, powerupDecorations,
                           exitButton, mapButton, largeReplayButton, preLevelBoostersView);
}

} // namespace vorpex
