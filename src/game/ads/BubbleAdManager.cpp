#include "game/ads/BubbleAdManager.h"

#include "core/managers/KESIStorage.h"
#include "core/time/KESDateTime.h"
#include "game/ads/BubbleAdManagerAppDelegate.h"
#include "game/ads/BubbleRewardedAdEventHandler.h"

namespace vorpex
{

namespace
{
VORPEX_COMPONENT(BubbleAdManager);
constexpr const char* RV_WATCHED_KEY = "RVWatchedInGame";
} // namespace

void BubbleAdManager::DoFirstUpdate()
{
    KESAdManager::DoFirstUpdate();
    InitializeAds(/*argDoLoadAds*/ true, std::make_shared<BubbleAdManagerAppDelegate>());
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
    return !rvWasRewarded || (KESDateTime::UtcNow() - lastTimeRVRewarded).TotalSeconds() > minAdTimeAfterRV;
}

void BubbleAdManager::SaveMyData(KESIStorageWriter& argWriter)
{
    argWriter.SetInt(RV_WATCHED_KEY, videosWatchedInCurrentGame);
    KESAdManager::SaveMyData(argWriter);
}

void BubbleAdManager::LoadMyData(KESIStorageReader& argReader)
{
    KESAdManager::LoadMyData(argReader);
    videosWatchedInCurrentGame = argReader.GetCount(RV_WATCHED_KEY);
}

} // namespace vorpex
