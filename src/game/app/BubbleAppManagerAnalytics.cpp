// The analytics events of the application itself.
#include "game/app/BubbleAppManager.h"

#include "game/analytics/events/AdEvents.h"
#include "game/analytics/events/AppEvents.h"
#include "game/session/BubbleGameLogic.h"

namespace vorpex
{

void BubbleAppManager::SendStartAnalyticEvent()
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    // Without a game logic the event still goes out, with a count of 0.
    const int gamesDealt = session ? session->LevelSagaData().GetNumGamesDealtTotal() : 0;
    LogAnalyticsEvent(BubbleAnalyticEvents::Start(gamesDealt, KESAppInstallChecker::GetAppInstallFlags()));
}

void BubbleAppManager::OnFreshInstall()
{
    DOVStandardAppManager::OnFreshInstall();
    LogAnalyticsEvent(BubbleAnalyticEvents::NewUserInstall());
}

void BubbleAppManager::HandleSaveLoadFailure(const std::string& failType, const std::string& failDesc)
{
    DOVStandardAppManager::HandleSaveLoadFailure(failType, failDesc);
    LogAnalyticsEvent(BubbleAnalyticEvents::LoadFailure(failType, failDesc));
}

// StartPerformanceMonitor binds this to the monitor's signal. The event is sent only while a level
// is in progress; low performance on other screens is dropped, and so is a signal that comes
// before the game logic exists.
void BubbleAppManager::OnDevicePerformanceLow()
{
    if (BubbleGameLogic::instance && BubbleGameLogic::instance->IsGameInProgress())
        LogAnalyticsEvent(BubbleAnalyticEvents::BadAd());
}

} // namespace vorpex
