// Touches and keys of this frame.
#pragma once

#include "platform/base/Geometry.h"

#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
    int id = 0; // a held mouse button is touch 0
    TouchPhase phase = TouchPhase::Began;
    Vector2 position;     // pixels, origin at the bottom left
    bool isTaken = false; // began on something that covers the game
};

/// What a text field answers: a piece of text, or the press or repeat of a key.
struct Keystroke {
    std::string text; // UTF-8
    std::string key;
    bool isShiftHeld = false;
    bool isControlHeld = false;
};

/// Filled by the window or by a script before each frame; an ended touch stays listed for the frame of its
/// release. Each touch is seen at least once as begun and once as ended, however quick the tap.
class Input
{
public:
    static const std::vector<Touch>& Touches();
    /// Marks the touches of this frame as taken, until they end.
    static void TakeTouches();
    static Vector2 PointerPosition(); // also without a button held
    static float WheelDelta();

    /// Key names as SDL spells them: "Escape", "Left Shift", "F5", "A". The phone's back key is "Escape".
    /// Other mouse buttons than the first are keys too: "Mouse Right", "Mouse Middle".
    static bool WentDown(std::string_view key);
    /// Every press of this frame, in order. The window hands over one a frame, a script as many as it likes.
    static std::vector<std::string> PressedKeys();
    /// True on the press and on each auto-repeat, as the arrow keys need.
    static bool WentDownOrRepeats(std::string_view key);
    static bool IsDown(std::string_view key);
    static bool WentUp(std::string_view key);
    /// Consumes a key press: nobody else sees it or its release.
    static void Take(std::string_view key);
    /// Everything typed in this frame, in order; a slow frame may have many keystrokes. Each is returned only
    /// once, but the functions above still report its key.
    static std::vector<Keystroke> TakeKeystrokes();

    // For the window and for scripts.
    static void PostTouch(int id, TouchPhase phase, Vector2 position);
    static void PostPointer(Vector2 position, float wheel = 0);
    static void PostKey(std::string_view key, bool isDown); // down again while down: a repeat
    static void PostText(std::string_view text);
    /// Makes what was posted the state of the new frame.
    static void BeginFrame();
    static void Reset();
};

} // namespace vorpex
