/*
 * Checks what the tools with a board have in common, by means of a bare tool that has just a
 * window, a container and a template for its views. A picture in text form becomes the tool's
 * board, the views are brought in line with it, and the tests then look at views, sprites and
 * positions. Further tests cover the saving on pause and quit, the pairs of colours that don't go
 * together, and the timing of the animation controller. The fixture creates the tool within a
 * stage whose world can be paused and ended.
 */
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BoardPicture.h"
#include "support/ExpectedErrors.h"
#include "support/ToolStage.h"
#include "tools/scenes/common/AnimationController.h"
#include "tools/scenes/common/BubbleToolsControllerBase.h"
#include "tools/scenes/common/BubbleToolsDefinitions.h"
#include "tools/scenes/common/ToolsBubbleView.h"
#include "tools/scenes/widgets/ToolWindow.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

struct PlainTool : BubbleToolsControllerBase {
    // Supplies by hand the parts that the base class works with, so no tool's scene has to be
    // loaded.
    PlainTool()
    {
        window = SceneObject::Create("Window").AddComponent<ToolWindow>();
        bubbleContainer = SceneObject::Create("Bubbles");
        bubbleTemplate = AssetLibrary::Shared().Load<Template>("tools/BubbleView");
    }
    float BUBBLE_DIAMETER() const override { return diameter; }
    void SaveData() override { ++numSaves; }

    // The order matters: the views are matched with the board that has just been set.
    void Show(std::string_view picture)
    {
        gameBoard = BoardFrom(picture);
        ResyncLevelViewsWithGameBoard();
    }
    // Counts the hidden views too, as those out of use stay in the container. A test can so tell
    // reuse from new views.
    std::size_t NumViewsMade() const { return bubbleContainer->ChildCount(); }

    float diameter = 1;
    int numSaves = 0;
};

struct ToolBase : testing::Test, ToolStage {
    // The base classes are constructed before this member, so the stage is ready when the tool is
    // created.
    PlainTool& tool = SceneObject::Create("Tool").AddComponent<PlainTool>();
};

std::string NameOfSprite(const std::shared_ptr<Sprite>& sprite)
{
    return sprite ? sprite->AssetName() : "none";
}

TEST_F(ToolBase, CellsWorldAndBubbleSpaceAgree)
{
    // A row lies 0.866 diameters, half the root of three, below the one before: 29.945 - 0.866 =
    // 29.079. Row 1 is shifted by half a bubble, so its first cell is at x = 1, but row -1 is not
    // and begins at 0.5.
    EXPECT_NEAR(tool.GetPositionForGridCoordinates({0, 0}).y, 29.945, 1e-3);
    EXPECT_NEAR(tool.GetPositionForGridCoordinates({1, 0}).y, 29.079, 1e-3);
    EXPECT_EQ(tool.GetPositionForGridCoordinates({1, 0}).x, 1);
    EXPECT_EQ(tool.GetPositionForGridCoordinates({-1, 0}).x, 0.5f);

    tool.diameter = 1.79f;
    const Vector3 place = tool.GetPositionForGridCoordinates({2, 3});
    const Vector2 point = tool.ConvertWorldPosToBubbleSpace(place);
    // Bubble space counts in diameters and downwards from the first cell. Cell (2, 3) is therefore
    // at (3, 1.732) there, whatever the diameter is.
    EXPECT_NEAR(point.x, 3, 1e-4);
    EXPECT_NEAR(point.y, 2 * 0.8660254, 1e-4);
    EXPECT_NEAR(tool.ConvertBubbleSpaceToWorldPos(point).x, place.x, 1e-4);
    EXPECT_NEAR(tool.ConvertBubbleSpaceToWorldPos(point).y, place.y, 1e-4);
}

TEST_F(ToolBase, ViewsFollowTheBoardAndAreReused)
{
    tool.Show("R Ba\n G");
    const ToolsBubbleView* armoured = tool.GetBubbleViewSafe({0, 1});
    const Vector3 place = tool.GetPositionForGridCoordinates({0, 1});
    // A view is hit up to half a diameter from its middle: 0.4 is within, 0.6 is not, and the cell
    // to the right is empty.
    EXPECT_EQ(tool.GetBubbleViewAtPosition(place + Vector3{0.4f, 0, 0}), armoured);
    EXPECT_EQ(tool.GetBubbleViewAtPosition(place + Vector3{0.6f, 0, 0}), nullptr);
    EXPECT_TRUE(armoured->overlayRenderer->IsActive());

    // The cell keeps its view when it gets another bubble, and the armour's overlay has to vanish
    // with the old one.
    EXPECT_EQ(tool.PutLevelBubble({0, 1}, Bubble::NewBubbleOfBubbleType(BubbleType::Basic, {0, 1}, 3)),
              armoured);
    EXPECT_FALSE(armoured->overlayRenderer->IsActive());
    tool.DestroyLevelBubble({0, 0});
    // Row 1 is a short one with columns 0 to 9, so column 10 is refused with an error and the
    // board stays as it was.
    ExpectError("Bad row,col = [1,10]");
    EXPECT_EQ(tool.PutLevelBubble({1, 10}, Bubble::NewBubbleOfBubbleType(BubbleType::Basic, {1, 10})),
              nullptr);
    EXPECT_EQ(PictureOf(tool.gameBoard), Tidy(". Y\n G"));

    tool.Show(".\n .\n. . I");
    std::vector<RowCol> shown;
    tool.ForEachBubbleView([&](ToolsBubbleView& view) { shown.push_back(view.position()); });
    EXPECT_THAT(shown, ElementsAre(RowCol(2, 2)));
    // The first board needed three views; the second has one bubble and has to take one of those
    // rather than make a fourth.
    EXPECT_EQ(tool.NumViewsMade(), 3u);
}

TEST_F(ToolBase, BubblesShowTheirKindAndTheirTopEffector)
{
    // Each line has a picture of one bubble and the sprites expected for it. A count of 7 still
    // gets the sprite of 3.
    const struct {
        const char *bubble, *base, *overlay;
    } examples[] = {
        {"B", "bubble_blue", "none"},
        {"*", "special_radius", "none"},
        {"O", "obstacle_black_hole", "none"},
        {"R1", "bubble_red", "cell_counter_1"},
        {"R2", "bubble_red", "cell_counter_2"},
        {"R7", "bubble_red", "cell_counter_3"},
        {"Go", "bubble_green", "effector_cage_open"},
        {"Gc", "bubble_green", "effector_cage_closed"},
    };
    for (const auto& [bubble, base, overlay] : examples) {
        tool.Show(bubble);
        const ToolsBubbleView& view = *tool.GetBubbleViewSafe({0, 0});
        EXPECT_EQ(NameOfSprite(view.spriteRenderer->sprite), base) << bubble;
        EXPECT_EQ(NameOfSprite(view.overlayRenderer->sprite), overlay) << bubble;
    }

    const BubbleToolsDefinitions& definitions = *tool.definitions;
    BubblePlacementInfo patternCell;
    // A cell without a placement type has no sprite, in contrast to one that may be basic or
    // empty.
    EXPECT_EQ(NameOfSprite(definitions.GetBaseTextureForBubble(patternCell)), "none");
    patternCell.SetPlacementType(PlacementInfoType::BasicOrEmpty);
    EXPECT_EQ(NameOfSprite(definitions.GetBaseTextureForBubble(patternCell)), "cell_basic_or_empty");
    EXPECT_EQ(NameOfSprite(definitions.GetTextureForBullet(BulletBubbleBasic(3))), "bubble_yellow");
    EXPECT_EQ(NameOfSprite(definitions.GetTextureForBulletType(BulletBubbleType::Rainbow, -1)), "none");
}

TEST_F(ToolBase, SavesOnceWhenPausedAndWhenItQuits)
{
    // The second pause in a row and the return from it must not save again; only quitting adds
    // another save.
    for (const bool isPaused : {true, true, false})
        world.Pause(isPaused);
    EXPECT_EQ(tool.numSaves, 1);
    world.Quit();
    EXPECT_EQ(tool.numSaves, 2);
}

TEST(ToolDefinitions, AColourHasThePartnersOfAllItsPairs)
{
    BubbleToolsDefinitions definitions;
    definitions.colorsThatCantBeUsedTogether = {{0, 3}, {3, 5}, {2, 3}};
    // The colour may stand on either side of a pair, and the partners come in the order of the
    // pairs.
    EXPECT_THAT(definitions.GetColorsThatCantBeUsedWithColor(3), ElementsAre(0, 5, 2));
    EXPECT_THAT(definitions.GetColorsThatCantBeUsedWithColor(4), ElementsAre());
}

TEST(ToolAnimations, WaitRunPastTheirEndAndMayAddOthers)
{
    World world;
    SceneObject::Create("Animations").AddComponent<AnimationController>();
    std::vector<float> values;
    std::vector<std::int64_t> actionFrames;
    const auto noteFrame = [&] { actionFrames.push_back(world.Time().numFrames); };
    // Waits half a second, then runs for half a second. Each step of 0.25 adds 0.25 / 0.5 = 0.5,
    // which gives 0.5, 1 and a last 1.5, so a callback has to cope with values above 1.
    AnimationController::Animate(0.5f, 0.5f, [&](float value) { values.push_back(value); });
    AnimationController::PerformAfter(0.5f, [&] {
        noteFrame();
        // Added while the controller is running its actions. With no wait it still runs in the
        // same frame, hence frame 2 twice.
        AnimationController::PerformAfter(0, noteFrame);
    });

    world.Step(0.25f);
    EXPECT_TRUE(values.empty() && actionFrames.empty());
    for (int frame = 0; frame < 6; ++frame)
        world.Step(0.25f);
    EXPECT_THAT(values, ElementsAre(0.5f, 1, 1.5f));
    EXPECT_THAT(actionFrames, ElementsAre(2, 2));
}

} // namespace
} // namespace vorpex
