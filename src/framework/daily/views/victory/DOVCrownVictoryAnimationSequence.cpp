/*
 * Plays the win of a daily crown as a chain of steps between the two halves of the banner clip. A
 * step starts its animations and hands the next step on as a completion callback, wrapped by Then
 * so that a cancel breaks the chain. sequenceTweeners holds the tweens that a cancel has to end.
 * The parts that move belong to victoryUI, which outlasts a step, so the preparation first undoes
 * what an earlier run may have left behind.
 */
#include "framework/daily/views/victory/DOVCrownVictoryAnimationSequence.h"

#include "core/scene/KESUtilScene.h"
#include "core/time/KESTimers.h"
#include "core/tween/ColorTweeners.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/art/DOVDailyChallengeAudioHooks.h"
#include "framework/daily/views/calendar/DOVDailyChallengeDayIcon.h"
#include "framework/daily/views/trophies/DOVTrophyMeterView.h"
#include "framework/daily/views/victory/DOVDailyChallengeVictoryAnimation.h"
#include "framework/daily/views/victory/DOVDailyChallengesEndGameCalendarController.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "services/web/KESServerTimeManager.h"

#include <algorithm>

namespace vorpex
{
namespace
{

using CrownSequence = DOVCrownVictoryAnimationSequence;

// Seconds.
constexpr float CROWN_TO_CALENDAR_ANIMATION_DURATION = 0.5f;
constexpr float CROWN_TO_TROPHY_METER_ANIMATION_DURATION = 0.5f;
constexpr float CROWN_TO_TROPHY_METER_ANIMATION_DELAY = 0.6f;
constexpr float CROWN_FADE_OUT_ANIMATION_DURATION = 0.2f;
constexpr float GHOST_CROWN_POSITION_ANIMATION_DURATION = 0.7f;
constexpr float GHOST_CROWN_POSITION_ANIMATION_DELAY = 0.6f;
constexpr float GHOST_CROWN_FADE_OUT_ANIMATION_DURATION = 0.2f;
constexpr float SPARKLE_END_DELAY = 0.3f;
constexpr float DISMISS_PAUSE_DURATION = 1.5f;
// Used for the estimate in GetDuration alone; the steps follow their tweens and don't wait for it.
constexpr float EXPECTED_FLIGHT_SECONDS = 2;

constexpr const char* CROWN_PULSE_ANIM = "anim_calendar_crown_pulse";
constexpr const char* CROWN_TROPHY_BAR_ANIM = "anim_calendar_crown_trophy_bar";

/// A size in the calendar, which may have shrunk to fit the screen, in the units of what flies over it.
Vector2 SizeSeenFrom(const Transform& flier, const Component& inCalendar, Vector2 size)
{
    // The ratio uses the y scales for both axes. With the calendar at world scale 0.5 and the
    // flier's parent at 1, a size of 100 by 80 becomes 50 by 40. The parent's scale is taken, not
    // the flier's, because the flier's own scale is what gets animated.
    return size * (inCalendar.GetTransform().WorldScale().y / flier.Parent()->WorldScale().y);
}

} // namespace

void CrownSequence::StartSequence(Listener<> onComplete)
{
    DOVDailyChallengeAudioHooks::Sounds().crownAppear.Play();
    PrepareCalendar();
    PrepareCrown();
    ShowBanner(CLIP_HALF_A_ANIM, std::move(onComplete));
}

void CrownSequence::PrepareCalendar()
{
    // Keeps the calendar out of sight during the first half of the banner; ShowCalendar turns it
    // on again.
    victoryUI->calendarController->Object().SetActive(false);
    victoryUI->calendarController->ForEachLayout([this](DOVDailyChallengesEndGameCalendarElements& calendar) {
        calendar.Init(*KESServerTimeManager::instance, DOVDailyChallengeManager::instance->archives());
        calendar.SelectDay(completedDate);
        // The -1 holds the meter one short of the new state. FlyAlongBar later passes 0 for the
        // label and GrowBar 0 for the bar, so the crown seems to bring the increase with it.
        calendar.trophyMeter().SetStateImmediate(completedDate, -1);
    });
}

void CrownSequence::PrepareCrown()
{
    const auto [largest, smallest] = DOVStandardUIManager::dovInstance()->youWinStandardFontSize;
    victoryUI->SetHeaderText("", DOVVictoryAnimation::VictoryColor::Golden, largest, smallest);
    victoryUI->SetSubheaderText("", DOVVictoryAnimation::VictoryColor::Golden, largest, smallest);
    SetVictoryCrownIcon(DOVDailyChallengeManager::instance->archives().GetRecordForDay(completedDate));
    // Has to follow SetVictoryCrownIcon, whose SetCrownView call shrinks iconRoot to zero.
    victoryUI->iconRoot->SetLocalScale(1);
    // FlyAlongBar fades this image to alpha 0, and a later banner would otherwise start with an
    // invisible crown.
    victoryUI->CrownImage().color = Color::White();
    victoryUI->ghostCrown->Object().SetActive(false);
    Transform& particles = victoryUI->iconParticles->GetTransform();
    // FlyAlongBar leaves the particles at the end of the bar. Only x and y go back to the middle;
    // z is kept, as it is during that flight.
    particles.SetLocalPosition({0, 0, particles.LocalPosition().z});
}

void CrownSequence::SetVictoryCrownIcon(const DOVDailyChallengeDayRecord& record)
{
    victoryUI->SetCrownView(CrownImageOf(record));
}

// The steps.

void CrownSequence::ShowCalendar()
{
    DOVDailyChallengesEndGameCalendarController& view = *victoryUI->calendarController;
    sequenceTweeners.clear();
    view.Object().SetActive(true);
    // Shows the day as merely viewed, without its new crown, until PulseOnDay refreshes the
    // calendar after the landing.
    Calendar().GetDayIconForDate(completedDate).SetData({completedDate, DOVDailyChallengeDayStatus::Viewed});
    Run(KESUIManager::instance->CreateTweener(view, view.GetPresentationParams()->presentParameters, false,
                                              Then(&CrownSequence::DropOnDay)));
}

void CrownSequence::DropOnDay()
{
    DOVDailyChallengeAudioHooks::Sounds().crownDrop.Play();
    sequenceTweeners.clear();
    Transform& crown = *victoryUI->iconRoot;
    const DOVDailyChallengeDayIcon& day = Calendar().GetDayIconForDate(completedDate);
    // Worked through: a day image 50 high as seen from the crown, over a crown displayed 200 high,
    // gives a scale of 0.25.
    const float scale = SizeSeenFrom(crown, day, day.GetImageDimensions()).y /
                        KESUtil::GetDisplayedSize(victoryUI->CrownImage()).y;
    TweenSettings flight{.duration = CROWN_TO_CALENDAR_ANIMATION_DURATION};
    // World space, because the crown and the day icon hang below different parents.
    Run(KESPositionTweener::Create(crown.Position(), day.GetTransform().Position(), crown,
                                   TweenIn::WorldSpace, flight));
    // Set after the position tween was created, so only the scale tween carries it and the next
    // step starts once. Both tweens take equally long.
    flight.onComplete = Then(&CrownSequence::PulseOnDay);
    Run(KESScaleTweener::Create({1, 1, 1}, {scale, scale, 1}, crown, flight));
}

void CrownSequence::PulseOnDay()
{
    sequenceTweeners.clear();
    // Replaces the viewed look that ShowCalendar forced on the day with its recorded state, now
    // that the crown covers it.
    Calendar().Refresh();
    RunClip(victoryUI->iconAnimation(), CROWN_PULSE_ANIM, {.onComplete = Then(&CrownSequence::FlyToMeter)});
    victoryUI->iconParticles->Play();
}

void CrownSequence::FlyToMeter()
{
    Transform& crown = *victoryUI->iconRoot;
    const Image& goal = Calendar().trophyMeter().crownIcon();
    const Vector2 goalSize = SizeSeenFrom(crown, goal, goal.GetRectTransform().Size());
    const Vector2 size = KESUtil::GetDisplayedSize(victoryUI->CrownImage());
    TweenSettings flight{.duration = CROWN_TO_TROPHY_METER_ANIMATION_DURATION,
                         .delay = CROWN_TO_TROPHY_METER_ANIMATION_DELAY,
                         .easing = TweenEasing::SineIn};
    Run(KESPositionTweener::Create(crown.Position(), goal.GetTransform().Position(), crown,
                                   TweenIn::WorldSpace, flight));
    flight.onComplete = Then(&CrownSequence::FlyAlongBar);
    // Starts from the scale the drop ended with, not from 1. Width and height get their own
    // factors, so the crown takes on the exact shape of the meter's icon: a 40 by 30 goal over a
    // 200 by 200 crown gives 0.2 and 0.15.
    Run(KESScaleTweener::Create(crown.LocalScale(), {goalSize.x / size.x, goalSize.y / size.y, 1}, crown,
                                flight));
}

void CrownSequence::FlyAlongBar()
{
    DOVTrophyMeterView& meter = Calendar().trophyMeter();
    // LongestTween at the end of this step must compare this step's tweens only, not the finished
    // flight to the meter.
    sequenceTweeners.clear();
    meter.UpdateCounterLabel(completedDate, 0);
    DOVDailyChallengeAudioHooks::Sounds().dcNumberIncrease.Play();
    RunClip(victoryUI->iconAnimation(), CROWN_TROPHY_BAR_ANIM);
    Run(KESUIGraphicColorTweener::Create(Color::White(), {1, 1, 1, 0}, victoryUI->CrownImage(),
                                         {.duration = CROWN_FADE_OUT_ANIMATION_DURATION}));

    const Vector3 barEnd = meter.GetParticleEffectTargetPosition();
    const TweenSettings flight{.duration = GHOST_CROWN_POSITION_ANIMATION_DURATION,
                               .delay = GHOST_CROWN_POSITION_ANIMATION_DELAY,
                               .easing = TweenEasing::QuadIn};
    KESTweenerBase& ghostFlight =
        Run(KESPositionTweener::Create(victoryUI->iconRoot->Position(), barEnd,
                                       victoryUI->ghostCrown->GetTransform(), TweenIn::WorldSpace, flight));
    // The ghost stays hidden until its own flight begins, while the real crown fades out at the
    // meter's icon.
    ghostFlight.onTweenBegan += Then(&CrownSequence::ShowGhostCrown);
    Transform& particles = victoryUI->iconParticles->GetTransform();
    // The sparkles share the ghost's timing and target but keep their own depth.
    Run(KESPositionTweener::Create(particles.Position(), {barEnd.x, barEnd.y, particles.Position().z},
                                   particles, TweenIn::WorldSpace, flight));
    const float sparkleSeconds = flight.delay + *flight.duration + SPARKLE_END_DELAY;
    // The timer isn't in sequenceTweeners, so a cancel doesn't remove it; the check inside Then is
    // what makes it harmless.
    std::make_shared<KESCountdownTimer>(sparkleSeconds, Then(&CrownSequence::FadeGhostCrown))->Start();
    // The length of the bar clip comes from the asset, so the last tween to end is looked up
    // rather than assumed. Without that clip it would be the ghost's flight, at 0.6 + 0.7 = 1.3
    // seconds.
    LongestTween().onTweenCompleted += Then(&CrownSequence::GrowBar);
}

void CrownSequence::GrowBar()
{
    // The meter animates itself, outside sequenceTweeners. A cancel therefore doesn't stop the
    // bar, but Then keeps DismissCalendar from following.
    Calendar().trophyMeter().AnimateState(completedDate, 0, Then(&CrownSequence::DismissCalendar));
}

void CrownSequence::DismissCalendar()
{
    DOVDailyChallengesEndGameCalendarController& view = *victoryUI->calendarController;
    sequenceTweeners.clear();
    const Tweener leaving =
        KESUIManager::instance->CreateTweener(view, view.GetPresentationParams()->dismissParameters);
    // The same pause delays the clip below, so the calendar and the banner begin to leave
    // together.
    leaving->delay = DISMISS_PAUSE_DURATION;
    leaving->onTweenBegan += Listener<>(*this, [this] { victoryUI->iconRoot->Object().SetActive(false); });
    Run(leaving);
    RunClip(victoryUI->victoryAnimation(), CLIP_HALF_B_ANIM, {.delay = DISMISS_PAUSE_DURATION});
    // Either the calendar or the banner may take longer to leave; ending on the shorter one would
    // cut the other off.
    LongestTween().onTweenCompleted += Then(&CrownSequence::Finish);
}

void CrownSequence::Finish()
{
    HideCalendar();
    // Names the base class on purpose: the override in this class calls ShowCalendar and would
    // start the chain again.
    DOVDailyChallengeVictoryAnimationSequence::OnAnimationComplete();
}

// Beside the steps.

void CrownSequence::ShowGhostCrown()
{
    RectTransform& ghost = victoryUI->ghostCrown->GetRectTransform();
    const Image& model = Calendar().trophyMeter().crownIcon();
    ghost.Object().SetActive(true);
    // Measured at this moment from the layout on display, so the ghost matches the meter's icon at
    // the calendar's present scale.
    ghost.SetSizeDelta(SizeSeenFrom(ghost, model, model.GetRectTransform().Size()));
    // FadeGhostCrown leaves the group at 0, which would hide the ghost in a later run.
    victoryUI->ghostCrownCanvasGroup->alpha = 1;
    DOVDailyChallengeAudioHooks::Sounds().crownMoveOnMeter.Play();
}

void CrownSequence::FadeGhostCrown()
{
    victoryUI->iconParticles->Stop();
    // Goes through Run so that a cancel during the fade also finds this tween.
    Run(KESCanvasGroupAlphaTweener::Create(1, 0, victoryUI->ghostCrownCanvasGroup,
                                           {.duration = GHOST_CROWN_FADE_OUT_ANIMATION_DURATION}));
}

void CrownSequence::HideCalendar()
{
    victoryUI->calendarController->Object().SetActive(false);
    // Called by hand to release the art of the layouts, since a cancel can come before the
    // presentation has run its course.
    victoryUI->calendarController->ViewWasDismissed();
}

void CrownSequence::CancelSequence(bool performCallback, bool immediate)
{
    // Must come before the base call, which makes the tweens jump to their ends: a listener from
    // Then that fires on the way finds the flag set and starts no step. The flag is never cleared.
    isCancelled = true;
    HideCalendar();
    // The next banner mustn't find them.
    victoryUI->iconParticles->Stop();
    victoryUI->ghostCrown->Object().SetActive(false);
    DOVDailyChallengeVictoryAnimationSequence::CancelSequence(performCallback, immediate);
}

float CrownSequence::GetDuration() const
{
    const ClipPlayer& banner = *victoryUI->victoryAnimation();
    const float dismissal = Calendar().GetPresentationParams()->dismissParameters.GetDuration();
    // The two closing animations overlap, so only the longer counts. With a first half of 1
    // second, a second half of 0.8 and a dismissal of 0.5, the result is 1 + 2 + 0.8 = 3.8.
    return banner.Length(CLIP_HALF_A_ANIM) + EXPECTED_FLIGHT_SECONDS +
           std::max(dismissal, banner.Length(CLIP_HALF_B_ANIM));
}

Listener<> CrownSequence::Then(void (CrownSequence::*step)())
{
    const auto goOn = [this, step] {
        // Tested when the callback fires, not when it is made, so callbacks handed out before a
        // cancel are stopped too.
        if (!isCancelled)
            (this->*step)();
    };
    return {*this, goOn};
}

KESTweenerBase& CrownSequence::LongestTween() const
{
    const auto end = [](const Tweener& tweener) { return tweener->delay + tweener->duration; };
    // Compares delay plus duration, so a short tween with a long delay can win; of equal ones the
    // first is taken. The list must not be empty, because the result is dereferenced unchecked.
    return **std::ranges::max_element(sequenceTweeners, {}, end);
}

DOVDailyChallengesEndGameCalendarElements& CrownSequence::Calendar() const
{
    return victoryUI->calendarController->DisplayedLayout();
}

} // namespace vorpex
