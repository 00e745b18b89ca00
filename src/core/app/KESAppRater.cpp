/*
 * Decides when to ask the player for a rating and remembers the answer. Show lets CheckForNewCycle
 * start over if the last prompt is long past, then asks ShouldShowNow; only then does DoShow count
 * the prompt and choose the store's window or the game's own. The answer to the game's prompt
 * returns through OnInAppPromptDismissed, whose flags silence prompts until the next Reset. Dates,
 * count and flags are saved but the schedule isn't, so SetupWithListOfPromptDays must be called
 * after each start.
 */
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

KESAppRater::KESAppRater(std::string argAppStoreID, std::shared_ptr<KESIAppRaterUIProvider> uIProvider)
    : appStoreID(std::move(argAppStoreID)), uiProvider(std::move(uIProvider))
{
}

void KESAppRater::SetupWithListOfPromptDays(int argDaysBetweenPrompts, int argDaysBetweenCycles,
                                            std::vector<int> argPromptDaysList)
{
    daysBetweenPrompts = argDaysBetweenPrompts;
    daysBetweenCycles = argDaysBetweenCycles;
    promptDaysList = std::move(argPromptDaysList);
}

void KESAppRater::Reset(DateTime startDate)
{
    startDateTime = startDate;
    numPromptsShown = 0;
    lastPromptShownDateTime = {};
    // Clearing both flags means that even a player who rated can be asked again in the new cycle.
    dontShowAgain = rated = false;
}

void KESAppRater::CheckForNewCycle(DateTime now)
{
    // Before the first prompt the last date is unset and would seem long past, so each check could
    // move the start to now and no later prompt day would be reached.
    if (numPromptsShown > 0 &&
        (now - KESDateTime::AtLatest(lastPromptShownDateTime, now)).TotalDays() >= daysBetweenCycles)
        Reset(now);
}

bool KESAppRater::ShouldShowNow(DateTime now) const
{
    if (rated || dontShowAgain)
        return false;
    // A date later than now, as after the clock was set back, is taken as now, so the day counts
    // below don't become negative.
    const DateTime start = KESDateTime::AtLatest(startDateTime, now);
    const DateTime lastPrompt = KESDateTime::AtLatest(lastPromptShownDateTime, now);
    const int today = (now - start).Days();
    // Searching from the back finds the latest prompt day reached: with days 2, 5 and 10, day 7
    // gives 5. This relies on the list being in ascending order.
    const auto step = std::find_if(promptDaysList.rbegin(), promptDaysList.rend(),
                                   [today](int day) { return day <= today; });
    if (step == promptDaysList.rend() || *step == NO_MORE_PROMPTS)
        return false;
    // The first prompt has no earlier one to keep a distance from.
    if (numPromptsShown == 0)
        return true;
    // A prompt on or after the step's day has used it. With step 5 on day 7, a prompt on day 3
    // leaves it open, and one on day 6 doesn't. If 3 days must pass between prompts, the former
    // case allows one now, as 4 have passed. Steps missed earlier aren't made up for.
    const bool wasStepUsed = (lastPrompt - start).Days() >= *step;
    return !wasStepUsed && (now - lastPrompt).Days() >= daysBetweenPrompts;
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

bool KESAppRater::Show(DateTime now)
{
    CheckForNewCycle(now);
    if (!ShouldShowNow(now))
        return false;
    DoShow(now);
    return true;
}

void KESAppRater::DoShow(DateTime now)
{
    // Counted before anything appears, so a prompt uses up its day however the window turns out.
    lastPromptShownDateTime = now;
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

void KESAppRater::OnInAppPromptDismissed(bool wasRated, bool argDontShowAgain)
{
    // Both flags are set before any callback, so a listener already sees the new answer.
    rated = wasRated;
    dontShowAgain = argDontShowAgain;
    onDismissedCallback();
    if (!rated)
        return dontShowAgain ? onNoRateCallback() : onRemindCallback();
    onRatedCallback();
    // Without a store ID no page opens, but the listeners have still been told of the rating.
    if (!appStoreID.empty())
        KESUtil::LaunchAppStorePage(appStoreID);
}

void KESAppRater::ListSaved(Saved& save)
{
    // Without a saved start date the cycle begins now; counted from an unset date, every prompt
    // day would already have passed.
    save("AppRater_StartDate", startDateTime, KESDateTime::Now());
    save("AppRater_NumPromptsShown", numPromptsShown);
    save("AppRater_LastPromptShownDate", lastPromptShownDateTime);
    save("AppRater_DontShowAgain", dontShowAgain);
    save("AppRater_Rated", rated);
}

} // namespace vorpex
