// What the game asks of the player over the results of a won level.
#include "game/ui/BubbleUIManager.h"

#include "core/app/KESAppRater.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "game/app/BubbleAppManager.h"
#include "services/notifications/KESNotificationManager.h"
#include "services/surveys/KESSurveyPrompter.h"

namespace vorpex
{

static void RefreshRemindersIfAllowed(bool areNotificationsEnabled)
{
    const Ref<BubbleAppManager> app = BubbleAppManager::gameInstance();
    if (areNotificationsEnabled && app && app->adParamAndroidComeBackNotificationProvider)
        app->adParamAndroidComeBackNotificationProvider->RefreshComeBackNotifications();
}

bool BubbleUIManager::TryToShowEndGamePrompt()
{
    const Ref<BubbleAppManager> app = BubbleAppManager::gameInstance();
    return app && (TryToShowBurstPromotion() || app->surveyPrompter().AttemptToShowSurveyPrompt() ||
                   app->appRater().Show());
}

void BubbleUIManager::AskForNotifications()
{
    using LocStringExtentions::Get;
    const auto askTheDevice = [] {
        KESNotificationManager::instance->RegisterForLocalNotifications(&RefreshRemindersIfAllowed);
    };
    ShowMessageBox({
        .headerText = Get(LocKey::DOV_ANDROID_COMEBACK_HOOK_PROMPT_TITLE),
        .bodyText = Format(Get(LocKey::DOV_ANDROID_COMEBACK_HOOK_PROMPT_BODY), Get(LocKey::APP_NAME)),
        .iconResourceName = GetMessageBoxAppIcon(),
        .button1Text = Get(LocKey::DOV_NO_THANKS),
        .button1Color = {0.5f, 0.5f, 0.5f, 1},
        .button2Text = Get(LocKey::DOV_YES),
        .button2Color = {0, 1, 0, 1},
        .button2Action = askTheDevice,
    });
}

} // namespace vorpex
