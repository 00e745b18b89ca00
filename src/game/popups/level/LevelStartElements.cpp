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

void LevelStartElements::SetHeaderText(const std::string& argText)
{
    headerText->SetText(argText);
}

void LevelStartElements::SetBodyText(const std::string& argText)
{
    bodyText->SetText(argText);
}

void LevelStartElements::SetPlayButtonText(const std::string& argText)
{
    playButtonText->SetText(argText);
}

void LevelStartElements::SetNumStarsEarned(int argCount)
{
    int number = 0;
    for (const Ref<Image>& star : {leftStarImage, centerStarImage, rightStarImage})
        star->SetOverrideSprite(++number <= argCount ? starFilledSprite : nullptr);
}

void LevelStartElements::SetLevelPreviewTexture(const std::shared_ptr<Texture>& argTexture)
{
    levelPreviewImage->texture = argTexture;
    if (argTexture)
        levelPreviewImage->color = Color::White();
}

void LevelStartElements::SetLevelPreviewAspectRatio(float argWidthByHeight)
{
    if (auto* fitter = levelPreviewImage->Object().GetComponent<KeepAspectRatio>())
        fitter->SetAspectRatio(argWidthByHeight);
}

void LevelStartElements::SetChallengeLevelFireObjectsActive(bool argIsActive)
{
    for (const Ref<SceneObject>& fire : challengeHeaderFireObjectsToDisable)
        fire->SetActive(argIsActive);
}

void LevelStartElements::SetPlayButtonCallback(const Listener<>& argCallback)
{
    playButton->onClick += argCallback;
}

void LevelStartElements::SetExitButtonCallback(const Listener<>& argCallback)
{
    exitButton->onClick += argCallback;
}

void LevelStartElements::Describe(FieldVisitor& fields)
{
    BubbleLevelPopupElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, starFilledSprite, leftStarImage, centerStarImage, rightStarImage,
                           headerText, bodyText, playButtonText, exitButton, playButton, preLevelBoostersView,
                           levelPreviewImage);
    VORPEX_FIELDS(fields, challengeHeaderFireObjectsToDisable, aspectRatioCutoffToDisableFireGraphic);
}

} // namespace vorpex
