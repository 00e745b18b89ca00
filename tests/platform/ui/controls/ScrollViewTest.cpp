/*
 * Tests scrolling by finger, by scrollbar and by code, and the recycling list that builds on it.
 * The first fixture makes a window on taller content and reads the content's anchored position,
 * which grows as the content moves up. The second adds a source of numbered rows, and its tests
 * compare the names of the active rows with those that should fill the window. The window is 1000
 * units high in both, so positions, row counts and scroll ranges can be worked out by hand.
 */
#include "platform/ui/controls/ScrollView.h"
#include "platform/ui/controls/RecyclingList.h"
#include "platform/ui/controls/Slider.h"

#include "support/Stage.h"

#include <gtest/gtest.h>

#include <numeric>

namespace vorpex
{
namespace
{

struct AScrollView : testing::Test {
    /// A window of 1000 x 1000 units on 3000 units of content.
    ScrollView& MakeList(const std::string& fields = "")
    {
        return *stage
                    .Make(R"({ "anchors": "bottom left", "pivot": "bottom left", "size": [1000, 1000],
            "TouchCatcher": {}, "ScrollView": { "content": "Content", "horizontal": false, "verticalScrollbar": "Bar")" +
                          fields + R"( },
            "children": [
                { "name": "Content", "anchors": "top stretch", "pivot": "top", "size": [0, 3000] },
                { "name": "Bar", "size": [10, 1000], "Scrollbar": { "handleRect": "Handle" }, "children": [{ "name": "Handle" }] } ] })")
                    .GetComponent<ScrollView>();
    }
    // Turns a height above the window's lower edge into a screen point on its vertical middle
    // line. The scale factor keeps the tests in canvas units whatever the size of the screen.
    Vector2 At(float height) { return Vector2{500, height} * stage.canvas->ScaleFactor(); }
    Stage stage;
};

TEST_F(AScrollView, ContentFollowsTheFingerGlidesAndStops)
{
    ScrollView& list = MakeList();
    int changes = 0;
    list.onValueChanged += Listener<Vector2>(list, [&changes](Vector2) { ++changes; });
    // A freshly made list stands at its upper end, which is 1, and must not report settling there
    // as a change.
    stage.Frames(3);
    EXPECT_EQ(list.NormalizedPosition(Axis::Vertical), 1);
    EXPECT_EQ(changes, 0);
    // Ten moves of 40 units carry the content 400 up. The scrollable range is 3000 - 1000 = 2000,
    // so the bar falls to 1 - 400 / 2000 = 0.8.
    stage.Press(At(100));
    for (int i = 1; i <= 10; ++i)
        stage.Move(At(100 + 40.0f * i));
    EXPECT_NEAR(list.content->AnchoredPosition().y, 400, 1);
    EXPECT_NEAR(list.VerticalScrollbar()->Value(), 0.8f, 0.01f);
    stage.Release(At(500));
    EXPECT_GT(list.Velocity().y, 1000);
    stage.Frames(20);
    const float gliding = list.content->AnchoredPosition().y;
    EXPECT_GT(gliding, 600);
    // Pressing without moving must stop the glide; the tolerance of 60 leaves room for a little
    // movement around the catch.
    stage.Press(At(500));
    stage.Frames(5);
    EXPECT_NEAR(list.content->AnchoredPosition().y, gliding, 60) << "a finger catches it";
    stage.Release(At(500));
    // The velocity has to reach exactly zero, not just a tiny value, or the list would go on
    // reporting changes in the ten frames that are counted afterwards.
    changes = 0;
    stage.Frames(600);
    EXPECT_EQ(list.Velocity(), Vector2{});
    const int last = changes;
    stage.Frames(10);
    EXPECT_EQ(changes, last);
}

TEST_F(AScrollView, EndsAreElasticClampedOrOpen)
{
    // The finger pulls the content 400 units down from its upper end. Clamped gives no way,
    // Elastic yields 180.3 of the 400 and springs back, Unrestricted follows fully and stays.
    // Inertia is off in the last two, so that no glide after the release blurs where they rest.
    const struct {
        const char* fields;
        float pulled, rested;
    } examples[] = {
        {R"(, "movement": "Clamped")", 0, 0},
        {R"(, "movement": "Elastic", "inertia": false)", -180.3f, 0},
        {R"(, "movement": "Unrestricted", "inertia": false)", -400, -400},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.fields);
        ScrollView& list = MakeList(example.fields);
        stage.Press(At(800));
        stage.Move(At(400));
        stage.Frames();
        EXPECT_NEAR(list.content->AnchoredPosition().y, example.pulled, 0.5f);
        stage.Release(At(400));
        stage.Frames(120);
        EXPECT_NEAR(list.content->AnchoredPosition().y, example.rested, 0.5f);
        list.Object().Destroy();
    }
}

TEST_F(AScrollView, KeepsItsPlaceWhileItsPopupHasNoSizeYet)
{
    ScrollView& list = MakeList();
    // A quarter counted from the lower end is (1 - 0.25) * 2000 = 1500 units from the top. The
    // place has to survive frames in which the list is scaled to nothing, as at the start of an
    // opening popup.
    list.SetNormalizedPosition(Axis::Vertical, 0.25f);
    list.Object().GetTransform().SetLocalScale(0);
    stage.Frames(10);
    EXPECT_NEAR(list.NormalizedPosition(Axis::Vertical), 0.25f, 1e-4f);
    EXPECT_NEAR(list.content->AnchoredPosition().y, 1500, 0.01f);
}

TEST_F(AScrollView, FollowsOneFingerAtATime)
{
    ScrollView& list = MakeList();
    // Finger 0 travels from 100 to 400, which makes 300. Had the second finger's 100 downwards
    // counted too, the result would be 200.
    stage.Press(At(100), 0);
    stage.Move(At(300), 0);
    stage.Press(At(900), 1);
    stage.Move(At(800), 1);
    stage.Move(At(400), 0);
    EXPECT_NEAR(list.content->AnchoredPosition().y, 300, 1);
    // Only the finger that began the drag may end it.
    stage.Release(At(800), 1);
    EXPECT_TRUE(list.IsDragging());
    stage.Release(At(400), 0);
    EXPECT_FALSE(list.IsDragging());
}

TEST_F(AScrollView, NormalizedPositionsGoBothWays)
{
    ScrollView& list = MakeList();
    std::vector<float> heard;
    list.onValueChanged += Listener<Vector2>(list, [&heard](Vector2 place) { heard.push_back(place.y); });
    list.SetNormalizedPosition(Axis::Vertical, 0.25f);
    EXPECT_NEAR(list.content->AnchoredPosition().y, 1500, 0.01f);
    // Setting the same position again is no change, so a single event is expected for both calls.
    // The size is asserted rather than expected because heard[0] is read next.
    list.SetNormalizedPosition(Axis::Vertical, 0.25f);
    stage.Frames(3);
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_NEAR(heard[0], 0.25f, 1e-4f);
    // The bar moves the content within the call; no frame passes before the check.
    list.VerticalScrollbar()->SetValue(0);
    EXPECT_NEAR(list.content->AnchoredPosition().y, 2000, 0.01f);

    // Content of 500 is smaller than the window, so the bar disappears and the content returns to
    // the top.
    list.content->SetSizeDelta({0, 500});
    stage.Frames(60);
    EXPECT_FALSE(list.VerticalScrollbar()->Object().IsSwitchedOn()) << "nothing to scroll";
    EXPECT_NEAR(list.content->AnchoredPosition().y, 0, 0.5f);
}

/// Numbers 0 to 99 in rows of 100 units, every tenth twice as high.
class Numbers : public Component, public RecyclingList::Source
{
public:
    // The template that GetCell() is asked for; the fixture points it to an inactive child, so the
    // template itself isn't shown.
    Ref<SceneObject> row;
    int made = 0;
    int count = 100;
    int CellCount(const RecyclingList&) override { return count; }
    float CellSize(const RecyclingList&, int dataIndex) override { return dataIndex % 10 == 0 ? 200 : 100; }
    // Names the cell after its data, because a recycled cell still bears the name of its former
    // row. Shown() reads these names back.
    RecyclingCell& CellFor(RecyclingList& list, int dataIndex, int) override
    {
        ++made;
        RecyclingCell& cell = list.GetCell(*row);
        cell.Object().SetName(std::to_string(dataIndex));
        return cell;
    }
};

class ARecyclingList : public AScrollView
{
protected:
    // The source is a component added after the object is built, so the list has to be given the
    // source and then reloaded before it has rows. Extra fields are pasted behind the direction
    // and must begin with a comma.
    RecyclingList& MakeNumbers(const std::string& fields = "")
    {
        SceneObject& object = stage.Make(
            R"({ "anchors": "bottom left", "pivot": "bottom left", "size": [1000, 1000], "TouchCatcher": {},
            "ScrollView": { "content": "Content", "horizontal": false, "movement": "Clamped" },
            "RecyclingList": { "direction": "Vertical")" +
            fields +
            R"( }, "children": [{ "name": "Content" }, { "name": "Row", "active": false, "RecyclingCell": {} }] })");
        auto& list = *object.GetComponent<RecyclingList>();
        numbers = &object.AddComponent<Numbers>();
        numbers->row = object.FindChild("Row");
        list.SetSource(Ref<RecyclingList::Source>(*numbers));
        list.ReloadData();
        return list;
    }
    static std::string Shown(const RecyclingList& list)
    {
        std::string names;
        for (const RecyclingCell* cell : list.ActiveCells())
            names += cell->Object().Name() + " ";
        return names;
    }
    Numbers* numbers = nullptr;
};

TEST_F(ARecyclingList, MakesRowsForTheWindowOnlyAndReusesThem)
{
    RecyclingList& list = MakeNumbers();
    // Row 0 is 200 high and rows 1 to 8 are 100 each, which fills the 1000 units exactly.
    EXPECT_EQ(Shown(list), "0 1 2 3 4 5 6 7 8 ");
    EXPECT_EQ(list.ScrollSize(), 100 * 100 + 10 * 100 - 1000);
    const std::size_t objects = list.GetScrollView().content->Object().ChildCount();
    stage.Drag(At(100), At(900), 20);
    stage.Frames(200);
    // Scrolling past many rows may add two objects at most; the others have to come from rows that
    // left the window.
    EXPECT_LE(list.GetScrollView().content->Object().ChildCount(), objects + 2);
    EXPECT_GT(list.ScrollPosition(), 800);

    // Puts the middle of row 50 on the middle of the window. Five high rows precede it, so it
    // spans 5500 to 5700 and the window 5100 to 6100, which is where row 46 begins and row 54
    // ends.
    list.JumpToDataIndex(50, {.placeInWindow = 0.5f, .cellOffset = 0.5f});
    EXPECT_EQ(Shown(list), "46 47 48 49 50 51 52 53 54 ");
    const RecyclingCell& middle = *list.ActiveCells()[4];
    EXPECT_EQ(middle.DataIndex(), 50);
    EXPECT_NEAR(stage.MiddleOf(middle.Object()).y, At(500).y, 0.1f);
    // Row 99 begins at 9900 + 10 * 100 = 10900, beyond the scroll range of 10000, so the jump
    // stops at the range's end.
    list.JumpToDataIndex(99, {});
    EXPECT_EQ(list.ScrollPosition(), list.ScrollSize()) << "never beyond the end";
}

TEST_F(ARecyclingList, GlidesToAnEntryAndSaysSo)
{
    RecyclingList& list = MakeNumbers();
    int steps = 0;
    bool hasArrived = false;
    ListJump jump{.easing = ListJump::Easing::EaseOutQuad, .seconds = 0.2f};
    jump.onStep = Listener<float>(list, [&steps](float) { ++steps; });
    jump.onCompleted = Listener<>(list, [&hasArrived] { hasArrived = true; });
    list.JumpToDataIndex(20, jump);
    // The target lies at 2200, as rows 0 and 10 add 100 each. Easing out must have passed half of
    // that, 1100, by the sixth frame.
    stage.Frames(6);
    EXPECT_TRUE(list.IsTweening());
    EXPECT_GT(list.ScrollPosition(), 1100) << "fast first";
    stage.Frames(8);
    EXPECT_TRUE(hasArrived);
    EXPECT_FALSE(list.IsScrolling());
    EXPECT_GE(steps, 10);
    EXPECT_EQ(list.ScrollPosition(), 20 * 100 + 2 * 100);
}

TEST_F(ARecyclingList, FillsItsWindowAtOnceAfterAJumpAndAfterItWasHidden)
{
    RecyclingList& list = MakeNumbers();
    list.JumpToDataIndex(50, {.easing = ListJump::Easing::Linear, .seconds = 1});
    stage.Frames(10);
    const RecyclingCell& first = *list.ActiveCells().front();
    // The topmost active cell has to be the one at the scroll position in mid-glide too, or the
    // window would show an empty strip.
    EXPECT_EQ(first.CellIndex(), list.CellIndexAt(list.ScrollPosition())) << "no gap while it moves";

    list.JumpToDataIndex(0, {});
    list.Object().SetActive(false);
    list.GetRectTransform().SetSizeDelta({1000, 2000});
    // No frame passes before the count, so activation itself has to fill the new height: rows 0 to
    // 9 take 1100, row 10 takes 200 and rows 11 to 17 take 700, together 2000 in 18 rows.
    list.Object().SetActive(true);
    EXPECT_EQ(list.ActiveCells().size(), 18u) << "the device was turned meanwhile";
}

TEST_F(ARecyclingList, SeveralJumpsInAFrameStayInsideAnEndlessList)
{
    RecyclingList& list = MakeNumbers(R"(, "loop": true)");
    // The list was loaded with 100 rows, so the new count takes effect only with the reload.
    numbers->count = 5;
    list.ReloadData();
    for (int i = 1; i <= 20; ++i)
        list.JumpToDataIndex(i % 5, {});
    // The last jump goes to 20 % 5 = 0. One round of five rows is 600 high, so the window holds it
    // and three rows of the next; 16 characters are just these eight names.
    EXPECT_EQ(Shown(list).substr(0, 16), "0 1 2 3 4 0 1 2 ");
}

TEST_F(ARecyclingList, SnapsAndRepeatsEndlessly)
{
    RecyclingList& list = MakeNumbers(R"(, "loop": true, "snapping": true,
        "snapJump": { "placeInWindow": 0.5, "cellOffset": 0.5, "easing": "EaseOutQuad", "seconds": 0.1 })");
    numbers->count = 5;
    list.ReloadData();
    EXPECT_EQ(Shown(list).substr(0, 16), "0 1 2 3 4 0 1 2 ");
    stage.Drag(At(900), At(300), 20); // downwards, back over the beginning
    // Leaves time for the glide to run out and for the snap of 0.1 seconds after it.
    stage.Frames(600);
    EXPECT_FALSE(list.IsScrolling());
    bool isCentered = false;
    // Which row ends up in the middle depends on the glide, so any row centred to within half a
    // pixel will do.
    for (const RecyclingCell* cell : list.ActiveCells())
        isCentered |= std::abs(stage.MiddleOf(cell->Object()).y - At(500).y) < 0.5f;
    EXPECT_TRUE(isCentered);
}

} // namespace
} // namespace vorpex
