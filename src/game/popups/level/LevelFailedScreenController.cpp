/*
 * Shows that the level is lost and offers to close, go to the map or replay. The three buttons
 * differ in listener, sound and analytics name, and all go through Leave, which lets one choice
 * through. What a choice leads to is decided by the listeners from SetupButtonActions, so the
 * popup itself starts no level and opens no map.
 */
#include "game/popups/level/LevelFailedScreenController.h"

#include "game/audio/BubbleAudioHooks.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/PopupAnalytics.h"
#include "game/session/BubbleGameLogic.h"

namespace vorpex
{

VORPEX_COMPONENT(LevelFailedScreenController);

void LevelFailedScreenController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    using Self = LevelFailedScreenController;
    BubbleLevelPopup::Init(currentLayout, supportedLayouts);
    ForEachLayout(&Elements::Init);
    ForEachLayout(&Elements::SetLevelText, BubbleGameLogic::instance->GetLevelName());
    // Read once, so a power-up gained while the popup is open doesn't change what it shows.
    ForEachLayout(&Elements::SetPowerupState, BubbleInventoryManager::instance->HasAnyPowerUpsAvailable());
    ForEachLayout(&Elements::SetExitButtonCallback, Bind<&Self::OnExitButtonPressed>(*this));
    ForEachLayout(&Elements::SetMapButtonCallback, Bind<&Self::OnMapButtonPressed>(*this));
    ForEachLayout(&Elements::SetReplayButtonCallback, Bind<&Self::OnReplayButtonPressed>(*this));
}

void LevelFailedScreenController::SetupButtonActions(Listener<> onExit, Listener<> onMap, Listener<> onReplay)
{
    delOnExitButtonPressed = std::move(onExit);
    delOnMapButtonPressed = std::move(onMap);
    delOnReplayButtonPressed = std::move(onReplay);
}

void LevelFailedScreenController::ViewWillBeShown()
{
    BubbleAudioHooks::instance().PlayLevelFailedPopupAppearSound(IsChallengeLevel());
    BubbleLevelPopup::ViewWillBeShown();
}

// Passes time to all layouts, not just the displayed one, so none lags behind after a change of
// layout.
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

// Back acts as the exit button, and returns true even if another choice has already been made and
// Leave ignores this one.
bool LevelFailedScreenController::HandleBackButtonPressed()
{
    OnExitButtonPressed();
    return true;
}

// The first choice sets the leaving flag, and later taps return before any sound, log entry or
// listener. The listener is called last, after Dismiss, so what it opens comes after this popup
// has been told to go.
void LevelFailedScreenController::Leave(const Listener<>& action, KESAudioHook& sound,
                                        std::string_view option)
{
    if (!BeginLeaving())
        return;
    sound.Play();
    LogPopupClicked(POPUP_NAME, option);
    BubbleAudioHooks::instance().PlayLevelFailedPopupDismissSound(IsChallengeLevel());
    Dismiss();
    action();
}

} // namespace vorpex
