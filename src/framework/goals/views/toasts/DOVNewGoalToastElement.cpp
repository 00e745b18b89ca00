/*
 * Lets the toast leave by flying to the goals button. From the slide on, each step is started by
 * the end of the tweens before it: slide, bounce of the check, flight with fade, bounce of the
 * button's icon, badge. The slide, the bounces and the flight first ask StopIfInterrupted. The
 * normal end and an interruption both go through CleanUpAnimations, which puts back what the steps
 * recorded in originalPositions and restoreBouncedScale.
 */
#include "framework/goals/views/toasts/DOVNewGoalToastElement.h"

#include "core/tween/KESBezierCurvePositionTweener.h"
#include "core/tween/ValueTweeners.h"
#include "core/ui/KESUIManager.h"
#include "framework/goals/DOVGoalAudioHooks.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/goals/views/toasts/GoalToastConfigs.h"
#include "platform/ui/CanvasGroup.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVNewGoalToastElement);

namespace
{

// Seconds.
constexpr float ANIMATION_DELAY = 2.35f;
constexpr float CHECK_BOUNCE_ANIMATION_DURATION = 7.0f / 30;
constexpr float CHECK_RESET_ANIMATION_DURATION = 1.0f / 30;
constexpr float POST_BOUNCE_DELAY = 0.05f;
constexpr float GO_TO_GOALBUTTON_ANIMATION_DURATION = 0.5f;
// The flight runs from 0.05 s to 0.55 s and the fade from 0.4 s to 0.5 s, so the toast is
// invisible just before it lands.
constexpr float FADE_DELAY = 0.4f;
constexpr float FADE_DURATION = 0.1f;

Vector2 CenterInWorld(const RectTransform& rectangle)
{
    return rectangle.LocalToWorld(rectangle.GetRect().Center()).XY();
}

} // namespace

void DOVNewGoalToastElement::ConfigToast(const DOVToastBaseConfig& config, bool)
{
    DOVToastElements::ConfigToast(config, false);
    ScaleToWidth(desiredWidth);
    if (const auto* newGoals = dynamic_cast<const DOVNewGoalsToastConfig*>(&config))
        goalCheckmark = newGoals->targetGoalsIcon;
}

CanvasGroup& DOVNewGoalToastElement::BodyGroup() const
{
    return GetClickableArea().Object().GetOrAddComponent<CanvasGroup>();
}

void DOVNewGoalToastElement::StartNewGoalBadgeAnimationAfterDelay()
{
    animating = true;
    // Only when the delay is over does the toast give up touches and count as leaving.
    const auto leave = [this] {
        SetTakesTouches(false);
        isLeaving = true;
        StartNewGoalBadgeAnimation();
    };
    StartTweens({KESGenericTweener::CreateDelay(ANIMATION_DELAY)}, {*this, leave});
}

void DOVNewGoalToastElement::DoSlideAnimation()
{
    if (StopIfInterrupted())
        return;
    if (!maskContainer || !textBar)
        return DoMoveCheckToBadgeAnimationSequence();
    // For a mask 200 wide at x = 20 this is 100 - 20 = 80: the mask moves by 80, the circle by 160
    // and the text bar by -160.
    const float toEdge = maskContainer->Size().x / 2 - maskContainer->LocalPosition().x;
    const auto slide = [this](Transform& part, float distance) {
        const Vector3 from = part.LocalPosition();
        originalPositions.emplace_back(part, from);
        return KESPositionTweener::Create(from, from + Vector3(distance, 0, 0), part, TweenIn::LocalSpace,
                                          {.duration = SLIDE_ANIMATION_DURATION});
    };
    StartTweens(
        {slide(*maskContainer, toEdge), slide(*checkCircle, 2 * toEdge), slide(*textBar, -2 * toEdge)},
        Bind<&DOVNewGoalToastElement::DoMoveCheckToBadgeAnimationSequence>(*this));
}

void DOVNewGoalToastElement::DoMoveCheckToBadgeAnimationSequence()
{
    DoBounceAnimation(*checkImageTransform,
                      Bind<&DOVNewGoalToastElement::DoMoveToGoalButtonAnimation>(*this));
}

void DOVNewGoalToastElement::DoBounceAnimation(Transform& target, const Listener<>& onComplete)
{
    if (StopIfInterrupted())
        return;
    constexpr float HALF = CHECK_BOUNCE_ANIMATION_DURATION / 2;
    const Vector3 scale = target.LocalScale();
    const auto resize = [&](float from, float to, const TweenSettings& settings) {
        return KESScaleTweener::Create(scale * from, scale * to, target, settings);
    };
    // The factors apply to the scale found at the start: a target at 2 goes to 2.7, then 1.6, then
    // back to 2, in 7/30 + 1/30 s, about 0.27 s.
    StartTweens({resize(1, 1.35f, {.duration = HALF, .easing = TweenEasing::QuadIn}),
                 resize(1.35f, 0.8f, {.duration = HALF, .delay = HALF, .easing = TweenEasing::QuadOut}),
                 resize(0.8f, 1, {.duration = CHECK_RESET_ANIMATION_DURATION, .delay = 2 * HALF})},
                onComplete);
    // Must follow StartTweens, which empties this listener; set earlier, it would be lost and an
    // interrupted bounce could leave the target at a wrong size.
    restoreBouncedScale = {target, [&target, scale] { target.SetLocalScale(scale); }};
}

void DOVNewGoalToastElement::DoMoveToGoalButtonAnimation()
{
    if (StopIfInterrupted())
        return;
    if (!goalCheckmark)
        return BadgeAndEndAnimation();
    DOVGoalAudioHooks::Sounds().newGoalsFlyUp.Play();
    RectTransform& body = GetClickableArea();
    originalPositions.emplace_back(body, body.LocalPosition());
    const Vector3 start = body.Position();
    // Measured from the circle and not from the body, so that the circle is what ends up on the
    // icon. For an offset of (200, 400) the middle point lies at (50, 300), which makes the path
    // climb first and then bend sideways.
    const Vector2 offset = CenterInWorld(*goalCheckmark) - CenterInWorld(*checkCircle);
    const KESBezierCurve path(start, start + Vector3(0.25f * offset.x, 0.75f * offset.y, 0),
                              start + Vector3(offset));
    const TweenSettings flight{.duration = GO_TO_GOALBUTTON_ANIMATION_DURATION,
                               .delay = POST_BOUNCE_DELAY,
                               .easing = TweenEasing::QuadOut};
    StartTweens({KESBezierCurvePositionTweener::Create(path, body, TweenIn::WorldSpace, flight),
                 KESCanvasGroupAlphaTweener::Create(1, 0, BodyGroup(),
                                                    {.duration = FADE_DURATION, .delay = FADE_DELAY})},
                Bind<&DOVNewGoalToastElement::LandOnGoalsButton>(*this));
}

void DOVNewGoalToastElement::LandOnGoalsButton()
{
    UpdateCheckMarkStatus();
    if (goalCheckmark)
        DoBounceAnimation(*goalCheckmark, Bind<&DOVNewGoalToastElement::BadgeAndEndAnimation>(*this));
    else
        BadgeAndEndAnimation();
}

void DOVNewGoalToastElement::BadgeAndEndAnimation()
{
    DOVGoalsManager::instance->SetGoalsButtonBadged(true);
    CleanUpAnimations();
}

void DOVNewGoalToastElement::StartTweens(const DOVToastController::Tweens& tweens,
                                         const Listener<>& onComplete)
{
    restoreBouncedScale = {}; // the step before has ended
    currentTweens = std::make_shared<KESTweenTracker>(tweens);
    currentTweens->onAllTweensComplete += onComplete;
    currentTweens->StartAllTweens(false);
}

// Cleans up by itself when it returns true, so callers only have to return. A view that is about
// to show counts as an interruption, just as an earlier clean-up does.
bool DOVNewGoalToastElement::StopIfInterrupted()
{
    const bool shouldContinueAnimating = animating && !KESUIManager::instance->WillAnyViewBeShowing();
    if (!shouldContinueAnimating)
        CleanUpAnimations();
    return !shouldContinueAnimating;
}

void DOVNewGoalToastElement::CleanUpAnimations()
{
    isLeaving = false;
    // The flag drops first: a second call doesn't update the check mark again, and a slide, bounce
    // or flight set off while the tweens stop would end itself.
    if (std::exchange(animating, false))
        UpdateCheckMarkStatus();
    if (const auto tweens = std::exchange(currentTweens, nullptr))
        tweens->StopAllTweens();
    std::exchange(restoreBouncedScale, {})();
    // Positions go back only after the tweens have stopped, or a running one could move the parts
    // away again.
    for (const auto& [part, position] : std::exchange(originalPositions, {}))
        part->SetLocalPosition(position);
    BodyGroup().alpha = 0;
    SetTakesTouches(false); // it stays in its place until its time is up
}

void DOVNewGoalToastElement::Describe(FieldVisitor& fields)
{
    DOVToastElements::Describe(fields);
    // Required because the steps use both without a test; the mask or the text bar may be missing,
    // and then the slide is skipped.
    VORPEX_REQUIRED_FIELDS(fields, checkImageTransform, checkCircle);
    VORPEX_FIELDS(fields, maskContainer, textBar, yOffsetFromToolbar, xOffsetFromToolbar);
}

} // namespace vorpex
