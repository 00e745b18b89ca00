/*
 * Follows the player between the map and a level and checks what is left on the screen when a
 * transition has run its course, is cut short by a new layout or another deal, or is refused. The
 * tests enter, win or give up a level through the stage, let a chosen number of frames pass,
 * interfere, and then compare the scene with its final state. ExpectOnly holds the common rule for
 * that state: one screen is current, its camera and panels are on, and those of the other are off.
 * Level indices count from 0, while the saved star counts are asked for by level number. The last
 * two tests cover the camera slide and the particle burst by themselves.
 */
#include "core/tween/KESTweenerBase.h"
#include "game/app/SelfPlayer.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/board/BubbleView.h"
#include "game/board/BulletBubbleView.h"
#include "game/economy/BubbleInventoryItemData.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/map/BubbleSagaMapPathSegment.h"
#include "game/map/scroller/BubbleProceduralVerticalScroller.h"
#include "game/screens/BubbleSagaMapScreen.h"
#include "game/session/BubbleUserSettings.h"
#include "game/shooter/WorldSpaceButton2D.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/ui/CanvasGroup.h"
#include "support/MapStage.h"

#include <gtest/gtest.h>

#include <set>

namespace vorpex
{
namespace
{

using Flow = MapStage<Stage>;

void UntilTransitionIsOver(Flow& game)
{
    game.Until([] { return !Flow::screens().IsAnimatingScreenTransition(); });
}

// Two sprite renderers belong to a star, so 6 of them mean 3 stars. Stars that are not shown count
// as 0.
int StarsOn(int levelIndex)
{
    const SceneObject* stars = FindShown(Flow::Node(levelIndex).Object(), "Stars");
    return stars ? static_cast<int>(stars->GetComponentsInChildren<SpriteRenderer>().size() / 2) : 0;
}

/// Only this screen is drawn, onto the screen and with its panels in place.
void ExpectOnly(const BubbleScreenBase& screen)
{
    const BubbleSagaMapScreen& map = *BubbleSagaMapScreen::instance();
    const bool isMap = &screen == &map;
    EXPECT_EQ(Flow::screens().CurrentScreen().Get(), &screen);
    EXPECT_EQ(map.ScreenCamera().IsActive(), isMap);
    EXPECT_EQ(Flow::screen().ScreenCamera().IsActive(), !isMap);
    // Neither camera may keep a target, not even the one that is off: it would draw into that
    // target instead of onto the screen when its turn comes.
    for (const Camera* camera : {&map.ScreenCamera(), &Flow::screen().BackgroundGameCamera()})
        EXPECT_FALSE(camera->target);
    EXPECT_EQ(map.CameraRig().LocalPosition(), Vector3());
    EXPECT_EQ(Flow::shooter().Object().Layer(), BubbleScreenController::DEFAULT_LAYER_INDEX);
    for (const auto& [panel, isShown] : {std::pair{&map.SagaMapHeaderPanel(), isMap},
                                         {&map.SagaMapFooterPanel(), isMap},
                                         {&Flow::screen().GameplayHeaderPanel(), !isMap},
                                         {&Flow::screen().GameplayFooterPanel(), !isMap}}) {
        SCOPED_TRACE(panel->Object().Name());
        EXPECT_EQ(panel->IsActive(), isShown);
        // The opacity matters just for a panel that is shown; a hidden one may have been left at
        // whatever value its fade had reached. The position is checked for both.
        EXPECT_TRUE(!isShown || panel->alpha == 1);
        EXPECT_EQ(panel->GetRectTransform().AnchoredPosition(), Vector2());
    }
}

// Pins down the order of a first win: the stars arrive on the node, the path fills, the next node
// can be pressed, and then its popup opens. The checks in between make sure that a later step has
// not begun early.
TEST(ScreenFlow, AFirstWinAwardsStarsThenFillsThePathThenOffersTheNextLevel)
{
    Flow game(4); // its path leads into the next stretch
    game.Enter(4);
    game.Win();
    game.LeaveResults();
    const BubbleSagaMapPathSegment& path = *Flow::map().GetPathSegmentStartingAtLevelIndex(4);
    const WorldSpaceButton2D& next = Flow::Node(5).GetButton();
    const int stars = Flow::session().Score().GetCurrentStarCount();
    ASSERT_GT(stars, 0);
    EXPECT_EQ(StarsOn(4), 0);

    game.Until([&] { return StarsOn(4) == stars; });
    EXPECT_TRUE(path.IsLocked());
    EXPECT_FALSE(next.IsInteractable());
    const Vector2 place = Flow::PlaceOf(4);
    // The tap would open a popup and the drag of 300 pixels would scroll the map if input were let
    // through. Comparing the node's place before and after rules out the second, and the view
    // check the first.
    game.Tap(place);
    game.Drag({100, 900}, {100, 600});
    EXPECT_EQ(Flow::PlaceOf(4), place) << "the map can't be moved meanwhile";
    EXPECT_FALSE(Flow::ui().IsViewDisplayed());

    game.Until([&] { return next.IsInteractable(); });
    EXPECT_FALSE(path.IsLocked());
    UntilTransitionIsOver(game);
    ASSERT_TRUE(Flow::StartPopup());
    EXPECT_EQ(Flow::StartPopup()->LevelIndex(), 5);
    // The popup opens while the follow-up sequences still run, and they have to be finished 40
    // frames later.
    EXPECT_TRUE(Flow::screens().IsPerformingPostScreenTransitionSequences());
    game.Frames(40);
    EXPECT_FALSE(Flow::screens().IsPerformingPostScreenTransitionSequences());
    EXPECT_TRUE(FindShown(Flow::Node(5).Object(), "Current"));
    ExpectOnly(*BubbleSagaMapScreen::instance());
}

TEST(ScreenFlow, APrizeBoxOpensOnItsNodeBeforeTheNextLevelAndOnlyOnce)
{
    constexpr int LEVEL_WITH_BOX = 10;
    Flow game(LEVEL_WITH_BOX - 1);
    const auto boxShows = [](std::string_view look) {
        return FindShown(Flow::Node(LEVEL_WITH_BOX).Object(), look) != nullptr;
    };
    // A remote value switches the boxes on. The map reads it when it is shown.
    game.Until([] {
        // Sets the map again on each try, since the box is picked up when the map is shown and the
        // value may arrive later.
        Flow::map().SetSagaMapToLevel(LEVEL_WITH_BOX - 1);
        return Flow::session().IsPrizeBoxAtLevelIndex(LEVEL_WITH_BOX);
    });
    Flow::map().RefreshScroller();
    EXPECT_TRUE(boxShows("Closed"));
    game.Enter(LEVEL_WITH_BOX - 1);
    game.Win();
    game.LeaveResults();
    UntilTransitionIsOver(game);
    EXPECT_TRUE(Flow::screens().IsAwardingPrizeBox());
    EXPECT_FALSE(Flow::StartPopup());
    // A new layout in the middle of the award must not close the box again. The same is checked
    // once the prize has been collected.
    Flow::screens().UpdateLayout();
    EXPECT_TRUE(boxShows("Open"));

    SelfPlayer player;
    // Stops as soon as the popup is there. Until then the player acts once per call, and the comma
    // expression yields false to go on. The popup is tested first, so the player does not press
    // anything on it.
    game.Until([&player] { return Flow::StartPopup() || (player.Act(), false); }, 30);
    Flow::screens().UpdateLayout();
    EXPECT_TRUE(boxShows("Open"));

    Flow::ui().DismissAllViewsImmediately();
    // Coming back from the level that had the box must not award it a second time, and the box is
    // gone from the node.
    game.Enter(LEVEL_WITH_BOX);
    Flow::session().AbandonGame();
    UntilTransitionIsOver(game);
    EXPECT_FALSE(Flow::screens().IsAwardingPrizeBox());
    EXPECT_FALSE(boxShows("PrizeBox"));
}

TEST(ScreenFlow, AnOldLevelWonAgainChangesNothingOnTheMapAndOffersTheHighestOne)
{
    Flow game(4);
    game.Enter(1);
    game.Win();
    game.LeaveResults();
    while (Flow::screens().IsAnimatingScreenTransition()) {
        // Asserted in each frame of the transition, so a star, path or node that is reset for a
        // moment and then animated again is caught as well. The first failure ends the test.
        ASSERT_EQ(StarsOn(1), 3);
        ASSERT_FALSE(Flow::map().GetPathSegmentStartingAtLevelIndex(1)->IsLocked());
        ASSERT_EQ(Flow::Node(2).GetTransform().LocalScale().x, 1);
        game.Frames();
    }
    ASSERT_TRUE(Flow::StartPopup());
    // The popup offers index 4, the furthest level, and not index 2, which follows the one just
    // won.
    EXPECT_EQ(Flow::StartPopup()->LevelIndex(), 4);
}

TEST(ScreenFlow, ARelayoutEndsTheWayToTheMapInItsFinalState)
{
    // Before its first frame, in the fade, with a star in flight, and while the path fills.
    for (const int frames : {0, 12, 50, 85}) {
        SCOPED_TRACE(frames);
        Flow game(1);
        game.Enter(1);
        game.Win();
        game.LeaveResults();
        game.Frames(frames);
        // Even the longest wait of 85 frames has to end within the transition, or the new layout
        // would have nothing to cut short.
        ASSERT_TRUE(Flow::screens().IsAnimatingScreenTransition());
        Flow::screens().UpdateLayout();
        game.Frames(3);
        ExpectOnly(*BubbleSagaMapScreen::instance());
        // The node is found by index and the saved count by level number, so index 1 and level 2
        // are the same level.
        EXPECT_EQ(StarsOn(1), Flow::session().LevelSagaData().GetStarCountForLevel(2));
        EXPECT_FALSE(Flow::map().GetPathSegmentStartingAtLevelIndex(1)->IsLocked());
        EXPECT_TRUE(Flow::Node(2).GetButton().IsInteractable());
        EXPECT_TRUE(Flow::map().Scroller().IsInteractable());
        EXPECT_TRUE(
            Flow::ui().GameScreenHeader()->GetStarContainerTransformForIndex(0)->Object().IsSwitchedOn());
        // Cutting the transition short skips the animation but not what follows it: the popup
        // still opens.
        EXPECT_TRUE(Flow::StartPopup());
    }
}

TEST(ScreenFlow, ARelayoutDuringTheFadeLeavesALevelWithItsBoosters)
{
    for (const int frames : {0, 20}) {
        SCOPED_TRACE(frames);
        Flow game(29);
        Flow::inventory()
            .GetPreLevelBoosterItemDataForType(BubblePreLevelBoosterType::PopulateBombs)
            ->isCurrentlyActive = true;
        Flow::session().DealGame(29, true);
        game.Frames(frames);
        Flow::screens().UpdateLayout();
        game.UntilPlayable();
        ExpectOnly(Flow::screen());
        EXPECT_FALSE(Flow::map().isInputBlocked);

        const BubbleBoardView& board = *Flow::screen().GameBoardView();
        // Compares the views that the model's bubbles need with those in use under the board.
        // Equal sets mean that no bubble lacks its view and that no view is left over from a board
        // that was loaded earlier or twice.
        std::set<const BubbleView*> wanted;
        Flow::session().ActiveBoardModel()->ForEachBubble(
            [&](const BubblePtr& bubble) { wanted.insert(board.GetBubbleViewAt(bubble->position)); });
        std::set<const BubbleView*> shown;
        for (const BubbleView* view : board.Object().GetComponentsInChildren<BubbleView>())
            if (view->BubbleModel()) // else it is in the pool
                shown.insert(view);
        EXPECT_EQ(shown, wanted);
    }
}

TEST(ScreenFlow, GivingUpLeadsToTheMapAtThatLevelWithTheHeaderOutOfReach)
{
    Flow game(40);
    game.Enter(2);
    Flow::session().AbandonGame();
    UntilTransitionIsOver(game);
    game.Frames(30);
    ExpectOnly(*BubbleSagaMapScreen::instance());
    // The node of the level that was given up stands at 35 percent of the height, 2160 * 0.35 =
    // 756 pixels, although the furthest level is 40.
    EXPECT_NEAR(Flow::PlaceOf(2).y, 2160 * 0.35f, 1);
    EXPECT_TRUE(Flow::FooterButton().GetComponent<CanvasGroup>()->takesTouches);
    EXPECT_TRUE(BubbleMusicManager::gameInstance()->isPlaying());
    EXPECT_TRUE(Flow::screens().BlockFrameRateLimiterForTime());

    Flow::ui().ShowNoSkippingAdMessage(); // the view stack switches its persistent views on
    Flow::ui().DismissAllViewsImmediately();
    EXPECT_FALSE(Flow::ui().GameScreenHeader()->IsActive());
}

TEST(ScreenFlow, TheMapsHeaderTakesNoTouchesOnceItHasFadedIntoALevel)
{
    Flow game(30);
    const SceneObject& help =
        ShownPart(BubbleSagaMapScreen::instance()->SagaMapHeaderPanel().Object(), "Help");
    // The place is noted while the map's header is still up, and the assertion proves that a touch
    // there reaches the button. Later the same point is tried again.
    const Vector2 place = Flow::ui().GetUiCamera()->WorldToScreen(help.GetTransform().Position());
    ASSERT_EQ(EventSystem::ObjectAt(place), &help);
    Flow::session().DealGame(30, true);
    game.Frames(60);
    // The transition has to be still running, because the point is that the faded header lets go
    // of touches before the end.
    ASSERT_TRUE(Flow::screens().IsAnimatingScreenTransition());
    EXPECT_NE(EventSystem::ObjectAt(place), &help);
}

TEST(ScreenFlow, ATransitionThatIsRefusedChangesNothing)
{
    Flow game(40);
    Flow::session().DealGame(2, true);
    game.Frames(5);
    // The deal's transition is still under way, so these three requests have to be ignored. The
    // callback reports a failure if it is ever called.
    Flow::screens().PerformGameLostTransition();
    Flow::screens().PerformGameWonTransition();
    Flow::screens().TransitionToSagaMapScreen(Animate::Yes, false, [] { ADD_FAILURE() << "it arrived"; });
    EXPECT_TRUE(Flow::screens().IsGameplayCurrent());
    // The map still has the node it stood at, so the refused calls have not moved it to another
    // level.
    EXPECT_TRUE(Flow::map().GetNodeForLevelIndex(40));
    game.UntilPlayable();
    ExpectOnly(Flow::screen());
}

TEST(ScreenFlow, ADealEndsARunningTransitionWithoutWhatWasToFollow)
{
    Flow game(1);
    int completions = 0;
    game.Enter(1);
    game.Win();
    game.LeaveResults();
    game.Frames(10);
    // The second deal comes 10 frames into the way back to the map. The popup that would have
    // ended that way must not open over the new level.
    Flow::session().DealGame(2, true);
    EXPECT_FALSE(Flow::StartPopup());

    game.Frames(10);
    // Starts the transition again with another completion while the deal's own is pending. The new
    // one has to run once, and the one it replaced not at all.
    Flow::screens().OnNewGameDealt([&completions] { ++completions; });
    game.Frames(120);
    EXPECT_EQ(completions, 1);
    EXPECT_FALSE(Flow::session().AllIntroPopupsComplete()) << "the first deal's completion was dropped";
    EXPECT_TRUE(BubbleMusicManager::gameInstance()->isPlaying());
    ExpectOnly(Flow::screen());
}

TEST(ScreenFlow, SymbolsSwitchedOnTheMapReachTheNextLevelWithoutTouchingTheOldShots)
{
    Flow game(3);
    game.Enter(3);
    Flow::session().AbandonGame();
    game.Until([] { return !Flow::screens().IsAnimatingScreenTransition(); });
    // A level that was only looked at leaves its colours; the old shots' colours would be errors in the log.
    Flow::screen().LoadPreviewBoard(std::make_shared<BubbleBoard>(BoardFrom(". . . . . . . . . . .")), 0, 1);
    BubbleUserSettings::instance().SetAreBubbleSymbolsEnabled(true);

    game.Enter(3);
    EXPECT_TRUE(FindShown(Flow::shooter().GetCurrentBulletView()->Object(), "Symbol"));
    // Read back without a frame in between: the setting reaches the loaded shot at once.
    BubbleUserSettings::instance().SetAreBubbleSymbolsEnabled(false);
    EXPECT_FALSE(FindShown(Flow::shooter().GetCurrentBulletView()->Object(), "Symbol"));
}

TEST(ScreenFlow, ALevelThatIsGivenUpWhileItComesInLeadsToTheMap)
{
    Flow game(3);
    Flow::session().DealGame(3, true);
    game.Frames(10);
    Flow::session().AbandonGame();
    // The shooter still loads, and must leave its shots alone once another level's colours hold.
    Flow::screen().LoadPreviewBoard(std::make_shared<BubbleBoard>(BoardFrom(". . . . . . . . . . .")), 0, 1);
    // Long enough for the shooter's loading to run on after the level was given up, so that a late
    // change to its shots would show.
    game.Frames(300);
    ExpectOnly(*BubbleSagaMapScreen::instance());
    // Enters the same level once more, to show that the interrupted start has not left the game
    // stuck.
    game.Enter(3);
}

TEST(ScreenFlow, SlidesCamerasByOneScreen)
{
    using enum TransitionDirection;
    Flow game(0);
    const Vector2 screen = Flow::screens().CameraRect().Size();
    // Pairs a direction with the way the outgoing side travels. With a screen 10 units wide,
    // LeftSide takes it from 0 to -10, while the incoming side starts at 10 and ends at 0.
    for (const auto& [direction, way] : {std::pair{LeftSide, Vector2{-screen.x, 0}}, {Top, {0, screen.y}}}) {
        Transform& in = SceneObject::Create("In").GetTransform();
        Transform& out = SceneObject::Create("Out").GetTransform();
        in.Object().SetActive(false);
        Flow::screens().GetCameraSlideSwapTweener(in, out, direction, {.duration = 0.1f})->Start();
        // Checked before a frame has passed: starting the tween already puts the incoming side
        // just off the screen, so it does not flash up in the middle.
        EXPECT_EQ(in.LocalPosition().XY(), -way);
        game.Frames(10);
        EXPECT_EQ(in.LocalPosition().XY(), Vector2());
        EXPECT_EQ(out.LocalPosition().XY(), way);
        // The incoming side was switched off beforehand, so the slide has to switch it on, and
        // switch the outgoing one off at its end.
        EXPECT_TRUE(in.IsActive() && !out.IsActive());
    }
    EXPECT_EQ(BubbleScreenController::GetOppositeTransitionDirection(LeftSide), RightSide);
    EXPECT_EQ(BubbleScreenController::GetOppositeTransitionDirection(Top), Bottom);
}

TEST(ScreenFlow, AParticleBurstRemovesItself)
{
    Flow game(0);
    // A burst is a root object of its own and is counted by name, so nothing has to hold a pointer
    // to an object that will remove itself.
    const auto bursts = [] {
        return std::ranges::count(World::Current().Roots(), "ParticleBurst",
                                  [](const auto& root) { return root->Name(); });
    };
    int plays = 0;
    BubbleScreenController::PlayParticleBurstEffect({1, 2}, [&plays] { ++plays; });
    game.Frames(30);
    EXPECT_EQ(plays, 1);
    // After 30 frames the callback has run and the object is still there; after 70 it has to be
    // gone.
    EXPECT_EQ(bursts(), 1);
    game.Frames(40);
    EXPECT_EQ(bursts(), 0);
}

} // namespace
} // namespace vorpex
