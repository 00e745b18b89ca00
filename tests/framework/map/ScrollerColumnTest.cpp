/*
 * Checks the arithmetic behind a long scrolling column: which element holds an item, where
 * neighbouring elements lie, and how a scroll slows down and stops. The column is computed from a
 * few shapes, the first used once and the others repeated without end until EndAtItem sets a last
 * item. Motion is tested apart from the column, by its speed alone.
 */
#include "framework/map/ScrollerColumn.h"
#include "framework/map/ScrollMotion.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

/// Two items at the start, then one, three and four by turns.
ScrollerColumn UnevenColumn()
{
    // Each shape is a number of items and a length.
    return ScrollerColumn({{2, 5}, {1, 10}, {3, 20}, {4, 40}});
}

TEST(ScrollerColumn, PutsEachItemIntoExactlyOneElement)
{
    const ScrollerColumn column = UnevenColumn();
    int item = 0;
    for (int element = 0; element < 50; ++element) {
        EXPECT_EQ(column.FirstItemOf(element), item) << "element " << element;
        for (int i = 0; i < column.ShapeOf(element).itemCount; ++i, ++item)
            EXPECT_EQ(column.ElementOf(item), element) << "item " << item;
    }
    EXPECT_EQ(column.ElementOf(-3), 0);
    // Each round of three elements holds 8 items, so a million rounds after the first two items
    // begin at element 1 + 3,000,000. Such a far item has to be found as well.
    EXPECT_EQ(column.ElementOf(2 + 8 * 1'000'000), 3'000'001);
}

TEST(ScrollerColumn, CountsItemsBeyondItsEndAsTheLastElements)
{
    ScrollerColumn column = UnevenColumn();
    // Item 4 lies in element 2, which holds items 3 to 5, so that element becomes the last.
    column.EndAtItem(4);
    EXPECT_EQ(column.ElementOf(500), 2);
    column.EndAtItem(12);
    EXPECT_EQ(column.LastElement(), 5) << "it can grow again";
}

TEST(ScrollerColumn, RefusesShapesThatMakeNoColumn)
{
    // A single shape leaves nothing to repeat, and an element without items could never be reached
    // by counting items.
    EXPECT_THROW(ScrollerColumn(std::vector<ScrollerElementShape>(1)), std::invalid_argument);
    EXPECT_THROW(ScrollerColumn({{2}, {3}, {0}}), std::invalid_argument);
}

TEST(ScrollerColumn, PlacesNeighboursAsFarAsItsEndsAllow)
{
    using Placements = std::vector<ScrollerColumn::Placement>;
    const struct {
        const char* why;
        int element;
        std::optional<int> lastItem;
        Placements placements;
    } examples[] = {
        {"in the middle", 6, {}, {{4, -30}, {5, -20}, {6, 0}, {7, 40}, {8, 50}}},
        {"only upwards from the start", 0, {}, {{0, 0}, {1, 5}, {2, 15}, {3, 35}, {4, 75}}},
        {"down to the start when it is near", 3, {}, {{0, -35}, {1, -30}, {2, -20}, {3, 0}, {4, 40}}},
        {"only downwards from the end", 6, 14, {{2, -90}, {3, -70}, {4, -30}, {5, -20}, {6, 0}}},
        {"fewer in a short column", 1, 3, {{0, -5}, {1, 0}, {2, 10}}},
    };
    for (const auto& example : examples) {
        ScrollerColumn column = UnevenColumn();
        if (example.lastItem)
            column.EndAtItem(*example.lastItem);
        EXPECT_EQ(column.Around({example.element, 0}, 5), example.placements) << example.why;
    }
}

TEST(ScrollMotion, CoastsToRestWithoutTurningRound)
{
    for (const float direction : {1.0f, -1.0f}) {
        ScrollMotion motion;
        // The second argument limits the speed, so 5 is cut to 1. Each Coast takes off 0.375, and
        // the last step stops at 0 instead of turning negative.
        motion.Drag(5 * direction, 1);
        std::vector<float> speeds;
        // The bound of 10 ends the test even if the motion never rests.
        while (!motion.IsAtRest() && speeds.size() < 10) {
            motion.Coast(0.375f);
            speeds.push_back(motion.speed * direction);
        }
        EXPECT_THAT(speeds, testing::ElementsAre(0.625f, 0.25f, 0));
    }
}

TEST(ScrollMotion, StopsExactlyAtAnEnd)
{
    const struct {
        const char* why;
        float step, room, speed;
    } examples[] = {
        {"far from it", 1, 5, 1},
        {"the last bit of the way", 1, 0.25f, 0.25f},
        {"beyond it there is no spring back", 1, -3, 0},
        {"but the way back is free", -1, -3, -1},
    };
    for (const auto& example : examples) {
        // The same case runs in both directions, with the step mirrored and the room left as it
        // is.
        ScrollMotion up, down;
        up.Drag(example.step, 2);
        up.LimitUpwards(example.room);
        down.Drag(-example.step, 2);
        down.LimitDownwards(example.room);
        EXPECT_EQ(up.speed, example.speed) << example.why;
        EXPECT_EQ(down.speed, -example.speed) << example.why;
    }
}

} // namespace
} // namespace vorpex
