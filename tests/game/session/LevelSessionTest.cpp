/*
 * Plays levels through the game's session and checks what it deals, pays, offers, saves and
 * restores. A SessionFixture starts either as a new player or from a storage that an earlier one
 * saved; several tests damage such a storage in between, to see what survives. Wherever a result
 * depends on the shots dealt, the random numbers are seeded before the fixture is built, because
 * building it already deals a level. After dealing another level, the tests call Step before they
 * shoot. What the player would see is read from the fixture's screens, which record offers,
 * results and failures.
 */
#include "game/ads/BubbleAdManager.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/SessionFixture.h"

#include "core/util/KESUtilData.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BoardPicture.h"
#include "game/board/InstructionPreview.h"
#include "game/data/BubbleDefinitions.h"
#include "game/data/BubbleInstructionPopupDefinitions.h"
#include "game/data/BubbleLevelsManager.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/device/Settings.h"
#include "platform/services/Services.h"
#include "support/AdParams.h"
#include "support/ExpectedErrors.h"
#include "support/Folders.h"
#include "support/Restored.h"

namespace vorpex
{
namespace
{

// The 200 coins are the base of the sums in later tests, such as 205 after a first win.
TEST(LevelSession, DealsTheFirstLevelToANewPlayer)
{
    SessionFixture game;
    EXPECT_TRUE(game.session().IsFirstPlaySession());
    EXPECT_TRUE(game.session().IsGameInProgress());
    EXPECT_TRUE(game.session().AllIntroPopupsComplete());
    EXPECT_EQ(game.session().LevelIndex(), 0);
    EXPECT_TRUE(game.session().CanShoot());
    EXPECT_EQ(game.inventory().GetCurrentCoinCount(), 200);
}

TEST(LevelSession, TheFirstFiftyLevelsCanBePlayedInOrderFromAFreshInstall)
{
    EngineHost::Current().random.Seed(7);
    SessionFixture game;
    constexpr int COUNT = 50; // all tutorials, and the step into the second collection
    int wins = 0;
    // Allows ten attempts for each level on average. If they run out, the loop ends quietly, and
    // the count of wins after it reports the failure.
    for (int attempts = 0; game.session().HighestUnlockedLevelIndex() < COUNT && attempts < 10 * COUNT;
         ++attempts) {
        const int level = game.session().HighestUnlockedLevelIndex();
        SCOPED_TRACE(level + 1);
        // In the first round the fixture has already dealt the level, so it is played as it
        // stands.
        if (!game.session().IsGameInProgress()) {
            game.session().DealGame(level);
            game.Step();
        }
        game.PlayToTheEnd();
        // Buys five more shots for 100 coins as long as the game offers them and the coins last. A
        // declined offer leaves the game in progress, so the attempt has to be ended by hand
        // below.
        while (game.screens.isContinueOffered && game.inventory().TrySpendCoins(100)) {
            game.session().ContinueGameWithMoreBullets(5);
            game.PlayToTheEnd();
        }
        if (game.session().IsGameInProgress())
            game.session().EndTheGame();
        if (game.session().HighestUnlockedLevelIndex() > level) {
            ++wins;
            // Play data are numbered from one, but level indexes from zero: the results of index 0
            // are stored for level 1.
            EXPECT_GT(
                game.session().LevelSagaData().GetPlayDataForLevel(level + 1)->bestPlayResults.scoreEarned,
                0);
        }
        game.Step();
        ASSERT_FALSE(HasFailure());
    }
    // The level played is the highest one unlocked, so each win may open just one more. A win that
    // opened two would leave this count short.
    EXPECT_EQ(wins, COUNT);
    EXPECT_EQ(game.screens.resultsShown, COUNT);
}

TEST(LevelSession, PaysForTheHighestLevelOnly)
{
    EngineHost::Current().random.Seed(7);
    SessionFixture game;
    // The first round wins level 0 and raises the coins from 200 to 205. The second wins it again,
    // and both the coins and the highest level must stay as they are. The seed makes sure that the
    // first attempt is a win.
    for (int time = 0; time < 2; ++time) {
        game.PlayToTheEnd();
        ASSERT_EQ(game.session().HighestUnlockedLevelIndex(), 1);
        EXPECT_EQ(game.inventory().GetCurrentCoinCount(), 205);
        game.session().DealGame(0);
        game.Step();
    }
}

TEST(LevelSession, OffersToContinueFromTheFourteenthLevelOn)
{
    EngineHost::Current().random.Seed(7);
    SessionFixture game;
    auto& ads = SceneObject::Create("Ads").AddComponent<BubbleAdManager>();
    const auto wasteAllShots = [&game] {
        // If a shot fails fatally, the number of bullets may no longer go down, and without the
        // second condition the loop would not end.
        while (game.session().CurrentNumOfBullets() > 0 && !testing::Test::HasFatalFailure())
            game.Shoot(-17);
    };
    // Index 12 is the thirteenth level, the last one that fails at once when the shots run out.
    // Index 13 is the first with an offer.
    game.session().DealGame(12);
    game.Step();
    wasteAllShots();
    EXPECT_FALSE(game.screens.isContinueOffered);
    EXPECT_EQ(game.screens.levelsFailed, 1);

    game.session().DealGame(13);
    game.Step();
    wasteAllShots();
    EXPECT_TRUE(game.screens.isContinueOffered);
    EXPECT_TRUE(game.screens.isVideoOffered);
    // Tells the ad manager that this attempt has had its video. The next time the shots run out,
    // the offer to continue must come without one.
    ads.OnContinueGameRewardedVideoShown();
    game.session().ContinueGameWithMoreBullets(3);
    EXPECT_EQ(game.session().CurrentNumOfBullets(), 3);
    wasteAllShots();
    EXPECT_FALSE(game.screens.isVideoOffered) << "one for each attempt";
    EXPECT_TRUE(game.session().IsGameInProgress()) << "the player still decides";
    EXPECT_EQ(game.screens.levelsFailed, 1);
}

/// The board and everything that decides how the game goes on.
std::string StateOf(SessionFixture& game)
{
    BubbleGameLogic& session = game.session();
    // Near the end of a level there may be no second shot, or none at all; these are written as a
    // dash instead of being read through a null pointer.
    const auto text = [](const BulletBubblePtr& bullet) { return bullet ? SaveDataToJson(*bullet) : "-"; };
    return SaveDataToJson(*session.ActiveBoardModel()) + text(session.CurrentBulletModel()) +
           text(session.SecondBulletModel()) +
           Format(" {0} shots, score {1}, {2} stars, {3} coins", session.CurrentNumOfBullets(),
                  session.Score().currentTotalScore(), session.Score().GetCurrentStarCount(),
                  game.inventory().GetCurrentCoinCount());
}

TEST(LevelSession, GoesOnFromEverySaveToTheSameEnd)
{
    // The unbroken game, with a save after each shot.
    std::vector<std::unique_ptr<KESDictionaryStorage>> saves;
    std::vector<float> angles;
    std::vector<std::string> states;
    {
        EngineHost::Current().random.Seed(3);
        SessionFixture game;
        while (game.session().IsGameInProgress()) {
            // Saved before the shot, so saves[n] is the game as it was before shot n, and
            // states[n] is what that shot made of it.
            saves.push_back(game.Save());
            // Aiming and shooting are seeded apart, since the search for the best aim may use up
            // random numbers and the replay below doesn't search. The first shot is aimed with
            // seed 0 and fired with seed 1, because the angle has been added in between. The
            // replay fires its shot 0 with seed 0 + 1 as well.
            EngineHost::Current().random.Seed(angles.size());
            angles.push_back(game.BestAim(game.session().CurrentBulletModel()).angle);
            EngineHost::Current().random.Seed(angles.size());
            game.Shoot(angles.back());
            ASSERT_FALSE(HasFailure());
            states.push_back(StateOf(game));
        }
    }
    // Each save is played on to the end, so an unbroken game of 10 shots is followed by 55
    // replayed ones. A value missing from the save may show only some shots later, which a single
    // shot after each save would not find.
    for (std::size_t start = 0; start < saves.size(); ++start) {
        SCOPED_TRACE(Format("after {0} shots", start));
        SessionFixture game(saves[start].get());
        for (std::size_t shot = start; shot < angles.size(); ++shot) {
            ASSERT_TRUE(game.session().IsGameInProgress());
            EngineHost::Current().random.Seed(shot + 1);
            game.Shoot(angles[shot]);
            ASSERT_EQ(StateOf(game), states[shot]);
        }
        EXPECT_FALSE(game.session().IsGameInProgress());
    }
}

TEST(LevelSession, SurvivesASaveWithDamagedBoards)
{
    std::unique_ptr<KESDictionaryStorage> save;
    {
        SessionFixture game;
        game.inventory().AddCoins(50);
        save = game.Save();
    }
    // One text breaks off in the middle and the other was no JSON to begin with. Only the attempt
    // is lost by this: the highest level and the 250 coins, 200 and the 50 added above, have to
    // come through.
    save->SetString("BoardModel", "{\"bub");
    save->SetString("CurrLevelStartState", "nonsense");
    save->SetInt("HighestLevelIndex", 12);
    ExpectError("Exception while deserializing json string");
    ExpectError("The saved attempt is damaged");
    SessionFixture game(save.get());
    EXPECT_FALSE(game.session().IsGameInProgress());
    EXPECT_EQ(game.session().HighestUnlockedLevelIndex(), 12);
    EXPECT_EQ(game.inventory().GetCurrentCoinCount(), 250);
    // The damage must not stick: a level dealt afterwards can be played.
    game.session().DealGame(12);
    game.Step();
    EXPECT_TRUE(game.session().CanShoot());
}

TEST(LevelSession, DealsNoLevelThatWouldReachBeyondTheScreen)
{
    SessionFixture game;
    // The trial level is static and would reach into the tests that follow, so its old value is
    // put back when this goes out of scope.
    const Restored before(BubbleLevelsManager::trialLevel);
    JsonObject level = *Json::Parse(game.session().GetGameLevelData(0)).AsObject();
    for (const int columns : {0, 5, 11}) {
        // Everything else is as in the first level, so the number of columns alone decides. With
        // 11 the level loads, and with 0 or 5 no level may be returned.
        level["numCols"] = columns;
        BubbleLevelsManager::trialLevel = Json(level).Write();
        EXPECT_EQ(game.session().GetGameLevel(0) != nullptr, columns == 11) << columns;
    }
}

TEST(LevelSession, TakesNoSecondBoosterForAnAttemptThatItGaveUp)
{
    constexpr auto EXTRA = BubblePreLevelBoosterType::ExtraShots;
    std::unique_ptr<KESDictionaryStorage> save;
    {
        SessionFixture game;
        BubblePreLevelBoosterItemData& booster = *game.inventory().GetPreLevelBoosterItemDataForType(EXTRA);
        // Dealing the level with the active booster takes one of the three. The restored game has
        // to give that attempt up, and dealing the same level again must not take another, so two
        // are left.
        booster.SetBoosterCount(3);
        booster.isCurrentlyActive = true;
        game.session().DealGame(20);
        game.Step();
        save = game.Save();
    }
    // A negative number of shots spoils the attempt but not the inventory, which still holds the
    // two boosters.
    save->SetInt("NumBullets", -5);
    ExpectError("\"NumBullets\" is ignored");
    ExpectError("The saved attempt is damaged");
    SessionFixture game(save.get());
    game.session().DealGame(20);
    game.Step();
    EXPECT_EQ(game.inventory().GetPreLevelBoosterItemDataForType(EXTRA)->itemCount, 2);
}

TEST(LevelSession, LoadsAnotherShotInPlaceOfADamagedOne)
{
    // The first game is gone at the end of this statement, before the second is built. The storage
    // lives on by itself.
    const std::unique_ptr<KESDictionaryStorage> save = SessionFixture().Save();
    save->SetString("CurrentBullet", "{\"nobody\"");
    SessionFixture game(save.get());
    // Unlike a damaged board, a damaged shot doesn't cost the player the attempt, as another can
    // take its place.
    EXPECT_TRUE(game.session().IsGameInProgress());
    EXPECT_TRUE(game.session().CanShoot());
}

TEST(LevelSession, DealsANewPlayerTheShotsThatEachLevelWasBalancedWith)
{
    SessionFixture game;
    // A new player has no record yet that could shift the difficulty, so the number from the
    // level's own data must come out unchanged.
    for (int index = 0; index < game.session().GetNumLevels(); ++index) {
        const Json level = Json::Parse(game.session().GetGameLevelData(index));
        ASSERT_EQ(BubbleDynamicDifficultyManager::instance->GetMovesForLevel(index),
                  level["numBullets"].IntOr(0))
            << "level " << index + 1;
    }
}

TEST(LevelSession, DealsTheBestPlayerEnoughShotsForEveryLevel)
{
    SessionFixture game;
    BubbleDynamicDifficultyManager& difficulty = *BubbleDynamicDifficultyManager::instance;
    // Ten records far below the expected number of moves push the difficulty towards its hardest,
    // where levels get the fewest shots.
    for (int win = 0; win < 10; ++win)
        difficulty.RecordMovesNeeded(0, -100);
    const std::vector<std::string> solutions =
        Split(ReadFile(SourceFolder() / "assets/design/library/solutions.txt").value(), '\n');
    for (int index = 0; index < game.session().GetNumLevels(); ++index) {
        SCOPED_TRACE(index + 1);
        // The file has one line for each level, and the colons in it are counted as the shots of a
        // known solution. A line with 14 of them calls for at least 14 shots. If the file has too
        // few lines, at() throws.
        EXPECT_GE(difficulty.GetMovesForLevel(index), std::ranges::count(solutions.at(index), ':'));
        EXPECT_GE(difficulty.GetMovesForLevel(index), 5) << "a shorter attempt never counts as a loss";
    }
}

TEST(LevelSession, FindsTheLevelToPlay)
{
    SessionFixture game;
    ASSERT_EQ(game.session().GetNumLevels(), 600);
    // The service counts levels from one, so "ReplaceLevel3" set to 8 turns index 2 into index 7.
    const GivenAdParams adParams({{"ReplaceLevel3", 8}, {"ReplaceLevel4", 600}});
    const struct {
        const char* why;
        int asked;
        int played;
    } examples[] = {
        {"as asked", 1, 1},
        {"the levels repeat after the last", 600, 400},
        {"and for ever", 805, 405},
        {"the advertising service puts another in its place", 2, 7},
        {"but none that it doesn't know", 3, 3},
    };
    for (const auto& example : examples)
        EXPECT_EQ(game.session().GetActualLevelIndex(example.asked), example.played) << example.why;
}

TEST(LevelSession, DealsTheNextLevelOnlyAsFarAsThePlayerHasCome)
{
    SessionFixture game;
    // Sets how far the player has come. The rows below run in order on this one game and build on
    // each other's progress: that 600 can be dealt to a player in the fifth row is owed to the
    // tester in the fourth.
    game.session().DealGame(5);
    const struct {
        const char* why;
        int from;
        bool isTester;
        int dealt;
    } examples[] = {
        {"the next one", 2, false, 3},
        {"the highest isn't won yet", 5, false, 5},
        {"testers go on", 5, true, 6},
        {"past the library's last level, too", 599, true, 600},
        {"where players don't go back to the first", 599, false, 600},
        {"nor from further on", 600, false, 600},
    };
    for (const auto& example : examples) {
        game.session().DealGame(example.from);
        game.session().DealNextGame(example.isTester);
        EXPECT_EQ(game.session().LevelIndex(), example.dealt) << example.why;
        EXPECT_FALSE(game.session().IsReplayingGame()) << example.why;
    }
}

TEST(LevelSession, GivesBackTheShotThatAPowerUpDisplaced)
{
    SessionFixture game;
    game.session().DealGame(9);
    game.Step();
    // Kept as a pointer, so that the comparison further down asks for the very same bubble and not
    // merely for one of the same kind.
    const BulletBubblePtr displaced = game.session().CurrentBulletModel();
    const int bullets = game.session().CurrentNumOfBullets();

    game.session().OnPowerUpToggled(true, BulletBubbleType::Radius);
    EXPECT_EQ(game.session().CurrentBulletModel()->GetBulletType(), BulletBubbleType::Radius);
    const auto save = game.Save();
    // The save holds the shot that was put aside, so a game restored from it starts as if the
    // power-up had not been loaded.
    EXPECT_EQ(save->GetString("CurrentBullet"), SaveDataToJson(*displaced))
        << "a save never holds a loaded power-up";
    game.session().OnPowerUpToggled(false, BulletBubbleType::Radius);
    EXPECT_EQ(game.session().CurrentBulletModel(), displaced);

    const int charges = game.inventory().GetCurrentPowerUpChargeCount(BulletBubbleType::Radius);
    // Without a charge the shot below couldn't be a power-up, and the checks after it would say
    // nothing about one.
    ASSERT_GT(charges, 0);
    game.session().OnPowerUpToggled(true, BulletBubbleType::Radius);
    game.Shoot(-90);
    EXPECT_EQ(game.session().CurrentNumOfBullets(), bullets) << "power-ups cost no shot";
    EXPECT_EQ(game.inventory().GetPowerUpUsageCountForCurrentLevel(BulletBubbleType::Radius), 1);
    EXPECT_FALSE(game.session().CurrentBulletModel()->IsPowerUp());
}

TEST(LevelSession, SwapsTwoShotsAndThreeWithTheBooster)
{
    SessionFixture game;
    BubbleGameLogic& session = game.session();
    const BulletBubblePtr first = session.CurrentBulletModel();
    const BulletBubblePtr second = session.SecondBulletModel();
    session.SwapBullets({});
    EXPECT_EQ(session.CurrentBulletModel(), second);
    EXPECT_EQ(session.SecondBulletModel(), first);

    constexpr auto THIRD = BubblePreLevelBoosterType::ThirdBubbleSwap;
    // Has to be active before the level is dealt, since dealing is what provides the third shot.
    game.inventory().GetPreLevelBoosterItemDataForType(THIRD)->isCurrentlyActive = true;
    session.DealGame();
    const std::vector<BulletBubblePtr> dealt{session.CurrentBulletModel(), session.SecondBulletModel(),
                                             session.ThirdBulletModel()};
    // With three shots a swap moves each one place forward and the first to the end: 0, 1, 2
    // becomes 1, 2, 0.
    session.SwapBullets({});
    EXPECT_EQ(session.CurrentBulletModel(), dealt[1]);
    EXPECT_EQ(session.SecondBulletModel(), dealt[2]);
    EXPECT_EQ(session.ThirdBulletModel(), dealt[0]);
}

TEST(LevelSession, EasesLevelsThatArePlayedAgainAfterRealAttempts)
{
    // The extra shots before each attempt, by the number of replays so far: none for the first
    // two, then more each time, until the repeated 99 at the end shows that they stop growing.
    const int extraShots[] = {0, 0, 3, 6, 11, 20, 35, 62, 99, 99};
    SessionFixture game;
    for (const int extra : extraShots) {
        EXPECT_EQ(game.session().GetLevelEasingBulletCount(), extra);
        *game.session().ActiveBoardModel() = BoardFrom("R B G Y R B G Y R B G"); // that nobody clears soon
        // Keeps the attempt going through all ten shots, so that it is the replay which ends it.
        game.session().AddExtraBubbleShots(20);
        // Shoots to the right and to the left in turn, at equal angles from the vertical.
        for (int shot = 0; shot < 10; ++shot)
            game.Shoot(shot % 2 ? -20.0f : -160.0f);
        game.session().ReplayGame();
        game.Step();
    }
}

TEST(InstructionPopups, ShowWhatTheyIntroduce)
{
    SessionFixture game;
    const LogCapture log;
    // Goes through the enum's own table, so a popup type added later is covered without a change
    // here.
    for (const auto& [value, name] : EnumNames<InstructionPopupType>::ROWS) {
        SCOPED_TRACE(name);
        const bool isShot = name.starts_with("PowerUp");
        EXPECT_EQ(
            InstructionPreview::GetInstructionPopupPreviewObject(static_cast<InstructionPopupType>(value))
                .Name(),
            isShot ? "[RenderTexture Bullet]" : "[RenderTexture Bubble]");
    }
    // A preview that was found but complained while it was being built fails here.
    EXPECT_EQ(log.Text(), "");
}

TEST(LevelSession, RestoresProgressFromLinksOfTheSupportOnly)
{
    SessionFixture game;
    const LogCapture log;
    game.session().AttemptLevelRestore("25", "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(game.session().HighestUnlockedLevelIndex(), 0);
    EXPECT_TRUE(log.Contains("hash code does not match"));

    const std::string salt = "0123456789abcdef";
    Settings::Shared().Set("restore", JsonObject{{"levelSalt", salt}});
    // The link proves itself by the MD5 of the level followed by the salt, so the same salt must
    // be in the settings before the link is used.
    const std::string link = "vorpex://launch?PRGRST=25&prgrsth=" + KESUtil::CalcMD5("25" + salt);
    // Using a link twice must change nothing more: the level stays at 25, and the stars at three
    // for each of the 25 levels, 75 in all.
    for (int time = 0; time < 2; ++time) {
        BubbleGameLogic::AttemptRestoreFromUrl(link);
        EXPECT_EQ(game.session().HighestUnlockedLevelIndex(), 25);
        EXPECT_EQ(game.session().LevelSagaData().GetTotalStarCountForAllLevels(), 75);
    }
    // The shared settings outlive this test, so the salt is taken out again.
    Settings::Shared().Set("restore", JsonObject());
}

} // namespace
} // namespace vorpex
