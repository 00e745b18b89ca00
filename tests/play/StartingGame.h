/*
 * Lets a test start, end and restart the game on one save folder. A launch first destroys the run
 * before, which saves on its way out unless it was killed, and then builds the next one up to its
 * first frame. The folder, the device and the settings belong to the fixture and so carry over
 * from run to run, while the logged events are emptied. The helpers that tap, answer or step
 * frames need a running game, so Launch or Start has to come before them.
 */
#pragma once

#include "RunningGame.h"
#include "game/app/BubbleAppManager.h"
#include "game/screens/BubbleScreenController.h"
#include "game/ui/BubbleUIManager.h"
#include "support/LoggedEvents.h"
#include "support/MapStage.h"
#include "support/ReceivedEvents.h"
#include "support/ShownParts.h"
#include "support/TemporaryDataFolder.h"

#include <gmock/gmock.h>

namespace vorpex
{

/// One installation that is started again and again, on a test clock.
struct StartingGame : testing::Test, ChangeableDevice {
    // The fixed time, country and language make each test begin under the same conditions.
    StartingGame()
    {
        Clock::Set(DateTime(2024, 5, 17, 12, 0, 0));
        device->country = "DE";
        device->language = "en";
        settings->Set("services.assumeNetwork", true);
    }
    ~StartingGame() override
    {
        // The game has to end first, while its folder and the screen it was using are still there.
        game.reset();
        Screen::Set({});
    }

    /// Ends the run before, and shows the new one's first frame.
    void Launch()
    {
        game.reset();
        ReceivedEvents::BeginNewRun();
        // Comes after the old game's end, so that what it logs while closing isn't counted for the
        // new run.
        events.Take();
        game.emplace(saves, RunningGame::Until::Launch);
    }
    void Start()
    {
        Launch();
        game->PassLoadingScreen();
    }
    void Frames(int count)
    {
        for (int frame = 0; frame < count; ++frame)
            game->Frame();
    }

    /// With the levels before this one won, and nothing open.
    void GoToMapAt(int levelIndex)
    {
        // The progress has to be in place before the map is shown. The 60 frames then give the
        // popups two seconds to appear before they are dismissed.
        MapStage<Stage>::Restore(levelIndex);
        BubbleScreenController::instance()->SyncHighestPrizeBoxAwardedLevelIndex();
        session().OnGameLost();
        BubbleScreenController::instance()->TransitionToSagaMapScreen(Animate::No, true);
        Frames(60);
        ui().DismissAllViewsImmediately();
        Frames(30);
    }

    static BubbleGameLogic& session() { return RunningGame::session(); }
    static BubbleUIManager& ui() { return *BubbleUIManager::gameInstance(); }
    static const SceneObject& Cover() { return DOVLoadingScreenController::instance->Object(); }

    void TapOn(const SceneObject& root, std::string_view part)
    {
        TapAt(MiddleOnScreen(ShownPart(root, part)));
    }
    void TapAt(Vector2 place)
    {
        // The program may have been stopped in the middle of a touch of its own.
        for (const TouchPhase phase : {TouchPhase::Cancelled, TouchPhase::Began, TouchPhase::Ended}) {
            // Each phase gets a frame of its own, so the game sees a touch that begins and then
            // ends.
            Input::PostTouch(0, phase, place);
            game->Frame();
        }
    }
    void Answer(std::string_view button)
    {
        // The button may still be moving. The second wait lets the view close, so the caller finds
        // a settled screen.
        game->WaitUntil([] { return !ui().IsViewAnimating(); });
        TapOn(TopView(), button);
        game->WaitUntil([] { return !ui().IsViewAnimating(); });
    }
    // Looks back only to the last launch or the last Take().
    bool WasLogged(const std::string& event) const { return std::ranges::count(events.Names(), event) > 0; }

    TemporaryDataFolder saves;
    ReceivedEvents received;
    LoggedEvents events;
    std::optional<RunningGame> game;
};

} // namespace vorpex
