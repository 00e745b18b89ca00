/*
 * Keeps the views of up to three loaded shots in step with the session's models, along with the
 * number of shots, the swap circle and the tutorial guides. Models arrive through SetUpForNewBoard
 * or SyncLoadedBulletBubbleViews; both place the second point, drop or fill the views, then settle
 * scale and visibility for a power-up. The power-up pulse animates those same scales and settles
 * them again when it completes. It and the warning pulse keep their tweens in members and end the
 * one before, so that two don't write the same value. DoFirstUpdate has to come before a warning
 * pulse, as it reads the colour that the text returns to.
 */
#include "game/shooter/ShootingWidgetView.h"

#include "core/device/KESInputManager.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/BulletBubbleView.h"
#include "game/data/BubbleDefinitions.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/BubbleFingerSwipeHintEffect.h"
#include "game/shooter/BubbleSwapTutorialController.h"
#include "game/shooter/GuideLineView.h"
#include "game/shooter/WorldSpaceButton2D.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"
#include "platform/text/WorldText.h"

namespace vorpex
{

VORPEX_COMPONENT(ShootingWidgetView);

void ShootingWidgetView::DoFirstUpdate()
{
    // Built before the check because Contains looks for an equal listener: same object, same
    // method. Finding it means the setup below is done; going on would add the click listeners
    // twice, and one click would then swap twice.
    const auto onTouchEnded = Listener<Vector2>(Bind<&ShootingWidgetView::HandleTouchEnded>(*this));
    if (KESInputManager::instance->onTouchEnded.Contains(onTouchEnded))
        return; // the first update may run twice
    // Read while the scene's own values still stand. After a pulse has begun, these would pick up
    // a half-blended colour or a scaled text.
    startingBulletTextColor = numOfBulletsText->color;
    numOfBulletsTextScaleOrig = numOfBulletsText->GetTransform().LocalScale();
    extraShotsEffectStartPosition = extraShotsEffectSpriteRenderer->GetTransform().LocalPosition();
    extraShotsEffectSpriteRenderer->Object().SetActive(false);
    for (WorldSpaceButton2D* button : {swapCircleButton.Get(), &swapTutorialController->WordsButton()})
        button->AddOnClickListener(Bind<&ShootingWidgetView::OnSwapCircleClicked>(*this));
    guideLineView->DoFirstUpdate();
    swapTutorialController->Init();
    // Added after the input processor's callback, which must fire at this angle first.
    KESInputManager::instance->onTouchEnded += onTouchEnded;
}

// The release ends the aim only while a game runs. The session is tested first since touches also
// end when there is none.
void ShootingWidgetView::HandleTouchEnded(Vector2)
{
    if (BubbleGameLogic::instance && BubbleGameLogic::instance->IsGameInProgress())
        ResetInputData();
}

Vector3 ShootingWidgetView::GetCurrentOriginPos() const
{
    return currentBulletPoint->Position();
}

void ShootingWidgetView::SetRenderLayer(int layer)
{
    Object().SetLayerRecursively(layer);
}

// The loaded shots.

void ShootingWidgetView::SetUpForNewBoard(int totalBullets, const BulletBubblePtr& current,
                                          const BulletBubblePtr& second, const BulletBubblePtr& third)
{
    CancelAllAnimations(); // the next shot of the board before may still move up
    SetBulletCountText(totalBullets);
    UpdateLoadedBulletBubbleViews(current, second, third);
    SetOriginHeight();
    CheckForMovesLeftWarningAnimation();
}

// Moves the whole widget so that the loaded shot's point, not the widget's centre, sits at the
// height where the board's shots start. With the origin at y = -3 and the point at local y = 1,
// the widget goes to -4 and the point ends at -4 + 1 = -3. This counts on the widget being
// unscaled.
void ShootingWidgetView::SetOriginHeight()
{
    GetTransform().SetPosition(
        {0, BubbleBoardView::GetVorpexOrigin().y - currentBulletPoint->LocalPosition().y, 0});
}

void ShootingWidgetView::SetBulletCountText(int count)
{
    numOfBulletsText->SetText(std::to_string(count));
}

bool ShootingWidgetView::IsThirdBubbleActive()
{
    return BubbleInventoryManager::instance->IsPreLevelBoosterActive(
        BubblePreLevelBoosterType::ThirdBubbleSwap);
}

// With a third shot the second point mirrors the third across the vertical axis: third at (0.8,
// -0.5) puts it at (-0.8, -0.5). Without one it lies opposite the loaded shot through the centre:
// (0, 1) gives (0, -1). Its own depth is kept, so the drawing order doesn't change.
void ShootingWidgetView::PlaceSecondBulletPoint()
{
    const Vector3 current = currentBulletPoint->LocalPosition();
    const Vector3 third = thirdBulletPoint->LocalPosition();
    const float depth = secondBulletPoint->LocalPosition().z;
    secondBulletPoint->SetLocalPosition(IsThirdBubbleActive() ? Vector3(-third.x, third.y, depth)
                                                              : Vector3(-current.x, -current.y, depth));
}

void ShootingWidgetView::Load(BulletView& view, const BulletBubblePtr& model, const Ref<Transform>& point,
                              float scale)
{
    // An empty model leaves the view as it was; removing it is up to the caller.
    if (!model)
        return;
    // A view is made once and then reused for later models, so position and scale are set on each
    // load: a swap or a pulse may have left others behind.
    if (!view)
        view = BubbleGameLogic::instance->GetBubbleDefinitions().bulletPrefab->Instantiate<BulletBubbleView>(
            &Object());
    view->GetTransform().SetLocalPosition(point->LocalPosition());
    view->GetTransform().SetLocalScale(scale);
    view->Initialize(model);
}

void ShootingWidgetView::LoadCurrentBulletModel(const BulletBubblePtr& model)
{
    Load(currentBulletView, model, currentBulletPoint, 1);
}

void ShootingWidgetView::LoadSecondBulletModel(const BulletBubblePtr& model)
{
    Load(secondBulletView, model, secondBulletPoint, SECONDARY_BULLET_SCALE);
}

void ShootingWidgetView::LoadThirdBulletModel(const BulletBubblePtr& model)
{
    Load(thirdBulletView, model, thirdBulletPoint, SECONDARY_BULLET_SCALE);
}

// Takes the member by reference and empties it, so that the next Load makes a new view instead of
// filling the destroyed one.
void ShootingWidgetView::DestroyBullet(BulletView& view)
{
    if (view)
        view->Object().Destroy();
    view = nullptr;
}

void ShootingWidgetView::ClearBullets()
{
    // Pointers, because a list of the views themselves would hold copies and the members would
    // keep their destroyed views.
    for (BulletView* view : {&currentBulletView, &secondBulletView, &thirdBulletView})
        DestroyBullet(*view);
}

void ShootingWidgetView::SyncLoadedBulletBubbleViews()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    UpdateLoadedBulletBubbleViews(session.CurrentBulletModel(), session.SecondBulletModel(),
                                  session.ThirdBulletModel());
}

void ShootingWidgetView::UpdateLoadedBulletBubbleViews(const BulletBubblePtr& current,
                                                       const BulletBubblePtr& second,
                                                       const BulletBubblePtr& third)
{
    // Must precede the loading below, which copies the point's position into the second view.
    PlaceSecondBulletPoint();
    if (!current)
        DestroyBullet(currentBulletView);
    if (!second)
        DestroyBullet(secondBulletView);
    // Without the booster the third view goes even if the session hands over a model for it.
    if (!third || !IsThirdBubbleActive())
        DestroyBullet(thirdBulletView);
    LoadCurrentBulletModel(current);
    LoadSecondBulletModel(second);
    if (IsThirdBubbleActive())
        LoadThirdBulletModel(third);
    // Comes last: whether the waiting shots are hidden depends on the model that the current view
    // has just been given.
    SettlePowerUpSelection();
}

// A power-up in the shooter stands alone: the shots that wait can't be swapped with it.

void ShootingWidgetView::OnPowerUpToggled(bool toggled)
{
    if (currentBulletView) {
        currentBulletView->SetChargedState(toggled);
        if (!toggled)
            currentBulletView->Object().SetActive(true);
    }
    SettlePowerUpSelection();
}

// Puts the loaded shots into their state of rest: full size for the current one, 0.75 for those
// that wait, which are hidden behind a power-up. It depends only on the current view and the
// booster, so it may be called at any time and repeatedly.
void ShootingWidgetView::SettlePowerUpSelection()
{
    const bool isPowerUp = currentBulletView && currentBulletView->IsPowerUpBullet();
    if (currentBulletView)
        currentBulletView->GetTransform().SetLocalScale(1);
    if (secondBulletView) {
        secondBulletView->GetTransform().SetLocalScale(SECONDARY_BULLET_SCALE);
        secondBulletView->Object().SetActive(!isPowerUp);
    }
    if (thirdBulletView) {
        thirdBulletView->GetTransform().SetLocalScale(SECONDARY_BULLET_SCALE);
        thirdBulletView->Object().SetActive(!isPowerUp && IsThirdBubbleActive());
    }
}

void ShootingWidgetView::EndPowerUpPulse()
{
    RemoveAndForget(powerUpSelectPulseTween);
}

void ShootingWidgetView::PlayPowerUpToggledPulse(bool toggled)
{
    constexpr float SECONDS = 0.2f;
    // The old pulse has to go before the scales are settled, or its next step would overwrite
    // them.
    EndPowerUpPulse();
    SettlePowerUpSelection();
    // Shown for the length of the pulse even with a power-up loaded, so that they can be seen
    // shrinking. The settling at the end hides them.
    if (secondBulletView)
        secondBulletView->Object().SetActive(true);
    if (thirdBulletView)
        thirdBulletView->Object().SetActive(IsThirdBubbleActive());

    // Toggled on, the waiting shots go from 0.75 to 0; toggled off, from 0 to 0.75. The target is
    // the constant minus the start, which swaps the two.
    const float waitingFrom = toggled ? SECONDARY_BULLET_SCALE : 0;
    const auto pulse = [this, waitingFrom](float factor) {
        // BackOut overshoots 1, hence the unclamped blend and the floor at 0 below. At a factor of
        // 1.1 with a power-up coming in, 0.75 - 0.75 * 1.1 = -0.075, which would turn the shots
        // inside out.
        const float waiting = LerpUnclamped(waitingFrom, SECONDARY_BULLET_SCALE - waitingFrom, factor);
        // The members are read at each step, so a view that is dropped or replaced during the
        // pulse is skipped or picked up.
        if (currentBulletView)
            currentBulletView->GetTransform().SetLocalScale(factor);
        for (const BulletView& view : {secondBulletView, thirdBulletView})
            if (view)
                view->GetTransform().SetLocalScale(std::max(waiting, 0.0f));
    };
    powerUpSelectPulseTween = KESGenericTweener::Create(
        Listener<float>(*this, pulse),
        {.duration = SECONDS, .easing = TweenEasing::BackOut, .onComplete = {*this, [this] {
                                                                                 powerUpSelectPulseTween =
                                                                                     nullptr;
                                                                                 SettlePowerUpSelection();
                                                                             }}});
    powerUpSelectPulseTween->Start();
}

// The number of shots.

void ShootingWidgetView::CheckForMovesLeftWarningAnimation()
{
    const int numWarnings = BubbleUIAnimationParameters::instance().movesLeftWarningCount;
    // The limit itself counts: with a warning count of 10 the pulse runs at 10 shots and is
    // cancelled at 11. The count comes from the session, not from the text, which may still be
    // waiting for its own pulse to change it.
    if (numWarnings >= BubbleGameLogic::instance->CurrentNumOfBullets())
        StartMovesLeftWarningTextPulse();
    else
        CancelMovesLeftTextPulseAnimation();
}

void ShootingWidgetView::StartMovesLeftWarningTextPulse()
{
    // Ending the old pulse also restores the starting colour, so a repeated call starts afresh.
    CancelMovesLeftTextPulseAnimation();
    const BubbleUIAnimationParameters& parameters = BubbleUIAnimationParameters::instance();
    bulletCountPulseTween = KESGenericTweener::Create(
        Listener<float>(*this,
                        [this, warning = parameters.movesLeftWarningColor](float factor) {
                            numOfBulletsText->color = Lerp(startingBulletTextColor, warning, factor);
                        }),
        {.duration = parameters.movesLeftWarningPulseDuration,
         .onComplete = {*this, [this] { numOfBulletsText->color = startingBulletTextColor; }},
         .style = PlayStyle::PingPong});
    bulletCountPulseTween->blockFrameRateLimiter = false;
    bulletCountPulseTween->Start();
}

void ShootingWidgetView::CancelMovesLeftTextPulseAnimation()
{
    // The completion callback is needed here: it is what gives the text its starting colour back.
    RemoveAndForget(bulletCountPulseTween, TweenedValue::JumpsToItsEnd, OnComplete::IsCalled);
}

// Only builds the tween; the caller starts it or puts it in a sequence. The duration covers both
// ways, so 0.4 seconds means 0.2 to grow and 0.2 to shrink.
TweenerPtr ShootingWidgetView::GetTextPulseTween(int setCountValue, float scaleFactor, float delay,
                                                 float duration)
{
    const TweenerPtr pulse = KESGenericTweener::Create(
        Listener<float>(*this,
                        [this, scaleFactor](float factor) {
                            bulletCountTextContainer->SetLocalScale(Lerp(1.0f, scaleFactor, factor));
                        }),
        {.duration = duration / 2, .delay = delay, .style = PlayStyle::PingPongOnce});
    // Also when it is cancelled halfway.
    pulse->onTweenCleanup += Listener<KESTweenerBase&>(
        *this, [this](KESTweenerBase&) { bulletCountTextContainer->SetLocalScale(1); });
    // The turn is where the text is largest, so the number changes at the peak of the pulse.
    pulse->onChangeDirection +=
        Listener<>(*this, [this, setCountValue] { SetBulletCountText(setCountValue); });
    return pulse;
}

// The swap circle.

void ShootingWidgetView::StartSwapCircleAnim()
{
    constexpr float SECONDS = 5; // for half a turn, after which it looks the same
    // A circle that already turns is left alone; a new tween would throw it back to 0 degrees.
    if (swapCircleAnim)
        return;
    swapCircleAnim =
        KESRotationTweener::Create({}, {0, 0, 180}, swapCircleSpriteRenderer->GetTransform(),
                                   TweenIn::LocalSpace, {.duration = SECONDS, .style = PlayStyle::Loop});
    swapCircleAnim->blockFrameRateLimiter = false;
    swapCircleAnim->Start();
}

void ShootingWidgetView::StopSwapCircleAnim()
{
    // The circle stops at the angle it has reached instead of jumping to the end of its half turn.
    RemoveAndForget(swapCircleAnim, TweenedValue::StaysAsItIs, OnComplete::IsCalled);
}

bool ShootingWidgetView::IsScreenPointBlockedBySwapCircle(Vector2 screenPoint) const
{
    const Camera& camera = BubbleGameplayScreen::instance()->ScreenCamera();
    const WorldSpaceButton2D& words = swapTutorialController->WordsButton();
    const bool isTap = !KESInputManager::instance->IsCurrentTouchADrag(); // a drag over the words is an aim
    // The circle blocks taps and drags alike, the words only a tap and only while they are active.
    return swapCircleButton->ContainsScreenPoint(screenPoint, camera) ||
           (isTap && words.IsActive() && words.ContainsScreenPoint(screenPoint, camera));
}

// Guides.

void ShootingWidgetView::ShowSwapTutorialGuides(bool animate)
{
    swapTutorialController->Show(animate);
}

void ShootingWidgetView::HideSwapTutorialGuides(bool animate)
{
    swapTutorialController->Hide(animate);
}

// One tutorial that is due, for the swap or for a power-up of whichever type, is enough to hold
// the hint back.
void ShootingWidgetView::TryShowFingerSwipeHint()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    bool isOtherTutorialDue = session.ShouldShowSwapTutorial();
    for (const EnumName& type : EnumNames<BulletBubbleType>::ROWS)
        isOtherTutorialDue |=
            session.ShouldShowTutorialArrowForPowerUpType(static_cast<BulletBubbleType>(type.value));
    if (session.TotalNumShotsUsed() == 0 && !isOtherTutorialDue)
        fingerSwipeHintEffect->Show();
}

void ShootingWidgetView::HideFingerSwipeHint()
{
    fingerSwipeHintEffect->Hide();
}

void ShootingWidgetView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, currentBulletPoint, secondBulletPoint, thirdBulletPoint, swapCircleButton,
                           swapCircleSpriteRenderer, bulletCountTextContainer, numOfBulletsText,
                           guideLineView, swapTutorialController, thirdBubbleParticleSystem,
                           extraShotsEffectSpriteRenderer, extraShotsNumberText, fingerSwipeHintEffect);
    // These two belong to the sticky aim but are described as the widget's own fields, so their
    // names are written out.
    fields("maxPositionTimeAccumulation", stickyAim.maxPositionTimeAccumulation);
    fields("shotThresholdTimeLimit", stickyAim.shotThresholdTimeLimit);
    VORPEX_FIELDS(fields, roundingDecimalLimit, precisionMode);
}

} // namespace vorpex
