/*
 * Takes the waiting SDL events and turns them into calls to Input and Screen, and into a
 * WindowEvents for the frame loop. PumpWindowEvents pulls them one at a time through NextEvent,
 * which stops before a second step; the rest waits in SDL's queue for the next call. Mouse and
 * fingers are both posted as touches, told apart by their numbers.
 */
#include "platform/device/WindowEvents.h"

#include "platform/device/Input.h"
#include "platform/device/Screen.h"

#include <SDL.h>

#include <algorithm>
#include <map>
#include <utility>

namespace vorpex
{
namespace
{

// Fingers are numbered from the next one up, so they can't be mistaken for the mouse.
constexpr int MOUSE_TOUCH = 0;

/// Events count from the window's top left in its own measure, we from the bottom left in the screen's
/// pixels.
Vector2 ToScreen(Uint32 windowId, int x, int y)
{
    // Used as they are when the window no longer exists; the scale below is then 1.
    int width = Screen::Width();
    int height = Screen::Height();
    if (SDL_Window* window = SDL_GetWindowFromID(windowId))
        SDL_GetWindowSize(window, &width, &height);
    // In a window of 540 x 1080 units with 1080 x 2160 pixels, (100, 80) becomes (200, 2000). The
    // lower limit of 1 prevents a division by zero.
    return {x * float(Screen::Width()) / std::max(width, 1),
            (height - y) * float(Screen::Height()) / std::max(height, 1)};
}

void PostFinger(const SDL_TouchFingerEvent& event, TouchPhase phase)
{
    static std::map<SDL_FingerID, int> idsOfFingers; // those on the glass; small numbers are used again
    if (phase == TouchPhase::Began) {
        // Finds the lowest free number: when finger 1 of two is lifted, the next to come down is 1
        // again.
        int id = MOUSE_TOUCH + 1;
        while (std::any_of(idsOfFingers.begin(), idsOfFingers.end(),
                           [&](const auto& entry) { return entry.second == id; }))
            ++id;
        idsOfFingers[event.fingerId] = id;
    }
    const auto finger = idsOfFingers.find(event.fingerId);
    // A finger whose start was not seen has no number, so its moves and its end are dropped.
    if (finger == idsOfFingers.end())
        return;
    // SDL gives fingers as shares of the window from its top left: y = 0.25 on a height of 2160 is
    // 1620 from the bottom.
    Input::PostTouch(finger->second, phase, {event.x * Screen::Width(), (1 - event.y) * Screen::Height()});
    // Comes after the post, which reads the number from this entry.
    if (phase == TouchPhase::Ended)
        idsOfFingers.erase(finger);
}

void PostMouseButton(const SDL_MouseButtonEvent& event)
{
    if (event.which == SDL_TOUCH_MOUSEID) // a finger, which reports for itself
        return;
    const bool isDown = event.state == SDL_PRESSED;
    const Vector2 position = ToScreen(event.windowID, event.x, event.y);
    if (event.button == SDL_BUTTON_LEFT)
        Input::PostTouch(MOUSE_TOUCH, isDown ? TouchPhase::Began : TouchPhase::Ended, position);
    else if (event.button == SDL_BUTTON_RIGHT)
        Input::PostKey("Mouse Right", isDown);
    else if (event.button == SDL_BUTTON_MIDDLE)
        Input::PostKey("Mouse Middle", isDown);
}

void PostMouseMotion(const SDL_MouseMotionEvent& event)
{
    if (event.which == SDL_TOUCH_MOUSEID)
        return;
    const Vector2 position = ToScreen(event.windowID, event.x, event.y);
    Input::PostPointer(position);
    // Without the left button the mouse only hovers, which moves the pointer but is no touch.
    if (event.state & SDL_BUTTON_LMASK)
        Input::PostTouch(MOUSE_TOUCH, TouchPhase::Moved, position);
}

void PostKey(const SDL_KeyboardEvent& event)
{
    const SDL_Keycode key = event.keysym.sym;
    // SDLK_AC_BACK is the back button of Android phones.
    Input::PostKey(key == SDLK_AC_BACK ? "Escape" : SDL_GetKeyName(key), event.state == SDL_PRESSED);
}

void HandleWindowChange(const SDL_WindowEvent& event, WindowEvents& changes)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: {
        int width = 0;
        int height = 0;
        // Screen counts pixels, which on dense displays are more than the window's own units. If
        // the window is gone, both stay 0 and Resize ignores them.
        SDL_GetWindowSizeInPixels(SDL_GetWindowFromID(event.windowID), &width, &height);
        Screen::Resize(width, height);
        break;
    }
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        changes.hasFocus = true;
        break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        changes.hasFocus = false;
        // The release may go to another window.
        Input::PostTouch(MOUSE_TOUCH, TouchPhase::Cancelled, Input::PointerPosition());
        break;
    case SDL_WINDOWEVENT_MINIMIZED:
        changes.isPaused = true;
        break;
    case SDL_WINDOWEVENT_MAXIMIZED:
        Screen::SetMaximized(true);
        break;
    // SDL reports this after minimising as well as after maximising, so it ends both.
    case SDL_WINDOWEVENT_RESTORED:
        Screen::SetMaximized(false);
        changes.isPaused = false;
        break;
    }
}

/// What follows may be meant for something that this opens.
bool IsStep(const SDL_Event& event)
{
    // Repeats don't count, or a held key could fill the queue faster than the frames empty it.
    return event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP ||
           event.type == SDL_FINGERDOWN || event.type == SDL_FINGERUP ||
           (event.type == SDL_KEYDOWN && !event.key.repeat);
}

/// A frame gets one step at most, even if many are waiting after the window stood still.
bool NextEvent(SDL_Event& event, bool& hasStep)
{
    const auto look = [&](SDL_eventaction action) {
        return SDL_PeepEvents(&event, 1, action, SDL_FIRSTEVENT, SDL_LASTEVENT) > 0;
    };
    // Peeks first, so that a refused event stays in the queue. The exchange runs only for steps:
    // it returns false for the first and true from then on. With press, release and move waiting,
    // one frame gets the press, the next the release and the move.
    return look(SDL_PEEKEVENT) && !(IsStep(event) && std::exchange(hasStep, true)) && look(SDL_GETEVENT);
}

} // namespace

WindowEvents PumpWindowEvents()
{
    // Later events overwrite earlier ones: focus lost and regained within one call leaves hasFocus
    // true.
    WindowEvents changes;
    SDL_Event event;
    bool hasStep = false;
    // SDL_PeepEvents only reads the queue, so the system's events must be gathered first.
    SDL_PumpEvents();
    while (NextEvent(event, hasStep)) {
        switch (event.type) {
        case SDL_QUIT:
        case SDL_APP_TERMINATING:
            changes.isQuitRequested = true;
            break;
        case SDL_APP_DIDENTERBACKGROUND:
            changes.isPaused = true;
            break;
        case SDL_APP_DIDENTERFOREGROUND:
            changes.isPaused = false;
            break;
        case SDL_WINDOWEVENT:
            HandleWindowChange(event.window, changes);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            PostMouseButton(event.button);
            break;
        case SDL_MOUSEMOTION:
            PostMouseMotion(event.motion);
            break;
        case SDL_MOUSEWHEEL:
            // preciseY keeps the fractions of a step that touchpads and fine wheels report.
            Input::PostPointer(ToScreen(event.wheel.windowID, event.wheel.mouseX, event.wheel.mouseY),
                               event.wheel.preciseY);
            break;
        case SDL_FINGERDOWN:
            PostFinger(event.tfinger, TouchPhase::Began);
            break;
        case SDL_FINGERMOTION:
            PostFinger(event.tfinger, TouchPhase::Moved);
            break;
        case SDL_FINGERUP:
            PostFinger(event.tfinger, TouchPhase::Ended);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            PostKey(event.key);
            break;
        case SDL_DROPFILE: // how phones deliver a link; on a desktop it can be dropped on the window
        case SDL_DROPTEXT:
            // SDL leaves this string to the receiver, so it is copied before it is freed.
            changes.link = event.drop.file;
            SDL_free(event.drop.file);
            break;
        case SDL_TEXTINPUT:
            Input::PostText(event.text.text);
            break;
        }
    }
    return changes;
}

void DropWaitingKeys()
{
    // Brings in keys that the system still holds, so that they are flushed as well.
    SDL_PumpEvents();
    // Releases stay in the queue; without them a key already posted as pressed would seem held.
    SDL_FlushEvent(SDL_KEYDOWN);
    SDL_FlushEvent(SDL_TEXTINPUT);
}

} // namespace vorpex
