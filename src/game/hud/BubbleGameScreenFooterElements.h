// The row of power-up buttons, laid out for one kind of screen.
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "game/Forward.h"
#include "game/data/BubblePowerUpDefinitionData.h"

#include <functional>
#include <vector>

namespace vorpex
{

class BubbleGameScreenFooterElements : public KESMultiLayoutElementBase
{
public:
    void DoFirstUpdate();
    void DoUpdate();
    void InitializePowerUps();

    RectTransform& FooterContainer() const { return *footerContainer; }
    /// Null when this layout has none.
    ButtonPowerUp* GetPowerUpButtonForType(BulletBubbleType argType) const;
    /// Without telling the session, and without a sound.
    void SetPowerUpButtonToggle(BulletBubbleType argType, bool argIsOn);
    void ToggleOffAllPowerUps(bool argPlaySound);
    void DisableAllPowerUpButtons();
    void UpdatePowerUpInteractivity();
    void CancelAllAnimations();

    // The shown amounts follow the true ones.

    void SyncAllButtonVisualChargeAmount();
    void TweenAllButtonsToCurrentChargeAmount();
    /// Adds the charge to each unlocked power-up of this charge type.
    void AddPowerUpViewCharge(PowerUpChargeType argChargeType, float argChargeDelta, float argDelay);
    int GetPowerUpVisualChargeCount(BulletBubbleType argType) const; // 0 without a button
    bool IsBecomeChargedEffectPlaying() const;
    bool AreAllPowerUpsUnlocked() const;

    // The glow while few shots are left, and the arrows that introduce power-ups.

    void StartMovesLeftWarningAnimation();
    void CancelMovesLeftWarningAnimation();
    void TryShowPowerupTutorialGuides(bool argAnimate);
    void HideAllPowerupTutorialGuides(bool argAnimate);
    void HidePowerUpTutorialGuideForType(BulletBubbleType argType, bool argAnimate);

    void ForceUpdateLayout();
    void SetBannerAdContainerActive(bool argIsActive);
    void UpdateBannerSize(float argHeight); // canvas units
    void UpdateForColorScheme(const BubbleScreenColorScheme& argScheme);

    bool BlocksScreenPoint(Vector2 argScreenPoint, const Camera& argUICamera) const;
    bool BlocksFooterButtons(Vector2 argScreenPoint, const Camera& argUICamera) const;

    void Describe(FieldVisitor& fields) override;

private:
    void ForEachButton(const std::function<void(ButtonPowerUp&)>& argAction) const;
    void FitButtonsIntoRow();
    bool IsUpright() const;
    /// The shooter stands in the row of buttons, which make room for it.
    bool IsShooterInButtonRow() const;

    std::vector<Ref<ButtonPowerUp>> buttonPowerUps;
    Ref<RectTransform> footerContainer;
    Ref<LayoutElement> footerContainerLayoutElement;
    Ref<ToggleGroup> toggleGroup;              // at most one power-up is selected
    Ref<RectTransform> powerUpLayoutSeparator; // the space between the buttons, for the shooter or the board
    float separatorWidth = 0;                  // as its template has it
    Ref<LayoutElement> bannerAdContainer;
    Ref<Image> backgroundImage;
};

} // namespace vorpex
