/*
 * Builds tests from designer assets, restores them from the save, places the player, and carries
 * collapse requests in and analytics events out. A test's name ties the parts together: it finds
 * the test, its asset and its saved values. LoadMyData fills the list of tests, so it must come
 * before InitializeTests; a link that arrives earlier is kept until then. Each load destroys the
 * previous tests, so pointers to them must not be held across it.
 */
#include "services/abtests/KESABTestManager.h"

#include "core/remote/KESAdParams.h"
#include "platform/base/Text.h"
#include "services/analytics/KESAnalyticsEventBases.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(KESABTestManager);

void KESABTestManager::LoadMyData(KESIStorageReader& reader)
{
    // If the old tests stayed, CreateABTest would find their names taken and refuse the new ones.
    activeABTests.clear(); // the first update may be tried again
    CreateABTests();
    for (const auto& test : activeABTests)
        test->LoadMyData(reader);
    // Set last, so that ad params and links act only on tests whose stored state is in place. The
    // load would overwrite a collapse made before it.
    hasLoadedData = true;
}

void KESABTestManager::SaveMyData(KESIStorageWriter& writer)
{
    for (const auto& test : activeABTests)
        test->SaveMyData(writer);
}

void KESABTestManager::CreateABTests()
{
    using Bucket = KESABTest::Bucket;
    for (const auto& asset : scriptableObjectConfigs) {
        if (!asset)
            continue;
        const std::string name = asset->testName;
        // The callbacks hold the name because the test does not exist yet. The lookup succeeds
        // since a test calls them only while being placed or collapsed, when CreateABTest has
        // already listed it.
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

KESABTest* KESABTestManager::CreateABTest(KESABTest::Config config)
{
    // Names must be unique, since they key both the lookups and the saved values.
    if (GetTestByName(config.testName)) {
        KESLogger::LogError("Trying to override existing A/B test: " + config.testName);
        return nullptr;
    }
    auto test = std::make_unique<KESABTest>(std::move(config));
    // A faulty test has logged its fault and is dropped here. The list holds pointers, so the
    // returned address stays good while more tests are added.
    return test->IsValid() ? activeABTests.emplace_back(std::move(test)).get() : nullptr;
}

void KESABTestManager::DoFirstUpdate()
{
    KESAdParams::RegisterOnAdParamsReadyCB(Bind<&KESABTestManager::OnAdParamsAvailable>(*this));
}

void KESABTestManager::InitializeTests(bool isNewUser)
{
    // Comes before Init, so that Init can apply a collapse recorded from a kept link. With no kept
    // link both names are empty and the call does nothing.
    HandleLaunchUrl(pendingLinkCollapseTest, pendingLinkCollapseBucket);
    for (const auto& test : activeABTests)
        test->Init(isNewUser);
    HandleTestsInitialized();
}

std::vector<KESABTest*> KESABTestManager::GetActiveABTests() const
{
    std::vector<KESABTest*> tests;
    for (const auto& test : activeABTests)
        tests.push_back(test.get());
    return tests;
}

KESABTest* KESABTestManager::GetTestByName(std::string_view testName) const
{
    const auto found = std::ranges::find(activeABTests, testName, &KESABTest::testName);
    return found == activeABTests.end() ? nullptr : found->get();
}

const KESABTestScriptableObject*
KESABTestManager::GetScriptableObjectConfigForTest(std::string_view testName) const
{
    for (const auto& asset : scriptableObjectConfigs)
        if (asset && asset->testName == testName)
            return asset.get();
    return nullptr;
}

bool KESABTestManager::IsUserInTest(std::string_view testName) const
{
    const KESABTest* test = GetTestByName(testName);
    return test && test->IsUserInTest();
}

void KESABTestManager::SetUserBucketForTest(std::string_view testName, int bucketId)
{
    // An unknown id clears the player's bucket. No delegate is called, so no analytics event
    // follows.
    if (KESABTest* test = GetTestByName(testName))
        test->SetUserBucket(bucketId);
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
        // 0 stands for a missing parameter, so an entry with adParamValue 0 is never used. With
        // entries for 1 and 2, the value 2 picks the second, and 3 leaves the test alone.
        const int value = KESAdParams::GetInt(asset->adParamToCollapse, 0);
        const auto collapse = std::ranges::find(asset->testCollapseConfig, value,
                                                &KESABTestScriptableObject::CollapseConfig::adParamValue);
        if (value != 0 && collapse != asset->testCollapseConfig.end())
            test->CollapseToBucket(collapse->bucketToCollapseTo, collapse->futureUsersOnly,
                                   collapse->collapseImmediately, KESABTest::CollapseSource::AdParams);
    }
}

void KESABTestManager::HandleLaunchUrl(const std::string& testName, const std::string& bucketName)
{
    if (testName.empty() || bucketName.empty())
        return;
    if (!hasLoadedData) {
        pendingLinkCollapseTest = testName;
        pendingLinkCollapseBucket = bucketName;
        return;
    }
    for (const auto& test : activeABTests) {
        const KESABTestScriptableObject* asset = GetScriptableObjectConfigForTest(test->testName());
        if (!asset || !asset->IsNamedInLink(testName))
            continue;
        // Ends the search, even if a later test answers to the same name in the link. An unknown
        // bucket name, by contrast, lets the search go on.
        if (!test->IsUserInTest() || !asset->shouldCollapseViaLaunchUrl)
            return;
        // A collapse for future users only would not reach this player, who is already in the
        // test, so false is passed whatever the asset says.
        if (const auto* collapse = asset->FindCollapseTo(bucketName))
            return test->LaunchURLCollapse(collapse->bucketToCollapseTo, /*futureUsersOnly*/ false,
                                           collapse->collapseImmediately);
    }
}

void KESABTestManager::HandleUserBucketSelected(const KESABTest& test, const KESABTest::Bucket&)
{
    if (const auto* asset = GetScriptableObjectConfigForTest(test.testName()))
        SendEventToAnalytics(asset->selectedAnalyticsServices, asset->bucketSelectedAnalyticEvent);
}

void KESABTestManager::HandleAbTestCollapsed(const KESABTest& test, const KESABTest::Bucket&)
{
    if (const auto* asset = GetScriptableObjectConfigForTest(test.testName()))
        SendEventToAnalytics(asset->selectedAnalyticsServices, asset->testCollapsedAnalyticEvent);
}

void KESABTestManager::SendEventToAnalytics(AnalyticsServices service, const std::string& eventName)
{
    switch (service) {
    case AnalyticsServices::Flurry:
        return LogAnalyticsEvent(KESFlurryEventBase(eventName));
    case AnalyticsServices::TreasureData:
        return LogAnalyticsEvent(KESTreasureDataEventBase(eventName));
    case AnalyticsServices::FlurryAndTD:
        return LogAnalyticsEvent(KESFlurryTdEventBase(eventName));
    }
}

std::string KESABTestManager::GetBucketNameForAnalytics(const KESABTest& test,
                                                        const KESABTest::Bucket& bucket) const
{
    // The analytics name is read from the asset's list, matched by id. Without an asset or a
    // matching id the name is empty.
    if (const auto* asset = GetScriptableObjectConfigForTest(test.testName()))
        for (const auto& candidate : asset->buckets)
            if (candidate.id == bucket.id)
                return candidate.nameForAnalytics;
    return {};
}

void KESABTestManager::PopulateTreasureDataParameters(JsonObject& params) const
{
    std::vector<std::string> names;
    // Goes by the active bucket, so a collapsed test reports the bucket it collapsed to and not
    // the drawn one. A test without an asset is left out, as it has no analytics name.
    for (const auto& test : activeABTests)
        if (const KESABTest::Bucket* bucket = test->GetActiveBucket();
            bucket && GetScriptableObjectConfigForTest(test->testName()))
            names.push_back(GetBucketNameForAnalytics(*test, *bucket));
    if (!names.empty())
        params["abtest_bucket"] = Join(names, ",");
}

void KESABTestManager::Describe(FieldVisitor& fields)
{
    // The tests are not listed: they are rebuilt from these assets, and their state goes through
    // LoadMyData and SaveMyData.
    VORPEX_FIELDS(fields, scriptableObjectConfigs);
}

} // namespace vorpex
