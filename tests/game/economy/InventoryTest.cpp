/*
 * Runs the player's inventory inside a session without screens: coins, power-up charges, boosters
 * with counted or unlimited use, and the prize boxes that hand out such items. Most tests start a
 * new session, change the stock through the inventory manager and read the counts back. Some go
 * through a stored dictionary instead, to see what survives a load. The clock, the app version and
 * the remote values are shared by the whole program, so a test that changes them has to put them
 * back.
 */
#include "game/session/SessionFixture.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/containers/KESLogger.h"
#include "game/data/BubbleDefinitions.h"
#include "platform/device/DeviceFacts.h"
#include "support/ExpectedErrors.h"
#include "support/RemoteValues.h"

namespace vorpex
{
namespace
{

constexpr auto BOOSTER = BubblePreLevelBoosterType::ExtraShots;

TEST(Inventory, SpendsOnlyWhatIsThere)
{
    SessionFixture game;
    BubbleInventoryManager& inventory = game.inventory();
    // Zero and negative amounts are refused, since taking away -5 would add coins. A new session
    // holds 200 coins, so 201 is too much and 200 leaves nothing.
    EXPECT_FALSE(inventory.TrySpendCoins(0));
    EXPECT_FALSE(inventory.TrySpendCoins(-5));
    EXPECT_FALSE(inventory.TrySpendCoins(201));
    EXPECT_TRUE(inventory.TrySpendCoins(200));
    EXPECT_EQ(inventory.GetCurrentCoinCount(), 0);
    // At the largest value the sum would overflow, so adding stops there.
    inventory.SetCoinCount(INT32_MAX);
    inventory.AddCoins(10);
    EXPECT_EQ(inventory.GetCurrentCoinCount(), INT32_MAX);
}

TEST(Inventory, KeepsChargesBeyondTheMaximumThatAPrizeBoxGave)
{
    SessionFixture game;
    game.session().DealGame(9);
    game.Step();
    BubblePowerUpItemData& bomb = *game.inventory().GetPowerUpDataForType(BulletBubbleType::Radius);
    BubblePrizeBoxData box;
    box.AddPrizeBoxItem(bomb.itemID, 5, false);
    const int before = bomb.itemCount;
    game.inventory().AddItemsFromPrizeBox(box);
    EXPECT_EQ(bomb.itemCount, before + 5);
    // The count is above the normal maximum now. Simply limiting it after the addition would take
    // the prize box's extra charges away again.
    game.inventory().AddPowerUpOfType(BulletBubbleType::Radius, 1);
    EXPECT_EQ(bomb.itemCount, before + 5) << "adding never takes away";
    game.inventory().OnPowerUpUsed(bomb);
    EXPECT_EQ(bomb.itemCount, before + 4) << "a shot costs one charge";
}

TEST(Inventory, TurnsProgressIntoCharges)
{
    SessionFixture game;
    game.session().DealGame(9);
    game.Step();
    BubblePowerUpItemData& bomb = *game.inventory().GetPowerUpDataForType(BulletBubbleType::Radius);
    // The charge needed depends on the level in play, which is why a game is dealt first.
    const int needed = bomb.powerUpDefinitionData()->chargeNeeded(BubbleGameLogic::instance->LevelIndex());
    // Each full measure of progress turns into a charge and the rest is kept: 1.5 measures from 0
    // charges give 1 charge and half a measure. From 1 charge the same progress reaches 2, where
    // the bomb is full and the remaining half is dropped.
    const struct {
        int charges;
        float progress;
        int chargesAfter;
        float progressAfter;
    } examples[] = {
        {0, 0.5f * needed, 0, 0.5f * needed},
        {0, 1.5f * needed, 1, 0.5f * needed},
        {1, 1.5f * needed, 2, 0}, // a full one banks nothing
    };
    for (const auto& example : examples) {
        // The count has to be set first, because setting the progress is what turns it into
        // charges.
        bomb.SetCurrentChargeCount(example.charges);
        bomb.SetCurrentChargeProgress(example.progress);
        EXPECT_EQ(bomb.itemCount, example.chargesAfter);
        EXPECT_FLOAT_EQ(bomb.currentChargeProgress, example.progressAfter);
    }
}

TEST(Inventory, AddsUpTimesOfUnlimitedUse)
{
    Clock::Set(DateTime(2026, 5, 1, 12, 0, 0, DateTime::Kind::Utc));
    SessionFixture game;
    BubbleInventoryManager& inventory = game.inventory();
    const int itemID = inventory.GetItemIDForPreLevelBoosterType(BOOSTER);
    EXPECT_FALSE(inventory.IsBoosterInfinite(BOOSTER));
    // With true as the last argument the 60 counts minutes of unlimited use, not boosters.
    inventory.AddCountForItemID(itemID, 60, true);
    Clock::Advance(TimeSpan::FromSeconds(600));
    // The second hour is added to what is left of the first: 50 + 60 = 110 minutes remain after
    // the ten that passed, while the total duration is 120.
    inventory.AddCountForItemID(itemID, 60, true);
    EXPECT_EQ(inventory.GetTotalSecondsRemainingForUnlimitedBooster(BOOSTER), 110 * 60);
    EXPECT_EQ(inventory.GetTotalMinutesDurationForUnlimitedBooster(BOOSTER), 120);

    // The game that began with it keeps it to its end.
    inventory.UpdateCurrentInfinitePreLevelBoostersForNewGame();
    // One minute more than was left. The time is used up, but the running game still holds the
    // booster, so the answer is 0. Once that game has ended it is -1, which stands for no
    // unlimited use.
    Clock::Advance(TimeSpan::FromSeconds(111 * 60));
    EXPECT_EQ(inventory.GetTotalSecondsRemainingForUnlimitedBooster(BOOSTER), 0);
    inventory.UpdateCurrentInfinitePreLevelBoostersForGameEnd();
    EXPECT_EQ(inventory.GetTotalSecondsRemainingForUnlimitedBooster(BOOSTER), -1);
    // Later tests would otherwise go on with the clock set here.
    Clock::Release();
}

TEST(Inventory, TakesABoosterAtTheDealAndAddsItsShots)
{
    SessionFixture game;
    BubblePreLevelBoosterItemData& booster = *game.inventory().GetPreLevelBoosterItemDataForType(BOOSTER);
    game.session().DealGame(3);
    game.Step();
    // Measured without the booster on the same session, so the second deal can be compared with it
    // whatever number of shots the level gives.
    const int plain = game.session().CurrentNumOfBullets();
    booster.SetBoosterCount(2);
    booster.isCurrentlyActive = true;
    game.session().DealGame();
    game.Step();
    EXPECT_EQ(game.session().CurrentNumOfBullets(),
              plain + game.inventory().GetPreLevelBoosterDefinitionDataForType(BOOSTER)->boosterExtraShots);
    EXPECT_EQ(booster.itemCount, 1);
}

TEST(Inventory, SellsNothingToAFullStock)
{
    SessionFixture game;
    const auto& definition = *game.inventory().GetPreLevelBoosterDefinitionDataForType(BOOSTER);
    // The stock is filled to the limit first, so the purchase has to be refused and the 200 coins
    // of a new session must stay untouched.
    game.inventory().SetPreLevelBoosterAmount(BOOSTER, BubblePreLevelBoosterItemData::MAX_BOOSTER_COUNT);
    EXPECT_FALSE(game.inventory().TryPurchasePreLevelBooster(BOOSTER, definition, 50, 0));
    EXPECT_EQ(game.inventory().GetCurrentCoinCount(), 200);
}

TEST(Inventory, TakesOverWhatOlderVersionsStored)
{
    KESDictionaryStorage old;
    old.SetInt("SoftCurrencyAmount", 345);
    // Each value in these dictionaries is itself JSON packed into a string, so it has to be parsed
    // twice.
    old.SetString("PlayerPowerups",
                  R"({"Radius":"{\"CurrentChargeCount\":2,\"receivedFreePowerUp\":true}"})");
    old.SetString("PlayerBoosters",
                  R"({"FireFlies":"{\"CurrentCount\":1200,\"BoosterType\":\"FireFlies\"}"})");
    const auto local = [](int hour, int minute) {
        return DateTime(2026, 5, 1, hour, minute, 0, DateTime::Kind::Local);
    };
    Clock::Set(DateTime(2026, 5, 1, 12, 0, 0, DateTime::Kind::Utc));
    // The stored times are local to wherever the player was, so what counts is their distance from
    // the last clock reading. Item 14 ran until 7:10 and the clock was read at 7:00, which leaves
    // 10 minutes whatever the zone is now.
    old.SetDateTime("ClockLastRead", local(7, 0)); // in another time zone
    old.SetDateTime("ITEM_LIMITED_TIME_DATE_14", local(7, 10));
    old.SetInt("ITEM_LIMITED_TIME_TOTAL_DURATION_14", 15);
    // Item 13 ran out at 6:50, ten minutes before the last reading, so the active flag stored with
    // it must not survive the load.
    old.SetDateTime("ITEM_LIMITED_TIME_DATE_13", local(6, 50));
    old.SetBool("ITEM_13IsActiveBooster", true); // since it was unlimited
    SessionFixture game(&old);
    EXPECT_FALSE(
        game.inventory().IsPreLevelBoosterActive(game.inventory().GetPreLevelBoosterTypeForItemID(13)));
    EXPECT_EQ(
        game.inventory().GetTotalSecondsRemainingForUnlimitedBooster(BubblePreLevelBoosterType::FireFlies),
        10 * 60);
    Clock::Release();
    EXPECT_EQ(game.inventory().GetCurrentCoinCount(), 345);
    EXPECT_EQ(game.inventory().GetCurrentPowerUpChargeCount(BulletBubbleType::Radius), 2);
    BubblePreLevelBoosterItemData& fireflies =
        *game.inventory().GetPreLevelBoosterItemDataForType(BubblePreLevelBoosterType::FireFlies);
    EXPECT_EQ(fireflies.itemCount, 1200);
    // Taking one away must give 1199 and not drop the count to today's maximum.
    fireflies.AddBoosterCount(-1);
    EXPECT_EQ(fireflies.itemCount, 1199) << "more than can be had today, but nobody loses them";
}

TEST(Inventory, WelcomesPlayersOfOlderVersionsWithEachBoosterOnce)
{
    // The old value is kept and restored at the end, since other tests read the same device facts.
    const std::string version = std::exchange(DeviceFacts::Current().appVersion, "1.5.0");
    KESAppSessionInfo::lastAppVersionRan = "1.4.2";
    KESDictionaryStorage old;
    old.SetInt("HighestLevelIndex", 14); // the first with extra shots
    std::unique_ptr<KESDictionaryStorage> save;
    // The first start loads the old data and the second loads what the first one saved. The count
    // has to be 2 both times; a gift repeated at the second start would show as more.
    for (int start = 0; start < 2; ++start) {
        SessionFixture game(start == 0 ? &old : save.get());
        BubbleInventoryManager& inventory = game.inventory();
        EXPECT_EQ(inventory.GetCountForPreLevelBoosterType(BubblePreLevelBoosterType::ThirdBubbleSwap), 2);
        EXPECT_EQ(inventory.GetCountForPreLevelBoosterType(BOOSTER), 0);
        EXPECT_TRUE(inventory.ShouldShowPreLevelBoosterFTUEForType(BOOSTER)) << "it brings its own gift";
        save = game.Save();
    }
    KESAppSessionInfo::lastAppVersionRan.clear();
    DeviceFacts::Current().appVersion = version;
}

TEST(Inventory, ReadsHowOftenPowerUpsWereUsed)
{
    // Types are stored by name or by number, and an unknown name is passed over without an error.
    // Text that is cut off, or a list in place of an object, logs one error and leaves the count
    // at 0.
    const struct {
        const char* stored;
        int bombs;
        int errors;
    } examples[] = {
        {R"({"Radius":3,"Laser":1})", 3, 0},
        {R"({"1":4,"SomethingNewer":1})", 4, 0}, // a bomb by its number
        {"", 0, 0},                              // a new player
        {R"({"Radius":)", 0, 1},
        {"[3]", 0, 1},
    };
    ExpectError("Deserialization process failed");
    for (const auto& example : examples) {
        SCOPED_TRACE(example.stored);
        SessionFixture game;
        KESDictionaryStorage save;
        save.SetString("PowerupAnalytics", example.stored);
        int errors = 0;
        const Listener<const std::string&> onError([&errors](const std::string&) { ++errors; });
        KESLogger::onErrorLogged += onError;
        game.inventory().LoadMyData(save);
        // The listener refers to the local errors counter, so it has to be removed before this
        // round of the loop ends.
        KESLogger::onErrorLogged -= onError;
        EXPECT_EQ(game.inventory().GetPowerUpUsageCountForCurrentLevel(BulletBubbleType::Radius),
                  example.bombs);
        EXPECT_EQ(errors, example.errors);
    }
}

TEST(PrizeBoxes, StandAtTheSamePlacesForEveryone)
{
    SessionFixture game;
    const auto placesOf = [](BubblePrizeBoxSchedule& schedule) {
        std::vector<int> places;
        for (int level = 0; level < 400; ++level)
            if (schedule.IsPrizeBoxAtLevelIndex(level))
                places.push_back(level);
        return places;
    };
    BubblePrizeBoxSchedule schedule;
    schedule.LoadRemoteConfigDataForPrizeBoxValidation();
    EXPECT_TRUE(placesOf(schedule).empty()) << "switched off until the server says otherwise";
    EXPECT_EQ(schedule.GetNextLevelIndexWithPrizeBox(), -1);

    const GivenRemoteValues remote({{"prize_boxes_enabled", true}});
    // The schedule takes in remote values when this is called, so it has to be called again after
    // they change.
    schedule.LoadRemoteConfigDataForPrizeBoxValidation();
    const std::vector<int> places = placesOf(schedule);
    // Gaps of at most 15 from level 73 on give at least 22 boxes below 400, the last of them at
    // 388 or later. The assertion also keeps front() from being called on an empty list.
    ASSERT_GT(places.size(), 20u);
    EXPECT_EQ(places.front(), 73);
    for (std::size_t i = 1; i < places.size(); ++i) {
        EXPECT_GE(places[i] - places[i - 1], 10);
        EXPECT_LE(places[i] - places[i - 1], 15);
    }
    BubblePrizeBoxSchedule another;
    another.LoadRemoteConfigDataForPrizeBoxValidation();
    EXPECT_EQ(another.GetNextLevelIndexWithPrizeBox(), 73);
    // Neither a draw from the shared generator nor an earlier question to the schedule may move
    // the boxes.
    Random::Shared().Next();
    EXPECT_EQ(placesOf(another), places);

    const BubblePrizeBoxData box = *schedule.GetPrizeBoxAtLevelIndex(73);
    EXPECT_EQ(box.GetItemDataList().size(), 2u);
    EXPECT_GE(box[game.inventory().CoinItemId()]->count, 50);
}

} // namespace
} // namespace vorpex
