/*
 * Fires shots over a fan of angles and checks that each bubble lands in the cell where the guide
 * line ended. The helpers read the line's end and its dots from the scene objects, while the board
 * model tells which cells are taken.
 */
#include "game/board/BulletBubbleView.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleColorDefinitions.h"
#include "game/shooter/GuideDotView.h"
#include "game/shooter/GuideLineView.h"
#include "game/shooter/WorldSpaceButton2D.h"
#include "support/GameStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

using Game = GameStage<Stage>;

constexpr const char* wideBoard = R"(
    R  R  Y  Y  G  R  G  G  G  G  G
     R  B  Y  G  Y  Y  G  B  B  G
    G  R  R  Y  G  Y  B  R  B  B  B
     B  R  .  .  B  B  B  B  Y  Y
    B  B  .  .  .  R  B  .  .  G  G
     B  .  .  .  .  .  .  .  R  B
    B  .  .  .  .  .  .  .  .  Y  Y
)";

/// Where the guide line ends.
Vector2 EndOfGuideLine()
{
    // The first active direct child with a sprite counts as the end, so the order of the children
    // matters.
    for (const Ref<SceneObject>& part : Game::shooter().GuideLine().Object().Children())
        if (part->IsActiveInHierarchy() && part->GetComponent<SpriteRenderer>())
            return part->GetTransform().Position().XY();
    throw std::runtime_error("There is no guide line.");
}

int DotsShown()
{
    int count = 0;
    for (const GuideDotView* dot :
         Game::shooter().GuideLine().Object().GetComponentsInChildren<GuideDotView>())
        count += dot->GetSpriteRenderer().IsActive();
    return count;
}

/// A shot of a colour that the board hasn't got: it stays where it lands.
void LoadStranger()
{
    // The cast is unchecked: the loaded bullet must be a basic one.
    static_cast<BulletBubbleBasic&>(*Game::session().CurrentBulletModel()).colorIndex = 6;
}

TEST(Shooter, LandsWhereTheGuideLineEnds)
{
    Game game(1);
    // The loop below fires 16 times, from -163.7 to about -24.2 degrees, so 20 extra shots last
    // for all of it.
    Game::session().AddExtraBubbleShots(20);
    for (float angle = -163.7f; angle < -16; angle += 9.3f) {
        SCOPED_TRACE(angle);
        Game::Show(wideBoard);
        LoadStranger();
        game.Press(Game::Towards(angle));
        game.Frames(12);
        ASSERT_GT(DotsShown(), 1);
        // Read while the finger is still down, because the release hides the line.
        const RowCol landing = BubbleBoardView::ConvertWorldPointToGridPos(EndOfGuideLine());
        EXPECT_FALSE(Game::session().ActiveBoardModel()->HasBubbleAt(landing));
        game.Release(Game::Towards(angle));
        // The model has the bubble right after the release; the wait for the shot's end comes only
        // afterwards, before the next board is shown.
        EXPECT_TRUE(Game::session().ActiveBoardModel()->HasBubbleAt(landing)) << landing.ToString();
        EXPECT_EQ(DotsShown(), 0);
        game.UntilShotIsOver();
    }
}

} // namespace
} // namespace vorpex
