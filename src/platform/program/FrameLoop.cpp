#include "platform/program/FrameLoop.h"

#include "platform/audio/AudioMixer.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/Vector2Int.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/Input.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/MainThread.h"
#include "platform/device/Screen.h"
#include "platform/device/WindowEvents.h"
#include "platform/draw/Camera.h"
#include "platform/draw/RenderDevice.h"
#include "platform/scene/World.h"

#include <SDL.h>

#include <dlfcn.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <thread>
#include <utility>

namespace vorpex
{
namespace
{

using Clock = std::chrono::steady_clock;

bool isQuitRequested = false;
int requestedExitCode = 0;
std::string lastWords;
bool isPaused = false;
int targetFrameRate = 60;

void CloseWindow()
{
    const Listener<>& close = FrameLoop::onClosing;
    // One that fails must not keep the window open.
    if (!close || close.IsOrphan() || !World::Guarded("Closing the window", close))
        isQuitRequested = true;
}

void ReadWindow(World& world)
{
    const WindowEvents events = PumpWindowEvents();
    if (events.isQuitRequested)
        CloseWindow();
    if (events.link) {
        DeviceFacts::Current().launchUrl = *events.link;
        World::Guarded("Following a link", [&] { FrameLoop::onLinkOpened(*events.link); });
    }
    if (events.hasFocus)
        world.Focus(*events.hasFocus);
    if (events.isPaused && *events.isPaused != isPaused) {
        world.Pause(isPaused = *events.isPaused);
        AudioMixer::SetPaused(isPaused);
    }
}

using DisplayErrorHandler = int (*)(void* display);

/// Xlib calls it when the X server has gone, and then ends the program. Null for Xlib's own handler.
void SetDisplayErrorHandler(DisplayErrorHandler handler)
{
    using Setter = DisplayErrorHandler (*)(DisplayErrorHandler);
    void* const library = ::dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD); // null where nothing uses it
    if (const auto set = library ? reinterpret_cast<Setter>(::dlsym(library, "XSetIOErrorHandler")) : nullptr)
        set(handler);
}

/// Logging out may end the display before the program, which still saves.
int EndWithDisplay(void*)
{
    LogError("The display has gone.");
    World::Current().Quit();
    KeyValueStore::Shared().Flush();
    std::_Exit(EXIT_FAILURE); // the driver's own end would need the display
}

/// A window's size and place count in points, of which each may be several pixels.
float PixelsInPoint()
{
    int pixels = 0;
    int points = 0;
    SDL_GetWindowSizeInPixels(RenderDevice::Window(), &pixels, nullptr);
    SDL_GetWindowSize(RenderDevice::Window(), &points, nullptr);
    return pixels > 0 && points > 0 ? static_cast<float>(pixels) / static_cast<float>(points) : 1;
}

/// The game may turn the screen; the window that stands for it follows.
void FitWindowToScreen()
{
    static Vector2Int fitted;
    const Vector2Int wanted{Screen::Width(), Screen::Height()};
    // A window that nobody sees would claim the new size, but keep its old surface.
    if (!RenderDevice::HasDisplay() || fitted == wanted)
        return;
    fitted = wanted;
    Vector2Int pixels;
    SDL_GetWindowSizeInPixels(RenderDevice::Window(), &pixels.x, &pixels.y);
    const float density = PixelsInPoint();
    if (pixels != wanted)
        SDL_SetWindowSize(RenderDevice::Window(), RoundToInt(wanted.x / density),
                          RoundToInt(wanted.y / density));
}

void DrawFrame(RenderDevice::Unpack unpack)
{
    if (!RenderDevice::IsOpen())
        return;
    FitWindowToScreen();
    RenderDevice::BeginFrame(unpack);
    Camera::RenderAll();
}

} // namespace

void FrameLoop::Step(World& world, float seconds)
{
    Advance(world, seconds);
    Draw();
}

void FrameLoop::Advance(World& world, float seconds)
{
    ReadWindow(world);
    Input::BeginFrame();
    MainThread::RunPosted();
    world.Step(seconds);
    AudioMixer::Update(seconds);
}

void FrameLoop::Draw()
{
    DrawFrame(RenderDevice::Unpack::AtOnce);
}

void FrameLoop::Show()
{
    DrawFrame(RenderDevice::Unpack::Gradually);
    RenderDevice::Present();
}

void FrameLoop::Run(World& world)
{
    AudioMixer::Open();
    SetDisplayErrorHandler(&EndWithDisplay);
    Clock::time_point lastFrame = Clock::now();
    while (!isQuitRequested) {
        const Clock::time_point now = Clock::now();
        const float seconds = std::chrono::duration<float>(now - lastFrame).count();
        lastFrame = now;
        if (isPaused) {
            ReadWindow(world); // the game stands still in the background
        } else {
            Advance(world, seconds);
            Show();
        }
        // A display that waits for its own rhythm makes this wait short or none.
        std::this_thread::sleep_until(now + std::chrono::duration_cast<Clock::duration>(
                                                std::chrono::duration<double>(1.0 / targetFrameRate)));
    }
    SetDisplayErrorHandler(nullptr);
    world.Quit();
    AudioMixer::Close();
}

void FrameLoop::RequestQuit(int exitCode, std::string argLastWords)
{
    isQuitRequested = true;
    requestedExitCode = exitCode;
    lastWords = std::move(argLastWords);
}

const std::string& FrameLoop::LastWords()
{
    return lastWords;
}

int FrameLoop::ExitCode()
{
    return requestedExitCode;
}

bool FrameLoop::IsQuitRequested()
{
    return isQuitRequested;
}

void FrameLoop::SetFullScreen(bool isFullScreen)
{
    if (RenderDevice::IsOpen())
        SDL_SetWindowFullscreen(RenderDevice::Window(), isFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void FrameLoop::FitScreenToDisplay()
{
    SDL_Rect usable;
    const int display = RenderDevice::IsOpen() ? SDL_GetWindowDisplayIndex(RenderDevice::Window()) : -1;
    if (display < 0 || SDL_GetDisplayUsableBounds(display, &usable) != 0)
        return;
    constexpr float ROOM_FOR_TITLE_BAR = 0.92f;
    const float fitting =
        std::min({1.0f, float(usable.w) / Screen::Width(), usable.h * ROOM_FOR_TITLE_BAR / Screen::Height()});
    const float scale = fitting * PixelsInPoint();
    Screen::Resize(RoundToInt(Screen::Width() * scale), RoundToInt(Screen::Height() * scale));
    FitWindowToScreen();
    SDL_SetWindowPosition(RenderDevice::Window(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
}

int FrameLoop::TargetFrameRate()
{
    return targetFrameRate;
}

void FrameLoop::SetTargetFrameRate(int framesPerSecond)
{
    targetFrameRate = framesPerSecond > 0 ? framesPerSecond : 60;
}

} // namespace vorpex
