// A scene made of named steps: do this, wait until that, check this.
#pragma once

#include "platform/draw/RenderDevice.h"
#include "support/DrawnWorld.h"
#include "support/Stage.h"

#include <gtest/gtest.h>

#include <functional>

namespace vorpex
{

/// Tests play it without a display and keep a picture of each step in the build's pictures/. To watch one in
/// a window, where each step waits for the space bar:
///
///     VORPEX_WATCH=1 build/release/scenes_tests --gtest_filter='*Settings*'
class WatchableScene : public Stage
{
public:
    explicit WatchableScene(std::string argName, const Screen::Facts& screen = {});

    /// Does something, lets a moment pass and keeps a picture.
    void Do(const std::string& step, const std::function<void()>& action, float seconds = 0.5f);

    /// Lets frames pass until something is so; a failure when it takes longer than this.
    void WaitUntil(const std::string& step, const std::function<bool()>& condition, float seconds = 5);

    /// Pictures of a part of the screen, one each 50 ms; y counts from the top.
    void Film(const std::string& what, const Rect& part, int pictures, int columns = 6);

protected:
    void ShowFrame() override;

private:
    static void Draw();
    void Announce(const std::string& step) const;
    void Finish(const std::string& step);

    std::string name;
    bool isWatched;
    int numSteps = 0;
};

} // namespace vorpex
