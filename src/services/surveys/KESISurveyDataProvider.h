#pragma once

#include "core/device/KESUtilDevice.h"
#include "platform/base/DateTime.h"

#include <limits>

namespace vorpex
{

/// The present survey, whom it is for, and the facts about this player that decide it.
class KESISurveyDataProvider
{
public:
    using Texts = std::vector<std::string>;
    static constexpr int ANY_BUCKET = std::numeric_limits<int>::min();
    /// The player's place in a running A/B test.
    struct TestPlace {
        std::string testName;
        bool isUserInTest = false;
        std::optional<int> activeBucketId;
    };

    virtual ~KESISurveyDataProvider() = default;

    // The survey. An empty list or name excludes nobody.
    virtual std::string GetSurveyUrl() const = 0; // empty: there is none
    virtual int GetSurveyVersion() const = 0;
    virtual int GetMinDaysBetweenPrompts() const = 0;
    virtual int GetMaxSurveyPrompts() const = 0;
    virtual Texts GetValidAppVersions() const = 0;
    virtual bool IsSurveyForExistingUsersOnly() const = 0;
    virtual std::string GetRequiredABTestName() const = 0;
    virtual int GetRequiredABTestBucketId() const = 0;
    virtual std::vector<BuildPlatform> GetValidPlatforms() const = 0;

    // The player.
    virtual std::string GetCurrentAppVersion() const = 0;
    virtual bool IsExistingUser() const = 0;
    virtual std::vector<TestPlace> GetActiveABTests() const = 0;
    virtual BuildPlatform GetCurrentPlatform() const = 0;
    virtual DateTime GetCurrentTime() const = 0;
    virtual DateTime GetCurrentVersionInstallTime() const = 0;
    virtual std::string GetCurrentLanguage() const = 0; // of the device: "en"
    virtual bool IsInternetAccessible() const = 0;
};

} // namespace vorpex
