// What other managers tell, turned into analytics events.
#include "game/analytics/BubbleAnalyticsManager.h"

#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "game/analytics/events/AdEvents.h"
#include "game/analytics/events/AppEvents.h"
#include "game/analytics/events/CrossPromoEvents.h"
#include "game/analytics/events/GoalEvents.h"
#include "game/app/BubbleAppManager.h"
#include "game/popups/level/BubbleResultsScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "services/ads/KESAdManager.h"
#include "services/ads/house/KESInternalBannerAdDefinition.h"
#include "services/support/KESCustomerServiceManager.h"

namespace vorpex
{
namespace
{

/// Logs an event without parameters each time that the source is triggered.
template <class Event, class... Args> void LogOn(KESEvent<Args...>& source)
{
    // The source's arguments are accepted and dropped, so this works for a source of any
    // signature, provided that the event can be built without arguments.
    source += [](Args...) { LogAnalyticsEvent(Event()); };
}

// Compares the bullets left with those allowed: with 30 allowed, 30 left gives false and 29 gives
// true. The board is tested before its total is read, so a missing session or board gives false.
bool HasPlayerBegunToShoot()
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    return session && session->IsGameInProgress() && session->ActiveBoardModel() &&
           session->CurrentNumOfBullets() < session->ActiveBoardModel()->totalBulletsAllowed;
}

void ListenToAds(KESAdManager& ads)
{
    using namespace BubbleAnalyticEvents;
    // One report becomes two events, one for each service.
    ads.onLogAdData += [](const KESAdManager::AdDataEvent& report) {
        LogAnalyticsEvent(TreasureDataAdDataLog(report.eventdata));
        LogAnalyticsEvent(AppsFlyerAdDataLog(report.eventdata));
    };
    LogOn<AdEvent>(ads.onLogEventData);
    ads.onLogAdClick += [](const KESAdClickEventArgs& click) {
        LogAnalyticsEvent(AdClicked(click.adSource, click.adNet, click.placement));
    };
    // The conversion value is logged at every impression, with the lifetime count read at that
    // moment. The second event follows only if the player has already fired in the level, and
    // carries an empty text when no ad network is known.
    ads.onLogAdImpression += [&ads] {
        BubbleAnalyticsManager::LogConversionValue(DOVConversionEventType::InterstitialImpression,
                                                   ads.interstitialAdsShownLifetime);
        if (HasPlayerBegunToShoot())
            LogAnalyticsEvent(AdShownAfterStart(ads.GetLastAdNets().value_or("")));
    };
    ads.onLogBannerClicked += [](const KESInternalBannerAdDefinition& banner) {
        LogAnalyticsEvent(AdBannerClicked());
        BubbleAnalyticsManager::TriggerAttributionUrl(banner.androidAttributionLink);
    };
    LogOn<NativeAdImpression>(ads.onLogNativeAdImpression);
    LogOn<NativeAdClick>(ads.onLogNativeAdClick);
}

// Each event type used here must accept these four values in this order. They are read when the
// source is triggered, so the number of games started is the one at that moment.
template <class Event> void LogWithGoalOn(KESEvent<DOVGoal&>& source)
{
    source += [](const DOVGoal& goal) {
        LogAnalyticsEvent(
            Event({goal.goalID, ToText(goal.difficulty), goal.isEased, goal.numGamesStartedWhileInProgress}));
    };
}

void ListenToGoals(DOVGoalsManager& goals)
{
    using namespace BubbleAnalyticEvents;
    LogWithGoalOn<GoalAssigned>(goals.onGoalAssigned);
    LogWithGoalOn<GoalCompleted>(goals.onGoalWasAchieved);
    LogWithGoalOn<GoalReplaced>(goals.onGoalReplaced);
    LogWithGoalOn<GoalScreenStart>(goals.onGameStartedFromGoal);
    // The lambda holds a reference to the manager and not a copy of the count, so each event
    // carries the count as it is when the bonus is completed.
    goals.onBonusCompleted += [&goals] { LogAnalyticsEvent(GoalsBonusCompleted(goals.numTimesBonusEarned)); };
    goals.onGoalEased += [](DOVGoal::GoalDifficulty eased) { LogAnalyticsEvent(GoalEased(NameOf(eased))); };
    goals.onGoalsReset += [](int numCompleted) { LogAnalyticsEvent(GoalsResetWithXCompleted(numCompleted)); };
    LogOn<GoalToastTapped>(goals.onToastTapped);
    LogOn<NotificationPromptGoals>(goals.notificationPrompt().onPromptShown);
    LogOn<NotificationPromptYesGoals>(goals.notificationPrompt().onPromptAccepted);
    LogOn<NotificationPromptNoGoals>(goals.notificationPrompt().onPromptDeclined);
}

// The flag from the source is ignored. Which event is logged depends on whether the results screen
// is the view on display, as the rule of the reports below demands; going by the flag could change
// what is counted as the map's.
void LogPromoSpotClicked(const std::string& tag, const DOVCrossPromoSpotData& spot, bool /*isResultsTray*/)
{
    BubbleAnalyticsManager::TriggerAttributionUrl(spot.kochavaAttribution);
    // A spot without a name for analytics is logged under its title.
    const std::string& appName = spot.analyticsAppName.empty() ? spot.titleText : spot.analyticsAppName;
    // The reports count the results' tray below any other popup as the map's.
    if (KESUIManager::instance->IsViewTypeDisplayed<BubbleResultsScreenController>())
        LogAnalyticsEvent(BubbleAnalyticEvents::CrossPromoResultsTrayClick(tag, appName));
    else
        LogAnalyticsEvent(BubbleAnalyticEvents::CrossPromoTrayClick(tag, appName));
}

void ListenToPromotions(DOVCrossPromoManager& promotions)
{
    using namespace BubbleAnalyticEvents;
    promotions.burstImpression += [](const DOVCrossPromoGetXData& offer) {
        LogAnalyticsEvent(CrossPromoBurstImpression(offer.analyticsAppName));
    };
    // The attribution URL is triggered when the offer is accepted; an impression alone only logs
    // its event.
    promotions.burstAccepted += [](const DOVCrossPromoGetXData& offer) {
        BubbleAnalyticsManager::TriggerAttributionUrl(offer.kochavaAttribution);
        LogAnalyticsEvent(CrossPromoBurstTryNow(offer.analyticsAppName));
    };
    promotions.promoSpotClicked += Bind<&LogPromoSpotClicked>();
    promotions.trayImpression +=
        [](const EventParameters& apps) { LogAnalyticsEvent(CrossPromoTrayImpression(apps)); };
    promotions.resultsTrayImpressions +=
        [](const EventParameters& apps) { LogAnalyticsEvent(CrossPromoResultsTrayImpression(apps)); };
    LogOn<CrossPromoTrayScrolled>(promotions.trayScrolled);
}

void ListenToPrompts(BubbleAppManager& app)
{
    using namespace BubbleAnalyticEvents;
    LogOn<AdUserTrackingPrePopupShown>(app.userTrackingPopup.onPrePopupShown);
    LogOn<AdUserTrackingPrePopupClicked>(app.userTrackingPopup.onPrePopupClicked);
    LogOn<AdUserTrackingPromptComplete>(app.userTrackingPopup.onPopupComplete);
    LogOn<UpdateAppPromptShown>(app.updateAppPrompt.onPromptShown);
    LogOn<UpdateAppPromptAccepted>(app.updateAppPrompt.onPromptAccepted);
}

} // namespace

// Each manager is looked up once, at the time of this call. One that doesn't exist yet is passed
// over, and its events stay unlogged unless this runs again. The handlers are added to the sources
// and not removed here, so a second call with the same managers would log their events twice.
void BubbleAnalyticsManager::RegisterGameSystemAnalytics()
{
    if (KESAdManager::instance)
        ListenToAds(*KESAdManager::instance);
    if (DOVGoalsManager::instance)
        ListenToGoals(*DOVGoalsManager::instance);
    if (const auto app = BubbleAppManager::gameInstance())
        ListenToPrompts(*app);
    if (DOVCrossPromoManager::instance)
        ListenToPromotions(*DOVCrossPromoManager::instance);
    if (KESCustomerServiceManager::instance)
        KESCustomerServiceManager::instance->RegisterMetaData(CustomerServiceTreasureDataMetaData());
}

// Hands over functions instead of values, so support reads the state at the time when it asks: a
// session that began after the registration is still the one shown.
std::vector<KESDynamicKeyValuePair<std::string, std::string>>
BubbleAnalyticsManager::CustomerServiceTreasureDataMetaData()
{
    // The functions may run long after this call, so those that use self test it first. Without a
    // manager, TD becomes the text for false and TD Session is empty.
    const Ref<BubbleAnalyticsManager> self = this;
    return {{"TD", [self] { return ToText(self && self->treasureDataEnabled); }},
            {"TD UDID", [] { return treasureDataUdid(); }},
            {"TD Session", [self] { return self ? self->treasureDataSessionId() : ""; }}};
}

} // namespace vorpex
