#pragma once

#include "game/popups/level/BubbleLevelPopup.h"
#include "game/popups/level/LevelFailedScreenElements.h"

namespace vorpex
{

class KESAudioHook;

/// Closes a lost level: back to the map, or once more with boosters.
class LevelFailedScreenController : public BubbleLevelPopup
{
public:
    using Elements = LevelFailedScreenElements;
    static constexpr std::string_view POPUP_NAME = "Level Failed";

    /// One of them runs, right after the popup has begun to leave.
    void SetupButtonActions(Listener<> onExit, Listener<> onMap, Listener<> onReplay);

    void OnExitButtonPressed();
    void OnMapButtonPressed();
    void OnReplayButtonPressed();

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ViewWillBeShown() override;
    bool HandleBackButtonPressed() override;

private:
    void Leave(const Listener<>& action, KESAudioHook& sound, std::string_view option);

    Listener<> delOnExitButtonPressed;
    Listener<> delOnMapButtonPressed;
    Listener<> delOnReplayButtonPressed;
};

} // namespace vorpex
