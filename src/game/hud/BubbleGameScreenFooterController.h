// The strip below the shooter: the power-up buttons, with their shots drawn over them in the game's world.
#pragma once

#include "core/ui/KESMultiLayoutUI.h"
#include "game/Forward.h"
#include "game/hud/BubbleGameScreenFooterElements.h"
#include "game/session/stage/SessionFooter.h"
#include "platform/base/OrderedMap.h"

namespace vorpex
{

/// What changes its looks goes to every layout; only the displayed one is animated.
class BubbleGameScreenFooterController : public KESMultiLayoutUI<BubbleGameScreenFooterElements>,
                                         public SessionFooter
{
public:
    /// The interface manager's footer; null without a manager.
    static Ref<BubbleGameScreenFooterController> instance();

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;

    void SetupForNewBoard();
    void SetupForResumedGame();
    void HandleScreenSizeChanged();
    void ForceUpdateLayouts();
    void ShowBannerAd() { SetBannerSpaceShown(true); }
    void HideBannerAd() { SetBannerSpaceShown(false); }
    void UpdateBannerSize(float height); // canvas units
    void UpdateForColorScheme(const BubbleScreenColorScheme& scheme);
    /// The displayed layout's strip; null before Init.
    RectTransform* FooterContainer() const;
    bool BlocksScreenPoint(Vector2 screenPoint, const Camera& uiCamera) const;
    bool BlocksFooterButtons(Vector2 screenPoint, const Camera& uiCamera) const;

    // The shots over the buttons.

    void SyncPowerUpButtonBulletViews();
    /// Moves the shots to where their buttons are at this moment.
    void SyncPowerUpButtonBulletContainerPositions();
    void TogglePowerUpButtonBulletsVisibility(bool isVisible);
    void SetPowerUpsAlpha(float alpha);
    /// Where shots and charges fly to; null for a type without a button.
    Transform* GetPowerUpBulletViewContainerForType(BulletBubbleType type) const;

    // What the player may do.

    void UpdatePowerUpInteractivity();
    void DisablePowerUps();
    void CancelAllAnimations();
    void CheckForMovesLeftWarningAnimation();

    // Charges from popped and dropped bubbles.

    void AddPowerUpViewChargeForPops(float chargeDelta, float delay);
    void AddPowerUpViewChargeForDrops(float chargeDelta, float delay);
    /// The buttons of this type show the inventory's amount at once.
    void SyncPowerUpChargeCountsForType(BulletBubbleType type);
    // After the inventory's progress was emptied or filled from outside the game.
    void ResetAllPowerUpChargeProgresses() { UpdatePowerUpViewCharge(true); }
    void MaxOutAllPowerUpChargeProgresses() { UpdatePowerUpViewCharge(true); }
    /// The power-up has just got its first charge, or its button still celebrates that.
    bool HasJustBecomeCharged(BulletBubbleType type) const;

    void HideAllPowerupTutorialGuides(bool animate);
    void HidePowerUpTutorialGuideForType(BulletBubbleType type, bool animate);

    // Called by the level session.

    void OnPowerUpToggled(bool toggled, BulletBubbleType powerUpType) override;
    void UpdatePowerUpViewCharge(bool animate) override;
    void RefreshPowerUpButtonsChargeState() override { UpdatePowerUpViewCharge(false); }
    void TurnPowerUpsOff(bool playSound) override;
    void TryShowPowerupTutorialGuides(bool animate) override;

private:
    bool IsDisplayed(const BubbleGameScreenFooterElements& layout) const;
    void Cleanup();
    void InitializePowerUps();
    void MakeBulletContainers();
    void SetBannerSpaceShown(bool isShown);

    struct PowerUpBullet {
        Ref<Transform> container; // follows the button
        Ref<BulletBubbleView> view;
    };
    Ref<Transform> powerUpBulletViewContainerParent; // below the game's camera
    OrderedMap<BulletBubbleType, PowerUpBullet> powerUpBullets;
};

} // namespace vorpex
