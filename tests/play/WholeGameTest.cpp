/*
 * Plays the whole program from an empty save folder and checks what survives a restart. Each test
 * runs one game after another on the same folder, and the inner blocks make sure that one has
 * ended before the next begins. Some runs are killed, so only what was already written counts, and
 * others are closed as usual. The clock, the random seed and the settings are shared by the whole
 * process, which is why tests that change them set them before the game starts.
 */
#include "core/ui/KESUIManager.h"
#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/records/IVorpexSerializable.h"
#include "game/app/BubbleAppManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/level/LevelStartController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleScore.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/device/Crypto.h"
#include "platform/device/Settings.h"
#include "play/RunningGame.h"
#include "support/LoggedEvents.h"
#include "support/TemporaryFolder.h"

namespace vorpex
{
namespace
{

/// What a player would miss if a restart lost it.
std::string WhereThePlayerIs()
{
    const BubbleGameLogic& session = RunningGame::session();
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    std::string text = Format("level {0} of {1}, {2} shots, score {3}, {4} coins\n", session.LevelIndex() + 1,
                              session.HighestUnlockedLevelIndex() + 1, session.CurrentNumOfBullets(),
                              session.Score().currentTotalScore(), inventory.GetCurrentCoinCount());
    inventory.ForEachPowerUpType([&](BulletBubbleType type) {
        text += Format("{0}: {1}\n", type, inventory.GetPowerUpDataForType(type)->totalCurrentCharge());
    });
    // The board and the current bullet go in as complete JSON, so a single changed bubble makes
    // the texts differ.
    return text + SaveDataToJson(*session.ActiveBoardModel()) + SaveDataToJson(*session.CurrentBulletModel());
}

TEST(WholeGame, TheTutorialsAndASampleArePlayedAlthoughItIsKilledInTheMiddleOfALevel)
{
    const TemporaryFolder saves;
    // Captures from before the first start, so the check at the end covers both runs.
    const LogCapture log;
    Clock::Set(DateTime(2024, 5, 17, 20, 15, 0));
    EngineHost::Current().random.Seed(11);

    // An index, so this is the tenth level.
    constexpr int LEVEL_OF_RESTART = 9;
    std::string before;
    {
        RunningGame game(saves);
        const BubbleGameLogic& session = game.session();
        EXPECT_EQ(session.LevelIndex(), 0) << "a new player begins with the first level";
        // Stops after two shots and only when the next is possible, so the level is under way and
        // the board is at rest.
        game.PlayUntil(
            [&] {
                return session.LevelIndex() == LEVEL_OF_RESTART && session.TotalNumShotsUsed() == 2 &&
                       session.CanShoot();
            },
            3000);
        for (int frame = 0; frame < 30; ++frame) // a save may wait for a second
            game.Frame();
        game.KeepPicture("play before a restart");
        // Taken before the kill and after the last save, so it describes exactly what the next run
        // should find.
        before = WhereThePlayerIs();
        game.Kill();
    }
    RunningGame game(saves);
    game.KeepPicture("play after a restart");
    EXPECT_EQ(WhereThePlayerIs(), before);

    LoggedEvents events;
    // The remaining tutorials; then a challenge, a new kind, and both sides of a collection's end.
    for (const int number : {10, 11, 13, 18, 28, 38, 48, 50, 112, 300, 301, 600}) {
        SCOPED_TRACE(number);
        BubbleGameLogic& session = game.session();
        // A won level has already led to the next one. So 11 follows 10 and 301 follows 300
        // without being dealt, while 13 has to be dealt after 11.
        if (session.LevelIndex() != number - 1) {
            // Lets the level that has just opened finish its introduction before another one
            // replaces it.
            game.PlayUntil([&] { return session.CanShoot(); });
            session.DealGame(number - 1, true);
        }
        // The index changes only when the level has been left. The 3000 are seconds of game time,
        // not of real time.
        game.PlayUntil([&] { return session.LevelIndex() != number - 1; }, 3000);
        EXPECT_EQ(session.LevelIndex(), number) << "the next level follows a won one";
        EXPECT_GT(session.LevelSagaData().GetStarCountForLevel(number), 0);
    }
    const std::vector<std::string> logged = events.Take();
    for (const std::string popup : {"Level Start", "Results", "PrizeBoxSagaMap", "DailyBonus"})
        EXPECT_NE(std::ranges::find(logged, "PopupShown: " + popup), logged.end()) << popup;
    Clock::Release();
    // On a failure the whole log is shown, since the word alone wouldn't tell what went wrong.
    EXPECT_EQ(log.Text().find("error"), std::string::npos) << log.Text();
}

TEST(WholeGame, ALostLevelStaysLostWhenTheProgramIsKilled)
{
    const TemporaryFolder saves;
    Clock::Set(DateTime(2024, 5, 17, 20, 15, 0));
    EngineHost::Current().random.Seed(11);
    {
        RunningGame game(saves);
        BubbleGameLogic& session = game.session();
        while (session.IsGameInProgress()) {
            // Also ends when the game is over. After the last shot CanShoot() stays false, and the
            // wait would run into its time limit and throw.
            game.WaitUntil([&] { return session.CanShoot() || !session.IsGameInProgress(); });
            if (session.CanShoot())
                session.LaunchBullet(
                    std::make_shared<BoardActionBubbleLaunch>(session.CurrentBulletModel(), -20.0f));
        }
        // Makes sure that the level ended because the shots ran out and wasn't won by chance.
        ASSERT_EQ(session.CurrentNumOfBullets(), 0);
        for (int frame = 0; frame < 35; ++frame) // a save may wait for a second
            game.Frame();
        ASSERT_FALSE(session.IsGameInProgress());
        game.Kill();
    }
    // A new run on the same folder begins the level afresh. A count above 0 would mean that it had
    // resumed the lost one.
    EXPECT_EQ(RunningGame(saves).session().TotalNumShotsUsed(), 0) << "the last shot can't be had again";
    Clock::Release();
}

TEST(WholeGame, ComesBackToTheMapWithThePopupThatWasOpen)
{
    const TemporaryFolder saves;
    // Looks the popup up anew each time, because a pointer from one run is worthless in the next.
    const auto popup = [] { return KESUIManager::instance->GetShowingUI<LevelStartController>(); };
    {
        RunningGame game(saves);
        game.PlayUntil([&] { return popup() != nullptr; });
    }
    {
        RunningGame game(saves);
        EXPECT_TRUE(BubbleScreenController::instance()->IsSagaMapCurrent());
        ASSERT_TRUE(popup());
        EXPECT_EQ(popup()->LevelIndex(), 1);
        // Dismissed before this run closes, so the third one must come back without it.
        KESUIManager::instance->DismissAllViewsImmediately();
    }
    RunningGame game(saves);
    EXPECT_FALSE(popup());
    // The player taps by itself here, and 20 seconds are enough to open the level from the map.
    game.PlayUntil([&] { return game.session().IsGameInProgress(); }, 20);
    EXPECT_EQ(game.session().LevelIndex(), 1) << "by a tap on its node";
}

TEST(WholeGame, GivesBackWhatALinkOfTheSupportLists)
{
    const std::string salt = "0123456789abcde";
    Settings::Shared().Set("restore", JsonObject{{"dataSalt", salt}});
    // The hash covers the plain data and the salt. Only the bar is encoded in the link, and it has
    // to be decoded again before the hash can match.
    const auto linkFor = [&salt](const std::string& data) {
        return "vorpex://launch?mrst=" + ReplaceAll(data, "|", "%7C") + "&mrsth=" + Md5Hex(data + salt);
    };
    const auto coins = [] { return BubbleInventoryManager::instance->GetCurrentCoinCount(); };

    const TemporaryFolder saves;
    // No game is running yet, so the data has to be kept until one starts. The 100 then come on
    // top of a new player's 200.
    BubbleAppManager::AttemptMultiRestoreFromUrl(linkFor("c:100"));
    const RunningGame game(saves);
    EXPECT_EQ(coins(), 300) << "it waits for the game to start";

    const LogCapture log;
    const int rainbows =
        BubbleInventoryManager::instance->GetCurrentPowerUpChargeCount(BulletBubbleType::Rainbow);
    // The 20 coins and the three rainbows count, but "coins:5" adds nothing: the sum is 320 and
    // not 325. The empty log shows that it passes without a complaint.
    KESAppManager::instance->LaunchUrl(linkFor("c:20|coins:5|pu2:3"));
    EXPECT_EQ(coins(), 320);
    EXPECT_EQ(BubbleInventoryManager::instance->GetCurrentPowerUpChargeCount(BulletBubbleType::Rainbow),
              rainbows + 3);
    EXPECT_EQ(log.Text(), "");
    // This hash was made without the salt, so the link is refused and the coins stay as they are.
    KESAppManager::instance->LaunchUrl("vorpex://launch?mrst=c:1000&mrsth=" + Md5Hex("c:1000"));
    EXPECT_EQ(coins(), 320);
    EXPECT_TRUE(log.Contains("hash code does not match"));
    // The settings outlive the test, so the salt is taken out for the tests that follow.
    Settings::Shared().Set("restore", JsonObject());
}

} // namespace
} // namespace vorpex
