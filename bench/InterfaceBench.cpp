// What an interface costs while nothing happens in it, and while everything moves.
#include "platform/device/Input.h"
#include "platform/device/Screen.h"
#include "platform/draw/Camera.h"
#include "platform/draw/DrawList.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/layout/LayoutElement.h"
#include "platform/ui/layout/LayoutGroup.h"

#include <benchmark/benchmark.h>

using namespace vorpex;

namespace
{

/// 25 columns of 20 rows: 500 rectangles with pictures, all of them laid out by groups.
struct CrowdedInterface {
    // Builds the scene from the canvas down: one row holding the columns, each column holding its
    // cells. The cells of a column ask for 20 times 100, so 2000 in height.
    CrowdedInterface()
    {
        Screen::Set({});
        SceneObject::Create("Camera").AddComponent<Camera>();
        SceneObject::Create("Events").AddComponent<EventSystem>();
        SceneObject& root = SceneObject::Create("Canvas", nullptr, SceneObject::Space::Interface);
        canvas = root.AddComponent<Canvas>();
        SceneObject& row = SceneObject::Create("Row", &root, SceneObject::Space::Interface);
        row.GetRectTransform()->Stretch();
        row.AddComponent<HorizontalLayoutGroup>();
        for (int i = 0; i < 25; ++i) {
            SceneObject& column = SceneObject::Create("Column", &row, SceneObject::Space::Interface);
            column.AddComponent<VerticalLayoutGroup>();
            for (int j = 0; j < 20; ++j) {
                SceneObject& cell = SceneObject::Create("Cell", &column, SceneObject::Space::Interface);
                cell.AddComponent<Image>();
                cell.AddComponent<LayoutElement>().SetPreferredHeight(100);
            }
        }
        // One step before anything is timed, so that the work of the first frame stays out of the
        // figures.
        world.Step(0.02f);
    }
    // A whole frame in order: input, world, then drawing. The list is kept between frames and must
    // be cleared, or it would grow with each one.
    void Frame()
    {
        Input::BeginFrame();
        world.Step(0.016f);
        list.Clear();
        canvas->Draw(list);
    }
    // As the first member it is destroyed last, after the canvas reference and the draw list.
    World world;
    Ref<Canvas> canvas;
    DrawList list;
};

void IdleInterface(benchmark::State& state)
{
    CrowdedInterface crowd;
    // Read after the interface is built, so only arranging during the timed frames counts.
    const long before = Layout::ArrangeCount();
    for (auto _ : state)
        crowd.Frame();
    // A total over all iterations, not a figure per frame; 0 means that idle frames arranged
    // nothing.
    state.counters["arranged"] = static_cast<double>(Layout::ArrangeCount() - before);
}
BENCHMARK(IdleInterface)->Unit(benchmark::kMicrosecond);

void WholeInterfaceLaidOutAnew(benchmark::State& state)
{
    CrowdedInterface crowd;
    // Child 0 is the row that holds all columns, the first object created under the canvas.
    RectTransform& row = *crowd.canvas->Object().Child(0).GetRectTransform();
    for (auto _ : state) {
        // The time covers the rebuild and a full frame; the difference from IdleInterface shows
        // what the layout adds.
        Layout::RebuildNow(row);
        crowd.Frame();
    }
}
BENCHMARK(WholeInterfaceLaidOutAnew)->Unit(benchmark::kMicrosecond);

/// A list of rows with a title and a paragraph each, as on a screen of legal texts or goals.
void ParagraphsLaidOutAnew(benchmark::State& state)
{
    // Serves as a canvas to hang the list on. Its own cells lie outside the list, which is the
    // only part handed to RebuildNow below.
    CrowdedInterface crowd;
    SceneObject& list = SceneObject::Create("List", &crowd.canvas->Object(), SceneObject::Space::Interface);
    list.GetRectTransform()->SetSizeDelta({1600, 2000});
    list.AddComponent<VerticalLayoutGroup>();
    // 30 rows with two texts each make 60 labels, in groups nested two deep.
    for (int i = 0; i < 30; ++i) {
        SceneObject& row = SceneObject::Create("Row", &list, SceneObject::Space::Interface);
        row.AddComponent<VerticalLayoutGroup>();
        for (const char* text :
             {"Pop and drop", "Pop 50 bubbles of any colour and drop 20 more in one level, "
                              "without a power-up, before the day is over."})
            SceneObject::Create("Text", &row, SceneObject::Space::Interface)
                .AddComponent<TextLabel>()
                .SetText(text);
    }
    // Times the layout alone: no world step and no drawing.
    for (auto _ : state)
        Layout::RebuildNow(*list.GetRectTransform());
}
BENCHMARK(ParagraphsLaidOutAnew)->Unit(benchmark::kMicrosecond);

} // namespace

BENCHMARK_MAIN();
