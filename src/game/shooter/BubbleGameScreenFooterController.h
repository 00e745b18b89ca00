// The strip below the shooter: the power-up buttons, with their shots drawn over them in the game's world.
#pragma once

#include "core/ui/KESMultiLayoutUI.h"
#include "game/Forward.h"
#include "game/session/SessionStage.h"

namespace vorpex
{

/// What changes its looks goes to every layout; only the displayed one is animated.
class BubbleGameScreenFooterController : public KESMultiLayoutUIBase, public SessionFooter
{
public:
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;

    void SetupForNewBoard();
    void SetupForResumedGame();
    void HandleScreenSizeChanged();
    void ForceUpdateLayouts();
    /// The displayed layout's strip; null before Init.
    RectTransform* FooterContainer() const;

    // The shots over the buttons.
    void TogglePowerUpButtonBulletsVisibility(bool argIsVisible);
    void SetPowerUpsAlpha(float argAlpha);
    /// Where shots and charges fly to; null for a type without a button.
    Transform* GetPowerUpBulletViewContainerForType(BulletBubbleType argType) const;

    // What the player may do.
    void UpdatePowerUpInteractivity();
    void DisablePowerUps();
    void CancelAllAnimations();

    // Charges from popped and dropped bubbles.
    void AddPowerUpViewChargeForPops(float argChargeDelta, float argDelay);
    void AddPowerUpViewChargeForDrops(float argChargeDelta, float argDelay);
    /// The power-up has just got its first charge, or its button still celebrates that.
    bool HasJustBecomeCharged(BulletBubbleType argType) const;

    void HideAllPowerupTutorialGuides(bool argAnimate);
    void HidePowerUpTutorialGuideForType(BulletBubbleType argType, bool argAnimate);

    // What the session asks.
    void OnPowerUpToggled(bool argToggled, BulletBubbleType argPowerUpType) override;
    void UpdatePowerUpViewCharge(bool argAnimate) override;
    void RefreshPowerUpButtonsChargeState() override;
    void TurnPowerUpsOff(bool argPlaySound) override;
    void TryShowPowerupTutorialGuides(bool argAnimate) override;
};

} // namespace vorpex
