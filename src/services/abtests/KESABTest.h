// One experiment, and this player's place in it.
#pragma once

#include "core/managers/KESISaveable.h"
#include "platform/base/EnumNames.h"
#include "platform/base/Listener.h"

#include <optional>
#include <string>
#include <vector>

namespace vorpex
{

/// A player whom the test targets is put into one bucket by weighted chance, once for the life of the
/// installation. Later the test can be *collapsed*: then one bucket holds for all its players.
///
/// A test with a faulty config logs that and stays inert. Bucket queries answer null for "none".
class KESABTest : public KESISaveable
{
public:
    // Bit flags.
    enum class UserTypes { Invalid = 0, New = 1, Existing = 2, All = 0x0FFFFFFF };
    enum class UserPlatforms { Invalid = 0, iOS = 1, Android = 2, All = 0x0FFFFFFF };
    enum class UserDevices { Invalid = 0, Phone = 1, Tablet = 2, All = 0x0FFFFFFF };

    enum class CollapseSource { NotCollapsed, Debug, AdParams, LaunchURL }; // saved by number

    struct Bucket {
        int id = 0;
        float weight = 0;
        std::string name;
    };

    struct Config {
        std::string testName;
        std::vector<Bucket> buckets;
        UserTypes targetedUserTypes = UserTypes::Invalid;
        UserPlatforms targetedUserPlatforms = UserPlatforms::Invalid;
        UserDevices targetedUserDevices = UserDevices::All;
        std::function<bool()> targetedUserAdditionalCheck;
        Listener<const Bucket&> onUserBucketAssignedDelegate;
        /// Only when the collapse moves the player to another bucket.
        Listener<const Bucket&> onTestCollapsedDelegate;
    };

    explicit KESABTest(Config argConfig);
    KESABTest(const KESABTest&) = delete;

    bool IsValid() const { return isValid; }
    const std::string& testName() const { return config.testName; }

    /// Once in each run, after the load: places the player if that is still to do, else applies a waiting
    /// collapse.
    void Init(bool isNewUser, const Bucket* forcedBucket = nullptr);
    bool HasInitialTestPlacementHappened() const { return initialTestPlacementHappened; }
    bool IsUserInTest() const { return isUserInTest; }
    bool IsCollapsed() const { return isCollapsed; }

    /// The bucket that the game should follow.
    const Bucket* GetActiveBucket() const;
    /// Logs an error when there is none.
    std::string GetActiveBucketName() const;
    const Bucket* GetOriginalBucket() const { return isUserInTest ? userBucket : nullptr; }
    const Bucket* GetBucketCollapsedTo() const { return isCollapsed ? collapsedBucket : nullptr; }
    const Bucket* GetBucketWithID(int id) const;
    void SetUserBucket(int id) { userBucket = GetBucketWithID(id); }

    /// Unless it is done immediately, the collapse waits for the next Init.
    void CollapseToBucket(int id, bool futureUsersOnly, bool immediately, CollapseSource source);
    /// Never overrides a collapse by the ad params.
    void LaunchURLCollapse(int id, bool futureUsersOnly, bool immediately);

    void LoadMyData(KESIStorageReader& reader) override;
    void SaveMyData(KESIStorageWriter& writer) override;

private:
    std::string GetUniqueKey(const char* key) const { return config.testName + "." + key; }
    bool IsUserTargeted(bool isNewUser) const;
    const Bucket& DrawBucket() const;
    void PlaceUser(bool isNewUser, const Bucket* forcedBucket);
    void ApplyCollapse();

    Config config;
    bool isValid = false;
    bool initialized = false;
    bool dataLoaded = false;

    bool initialTestPlacementHappened = false;
    bool isUserInTest = false;
    const Bucket* userBucket = nullptr;      // in `config`
    const Bucket* collapsedBucket = nullptr; // also while the collapse waits
    bool isCollapsed = false;
    bool collapseForFutureUsersOnly = false;
    CollapseSource collapseSource = CollapseSource::NotCollapsed;
};
VORPEX_ENUM_NAMES(KESABTest::UserTypes, Invalid, New, Existing, All);
VORPEX_ENUM_NAMES(KESABTest::UserPlatforms, Invalid, iOS, Android, All);
VORPEX_ENUM_NAMES(KESABTest::UserDevices, Invalid, Phone, Tablet, All);

} // namespace vorpex
