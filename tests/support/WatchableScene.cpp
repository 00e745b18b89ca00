/*
 * Plays a scene as named steps and keeps a picture of the screen after each one. Do and WaitUntil
 * both announce the step, let frames pass and end in Finish, which draws, captures and presents.
 * With VORPEX_WATCH set, the same calls also name each step in the window's title, and Finish
 * holds the scene until space or a request to quit.
 */
#include "support/WatchableScene.h"

#include "platform/device/WindowEvents.h"
#include "support/FilmStrip.h"

#include <SDL.h>
#include <chrono>
#include <cstdlib>
#include <thread>

namespace vorpex
{

WatchableScene::WatchableScene(std::string argName, const Screen::Facts& screen)
    : Stage(screen), name(std::move(argName)), isWatched(std::getenv("VORPEX_WATCH") != nullptr)
{
    if (this->name.empty()) // a benchmark's: without a window, the driver does no work
        return;
    // Has to come before the device is opened, since SDL reads this variable when its video part
    // starts.
    if (isWatched)
        unsetenv("SDL_VIDEODRIVER"); // tests are set to draw without a display
    DrawnWorld::OpenDevice(this->name);
}

void WatchableScene::Do(const std::string& step, const std::function<void()>& action, float seconds)
{
    SCOPED_TRACE(step);
    Announce(step);
    action();
    Seconds(seconds);
    Finish(step);
}

void WatchableScene::WaitUntil(const std::string& step, const std::function<bool()>& condition, float seconds)
{
    SCOPED_TRACE(step);
    Announce(step);
    for (int frame = 0; !condition(); ++frame) {
        // Counts frames, not time on the clock: 5 seconds make a limit of 300, so it gives up
        // after 301 calls of Frames. The break still leads to Finish, which keeps a picture of the
        // state that failed.
        if (frame > static_cast<int>(seconds * 60)) {
            ADD_FAILURE() << "still not so after " << seconds << " seconds";
            break;
        }
        Frames();
    }
    Finish(step);
}

void WatchableScene::Film(const std::string& what, const Rect& part, int pictures, int columns)
{
    Announce(what);
    FilmStrip strip(columns);
    for (int i = 0; i < pictures; ++i) {
        Draw();
        strip.Add(RenderDevice::CaptureFrame(), part);
        RenderDevice::Present();
        // At 60 frames a second, three frames are the 50 ms between pictures.
        Frames(3);
    }
    DrawnWorld::Keep(strip.Join(), name + " " + what);
}

void WatchableScene::ShowFrame()
{
    if (!isWatched)
        return;
    Draw();
    RenderDevice::Present();
    std::this_thread::sleep_for(std::chrono::milliseconds(16));
}

void WatchableScene::Draw()
{
    RenderDevice::BeginFrame();
    Camera::RenderAll();
}

void WatchableScene::Announce(const std::string& step) const
{
    if (isWatched)
        SDL_SetWindowTitle(RenderDevice::Window(), (name + ": " + step + "  [space: go on]").c_str());
}

void WatchableScene::Finish(const std::string& step)
{
    Draw();
    DrawnWorld::Keep(RenderDevice::CaptureFrame(), name + "-" + std::to_string(++numSteps) + " " + step);
    RenderDevice::Present();
    // Unwatched, the loop never runs. The |= below keeps a quit request from being overwritten by
    // the answer about the key.
    for (bool goesOn = !isWatched; !goesOn;) {
        goesOn = PumpWindowEvents().isQuitRequested;
        Frames();
        goesOn |= Input::WentDown("Space");
    }
}

} // namespace vorpex
