// Which tutorial a level has, and when it shows.
#include "game/screens/BubbleGameplayScreen.h"

#include "engine/bubbles/BulletBubble.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/BubbleGuidedTutorialController.h"
#include "game/shooter/ShootingWidgetView.h"
#include "platform/scene/Template.h"

namespace vorpex
{

// These constants double as the case labels in IsTeaching, so the three level indices must differ
// from each other.
constexpr int BOUNCE_LEVEL = TutorialProgress::BOUNCE_FTUE_LEVEL_INDEX;
constexpr int RADIUS_LEVEL = TutorialProgress::BOMB_POWERUP_FTUE_LEVEL_INDEX;
constexpr int LASER_LEVEL = TutorialProgress::LASER_POWERUP_FTUE_LEVEL_INDEX;

// The old tutorial goes first, so a level without one ends up with a null controller, which the
// other methods here test for. A new one stays inactive until ShowTutorialGuidesForCurrentLevel.
void BubbleGameplayScreen::CreateTutorialGuidesForCurrentLevel()
{
    RemoveAllTutorialGuides();
    const int level = BubbleGameLogic::instance->LevelIndex();
    const std::shared_ptr<Template> tutorial = level == BOUNCE_LEVEL   ? bounceTutorial
                                               : level == RADIUS_LEVEL ? radiusTutorial
                                               : level == LASER_LEVEL  ? laserTutorial
                                                                       : nullptr;
    if (!tutorial)
        return;
    guidedTutorialController = tutorial->Instantiate<BubbleGuidedTutorialController>();
    if (!guidedTutorialController)
        return;
    guidedTutorialController->Object().SetActive(false);
    guidedTutorialController->Init();
}

// The bounce level teaches with whatever is loaded. The two power-up levels teach only while their
// own bullet type is loaded; with no bullet at all they don't.
bool BubbleGameplayScreen::IsTeaching() const
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BulletBubblePtr& bullet = session.CurrentBulletModel();
    const auto isLoaded = [&bullet](BulletBubbleType type) {
        return bullet && bullet->GetBulletType() == type;
    };
    switch (session.LevelIndex()) {
    case BOUNCE_LEVEL:
        return true;
    case RADIUS_LEVEL:
        return isLoaded(BulletBubbleType::Radius);
    case LASER_LEVEL:
        return isLoaded(BulletBubbleType::Laser);
    default:
        return false;
    }
}

void BubbleGameplayScreen::ShowTutorialGuidesForCurrentLevel()
{
    if (guidedTutorialController) {
        // Creation left the object inactive, so it is activated before its guide lines are
        // updated.
        guidedTutorialController->Object().SetActive(true);
        UpdateTutorialGuides();
    }
    if (BubbleGameLogic::instance->ShouldShowSwapTutorial())
        shootingWidgetView->ShowSwapTutorialGuides(true);
}

// Called after whatever may change the loaded bullet: a swap, a power-up selected or deselected, a
// finished shot. IsTeaching is asked anew each time, so no state about it is kept.
void BubbleGameplayScreen::UpdateTutorialGuides()
{
    if (!guidedTutorialController)
        return;
    if (IsTeaching())
        guidedTutorialController->ShowCurrentGuideLine(true);
    else
        guidedTutorialController->HideAllGuideLines(true);
}

void BubbleGameplayScreen::HideAllTutorialGuides(bool animate)
{
    if (guidedTutorialController)
        guidedTutorialController->HideAllGuideLines(animate);
    shootingWidgetView->HideSwapTutorialGuides(animate);
    GameScreenFooterController()->HideAllPowerupTutorialGuides(animate);
}

// Hides without animation, as the object that would animate is destroyed right after. The null
// lets later calls skip the tutorial.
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
    // A type without inventory data counts as used up, just like a count of zero.
    const auto isUsedUp = [](BulletBubbleType type) {
        const BubblePowerUpItemData* item = BubbleInventoryManager::instance->GetPowerUpDataForType(type);
        return !item || item->itemCount <= 0;
    };
    const int level = BubbleGameLogic::instance->LevelIndex();
    // With no power-up left, the shot can't be repeated, so all lines go, not just the current
    // one. With one left, the lines stay for UpdateTutorialGuides to decide after the shot.
    if ((level == RADIUS_LEVEL && isUsedUp(BulletBubbleType::Radius)) ||
        (level == LASER_LEVEL && isUsedUp(BulletBubbleType::Laser)))
        guidedTutorialController->HideAllGuideLines(true);
}

void BubbleGameplayScreen::UpdateTutorialGuidesForShotCompleted()
{
    // If either power-up has just become charged, the guide lines are left as they are and only
    // the footer's guides get their turn.
    BubbleGameScreenFooterController& footer = *GameScreenFooterController();
    // A power-up that celebrates its charge gets its own arrow first.
    if (!footer.HasJustBecomeCharged(BulletBubbleType::Radius) &&
        !footer.HasJustBecomeCharged(BulletBubbleType::Laser))
        UpdateTutorialGuides();
    footer.TryShowPowerupTutorialGuides(true);
}

void BubbleGameplayScreen::UpdateTutorialGuidesForGameCompleted()
{
    HideAllTutorialGuides(true);
}

void BubbleGameplayScreen::UpdateTutorialGuidesForBulletSwap()
{
    shootingWidgetView->HideSwapTutorialGuides(true);
    UpdateTutorialGuides(); // for the other colour
}

void BubbleGameplayScreen::UpdateTutorialGuidesForPowerUpSelected(BulletBubbleType type)
{
    // The arrow to the button has done its work once the power-up is selected; the guide lines
    // then follow the bullet that is loaded now.
    GameScreenFooterController()->HidePowerUpTutorialGuideForType(type, true);
    UpdateTutorialGuides();
}

void BubbleGameplayScreen::UpdateTutorialGuidesForPowerUpDeselected()
{
    UpdateTutorialGuides();
}

} // namespace vorpex
