#include "core/time/KESDateTime.h"
#include "samples/SampleStage.h"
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
    for (const Screen::Facts& screen : {SampleStage::phone, SampleStage::tablet}) {
        SampleStage game(screen.isTablet ? "sample tablet" : "sample phone", screen);
        game.Do("hint", [&] { game.TapOn("MidRight"); });
        EXPECT_THAT(FindPopupFaults(game.Interface()), testing::IsEmpty());
    }
}

TEST(Sample, HasRoomForTheLongestTexts)
{
    const TemporaryDataFolder keepsTheLanguage; // from other test programs
    const ChosenLanguage longest(KESLocalization::DEBUG_LONGEST_CODE);
    SampleStage game("sample longest", SampleStage::phone);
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
    for (const char* button : {"Win", "Lose", "Lose"}) {
        game.TapOn(button);
        game.UntilNextDeal();
    }
    EXPECT_EQ(game.deal().score(), 0);
    game.TapOn("NextDay");

    game.Restart([&] { Clock::Set(start); });
    EXPECT_EQ(game.deal().gamesWon, 1);
    EXPECT_EQ(game.deal().gamesLost, 2);
    EXPECT_EQ(KESDateTime::UtcNow().Day(), 5);
}

} // namespace
} // namespace vorpex
