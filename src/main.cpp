#include "platform/base/Log.h"
#include "platform/device/DataFolder.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/Settings.h"
#include "platform/draw/RenderDevice.h"
#include "platform/program/FrameLoop.h"
#include "platform/program/Options.h"
#include "platform/program/TemplateShow.h"
#include "platform/scene/World.h"

#include <cmath>
#include <cstdio>

using namespace vorpex;

static bool ApplySettings(const Options& options)
{
    if (!options.dataFolder.empty())
        SetDataFolder(options.dataFolder);
    for (const std::string& assignment : options.settings)
        if (!Settings::Shared().AddAssignment(assignment))
            return false;
    Screen::Set(DeviceFacts::Current().screen);
    if (options.size)
        Screen::Resize(options.size->width, options.size->height);
    return true;
}

/// Lets time pass in even steps, so that the same picture comes out each time.
static int TakeShot(World& world, const Options& options)
{
    constexpr float frame = 1.0f / 60;
    const int frames = std::max(2, static_cast<int>(std::ceil(options.shotSeconds / frame)));
    for (int i = 0; i < frames; ++i)
        FrameLoop::Step(world, frame);
    return RenderDevice::SaveScreenshot(options.shot) ? 0 : 1;
}

static int Play(const Options& options)
{
    World world;
    const bool isReady = options.show.empty() ? world.LoadScene(options.scene) : ShowTemplate(options.show);
    if (!isReady)
        return 1;
    if (!options.shot.empty())
        return TakeShot(world, options);
    FrameLoop::Run(world);
    return 0;
}

int main(int argumentCount, char** arguments)
{
    const auto options = Options::Parse(argumentCount, arguments);
    if (!options)
        return 2;
    if (options->wantsHelp) {
        std::fputs(Options::Help(), stdout);
        return 0;
    }
    if (!ApplySettings(*options) || !RenderDevice::Open("Vorpex!", Screen::Width(), Screen::Height()))
        return 1;
    return Play(*options);
}
