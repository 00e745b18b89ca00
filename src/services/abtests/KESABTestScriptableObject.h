#pragma once

#include "platform/scene/DataAsset.h"
#include "services/abtests/KESABTest.h"

namespace vorpex
{

/// An A/B test as designers define it. It runs once it is listed in the manager's `scriptableObjectConfigs`.
class KESABTestScriptableObject : public DataAsset
{
public:
    enum class AnalyticsServices { Flurry, TreasureData, FlurryAndTD };

    struct Bucket : KESABTest::Bucket {
        std::string nameForAnalytics;
        void Describe(FieldVisitor& fields);
    };

    /// What one value of the ad param `adParamToCollapse` means. A link may ask for the same buckets.
    struct CollapseConfig {
        int adParamValue = 0;
        int bucketToCollapseTo = 0; // the bucket's id, which must be its position too
        bool futureUsersOnly = false;
        bool collapseImmediately = false;
        void Describe(FieldVisitor& fields);
    };

    std::string testName = "New AB Test";
    KESABTest::UserTypes targetedUserTypes = KESABTest::UserTypes::All;
    KESABTest::UserPlatforms targetedUserPlatforms = KESABTest::UserPlatforms::All;
    KESABTest::UserDevices targetedUserDevices = KESABTest::UserDevices::All;
    std::vector<Bucket> buckets = {{{0, 0.5f, "A Bucket"}}, {{1, 0.5f, "B Bucket"}}};

    bool shouldCollapseViaAdParams = true;
    bool shouldCollapseViaLaunchUrl = true;
    std::string adParamToCollapse = "ABTestState";
    std::vector<CollapseConfig> testCollapseConfig = {{1, 0}, {2, 1}};

    AnalyticsServices selectedAnalyticsServices = AnalyticsServices::TreasureData;
    std::string bucketSelectedAnalyticEvent = "ab_TestName";
    std::string testCollapsedAnalyticEvent = "ab_TestNameCollapse";

    /// A link names the test by its collapse event or by its ad param, in any letter case.
    bool IsNamedInLink(std::string_view argTestName) const;
    /// The first that leads to the bucket with this name, or name for analytics; else null.
    const CollapseConfig* FindCollapseTo(std::string_view bucketName) const;

    void Describe(FieldVisitor& fields) override;
    std::vector<std::string> FindMistakes() const override;
};
VORPEX_ENUM_NAMES(KESABTestScriptableObject::AnalyticsServices, Flurry, TreasureData, FlurryAndTD);

} // namespace vorpex
