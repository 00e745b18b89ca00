// Measures the popups and screens of a game on nine devices: sizes of texts and touch targets, contrast, what
// is cut or overlaps. Then it presses every control and listens for its sound.
#pragma once

#include "support/PopupWalk.h"
#include "support/WatchableScene.h"

namespace vorpex
{

/// What isn't a view of the stack, or not one that rests.
struct ShownScreen {
    std::string name;
    std::function<std::unique_ptr<WatchableScene>(const std::string& name, const Screen::Facts&)> show;
    /// The name of an object that covers the others, and is measured alone. Empty for all that shows.
    std::string part = {};
    /// Off for what passes by itself, or isn't the game's own.
    bool hasSounds = true;
};

struct ScreenSurvey {
    struct Device {
        const char* name;
        Screen::Facts screen;
        bool hasBanners = false;
    };

    /// Its popups are those that the program has openers for.
    PopupWalk walk;
    std::vector<ShownScreen> screens;
    /// True for a control on which a tap does nothing, and so needs no sound.
    std::function<bool(const SceneObject& control)> isIdle;
    /// By their names: more checks, each run on every device.
    std::vector<std::pair<std::string, std::function<void(const Device&)>>> checks = {};

    /// The whole of a `main` with these arguments:
    ///     [--gtest_filter='Legible.*Settings*'] [language code or LONGEST [device]]
    /// Ends with the worst figures of each device. The pictures are the build's `pictures/popup *.png` and
    /// `pictures/screen *.png`.
    int Run(int numArguments, char** arguments) const;

    /// Adds a failure for each text at or below the object that is too small, or doesn't fit.
    static void ExpectTextsToFit(const SceneObject& root);
};

} // namespace vorpex
