#include "game/popups/level/LevelFailedScreenController.h"

#include "game/audio/BubbleAudioHooks.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/PopupAnalytics.h"
#include "game/session/BubbleGameLogic.h"

namespace vorpex
{
VORPEX_COMPONENT(LevelFailedScreenController);

void LevelFailedScreenController::Init(const KESLayout& argCurrentLayout,
                                       const KESLayout& argSupportedLayouts)
{
    using Self = LevelFailedScreenController;
    BubbleLevelPopup::Init(argCurrentLayout, argSupportedLayouts);
    ForEachLayout(&Elements::Init);
    ForEachLayout(&Elements::SetLevelText, BubbleGameLogic::instance->GetLevelName());
    ForEachLayout(&Elements::SetPowerupState, BubbleInventoryManager::instance->HasAnyPowerUpsAvailable());
    ForEachLayout(&Elements::SetExitButtonCallback, Bind<&Self::OnExitButtonPressed>(*this));
    ForEachLayout(&Elements::SetMapButtonCallback, Bind<&Self::OnMapButtonPressed>(*this));
    ForEachLayout(&Elements::SetReplayButtonCallback, Bind<&Self::OnReplayButtonPressed>(*this));
}

void LevelFailedScreenController::SetupButtonActions(Listener<> argOnExit, Listener<> argOnMap,
                                                     Listener<> argOnReplay)
{
    delOnExitButtonPressed = std::move(argOnExit);
    delOnMapButtonPressed = std::move(argOnMap);
    delOnReplayButtonPressed = std::move(argOnReplay);
}

void LevelFailedScreenController::ViewWillBeShown()
{
    BubbleAudioHooks::instance().PlayLevelFailedPopupAppearSound(IsChallengeLevel());
    BubbleLevelPopup::ViewWillBeShown();
}

void LevelFailedScreenController::DoUpdate(const KESTimeVals& timeVals)
{
    ForEachLayout(&Elements::DoUpdate, timeVals);
}

void LevelFailedScreenController::OnExitButtonPressed()
{
    Leave(delOnExitButtonPressed, BubbleAudioHooks::instance().buttonShortTapSound, "Close");
}

void LevelFailedScreenController::OnMapButtonPressed()
{
    Leave(delOnMapButtonPressed, BubbleAudioHooks::instance().buttonShortTapSound, "Saga Map");
}

void LevelFailedScreenController::OnReplayButtonPressed()
{
    Leave(delOnReplayButtonPressed, BubbleAudioHooks::instance().playButtonSound, "Replay");
}

bool LevelFailedScreenController::HandleBackButtonPressed()
{
    OnExitButtonPressed();
    return true;
}

void LevelFailedScreenController::Leave(const Listener<>& argAction, KESAudioHook& argSound,
                                        std::string_view argOption)
{
    if (!BeginLeaving())
        return;
    argSound.Play();
    LogPopupClicked(POPUP_NAME, argOption);
    BubbleAudioHooks::instance().PlayLevelFailedPopupDismissSound(IsChallengeLevel());
    Dismiss();
    argAction();
}

} // namespace vorpex
