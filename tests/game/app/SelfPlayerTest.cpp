/*
 * Lets the self-player act after a level has run out of shots, once with plenty of coins and once
 * with none, and checks whether it continues or replays.
 */
#include "game/app/SelfPlayer.h"
#include "game/popups/LevelPopupGame.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(SelfPlayer, ContinuesALevelWhenItCanPayAndElseReplaysIt)
{
    for (const bool isRich : {true, false}) {
        SCOPED_TRACE(isRich);
        LevelPopupGame<Stage> game(14);
        if (isRich)
            game.inventory().AddCoins(10'000);
        else
            game.inventory().TrySpendCoins(game.inventory().GetCurrentCoinCount());
        game.UseUpShots();
        SelfPlayer player;
        // The comma makes the condition false after each action, so the player acts again and
        // again until shooting is possible.
        game.Until([&] { return game.session().CanShoot() || (player.Act(), false); }, 30);
        EXPECT_EQ(game.session().IsReplayingGame(), !isRich);
    }
}

} // namespace
} // namespace vorpex
