// The whole game, with the ways in which its tests answer popups.
#pragma once

#include "game/app/BubbleAppManager.h"
#include "game/ui/BubbleUIManager.h"
#include "support/GameStage.h"
#include "support/ShownParts.h"

namespace vorpex
{

struct ServedGame : GameStage<Stage> {
    explicit ServedGame(int levelIndex = 0) : GameStage(levelIndex) {}

    static BubbleAppManager& app() { return *BubbleAppManager::gameInstance(); }
    static BubbleUIManager& ui() { return *BubbleUIManager::gameInstance(); }
    static const SceneObject& TopView()
    {
        return dynamic_cast<Component&>(*ui().GetTopDisplayedView()).Object();
    }
    static bool TopViewShows(std::string_view part)
    {
        return ui().GetTopDisplayedView() && !ui().IsViewAnimating() && FindShown(TopView(), part);
    }

    /// Taps a part of the top view, and lets the views come to rest.
    void Click(std::string_view part)
    {
        const RectTransform& rectangle = *ShownPart(TopView(), part).GetRectTransform();
        Tap(ui().GetUiCamera()->WorldToScreen(rectangle.LocalToWorld(rectangle.GetRect().Center())));
        Until([] { return !ui().IsViewAnimating(); });
    }
};

} // namespace vorpex
