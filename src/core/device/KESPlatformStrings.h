// Texts that differ by platform, store edition or environment: addresses, keys, store names.
#pragma once

#include "core/device/KESUtilDevice.h"
#include "platform/scene/DataAsset.h"

#include <string>
#include <vector>

namespace vorpex
{

struct KESEnvironmentStrings {
    BuildPlatform platform = BuildPlatform::Android;
    std::string productionValue;

    BuildPlatform supportedPlatform() const { return platform; }
    const std::string& environmentValue() const { return productionValue; }
    void Describe(FieldVisitor& fields);
};

/// One text for each platform.
class KESPlatformStrings : public DataAsset
{
public:
    std::vector<KESEnvironmentStrings> values;

    /// This platform's text, else the last one.
    std::string platformValue() const;
    void Describe(FieldVisitor& fields) override;
};

class KESSchemeStrings : public DataAsset
{
public:
    std::string freeValue;

    const std::string& schemeValue() const { return freeValue; }
    void Describe(FieldVisitor& fields) override;
};

/// One text with the editions and environments that it serves, as bits.
struct KESPlatformSchemeString {
    enum PlatformTypeiOS { Free = 1, Paid = 2 };
    enum PlatformTypeAndroid { Google = 1, Amazon = 2 };
    enum EnvironmentType { Local = 1, Dev = 2, Test = 4, Stage = 8, Prod = 16 };

    std::string value;
    int platformTypeiOS = -1; // all
    int platformTypeAndroid = -1;
    int environmentType = -1;

    /// Whether it serves everything that is asked for. The other platform's editions don't matter.
    bool IsMatch(BuildPlatform platform, int argPlatformTypeiOS, int argPlatformTypeAndroid,
                 int argEnvironmentType) const;
    bool IsMatch(int argPlatformTypeiOS, int argPlatformTypeAndroid, int argEnvironmentType) const
    {
        return IsMatch(KESUtil::GetCompiledPlatform(), argPlatformTypeiOS, argPlatformTypeAndroid,
                       argEnvironmentType);
    }
    void Describe(FieldVisitor& fields);
};

class KESPlatformSchemeStrings : public DataAsset
{
public:
    std::vector<KESPlatformSchemeString> platformSchemeStrings{1};

    std::string value() const
    {
        return GetValue(KESPlatformSchemeString::Free, KESPlatformSchemeString::Google,
                        KESPlatformSchemeString::Prod);
    }
    /// The first that matches, else the last one; empty without any.
    std::string GetValue(int platformTypeiOS, int platformTypeAndroid, int environmentType) const;

    /// Checks that each edition and environment is served by exactly one text.
    void OnValidate();
    bool lastValidationFailedWithMissingDevice() const { return hasMissingDevice; }
    bool lastValidationFailedWithDuplicateDevice() const { return hasDuplicateDevice; }

    void Describe(FieldVisitor& fields) override;

private:
    bool hasMissingDevice = false;
    bool hasDuplicateDevice = false;
};

} // namespace vorpex
