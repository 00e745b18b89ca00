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

void DOVGoalsElements::SetGoalChecked(int argSlot, bool argIsAchieved, bool argIsAnimated)
{
    if (!GetGoalViewAtIndex(argSlot))
        return;
    CanvasGroup& checked = *goalCompleteParents.at(argSlot);
    const Ref<SceneObject>& unchecked = goalIncompleteParents.at(argSlot);
    if (checked.Object().IsSwitchedOn() == argIsAchieved)
        return;
    if (argIsAnimated)
        cellTweens.Check(checked, unchecked, argIsAchieved,
                         {.duration = GoalTweens::TURN_OVER_SECONDS, .easing = TweenEasing::IOSEaseInOut});
    else
        GoalTweens::SetChecked(checked, unchecked, argIsAchieved);
}

void DOVGoalsElements::AnimateGoalCompletion(int argSlot, Listener<> argOnComplete)
{
    DOVGoalView* view = GetGoalViewAtIndex(argSlot);
    if (!view)
        return argOnComplete();
    cellTweens.Check(*goalCompleteParents.at(argSlot), goalIncompleteParents.at(argSlot), true,
                     {.duration = GoalTweens::CHECK_FADE_SECONDS});
    cellTweens.Pop(*goalCompleteCheckmarks.at(argSlot), GoalTweens::CHECK_FADE_SECONDS);
    view->AnimateGoalCompletion(std::move(argOnComplete));
}

void DOVGoalsElements::CancelAnimateGoalCompletion(int argSlot, bool argPerformCallback)
{
    cellTweens.Finish();
    if (DOVGoalView* view = GetGoalViewAtIndex(argSlot))
        view->CancelAnimateGoalCompletion(argPerformCallback);
}

void DOVGoalsElements::AnimateFlipToGoal(int argSlot, const DOVGoalPtr& argGoal,
                                         const Listener<>& argOnComplete)
{
    DOVGoalView* view = GetGoalViewAtIndex(argSlot);
    if (view)
        view->Object().SetActive(argGoal != nullptr);
    if (view && argGoal)
        view->AnimateModelToNew(argGoal, argOnComplete);
    else
        argOnComplete();
}

// The bonus.

void DOVGoalsElements::SetBonusAchieved(bool argIsAchieved, bool argIsAnimated, Listener<> argOnComplete)
{
    if (bonusCompleteParent->Object().IsSwitchedOn() == argIsAchieved &&
        bonusIncompleteParent->IsSwitchedOn() != argIsAchieved)
        return;
    bonusDisplayTweens.Finish();
    const TweenSettings fade{.duration = GoalTweens::TURN_OVER_SECONDS, .easing = TweenEasing::IOSEaseInOut};
    const auto blend = [this, argIsAchieved](float factor, bool) {
        BlendBonusDisplay(argIsAchieved ? factor : 1 - factor);
    };
    bonusDisplayTweens.Check(*bonusCompleteParent, bonusIncompleteParent, argIsAchieved, fade);
    bonusDisplayTweens.Play({*this, blend}, fade);
    if (argIsAnimated)
        return bonusDisplayTweens.After(GoalTweens::TURN_OVER_SECONDS, std::move(argOnComplete));
    bonusDisplayTweens.Finish();
    argOnComplete();
}

void DOVGoalsElements::BlendBonusDisplay(float argShare)
{
    bonusIncompleteBackground->alpha = 1 - argShare;
    textCountdownTimer->color = Lerp(bonusIncompleteTimerTextColor, bonusCompleteTimerTextColor, argShare);
    goalProgressBarBackground->color =
        Lerp(goalProgressBarBackgroundColor, bonusCompleteProgressBarColor, argShare);
}

void DOVGoalsElements::AnimateBonusAchieved(Listener<> argOnComplete)
{
    CelebrateBonus(0.66f, {*this, [this, argOnComplete] { SetBonusAchieved(true, true, argOnComplete); }});
}

void DOVGoalsElements::CelebrateBonus(float argTurnOverDelay, Listener<> argTurnOver)
{
    for (int slot = 0; slot < NumGoalViews(); ++slot) {
        const float delay = GoalTweens::POP_HALF_SECONDS * static_cast<float>(slot);
        AnimateGlowFX(*goalCompleteRadialGlows.at(slot), *goalCompleteStarGlows.at(slot), 0.5f, delay);
        celebrationTweens.Pop(*goalCompleteCheckmarks.at(slot), delay + 0.083f);
    }
    AnimateGlowFX(*bonusCompleteRadialGlow, *bonusCompleteStarGlow, 0.66f, BONUS_GLOW_DELAY);
    pendingBonusTurnOver = std::move(argTurnOver);
    celebrationTweens.After(argTurnOverDelay, Bind<&DOVGoalsElements::TurnBonusOver>(*this));
    if (Object().IsActiveInScene())
        DOVGoalAudioHooks::Sounds().goalBonus.Play();
}

void DOVGoalsElements::CancelAnimateBonusAchieved(bool argUseOnCompleteCallback)
{
    celebrationTweens.Finish();
    if (!argUseOnCompleteCallback)
        pendingBonusTurnOver = {};
    TurnBonusOver();
}

void DOVGoalsElements::AnimateGlowFX(Image& argRadialGlow, Image& argStarGlow, float argLength,
                                     float argDelay)
{
    // Times are shares of the length.
    const struct {
        Image& image;
        float fromScale, toScale, growTime, fadeTime;
    } glows[] = {{argRadialGlow, 1, 6, 0.66f, 0.32f}, {argStarGlow, 0, 4, 1, 0.66f}};
    constexpr float FADE_START = 0.32f;

    for (const auto& glow : glows) {
        const auto shine = [glow](float time, bool isLast) {
            const auto eased = [](float share) {
                return TweenEasings::EaseValue(TweenEasing::IOSEaseInOut, Clamp01(share));
            };
            glow.image.Object().SetActive(!isLast);
            glow.image.GetTransform().SetLocalScale(
                Lerp(glow.fromScale, glow.toScale, eased(time / glow.growTime)));
            glow.image.color = {1, 1, 1, 1 - eased((time - FADE_START) / glow.fadeTime)};
        };
        celebrationTweens.Play({glow.image, shine}, {.duration = argLength, .delay = argDelay});
    }
}

// The list.

void DOVGoalsElements::ScrollToGoalAtIndex(int argSlot, Scroll argScroll, Listener<> argOnComplete)
{
    const DOVGoalView* view = GetGoalViewAtIndex(argSlot);
    if (!view || !goalScrollRect || !goalScrollRect->content)
        return argOnComplete();
    RectTransform& content = *goalScrollRect->content;
    const Vector2 start = content.AnchoredPosition();
    ScrollRectExtensions::AutoPositionToItem(*goalScrollRect, view->GetRectTransform());
    const Vector2 target{start.x, content.AnchoredPosition().y}; // a locked list has no axis to keep to
    content.SetAnchoredPosition(target);
    if (argScroll == Scroll::AtOnce ||
        (argScroll == Scroll::AnimatedIfAway && std::fabs(target.y - start.y) < 1))
        return argOnComplete();
    scrollTweener = KESAnchoredPositionTweener::Create(
        start, target, content,
        {.duration = 0.25f, .easing = TweenEasing::IOSEaseInOut, .onComplete = std::move(argOnComplete)});
    scrollTweener->Start();
}

void DOVGoalsElements::CancelScrollToGoalAtIndex(bool argPerformCallback)
{
    RemoveAndForget(scrollTweener, TweenedValue::JumpsToItsEnd,
                    argPerformCallback ? OnComplete::IsCalled : OnComplete::IsSkipped);
}

} // namespace vorpex
