/*
 * Starts the advertising library and keeps track of rewarded videos: when the last reward came,
 * which holds back the next interstitial, and how many videos bought a continue, a count that is
 * saved along with the base class's values.
 */
#include "game/ads/BubbleAdManager.h"

#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
#include "game/ads/BubbleAdManagerAppDelegate.h"
#include "game/ads/BubbleRewardedAdEventHandler.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleAdManager);

void BubbleAdManager::DoFirstUpdate()
{
    KESAdManager::DoFirstUpdate();
    InitializeAds(/*doLoadAds*/ true, std::make_shared<BubbleAdManagerAppDelegate>());
    SetAdEventHandler(std::make_shared<BubbleRewardedAdEventHandler>());
}

void BubbleAdManager::OnContinueGameRewardedVideoShown()
{
    NoteReward();
    ++videosWatchedInCurrentGame;
}

void BubbleAdManager::NoteReward()
{
    rvWasRewarded = true;
    lastTimeRVRewarded = KESDateTime::UtcNow();
}

bool BubbleAdManager::ShouldShowAdOnNewGameAfterRewardedVideo() const
{
    // With a wait of 60 seconds, exactly 60 still gives false and 61 gives true.
    return !rvWasRewarded || KESDateTime::Since(lastTimeRVRewarded).TotalSeconds() > minAdTimeAfterRV;
}

void BubbleAdManager::ListSaved(Saved& save)
{
    save("RVWatchedInGame", videosWatchedInCurrentGame);
    KESAdManager::ListSaved(save);
}

} // namespace vorpex
