// A whole level session without screens: its managers, a world that steps, and a store for saves.
#pragma once

#include "core/app/KESDictionaryStorage.h"
#include "core/app/KESTimerManager.h"
#include "engine/BoardActions.h"
#include "engine/EngineHost.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/device/MainThread.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"

#include <gtest/gtest.h>

namespace vorpex
{

/// What the screens would show; nobody presses a button by himself.
class WatchedScreens : public Referable, public SessionScreens
{
public:
    bool isContinueOffered = false;
    bool isVideoOffered = false;
    int levelsFailed = 0;
    int resultsShown = 0;

    void ShowContinuePopup(bool argOffersVideo) override
    {
        isContinueOffered = true;
        isVideoOffered = argOffersVideo;
    }
    void ShowLevelFailedPopup() override { ++levelsFailed; }
    void ShowResultsPopup(Listener<> argOnShown) override
    {
        ++resultsShown;
        SessionScreens::ShowResultsPopup(std::move(argOnShown));
    }
};

class SessionFixture
{
public:
    WatchedScreens screens;

    /// Starts like the game does: from a save, or as a new player.
    explicit SessionFixture(KESIStorageReader* save = nullptr)
    {
        SceneObject::Create("Timers").AddComponent<KESTimerManager>();
        AssetLibrary::Shared().Load<Template>("game/LevelSession")->Instantiate();
        session().SetScreens(Ref<SessionScreens>(screens));
        KESDictionaryStorage empty;
        KESIStorageReader& reader = save ? *save : empty;
        BubbleDynamicDifficultyManager::instance->LoadMyData(reader);
        inventory().LoadMyData(reader);
        session().LoadMyData(reader);
        BubbleDynamicDifficultyManager::instance->DoFirstUpdate();
        inventory().DoFirstUpdate();
        session().DoFirstUpdate();
        Step();
    }
    ~SessionFixture() { SessionServices::Current() = SessionServices(); }

    BubbleGameLogic& session() { return *BubbleGameLogic::instance; }
    BubbleInventoryManager& inventory() { return *BubbleInventoryManager::instance; }

    /// Lets everything answer that answers later.
    void Step(int frames = 4)
    {
        const KESTimeVals frame{0.1f, 0.1f};
        for (int i = 0; i < frames; ++i) {
            MainThread::RunPosted();
            world.Step(0.1f);
            KESTimerManager::instance->DoUpdate(frame);
            inventory().DoUpdate(frame);
            session().DoUpdate(frame);
        }
    }

    std::unique_ptr<KESDictionaryStorage> Save()
    {
        auto store = std::make_unique<KESDictionaryStorage>();
        BubbleDynamicDifficultyManager::instance->SaveMyData(*store);
        inventory().SaveMyData(*store);
        session().SaveMyData(*store);
        return store;
    }

    /// Fires the loaded shot and waits for what follows.
    void Shoot(float angle)
    {
        ASSERT_TRUE(session().CanShoot());
        session().LaunchBullet(
            std::make_shared<BoardActionBubbleLaunch>(session().CurrentBulletModel(), angle));
        Step();
    }

    /// The best of some angles, judged by what the shot would pop and drop.
    float ChooseAngle()
    {
        float best = -90;
        int bestCount = -1;
        for (float angle = -162; angle <= -18; angle += 4) {
            BubbleBoard board = session().ActiveBoardModel()->Clone();
            const BoardActionList& actions = board.ExecuteBoardAction(
                std::make_shared<BoardActionBubbleLaunch>(session().CurrentBulletModel()->Clone(), angle),
                MoveMode::Fire);
            const int count = actions.GetNumOfType<BoardActionBubblePop>() +
                              2 * actions.GetNumOfType<BoardActionBubbleDrop>();
            if (count > bestCount) {
                best = angle;
                bestCount = count;
            }
        }
        return best;
    }

    /// Plays on until the level is won, failed or offers a continue.
    void PlayToTheEnd()
    {
        screens.isContinueOffered = false;
        while (session().IsGameInProgress() && !screens.isContinueOffered && !::testing::Test::HasFatalFailure())
            Shoot(ChooseAngle());
    }

private:
    World world;
};

} // namespace vorpex
