#include "game/popups/messages/BubbleMessageBoxController.h"

#include "core/containers/KESLogger.h"
#include "game/audio/BubbleAudioHooks.h"

namespace vorpex
{
VORPEX_COMPONENT(BubbleMessageBoxController);

void BubbleMessageBoxController::Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts)
{
    DOVMessageBoxController::Init(argCurrentLayout, argSupportedLayouts);
    ForEachLayout(&Elements::SetCloseButtonCallback, Bind<&BubbleMessageBoxController::Close>(*this));
}

BubbleMessageBoxController& BubbleMessageBoxController::SetOnCloseAction(Listener<> argAction)
{
    onCloseAction = std::move(argAction);
    return *this;
}

BubbleMessageBoxController& BubbleMessageBoxController::SetSpriteImage(const std::string& argImageName)
{
    const auto sprite = LoadImage(argImageName);
    if (!sprite)
        KESLogger::LogErrorFormat("Messagebox sprite image \"{0}\" not found!", argImageName);
    return SetSpriteImage(sprite);
}

BubbleMessageBoxController&
BubbleMessageBoxController::SetSpriteImage(const std::shared_ptr<Sprite>& argSprite)
{
    ForEachLayout(&Elements::SetSpriteImage, argSprite);
    return *this;
}

BubbleMessageBoxController&
BubbleMessageBoxController::SetTMPSpriteAssetForMainText(const std::shared_ptr<SpriteSet>& argSpriteAsset)
{
    ForEachLayout(&Elements::SetMainTextSprites, argSpriteAsset);
    return *this;
}

void BubbleMessageBoxController::SetBackgroundDetailsActive(bool argIsActive)
{
    ForEachLayout(&Elements::SetBackgroundDetailsActive, argIsActive);
}

void BubbleMessageBoxController::SetGodRaysActive(bool argIsActive)
{
    ForEachLayout(&Elements::SetGodRaysActive, argIsActive);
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
    if (!CancelAction())
        SetCancelAction(onCloseAction);
    return DOVMessageBoxController::HandleBackButtonPressed();
}

void BubbleMessageBoxController::Close()
{
    if (Dismiss())
        (onCloseAction ? onCloseAction : CancelAction())();
}

} // namespace vorpex
