// The events whose parameters are worked out, not just passed on.
#include "game/analytics/events/AdEvents.h"
#include "game/analytics/events/AppEvents.h"
#include "game/analytics/events/CrossPromoEvents.h"
#include "game/analytics/events/EconomyEvents.h"
#include "game/analytics/events/GoalEvents.h"
#include "game/analytics/events/ScreenEvents.h"
#include "game/data/BubblePowerUpDefinitionData.h"
#include "game/session/SessionFixture.h"
#include "platform/device/DeviceFacts.h"
#include "support/LoggedEvents.h"

#include <gmock/gmock.h>

namespace vorpex::BubbleAnalyticEvents
{
namespace
{

std::string Written(const auto& parameters)
{
    // Writes the pairs in their given order as one line, so a comparison covers order and kind as
    // well as content. Texts keep their quotes and numbers have none: a text 7 under
    // parameter_goal_id becomes ~goal_id='7'.
    std::string text;
    for (const auto& [key, value] : parameters)
        text += key + "=" + Json(value).Write() + " ";
    return ReplaceAll(ReplaceAll(text, "parameter_", "~"), "\"", "'");
}

/// "~" stands for "parameter_", and texts are in single quotes.
void Check(const auto& event, const char* name, const std::string& treasureData, const std::string& texts)
{
    SCOPED_TRACE(name);
    // Has to exist before the event is logged, since it collects what is logged during its life.
    LoggedEvents events;
    LogAnalyticsEvent(event);
    EXPECT_EQ(Trim(Written(events.Last(name).tdParams)), treasureData);
    EXPECT_EQ(Trim(Written(events.Last(name).texts)), texts);
}

TEST(EventCatalogue, EachServiceGetsItsOwnKeysAndKinds)
{
    Check(SettingSelected("Help"), "SettingSelected", "~settingselection='Help'", "~settingselection='Help'");
    Check(SettingSelected("Sound", "True"), "SettingSelected",
          "~settingselection='Sound' ~settingselectionvalue='True'",
          "~settingselection='Sound' ~settingselectionvalue='True'");
    // The kind of item and the amount are joined into one text, Coin and 100 giving Coin100. The
    // day stays a number for the event data and becomes text for the other services.
    Check(DailyBonusClaimed("Coin", 100, 1), "DailyBonusClaimed",
          "~daily_bonus_collected='Coin100' ~daily_bonus_day=1",
          "~daily_bonus_collected='Coin100' ~daily_bonus_day='1'");

    // The number of games goes into the event data only, and the other services get the goal's
    // keys without the prefix.
    const GoalFacts goal{
        .goalID = 7, .difficulty = "Hard", .isEased = true, .numGamesStartedWhileInProgress = 4};
    Check(GoalCompleted(goal), "GoalCompleted",
          "~goal_games='4' ~goal_id='7' ~difficulty='Hard' ~progression_goaleasetype='eased'",
          "goal_id='7' difficulty='Hard' progression_goaleasetype='eased'");
    // No games were started for this goal, so goal_games is left out instead of being sent as
    // zero. The skipped id repeats the goal's own id and keeps its prefix in both lists.
    Check(GoalReplaced({.goalID = 8, .difficulty = "Easy"}), "GoalReplaced",
          "~goal_id='8' ~difficulty='Easy' ~progression_goaleasetype='uneased' ~skipped_goal_id='8'",
          "goal_id='8' difficulty='Easy' progression_goaleasetype='uneased' ~skipped_goal_id='8'");

    // Holds a number and a null to show how each is passed on. RVFailed turns them into '3' and an
    // empty text everywhere, whereas RVStarted keeps their kinds in the event data.
    const JsonObject video{{"Gained_Reward", 3}, {"Failed_Reason", nullptr}};
    Check(RVFailed(video), "RVFailed", "~Gained_Reward='3' ~Failed_Reason=''",
          "Gained_Reward='3' Failed_Reason=''");
    Check(RVStarted(video), "RVStarted", "~Gained_Reward=3 ~Failed_Reason=null",
          "Gained_Reward='3' Failed_Reason=''");

    // Keys are put into lower case. Where no animation is given, 'Scroll' is filled in, while the
    // 'Bounce' given to the second event stays.
    Check(CrossPromoTrayImpression(EventParameters{{"Top", "Sudoku"}}), "CP_Tray_Impression",
          "~top='Sudoku' ~cp_animation='Scroll'", "");
    Check(CrossPromoResultsTrayImpression(EventParameters{{"cp_animation", "Bounce"}}),
          "CP_Results_Tray_Impression", "~cp_animation='Bounce'", "");

    // The last td_session_event names the event, so it is "Ad" and not "Banner". AdNet and ADNET
    // become one key in lower case, where the later value wins. The global id and the pair without
    // a key are left out.
    Check(TreasureDataAdDataLog({{"td_session_event", "Banner"},
                                 {"AdNet", "First"},
                                 {"vqx_global_id", "secret"},
                                 {"", "nameless"},
                                 {"ADNET", "Second"},
                                 {"td_session_event", "Ad"}}),
          "Ad", "~adnet='Second'", "");
}

TEST(EventCatalogue, PurchasesAndClaimsNameEveryItemOfTheirKind)
{
    Check(CurrencySpent(100, "ContinueLevel"), "CurrencySpent",
          "~num_currency_spent=100 ~currency_location_spent='ContinueLevel'",
          "~num_currency_spent='100' ~currency_location_spent='ContinueLevel'");
    // An empty location is left out. Buying a booster adds a count for every kind of booster, zero
    // for those not bought, but only in the event data.
    Check(CurrencySpent(90, "", BubblePreLevelBoosterType::ExtraShots, 2), "CurrencySpent",
          "~num_currency_spent=90 ~currency_spent_details='ExtraShots' ~third_bubble_swap_claimed=0 "
          "~extra_shots_claimed=2 ~populate_bomb_claimed=0 ~populate_fireflies_claimed=0",
          "~num_currency_spent='90' ~currency_spent_details='ExtraShots'");

    // Buying power-ups follows the same pattern: the kind that was bought has its count, and
    // another kind is present with zero.
    SessionFixture game;
    LoggedEvents events;
    LogAnalyticsEvent(CurrencySpent(150, "InGamePowerUp", BulletBubbleType::Rainbow, 3));
    const Json spent = events.Last("CurrencySpent").tdParams;
    EXPECT_EQ(spent["parameter_rainbow_claimed"], Json(3));
    EXPECT_EQ(spent["parameter_radius_claimed"], Json(0));
    // Drops the purchase, so that the list compared below holds nothing but the claims.
    events.Take();

    // The way of charging decides the second word: DroppedBubbles is reported as FreeCharging and
    // None as CurrencySpent. A claim of several items names the place it came from instead.
    LogAnalyticsEvent(PowerUpClaimed(BulletBubbleType::Laser, PowerUpChargeType::DroppedBubbles, 1));
    LogAnalyticsEvent(PowerUpClaimed(BulletBubbleType::Glitter, PowerUpChargeType::None, 3));
    LogAnalyticsEvent(
        PowerUpClaimed({{BulletBubbleType::Fireball, 2}, {BulletBubbleType::Rainbow, 4}}, "SagaMap"));
    LogAnalyticsEvent(BoosterClaimed(
        {{BubblePreLevelBoosterType::FireFlies, 1}, {BubblePreLevelBoosterType::ExtraShots, 2}},
        "DailyBonus"));
    // The numbers at the end are counts with a fixed place for each kind, whatever the order of
    // the claim. Laser is second, Rainbow third, Glitter fifth and Fireball sixth, so Fireball 2
    // with Rainbow 4 gives 0, 0, 4, 0, 0, 2. Among the boosters ExtraShots is second and FireFlies
    // fourth.
    EXPECT_THAT(events.Take(),
                testing::ElementsAre("PowerUpClaimed: Laser, FreeCharging, 0, 1, 0, 0, 0, 0",
                                     "PowerUpClaimed: Glitter, CurrencySpent, 0, 0, 0, 0, 3, 0",
                                     "PowerUpClaimed: Fireball, Rainbow, SagaMap, 0, 0, 4, 0, 0, 2",
                                     "BoosterClaimed: FireFlies, ExtraShots, DailyBonus, 0, 2, 0, 1"));
}

TEST(EventCatalogue, AnAdsRevenueComesFromItsLastUsablePrice)
{
    // Revenue is the price divided by 1000: 1500 gives 1.5, and a floor of 0.123456 gives
    // 0.00012346 after rounding to five significant digits. Of several prices the last usable one
    // counts, whether price or floor. Zero, negative, unreadable and overflowing ones are passed
    // over, which leaves the floor of 2 and so 0.002. An Internal tier makes the type CP even for
    // a banner, and one "Y" is enough for a click, though an "n" follows.
    const struct {
        const char* why;
        AdData report;
        std::vector<std::string> events;
    } examples[] = {
        {"nothing known", {}, {"af_ad_view: INT, Unknown, USD, 0., None, 0"}},
        {"a price is for a thousand",
         {{"price", "1500"}, {"td_session_event", "Rewarded"}},
         {"af_ad_view: RWD, Unknown, USD, 1.5, price, 1500"}},
        {"with separators",
         {{"price", "$10,000.00"}},
         {"af_ad_view: INT, Unknown, USD, 10., price, $10,000.00"}},
        {"a later floor",
         {{"price", "3"}, {"pricefloor", "0.123456"}},
         {"af_ad_view: INT, Unknown, USD, 0.00012346, floor, 0.123456"}},
        {"unusable prices",
         {{"pricefloor", "2"}, {"price", "0"}, {"price", "-1"}, {"price", "free"}, {"price", "1e999"}},
         {"af_ad_view: INT, Unknown, USD, 0.002, floor, 2"}},
        {"our own ad, clicked",
         {{"tier", "Internal"},
          {"td_session_event", "Banner"},
          {"placementid", "top"},
          {"clicked", "Y"},
          {"clicked", "n"}},
         {"af_ad_click: CP, top", "af_ad_view: CP, top, USD, 0., None, 0"}},
    };
    LoggedEvents events;
    for (const auto& example : examples) {
        // The whole list is compared, so an extra event fails the test too. Only the clicked ad
        // gives two events, the click before the view.
        LogAnalyticsEvent(AppsFlyerAdDataLog(example.report));
        EXPECT_EQ(events.Take(), example.events) << example.why;
    }
}

TEST(EventCatalogue, TheStartTellsWhichOfOurOtherAppsAreInstalled)
{
    // With none of our apps found, nogames is true. These flags go to the event data only, and the
    // other services get just the number of games.
    Check(Start(12, KESAppInstallChecker::GetAppInstallFlags()), "Start",
          "~games='12' ~solitaire='False' ~sudoku='False' ~nogames='True'", "Games='12'");
    // One of our apps and a foreign one: the foreign package changes no flag, while ours sets its
    // own and turns nogames off.
    DeviceFacts::Current().installedPackages = {"example.tarnwick.sudoku", "somebody.else"};
    Check(Start(12, KESAppInstallChecker::GetAppInstallFlags()), "Start",
          "~games='12' ~solitaire='False' ~sudoku='True' ~nogames='False'", "Games='12'");
    // The device facts are shared by all tests of the process, so the list is emptied again for
    // those that follow.
    DeviceFacts::Current().installedPackages.clear();
}

} // namespace
} // namespace vorpex::BubbleAnalyticEvents
