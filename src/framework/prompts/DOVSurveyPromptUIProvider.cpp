/*
 * Asks the player in a message box whether to take a survey and passes the answer on, first to the
 * provider's own listener, then to the caller's. The survey's address isn't used here.
 */
#include "framework/prompts/DOVSurveyPromptUIProvider.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/ui/KESUIManager.h"

namespace vorpex
{

void DOVSurveyPromptUIProvider::ShowSurveyPrompt(const std::string&, Listener<bool> onPromptDismissed)
{
    using LocStringExtentions::Get;
    const auto answer = [&](bool isTaken) -> Listener<> {
        // Captures copies, because the box is answered after this call may have returned.
        // Listeners assigned later don't affect a box already made.
        return [isTaken, onPromptDismissed, onAnswer = isTaken ? onSurveyViewed : onSurveyDismissed] {
            onAnswer();
            onPromptDismissed(isTaken);
        };
    };
    KESUIManager::instance->ShowMessageBox({
        .headerText = Get(LocKey::DOV_SURVEY_PROMPT_TITLE),
        .bodyText = Get(LocKey::DOV_SURVEY_PROMPT_TEXT),
        .iconResourceName = "img_messagebox_icon_survey",
        .button1Text = Get(LocKey::DOV_NO_THANKS),
        .button1Color = {0.5f, 0.5f, 0.5f, 1},
        .button1Action = answer(false),
        .button2Text = Get(LocKey::DOV_TAKE_SURVEY),
        .button2Color = {0, 1, 0, 1},
        .button2Action = answer(true),
        .cancelAction = answer(false),
    });
    onSurveyPromptShown();
}

} // namespace vorpex
