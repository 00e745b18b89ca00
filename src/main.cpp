#include "game/app/SelfPlayer.h"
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

static bool ChooseDataFolder(const Options& options)
{
    if (!options.dataFolder.empty())
        SetDataFolder(options.dataFolder);
    else if (options.levelsToPlay > 0 || !options.show.empty()) // these leave the player's save alone
        return UseTemporaryDataFolder();
    if (ReserveDataFolder())
        return true;
    LogError("The game is running already, with its saves in " + DataFolder().string() + ".");
    return false;
}

static bool ApplySettings(const Options& options)
{
    for (const std::string& assignment : options.settings)
        if (!Settings::Shared().AddAssignment(assignment))
            return false;
    if (Settings::Shared().Text("save.key").empty()) { // the player would begin anew, and nothing be saved
        LogError(
            "The game can't start without the setting save.key: assets/settings.json is missing or damaged.");
        return false;
    }
    if (!options.link.empty())
        DeviceFacts::Current().launchUrl = options.link;
    Screen::Set(DeviceFacts::Current().screen);
    if (options.size)
        Screen::Resize(options.size->width, options.size->height);
    return true;
}

// Time passes in even steps, so that the same picture comes out each time.
constexpr float frame = 1.0f / 60;

static int TakeShot(World& world, const Options& options)
{
    const int frames = std::max(2, static_cast<int>(std::ceil(options.shotSeconds / frame)));
    for (int i = 0; i < frames && !FrameLoop::IsQuitRequested(); ++i)
        FrameLoop::Step(world, frame);
    return RenderDevice::SaveScreenshot(options.shot) ? FrameLoop::ExitCode() : 1;
}

/// Keeps a picture of every half second. False when a level is too hard for it, or it is told to stop.
static bool PlayByItself(World& world, int levels, const Path& pictures)
{
    constexpr int framesForPicture = 30;
    constexpr int mostFrames = 60 * 60 * 10; // for one level
    SelfPlayer player;
    int pictureCount = 0;
    // From 1, so that the first picture is taken half a second in: the first frames have nothing to show.
    for (int frames = 1; player.LevelsWon() < levels; ++frames) {
        if (FrameLoop::IsQuitRequested()) {
            LogWarning("The program was stopped. Levels won: " + std::to_string(player.LevelsWon()) + ".");
            return false;
        }
        if (frames > mostFrames * levels) {
            LogError("The program has won " + std::to_string(player.LevelsWon()) + " levels and gives up.");
            return false;
        }
        player.Act();
        FrameLoop::Advance(world, frame);
        if (pictures.empty() || frames % framesForPicture != 0)
            continue;
        FrameLoop::Draw();
        const std::string number = std::to_string(1000 + pictureCount++).substr(1);
        if (!RenderDevice::SaveScreenshot(pictures / ("play-" + number + ".png")))
            return false;
    }
    LogInfo("The program has won " + std::to_string(levels) + (levels == 1 ? " level." : " levels."));
    return true;
}

static int Play(const Options& options)
{
    const bool isForPeople = options.shot.empty() && options.levelsToPlay == 0;
    if (isForPeople && !options.size)
        FrameLoop::FitScreenToDisplay();

    World world;
    const bool isReady = options.show.empty() ? world.LoadScene(options.scene) : ShowTemplate(options.show);
    if (!isReady)
        return 1;
    if (!options.shot.empty())
        return TakeShot(world, options);
    if (options.levelsToPlay > 0) {
        const bool hasWon = PlayByItself(world, options.levelsToPlay, options.pictureFolder);
        world.Quit();
        return hasWon ? 0 : 1;
    }
    FrameLoop::Run(world);
    return FrameLoop::ExitCode();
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
    if (!ChooseDataFolder(*options) || !ApplySettings(*options) ||
        !RenderDevice::Open("Vorpex!", Screen::Width(), Screen::Height()))
        return 1;
    const int exitCode = Play(*options);
    // The frame loop survives errors, but a run that nobody watches must not hide them.
    return options->levelsToPlay > 0 && LoggedErrorCount() > 0 ? 1 : exitCode;
}
