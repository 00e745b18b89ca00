/*
 * Builds small trees of rectangles from text and compares where layout groups, size fitters and
 * aspect ratios put them. Many checks read a rectangle straight after a change, with no frame in
 * between, because reading is expected to bring the layout up to date. Others count the layout
 * work of idle frames, provoke a layout that can't settle and compare the canvas size on different
 * screens. Positions are written as text, so one comparison covers all children of a parent.
 */
#include "platform/ui/Layout.h"
#include "platform/ui/layout/Fitters.h"
#include "platform/ui/layout/LayoutElement.h"
#include "platform/ui/layout/LayoutGroup.h"

#include "platform/base/Log.h"
#include "support/Stage.h"

#include <gtest/gtest.h>

#include <sstream>

namespace vorpex
{
namespace
{

/// Children as "x y width height", y counted from the parent's upper edge.
std::string PlacesOfChildren(const SceneObject& parent)
{
    std::ostringstream places;
    const Rect around = parent.GetRectTransform()->GetRect();
    for (std::size_t i = 0; i < parent.ChildCount(); ++i) {
        const RectTransform& child = *parent.Child(i).GetRectTransform();
        // The local position is that of the child's pivot, so the lower corner of its own
        // rectangle is added. Heights run upwards here, and the next line turns them round: with
        // the parent's upper edge at 300, a corner at 245 and a height of 50, the child lies 300 -
        // 245 - 50 = 5 below the edge.
        const Vector2 corner = child.LocalPosition().XY() + child.GetRect().Min();
        places << (i ? ", " : "") << corner.x - around.x << " " << around.Max().y - corner.y - child.Size().y
               << " " << child.Size().x << " " << child.Size().y;
    }
    return places.str();
}

struct Layouts : testing::Test {
    Stage stage;
    // Collects what is logged, so that tests can demand silence or look for a certain warning.
    LogCapture log;
};

TEST_F(Layouts, ChildrenStandInRowsColumnsAndGrids)
{
    // Each row builds one group of 1000 x 600 and states the places of its children in their
    // order. Hidden children and those that ignore the layout are listed too, with the place they
    // keep, but they take no room from the rest.
    const struct {
        const char* why;
        // Flexible widths share only what is left after spacing and preferred sizes: 1000 - 40 -
        // 200 = 760 is split 1 to 3 into 190 and 570, which makes 290 and 670. The second child
        // starts at 290 + 40 = 330.
        const char* group;
        // When the preferred widths of 900 and 400 don't fit, the minimums of 500 and 0 come
        // first. The remaining 500 cover 62.5 % of the 800 still wished for, so the children get
        // 500 + 250 = 750 and 0 + 250 = 250.
        const char* children;
        // In the first grid two columns need 400 + 50 + 400 = 850, and a third wouldn't fit into
        // 1000, so the third child wraps. In the centred grid the block of 300 starts at 350, and
        // the lone child of the second row stands under the first column instead of being centred
        // by itself.
        const char* places;
    } examples[] = {
        {"children without wishes keep their size",
         R"("HorizontalLayoutGroup": { "spacing": 10, "padding": { "left": 20, "top": 5 } })",
         R"({ "size": [100, 50] }, { "size": [30, 40] })", "20 5 100 50, 130 5 30 40"},
        {"wishes are granted when there is room", R"("VerticalLayoutGroup": {})",
         R"({ "LayoutElement": { "preferredWidth": 100, "preferredHeight": 50 } },
            { "LayoutElement": { "minWidth": 60, "minHeight": 70 } })",
         "0 0 100 50, 0 50 60 70"},
        {"flexible children share what is left over", R"("HorizontalLayoutGroup": { "spacing": 40 })",
         R"({ "LayoutElement": { "preferredWidth": 100, "flexibleWidth": 1, "preferredHeight": 10 } },
            { "LayoutElement": { "preferredWidth": 100, "flexibleWidth": 3, "preferredHeight": 10 } })",
         "0 0 290 10, 330 0 670 10"},
        {"a gap without a size of its own pushes the others apart", R"("HorizontalLayoutGroup": {})",
         R"({ "size": [100, 50] }, { "LayoutElement": { "flexibleWidth": 1 }, "size": [100, 10] }, { "size": [200, 50] })",
         "0 0 100 50, 100 0 700 10, 800 0 200 50"},
        {"short room is taken from what lies between minimum and preferred", R"("HorizontalLayoutGroup": {})",
         R"({ "LayoutElement": { "minWidth": 500, "preferredWidth": 900, "preferredHeight": 10 } },
            { "LayoutElement": { "minWidth": 0, "preferredWidth": 400, "preferredHeight": 10 } })",
         "0 0 750 10, 750 0 250 10"},
        {"alignment moves the whole column and each child",
         R"("VerticalLayoutGroup": { "childAlignment": "LowerCenter" })",
         R"({ "size": [100, 50] }, { "size": [200, 50] })", "450 500 100 50, 400 550 200 50"},
        {"expansion fills the width",
         R"("VerticalLayoutGroup": { "stretchesChildWidths": true, "padding": { "left": 10, "right": 30 } })",
         R"({ "LayoutElement": { "preferredWidth": 5, "preferredHeight": 50 } })", "10 0 960 50"},
        {"who doesn't take part stays where it is", R"("HorizontalLayoutGroup": {})",
         R"({ "size": [100, 50], "active": false, "anchors": "top left", "pivot": "top left" },
            { "size": [30, 50], "LayoutElement": { "ignoresLayout": true }, "anchors": "top left", "pivot": "top left", "position": [7, -9] },
            { "size": [20, 50] })",
         "0 0 100 50, 7 9 30 50, 0 0 20 50"},
        {"a grid takes as many columns as fit",
         R"("GridLayoutGroup": { "cellSize": [400, 100], "spacing": [50, 20] })", "{}, {}, {}",
         "0 0 400 100, 450 0 400 100, 0 120 400 100"},
        {"a grid of three columns, centred",
         R"("GridLayoutGroup": { "cellSize": 100, "constraint": "FixedColumnCount", "fixedCount": 3, "childAlignment": "UpperCenter" })",
         "{}, {}, {}, {}", "350 0 100 100, 450 0 100 100, 550 0 100 100, 350 100 100 100"},
        {"a grid filled column by column",
         R"("GridLayoutGroup": { "cellSize": 100, "constraint": "FixedRowCount", "fixedCount": 2, "startAxis": "Vertical" })",
         "{}, {}, {}", "0 0 100 100, 0 100 100 100, 100 0 100 100"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        SceneObject& group = stage.Make(std::string(R"({ "size": [1000, 600], )") + example.group +
                                        R"(, "children": [)" + example.children + "] }");
        EXPECT_EQ(PlacesOfChildren(group), example.places);
        // Removes the group before the next example, so that the stage holds one at a time.
        group.Destroy();
    }
    // None of the examples may cause a warning, even where the room is short.
    EXPECT_EQ(log.Text(), "");
}

TEST_F(Layouts, SizesFollowContentThroughAllLevels)
{
    SceneObject& list = stage.Make(R"({
        "name": "List", "size": [500, 0], "pivot": "top",
        "VerticalLayoutGroup": { "spacing": 10, "stretchesChildWidths": true },
        "SizeToContent": { "verticalFit": "PreferredSize" },
        "children": [
            { "name": "Section", "VerticalLayoutGroup": {}, "children": [
                { "name": "Row", "LayoutElement": { "preferredHeight": 100 } } ] },
            { "name": "Footer", "LayoutElement": { "preferredHeight": 40 } } ] })");
    const RectTransform& rectangle = *list.GetRectTransform();
    // The height is that of the row inside the section, the spacing and the footer: 100 + 10 + 40.
    EXPECT_EQ(rectangle.Size(), (Vector2{500, 150}));

    auto& row = *list.FindChild("Section/Row")->GetComponent<LayoutElement>();
    // The change has to climb from the row through the section to the list, whose height becomes
    // 300 + 10 + 40.
    row.SetPreferredHeight(300);
    EXPECT_EQ(rectangle.Size().y, 350) << "a rectangle is never stale when read";
    EXPECT_EQ(PlacesOfChildren(list), "0 0 500 300, 0 310 500 40");

    // The copy joins the original in the section, which has no spacing of its own, so the section
    // grows to 600 and the list to 650.
    list.FindChild("Section/Row")->Clone();
    EXPECT_EQ(rectangle.Size().y, 650) << "a new child counts at once";
    // A hidden section gives up its spacing along with its height, which leaves the footer's 40.
    list.FindChild("Section")->SetActive(false);
    EXPECT_EQ(rectangle.Size().y, 40);
    // Makes the footer the first child. The order of children is the order in the column, so the
    // section now starts below it, at 40 + 10 = 50.
    list.FindChild("Footer")->MoveBehindSiblings();
    list.FindChild("Section")->SetActive(true);
    EXPECT_EQ(PlacesOfChildren(list), "0 0 500 40, 0 50 500 600");
}

TEST_F(Layouts, GroupsFollowChildrenThatSizeThemselves)
{
    SceneObject& list = stage.Make(R"({
        "size": [500, 0], "pivot": "top", "VerticalLayoutGroup": {}, "SizeToContent": { "verticalFit": "PreferredSize" },
        "children": [
            { "name": "Plain", "size": [100, 50] },
            { "name": "Wide", "size": [300, 10], "KeepAspectRatio": { "aspectRatio": 2, "mode": "HeightFromWidth" } },
            { "size": [100, 20] } ] })");
    // The second child derives its height from its width, 300 / 2 = 150, and the group has to use
    // that instead of the 10 it was given. The third child starts at 50 + 150 = 200.
    EXPECT_EQ(PlacesOfChildren(list), "0 0 100 50, 0 50 300 150, 0 200 100 20");
    list.FindChild("Plain")->GetRectTransform()->SetSizeDelta({100, 80});
    EXPECT_EQ(PlacesOfChildren(list), "0 0 100 80, 0 80 300 150, 0 230 100 20");
    // The new ratio shrinks the child to 300 / 3 = 100. The sibling below moves up, and the list's
    // height becomes 80 + 100 + 20 = 200.
    list.FindChild("Wide")->GetComponent<KeepAspectRatio>()->SetAspectRatio(3);
    EXPECT_EQ(PlacesOfChildren(list), "0 0 100 80, 0 80 300 100, 0 180 100 20");
    EXPECT_EQ(list.GetRectTransform()->Size().y, 200);
}

TEST_F(Layouts, AspectRatiosHold)
{
    // The child begins as 300 x 100 with a ratio of 2. The first two modes keep one side and
    // derive the other. The parent of 1000 x 600 is narrower than the ratio asks, so fitting is
    // bound by the width, 1000 x 500, and covering by the height, 1200 x 600.
    const struct {
        const char* mode;
        Vector2 size;
    } examples[] = {
        {"HeightFromWidth", {300, 150}},
        {"WidthFromHeight", {200, 100}},
        {"FitInParent", {1000, 500}},
        {"CoverParent", {1200, 600}},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.mode);
        SceneObject& parent =
            stage.Make(std::string(R"({ "size": [1000, 600], "children": [{ "size": [300, 100],
            "KeepAspectRatio": { "aspectRatio": 2, "mode": ")") +
                       example.mode + R"(" } }] })");
        EXPECT_EQ(parent.Child(0).GetRectTransform()->Size(), example.size);
        parent.GetRectTransform()->SetSizeDelta({2000, 1200});
        // The modes bound to the parent are the ones with expected widths above 300. These have to
        // double with the parent, while the others mustn't change.
        const bool followsParent = example.size.x > 300;
        EXPECT_EQ(parent.Child(0).GetRectTransform()->Size(),
                  followsParent ? example.size * 2 : example.size);
    }
}

TEST_F(Layouts, AnIdleInterfaceLaysOutNothing)
{
    SceneObject& list =
        stage.Make(R"({ "size": [500, 500], "VerticalLayoutGroup": {}, "SizeToContent": {}, "children": [
        { "LayoutElement": { "preferredHeight": 100 } }, { "Image": {} } ] })");
    // Lets the layout caused by building the tree finish before the count is taken.
    stage.Frames(2);
    const long before = Layout::ArrangeCount();
    stage.Frames(10);
    EXPECT_EQ(Layout::ArrangeCount(), before);
    // Proves that the counter does react, without which the equality above would say little.
    list.Child(0).GetComponent<LayoutElement>()->SetPreferredHeight(50);
    stage.Frames();
    EXPECT_GT(Layout::ArrangeCount(), before);
}

TEST_F(Layouts, RectanglesThatFightAreStopped)
{
    class Fidget : public Component
    {
        // Asks for one unit more than it has just been given, so each arrangement triggers the
        // next and no size is ever final.
        void OnRectChanged() override
        {
            const Vector2 size = GetRectTransform().Size();
            Object().GetComponent<LayoutElement>()->SetPreferredHeight(size.y + 1);
        }
    };
    SceneObject& list =
        stage.Make(R"({ "name": "List", "size": [500, 500], "VerticalLayoutGroup": {}, "children": [
        { "LayoutElement": { "preferredHeight": 100 } } ] })");
    // The component goes on before the height is changed, so that this first change already
    // reaches it and starts the loop.
    list.Child(0).AddComponent<Fidget>();
    list.Child(0).GetComponent<LayoutElement>()->SetPreferredHeight(50);
    stage.Frames();
    EXPECT_TRUE(log.Contains("Layout doesn't settle")) << log.Text();
    // The warning has to contain the name of the object concerned, as it would be hard to trace
    // otherwise.
    EXPECT_TRUE(log.Contains("List")) << log.Text();
}

TEST_F(Layouts, CanvasesShowTwoThousandAndFortyEightUnitsAlongTheShortSide)
{
    // The short side is always 2048 units and the long one follows the screen: 2160 * 2048 / 1080
    // = 4096, and 2048 * 2048 / 1536 = 2730.67.
    const struct {
        int width, height;
        Vector2 size;
    } examples[] = {
        {1080, 2160, {2048, 4096}}, {2048, 1536, {2730.6667f, 2048}}, {1536, 2048, {2048, 2730.6667f}}};
    // Hangs on the upper right corner of the canvas, so its position on the screen shows whether
    // the canvas covers the screen exactly after each change of size.
    SceneObject& corner = stage.Make(R"({ "anchors": "top right", "size": [10, 10] })");
    for (const auto& example : examples) {
        Screen::Facts facts;
        facts.width = example.width;
        facts.height = example.height;
        Screen::Set(facts);
        stage.Frames();
        const Vector2 size = stage.canvas->GetRectTransform().Size();
        EXPECT_FLOAT_EQ(size.x, example.size.x);
        EXPECT_FLOAT_EQ(size.y, example.size.y);
        const Vector2 onScreen = stage.interfaceCamera->WorldToScreen(corner.GetTransform().Position());
        EXPECT_NEAR(onScreen.x, example.width, 0.1);
        EXPECT_NEAR(onScreen.y, example.height, 0.1);
    }

    auto& scaler = stage.canvas->Object().AddComponent<CanvasScaler>();
    scaler.referenceSize = {2732, 2048};
    // With a match of 1 the height alone sets the scale. The screen is still 1536 x 2048 from the
    // last example, so the factor is 2048 / 2048 = 1 and the width stays 1536, whatever the
    // reference width.
    scaler.match = 1;
    scaler.Apply();
    EXPECT_FLOAT_EQ(stage.canvas->Size().y, 2048);
    EXPECT_FLOAT_EQ(stage.canvas->ScaleFactor(), 1);
    EXPECT_FLOAT_EQ(stage.canvas->GetRectTransform().Size().x, 1536);
}

} // namespace
} // namespace vorpex
