#pragma once

#include "core/app/KESAppManager.h"
#include "core/remote/KESFirebaseHandler.h"
#include "core/save/KESStorageManager.h"
#include "framework/ui/loading/DOVLoadingScreenController.h"
#include "game/app/SelfPlayer.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/DateTime.h"
#include "platform/device/DataFolder.h"
#include "platform/device/Input.h"
#include "platform/device/KeyValueStore.h"
#include "platform/draw/RenderDevice.h"
#include "platform/program/FrameLoop.h"
#include "services/analytics/KESFirebaseCrashlytics.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"
#include "support/DrawnWorld.h"
#include "support/Restored.h"

#include <functional>
#include <optional>
#include <stdexcept>

namespace vorpex
{

/// The whole program as a player starts it, stepped frame by frame without a display. One start of the
/// program. Its saves stay in the folder for the next one.
class RunningGame
{
public:
    static constexpr float FRAME_SECONDS = 1.0f / 30;

    enum class Until { Launch, EndOfLoadingScreen };

    /// A new player accepts the consent popup on the way.
    explicit RunningGame(const Path& saves, Until until = Until::EndOfLoadingScreen)
    {
        Input::Reset();
        SetDataFolder(saves);
        KESFirebaseHandler::Reset();
        KESFirebaseCrashlytics::Reset();
        if (!world.LoadScene("Loading"))
            throw std::runtime_error("The loading scene can't be read.");
        Frame();
        if (until == Until::EndOfLoadingScreen)
            PassLoadingScreen();
    }

    /// Returns before the first update.
    void LoadMainScene()
    {
        PlayUntil([] { return DOVLoadingScreenController::isLoadingScreenVisible; }, 5);
        Frame();
        if (!KESAppManager::instance)
            throw std::runtime_error("The game's scene can't be read.");
    }

    void PassLoadingScreen()
    {
        if (!KESAppManager::instance)
            LoadMainScene();
        WaitUntil([] { return !DOVLoadingScreenController::instance; });
    }
    /// As when the window is closed, unless it was killed before.
    ~RunningGame()
    {
        if (wasKilled)
            return;
        world.Quit();
        KeyValueStore::Shared().Flush();
    }
    /// The program ends here and now, and is told nothing. Saves that it has asked for still reach the disk.
    void Kill() { wasKilled = true; }

    static BubbleGameLogic& session() { return *BubbleGameLogic::instance; }

    /// Waits until the frame's saves are on the disk, as they would be at a player's speed.
    void Frame()
    {
        Clock::Advance(TimeSpan::FromSeconds(FRAME_SECONDS));
        FrameLoop::Advance(world, FRAME_SECONDS);
        if (KESStorageManager::instance)
            KESStorageManager::instance->backgroundSaver.Finish();
    }
    void WaitUntil(const std::function<bool()>& condition, float seconds = 20)
    {
        for (int frame = 0; !condition(); ++frame) {
            if (static_cast<float>(frame) * FRAME_SECONDS > seconds)
                throw std::runtime_error("The game didn't get there in time.");
            Frame();
        }
    }
    /// Lets the program play by itself until something is so.
    void PlayUntil(const std::function<bool()>& condition, float seconds = 600)
    {
        WaitUntil(
            [&] {
                if (condition())
                    return true;
                player.Act();
                return false;
            },
            seconds);
    }

    static void KeepPicture(const std::string& name)
    {
        DrawnWorld::OpenDevice();
        FrameLoop::Draw();
        DrawnWorld::Keep(RenderDevice::CaptureFrame(), name);
    }

private:
    Restored<KESUserDataRightsFlagHandler> privacyRules{KESUserDataRightsFlagHandler::instance()};
    World world;
    SelfPlayer player;
    bool wasKilled = false;
};

} // namespace vorpex
