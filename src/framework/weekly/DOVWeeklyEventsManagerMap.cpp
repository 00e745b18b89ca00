// What the manager tells the event map, and what the map's buttons do.
#include "framework/weekly/DOVWeeklyEventsManager.h"

#include "core/app/KESAppManager.h"
#include "core/localization/LocKeys.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/weekly/DOVWeeklyEventsAnalyticsEvents.h"
#include "framework/weekly/data/DOVWeeklyEventDefinition.h"
#include "framework/weekly/data/DOVWeeklyEventResources.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceScrollView.h"
#include "framework/weekly/map/views/screen/DOVSagaMapScreenController.h"
#include "platform/base/Ranges.h"
#include "services/ads/KESAdManager.h"
#include "services/ads/rewarded/KESRewardedAdEventParams.h"

#include <algorithm>

namespace vorpex
{

// Links the weekly event to its map, which has two parts: the world-space controller with the
// levels and their blocker, and the screen with the countdown and play button. Either may be
// absent, and the functions that only pass on news then do nothing. Levels count from 1, and the
// one to play is always `highestUnlockedLevel()`. A tap on it deals the next game at once, or, if
// it is blocked, leads to a rewarded video. Its reward runs OnAdRewardedPlayLevel, which removes
// the blocker, and then PlayUnblockedLevel, which deals.
static DOVSagaMapScreenController* MapScreen()
{
    const auto ui = DOVStandardUIManager::dovInstance();
    return ui ? ui->SagaMapScreen().Get() : nullptr;
}

// What the map shows.

std::shared_ptr<DOVSagaMapWeeklyEventsConfigData> DOVWeeklyEventsManager::CreateSagaMapConfigData() const
{
    // A week without a definition still gets its configuration, with no event and no resources in
    // it.
    const Definition* event = GetCurrentEventDefinition();
    return std::make_shared<DOVSagaMapWeeklyEventsConfigData>(dealsInCurrentEvent, dealsToBadgeStatus,
                                                              dealsToDecorationNodeStatus, sagaMapDefinitions,
                                                              event, event ? event->eventResources : nullptr);
}

void DOVWeeklyEventsManager::ConfigureMap()
{
    if (!sagaMapWorldSpaceController)
        return;
    DOVSagaMapWorldSpaceController& map = *sagaMapWorldSpaceController;
    map.Configure(highestUnlockedLevel(), CreateSagaMapConfigData(),
                  Bind<&DOVWeeklyEventsManager::OnSagaMapNodeClicked>(*this));
    map.onLevelBlockerStateUpdated.Set(Bind<&DOVWeeklyEventsManager::OnSagaMapBlockerLevelUpdated>(*this));
}

void DOVWeeklyEventsManager::ShowNewEventOnMap()
{
    if (!sagaMapWorldSpaceController)
        return;
    // Length, badge levels and theme can all differ from the last event's, so the configuration is
    // built anew rather than only moving the level.
    sagaMapWorldSpaceController->UpdateSagaMapConfigData(CreateSagaMapConfigData());
    sagaMapWorldSpaceController->UpdateSagaMapCurrentLevel(highestUnlockedLevel());
    sagaMapWorldSpaceController->sagaMapWorldSpaceScrollView().RefreshScrollerThemedVisuals();
}

void DOVWeeklyEventsManager::UpdateMap(const KESTimeVals& timeVals)
{
    // The countdown here has its label and isn't cut to the two units that the playfield button
    // shows.
    if (DOVSagaMapScreenController* screen = MapScreen())
        screen->UpdateTimeLeftLabel(WholeSecondsToRefreshTime(), GetTimeLeftString(true, false));
    if (sagaMapWorldSpaceController)
        sagaMapWorldSpaceController->DoUpdate(timeVals);
}

void DOVWeeklyEventsManager::TellMapOfCompletedDeal()
{
    // OnDealComplete has already raised the count, so this is the level just opened. After the
    // last deal it lies one past the end, such as 11 in an event of 10.
    if (sagaMapWorldSpaceController)
        sagaMapWorldSpaceController->OnDealCompleted(highestUnlockedLevel(), GetNextUnblockTime());
}

void DOVWeeklyEventsManager::TransitionSagaMapFromLastLevelToCurrentLevel(const Listener<>& onComplete)
{
    // Call this only in a scene that has the map.
    sagaMapWorldSpaceController->TransitionFromLastLevelToCurrentLevel(onComplete);
}

bool DOVWeeklyEventsManager::IsDecorationLevel(int level) const
{
    return Contains(dealsToDecorationNodeStatus, level);
}

std::shared_ptr<Texture> DOVWeeklyEventsManager::GetDecorationTextureByLevel(int level) const
{
    const Definition* event = GetCurrentEventDefinition();
    if (!event || !event->eventResources)
        return nullptr;
    // A level's position in the list is also the index of its decoration: with levels 3 and 8,
    // level 8 takes decoration 1. The search runs from the end, so of two equal levels the later
    // one counts.
    for (int i = static_cast<int>(dealsToDecorationNodeStatus.size()) - 1; i >= 0; --i)
        if (dealsToDecorationNodeStatus[i] == level)
            return event->eventResources->GetRevealedDecorationByIndex(i);
    return nullptr;
}

KESISaveable* DOVWeeklyEventsManager::SavedPartOfMap() const
{
    return sagaMapWorldSpaceController.Get();
}

void DOVWeeklyEventsManager::DescribeMap(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, sagaMapDefinitions, sagaMapWorldSpaceController);
}

// The map's screen.

bool DOVWeeklyEventsManager::IsMapScreenShowing() const
{
    return MapScreen() && MapScreen()->isShowing();
}

bool DOVWeeklyEventsManager::IsMapScreenOnStack() const
{
    return KESUIManager::instance && KESUIManager::instance->IsShowingUI<DOVSagaMapScreenController>();
}

void DOVWeeklyEventsManager::DismissMap()
{
    if (const auto ui = DOVStandardUIManager::dovInstance())
        ui->DismissSagaMap();
}

void DOVWeeklyEventsManager::OnSagaMapBlockerLevelUpdated()
{
    using enum LocKey;
    DOVSagaMapScreenController* screen = MapScreen();
    if (!screen)
        return;
    // Completion must be tested first: the next level is then one past the last, and the button
    // would otherwise offer to play a level that doesn't exist. Only the text for the video passes
    // true.
    if (eventCompleted())
        screen->UpdatePlayButtonText(LocStringExtentions::Format(DOV_WEEKLY_EVENTS_COMPLETED_SAGAMAP_BUTTON),
                                     false);
    else if (IsNextLevelBlocked())
        screen->UpdatePlayButtonText(
            LocStringExtentions::Format(DOV_WEEKLY_EVENTS_PLAY_BUTTON_WATCH_AD_TO_UNLOCK), true);
    else
        screen->UpdatePlayButtonText(
            LocStringExtentions::Format(DOV_WEEKLY_EVENTS_PLAY_LEVEL_X, highestUnlockedLevel()), false);
}

// Playing the next level.

bool DOVWeeklyEventsManager::IsNextLevelBlocked() const
{
    // Without a map no level is blocked.
    return sagaMapWorldSpaceController && sagaMapWorldSpaceController->IsLevelBlocked(highestUnlockedLevel());
}

int DOVWeeklyEventsManager::CountAvailableDeals() const
{
    const int blocker = sagaMapWorldSpaceController ? sagaMapWorldSpaceController->GetBlockerLevel() : -1;
    // Counts from the next level up to, but not including, the blocker. With level 3 next and a
    // blocker at 5, levels 3 and 4 make 2. A negative blocker level means there is none, and the
    // end of the event takes its place: 11 - 3 = 8 in an event of 10, and 0 once it is complete.
    return (blocker >= 0 ? blocker : dealsInCurrentEvent + 1) - highestUnlockedLevel();
}

void DOVWeeklyEventsManager::OnSagaMapNodeClicked(int levelClicked)
{
    using namespace DOVWeeklyEventsAnalyticsEvents;
    if (levelClicked != highestUnlockedLevel())
        return;
    // Logged before the popup or the deal, so the event records whether the level was blocked at
    // the time of the tap.
    LogAnalyticsEvent(
        DOVWeeklyEventsSagaMapPlayButtonClicked(WEEKLY_EVENT_MAP_NODE_CLICK, IsNextLevelBlocked()));
    if (IsNextLevelBlocked())
        DOVStandardUIManager::dovInstance()->ShowWeeklyEventSagaMapBlockerPopup(highestUnlockedLevel(),
                                                                                AnswersTaps::Soon);
    else
        PlayNextLevelOnSagaMap(false);
}

void DOVWeeklyEventsManager::PlayNextLevelOnSagaMap(bool playFromBlockerPrompt)
{
    using namespace DOVWeeklyEventsAnalyticsEvents;
    DOVAudioManager::Sounds().sagaMapPlayButton.Play();
    // In a complete event the play button acts as the home button.
    if (eventCompleted()) {
        if (DOVSagaMapScreenController* screen = MapScreen())
            screen->HomeButtonPressed();
        return;
    }
    if (!IsNextLevelBlocked())
        return DealNextWeeklyEventsGame();

    const char* location = playFromBlockerPrompt ? GameLocation::WEEKLY_EVENT_MORE_DEALS_PROMPT
                                                 : GameLocation::WEEKLY_EVENT_OBJECT_EVENT_LEVEL_START;
    // Nothing is dealt here. The level stays blocked until the reward callback runs, so a video
    // that earns no reward leaves the event as it was. A blocked level implies that the map
    // exists, but `sagaMapDefinitions` must be set as well.
    KESAdManager::instance->DisplayRewardedVideo(
        {}, Bind<&DOVWeeklyEventsManager::OnAdRewardedPlayLevel>(*this), {}, {},
        std::make_shared<KESRewardedAdEventParams>(location, RVRewardType::WEEKLY_EVENT_FREE_DEALS,
                                                   sagaMapDefinitions->GetBlockerLevelsDistance()));
}

void DOVWeeklyEventsManager::OnAdRewardedPlayLevel()
{
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    KESAdManager::instance->SetDontShowNextInterstitial();
    // Input stays off until PlayUnblockedLevel turns it on again. Both ways out of this method
    // lead there, directly or as the callback of UnblockLevel, and a new one must do so too.
    ui.DisableInput();
    if (ui.IsSagaMapEnabled())
        MapScreen()->SetPlayButtonEnabled(false, !eventCompleted());
    // The blocker can be gone by now, since it also opens by itself at midnight. There is then
    // nothing to remove, and the level is played directly.
    if (sagaMapWorldSpaceController->GetBlockerLevel() != highestUnlockedLevel())
        return PlayUnblockedLevel();
    sagaMapWorldSpaceController->UnblockLevel(Bind<&DOVWeeklyEventsManager::PlayUnblockedLevel>(*this));
    // Saves soon, so that the level the player has earned isn't lost if the app is closed.
    KESAppManager::instance->SaveApplicationState(SaveTime::WithinASecond);
}

void DOVWeeklyEventsManager::PlayUnblockedLevel()
{
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    // Comes before the early return, or input would stay off when the map is no longer enabled.
    ui.EnableInput();
    // The player may have left the map while the blocker was being removed. No game is then forced
    // on them, and the level can be played later.
    if (!ui.IsSagaMapEnabled())
        return;
    MapScreen()->SetPlayButtonEnabled(true, !eventCompleted());
    DealNextWeeklyEventsGame();
}

} // namespace vorpex
