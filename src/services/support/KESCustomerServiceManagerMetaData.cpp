// The facts that go with a request for help.
#include "services/support/KESCustomerServiceManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/device/KESUserDeviceInfo.h"
#include "core/device/KESUtilDevice.h"
#include "core/localization/KESLocalization.h"
#include "core/time/KESDateTime.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/ScreenOrientation.h"
#include "platform/device/SystemLocale.h"

#include <algorithm>

namespace vorpex
{
namespace
{

// Counted from the fresh install; exactly seven days still counts as new.
constexpr TimeSpan NEW_USER_PERIOD = TimeSpan::FromDays(7);
// Divides the screen's dots per inch to give the density: 320 gives 2, 480 gives 3.
constexpr float DPI_OF_DENSITY_ONE = 160;

std::string DateForSupport(DateTime date)
{
    return FormatArgument(date).Text("", KESLocalization::currentCulture());
}

std::string AdvertisingIdIfKnown()
{
    // Until the advertising info is ready the text is empty; the "GAID" key is sent all the same.
    return KESUserDeviceInfo::adInfoReady() ? KESUserDeviceInfo::deviceAdvertisingId() : "";
}

} // namespace

KESCustomerServiceManager::MetaDataList KESCustomerServiceManager::DeviceMetaData()
{
    // Holds getters, not values: nothing is read until the metadata is asked for, so orientation,
    // time and the advertising identifier are current in each request. The keys are also what
    // UpdateMetaData matches, letter for letter, so a feature that updates one of them replaces
    // the entry here.
    return {
        {"Device Orientation", [] { return ToText(ScreenRotation::Current()); }},
        {"Screen Resolution", [] { return Format("{0} x {1}", Screen::Width(), Screen::Height()); }},
        {"CPU Architecture", &KESUtil::GetCPUArchitecture},
        {"Screen DPI", [] { return Format("{0:N2}", KESUtil::GetScreenDPI()); }},
        {"Density", [] { return Format("{0:N2}", Screen::DotsPerInch() / DPI_OF_DENSITY_ONE); }},
        {"Screen Size (Inches)", [] { return Format("{0:N2}", KESUtil::GetScreenDiagonal()); }},
        {"System Language", [] { return EnglishNameOfLanguage(DeviceFacts::Current().language); }},
        {"System Time", [] { return DateForSupport(KESDateTime::Now()); }},
        {"Country Code", [] { return KESUtil::GetCountryCode(false); }},
        {"Device Model", &KESUtil::GetEngineDeviceModel},
        {"Brand", [] { return AndroidServices::Current().Brand(); }},
        {"Device", [] { return AndroidServices::Current().Device(); }},
        {"Android Version", &KESUtil::GetAndroidOSVersionString},
        {"Android SDK", &KESUtil::GetAndroidSDKVersion},
        {"Don't Keep Activities", [] { return YesOrNo(KESUtil::IsDontKeepActivitiesEnabled()); }},
        {"GAID", &AdvertisingIdIfKnown},
        {"GID", &KESUserDeviceInfo::GetAndroidID},
        {"Manufacturer", [] { return DeviceFacts::Current().manufacturer; }},
        {"App Version Full", &KESUtil::versionFull},
        {"App Identifier", [] { return DeviceFacts::Current().packageId; }},
        {"Engine Version", &KESUtil::versionFull}, // the platform layer is released with the game
        {"Install Date", [] { return DateForSupport(KESAppSessionInfo::freshInstallDateTime); }},
        {"Game Last Ran Date", [] { return DateForSupport(KESAppSessionInfo::gameLastRanDateTime); }},
        {"Store", [] { return "Google"; }},
    };
}

std::vector<std::string> KESCustomerServiceManager::TagInformation() const
{
    std::vector<std::string> tags = {"android"};
    if (KESDateTime::Since(KESAppSessionInfo::freshInstallDateTime) <= NEW_USER_PERIOD)
        tags.push_back("new user");
    return tags;
}

void KESCustomerServiceManager::RegisterMetaData(const MetaDataList& list)
{
    // There is no check for duplicates. A key registered again hides the earlier entry, because
    // GetCurrMetaData writes the later text over it.
    metaData.insert(metaData.end(), list.begin(), list.end());
}

void KESCustomerServiceManager::UpdateMetaData(const MetaDataList& list)
{
    for (const MetaDataEntry& entry : list)
        UpdateMetaData(entry);
}

void KESCustomerServiceManager::UpdateMetaData(const MetaDataEntry& pair)
{
    // Runs both getters and compares their present texts. With "Coins" at 5, an update giving 7
    // finds the old entry; the same update again finds nothing outdated and ends at the count
    // below, leaving the list as it is.
    const auto outdated = std::ranges::find_if(metaData, [&](const MetaDataEntry& entry) {
        return entry.key == pair.key && entry.value() != pair.value();
    });
    // Only the first differing entry is removed. Should the key have others, the new entry still
    // wins, since it is appended behind them. An unknown key skips both branches and is simply
    // added.
    if (outdated != metaData.end())
        metaData.erase(outdated);
    else if (std::ranges::count(metaData, pair.key, &MetaDataEntry::key) > 0)
        return;
    metaData.push_back(pair);
}

JsonObject KESCustomerServiceManager::GetCurrMetaData() const
{
    JsonObject values;
    for (const MetaDataEntry& entry : metaData) {
        try {
            // The getter runs before the key is touched, so one that throws adds no key, and the
            // text of an earlier entry with that key remains. The loop then goes on, so one
            // failing fact doesn't cost the others.
            std::string value = entry.value();
            values[entry.key] = std::move(value);
        } catch (const std::exception& error) {
            KESLogger::LogException(error);
        }
    }
    return values;
}

} // namespace vorpex
