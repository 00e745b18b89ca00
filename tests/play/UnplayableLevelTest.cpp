// A level whose file can't be read leaves the player a way on.
#include "StartingGame.h"
#include "game/screens/BubbleScreenController.h"
#include "support/AssetFolder.h"
#include "support/ExpectedErrors.h"
#include "support/MapStage.h"

namespace vorpex
{
namespace
{

using UnplayableLevel = StartingGame;

TEST_F(UnplayableLevel, LeadsToTheMapWhenItIsReplayed)
{
    // The last example reads it through a reference when it runs. It must be set anew after each
    // start, since every run has its own session.
    BubbleGameLogic* session = nullptr;
    const struct {
        const char* from;
        std::function<void()> open;
    } examples[] = {
        {"the settings", [] { ui().ShowSettingsMenu(); }},
        {"the results",
         [&] {
             MapStage<Stage>::ClearBoard();
             game->WaitUntil([] { return !ui().IsResultsScreenInputBlocked(); }, 60);
         }},
        {"a lost level", [&] { session->EndTheGame(); }},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.from);
        Start();
        RunningGame::session().DealGame(0, true);
        // Plays on until all introductions are over, so that none of them covers the view opened
        // after the next start.
        game->PlayUntil([] {
            return RunningGame::session().CanShoot() && RunningGame::session().AllIntroPopupsComplete() &&
                   !ui().IsViewDisplayed();
        });
        // Damaged only now that the level has been dealt and saved. The next start can still
        // resume it from the save, and it is the replay that needs the file.
        AssetFolder damaged(AssetFolder::Others::Visible);
        damaged.Write("levels/level-001.json", "{");
        AllowAnyErrors();
        Start(); // in that level
        session = &RunningGame::session();
        game->WaitUntil([&] { return session->CanShoot(); });
        example.open();
        Frames(60);
        TapOn(TopView(), "Replay");
        // Ten seconds, enough for the failed replay to end on the map.
        Frames(300);
        EXPECT_TRUE(BubbleScreenController::instance()->IsSagaMapCurrent());
        // The map alone isn't enough: the button to the current level must be there as the way on.
        EXPECT_TRUE(ui().SagaMapFooter()->GetCurrentLevelButtonRectTransform().IsActive());
    }
}

TEST_F(UnplayableLevel, IsNamedByAMessageWhenItsButtonIsTapped)
{
    AssetFolder damaged(AssetFolder::Others::Visible);
    // Files are numbered from 1 and indices from 0, so this is the level at index 4.
    damaged.Write("levels/level-005.json", "{");
    AllowAnyErrors();
    Start();
    GoToMapAt(4);
    TapOn(ui().SagaMapFooter()->GetCurrentLevelButtonRectTransform().Object(), "Label");
    Frames(60);
    EXPECT_EQ(ShownText(TopView(), "Message"), "Level 5");
}

} // namespace
} // namespace vorpex
