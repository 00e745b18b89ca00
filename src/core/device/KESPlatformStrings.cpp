/*
 * Picks one text out of several by the platform the game runs on, or by store edition and
 * environment. Both lookups go through their list in order, take the first entry that fits and
 * fall back to the last, so the order of the entries is part of the data. OnValidate runs the same
 * matching over the combinations of device and environment to find gaps and overlaps.
 */
#include "core/device/KESPlatformStrings.h"

#include <algorithm>

namespace vorpex
{

VORPEX_DATA_ASSET(KESPlatformStrings);
VORPEX_DATA_ASSET(KESSchemeStrings);
VORPEX_DATA_ASSET(KESPlatformSchemeStrings);

// True if no wanted bit is absent: bits 3 serve wanted 1, but bits 1 don't serve wanted 3. A
// wanted value of 0 is always served, and bits of -1 serve everything.
static bool HasAll(int bits, int wanted)
{
    return (bits & wanted) == wanted;
}

void KESEnvironmentStrings::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, platform);
    fields("value", productionValue);
}

std::string KESPlatformStrings::platformValue() const
{
    // Without this check, values.back() below would be undefined for an empty list.
    if (values.empty())
        return {};
    const auto own =
        std::ranges::find(values, KESUtil::GetCompiledPlatform(), &KESEnvironmentStrings::platform);
    return own == values.end() ? values.back().productionValue : own->productionValue;
}

void KESPlatformStrings::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    VORPEX_FIELDS(fields, values);
}

void KESSchemeStrings::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    fields("value", freeValue);
}

bool KESPlatformSchemeString::IsMatch(BuildPlatform platform, int argPlatformTypeiOS,
                                      int argPlatformTypeAndroid, int argEnvironmentType) const
{
    // On a platform other than Android and iOS, only the environment decides.
    if (platform == BuildPlatform::Android && !HasAll(platformTypeAndroid, argPlatformTypeAndroid))
        return false;
    if (platform == BuildPlatform::iOS && !HasAll(platformTypeiOS, argPlatformTypeiOS))
        return false;
    return HasAll(environmentType, argEnvironmentType);
}

void KESPlatformSchemeString::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, value);
    fields("iOS", platformTypeiOS);
    fields("android", platformTypeAndroid);
    fields("environment", environmentType);
}

std::string KESPlatformSchemeStrings::GetValue(int platformTypeiOS, int platformTypeAndroid,
                                               int environmentType) const
{
    for (const KESPlatformSchemeString& entry : platformSchemeStrings)
        if (entry.IsMatch(platformTypeiOS, platformTypeAndroid, environmentType))
            return entry.value;
    return platformSchemeStrings.empty() ? std::string() : platformSchemeStrings.back().value;
}

void KESPlatformSchemeStrings::OnValidate()
{
    using Entry = KESPlatformSchemeString;
    // The 0 stands for the other platform's edition, which IsMatch doesn't look at. The platform
    // is passed explicitly, so the result doesn't depend on where the check runs.
    constexpr struct {
        BuildPlatform platform;
        int iOS;
        int android;
    } DEVICES[] = {{BuildPlatform::iOS, Entry::Free, 0},
                   {BuildPlatform::iOS, Entry::Paid, 0},
                   {BuildPlatform::Android, 0, Entry::Google},
                   {BuildPlatform::Android, 0, Entry::Amazon}};
    hasMissingDevice = hasDuplicateDevice = false;
    for (const int environment : {Entry::Local, Entry::Dev, Entry::Test, Entry::Stage, Entry::Prod}) {
        for (const auto& device : DEVICES) {
            // Four devices in five environments make 20 checks. A single entry with the default
            // bits of -1 passes them all; a second such entry makes each count 2 and sets the
            // duplicate flag.
            const auto count = std::ranges::count_if(platformSchemeStrings, [&](const Entry& entry) {
                return entry.IsMatch(device.platform, device.iOS, device.android, environment);
            });
            hasMissingDevice |= count == 0;
            hasDuplicateDevice |= count > 1;
        }
    }
}

void KESPlatformSchemeStrings::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    fields("strings", platformSchemeStrings);
}

} // namespace vorpex
