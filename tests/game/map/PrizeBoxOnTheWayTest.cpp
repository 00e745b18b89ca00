// No level is begun past a prize box: once that level is won, the box would be gone for good.
#include "game/goals/BubbleGoalsManager.h"
#include "game/popups/prizes/BubblePrizeBoxPopupController.h"
#include "support/LoggedEvents.h"
#include "support/MapStage.h"
#include "support/RemoteValues.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

struct WithPrizeBoxes {
    GivenRemoteValues remote{{{"prize_boxes_enabled", true}}};
};

/// Level 10 is won, so the box on level 11 is due. The player plays level 10 again instead of going on.
struct ReplayBeforeABox : WithPrizeBoxes, MapStage<Stage> {
    ReplayBeforeABox() : MapStage(9)
    {
        session().PrizeBoxSchedule().LoadRemoteConfigDataForSagaMapShown();
        Enter(9);
        Win();
        ui().DismissAllViewsImmediately();
        session().ReplayGame();
        UntilPlayable();
    }
    /// Answers whether the box came before the level.
    bool OpensBoxOnTheWay()
    {
        const auto box = [] { return ui().GetShowingUI<BubblePrizeBoxPopupController>(); };
        Until([&] { return box() || session().CanShoot(); }, 30);
        if (!box())
            return false;
        Until([] { return !ui().IsViewAnimating(); });
        Key("Escape"); // claims it
        return true;
    }
};

TEST(PrizeBoxOnTheWay, IsGivenBeforeAGoalsGame)
{
    const struct {
        const char* why;
        bool isLevelWon;
    } examples[] = {{"in the middle of the replay", false}, {"over its results", true}};
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        ReplayBeforeABox game;
        if (example.isLevelWon)
            game.Win();
        BubbleGoalsManager::gameInstance()->DealGameForGoal(nullptr);
        EXPECT_TRUE(game.OpensBoxOnTheWay());
        game.UntilPlayable(); // the goal's game follows by itself
        EXPECT_EQ(game.session().LevelIndex(), 10);
        EXPECT_FALSE(game.ui().IsViewDisplayed());
    }
}

TEST(PrizeBoxOnTheWay, ALevelThatIsLeftForAGoalsGameEndsLikeAnyOther)
{
    MapStage<Stage> game(9);
    game.Enter(9);
    LoggedEvents events;
    BubbleGoalsManager::gameInstance()->DealGameForGoal(nullptr);
    game.Frames(30);
    std::vector<std::string> names = events.Names();
    std::erase_if(names, [](const std::string& name) { return !name.starts_with("Level"); });
    EXPECT_THAT(names, testing::ElementsAre("LevelQuit", "LevelComplete", "LevelStart"));
}

} // namespace
} // namespace vorpex
