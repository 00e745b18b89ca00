/*
 * Decides whether the player may be asked to take the present survey, has the UI provider ask, and
 * opens the survey if the player agrees. An attempt checks the connection, notices a new survey,
 * and then tests language, timing and audience. The address and version last seen, the prompt
 * count, the last prompt time and the taken flag are saved, so the limits hold across sessions.
 */
#include "services/surveys/KESSurveyPrompter.h"

#include "core/containers/KESLogger.h"
#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
#include "platform/base/Ranges.h"
#include "platform/services/OpenAddress.h"

#include <algorithm>

namespace vorpex
{

/// An empty list allows everything, and so does one that can't be read.
template <class ReadList, class Value> static bool ListAllows(const ReadList& readList, const Value& value)
{
    // The list is read through a callable so that an exception while reading it is caught here
    // too.
    try {
        const std::vector<Value> allowed = readList();
        return allowed.empty() || Contains(allowed, value);
    } catch (const std::exception& error) {
        KESLogger::LogException(error);
        return true;
    }
}

KESSurveyPrompter::KESSurveyPrompter(std::shared_ptr<KESISurveyDataProvider> argDataProvider,
                                     std::shared_ptr<KESISurveyPromptUIProvider> uIProvider)
    : dataProvider(std::move(argDataProvider)), uiProvider(std::move(uIProvider))
{
    // The members are tested, not the arguments, which have been moved from by now.
    if (!dataProvider)
        throw std::invalid_argument(
            "Attempted to create an KESSurveyPrompter with an invalid data provider.");
    if (!uiProvider)
        throw std::invalid_argument("Attempted to create an KESSurveyPrompter with an invalid UI provider.");
}

bool KESSurveyPrompter::AttemptToShowSurveyPrompt(const Listener<>& argOnDismissedCallback)
{
    const std::string url = dataProvider->GetSurveyUrl();
    if (url.empty() || !CanShowSurvey(url))
        return false;
    ShowPrompt(url, argOnDismissedCallback);
    // Counted once the prompt has been handed to the UI, whatever the player answers. A refused
    // attempt returns earlier and uses up nothing.
    ++currSurveyTimesPrompted;
    lastSurveyPromptTime = dataProvider->GetCurrentTime();
    onShowingCallback();
    return true;
}

void KESSurveyPrompter::ShowPrompt(const std::string& surveyUrl, const Listener<>& argOnDismissedCallback)
{
    // The address and callback are captured by copy, because the answer may come after this method
    // has returned. The attempt's own callback runs last, after the prompter's general ones.
    const auto handleAnswer = [=, this](bool isTaken) {
        OnInAppPromptDismissed(surveyUrl, isTaken);
        argOnDismissedCallback();
    };
    uiProvider->ShowSurveyPrompt(surveyUrl, {*this, handleAnswer});
}

void KESSurveyPrompter::OnInAppPromptDismissed(const std::string& surveyUrl, bool surveyTaken)
{
    if (surveyTaken) {
        // Set before the browser opens and the callbacks run, so they already find the survey
        // taken. It blocks further prompts until the address or version changes.
        currSurveyTaken = true;
        OpenAddress(surveyUrl);
        onSurveyTakenCallback();
    } else {
        onSurveyNotTakenCallback();
    }
    onDismissedCallback();
}

bool KESSurveyPrompter::CanShowSurvey(const std::string& surveyUrl)
{
    if (!dataProvider->IsInternetAccessible())
        return false;
    const int version = dataProvider->GetSurveyVersion();
    // A new address or version starts a new survey with its own count. The last prompt time is
    // kept on purpose of spacing: even a new survey waits the minimum days after the previous
    // prompt.
    if (surveyUrl != lastSurveyUrl || version != lastSurveyVersion) {
        lastSurveyUrl = surveyUrl;
        lastSurveyVersion = version;
        currSurveyTimesPrompted = 0;
        currSurveyTaken = false;
    }
    return !currSurveyTaken && dataProvider->GetCurrentLanguage() == "en" && IsPromptDue() &&
           IsMeantForThisPlayer();
}

bool KESSurveyPrompter::IsPromptDue() const
{
    const DateTime now = dataProvider->GetCurrentTime();
    // The wait runs from the later of the version's install and the last prompt. With a minimum of
    // 3 days, an install 10 days ago and a prompt 2 days ago, it isn't due; a day later it is, if
    // the count is still below the maximum.
    const DateTime since = std::max(KESDateTime::AtLatest(dataProvider->GetCurrentVersionInstallTime(), now),
                                    KESDateTime::AtLatest(lastSurveyPromptTime, now));
    return currSurveyTimesPrompted < dataProvider->GetMaxSurveyPrompts() &&
           (now - since).TotalDays() >= dataProvider->GetMinDaysBetweenPrompts();
}

bool KESSurveyPrompter::IsMeantForThisPlayer() const
{
    const KESISurveyDataProvider& data = *dataProvider;
    return ListAllows([&] { return data.GetValidAppVersions(); }, data.GetCurrentAppVersion()) &&
           (!data.IsSurveyForExistingUsersOnly() || data.IsExistingUser()) && IsInRequiredTest() &&
           ListAllows([&] { return data.GetValidPlatforms(); }, data.GetCurrentPlatform());
}

bool KESSurveyPrompter::IsInRequiredTest() const
{
    const std::string name = dataProvider->GetRequiredABTestName();
    if (name.empty())
        return true;
    const auto tests = dataProvider->GetActiveABTests();
    const auto test = std::ranges::find(tests, name, &KESISurveyDataProvider::TestPlace::testName);
    if (test == tests.end() || !test->isUserInTest)
        return false;
    const int bucket = dataProvider->GetRequiredABTestBucketId();
    // A test without an active bucket never equals a required id, since an empty optional differs
    // from every number.
    return bucket == KESISurveyDataProvider::ANY_BUCKET || test->activeBucketId == bucket;
}

void KESSurveyPrompter::ListSaved(Saved& save)
{
    // The address and version belong with the count and the flag: they tell which survey those two
    // are about.
    save("LastSurveyUrl", lastSurveyUrl);
    save.AnyInt("LastSurveyVersion", lastSurveyVersion);
    save("LastSurveyPromptTime", lastSurveyPromptTime);
    save("CurrSurveyTimesPrompted", currSurveyTimesPrompted);
    save("CurrSurveyTaken", currSurveyTaken);
}

} // namespace vorpex
