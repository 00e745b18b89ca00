// What the level map and the ways between the screens cost the processor, and what they leave in memory.
#include "TimedFrames.h"
#include "game/app/SelfPlayer.h"
#include "game/map/scroller/BubbleProceduralVerticalScroller.h"
#include "platform/base/LargePages.h"
#include "support/MapStage.h"

namespace vorpex
{
namespace
{

using Game = Timed<MapStage<Stage>>;

/// Up and back again, at full speed, so that stretches come and go all the time.
void Fling(benchmark::State& state)
{
    Game game(static_cast<int>(state.range(0)) - 1);
    for ([[maybe_unused]] auto round : state)
        for (const auto& [from, to] : {std::pair{1700.0f, 700.0f}, {700.0f, 1700.0f}}) {
            game.Drag({100, from}, {100, to});
            while (Game::map().Scroller().IsMoving())
                game.TimeFrame();
        }
    game.Report(state);
}
BENCHMARK(Fling)->Arg(5)->Arg(5000)->Iterations(10)->Unit(benchmark::kMillisecond);

std::string WhatIsInFront()
{
    if (Game::ui().GetTopDisplayedView())
        return TopView().Name();
    return Game::screens().IsSagaMapCurrent() ? "map" : "level";
}

/// The frames in which each popup or screen comes to the front: its first one, which loads its template,
/// pictures and letters, and the worst of the others. The player gets on by touches, and loses every third
/// attempt.
void OpenPopupsAndSwitchScreens(benchmark::State& state)
{
    constexpr int FIRST_LEVEL = 13; // from here on a level can be continued
    constexpr int LEVELS = 12;
    Game game(FIRST_LEVEL);
    SelfPlayer player;
    BubbleGameLogic& session = Game::session();
    for ([[maybe_unused]] auto run : state) {
        for (int attempts = 0; player.LevelsWon() < LEVELS;) {
            const std::string before = WhatIsInFront();
            const bool isPlayable =
                before == "level" && session.CanShoot() && session.AllIntroPopupsComplete();
            if (isPlayable) // within the frame, so that it is timed
                MainThread::Post([&session, isLost = ++attempts % 3 == 0] {
                    if (!isLost)
                        return Game::ClearBoard();
                    session.EndTheGame();
                });
            else
                player.Act();
            const double milliseconds = game.TimeFrame();
            if (const std::string now = WhatIsInFront(); now != before) {
                benchmark::Counter& worst =
                    state.counters[state.counters.contains(now + ", first") ? now : now + ", first"];
                worst = std::max<double>(worst, milliseconds);
            }
        }
    }
    game.Report(state);
}
BENCHMARK(OpenPopupsAndSwitchScreens)->Iterations(1)->Unit(benchmark::kMillisecond);

/// The worst frame that opens each, its first time included.
void OpenMenusOffersAndGifts(benchmark::State& state)
{
    Game game(5);
    const std::function<void()> openers[] = {
        [] { Game::ui().ShowSettingsMenu(); },
        [] { Game::ui().ShowLegalSettings(); },
        [] { Game::ui().ShowPurchasePowerUpPopup(BulletBubbleType::Rainbow, {}); },
        [] { Game::ui().ShowBoosterPurchasePopup(BubblePreLevelBoosterType::ExtraShots, {}); },
        [] { Game::ui().ShowDailyBonusMenu(6, {}); },
        [] { Game::ui().ShowPrizeBoxPopupForLevel(30, {}); },
    };
    for ([[maybe_unused]] auto round : state) {
        for (const auto& open : openers) {
            MainThread::Post(open);
            const double milliseconds = game.TimeFrame();
            auto& worst = state.counters[WhatIsInFront()];
            worst = std::max<double>(worst, milliseconds);
            game.Frames(30);
        }
        Game::ui().DismissAllViewsImmediately();
    }
    game.Report(state);
}
BENCHMARK(OpenMenusOffersAndGifts)->Iterations(10)->Unit(benchmark::kMillisecond);

/// Always the same level, since each new one adds to the player's record.
void PlayAHundredRounds(benchmark::State& state)
{
    constexpr int LEVEL = 5;
    Game game(LEVEL + 1);
    SelfPlayer player;
    const auto playUntil = [&](const auto& condition) {
        game.Until([&] { return condition() || (player.Act(), false); }, 60);
    };
    const auto playRound = [&] {
        game.Tap(Game::PlaceOf(LEVEL));
        playUntil([] { return Game::session().CanShoot() && !Game::ui().IsViewDisplayed(); });
        Game::ClearBoard();
        playUntil([] {
            return Game::StartPopup() && Game::ui().GetTopDisplayedView() == Game::StartPopup() &&
                   !Game::ui().IsViewAnimating();
        });
        game.Key("Escape");
        game.Frames(60);
        Camera::RenderAll();
    };
    for (int round = 0; round < 10; ++round) // everything that is kept has been loaded by then
        playRound();
    MeasureKeptBytes(state, playRound);
}
BENCHMARK(PlayAHundredRounds)->Iterations(100)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace vorpex

int main(int numArguments, char** arguments)
{
    vorpex::UseLargePages(); // as the game does; without them a first frame is mostly page faults
    benchmark::Initialize(&numArguments, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
