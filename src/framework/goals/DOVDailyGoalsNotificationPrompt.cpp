#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"

#include "core/managers/KESIStorage.h"
#include "core/time/KESDateTime.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{

namespace
{
constexpr std::string_view NUM_TIMES_DISPLAYED_KEY = "NumTimesDisplayed";
constexpr std::string_view LAST_TIME_DISPLAYED_KEY = "LastTimeDisplayed";
constexpr std::string_view EARLIEST_DISPLAY_DATE_KEY = "EarliestDisplayDate";
} // namespace

bool DOVDailyGoalsNotificationPrompt::AttemptToShow(Listener<> argOnCloseCallback)
{
    if (!ShouldShow())
        return false;
    onPromptShown.Trigger();
    Show(std::move(argOnCloseCallback));
    return true;
}

bool DOVDailyGoalsNotificationPrompt::ShouldShow() const
{
    return DOVGoalsManager::IsGoalsEnabled() &&
           ShouldShow(numTimesDisplayed, DOVGoalsManager::instance->goalNotificationsEnabled,
                      KESDateTime::Now(), earliestDisplayDate, lastTimeDisplayed);
}

bool DOVDailyGoalsNotificationPrompt::ShouldShow(int argNumTimesDisplayed, bool argNotificationsEnabled,
                                                 DateTime argCurrTime, DateTime argEarliestDisplayDate,
                                                 DateTime argLastTimeDisplayed)
{
    return argNumTimesDisplayed < MAX_NUM_TIMES_SHOWN && !argNotificationsEnabled &&
           argCurrTime >= argEarliestDisplayDate &&
           (argCurrTime - argLastTimeDisplayed).TotalDays() >= MIN_DAYS_BETWEEN_PROMPTS;
}

void DOVDailyGoalsNotificationPrompt::Show(Listener<> argOnDismissedCallback)
{
    if (!DOVGoalsManager::IsGoalsEnabled())
        return;
    DOVMessageBoxController* box = CreateMessageBox(argOnDismissedCallback);
    if (!box)
        return argOnDismissedCallback(); // the award animation waits for it
    KESUIManager::instance->ShowView(*box);
    lastTimeDisplayed = KESDateTime::Now();
    ++numTimesDisplayed;
}

void DOVDailyGoalsNotificationPrompt::ForbidPromptUntilDate(DateTime argAllowedDate)
{
    earliestDisplayDate = std::max(earliestDisplayDate, argAllowedDate);
}

DOVMessageBoxController* DOVDailyGoalsNotificationPrompt::CreateMessageBox(Listener<> argOnDismissedCallback)
{
    using LocStringExtentions::Get;
    DOVMessageBoxController* box = DOVStandardUIManager::dovInstance()->CreateMessageBox();
    if (!box)
        return nullptr;
    return &box->SetTitle(Get(LocKey::DOV_GOAL_NOTIFICATION_PROMPT_TITLE))
                .SetMainText(Get(LocKey::DOV_GOAL_NOTIFICATION_PROMPT_TEXT))
                .SetImage("img_messagebox_thumbs_up")
                .SetButton1(Get(LocKey::DOV_GOAL_NOTIFICATION_PROMPT_NO), Decline(),
                            MessageBoxButtonColor::Grey)
                .SetButton2(Get(LocKey::DOV_GOAL_NOTIFICATION_PROMPT_YES), Accept(),
                            MessageBoxButtonColor::Blue)
                .SetCancelAction(Decline())
                .SetOnDismissedCompleteAction(std::move(argOnDismissedCallback));
}

Listener<> DOVDailyGoalsNotificationPrompt::Accept()
{
    const Listener<bool> onAnswer(*this, [this](bool isAllowed) {
        if (isAllowed)
            onPromptAccepted.Trigger();
    });
    return {*this, [onAnswer] { DOVGoalsManager::instance->EnableDailyGoalNotifications(onAnswer, true); }};
}

Listener<> DOVDailyGoalsNotificationPrompt::Decline()
{
    return {*this, [this] { onPromptDeclined.Trigger(); }};
}

void DOVDailyGoalsNotificationPrompt::SaveMyData(KESIStorageWriter& argWriter)
{
    argWriter.SetInt(NUM_TIMES_DISPLAYED_KEY, numTimesDisplayed);
    argWriter.SetDateTime(LAST_TIME_DISPLAYED_KEY, lastTimeDisplayed);
    argWriter.SetDateTime(EARLIEST_DISPLAY_DATE_KEY, earliestDisplayDate);
}

void DOVDailyGoalsNotificationPrompt::LoadMyData(KESIStorageReader& argReader)
{
    numTimesDisplayed = argReader.GetCount(NUM_TIMES_DISPLAYED_KEY);
    lastTimeDisplayed = argReader.GetDateTime(LAST_TIME_DISPLAYED_KEY, {});
    earliestDisplayDate = argReader.GetDateTime(EARLIEST_DISPLAY_DATE_KEY, {});
}

} // namespace vorpex
