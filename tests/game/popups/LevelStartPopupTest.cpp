/*
 * Opens the popup that starts or replays a level and leaves it in each way a player can, then
 * checks what became of the boosters, the map, the session and the sound. Most tests use a game
 * that has lost its level and stands on the map. There the popup reports through a callback
 * whether it was left or played, and the game collects the answers. The chosen boosters live in
 * the inventory and not in the popup, so a choice can outlast the popup that made it. The replay
 * test comes in from the results of a won level instead.
 */
#include "core/save/KESDictionaryStorage.h"
#include "game/map/BubbleSagaMap.h"
#include "game/popups/LevelPopupGame.h"
#include "game/popups/boosters/BubbleBoosterInstructionPopupController.h"
#include "game/popups/level/BubbleResultsScreenController.h"
#include "game/popups/level/LevelStartController.h"
#include "game/screens/BubbleScreenController.h"
#include "platform/audio/AudioSource.h"
#include "platform/base/DateTime.h"
#include "platform/ui/Image.h"
#include "support/LoggedEvents.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using Booster = BubblePreLevelBoosterType;

constexpr int CHALLENGE_LEVEL = 19;

/// On the map, with three boosters unlocked and introduced and none in stock.
struct StartingGame : LevelPopupGame<> {
    // The stage begins inside level index 20, so that game is lost first and the map is entered
    // without animation.
    explicit StartingGame(const Screen::Facts& screen = {}) : LevelPopupGame(20, screen)
    {
        // A booster not yet introduced would put its instruction popup on top, and Open would wait
        // in vain for the start popup to be the top one.
        inventory().ForEachPreLevelBooster(
            [](BubblePreLevelBoosterItemData& booster) { booster.hasSeenFTUE = true; });
        session().OnGameLost();
        BubbleScreenController::instance()->TransitionToSagaMapScreen(Animate::No, true);
    }
    // Level indices count from 0, so index 17 is titled "Level 18". The callback holds on to this
    // game, which therefore has to outlive the popup. Returns once the popup has come in.
    Ref<LevelStartController> Open(int levelIndex = 20)
    {
        ui().ShowLevelSelectPopup(levelIndex, [this](bool isExit) { exits.push_back(isExit); });
        return UntilShown<LevelStartController>();
    }
    static bool LooksChosen(const std::string& booster)
    {
        // Reads only what is drawn; whether the inventory agrees is checked apart from it.
        return Part(booster + "/Face/On").GetComponent<Image>()->IsEnabled();
    }

    // One entry for each answer of a popup: false when the level is played, true when the popup is
    // left.
    std::vector<bool> exits;
};

TEST(LevelStartPopup, DealsItsLevelOnceWithTheChosenBoostersAndLeavesNoCameraBehind)
{
    StartingGame game;
    // Two of each, so that a booster spent, spent twice or not spent at all gives a different
    // count.
    game.inventory().SetAllPreLevelBoosterAmounts(2);
    LoggedEvents events;
    const Ref popup = game.Open(17);
    EXPECT_EQ(game.TextOf("Title"), "Level 18");
    EXPECT_EQ(game.TextOf("Play"), "Play");
    for (const char* booster : {"ExtraShots", "PopulateBombs", "PopulateBombs", "FireFlies"})
        game.TapOn(booster); // on; on and off again; locked

    game.TapOn("Play");
    // After the tap, a second press and the back key arrive while the popup is on its way out. The
    // exact list below demands that only the first of the three is answered.
    popup->OnPlayButtonPressed();
    popup->HandleBackButtonPressed();
    EXPECT_THAT(game.exits, ElementsAre(false));
    game.UntilPlayable();
    EXPECT_EQ(game.session().LevelIndex(), 17);
    EXPECT_FALSE(game.session().IsReplayingGame()) << "it was dealt twice";
    // Only the booster left on is paid for, 2 - 1 = 1. The one switched off again and the locked
    // one keep their 2.
    EXPECT_EQ(game.inventory().GetCountForPreLevelBoosterType(Booster::ExtraShots), 1);
    EXPECT_EQ(game.inventory().GetCountForPreLevelBoosterType(Booster::PopulateBombs), 2);
    EXPECT_EQ(game.inventory().GetCountForPreLevelBoosterType(Booster::FireFlies), 2);
    EXPECT_THAT(events.Take(),
                testing::IsSupersetOf({"PopupShown: Level Start", "PopupClicked: Level Start, Play"}));

    // The reference turns false once the popup is destroyed. A camera that still had a target
    // would be left over from its picture.
    EXPECT_FALSE(popup);
    for (const Camera* camera : Camera::All())
        EXPECT_FALSE(camera->target) << camera->Object().FullPath();
}

TEST(LevelStartPopup, SurvivesATurnOfTheDeviceWhileItShowsOtherColoursThanTheLastLevels)
{
    StartingGame game({.width = 768, .height = 1024, .isTablet = true});
    for (const int levelIndex : {0, 1, 2, 3}) {
        const Ref popup = game.Open(levelIndex);
        // Swaps the sides, so the four passes go to landscape, back to portrait and round once
        // more. Each pass opens its level over the popup of the one before.
        Screen::Resize(Screen::Height(), Screen::Width());
        game.Frames(2);
        EXPECT_EQ(game.ui().GetTopDisplayedView(), popup.Get()); // and no error is logged
    }
}

TEST(LevelStartPopup, HasItsPictureWhenATabletsFirstTurnOpensIt)
{
    StartingGame game({.width = 768, .height = 1024, .dotsPerInch = 132, .isTablet = true});
    // The turn ends its slide.
    game.ui().ShowSettingsMenu([&game] { game.ui().ShowLevelSelectPopup(20, {}); });
    // No frame may pass before this, as the menu has to be still sliding. Ending the slide runs
    // the callback, so the level popup is created in the midst of the turn.
    Screen::Resize(1024, 768);
    EXPECT_TRUE(game.UntilShown<LevelStartController>()); // a picture without a size is logged as an error
}

TEST(LevelStartPopup, ShowsTheBoostersThatTheNextDealWillTake)
{
    const struct {
        const char* why;
        std::function<void(StartingGame&)> leave;
        bool staysChosen;
    } ways[] = {
        {"the close button drops the choice", [](auto& game) { game.TapOn("CloseButton"); }, false},
        {"the back key keeps it", [](auto& game) { game.Key("Escape"); }, true},
        {"so does the dimmer", [](auto& game) { game.Tap(Vector2{20, 200}); }, true},
    };
    // One game serves all the ways, so what a pass leaves behind is still there in the next.
    StartingGame game;
    game.inventory().SetAllPreLevelBoosterAmounts(1);
    for (const auto& way : ways) {
        SCOPED_TRACE(way.why);
        // The back key leaves the booster chosen. Without this the tap of the next pass would
        // switch it off instead of on.
        game.inventory().ClearActivePreLevelBoosters();
        game.Open();
        game.TapOn("ExtraShots");
        way.leave(game);
        // Takes the answers and empties the list, so each pass counts its own. It also shows that
        // the popup left open by the pass before gives no answer when it is replaced.
        EXPECT_THAT(std::exchange(game.exits, {}), ElementsAre(true));
        // The map takes input again only when the popup has gone, which needs some frames.
        game.Frames(30);
        EXPECT_FALSE(BubbleSagaMap::instance()->isInputBlocked);
        game.Open();
        EXPECT_TRUE(BubbleSagaMap::instance()->isInputBlocked);
        // What the reopened popup draws and what the inventory would hand to the next deal must be
        // the same.
        EXPECT_EQ(game.LooksChosen("ExtraShots"), way.staysChosen);
        EXPECT_EQ(game.inventory().IsPreLevelBoosterActive(Booster::ExtraShots), way.staysChosen);
    }
}

TEST(LevelStartPopup, KeepsAnUnlimitedBoosterOnUntilItsTimeIsOver)
{
    StartingGame game;
    // The clock is set before the time is granted, so that the label can be compared with exactly
    // 2:00.
    Clock::Set(DateTime(2024, 5, 17, 20, 15, 0));
    game.inventory().SetLimitedTimeForInfiniteItem(
        game.inventory().GetItemIDForPreLevelBoosterType(Booster::FireFlies), 2);
    const Ref popup = game.Open();
    game.TapOn("FireFlies");
    EXPECT_TRUE(game.LooksChosen("FireFlies"));
    EXPECT_EQ(game.TextOf("FireFlies/Face/Timer"), "2:00");
    EXPECT_EQ(game.TextOf("FireFlies/Face/Badge"), "∞");

    // The grant lasts 120 seconds, so 121 is just past its end.
    Clock::Advance(TimeSpan::FromSeconds(121));
    game.Frames(2);
    EXPECT_EQ(game.ui().GetTopDisplayedView(), popup.Get()) << "nobody asked for the shop";
    EXPECT_FALSE(game.LooksChosen("FireFlies"));
    // Only the granted time had opened this booster, so its lock comes back.
    EXPECT_TRUE(game.Part("FireFlies/Face/Lock").IsActiveInScene());
    // The clock is shared by all tests and must not stay set for the next one.
    Clock::Release();
}

TEST(LevelStartPopup, GivesEachUnlockedBoosterOnceAndIntroducesTheOneOfThisLevel)
{
    // Not the game on the map used above, because that one marks the introductions as seen.
    LevelPopupGame<> game(14); // the first with extra shots; the third bubble came earlier
    game.ui().ShowLevelSelectPopup(14);
    EXPECT_EQ(game.UntilShown<BubbleBoosterInstructionPopupController>()->GetPopupNameForAnalytics(),
              "Instruction Popup: BoosterExtraShots");
    // The introduction lies on top of the start popup, which is already there beneath it.
    EXPECT_EQ(game.ui().DisplayedViews().size(), 2);
    game.TapOn("Ok");
    game.UntilShown<LevelStartController>();
    EXPECT_EQ(game.TextOf("ExtraShots/Face/Badge"), "2");

    // Opening the level again must not give the boosters again: the counts stay at 2 and do not
    // become 4. A booster that is still locked gets none.
    game.ui().ShowLevelSelectPopup(14);
    game.UntilShown<LevelStartController>();
    EXPECT_EQ(game.ui().DisplayedViews().size(), 1) << "the new popup replaces the old one";
    EXPECT_EQ(game.inventory().GetCountForPreLevelBoosterType(Booster::ThirdBubbleSwap), 2);
    EXPECT_EQ(game.inventory().GetCountForPreLevelBoosterType(Booster::ExtraShots), 2);
    EXPECT_EQ(game.inventory().GetCountForPreLevelBoosterType(Booster::PopulateBombs), 0);
}

TEST(LevelStartPopup, IsRememberedOnlyWhileItShows)
{
    StartingGame game;
    // Saves into an empty storage, where -1 stands for a level that was not written. The 0
    // expected after closing therefore shows that the level is reset and not just left out.
    const auto remembered = [&game] {
        KESDictionaryStorage save;
        game.ui().SaveMyData(save);
        return std::pair(save.GetBool("LevelStartScreenShowing", false),
                         save.GetInt("LevelStartScreenCurrLevel", -1));
    };
    game.Open(7);
    EXPECT_EQ(remembered(), std::pair(true, 7));
    game.Key("Escape");
    EXPECT_EQ(remembered(), std::pair(false, 0));
}

TEST(LevelStartPopup, BurnsOnAChallengeLevelWhereThereIsRoomAndFallsSilentWhenReplaced)
{
    // Searches the whole world and not only the top popup, so that a sound which outlives its
    // popup is found too.
    const auto isFireHeard = [] {
        std::vector<SceneObject*> roots;
        World::Current().CollectRoots(roots);
        for (const SceneObject* root : roots)
            for (const AudioSource* source : root->GetComponentsInChildren<AudioSource>())
                if (source->IsPlaying() && source->Clip()->AssetPath() == "levels/fire")
                    return true;
        return false;
    };
    const Screen::Facts phone{.width = 900, .height = 1950};
    const Screen::Facts tablet{.width = 1536, .height = 2048, .isTablet = true};
    for (const Screen::Facts& screen : {phone, tablet}) {
        StartingGame game(screen);
        game.Open(CHALLENGE_LEVEL);
        game.Frames(5);
        // The tall phone has room for the picture of the fire and the squarer tablet has not, but
        // the sound belongs to both.
        EXPECT_EQ(game.Part("Fire").IsActiveInScene(), !screen.isTablet);
        EXPECT_TRUE(isFireHeard());
        // Opens the usual level over the challenge level, which must silence the fire without the
        // popup being closed by hand.
        game.Open();
        EXPECT_FALSE(isFireHeard());
    }
}

TEST(LevelReplayPopup, FollowsTheResultsAndLeadsToTheLevelOrToTheMap)
{
    for (const std::string way : {"Play", "CloseButton", "back key", "dimmer"}) {
        SCOPED_TRACE(way);
        // A new game for each way, since every one of them ends the results and leaves the level
        // or deals it again.
        LevelPopupGame<> game(2);
        game.Win();
        game.UntilShown<BubbleResultsScreenController>();
        // The results screen blocks input at first, and a tap in that time would not reach its
        // button.
        game.Until([&game] { return !game.ui().IsResultsScreenInputBlocked(); });
        // Starts after the results have been shown, so the exact list holds just two events, with
        // the showing of the new popup logged ahead of the click that caused it.
        LoggedEvents events;
        game.TapOn("Replay");
        game.UntilShown<LevelStartController>();
        EXPECT_THAT(events.Take(), ElementsAre("PopupShown: Level Replay", "PopupClicked: Results, Replay"));
        EXPECT_EQ(game.TextOf("Play"), "Replay");
        // The win kept all its shots and is worth three stars, so the last star is filled as well.
        EXPECT_EQ(game.Part("Right").GetComponent<Image>()->ShownSprite()->AssetPath(), "hud/star_filled");

        if (way == "back key")
            game.Key("Escape");
        else if (way == "dimmer")
            game.Tap(Vector2{20, 200});
        else
            game.TapOn(way);
        game.Frames(90);
        // Only Play deals the level again. The other ways lead to the map, and the session
        // remembers the level index in either case.
        EXPECT_EQ(game.session().IsGameInProgress(), way == "Play");
        EXPECT_EQ(BubbleScreenController::instance()->IsSagaMapCurrent(), way != "Play");
        EXPECT_EQ(game.session().LevelIndex(), 2);
    }
}

} // namespace
} // namespace vorpex
