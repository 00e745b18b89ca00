/*
 * Passes the session's changes on to the footer's layouts and keeps one shot for each power-up
 * type over its button in the displayed layout. The shots hang below the gameplay camera, outside
 * the layouts, so whatever moves the buttons must be followed by a sync of the containers.
 * DoFirstUpdate builds these containers once; the views in them are made on demand by
 * SyncPowerUpButtonBulletViews and destroyed for each new board. Buttons are set up before shots,
 * because a shot's visibility is read from its button.
 */
#include "game/hud/BubbleGameScreenFooterController.h"

#include "game/board/BulletBubbleView.h"
#include "game/data/BubbleDefinitions.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/hud/ButtonPowerUp.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleGameScreenFooterController);

Ref<BubbleGameScreenFooterController> BubbleGameScreenFooterController::instance()
{
    const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance();
    return ui ? ui->GameScreenFooter() : nullptr;
}

bool BubbleGameScreenFooterController::IsDisplayed(const Elements& layout) const
{
    // Compares addresses, not contents. Callers use it to let one layout animate while the hidden
    // ones take the same change without animation.
    return &layout == currentlyDisplayedElement();
}

void BubbleGameScreenFooterController::DoFirstUpdate()
{
    // The parent doubles as the mark that the containers exist. Without this check a second run
    // would build another set and leave the first one orphaned below the camera.
    if (powerUpBulletViewContainerParent)
        return; // the first update may run twice
    ForEachLayout(&Elements::DoFirstUpdate);
    MakeBulletContainers();
    SyncPowerUpButtonBulletContainerPositions();
}

void BubbleGameScreenFooterController::DoUpdate(const KESTimeVals&)
{
    DisplayedLayout().DoUpdate();
}

// Deals.

void BubbleGameScreenFooterController::SetupForNewBoard()
{
    // The order matters: the buttons go off first, because a shot stays hidden while its button is
    // toggled, and the old views must be gone before InitializePowerUps makes new ones.
    TurnPowerUpsOff(false);
    Cleanup();
    InitializePowerUps();
    UpdatePowerUpInteractivity();
}

void BubbleGameScreenFooterController::SetupForResumedGame()
{
    // Unlike a new board, this destroys no views, so those that exist are used again.
    InitializePowerUps();
    const BulletBubblePtr& bullet = BubbleGameLogic::instance->CurrentBulletModel();
    // If the bullet in play is a power-up, its button has to show as toggled again. A bullet type
    // without a button changes nothing, as the layouts skip types they can't find.
    if (bullet)
        ForEachLayout(&Elements::SetPowerUpButtonToggle, bullet->GetBulletType(), true);
    UpdatePowerUpInteractivity();
}

void BubbleGameScreenFooterController::Cleanup()
{
    for (auto& [type, bullet] : powerUpBullets) {
        if (bullet.view)
            bullet.view->Object().Destroy();
        // An empty view tells the next sync to make a new one. The containers stay, since they are
        // built just once.
        bullet.view = nullptr;
    }
}

void BubbleGameScreenFooterController::InitializePowerUps()
{
    ForEachLayout(&Elements::InitializePowerUps);
    SyncPowerUpButtonBulletViews();
    CheckForMovesLeftWarningAnimation();
}

// Layout.

void BubbleGameScreenFooterController::HandleScreenSizeChanged()
{
    // Animations stop before the layout changes under them. The shots are synced only after the
    // layouts are updated, because they copy the buttons' new positions and may now belong to
    // another layout's buttons.
    CancelAllAnimations();
    ForceUpdateLayouts();
    SyncPowerUpButtonBulletViews();
    TryShowPowerupTutorialGuides(false);
    // The warning depends on the bullets left, which matter only while a game is running.
    if (BubbleGameLogic::instance->IsGameInProgress())
        CheckForMovesLeftWarningAnimation();
}

void BubbleGameScreenFooterController::ForceUpdateLayouts()
{
    ForEachLayout(&Elements::ForceUpdateLayout);
}

void BubbleGameScreenFooterController::SetBannerSpaceShown(bool isShown)
{
    ForEachLayout([isShown](Elements& layout) {
        layout.SetBannerAdContainerActive(isShown);
        layout.ForceUpdateLayout();
    });
    // The banner's space can shift the buttons, and the shots don't follow by themselves. One sync
    // after all layouts are updated is enough, as only the displayed layout's buttons are read.
    SyncPowerUpButtonBulletContainerPositions();
}

void BubbleGameScreenFooterController::UpdateBannerSize(float height)
{
    ForEachLayout(&Elements::UpdateBannerSize, height);
}

void BubbleGameScreenFooterController::UpdateForColorScheme(const BubbleScreenColorScheme& scheme)
{
    ForEachLayout(&Elements::UpdateForColorScheme, scheme);
}

RectTransform* BubbleGameScreenFooterController::FooterContainer() const
{
    return &DisplayedLayout().FooterContainer();
}

bool BubbleGameScreenFooterController::BlocksScreenPoint(Vector2 screenPoint, const Camera& uiCamera) const
{
    return DisplayedLayout().BlocksScreenPoint(screenPoint, uiCamera);
}

bool BubbleGameScreenFooterController::BlocksFooterButtons(Vector2 screenPoint, const Camera& uiCamera) const
{
    return DisplayedLayout().BlocksFooterButtons(screenPoint, uiCamera);
}

// The shots over the buttons.

void BubbleGameScreenFooterController::MakeBulletContainers()
{
    SceneObject& camera = BubbleGameplayScreen::instance()->ScreenCamera().Object();
    SceneObject& parent = SceneObject::Create("[PowerUpBullets]", &camera);
    // This fills the map's keys. Later loops go over the map, so a type the inventory doesn't list
    // here gets no shot, even if a layout has a button for it.
    BubbleInventoryManager::instance->ForEachPowerUpType([&](BulletBubbleType type) {
        SceneObject& container = SceneObject::Create("[" + std::string(NameOf(type)) + "]", &parent);
        powerUpBullets[type].container = container.GetTransform();
    });
    // Set last, once the containers are ready, because other methods take a parent that is set to
    // mean that they can be used.
    powerUpBulletViewContainerParent = parent.GetTransform();
}

void BubbleGameScreenFooterController::SyncPowerUpButtonBulletContainerPositions()
{
    if (!powerUpBulletViewContainerParent)
        return;
    // Has to come before the loop: the containers are its children, so moving it afterwards would
    // carry them away from the world positions they were just given.
    powerUpBulletViewContainerParent->SetLocalPosition({});
    for (auto& [type, bullet] : powerUpBullets) {
        // A type without a button in the displayed layout keeps its container where it was.
        if (const ButtonPowerUp* button = DisplayedLayout().GetPowerUpButtonForType(type)) {
            bullet.container->SetPosition(button->GetPowerUpBubbleWorldPosition());
            bullet.container->SetLocalScale(button->GetPowerUpBubbleWorldScale());
        }
    }
}

void BubbleGameScreenFooterController::SyncPowerUpButtonBulletViews()
{
    const BubbleDefinitions& definitions = BubbleGameLogic::instance->GetBubbleDefinitions();
    for (auto& [type, bullet] : powerUpBullets) {
        ButtonPowerUp* button = DisplayedLayout().GetPowerUpButtonForType(type);
        if (!button)
            continue;
        // Made at the first sync after Cleanup; later syncs only refresh the existing view from
        // the button.
        if (!bullet.view)
            bullet.view =
                definitions.bulletPrefab->Instantiate<BulletBubbleView>(&bullet.container->Object());
        button->UpdatePowerUpBulletBubbleView(bullet.view.Get());
        // The shot shows only over a button that is neither toggled nor locked. Toggling a
        // power-up on therefore hides its shot at the next sync, and toggling it off brings it
        // back.
        bullet.view->Object().SetActive(!button->IsPowerUpToggled() && !button->IsPowerUpLocked());
    }
    SyncPowerUpButtonBulletContainerPositions();
}

void BubbleGameScreenFooterController::TogglePowerUpButtonBulletsVisibility(bool isVisible)
{
    // Switches the parent rather than the views, so each shot keeps its own shown or hidden state
    // for when the parent comes back.
    if (powerUpBulletViewContainerParent)
        powerUpBulletViewContainerParent->Object().SetActive(isVisible);
}

void BubbleGameScreenFooterController::SetPowerUpsAlpha(float alpha)
{
    // The alpha isn't remembered: a view made after this call doesn't receive it.
    for (auto& [type, bullet] : powerUpBullets)
        if (bullet.view)
            bullet.view->SetAlpha(alpha);
}

Transform* BubbleGameScreenFooterController::GetPowerUpBulletViewContainerForType(BulletBubbleType type) const
{
    // Before the first update the map is empty, so the answer is null for every type.
    const PowerUpBullet* bullet = powerUpBullets.Find(type);
    return bullet ? bullet->container.Get() : nullptr;
}

// What the player may do.

void BubbleGameScreenFooterController::OnPowerUpToggled(bool toggled, BulletBubbleType powerUpType)
{
    // Without a screen or a shooter the buttons are still updated. They are set in every layout,
    // so a change of layout shows the same choice.
    if (const Ref<BubbleGameplayScreen> screen = BubbleGameplayScreen::instance())
        if (const Ref<ShootingWidgetView> shooter = screen->GetShootingWidgetView())
            shooter->OnPowerUpToggled(toggled);
    ForEachLayout(&Elements::SetPowerUpButtonToggle, powerUpType, toggled);
}

void BubbleGameScreenFooterController::TurnPowerUpsOff(bool playSound)
{
    ForEachLayout(&Elements::ToggleOffAllPowerUps, playSound);
}

void BubbleGameScreenFooterController::UpdatePowerUpInteractivity()
{
    ForEachLayout(&Elements::UpdatePowerUpInteractivity);
}

void BubbleGameScreenFooterController::DisablePowerUps()
{
    ForEachLayout(&Elements::DisableAllPowerUpButtons);
}

void BubbleGameScreenFooterController::CancelAllAnimations()
{
    DisplayedLayout().CancelAllAnimations();
}

void BubbleGameScreenFooterController::CheckForMovesLeftWarningAnimation()
{
    // The limit itself counts as few: with a warning count of 5, the glow starts at 5 bullets left
    // and is cancelled at 6.
    const bool areFewLeft = BubbleUIAnimationParameters::instance().movesLeftWarningCount >=
                            BubbleGameLogic::instance->CurrentNumOfBullets();
    if (areFewLeft)
        DisplayedLayout().StartMovesLeftWarningAnimation();
    else
        DisplayedLayout().CancelMovesLeftWarningAnimation();
}

// Charges.

void BubbleGameScreenFooterController::UpdatePowerUpViewCharge(bool animate)
{
    ForEachLayout([=, this](Elements& layout) {
        // Hidden layouts jump straight to the inventory's amount, so they are already right if the
        // screen turns during the tween.
        if (animate && IsDisplayed(layout))
            layout.TweenAllButtonsToCurrentChargeAmount();
        else
            layout.SyncAllButtonVisualChargeAmount();
    });
}

void BubbleGameScreenFooterController::SyncPowerUpChargeCountsForType(BulletBubbleType type)
{
    ForEachLayout([type](Elements& layout) {
        if (ButtonPowerUp* button = layout.GetPowerUpButtonForType(type))
            button->SyncVisualChargeAmount();
    });
}

void BubbleGameScreenFooterController::AddPowerUpViewChargeForPops(float chargeDelta, float delay)
{
    // Adds to what the displayed buttons show, not to the inventory. Hidden layouts catch up at
    // the next UpdatePowerUpViewCharge or SyncPowerUpChargeCountsForType.
    DisplayedLayout().AddPowerUpViewCharge(PowerUpChargeType::PoppedBubbles, chargeDelta, delay);
}

void BubbleGameScreenFooterController::AddPowerUpViewChargeForDrops(float chargeDelta, float delay)
{
    DisplayedLayout().AddPowerUpViewCharge(PowerUpChargeType::DroppedBubbles, chargeDelta, delay);
}

bool BubbleGameScreenFooterController::HasJustBecomeCharged(BulletBubbleType type) const
{
    const BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    // The inventory runs ahead of the buttons while a charge is still on its way: with 1 in the
    // inventory and 0 shown this is true, and once the button shows 1 only a playing effect keeps
    // the answer true.
    const bool showsNoneYet = inventory.IsPowerUpTypeUnlocked(type) &&
                              inventory.GetCurrentPowerUpChargeCount(type) > 0 &&
                              DisplayedLayout().GetPowerUpVisualChargeCount(type) == 0;
    return showsNoneYet || DisplayedLayout().IsBecomeChargedEffectPlaying();
}

// Tutorial arrows.

void BubbleGameScreenFooterController::TryShowPowerupTutorialGuides(bool animate)
{
    // Every layout gets the arrows, but the hidden ones without animation, so they are in place
    // after a change of layout.
    ForEachLayout(
        [=, this](Elements& layout) { layout.TryShowPowerupTutorialGuides(animate && IsDisplayed(layout)); });
}

void BubbleGameScreenFooterController::HideAllPowerupTutorialGuides(bool animate)
{
    ForEachLayout(
        [=, this](Elements& layout) { layout.HideAllPowerupTutorialGuides(animate && IsDisplayed(layout)); });
}

void BubbleGameScreenFooterController::HidePowerUpTutorialGuideForType(BulletBubbleType type, bool animate)
{
    ForEachLayout([=, this](Elements& layout) {
        layout.HidePowerUpTutorialGuideForType(type, animate && IsDisplayed(layout));
    });
}

} // namespace vorpex
