/*
 * Checks the level nodes of the saga map and its footer button against a player's progress. The
 * map is set up at a level index: nodes below it are finished, that one is current and those above
 * are locked, and the tests read what is drawn, such as stars, numbers and colours. Indices count
 * from 0, the numbers shown from 1. Taps lead from a node or the footer button to the start popup.
 */
#include "game/map/BubbleSagaMapDefinitions.h"
#include "game/map/BubbleSagaMapPathSegment.h"
#include "game/map/hud/BubbleSagaMapHeaderController.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/text/WorldText.h"
#include "platform/ui/CanvasGroup.h"
#include "support/MapStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

using Map = MapStage<Stage>;

/// As "L.R 0.75": the places that show a star, and how far out the left one stands.
std::string StarsOf(const BubbleSagaMapLevelNode& node)
{
    // Gives the part's own first letter when it shows, else a dot.
    const auto mark = [&node](const char* name) { return FindShown(node.Object(), name) ? name[0] : '.'; };
    std::string stars{mark("Left"), mark("Center"), mark("Right")};
    if (const SceneObject* left = FindShown(node.Object(), "Left"))
        stars += Format(" {0}", -left->GetTransform().LocalPosition().x);
    return stars;
}

const WorldText& NumberOf(int levelIndex)
{
    return *Map::Node(levelIndex).Object().GetComponentInChildren<WorldText>();
}

TEST(LevelNode, ShowsThePlayersProgress)
{
    // Index 9999 means 9999 finished levels with 3 stars each, which makes 29,997. The node at
    // that index shows 10,000, a digit more than its neighbour, hence its smaller letters.
    Map game(9999);
    EXPECT_EQ(NumberOf(9998).Text(), "9,999");
    EXPECT_EQ(NumberOf(9998).Style().maximumSize, 12);
    EXPECT_EQ(NumberOf(9999).Style().maximumSize, 10.5f);
    EXPECT_EQ(ShownText(Map::ui().SagaMapHeader()->Object(), "Stars"), "29,997");

    for (int level = 9995; level < 10'005; ++level) {
        SCOPED_TRACE(level);
        const SceneObject& node = Map::Node(level).Object();
        EXPECT_EQ(StarsOf(Map::Node(level)), level < 9999 ? "LCR 1.5" : "...");
        EXPECT_EQ(FindShown(node, "Current") != nullptr, level == 9999);
        EXPECT_EQ(node.GetTransform().LocalScale().x > 1, level == 9999);
        EXPECT_EQ(FindShown(node, "Locked") != nullptr, level > 9999);
        EXPECT_EQ(FindShown(node, "Flames") != nullptr, Map::session().IsChallengeLevel(level));
        // The current level's path is locked too, as it leads on to a locked node; hence >= here
        // and > above.
        EXPECT_EQ(Map::map().GetPathSegmentStartingAtLevelIndex(level)->IsLocked(), level >= 9999);
    }

    Map::Restore(10'000);
    EXPECT_TRUE(FindShown(Map::Node(10'000).Object(), "Current"));
    EXPECT_EQ(ShownText(Map::FooterButton(), "Label"), "Level 10,001");
}

TEST(LevelNode, FillsTheLayoutOfItsStarsFromTheLeft)
{
    Map game(1);
    BubbleSagaMapLevelNode& node = Map::Node(0);
    // One node serves all rows, so their order matters. The rewarded count picks the layout: one
    // star in the centre, two at 0.75, three at 1.5. The rows {2, 1} and {-1, 3} leave the stars
    // as {2, 2} set them, still at 0.75, so a new rewarded count alone moves nothing.
    const struct {
        int visible, rewarded;
        const char* stars;
    } examples[] = {
        {0, 3, "..."},       {1, 1, ".C."},      {1, 2, "L.. 0.75"}, {1, 3, "L.. 1.5"},
        {2, 2, "L.R 0.75"},  {2, 1, "L.R 0.75"}, // more than the layout has changes nothing
        {-1, 3, "L.R 0.75"}, {2, 3, "LC. 1.5"},  {4, 0, "LCR 1.5"},
    };
    for (const auto& example : examples) {
        node.SetStarsRewardedCount(example.rewarded);
        node.SetNumStarsVisible(example.visible);
        EXPECT_EQ(StarsOf(node), example.stars) << example.visible << " of " << example.rewarded;
    }
}

TEST(LevelNode, TakesItsGroupsColour)
{
    BubbleSagaMapDefinitions definitions;
    EXPECT_EQ(definitions.GetSagaMapNodeColorTintForLevelIndex(25), Color::White())
        << "without group colours";
    definitions.levelGroupColors = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    // The first colour covers -1 and 19, and the second starts at 20; 39 has the third, and 40
    // begins again with the first.
    for (const auto& [level, group] : {std::pair{-1, 0}, {19, 0}, {20, 1}, {39, 2}, {40, 0}})
        EXPECT_EQ(definitions.GetSagaMapNodeColorTintForLevelIndex(level),
                  definitions.levelGroupColors[group]);

    Map game(22);
    for (const int level : {19, 20})
        EXPECT_EQ(ShownPart(Map::Node(level).Object(), "Top").GetComponent<SpriteRenderer>()->color,
                  Map::map().SagaMapDefinitions().GetSagaMapNodeColorTintForLevelIndex(level));
}

TEST(LevelNode, OpensItsPopupUnlessItIsLockedOrInputIsBlocked)
{
    Map game(2);
    const CanvasGroup& footerButton = *Map::FooterButton().GetComponent<CanvasGroup>();
    // Level 3 lies beyond the player's 2 and is locked; level 1 is open, but is tapped while input
    // is blocked. The one check below covers both.
    game.Tap(Map::PlaceOf(3));
    Map::map().isInputBlocked = true;
    game.Tap(Map::PlaceOf(1));
    EXPECT_FALSE(Map::ui().IsViewDisplayed());

    Map::map().isInputBlocked = false;
    game.Tap(Map::PlaceOf(1));
    game.Frames(40);
    ASSERT_TRUE(Map::StartPopup());
    EXPECT_EQ(Map::StartPopup()->LevelIndex(), 1);
    EXPECT_EQ(footerButton.alpha, 0);

    game.Tap(ShownPart(Map::StartPopup()->Object(), "CloseButton"));
    game.Frames(40);
    EXPECT_EQ(footerButton.alpha, 1);
    game.Tap(Map::FooterButton());
    ASSERT_TRUE(Map::StartPopup());
    EXPECT_EQ(Map::StartPopup()->LevelIndex(), 2) << "the footer leads to the highest level";
}

TEST(MapFooter, EndsAsTheLastCallWantsIt)
{
    Map game(2);
    BubbleSagaMapFooterController& footer = *Map::ui().SagaMapFooter();
    const CanvasGroup& button = *Map::FooterButton().GetComponent<CanvasGroup>();
    footer.HideCurrentLevelButton();
    game.Frames(5);
    // The opacity part-way through the fade-out. The fade-in has to go on from there, as a restart
    // from 0 could fall below it.
    const float reached = button.alpha;
    footer.ShowCurrentLevelButton();
    game.Frames(2);
    EXPECT_GE(button.alpha, reached);
    EXPECT_FALSE(button.takesTouches) << "not while it fades in";
    game.Frames(20);
    EXPECT_TRUE(button.alpha == 1 && button.takesTouches);

    footer.HideCurrentLevelButton();
    footer.ToggleScreenImmediately(true);
    // Gives a fade-out that was still running time to show itself; the immediate toggle has to end
    // it.
    game.Frames(20);
    EXPECT_TRUE(button.alpha == 1 && button.takesTouches);
}

} // namespace
} // namespace vorpex
