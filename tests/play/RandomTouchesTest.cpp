/*
 * Taps a running level at random places, and now and then loses and replays it, to see that it
 * gets back to where a shot can be fired. At such moments the shooter must show the session's
 * current bullet, and a power-up button must be on exactly when the inventory has one active.
 * Fixed seeds make a failure repeatable.
 */
#include "engine/EngineHost.h"
#include "game/board/BulletBubbleView.h"
#include "game/hud/ButtonPowerUp.h"
#include "support/GameStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

using Game = GameStage<Stage>;

bool IsAnyPowerUpButtonOn()
{
    for (const SceneObject* root : World::Current().Roots())
        for (const ButtonPowerUp* button : root->GetComponentsInChildren<ButtonPowerUp>())
            if (button->IsPowerUpToggled())
                return true;
    return false;
}

TEST(RandomTouches, NeverBringTheGameToAHaltNorShowAnotherShotThanTheLoadedOne)
{
    for (const int seed : {1, 2}) {
        SCOPED_TRACE(seed);
        // Separate from the host's generator, so that drawing touches doesn't shift the game's own
        // draws.
        Random random(seed);
        EngineHost::Current().random.Seed(seed);
        Game game(299); // too tall to be won by chance
        Game::session().ContinueGameWithMoreBullets(100);
        Game::inventory().ForcePowerUpChargeAmountForAll(2);
        const Vector2 screen(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
        for (int touch = 0; touch < 100; ++touch) {
            if (random.Range(0, 2) == 0)
                game.Tap(Game::Towards(random.Range(-165.0f, -15.0f)));
            else // on the shooter and the buttons, above all
                game.Tap({random.Range(0.0f, screen.x), random.Range(0.0f, screen.y / 3)});
            game.Frames(random.Range(1, 60));
            if (random.Range(0, 10) == 0) { // as from the settings
                Game::session().OnGameLost();
                Game::session().ReplayGame();
                // Given again, as the replayed level starts with its own bullets.
                Game::session().ContinueGameWithMoreBullets(100);
            }
            // Without a wait, the next touch can also land while a shot is in flight.
            if (random.Range(0, 5) != 0)
                continue;
            game.Until([] { return Game::session().CanShoot(); });
            ASSERT_EQ(Game::shooter().GetCurrentBulletView()->BulletBubbleModel(),
                      Game::session().CurrentBulletModel());
            ASSERT_EQ(IsAnyPowerUpButtonOn(), Game::inventory().IsAnyPowerUpActive());
        }
    }
}

} // namespace
} // namespace vorpex
