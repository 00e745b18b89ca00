#include "services/abtests/KESABTestManager.h"

#include "core/remote/KESAdParams.h"
#include "platform/base/Text.h"
#include "services/analytics/KESAnalyticsEventBases.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(KESABTestManager);

void KESABTestManager::LoadMyData(KESIStorageReader& argReader)
{
    activeABTests.clear(); // the first update may be tried again
    CreateABTests();
    for (const auto& test : activeABTests)
        test->LoadMyData(argReader);
    hasLoadedData = true;
}

void KESABTestManager::SaveMyData(KESIStorageWriter& argWriter)
{
    for (const auto& test : activeABTests)
        test->SaveMyData(argWriter);
}

void KESABTestManager::CreateABTests()
{
    using Bucket = KESABTest::Bucket;
    for (const auto& asset : scriptableObjectConfigs) {
        if (!asset)
            continue;
        const std::string name = asset->testName;
        const auto onAssigned = [this, name](const Bucket& bucket) {
            HandleUserBucketSelected(*GetTestByName(name), bucket);
        };
        const auto onCollapsed = [this, name](const Bucket& bucket) {
            HandleAbTestCollapsed(*GetTestByName(name), bucket);
        };
        CreateABTest({.testName = name,
                      .buckets = {asset->buckets.begin(), asset->buckets.end()},
                      .targetedUserTypes = asset->targetedUserTypes,
                      .targetedUserPlatforms = asset->targetedUserPlatforms,
                      .targetedUserDevices = asset->targetedUserDevices,
                      .onUserBucketAssignedDelegate = onAssigned,
                      .onTestCollapsedDelegate = onCollapsed});
    }
}

KESABTest* KESABTestManager::CreateABTest(KESABTest::Config argConfig)
{
    if (GetTestByName(argConfig.testName)) {
        KESLogger::LogError("Trying to override existing A/B test: " + argConfig.testName);
        return nullptr;
    }
    auto test = std::make_unique<KESABTest>(std::move(argConfig));
    return test->IsValid() ? activeABTests.emplace_back(std::move(test)).get() : nullptr;
}

void KESABTestManager::DoFirstUpdate()
{
    KESAdParams::RegisterOnAdParamsReadyCB(Bind<&KESABTestManager::OnAdParamsAvailable>(*this));
}

void KESABTestManager::InitializeTests(bool argIsNewUser)
{
    HandleLaunchUrl(pendingLinkCollapseTest, pendingLinkCollapseBucket);
    for (const auto& test : activeABTests)
        test->Init(argIsNewUser);
    HandleTestsInitialized();
}

std::vector<KESABTest*> KESABTestManager::GetActiveABTests() const
{
    std::vector<KESABTest*> tests;
    for (const auto& test : activeABTests)
        tests.push_back(test.get());
    return tests;
}

KESABTest* KESABTestManager::GetTestByName(std::string_view argTestName) const
{
    const auto found = std::ranges::find(activeABTests, argTestName, &KESABTest::testName);
    return found == activeABTests.end() ? nullptr : found->get();
}

const KESABTestScriptableObject*
KESABTestManager::GetScriptableObjectConfigForTest(std::string_view argTestName) const
{
    for (const auto& asset : scriptableObjectConfigs)
        if (asset && asset->testName == argTestName)
            return asset.get();
    return nullptr;
}

bool KESABTestManager::IsUserInTest(std::string_view argTestName) const
{
    const KESABTest* test = GetTestByName(argTestName);
    return test && test->IsUserInTest();
}

void KESABTestManager::SetUserBucketForTest(std::string_view argTestName, int argBucketId)
{
    if (KESABTest* test = GetTestByName(argTestName))
        test->SetUserBucket(argBucketId);
}

void KESABTestManager::OnAdParamsAvailable()
{
    if (hasLoadedData)
        HandleAdParams();
}

void KESABTestManager::HandleAdParams()
{
    for (const auto& test : activeABTests) {
        const KESABTestScriptableObject* asset = GetScriptableObjectConfigForTest(test->testName());
        if (!asset || !asset->shouldCollapseViaAdParams)
            continue;
        const int value = KESAdParams::GetInt(asset->adParamToCollapse, 0);
        const auto collapse = std::ranges::find(asset->testCollapseConfig, value,
                                                &KESABTestScriptableObject::CollapseConfig::adParamValue);
        if (value != 0 && collapse != asset->testCollapseConfig.end())
            test->CollapseToBucket(collapse->bucketToCollapseTo, collapse->futureUsersOnly,
                                   collapse->collapseImmediately, KESABTest::CollapseSource::AdParams);
    }
}

void KESABTestManager::HandleLaunchUrl(const std::string& argTestName, const std::string& argBucketName)
{
    if (argTestName.empty() || argBucketName.empty())
        return;
    if (!hasLoadedData) {
        pendingLinkCollapseTest = argTestName;
        pendingLinkCollapseBucket = argBucketName;
        return;
    }
    for (const auto& test : activeABTests) {
        const KESABTestScriptableObject* asset = GetScriptableObjectConfigForTest(test->testName());
        if (!asset || !asset->IsNamedInLink(argTestName))
            continue;
        if (!test->IsUserInTest() || !asset->shouldCollapseViaLaunchUrl)
            return;
        if (const auto* collapse = asset->FindCollapseTo(argBucketName))
            return test->LaunchURLCollapse(collapse->bucketToCollapseTo, /*argFutureUsersOnly*/ false,
                                           collapse->collapseImmediately);
    }
}

void KESABTestManager::HandleUserBucketSelected(const KESABTest& argTest, const KESABTest::Bucket&)
{
    if (const auto* asset = GetScriptableObjectConfigForTest(argTest.testName()))
        SendEventToAnalytics(asset->selectedAnalyticsServices, asset->bucketSelectedAnalyticEvent);
}

void KESABTestManager::HandleAbTestCollapsed(const KESABTest& argTest, const KESABTest::Bucket&)
{
    if (const auto* asset = GetScriptableObjectConfigForTest(argTest.testName()))
        SendEventToAnalytics(asset->selectedAnalyticsServices, asset->testCollapsedAnalyticEvent);
}

void KESABTestManager::SendEventToAnalytics(AnalyticsServices argService, const std::string& argEventName)
{
    switch (argService) {
    case AnalyticsServices::Flurry:
        return LogAnalyticsEvent(KESFlurryEventBase(argEventName));
    case AnalyticsServices::TreasureData:
        return LogAnalyticsEvent(KESTreasureDataEventBase(argEventName));
    case AnalyticsServices::FlurryAndTD:
        return LogAnalyticsEvent(KESFlurryTdEventBase(argEventName));
    }
}

std::string KESABTestManager::GetBucketNameForAnalytics(const KESABTest& argTest,
                                                        const KESABTest::Bucket& argBucket) const
{
    if (const auto* asset = GetScriptableObjectConfigForTest(argTest.testName()))
        for (const auto& bucket : asset->buckets)
            if (bucket.id == argBucket.id)
                return bucket.nameForAnalytics;
    return {};
}

void KESABTestManager::PopulateTreasureDataParameters(JsonObject& argParams) const
{
    std::vector<std::string> names;
    for (const auto& test : activeABTests)
        if (const KESABTest::Bucket* bucket = test->GetActiveBucket();
            bucket && GetScriptableObjectConfigForTest(test->testName()))
            names.push_back(GetBucketNameForAnalytics(*test, *bucket));
    if (!names.empty())
        argParams["abtest_bucket"] = Join(names, ",");
}

void KESABTestManager::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, scriptableObjectConfigs);
}

} // namespace vorpex
