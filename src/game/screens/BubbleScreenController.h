// Owns the two full screens, lays them out and switches between them.
#pragma once

#include "game/Forward.h"
#include "game/screens/BubbleScreenPositioner.h"
#include "game/session/stage/SessionScreens.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

#include <memory>

namespace vorpex
{
class KESCountdownTimer;
class KESTweenSequencer;

class BubbleScreenController : public Component, public SessionScreens
{
public:
    static constexpr int DEFAULT_LAYER_INDEX = 0;
    static constexpr int BACKGROUND_LAYER_INDEX = 9;  // what a cross-fade or preview draws apart
    static constexpr int FOREGROUND_LAYER_INDEX = 10; // effects above a screen
    static constexpr float BACKGROUND_Z_DEPTH = 300;

    /// Null before the screens exist.
    static Ref<BubbleScreenController> Instance() { return instance; }

    Ref<BubbleGameplayScreen> GameplayScreen() const { return gameplayScreen; }
    /// Null until the first switch.
    Ref<BubbleScreenBase> CurrentScreen() const { return currentScreen; }
    bool IsAnimatingScreenTransition() const override;
    const BubbleScreenTransitionAnimationParameters& TransitionAnimationParams() const
    {
        return *transitionAnimationParams;
    }

    // Of the positioner for how the device is held.
    bool LayoutValuesExist() const { return portraitPositioner != nullptr; }
    const BubbleScreenLayoutValues& LayoutValues() const { return Positioner().LayoutValues(); }
    Rect CameraRect() const { return Positioner().CameraRect(); }       // world
    Rect GameBoardRect() const { return Positioner().GameBoardRect(); } // world

    /// The level session's, before it chooses the first screen.
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void SaveMyData(KESIStorageWriter& argWriter) override;
    void LoadMyData(KESIStorageReader& argReader) override;

    void UpdateLayout();
    void ShowGameplayScreen() override { TransitionToGameplayScreen(false, {}); }
    void OnNewGameDealt(Listener<> argOnDealComplete) override;
    void OnGameResumed() override;
    /// Animated, it shows the level from its top down to the shooter.
    void TransitionToGameplayScreen(bool argAnimate, Listener<> argOnComplete);
    void OnScreenTransitionStateChanged(bool argIsPlaying);
    /// Everything is at once as after the transition.
    void CancelCurrentTransitionAnimation();
    /// The next deal brings its level in anew.
    void LeaveCurrentScreen() { currentScreen = nullptr; }
    void ShowGameplayScreenImmediately();

    // There is no level map: these deal the level that the player would choose on it.

    void ShowSagaMapScreen() override;
    void PerformGameLostTransition() override;
    void PerformGameWonTransition();
    void TransitionToSagaMapScreen(bool, bool, Listener<> = {}) { LeaveCurrentScreen(); }
    void DealSoon(int argLevelIndex, float argSeconds = 0.6f);

    /// The top frame rate holds for so long.
    void BlockFrameRateLimiter(float argSeconds);
    bool BlockFrameRateLimiterForTime();

    void LoadScreenColorScheme(const BubbleScreenColorScheme& argScheme);
    void ReloadCurrentScreenColorScheme();
    /// From the background canvas's local space into the game's world.
    static Vector3 BackgroundCanvasLocalPointToWorldPoint(Vector2 argPoint);
    static Vector3 CanvasToWorldVector(Vector2 argVector);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override { instance = *this; }
    /// Connects the level session with its views.
    void OnStarted() override;

private:
    static constexpr const char* HIGHEST_PRIZE_BOX_AWARDED_LEVEL_INDEX_KEY =
        "HIGHEST_PRIZE_BOX_AWARDED_LEVEL_INDEX";

    BubbleScreenPositionerBase& Positioner() const;
    void HandleScreenSizeChanged(int, int) { UpdateLayout(); }
    void PerformTransitionToGameplayScreen(const Listener<>& argOnComplete);
    static void OnScreenTransitionStarted();
    void HandleLevelPreviewSkipped();
    void EndFrameRateHold();
    static void PlayGameplayMusic();

    static inline Ref<BubbleScreenController> instance;

    // Set by the scene.
    Ref<BubbleGameplayScreen> gameplayScreen;
    std::shared_ptr<BubbleScreenLayoutParameters> phonePortraitPlayfieldParameters;
    std::shared_ptr<BubbleScreenLayoutParameters> tabletPortraitPlayfieldParameters;
    std::shared_ptr<BubbleScreenLayoutParameters> tabletLandscapePlayfieldParameters;
    std::shared_ptr<BubbleScreenTransitionAnimationParameters> transitionAnimationParams;

    std::unique_ptr<BubbleScreenPositionerBase> portraitPositioner;
    std::unique_ptr<BubbleScreenPositionerBase> landscapePositioner; // tablets only
    Ref<BubbleScreenBase> currentScreen;
    std::shared_ptr<KESTweenSequencer> transitionSequence;    // the last one
    std::shared_ptr<KESCountdownTimer> frameRateLimiterTimer; // while the top rate is held
    int highestPrizeBoxAwardedLevelIndex = 0;
};

} // namespace vorpex
