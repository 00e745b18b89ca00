/*
 * Runs a frame loop in a child process whose only component, during its first frame, calls the
 * Xlib I/O error handler then in place. The process must end with EXIT_FAILURE, and OnQuit must
 * have written its line to stderr by then.
 */
#include "platform/program/FrameLoop.h"

#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <gtest/gtest.h>

#include <dlfcn.h>

#include <cstdio>

namespace vorpex
{
namespace
{

/// Does what Xlib does when the X server has gone.
class LostDisplay : public Component
{
public:
    void* library = nullptr;

protected:
    void OnCreated() override { RequestFrames(); }
    void OnFrame(float) override
    {
        using Handler = int (*)(void*);
        const auto exchange = reinterpret_cast<Handler (*)(Handler)>(::dlsym(library, "XSetIOErrorHandler"));
        // XSetIOErrorHandler returns the handler that it replaces, so the first call fetches it
        // and the second runs it with a null display.
        exchange(nullptr)(nullptr);
        // Reached if the handler returns; this exit code then fails the test.
        std::exit(EXIT_SUCCESS);
    }
    void OnQuit() override { std::fputs("All is saved.", stderr); }
};

TEST(FrameLoop, SavesWhenTheDisplayGoesFirst)
{
    void* const library = ::dlopen("libX11.so.6", RTLD_LAZY);
    if (!library)
        GTEST_SKIP() << "This system has no X11.";
    const auto run = [library] {
        ::setenv("SDL_AUDIODRIVER", "dummy", 1);
        World world;
        SceneObject::Create("Display").AddComponent<LostDisplay>().library = library;
        FrameLoop::Run(world);
    };
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(run(), testing::ExitedWithCode(EXIT_FAILURE), "All is saved.");
}

} // namespace
} // namespace vorpex
