/*
 * Runs one layout of the footer: its row of power-up buttons, the separator between them, the
 * background and the space for a banner. Most calls are handed to every button, or to the one
 * found by its bubble type, where a type without a button is skipped. ForceUpdateLayout does the
 * measuring: it scales the row to the room it has, stretches the background and decides whether an
 * upright layout shows its separator. The touch tests at the end tell whether a screen point falls
 * on a button or anywhere on the footer.
 */
#include "game/hud/BubbleGameScreenFooterElements.h"

#include "core/ui/KESUIManager.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/hud/ButtonPowerUp.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/Toggle.h"
#include "platform/ui/layout/LayoutElement.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleGameScreenFooterElements);

void BubbleGameScreenFooterElements::DoFirstUpdate()
{
    const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance();
    // Without an interface manager there is no banner height to ask for, so the space starts out
    // hidden.
    SetBannerAdContainerActive(ui && ui->GetCurrentUIAdjustedBannerAdHeight() > 0);
    ForEachButton([this](ButtonPowerUp& button) {
        button.DoFirstUpdate();
        button.SetToggleGroup(toggleGroup.Get());
    });
}

void BubbleGameScreenFooterElements::DoUpdate()
{
    ForEachButton(&ButtonPowerUp::DoUpdate);
}

void BubbleGameScreenFooterElements::InitializePowerUps()
{
    ForEachButton(&ButtonPowerUp::Initialize);
}

void BubbleGameScreenFooterElements::ForEachButton(const std::function<void(ButtonPowerUp&)>& action) const
{
    for (const Ref<ButtonPowerUp>& button : buttonPowerUps)
        action(*button);
}

ButtonPowerUp* BubbleGameScreenFooterElements::GetPowerUpButtonForType(BulletBubbleType type) const
{
    // Takes the first button of the type, so a layout should hold one button for each.
    const auto found = std::find_if(buttonPowerUps.begin(), buttonPowerUps.end(), [type](const auto& button) {
        return button->GetBulletBubbleType() == type;
    });
    return found == buttonPowerUps.end() ? nullptr : found->Get();
}

void BubbleGameScreenFooterElements::SetPowerUpButtonToggle(BulletBubbleType type, bool isOn)
{
    if (ButtonPowerUp* button = GetPowerUpButtonForType(type))
        button->SetToggle(isOn, false, false);
}

void BubbleGameScreenFooterElements::ToggleOffAllPowerUps(bool playSound)
{
    ForEachButton([playSound](ButtonPowerUp& button) { button.SetToggle(false, true, playSound); });
}

void BubbleGameScreenFooterElements::DisableAllPowerUpButtons()
{
    ForEachButton(&ButtonPowerUp::Disable);
}

void BubbleGameScreenFooterElements::UpdatePowerUpInteractivity()
{
    ForEachButton(&ButtonPowerUp::UpdatePowerUpInteractivity);
}

void BubbleGameScreenFooterElements::CancelAllAnimations()
{
    ForEachButton(&ButtonPowerUp::CancelAllAnimations);
}

// Charges.

void BubbleGameScreenFooterElements::SyncAllButtonVisualChargeAmount()
{
    ForEachButton(&ButtonPowerUp::SyncVisualChargeAmount);
}

void BubbleGameScreenFooterElements::TweenAllButtonsToCurrentChargeAmount()
{
    ForEachButton(&ButtonPowerUp::TweenToCurrentChargeAmount);
}

void BubbleGameScreenFooterElements::AddPowerUpViewCharge(PowerUpChargeType chargeType, float chargeDelta,
                                                          float delay)
{
    for (const Ref<ButtonPowerUp>& button : buttonPowerUps) {
        const BubblePowerUpItemData* item =
            BubbleInventoryManager::instance->GetPowerUpDataForType(button->GetBulletBubbleType());
        // A locked power-up gathers nothing, and each one counts a single kind of charge: popped
        // bubbles leave a button that charges from drops unchanged.
        if (item && item->isUnlocked() && item->powerUpDefinitionData()->chargeType() == chargeType)
            button->TweenUpdateChargeProgress(chargeDelta, delay);
    }
}

int BubbleGameScreenFooterElements::GetPowerUpVisualChargeCount(BulletBubbleType type) const
{
    const ButtonPowerUp* button = GetPowerUpButtonForType(type);
    return button ? button->GetCurrentVisualChargeCount() : 0;
}

bool BubbleGameScreenFooterElements::IsBecomeChargedEffectPlaying() const
{
    return std::any_of(buttonPowerUps.begin(), buttonPowerUps.end(),
                       [](const auto& button) { return button->IsBecomeChargedEffectPlaying(); });
}

bool BubbleGameScreenFooterElements::AreAllPowerUpsUnlocked() const
{
    // True for a layout without buttons too, as all_of is for an empty range.
    return std::all_of(buttonPowerUps.begin(), buttonPowerUps.end(), [](const auto& button) {
        return BubbleInventoryManager::instance->IsPowerUpTypeUnlocked(button->GetBulletBubbleType());
    });
}

// Glow and arrows.

void BubbleGameScreenFooterElements::StartMovesLeftWarningAnimation()
{
    ForEachButton(&ButtonPowerUp::StartMovesLeftWarningAnimation);
}

void BubbleGameScreenFooterElements::CancelMovesLeftWarningAnimation()
{
    ForEachButton(&ButtonPowerUp::CancelMovesLeftWarningAnimation);
}

void BubbleGameScreenFooterElements::TryShowPowerupTutorialGuides(bool animate)
{
    ForEachButton([animate](ButtonPowerUp& button) { button.TryShowTutorialArrow(animate); });
}

void BubbleGameScreenFooterElements::HideAllPowerupTutorialGuides(bool animate)
{
    ForEachButton([animate](ButtonPowerUp& button) { button.HideTutorialArrow(animate); });
}

void BubbleGameScreenFooterElements::HidePowerUpTutorialGuideForType(BulletBubbleType type, bool animate)
{
    if (ButtonPowerUp* button = GetPowerUpButtonForType(type))
        button->HideTutorialArrow(animate);
}

// Layout.

void BubbleGameScreenFooterElements::ForceUpdateLayout()
{
    const Ref<BubbleScreenController> screens = BubbleScreenController::instance();
    // Until the layout values exist, the minimum height stays as it was.
    if (screens && screens->LayoutValuesExist())
        footerContainerLayoutElement->SetMinHeight(screens->LayoutValues().minGameplayFooterHeight);
    FitButtonsIntoRow();
    // The strip ends at the safe area, so the background gets the bottom inset on top: a strip of
    // 200 with an inset of 34 needs a height of 234.
    if (backgroundImage)
        backgroundImage->GetRectTransform().SetSizeAlong(
            RectTransform::Axis::Vertical, footerContainer->Size().y + KESUIManager::safeAreaBottomOffset);
    // In all other cases the separator keeps its present state. During a screen transition
    // positions are still changing, so the shooter's height can't be compared with the row yet.
    if (screens && IsUpright() && !screens->IsAnimatingScreenTransition() && AreAllPowerUpsUnlocked())
        powerUpLayoutSeparator->Object().SetActive(IsShooterInButtonRow());
}

void BubbleGameScreenFooterElements::FitButtonsIntoRow()
{
    RectTransform& buttons = toggleGroup->GetRectTransform();
    // The cast is to a reference, so a parent that isn't a RectTransform throws std::bad_cast
    // instead of giving a null pointer.
    const auto& room = dynamic_cast<const RectTransform&>(*buttons.Parent());
    // Upright, the whole row shrinks evenly and never grows: a row of 1000 in a room of 900 gets a
    // scale of 0.9, in a room of 1200 a scale of 1.
    if (IsUpright())
        return buttons.SetLocalScale(std::min(room.Size().x / buttons.Size().x, 1.0f));

    // In a nearly square window the buttons shrink further, but the space for the board between them doesn't.
    constexpr auto ACROSS = RectTransform::Axis::Horizontal;
    // The width of the buttons alone. It comes out the same on every call, because the separator
    // and the row are always widened by the same amount below.
    const float faces = buttons.Size().x - powerUpLayoutSeparator->Size().x;
    // Remembers the separator's width before the first change; 0 means not measured yet. Measuring
    // again later would take an already stretched width as the starting point, and the separator
    // would drift with each update.
    if (separatorWidth == 0)
        separatorWidth = powerUpLayoutSeparator->Size().x;
    float scale = std::min(room.Size().x / (faces + separatorWidth), 1.0f);
    const float board = separatorWidth * scale;
    // Matters only if the canvas is narrower than the row at the first scale. With faces of 600, a
    // separator of 400, a room of 900 and a canvas of 810, the scale starts at 0.9 and the board
    // gets 360; the buttons then have 450 left, which lowers the scale to 0.75.
    scale = std::min(scale, (KESUIManager::instance->GetCanvasSize().x - board) / faces);
    // The row's scale shrinks the separator as well, so its width is divided by that scale first.
    // In the example it becomes 480 and the row 1080, which at 0.75 show as 360 and 810, just the
    // canvas.
    powerUpLayoutSeparator->SetSizeAlong(ACROSS, board / scale);
    buttons.SetSizeAlong(ACROSS, faces + board / scale);
    buttons.SetLocalScale(scale);
}

bool BubbleGameScreenFooterElements::IsUpright() const
{
    return layoutType().IsOrientationMatch(KESLayout::LayoutOrientations::Portrait);
}

// Tells whether the shooter is about level with the separator's top edge. The two are drawn by
// different cameras, so both heights are turned into fractions of the view's height before they
// are compared. The gameplay screen and the interface manager must exist.
bool BubbleGameScreenFooterElements::IsShooterInButtonRow() const
{
    constexpr float REACH = 1.2f; // world
    const BubbleGameplayScreen& screen = *BubbleGameplayScreen::instance();
    const Camera& camera = screen.ScreenCamera();
    const Camera* uiCamera = BubbleUIManager::gameInstance()->UIBackgroundCamera();
    const Ref<ShootingWidgetView> shooter = screen.GetShootingWidgetView();
    if (!shooter || !uiCamera)
        return false;
    // The rectangle is in pixels; dividing by the camera's pixel height gives the same 0 to 1
    // scale as WorldToViewport.
    const float separatorTop = ScreenRectOf(*powerUpLayoutSeparator, *uiCamera).Max().y /
                               static_cast<float>(uiCamera->PixelHeight());
    const float shooterHeight = camera.WorldToViewport(shooter->GetTransform().Position()).y;
    // Turns the reach from world units into a fraction of the view, which is twice the camera's
    // size high. With a size of 6 it is 1.2 / 12 = 0.1, so heights of 0.25 and 0.18 count as
    // level, and 0.25 and 0.12 don't.
    return std::fabs(shooterHeight - separatorTop) < REACH / (2 * camera.size);
}

void BubbleGameScreenFooterElements::SetBannerAdContainerActive(bool isActive)
{
    bannerAdContainer->Object().SetActive(isActive);
}

void BubbleGameScreenFooterElements::UpdateBannerSize(float height)
{
    bannerAdContainer->SetMinHeight(height);
}

void BubbleGameScreenFooterElements::UpdateForColorScheme(const BubbleScreenColorScheme& scheme)
{
    if (backgroundImage)
        backgroundImage->color = scheme.gameplayFooterBackgroundColor;
    ForEachButton([&scheme](ButtonPowerUp& button) { button.UpdateForColorScheme(scheme); });
}

// Touches.

bool BubbleGameScreenFooterElements::BlocksFooterButtons(Vector2 screenPoint, const Camera& uiCamera) const
{
    // Tests the area each button names as blocking, which need not be the button's own rectangle.
    return std::any_of(buttonPowerUps.begin(), buttonPowerUps.end(), [&](const auto& button) {
        return RectangleContainsScreenPoint(button->BlockingRectTransform(), screenPoint, uiCamera);
    });
}

bool BubbleGameScreenFooterElements::BlocksScreenPoint(Vector2 screenPoint, const Camera& uiCamera) const
{
    const auto contains = [&](const RectTransform& area) {
        // A hidden area keeps its rectangle, so without the active check an absent banner would
        // still swallow touches.
        return area.Object().IsActiveInScene() && RectangleContainsScreenPoint(area, screenPoint, uiCamera);
    };
    // The buttons are tested apart from the strip, so one that reaches beyond its edge still
    // blocks there.
    return BlocksFooterButtons(screenPoint, uiCamera) || contains(*footerContainer) ||
           contains(bannerAdContainer->GetRectTransform());
}

void BubbleGameScreenFooterElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, buttonPowerUps, footerContainer, footerContainerLayoutElement, toggleGroup,
                           powerUpLayoutSeparator, bannerAdContainer);
    // Kept out of the required fields: a layout may have no background, which is why its uses
    // check for null.
    VORPEX_FIELDS(fields, backgroundImage);
}

} // namespace vorpex
