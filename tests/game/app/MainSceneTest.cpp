// The game itself, from start to end and on to the next start.
#include "game/app/BubbleAppManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Log.h"
#include "platform/device/DataFolder.h"
#include "platform/scene/World.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(MainScene, KeepsThePlayersProgressFromStartToStart)
{
    TemporaryFolder folder;
    // Set before the first world exists and kept for all three starts, so each start finds what
    // the one before it saved.
    SetDataFolder(folder);
    for (int start = 0; start < 3; ++start) {
        SCOPED_TRACE(start);
        // Created before the world, so that errors during loading are caught as well.
        LogCapture log;
        World world;
        ASSERT_TRUE(world.LoadScene("Main"));
        for (int frame = 0; frame < 5; ++frame)
            world.Step(0.02f);
        ASSERT_TRUE(BubbleAppManager::gameInstance());
        EXPECT_TRUE(BubbleAppManager::gameInstance()->FirstUpdatePerformed());
        EXPECT_TRUE(BubbleGameLogic::IsInitialized());
        BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
        // Each start adds 10 coins after this check, so the three starts see 200, 210 and 220. The
        // third shows that progress is also kept by a game that was itself loaded.
        EXPECT_EQ(inventory.GetCurrentCoinCount(), 200 + 10 * start);
        inventory.AddCoins(10);
        // Quitting comes before the look at the log, so errors on the way out count too.
        world.Quit();
        EXPECT_FALSE(log.Contains("error: ")) << log.Text();
    }
}

} // namespace
} // namespace vorpex
