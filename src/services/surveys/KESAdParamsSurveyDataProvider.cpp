/*
 * Answers the survey prompter's questions from two sources: the ad params describe the survey and
 * whom it is for, while session, device and A/B test data describe the player. Nothing is cached,
 * so each call reads the present values and a changed param takes effect at the next attempt to
 * prompt.
 */
#include "services/surveys/KESAdParamsSurveyDataProvider.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESDateTime.h"
#include "platform/base/Text.h"
#include "platform/device/DeviceFacts.h"
#include "services/abtests/KESABTestManager.h"

namespace vorpex
{

std::string KESAdParamsSurveyDataProvider::GetSurveyUrl() const
{
    return KESAdParams::GetString("surveyUrl");
}

int KESAdParamsSurveyDataProvider::GetSurveyVersion() const
{
    // Raising the version makes the prompter treat the same address as a new survey, with its
    // prompts counted from zero again.
    return KESAdParams::GetInt("surveyVersion", 1);
}

int KESAdParamsSurveyDataProvider::GetMinDaysBetweenPrompts() const
{
    return KESAdParams::GetInt("surveyMinDays", 3);
}

int KESAdParamsSurveyDataProvider::GetMaxSurveyPrompts() const
{
    return KESAdParams::GetInt("surveyMaxPrompts", 2);
}

KESISurveyDataProvider::Texts KESAdParamsSurveyDataProvider::GetValidAppVersions() const
{
    // Without the param the list is empty, which admits every app version.
    return KESAdParams::GetArray("surveyAppVersions").value_or(Texts());
}

bool KESAdParamsSurveyDataProvider::IsSurveyForExistingUsersOnly() const
{
    return KESAdParams::GetBool("surveyExistingUsersOnly", false);
}

std::string KESAdParamsSurveyDataProvider::GetRequiredABTestName() const
{
    return KESAdParams::GetString("surveyABTestName");
}

int KESAdParamsSurveyDataProvider::GetRequiredABTestBucketId() const
{
    // The default stands for no particular bucket: being in the required test is then enough.
    return KESAdParams::GetInt("surveyABTestBucketId", ANY_BUCKET);
}

std::vector<BuildPlatform> KESAdParamsSurveyDataProvider::GetValidPlatforms() const
{
    const Texts names = KESAdParams::GetArray("surveyPlatforms").value_or(Texts());
    if (names.empty())
        return {BuildPlatform::Android, BuildPlatform::iOS};
    std::vector<BuildPlatform> platforms;
    // Names are matched without regard to case, and a name that fits neither platform adds
    // nothing.
    for (const std::string& name : names)
        for (const BuildPlatform platform : {BuildPlatform::Android, BuildPlatform::iOS})
            if (EqualsIgnoringCase(name, NameOf(platform)))
                platforms.push_back(platform);
    return platforms;
}

bool KESAdParamsSurveyDataProvider::IsExistingUser() const
{
    return KESAppSessionInfo::isExistingUser;
}

std::vector<KESISurveyDataProvider::TestPlace> KESAdParamsSurveyDataProvider::GetActiveABTests() const
{
    std::vector<TestPlace> places;
    // Without a test manager the list stays empty, so a survey that requires a test isn't shown.
    if (KESABTestManager::instance) {
        for (const KESABTest* test : KESABTestManager::instance->GetActiveABTests()) {
            const KESABTest::Bucket* bucket = test->GetActiveBucket();
            // A test without an active bucket is still listed, with no bucket id. It can satisfy a
            // requirement for the test, but not one for a certain bucket.
            places.push_back(
                {test->testName(), test->IsUserInTest(), bucket ? std::optional(bucket->id) : std::nullopt});
        }
    }
    return places;
}

DateTime KESAdParamsSurveyDataProvider::GetCurrentTime() const
{
    return KESDateTime::Now();
}

DateTime KESAdParamsSurveyDataProvider::GetCurrentVersionInstallTime() const
{
    // The install time of this version, not of the game, so the waiting period before a prompt
    // starts anew with each update.
    return KESAppSessionInfo::currVersionInstallDateTime;
}

std::string KESAdParamsSurveyDataProvider::GetCurrentLanguage() const
{
    return DeviceFacts::Current().language;
}

} // namespace vorpex
