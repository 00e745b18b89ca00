#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "platform/base/Json.h"
#include "services/abtests/KESABTestScriptableObject.h"

namespace vorpex
{

/// Runs the A/B tests that designers have defined, and reports them to analytics. Game code asks
/// `GetTestByName("Prices")->GetActiveBucket()`. The ad params or a link can collapse a test.
class KESABTestManager : public KESSingletonManagerBehaviour<KESABTestManager>
{
public:
    std::vector<std::shared_ptr<KESABTestScriptableObject>> scriptableObjectConfigs;

    /// After the load and the first update.
    virtual void InitializeTests(bool isNewUser);

    /// In the order of their creation. Valid until the save is loaded again.
    std::vector<KESABTest*> GetActiveABTests() const;
    KESABTest* GetTestByName(std::string_view testName) const;
    const KESABTestScriptableObject* GetScriptableObjectConfigForTest(std::string_view testName) const;
    bool IsUserInTest(std::string_view testName) const;
    void SetUserBucketForTest(std::string_view testName, int bucketId);

    /// A link's wish to collapse a test. Before the load, the last one waits for InitializeTests.
    void HandleLaunchUrl(const std::string& testName, const std::string& bucketName);
    /// Sets "abtest_bucket" to the names of the player's buckets, if there are any: "A,B".
    virtual void PopulateTreasureDataParameters(JsonObject& params) const;

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals&) override {}
    void LoadMyData(KESIStorageReader& reader) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    void Describe(FieldVisitor& fields) override;

protected:
    using AnalyticsServices = KESABTestScriptableObject::AnalyticsServices;

    /// An override may add tests of its own with CreateABTest.
    virtual void CreateABTests();
    /// Null, and a message, for a faulty config or a name that is taken.
    KESABTest* CreateABTest(KESABTest::Config config);
    virtual void HandleTestsInitialized() {}
    virtual void OnAdParamsAvailable();
    virtual void HandleAdParams();
    virtual void HandleUserBucketSelected(const KESABTest& test, const KESABTest::Bucket& bucket);
    virtual void HandleAbTestCollapsed(const KESABTest& test, const KESABTest::Bucket& bucket);
    virtual void SendEventToAnalytics(AnalyticsServices service, const std::string& eventName);
    virtual std::string GetBucketNameForAnalytics(const KESABTest& test,
                                                  const KESABTest::Bucket& bucket) const;

private:
    std::vector<std::unique_ptr<KESABTest>> activeABTests;
    bool hasLoadedData = false;
    std::string pendingLinkCollapseTest;
    std::string pendingLinkCollapseBucket;
};

} // namespace vorpex
