// A whole level session without screens: its managers, a world that steps, and a store for saves.
#pragma once

#include "core/save/KESDictionaryStorage.h"
#include "core/time/KESTimerManager.h"
#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/solver/BestShot.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/StandIns.h"
#include "platform/device/MainThread.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"

#include <gtest/gtest.h>

namespace vorpex
{

/// What the screens would show; nobody presses a button by himself.
class WatchedScreens : public Referable, public NoPopups, public NoGameplay
{
public:
    bool isContinueOffered = false;
    // Holds what the latest continue offer said. Unlike isContinueOffered, PlayToTheEnd doesn't
    // reset it.
    bool isVideoOffered = false;
    int levelsFailed = 0;
    int resultsShown = 0;
    int shotsCompleted = 0;

    // Just records the offer and answers nothing, so the test decides how the session goes on.
    void ShowContinueLevelScreen(const BubbleBoard&, bool offersVideo) override
    {
        isContinueOffered = true;
        isVideoOffered = offersVideo;
    }
    void ShowLevelFailedScreen(const BubbleBoard&) override { ++levelsFailed; }
    void ShowResultsScreen(const BubbleBoard& board, Listener<> onShown) override
    {
        ++resultsShown;
        // The base gets onShown, so counting doesn't swallow the session's callback.
        NoPopups::ShowResultsScreen(board, std::move(onShown));
    }
    void UpdateTutorialGuidesForShotCompleted() override { ++shotsCompleted; }
};

// This is no ::testing::Test: a test builds it as a local variable and may build several in turn.
// The managers are reached through static instances, so two fixtures alive at once would reach the
// same ones.
class SessionFixture
{
public:
    // Declared before world and therefore destroyed after it. The session's stage uses this one
    // object for both gameplay and popups.
    WatchedScreens screens;

    /// Starts like the game does: from a save, or as a new player.
    explicit SessionFixture(KESIStorageReader* save = nullptr)
    {
        SceneObject::Create("Timers").AddComponent<KESTimerManager>();
        AssetLibrary::Shared().Load<Template>("game/LevelSession")->Instantiate();
        AssetLibrary::Shared().Load<Template>("game/Goals")->Instantiate();
        // Set before the session loads and gets its first update, so both already find the watched
        // screens.
        session().stage = {.gameplay = screens, .popups = screens};
        // Without a save the managers read from an empty store, so a new player takes the same
        // path as a returning one. The store dies with this constructor, so the reader must not be
        // needed later.
        KESDictionaryStorage empty;
        KESIStorageReader& reader = save ? *save : empty;
        // All four managers load before the first of them gets its first update, so no first
        // update meets a neighbour that hasn't loaded yet.
        BubbleDynamicDifficultyManager::instance->LoadMyData(reader);
        goals().LoadMyData(reader);
        inventory().LoadMyData(reader);
        session().LoadMyData(reader);
        BubbleDynamicDifficultyManager::instance->DoFirstUpdate();
        inventory().DoFirstUpdate();
        session().DoFirstUpdate();
        goals().DoFirstUpdate();
        Step();
    }

    BubbleGameLogic& session() { return *BubbleGameLogic::instance; }
    BubbleInventoryManager& inventory() { return *BubbleInventoryManager::instance; }
    BubbleGoalsManager& goals() { return *BubbleGoalsManager::gameInstance(); }

    /// Lets everything answer that answers later.
    void Step(int frames = 4)
    {
        // Each frame lasts 0.1 seconds, so the default of four frames covers 0.4 seconds. Posted
        // work runs first and the session updates last, after the timers, goals and inventory of
        // the same frame.
        const KESTimeVals frame{0.1f, 0.1f};
        for (int i = 0; i < frames; ++i) {
            MainThread::RunPosted();
            world.Step(0.1f);
            KESTimerManager::instance->DoUpdate(frame);
            goals().DoUpdate(frame);
            inventory().DoUpdate(frame);
            session().DoUpdate(frame);
        }
    }

    std::unique_ptr<KESDictionaryStorage> Save()
    {
        // Holds what the constructor loads, from the same four managers. The caller owns the store
        // and can start another fixture from it.
        auto store = std::make_unique<KESDictionaryStorage>();
        BubbleDynamicDifficultyManager::instance->SaveMyData(*store);
        goals().SaveMyData(*store);
        inventory().SaveMyData(*store);
        session().SaveMyData(*store);
        return store;
    }

    /// Fires the loaded shot and waits for what follows.
    void Shoot(float angle)
    {
        // A failed ASSERT leaves just this method, not its caller. PlayToTheEnd therefore has to
        // look for the fatal failure itself.
        ASSERT_TRUE(session().CanShoot());
        session().LaunchBullet(
            std::make_shared<BoardActionBubbleLaunch>(session().CurrentBulletModel(), angle));
        Step();
    }

    BestShot BestAim(const BulletBubblePtr& bullet)
    {
        return BestShot::Find(*session().ActiveBoardModel(), bullet);
    }

    /// Swaps when the other shot does more.
    void PlayOneShot()
    {
        BestShot aim = BestAim(session().CurrentBulletModel());
        if (session().SecondBulletModel()) {
            const BestShot other = BestAim(session().SecondBulletModel());
            // On a tie the current shot stays. After the swap the second shot is the current one,
            // so the aim found for it is what Shoot needs.
            if (other.score > aim.score) {
                session().SwapBullets({});
                Step(1);
                aim = other;
            }
        }
        Shoot(aim.angle);
    }

    /// Plays on until the level is won, failed or offers a continue.
    void PlayToTheEnd()
    {
        // Clears an earlier offer, so that a test can accept a continue and call this again.
        screens.isContinueOffered = false;
        // Without the check for a fatal failure, a session that refuses to shoot would keep this
        // loop running for ever.
        while (session().IsGameInProgress() && !screens.isContinueOffered &&
               !::testing::Test::HasFatalFailure())
            PlayOneShot();
    }

private:
    World world;
};

} // namespace vorpex
