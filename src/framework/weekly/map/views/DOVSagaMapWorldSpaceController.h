#pragma once

#include "core/managers/KESISaveable.h"
#include "core/managers/KESTimeVals.h"
#include "core/tween/Forward.h"
#include "core/tween/TweenEasing.h"
#include "framework/weekly/map/DOVSagaMapConfigData.h"
#include "framework/weekly/map/DOVSagaMapDefinitions.h"
#include "platform/base/DateTime.h"
#include "platform/base/ListenerList.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class DOVSagaMapBackground;
class KESTimerBase;

/// The event map's world: cameras, background and scroller, with the current level and the daily blocker's
/// state. The weekly events manager configures, updates and saves it; the map's screen shows and hides it.
/// Levels are numbers from 1. Before Configure it only remembers what it is told.
class DOVSagaMapWorldSpaceController : public Component, public KESISaveable
{
public:
    /// The map that this part stands in. Throws std::logic_error outside of one.
    static DOVSagaMapWorldSpaceController& Around(const Component& part);

    ListenerList<> onLevelBlockerStateUpdated;
    /// The map was opened after a win: the current level still looks locked, and layouts leave the map where
    /// it is.
    bool isUnlockNextLevelTransitionInProgress = false;

    int currentLevel() const { return _currentLevel; } // the highest unlocked one
    const std::shared_ptr<DOVSagaMapConfigData>& sagaMapConfigData() const { return configData; }
    DOVSagaMapWorldSpaceScrollView& sagaMapWorldSpaceScrollView() const { return *scrollView; }
    /// Background, map, foreground.
    std::array<Ref<Camera>, 3> GetSagaCameras() const;

    /// Safe to call twice.
    void Configure(int currentLevel, std::shared_ptr<DOVSagaMapConfigData> weeklyEventConfigData,
                   const Listener<int>& onNodeClicked);
    void UpdateSagaMapConfigData(std::shared_ptr<DOVSagaMapConfigData> argConfigData)
    {
        configData = std::move(argConfigData);
    }
    void UpdateSagaMapCurrentLevel(int level) { _currentLevel = level; }
    void DoUpdate(const KESTimeVals& timeVals);

    // The event. Without one, these log an exception and answer with nothing.
    const DOVEventMapTheme* GetSagaMapTheme() const;
    std::string GetSagaMapTitle() const;
    const std::vector<int>& GetSagaMapDecorationLevelConfig() const;

    // Showing the map.
    /// Hiding it finishes a running transition.
    void ShowSagaMapElements(bool isShown);
    void UpdateLayout();
    void UpdateBackgroundSize();
    void UpdateSagaMapWithCurrentConfig();
    void UpdateMarkerSprite(const std::shared_ptr<Sprite>& sprite);
    void UpdateBackgroundSprite(const std::shared_ptr<Sprite>& backgroundSprite);
    void SetSagaMapToLevel(int level, bool sagaMapShown, bool updateElementPositions = true);
    void SetSagaMapLevelMarkerToLevel(int markerLevel, bool shouldAnimateLevelMarker);
    void UpdateSagaMapNodeForLevel(int level);

    /// The top frame rate holds while the map is shown, until some seconds after it last moved.
    void EnableFrameRateLimiter(bool isShown);
    bool BlockFrameRateLimiterForTime() const { return frameRateLimiterTimer != nullptr; }

    // The blocker, in DOVSagaMapWorldSpaceControllerBlocker.cpp.
    int GetBlockerLevel() const; // -1: none
    BlockerState GetBlockerState() const { return blockerTimerState; }
    bool IsLevelBlocked(int levelNumber) const;
    bool ShouldActivateRewardedVideo() const;
    void OnDealCompleted(int nextLevel, DateTime argBlockerUnblockTime);
    void UpdateBlockedLevel(bool shouldAnimate);
    /// Opens it, calls back, and moves it on. Without a blocker there is no callback.
    void UnblockLevel(const Listener<>& onComplete);
    void SetBlockerUnblockTime(DateTime unblockTime);
    void SetBlockerState(BlockerState state);
    void ListSaved(Saved& save) override;

    // From the level that was won to the next, in DOVSagaMapWorldSpaceControllerTransition.cpp.
    void ShowPathToHighestLevelLocked();
    /// Switches input off; the callback should switch it on again.
    void TransitionFromLastLevelToCurrentLevel(const Listener<>& onComplete);

    void Describe(FieldVisitor& fields) override;

private:
    /// Owns every step's callback, so that dropping it ends the chain.
    struct Transition : Referable {
        Listener<> onComplete;
        std::shared_ptr<KESTweenerBase> roadFill;
    };

    const DOVSagaMapWeeklyEventsConfigData* EventConfig() const;
    /// Logs when there is no event.
    const DOVSagaMapWeeklyEventsConfigData* RequireEventConfig(std::string_view wanted) const;
    void OnScroll(float scrollSpeed);
    void BlockFrameRateLimiter(float time);
    void ReleaseFrameRateLimiter();
    void InitializeLevelBlocker();
    void OnBlockerTimerReachedZero() { UnblockLevel({}); }
    void ShowBlockerTime();

    Listener<> StepOfTransition(void (DOVSagaMapWorldSpaceController::*step)());
    void ScrollToCurrentLevel();
    void PauseBeforeRoadFill();
    void SelectHighestUnlockedLevel();
    void UnlockCurrentNode();
    void CompleteTransition();
    void CutTransitionShort();

    // Set by the scene.
    Ref<DOVSagaMapBackground> background;
    Ref<Camera> sagaMapCamera;
    Ref<Camera> sagaMapForegroundCamera;
    Ref<DOVSagaMapWorldSpaceScrollView> scrollView;
    float frameRateLimiterBlockTime = 10; // seconds
    float pathFillDuration = 0.5f;
    TweenEasing pathFillTweenCurve = TweenEasing::CubeIn;

    int _currentLevel = 0;
    std::shared_ptr<DOVSagaMapConfigData> configData;
    bool isConfigured = false;
    bool initializedScrollerSize = false;
    std::shared_ptr<KESTimerBase> frameRateLimiterTimer;
    std::unique_ptr<Transition> transition;
    BlockerState blockerTimerState = BlockerState::NotStarted;
    DateTime blockerUnblockTime; // local
};

} // namespace vorpex
