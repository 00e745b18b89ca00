// How the cells, the bonus display and the list of the goals screen move.
#include "framework/goals/views/DOVGoalsElements.h"

#include "core/scene/extensions/ScrollRectExtensions.h"
#include "core/tween/TransformTweeners.h"
#include "framework/goals/DOVGoalAudioHooks.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/ScrollView.h"

namespace vorpex
{

// The slots.

void DOVGoalsElements::SetGoalChecked(int slot, bool isAchieved, Animate animate)
{
    if (!GetGoalViewAtIndex(slot))
        return;
    CanvasGroup& checked = *goalCompleteParents.at(slot);
    const Ref<SceneObject>& unchecked = goalIncompleteParents.at(slot);
    // The checked look's switch is the record of the state, so asking for what is already shown
    // starts no second fade.
    if (checked.Object().IsSwitchedOn() == isAchieved)
        return;
    if (animate == Animate::Yes)
        cellTweens.Check(checked, unchecked, isAchieved,
                         {.duration = GoalTweens::TURN_OVER_SECONDS, .easing = TweenEasing::IOSEaseInOut});
    else
        GoalTweens::SetChecked(checked, unchecked, isAchieved);
}

void DOVGoalsElements::AnimateGoalCompletion(int slot, Listener<> onComplete)
{
    DOVGoalView* view = GetGoalViewAtIndex(slot);
    if (!view)
        return onComplete();
    cellTweens.Check(*goalCompleteParents.at(slot), goalIncompleteParents.at(slot), true,
                     {.duration = GoalTweens::CHECK_FADE_SECONDS});
    // The pop waits for the fade: it starts at 0.33 s, peaks at 0.49 s and ends at 0.65 s. Neither
    // reports back, since the view alone gets onComplete.
    cellTweens.Pop(*goalCompleteCheckmarks.at(slot), GoalTweens::CHECK_FADE_SECONDS);
    view->AnimateGoalCompletion(std::move(onComplete));
}

void DOVGoalsElements::CancelAnimateGoalCompletion(int slot, bool performCallback)
{
    // One tracker serves the cells of all slots, so this also ends the fades and pops of the
    // others. Finish skips callbacks; the caller's listener is left to the view.
    cellTweens.Finish();
    if (DOVGoalView* view = GetGoalViewAtIndex(slot))
        view->CancelAnimateGoalCompletion(performCallback);
}

void DOVGoalsElements::AnimateFlipToGoal(int slot, const DOVGoalPtr& goal, const Listener<>& onComplete)
{
    DOVGoalView* view = GetGoalViewAtIndex(slot);
    if (view)
        view->Object().SetActive(goal != nullptr);
    if (view && goal)
        view->AnimateModelToNew(goal, onComplete);
    else
        onComplete();
}

// The bonus.

void DOVGoalsElements::SetBonusAchieved(bool isAchieved, Animate animate, Listener<> onComplete)
{
    // Both looks are tested because a running fade keeps both switched on. A call in mid-fade
    // therefore passes this test and starts afresh instead of being taken for done.
    if (bonusCompleteParent->Object().IsSwitchedOn() == isAchieved &&
        bonusIncompleteParent->IsSwitchedOn() != isAchieved)
        return;
    bonusDisplayTweens.Finish();
    const TweenSettings fade{.duration = GoalTweens::TURN_OVER_SECONDS, .easing = TweenEasing::IOSEaseInOut};
    const auto blend = [this, isAchieved](float factor, bool) {
        BlendBonusDisplay(isAchieved ? factor : 1 - factor);
    };
    bonusDisplayTweens.Check(*bonusCompleteParent, bonusIncompleteParent, isAchieved, fade);
    bonusDisplayTweens.Play({*this, blend}, fade);
    if (animate == Animate::Yes)
        return bonusDisplayTweens.After(GoalTweens::TURN_OVER_SECONDS, std::move(onComplete));
    // Without animation the same tweens are started and ended at once, so both ways reach the same
    // end state. Finish runs no callbacks, hence the call by hand.
    bonusDisplayTweens.Finish();
    onComplete();
}

void DOVGoalsElements::BlendBonusDisplay(float share)
{
    bonusIncompleteBackground->alpha = 1 - share;
    textCountdownTimer->color = Lerp(bonusIncompleteTimerTextColor, bonusCompleteTimerTextColor, share);
    goalProgressBarBackground->color =
        Lerp(goalProgressBarBackgroundColor, bonusCompleteProgressBarColor, share);
}

void DOVGoalsElements::AnimateBonusAchieved(Listener<> onComplete)
{
    CelebrateBonus(0.66f, {*this, [this, onComplete] { SetBonusAchieved(true, Animate::Yes, onComplete); }});
}

void DOVGoalsElements::CelebrateBonus(float turnOverDelay, Listener<> turnOver)
{
    for (int slot = 0; slot < NumGoalViews(); ++slot) {
        // Slots follow each other by 0.16 s: slot 2 glows from 0.32 s, and its checkmark starts to
        // pop at 0.403 s.
        const float delay = GoalTweens::POP_HALF_SECONDS * static_cast<float>(slot);
        AnimateGlowFX(*goalCompleteRadialGlows.at(slot), *goalCompleteStarGlows.at(slot), 0.5f, delay);
        celebrationTweens.Pop(*goalCompleteCheckmarks.at(slot), delay + 0.083f);
    }
    AnimateGlowFX(*bonusCompleteRadialGlow, *bonusCompleteStarGlow, 0.66f, BONUS_GLOW_DELAY_SECONDS);
    // Kept in a member and not in the tween, because ending the tweens drops their callbacks and a
    // cancel may still have to turn the bonus over.
    pendingBonusTurnOver = std::move(turnOver);
    celebrationTweens.After(turnOverDelay, Bind<&DOVGoalsElements::TurnBonusOver>(*this));
    if (Object().IsActiveInScene())
        DOVGoalAudioHooks::Sounds().goalBonus.Play();
}

void DOVGoalsElements::CancelAnimateBonusAchieved(bool useOnCompleteCallback)
{
    // Finish drops the delayed TurnBonusOver, so it is called by hand below. Emptying the listener
    // first keeps the caller's callback from running.
    celebrationTweens.Finish();
    if (!useOnCompleteCallback)
        pendingBonusTurnOver = {};
    TurnBonusOver();
}

void DOVGoalsElements::AnimateGlowFX(Image& radialGlow, Image& starGlow, float length, float delay)
{
    // Times are shares of the length.
    const struct {
        Image& image;
        // The radial glow is fully grown at 0.66 and gone at 0.32 + 0.32 = 0.64; the star glow
        // grows to the end and is gone at 0.98.
        float fromScale, toScale, growTime, fadeTime;
    } glows[] = {{radialGlow, 1, 6, 0.66f, 0.32f}, {starGlow, 0, 4, 1, 0.66f}};
    constexpr float FADE_START = 0.32f;

    for (const auto& glow : glows) {
        // Captures the entry by value: the array goes away when this method returns, while the
        // tweens still move the images it refers to.
        const auto shine = [glow](float time, bool isLast) {
            const auto eased = [](float share) {
                // The clamp holds the scale once growTime is over, and keeps the glow opaque
                // before FADE_START, where the share is still negative.
                return TweenEasings::EaseValue(TweenEasing::IOSEaseInOut, Clamp01(share));
            };
            glow.image.Object().SetActive(!isLast);
            glow.image.GetTransform().SetLocalScale(
                Lerp(glow.fromScale, glow.toScale, eased(time / glow.growTime)));
            glow.image.color = {1, 1, 1, 1 - eased((time - FADE_START) / glow.fadeTime)};
        };
        celebrationTweens.Play({glow.image, shine}, {.duration = length, .delay = delay});
    }
}

// The list.

void DOVGoalsElements::ScrollToGoalAtIndex(int slot, Scroll scroll, Listener<> onComplete)
{
    const DOVGoalView* view = GetGoalViewAtIndex(slot);
    if (!view || !goalScrollRect || !goalScrollRect->content)
        return onComplete();
    RectTransform& content = *goalScrollRect->content;
    const Vector2 start = content.AnchoredPosition();
    // Moves the content at once, merely to learn where it belongs; of the result only y is kept.
    // The start had to be read before this.
    ScrollRectExtensions::AutoPositionToItem(*goalScrollRect, view->GetRectTransform());
    const Vector2 target{start.x, content.AnchoredPosition().y}; // a locked list has no axis to keep to
    content.SetAnchoredPosition(target);
    // With AnimatedIfAway a move of less than 1 unit gets no tween: from 120 to 120.4 the list is
    // simply put there and onComplete runs now.
    if (scroll == Scroll::AtOnce || (scroll == Scroll::AnimatedIfAway && std::fabs(target.y - start.y) < 1))
        return onComplete();
    scrollTweener = KESAnchoredPositionTweener::Create(
        start, target, content,
        {.duration = 0.25f, .easing = TweenEasing::IOSEaseInOut, .onComplete = std::move(onComplete)});
    scrollTweener->Start();
}

void DOVGoalsElements::CancelScrollToGoalAtIndex(bool performCallback)
{
    // A cancelled scroll still lands on its goal; only the callback is optional.
    RemoveAndForget(scrollTweener, TweenedValue::JumpsToItsEnd,
                    performCallback ? OnComplete::IsCalled : OnComplete::IsSkipped);
}

} // namespace vorpex
