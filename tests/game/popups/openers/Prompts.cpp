/*
 * Registers the survey prompt and the question about notifications with the popup walk; neither
 * names a listed key, and the survey is forced to appear through a debug call.
 */
#include "game/app/BubbleAppManager.h"
#include "game/ui/BubbleUIManager.h"
#include "services/surveys/KESSurveyPrompter.h"
#include "support/PopupWalk.h"

namespace vorpex
{
namespace
{

const PopupOpener surveyPrompt({
    .name = "Survey",
    .open =
        [](WatchableScene&) {
            BubbleAppManager::gameInstance()->surveyPrompter().DebugForceShowSurveyPrompt();
        },
});

const PopupOpener notificationQuestion({
    .name = "NotificationQuestion",
    .open = [](WatchableScene&) { BubbleUIManager::gameInstance()->AskForNotifications(); },
});

} // namespace
} // namespace vorpex
