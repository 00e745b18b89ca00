// The loaded shots, and what firing one does.
#include "game/session/BubbleGameLogic.h"

#include "core/containers/KESLogger.h"
#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BoardPicture.h"
#include "game/analytics/events/LevelEvents.h"
#include "game/data/BubbleDefinitions.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/GoalTriggers.h"
#include "game/session/stage/SessionBoard.h"
#include "game/session/stage/SessionFooter.h"
#include "game/session/stage/SessionGameplay.h"
#include "game/session/stage/SessionScreens.h"
#include "game/session/stage/SessionShooter.h"
#include "platform/base/Log.h"
#include "platform/base/Ranges.h"
#include "platform/device/Settings.h"

#include <algorithm>

namespace vorpex
{

// A loaded power-up also needs a basic shot left, although firing it doesn't use one up.
bool BubbleGameLogic::CanShoot() const
{
    return isGameInProgress && currentNumOfBullets >= 1 && currentBulletModel && !isShotInputLocked &&
           !Gameplay().IsAnimating() && !Screens().IsBetweenStates();
}

// Checks only the angle. The caller must have checked CanShoot, because LaunchBullet dereferences
// the current shot.
void BubbleGameLogic::TryLaunchBullet()
{
    if (Shooter().IsTrueShotAngleValid())
        LaunchBullet(
            std::make_shared<BoardActionBubbleLaunch>(currentBulletModel, Shooter().CurrentShootingAngle()));
}

// The model is brought to its final state first: board, score, next shots, then goals and charges.
// Only after that does the animation start, so whatever runs during it already sees the result of
// the shot.
void BubbleGameLogic::LaunchBullet(std::shared_ptr<BoardActionBubbleLaunch> launchAction)
{
    // Executing the action changes the board in place, while the animation and the log still need
    // the state before the shot.
    const BubbleBoard boardBefore = activeBoardModel->Clone();
    // The next aiming preview overwrites the board's own list.
    const BoardActionList actions = activeBoardModel->ExecuteBoardAction(launchAction, MoveMode::Fire);
    if (Settings::Shared().Bool("logsShots"))
        LogInfo("Shot:\n" + DescribeShot(boardBefore, actions, *activeBoardModel));
    const BubbleScoreData scoreDelta = score.UpdateScoreForShot(actions);
    // Must follow the board action and precede the update below: the shots that move up are then
    // checked against the colours which this shot left on the board.
    TakeNextBullet(*launchAction->bubbleLaunched);
    UpdateBulletModelsBasedOnBoard();
    if (TotalNumShotsUsed() == 1)
        levelSagaData.HandleAttemptStarted(levelIndex + 1);

    RaiseGoalTrigger(BubbleShotMadeTrigger(scoreDelta, actions, *launchAction));
    // Follows TakeNextBullet, so a fired power-up is reported as used before its own pops and
    // drops add charge. Five pops and two drops add 5 * popChargeAmount and 2 * dropChargeAmount.
    BubbleInventoryManager::instance->AddPowerUpChargeForPopsAndDrops(
        static_cast<float>(actions.GetNumOfType<BoardActionBubblePop>()) *
            _bubbleDefinitions->popChargeAmount,
        static_cast<float>(actions.GetNumOfType<BoardActionBubbleDrop>()) *
            _bubbleDefinitions->dropChargeAmount);
    tutorials.OnShotStarted(levelIndex, actions);
    Gameplay().UpdateTutorialGuidesForShotStarted();

    Board().PerformBubbleShotAnimationSequence(actions, boardBefore);
    // The flag is true once a shot has been fired, so the event isn't logged again while it stays
    // set.
    if (!firstShot) {
        firstShot = true;
        LogAnalyticsEvent(BubbleAnalyticEvents::LevelFirstMove());
    }
}

// A power-up costs no basic shot: the displaced one returns and the counts stay. Otherwise the
// queue moves up: with the third bubble active and three shots left, A, B, C becomes B, C and an
// empty slot, with two left.
void BubbleGameLogic::TakeNextBullet(const BulletBubble& fired)
{
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    // Taken out on both paths, so that no displaced shot is left over after firing.
    const BulletBubblePtr displaced = std::exchange(prevLoadedBulletModel, nullptr);
    if (BubblePowerUpItemData* powerUp = inventory.GetPowerUpDataForType(fired.GetBulletType())) {
        currentBulletModel = displaced;
        inventory.OnPowerUpUsed(*powerUp);
        Footer().UpdatePowerUpViewCharge(true);
        Footer().OnPowerUpToggled(false, fired.GetBulletType());
        return;
    }
    // Exchanging with null empties the slot behind, and UpdateBulletModelsBasedOnBoard then fills
    // it if enough shots remain.
    currentBulletModel = std::exchange(secondBulletModel, nullptr);
    if (IsThirdBubbleActive())
        secondBulletModel = std::exchange(thirdBulletModel, nullptr);
    --currentNumOfBullets;
    ++numBasicShotsUsed;
}

bool BubbleGameLogic::IsThirdBubbleActive() const
{
    return BubbleInventoryManager::instance->IsPreLevelBoosterActive(
        BubblePreLevelBoosterType::ThirdBubbleSwap);
}

// Shows no more shots than are left: with two the third slot is empty, with one the second is too.
// The current slot doesn't depend on the count; CanShoot is what refuses to fire at zero.
void BubbleGameLogic::UpdateBulletModelsBasedOnBoard()
{
    currentBulletModel = GetBulletModelBasedOnBoardState(currentBulletModel);
    secondBulletModel =
        currentNumOfBullets < 2 ? nullptr : GetBulletModelBasedOnBoardState(secondBulletModel);
    if (IsThirdBubbleActive())
        thirdBulletModel =
            currentNumOfBullets < 3 ? nullptr : GetBulletModelBasedOnBoardState(thirdBulletModel);
}

// Returns the same object while its colour is still on the board, and otherwise a new one in a
// colour that the board chooses. An empty slot is filled with a basic shot; a paint bomb stays a
// paint bomb.
BulletBubblePtr BubbleGameLogic::GetBulletModelBasedOnBoardState(const BulletBubblePtr& bullet)
{
    // The bounce tutorial hides its colour behind a wall; a shot of that colour would have nowhere to go.
    constexpr int COLOR_BEHIND_THE_BOUNCE = 3;
    const bool isBounceTutorial = tutorials.IsBounceTutorialDue(levelIndex);

    const BulletBubbleType type = bullet ? bullet->GetBulletType() : BulletBubbleType::Basic;
    // Other power-ups need no colour from the board. The check also guards the cast below, which
    // is valid only for the coloured types.
    if (type != BulletBubbleType::Basic && type != BulletBubbleType::PaintBomb)
        return bullet;
    if (bullet) {
        const int color = static_cast<const ColoredBulletBubble&>(*bullet).colorIndex;
        const std::vector<int> colors = activeBoardModel->GetAllUniqueColorsOnBoard(false);
        const bool isOnBoard = Contains(colors, color);
        if (isOnBoard && !(isBounceTutorial && color == COLOR_BEHIND_THE_BOUNCE))
            return bullet;
    }

    int color = activeBoardModel->GetNextBulletColor();
    if (isBounceTutorial && color == COLOR_BEHIND_THE_BOUNCE)
        color = EngineHost::Current().random.Range(0, 2);
    // No colour to offer means an empty slot, which CanShoot refuses if it is the current one.
    if (color == -1)
        return nullptr;
    if (type == BulletBubbleType::PaintBomb)
        return std::make_shared<BulletBubblePaintBomb>(color);
    return std::make_shared<BulletBubbleBasic>(color);
}

// Without a second shot nothing is swapped or counted, but onComplete still runs so that the
// caller isn't left waiting.
void BubbleGameLogic::SwapBullets(Listener<> onComplete)
{
    if (!secondBulletModel) {
        onComplete();
        return;
    }
    std::swap(currentBulletModel, secondBulletModel);
    // With three shots the two swaps make a rotation: A, B, C becomes B, A, C and then B, C, A.
    // Three calls bring back the first order.
    if (IsThirdBubbleActive() && currentNumOfBullets > 2)
        std::swap(secondBulletModel, thirdBulletModel);
    RaiseGoalTrigger(BubbleSwapBulletsTrigger());
    Shooter().SwapBullets(std::move(onComplete));
    ++totalNumSwaps;
    tutorials.OnBulletsSwapped(levelIndex);
    Gameplay().UpdateTutorialGuidesForBulletSwap();
}

/// Empty for types that no button offers.
static BulletBubblePtr PowerUpShot(BulletBubbleType type, const BulletBubblePtr& displaced)
{
    switch (type) {
    case BulletBubbleType::Radius:
    case BulletBubbleType::Sideways:
    case BulletBubbleType::Laser:
    case BulletBubbleType::Fireball:
    case BulletBubbleType::Rainbow:
    case BulletBubbleType::Glitter:
        return BulletBubble::NewBulletOfBulletType(type);
    case BulletBubbleType::PaintBomb: {
        // The bomb paints in the colour of the basic shot that it displaces, or in colour 0 if
        // there is none to take it from.
        const bool hasColor = displaced && displaced->GetBulletType() == BulletBubbleType::Basic;
        return std::make_shared<BulletBubblePaintBomb>(
            hasColor ? static_cast<const ColoredBulletBubble&>(*displaced).colorIndex : 0);
    }
    case BulletBubbleType::Basic:
    case BulletBubbleType::Invalid:
        break;
    }
    return nullptr;
}

void BubbleGameLogic::OnPowerUpToggled(bool toggled, BulletBubbleType powerUpType)
{
    if (toggled) {
        // Toggling on the type that is already loaded changes nothing; a new shot object isn't
        // made.
        if (currentBulletModel && currentBulletModel->GetBulletType() == powerUpType)
            return;
        // When one power-up replaces another, the shot to keep is still the one under the first.
        // Going from Laser to Fireball must not store the Laser, or it would come back as the
        // ordinary shot.
        const BulletBubblePtr displaced = prevLoadedBulletModel ? prevLoadedBulletModel : currentBulletModel;
        if (const BulletBubblePtr shot = PowerUpShot(powerUpType, displaced)) {
            prevLoadedBulletModel = displaced;
            currentBulletModel = shot;
        } else {
            KESLogger::LogErrorFormat("Toggled invalid power-up index: {0}", powerUpType);
        }
        tutorials.OnPowerUpSelected(levelIndex, powerUpType);
        Gameplay().UpdateTutorialGuidesForPowerUpSelected(powerUpType);
    } else {
        // With no displaced shot, the current one is already the ordinary one and stays.
        if (prevLoadedBulletModel)
            currentBulletModel = std::exchange(prevLoadedBulletModel, nullptr);
        Gameplay().UpdateTutorialGuidesForPowerUpDeselected();
    }
    SyncBulletViews();
    Footer().OnPowerUpToggled(toggled, powerUpType);
}

// Hands over only the slots that hold a shot; for an empty slot the shooter is not told anything.
void BubbleGameLogic::SyncBulletViews()
{
    if (currentBulletModel)
        Shooter().LoadCurrentBulletModel(currentBulletModel);
    if (secondBulletModel)
        Shooter().LoadSecondBulletModel(secondBulletModel);
    if (thirdBulletModel && IsThirdBubbleActive())
        Shooter().LoadThirdBulletModel(thirdBulletModel);
}

// Gives -1 for an empty slot and for every type but Basic, including a paint bomb, although that
// has a colour.
int BubbleGameLogic::GetCurrentBulletColor() const
{
    return currentBulletModel && currentBulletModel->GetBulletType() == BulletBubbleType::Basic
               ? static_cast<const ColoredBulletBubble&>(*currentBulletModel).colorIndex
               : -1;
}

bool BubbleGameLogic::IsBulletPowerUp(BulletBubbleType type)
{
    return BulletBubble::IsPowerUp(type);
}

} // namespace vorpex
