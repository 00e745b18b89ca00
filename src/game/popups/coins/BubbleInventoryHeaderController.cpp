#include "game/popups/coins/BubbleInventoryHeaderController.h"

#include "core/audio/KESAudioManager.h"
#include "core/audio/KESAudioRequest.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/coins/BubbleCollectEffects.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"

#include <algorithm>

namespace vorpex
{
VORPEX_COMPONENT(BubbleInventoryHeaderController);

Ref<BubbleInventoryHeaderController> BubbleInventoryHeaderController::Instance()
{
    const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance();
    return ui ? ui->InventoryHeader() : nullptr;
}

void BubbleInventoryHeaderController::Init(const KESLayout& argCurrentLayout,
                                           const KESLayout& argSupportedLayouts)
{
    if (!originalParent) { // the first update may run twice
        originalParent = Object().Parent();
        originalSiblingIndex = Object().SiblingIndex();
        KESMultiLayoutUI::Init(argCurrentLayout, argSupportedLayouts);
    }
    SyncCoinCount();
}

void BubbleInventoryHeaderController::HandleLayoutChanged(const KESLayout& argLayout)
{
    KESMultiLayoutUI::HandleLayoutChanged(argLayout);
    ForEachLayout(&Elements::HandleLayoutChanged, argLayout);
}

void BubbleInventoryHeaderController::ForceUpdateLayout()
{
    HandleLayoutChanged(KESUIManager::currentLayout);
}

// The count.

void BubbleInventoryHeaderController::SyncCoinCount()
{
    coinsOnTheirWay = 0;
    ShowLandedCoins();
}

void BubbleInventoryHeaderController::ShowLandedCoins()
{
    SetCoinCount(std::max(BubbleInventoryManager::instance->GetCurrentCoinCount() - coinsOnTheirWay, 0));
}

void BubbleInventoryHeaderController::SetCoinCount(int argCount)
{
    currentDisplayedCoinCount = argCount;
    ForEachLayout(&Elements::SetCoinCount, argCount);
}

void BubbleInventoryHeaderController::PlayCoinCountChangeAnimation(int argStartCount, int argEndCount,
                                                                   float argEndDelay,
                                                                   const Listener<>& argOnComplete)
{
    if (const auto running = std::exchange(currentCoinTextTween, nullptr))
        running->CancelSequence(false, true);
    SetCoinCount(argStartCount);

    const Listener<float> count(*this, [this, argStartCount, argEndCount](float factor) {
        const double change = double(argEndCount) - argStartCount; // floats skip large counts
        const int shown = static_cast<int>(argStartCount + Clamp01(factor) * change);
        if (shown != currentDisplayedCoinCount)
            SetCoinCount(shown);
    });
    const float seconds = BubbleUIAnimationParameters::instance().inventoryHeaderCoinCountChangeDuration;
    currentCoinTextTween = std::make_shared<KESTweenSequencer>();
    currentCoinTextTween->AddTweener(KESGenericTweener::Create(count, {.duration = seconds}));
    if (argEndDelay > 0)
        currentCoinTextTween->AddTweener(KESGenericTweener::CreateDelay(seconds + argEndDelay));
    currentCoinTextTween->onSequenceCompleted += [argOnComplete](bool, bool) { argOnComplete(); };
    currentCoinTextTween->StartSequence();
}

void BubbleInventoryHeaderController::PlayCoinsSpentAnimation(int argPrice, const Listener<>& argOnComplete)
{
    constexpr float SECONDS_TO_READ = 0.2f;
    SyncCoinCount();
    const int coins = currentDisplayedCoinCount;
    PlayCoinCountChangeAnimation(coins + argPrice, coins, SECONDS_TO_READ, argOnComplete);
}

// Coins that fly in.

struct BubbleInventoryHeaderController::CoinFlight {
    int coinsLeft = 0;
    std::shared_ptr<KESAudioRequest> loopSound;
};

TweenerPtr BubbleInventoryHeaderController::GetCollectCoinsTween(int argCoinCount,
                                                                 const Image& argSourceImage,
                                                                 float argEndDelay,
                                                                 const Listener<>& argOnComplete)
{
    const auto flight = std::make_shared<CoinFlight>(CoinFlight{std::max(argCoinCount, 0), nullptr});
    coinsOnTheirWay += flight->coinsLeft;
    ShowLandedCoins();

    const Listener<int> onCoinLanded(*this, [this, flight](int share) { Land(*flight, share); });
    const Listener<> onAllLanded(*this, [this, flight, argOnComplete] {
        EndFlight(*flight);
        DisplayedLayout().PulseCoinIcon(0.2f);
        BubbleAudioHooks::instance().defaultCollectCoinsCap.Play();
        argOnComplete();
    });
    BubbleCollectCoinEffect* effect = BubbleCollectCoinEffect::GetEffectInstance();
    const TweenerPtr coins =
        effect ? effect->GetEffectTweener(
                     argCoinCount, CollectSpot::Behind(argSourceImage.GetRectTransform()),
                     CollectSpot::Behind(GetCollectCoinAnimationTargetImage().GetRectTransform()),
                     onCoinLanded, onAllLanded)
               : KESGenericTweener::CreateDelay(0, onAllLanded);

    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(coins);
    if (argEndDelay > 0)
        sequence->AddTweener(KESGenericTweener::CreateDelay(coins->duration + argEndDelay));
    const auto whole = std::make_shared<KESSequenceTweener>(sequence);
    // A tweener that is stopped during its delay leaves its sequence untouched.
    whole->onTweenCleanup += Listener<KESTweenerBase&>(*this, [this, flight, sequence](KESTweenerBase&) {
        sequence->ForceCleanupSequence(true, false);
        if (flight->coinsLeft > 0)
            EndFlight(*flight);
    });
    return whole;
}

void BubbleInventoryHeaderController::Land(CoinFlight& flight, int coins)
{
    flight.coinsLeft -= coins;
    coinsOnTheirWay = std::max(coinsOnTheirWay - coins, 0); // they may have been counted by a sync
    ShowLandedCoins();
    DisplayedLayout().PulseCoinIcon(0.1f);
    if (!flight.loopSound)
        flight.loopSound =
            BubbleAudioHooks::instance().defaultCollectCoinsLoop.Play({}, 0, KESAudioRequest::INFINITE_LOOP);
}

void BubbleInventoryHeaderController::EndFlight(CoinFlight& flight)
{
    coinsOnTheirWay = std::max(coinsOnTheirWay - std::exchange(flight.coinsLeft, 0), 0);
    ShowLandedCoins();
    ForEachLayout(&Elements::CancelCoinIconPulse);
    if (const auto sound = std::exchange(flight.loopSound, nullptr))
        KESAudioManager::instance->StopRequest(sound);
}

void BubbleInventoryHeaderController::PlayCollectCoinsAnimation(int argCoinCount, const Image& argSourceImage,
                                                                float argEndDelay,
                                                                const Listener<>& argOnComplete)
{
    currentCollectCoinsTween = GetCollectCoinsTween(argCoinCount, argSourceImage, argEndDelay, argOnComplete);
    currentCollectCoinsTween->Start();
}

void BubbleInventoryHeaderController::CancelCurrentCollectCoinsAnimation()
{
    const TweenerPtr flight = std::exchange(currentCollectCoinsTween, nullptr);
    if (!flight || !flight->TweenRunning())
        return;
    flight->Remove(false, true);
    SyncCoinCount();
}

Image& BubbleInventoryHeaderController::GetCollectCoinAnimationTargetImage() const
{
    return DisplayedLayout().GetCollectCoinAnimationTargetImage();
}

// Showing.

void BubbleInventoryHeaderController::SetVisibleImmediately(bool argShow)
{
    CancelCurrentFadeAnimation();
    SetCanvasGroupAlpha(1); // a fade may have left it transparent
    Object().SetActive(argShow);
}

void BubbleInventoryHeaderController::SetCanvasGroupAlpha(float argAlpha)
{
    canvasGroup->alpha = Clamp01(argAlpha);
}

void BubbleInventoryHeaderController::FadeIn()
{
    const float start = Object().IsSwitchedOn() ? canvasGroup->alpha : 0;
    SetVisibleImmediately(true);
    const BubbleUIAnimationParameters& parameters = BubbleUIAnimationParameters::instance();
    currentFadeTween =
        KESCanvasGroupAlphaTweener::Create(start, 1, canvasGroup,
                                           {.duration = parameters.inventoryHeaderFadeInDuration,
                                            .easing = parameters.inventoryHeaderFadeInEasing});
    currentFadeTween->Start();
}

void BubbleInventoryHeaderController::FadeOut()
{
    const float start = canvasGroup->alpha;
    CancelCurrentFadeAnimation();
    const Listener<> leave(*this, [this] {
        SetVisibleImmediately(false);
        RestoreOriginalHierarchyPosition();
    });
    const BubbleUIAnimationParameters& parameters = BubbleUIAnimationParameters::instance();
    currentFadeTween =
        KESCanvasGroupAlphaTweener::Create(start, 0, canvasGroup,
                                           {.duration = parameters.inventoryHeaderFadeOutDuration,
                                            .easing = parameters.inventoryHeaderFadeOutEasing,
                                            .onComplete = leave});
    currentFadeTween->Start();
}

void BubbleInventoryHeaderController::CancelCurrentFadeAnimation()
{
    if (const TweenerPtr fade = std::exchange(currentFadeTween, nullptr); fade && fade->TweenRunning())
        fade->Remove(false, true);
}

void BubbleInventoryHeaderController::MoveAboveObjectInHierarchy(const SceneObject& argTarget)
{
    Object().SetParent(argTarget.Parent(), SceneObject::Pose::KeepLocal);
    Object().MoveInFrontOfSiblings(); // so that the target's index doesn't count the header
    Object().SetSiblingIndex(argTarget.SiblingIndex() + 1);
}

void BubbleInventoryHeaderController::RestoreOriginalHierarchyPosition()
{
    Object().SetParent(originalParent.Get(), SceneObject::Pose::KeepLocal);
    Object().SetSiblingIndex(originalSiblingIndex);
}

void BubbleInventoryHeaderController::Describe(FieldVisitor& fields)
{
    KESMultiLayoutUI::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, canvasGroup);
}

} // namespace vorpex
