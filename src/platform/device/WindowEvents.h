// What the system tells the window: touches, keys and text for Input, sizes for Screen, the rest for the
// frame loop.
#pragma once

#include <optional>
#include <string>

namespace vorpex
{

struct WindowEvents {
    bool isQuitRequested = false;
    std::optional<bool> hasFocus;    // set when it changed
    std::optional<bool> isPaused;    // set when the window was put into the background or restored
    std::optional<std::string> link; // the system has handed the running game an address
};

/// Call it once before each frame, then `Input::BeginFrame()`.
WindowEvents PumpWindowEvents();

/// Forgets the keys that are waiting: they were meant for what has just left the screen.
void DropWaitingKeys();

} // namespace vorpex
