/*
 * Shows a month's crowns as a counter and a bar, with three trophy marks and a button to the
 * trophy room. SetStateImmediate sets everything at once, while AnimateState changes the counter
 * immediately, lets the bar run, and updates the marks when it arrives. Both first drop a running
 * tween, so two never move the bar together. The progress modifier reaches counter and bar but not
 * the marks, which use the manager's real count.
 */
#include "framework/daily/views/trophies/DOVTrophyMeterView.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/tween/ValueTweeners.h"
#include "core/ui/badges/KESBadge.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/art/DOVDailyChallengeAudioHooks.h"
#include "framework/daily/views/trophies/DOVTrophyMeterTrophy.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/Slider.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVTrophyMeterView);

namespace
{

int ShownCrowns(DateTime month, int modifier)
{
    return DOVDailyChallengeManager::instance->GetNumCrownsEarnedInMonth(month) + modifier;
}

float ShownPartOfMonth(DateTime month, int modifier)
{
    // The cast prevents integer division, which would give 0 for every unfinished month. With 10
    // crowns, a modifier of -1 and 31 days' worth of crowns, the bar stands at 9/31, about 0.29.
    return static_cast<float>(ShownCrowns(month, modifier)) /
           DOVDailyChallengeManager::GetMaxNumCrownsInMonth(month);
}

} // namespace

void DOVTrophyMeterView::SetStateImmediate(DateTime month, int progressModifier)
{
    StopAnimation();
    // The modifier counts here too: a first crown shown with -1 leaves no fill.
    fillRect->Object().SetActive(ShownCrowns(month, progressModifier) > 0);
    progressBar->SetValue(ShownPartOfMonth(month, progressModifier));
    UpdateCounterLabel(month, progressModifier);
    UpdateTrophyIcons(month, false);
    UpdateButtonBadge();
}

void DOVTrophyMeterView::AnimateState(DateTime month, int progressModifier, Listener<> onAnimationComplete)
{
    StopAnimation();
    UpdateCounterLabel(month, progressModifier);
    // The month and the callback are captured by value, because this runs after AnimateState has
    // returned. The marks are updated before the caller hears of the end.
    const Listener<> finish(*this, [this, month, onAnimationComplete] {
        UpdateTrophyIcons(month, true);
        onAnimationComplete();
    });
    // Starts from where the bar stands now, so a tween that was cut short continues from its last
    // position without a jump.
    barTweener = KESSliderValueTweener::Create(
        progressBar->Value(), ShownPartOfMonth(month, progressModifier), progressBar,
        {.duration = SLIDER_ANIMATION_DURATION, .easing = TweenEasing::QuadIn, .onComplete = finish});
    // SetStateImmediate may have hidden the fill at zero crowns; it has to be visible before the
    // bar grows.
    fillRect->Object().SetActive(true);
    barTweener->Start();
}

void DOVTrophyMeterView::StopAnimation()
{
    RemoveAndForget(barTweener);
}

void DOVTrophyMeterView::UpdateCounterLabel(DateTime month, int progressModifier)
{
    UpdateCrownCountLabel(ShownCrowns(month, progressModifier),
                          DOVDailyChallengeManager::GetMaxNumCrownsInMonth(month));
}

void DOVTrophyMeterView::UpdateCrownCountLabel(int currentCrowns, int maxCrowns)
{
    crownCountLabel->SetText(
        LocStringExtentions::Format(LocKey::DOV_CROWN_COUNTER, currentCrowns, maxCrowns));
}

Vector3 DOVTrophyMeterView::GetParticleEffectTargetPosition() const
{
    const std::array<Vector2, 4> corners = fillRect->WorldCorners();
    const Vector3 middle = fillRect->Position();
    // Corners 2 and 3 are the two ends of the leading edge, so the mean of their x lies on it. The
    // height and depth come from the fill's own position.
    return {(corners[2].x + corners[3].x) / 2, middle.y, middle.z};
}

// The marks.

std::array<DOVTrophyMeterTrophy*, 3> DOVTrophyMeterView::Marks() const
{
    return {&*bronzeTrophyMeterTrophy, &*silverTrophyMeterTrophy, &*goldTrophyMeterTrophy};
}

void DOVTrophyMeterView::UpdateTrophyIcons(DateTime month, bool isAnimated)
{
    const DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    for (DOVTrophyMeterTrophy* mark : Marks()) {
        const int requirement = daily.GetNumCrownsNeededForTrophyType(mark->trophyType(), month);
        // Only the mark of the month's present trophy is decorated: once silver is earned, bronze
        // loses its effects.
        mark->SetState(month.Month(), mark->trophyType() == daily.GetTrophyTypeEarnedInMonth(month));
        mark->SetCrownRequirement(requirement);
        // Equality picks out the crown that reached the trophy. With a requirement of 10, the
        // tenth crown plays the clip and the sound, and the eleventh does not. Testing for at
        // least 10 would repeat them for each later crown.
        if (isAnimated && daily.GetNumCrownsEarnedInMonth(month) == requirement) {
            mark->PlayEarnedAnimation();
            DOVDailyChallengeAudioHooks::Sounds().trophyEarnedOnMeter.Play();
        }
    }
}

void DOVTrophyMeterView::UnloadResources()
{
    for (DOVTrophyMeterTrophy* mark : Marks())
        mark->UnloadResources();
}

// The way into the trophy room.

void DOVTrophyMeterView::SetInteractionCallback(const Listener<>& callback)
{
    // Clearing first keeps a repeated call from leaving the old action on the meter.
    clickableArea->ClearAll();
    clickableArea->On(PointerEventKind::Click) += [callback](const PointerEvent&) { callback(); };
    if (trophyRoomButton)
        trophyRoomButton->onClick += callback;
}

void DOVTrophyMeterView::UpdateButtonBadge()
{
    if (!trophyRoomButton)
        return;
    const DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    // Removes the badge once the first trophy has been viewed, or while no bronze is counted.
    // Otherwise one is attached, unless it is already there.
    if (daily.hasViewedFirstTrophy ||
        daily.GetNumTrophiesOfTypeEarned(DOVDailyChallengeTrophyType::Bronze, true) == 0) {
        if (buttonBadge)
            KESBadge::Remove(trophyRoomButton.Get());
    } else if (!buttonBadge) {
        buttonBadge =
            KESBadge::Attach(DOVStandardUIManager::dovInstance()->BadgePrefab(), trophyRoomButton.Get());
        // Attaching may yield no badge, so the result is checked before the text is set.
        if (buttonBadge)
            buttonBadge->SetContent(LocStringExtentions::Get(LocKey::DOV_TROPHY_BADGE_TEXT));
    }
}

void DOVTrophyMeterView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, crownCountLabel, progressBar, fillRect, clickableArea,
                           bronzeTrophyMeterTrophy, silverTrophyMeterTrophy, goldTrophyMeterTrophy);
    fields.Required("crownIcon", _crownIcon);
    VORPEX_FIELDS(fields, trophyRoomButton);
}

} // namespace vorpex
