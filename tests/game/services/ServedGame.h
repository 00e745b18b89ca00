#pragma once

#include "game/app/BubbleAppManager.h"
#include "game/ui/BubbleUIManager.h"
#include "support/GameStage.h"
#include "support/ShownParts.h"

namespace vorpex
{

/// The whole game, with the ways in which its tests answer popups.
struct ServedGame : GameStage<Stage> {
    explicit ServedGame(int levelIndex = 0) : GameStage(levelIndex) {}

    static BubbleAppManager& app() { return *BubbleAppManager::gameInstance(); }
    static BubbleUIManager& ui() { return *BubbleUIManager::gameInstance(); }
    static bool TopViewShows(std::string_view part)
    {
        return ui().GetTopDisplayedView() && !ui().IsViewAnimating() && FindShown(TopView(), part);
    }

    /// Taps a part of the top view, and lets the views come to rest.
    void Click(std::string_view part)
    {
        Tap(MiddleOnScreen(ShownPart(TopView(), part)));
        Until([] { return !ui().IsViewAnimating(); });
    }
};

} // namespace vorpex
