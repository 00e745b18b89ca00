#pragma once

#include "platform/base/ListenerList.h"

#include <string>

namespace vorpex
{

class World;

/// Drives the world frame by frame: events, callbacks, pictures.
class FrameLoop
{
public:
    /// Runs until the window is closed or RequestQuit is called; then every component gets OnQuit.
    static void Run(World& world);
    /// One frame of this length, with what the window and Input have received since the last. The picture is
    /// drawn, not yet presented: now is the time to capture it.
    static void Step(World& world, float seconds);
    // The two halves of Step, for callers that draw only some frames.
    static void Advance(World& world, float seconds);
    static void Draw();
    /// Draws and presents, as Run does: for a player, who minds a stall more than a picture that isn't sharp
    /// yet.
    static void Show();
    /// `lastWords` is shown to the player after the program has ended.
    static void RequestQuit(int exitCode = 0, std::string lastWords = {});
    static const std::string& LastWords();
    static bool IsQuitRequested();
    static int ExitCode();

    /// A link has reached the running game. It is the device's launch address from then on.
    static inline ListenerList<const std::string&> onLinkOpened;

    /// Called when the window is to be closed, in place of RequestQuit: a program may have to ask first.
    static inline Listener<> onClosing;

    /// The frame rate limit of Run, if the display is that fast. 60 by default.
    static int TargetFrameRate();
    static void SetTargetFrameRate(int framesPerSecond);

    static void SetFullScreen(bool isFullScreen);
    /// Shrinks the simulated screen and its window when they don't fit on the display. A fine display, with
    /// several pixels for each point, gets a finer picture of the same size.
    static void FitScreenToDisplay();
};

} // namespace vorpex
