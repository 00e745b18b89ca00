/*
 * Plays the sample as a whole: its layout on several screens and in the longest language, and what
 * it keeps over restarts. A plain restart lets the game save at its end, while KillAndRestart
 * throws that last save away, so the tests using it prove that the data reached the disk earlier.
 */
#include "core/save/KESStorageManager.h"
#include "core/time/KESDateTime.h"
#include "core/util/KESUtilData.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/progression/DOVProgressionManager.h"
#include "platform/base/Format.h"
#include "platform/device/KeyValueStore.h"
#include "platform/program/FrameLoop.h"
#include "samples/SampleStage.h"
#include "support/BecomesTrue.h"
#include "support/Languages.h"
#include "support/PopupFaults.h"
#include "support/TemporaryDataFolder.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

TEST(Sample, FitsPhoneAndTablet)
{
    for (const Screen::Facts& screen : {SampleStage::PHONE, SampleStage::TABLET}) {
        SampleStage game(screen.isTablet ? "sample tablet" : "sample phone", screen);
        game.Do("hint", [&] { game.TapOn("MidRight"); });
        EXPECT_THAT(FindPopupFaults(game.Interface()), testing::IsEmpty());
    }
}

TEST(Sample, HasRoomForTheLongestTexts)
{
    const TemporaryDataFolder keepsTheLanguage; // from other test programs
    const ChosenLanguage longest(KESLocalization::DEBUG_LONGEST_CODE);
    SampleStage game("sample longest", SampleStage::PHONE);
    game.Do("hint", [&] { game.TapOn("MidRight"); });
    EXPECT_THAT(FindPopupFaults(game.Interface()), testing::IsEmpty());
}

TEST(Sample, CountsDealsAndKeepsItsDayOverARestart)
{
    SampleStage game("sample deals");
    const DateTime start(2031, 3, 4, 12, 0, 0, DateTime::Kind::Utc);
    Clock::Set(start);
    game.TapOn("Score");
    game.TapOn("Score");
    EXPECT_TRUE(game.ShowsText("200"));
    // One win and two losses, to be found again in the counters after the restart.
    for (const char* button : {"Win", "Lose", "Lose"}) {
        game.TapOn(button);
        game.UntilNextDeal();
    }
    EXPECT_EQ(game.deal().score(), 0);
    game.TapOn("NextDay");

    game.Restart([&] { Clock::Set(start); });
    EXPECT_EQ(game.deal().gamesWon, 1);
    EXPECT_EQ(game.deal().gamesLost, 2);
    // The clock is set back to 4 March, so the 5 shows that the day added by NextDay was saved
    // with the game.
    EXPECT_EQ(KESDateTime::UtcNow().Day(), 5);
}

/// The new run finds the disk as it was at the kill.
void KillAndRestart(SampleStage& game)
{
    game.Frames();
    // A copy taken during a background write could hold half a file. ASSERT_TRUE leaves just this
    // helper, so after a failure the calling test goes on without a restart.
    ASSERT_TRUE(
        BecomesTrue([] { return !KESStorageManager::IsWritingInBackground(); }, [&] { game.Frames(); }));
    KeyValueStore::Shared().EndFlush(); // it notes which file was written

    // A snapshot of the data folder, taken while the game still runs.
    const TemporaryFolder disk;
    constexpr auto COPY_ALL =
        std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing;
    std::filesystem::copy(DataFolder(), disk, COPY_ALL);
    game.Restart([&] { // what it saves at its end is lost
        // Emptied first, because copying alone would leave files that the ending run has newly
        // created.
        for (const auto& entry : std::filesystem::directory_iterator(DataFolder()))
            std::filesystem::remove_all(entry);
        std::filesystem::copy(disk, DataFolder(), COPY_ALL);
    });
}

TEST(Sample, KeepsWhatALinkHasRestoredOverAKill)
{
    SampleStage game("sample restored");
    const Restored settings(Settings::Shared());
    std::string link = "sample://launch?";
    const struct {
        const char* parameter;
        const char* value;
        const char* saltSetting;
    } restored[] = {{"prgrst", "5", "restore.levelSalt"},
                    {"lrst", "2", "restore.leaguesSalt"},
                    {"dccr", "568862049051148550", "restore.crownSalt"}}; // 5 to 6 January 2021
    // Each value comes with a checksum over itself and its salt. The first round adds
    // &prgrst=5&prgrsth= and the MD5 of 5salt.
    for (const auto& [parameter, value, saltSetting] : restored) {
        Settings::Shared().Set(saltSetting, "salt");
        link += Format("&{0}={1}&{0}h={2}", parameter, value, KESUtil::CalcMD5(std::string(value) + "salt"));
    }
    FrameLoop::onLinkOpened(link);
    // Follows the link at once, so the restored values must be saved without waiting for a deal or
    // a regular end.
    KillAndRestart(game);
    EXPECT_EQ(DOVProgressionManager::instance->playerLevel, 5);
    EXPECT_EQ(DOVLeaguesManager::instance->GetCurrentLeagueTierId(), 2);
    EXPECT_EQ(DOVDailyChallengeManager::instance->archives().GetTotalNumOfCompletedChallenges(), 2);
}

TEST(Sample, KeepsASettingOverAKillBeneathTheOpenMenu)
{
    SampleStage game("sample settings");
    game.TapOn("FarLeft");
    game.TapOnText("Right-handed");
    // The settings are still open here, so the change can't have been saved by closing them.
    KillAndRestart(game);
    EXPECT_FALSE(SampleAppManager::Get().IsRightHandedMode());
}

} // namespace
} // namespace vorpex
