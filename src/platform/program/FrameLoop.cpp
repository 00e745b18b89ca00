#include "platform/program/FrameLoop.h"

#include "platform/device/Input.h"
#include "platform/device/MainThread.h"
#include "platform/device/WindowEvents.h"
#include "platform/draw/Camera.h"
#include "platform/draw/RenderDevice.h"
#include "platform/scene/World.h"

#include <chrono>
#include <thread>

namespace vorpex
{

namespace
{

using Clock = std::chrono::steady_clock;

bool isQuitRequested = false;
bool isPaused = false;
int targetFrameRate = 60;

void ReadWindow(World& world)
{
    const WindowEvents events = PumpWindowEvents();
    isQuitRequested |= events.isQuitRequested;
    if (events.hasFocus)
        world.Focus(*events.hasFocus);
    if (events.isPaused && *events.isPaused != isPaused)
        world.Pause(isPaused = *events.isPaused);
}

} // namespace

void FrameLoop::Step(World& world, float seconds)
{
    ReadWindow(world);
    Input::BeginFrame();
    MainThread::RunPosted();
    world.Step(seconds);
    if (!RenderDevice::IsOpen())
        return;
    RenderDevice::BeginFrame();
    Camera::RenderAll();
}

void FrameLoop::Run(World& world)
{
    Clock::time_point lastFrame = Clock::now();
    while (!isQuitRequested) {
        const Clock::time_point now = Clock::now();
        const float seconds = std::chrono::duration<float>(now - lastFrame).count();
        lastFrame = now;
        if (isPaused) {
            ReadWindow(world); // the game stands still in the background
        } else {
            Step(world, seconds);
            RenderDevice::Present();
        }
        // A display that waits for its own rhythm makes this wait short or none.
        std::this_thread::sleep_until(now + std::chrono::duration_cast<Clock::duration>(
                                                std::chrono::duration<double>(1.0 / targetFrameRate)));
    }
    world.Quit();
}

void FrameLoop::RequestQuit()
{
    isQuitRequested = true;
}

bool FrameLoop::IsQuitRequested()
{
    return isQuitRequested;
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
