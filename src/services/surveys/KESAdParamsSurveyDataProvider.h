/*
 * Declares the survey source that is backed by the ad params. The param lookups are defined in the
 * source file, while a few facts about device and app are answered inline through KESUtil.
 */
#pragma once

#include "services/surveys/KESISurveyDataProvider.h"

namespace vorpex
{

/// Takes the survey from the ad params whose keys begin with "survey".
class KESAdParamsSurveyDataProvider : public KESISurveyDataProvider
{
public:
    std::string GetSurveyUrl() const override;
    int GetSurveyVersion() const override;
    int GetMinDaysBetweenPrompts() const override;
    int GetMaxSurveyPrompts() const override;
    Texts GetValidAppVersions() const override;
    bool IsSurveyForExistingUsersOnly() const override;
    std::string GetRequiredABTestName() const override;
    int GetRequiredABTestBucketId() const override;
    std::vector<BuildPlatform> GetValidPlatforms() const override;

    // The full version text; entries in "surveyAppVersions" must equal it exactly, as the prompter
    // compares whole texts.
    std::string GetCurrentAppVersion() const override { return KESUtil::versionFull(); }
    bool IsExistingUser() const override;
    std::vector<TestPlace> GetActiveABTests() const override;
    BuildPlatform GetCurrentPlatform() const override { return KESUtil::GetCompiledPlatform(); }
    DateTime GetCurrentTime() const override;
    DateTime GetCurrentVersionInstallTime() const override;
    std::string GetCurrentLanguage() const override;
    // Asked first in the prompter's checks: while this is false, its saved survey state isn't
    // touched.
    bool IsInternetAccessible() const override { return KESUtil::IsInternetAvailable(); }
};

} // namespace vorpex
