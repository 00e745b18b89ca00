/*
 * Runs the footer button of one power-up: locking, selecting, the shot drawn over it, the warning
 * glow and the introducing arrow. Taps arrive through OnToggle and calls from code through
 * SetToggle; both end in TriggerToggle, which updates the button and, if asked, the session. The
 * toggle control keeps its own on state beside isPowerUpToggled, so it is set silently wherever
 * the two could part. DoFirstUpdate must run before the glow or the arrow is used, as it records
 * the glow's colour and the arrow's resting place.
 */
#include "game/hud/ButtonPowerUp.h"

#include "core/tween/ColorTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "core/ui/KESUIManager.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BulletBubbleView.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/data/BubblePowerUpDefinitionData.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/SessionFooter.h"
#include "game/session/stage/SessionShop.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/shooter/SineWave.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Toggle.h"

namespace vorpex
{

VORPEX_COMPONENT(ButtonPowerUp);

// Looked up at each call instead of being kept, so the callers see the inventory's present record
// and have to allow for null.
BubblePowerUpItemData* ButtonPowerUp::Item() const
{
    return BubbleInventoryManager::instance->GetPowerUpDataForType(bulletBubbleType);
}

const BubblePowerUpDefinitionData* ButtonPowerUp::Definition() const
{
    const BubblePowerUpItemData* item = Item();
    return item ? item->powerUpDefinitionData() : nullptr;
}

bool ButtonPowerUp::IsFreeOnThisLevel() const
{
    const BubblePowerUpItemData* item = Item();
    return item && item->isInfiniteForCurrentLevel();
}

RectTransform& ButtonPowerUp::BlockingRectTransform() const
{
    return powerUpToggle->targetGraphic->GetRectTransform();
}

void ButtonPowerUp::DoFirstUpdate()
{
    // Removing an equal listener before adding it leaves a single registration, so one tap can't
    // call OnToggle twice.
    const auto onToggle = Listener<bool>(Bind<&ButtonPowerUp::OnToggle>(*this));
    powerUpToggle->onValueChanged -= onToggle; // the first update may run twice
    powerUpToggle->onValueChanged += onToggle;
    // The colour is taken only while it is visible. A second run finds the alpha already at 0 and
    // must not store that, or the glow would pulse between two transparent colours.
    if (warningPulseImage->color.a > 0) {
        originalColor = warningPulseImage->color;
        warningPulseImage->color.a = 0;
    }
    // The bounce and ShowTutorialArrow both set the position from this point, so offsets don't add
    // up from frame to frame.
    tutorialArrowStartPosition = powerUpTutorialArrowImage->GetRectTransform().AnchoredPosition();
    powerUpTutorialArrowImage->Object().SetActive(false);
}

void ButtonPowerUp::SetToggleGroup(ToggleGroup* group)
{
    powerUpToggle->SetGroup(group);
}

// The lock is read first because the later steps depend on it, and SyncVisualChargeAmount must run
// before the arrow's check, which uses the count it sets.
void ButtonPowerUp::Initialize()
{
    const BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    powerUpLocked = !inventory.IsPowerUpTypeUnlocked(bulletBubbleType);
    SetToggleStateWithoutCallback(false);
    activePowerUpContainer->Object().SetActive(!powerUpLocked);
    lockedPowerUpContainer->Object().SetActive(powerUpLocked);
    // With a limit of one charge the number would tell nothing that the charged look doesn't.
    chargeCountContainer->Object().SetActive(!powerUpLocked && MaxCharges() > 1);
    SyncVisualChargeAmount();
    if (!powerUpLocked && currentVisualChargeCount > 0)
        TryShowTutorialArrow(false);
    UpdatePowerUpInteractivity();
}

void ButtonPowerUp::SetInteractable(bool isInteractable)
{
    powerUpToggle->SetInteractable(isInteractable);
}

void ButtonPowerUp::UpdateForColorScheme(const BubbleScreenColorScheme& scheme)
{
    backgroundImage->color = scheme.powerUpButtonBackgroundColor;
}

// Selecting.

void ButtonPowerUp::OnToggle(bool toggled)
{
    // The control has already flipped when this is called. With shots the tap simply selects or
    // deselects. Without shots a chargeable power-up refuses the tap, while one that is bought is
    // toggled and then offered for sale.
    const Ref<BubbleGameplayScreen> screen = BubbleGameplayScreen::instance();
    const BubblePowerUpItemData* item = Item();
    // A missing definition counts as ignored, and that test comes first below, so Definition() can
    // be dereferenced there and in the rest of the method.
    const bool isIgnored = powerUpLocked || !Definition() || !screen || screen->IsAnimating() ||
                           BubbleScreenController::instance()->IsBetweenStates();
    const bool hasShots = item && (item->itemCount > 0 || item->isInfiniteForCurrentLevel());
    if (isIgnored || (!hasShots && Definition()->isChargeable())) {
        SetToggleStateWithoutCallback(isPowerUpToggled); // or the next tap would only undo this one
        return;
    }
    TriggerToggle(toggled, true, true);
    if (const Ref<ShootingWidgetView> shooter = screen->GetShootingWidgetView())
        shooter->PlayPowerUpToggledPulse(toggled);
    if (!hasShots)
        OfferPurchase();
}

void ButtonPowerUp::OfferPurchase()
{
    // The selection made a moment ago by OnToggle is taken back first. The popup is left out while
    // another view is still moving.
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    session.Footer().TurnPowerUpsOff(false); // also without an offer, or the shot would be free
    if (!KESUIManager::instance->IsViewAnimating())
        session.Shop().ShowPurchasePowerUpPopup(bulletBubbleType, {});
}

// The way for code to select the button. The control is set silently, or its change would call
// OnToggle and run the whole selection again.
void ButtonPowerUp::SetToggle(bool toggled, bool updateModels, bool playSounds)
{
    if (powerUpLocked)
        return;
    TriggerToggle(toggled, updateModels, playSounds);
    SetToggleStateWithoutCallback(toggled);
}

void ButtonPowerUp::SetToggleStateWithoutCallback(bool isOn)
{
    powerUpToggle->SetIsOnSilently(isOn);
}

// The common end of OnToggle and SetToggle. It leaves the control itself alone; SetToggle sets
// that, and after a tap it is already right.
void ButtonPowerUp::TriggerToggle(bool toggled, bool updateModels, bool playSounds)
{
    isPowerUpToggled = toggled;
    cancelPowerUpImage->Object().SetActive(toggled);
    // While selected, the button shows the cancel image instead of its shot. The charged look is
    // applied again when the shot returns.
    if (bulletBubbleView) {
        bulletBubbleView->Object().SetActive(!toggled);
        if (!toggled)
            bulletBubbleView->SetChargedState(isPowerUpCharged);
    }
    // Without updateModels only the button changes and the session isn't told.
    if (updateModels && Definition())
        BubbleGameLogic::instance->OnPowerUpToggled(toggled, bulletBubbleType);
    if (!playSounds)
        return;
    if (toggled)
        BubbleAudioHooks::instance().PlayPowerUpSelectSound(bulletBubbleType);
    else
        BubbleAudioHooks::instance().deselectPowerUpSound.Play();
}

// The power-up's shot.

void ButtonPowerUp::UpdatePowerUpBulletBubbleView(BulletBubbleView* view)
{
    // Null takes the view away. A new view is brought up to the button's present state, since it
    // may arrive while the power-up is selected or charged.
    bulletBubbleView = view;
    if (!view || !Definition())
        return;
    view->Object().SetName(std::string(NameOf(bulletBubbleType)) + " Power-up");
    view->Initialize(BulletBubble::NewBulletOfBulletType(bulletBubbleType));
    view->Object().SetActive(!isPowerUpToggled);
    view->SetChargedState(isPowerUpCharged);
}

Vector3 ButtonPowerUp::GetPowerUpBubbleUIPosition() const
{
    return powerUpBubbleContainer->Position();
}

Vector3 ButtonPowerUp::GetPowerUpBubbleWorldPosition() const
{
    // The interface and the game's world have separate coordinates, so the point goes through the
    // canvas's local space. The depth is replaced by a fixed one.
    const Canvas& canvas = *BubbleUIManager::gameInstance()->BackgroundCanvas();
    const Vector3 onCanvas = canvas.GetTransform().WorldToLocal(GetPowerUpBubbleUIPosition());
    const Vector3 world = BubbleScreenController::BackgroundCanvasLocalPointToWorldPoint(onCanvas.XY());
    return {world.x, world.y, POWER_UP_BULLET_WORLD_POS_Z};
}

float ButtonPowerUp::GetPowerUpBubbleWorldScale() const
{
    // Dividing by the canvas's scale leaves the container's scale in canvas units. A container at
    // 0.02 on a canvas at 0.01 has scale 2, so a size of 50 counts as 100 canvas units before it
    // is turned into world units. Only the width is used.
    const Canvas& canvas = *BubbleUIManager::gameInstance()->BackgroundCanvas();
    const float scale = powerUpBubbleContainer->WorldScale().x / canvas.GetTransform().WorldScale().x;
    return BubbleScreenController::CanvasToWorldVector(powerUpBubbleContainer->Size() * scale).x;
}

// The glow while few shots are left.

void ButtonPowerUp::StartMovesLeftWarningAnimation()
{
    // Ends a pulse that still runs, so two tweens never write the same colour. The image's object
    // is active only while the button is charged (see UpdateViewChargedState), so an empty button
    // doesn't glow.
    CancelMovesLeftWarningAnimation();
    warningPulseTween = KESUIGraphicColorTweener::Create(
        originalColor.WithAlpha(0), originalColor, Ref<Graphic>(*warningPulseImage),
        {.duration = BubbleUIAnimationParameters::instance().movesLeftWarningPulseDuration,
         .style = PlayStyle::PingPong});
    warningPulseTween->blockFrameRateLimiter = false;
    warningPulseTween->Start();
}

void ButtonPowerUp::CancelMovesLeftWarningAnimation()
{
    RemoveAndForget(warningPulseTween);
    // The removed tween may have stopped at any brightness.
    warningPulseImage->color.a = 0;
}

// The arrow.

void ButtonPowerUp::TryShowTutorialArrow(bool animate)
{
    // Stock is required here, so a power-up that is merely free on this level gets no arrow while
    // its count is 0.
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BubblePowerUpItemData* item = Item();
    if (item && item->itemCount > 0 && session.AllIntroPopupsComplete() && session.IsGameInProgress() &&
        session.ShouldShowTutorialArrowForPowerUpType(bulletBubbleType))
        ShowTutorialArrow(animate);
}

void ButtonPowerUp::FadeTutorialArrow(float from, float to, Listener<> onComplete)
{
    tutorialArrowFadeTweener = KESGenericTweener::Create(
        Listener<float>(
            *this, [=, this](float factor) { powerUpTutorialArrowImage->color.a = Lerp(from, to, factor); }),
        {.duration = tutorialArrowFadeDuration, .onComplete = std::move(onComplete)});
    tutorialArrowFadeTweener->Start();
}

void ButtonPowerUp::ShowTutorialArrow(bool animate)
{
    // Takes the old value and sets the new one in a single step. A second call while the arrow is
    // shown changes nothing and doesn't restart the fade.
    if (std::exchange(isShowingTutorialArrow, true))
        return;
    // A fade-out still under way has to go first, or its completion would switch off the arrow
    // that is being shown.
    EndTutorialArrowFade();
    powerUpTutorialArrowImage->GetRectTransform().SetAnchoredPosition(tutorialArrowStartPosition);
    powerUpTutorialArrowImage->Object().SetActive(true);
    powerUpTutorialArrowImage->color.a = animate ? 0.0f : 1.0f;
    if (animate)
        FadeTutorialArrow(0, 1, {});
}

void ButtonPowerUp::HideTutorialArrow(bool animate)
{
    if (!std::exchange(isShowingTutorialArrow, false))
        return;
    EndTutorialArrowFade();
    // The object stays active until the fade is over. The flag is already false by then, so
    // ShowTutorialArrow can bring the arrow back in the middle of it.
    if (animate)
        FadeTutorialArrow(1, 0, {*this, [this] { powerUpTutorialArrowImage->Object().SetActive(false); }});
    else
        powerUpTutorialArrowImage->Object().SetActive(false);
}

void ButtonPowerUp::EndTutorialArrowFade()
{
    RemoveAndForget(tutorialArrowFadeTweener);
}

void ButtonPowerUp::UpdateTutorialArrowBounceAnimation()
{
    // Asks the image and not isShowingTutorialArrow, so the arrow keeps bouncing while it fades
    // out.
    if (!powerUpTutorialArrowImage->IsActive())
        return;
    // A wave value of 0.5 lifts the arrow by 21.25 canvas units with the default delta.
    const float height = arrowBouncePositionDelta * SineWaveNow(tutorialArrowBounceCycleDuration);
    powerUpTutorialArrowImage->GetRectTransform().SetAnchoredPosition(tutorialArrowStartPosition +
                                                                      Vector2{0, height});
}

void ButtonPowerUp::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, powerUpToggle, backgroundImage, dynamicFillImage, cancelPowerUpImage,
                           activePowerUpContainer, lockedPowerUpContainer, warningPulseImage,
                           flashEffectImage, chargeCountContainer, chargeCountText, chargeCountPlusIcon,
                           powerUpBubbleContainer, powerUpTutorialArrowImage);
    VORPEX_FIELDS(fields, bulletBubbleType, tutorialArrowFadeDuration, tutorialArrowBounceCycleDuration,
                  arrowBouncePositionDelta);
}

} // namespace vorpex
