/*
 * Passes each change to the button below the map on to the elements of every layout, so that a
 * layout that comes into view later is already up to date. Questions about its rectangle go to the
 * displayed layout alone.
 */
#include "game/map/hud/BubbleSagaMapFooterController.h"

#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleSagaMapFooterController);

void BubbleSagaMapFooterController::DoFirstUpdate()
{
    ForEachLayout(&Elements::DoFirstUpdate);
}

void BubbleSagaMapFooterController::ToggleScreenImmediately(bool isShown)
{
    // The elements come first, so that the button has its final alpha before the object appears.
    ForEachLayout(&Elements::ToggleScreenImmediately, isShown);
    Object().SetActive(isShown);
}

void BubbleSagaMapFooterController::ShowCurrentLevelButton()
{
    ForEachLayout(&Elements::ShowCurrentLevelButton, true);
}

void BubbleSagaMapFooterController::HideCurrentLevelButton(bool animate)
{
    ForEachLayout(&Elements::HideCurrentLevelButton, animate);
}

void BubbleSagaMapFooterController::UpdateCurrentLevelButtonText()
{
    ForEachLayout(&Elements::UpdateCurrentLevelButtonText);
}

void BubbleSagaMapFooterController::UpdateCurrentLevelButtonPosition()
{
    ForEachLayout(&Elements::UpdateCurrentLevelButtonPosition);
}

float BubbleSagaMapFooterController::GetCurrentLevelButtonHeight() const
{
    // Measured on the displayed layout, so the result may differ after a change of layout.
    return GetCurrentLevelButtonRectTransform().Size().y;
}

RectTransform& BubbleSagaMapFooterController::GetCurrentLevelButtonRectTransform() const
{
    return DisplayedLayout().GetCurrentLevelButtonRectTransform();
}

} // namespace vorpex
