#pragma once

#include "core/ui/KESBackgroundDimmer.h"
#include "game/popups/LevelPopupGame.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/screens/BubbleScreenController.h"
#include "support/ShownParts.h"

namespace vorpex
{

/// The game with what the tests of coins and gifts do again and again.
class CoinGame : public LevelPopupGame<>
{
public:
    using LevelPopupGame::LevelPopupGame;

    static BubbleInventoryHeaderController& counter() { return *BubbleInventoryHeaderController::instance(); }
    static int Coins() { return BubbleInventoryManager::instance->GetCurrentCoinCount(); }
    static void SetCoins(int coins)
    {
        BubbleInventoryManager::instance->SetCoinCount(coins);
        counter().SyncCoinCount();
    }
    /// Throws when the counter is hidden.
    static std::string ShownCoins() { return ShownText(counter().Object(), "Number"); }
    static bool IsCounterAboveDimmer()
    {
        const SceneObject& dimmer = KESUIManager::instance->sharedBackgroundDimmer->Object();
        return counter().Object().Parent() == dimmer.Parent() &&
               counter().Object().SiblingIndex() > dimmer.SiblingIndex();
    }

    /// Gives the level up. A prize box that is due opens.
    static void GoToMap()
    {
        BubbleGameLogic::instance->OnGameLost();
        BubbleScreenController::instance()->TransitionToSagaMapScreen(Animate::No, false);
    }
    /// Coins and items that are out of their pools.
    int FlyingSprites() const
    {
        int count = 0;
        for (const SceneObject* root : world.Roots())
            for (const Transform* part :
                 root->GetComponentsInChildren<Transform>(SceneObject::Inactive::Include))
                count += part->Object().Name() == "[Fetched Coin]" ||
                         part->Object().Name() == "[Fetched Item Sprite]";
        return count;
    }
};

} // namespace vorpex
