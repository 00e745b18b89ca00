/*
 * Drives the game's managers through creation, the first update, each frame, pausing, saving and
 * loading. Fixed tables of manager slots give the order of each phase, and the life-cycle methods
 * walk through them after calling the base class. OnCreated makes the parts that the save table
 * refers to, so it must run before anything is saved or loaded. The first update can be tried
 * again after a failure, which is why several of its steps first check whether they are already
 * done. Prompts and popups of the start go through the UI manager's queue instead of opening
 * directly.
 */
#include "game/app/BubbleAppManager.h"

#include "core/app/KESAppRater.h"
#include "core/app/KESAppSessionInfo.h"
#include "core/audio/KESAudioManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/managers/KESThreadManager.h"
#include "core/managers/ManagerOrder.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESDateTime.h"
#include "core/time/KESTimers.h"
#include "core/ui/KESUIManager.h"
#include "framework/analytics/DOVStandardAnalyticsManager.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "framework/ui/loading/DOVTextHintsLoader.h"
#include "game/app/BubbleFirebaseRemoteConfig.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleUserSettings.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/scene/Template.h"
#include "services/abtests/KESABTestManager.h"
#include "services/ads/KESAdManager.h"
#include "services/analytics/providers/KESTreasureDataAnalyticsProvider.h"
#include "services/notifications/KESNotificationManager.h"
#include "services/privacy/KESUserDataRightsManager.h"
#include "services/support/KESCustomerServiceManager.h"
#include "services/surveys/KESSurveyPrompter.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleAppManager);

namespace
{

// A new manager gets a row in each of these tables. The orders differ, and each is meant: saved data of one
// manager may refer to that of an earlier one.

constexpr ManagerSlot FIRST_UPDATE_ORDER_OF_SERVICES[] = {
    SLOT_OF<BubbleDynamicDifficultyManager>,
    SLOT_OF<KESAudioManager>,
    SLOT_OF<KESCustomerServiceManager>,
    SLOT_OF<KESThreadManager>,
    SLOT_OF<KESAdManager>,
    SLOT_OF<KESNotificationManager>, // clears all notifications
};

// Runs after the whole services table, with the come-back notifications set up in between.
constexpr ManagerSlot FIRST_UPDATE_ORDER[] = {
    SLOT_OF<BubbleInventoryManager>,
    SLOT_OF<BubbleGameLogic>, // shows the first screen
    SLOT_OF<DOVGoalsManager>, // looks at the levels ahead
    SLOT_OF<BubbleDailyBonusManager>,
};

// The analytics manager has a row here but none in the first-update tables, because DoFirstUpdate
// starts it by hand before them. Threads come before goals, inventory and game logic, so that an
// answer from another thread is seen by these in the same frame.
constexpr ManagerSlot UPDATE_ORDER[] = {
    SLOT_OF<KESAnalyticsManager>,
    SLOT_OF<BubbleDynamicDifficultyManager>,
    SLOT_OF<KESABTestManager>,
    SLOT_OF<KESAudioManager>,
    SLOT_OF<KESThreadManager>, // answers from other threads arrive here
    SLOT_OF<KESAdManager>,
    SLOT_OF<DOVGoalsManager>,
    SLOT_OF<BubbleDailyBonusManager>,
    SLOT_OF<BubbleInventoryManager>,
    SLOT_OF<BubbleGameLogic>, // and with it the screens
};

/// A row for a part of the application manager itself.
template <auto Member>
constexpr ManagerSlot OWN{
    []() -> KESIUpdatable* { return nullptr; },
    []() -> KESISaveable* { return &std::invoke(Member, *BubbleAppManager::gameInstance()); }};

// The user settings take part in saving only, so the row has no updatable to offer.
constexpr ManagerSlot USER_SETTINGS{[]() -> KESIUpdatable* { return nullptr; },
                                    []() -> KESISaveable* { return &BubbleUserSettings::instance(); }};

// Saving and loading both walk this one table, so a moved row changes both orders. The OWN rows
// dereference pointers that OnCreated fills; using the table earlier would dereference null.
constexpr ManagerSlot SAVE_ORDER[] = {
    SLOT_OF<KESAnalyticsManager>,
    SLOT_OF<BubbleDynamicDifficultyManager>,
    SLOT_OF<KESABTestManager>,
    SLOT_OF<KESThreadManager>,
    SLOT_OF<KESAdManager>,
    USER_SETTINGS,
    OWN<&BubbleAppManager::surveyPrompter>,
    OWN<&BubbleAppManager::appRater>,
    OWN<&BubbleAppManager::updateAppPrompt>,
    SLOT_OF<KESUIManager>,
    SLOT_OF<DOVGoalsManager>,
    SLOT_OF<KESCustomerServiceManager>,
    SLOT_OF<BubbleInventoryManager>,
    SLOT_OF<BubbleGameLogic>,
    SLOT_OF<BubbleDailyBonusManager>,
    SLOT_OF<DOVCrossPromoManager>,
    SLOT_OF<KESUserDataRightsManager>,
    OWN<&BubbleAppManager::firebaseRemoteConfig>,
};

} // namespace

void BubbleAppManager::OnCreated()
{
    DOVStandardAppManager::OnCreated();
    // No update has run yet, so without this line code that asks for the frame's time during
    // loading would get an unset one.
    _cachedDateTimeForFrame = KESDateTime::UtcNow();
    _firebaseRemoteConfig = std::make_shared<BubbleFirebaseRemoteConfig>();
    _firebaseRemoteConfig->Share();
    MakeAppRater();
    MakeSurveyPrompter();
}

// Gathers the names in a set, so a manager that is missing from several tables is reported once.
std::set<std::string> BubbleAppManager::FindMissingManagers() const
{
    std::set<std::string> names = DOVStandardAppManager::FindMissingManagers();
    const ManagerOrder orders[] = {FIRST_UPDATE_ORDER_OF_SERVICES, FIRST_UPDATE_ORDER, UPDATE_ORDER,
                                   SAVE_ORDER};
    for (const ManagerOrder order : orders)
        FindMissing(order, names);
    return names;
}

void BubbleAppManager::DoFirstUpdate()
{
    DOVStandardAppManager::DoFirstUpdate();
    _cachedDateTimeForFrame = KESDateTime::UtcNow();
    // Must precede the analytics manager's first update below: it registers the callback that
    // waits for analytics to be initialized.
    StartDataRights();
    MakeLoadingOverlay();
    KESAnalyticsManager::instance->DoFirstUpdate();
    _firebaseRemoteConfig->Start();
    // A deal does it, too, but a resumed game has none.
    BubbleGameLogic::instance->LoadRemoteConfigDataForNewDealOrSession();
    DoFirstUpdates(FIRST_UPDATE_ORDER_OF_SERVICES);
    // Comes after the services' first updates because the notification manager clears all
    // notifications there, which would also remove any reminders scheduled before.
    StartComeBackNotifications();
    DoFirstUpdates(FIRST_UPDATE_ORDER);
    // Needs the inventory and the daily bonus after their first updates, since the restored items
    // are added to them.
    ApplyWaitingRestore();
    SendStartAnalyticEvent();
    StartPerformanceMonitor();
    // The cross promotion is initialized only when this identifier arrives, possibly well after
    // the first update has ended.
    KESTreasureDataAnalyticsProvider::GetTreasureDataUdidAsync(
        Bind<&DOVCrossPromoManager::Initialize>(*DOVCrossPromoManager::instance));
    KESUtil::AndroidCreateProcessKiller(PROCESS_KILLER_DEFAULT_SECONDS, DEBUG);
    KESAdParams::RegisterOnAdParamsReadyCB(Bind<&DOVTextHintsLoader::KeepHintsFromAdParams>());
    // Dereferences the monitor, so StartPerformanceMonitor has to come first.
    KESAdParams::RegisterOnAdParamsReadyCB(
        Bind<&KESPerformanceMonitor::OnAdParamsReady>(*performanceMonitor));
    KESAdParams::RegisterOnAdParamsReadyCB(Bind<&KESAdManager::ActivateRewardedAds>(*KESAdManager::instance));
    AttemptToShowStartupPrompts();
    LockOrientationAsNeeded();
}

void BubbleAppManager::MakeLoadingOverlay()
{
    // An earlier try has already made the overlay. If the template can't be loaded, the reference
    // stays null, and ShowLoading and HideLoading then do nothing.
    if (loadingScreen)
        return;
    if (const auto overlay = AssetLibrary::Shared().Load<Template>(BUBBLE_LOADING_LOCATION))
        loadingScreen =
            overlay->Instantiate(&KESUIManager::instance->GetUiRoot()->Object(), Template::Start::Inactive);
}

void BubbleAppManager::StartPerformanceMonitor()
{
    // A second try keeps the monitor: replacing it would destroy the object that the ad params
    // callback was bound to.
    if (performanceMonitor)
        return;
    performanceMonitor = std::make_unique<KESPerformanceMonitor>(frameRateLimiter());
    performanceMonitor->OnDevicePerformanceLow += Bind<&OnDevicePerformanceLow>();
}

void BubbleAppManager::AttemptToShowStartupPrompts()
{
    constexpr float LONGEST_START = 15; // seconds; prompts that are due later wait for the next start
    const auto ask = [this] {
        BubbleUIManager::gameInstance()->Ask(Asking::Startup, {*this, [this] { ShowStartupPrompts(); }});
    };
    ask();
    // Renewing the occasion ends the previous one, and the callback counts only while its own
    // lasts. Ad params that arrive after 5 seconds ask again; after 20 seconds the timer has
    // renewed the occasion, and they no longer cause a prompt.
    KESAdParams::RegisterOnAdParamsReadyCB({startOfGame.Renew(), ask});
    const KESTimerCallback end(*this, [this] { startOfGame.Renew(); });
    std::make_shared<KESCountdownTimer>(LONGEST_START, end)->Start();
}

void BubbleAppManager::OnNothingSaved()
{
    const auto tell = [this] {
        // Checked when the turn in the queue comes, not when asking: saving may work again by
        // then, and the message would be out of date.
        if (!CanSave())
            DOVStandardAppManager::OnNothingSaved();
    };
    BubbleUIManager::gameInstance()->Ask(Asking::Unsaved, {*this, tell});
}

bool BubbleAppManager::ShowStartupPrompts()
{
    if (DOVStandardAppManager::ShowStartupPrompts() || KESAppSessionInfo::isFreshInstall)
        return false;
    // The promotion is tried only if the update prompt didn't appear, so the two never open
    // together.
    if (updateAppPrompt.AttemptToShow() || BubbleUIManager::TryToShowBurstPromotion())
        return true;
    // The exchange spends the flag, so one tap on a reminder opens the goals at most once. If a
    // prompt above was shown instead, or goals are disabled, the flag is left for a later turn.
    return DOVGoalsManager::IsGoalsEnabled() && std::exchange(_enteredFromGoalsNotification, false) &&
           BubbleUIManager::gameInstance()->ShowGoalsUI();
}

void BubbleAppManager::DoUpdate(const KESTimeVals& timeVals)
{
    DOVStandardAppManager::DoUpdate(timeVals);
    // Set once before the table is walked, so all managers in it see the same time within a frame.
    _cachedDateTimeForFrame = KESDateTime::UtcNow();
    DoUpdates(UPDATE_ORDER, timeVals);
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
    // A tap on a notification may be what brought the app back, so its data are looked at on each
    // resume.
    HandleLaunchFromNotification();
}

void BubbleAppManager::SaveMyData(KESIStorageWriter& writer)
{
    DOVStandardAppManager::SaveMyData(writer);
    SaveAll(SAVE_ORDER, writer);
}

void BubbleAppManager::LoadMyData(KESIStorageReader& reader)
{
    DOVStandardAppManager::LoadMyData(reader);
    // Uses the table of SaveMyData, so a manager can rely on those in earlier rows being loaded
    // already.
    LoadAll(SAVE_ORDER, reader);
}

void BubbleAppManager::LaunchUrl(const std::string& launchUrl)
{
    DOVStandardAppManager::LaunchUrl(launchUrl);
    if (!IsValidLaunchUrl(launchUrl))
        return;
    // Both kinds of restore get the same link. The second returns at once if the link lacks its
    // own two parameters.
    BubbleGameLogic::AttemptRestoreFromUrl(launchUrl);
    AttemptMultiRestoreFromUrl(launchUrl);
}

void BubbleAppManager::ShowLoading()
{
    if (!loadingScreen)
        return;
    // Done at every showing, since siblings added in the meantime would otherwise cover the
    // overlay.
    loadingScreen->MoveInFrontOfSiblings();
    loadingScreen->SetActive(true);
}

void BubbleAppManager::HideLoading()
{
    if (loadingScreen)
        loadingScreen->SetActive(false);
}

} // namespace vorpex
