#include "platform/program/Program.h"

#include "platform/base/Log.h"
#include "platform/device/DataFolder.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/Settings.h"
#include "platform/draw/RenderDevice.h"
#include "platform/program/FrameLoop.h"
#include "platform/program/Options.h"
#include "platform/program/TemplateShow.h"
#include "platform/scene/Asset.h"
#include "platform/scene/World.h"
#include "platform/text/LineBreaks.h"

#include <SDL.h>

#include <cmath>
#include <csignal>
#include <cstdio>

namespace vorpex
{
namespace
{

/// A closed terminal, or the end of the session, ends the program like its window's button: it still saves.
void EndInOrderWithTheTerminal()
{
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) // started by nohup
        std::signal(SIGHUP, SIG_IGN);
    std::signal(SIGPIPE, [](int) {}); // the log's reader may end first
}

bool IsForPeople(const Options& options)
{
    return options.shot.empty() && options.levelsToPlay == 0;
}

bool OpensTool(const Program& program, const Options& options)
{
    return !program.toolScenesFolder.empty() && options.scene.starts_with(program.toolScenesFolder);
}

/// Uses the system's own message box, since the game hasn't begun yet or has already ended.
void ShowError(const Program& program, const Options& options, const std::string& words)
{
    LogError(words);
    constexpr std::size_t LINE_LENGTH = 60;
    if (!IsForPeople(options) || SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || !RenderDevice::HasDisplay())
        return;
    for (const int signal : {SIGINT, SIGTERM}) // the message box ignores the window library's answer
        std::signal(signal, SIG_DFL);
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, program.title.c_str(),
                             BreakIntoLines(words, LINE_LENGTH).c_str(), RenderDevice::Window());
}

bool ChooseDataFolder(const Program& program, const Options& options)
{
    gameName = program.dataFolderName;
    if (!options.dataFolder.empty())
        SetDataFolder(options.dataFolder);
    else if (options.levelsToPlay > 0 || !options.show.empty() || !options.level.empty())
        return UseTemporaryDataFolder(); // these leave the player's save alone
    else if (OpensTool(program, options))
        SetDataFolder(UsersDataFolder() / gameName / "tools");
    if (ReserveDataFolder())
        return true;
    ShowError(program, options,
              "The game is running already, with its saves in " + DataFolder().string() + ".");
    return false;
}

bool ApplySettings(const Program& program, const Options& options)
{
    for (const std::string& assignment : options.settings)
        if (!Settings::Shared().AddAssignment(assignment))
            return false;
    // Saves are encrypted with this key.
    if (Settings::Shared().Text("save.key").size() != 8) {
        LogError(
            "The game can't start without the setting save.key: assets/settings.json is missing or damaged.");
        return false;
    }
    if (!options.link.empty())
        DeviceFacts::Current().launchUrl = options.link;
    constexpr Screen::Facts DESK{.width = 1600, .height = 1000, .dotsPerInch = 96};
    Screen::Set(OpensTool(program, options) ? DESK : DeviceFacts::Current().screen);
    if (options.size)
        Screen::Resize(options.size->width, options.size->height);
    return true;
}

/// A missing or damaged picture is reported, and the window keeps the system's icon.
void SetWindowIcon(const std::string& picture)
{
    const auto sprite = AssetLibrary::Shared().Load<Sprite>(picture);
    if (!sprite)
        return;
    PixelImage image = sprite->texture->ReadPixels();
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(image.pixels.data(), image.width, image.height,
                                                              32, image.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(RenderDevice::Window(), surface);
    SDL_FreeSurface(surface);
}

/// False when no display was found, and the window is invisible for that reason.
bool CanBeSeen()
{
    const char* const askedFor = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    if (RenderDevice::HasDisplay() || (askedFor && *askedFor))
        return true;
    LogError("No display can be used.");
    return false;
}

int TakeShot(World& world, const Options& options)
{
    const int frames =
        std::max(2, static_cast<int>(std::ceil(options.shotSeconds / Program::EVEN_FRAME_SECONDS)));
    for (int i = 0; i < frames && !FrameLoop::IsQuitRequested(); ++i)
        FrameLoop::Step(world, Program::EVEN_FRAME_SECONDS);
    return RenderDevice::SaveScreenshot(options.shot) ? FrameLoop::ExitCode() : 1;
}

int Play(const Program& program, const Options& options)
{
    if (IsForPeople(options) && !options.size)
        FrameLoop::FitScreenToDisplay();

    World world;
    const std::string& scene = options.scene.empty() ? program.firstScene : options.scene;
    const bool isReady = options.show.empty() ? world.LoadScene(scene) : ShowTemplate(options.show);
    if (!isReady)
        return 1;
    if (!options.shot.empty())
        return TakeShot(world, options);
    if (options.levelsToPlay > 0) {
        const bool hasWon = program.playByItself(world, options);
        world.Quit();
        return hasWon ? 0 : 1;
    }
    FrameLoop::Run(world);
    return FrameLoop::ExitCode();
}

} // namespace

int Program::Run(int numArguments, const char* const* arguments) const
{
    const auto options = Options::Parse(numArguments, arguments);
    if (!options)
        return 2;
    if (options->wantsHelp) {
        std::fputs(Options::Help(*this).c_str(), stdout);
        return 0;
    }
    if (options->levelsToPlay > 0 && !playByItself) {
        LogError(title + " can't play by itself.");
        return 2;
    }
    const bool triesLevel = !options->level.empty();
    if (triesLevel && !loadTrialLevel) {
        LogError(title + " has no levels to try out.");
        return 2;
    }
    EndInOrderWithTheTerminal();
    if (!ChooseDataFolder(*this, *options) || !ApplySettings(*this, *options) ||
        (triesLevel && !loadTrialLevel(options->level)) ||
        !RenderDevice::Open(title, Screen::Width(), Screen::Height()) ||
        (IsForPeople(*options) && !CanBeSeen()))
        return 1;
    if (!icon.empty())
        World::Guarded("Setting the window's icon", [this] { SetWindowIcon(icon); });
    const int exitCode = Play(*this, *options);
    if (const std::string& words = FrameLoop::LastWords(); !words.empty()) {
        KeyValueStore::Shared().Flush(); // the last write
        ReleaseDataFolder();             // the player may open the game again while the message is there
        ShowError(*this, *options, words);
    }
    // The frame loop survives errors, but a run that nobody watches must not hide them.
    return !IsForPeople(*options) && LoggedErrorCount() > 0 ? 1 : exitCode;
}

} // namespace vorpex
