#include "core/app/KESAppRater.h"

#include "core/device/KESUtilDevice.h"
#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"

#include <algorithm>

namespace vorpex
{

namespace
{

constexpr int NO_MORE_PROMPTS = -1; // as a prompt day

} // namespace

KESAppRater::KESAppRater(std::string argAppStoreID, std::shared_ptr<KESIAppRaterUIProvider> argUIProvider)
    : appStoreID(std::move(argAppStoreID)), uiProvider(std::move(argUIProvider))
{
}

void KESAppRater::SetupWithListOfPromptDays(int argDaysBetweenPrompts, int argDaysBetweenCycles,
                                            std::vector<int> argPromptDaysList)
{
    daysBetweenPrompts = argDaysBetweenPrompts;
    daysBetweenCycles = argDaysBetweenCycles;
    promptDaysList = std::move(argPromptDaysList);
}

void KESAppRater::Reset(DateTime argStartDate)
{
    startDateTime = argStartDate;
    numPromptsShown = 0;
    lastPromptShownDateTime = {};
    dontShowAgain = rated = false;
}

void KESAppRater::CheckForNewCycle(DateTime argNow)
{
    if (numPromptsShown > 0 &&
        (argNow - KESDateTime::AtLatest(lastPromptShownDateTime, argNow)).TotalDays() >= daysBetweenCycles)
        Reset(argNow);
}

bool KESAppRater::ShouldShowNow(DateTime argNow) const
{
    if (rated || dontShowAgain)
        return false;
    const DateTime start = KESDateTime::AtLatest(startDateTime, argNow);
    const DateTime lastPrompt = KESDateTime::AtLatest(lastPromptShownDateTime, argNow);
    const int today = (argNow - start).Days();
    const auto step = std::find_if(promptDaysList.rbegin(), promptDaysList.rend(),
                                   [today](int day) { return day <= today; });
    if (step == promptDaysList.rend() || *step == NO_MORE_PROMPTS)
        return false;
    if (numPromptsShown == 0)
        return true;
    const bool wasStepUsed = (lastPrompt - start).Days() >= *step;
    return !wasStepUsed && (argNow - lastPrompt).Days() >= daysBetweenPrompts;
}

void KESAppRater::PrepareRaterIfNeeded()
{
    const DateTime now = KESDateTime::Now();
    CheckForNewCycle(now);
    if (ShouldShowNow(now))
        PreloadGooglePlayReviewIfNeeded();
}

bool KESAppRater::Show()
{
    return Show(KESDateTime::Now());
}

bool KESAppRater::Show(DateTime argNow)
{
    CheckForNewCycle(argNow);
    if (!ShouldShowNow(argNow))
        return false;
    DoShow(argNow);
    return true;
}

void KESAppRater::DoShow(DateTime argNow)
{
    lastPromptShownDateTime = argNow;
    ++numPromptsShown;
    onShowingCallback();
    if (IsGoogleReviewsSupported())
        ShowStoreReview();
    else
        ShowInGamePrompt();
}

void KESAppRater::ShowInGamePrompt()
{
    if (uiProvider)
        uiProvider->ShowInGameAppRaterPrompt(Bind<&KESAppRater::OnInAppPromptDismissed>(*this));
}

void KESAppRater::OnInAppPromptDismissed(bool argWasRated, bool argDontShowAgain)
{
    rated = argWasRated;
    dontShowAgain = argDontShowAgain;
    onDismissedCallback();
    if (!rated)
        return dontShowAgain ? onNoRateCallback() : onRemindCallback();
    onRatedCallback();
    if (!appStoreID.empty())
        KESUtil::LaunchAppStorePage(appStoreID);
}

void KESAppRater::ListSaved(Saved& save)
{
    save("AppRater_StartDate", startDateTime, KESDateTime::Now());
    save("AppRater_NumPromptsShown", numPromptsShown);
    save("AppRater_LastPromptShownDate", lastPromptShownDateTime);
    save("AppRater_DontShowAgain", dontShowAgain);
    save("AppRater_Rated", rated);
}

} // namespace vorpex
