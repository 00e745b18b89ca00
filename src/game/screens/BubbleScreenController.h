// Owns the two full screens, lays them out and switches between them.
#pragma once

#include "core/app/KESISaveable.h"
#include "core/app/KESIUpdatable.h"
#include "game/Forward.h"
#include "game/screens/BubbleScreenLayout.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class BubbleScreenController : public Component, public KESIUpdatable, public KESISaveable
{
public:
    static constexpr int DEFAULT_LAYER_INDEX = 0;
    static constexpr int BACKGROUND_LAYER_INDEX = 9;  // what a cross-fade or preview draws apart
    static constexpr int FOREGROUND_LAYER_INDEX = 10; // effects above a screen
    static constexpr float BACKGROUND_Z_DEPTH = 300;

    /// Null before the level session exists.
    static BubbleScreenController* Instance();

    BubbleGameplayScreen* GameplayScreen() const;
    /// Null until the first switch.
    BubbleScreenBase* CurrentScreen() const;
    bool IsAnimatingScreenTransition() const;

    bool LayoutValuesExist() const;
    const BubbleScreenLayoutValues& LayoutValues() const;
    Rect CameraRect() const;    // world
    Rect GameBoardRect() const; // world

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void SaveMyData(KESIStorageWriter& argWriter) override;
    void LoadMyData(KESIStorageReader& argReader) override;

    void UpdateLayout();
    void OnNewGameDealt(Listener<> argOnDealComplete);
    void OnGameResumed();
    void TransitionToGameplayScreen(bool argAnimate, Listener<> argOnComplete);
    void ShowGameplayScreenImmediately();

    void BlockFrameRateLimiter(float argSeconds);
    void LoadScreenColorScheme(const BubbleScreenColorScheme& argScheme);
    void ReloadCurrentScreenColorScheme();
    /// From the background canvas's local space into the game's world.
    static Vector3 BackgroundCanvasLocalPointToWorldPoint(Vector2 argPoint);
    static Vector3 CanvasToWorldVector(Vector2 argVector);

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
