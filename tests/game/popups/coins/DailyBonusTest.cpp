/*
 * Moves the clock by hand, brings the game back to the front and checks which day of the bonus is
 * offered and what a claim grants. BonusGame starts with the first day claimed on 9 May, and a
 * test then sets the last claim, the present time and the focus, in this order, because Claimed
 * moves the clock as well. Days are counted from 0 to 6 in the code and from 1 in the names of
 * parts and remote values. Coins start at 200.
 */
#include "core/util/KESUtilData.h"
#include "game/app/BubbleAppManager.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/popups/coins/CoinGame.h"
#include "game/popups/daily/BubbleDailyBonusMenuController.h"
#include "game/popups/level/LevelStartController.h"
#include "platform/ui/CanvasGroup.h"
#include "support/LoggedEvents.h"
#include "support/RemoteValues.h"
#include "support/Restored.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using BonusMenu = BubbleDailyBonusMenuController;

void SetDayInMay(int day, int hour = 12, int minute = 0)
{
    // The day and hour are local and are converted for the clock, so midnight falls where the
    // player's calendar has it.
    Clock::Set(DateTime(2024, 5, day, hour, minute).ToUniversalTime());
}

/// Far enough into the game for the bonus, on the map, with the first check behind it.
struct BonusGame : ChangeableDevice, CoinGame {
    BonusGame() : CoinGame(22)
    {
        // Marks the boosters as already introduced, so that no introduction gets in the way of the
        // menus.
        inventory().ForEachPreLevelBooster([](auto& booster) { booster.hasSeenFTUE = true; });
        GoToMap();
        Frames();
        Claimed(0, 9);
    }
    static BubbleDailyBonusManager& bonus() { return *BubbleDailyBonusManager::instance; }
    static void Claimed(int dayIndex, int dayInMay)
    {
        // A minute before midnight, so that 00:01 on the next date is two minutes later and yet
        // another calendar day.
        SetDayInMay(dayInMay, 23, 59);
        bonus().OnDailyBonusClaimed(dayIndex);
    }
    void ComeBack()
    {
        // The bonus is checked when the game regains the focus, so it has to lose it first.
        world.Focus(false);
        world.Focus(true);
        Frames(2);
    }
    /// The day that shines in the menu, with those before it ticked off; -1 without a menu.
    int OfferedDay() const
    {
        const auto* menu = ui().GetShowingUI<BonusMenu>();
        if (!menu)
            return -1;
        int day = 0;
        const auto cells = menu->Object().GetComponentsInChildren<BubbleDailyBonusMenuItem>();
        // Counts the ticked cells from the front: with days 0, 1 and 2 done it stops at 3. A menu
        // with every day ticked would run past the last cell, and at() would throw.
        while (FindShown(cells.at(day)->Object(), "Done"))
            ++day;
        EXPECT_TRUE(FindShown(cells.at(day)->Object(), "Today"));
        return day;
    }
};

TEST(DailyBonus, GoesOnWithEachCalendarDayAndStartsAnewAfterAGap)
{
    const struct {
        const char* why;
        int claimedDay; // on 9 May, a minute before midnight
        int dayInMay;
        int offeredDay;
    } examples[] = {
        {"two minutes later is the next day", 2, 10, 3},
        {"after the last day comes the first", 6, 10, 0},
        {"a day was missed", 2, 11, 0},
        {"the same day", 2, 9, -1},
        {"the clock was set back", 2, 7, -1},
    };
    BonusGame game;
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        game.Claimed(example.claimedDay, 9);
        SetDayInMay(example.dayInMay, 0, 1);
        game.ComeBack();
        EXPECT_EQ(game.OfferedDay(), example.offeredDay);
        // A menu left open would be taken for the offer of the next example.
        game.ui().DismissAllViewsImmediately();
    }
}

TEST(DailyBonus, GoesOnTheDayAfterAClockThatWasYearsAheadIsPutRight)
{
    BonusGame game;
    Clock::Set(DateTime(2031, 1, 1));
    game.bonus().OnDailyBonusClaimed(2);
    // On the first day after the correction the claim still lies in the future, so nothing is
    // offered. That check must also bring the stored date back to the present, for on the next day
    // the row goes on with 3 instead of waiting until 2031 or starting anew.
    for (const auto& [dayInMay, offeredDay] : {std::pair(9, -1), std::pair(10, 3)}) {
        SetDayInMay(dayInMay);
        game.ComeBack();
        EXPECT_EQ(game.OfferedDay(), offeredDay) << dayInMay;
    }
}

TEST(DailyBonus, WaitsForTheMapAndSparesANewPlayer)
{
    // The two sides of the limit: level index 14 is too early for the bonus and 15 is the first
    // that gets it.
    for (const int levelIndex : {14, 15}) {
        SCOPED_TRACE(levelIndex);
        const ChangeableDevice device;
        CoinGame game(levelIndex);
        // A day has passed, so the bonus is due, but in the level it must not show.
        Clock::Set(Clock::UtcNow().AddDays(1));
        game.Frames(20);
        EXPECT_FALSE(game.ui().IsDailyBonusUIShowing());
        game.GoToMap();
        game.Frames(2);
        EXPECT_EQ(game.ui().IsDailyBonusUIShowing(), levelIndex == 15);
    }
}

TEST(DailyBonus, GrantsWhatTheRemoteValuesSayOnceAndLeavesWhenTheScreenChanges)
{
    GivenRemoteValues remote;
    BonusGame game;
    // Builds keys such as daily_bonus_coin_reward_day2. Day 0 was claimed on 9 May, so 10 May
    // offers index 1, which the keys and the menu call day 2.
    for (const auto& [key, value] : JsonObject{{"coin_reward", 77},
                                               {"booster_reward_num", 2},
                                               {"booster_reward_type", 3},
                                               {"powerup_reward_num", 4},
                                               {"powerup_reward_type", 7}})
        remote.Set("daily_bonus_" + key + "_day2", value);
    // Empties the charges, so that the 4 counted below come from the bonus alone.
    game.inventory().ForcePowerUpChargeAmountForAll(0);
    SetDayInMay(10);
    game.ComeBack();
    const Ref menu = game.UntilShown<BonusMenu>();
    EXPECT_EQ(ShownText(game.Part("Day2"), "Coins"), "77");
    EXPECT_TRUE(FindShown(game.Part("Day2"), "Fireflies"));
    EXPECT_TRUE(FindShown(game.Part("Day2"), "Fireball"));

    LoggedEvents events;
    game.TapOn("Claim");
    // Escape right after the claim must neither grant the day again nor log a second click.
    game.Key("Escape");
    EXPECT_THAT(events.Take(),
                testing::ElementsAre("PopupClicked: DailyBonus, Claim", "CurrencyEarned: 77, DailyBonus",
                                     "DailyBonusClaimed: Coin77, 2", "DailyBonusClaimed: FireFlies2, 2",
                                     "DailyBonusClaimed: Fireball4, 2", testing::StartsWith("PowerUpClaimed"),
                                     testing::StartsWith("BoosterClaimed")));
    EXPECT_EQ(game.Coins(), 277);
    EXPECT_EQ(game.inventory().GetCountForPreLevelBoosterType(BubblePreLevelBoosterType::FireFlies), 2);
    EXPECT_EQ(game.inventory().GetCurrentPowerUpChargeCount(BulletBubbleType::Fireball), 4);
    EXPECT_FALSE(game.bonus().ShouldShowDailyBonusReward());

    Screen::Resize(Screen::Width(), Screen::Height() - 200);
    game.Frames(20);
    // The new screen size has removed the menu while its coins may still be on their way. The
    // counter must reach 200 + 77 = 277 all the same.
    EXPECT_FALSE(menu);
    game.Until([&game] { return game.ShownCoins() == "277"; });
}

TEST(DailyBonus, GivesATimedBoosterAsMinutes)
{
    constexpr auto TYPE = BubblePreLevelBoosterType::FireFlies;
    BonusGame game;
    const auto week = AssetLibrary::Shared().Load<BubbleDailyBonusDefinition>("game/DailyBonus");
    // The definition comes from the shared library, so a changed row has to be put back for the
    // tests that follow.
    const Restored firstDay(week->rowDefinitions.front());
    // With the last field true, 45 means minutes of unlimited use and not a number of pieces, so
    // the count stays 0.
    firstDay->itemDefinitions = {{DailyBonusItemCategory::PreLevelBooster, static_cast<int>(TYPE), 45, true}};
    LoggedEvents events;
    game.bonus().ClaimDailyBonusForDaysPlayed(0);
    game.Frames();
    EXPECT_EQ(game.inventory().GetTotalMinutesDurationForUnlimitedBooster(TYPE), 45);
    EXPECT_EQ(game.inventory().GetCountForPreLevelBoosterType(TYPE), 0);
    EXPECT_THAT(events.Names(), testing::ElementsAre("DailyBonusClaimed", "UnlimitedBoosterClaimed"));
}

TEST(DailyBonus, ARestoredDayIsOfferedOnceBeforeTheNextLevel)
{
    BonusGame game;
    game.Claimed(2, 9);
    game.settings->Set("restore.dataSalt", "salt");
    const auto restore = [](const std::string& data) {
        // The data comes with a checksum over itself and the salt, which is why the salt is set
        // before the first restore.
        BubbleAppManager::gameInstance()->AttemptMultiDataRestore(data, KESUtil::CalcMD5(data + "salt"));
    };
    // Day 2 is already claimed, so a restored 1 is behind it and changes nothing.
    restore("dli:1");
    EXPECT_FALSE(game.bonus().ShouldShowDailyBonusReward()) << "it never goes back";

    restore("dli:99");
    game.ui().ShowLevelSelectPopup(22);
    game.UntilShown<BonusMenu>();
    // 99 lies far beyond the week and ends at its last day, 6.
    EXPECT_EQ(game.OfferedDay(), 6);
    game.TapOn("Claim");
    // The level's popup was asked for first, but the bonus goes before it and hands over once
    // claimed.
    game.UntilShown<LevelStartController>();
    EXPECT_TRUE(CanvasGroup::IsInteractableAt(game.Part("Play")));
    EXPECT_EQ(game.TextOf("PopulateBombs/Face/Badge"), "2") << "the day's boosters can be chosen at once";
    EXPECT_FALSE(game.bonus().ShouldShowDailyBonusReward());
}

} // namespace
} // namespace vorpex
