/*
 * Decides once whether a player takes part in an experiment and which bucket he gets, keeps that
 * in the save, and can later put one common bucket in its place. LoadMyData must run before Init,
 * which places a new player or applies a waiting collapse to one placed earlier. Both bucket
 * pointers refer into the config's own list, so they are compared by address and saved by id. A
 * collapse leaves the drawn bucket as it was and only takes precedence in GetActiveBucket.
 */
#include "services/abtests/KESABTest.h"

#include "core/containers/KESLogger.h"
#include "core/device/KESAppScreenManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/managers/KESIStorage.h"
#include "platform/base/Random.h"

#include <algorithm>

namespace vorpex
{
namespace
{

// In the save, behind the test's name.
constexpr const char* INITIAL_PLACEMENT_KEY = "InitialTestPlacement";
// The full key is the test's name, a dot and this, as in "Prices.IsUserInTest". Renaming a test
// puts its stored values out of reach.
constexpr const char* IS_USER_IN_TEST_KEY = "IsUserInTest";
constexpr const char* USER_BUCKET_KEY = "UserBucketID";
constexpr const char* IS_COLLAPSED_KEY = "IsCollapsed";
constexpr const char* COLLAPSE_SOURCE_KEY = "CollapseSource";
constexpr const char* COLLAPSED_BUCKET_KEY = "CollapsedBucket";
constexpr const char* FUTURE_USERS_ONLY_KEY = "CollapseForFutureUsersOnly";

/// Null for a sound config.
const char* FaultOf(const KESABTest::Config& config)
{
    if (config.testName.empty())
        return "invalid test name";
    if (config.buckets.size() < 2)
        return "invalid number of buckets";
    if (config.targetedUserTypes == KESABTest::UserTypes::Invalid ||
        config.targetedUserPlatforms == KESABTest::UserPlatforms::Invalid ||
        config.targetedUserDevices == KESABTest::UserDevices::Invalid)
        return "invalid targeted users";
    return nullptr;
}

template <class Set> bool Targets(Set set, Set member)
{
    // All is compared first because RuntimePlatform can return Invalid, which shares no bit with
    // it: 0x0FFFFFFF & 0 is 0.
    return set == Set::All || (static_cast<int>(set) & static_cast<int>(member)) != 0;
}

KESABTest::UserPlatforms RuntimePlatform()
{
    switch (KESUtil::GetCompiledPlatform()) {
    case BuildPlatform::iOS:
        return KESABTest::UserPlatforms::iOS;
    case BuildPlatform::Android:
        return KESABTest::UserPlatforms::Android;
    case BuildPlatform::Other:
        break;
    }
    return KESABTest::UserPlatforms::Invalid;
}

} // namespace

KESABTest::KESABTest(Config argConfig)
{
    if (const char* fault = FaultOf(argConfig)) {
        KESLogger::LogErrorFormat("KESABTest() initialized with {0}", fault);
        return;
    }
    config = std::move(argConfig);
    isValid = true;
}

void KESABTest::Init(bool isNewUser, const Bucket* forcedBucket)
{
    if (!isValid || initialized)
        return;
    // Without the stored state, a player placed earlier would be drawn again. The initialized flag
    // stays false, so Init can still run after the load.
    if (!dataLoaded)
        return KESLogger::LogError("KESABTest().Init() called without LoadMyData() being called");
    // A collapse for future users only passes by a player placed in an earlier run, while
    // PlaceUser applies it to one placed now.
    if (!initialTestPlacementHappened)
        PlaceUser(isNewUser, forcedBucket);
    else if (isUserInTest && collapsedBucket && !collapseForFutureUsersOnly)
        ApplyCollapse();
    initialized = true;
}

void KESABTest::PlaceUser(bool isNewUser, const Bucket* forcedBucket)
{
    // Set for players who are not targeted as well, so they stay out even if they would match in a
    // later run.
    initialTestPlacementHappened = true;
    isUserInTest = IsUserTargeted(isNewUser);
    if (!isUserInTest)
        return;
    if (collapsedBucket) {
        isCollapsed = true;
    } else if (!userBucket) {
        // The forced bucket is looked up by id, since userBucket must point into config and not at
        // the caller's object. An unknown id leaves the player without a bucket.
        userBucket = forcedBucket ? GetBucketWithID(forcedBucket->id) : &DrawBucket();
        if (userBucket)
            config.onUserBucketAssignedDelegate(*userBucket);
    }
}

bool KESABTest::IsUserTargeted(bool isNewUser) const
{
    const bool passesOwnCheck = !config.targetedUserAdditionalCheck || config.targetedUserAdditionalCheck();
    const bool isTablet = KESAppScreenManager::instance && KESAppScreenManager::instance->isTablet();
    return passesOwnCheck &&
           Targets(config.targetedUserTypes, isNewUser ? UserTypes::New : UserTypes::Existing) &&
           Targets(config.targetedUserPlatforms, RuntimePlatform()) &&
           Targets(config.targetedUserDevices, isTablet ? UserDevices::Tablet : UserDevices::Phone);
}

const KESABTest::Bucket& KESABTest::DrawBucket() const
{
    double totalWeight = 0;
    for (const Bucket& bucket : config.buckets)
        totalWeight += bucket.weight;
    // Each bucket covers a stretch as long as its weight. With weights 1 and 3 and a draw of 0.5,
    // rest is 2; the first takes off 1, and the second wins because 3 > 1.
    double rest = totalWeight * Random::Shared().Range(0.0f, 1.0f);
    for (const Bucket& bucket : config.buckets) {
        if (bucket.weight > rest)
            return bucket;
        rest -= bucket.weight;
    }
    // Reached when no weight exceeds the rest, for example when all weights are 0.
    return config.buckets.front();
}

const KESABTest::Bucket* KESABTest::GetActiveBucket() const
{
    const Bucket* collapsed = GetBucketCollapsedTo();
    return collapsed ? collapsed : GetOriginalBucket();
}

std::string KESABTest::GetActiveBucketName() const
{
    if (const Bucket* bucket = GetActiveBucket(); bucket && !bucket->name.empty())
        return bucket->name;
    KESLogger::LogError("AB Test Bucket is null or has an empty name string");
    return {};
}

const KESABTest::Bucket* KESABTest::GetBucketWithID(int id) const
{
    const auto found = std::ranges::find(config.buckets, id, &Bucket::id);
    return found == config.buckets.end() ? nullptr : &*found;
}

void KESABTest::CollapseToBucket(int id, bool futureUsersOnly, bool immediately, CollapseSource source)
{
    collapsedBucket = GetBucketWithID(id);
    collapseSource = source;
    collapseForFutureUsersOnly = futureUsersOnly;
    // Otherwise the choice is only recorded. SaveMyData writes it, so a later run's Init can apply
    // it.
    if (immediately)
        ApplyCollapse();
}

void KESABTest::LaunchURLCollapse(int id, bool futureUsersOnly, bool immediately)
{
    if (!isCollapsed || collapseSource != CollapseSource::AdParams)
        CollapseToBucket(id, futureUsersOnly, immediately && initialized, CollapseSource::LaunchURL);
}

void KESABTest::ApplyCollapse()
{
    // Set before the delegate is called, so a handler that asks GetActiveBucket already gets the
    // new bucket. If it was set before, as after loading an applied collapse, nothing is reported
    // again.
    if (std::exchange(isCollapsed, true))
        return;
    if (collapsedBucket && collapsedBucket != userBucket)
        config.onTestCollapsedDelegate(*collapsedBucket);
}

void KESABTest::LoadMyData(KESIStorageReader& reader)
{
    // HasKey is asked first because 0 can be a bucket's id, and a missing entry must not read as
    // that bucket. An id that the config does not list gives null.
    const auto storedBucket = [&](const char* key) {
        const std::string uniqueKey = GetUniqueKey(key);
        return reader.HasKey(uniqueKey) ? GetBucketWithID(reader.GetInt(uniqueKey, 0)) : nullptr;
    };
    initialTestPlacementHappened = reader.GetBool(GetUniqueKey(INITIAL_PLACEMENT_KEY), false);
    isUserInTest = reader.GetBool(GetUniqueKey(IS_USER_IN_TEST_KEY), false);
    userBucket = storedBucket(USER_BUCKET_KEY);
    isCollapsed = reader.GetBool(GetUniqueKey(IS_COLLAPSED_KEY), false);
    collapseSource = static_cast<CollapseSource>(reader.GetIntInRange(
        GetUniqueKey(COLLAPSE_SOURCE_KEY), 0, 0, static_cast<int>(CollapseSource::LaunchURL)));
    collapsedBucket = storedBucket(COLLAPSED_BUCKET_KEY);
    collapseForFutureUsersOnly = reader.GetBool(GetUniqueKey(FUTURE_USERS_ONLY_KEY), false);
    dataLoaded = true;
}

void KESABTest::SaveMyData(KESIStorageWriter& writer)
{
    writer.SetBool(GetUniqueKey(INITIAL_PLACEMENT_KEY), initialTestPlacementHappened);
    writer.SetBool(GetUniqueKey(IS_USER_IN_TEST_KEY), isUserInTest);
    // Not userBucket itself: a bucket set through SetUserBucket for a player outside the test is
    // not written.
    if (const Bucket* bucket = GetOriginalBucket())
        writer.SetInt(GetUniqueKey(USER_BUCKET_KEY), bucket->id);
    writer.SetBool(GetUniqueKey(IS_COLLAPSED_KEY), isCollapsed);
    writer.SetInt(GetUniqueKey(COLLAPSE_SOURCE_KEY), static_cast<int>(collapseSource));
    if (collapsedBucket) {
        writer.SetInt(GetUniqueKey(COLLAPSED_BUCKET_KEY), collapsedBucket->id);
        writer.SetBool(GetUniqueKey(FUTURE_USERS_ONLY_KEY), collapseForFutureUsersOnly);
    }
}

} // namespace vorpex
