// How much memory a new player's first minutes take: the peak resident size of the whole process, with the
// software driver and all libraries.
//
//     SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy build/release/MemoryBudget [MINUTES]
//
// It plays in the window that the game gets on a 1080p desk, and at the device's full size. Each has a floor
// to compare with: a process that only draws one white sprite and one text. The exit code is 1 unless the
// window stays under 200 MB.
#include "game/app/SelfPlayer.h"
#include "platform/base/Log.h"
#include "platform/base/Vector2Int.h"
#include "platform/device/DataFolder.h"
#include "platform/device/DeviceFacts.h"
#include "platform/draw/RenderDevice.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/program/FrameLoop.h"
#include "platform/program/Program.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/text/WorldText.h"

#include <GLES3/gl3.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <functional>

namespace vorpex
{
namespace
{

constexpr long BUDGET_MEGABYTES = 200;

struct Setting {
    const char* name;
    Vector2Int pixels;
    int framesForPicture; // drawing in software is slow
};
constexpr Setting DESK{"A window on a desk", {497, 994}, 12};
constexpr Setting FULL_SIZE{"Full size", {1080, 2160}, 30};

void Show()
{
    FrameLoop::Show();
    glFinish(); // waits for the driver, as a display would
}

bool ShowAlmostNothing(World& world)
{
    SceneObject::Create("Camera").AddComponent<Camera>();
    SceneObject::Create("Sprite").AddComponent<SpriteRenderer>().sprite =
        Sprite::FromTexture(Texture::White());
    SceneObject::Create("Text").AddComponent<WorldText>().SetText("Floor");
    FrameLoop::Advance(world, Program::EVEN_FRAME_SECONDS);
    Show();
    return true;
}

bool Play(World& world, const Setting& setting, int minutes)
{
    if (!world.LoadScene("Loading"))
        return false;
    SelfPlayer player;
    for (int frame = 0; frame < minutes * 60 * 60; ++frame) {
        player.Act();
        FrameLoop::Advance(world, Program::EVEN_FRAME_SECONDS);
        if (frame % setting.framesForPicture == 0)
            Show();
    }
    world.Quit();
    std::printf("%d levels were won in %d minutes.\n", player.LevelsWon(), minutes);
    return player.LevelsWon() > 0;
}

/// Does the work in a process of its own. Ends the program if it fails.
long PeakMegabytes(const Setting& setting, const std::function<bool(World&)>& work)
{
    std::fflush(stdout);
    if (fork() == 0) {
        Screen::Set(DeviceFacts::Current().screen);
        Screen::Resize(setting.pixels.x, setting.pixels.y);
        bool hasWorked =
            UseTemporaryDataFolder() && RenderDevice::Open(setting.name, Screen::Width(), Screen::Height());
        if (hasWorked) {
            World world;
            hasWorked = work(world);
        }
        std::fflush(stdout);
        _exit(hasWorked && LoggedErrorCount() == 0 ? 0 : 1); // the driver takes more while it cleans up
    }
    int status = 1;
    rusage usage{};
    if (wait4(-1, &status, 0, &usage) < 0 || status != 0) {
        std::printf("%s: the run failed.\n", setting.name);
        std::exit(1);
    }
    return usage.ru_maxrss >> 10;
}

bool IsWithinBudget(const Setting& setting, int minutes)
{
    const long floor = PeakMegabytes(setting, ShowAlmostNothing);
    const long peak = PeakMegabytes(setting, [&](World& world) { return Play(world, setting, minutes); });
    const bool holds = peak < BUDGET_MEGABYTES;
    std::printf("%s: under %ld MB. %s, %dx%d: at most %ld MB; the floor is %ld MB.\n",
                holds ? "HOLDS" : "MISSED", BUDGET_MEGABYTES, setting.name, setting.pixels.x,
                setting.pixels.y, peak, floor);
    return holds;
}

} // namespace
} // namespace vorpex

int main(int numArguments, char** arguments)
{
    using namespace vorpex;
    const int minutes = numArguments > 1 ? std::max(std::atoi(arguments[1]), 1) : 20;
    setenv("MESA_SHADER_CACHE_DISABLE", "true", true); // a first start has none, and compiling takes memory
    const bool holds = IsWithinBudget(DESK, minutes);
    IsWithinBudget(FULL_SIZE, minutes);
    return holds ? 0 : 1;
}
