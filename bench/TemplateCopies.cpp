// How long 200 copies of a template take that is built like a bubble: one frame has 16 ms for everything.
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Clip.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"

#include "support/AssetFolder.h"

#include <benchmark/benchmark.h>

namespace vorpex
{
namespace
{

// Times 200 copies of a bubble-like object tree, made from a loaded Template or by cloning a live
// object, and one step of a world that holds 200 of them. BubbleWorld writes the BUBBLE text to an
// asset folder and loads it back as the template that all three benchmarks use. The two that copy
// pass their way of copying to Measure200, which clears the board between rounds. The fields that
// BubbleLikeView describes have to match the keys in that text.
class BubbleLikeView : public Component
{
public:
    Ref<SpriteRenderer> body;
    Ref<SpriteRenderer> symbol;
    Ref<SceneObject> overlay;
    Ref<ClipPlayer> animation;
    std::vector<Ref<SceneObject>> effects;
    // Longer than the buffer inside a std::string, so each copy of it needs memory from the heap.
    std::string title = "a text that is too long for the short form";
    void Describe(FieldVisitor& fields) override
    {
        VORPEX_FIELDS(fields, body, symbol, overlay, animation, effects, title);
    }
};
VORPEX_COMPONENT(BubbleLikeView);

// Ten objects with seven SpriteRenderers, so 200 copies make 2,000 objects.
constexpr const char* BUBBLE = R"({
    "BubbleLikeView": { "body": "Body", "symbol": "Symbol", "overlay": "Overlay", "animation": ".",
                        "effects": ["Pop", "Ring", "Glow"] },
    "ClipPlayer": {},
    "children": [
        { "name": "Shadow", "position": [0, -0.1, 0.1], "SpriteRenderer": { "sortingOrder": -1 } },
        { "name": "Body", "SpriteRenderer": {} },
        { "name": "Symbol", "active": false, "SpriteRenderer": {} },
        { "name": "Overlay", "children": [ { "name": "Number", "SpriteRenderer": {} } ] },
        { "name": "Effects", "children": [ { "name": "Pop", "active": false, "SpriteRenderer": {} },
            { "name": "Ring", "active": false, "SpriteRenderer": {} },
            { "name": "Glow", "active": false, "SpriteRenderer": {} } ] } ]
})";

struct BubbleWorld {
    // Declared first and so destroyed last, after the template and the assets.
    World world;
    AssetFolder assets;
    std::shared_ptr<Template> original;

    BubbleWorld()
    {
        assets.Write("templates/Bubble.json", BUBBLE);
        original = AssetLibrary::Shared().Load<Template>("Bubble");
    }
    /// The copies are destroyed off the clock.
    void Measure200(benchmark::State& state, const auto& copyInto)
    {
        SceneObject& board = SceneObject::Create("Board");
        // One iteration is a whole batch of 200, so its time compares directly with a frame's 16
        // ms.
        for ([[maybe_unused]] auto frame : state) {
            for (int i = 0; i < 200; ++i)
                copyInto(board);
            state.PauseTiming();
            board.DestroyChildren();
            world.Step(0.016f);
            state.ResumeTiming();
        }
    }
};

void Copy200(benchmark::State& state)
{
    BubbleWorld bubbles;
    bubbles.Measure200(state, [&](SceneObject& board) { bubbles.original->Instantiate(&board); });
}
BENCHMARK(Copy200)->Unit(benchmark::kMillisecond);

void CloneALiveOne200Times(benchmark::State& state)
{
    BubbleWorld bubbles;
    // Made outside the board, so that DestroyChildren leaves it alive for the next round.
    SceneObject& live = bubbles.original->Instantiate();
    bubbles.Measure200(state, [&](SceneObject& board) { live.Clone(&board); });
}
BENCHMARK(CloneALiveOne200Times)->Unit(benchmark::kMillisecond);

void StepAFrameWith200(benchmark::State& state)
{
    BubbleWorld bubbles;
    // These copies are made before the loop, so only the step is timed.
    for (int i = 0; i < 200; ++i)
        bubbles.original->Instantiate();
    for ([[maybe_unused]] auto frame : state)
        bubbles.world.Step(0.016f);
}
BENCHMARK(StepAFrameWith200)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace vorpex

BENCHMARK_MAIN();
