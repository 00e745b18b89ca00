#include "platform/device/WindowEvents.h"

#include "platform/device/Input.h"
#include "platform/device/Screen.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(WindowEvents, AMouseInASmallerWindowTouchesTheSameSpotOfTheScreen)
{
    const Screen::Facts before = Screen::Get();
    Screen::Set({.width = 1000, .height = 2000});
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    SDL_Window* const window = SDL_CreateWindow("Events", 0, 0, 500, 1000, 0);
    ASSERT_TRUE(window);
    PumpWindowEvents(); // what opening it caused
    Screen::Set({.width = 1000, .height = 2000});
    Input::Reset();

    SDL_Event event{};
    event.type = SDL_MOUSEBUTTONDOWN;
    event.button.windowID = SDL_GetWindowID(window);
    event.button.button = SDL_BUTTON_LEFT;
    event.button.state = SDL_PRESSED;
    event.button.x = 100;
    event.button.y = 50; // from the top
    SDL_PushEvent(&event);
    event = {};
    event.type = SDL_KEYDOWN;
    event.key.state = SDL_PRESSED;
    event.key.keysym.sym = SDLK_AC_BACK;
    SDL_PushEvent(&event);
    event = {};
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);

    EXPECT_TRUE(PumpWindowEvents().isQuitRequested);
    Input::BeginFrame();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].position, (Vector2{200, 1900}));
    EXPECT_TRUE(Input::WentDown("Escape"));

    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    Input::Reset();
    Screen::Set(before);
}

} // namespace
} // namespace vorpex
