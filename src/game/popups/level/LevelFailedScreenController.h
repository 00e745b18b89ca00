// Closes a lost level: back to the map, or once more with boosters.
#pragma once

#include "game/popups/level/BubbleLevelPopup.h"
#include "game/popups/level/LevelFailedScreenElements.h"

namespace vorpex
{
class KESAudioHook;

class LevelFailedScreenController : public BubbleLevelPopup
{
public:
    using Elements = LevelFailedScreenElements;
    static constexpr std::string_view POPUP_NAME = "Level Failed";

    /// One of them runs, right after the popup has begun to leave.
    void SetupButtonActions(Listener<> argOnExit, Listener<> argOnMap, Listener<> argOnReplay);

    void OnExitButtonPressed();
    void OnMapButtonPressed();
    void OnReplayButtonPressed();

    void Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts) override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ViewWillBeShown() override;
    bool HandleBackButtonPressed() override;

private:
    void Leave(const Listener<>& argAction, KESAudioHook& argSound, std::string_view argOption);

    Listener<> delOnExitButtonPressed;
    Listener<> delOnMapButtonPressed;
    Listener<> delOnReplayButtonPressed;
};

} // namespace vorpex
