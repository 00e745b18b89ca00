#pragma once

#include "core/ui/KESPopup.h"
#include "framework/progression/views/levelup/DOVLevelUpElements.h"

namespace vorpex
{

class KESTimerBase;

/// Names the level that the player has reached, and what it brings.
class DOVLevelUpController : public KESPopup<DOVLevelUpElements>
{
public:
    /// The callback is for its button and the back key, and dismisses it.
    void SetData(std::uint32_t levelEarned, const std::shared_ptr<Sprite>& rewardImage,
                 const std::string& rewardText, Listener<> onDone);
    void OverrideLevelText(std::uint32_t level, LocKey key)
    {
        ForEachLayout(&Elements::OverrideLevelText, level, key);
    }
    /// The celebration would be in the list's way.
    void TitleListShown() { ForEachLayout(&Elements::StopSignificantLevelCelebration); }

    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    void Describe(FieldVisitor& fields) override;

private:
    void HandleDialogCloseClicked() const { handleDismissedCallback(); }
    void HandleRefreshUITitle();
    bool LevelUpFrameRateBlocker() const { return true; }

    float delayBeforeAutoProgressionRefresh = 0; // seconds
    bool isSignificant = false;
    std::shared_ptr<KESTimerBase> countdownNewTitle;
    Listener<> handleDismissedCallback;
};

} // namespace vorpex
