/*
 * Posts touches and keys as the system would and checks what the game sees frame by frame. Posted
 * events wait until Input::BeginFrame, which may spread them over several frames so that no
 * beginning or end is lost. Input and Screen are global, so the tests put them back afterwards.
 */
#include "platform/device/Input.h"
#include "platform/device/Screen.h"

#include <gtest/gtest.h>

#include <string>

namespace vorpex
{
namespace
{

struct Inputs : testing::Test {
    void SetUp() override { Input::Reset(); }
    void TearDown() override { Input::Reset(); }

    /// "0 began 10, 1 moved 20" for the touches of the next frame; the numbers are id and x.
    static std::string NextFrame()
    {
        Input::BeginFrame();
        // Indexed by the number of the TouchPhase, so the order here must be that of its
        // enumerators.
        const char* phases[] = {"began", "moved", "rests", "ended", "cancelled"};
        std::string text;
        for (const Touch& touch : Input::Touches())
            text += (text.empty() ? "" : ", ") + std::to_string(touch.id) + " " + phases[int(touch.phase)] +
                    " " + std::to_string(int(touch.position.x));
        return text;
    }
};

// Four events need three frames: the move to 12 is absorbed by the end at 13, and the next touch
// with the same id has to wait until that end was seen.
TEST_F(Inputs, AQuickTapIsSeenBeginningAndEnding)
{
    Input::PostTouch(0, TouchPhase::Began, {10, 0});
    Input::PostTouch(0, TouchPhase::Moved, {12, 0});
    Input::PostTouch(0, TouchPhase::Ended, {13, 0});
    Input::PostTouch(0, TouchPhase::Began, {50, 0});
    EXPECT_EQ(NextFrame(), "0 began 10");
    EXPECT_EQ(NextFrame(), "0 ended 13");
    EXPECT_EQ(NextFrame(), "0 began 50");
    EXPECT_EQ(NextFrame(), "0 rests 50");
    EXPECT_EQ(Input::PointerPosition(), (Vector2{50, 0}));
}

TEST_F(Inputs, FingersDoNotWaitForEachOther)
{
    Input::PostTouch(1, TouchPhase::Began, {10, 0});
    EXPECT_EQ(NextFrame(), "1 began 10");
    Input::PostTouch(2, TouchPhase::Began, {20, 0});
    Input::PostTouch(2, TouchPhase::Ended, {21, 0});
    // Posted after finger 2 has ended, yet seen a frame before that end, since the queue holds
    // back one finger and not the others.
    Input::PostTouch(1, TouchPhase::Moved, {11, 0});
    EXPECT_EQ(NextFrame(), "1 moved 11, 2 began 20");
    Input::PostTouch(1, TouchPhase::Cancelled, {11, 0});
    EXPECT_EQ(NextFrame(), "1 cancelled 11, 2 ended 21");
    EXPECT_EQ(NextFrame(), "");
}

TEST_F(Inputs, KeysTellPressRepeatAndReleaseApart)
{
    Input::PostKey("Backspace", true);
    Input::BeginFrame();
    EXPECT_TRUE(Input::WentDown("Backspace"));
    // A second press without a release in between is a repeat.
    Input::PostKey("Backspace", true);
    Input::BeginFrame();
    EXPECT_FALSE(Input::WentDown("Backspace"));
    EXPECT_TRUE(Input::WentDownOrRepeats("Backspace"));
    Input::PostKey("Backspace", false);
    Input::BeginFrame();
    EXPECT_TRUE(Input::WentUp("Backspace"));
    EXPECT_FALSE(Input::IsDown("Backspace"));
}

TEST(Screen, TurningTheWindowTurnsTheSafeArea)
{
    const Screen::Facts before = Screen::Get();
    Screen::Set({.width = 1000, .height = 2000, .dotsPerInch = 400, .insetTop = 100, .insetBottom = 40});
    // The long side shrinks from 2000 to 1000, so everything halves: the top inset of 100 becomes
    // 50 at the left, the bottom one of 40 becomes 20 at the right, and 1000 - 50 - 20 = 930
    // remain.
    Screen::Resize(1000, 500); // the same phone on its side, in a window half as large
    EXPECT_EQ(Screen::SafeArea(), (Rect{50, 0, 930, 500}));
    EXPECT_FLOAT_EQ(Screen::DotsPerInch(), 200);
    Screen::Resize(1000, 2000);
    // The rectangle counts from the bottom, so y is the bottom inset and the height is 2000 - 100
    // - 40.
    EXPECT_EQ(Screen::SafeArea(), (Rect{0, 40, 1000, 1860}));
    Screen::Set(before);
}

} // namespace
} // namespace vorpex
