/*
 * Keeps two states: the Post functions fill `next`, the questions read `now`, and BeginFrame makes
 * the one into the other. Held keys and the pointer carry over from frame to frame, while presses,
 * repeats, releases, the wheel and keystrokes last for one. Touch events that would hide a begin
 * or an end wait for a later frame. Nothing here takes a lock, so posting and reading must not run
 * at the same time.
 */
#include "platform/device/Input.h"

#include <algorithm>
#include <set>
#include <string>
#include <utility>

namespace vorpex
{
namespace
{

using KeySet = std::set<std::string, std::less<>>;

struct InputState {
    std::vector<Touch> touches; // oldest first
    Vector2 pointer;
    float wheel = 0;
    KeySet held;
    std::vector<std::string> wentDown; // in order
    KeySet repeated;
    KeySet wentUp;
    KeySet taken; // held keys whose press belongs to somebody
    std::vector<Keystroke> keystrokes;
};

InputState now;
InputState next; // its touches are events in the order of posting

bool HasEnded(TouchPhase phase)
{
    return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled;
}

/// False when the event would hide what this frame must still show: where the touch began, or that it ended.
bool TryApply(const Touch& event, std::vector<Touch>& touches)
{
    const auto touch =
        std::find_if(touches.begin(), touches.end(), [&](const Touch& t) { return t.id == event.id; });
    if (touch == touches.end()) {
        if (event.phase == TouchPhase::Began)
            touches.push_back(event);
        return true; // moves and ends of a touch that never began mean nothing
    }
    // A begin and an end need a frame each, so whatever follows either of them has to wait.
    if (touch->phase == TouchPhase::Began || HasEnded(touch->phase))
        return false;
    touch->position = event.position;
    touch->phase = event.phase;
    return true;
}

} // namespace

const std::vector<Touch>& Input::Touches()
{
    return now.touches;
}

void Input::TakeTouches()
{
    for (Touch& touch : now.touches)
        touch.isTaken = true;
}

Vector2 Input::PointerPosition()
{
    return now.pointer;
}

float Input::WheelDelta()
{
    return now.wheel;
}

bool Input::WentDown(std::string_view key)
{
    return std::ranges::find(now.wentDown, key) != now.wentDown.end();
}

std::vector<std::string> Input::PressedKeys()
{
    return now.wentDown;
}

bool Input::WentDownOrRepeats(std::string_view key)
{
    return WentDown(key) || now.repeated.contains(key);
}

bool Input::IsDown(std::string_view key)
{
    return now.held.contains(key);
}

bool Input::WentUp(std::string_view key)
{
    return now.wentUp.contains(key);
}

void Input::Take(std::string_view key)
{
    const std::string name(key);
    std::erase(now.wentDown, name);
    // With the release still to come, the mark goes into `next`, where PostKey looks for it.
    if (!now.wentUp.erase(name)) // pressed and released within this frame otherwise
        next.taken.insert(name);
}

std::vector<Keystroke> Input::TakeKeystrokes()
{
    return std::exchange(now.keystrokes, {});
}

void Input::PostTouch(int id, TouchPhase phase, Vector2 position)
{
    next.touches.push_back({.id = id, .phase = phase, .position = position});
}

void Input::PostPointer(Vector2 position, float wheel)
{
    next.pointer = position;
    next.wheel += wheel;
}

void Input::PostKey(std::string_view key, bool isDown)
{
    const std::string name(key);
    if (!isDown) {
        // A release counts only for a key known as held. A taken one ends without an entry in
        // wentUp, and its mark goes too, so the next press is free again.
        if (next.held.erase(name) && !next.taken.erase(name))
            next.wentUp.insert(name);
        return;
    }
    if (next.held.insert(name).second)
        next.wentDown.push_back(name);
    else
        next.repeated.insert(name);
    // Asks `next`, so a keystroke gets the modifiers as they stood when it was posted, even if
    // they are released later in the same frame.
    const auto isHeld = [](const char* modifier) { return next.held.contains(modifier); };
    next.keystrokes.push_back({.key = name,
                               .isShiftHeld = isHeld("Left Shift") || isHeld("Right Shift"),
                               .isControlHeld = isHeld("Left Ctrl") || isHeld("Right Ctrl")});
}

void Input::PostText(std::string_view text)
{
    next.keystrokes.push_back({.text = std::string(text)});
}

void Input::BeginFrame()
{
    std::vector<Touch> touches = std::move(now.touches);
    // An ended touch has had its frame. The others keep isTaken, as only phase and position change
    // from here on.
    std::erase_if(touches, [](const Touch& touch) { return HasEnded(touch.phase); });
    for (Touch& touch : touches)
        touch.phase = TouchPhase::Stationary;

    std::vector<Touch> events = std::move(next.touches);
    next.touches.clear();
    std::set<int> waiting; // what follows a touch's held-back event waits behind it
    // Began, Moved and Ended posted together take two frames: the first shows Began and holds back
    // the rest, the second applies Moved and then Ended.
    for (const Touch& event : events) {
        if (waiting.contains(event.id) || !TryApply(event, touches)) {
            waiting.insert(event.id);
            next.touches.push_back(event);
        }
    }
    // The oldest touch overrules a posted pointer position. This comes before the copy below, so
    // the new frame already sees it.
    if (!touches.empty())
        next.pointer = touches.front().position;

    std::vector<Touch> later = std::move(next.touches);
    // Copied rather than moved, because held, taken and pointer must live on in `next`; what
    // belongs to a single frame is cleared below.
    now = next;
    now.touches = std::move(touches);
    next.touches = std::move(later);
    next.wheel = 0;
    next.wentDown.clear();
    next.repeated.clear();
    next.wentUp.clear();
    next.keystrokes.clear();
}

void Input::Reset()
{
    now = {};
    next = {};
}

} // namespace vorpex
