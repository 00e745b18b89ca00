#pragma once

#include "engine/bubbles/BulletBubble.h"
#include "game/Forward.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

#include <memory>
#include <vector>

namespace vorpex
{

class BubblePowerUpDefinitionData;
class BubblePowerUpItemData;

/// The footer's button of one power-up: how far it has charged, how many shots are ready, and whether the
/// next shot will be one of them. Power-ups are either charged by popped or dropped bubbles, or bought with
/// coins. The inventory knows the true amounts. The button shows its own, which lag behind while charges fly
/// in.
class ButtonPowerUp : public Component
{
public:
    static constexpr float POWER_UP_BULLET_WORLD_POS_Z = -3;
    /// The meter stops at 95 % until the charge is full.
    static constexpr float POWER_UP_THRESHOLD_GAP_FILL_AMOUNT = 0.95f;

    BulletBubbleType GetBulletBubbleType() const { return bulletBubbleType; }
    bool IsPowerUpToggled() const { return isPowerUpToggled; }
    bool IsPowerUpLocked() const { return powerUpLocked; }
    /// The area that takes touches.
    RectTransform& BlockingRectTransform() const;

    void DoFirstUpdate();
    void DoUpdate() { UpdateTutorialArrowBounceAnimation(); }
    /// Shows what the inventory has. Called at each deal.
    void Initialize();
    void SetToggleGroup(ToggleGroup* group);

    // Selecting.

    /// Called when the player taps the button.
    void OnToggle(bool toggled);
    /// Does nothing while the power-up is locked.
    void SetToggle(bool toggled, bool updateModels, bool playSounds);
    void SetInteractable(bool isInteractable);
    void UpdatePowerUpInteractivity() { SetInteractable(!powerUpLocked); }
    void Disable() { SetInteractable(false); }

    // The shown amount (ButtonPowerUpCharge.cpp).

    int GetCurrentVisualChargeCount() const { return currentVisualChargeCount; }
    /// The filled part of the meter, from 0 to 1.
    float CurrentRectFillPercent() const;
    /// Shows the inventory's amount without an animation.
    void SyncVisualChargeAmount();
    /// Animates the meter to the inventory's amount, after a shot or a purchase.
    void TweenToCurrentChargeAmount();
    /// Adds the charge that a bubble brings. Gains in quick succession follow each other.
    void TweenUpdateChargeProgress(float chargeDelta, float delay);
    bool IsBecomeChargedEffectPlaying() const { return becomeChargedEffectTween != nullptr; }
    void CancelAllAnimations();

    // The power-up's shot, which the footer draws in the game's world over the button.

    void UpdatePowerUpBulletBubbleView(BulletBubbleView* view);
    /// The button's place on the interface's canvas, and the same place in the game's world.
    Vector3 GetPowerUpBubbleUIPosition() const;
    Vector3 GetPowerUpBubbleWorldPosition() const;
    /// The scale with which a shot fills its place on the button.
    float GetPowerUpBubbleWorldScale() const;

    // The glow while few shots are left, and the arrow that introduces the power-up.

    void StartMovesLeftWarningAnimation();
    void CancelMovesLeftWarningAnimation();
    void TryShowTutorialArrow(bool animate);
    void ShowTutorialArrow(bool animate);
    void HideTutorialArrow(bool animate);

    void UpdateForColorScheme(const BubbleScreenColorScheme& scheme);

    void Describe(FieldVisitor& fields) override;

private:
    /// The inventory's record and the designers' values; null for a type that isn't listed.
    BubblePowerUpItemData* Item() const;
    const BubblePowerUpDefinitionData* Definition() const;
    bool IsFreeOnThisLevel() const;

    void TriggerToggle(bool toggled, bool updateModels, bool playSounds);
    void SetToggleStateWithoutCallback(bool isOn);
    void OfferPurchase();
    void UpdateTutorialArrowBounceAnimation();
    void FadeTutorialArrow(float from, float to, Listener<> onComplete);
    void EndTutorialArrowFade();

    float ChargeNeeded() const;
    int MaxCharges() const;
    /// Charge points that the bar shows once the inventory's amount has arrived.
    float TrueChargeProgress() const;
    /// Charge points that the inventory has beyond the number of charges shown.
    float UnshownCharge() const;
    void SetFillTo(float fraction, bool useThresholdGap);
    void SetChargeCount(int count);
    void UpdateViewChargedState(bool charged);
    struct ChargeGain;
    void BeginChargeGain(ChargeGain& gain);
    void HandleChargeGained();
    void HandleBecomeChargedEffectCompleted();
    void ShowOverflow();
    void CancelCurrentChargeProgressUpdateTween();
    /// Moves the meter from one filled part to another.
    TweenerPtr GetFillTween(float from, float to, float duration, float delay, Listener<> onComplete = {});
    TweenerPtr GetBecomeChargedEffectTween();
    TweenerPtr GetFlashEffectTween(int count, float duration);
    void Start(const TweenerPtr& tweener);

    BulletBubbleType bulletBubbleType = BulletBubbleType::Invalid;
    Ref<Toggle> powerUpToggle;
    Ref<Image> backgroundImage;
    Ref<Image> dynamicFillImage;   // the charge; its fill amount grows
    Ref<Image> cancelPowerUpImage; // while selected
    Ref<RectTransform> activePowerUpContainer;
    Ref<RectTransform> lockedPowerUpContainer;
    Ref<Image> warningPulseImage;
    Ref<Image> flashEffectImage;
    Ref<RectTransform> chargeCountContainer;
    Ref<TextLabel> chargeCountText;
    Ref<Graphic> chargeCountPlusIcon; // in place of a count of 0: more can be bought
    Ref<RectTransform> powerUpBubbleContainer;
    Ref<Image> powerUpTutorialArrowImage;
    float tutorialArrowFadeDuration = 0.5f;        // seconds
    float tutorialArrowBounceCycleDuration = 1.2f; // seconds
    float arrowBouncePositionDelta = 42.5f;        // canvas units

    bool isPowerUpToggled = false;
    bool isPowerUpCharged = false;
    bool powerUpLocked = false;
    Ref<BulletBubbleView> bulletBubbleView; // the footer's
    Color originalColor;                    // of the glow
    std::vector<TweenerPtr> currentTweens;
    TweenerPtr warningPulseTween;

    int currentVisualChargeCount = 0;
    float currentVisualChargeProgress = 0; // charge points
    TweenerPtr currentUpdateTween;         // fills or drains the bar
    TweenerPtr becomeChargedEffectTween;
    float currentUpdateTweenEndChargeProgress = 0;
    float currentUpdateTweenOverflowCharge = 0; // arrived during the animation, and is shown after it
    bool updateTweenUninterruptable = false;    // it ends at the inventory's amount

    TweenerPtr tutorialArrowFadeTweener;
    Vector2 tutorialArrowStartPosition;
    bool isShowingTutorialArrow = false;
};

} // namespace vorpex
