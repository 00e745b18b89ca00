// Drives the world frame by frame: events, callbacks, pictures.
#pragma once

namespace vorpex
{

class World;

class FrameLoop
{
public:
    /// Until the window is closed or RequestQuit is called; every component hears of the end.
    static void Run(World& world);
    /// One frame of this length, with what the window and Input have received since the last. The picture is
    /// drawn, not yet presented: now is the time to capture it.
    static void Step(World& world, float seconds);
    // The same in two halves, for those who need few of the pictures.
    static void Advance(World& world, float seconds);
    static void Draw();
    static void RequestQuit();
    static bool IsQuitRequested();

    /// Frames a second that Run keeps to, when the display is as fast. At first 60.
    static int TargetFrameRate();
    static void SetTargetFrameRate(int framesPerSecond);

    static void SetFullScreen(bool isFullScreen);
    /// Makes a screen that the display can't show whole smaller, with the window that stands for it.
    static void FitScreenToDisplay();
};

} // namespace vorpex
