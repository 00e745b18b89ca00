/*
 * Checks the board's views by their numbers instead of by pictures: where cells lie, which view
 * belongs to which bubble, how pushes spread and how a won level ends. Most tests show a small
 * board, change the model or call the board, and then compare views, velocities and places. Views
 * come from a pool and go back to it, so many tests count the pool to find a view that was lost or
 * returned twice. Time moves only in Play(), so a velocity read straight after a push is the one
 * that the push gave.
 */
#include "core/tween/ValueTweeners.h"
#include "game/board/BoardFixture.h"
#include "platform/base/Log.h"

namespace vorpex
{
namespace
{

// A view without a model is waiting in the pool, and each true comparison adds 1. It relies on
// each child of the container having a BubbleView.
int PooledViews(const BubbleBoardView& board)
{
    int count = 0;
    for (const Ref<SceneObject>& object : board.BubbleContainer().Object().Children())
        count += object->GetComponent<BubbleView>()->BubbleModel() == nullptr;
    return count;
}

TEST(BoardPlaces, AreHexagonalAroundTheMiddle)
{
    // Rows lie 0.8660254 apart, the height of a triangle with sides of 1, and odd rows start half
    // a unit further right. Row 10 is thus at 0.5 - 8.660254 = -8.160254.
    const struct {
        RowCol cell;
        Vector3 place;
    } examples[] = {{{0, 0}, {-5, 0.5f}},
                    {{1, 0}, {-4.5f, -0.3660254f}},
                    {{0, 10}, {5, 0.5f}},
                    {{10, 5}, {0, -8.160254f}}};
    for (const auto& [cell, place] : examples) {
        const Vector3 found = BubbleBoardView::GetWorldPositionForGridCoordinates(cell);
        EXPECT_NEAR(Distance(found.XY(), place.XY()), 0, 1e-5f) << cell.ToString();
        // The point lies about 0.36 from the middle, within the bubble's radius of 0.5, so it has
        // to fall into the same cell.
        EXPECT_EQ(BubbleBoardView::ConvertWorldPointToGridPos(place + Vector3(0.3f, -0.2f)), cell);
    }
    EXPECT_EQ(BubbleBoardView::GetVorpexOrigin(), Vector3()) << "there is no board yet";
}

TEST(BoardView, KeepsOneViewForEachBubbleWhileTheModelChanges)
{
    BoardFixture game;
    game.Show("R G B Y");
    BubbleView* const kept = &game.ViewAt(0, 1);
    EXPECT_EQ(PooledViews(game.board), BubbleBoardView::BUBBLE_POOL_INITIAL_COUNT - 4);

    *game.session().ActiveBoardModel() = BoardFrom(". Y . . R");
    game.board.SyncBoardWithModel();
    // The cell has another bubble now but keeps its view, which only takes over the new model.
    EXPECT_EQ(&game.ViewAt(0, 1), kept);
    EXPECT_EQ(kept->BubbleModel(), game.session().ActiveBoardModel()->GetBubbleAt(0, 1));
    EXPECT_TRUE(game.board.HasBubbleViewAt({0, 4}));
    for (const int col : {0, 2, 3})
        EXPECT_FALSE(game.board.HasBubbleViewAt({0, col})) << col;
    // Three of the four views went back and one was taken for column 4, which leaves two in use.
    EXPECT_EQ(PooledViews(game.board), BubbleBoardView::BUBBLE_POOL_INITIAL_COUNT - 2);
}

TEST(BoardView, KnowsTheRoomAroundItsBubbles)
{
    BoardFixture game;
    game.Show("R\n G\nB");
    const Rect room = BubbleBoardView::CalculateCurrentBubbleBoardRect();
    // The width is that of a full row of eleven, though the bubbles fill little of it. The third
    // row has its middle at 0.5 - 1.7320508, and half a bubble below that is the lower edge.
    EXPECT_NEAR(Distance(room.Min(), {-5.5f, -1.7320508f}), 0, 1e-5f);
    EXPECT_NEAR(Distance(room.Max(), {5.5f, 1}), 0, 1e-5f);
}

TEST(BoardView, RefusesASecondBubbleInACell)
{
    BoardFixture game;
    game.Show("R");
    LogCapture log;
    EXPECT_EQ(game.board.AddLevelBubble(BoardActionBubbleAdd(std::make_shared<BubbleBasic>(RowCol(0, 0), 1))),
              nullptr);
    EXPECT_NE(log.Text().find("Position already occupied."), std::string::npos);
    EXPECT_EQ(game.ViewAt(0, 0).BubbleModel(), game.session().ActiveBoardModel()->GetBubbleAt(0, 0));
}

TEST(BoardView, TakesEachViewBackOnce)
{
    BoardFixture game;
    game.Show("R G");
    BubbleView& falling = game.ViewAt(0, 0);
    // The view gives up its cell but stays in use, as a falling bubble does, so the cell can take
    // a newcomer.
    game.board.FreeBubbleView(falling);
    BubbleView* newcomer =
        game.board.AddLevelBubble(BoardActionBubbleAdd(std::make_shared<BubbleBasic>(RowCol(0, 0), 1)));
    ASSERT_TRUE(newcomer);
    // Counted after the newcomer was taken from the pool, so only the two removals can change it.
    const int pooled = PooledViews(game.board);
    game.board.RemoveBubbleView(falling);
    game.board.RemoveBubbleView(falling);
    EXPECT_EQ(game.board.GetBubbleViewAt({0, 0}), newcomer) << "its cell belongs to another view by now";
    EXPECT_EQ(PooledViews(game.board), pooled + 1);
    // If the second removal had put the view into the pool again, two bubbles could be given the
    // same view.
    EXPECT_NE(game.board.CreateUnattachedBubbleView(std::make_shared<BubbleBasic>(1)),
              game.board.CreateUnattachedBubbleView(std::make_shared<BubbleBasic>(1)));
}

TEST(BoardView, SkipsCellsOutsideTheBoardInTheGuideArea)
{
    BoardFixture game;
    const SceneObject& guides = *game.board.Object().FindChild("GuideArea");
    const auto shown = [&guides] {
        int count = 0;
        for (std::size_t i = 0; i < guides.ChildCount(); ++i)
            count += guides.Child(i).IsSwitchedOn();
        return count;
    };
    game.board.EnableGuideEffectArea({{0, 0}, {0, 1}, RowCol::INVALID, {3, 4}});
    EXPECT_EQ(shown(), 3);
    // The guides keep the index of their cell in the list: the invalid third one leaves guide 2
    // off, and {3, 4} still gets guide 3.
    EXPECT_EQ(guides.Child(3).GetTransform().Position(),
              BubbleBoardView::GetWorldPositionForGridCoordinates({3, 4}) + Vector3(0, 0, -1));
    // More cells than the pool has guides: the rest are left out and the pool doesn't grow.
    game.board.EnableGuideEffectArea(std::vector<RowCol>(160, {1, 1}));
    EXPECT_EQ(shown(), BubbleBoardView::GUIDE_EFFECT_AREA_POOL_INITIAL_COUNT);
    game.board.DisableGuideEffectArea();
    EXPECT_EQ(shown(), 0);
}

// Pushes.

TEST(BoardForces, PassAHitOnToWhatLiesAhead)
{
    BoardFixture game;
    game.Show("R R D\n"
              " R R\n"
              "R R R");
    // Straight to the right, from the left one of the middle row.
    game.board.ApplyBulletImpactForce({1, 0}, {2, 0});
    EXPECT_EQ(game.ViewAt(1, 0).Velocity(), Vector2(2, 0));
    const float ahead = game.ViewAt(1, 1).Velocity().Length();
    const float aside = game.ViewAt(0, 1).Velocity().Length();
    EXPECT_NEAR(ahead, 2, 0.3f);
    // The cosine of 60 degrees is 0.5, and its cube is the eighth: 2 / 8 = 0.25.
    EXPECT_NEAR(aside, 2.0f / 8, 0.15f) << "at 60 degrees an eighth arrives, and a little on other ways";
    EXPECT_EQ(game.ViewAt(0, 0).Velocity(), Vector2()) << "it lies behind";

    game.Play(0.06f);
    EXPECT_GT(game.ViewAt(1, 1).BubbleRoot().LocalPosition().x, 0.01f);
    EXPECT_EQ(game.ViewAt(0, 2).BubbleRoot().LocalPosition(), Vector3()) << "diamonds don't move";
    game.Play(1);
    // Compared exactly, so the bubble has to come to a full rest and not merely close to it.
    EXPECT_EQ(game.ViewAt(1, 1).BubbleRoot().LocalPosition(), Vector3());
}

TEST(BoardForces, OfAPopSpareWhatPopsWithIt)
{
    BoardFixture game;
    game.Show("R R R");
    HexGrid<Ref<BubbleView>> popping;
    // The grid names the views that pop together. The left one is in it and gets no push, while
    // the right one is pushed straight away from {0, 1}.
    popping.SetEntry(game.ViewAt(0, 0));
    game.board.AddExplosionForce({0, 1}, &popping, 2.5f);
    EXPECT_EQ(game.ViewAt(0, 0).Velocity(), Vector2());
    EXPECT_EQ(game.ViewAt(0, 2).Velocity(), Vector2(2.5f, 0));
}

TEST(BoardForces, OfABlastReachFarAndFadeOnTheWay)
{
    BoardFixture game;
    game.Show("R R R R D R");
    const Vector2 blast = game.ViewAt(0, 0).GetTransform().Position().XY();
    // The push fades evenly from 12 to nothing at a distance of 4: 12 * (1 - 1/4) = 9 for the next
    // bubble, 12 * (1 - 3/4) = 3 for the third, and none for the one at distance 5.
    game.board.AddBlastForce(blast, 12, 4);
    EXPECT_EQ(game.ViewAt(0, 0).Velocity(), Vector2()) << "it has nowhere to go";
    EXPECT_NEAR(game.ViewAt(0, 1).Velocity().x, 9, 1e-3f) << "faster than a landing shot pushes";
    EXPECT_NEAR(game.ViewAt(0, 3).Velocity().x, 3, 1e-3f);
    EXPECT_EQ(game.ViewAt(0, 5).Velocity(), Vector2());
    game.Play(2);
    EXPECT_EQ(game.ViewAt(0, 1).BubbleRoot().LocalPosition(), Vector3());
}

// Won levels.

class WonBoard : public BoardFixture
{
public:
    // A count instead of a flag, so that a second call shows.
    int cleared = 0;
    void Clear()
    {
        board.PerformClearBoardAnimationSequence(Listener<>([this] { ++cleared; }));
    }
    std::size_t ViewsInUse() const
    {
        // Counts views that have left their cells too, such as falling bubbles, which a look at
        // the cells would miss.
        return board.BubbleContainer().Object().ChildCount() - static_cast<std::size_t>(PooledViews(board));
    }
};

TEST(WonBoard, DropsTheRestFiresTheShotsAndTellsTheSession)
{
    WonBoard game;
    game.Show("D D\n D");
    game.Clear();
    EXPECT_TRUE(game.board.IsAnimatingClearBoardSequence());
    game.Play(0.1f);
    EXPECT_EQ(game.cleared, 0);
    while (game.board.IsAnimatingClearBoardSequence())
        game.Play(0.1f);
    EXPECT_EQ(game.cleared, 1);
    EXPECT_EQ(game.screens.resultsShown, 1);
    EXPECT_FALSE(game.board.HasBubbleViewAt({0, 0}));
    EXPECT_EQ(game.ViewsInUse(), 0u);
}

TEST(WonBoard, TellsTheSessionOnceWhenItIsCancelled)
{
    // Cancels before the first frame, since Play(0) runs none, and at two later moments of the
    // sequence.
    for (const float seconds : {0.0f, 0.7f, 1.5f}) {
        SCOPED_TRACE(seconds);
        WonBoard game;
        game.Show("D D\n D");
        game.Clear();
        game.Play(seconds);
        game.board.CancelAllBoardAnimations(true);
        // Leaves time for a tween or timer that survived the cancelling to report a second time,
        // which the counts below would show.
        game.Play(4);
        EXPECT_EQ(game.cleared, 1);
        EXPECT_EQ(game.screens.resultsShown, 1);
        EXPECT_EQ(game.ViewsInUse(), 0u);
    }
}

} // namespace
} // namespace vorpex
