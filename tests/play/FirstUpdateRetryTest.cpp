// A first update that fails once is tried again, and the player sees nothing of it.
#include "StartingGame.h"
#include "game/screens/BubbleScreenController.h"
#include "platform/base/AssetFiles.h"
#include "platform/base/Text.h"
#include "platform/device/Crypto.h"
#include "support/AssetFolder.h"
#include "support/ExpectedErrors.h"

namespace vorpex
{
namespace
{

// Global, since the scene creates the component and the test has no hand in it. It sinks below
// zero with further updates, which does no harm: only a positive value makes one fail.
int failuresLeft = 0;
struct StumblingApp : BubbleAppManager {
    void DoFirstUpdate() override
    {
        // The real update runs first, so the failure comes when its work is already done, and the
        // retry does that work a second time.
        BubbleAppManager::DoFirstUpdate();
        if (failuresLeft-- > 0)
            throw std::runtime_error("stumbled");
    }
};
// Makes the type known by name, so that the changed scene can ask for it.
VORPEX_COMPONENT(StumblingApp);

struct FirstUpdateRetry : StartingGame {
    FirstUpdateRetry()
    {
        const std::string scene = ReadFile(FindAssetFile("scenes/Main.json").value()).value();
        // The quotes limit the replacement to the whole type name.
        assets.Write("scenes/Main.json", ReplaceAll(scene, "\"BubbleAppManager\"", "\"StumblingApp\""));
    }
    void StartAndStumble()
    {
        // Set just before the start: the first try finds 1 and throws, the second finds 0 and
        // passes.
        failuresLeft = 1;
        ExpectError("stumbled");
        Start();
    }
    AssetFolder assets{AssetFolder::Others::Visible};
};

TEST_F(FirstUpdateRetry, ShowsTheMap)
{
    const auto isOnMap = [] {
        const BubbleScreenController& screens = *BubbleScreenController::instance();
        return screens.IsSagaMapCurrent() && !screens.IsAnimatingScreenTransition() &&
               !RunningGame::session().IsGameInProgress();
    };
    Start();
    // Gets past the first levels, so that the next start has a map to show.
    game->PlayUntil([] { return RunningGame::session().HighestUnlockedLevelIndex() >= 3; }, 3000);
    game->PlayUntil(isOnMap, 300);
    ui().DismissAllViewsImmediately(); // or the level's popup comes back, and leads on
    Frames(60);
    StartAndStumble();
    // Playing on from the map must lead into a level, which a screen left half built by the failed
    // try would prevent.
    game->PlayUntil([] { return RunningGame::session().IsGameInProgress(); }, 60);
}

TEST_F(FirstUpdateRetry, KeepsTheProgressThatALinkHasRestored)
{
    settings->Set("restore.levelSalt", "salt");
    device->launchUrl = "vorpex://launch?prgrst=8&prgrsth=" + Md5Hex("8salt");
    StartAndStumble();
    // Whatever the failed try took from the link, the retry must end with the link's level.
    EXPECT_EQ(RunningGame::session().HighestUnlockedLevelIndex(), 8);
}

} // namespace
} // namespace vorpex
