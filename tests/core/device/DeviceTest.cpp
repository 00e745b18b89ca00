/*
 * Checks what the game learns from the device: tablet or phone, country, advertising id, stored
 * preferences, other apps and the version. The tests write the facts they need into the one shared
 * DeviceFacts and then ask KESUtil. The fixture copies those facts first and puts them back
 * afterwards, together with a default screen, so that no test sees another's device.
 */
#include "core/device/KESUtilDevice.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/MainThread.h"
#include "platform/services/OpenAddress.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct ADevice : testing::Test {
    DeviceFacts before = DeviceFacts::Current();
    DeviceFacts& device = DeviceFacts::Current();
    ~ADevice() override
    {
        device = before;
        Screen::Set({});
    }
};

TEST_F(ADevice, TellsTabletsByTheirSizeInInches)
{
    // Size is the diagonal in inches: 1080x1920 has about 2203 pixels, which is 5.2 inches at 420
    // dots but 9.2 at 240. Shape counts too: 1536x2048 at 500 dots is a tablet with 5.1 inches,
    // while 1200x2400 at 400 is none with 6.7.
    const struct {
        const char* why;
        int width, height;
        float dotsPerInch;
        const char* platform;
        bool isTablet;
    } examples[] = {
        {"a phone", 1080, 1920, 420, "Android", false},
        {"the same screen without a density counts as 240", 1080, 1920, 0, "Android", true},
        {"a nearly square tablet may be small", 1536, 2048, 500, "Android", true},
        {"a long one may not", 1200, 2400, 400, "Android", false},
        {"other platforms have no tablet layouts", 1536, 2048, 264, "iOS", false},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Screen::Facts screen;
        screen.width = example.width;
        screen.height = example.height;
        screen.dotsPerInch = example.dotsPerInch;
        Screen::Set(screen);
        device.platform = example.platform;
        EXPECT_EQ(KESUtil::IsDeviceTablet(), example.isTablet);
    }
    device.model = "iPhone12,1";
    // The model decides here, as the screen still has the 264 dots of the last example.
    EXPECT_EQ(KESUtil::GetScreenDPI(), 326);
}

TEST_F(ADevice, KnowsWhereThePrivacyRulesHold)
{
    const std::pair<const char*, bool> countries[] = {
        {"gb", true}, {"GB-x", true}, {"US", false}, {"E", false}};
    for (const auto& [country, isInside] : countries) {
        device.country = country;
        // The second argument is the opposite of the expected answer, so a country that merely
        // fell back to it would fail the test.
        EXPECT_EQ(KESUtil::IsCountryInEU(true, !isInside), isInside) << country;
    }
    device.country = "";
    EXPECT_TRUE(KESUtil::IsCountryInEU(true, true));
}

TEST_F(ADevice, AnswersTheAdvertisingIdLater)
{
    device.advertisingId = "abc";
    std::string answer;
    AndroidServices::Current().RequestAdvertisingId([&](const std::string& id) { answer = id; });
    EXPECT_EQ(answer, "");
    // The answer is posted and arrives when the main thread runs its queue, not within the
    // request.
    MainThread::RunPosted();
    EXPECT_EQ(answer, "abc");
}

TEST_F(ADevice, KeepsPreferencesApartFromTheSave)
{
    // Values from an earlier run could still be stored, so the test begins by clearing them.
    KESUtil::ClearAndroidDefaultSharedPreferences();
    EXPECT_EQ(KESUtil::GetAndroidSharedPreferencesStringSanitized("default", "k", "none"), "none");
    KESUtil::SetAndroidDefaultSharedPreferencesString("k", "Größe");
    EXPECT_EQ(KESUtil::GetAndroidSharedPreferencesStringSanitized("default", "k", "none"), "Größe");
    KESUtil::ClearAndroidDefaultSharedPreferences();
    EXPECT_TRUE(KESUtil::GetAndroidSharedPreferences("default").empty());
}

TEST_F(ADevice, OpensOtherAppsAndStorePages)
{
    device.installedPackages = {"a.b"};
    EXPECT_TRUE(KESUtil::LaunchAndroidAppFromBundleId("a.b"));
    EXPECT_FALSE(KESUtil::LaunchAndroidAppFromBundleId("c.d"));
    std::string opened;
    SetAddressHandler([&](const std::string& address) {
        opened = address;
        return true;
    });
    KESUtil::LaunchAppStorePage("a.b");
    // Takes the handler off again because it refers to a local string.
    SetAddressHandler({});
    EXPECT_EQ(opened, "market://details?id=a.b");
    device.appVersion = "0";
    EXPECT_EQ(KESUtil::versionFull(), "0.0.0");
}

} // namespace
} // namespace vorpex
