/*
 * Ties the map's parts together: it takes the config and the current level, and passes them on to
 * the scroll view, the background and the cameras. Configure has to come first, since showing,
 * layout and level changes return early without it. From then on, scrolling comes back through
 * OnScroll, which drifts the background and keeps the frame rate up. What belongs to an event,
 * such as theme, title and decorations, is read from the config on demand, so a replaced config
 * takes effect at the next call.
 */
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"

#include "core/app/KESAppManager.h"
#include "core/time/KESTimers.h"
#include "framework/weekly/data/DOVWeeklyEventDefinition.h"
#include "framework/weekly/data/DOVWeeklyEventResources.h"
#include "framework/weekly/map/DOVEventMapTheme.h"
#include "framework/weekly/map/views/DOVSagaMapBackground.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceScrollView.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNode.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapWorldSpaceController);

// Searches upwards from the part's object, so parts of the map can find their controller without a
// stored reference.
DOVSagaMapWorldSpaceController& DOVSagaMapWorldSpaceController::Around(const Component& part)
{
    if (auto* map = part.Object().GetComponentInParents<DOVSagaMapWorldSpaceController>())
        return *map;
    throw std::logic_error(part.Object().FullPath() + " must stand below a DOVSagaMapWorldSpaceController.");
}

// The order matters. The scroll view needs its definitions before the layout asks it for a camera
// size, and isConfigured must be set before UpdateLayout and InitializeLevelBlocker, which would
// otherwise skip their work.
void DOVSagaMapWorldSpaceController::Configure(int currentLevel,
                                               std::shared_ptr<DOVSagaMapConfigData> weeklyEventConfigData,
                                               const Listener<int>& onNodeClicked)
{
    configData = std::move(weeklyEventConfigData);
    _currentLevel = currentLevel;
    scrollView->Configure(configData->sagaMapDefinitions, onNodeClicked);
    scrollView->Scroller().SetUpBadgeCheckPointLocation(configData->totalNumLevels,
                                                        configData->badgeObtainLevels);
    background->InitBackground();
    // The flag is set and its old value tested in one step, so a second Configure doesn't
    // subscribe OnScroll again and drift the background twice as fast.
    if (!std::exchange(isConfigured, true))
        scrollView->Scroller().onScrolling += Bind<&DOVSagaMapWorldSpaceController::OnScroll>(*this);
    UpdateLayout();

    const DOVSagaMapWeeklyEventsConfigData* event = EventConfig();
    // After the last level is won, the current level can lie beyond the end. With 30 levels, a
    // current level of 31 leaves the marker at 30.
    scrollView->ConfigureLevelMarker(std::min(_currentLevel, configData->totalNumLevels),
                                     event && event->eventResources ? event->eventResources->markerSprite()
                                                                    : nullptr);
    InitializeLevelBlocker();
}

void DOVSagaMapWorldSpaceController::DoUpdate(const KESTimeVals& timeVals)
{
    scrollView->Scroller().DoUpdate(timeVals);
}

// The event.

const DOVSagaMapWeeklyEventsConfigData* DOVSagaMapWorldSpaceController::EventConfig() const
{
    // The cast gives null both for a missing config and for one of another kind, so callers have a
    // single case to check. A result that isn't null always has a weeklyEventDefinition, but its
    // eventResources may still be null.
    const auto* event = dynamic_cast<const DOVSagaMapWeeklyEventsConfigData*>(configData.get());
    return event && event->weeklyEventDefinition ? event : nullptr;
}

const DOVSagaMapWeeklyEventsConfigData*
DOVSagaMapWorldSpaceController::RequireEventConfig(std::string_view wanted) const
{
    const DOVSagaMapWeeklyEventsConfigData* event = EventConfig();
    if (!event)
        KESLogger::LogException(std::runtime_error(Format(
            "Could not get saga map {0}! saga map config data is null or not weekly events config data",
            wanted)));
    return event;
}

const DOVEventMapTheme* DOVSagaMapWorldSpaceController::GetSagaMapTheme() const
{
    const DOVSagaMapWeeklyEventsConfigData* event = RequireEventConfig("theme");
    return event ? event->weeklyEventDefinition->mapTheme.get() : nullptr;
}

std::string DOVSagaMapWorldSpaceController::GetSagaMapTitle() const
{
    const DOVSagaMapWeeklyEventsConfigData* event = RequireEventConfig("location name");
    return event ? event->weeklyEventDefinition->GetEventLocationName() : "";
}

const std::vector<int>& DOVSagaMapWorldSpaceController::GetSagaMapDecorationLevelConfig() const
{
    // The method returns a reference, so the empty answer needs a vector that outlives the call.
    static const std::vector<int> none;
    const DOVSagaMapWeeklyEventsConfigData* event = RequireEventConfig("decoration config");
    return event ? event->decorationConfigs : none;
}

// Showing the map.

std::array<Ref<Camera>, 3> DOVSagaMapWorldSpaceController::GetSagaCameras() const
{
    return {background->backgroundCamera(), sagaMapCamera, sagaMapForegroundCamera};
}

// Brings the whole map up to date on hiding as well as on showing: level, sprites, sizes and
// blocker. Before Configure it does nothing, not even switch the object on or off.
void DOVSagaMapWorldSpaceController::ShowSagaMapElements(bool isShown)
{
    if (!isConfigured)
        return;
    // Comes before the rest because it clears isUnlockNextLevelTransitionInProgress. While that is
    // set, SetSagaMapToLevel leaves the elements where they are.
    if (!isShown)
        CutTransitionShort();
    Object().SetActive(isShown);
    SetSagaMapToLevel(_currentLevel, isShown);
    UpdateSagaMapWithCurrentConfig();
    for (SceneObject* part : {&scrollView->Object(), &background->Object(), &sagaMapCamera->Object()})
        part->SetActive(isShown);
    scrollView->Scroller().SetInteractable(isShown);
    UpdateBackgroundSize();
    scrollView->UpdateScrollerSize();
    UpdateBlockedLevel(false);
    ShowBlockerTime();
    onLevelBlockerStateUpdated();
}

void DOVSagaMapWorldSpaceController::UpdateLayout()
{
    if (!isConfigured)
        return;
    UpdateBackgroundSize();
    scrollView->UpdateScrollerSize();
    // Returns before initializedScrollerSize is set, so if the first layout falls into a
    // transition, the next one after it still jumps to the current level.
    if (isUnlockNextLevelTransitionInProgress)
        return;
    // The first layout places the map at the current level. Later ones, for example after a change
    // of screen size, only refresh the scroller and so don't pull the player back from where they
    // scrolled to.
    if (std::exchange(initializedScrollerSize, true))
        scrollView->RefreshScroller();
    else
        SetSagaMapToLevel(_currentLevel, false);
}

void DOVSagaMapWorldSpaceController::UpdateBackgroundSize()
{
    if (!isConfigured)
        return;
    // The cameras share one size so that background, map and foreground keep the same scale. The
    // background is measured afterwards, because its camera's visible area depends on that size.
    for (const Ref<Camera>& camera : GetSagaCameras())
        camera->size = scrollView->GetOrthographicSize();
    background->ResizeWithRect(background->backgroundCamera().VisibleWorld());
}

void DOVSagaMapWorldSpaceController::UpdateSagaMapWithCurrentConfig()
{
    // Uses EventConfig and not RequireEventConfig, because a map without an event is no error
    // here. GetSagaMapTheme below therefore finds an event and doesn't log.
    const DOVSagaMapWeeklyEventsConfigData* event = EventConfig();
    if (!event)
        return;
    if (event->eventResources)
        UpdateMarkerSprite(event->eventResources->markerSprite());
    if (const DOVEventMapTheme* theme = GetSagaMapTheme())
        UpdateBackgroundSprite(theme->mapBackgroundSprite());
    scrollView->Scroller().UpdateLevelBlockerTheme(event->weeklyEventDefinition->blockerTheme.get());
}

void DOVSagaMapWorldSpaceController::UpdateMarkerSprite(const std::shared_ptr<Sprite>& sprite)
{
    scrollView->Scroller().SetLevelMarkerSprite(sprite);
}

void DOVSagaMapWorldSpaceController::UpdateBackgroundSprite(const std::shared_ptr<Sprite>& backgroundSprite)
{
    background->SetBackgroundTexture(backgroundSprite);
}

void DOVSagaMapWorldSpaceController::SetSagaMapToLevel(int level, bool sagaMapShown,
                                                       bool updateElementPositions)
{
    if (isConfigured)
        scrollView->SetSagaMapToLevel(level, configData->totalNumLevels, configData->badgeObtainLevels,
                                      updateElementPositions, sagaMapShown);
}

void DOVSagaMapWorldSpaceController::SetSagaMapLevelMarkerToLevel(int markerLevel,
                                                                  bool shouldAnimateLevelMarker)
{
    if (isConfigured)
        scrollView->Scroller().SetLevelMarkerAtNode(markerLevel, shouldAnimateLevelMarker, {});
}

void DOVSagaMapWorldSpaceController::UpdateSagaMapNodeForLevel(int level)
{
    // Leaves the current level's node alone and passes over a level that has no node at the
    // moment.
    if (DOVSagaMapLevelNode* node = level != _currentLevel ? scrollView->GetNodeForLevel(level) : nullptr)
        node->UpdateNodeButton({.isTransition = isUnlockNextLevelTransitionInProgress});
}

// The frame rate.

void DOVSagaMapWorldSpaceController::OnScroll(float scrollSpeed)
{
    // Every scroll event sets the countdown back to its full time, so the limiter returns only
    // after the map has been still for frameRateLimiterBlockTime.
    BlockFrameRateLimiter(frameRateLimiterBlockTime);
    background->UpdateMaterialOffset(scrollSpeed);
}

void DOVSagaMapWorldSpaceController::EnableFrameRateLimiter(bool isShown)
{
    if (isShown)
        BlockFrameRateLimiter(frameRateLimiterBlockTime);
    else
        ReleaseFrameRateLimiter();
}

// The timer doubles as the flag that BlockFrameRateLimiterForTime reports. While it exists, a new
// call changes only its time, so the blocker is registered once for each timer and
// ReleaseFrameRateLimiter removes it once.
void DOVSagaMapWorldSpaceController::BlockFrameRateLimiter(float time)
{
    using Map = DOVSagaMapWorldSpaceController;
    if (frameRateLimiterTimer)
        return frameRateLimiterTimer->SetTime(time);
    frameRateLimiterTimer =
        std::make_shared<KESCountdownTimer>(time, Bind<&Map::ReleaseFrameRateLimiter>(*this))->Start();
    KESAppManager::instance->frameRateLimiter()
        .AddFrameRateLimiterBlocker<&Map::BlockFrameRateLimiterForTime>(*this);
}

void DOVSagaMapWorldSpaceController::ReleaseFrameRateLimiter()
{
    using Map = DOVSagaMapWorldSpaceController;
    if (!frameRateLimiterTimer)
        return;
    // The member is emptied first, so the map already reports that it no longer blocks. The
    // exchanged pointer keeps the timer alive until Stop returns, which matters when the timer
    // itself called this method.
    std::exchange(frameRateLimiterTimer, nullptr)->Stop();
    KESAppManager::instance->frameRateLimiter()
        .RemoveFrameRateLimiterBlocker<&Map::BlockFrameRateLimiterForTime>(*this);
}

void DOVSagaMapWorldSpaceController::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, background, sagaMapCamera, sagaMapForegroundCamera, scrollView);
    VORPEX_FIELDS(fields, frameRateLimiterBlockTime, pathFillDuration, pathFillTweenCurve);
}

} // namespace vorpex
