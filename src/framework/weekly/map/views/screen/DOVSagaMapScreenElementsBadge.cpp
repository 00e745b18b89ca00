// The celebration of a badge that was just earned.

#include "framework/weekly/map/views/screen/DOVSagaMapScreenElements.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/weekly/data/DOVWeeklyEventResources.h"
#include "framework/weekly/data/DOVWeeklyEventsData.h"
#include "framework/weekly/views/badges/DOVEventBadgeWidget.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

// The moment the flight into the button ends, counted from the start of the sequence. With 0.5 to
// appear, 1 to hold and 0.7 to move it is 2.2. Widget and dimmer both take their fade-out delay
// from here, so they vanish together.
static float BadgeFadeOutStart(const WeeklyEventsSagaMapBadgeNodeConfig& times)
{
    return times.badgeAppearDuration + times.holdDuration + times.moveToTabDuration;
}

// Builds the whole celebration as tweeners whose delays all count from the start: dimmer, fade-in
// and pop-up begin at once, the flight follows after the hold, and the fade-outs follow the
// flight. The badge is only read while building; the callbacks copy the values they need, so the
// caller's struct needn't outlive this call.
void DOVSagaMapScreenElements::PlayWeeklyEventsBadgeEarnedAnimation(const EarnedBadge& badge,
                                                                    const Listener<bool>& onSequenceCompleted)
{
    // A run still in progress is ended first, with its callback, because both would drive the same
    // widget.
    CancelBadgeEarnedAnimation();
    if (!PrepareBadgeWidget(badge))
        return onSequenceCompleted(false);
    const WeeklyEventsSagaMapBadgeNodeConfig& times = badge.eventsData.GetSagaMapBadgeNodeConfig();
    const Listener<float> setAlpha = Bind<&DOVEventBadgeWidget::SetAlpha>(*earnedBadgeWidget);

    // The member has to be set before FadeDimmer, which adds to it. The local copy keeps the
    // sequence alive here even if its completion clears the member before StartSequence returns.
    const auto sequence = badgeSequence = std::make_shared<KESTweenSequencer>();
    FadeDimmer(times);
    sequence->AddTweener(KESFloatValueTweener::Create(
        0, 1, setAlpha, {.duration = times.badgeFadeInDuration, .easing = TweenEasing::IOSEaseIn}));
    sequence->AddTweener(CreateBadgePopUp(badge));
    sequence->AddTweener(CreateBadgeFlight(badge));
    sequence->AddTweener(KESFloatValueTweener::Create(1, 0, setAlpha,
                                                      {.duration = times.badgeFadeOutDuration,
                                                       .delay = BadgeFadeOutStart(times),
                                                       .easing = TweenEasing::CubeIn}));
    // Both flags are ignored, so a cancelled run also reports true; false is kept for a widget
    // that couldn't be made. The alphas are set to 0 by hand because a cancelled run may stop
    // halfway through its fades.
    sequence->onSequenceCompleted += {*this, [this, onSequenceCompleted](bool, bool) {
                                          badgeSequence = nullptr;
                                          earnedBadgeWidget->SetAlpha(0);
                                          earnedBadgeWidget->dimmerCanvasGroup->alpha = 0;
                                          // Called last, when the member is already empty, so the
                                          // callback may start another animation without
                                          // cancelling this finished one.
                                          onSequenceCompleted(true);
                                      }};
    sequence->StartSequence();
}

bool DOVSagaMapScreenElements::PrepareBadgeWidget(const EarnedBadge& badge)
{
    // The widget is instantiated once, under this layout's object, and reused by later runs. If
    // loading fails nothing is stored, so the next run tries again.
    if (!earnedBadgeWidget)
        if (const auto source = DOVStandardUIManager::dovInstance()
                                    ->PrefabDefs()
                                    .weeklyEventsBadgeWidget.LoadFromResources<Template>())
            earnedBadgeWidget = source->Instantiate<DOVEventBadgeWidget>(&Object());
    if (!earnedBadgeWidget)
        return false;
    DOVEventBadgeWidget& widget = *earnedBadgeWidget;
    // The last flight left the container at the button and at its arrival scale, so both are
    // reset. The flight starts from this same zero position and badgeScale, which avoids a jump
    // when it begins.
    widget.containerImage->GetTransform().SetLocalPosition({});
    widget.containerImage->GetTransform().SetLocalScale(badgeScale);

    // The event's definition and its resources can each be null; the badge is then set up without
    // a texture, but still with status, year and colours.
    const DOVWeeklyEventResources* pictures =
        badge.eventDefinition ? badge.eventDefinition->eventResources.get() : nullptr;
    widget.SetEvent(pictures ? pictures->GetBadgeTextureForStatus(badge.status) : nullptr, badge.status,
                    badge.eventStartYear);
    widget.badgeImage->color = badge.eventsData.GetBadgeColorForStatus(badge.status, false);
    if (widget.badgeBorderImage)
        widget.badgeBorderImage->color = badge.eventsData.GetBorderColorForStatus(badge.status);
    widget.ToggleGleamEffect(true);
    widget.badgeEarnedDimmerImage->SetEnabled(true);
    return true;
}

// Darkens the screen behind the badge and clears it again when the badge fades. Needs
// badgeSequence and the widget to exist already.
void DOVSagaMapScreenElements::FadeDimmer(const WeeklyEventsSagaMapBadgeNodeConfig& times)
{
    const Listener<> throwConfetti(*this, [this] {
        earnedBadgeWidget->badgeCompleteConfetti->Play();
        // The request is kept so that CancelBadgeEarnedAnimation can fade the sound, which may
        // still be playing after the sequence has ended.
        confettiFlutterAudioRequest = DOVAudioManager::Sounds().weeklyEventFinalConfettiFlutter.Play();
    });
    const Ref<CanvasGroup> dimmer = earnedBadgeWidget->dimmerCanvasGroup;
    badgeSequence->AddTweener(KESCanvasGroupAlphaTweener::Create(0, times.dimmerAlpha, dimmer,
                                                                 {.duration = times.dimmerFadeInDuration,
                                                                  .easing = TweenEasing::IOSEaseInOut,
                                                                  .onComplete = throwConfetti}));
    badgeSequence->AddTweener(KESCanvasGroupAlphaTweener::Create(times.dimmerAlpha, 0, dimmer,
                                                                 {.duration = times.badgeFadeOutDuration,
                                                                  .delay = BadgeFadeOutStart(times),
                                                                  .easing = TweenEasing::IOSEaseInOut}));
}

std::shared_ptr<KESTweenerBase> DOVSagaMapScreenElements::CreateBadgePopUp(const EarnedBadge& badge)
{
    const WeeklyEventsSagaMapBadgeNodeConfig& times = badge.eventsData.GetSagaMapBadgeNodeConfig();
    // Scales the widget itself, while the flight scales the container inside it, so the two never
    // write to the same transform. The easing is applied here because it takes its elasticity from
    // the config; it overshoots full size and settles at 1.
    const Listener<float> grow(*this, [this, elasticity = times.appearTweenElasticity](float part) {
        earnedBadgeWidget->GetTransform().SetLocalScale(TweenEasings::ElasticOut(part, elasticity));
    });
    const auto popUp = KESGenericTweener::Create(grow, {.duration = times.badgeAppearDuration});
    popUp->onTweenBegan += Listener<>([isLast = badge.eventCompleted] {
        DOVAudioHooks& sounds = DOVAudioManager::Sounds();
        (isLast ? sounds.weeklyEventCompleteBadgeAppear : sounds.weeklyEventMilestoneBadgeAppear).Play();
    });
    return popUp;
}

std::shared_ptr<KESTweenerBase> DOVSagaMapScreenElements::CreateBadgeFlight(const EarnedBadge& badge)
{
    const WeeklyEventsSagaMapBadgeNodeConfig& times = badge.eventsData.GetSagaMapBadgeNodeConfig();
    // The button is looked up anew each time: the header is still sliding in when this is built.
    const Listener<float> fly(*this, [this, arrivalScale = times.minimumBadgeScale](float part) {
        const RectTransform& button = badgeButton->GetRectTransform();
        Transform& container = earnedBadgeWidget->containerImage->GetTransform();
        // The button's centre goes through world space into the space of the container's parent,
        // because that is what the local position below is measured in.
        const Vector3 target =
            container.Parent()->WorldToLocal(button.LocalToWorld({button.GetRect().Center(), 0}));
        // The path starts at zero, so scaling the target is enough. For a target of (300, 400),
        // half the way is (150, 200); with scales of 0.3 and 0.1 the badge is then at 0.2.
        container.SetLocalPosition({target.XY() * part, 0});
        container.SetLocalScale(Lerp(badgeScale, arrivalScale, part));
    });
    const Listener<> land([isLast = badge.eventCompleted] {
        DOVAudioHooks& sounds = DOVAudioManager::Sounds();
        (isLast ? sounds.weeklyEventCompleteBadgeLand : sounds.weeklyEventMilestoneBadgeLand).Play();
    });
    // The delay covers pop-up and hold, so the flight ends exactly at BadgeFadeOutStart. The
    // easing speeds the badge up towards the button.
    const auto flight =
        KESGenericTweener::Create(fly, {.duration = times.moveToTabDuration,
                                        .delay = times.badgeAppearDuration + times.holdDuration,
                                        .easing = TweenEasing::CubeIn,
                                        .onComplete = land});
    flight->onTweenBegan += Listener<>([] { DOVAudioManager::Sounds().weeklyEventBadgeMove.Play(); });
    return flight;
}

// Serves both for stopping a run and for quieting the confetti after a run has ended normally, so
// either part may find nothing to do.
void DOVSagaMapScreenElements::CancelBadgeEarnedAnimation()
{
    constexpr float FADE_SECONDS = 2;
    // Taking the request out of the member means a second cancel can't start a second fade on the
    // same sound.
    if (const auto confetti = std::exchange(confettiFlutterAudioRequest, nullptr);
        confetti && confetti->usedAudioSource) {
        // Through the request, since its source serves other sounds once this one has ended.
        const Listener<float> setVolume([confetti](float volume) {
            if (confetti->usedAudioSource)
                confetti->usedAudioSource->SetVolume(volume);
        });
        // Fades from the present volume, not from 1, to avoid a jump. The tween holds only the
        // request and nothing of this layout, so it can go on while the screen is being destroyed.
        KESFloatValueTweener::GetPooledTween(confetti->usedAudioSource->Volume(), 0, setVolume,
                                             {.duration = FADE_SECONDS})
            ->Start();
    }
    // The completion handler clears this member, so it is null unless a run is in progress.
    if (badgeSequence)
        badgeSequence->CancelSequence();
}

} // namespace vorpex
