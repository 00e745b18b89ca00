/*
 * Puts content into one layout of the popup before a level and hooks up its play and close
 * buttons. The controller pushes texts, stars and the board's picture in through the setters;
 * nothing is computed or kept here beyond the widgets themselves. Init and DoUpdate pass on to the
 * boosters view.
 */
#include "game/popups/level/LevelStartElements.h"

#include "game/popups/boosters/BubblePreLevelBoostersView.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/layout/Fitters.h"

namespace vorpex
{

VORPEX_COMPONENT(LevelStartElements);

void LevelStartElements::Init()
{
    preLevelBoostersView->Init();
}

void LevelStartElements::DoUpdate(const KESTimeVals& timeVals)
{
    preLevelBoostersView->DoUpdate(timeVals);
}

void LevelStartElements::SetHeaderText(const std::string& text)
{
    headerText->SetText(text);
}

void LevelStartElements::SetBodyText(const std::string& text)
{
    bodyText->SetText(text);
}

void LevelStartElements::SetPlayButtonText(const std::string& text)
{
    playButtonText->SetText(text);
}

void LevelStartElements::SetNumStarsEarned(int count)
{
    int number = 0;
    // Stars fill from the left. With a count of 2, numbers 1 and 2 get the filled sprite and
    // number 3 gets null, which removes an override left by an earlier call.
    for (const Ref<Image>& star : {leftStarImage, centerStarImage, rightStarImage})
        star->SetOverrideSprite(++number <= count ? starFilledSprite : nullptr);
}

void LevelStartElements::SetLevelPreviewTexture(const std::shared_ptr<Texture>& texture)
{
    levelPreviewImage->texture = texture;
    // White shows the texture untinted. With null the colour stays as it was.
    if (texture)
        levelPreviewImage->color = Color::White();
}

void LevelStartElements::SetLevelPreviewAspectRatio(float widthByHeight)
{
    // The fitter is optional; without one the image keeps the shape its layout gives it.
    if (auto* fitter = levelPreviewImage->Object().GetComponent<KeepAspectRatio>())
        fitter->SetAspectRatio(widthByHeight);
}

void LevelStartElements::SetChallengeLevelFireObjectsActive(bool isActive)
{
    for (const Ref<SceneObject>& fire : challengeHeaderFireObjectsToDisable)
        fire->SetActive(isActive);
}

void LevelStartElements::SetPlayButtonCallback(const Listener<>& callback)
{
    playButton->onClick += callback;
}

void LevelStartElements::SetExitButtonCallback(const Listener<>& callback)
{
    exitButton->onClick += callback;
}

void LevelStartElements::Describe(FieldVisitor& fields)
{
    BubbleLevelPopupElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, starFilledSprite, leftStarImage, centerStarImage, rightStarImage,
                           headerText, bodyText, playButtonText, exitButton, playButton, preLevelBoostersView,
                           levelPreviewImage);
    // The list may stay empty, which makes the fire switch do nothing, and the cutoff keeps its
    // default if none is given.
    VORPEX_FIELDS(fields, challengeHeaderFireObjectsToDisable, aspectRatioCutoffToDisableFireGraphic);
}

} // namespace vorpex
