// The whole game in one level, played frame by frame with scripted touches.
#pragma once

#include "core/remote/KESFirebaseHandler.h"
#include "core/ui/KESUIManager.h"
#include "engine/level/BoardPicture.h"
#include "game/board/BubbleBoardView.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "platform/audio/AudioMixer.h"
#include "platform/device/MainThread.h"
#include "support/Stage.h"
#include "support/TemporaryDataFolder.h"

#include <cmath>
#include <numbers>
#include <stdexcept>

namespace vorpex
{

/// `BaseStage` is Stage, or WatchableScene to look at it. Begins as a new player who was dealt this level.
/// The data folder comes first, so that it outlasts the world, which ends with its last saves.
template <class BaseStage> class GameStage : TemporaryDataFolder, public BaseStage
{
public:
    template <class... Args>
    explicit GameStage(int levelIndex, Args&&... args) : BaseStage(std::forward<Args>(args)...)
    {
        this->SwitchOffOwnObjects();
        this->world.BeforeFrames(Bind<&MainThread::RunPosted>());
        this->world.AfterFrames([] { AudioMixer::Update(World::Current().Time().seconds); });
        KESFirebaseHandler::Initialize(); // in place of the loading screen; remote values need it
        if (!this->world.LoadScene("Main"))
            throw std::runtime_error("The game's scene can't be read.");
        Until([] { return BubbleGameLogic::IsInitialized(); });
        BubbleDailyBonusManager::instance->OnDailyBonusClaimed(0); // or it would come up in later levels
        if (levelIndex != session().LevelIndex())
            session().DealGame(levelIndex);
        UntilPlayable();
    }

    static BubbleGameLogic& session() { return *BubbleGameLogic::instance; }
    static BubbleGameplayScreen& screen() { return *BubbleGameplayScreen::instance(); }
    static ShootingWidgetView& shooter() { return *screen().GetShootingWidgetView(); }
    static BubbleGameScreenFooterController& footer() { return *screen().GameScreenFooterController(); }
    static BubbleInventoryManager& inventory() { return *BubbleInventoryManager::instance; }

    /// Puts these bubbles in the place of the level's. The board is no challenge level's then.
    static void Show(std::string_view picture)
    {
        *session().ActiveBoardModel() = BoardFrom(picture);
        session().ColorDefinitions().LoadColorSchemeForBoard(*session().ActiveBoardModel(), -1);
        screen().HandleDealNewGame();
    }

    template <class Condition> void Until(const Condition& condition, float seconds = 10)
    {
        for (int frame = 0; !condition(); ++frame) {
            if (frame > static_cast<int>(seconds * 60))
                throw std::runtime_error("The game didn't get there in time.");
            this->Frames();
        }
    }
    /// After a deal. A popup that explains the level is closed.
    void UntilPlayable()
    {
        KESUIManager& views = *KESUIManager::instance;
        const auto isPlayable = [&views] {
            return session().CanShoot() && session().AllIntroPopupsComplete() && !views.IsViewDisplayed();
        };
        Until([&] { return isPlayable() || (views.GetTopDisplayedView() && !views.IsViewAnimating()); }, 20);
        if (isPlayable())
            return;
        this->Key("Escape");
        Until(isPlayable);
        this->Frames(10); // the dimmer takes touches a little longer
    }
    void UntilShotIsOver()
    {
        this->Frames(2);
        Until([] { return session().CanShoot() || !session().IsGameInProgress(); });
    }

    static Vector2 OnScreen(Vector3 world) { return screen().ScreenCamera().WorldToScreen(world); }
    static Vector2 PlaceOfPowerUp(BulletBubbleType type)
    {
        return OnScreen(footer().GetPowerUpBulletViewContainerForType(type)->Position());
    }
    /// A place on the screen in this direction from where shots start.
    static Vector2 Towards(float angle, float distance = 4)
    {
        const float radians = angle * std::numbers::pi_v<float> / 180;
        return OnScreen(BubbleBoardView::GetVorpexOrigin() +
                        Vector3(std::cos(radians), -std::sin(radians)) * distance);
    }
};

} // namespace vorpex
