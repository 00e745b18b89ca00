/*
 * Offers an app update when the ad params name a higher version code than the installed one.
 * ShouldShow also starts a new round of prompts for each higher version, so it changes state and
 * isn't a mere query. The answer to the box, not its showing, moves the saved count and date: a
 * decline postpones the next prompt, and accepting uses up the whole round.
 */
#include "framework/app/DOVUpdateAppPrompt.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/managers/Saved.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESDateTime.h"
#include "core/ui/KESMessageBoxConfig.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "platform/base/Numbers.h"

namespace vorpex
{
namespace
{

constexpr const char* UPDATE_PROMPT_VERSION_KEY = "UpdatePromptVersionNumber"; // in the ad params too
constexpr const char* UPDATE_PROMPT_COUNT_KEY = "UpdatePromptCount";
constexpr const char* UPDATE_PROMPT_FUTURE_DATE_KEY = "UpdatePromptFutureDate";

} // namespace

int DOVUpdateAppPrompt::GetCurrentVersion()
{
    return KESUtil::AndroidGetVersionCode();
}

int DOVUpdateAppPrompt::GetUpdateVersion()
{
    // Without the parameter this is 0, which no installed version code falls below, so nothing is
    // offered.
    return KESAdParams::GetInt(UPDATE_PROMPT_VERSION_KEY, 0);
}

bool DOVUpdateAppPrompt::ShouldShow()
{
    const int updateVersion = GetUpdateVersion();
    if (GetCurrentVersion() >= updateVersion)
        return false;
    // For example, after three declines of 121 an offer of 122 sets the count back to 0, and
    // clearing the date drops the wait that the last decline had set.
    if (currentUpdatePromptVersion < updateVersion) {
        currentUpdatePromptVersion = updateVersion;
        timesPrompted = 0;
        scheduledTime = {};
    }
    return timesPrompted < MAX_PROMPT_COUNT &&
           KESDateTime::EndAtLatest(scheduledTime, TimeSpan::FromDays(1)) <= KESDateTime::Now();
}

bool DOVUpdateAppPrompt::AttemptToShow()
{
    if (!ShouldShow())
        return false;
    Show();
    return true;
}

void DOVUpdateAppPrompt::Show()
{
    using LocStringExtentions::Get;
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    ui.ShowMessageBox({
        .headerText = Get(LocKey::DOV_UPDATE_APP_PROMPT_TITLE),
        .bodyText = LocStringExtentions::Format(LocKey::DOV_UPDATE_APP_PROMPT_MESSAGE,
                                                KESAppManager::instance->GetAppTitle()),
        .iconResourceName = ui.GetMessageBoxAppIcon(),
        .button1Text = Get(LocKey::DOV_UPDATE_APP_PROMPT_NO_BUTTON),
        .button1Color = {0, 0, 1, 1},
        .button1Action = Bind<&DOVUpdateAppPrompt::Decline>(*this),
        .button2Text = Get(LocKey::DOV_UPDATE_APP_PROMPT_YES_BUTTON),
        .button2Color = {0, 1, 0, 1},
        .button2Action = Bind<&DOVUpdateAppPrompt::Accept>(*this),
        .cancelAction = Bind<&DOVUpdateAppPrompt::Decline>(*this),
    });
    onPromptShown.Trigger();
}

void DOVUpdateAppPrompt::Decline()
{
    ++timesPrompted;
    // The wait ends when the next day begins, not after 24 hours: a decline at 23:50 holds for ten
    // minutes. Cancelling the box comes here too.
    scheduledTime = KESDateTime::Today().AddDays(1);
}

void DOVUpdateAppPrompt::Accept()
{
    onPromptAccepted.Trigger();
    KESUtil::LaunchAppStorePage(KESAppManager::instance->GetAppStoreID());
    // The full count silences this version even if the player returns from the store without
    // updating; only a higher one resets it.
    timesPrompted = MAX_PROMPT_COUNT;
    scheduledTime = {};
}

void DOVUpdateAppPrompt::ListSaved(Saved& save)
{
    // Stored as "121.0". An unreadable one costs only the count of prompts.
    std::string version = Format("{0}.0", currentUpdatePromptVersion);
    save(UPDATE_PROMPT_VERSION_KEY, version);
    // This serves loading and saving alike, as the text is parsed back in both cases: "121.0"
    // gives 121. Unreadable text gives 0, so the next higher offer starts a new round in
    // ShouldShow.
    currentUpdatePromptVersion = ParseInt(version.substr(0, version.find('.'))).value_or(0);
    save(UPDATE_PROMPT_COUNT_KEY, timesPrompted);
    save(UPDATE_PROMPT_FUTURE_DATE_KEY, scheduledTime);
}

} // namespace vorpex
