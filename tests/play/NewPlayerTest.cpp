// One player's first evening: everything between the levels, by touches, with what the game itself hands out.
#include "engine/EngineHost.h"
#include "framework/goals/DOVGoalsManager.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/popups/daily/BubbleDailyBonusMenuController.h"
#include "game/popups/level/BubbleContinueScreenController.h"
#include "game/popups/level/LevelFailedScreenController.h"
#include "game/popups/prizes/BubblePrizeBoxPopupController.h"
#include "game/popups/shop/BubblePurchaseBoosterPopupController.h"
#include "game/popups/shop/BubblePurchasePowerUpPopupController.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/ui/controls/Button.h"
#include "play/StartingGame.h"
#include "support/MapStage.h"

namespace vorpex
{
namespace
{

// Plays a single saved game from its first level to the nineteenth, using real touches for what
// lies between the levels. Each helper begins where the one before it has stopped, so their order
// in the test matters. GoOnUntil carries the game from place to place by clearing boards, and
// WasteAllShots loses a level on purpose. Around each step the helpers compare coins and stocks,
// and a last restart shows whether everything was saved.
struct NewPlayer : StartingGame {
    using Scene = MapStage<Stage>;

    static BubbleInventoryManager& inventory() { return Scene::inventory(); }
    static int Coins() { return inventory().GetCurrentCoinCount(); }
    // Shooting alone is not enough: an introduction or a view may still lie over the board and
    // take the tap.
    static bool IsPlayable()
    {
        return session().CanShoot() && session().AllIntroPopupsComplete() && !ui().IsViewDisplayed();
    }
    // Without a view the cast of the null pointer gives null, so the answer is false. A popup that
    // is still moving does not count either, because a tap could miss its buttons.
    template <class Popup> static bool Shows()
    {
        return dynamic_cast<Popup*>(ui().GetTopDisplayedView()) && !ui().IsViewAnimating();
    }

    void Tap(Vector2 place)
    {
        Frames(6); // a dimmer that still fades would take it
        // Cancelled comes first and ends a touch that might still be open, so Began starts a new
        // one.
        for (const TouchPhase phase : {TouchPhase::Cancelled, TouchPhase::Began, TouchPhase::Ended}) {
            Input::PostTouch(0, phase, place);
            game->Frame();
        }
    }
    /// Through all popups on the way. Levels are won without a shot, since WholeGameTest plays them.
    void GoOnUntil(const std::function<bool()>& condition)
    {
        // The condition is asked before the board is cleared, so the level being waited for is
        // left untouched. Returning false lets PlayUntil carry on, which also deals with the
        // popups.
        game->PlayUntil([&] {
            if (condition())
                return true;
            if (IsPlayable())
                Scene::ClearBoard();
            return false;
        });
    }
    // Players count from 1, the index from 0: level 5 is index 4. The level must still lie ahead,
    // as the game only moves forward here.
    void GoOnToLevel(int number)
    {
        GoOnUntil([number] { return IsPlayable() && session().LevelIndex() + 1 == number; });
    }
    void ShootAtTheWall()
    {
        game->WaitUntil(IsPlayable);
        Tap(Scene::Towards(-17));
        // Right after the tap the level still counts as playable, and without these frames the
        // next wait would end at once.
        Frames(2); // until it has left
        game->WaitUntil([] { return IsPlayable() || ui().IsViewDisplayed(); });
    }
    template <class Popup> void WasteAllShots()
    {
        // Stops at the first view, whichever it is, and the wait below insists on the expected
        // one. The limit of 100 ends the loop if the shots never run out.
        for (int shot = 0; shot < 100 && !ui().IsViewDisplayed(); ++shot)
            ShootAtTheWall();
        game->WaitUntil(Shows<Popup>);
    }

    void LoseAndTryAgain()
    {
        WasteAllShots<LevelFailedScreenController>();
        Answer("Replay");
        game->PlayUntil(IsPlayable, 20);
        EXPECT_TRUE(session().IsReplayingGame());
    }
    void WinAndPlayAgain()
    {
        GoOnUntil([] { return !ui().IsResultsScreenInputBlocked(); });
        const int level = session().LevelIndex();
        // Counted after the results accept input, when the first win has been paid, so that only a
        // second payment could change the number.
        const int coins = Coins();
        EXPECT_FALSE(BubbleMusicManager::gameInstance()->isPlaying()) << "the celebration has paused it";
        Answer("Replay");
        EXPECT_TRUE(BubbleMusicManager::gameInstance()->isPlaying());
        Answer("Play");
        GoOnUntil([] { return !ui().IsResultsScreenInputBlocked(); });
        EXPECT_EQ(session().LevelIndex(), level);
        EXPECT_EQ(Coins(), coins) << "a level pays once";
    }
    template <class Popup> void ClaimNextGift()
    {
        GoOnUntil(Shows<Popup>);
        // Counted with the gift on the screen but not yet taken. PlayUntil then takes it on the
        // way to the next level's start.
        const int coins = Coins();
        game->PlayUntil(Shows<LevelStartController>, 20);
        EXPECT_GT(Coins(), coins);
    }
    // Accepts the first offer and pays exactly the price in the economy parameters, then declines
    // the second, which leads to the failed level's screen and from there to the map.
    void ContinueOnceAndGiveUp()
    {
        WasteAllShots<BubbleContinueScreenController>();
        const int coins = Coins();
        Answer("Coins");
        game->WaitUntil(IsPlayable);
        EXPECT_EQ(Coins(), coins - inventory().EconomyParameters().softCurrencyCostToContinueGame);
        WasteAllShots<BubbleContinueScreenController>();
        Answer("CloseButton");
        Answer("Map");
        EXPECT_TRUE(Scene::screens().IsSagaMapCurrent());
    }
    void UseUpABoosterAndBuyMore()
    {
        constexpr auto TYPE = BubblePreLevelBoosterType::ExtraShots;
        const auto stock = [] { return inventory().GetCountForPreLevelBoosterType(TYPE); };
        // Spends one booster per level: a stock of 2 must read 1, then 0. Winning the level brings
        // up the next start screen, where the loop goes on.
        for (int left = stock(); left > 0; --left) {
            Answer("ExtraShots");
            game->PlayUntil(IsPlayable, 20);
            ASSERT_EQ(stock(), left - 1);
            GoOnUntil(Shows<LevelStartController>);
        }
        // With an empty stock the same button leads to the shop.
        Answer("ExtraShots");
        ASSERT_TRUE(Shows<BubblePurchaseBoosterPopupController>());
        Answer("Buy");
        game->PlayUntil(IsPlayable, 20);
        // One of the purchased boosters is in use already, so a rest shows that a purchase brings
        // more than one.
        EXPECT_GT(stock(), 0);
        EXPECT_TRUE(inventory().IsPreLevelBoosterActive(TYPE));
    }
    void UseUpAPowerUpAndBuyMore()
    {
        constexpr auto TYPE = BulletBubbleType::Rainbow;
        const auto stock = [] { return inventory().GetCurrentPowerUpChargeCount(TYPE); };
        const auto select = [&] {
            Frames(45); // the shooter is still being loaded
            // A power-up that is active already is left alone and not tapped a second time.
            if (!inventory().IsAnyPowerUpActive())
                Tap(Scene::PlaceOfPowerUp(TYPE));
        };
        for (int left = stock(); left > 0; --left) {
            select();
            Frames(45);
            ASSERT_TRUE(inventory().IsAnyPowerUpActive());
            ShootAtTheWall();
            ASSERT_EQ(stock(), left - 1);
        }
        // Nothing is left, so the tap opens the purchase instead of loading the shooter.
        select();
        game->WaitUntil(Shows<BubblePurchasePowerUpPopupController>);
        Answer("Buy");
        game->WaitUntil(IsPlayable);
        // The purchase also loads the power-up, without another tap on its button.
        EXPECT_EQ(session().CurrentBulletModel()->GetBulletType(), TYPE);
    }

    // The reminders are kept by the goals manager, not with the other three settings, so both
    // sources are read.
    static std::vector<bool> Switches()
    {
        const BubbleUserSettings& stored = BubbleUserSettings::instance();
        return {stored.areSoundsEnabled, stored.isMusicEnabled, stored.areBubbleSymbolsEnabled,
                DOVGoalsManager::instance->goalNotificationsEnabled};
    }
    void ChangeEverySetting()
    {
        Frames(6);
        const SceneObject& button = ui().Header()->GetButton(HeaderButton::Left)->Object();
        TapOn(button, button.Name());
        // The four rows match the four values of Switches. A new setting belongs in both, or the
        // comparison after the restart fails or misses it.
        for (const char* row : {"Sounds", "Music", "Symbols", "Reminders", "CloseButton"})
            Answer(row);
    }
};

TEST_F(NewPlayer, WinsLosesContinuesReplaysBuysCollectsAndFindsItAllAgainAtTheNextStart)
{
    // A fixed seed makes boards and gifts the same in each run.
    EngineHost::Current().random.Seed(5);
    Start();
    game->PlayUntil(Shows<BubbleResultsScreenController>);
    WinAndPlayAgain();
    GoOnToLevel(5);
    // At level 5 running out of shots fails the level directly, while at level 14 an offer to
    // continue comes first. Hence the two different popups.
    LoseAndTryAgain();
    ClaimNextGift<BubblePrizeBoxPopupController>();
    GoOnToLevel(14);
    ContinueOnceAndGiveUp();
    ClaimNextGift<BubbleDailyBonusMenuController>();
    UseUpABoosterAndBuyMore();
    GoOnToLevel(19); // in the level that introduces it, it is free
    UseUpAPowerUpAndBuyMore();

    std::vector<bool> switched = Switches();
    // The expected values are worked out before the settings are touched, so they don't depend on
    // what the menu stores.
    switched.flip();
    ChangeEverySetting();
    const int level = session().LevelIndex();
    const int coins = Coins();
    // Starts again from the saves in the middle of a level, which must still be in progress.
    Start();
    EXPECT_EQ(Switches(), switched);
    EXPECT_EQ(session().LevelIndex(), level);
    EXPECT_EQ(Coins(), coins);
    EXPECT_TRUE(session().IsGameInProgress());
}

} // namespace
} // namespace vorpex
