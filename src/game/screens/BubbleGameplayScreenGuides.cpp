// Which tutorial a level has, and when it shows.
#include "engine/bubbles/BulletBubble.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleInputProcessor.h"
#include "game/shooter/BubbleGuidedTutorialController.h"
#include "game/shooter/ShootingWidgetView.h"
#include "platform/scene/Template.h"

namespace vorpex
{

constexpr int BOUNCE_TUTORIAL_LEVEL_INDEX = 3;
constexpr int RADIUS_TUTORIAL_LEVEL_INDEX = 7;
constexpr int LASER_TUTORIAL_LEVEL_INDEX = 12;

void BubbleGameplayScreen::CreateTutorialGuidesForCurrentLevel()
{
    RemoveAllTutorialGuides();
    const int level = BubbleGameLogic::instance->LevelIndex();
    const std::shared_ptr<Template> tutorial = level == BOUNCE_TUTORIAL_LEVEL_INDEX   ? bounceTutorial
                                               : level == RADIUS_TUTORIAL_LEVEL_INDEX ? radiusTutorial
                                               : level == LASER_TUTORIAL_LEVEL_INDEX  ? laserTutorial
                                                                                      : nullptr;
    if (!tutorial)
        return;
    guidedTutorialController = tutorial->Instantiate<BubbleGuidedTutorialController>();
    if (!guidedTutorialController)
        return;
    guidedTutorialController->Object().SetActive(false);
    guidedTutorialController->Init();
}

bool BubbleGameplayScreen::IsTeaching() const
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BulletBubblePtr& bullet = session.CurrentBulletModel();
    const auto isLoaded = [&bullet](BulletBubbleType type) {
        return bullet && bullet->GetBulletType() == type;
    };
    switch (session.LevelIndex()) {
    case BOUNCE_TUTORIAL_LEVEL_INDEX:
        return true;
    case RADIUS_TUTORIAL_LEVEL_INDEX:
        return isLoaded(BulletBubbleType::Radius);
    case LASER_TUTORIAL_LEVEL_INDEX:
        return isLoaded(BulletBubbleType::Laser);
    default:
        return false;
    }
}

void BubbleGameplayScreen::ShowTutorialGuidesForCurrentLevel()
{
    if (guidedTutorialController) {
        guidedTutorialController->Object().SetActive(true);
        if (guidedShot && IsTeaching())
            guidedTutorialController->ShowCurrentGuideLine(true);
    }
    UpdateSwapTutorialGuide();
}

/// A loaded power-up can't be swapped, nor the last shot.
void BubbleGameplayScreen::UpdateSwapTutorialGuide()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BulletBubblePtr& bullet = session.CurrentBulletModel();
    if (session.IsGameInProgress() && session.ShouldShowSwapTutorial() && bullet && !bullet->IsPowerUp() &&
        session.CurrentNumOfBullets() > 1)
        shootingWidgetView->ShowSwapTutorialGuides(true);
    else
        shootingWidgetView->HideSwapTutorialGuides(true);
}

void BubbleGameplayScreen::UpdateTutorialGuides()
{
    if (!guidedTutorialController)
        return;
    if (guidedShot && IsTeaching())
        guidedTutorialController->ShowCurrentGuideLine(true);
    else // the player's own line takes its place at once
        guidedTutorialController->HideAllGuideLines(!BubbleInputProcessor::isPerformingValidTouch);
}

void BubbleGameplayScreen::UpdateTutorialGuidesForTurn()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const bool isTurn = session.CanShoot() && !BubbleInputProcessor::isPerformingValidTouch;
    const BulletBubble* shot = isTurn ? session.CurrentBulletModel().get() : nullptr;
    if (std::exchange(guidedShot, shot) == shot)
        return;
    UpdateTutorialGuides();
    if (shot)
        GameScreenFooterController()->TryShowPowerupTutorialGuides(true);
    else
        GameScreenFooterController()->HideAllPowerupTutorialGuides(true);
}

void BubbleGameplayScreen::HideAllTutorialGuides(bool argAnimate)
{
    if (guidedTutorialController)
        guidedTutorialController->HideAllGuideLines(argAnimate);
    shootingWidgetView->HideSwapTutorialGuides(argAnimate);
    GameScreenFooterController()->HideAllPowerupTutorialGuides(argAnimate);
}

void BubbleGameplayScreen::RemoveAllTutorialGuides()
{
    HideAllTutorialGuides(false);
    if (guidedTutorialController)
        guidedTutorialController->Object().Destroy();
    guidedTutorialController = nullptr;
}

void BubbleGameplayScreen::UpdateTutorialGuidesForShotStarted()
{
    if (!guidedTutorialController)
        return;
    guidedTutorialController->HideCurrentGuideLineIfNecessary(true);
    const auto isUsedUp = [](BulletBubbleType type) {
        const BubblePowerUpItemData* item = BubbleInventoryManager::instance->GetPowerUpDataForType(type);
        return !item || item->itemCount <= 0;
    };
    const int level = BubbleGameLogic::instance->LevelIndex();
    if ((level == RADIUS_TUTORIAL_LEVEL_INDEX && isUsedUp(BulletBubbleType::Radius)) ||
        (level == LASER_TUTORIAL_LEVEL_INDEX && isUsedUp(BulletBubbleType::Laser)))
        guidedTutorialController->HideAllGuideLines(true);
}

void BubbleGameplayScreen::UpdateTutorialGuidesForShotCompleted()
{
    BubbleGameScreenFooterController& footer = *GameScreenFooterController();
    // A power-up that celebrates its charge gets its own arrow first.
    if (!footer.HasJustBecomeCharged(BulletBubbleType::Radius) &&
        !footer.HasJustBecomeCharged(BulletBubbleType::Laser))
        UpdateTutorialGuides();
    UpdateSwapTutorialGuide();
    footer.TryShowPowerupTutorialGuides(true);
}

void BubbleGameplayScreen::UpdateTutorialGuidesForGameCompleted()
{
    HideAllTutorialGuides(true);
}

void BubbleGameplayScreen::UpdateTutorialGuidesForBulletSwap()
{
    shootingWidgetView->HideSwapTutorialGuides(true);
}

void BubbleGameplayScreen::UpdateTutorialGuidesForPowerUpSelected(BulletBubbleType argType)
{
    GameScreenFooterController()->HidePowerUpTutorialGuideForType(argType, true);
    UpdateTutorialGuides();
    UpdateSwapTutorialGuide();
}

void BubbleGameplayScreen::UpdateTutorialGuidesForPowerUpDeselected()
{
    UpdateTutorialGuides();
    UpdateSwapTutorialGuide();
}

} // namespace vorpex
