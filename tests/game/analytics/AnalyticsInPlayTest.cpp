// What the services receive from the running game.
#include "core/app/KESAppSessionInfo.h"
#include "game/ads/BubbleAdManager.h"
#include "game/analytics/BubbleAnalyticsManager.h"
#include "game/analytics/events/LevelEvents.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/SessionFixture.h"
#include "platform/device/DeviceFacts.h"
#include "play/RunningGame.h"
#include "services/support/KESCustomerServiceManager.h"
#include "support/Folders.h"
#include "support/LoggedEvents.h"
#include "support/ReceivedEvents.h"
#include "support/TemporaryDataFolder.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::StartsWith;

// Runs the whole game on a folder of saves that outlives it, so that a test can start it more than
// once and read what each service received.
struct AnalyticsInPlay : testing::Test {
    using enum ReceivedEvents::Service;
    // Members are destroyed only after this body has run, so the game is ended by hand first.
    // Otherwise it would still be running when the clock is released.
    ~AnalyticsInPlay() override
    {
        game.reset();
        Clock::Release();
    }

    void Start()
    {
        // The old game has to be gone before the new run begins, or what it sends on its way out
        // would count for the new one. Leaving this to emplace would be too late, as BeginNewRun
        // comes before it.
        game.reset();
        ReceivedEvents::BeginNewRun();
        game.emplace(saves);
        game->WaitUntil([] { return KESAnalyticsManager::instance->IsInitialized(); });
    }

    /// The record that the event-data service gets for a level's end at this moment.
    Json RecordOfLevelComplete()
    {
        // The record is taken right after logging, so it is the last one in the list. Taking also
        // removes the earlier records of that service.
        LogAnalyticsEvent(BubbleAnalyticEvents::LevelComplete());
        return received.Take(TreasureData).back().parameters;
    }

    TemporaryDataFolder saves;
    ReceivedEvents received;
    std::optional<RunningGame> game;
};

TEST_F(AnalyticsInPlay, AFirstAndASecondStartReachAllServices)
{
    const std::string deviceId = DeviceFacts::Current().deviceId;
    Start();
    EXPECT_THAT(received.TakeNames(Flurry),
                IsSupersetOf({"CurrencyEarned", "initial_scene", "LevelStart", "Start"}));
    EXPECT_THAT(received.TakeCalls(Firebase),
                IsSupersetOf({"user's level_unlocked = 1", "games_dealt_1 {}"}));
    EXPECT_THAT(received.TakeNames(AppsFlyer), ElementsAre("VQID_Set", "games_dealt_1"));
    EXPECT_THAT(received.TakeCalls(CrashReports),
                IsSupersetOf({std::string("[Analytics]: Start"), "TD_UUID = " + deviceId}));
    // The very first record of a new player is the install, with sequence number 0. The number
    // stays a number, while the coins are sent as text.
    const ReceivedEvents::Event install = received.Take(TreasureData).at(0);
    EXPECT_EQ(install.name, "newUserInstall");
    EXPECT_EQ(install.parameters["eventsequence"], Json(0));
    EXPECT_EQ(install.parameters["inv_currency"], Json("200")) << "filled when it is delivered";
    EXPECT_TRUE(install.parameters["previous_session_id"].IsNull());

    JsonObject identifiers;
    KESAnalyticsManager::instance->RegisterUserIdentifiers(identifiers);
    EXPECT_EQ(identifiers,
              (JsonObject{{"GFBAppInstanceID", deviceId}, {"AppsFlyerId", deviceId}, {"TDUUID", deviceId}}));
    // Kept for the second start, whose first record has to name this session as the previous one.
    // It must not be empty, or that comparison would show nothing.
    const Json session = Json(KESCustomerServiceManager::instance->GetCurrMetaData())["TD Session"];
    EXPECT_NE(session.TextOr(""), "");

    // The same saves are used again, so this is a returning player: no install record, nothing for
    // AppsFlyer, and a link back to the first session.
    Start();
    EXPECT_LT(World::Current().Time().sinceStart, 2) << "only the first start waits for attribution";
    EXPECT_THAT(received.TakeNames(AppsFlyer), testing::IsEmpty());
    const ReceivedEvents::Event first = received.Take(TreasureData).at(0);
    EXPECT_EQ(first.name, "initial_scene");
    EXPECT_EQ(first.parameters["previous_session_id"], session);
}

TEST_F(AnalyticsInPlay, RecordsKeepTheirKeysOrderAndKinds)
{
    Start();
    const Json record = RecordOfLevelComplete();
    // Builds one line for each key in the order of the record, with " #" after those whose value
    // is a number. A key that is added, moved or changes its kind therefore shows up as a
    // difference from the file.
    std::string keys;
    for (const auto& [key, value] : *record.AsObject())
        keys += key + (value.IsNumber() ? " #\n" : "\n");
    // In the file, "#" marks the numbers.
    EXPECT_EQ(keys, ReadFile(SourceFolder() / "tests/game/analytics/level-record-keys.txt").value_or(""));
    EXPECT_EQ(record["limit_ad_tracking"], Json("True")) << "inverted";
    // Only the shape can be checked, since the time differs in each run.
    EXPECT_THAT(record["parameter_localtime"].TextOr(""), testing::MatchesRegex("../../20.. ..:..:.."));
    EXPECT_EQ(record["parameter_bubble_complete_pct"], Json("0.00"));
}

TEST_F(AnalyticsInPlay, SomeParametersComeWithTheirOccasion)
{
    Start();
    const Json before = RecordOfLevelComplete();
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    // From here on the test moves the clock itself, so the time left on the booster can be
    // foretold.
    Clock::Set(Clock::UtcNow());
    game->Frame();
    inventory.SetLimitedTimeForInfiniteItem(
        inventory.GetItemIDForPreLevelBoosterType(BubblePreLevelBoosterType::ExtraShots), 30);
    // About a minute and a half of the 30 minutes goes by, which leaves 28.50. The duration stays
    // at 30.00.
    Clock::Advance(TimeSpan::FromSeconds(89.5));
    game->Frame();
    game->session().DealGame(1);
    // Waits for the new level to be in play, because the record describes the level of the moment
    // and its id is compared with the earlier one.
    game->WaitUntil([&] { return game->session().LevelIndex() == 1 && game->session().IsGameInProgress(); });
    BubbleAdManager::gameInstance()->OnContinueGameRewardedVideoShown();

    const Json after = RecordOfLevelComplete();
    EXPECT_EQ(after["parameter_unlimited_booster_type"], Json("ExtraShots"));
    EXPECT_EQ(after["parameter_unlimited_extra_shots_duration"], Json("30.00"));
    EXPECT_EQ(after["parameter_unlimited_extra_shots_time_left"], Json("28.50"));
    EXPECT_EQ(after["parameter_RV_Watched"], Json(1));
    EXPECT_EQ(after["parameter_Reward_Detail"], Json("BUBBLES_3"));
    EXPECT_NE(after["parameter_level_id"], before["parameter_level_id"]);
}

TEST_F(AnalyticsInPlay, WhatTheAdManagerReportsBecomesEvents)
{
    Start();
    // Drops what the start itself sent, so that the names compared below come from the ad
    // manager's reports alone.
    received.Take(AppsFlyer);
    LoggedEvents events;
    KESAdManager& ads = *KESAdManager::instance;
    ads.interstitialAdsShownLifetime = 22;
    ads.onLogAdImpression.Trigger(); // before the first shot
    ads.onPaidAdImpression.Trigger(22);
    // The price is for a thousand views, so 2000 becomes a revenue of 2000 / 1000 = 2 in the
    // af_ad_view event. One report makes two events, one named by td_session_event and one for
    // AppsFlyer.
    ads.onLogAdData.Trigger({{{"td_session_event", "Ad"}, {"price", "2000"}}});
    ads.onLogEventData.Trigger({});
    ads.onLogAdClick.Trigger({"source", "net", "place"});
    EXPECT_EQ(Json(events.Last("AdShown").tdParams)["display_type"], Json("Interstitial"));
    EXPECT_THAT(events.Take(), ElementsAre("imp_22", "paid_imp_22", "Ad: 2000",
                                           "af_ad_view: INT, Unknown, USD, 2., price, 2000",
                                           StartsWith("AdShown: "), "AdClick: source, net, place"));
    // Of the six events logged, only these three go to AppsFlyer.
    EXPECT_THAT(received.TakeNames(AppsFlyer), ElementsAre("imp_22", "paid_imp_22", "af_ad_view"));

    // Once a shot has been fired, the same impression report is logged under another name. The
    // events of the play in between are dropped first.
    game->PlayUntil([&] { return game->session().NumBasicShotsUsed() > 0; });
    events.Take();
    ads.onLogAdImpression.Trigger();
    EXPECT_THAT(events.Names(), ElementsAre("AdAfterGameStart"));
}

TEST_F(AnalyticsInPlay, TheGameGoesOnWhenEveryAnalyticsServiceHangs)
{
    // The settings are made before the start, so the services hang from their first call on.
    for (const char* service :
         {"eventData", "sessionAnalytics", "appAnalytics", "attribution", "crashReports"})
        Settings::Shared().Set(Format("services.{0}.behaviour", service), "hangs");
    Start();
    // Getting here at all shows that neither the start nor the play waits for an answer. Flurry's
    // list stays empty, yet the first move still arrives in the event data.
    game->PlayUntil([&] { return game->session().NumBasicShotsUsed() > 0; });
    EXPECT_THAT(received.TakeNames(Flurry), testing::IsEmpty());
    EXPECT_THAT(received.TakeNames(TreasureData), testing::Contains("LevelFirstMove"));
}

TEST(AnalyticsOfTheSession, ALevelsEventsComeInOrder)
{
    LoggedEvents events;
    SessionFixture game;
    // Read before play begins, because the closing events report the number of shots the level
    // started with, next to the number used.
    const std::string shots = ToText(game.session().CurrentNumOfBullets());
    EXPECT_THAT(
        events.Take(),
        ElementsAre("CurrencyEarned: 200, " +
                        std::string(KESAppSessionInfo::isFreshInstall ? "NewUserRewards" : "UserMigration"),
                    "initial_scene: Game", "LevelStart: 1, " + shots));
    game.PlayToTheEnd();
    const std::string end = Format("1, {0}, {1}", shots, game.session().NumBasicShotsUsed());
    // Last has to be asked before Take, which empties the list. This is the first win, so the
    // level was not won before; the replay below reports "T".
    EXPECT_EQ(Json(events.Last("LevelWon").tdParams)["parameter_previously_won"], Json("F"));
    EXPECT_EQ(Json(events.Last("LevelWon").tdParams)["parameter_bubble_complete_pct"], Json("100.00"));
    EXPECT_THAT(events.Take(), ElementsAre("LevelFirstMove", "LevelWon: " + end, "LevelComplete: " + end,
                                           "LevelComplete1", "CurrencyEarned: 5, CompletedLevel"));

    // Index 0 is the level that was just won, reported as level 1. Leaving it gives a quit and
    // then a completion, even though it was continued with more shots.
    game.session().DealGame(0);
    game.Step();
    game.session().ContinueGameWithMoreBullets(5);
    game.session().AbandonGame();
    EXPECT_EQ(Json(events.Last("LevelQuit").tdParams)["parameter_quittype"], Json("Saga Map"));
    EXPECT_EQ(Json(events.Last("LevelQuit").tdParams)["parameter_previously_won"], Json("T"));
    EXPECT_THAT(events.Names(), ElementsAre("LevelStart", "LevelContinued", "LevelQuit", "LevelComplete"));
    events.Take();

    game.session().DealGame(1);
    game.Step();
    // Ending the game without a win counts as failed. LevelComplete follows here too, so it marks
    // the end of an attempt and not a success.
    game.session().EndTheGame();
    EXPECT_THAT(events.Names(), ElementsAre("LevelStart", "LevelFailed", "LevelComplete"));
}

TEST(AnalyticsOfTheSession, EachDealHasOneFirstMove)
{
    LoggedEvents events;
    // Clears earlier events, fires one shot and tells whether that shot was logged as a first
    // move.
    const auto logsFirstMove = [&events](SessionFixture& game) {
        events.Take();
        game.Shoot(game.BestAim(game.session().CurrentBulletModel()).angle);
        return testing::Value(events.Names(), testing::Contains("LevelFirstMove"));
    };
    // Declared outside the block because the second game reads from it after the first one is
    // gone.
    std::unique_ptr<KESDictionaryStorage> save;
    {
        SessionFixture game;
        game.session().DealGame(20, true);
        EXPECT_TRUE(logsFirstMove(game));
        save = game.Save();
    }
    SessionFixture game(save.get());
    EXPECT_FALSE(logsFirstMove(game)) << "the attempt was only resumed";

    game.session().DealNextGame(false);
    EXPECT_TRUE(logsFirstMove(game)) << "a deal for the goals is a deal like any other";
}

} // namespace
} // namespace vorpex
