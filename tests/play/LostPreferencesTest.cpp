// `preferences.json` holds notes and the consent. Without it the player has all his progress.
#include "StartingGame.h"
#include "game/screens/BubbleScreenController.h"
#include "support/ExpectedErrors.h"
#include "support/MapStage.h"

namespace vorpex
{
namespace
{

struct LostPreferences : StartingGame {
    void ReachLevel(int levelIndex)
    {
        MapStage<Stage>::Restore(levelIndex);
        BubbleScreenController::instance()->SyncHighestPrizeBoxAwardedLevelIndex();
        RunningGame::session().OnGameLost();
        Frames(60);
    }
    /// Puts something in the file's place, and lets the next start read it anew.
    template <class Obstacle> void Replace(const char* file, const Obstacle& obstacle)
    {
        const TemporaryFolder elsewhere;
        SetDataFolder(elsewhere);
        KeyValueStore::Shared();
        std::filesystem::remove(saves / file);
        obstacle(saves / file);
    }
    static void MakeUnreadable(const Path& file)
    {
        std::filesystem::create_symlink("/proc/self/mem", file); // an I/O error for whoever reads it
    }
    static void MakeUnwritable(const Path& file)
    {
        std::filesystem::create_directories(file / "in the way"); // stops root, too
    }
};

TEST_F(LostPreferences, AreReplacedByTheirCopyOrAskedForAgain)
{
    AllowAnyErrors();
    Start();
    for (const int level : {20, 21}) {
        ReachLevel(level);
        game.reset();
        Replace("preferences.json", MakeUnreadable);
        if (level == 21)
            Replace("preferences.json.before", MakeUnreadable);
        Launch();
        game->PlayUntil([] { return !DOVLoadingScreenController::instance; }); // it may ask for the consent
        EXPECT_EQ(RunningGame::session().HighestUnlockedLevelIndex(), level);
    }
}

TEST_F(LostPreferences, DontKeepTheProgressFromBeingSaved)
{
    AllowAnyErrors();
    Start();
    game.reset();
    for (const char* file : {"preferences.json", "preferences.json.before"})
        Replace(file, MakeUnwritable);
    Start();
    ReachLevel(20);
    KESAppManager::instance->SaveApplicationState(SaveTime::Now);
    KESAppManager::instance->SaveApplicationStateInBackground(SaveTime::Now);
    Frames(60);
    EXPECT_FALSE(ui().IsViewDisplayed() && FindShown(TopView(), "Message")) << "Everything is saved.";
    Start();
    EXPECT_EQ(RunningGame::session().HighestUnlockedLevelIndex(), 20);
    for (const char* file : {"preferences.json", "preferences.json.before"})
        std::filesystem::remove_all(saves / file);
}

} // namespace
} // namespace vorpex
