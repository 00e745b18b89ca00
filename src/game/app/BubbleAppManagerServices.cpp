// How the player services join the game: data rights, rating, surveys, reminders, and facts for the support.
#include "game/app/BubbleAppManager.h"

#include "core/app/KESAppRater.h"
#include "core/device/AndroidServices.h"
#include "core/device/KESUserDeviceInfo.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/privacy/DOVUserDataRightsManager.h"
#include "framework/prompts/DOVSurveyPromptUIProvider.h"
#include "framework/ui/DOVStandardAppRaterUIProvider.h"
#include "game/analytics/events/AppEvents.h"
#include "game/analytics/events/GoalEvents.h"
#include "game/analytics/events/PrivacyEvents.h"
#include "game/app/BubbleFirebaseRemoteConfig.h"
#include "game/session/BubbleGameLogic.h"
#include "services/analytics/KESAnalyticsManager.h"
#include "services/analytics/KESFirebaseCrashlytics.h"
#include "services/notifications/KESNotificationManager.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"
#include "services/support/KESCustomerServiceManager.h"
#include "services/surveys/KESAdParamsSurveyDataProvider.h"
#include "services/surveys/KESSurveyPrompter.h"

namespace vorpex
{
namespace
{

// The law in force decides the event. Under CCPA the argument is ignored, as CcpaConfirm has no
// parameter for it.
void LogConsentAcknowledged(bool didDeclineFirst)
{
    if (KESUserDataRightsFlagHandler::instance().IsCCPA())
        LogAnalyticsEvent(BubbleAnalyticEvents::CcpaConfirm());
    else
        LogAnalyticsEvent(BubbleAnalyticEvents::GdprConfirm(didDeclineFirst));
}

void LogPortabilityRequest()
{
    if (KESUserDataRightsFlagHandler::instance().IsCCPA())
        LogAnalyticsEvent(BubbleAnalyticEvents::CcpaPortabilitySubmit());
    else
        LogAnalyticsEvent(BubbleAnalyticEvents::GdprPortabilitySubmit());
}

// The callback brings no value, so the player's choice is read from the flag handler at this
// moment.
void LogCaliforniaRights()
{
    LogAnalyticsEvent(BubbleAnalyticEvents::CCPAStatusChange(
        KESUserDataRightsFlagHandler::instance().CCPA_HasUserOptedOut()));
}

// The last step of the chain that StartDataRights begins. The advertising ID itself isn't used
// here; its arrival is merely the signal to go on. All three identifier providers are registered
// before Initialize, so that they are in place when the rights manager starts its work.
void SendConsentWithIdentifiers(const std::string& /*advertisingId*/)
{
    KESUserDataRightsManager& rights = *KESUserDataRightsManager::instance;
    rights.RegisterUserDataIdentifierProvider(Bind<&KESUserDeviceInfo::AddDeviceIdentifiersToDictionary>());
    rights.RegisterUserDataIdentifierProvider(
        Bind<&KESAnalyticsManager::RegisterUserIdentifiers>(*KESAnalyticsManager::instance));
    rights.RegisterUserDataIdentifierProvider(Bind<&KESFirebaseRemoteConfig::RegisterUserIdentifier>(
        BubbleAppManager::gameInstance()->firebaseRemoteConfig()));
    rights.Initialize();
}

/// The privacy server knows the player by identifiers that exist only from now on.
void HandleAnalyticsInitialized()
{
    KESUserDeviceInfo::GetAdvertisingIdAsync(
        {*KESUserDataRightsManager::instance, &SendConsentWithIdentifiers});
}

} // namespace

// Starts a chain: once analytics is initialized, HandleAnalyticsInitialized asks for the
// advertising ID, and its answer leads to SendConsentWithIdentifiers, which initializes the rights
// manager. The consent callback doubles as the mark of an earlier try; without that check each
// answer of the player would be logged twice. The mark is set after DoFirstUpdate, so if that
// throws, the next try repeats it.
void BubbleAppManager::StartDataRights()
{
    const Ref<DOVUserDataRightsManager> rights = DOVUserDataRightsManager::dovInstance();
    if (!rights || rights->onConsentAcknowledged.Contains(Bind<&LogConsentAcknowledged>())) // a second try
        return;
    rights->DoFirstUpdate();
    rights->onConsentAcknowledged += Bind<&LogConsentAcknowledged>();
    rights->onPortabilityRequestSubmitted += Bind<&LogPortabilityRequest>();
    rights->onCaliforniaRightsSettingChanged += Bind<&LogCaliforniaRights>();
    KESAnalyticsManager::instance->RegisterCallbackOnInitialization(Bind<&HandleAnalyticsInitialized>());
}

// Called from OnCreated, because the rater has a row in the save table and must exist before
// loading. The callbacks capture nothing, so they don't depend on the lifetime of this manager.
void BubbleAppManager::MakeAppRater()
{
    _appRater =
        std::make_shared<KESAppRater>(GetAppStoreID(), std::make_shared<DOVStandardAppRaterUIProvider>());
    // The two numbers and the list are all in days: prompts are due on days 3, 7 and 14, with 3
    // days between prompts and 365 between cycles.
    _appRater->SetupWithListOfPromptDays(/*daysBetweenPrompts*/ 3, /*daysBetweenCycles*/ 365, {3, 7, 14});
    _appRater->onShowingCallback = [] { LogAnalyticsEvent(BubbleAnalyticEvents::AppReviewPromptShown()); };
    _appRater->onRatedCallback = [] { LogAnalyticsEvent(BubbleAnalyticEvents::AppReviewPromptRated()); };
    _appRater->onRemindCallback = [] { LogAnalyticsEvent(BubbleAnalyticEvents::AppReviewPromptRemind()); };
    _appRater->onNoRateCallback = [] { LogAnalyticsEvent(BubbleAnalyticEvents::AppReviewPromptNoRate()); };
}

// Also needed before loading, for the same reason as the rater. The analytics callbacks sit on the
// UI provider, which knows what the player did with the prompt; the prompter gets the provider and
// a source of survey data.
void BubbleAppManager::MakeSurveyPrompter()
{
    const auto prompt = std::make_shared<DOVSurveyPromptUIProvider>();
    prompt->onSurveyPromptShown = [] { LogAnalyticsEvent(BubbleAnalyticEvents::SurveyPrompt()); };
    prompt->onSurveyViewed = [] { LogAnalyticsEvent(BubbleAnalyticEvents::SurveyYes()); };
    prompt->onSurveyDismissed = [] { LogAnalyticsEvent(BubbleAnalyticEvents::SurveyNo()); };
    _surveyPrompter =
        std::make_shared<KESSurveyPrompter>(std::make_shared<KESAdParamsSurveyDataProvider>(), prompt);
}

void BubbleAppManager::StartComeBackNotifications()
{
    if (!KESNotificationManager::instance)
        return;
    using LocStringExtentions::Get;
    // The title and the three messages are looked up now and handed over as they are, so the
    // provider keeps this choice until the next first update builds it anew.
    adParamAndroidComeBackNotificationProvider.emplace(
        GetAppTitle(), std::array{Get(LocKey::BUBBLE_COME_BACK_NOTIFICATION_MESSAGE_1),
                                  Get(LocKey::BUBBLE_COME_BACK_NOTIFICATION_MESSAGE_2),
                                  Get(LocKey::BUBBLE_COME_BACK_NOTIFICATION_MESSAGE_3)});
}

// Builds one line for each fact. The support desk's metadata come first, and they are the whole
// text when no level is being played.
std::string BubbleAppManager::GetCustomerSupportInfoString()
{
    std::string text;
    if (KESCustomerServiceManager::instance)
        for (const auto& [key, value] : KESCustomerServiceManager::instance->GetCurrMetaData())
            text += Format("{0}={1}\n", key, value.TextOr(""));

    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    // The lines below read the board model and the score, so all three conditions are needed: the
    // model is dereferenced without another check.
    if (!session || !session->IsGameInProgress() || !session->ActiveBoardModel())
        return text;
    const BubbleScore& score = session->Score();
    const BubbleScore::StarThresholds stars = score.GetStarThresholds();
    text += Format("Total Bullets Allowed={0}\n", session->ActiveBoardModel()->totalBulletsAllowed);
    text += Format("Current Bullet Count={0}\n", session->CurrentNumOfBullets());
    text += Format("Total Bubbles On Level={0}\n", score.currentScoreData.totalBubblesForLevel);
    text += Format("Current Total Score={0}\n", score.currentTotalScore());
    // Thresholds of 1000, 2000 and 3000 give "Star Thresholds=1000, 2000, 3000".
    text += Format("Star Thresholds={0}, {1}, {2}\n", stars[0], stars[1], stars[2]);
    return text;
}

void BubbleAppManager::UpdateCrashReporterKeyValues()
{
    DOVStandardAppManager::UpdateCrashReporterKeyValues();
    // The text is a snapshot: a crash report shows the level as it was at the latest call of this
    // method.
    KESFirebaseCrashlytics::SetCustomKey("customer_info", GetCustomerSupportInfoString());
}

void BubbleAppManager::HandleLaunchFromNotification()
{
    // Launch data that are absent or can't be parsed become an empty Json, in which neither field
    // is found, so an ordinary start or resume logs nothing.
    const Json data = Json::TryParse(AndroidServices::Current().TakeLaunchData()).value_or(Json());
    const Json& day = data[DOVAdParamAndroidComeBackNotificationProvider::COMEBACK_NOTIFICATION_DAY_ID_FIELD];
    // The come-back day is tested first, so data with both fields count as a come-back and leave
    // the goals flag alone.
    if (day.IsNumber()) {
        LogAnalyticsEvent(BubbleAnalyticEvents::ComebackNotification(day.LongOr(0)));
    } else if (!data[DOVGoalsManager::NOTIFICATION_FLAG].IsNull()) {
        LogAnalyticsEvent(BubbleAnalyticEvents::EnteredFromGoalNotification());
        // Stays set until ShowStartupPrompts spends it.
        _enteredFromGoalsNotification = true;
    }
}

} // namespace vorpex
