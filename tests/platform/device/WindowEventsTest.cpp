/*
 * Puts SDL events into the queue and checks how PumpWindowEvents passes them on to Input. The
 * window is half as large as the screen the game believes in, so mouse positions have to be scaled
 * and turned upside down. A click and the keys typed after it may arrive together and must still
 * appear in order, over several frames.
 */
#include "platform/device/WindowEvents.h"

#include "platform/device/Input.h"
#include "platform/device/Screen.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

class WindowEventsOnAScreen : public testing::Test
{
protected:
    WindowEventsOnAScreen()
    {
        Screen::Set({.width = 1000, .height = 2000});
        SDL_InitSubSystem(SDL_INIT_VIDEO);
        window = SDL_CreateWindow("Events", 0, 0, 500, 1000, 0);
        // With a null pointer SDL_PollEvent tells whether events are waiting but removes none;
        // taking them out is left to PumpWindowEvents.
        while (SDL_PollEvent(nullptr)) // what opening it caused
            PumpWindowEvents();
        // Set again because the events just handled may have changed the screen's size.
        Screen::Set({.width = 1000, .height = 2000});
        Input::Reset();
    }
    ~WindowEventsOnAScreen() override
    {
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        Input::Reset();
        Screen::Set(before);
    }

    void PushMouse(SDL_EventType type) const
    {
        SDL_Event event{.type = type};
        event.button.windowID = SDL_GetWindowID(window);
        event.button.button = SDL_BUTTON_LEFT;
        event.button.state = type == SDL_MOUSEBUTTONDOWN ? SDL_PRESSED : SDL_RELEASED;
        event.button.x = 100;
        event.button.y = 50; // from the top
        // SDL copies the event into its queue, so a local variable will do.
        SDL_PushEvent(&event);
    }

    static void PushKey(SDL_Keycode key)
    {
        SDL_Event event{.type = SDL_KEYDOWN};
        event.key.state = SDL_PRESSED;
        event.key.keysym.sym = key;
        SDL_PushEvent(&event);
    }

    static WindowEvents NextFrame()
    {
        // Pumping comes first: it posts the input that BeginFrame then makes visible.
        const WindowEvents changes = PumpWindowEvents();
        Input::BeginFrame();
        return changes;
    }

private:
    // Initialised before the constructor's body runs, so it holds the facts from before the first
    // Screen::Set.
    Screen::Facts before = Screen::Get();
    SDL_Window* window = nullptr;
};

TEST_F(WindowEventsOnAScreen, AMouseInASmallerWindowTouchesTheSameSpotOfTheScreen)
{
    PushMouse(SDL_MOUSEBUTTONDOWN);
    NextFrame();
    ASSERT_EQ(Input::Touches().size(), 1u);
    // The scale is 1000 / 500 = 2, so x is 200. The 50 from the top become 100, and counted from
    // the bottom that is 2000 - 100 = 1900.
    EXPECT_EQ(Input::Touches()[0].position, (Vector2{200, 1900}));
}

TEST_F(WindowEventsOnAScreen, WhatWasTypedAfterAClickWhileTheWindowStoodStillComesAfterIt)
{
    PushMouse(SDL_MOUSEBUTTONDOWN);
    PushMouse(SDL_MOUSEBUTTONUP);
    PushKey(SDLK_AC_BACK);
    PushKey(SDLK_a);
    SDL_Event quit{.type = SDL_QUIT};
    SDL_PushEvent(&quit);

    // The click takes two frames, and the keys are held back until both have passed.
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
        NextFrame();
        ASSERT_EQ(Input::Touches().size(), 1u);
        EXPECT_EQ(Input::Touches()[0].phase, phase);
        EXPECT_TRUE(Input::PressedKeys().empty());
    }
    NextFrame();
    EXPECT_EQ(Input::PressedKeys(), std::vector<std::string>{"Escape"});
    // NextFrame also moves on by a frame, so the "A" checked below belongs to the same frame as
    // the wish to quit.
    EXPECT_TRUE(NextFrame().isQuitRequested);
    EXPECT_EQ(Input::PressedKeys(), std::vector<std::string>{"A"});
}

} // namespace
} // namespace vorpex
