// Connects the level session with what shows it.
#pragma once

#include "game/session/SessionStage.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// As long as there is no level map, a won level is followed by the next one and a lost one by itself.
class BubbleSessionScreens : public Component, public SessionScreens
{
public:
    // The updates and the saved data below belong to the screen controller; this class has no
    // fields and keeps no state between frames.
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void SaveMyData(KESIStorageWriter& argWriter) override;
    void LoadMyData(KESIStorageReader& argReader) override;

    bool IsAnimatingScreenTransition() const override;
    bool IsGameplayAnimating() const override;
    void ShowGameplayScreen() override;
    void ShowSagaMapScreen() override;
    void OnNewGameDealt(Listener<> argOnDealComplete) override;
    void OnGameResumed() override;
    // Schedules a deal, as the failed and the results popup do, so a caller that deals a game as
    // well would get two.
    void PerformGameLostTransition() override;
    void HandleNewDealStarted() override;
    void LoadScreenColorScheme(const BubbleScreenColorScheme& argScheme) override;

    void UpdateScoreMeter() override;
    void UpdateBubblesRemainingValue() override;
    bool ShouldShowMovesLeftWarning(int argBullets) const override;
    void StartMovesLeftWarningSequence() override;

    bool IsAnyViewDisplayed() const override;
    bool IsScreenPointWithinPlayfieldInputArea(Vector2 argPoint) const override;
    bool IsScreenPointBlockedByHeader(Vector2 argPoint) const override;
    bool IsScreenPointBlockedByButtons(Vector2 argPoint) const override;

    // The argument has no influence: a game in progress is ended whether or not a video could be
    // offered.
    void ShowContinuePopup(bool argOffersVideo) override;
    void ShowLevelFailedPopup() override;
    void ShowResultsPopup(Listener<> argOnShown) override;
    void ShowAdProblem(AdProblem argProblem, Listener<> argOnDismiss) override;

    void UpdateTutorialGuidesForShotStarted() override;
    void UpdateTutorialGuidesForShotCompleted() override;
    void UpdateTutorialGuidesForGameCompleted() override;
    void UpdateTutorialGuidesForBulletSwap() override;
    void UpdateTutorialGuidesForPowerUpSelected(BulletBubbleType argType) override;
    void UpdateTutorialGuidesForPowerUpDeselected() override;

protected:
    // Must have run before the session uses its board, shooter or footer, which it receives here.
    void OnStarted() override;

private:
    // The delay is in seconds. Calls aren't merged: two of them start two timers, and both deal.
    static void DealSoon(int argLevelIndex, float argSeconds = 0.6f);
};

} // namespace vorpex
