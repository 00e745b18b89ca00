#include "game/app/BubbleAppManager.h"

#include "core/audio/KESAudioManager.h"
#include "core/device/KESAppScreenManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/managers/KESThreadManager.h"
#include "core/managers/ManagerOrder.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESDateTime.h"
#include "core/ui/KESUIManager.h"
#include "framework/analytics/DOVStandardAnalyticsManager.h"
#include "framework/goals/DOVGoalsManager.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/KeyValueStore.h"
#include "platform/scene/Template.h"
#include "services/ads/KESAdManager.h"
#include "services/notifications/KESNotificationManager.h"
#include "services/privacy/KESUserDataRightsManager.h"
#include "services/support/KESCustomerServiceManager.h"
#include "services/surveys/KESSurveyPrompter.h"

namespace vorpex
{

namespace
{

VORPEX_COMPONENT(BubbleAppManager);

// A new manager gets a row in each of these tables. The orders differ, and each is meant: saved data of one
// manager may refer to that of an earlier one.

constexpr ManagerSlot firstUpdateOrderOfServices[] = {
    slotOf<BubbleDynamicDifficultyManager>,
    slotOf<KESAudioManager>,
    slotOf<KESCustomerServiceManager>,
    slotOf<KESThreadManager>,
    slotOf<KESAdManager>,
    slotOf<KESNotificationManager>, // clears all notifications
};

constexpr ManagerSlot firstUpdateOrder[] = {
    slotOf<BubbleInventoryManager>,
    slotOf<BubbleGameLogic>, // shows the first screen
    slotOf<DOVGoalsManager>, // looks at the levels ahead
    slotOf<BubbleDailyBonusManager>,
};

constexpr ManagerSlot updateOrder[] = {
    slotOf<KESAnalyticsManager>,
    slotOf<BubbleDynamicDifficultyManager>,
    slotOf<KESAudioManager>,
    slotOf<KESThreadManager>, // answers from other threads arrive here
    slotOf<KESAdManager>,
    slotOf<DOVGoalsManager>,
    slotOf<BubbleDailyBonusManager>,
    slotOf<BubbleInventoryManager>,
    slotOf<BubbleGameLogic>, // and with it the screens
};

constexpr ManagerSlot userSettings{[]() -> KESIUpdatable* { return nullptr; },
                                   []() -> KESISaveable* { return &BubbleUserSettings::instance(); }};

constexpr ManagerSlot surveys{
    []() -> KESIUpdatable* { return nullptr; },
    []() -> KESISaveable* { return &BubbleAppManager::gameInstance()->surveyPrompter(); }};

constexpr ManagerSlot saveOrder[] = {
    slotOf<KESAnalyticsManager>,
    slotOf<BubbleDynamicDifficultyManager>,
    slotOf<KESThreadManager>,
    slotOf<KESAdManager>,
    userSettings,
    surveys,
    slotOf<KESUIManager>,
    slotOf<DOVGoalsManager>,
    slotOf<KESCustomerServiceManager>,
    slotOf<BubbleInventoryManager>,
    slotOf<BubbleGameLogic>,
    slotOf<BubbleDailyBonusManager>,
    slotOf<KESUserDataRightsManager>,
};

/// The next start's loading screen reads the hints from there.
void KeepHints()
{
    KeyValueStore::Shared().SetText("Hints", KESAdParams::GetString("Hints"));
}

} // namespace

void BubbleAppManager::OnCreated()
{
    DOVStandardAppManager::OnCreated();
    _cachedDateTimeForFrame = KESDateTime::Now();
    MakeSurveyPrompter();
}

void BubbleAppManager::DoFirstUpdate()
{
    DOVStandardAppManager::DoFirstUpdate();
    _cachedDateTimeForFrame = KESDateTime::Now();
    StartDataRights();
    MakeLoadingOverlay();
    if (KESAnalyticsManager::instance)
        KESAnalyticsManager::instance->DoFirstUpdate();
    // A deal does it, too, but a resumed game has none.
    if (BubbleGameLogic::instance)
        BubbleGameLogic::instance->LoadRemoteConfigDataForNewDealOrSession();
    DoFirstUpdates(firstUpdateOrderOfServices);
    StartComeBackNotifications();
    DoFirstUpdates(firstUpdateOrder);
    SendStartAnalyticEvent();

    if (!performanceMonitor) {
        performanceMonitor = std::make_unique<KESPerformanceMonitor>(frameRateLimiter());
        performanceMonitor->OnDevicePerformanceLow += Bind<&OnDevicePerformanceLow>();
    }
    KESUtil::AndroidCreateProcessKiller(PROCESS_KILLER_DEFAULT_SECONDS, DEBUG);
    KESAdParams::RegisterOnAdParamsReadyCB(Bind<&KeepHints>());
    KESAdParams::RegisterOnAdParamsReadyCB(
        Bind<&KESPerformanceMonitor::OnAdParamsReady>(*performanceMonitor));
    if (KESAdManager::instance)
        KESAdParams::RegisterOnAdParamsReadyCB(
            Bind<&KESAdManager::ActivateRewardedAds>(*KESAdManager::instance));
    LockOrientationAsNeeded();
}

void BubbleAppManager::MakeLoadingOverlay()
{
    const auto views = KESUIManager::instance;
    if (loadingScreen || !views || !views->GetUiRoot())
        return;
    std::string problem; // the overlay may be missing
    const auto overlay = std::dynamic_pointer_cast<Template>(
        AssetLibrary::Shared().TryLoad(typeid(Template), BUBBLE_LOADING_LOCATION, problem));
    if (overlay)
        loadingScreen = overlay->Instantiate(&views->GetUiRoot()->Object(), Template::Start::Inactive);
}

void BubbleAppManager::DoUpdate(const KESTimeVals& timeVals)
{
    DOVStandardAppManager::DoUpdate(timeVals);
    _cachedDateTimeForFrame = KESDateTime::Now();
    DoUpdates(updateOrder, timeVals);
}

void BubbleAppManager::OnPause()
{
    if (const auto analytics = DOVStandardAnalyticsManager::dovInstance())
        analytics->OnAppPause();
}

void BubbleAppManager::OnResume()
{
    if (const auto analytics = DOVStandardAnalyticsManager::dovInstance())
        analytics->OnAppResume();
    if (DOVGoalsManager::instance)
        DOVGoalsManager::instance->OnAppResume();
    HandleLaunchFromNotification();
}

void BubbleAppManager::SaveMyData(KESIStorageWriter& argWriter)
{
    DOVStandardAppManager::SaveMyData(argWriter);
    SaveAll(saveOrder, argWriter);
}

void BubbleAppManager::LoadMyData(KESIStorageReader& argReader)
{
    DOVStandardAppManager::LoadMyData(argReader);
    LoadAll(saveOrder, argReader);
}

void BubbleAppManager::LaunchUrl(const std::string& launchUrl)
{
    DOVStandardAppManager::LaunchUrl(launchUrl);
    if (!IsValidLaunchUrl(launchUrl))
        return;
    BubbleGameLogic::AttemptRestoreFromUrl(launchUrl);
    AttemptMultiRestoreFromUrl(launchUrl);
}

std::string BubbleAppManager::GetAppStoreID() const
{
    return DeviceFacts::Current().packageId;
}

void BubbleAppManager::ShowLoading()
{
    if (loadingScreen)
        loadingScreen->SetActive(true);
}

void BubbleAppManager::HideLoading()
{
    if (loadingScreen)
        loadingScreen->SetActive(false);
}

void BubbleAppManager::LockOrientationAsNeeded()
{
    using Lock = KESAppScreenManager::ScreenOrientationLock;
    if (const auto screen = KESAppScreenManager::instance)
        screen->LockScreenOrientation(screen->isTablet() ? Lock::Auto : Lock::Portrait);
}

} // namespace vorpex
