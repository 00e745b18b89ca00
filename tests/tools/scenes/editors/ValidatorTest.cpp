/*
 * Tests the window in which a designer sets up a board, a shot and the expected result, and is
 * told whether the game's logic agrees. Strokes, sliders and keys go in through the stage; the
 * verdict, the status line, the angle and the number of guide dots come back out. The verdict is
 * read right after a change, with no step in between to ask for it. The stored tests are files in
 * the temporary design folder, walked through with Up and Down.
 */
#include "PaintingStage.h"
#include "platform/draw/SpriteRenderer.h"

namespace vorpex
{
namespace
{

struct ValidatorWindow : testing::Test, PaintingStage {
    ValidatorWindow() : PaintingStage(BubbleToolsUtil::VALIDATOR_SCENE_PATH) {}

    void SaveAs(std::string_view name)
    {
        Fill("TestName", name);
        Click("Save");
    }
    // Throws when the scene has no dots object at all, so that a missing guide line can't pass for
    // one with 0 dots.
    std::size_t NumGuideDots() const
    {
        for (const SceneObject* root : world.Roots())
            if (const SceneObject* dots = root->FindChild("Shot/GuideDots"))
                return dots->GetComponentsInChildren<SpriteRenderer>().size();
        throw std::runtime_error("The scene has no guide line.");
    }
};

TEST_F(ValidatorWindow, TheVerdictFollowsEveryChange)
{
    EXPECT_EQ(TextOf("VerdictText"), "");
    Paint({{0, 4}, {0, 5}, {0, 6}});
    EXPECT_EQ(TextOf("VerdictText"), "Test is Passing"); // the red shot clears the board
    Key("2");
    PaintAt(0, 0);
    EXPECT_EQ(TextOf("VerdictText"), "Test is Failing");
    Key("U");
    EXPECT_EQ(TextOf("VerdictText"), "Test is Passing");

    Click("Bullets/3");
    EXPECT_TRUE(Shows("Failing"));
    // Takes the actual result as the expected one, so a failing test passes at once.
    Click("CopyResult");
    EXPECT_TRUE(Shows("Passing"));
    Key("Tab");
    // The shot no longer clears the reds but stays on the board: three and one make four.
    EXPECT_EQ(NumBubbles(), 4);
    Click("CopyBefore");
    EXPECT_EQ(NumBubbles(), 3);
    Click("ClearView");
    Key("Right");
    PaintAt(5, 5);
    EXPECT_EQ(NumBubbles(), 4); // the actual board takes no paint
    // With Shift, Tab walks back from the actual board to the expected one, which ClearView has
    // emptied.
    Input::PostKey("Left Shift", true);
    Key("Tab");
    EXPECT_EQ(NumBubbles(), 0);
}

TEST_F(ValidatorWindow, AnEffectorBringsABubbleOfTheLastColour)
{
    // The colour is chosen before the bomb, and the effectors go back to it: all three cells end
    // up as G, even the one that held the bomb.
    Key("3");
    Click("Specials/Bomb");
    PaintAt(0, 0);
    Click("Armour");
    Paint({{0, 0}, {0, 1}});
    Click("Cage");
    Paint({{0, 1}, {0, 2}, {0, 1}});
    EXPECT_EQ(Board(), Tidy("Ga Gc Go"));
}

TEST_F(ValidatorWindow, TwoSlidersAimAGuideLineOfLimitedLength)
{
    Get<Slider>("Fine").SetValue(0.5f);
    EXPECT_EQ(TextOf("AngleText"), "-89.5000");
    EXPECT_EQ(NumGuideDots(), 86u); // to the roof and back
    // The fine part is taken over into the sum, -6 + 0.5 = -5.5, and its slider returns to 0.
    Get<Slider>("Angle").SetValue(-6);
    EXPECT_EQ(TextOf("AngleText"), "-5.5000");
    EXPECT_EQ(Get<Slider>("Fine").Value(), 0);
    EXPECT_EQ(NumGuideDots(), 200u);
    Click("Laser");
    EXPECT_EQ(NumGuideDots(), 60u);
    Click("Expected");
    EXPECT_EQ(NumGuideDots(), 0u);
}

TEST_F(ValidatorWindow, UndoBringsBackTheCommentAndTheAim)
{
    // Offsets are in pixels from the slider's middle. One press and release makes one step for
    // undo.
    const auto drag = [this](const char* slider, float from, float to) {
        const Vector2 middle = MiddleOf(Part(slider));
        Press(middle + Vector2{from, 0});
        Move(middle + Vector2{to, 0});
        Release(middle + Vector2{to, 0});
    };
    PaintAt(0, 0);
    Click("Comment");
    Type("three reds");
    drag("Angle", 0, -20);
    drag("Fine", 5, 20);
    const std::string aim = TextOf("AngleText");
    Click("Comment");
    Type("r");
    drag("Angle", 30, 40);
    ASSERT_EQ(TextOf("Comment"), "r");
    ASSERT_NE(TextOf("AngleText"), aim);

    Click("Undo");
    EXPECT_EQ(TextOf("AngleText"), aim);
    EXPECT_EQ(TextOf("Comment"), "r");
    Click("Undo");
    EXPECT_EQ(TextOf("Comment"), "three reds");
    // Three steps are left after the first stroke: the first comment and the two drags. Undoing
    // them leaves the painted bubble.
    for (int step = 0; step < 3; ++step)
        Click("Undo");
    EXPECT_EQ(TextOf("Comment") + TextOf("AngleText"), "-90.0000");
    EXPECT_EQ(NumBubbles(), 1);

    Click("Comment");
    Type("two blues");
    // Escape empties the comment, but as a step that can be undone.
    Key("Escape");
    EXPECT_EQ(TextOf("Comment"), "");
    Click("Undo");
    EXPECT_EQ(TextOf("Comment"), "two blues");
}

TEST_F(ValidatorWindow, TestsAreStoredWalkedAndChecked)
{
    SaveAs("");
    EXPECT_EQ(TextOf("Status"), "Must enter a valid filename");
    SaveAs("../outside");
    EXPECT_FALSE(std::filesystem::exists(designRoot / "design/outside.json"));

    Paint({{0, 4}, {0, 5}, {0, 6}});
    Fill("Comment", "three reds");
    SaveAs("a");
    Click("ClearAll");
    PaintAt(0, 0);
    Get<Slider>("Angle").SetValue(-60);
    // The ending isn't doubled: the test is listed as "b".
    SaveAs("b.json");
    designRoot.Put(DesignFolder::LogicTests, "c", "{");
    Key("A");
    EXPECT_EQ(TextOf("Status"), "1 of 3 stored tests pass. Failing: b, c (unreadable)");

    Open(BubbleToolsUtil::VALIDATOR_SCENE_PATH);
    Key("Down");
    EXPECT_THAT(TextOf("Status"), testing::HasSubstr("c.json"));
    // The unreadable "c" leaves "b" on the screen, with its empty comment and its angle.
    EXPECT_EQ(TextOf("TestName") + TextOf("Comment") + TextOf("AngleText"), "b-60.0000");
    Key("Up");
    Key("Up");
    EXPECT_EQ(TextOf("Comment"), "three reds");
    EXPECT_EQ(TextOf("VerdictText"), "Test is Passing");

    Click("ClearAll");
    EXPECT_EQ(TextOf("Tests"), "");
    Choose("Tests", "a");
    EXPECT_EQ(TextOf("Comment"), "three reds");
}

} // namespace
} // namespace vorpex
