#pragma once

#include "game/map/BubbleSagaMap.h"
#include "game/map/BubbleSagaMapLevelNode.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/popups/level/BubbleResultsScreenController.h"
#include "game/popups/level/LevelStartController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/device/Crypto.h"
#include "platform/device/Settings.h"
#include "support/GameStage.h"
#include "support/Restored.h"
#include "support/ShownParts.h"

namespace vorpex
{

/// The whole game on its level map, played frame by frame with scripted touches. Begins on the map, at the
/// first level that isn't won. All before it have three stars.
template <class BaseStage> class MapStage : public GameStage<BaseStage>
{
public:
    using GameStage<BaseStage>::session;

    template <class... Args>
    explicit MapStage(int levelsWon, Args&&... args) : GameStage<BaseStage>(0, std::forward<Args>(args)...)
    {
        session().OnGameLost();
        if (levelsWon > 0)
            Restore(levelsWon);
        screens().SyncHighestPrizeBoxAwardedLevelIndex();
        screens().TransitionToSagaMapScreen(Animate::No, true);
        map().SetSagaMapToLevel(levelsWon);
        this->Frames(120); // the first level's introduction passes
    }

    static BubbleScreenController& screens() { return *BubbleScreenController::instance(); }
    static BubbleUIManager& ui() { return *BubbleUIManager::gameInstance(); }
    static BubbleSagaMap& map() { return *BubbleSagaMap::instance(); }
    static BubbleSagaMapLevelNode& Node(int levelIndex)
    {
        if (BubbleSagaMapLevelNode* node = map().GetNodeForLevelIndex(levelIndex))
            return *node;
        throw std::runtime_error("The map has no node for level index " + std::to_string(levelIndex));
    }
    /// In pixels.
    static Vector2 PlaceOf(int levelIndex)
    {
        return screens().SagaMapCamera().WorldToScreen(Node(levelIndex).GetTransform().Position());
    }
    static SceneObject& FooterButton()
    {
        return ui().SagaMapFooter()->GetCurrentLevelButtonRectTransform().Object();
    }
    static LevelStartController* StartPopup() { return ui().template GetShowingUI<LevelStartController>(); }

    /// As by a link from the support desk.
    static void Restore(int levelsWon)
    {
        const Restored settings(Settings::Shared());
        const std::string level = std::to_string(levelsWon);
        Settings::Shared().Set("restore.levelSalt", "test");
        session().AttemptLevelRestore(level, Md5Hex(level + "test"));
    }

    /// Deals it without an ad, and waits until it can be played.
    void Enter(int levelIndex)
    {
        session().DealGame(levelIndex, true);
        this->UntilPlayable();
    }
    /// The level is won at once.
    static void ClearBoard()
    {
        *session().ActiveBoardModel() = BoardFrom(". . . . . . . . . . .");
        GameStage<BaseStage>::screen().GameBoardView()->ClearBoardImmediately();
        session().EvaluateGameState();
    }
    /// Up to the results.
    void Win()
    {
        ClearBoard();
        this->Until([] { return ui().template IsViewTypeDisplayed<BubbleResultsScreenController>(); }, 30);
    }
    /// As the results' Next button does.
    static void LeaveResults()
    {
        ui().DismissAllViewsImmediately();
        screens().PerformGameWonTransition();
    }
};

} // namespace vorpex
