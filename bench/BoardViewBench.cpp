// What the board costs: dealing a level, wobbling, and above all standing still.
#include "CountedAllocations.h"
#include "game/board/BoardFixture.h"
#include "game/data/BubbleDefinitions.h"
#include "platform/draw/DrawList.h"
#include "platform/draw/Renderer.h"

#include <benchmark/benchmark.h>

namespace vorpex
{
namespace
{

/// Eleven rows of coloured bubbles.
BubbleBoard FullBoard()
{
    BubbleBoard board(11, 6);
    // Even rows have 11 cells and odd rows 10, which makes 6 * 11 + 5 * 10 = 116 bubbles.
    // Neighbours in a row always differ in colour, since (row + col) % 4 changes with each column.
    for (int row = 0; row < 11; ++row)
        for (int col = 0; col < 11 - row % 2; ++col)
            board.SetBubble(std::make_shared<BubbleBasic>(RowCol(row, col), (row + col) % 4));
    return board;
}

class BenchBoard : public BoardFixture
{
public:
    BenchBoard()
    {
        // The old views go before the model that they show is replaced, and the colours are loaded
        // for the new board before its views are made.
        board.ClearAllBubbleViews();
        *session().ActiveBoardModel() = FullBoard();
        session().ColorDefinitions().LoadColorSchemeForBoard(*session().ActiveBoardModel(), -1);
        board.GenerateAllBubbleViewsFromModel();
        Play(1);
    }
    /// Counts what the measured part asks for.
    template <class Step> void Measure(benchmark::State& state, const Step& step)
    {
        // The counter is global and has already counted the setup, so only the difference belongs
        // to the loop. It is then divided by the iterations: 500 requests in 100 rounds show as 5.
        const long before = allocations;
        for ([[maybe_unused]] auto frame : state)
            step();
        state.counters["allocations"] =
            benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
    }
};

void MakeThePool(benchmark::State& state)
{
    BenchBoard game;
    const auto prefab = game.session().GetBubbleDefinitions().bubblePrefab;
    SceneObject& pool = SceneObject::Create("Pool");
    for ([[maybe_unused]] auto frame : state) {
        for (int i = 0; i < BubbleBoardView::BUBBLE_POOL_INITIAL_COUNT; ++i)
            prefab->Instantiate<BubbleView>(&pool)->SetRootActive(false);
        // Clearing up is kept out of the time, as is the world's step after it; only making the
        // pool counts.
        state.PauseTiming();
        pool.DestroyChildren();
        World::Current().Step(0.016f);
        state.ResumeTiming();
    }
}
BENCHMARK(MakeThePool)->Unit(benchmark::kMillisecond);

void BindAHundredBubbles(benchmark::State& state)
{
    BenchBoard game;
    const BubbleList bubbles = game.session().ActiveBoardModel()->GetAllBubbles();
    game.Measure(state, [&] {
        // The full board has 116 bubbles, so the first hundred indices always exist.
        for (int i = 0; i < 100; ++i)
            game.board.GetBubbleViewAt(bubbles[i]->position)->SetBubbleModel(bubbles[i]);
    });
}
BENCHMARK(BindAHundredBubbles)->Unit(benchmark::kMicrosecond);

void DealALevel(benchmark::State& state)
{
    BenchBoard game;
    game.Measure(state, [&] {
        // Clearing is measured too, and each round needs it so that the whole board is dealt
        // again.
        game.board.ClearAllBubbleViews();
        game.board.GenerateAllBubbleViewsFromModel();
    });
}
BENCHMARK(DealALevel)->Unit(benchmark::kMicrosecond);

void WobbleAFullBoard(benchmark::State& state)
{
    BenchBoard game;
    game.Measure(state, [&] {
        game.session().ActiveBoardModel()->ForEachBubble([&](const BubblePtr& bubble) {
            BubbleView& view = *game.board.GetBubbleViewAt(bubble->position);
            // The push comes before each update, so that every round has a movement to work out
            // instead of a bubble at rest. The update is called directly, which leaves the rest of
            // the frame out.
            view.AddImpulseForce({0.1f, 0});
            view.DoFixedUpdate(FrameTime::FIXED_STEP);
        });
    });
}
BENCHMARK(WobbleAFullBoard)->Unit(benchmark::kMicrosecond);

void LetAStillFramePass(benchmark::State& state)
{
    BenchBoard game;
    game.Measure(state, [] { World::Current().Step(0.02f); });
}
BENCHMARK(LetAStillFramePass)->Unit(benchmark::kMicrosecond);

/// What the processor does for the picture, without the driver's part.
void PrepareThePicture(benchmark::State& state)
{
    BenchBoard game;
    DrawList list;
    // Draws once before the measured part, so what only a first drawing has to do isn't counted.
    DrawSubtree(game.board.Object(), list);
    game.Measure(state, [&] {
        list.Clear();
        DrawSubtree(game.board.Object(), list);
    });
}
BENCHMARK(PrepareThePicture)->Unit(benchmark::kMicrosecond);

/// A shot with thirty pops and drops: the frames from the first to the last of them.
void PopAndDropThirty(benchmark::State& state)
{
    BenchBoard game;
    for ([[maybe_unused]] auto shot : state) {
        state.PauseTiming();
        game.board.ClearAllBubbleViews();
        game.board.GenerateAllBubbleViewsFromModel();
        for (int i = 0; i < 30; ++i) {
            // Takes ten bubbles from each of the last three rows: 0 gives row 10, column 0, and 29
            // gives row 8, column 9. Columns 0 to 9 exist in the short rows as well.
            BubbleView* view = game.board.GetBubbleViewAt({10 - i / 10, i % 10});
            // The last of the thirty starts after 29 * 0.02 = 0.58 s, well within the second that
            // is played below.
            const float delay = static_cast<float>(i) * 0.02f;
            const TweenerPtr tweener = i < 15 ? view->GetPopAnimationTweener(delay, true, nullptr)
                                              : view->GetDropAnimationTweener(delay, true, false).tweener;
            // The view is captured by value because the variable ends with this round of the loop.
            // The listener is in place before the tweener starts, so it can't miss the end.
            tweener->onTweenCompleted += Listener<>([&game, view] { game.board.RemoveBubbleView(view); });
            tweener->Start();
        }
        state.ResumeTiming();
        game.Play(1);
    }
    // Each shot counts as sixty frames. The flags turn them into frames per second and then invert
    // that: 0.12 s for a shot gives 500 a second, shown as 0.002 s for each frame.
    state.counters["each frame"] =
        benchmark::Counter(60, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(PopAndDropThirty)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace vorpex

BENCHMARK_MAIN();
