#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "game/Forward.h"
#include "game/data/BubblePowerUpDefinitionData.h"

#include <functional>
#include <vector>

namespace vorpex
{

/// The row of power-up buttons, laid out for one kind of screen.
class BubbleGameScreenFooterElements : public KESMultiLayoutElementBase
{
public:
    void DoFirstUpdate();
    void DoUpdate();
    void InitializePowerUps();

    RectTransform& FooterContainer() const { return *footerContainer; }
    /// Null when this layout has none.
    ButtonPowerUp* GetPowerUpButtonForType(BulletBubbleType type) const;
    /// Without telling the session, and without a sound.
    void SetPowerUpButtonToggle(BulletBubbleType type, bool isOn);
    void ToggleOffAllPowerUps(bool playSound);
    void DisableAllPowerUpButtons();
    void UpdatePowerUpInteractivity();
    void CancelAllAnimations();

    // The shown amounts follow the true ones.

    void SyncAllButtonVisualChargeAmount();
    void TweenAllButtonsToCurrentChargeAmount();
    /// Adds the charge to each unlocked power-up of this charge type.
    void AddPowerUpViewCharge(PowerUpChargeType chargeType, float chargeDelta, float delay);
    int GetPowerUpVisualChargeCount(BulletBubbleType type) const; // 0 without a button
    bool IsBecomeChargedEffectPlaying() const;
    bool AreAllPowerUpsUnlocked() const;

    // The glow while few shots are left, and the arrows that introduce power-ups.

    void StartMovesLeftWarningAnimation();
    void CancelMovesLeftWarningAnimation();
    void TryShowPowerupTutorialGuides(bool animate);
    void HideAllPowerupTutorialGuides(bool animate);
    void HidePowerUpTutorialGuideForType(BulletBubbleType type, bool animate);

    void ForceUpdateLayout();
    void SetBannerAdContainerActive(bool isActive);
    void UpdateBannerSize(float height); // canvas units
    void UpdateForColorScheme(const BubbleScreenColorScheme& scheme);

    bool BlocksScreenPoint(Vector2 screenPoint, const Camera& uiCamera) const;
    bool BlocksFooterButtons(Vector2 screenPoint, const Camera& uiCamera) const;

    void Describe(FieldVisitor& fields) override;

private:
    void ForEachButton(const std::function<void(ButtonPowerUp&)>& action) const;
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
