/*
 * Checks that the input manager turns raw touches into events, and that the screen manager reports
 * changes of size and orientation. Both are components in a World that has to exist first. A small
 * lambda in each test makes one change, runs one update and returns what was heard, emptying the
 * string for the next step.
 */
#include "core/device/KESAppScreenManager.h"
#include "core/device/KESInputManager.h"
#include "platform/base/Format.h"
#include "platform/device/Input.h"
#include "platform/device/Screen.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(InputManager, TurnsTouchesIntoEvents)
{
    World world;
    KESInputManager& input = SceneObject::Create("Input").AddComponent<KESInputManager>();
    Screen::Set({1080, 2160, 163});
    std::string heard;
    input.onTouchStarted += Listener<Vector2>([&](Vector2) { heard += "started "; });
    input.onTouchHappening += Listener<Vector2>([&](Vector2) { heard += "happening "; });
    input.onTouchBecameDrag += Listener<>([&] { heard += "drag "; });
    input.onTouchEnded +=
        Listener<Vector2>([&](Vector2 at) { heard += "ended at " + std::to_string(int(at.x)); });
    const auto frame = [&](TouchPhase phase, float x) {
        // The touch has to be posted before the frame begins, and the manager looks at it in its
        // update.
        Input::PostTouch(0, phase, {x, 0});
        Input::BeginFrame();
        input.DoUpdate({});
        return std::exchange(heard, {});
    };
    Input::Reset();
    EXPECT_EQ(frame(TouchPhase::Began, 100), "started happening ");
    EXPECT_EQ(frame(TouchPhase::Moved, 114), "happening ");
    // The distance counts from where the touch began, not from the last frame: 14 pixels are no
    // drag yet, 17 are. Going back to the start neither ends the drag nor reports it again.
    EXPECT_EQ(frame(TouchPhase::Moved, 117), "drag happening ");
    EXPECT_EQ(frame(TouchPhase::Moved, 100), "happening ");
    EXPECT_EQ(frame(TouchPhase::Cancelled, 101), "ended at 101");
    // The answer outlasts the touch, here a cancelled one, until the next touch begins.
    EXPECT_TRUE(input.IsCurrentTouchADrag());
    EXPECT_EQ(frame(TouchPhase::Began, 100), "started happening ");
    EXPECT_FALSE(input.IsCurrentTouchADrag());
    Input::Reset();
    Screen::Set({});
}

TEST(ScreenManager, ReportsTheScreenWhenItChanges)
{
    World world;
    Screen::Set({1080, 1920});
    KESAppScreenManager& screen = SceneObject::Create("Screen").AddComponent<KESAppScreenManager>();
    std::string heard;
    screen.onScreenSizeChanged +=
        Listener<int, int>([&](int width, int height) { heard += Format("{0}x{1} ", width, height); });
    screen.onOrientationChanged +=
        Listener<ScreenOrientation>([&](ScreenOrientation way) { heard += std::string(NameOf(way)) + " "; });
    const auto after = [&](const std::function<void()>& change) {
        change();
        screen.DoUpdate({});
        return std::exchange(heard, {});
    };
    screen.DoFirstUpdate();
    EXPECT_EQ(std::exchange(heard, {}), "1080x1920 Portrait ");
    EXPECT_EQ(after([] {}), "");
    // Still upright, so the size is reported without an orientation.
    EXPECT_EQ(after([] { Screen::Resize(1000, 1920); }), "1000x1920 ");
    EXPECT_EQ(after([] { Screen::Resize(1920, 1080); }), "1920x1080 LandscapeLeft ");
    EXPECT_FLOAT_EQ(KESAppScreenManager::GetTargetScreenSizeFactor(), 1920.0f / 1080);
    EXPECT_EQ(
        after([&] { screen.LockScreenOrientation(KESAppScreenManager::ScreenOrientationLock::Portrait); }),
        "1080x1920 Portrait ");

    EXPECT_FALSE(screen.DeviceHasSafeArea());
    Screen::Set({.width = 1080, .height = 1920, .insetTop = 90});
    // Width, height and orientation are as before; the new inset alone makes the manager report
    // the size again. The message from Android that follows brings the same inset and reports
    // nothing.
    EXPECT_EQ(after([] {}), "1080x1920 ");
    EXPECT_EQ(after([&] { screen.AndroidWindowInsetsChanged("0,90,0,0"); }), "");
    EXPECT_TRUE(screen.DeviceHasSafeArea());
    Screen::Set({});
}

} // namespace
} // namespace vorpex
