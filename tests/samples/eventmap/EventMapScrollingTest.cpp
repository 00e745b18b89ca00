/*
 * Scrolls the map of a weekly event by jumps, flings, drags and glides, and checks which levels
 * are in view and what their nodes show. A test builds a stage with the current level and
 * sometimes the number of levels, opens the map, moves it and then asks the stage for nodes by
 * level. Nodes are recycled while the map scrolls, so a node that is held on to may come to stand
 * for another level.
 */
#include "framework/weekly/map/views/scroller/DOVSagaMapScrollerElement.h"
#include "samples/eventmap/EventMapStage.h"
#include "support/ExpectedErrors.h"
#include "support/LoggedEvents.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using NodeState = EventMapStage::NodeState;

// The phone's own facts are upright and the tablet's sideways, so swapping the sides of each gives
// all four shapes.
std::vector<Screen::Facts> EveryScreen()
{
    Screen::Facts sideways = SampleStage::PHONE;
    std::swap(sideways.width, sideways.height);
    Screen::Facts upright = SampleStage::TABLET;
    std::swap(upright.width, upright.height);
    return {SampleStage::PHONE, sideways, SampleStage::TABLET, upright};
}

TEST(EventMapScrolling, OpensWithTheCurrentLevelInViewOnEveryScreen)
{
    for (const Screen::Facts& screen : EveryScreen()) {
        EventMapStage game(1, 30, "event map", screen);
        Screen::Set(screen); // a phone starts upright
        game.Frames(3);
        game.Open();
        // Stops the test if the screen didn't take the wanted shape, as the checks below would
        // then repeat another case.
        ASSERT_EQ(Screen::Width(), screen.width);
        for (const int levels : {1, 2, 3, 4, 5, 10, 11, 12}) {
            // One past the last level stands for a finished event. The map then has no node to go
            // to and must show the last level, hence the min below.
            for (int level = 1; level <= levels + 1; ++level) {
                SCOPED_TRACE(Format("level {0} of {1}, {2} wide", level, levels, screen.width));
                game.SkipTo(level, levels);
                game.map().SetSagaMapToLevel(level, true);
                EXPECT_TRUE(game.IsInView(std::min(level, levels)));
            }
        }
    }
}

TEST(EventMapScrolling, EndsAtTheFirstAndTheLastLevel)
{
    for (const int levels : {5, 10, 12, 19, 30}) {
        SCOPED_TRACE(levels);
        EventMapStage game(1, levels);
        game.Open();
        // A positive direction goes towards the last level, a negative one towards the first.
        game.FlingToTheEnd(+1);
        EXPECT_TRUE(game.IsInView(levels));
        EXPECT_TRUE(game.RoadFrom(levels - 1).IsActive());
        // The last element may have more nodes and roads than there are levels; the surplus must
        // be switched off.
        EXPECT_FALSE(game.RoadFrom(levels).IsActive());
        EXPECT_FALSE(game.Node(levels + 1).IsActive());

        game.FlingToTheEnd(-1);
        EXPECT_TRUE(game.IsInView(1));
        EXPECT_TRUE(game.IsMarkerOn(1));
        EXPECT_NEAR(game.Only<DOVSagaMapBlocker>().GetTransform().Position().y,
                    game.Node(4).GetTransform().Position().y, 0.01f);
    }
}

TEST(EventMapScrolling, EndsWithTheLastLevelInViewOnEveryScreen)
{
    for (const Screen::Facts& screen : EveryScreen()) {
        EventMapStage game(1, 9, "event map", screen);
        Screen::Set(screen); // a phone starts upright
        game.Frames(3);
        // The last element is empty for seven levels, and almost full for nine.
        for (const auto& [level, levels] : {std::pair(3, 7), {2, 9}}) {
            SCOPED_TRACE(Format("level {0} of {1}, {2} wide", level, levels, screen.width));
            game.SkipTo(level, levels);
            game.Open();
            game.FlingToTheEnd(+1);
            EXPECT_TRUE(game.IsInView(levels));
            // Closes the map at once, so that the next case opens it afresh.
            game.ui().DismissAllViewsImmediately();
            game.Pass(0.1f);
        }
    }
}

TEST(EventMapScrolling, APictureOfAnyLevelLeavesAllOthersInSight)
{
    constexpr Vector2 CARD{2, 2.4f};
    EventMapStage game(7);
    game.Open();
    std::vector<Vector2> places;
    for (int level = 1; level <= 13; ++level) {
        const DOVSagaMapLevelNode& node = game.Node(level);
        // The picture hangs from the element's decoration transform, not from the node itself, so
        // that is the place to compare.
        const auto& element = *node.Object().GetComponentInParents<DOVSagaMapScrollerElement>();
        const Vector2 place = element.GetDecorationTransformForNode(node).Position().XY();
        // Two cards of equal size are clear of each other if their middles are more than a width
        // apart or more than a height apart. Middles 1.5 across and 2.5 up pass; 1.5 across and 2
        // up would overlap.
        for (const Vector2 other : places)
            EXPECT_TRUE(std::abs(place.x - other.x) > CARD.x || std::abs(place.y - other.y) > CARD.y)
                << "level " << level;
        places.push_back(place);
    }
}

TEST(EventMapScrolling, RecycledNodesShowTheirOwnLevel)
{
    constexpr int CURRENT = 14;
    EventMapStage game(CURRENT);
    game.Open();
    // One fling up, two down and one up pass the start from both sides, so nodes are recycled in
    // either direction.
    for (const float direction : {1.0f, -1.0f, -1.0f, 1.0f}) {
        game.Fling(direction);
        // The condition does the checking: it looks at the nodes each time it is asked while the
        // map moves, which also catches a wrong look that lasts only for a moment.
        game.Until([&] {
            for (const DOVSagaMapLevelNode* node :
                 game.map().Object().GetComponentsInChildren<DOVSagaMapLevelNode>()) {
                const int level = node->LevelNumber();
                const bool hasBadge =
                    std::ranges::count(game.event().GetBadgeLevelsForCurrentEvent(), level) > 0;
                const NodeState unlocked = level < CURRENT ? NodeState::Achieved : NodeState::Unlocked;
                EXPECT_EQ(game.StateOf(level), level > CURRENT ? NodeState::Locked : unlocked) << level;
                // The road that leaves the current level is locked too, as it leads to a level
                // that isn't reached yet.
                EXPECT_EQ(game.RoadFrom(level).IsLocked(), level >= CURRENT) << level;
                EXPECT_EQ(node->GetButton().type() == EventMapStage::NodeType::Badge, hasBadge) << level;
                EXPECT_EQ(FindShown(node->Object(), "Sparkles") != nullptr, level == CURRENT) << level;
            }
            // Also ends on a failure, or the same one would be reported again and again until the
            // map rests.
            return !game.scroller().IsMoving() || testing::Test::HasFailure();
        });
    }
}

TEST(EventMapScrolling, ANodeThatIsRecycledWhileItLightsUpStaysPlain)
{
    EventMapStage game(10);
    game.Open();
    for (const bool grows : {false, true}) {
        SCOPED_TRACE(grows ? "grows, then lights up" : "lights up in a moment");
        game.map().SetSagaMapToLevel(10, false);
        DOVSagaMapLevelNode& node = game.Node(10);
        node.UpdateNodeButton({.animate = grows, .isSagaMapShown = true});
        // Jumps away before the lighting up has run its course, so that its remainder meets a node
        // that now serves another level.
        game.map().SetSagaMapToLevel(28, false);
        // Without this the test could pass on a node that was never used again.
        ASSERT_TRUE(node.IsActive() && node.LevelNumber() > 10);
        game.Pass(0.5f);
        EXPECT_FALSE(FindShown(node.Object(), "Sparkles"));
        // A growth that was broken off must not leave the button at a size between.
        EXPECT_EQ(node.GetButton().GetNodeButtonScaleTweenTransform().LocalScale().x, 1);
    }
}

TEST(EventMapScrolling, AnElementWithoutItsNodesAndRoadsIsRefused)
{
    EventMapStage game(1);
    ExpectError("levelNodes: is required");
    // The changes leave the element with no nodes, with too few nodes and with too few roads.
    for (const std::string change :
         {R"("levelNodes": [])", R"("levelNodes": ["Node1", "Node2"])", R"("pathSegments": ["Path1"])"}) {
        SceneObject& element = game.Make(
            R"({ "template": "weekly/map/elements/Right", "space": "world", "DOVSagaMapScrollerElement": {)" +
            change + "} }");
        element.SetParent(&game.scroller().Object(), SceneObject::Pose::KeepLocal);
        // Called directly, so that the exception reaches the test.
        EXPECT_THROW(element.GetComponent<DOVSagaMapScrollerElement>()->DoFirstUpdate(),
                     std::invalid_argument)
            << change;
    }
}

TEST(EventMapScrolling, OnlyATapOnTheCurrentNodePlays)
{
    EventMapStage game(8);
    game.Open();
    LoggedEvents events;
    // An achieved level and a locked one; neither may start a game.
    game.Tap(game.PlaceOf(7));
    game.Tap(game.PlaceOf(9));

    // The node moves with the finger, which is still on it when it lifts.
    const Vector2 before = game.PlaceOf(8);
    game.Press(before);
    // The distances count from the start, not from the last move. The second 60 lets the finger
    // rest before it lifts.
    for (const float way : {20.0f, 40.0f, 60.0f, 60.0f})
        game.Move(before + Vector2{0, way});
    game.Release(before + Vector2{0, 60});
    EXPECT_NEAR(game.PlaceOf(8).y, before.y + 60, 1);
    EXPECT_THAT(events.Take(), testing::IsEmpty());

    // The place is asked for again because the drag has moved the map.
    game.Tap(game.PlaceOf(8));
    game.UntilViewsRest();
    EXPECT_THAT(events.Take(), testing::Contains("ClickedObjectiveEventCurrentLevelNode: False"));
    EXPECT_FALSE(game.ui().IsSagaMapEnabled());
    EXPECT_TRUE(game.event().IsWeeklyEventsDealInProgress());
}

TEST(EventMapScrolling, ATouchEndsAGlideWithoutItsCallback)
{
    EventMapStage game(8);
    game.Open();
    int arrivals = 0;
    const int start = game.scroller().CurrentElementIndex();
    game.scroller().SetUpAutoScrollToNodeIndex(11, [&] { ++arrivals; });
    // Time for the whole glide, which ends one element further on and calls back once.
    game.Frames(90);
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(game.scroller().CurrentElementIndex(), start + 1);

    game.scroller().SetUpAutoScrollToNodeIndex(1, [&] { ++arrivals; });
    // Three frames leave the glide under way when the touch comes.
    game.Frames(3);
    game.Tap({30, 500});
    game.Pass(3);
    // Still only the first arrival: the stopped glide must not call back later either.
    EXPECT_EQ(arrivals, 1);
    EXPECT_FALSE(game.scroller().IsMoving());
}

TEST(EventMapScrolling, HoldsTheFrameRateUntilTenSecondsAfterItMoved)
{
    EventMapStage game(8);
    game.Open();
    // Uses up most of the time that opening the map may have started. Nine seconds after the
    // fling, 17 have gone since then, so only the fling can still hold the rate. Four more seconds
    // take it past its ten.
    game.Pass(8);
    game.Fling(1);
    game.Pass(9);
    EXPECT_TRUE(game.map().BlockFrameRateLimiterForTime());
    game.Pass(4);
    EXPECT_FALSE(game.map().BlockFrameRateLimiterForTime());
}

} // namespace

} // namespace vorpex
