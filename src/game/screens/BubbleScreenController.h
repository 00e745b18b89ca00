#pragma once

#include "core/ui/Animate.h"
#include "game/Forward.h"
#include "game/map/Forward.h"
#include "game/screens/BubbleScreenPositioner.h"
#include "game/screens/transitions/TransitionDirection.h"
#include "game/session/stage/SessionScreens.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

#include <memory>

namespace vorpex
{

class BubbleRenderTextureCrossFader;
class BubbleSagaMapScreen;
class KESCountdownTimer;
class KESTweenSequencer;
struct TweenSettings;

/// Owns the two full screens, lays them out and switches between them.
class BubbleScreenController : public Component, public SessionScreens
{
public:
    static constexpr int DEFAULT_LAYER_INDEX = 0;
    static constexpr int BACKGROUND_LAYER_INDEX = 9;  // what a cross-fade or preview draws apart
    static constexpr int FOREGROUND_LAYER_INDEX = 10; // effects above a screen
    static constexpr float BACKGROUND_Z_DEPTH = 300;

    /// Null before the screens exist.
    static Ref<BubbleScreenController> instance() { return _instance; }

    Ref<BubbleGameplayScreen> GameplayScreen() const { return gameplayScreen; }
    Ref<BubbleSagaMapScreen> SagaMapScreen() const { return sagaMapScreen; }
    Ref<BubbleSagaMap> SagaMap() const;
    Camera& SagaMapCamera() const;
    /// Null until the first switch. During a transition it is the screen that is coming.
    Ref<BubbleScreenBase> CurrentScreen() const { return currentScreen; }
    bool IsGameplayCurrent() const;
    bool IsSagaMapCurrent() const;
    const BubbleScreenTransitionAnimationParameters& TransitionAnimationParams() const
    {
        return *transitionAnimationParams;
    }

    // Values of the layout for how the device is held.
    bool LayoutValuesExist() const { return portraitPositioner != nullptr; }
    const BubbleScreenLayoutValues& LayoutValues() const { return Positioner().LayoutValues(); }
    Rect CameraRect() const { return Positioner().CameraRect(); }       // world
    Rect GameBoardRect() const { return Positioner().GameBoardRect(); } // world

    /// Called by the level session, before it chooses the first screen.
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ListSaved(Saved& save) override;

    /// Lays both screens out anew, which ends a running transition.
    void UpdateLayout();

    // From screen to screen, in BubbleScreenControllerFlow.cpp. While a transition plays, another animated
    // one is refused and changes nothing. A deal, or a switch without animation, cancels it and drops its
    // completion callback.

    void ShowGameplayScreen() override { TransitionToGameplayScreen(Animate::No, {}); }
    void ShowSagaMapScreen() override { TransitionToSagaMapScreen(Animate::No, false); }
    void OnNewGameDealt(Listener<> onDealComplete) override;
    void OnGameResumed() override;
    /// Animated, it shows the level from its top down to the shooter.
    void TransitionToGameplayScreen(Animate animate, Listener<> onComplete);
    /// A prize box that is due comes before the completion, except on the way to a replay.
    void TransitionToSagaMapScreen(Animate animate, bool isLevelReplay, Listener<> onComplete = {});
    /// To the map, where stars, path and prize box lead to the popup of the highest unlocked level.
    void PerformGameWonTransition();
    void PerformGameLostTransition() override;
    void MakeWayForLevel(int levelIndex, Listener<> deal) override;
    void ShowGameplayScreenImmediately();
    void ShowSagaMapScreenImmediately();

    /// True during a transition, a prize box or the ad before a level, and beneath the loading screen.
    /// Nothing else opens or begins then, and the player's touches change nothing.
    bool IsBetweenStates() const override;
    bool IsAnimatingScreenTransition() const;
    /// From the end of a won level's transition until the next level's popup is shown. The player can't
    /// choose a level, but what is due opens, so this isn't between two states.
    bool IsPerformingPostScreenTransitionSequences() const
    {
        return isPerformingPostScreenTransitionSequences;
    }
    /// Jumps to the end of the transition.
    void CancelCurrentTransitionAnimation();

    // The map's prize boxes.

    void AttemptToAwardPrizeBoxForSagaMapProgress(int nextLevelIndex, const Listener<>& onComplete);
    void PerformAwardPrizeBoxFromSagaMapNodeAnimation(int nodeLevelIndex, const Listener<>& onComplete);
    /// Call it when a box's contents are granted, so that the box is never offered again.
    void SyncHighestPrizeBoxAwardedLevelIndex();
    int HighestPrizeBoxAwardedLevelIndex() const { return highestPrizeBoxAwardedLevelIndex; }
    /// True from the award until the player comes back from the next level.
    bool WasSagaMapPrizeBoxRecentlyAwarded() const { return wasSagaMapPrizeBoxRecentlyAwarded; }
    /// True while the popup of a prize box shows.
    bool IsAwardingPrizeBox() const { return isAwardingPrizeBox; }

    // Tweens, not started, in transitions/BubbleScreenControllerSlides.cpp.

    /// Slides the panel between its place and one that lies this far towards an edge. After `Out` it is
    /// inactive, and back in its place.
    static TweenerPtr GetUIPanelMoveTweener(RectTransform& panel, float distance, TransitionType type,
                                            TransitionDirection direction, const TweenSettings& timing);
    /// Slides the panel by its own height or width.
    static TweenerPtr GetUIPanelMoveTweener(RectTransform& panel, TransitionType type,
                                            TransitionDirection direction, const TweenSettings& timing);
    /// Both move one screen in this direction; the outgoing camera ends inactive.
    TweenerPtr GetCameraSlideSwapTweener(Transform& inCamera, Transform& outCamera,
                                         TransitionDirection direction, const TweenSettings& timing) const;
    /// Throws std::out_of_range for a value that is no direction.
    static TransitionDirection GetOppositeTransitionDirection(TransitionDirection direction);

    /// Keeps the highest frame rate for this long.
    void BlockFrameRateLimiter(float seconds);
    bool BlockFrameRateLimiterForTime();

    void LoadScreenColorScheme(const BubbleScreenColorScheme& scheme);
    void ReloadCurrentScreenColorScheme();
    /// In the current screen's world, above the interface.
    static void PlayParticleBurstEffect(Vector3 position, const Listener<>& onPlay = {});
    /// From the background canvas's local space into the game's world.
    static Vector3 BackgroundCanvasLocalPointToWorldPoint(Vector2 point);
    static Vector3 CanvasToWorldVector(Vector2 vector);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override { _instance = *this; }
    /// Connects the level session with its views.
    void OnStarted() override;

private:
    static constexpr float FRAME_RATE_LIMITER_BLOCK_TIME = 10; // seconds after arriving on the map
    static constexpr const char* HIGHEST_PRIZE_BOX_AWARDED_LEVEL_INDEX_KEY =
        "HIGHEST_PRIZE_BOX_AWARDED_LEVEL_INDEX";

    BubbleScreenPositionerBase& Positioner() const;
    void HandleScreenSizeChanged(int, int) { UpdateLayout(); }
    void EndFrameRateHold();

    static void OnScreenTransitionStarted();
    void OnScreenTransitionStateChanged(bool isPlaying);
    /// Cancels the transition without the caller's completion callback; false when none plays.
    bool AbandonCurrentTransition();
    static void ArriveOnGameplayScreen(const Listener<>& onComplete);
    void HandleLevelPreviewSkipped();
    /// False when no transition to the map is to follow.
    bool LeaveLevelForSagaMapAt(int levelIndex);
    void SettleOnSagaMap();
    void OfferNextLevel();
    void ShowPrizeBox(int levelIndex, const Listener<>& onComplete);

    // transitions/BubbleScreenControllerTransitions.cpp
    void PerformTransitionToGameplayScreen(const Listener<>& onComplete);
    void PerformGameLostTransitionToSagaMapScreen(const Listener<>& onComplete);
    void PerformGameWonTransitionToSagaMapScreen(int completedLevelIndex, int starsAwarded,
                                                 const Listener<>& onComplete);
    void SetupSharedTransitionToSagaMapScreenSequence(const Listener<>& onComplete);
    void BeginTransitionSequence(const Listener<>& onComplete);
    /// Adds the cross-fade between the two screens, and all that moves or fades with it.
    void AddCrossFade(BubbleScreenBase& target, const TweenSettings& timing);
    /// The gameplay header slides out while the map's fades in. Together they would show each button twice.
    void AddHeaderChange(float duration, float delay);
    /// Answers how many seconds the stars take.
    float AddStarAward(int levelIndex, int stars, int starsBefore, float delay);
    /// False when the map doesn't show the path from this level on.
    bool AddPathFill(int levelIndex, float delay);
    void StartTransitionSequence();
    void CleanUpTransition();
    /// Also fades the coins in the header.
    void SetSagaMapHeaderAlpha(float alpha);

    static inline Ref<BubbleScreenController> _instance;

    // Set by the scene.
    Ref<BubbleGameplayScreen> gameplayScreen;
    Ref<BubbleSagaMapScreen> sagaMapScreen;
    Ref<BubbleRenderTextureCrossFader> cameraCrossFader;
    std::shared_ptr<BubbleScreenLayoutParameters> phonePortraitPlayfieldParameters;
    std::shared_ptr<BubbleScreenLayoutParameters> tabletPortraitPlayfieldParameters;
    std::shared_ptr<BubbleScreenLayoutParameters> tabletLandscapePlayfieldParameters;
    std::shared_ptr<BubbleScreenTransitionAnimationParameters> transitionAnimationParams;

    std::unique_ptr<BubbleScreenPositionerBase> portraitPositioner;
    std::unique_ptr<BubbleScreenPositionerBase> landscapePositioner;
    Ref<BubbleScreenBase> currentScreen;
    std::shared_ptr<KESTweenSequencer> transitionSequence; // the last one
    TweenerPtr crossFade;                                  // of the transition that is being built
    Listener<> onTransitionComplete;
    bool isPerformingPostScreenTransitionSequences = false;
    std::shared_ptr<KESCountdownTimer> frameRateLimiterTimer; // while the top rate is held
    int highestPrizeBoxAwardedLevelIndex = 0;
    bool wasSagaMapPrizeBoxRecentlyAwarded = false;
    bool isAwardingPrizeBox = false;
};

} // namespace vorpex
