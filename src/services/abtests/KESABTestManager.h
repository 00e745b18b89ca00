// Runs the A/B tests that designers have defined, and reports them to analytics.
#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "platform/base/Json.h"
#include "services/abtests/KESABTestScriptableObject.h"

namespace vorpex
{

/// Game code asks `GetTestByName("Prices")->GetActiveBucket()`. The ad params or a link can collapse a test.
class KESABTestManager : public KESSingletonManagerBehaviour<KESABTestManager>
{
public:
    std::vector<std::shared_ptr<KESABTestScriptableObject>> scriptableObjectConfigs;

    /// After the load and the first update.
    virtual void InitializeTests(bool argIsNewUser);

    /// In the order of their creation. Valid until the save is loaded again.
    std::vector<KESABTest*> GetActiveABTests() const;
    KESABTest* GetTestByName(std::string_view argTestName) const;
    const KESABTestScriptableObject* GetScriptableObjectConfigForTest(std::string_view argTestName) const;
    bool IsUserInTest(std::string_view argTestName) const;
    void SetUserBucketForTest(std::string_view argTestName, int argBucketId);

    /// A link's wish to collapse a test. Before the load, the last one waits for InitializeTests.
    void HandleLaunchUrl(const std::string& argTestName, const std::string& argBucketName);
    /// Sets "abtest_bucket" to the names of the player's buckets, if there are any: "A,B".
    virtual void PopulateTreasureDataParameters(JsonObject& argParams) const;

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals&) override {}
    void LoadMyData(KESIStorageReader& argReader) override;
    void SaveMyData(KESIStorageWriter& argWriter) override;
    void Describe(FieldVisitor& fields) override;

protected:
    using AnalyticsServices = KESABTestScriptableObject::AnalyticsServices;

    /// An override may add tests of its own with CreateABTest.
    virtual void CreateABTests();
    /// Null, and a message, for a faulty config or a name that is taken.
    KESABTest* CreateABTest(KESABTest::Config argConfig);
    virtual void HandleTestsInitialized() {}
    virtual void OnAdParamsAvailable();
    virtual void HandleAdParams();
    virtual void HandleUserBucketSelected(const KESABTest& argTest, const KESABTest::Bucket& argBucket);
    virtual void HandleAbTestCollapsed(const KESABTest& argTest, const KESABTest::Bucket& argBucket);
    virtual void SendEventToAnalytics(AnalyticsServices argService, const std::string& argEventName);
    virtual std::string GetBucketNameForAnalytics(const KESABTest& argTest,
                                                  const KESABTest::Bucket& argBucket) const;

private:
    std::vector<std::unique_ptr<KESABTest>> activeABTests;
    bool hasLoadedData = false;
    std::string pendingLinkCollapseTest;
    std::string pendingLinkCollapseBucket;
};

} // namespace vorpex
