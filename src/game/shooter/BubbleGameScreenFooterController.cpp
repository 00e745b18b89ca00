#include "game/shooter/BubbleGameScreenFooterController.h"

#include "game/board/BubbleDefinitions.h"
#include "game/board/BulletBubbleView.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ButtonPowerUp.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleUIAnimationParameters.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

namespace vorpex
{
namespace
{
const RegisterComponent<BubbleGameScreenFooterController> registration("BubbleGameScreenFooterController");
using Elements = BubbleGameScreenFooterElements;
} // namespace

BubbleGameScreenFooterController* BubbleGameScreenFooterController::Instance()
{
    const BubbleUIManager* ui = BubbleUIManager::gameInstance();
    return ui ? ui->GameScreenFooter() : nullptr;
}

void BubbleGameScreenFooterController::ForEachButton(
    const std::function<void(ButtonPowerUp&)>& argAction) const
{
    ForEachLayout([&argAction](Elements& layout) { layout.ForEachButton(argAction); });
}

void BubbleGameScreenFooterController::ForEachButtonShown(
    const std::function<void(ButtonPowerUp&, bool)>& argAction) const
{
    ForEachLayout([&](Elements& layout) {
        const bool isShown = &layout == currentlyDisplayedElement();
        layout.ForEachButton([&](ButtonPowerUp& button) { argAction(button, isShown); });
    });
}

void BubbleGameScreenFooterController::DoFirstUpdate()
{
    if (powerUpBulletViewContainerParent)
        return; // the first update may run twice
    ForEachLayout([](Elements& layout) { layout.DoFirstUpdate(); });
    MakeBulletContainers();
    SyncPowerUpButtonBulletContainerPositions();
}

void BubbleGameScreenFooterController::DoUpdate(const KESTimeVals&)
{
    if (Elements* layout = currentlyDisplayedElement())
        layout->DoUpdate();
}

// Deals.

void BubbleGameScreenFooterController::SetupForNewBoard()
{
    TurnPowerUpsOff(false);
    Cleanup();
    InitializePowerUps();
    UpdatePowerUpInteractivity();
}

void BubbleGameScreenFooterController::SetupForResumedGame()
{
    InitializePowerUps();
    const BulletBubblePtr& bullet = BubbleGameLogic::instance->CurrentBulletModel();
    if (bullet)
        ForEachLayout(
            [&bullet](Elements& layout) { layout.SetPowerUpButtonToggle(bullet->GetBulletType(), true); });
    UpdatePowerUpInteractivity();
}

void BubbleGameScreenFooterController::Cleanup()
{
    for (auto& [type, bullet] : powerUpBullets) {
        if (bullet.view)
            bullet.view->Object().Destroy();
        bullet.view = nullptr;
    }
}

void BubbleGameScreenFooterController::InitializePowerUps()
{
    ForEachLayout([](Elements& layout) { layout.InitializePowerUps(); });
    SyncPowerUpButtonBulletViews();
    CheckForMovesLeftWarningAnimation();
}

// Layout.

void BubbleGameScreenFooterController::HandleScreenSizeChanged()
{
    CancelAllAnimations();
    ForceUpdateLayouts();
    SyncPowerUpButtonBulletViews();
    TryShowPowerupTutorialGuides(false);
}

void BubbleGameScreenFooterController::ForceUpdateLayouts()
{
    ForEachLayout([](Elements& layout) { layout.ForceUpdateLayout(); });
}

void BubbleGameScreenFooterController::SetBannerSpaceShown(bool argIsShown)
{
    ForEachLayout([argIsShown](Elements& layout) {
        layout.SetBannerAdContainerActive(argIsShown);
        layout.ForceUpdateLayout();
    });
    SyncPowerUpButtonBulletContainerPositions();
}

void BubbleGameScreenFooterController::UpdateBannerSize(float argHeight)
{
    ForEachLayout([argHeight](Elements& layout) { layout.UpdateBannerSize(argHeight); });
}

void BubbleGameScreenFooterController::UpdateForColorScheme(const BubbleScreenColorScheme& argScheme)
{
    ForEachLayout([&argScheme](Elements& layout) { layout.UpdateForColorScheme(argScheme); });
}

RectTransform* BubbleGameScreenFooterController::FooterContainer() const
{
    const Elements* layout = currentlyDisplayedElement();
    return layout ? &layout->FooterContainer() : nullptr;
}

bool BubbleGameScreenFooterController::BlocksScreenPoint(Vector2 argScreenPoint,
                                                         const Camera& argUICamera) const
{
    const Elements* layout = currentlyDisplayedElement();
    return layout && layout->BlocksScreenPoint(argScreenPoint, argUICamera);
}

bool BubbleGameScreenFooterController::BlocksFooterButtons(Vector2 argScreenPoint,
                                                           const Camera& argUICamera) const
{
    const Elements* layout = currentlyDisplayedElement();
    return layout && layout->BlocksFooterButtons(argScreenPoint, argUICamera);
}

// The shots over the buttons.

void BubbleGameScreenFooterController::MakeBulletContainers()
{
    SceneObject& camera = BubbleGameplayScreen::Instance()->ScreenCamera().Object();
    SceneObject& parent = SceneObject::Create("[PowerUpBullets]", &camera);
    BubbleInventoryManager::instance->ForEachPowerUpType([&](BulletBubbleType type) {
        SceneObject& container = SceneObject::Create("[" + std::string(NameOf(type)) + "]", &parent);
        powerUpBullets[type].container = container.GetTransform();
    });
    powerUpBulletViewContainerParent = parent.GetTransform();
}

void BubbleGameScreenFooterController::SyncPowerUpButtonBulletContainerPositions()
{
    const Elements* layout = currentlyDisplayedElement();
    if (!layout || !powerUpBulletViewContainerParent)
        return;
    powerUpBulletViewContainerParent->SetLocalPosition({});
    for (auto& [type, bullet] : powerUpBullets)
        if (const ButtonPowerUp* button = layout->GetPowerUpButtonForType(type)) {
            bullet.container->SetPosition(button->GetPowerUpBubbleWorldPosition());
            bullet.container->SetLocalScale(button->GetPowerUpBubbleWorldScale());
        }
}

void BubbleGameScreenFooterController::SyncPowerUpButtonBulletViews()
{
    const Elements* layout = currentlyDisplayedElement();
    if (!layout)
        return;
    const BubbleDefinitions& definitions = BubbleGameLogic::instance->GetBubbleDefinitions();
    for (auto& [type, bullet] : powerUpBullets) {
        ButtonPowerUp* button = layout->GetPowerUpButtonForType(type);
        if (!button)
            continue;
        if (!bullet.view)
            bullet.view =
                definitions.bulletPrefab->Instantiate<BulletBubbleView>(&bullet.container->Object());
        button->UpdatePowerUpBulletBubbleView(bullet.view.Get());
        bullet.view->Object().SetActive(!button->IsPowerUpToggled() && !button->IsPowerUpLocked());
    }
    SyncPowerUpButtonBulletContainerPositions();
}

void BubbleGameScreenFooterController::TogglePowerUpButtonBulletsVisibility(bool argIsVisible)
{
    if (powerUpBulletViewContainerParent)
        powerUpBulletViewContainerParent->Object().SetActive(argIsVisible);
}

void BubbleGameScreenFooterController::SetPowerUpsAlpha(float argAlpha)
{
    for (auto& [type, bullet] : powerUpBullets)
        if (bullet.view)
            bullet.view->SetAlpha(argAlpha);
}

Transform*
BubbleGameScreenFooterController::GetPowerUpBulletViewContainerForType(BulletBubbleType argType) const
{
    const PowerUpBullet* bullet = powerUpBullets.Find(argType);
    return bullet ? bullet->container.Get() : nullptr;
}

// What the player may do.

void BubbleGameScreenFooterController::OnPowerUpToggled(bool argToggled, BulletBubbleType argPowerUpType)
{
    if (const BubbleGameplayScreen* screen = BubbleGameplayScreen::Instance())
        if (ShootingWidgetView* shooter = screen->GetShootingWidgetView())
            shooter->OnPowerUpToggled(argToggled);
    ForEachLayout([=](Elements& layout) { layout.SetPowerUpButtonToggle(argPowerUpType, argToggled); });
}

void BubbleGameScreenFooterController::TurnPowerUpsOff(bool argPlaySound)
{
    ForEachButton([argPlaySound](ButtonPowerUp& button) { button.SetToggle(false, true, argPlaySound); });
}

void BubbleGameScreenFooterController::UpdatePowerUpInteractivity()
{
    ForEachButton([](ButtonPowerUp& button) { button.UpdatePowerUpInteractivity(); });
}

void BubbleGameScreenFooterController::DisablePowerUps()
{
    ForEachButton([](ButtonPowerUp& button) { button.Disable(); });
}

void BubbleGameScreenFooterController::CancelAllAnimations()
{
    if (const Elements* layout = currentlyDisplayedElement())
        layout->ForEachButton([](ButtonPowerUp& button) { button.CancelAllAnimations(); });
}

void BubbleGameScreenFooterController::CheckForMovesLeftWarningAnimation()
{
    const Elements* layout = currentlyDisplayedElement();
    if (!layout)
        return;
    const bool areFewLeft = BubbleUIAnimationParameters::instance().movesLeftWarningCount >=
                            BubbleGameLogic::instance->CurrentNumOfBullets();
    layout->ForEachButton(areFewLeft ? &ButtonPowerUp::StartMovesLeftWarningAnimation
                                     : &ButtonPowerUp::CancelMovesLeftWarningAnimation);
}

// Charges.

void BubbleGameScreenFooterController::UpdatePowerUpViewCharge(bool argAnimate)
{
    ForEachButtonShown([argAnimate](ButtonPowerUp& button, bool isShown) {
        if (argAnimate && isShown)
            button.TweenToCurrentChargeAmount();
        else
            button.SyncVisualChargeAmount();
    });
}

void BubbleGameScreenFooterController::AddPowerUpViewChargeForPops(float argChargeDelta, float argDelay)
{
    if (Elements* layout = currentlyDisplayedElement())
        layout->AddPowerUpViewCharge(PowerUpChargeType::PoppedBubbles, argChargeDelta, argDelay);
}

void BubbleGameScreenFooterController::AddPowerUpViewChargeForDrops(float argChargeDelta, float argDelay)
{
    if (Elements* layout = currentlyDisplayedElement())
        layout->AddPowerUpViewCharge(PowerUpChargeType::DroppedBubbles, argChargeDelta, argDelay);
}

bool BubbleGameScreenFooterController::HasJustBecomeCharged(BulletBubbleType argType) const
{
    const Elements* layout = currentlyDisplayedElement();
    if (!layout)
        return false;
    const BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    const bool showsNoneYet = inventory.IsPowerUpTypeUnlocked(argType) &&
                              inventory.GetCurrentPowerUpChargeCount(argType) > 0 &&
                              layout->GetPowerUpVisualChargeCount(argType) == 0;
    return showsNoneYet || layout->IsBecomeChargedEffectPlaying();
}

// Tutorial arrows.

void BubbleGameScreenFooterController::TryShowPowerupTutorialGuides(bool argAnimate)
{
    ForEachButtonShown([argAnimate](ButtonPowerUp& button, bool isShown) {
        button.TryShowTutorialArrow(argAnimate && isShown);
    });
}

void BubbleGameScreenFooterController::HideAllPowerupTutorialGuides(bool argAnimate)
{
    ForEachButtonShown([argAnimate](ButtonPowerUp& button, bool isShown) {
        button.HideTutorialArrow(argAnimate && isShown);
    });
}

void BubbleGameScreenFooterController::HidePowerUpTutorialGuideForType(BulletBubbleType argType,
                                                                       bool argAnimate)
{
    ForEachButtonShown([=](ButtonPowerUp& button, bool isShown) {
        if (button.GetBulletBubbleType() == argType)
            button.HideTutorialArrow(argAnimate && isShown);
    });
}

} // namespace vorpex
