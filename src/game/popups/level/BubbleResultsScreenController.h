#pragma once

#include "game/popups/level/BubbleLevelPopup.h"
#include "game/popups/level/BubbleResultsScreenElements.h"

namespace vorpex
{

/// Crowns a won level with its stars, score and coins. The coins are the player's before it shows.
class BubbleResultsScreenController : public BubbleLevelPopup
{
public:
    using Elements = BubbleResultsScreenElements;
    static constexpr std::string_view POPUP_NAME = "Results";

    void SetupButtonActions(Listener<> onReplay, Listener<> onNext);
    /// Called once: when the animation ends or is cut short.
    void SetOnResultsAnimationComplete(Listener<> action)
    {
        delOnResultsAnimationComplete = std::move(action);
    }
    bool IsResultsAnimationRunning() const;
    /// Jumps to the end of the animation.
    void CancelResultsAnimation();
    /// Called once nothing else will open over the popup.
    void LightUpButtons();

    // Both do nothing until the animation is over.
    void OnReplayButtonPressed();
    void OnNextButtonPressed();

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    bool HandleBackButtonPressed() override;

protected:
    // A challenge's flames are silent, and stand behind the stars.
    bool PlaysFireSound() const override { return false; }
    bool NeedsRoomForFire() const override { return false; }

private:
    void OnResultsAnimationComplete() { std::exchange(delOnResultsAnimationComplete, {})(); }
    void Dismiss();

    Listener<> delOnReplayButtonPressed;
    Listener<> delOnNextButtonPressed;
    Listener<> delOnResultsAnimationComplete;
    int numStarsEarned = 0;
    int numCoinsEarned = 0;
};

} // namespace vorpex
