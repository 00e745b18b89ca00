// The weekly event's map, and the steps that follow a won deal on it.

#include "framework/ui/DOVStandardUIManager.h"

#include "framework/audio/DOVAudioManager.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "framework/weekly/DOVWeeklyEventsAnalyticsEvents.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"
#include "framework/weekly/map/views/screen/DOVSagaMapScreenController.h"

namespace vorpex
{
namespace WeeklyReports = DOVWeeklyEventsAnalyticsEvents;

// Opens the weekly event's map and, after a won deal, leads the player through the badge animation
// and on to the next level. The map's world belongs to the events manager, while the screen over
// it is made anew for each showing and kept in sagaMapController. The unlocking is a chain of
// callbacks: ShowNextLevelUnlocking turns input off and starts the badge animation, whose end
// starts the move to the next level, whose end turns input on again. A completed event skips that
// move and goes to the badge screen.
DOVSagaMapWorldSpaceController* DOVStandardUIManager::GetWeeklyEventSagaMapWorldSpaceController() const
{
    const Ref<DOVWeeklyEventsManager> events = DOVWeeklyEventsManager::instance;
    return events ? events->sagaMapWorldSpaceController.Get() : nullptr;
}

bool DOVStandardUIManager::IsSagaMapEnabled() const
{
    return sagaMapController && sagaMapController->IsActive();
}

void DOVStandardUIManager::DismissSagaMap()
{
    if (sagaMapController && IsViewDisplayed(*sagaMapController))
        DismissView(*sagaMapController);
}

// With unlockNextLevel the map opens on the level just won and plays the unlocking. Without it,
// the map goes straight to the current level.
void DOVStandardUIManager::ShowWeeklyEventSagaMap(bool unlockNextLevel)
{
    DOVSagaMapWorldSpaceController* map = GetWeeklyEventSagaMapWorldSpaceController();
    if (!map)
        return KESLogger::LogError("The weekly events manager has no map to show.");
    // There is one world for all screens, so the last screen must have let go of it.
    if (sagaMapController && IsViewDisplayed(*sagaMapController))
        DismissViewImmediately(*sagaMapController, false);
    else if (sagaMapController)
        FinishCurrOutTweener();
    sagaMapController = InstantiateMultiLayoutUI<DOVSagaMapScreenController>(PrefabDefs().eventsSagaMapPath);
    if (!sagaMapController)
        return;
    map->isUnlockNextLevelTransitionInProgress = unlockNextLevel;
    sagaMapController->Configure(*map, {});
    DOVAudioManager::Sounds().sagaMapOpen.Play();
    ShowView(*sagaMapController,
             {.playDefaultSound = false,
              .answersTaps = unlockNextLevel ? AnswersTaps::OnceSeen : AnswersTaps::Soon});
    if (unlockNextLevel)
        return ShowNextLevelUnlocking();

    const DOVWeeklyEventsManager& events = *DOVWeeklyEventsManager::instance;
    // The highest unlocked level is capped at the number of deals: with 7 deals and
    // highestUnlockedLevel at 8, the marker stands on level 7.
    const int level = std::min(events.highestUnlockedLevel(), events.dealsInCurrentEvent);
    sagaMapController->SetSagaMapToLevel(level, true);
    sagaMapController->SetSagaMapLevelMarkerToLevel(level);
}

// Needs sagaMapController and the events manager to exist, which ShowWeeklyEventSagaMap has
// checked before it calls this.
void DOVStandardUIManager::ShowNextLevelUnlocking()
{
    const DOVWeeklyEventsManager& events = *DOVWeeklyEventsManager::instance;
    const int nextLevel = events.highestUnlockedLevel();
    // The won level is the one before the newly unlocked one. If level 5 is now unlocked, 4 was
    // won, and the marker starts there.
    const int wonLevel = std::min(nextLevel - 1, events.dealsInCurrentEvent);
    // Every way through the callbacks below must end in
    // OnWeeklyEventSagaMapLevelTransitionCompleted, because that is where the matching EnableInput
    // is.
    DisableInput();
    sagaMapController->SetPlayButtonEnabled(false, false);
    // Only the view moves ahead to a decoration level. If 5 is one, the map goes to 5 while the
    // marker and the badge stay with 4.
    sagaMapController->SetSagaMapToLevel(events.IsDecorationLevel(nextLevel) ? nextLevel : wonLevel, true);
    sagaMapController->SetSagaMapLevelMarkerToLevel(wonLevel);
    events.sagaMapWorldSpaceController->ShowPathToHighestLevelLocked();

    const EarnedBadge badge{.eventDefinition = events.GetCurrentEventDefinition(),
                            .eventsData = *events.weeklyEventsData,
                            .status = events.GetBadgeStatusForLevel(wonLevel),
                            .eventCompleted = events.eventCompleted(),
                            .eventStartYear = std::to_string(events.currentEventStartDate().Year())};
    sagaMapController->AttemptShowBadgeEarnedAnimation(
        wonLevel, badge, Bind<&DOVStandardUIManager::OnWeeklyEventSagaMapEarnBadgeAnimationCompleted>(*this));
    if (events.eventCompleted())
        LogAnalyticsEvent(WeeklyReports::DOVWeeklyEventsComplete());
    else
        LogAnalyticsEvent(WeeklyReports::DOVWeeklyEventsProgress());
}

void DOVStandardUIManager::OnWeeklyEventSagaMapEarnBadgeAnimationCompleted(bool)
{
    // With no screen left to animate, the remaining steps are dropped, but input still has to come
    // back.
    if (!sagaMapController || !sagaMapController->isShowing()) // left in the middle
        return OnWeeklyEventSagaMapLevelTransitionCompleted();
    DOVWeeklyEventsManager& events = *DOVWeeklyEventsManager::instance;
    if (!events.eventCompleted())
        return events.TransitionSagaMapFromLastLevelToCurrentLevel(
            Bind<&DOVStandardUIManager::OnWeeklyEventSagaMapLevelTransitionCompleted>(*this));
    // No level transition runs for a completed event, so the flag set when the map opened is
    // cleared here. Input is given back before the badge screen opens.
    events.sagaMapWorldSpaceController->isUnlockNextLevelTransitionInProgress = false;
    OnWeeklyEventSagaMapLevelTransitionCompleted();
    ShowWeeklyEventsBadgeScreen();
}

void DOVStandardUIManager::OnWeeklyEventSagaMapLevelTransitionCompleted()
{
    if (sagaMapController)
        sagaMapController->SetPlayButtonEnabled(true, !DOVWeeklyEventsManager::instance->eventCompleted());
    EnableInput();
}

void DOVStandardUIManager::OnWeeklyEventSagaMapPlayButtonClicked()
{
    DOVWeeklyEventsManager& events = *DOVWeeklyEventsManager::instance;
    // A blocked level doesn't stop the click: it is marked in the first report, adds a second one,
    // and PlayNextLevelOnSagaMap is called all the same.
    const bool isBlocked = events.sagaMapWorldSpaceController->IsLevelBlocked(events.highestUnlockedLevel());
    LogAnalyticsEvent(WeeklyReports::DOVWeeklyEventsSagaMapPlayButtonClicked(
        WeeklyReports::WEEKLY_EVENT_MAP_PLAY_CLICK, isBlocked));
    if (isBlocked)
        LogAnalyticsEvent(WeeklyReports::DOVWeeklyEventsSagaMapButtonClicked(
            WeeklyReports::WEEKLY_EVENT_MAP_UNLOCK_EVENTS_CLICK));
    events.PlayNextLevelOnSagaMap(false);
}

} // namespace vorpex
