/*
 * Checks what the event map shows between a win and the next open level: the marker's trip,
 * decoration cards, badges, blockers with their countdown, and the screen that takes the table's
 * place. A typical test sets an EventMapStage to a level, wins, lets a measured time pass and then
 * compares nodes, road and marker. Blockers open by the clock, so their tests move it or replace
 * the unblock time. Some tests cut the transition short on purpose and expect the same final state
 * as after a full one.
 */
#include "framework/goals/views/DOVGoalsController.h"
#include "framework/weekly/views/badges/DOVEventBadgeWidget.h"
#include "framework/weekly/views/badges/DOVWeeklyEventsBadgesScreenController.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/text/WorldText.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/controls/Button.h"
#include "samples/eventmap/EventMapStage.h"
#include "support/LoggedEvents.h"
#include "support/PopupWalk.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using State = EventMapStage::NodeState;

// The answer belongs to the current event, so a test that changes the week asks after BeginWeek.
int FirstDecorationLevel()
{
    return EventMapStage::map().GetSagaMapDecorationLevelConfig().at(0);
}

int FirstBadgeLevel()
{
    return EventMapStage::event().GetBadgeLevelsForCurrentEvent().at(0);
}

bool CanPlay()
{
    return ShownPart(EventMapStage::ui().SagaMapScreen()->Object(), "Play")
        .GetComponent<Button>()
        ->IsInteractable();
}

/// Empty while the blocker shows none.
std::string BlockerTime()
{
    // The search starts from the blocker even if that is switched off, and a missing text gives an
    // empty string instead of a failure.
    const SceneObject* time = FindShown(EventMapStage::Only<DOVSagaMapBlocker>().Object(), "Time");
    return time ? time->GetComponent<WorldText>()->Text() : "";
}

TEST(EventMapUnlocking, TheMarkerFillsTheRoadAndTheNextNodeOpens)
{
    EventMapStage game(10, 30, "event map unlocks");
    LoggedEvents events;
    game.Do("won", EventMapStage::Win, 0.4f);
    EXPECT_TRUE(game.IsMarkerOn(10));
    EXPECT_TRUE(game.RoadFrom(10).IsLocked());
    EXPECT_EQ(game.StateOf(11), State::Locked);
    EXPECT_FALSE(CanPlay());
    // This tap must leave no trace: the list of events at the end holds a single
    // ObjectiveEventMapClickMenu, which comes from the second tap on the same button.
    game.TapOn("Home"); // input is off
    game.Do("travels", [&] { game.Until([&] { return !game.IsMarkerOn(10); }); }, 0.35f);

    game.Do("open", [&] { game.UntilUnlocked(); });
    EXPECT_TRUE(game.IsMarkerOn(11));
    // The road from 10 leads to the level just opened, the one from 11 to a level that is still
    // closed.
    EXPECT_FALSE(game.RoadFrom(10).IsLocked());
    EXPECT_TRUE(game.RoadFrom(11).IsLocked());
    EXPECT_EQ(game.StateOf(11), State::Unlocked);
    EXPECT_TRUE(CanPlay());
    game.TapOn("Home");
    EXPECT_THAT(events.Names(), testing::ElementsAre("ObjectiveEventProgress", "ObjectiveEventMapShown",
                                                     "ObjectiveEventMapClickMenu"));
}

TEST(EventMapUnlocking, EveryLevelOfAnEventComesIntoViewAndTheLastOpensTheBadges)
{
    for (const Screen::Facts& screen : {SampleStage::PHONE, SampleStage::TABLET}) {
        constexpr int LEVELS = 10;
        EventMapStage game(1, LEVELS, "event map", screen);
        // Starting at level 1, the loop wins nine deals, which unlock levels 2 to 10.
        for (int level = 2; level <= LEVELS; ++level) {
            SCOPED_TRACE(level);
            game.Win();
            game.UntilUnlocked();
            EXPECT_TRUE(game.IsInView(level));
            // Blockers stand at 4, 7 and 10, the levels in this range that leave 1 when divided by
            // 3.
            EXPECT_EQ(game.map().IsLevelBlocked(level), level % 3 == 1);
            if (game.map().IsLevelBlocked(level)) {
                // The marker doesn't stand on a blocked node, so the blocker has to go before the
                // marker is checked.
                game.map().UnblockLevel({});
                game.Pass(2);
            }
            EXPECT_TRUE(game.IsMarkerOn(level));
            game.ui().DismissAllViewsImmediately();
        }
        // The tenth win completes the last deal. With no level left to unlock, the badges come up,
        // and the marker is expected to stay on node 10.
        game.Win();
        game.UntilShown<DOVWeeklyEventsBadgesScreenController>();
        game.Leave();
        EXPECT_TRUE(game.IsMarkerOn(LEVELS));
        EXPECT_EQ(game.StateOf(LEVELS), State::Achieved);
        EXPECT_TRUE(CanPlay());
    }
}

TEST(EventMapUnlocking, ADecorationsCardLandsOnItsSpot)
{
    EventMapStage game(1, 30, "event map decoration");
    game.BeginWeek(DateTime(2031, 10, 13, 12));
    const int level = FirstDecorationLevel();
    // One level short of the decoration, so that the win unlocks the decorated level itself.
    game.SkipTo(level - 1, 30);
    game.Do("covered", EventMapStage::Win);
    const SceneObject& node = game.Node(level).Object();
    EXPECT_FALSE(FindShown(node, "CardFront"));
    game.Do("grows", [&] { game.Until([&] { return FindShown(node, "CardFront"); }); }, 0.8f);
    game.Do("landed", [&] { game.UntilUnlocked(); });

    const Transform& card = ShownPart(node, "CardFront").GetTransform();
    EXPECT_LT(Distance(card.Position().XY(), ShownPart(node, "CardBack").GetTransform().Position().XY()),
              0.01f);
    // Keeps the check above honest: front and back would also coincide if both sat on the node, so
    // the spot has to be well away from it.
    EXPECT_GT(Distance(card.Position().XY(), node.GetTransform().Position().XY()), 1.5f);
    const SpriteRenderer& picture = *ShownPart(node, "Picture").GetComponent<SpriteRenderer>();
    EXPECT_EQ(picture.sprite->texture, game.event().GetDecorationTextureByLevel(level));
    EXPECT_EQ(picture.sortingOrder, 9);
}

TEST(EventMapUnlocking, ABadgeIsCelebratedBeforeTheMarkerMoves)
{
    EventMapStage game(1, 30, "event map badge", SampleStage::TABLET);
    game.BeginWeek(DateTime(2031, 12, 22, 12));
    const int level = FirstBadgeLevel();
    // A badge belongs to the level that is won, whereas a decoration belongs to the level that is
    // unlocked. So there is no minus one here.
    game.SkipTo(level, 30);
    game.Do("shown", EventMapStage::Win, 1);
    const DOVSagaMapScreenElements& layout = game.ui().SagaMapScreen()->DisplayedLayout();
    const SceneObject& badge = *layout.Object().GetComponentInChildren<DOVEventBadgeWidget>()->containerImage;
    EXPECT_LT(Distance(game.MiddleOf(badge), game.MiddleOf(layout.Object())), 1);
    // In this time the badge goes from the middle of the screen to the badge button, while the
    // marker still waits on the level that was won.
    game.Pass(1.7f);
    EXPECT_LT(Distance(game.MiddleOf(badge), game.MiddleOf(layout.badgeButton->Object())), 1);
    EXPECT_TRUE(game.IsMarkerOn(level));
    game.Do("afterwards", [&] { game.UntilUnlocked(); });
    EXPECT_EQ(game.StateOf(level + 1), State::Unlocked);
}

TEST(EventMapUnlocking, LeavingAtAnyMomentFinishesIt)
{
    EventMapStage game(1);
    // The levels cover a plain unlock, a decoration, a badge, a blocker and the end of the event.
    // Each is cut off at six moments, and SkipTo resets the progress in between.
    for (const int won : {10, FirstDecorationLevel() - 1, FirstBadgeLevel(), 12, 30}) // 13 is blocked
        for (const float seconds : {0.1f, 0.4f, 0.9f, 1.5f, 2.5f, 3.6f}) {
            SCOPED_TRACE(Format("level {0}, after {1} s", won, seconds));
            game.SkipTo(won, 30);
            game.Win();
            game.Pass(seconds);
            // Cuts the transition off wherever it is. The map is then opened without asking for an
            // unlock, and has to show the finished state by itself.
            game.ui().DismissAllViewsImmediately();
            game.Pass(0.1f);
            game.Open();
            game.Pass(2.5f);

            // The last win unlocks nothing, so 30 stays 30 instead of becoming 31.
            const int level = std::min(won + 1, 30);
            ASSERT_EQ(game.ui().DisplayedViews().size(), 1u);
            EXPECT_EQ(game.StateOf(level), won == 30 ? State::Achieved : State::Unlocked);
            EXPECT_FALSE(game.RoadFrom(level - 1).IsLocked());
            // Covers both cases at once: on a blocked level the marker must be absent from the
            // node, on an open one it must be there.
            EXPECT_EQ(game.IsMarkerOn(level), !game.map().IsLevelBlocked(level));
            EXPECT_EQ(BlockerTime(), game.map().IsLevelBlocked(level) ? "12:00:00" : "");
            game.TapOn("Home");
            game.UntilViewsRest();
            ASSERT_FALSE(game.ui().IsViewDisplayed());
        }
}

TEST(EventMapBlocker, HoldsThePlayerUpOverARestartAndOpensAtMidnight)
{
    EventMapStage game(3, 30, "event map blocker");
    game.Win();
    game.UntilUnlocked();
    EXPECT_EQ(game.ui().DisplayedViews().size(), 2u); // its prompt
    // From 21:56:56 to midnight it is 2 h 3 min 4 s, or 7200 + 180 + 4 = 7384 seconds. The
    // countdown shows this span, and the advance further down uses it up exactly.
    game.Restart([] { Clock::Set(DateTime(2031, 4, 7, 21, 56, 56).ToUniversalTime()); });
    game.ui().DismissAllViewsImmediately();
    game.Do("closed", [&] { game.Open(); });
    EXPECT_EQ(BlockerTime(), "02:03:04");
    EXPECT_TRUE(game.map().IsLevelBlocked(4));
    EXPECT_FALSE(game.IsMarkerOn(4));
    EXPECT_TRUE(FindShown(game.ui().SagaMapScreen()->Object(), "Video"));

    game.Do("breaks", [] { Clock::Advance(TimeSpan::FromSeconds(7384)); }, 0.55f);
    game.Do("open", [] {}, 1.2f);
    // Once 4 is open, the next blocker is the one three levels on, and its waiting time hasn't
    // begun.
    EXPECT_EQ(game.map().GetBlockerLevel(), 7);
    EXPECT_EQ(game.map().GetBlockerState(), BlockerState::NotStarted);
    EXPECT_EQ(BlockerTime(), "");
    EXPECT_TRUE(game.IsMarkerOn(4));
    EXPECT_FALSE(FindShown(game.ui().SagaMapScreen()->Object(), "Video"));
}

TEST(EventMapBlocker, OpensWhenItsGameSaysAndItsPromptAnswersAQuickPlayer)
{
    EventMapStage game(3);
    game.Win();
    game.UntilUnlocked();
    game.ui().DismissAllViewsImmediately();
    game.Open();
    // The extra half second keeps the text at 02:03:04 should the short pass below count against
    // it.
    game.map().SetBlockerUnblockTime(Clock::LocalNow() + TimeSpan::FromSeconds(7384.5));
    game.Pass(0.1f);
    EXPECT_EQ(BlockerTime(), "02:03:04");

    // A tap on the blocked node brings the prompt up again. Close is tapped half a second later
    // and has to work that early, leaving the map alone on display.
    game.Tap(game.PlaceOf(4));
    game.Pass(0.5f);
    EXPECT_EQ(game.ui().DisplayedViews().size(), 2u);
    game.TapOn("Close");
    game.UntilViewsRest();
    EXPECT_EQ(game.ui().DisplayedViews().size(), 1u);
}

TEST(EventMapBlocker, OpensAtTheNextMidnightThoughTheClockWasOnceAhead)
{
    for (const bool isWonWhileAhead : {false, true}) {
        SCOPED_TRACE(isWonWhileAhead);
        EventMapStage game(1);
        const DateTime now = Clock::UtcNow();
        game.BeginWeek(now.AddDays(30));
        game.SkipTo(3, 30);
        // In one case the clock goes back before the win, in the other not until the restart, when
        // the blocker has already begun under the later date. Both must end up with twelve hours
        // from the true noon.
        if (!isWonWhileAhead)
            Clock::Set(now);
        game.Win();
        game.UntilUnlocked();
        game.Restart([&] { Clock::Set(now); });
        game.Open();
        EXPECT_TRUE(game.map().IsLevelBlocked(4));
        EXPECT_EQ(BlockerTime(), "12:00:00");
        Clock::Advance(TimeSpan::FromSeconds(12 * 3600));
        game.Pass(2);
        EXPECT_EQ(game.map().GetBlockerLevel(), 7);
    }
}

TEST(EventMapBlocker, ThatOpensWhileTheMarkerTravelsDoesNotHideIt)
{
    EventMapStage game(1);
    for (const float seconds : {0.0f, 0.3f, 0.6f, 0.9f, 1.2f}) {
        SCOPED_TRACE(Format("its time is up {0} s after the win", seconds));
        game.SkipTo(12, 30);
        game.Win();
        game.Pass(seconds);
        // An empty time lies in the past, so the blocker at 13 is due at once, whatever the marker
        // is doing. The next one then stands at 16.
        game.map().SetBlockerUnblockTime({});
        game.UntilUnlocked();
        game.Pass(1.5f);
        EXPECT_EQ(game.map().GetBlockerLevel(), 16);
        EXPECT_TRUE(game.IsMarkerOn(13));
        game.ui().DismissAllViewsImmediately();
    }
}

TEST(EventMapMarker, WithoutANodeToGoToEndsAtTheRoadsEnd)
{
    EventMapStage game(1);
    game.Open();
    int level = 1;
    // Stops at the first level that has no node, so level - 1 is the last one the marker can stand
    // on.
    while (game.scroller().GetNodeForLevel(level))
        ++level;
    // The last node's road is there although the node it leads to isn't, and 1 is the far end of
    // its path.
    const Vector2 roadsEnd = game.RoadFrom(level - 1).GetBezierPath()->GetPointOnPath(1).XY();
    int arrivals = 0;
    game.scroller().SetLevelMarkerAtNode(level - 1, false, {});
    // The callback must come exactly once even though there is no node to arrive at, since
    // whatever waits for the arrival would otherwise hang or run twice.
    game.scroller().MoveLevelMarkerToNode(level, 0.2f, TweenEasing::Linear, 0, [&] { ++arrivals; });
    game.Pass(0.5f);
    EXPECT_EQ(arrivals, 1);
    EXPECT_LT(Distance(game.Only<DOVSagaMapLevelMarker>().GetTransform().Position().XY(), roadsEnd), 0.01f);

    // Moving the map there gives the level its node, and the marker has to leave the road's end
    // for it.
    game.map().SetSagaMapToLevel(level, true);
    EXPECT_TRUE(game.IsMarkerOn(level));
}

const PopupOpener
    eventMapOpener({.name = "SampleEventMap", .listedAs = "eventsSagaMapPath", .open = [](WatchableScene&) {
                        // Sets the progress itself, so the picture doesn't depend on what was
                        // played before.
                        EventMapStage::SkipTo(5, 9);
                        SampleStage::ui().ShowWeeklyEventSagaMap(false);
                    }});

TEST(EventMapScreen, TakesTheTablesPlaceUntilAGoalIsPlayed)
{
    EventMapStage game(1, 9, "event map screen");
    game.BeginWeek(DateTime(2031, 7, 14, 12));
    game.SkipTo(9, 9);
    game.Do("upright", [&] { game.Open(); });
    EXPECT_FALSE(FindShown(game.Interface(), "Table"));
    // The map stays open while the screen turns, and the last level has to be in view in the new
    // layout without another scroll.
    game.Do("sideways", [] {
        Screen::Set({.width = 1080, .height = 540, .dotsPerInch = 210, .insetLeft = 50, .insetBottom = 24});
    });
    EXPECT_TRUE(game.IsInView(9));

    game.TapOn("Goals");
    game.UntilShown<DOVGoalsController>();
    game.TapOn("Play");
    game.UntilViewsRest();
    EXPECT_FALSE(game.ui().IsViewDisplayed());
    EXPECT_FALSE(game.map().IsActive());
    EXPECT_TRUE(FindShown(game.Interface(), "Table"));
    EXPECT_TRUE(FindShown(game.Interface(), "Center"));

    // Opened sideways, it takes the header's numbers away too.
    game.Open();
    // Leaving has to bring the numbers back, so the group's alpha must be 1 again and not some
    // value from a fade.
    game.Do("left", [&] { game.Leave(); });
    EXPECT_EQ(ShownPart(game.ui().Header()->Object(), "Stats").GetComponent<CanvasGroup>()->alpha, 1);
}

} // namespace

} // namespace vorpex
