#pragma once

#include "game/popups/level/BubbleContinueScreenElements.h"
#include "game/popups/level/BubbleLevelPopup.h"

namespace vorpex
{

/// When the shots have run out: more of them for coins or for a video. Closing it loses the level.
class BubbleContinueScreenController : public BubbleLevelPopup
{
public:
    using Elements = BubbleContinueScreenElements;
    static constexpr const char* POPUP_NAME_FOR_ANALYTICS = "RVMoreBubbles";

    void SetShowRVButton(bool isShown) { ForEachLayout(&Elements::SetShowRVButton, isShown); }

    void OnExitButtonPressed();
    void OnContinueWithCoinsPressed();
    void OnMoreBubblesButtonPressed();

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void ViewWillBeShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;

private:
    // Videos need no popup: a video can begin when the player has bought shots and plays on.
    static void HandleVideoFinished(bool isRewarded);
    static void GrantShots(int shots);
    static inline Ref<BubbleContinueScreenController> latest; // also while it leaves

    // What to do after the popup has left.
    bool endsTheGame = false;
    int grantedShots = 0;
};

} // namespace vorpex
