/*
 * Covers how settings are layered from files and assignments, and how DeviceFacts turns them into
 * a described device. Later sources override earlier ones by single members, and bad input is
 * logged and replaced by a default instead of stopping the program. The remaining tests check
 * where the user's folders lie, which depends on environment variables, and which addresses may be
 * handed to the system. LogCapture and ExpectError take up the messages that these cases are meant
 * to cause.
 */
#include "platform/device/Settings.h"

#include "platform/base/Log.h"
#include "platform/device/DataFolder.h"
#include "platform/device/DeviceFacts.h"
#include "platform/services/OpenAddress.h"
#include "support/EnvironmentVariable.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(Settings, LaterLayersWinMemberByMember)
{
    const TemporaryFolder folder;
    WriteFileAtomically(folder / "shipped.json", R"({ // the defaults
        "device": {"country": "US", "memoryMegabytes": 4000}, "support": {"page": "https://a.example"}})");
    WriteFileAtomically(folder / "user.json", R"({"device": {"country": "DE"}})");
    // The value after "country" is missing, so this file can't be parsed and must leave the
    // members of the earlier layers alone.
    WriteFileAtomically(folder / "broken.json", "{\n  \"device\": {\"country\": }");

    LogCapture log;
    Settings settings;
    settings.AddFile(folder / "shipped.json");
    settings.AddFile(folder / "user.json");
    settings.AddFile(folder / "missing.json");
    // A file that doesn't exist is no error, so the log has to be empty until the broken one is
    // added.
    EXPECT_EQ(log.Text(), "");
    settings.AddFile(folder / "broken.json");
    EXPECT_TRUE(log.Contains("broken.json")) << log.Text();
    // The value has to stay text: read as a number, 1.10 would turn into 1.1.
    EXPECT_TRUE(settings.AddAssignment("device.appVersion=1.10"));
    ExpectError("A setting is written KEY=VALUE");
    EXPECT_FALSE(settings.AddAssignment("device.appVersion"));

    // user.json has a "device" object of its own, but just its country replaces the shipped one;
    // the 4000 megabytes beside it remain.
    EXPECT_EQ(settings.Text("device.country"), "DE");
    EXPECT_EQ(settings.Int("device.memoryMegabytes"), 4000);
    EXPECT_EQ(settings.Text("device.appVersion"), "1.10");
    EXPECT_EQ(settings.Text("support.page"), "https://a.example");
    // "support.page" is a text and has no members, so a path that goes through it gives the
    // default.
    EXPECT_EQ(settings.Text("support.page.deeper", "nothing"), "nothing");
}

TEST(UsersFolders, AreTheSameWhereverTheGameIsStarted)
{
    const Path home = "/home/somebody";
    const EnvironmentVariable atHome("HOME", home);
    // The XDG rules treat an empty variable as unset and ignore relative paths. Following one
    // would make the folder depend on the directory from which the game was started.
    for (const char* notAbsolute : {"", "data", "./data"}) {
        SCOPED_TRACE(notAbsolute);
        const EnvironmentVariable data("XDG_DATA_HOME", notAbsolute),
            settings("XDG_CONFIG_HOME", notAbsolute);
        EXPECT_EQ(UsersDataFolder(), home / ".local/share");
        EXPECT_EQ(UserSettingsFile(), home / ".config/vorpex/settings.json");

        // Hides the outer HOME until the end of the loop's body; the next round needs the outer
        // value again for its first two checks.
        const EnvironmentVariable homeless("HOME", notAbsolute);
        EXPECT_TRUE(UsersDataFolder().is_absolute()) << UsersDataFolder();
    }
}

TEST(DeviceFacts, ALanguageMayBeSetWithItsCountry)
{
    // The first pair is spelled out because it gives the list its element type. The country is
    // dropped, except that for Chinese it decides the script: TW leads to "zh-Hant", while plain
    // "zh" becomes "zh-Hans".
    for (const auto& [set, language] : {std::pair("de-AT", "de"),
                                        {"de_CH", "de"},
                                        {"pt-PT", "pt"},
                                        {"zh-TW", "zh-Hant"},
                                        {"zh-Hant-HK", "zh-Hant"},
                                        {"zh", "zh-Hans"}}) {
        Settings settings;
        settings.Set("device.language", set);
        EXPECT_EQ(DeviceFacts::FromSettings(settings).language, language) << set;
    }
}

TEST(DeviceFacts, ATestCanBeAnyDevice)
{
    Settings settings;
    // Values are read as JSON where they can be, as the list of packages shows. "device.contry"
    // matches no setting: it is accepted here and reported when the facts are made.
    for (const char* assignment :
         {"device.language=de", "device.isOnline=false", "device.memoryMegabytes=1024",
          "device.installedPackages=[\"a.b\", \"c.d\"]", "device.screen.width=1536",
          "device.screen.isTablet=true", "device.contry=DE"})
        EXPECT_TRUE(settings.AddAssignment(assignment)) << assignment;

    // Begins after the assignments, so the comparison with the whole log shows that making the
    // facts gives this one warning and no other.
    LogCapture log;
    const DeviceFacts facts = DeviceFacts::FromSettings(settings);
    EXPECT_EQ(facts.platform, "Android");
    EXPECT_EQ(facts.language, "de");
    EXPECT_FALSE(facts.isOnline);
    EXPECT_EQ(facts.memoryMegabytes, 1024);
    EXPECT_EQ(facts.installedPackages, (std::vector<std::string>{"a.b", "c.d"}));
    EXPECT_EQ(facts.screen.width, 1536);
    EXPECT_TRUE(facts.screen.isTablet);
    EXPECT_EQ(log.Text(), "warning: There is no setting \"device.contry\".\n");
}

TEST(DeviceFacts, ImpossibleValuesAreReportedAndReplaced)
{
    Settings settings;
    settings.AddAssignment("device.screen.width=-5");
    settings.AddAssignment("device.isOnline=perhaps");
    // A number where text is wanted; it must be refused and not converted.
    settings.Set("device.systemVersion", 13);
    LogCapture log;
    EXPECT_EQ(DeviceFacts::FromSettings(settings).screen.width, Screen::Facts().width);
    // The height of 2160 was never set and comes from the defaults, since the message names the
    // size as a whole.
    for (const char* part :
         {"-5 x 2160", R"("device.isOnline" can't be "perhaps")", R"("device.systemVersion" can't be 13)"})
        EXPECT_TRUE(log.Contains(part)) << log.Text();
}

TEST(OpenAddress, OpensOnlyWebMailAndStoreAddresses)
{
    std::string opened;
    SetAddressHandler([&](const std::string& address) {
        opened += address + " ";
        return true;
    });
    ExpectError("Only web, mail and store addresses can be opened");
    for (const char* address :
         {"https://a.example/?q=$(id);x", "mailto:help@a.example", "market://details?id=a.b"})
        EXPECT_TRUE(OpenAddress(address)) << address;
    // The last two begin like a permitted address but contain a space or a line break, so a check
    // of the beginning alone would let them through.
    for (const char* address : {"file:///etc/passwd", "/bin/sh", "--help", "https", "", "javascript:alert(1)",
                                "https://a.example/ b", "https://a.example/\n"})
        EXPECT_FALSE(OpenAddress(address)) << address;
    // The handler received the three permitted addresses unchanged, "$(id);" included, and none of
    // the refused ones.
    EXPECT_EQ(opened, "https://a.example/?q=$(id);x mailto:help@a.example market://details?id=a.b ");
    // The handler refers to the local text above and must not outlive this test.
    SetAddressHandler({});
}

} // namespace
} // namespace vorpex
