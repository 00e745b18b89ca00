#pragma once

#include "services/ads/KESAdManager.h"

namespace vorpex
{

/// Spares a player who has just watched a video the next interstitial, and counts the videos of one attempt.
class BubbleAdManager : public KESAdManager
{
public:
    static Ref<BubbleAdManager> gameInstance() { return dynamic_cast<BubbleAdManager*>(instance.Get()); }

    int videosWatchedInCurrentGame = 0; // for continues; saved with the game in progress
    /// 0 in a scene without ads.
    static int VideosWatchedInCurrentGame()
    {
        const Ref<BubbleAdManager> ads = gameInstance();
        return ads ? ads->videosWatchedInCurrentGame : 0;
    }
    void ResetVideosWatchedInGame() { videosWatchedInCurrentGame = 0; }

    // Whoever grants a video's reward calls one of these.
    void OnContinueGameRewardedVideoShown();
    void OnPrizeBoxRewardedVideoShown() { NoteReward(); }

    /// False for `minAdTimeAfterRV` seconds after a reward, but never after a restart.
    bool ShouldShowAdOnNewGameAfterRewardedVideo() const;
    void OnAdShownForNewGame() { rvWasRewarded = false; }

    /// Also starts the advertising library, with the player's sound setting.
    void DoFirstUpdate() override;
    void ListSaved(Saved& save) override;

private:
    void NoteReward();

    bool rvWasRewarded = false;
};

} // namespace vorpex
