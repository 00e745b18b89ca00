/*
 * Adds a close action, pictures, ornaments and window sounds to the framework's message box.
 * Setters pass their values to the layouts, and those that return the box can be chained. Close
 * serves the button and the dimmer, while the back key goes through the framework's cancel
 * handling.
 */
#include "game/popups/messages/BubbleMessageBoxController.h"

#include "core/containers/KESLogger.h"
#include "game/audio/BubbleAudioHooks.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleMessageBoxController);

void BubbleMessageBoxController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    DOVMessageBoxController::Init(currentLayout, supportedLayouts);
    ForEachLayout(&Elements::SetCloseButtonCallback, Bind<&BubbleMessageBoxController::Close>(*this));
}

BubbleMessageBoxController& BubbleMessageBoxController::SetOnCloseAction(Listener<> action)
{
    onCloseAction = std::move(action);
    return *this;
}

BubbleMessageBoxController& BubbleMessageBoxController::SetSpriteImage(const std::string& imageName)
{
    const auto sprite = LoadImage(imageName);
    // A missing picture is logged but doesn't stop the box: the null goes on to the elements,
    // which ignore it.
    if (!sprite)
        KESLogger::LogErrorFormat("Messagebox sprite image \"{0}\" not found!", imageName);
    return SetSpriteImage(sprite);
}

BubbleMessageBoxController& BubbleMessageBoxController::SetSpriteImage(const std::shared_ptr<Sprite>& sprite)
{
    ForEachLayout(&Elements::SetSpriteImage, sprite);
    return *this;
}

BubbleMessageBoxController&
BubbleMessageBoxController::SetTMPSpriteAssetForMainText(const std::shared_ptr<SpriteSet>& spriteAsset)
{
    ForEachLayout(&Elements::SetMainTextSprites, spriteAsset);
    return *this;
}

void BubbleMessageBoxController::SetBackgroundDetailsActive(bool isActive)
{
    ForEachLayout(&Elements::SetBackgroundDetailsActive, isActive);
}

void BubbleMessageBoxController::SetGodRaysActive(bool isActive)
{
    ForEachLayout(&Elements::SetGodRaysActive, isActive);
}

void BubbleMessageBoxController::ViewWillBeShown()
{
    DOVMessageBoxController::ViewWillBeShown();
    BubbleAudioHooks::instance().windowInSound.Play();
}

void BubbleMessageBoxController::ViewWillBeDismissed()
{
    DOVMessageBoxController::ViewWillBeDismissed();
    BubbleAudioHooks::instance().windowOutSound.Play();
}

bool BubbleMessageBoxController::HandleBackButtonPressed()
{
    // Filled in at the key press, not in SetOnCloseAction, so the order in which a caller sets the
    // two actions doesn't matter. A cancel action that is already set stays.
    if (!CancelAction())
        SetCancelAction(onCloseAction);
    return DOVMessageBoxController::HandleBackButtonPressed();
}

void BubbleMessageBoxController::Close()
{
    // The action depends on Dismiss succeeding, so a refused dismissal runs nothing. If both
    // actions are set, the close action wins.
    if (Dismiss())
        (onCloseAction ? onCloseAction : CancelAction())();
}

} // namespace vorpex
