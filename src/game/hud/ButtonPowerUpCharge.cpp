// How a power-up's button shows charges that come and go.
#include "game/hud/ButtonPowerUp.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BulletBubbleView.h"
#include "game/data/BubblePowerUpDefinitionData.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/hud/BubblePowerUpChargedAnimation.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

#include <algorithm>

namespace vorpex
{

// Amounts.

float ButtonPowerUp::ChargeNeeded() const
{
    // Never less than 1, as the methods below divide by it. The need can differ from level to
    // level.
    const BubblePowerUpDefinitionData* definition = Definition();
    return static_cast<float>(
        definition ? std::max(definition->chargeNeeded(BubbleGameLogic::instance->LevelIndex()), 1) : 1);
}

int ButtonPowerUp::MaxCharges() const
{
    const BubblePowerUpDefinitionData* definition = Definition();
    // With a limit of 0 a button without a definition counts as full.
    return definition ? definition->maxAmountOfCharges() : 0;
}

// A bought power-up has a bar that is either full or empty. A chargeable one shows the points
// towards its next charge: with 20 needed and a limit of 3, two charges and 5 points give 5, and
// three charges give the full 20. Callers make sure that there is a definition.
float ButtonPowerUp::TrueChargeProgress() const
{
    const BubblePowerUpItemData* item = Item();
    if (!item || powerUpLocked)
        return 0;
    if (!Definition()->isChargeable())
        return item->itemCount > 0 || IsFreeOnThisLevel() ? ChargeNeeded() : 0;
    return item->itemCount < MaxCharges() ? item->currentChargeProgress : ChargeNeeded();
}

// With 47 points in all, 20 needed and one charge shown, 27 are unshown, so the result can exceed
// one bar. The item must exist.
float ButtonPowerUp::UnshownCharge() const
{
    return Item()->totalCurrentCharge() - static_cast<float>(currentVisualChargeCount) * ChargeNeeded();
}

float ButtonPowerUp::CurrentRectFillPercent() const
{
    return dynamicFillImage->fillAmount;
}

// The progress keeps the real value and only the image is held back: 0.97 of 20 points is stored
// as 19.4 while the bar stays at 0.95. Without the gap the bar can run smoothly up to 1.
void ButtonPowerUp::SetFillTo(float fraction, bool useThresholdGap)
{
    const float shown = Clamp01(fraction);
    currentVisualChargeProgress = shown * ChargeNeeded();
    dynamicFillImage->fillAmount =
        useThresholdGap && shown < 1 ? std::min(shown, POWER_UP_THRESHOLD_GAP_FILL_AMOUNT) : shown;
}

void ButtonPowerUp::SyncVisualChargeAmount()
{
    const BubblePowerUpItemData* item = Item();
    if (!item || !item->powerUpDefinitionData())
        return;
    SetFillTo(TrueChargeProgress() / ChargeNeeded(), true);
    // A locked button is left with an empty bar and no charged look; its count isn't touched.
    if (powerUpLocked)
        return UpdateViewChargedState(false);
    // A free power-up with no stock counts as one charge, so that it looks ready.
    currentVisualChargeCount = item->itemCount <= 0 && IsFreeOnThisLevel() ? 1 : item->itemCount;
    SetChargeCount(currentVisualChargeCount);
    UpdateViewChargedState(currentVisualChargeCount > 0);
}

// The plus icon appears only for an empty power-up that is sold and not free. On a free level the
// infinity sign replaces whatever count is passed.
void ButtonPowerUp::SetChargeCount(int count)
{
    const bool isFree = IsFreeOnThisLevel();
    const bool canBeBought = !Definition()->isChargeable() && count <= 0 && !isFree;
    chargeCountText->Object().SetActive(!canBeBought);
    chargeCountPlusIcon->Object().SetActive(canBeBought);
    chargeCountText->SetText(isFree ? "∞" : std::to_string(count));
}

void ButtonPowerUp::UpdateViewChargedState(bool charged)
{
    // The view is told only of a change. Without a view the state is still remembered, and
    // UpdatePowerUpBulletBubbleView hands it to the next one.
    if (bulletBubbleView && isPowerUpCharged != charged)
        bulletBubbleView->SetChargedState(charged);
    isPowerUpCharged = charged;
    warningPulseImage->Object().SetActive(charged);
}

void ButtonPowerUp::Start(const TweenerPtr& tweener)
{
    // Finished tweens are dropped here, so the list doesn't grow during a game. It exists for
    // CancelAllAnimations.
    std::erase_if(currentTweens, [](const TweenerPtr& other) { return other->TweenCompleted(); });
    currentTweens.push_back(tweener);
    tweener->Start();
}

// Charges that fly in.

struct ButtonPowerUp::ChargeGain {
    float delta;
    // The tweener's callbacks hold the gain, so a shared pointer back to the tweener would keep
    // both alive for good.
    Ref<KESTweenerBase> tweener;
    // Start and end are points, and are settled only when the delay is over, because earlier gains
    // may have moved the bar by then.
    float start = 0;
    float end = 0;
    bool hasBegun = false;
};

void ButtonPowerUp::TweenUpdateChargeProgress(float chargeDelta, float delay)
{
    if (!Definition() || std::fabs(chargeDelta) < 0.000001f)
        return;
    const auto gain = std::make_shared<ChargeGain>(ChargeGain{.delta = chargeDelta});
    // No duration is given here; BeginChargeGain sets it once the distance is known.
    const TweenerPtr tweener = KESGenericTweener::Create(
        KESGenericTweener::PerformTweenFunction(
            *this,
            [this, gain](float factor, bool isLast) {
                // A gain that was turned away has no start or end and must not draw the bar at 0.
                if (!gain->hasBegun)
                    return;
                // The last step takes the exact end. HandleChargeGained compares the progress with
                // the full amount, and a rounded value could fall just short of it.
                const float progress = isLast ? gain->end : Lerp(gain->start, gain->end, factor);
                // The bar of a bought power-up stays full. The gap is lifted for a gain that fills
                // the bar, which can then reach the top without a jump.
                SetFillTo(Definition()->isChargeable() ? progress / ChargeNeeded() : 1,
                          gain->end < ChargeNeeded());
            }),
        {.delay = delay,
         .easing = BubbleUIAnimationParameters::instance().powerUpFillTweenEasing,
         .onComplete = Bind<&ButtonPowerUp::HandleChargeGained>(*this)});
    gain->tweener = *tweener;
    tweener->onTweenBegan += Listener<>(*this, [this, gain] { BeginChargeGain(*gain); });
    Start(tweener);
}

void ButtonPowerUp::BeginChargeGain(ChargeGain& gain)
{
    const bool isFull = currentVisualChargeCount >= MaxCharges() && gain.delta > 0;
    // During the celebration or a run to the inventory's amount the gain is put aside, and
    // ShowOverflow plays the sum afterwards. A gain that comes when the count is at its limit,
    // with neither running, is dropped.
    const bool mustWait = becomeChargedEffectTween || updateTweenUninterruptable;
    if (isFull || mustWait) {
        if (mustWait)
            currentUpdateTweenOverflowCharge += gain.delta;
        gain.tweener->Remove();
        return;
    }
    const float needed = ChargeNeeded();
    gain.start = currentVisualChargeProgress;
    // Builds on the goal of the running tween, not on what is shown. With 4 points shown on the
    // way to 8, a gain of 3 starts at 4 and ends at 11, so nothing of the earlier gain is lost.
    gain.end = gain.delta + (currentUpdateTween ? currentUpdateTweenEndChargeProgress : gain.start);
    // Never beyond the inventory's amount: after another power-up was fired, the bar may already show the
    // charge of bubbles that are still falling.
    gain.end = std::clamp(gain.end, gain.start, std::max(gain.start, UnshownCharge()));
    // What goes beyond a full bar waits for the next one: with 20 needed, an end of 23 becomes 20
    // and 3 are put aside.
    if (Definition()->IsFullCharge(gain.end, BubbleGameLogic::instance->LevelIndex())) {
        currentUpdateTweenOverflowCharge += std::max(gain.end - needed, 0.0f);
        gain.end = needed;
    }
    // Keeps the speed of the bar even: 5 points of 20 take a quarter of the time for a whole bar.
    gain.tweener->duration =
        (gain.end - gain.start) / needed * BubbleUIAnimationParameters::instance().powerUpFillRate;
    gain.hasBegun = true;
    // The older tween is replaced only now, after its goal was read above. Left running, it would
    // write the bar along with this one.
    if (currentUpdateTween)
        currentUpdateTween->Remove();
    currentUpdateTween = gain.tweener->shared_from_this();
    currentUpdateTweenEndChargeProgress = gain.end;
}

void ButtonPowerUp::HandleChargeGained()
{
    // Forgotten first, so that the next gain starts from the progress shown and not from an old
    // goal.
    currentUpdateTween = nullptr;
    if (currentVisualChargeProgress < ChargeNeeded() || currentVisualChargeCount >= MaxCharges())
        return;
    SetInteractable(true);
    // Raised before the effect is built, since the effect takes its number from here and decides
    // by it whether the bar empties.
    ++currentVisualChargeCount;
    // The next charge starts from 0 although the image is still full; the effect drains it. At the
    // limit the bar stays full.
    if (currentVisualChargeCount < MaxCharges())
        currentVisualChargeProgress = 0;
    becomeChargedEffectTween = GetBecomeChargedEffectTween();
    becomeChargedEffectTween->onTweenCompleted +=
        Bind<&ButtonPowerUp::HandleBecomeChargedEffectCompleted>(*this);
    Start(becomeChargedEffectTween);
}

void ButtonPowerUp::HandleBecomeChargedEffectCompleted()
{
    // Must be cleared before ShowOverflow, or the gain started there would find the effect still
    // present and be put aside again.
    becomeChargedEffectTween = nullptr;
    if (const Ref<BubbleGameplayScreen> screen = BubbleGameplayScreen::instance())
        screen->UpdateTutorialGuidesForShotCompleted();
    currentUpdateTweenEndChargeProgress = 0;
    ShowOverflow();
}

void ButtonPowerUp::ShowOverflow()
{
    // The store is emptied before the new gain starts, as that gain may put a remainder of its own
    // there. At the limit the overflow is discarded.
    const float overflow = std::exchange(currentUpdateTweenOverflowCharge, 0.0f);
    if (currentVisualChargeCount < MaxCharges() && overflow > 0)
        TweenUpdateChargeProgress(overflow, 0);
}

// Stops whatever moves the bar and jumps to the inventory's amount, so the overflow can be
// dropped: the inventory already counts it.
void ButtonPowerUp::CancelCurrentChargeProgressUpdateTween()
{
    for (TweenerPtr* tweener : {&currentUpdateTween, &becomeChargedEffectTween})
        RemoveAndForget(*tweener);
    currentUpdateTweenOverflowCharge = 0;
    updateTweenUninterruptable = false;
    SyncVisualChargeAmount();
}

void ButtonPowerUp::CancelAllAnimations()
{
    CancelCurrentChargeProgressUpdateTween();
    CancelMovesLeftWarningAnimation();
    // The list is moved out first, so a callback that starts or cancels something can't change it
    // during the loop.
    for (const TweenerPtr& tweener : std::exchange(currentTweens, {}))
        tweener->Remove();
}

// The way to the true amount.

TweenerPtr ButtonPowerUp::GetFillTween(float from, float to, float duration, float delay,
                                       Listener<> onComplete)
{
    return KESFloatValueTweener::Create(
        from, to, Listener<float>(*this, [this](float fraction) { SetFillTo(fraction, true); }),
        {.duration = duration,
         .delay = delay,
         .easing = BubbleUIAnimationParameters::instance().powerUpFillTweenEasing,
         .onComplete = std::move(onComplete)});
}

void ButtonPowerUp::TweenToCurrentChargeAmount()
{
    if (powerUpLocked || !Definition())
        return;
    // Cancelling makes the button jump to the true amount, so the old fill is remembered, compared
    // with the new one and then put back as the start of the animation. The count and the charged
    // look change at once; only the bar glides.
    const float shownFill = CurrentRectFillPercent();
    CancelCurrentChargeProgressUpdateTween();
    const float target = TrueChargeProgress();
    const float targetFill = target / ChargeNeeded();
    if (shownFill == CurrentRectFillPercent())
        return;
    SetFillTo(shownFill, true);
    currentUpdateTweenEndChargeProgress = target;
    // Gains that arrive on the way are put aside, as they would otherwise be added to a goal taken
    // from the inventory.
    updateTweenUninterruptable = true;
    currentUpdateTween =
        GetFillTween(shownFill, targetFill, BubbleUIAnimationParameters::instance().powerUpFillDuration, 0,
                     {*this, [this] {
                          // Both are reset before the overflow is shown, or BeginChargeGain would
                          // make it wait again.
                          currentUpdateTween = nullptr;
                          updateTweenUninterruptable = false;
                          ShowOverflow();
                      }});
    Start(currentUpdateTween);
}

// The celebration of a full charge.

TweenerPtr ButtonPowerUp::GetFlashEffectTween(int count, float duration)
{
    const float counterScale = BubbleUIAnimationParameters::instance().powerUpChargedAnimCounterScaleFactor;
    const TweenerPtr flash = KESGenericTweener::Create(
        Listener<float>(*this,
                        [this, counterScale](float factor) {
                            flashEffectImage->color = Color::White().WithAlpha(Clamp01(factor));
                            chargeCountContainer->SetLocalScale(Lerp(1.0f, counterScale, factor));
                        }),
        {.duration = duration / 2, .style = PlayStyle::PingPongOnce});
    flash->onTweenBegan += Listener<>(*this, [this] { flashEffectImage->Object().SetActive(true); });
    // The number and the charged look change at the turning point, when the flash is at its
    // brightest and covers the switch.
    flash->onChangeDirection += Listener<>(*this, [this, count] {
        UpdateViewChargedState(count > 0);
        SetChargeCount(count);
        BubbleAudioHooks::instance().PlayPowerUpGainChargeSound(bulletBubbleType);
    });
    flash->onTweenCleanup += Listener<KESTweenerBase&>(*this, [this](KESTweenerBase&) {
        flashEffectImage->Object().SetActive(false);
        chargeCountContainer->SetLocalScale(1);
    });
    return flash;
}

TweenerPtr ButtonPowerUp::GetBecomeChargedEffectTween()
{
    const BubbleUIAnimationParameters& parameters = BubbleUIAnimationParameters::instance();
    const float flashDuration = parameters.powerUpChargedFlashDuration;
    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(GetFlashEffectTween(currentVisualChargeCount, flashDuration));
    if (bulletBubbleView)
        sequence->AddTweener(bulletBubbleView->GetPowerUpFlashTweener(
            parameters.powerUpChargedAnimBubbleScaleFactor, flashDuration, 0));
    // The bar waits until the flash and a short pause are over, then empties for the next charge.
    // At the limit it is left full.
    if (currentVisualChargeCount < MaxCharges())
        sequence->AddTweener(GetFillTween(CurrentRectFillPercent(), 0, parameters.powerUpFillDuration,
                                          flashDuration + parameters.powerUpChargedResumeDelay));
    if (BubblePowerUpChargedAnimation* words = BubblePowerUpChargedAnimation::Make()) {
        // The shot flies to the parent of the button's own shot. Without that view there is no
        // goal, and null is passed.
        Transform* const button = bulletBubbleView ? bulletBubbleView->GetTransform().Parent() : nullptr;
        sequence->AddTweener(words->GetPowerUpChargedTween(bulletBubbleType, button, 0));
        // The words are made for this one effect, so they are removed with the sequence, cancelled
        // or not.
        sequence->onSequenceCleanup +=
            Listener<bool, bool>(*words, [words](bool, bool) { words->Object().Destroy(); });
    }
    return std::make_shared<KESSequenceTweener>(sequence);
}

} // namespace vorpex
