// A scene made of named steps: do this, wait until that, check this.
#pragma once

#include "platform/device/WindowEvents.h"
#include "platform/draw/RenderDevice.h"
#include "support/DrawnWorld.h"
#include "support/FilmStrip.h"
#include "support/Stage.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <functional>
#include <thread>

namespace vorpex
{

/// Tests play it without a display and keep a picture of each step in the build's pictures/. To watch one in
/// a window, where each step waits for the space bar:
///
///     VORPEX_WATCH=1 build/debug/scenes_tests --gtest_filter='*Settings*'
class WatchableScene : public Stage
{
public:
    explicit WatchableScene(std::string name, const Screen::Facts& screen = {})
        : Stage(screen), name(std::move(name)), isWatched(std::getenv("VORPEX_WATCH") != nullptr)
    {
        if (isWatched)
            unsetenv("SDL_VIDEODRIVER"); // tests are set to draw without a display
        if (!RenderDevice::Open(this->name, screen.width, screen.height))
            throw std::runtime_error("Scenes need OpenGL ES 3.0; Debian's libgl1-mesa-dri has it.");
    }

    /// Does something, lets a moment pass and keeps a picture.
    void Do(const std::string& step, const std::function<void()>& action, float seconds = 0.5f)
    {
        SCOPED_TRACE(step);
        Announce(step);
        action();
        Frames(static_cast<int>(seconds * 60));
        Finish(step);
    }

    /// Lets frames pass until something is so; a failure when it takes longer than this.
    void WaitUntil(const std::string& step, const std::function<bool()>& condition, float seconds = 5)
    {
        SCOPED_TRACE(step);
        Announce(step);
        for (int frame = 0; !condition(); ++frame) {
            if (frame > static_cast<int>(seconds * 60)) {
                ADD_FAILURE() << "still not so after " << seconds << " seconds";
                break;
            }
            Frames();
        }
        Finish(step);
    }

    /// Pictures of a part of the screen, one each 50 ms; y counts from the top.
    void Film(const std::string& what, const Rect& part, int pictures, int columns = 6)
    {
        Announce(what);
        FilmStrip strip(columns);
        for (int i = 0; i < pictures; ++i) {
            Draw();
            strip.Add(RenderDevice::CaptureFrame(), part);
            RenderDevice::Present();
            Frames(3);
        }
        DrawnWorld::Keep(strip.Join(), name + " " + what);
    }

protected:
    void ShowFrame() override
    {
        if (!isWatched)
            return;
        Draw();
        RenderDevice::Present();
        std::this_thread::sleep_for(std::chrono::milliseconds(16));
    }

private:
    static void Draw()
    {
        RenderDevice::BeginFrame();
        Camera::RenderAll();
    }

    void Announce(const std::string& step) const
    {
        if (isWatched)
            SDL_SetWindowTitle(RenderDevice::Window(), (name + ": " + step + "  [space: go on]").c_str());
    }

    void Finish(const std::string& step)
    {
        Draw();
        DrawnWorld::Keep(RenderDevice::CaptureFrame(), name + "-" + std::to_string(++stepCount) + " " + step);
        RenderDevice::Present();
        for (bool goesOn = !isWatched; !goesOn;) {
            goesOn = PumpWindowEvents().isQuitRequested;
            Frames();
            goesOn |= Input::WentDown("Space");
        }
    }

    std::string name;
    bool isWatched;
    int stepCount = 0;
};

} // namespace vorpex
