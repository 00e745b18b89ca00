/*
 * Shows, hides and places the button that opens the highest unlocked level. Alpha and input are
 * handled apart: the canvas group's alpha may fade, while input is switched at one moment. Both
 * the immediate and the fading way pass through SetAlphaImmediately, which drops the running fade
 * before anything else touches the alpha.
 */
#include "game/map/hud/BubbleSagaMapFooterElements.h"

#include "core/device/KESAppScreenManager.h"
#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/tween/ValueTweeners.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/map/BubbleSagaMap.h"
#include "game/session/BubbleGameLogic.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleSagaMapFooterElements);

void BubbleSagaMapFooterElements::DoFirstUpdate()
{
    currentLevelButton->onClick.Set(Bind<&BubbleSagaMapFooterElements::OnCurrentLevelButtonClicked>(*this));
    // One bound listener serves for both removing and adding, so that the removal matches what an
    // earlier run has added.
    const auto onResize = Bind<&BubbleSagaMapFooterElements::OnScreenSizeChanged>(*this);
    KESAppScreenManager::instance->onScreenSizeChanged -= onResize; // the first update may run twice
    KESAppScreenManager::instance->onScreenSizeChanged += onResize;
}

void BubbleSagaMapFooterElements::ShowCurrentLevelButton(bool animate)
{
    // Taken anew each time, as the highest level or the room for the tray may have changed while
    // the button was hidden.
    UpdateCurrentLevelButtonPosition();
    UpdateCurrentLevelButtonText();
    if (animate)
        return TweenCurrentButtonGroupAlphaTo(1, {*this, [this] { SetInteractable(true); }});
    SetAlphaImmediately(1);
    SetInteractable(true);
}

void BubbleSagaMapFooterElements::HideCurrentLevelButton(bool animate)
{
    // Input ends before the fade begins, so a button that is fading out can't be pressed.
    SetInteractable(false);
    if (animate)
        TweenCurrentButtonGroupAlphaTo(0);
    else
        SetAlphaImmediately(0);
}

void BubbleSagaMapFooterElements::ToggleScreenImmediately(bool isShown)
{
    if (isShown)
        ShowCurrentLevelButton(false);
    else
        HideCurrentLevelButton(false);
}

void BubbleSagaMapFooterElements::UpdateCurrentLevelButtonText()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    currentLevelButtonText->SetText(session.GetLevelName(session.HighestUnlockedLevelIndex()));
}

void BubbleSagaMapFooterElements::UpdateCurrentLevelButtonPosition()
{
    // Starts from the fixed offset and not from the present position, so repeated calls don't add
    // up: an offset of 40 and a tray of 100 give 140 each time.
    RectTransformExtensions::SetAnchoredPositionY(
        GetCurrentLevelButtonRectTransform(),
        currentButtonYOffset + BubbleUIManager::gameInstance()->GetRoomForCrossPromoTray());
}

RectTransform& BubbleSagaMapFooterElements::GetCurrentLevelButtonRectTransform() const
{
    return currentLevelButton->GetRectTransform();
}

void BubbleSagaMapFooterElements::SetInteractable(bool isInteractable)
{
    currentLevelButtonGroup->SetInteractable(isInteractable);
    currentLevelButtonGroup->takesTouches = isInteractable;
}

void BubbleSagaMapFooterElements::SetAlphaImmediately(float alpha)
{
    // The old fade has to go first, or its next step would overwrite this alpha.
    RemoveAndForget(currentLevelButtonGroupAlphaTween);
    currentLevelButtonGroup->alpha = alpha;
}

void BubbleSagaMapFooterElements::TweenCurrentButtonGroupAlphaTo(float alpha, const Listener<>& onComplete)
{
    // Setting the alpha to its own value looks idle, but it drops the running fade. The new one
    // then starts where that stood: a fade-in stopped at 0.6 fades out from 0.6, without a jump.
    SetAlphaImmediately(currentLevelButtonGroup->alpha);
    const BubbleUIAnimationParameters& parameters = BubbleUIAnimationParameters::instance();
    currentLevelButtonGroupAlphaTween =
        KESCanvasGroupAlphaTweener::Create(currentLevelButtonGroup->alpha, alpha, currentLevelButtonGroup,
                                           {.duration = parameters.currentLevelButtonFadeDuration,
                                            .delay = parameters.currentLevelButtonFadeDelay,
                                            .onComplete = onComplete});
    currentLevelButtonGroupAlphaTween->Start();
}

void BubbleSagaMapFooterElements::OnCurrentLevelButtonClicked()
{
    // While the map accepts no choice, the tap has no effect and the button stays.
    if (!BubbleSagaMap::instance()->MayChooseLevel())
        return;
    // Hiding cuts the input at once, so a second tap during the fade can't ask for the popup
    // again.
    HideCurrentLevelButton(true);
    BubbleUIManager::gameInstance()->ShowLevelSelectPopupOverMap(
        BubbleGameLogic::instance->HighestUnlockedLevelIndex());
}

void BubbleSagaMapFooterElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, currentLevelButton, currentLevelButtonGroup, currentLevelButtonText);
    VORPEX_FIELDS(fields, currentButtonYOffset);
}

} // namespace vorpex
