/*
 * Keeps a coin counter in step with the inventory while coins fly in or are counted off. The
 * number that shows is the inventory's count less coinsOnTheirWay, a total that all flights share.
 * Each flight also holds its own CoinFlight, so that landing, finishing and being stopped take
 * away just the coins that are still its own. GetCollectCoinsTween raises the total, Land lowers
 * it share by share, and EndFlight settles what is left. Fades and moves in the hierarchy work on
 * the same object: the end of a fade-out, even a cancelled one, also puts the header back in its
 * original place.
 */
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

Ref<BubbleInventoryHeaderController> BubbleInventoryHeaderController::instance()
{
    const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance();
    return ui ? ui->InventoryHeader() : nullptr;
}

void BubbleInventoryHeaderController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    // originalParent doubles as the mark of a finished first run. Reading the place again after
    // MoveAboveObjectInHierarchy would record a borrowed spot as the original one.
    if (!originalParent) { // the first update may run twice
        originalParent = Object().Parent();
        originalSiblingIndex = Object().SiblingIndex();
        KESMultiLayoutUI::Init(currentLayout, supportedLayouts);
    }
    SyncCoinCount();
}

void BubbleInventoryHeaderController::HandleLayoutChanged(const KESLayout& layout)
{
    KESMultiLayoutUI::HandleLayoutChanged(layout);
    ForEachLayout(&Elements::HandleLayoutChanged, layout);
}

void BubbleInventoryHeaderController::ForceUpdateLayout()
{
    // Elements skip a layout that comes before the screens have their layout values, so the same
    // layout has to be applied once more afterwards.
    HandleLayoutChanged(KESUIManager::currentLayout);
}

// The count.

void BubbleInventoryHeaderController::SyncCoinCount()
{
    // Flights in the air keep their own coinsLeft and still report landings after this, which is
    // why Land and EndFlight stop the total at 0.
    coinsOnTheirWay = 0;
    ShowLandedCoins();
}

void BubbleInventoryHeaderController::ShowLandedCoins()
{
    // With 500 in the inventory and 30 in the air, 470 shows. The floor matters when coins are
    // spent during a flight: 10 less 30 shows 0, not -20.
    SetCoinCount(std::max(BubbleInventoryManager::instance->GetCurrentCoinCount() - coinsOnTheirWay, 0));
}

void BubbleInventoryHeaderController::SetCoinCount(int count)
{
    currentDisplayedCoinCount = count;
    ForEachLayout(&Elements::SetCoinCount, count);
}

void BubbleInventoryHeaderController::PlayCoinCountChangeAnimation(int startCount, int endCount,
                                                                   float endDelay,
                                                                   const Listener<>& onComplete)
{
    // The field is emptied before the old sequence ends, so a callback that starts another change
    // doesn't meet that sequence again. The cancel precedes SetCoinCount, so whatever the old
    // callback does to the count is overwritten by the new start.
    if (const auto running = std::exchange(currentCoinTextTween, nullptr))
        running->CancelSequence(OnComplete::IsCalled);
    SetCoinCount(startCount);

    const Listener<float> count(*this, [this, startCount, endCount](float factor) {
        // From 100 to 50, a factor of 0.25 gives 87.5, and the cast drops the fraction to show 87.
        const double change = double(endCount) - startCount; // floats skip large counts
        const int shown = static_cast<int>(startCount + Clamp01(factor) * change);
        // Small changes give the same whole number for many frames; the labels are only set when
        // it differs.
        if (shown != currentDisplayedCoinCount)
            SetCoinCount(shown);
    });
    const float seconds = BubbleUIAnimationParameters::instance().inventoryHeaderCoinCountChangeDuration;
    currentCoinTextTween = std::make_shared<KESTweenSequencer>();
    currentCoinTextTween->AddTweener(KESGenericTweener::Create(count, {.duration = seconds}));
    // The delay spans the count and the pause together, not just the pause: a count of 1 second
    // with an endDelay of 0.2 needs 1.2.
    if (endDelay > 0)
        currentCoinTextTween->AddTweener(KESGenericTweener::CreateDelay(seconds + endDelay));
    currentCoinTextTween->onSequenceCompleted += [onComplete](bool, bool) { onComplete(); };
    currentCoinTextTween->StartSequence();
}

void BubbleInventoryHeaderController::PlayCoinsSpentAnimation(int price, const Listener<>& onComplete)
{
    constexpr float SECONDS_TO_READ = 0.2f;
    // The price must have left the inventory already. With 70 left after paying 30, the count runs
    // from 100 down to 70. The sync comes first so that coins in flight don't lower either end.
    SyncCoinCount();
    const int coins = currentDisplayedCoinCount;
    PlayCoinCountChangeAnimation(coins + price, coins, SECONDS_TO_READ, onComplete);
}

// Coins that fly in.

struct BubbleInventoryHeaderController::CoinFlight {
    // Coins of this flight that have neither landed nor been settled; 0 once EndFlight has run.
    int coinsLeft = 0;
    std::shared_ptr<KESAudioRequest> loopSound;
};

TweenerPtr BubbleInventoryHeaderController::GetCollectCoinsTween(int numCoins, const Image& sourceImage,
                                                                 float endDelay, const Listener<>& onComplete)
{
    // Shared, because the landing callbacks and the cleanup below use it long after this method
    // has returned. A negative amount becomes 0 and leaves the total alone.
    const auto flight = std::make_shared<CoinFlight>(CoinFlight{std::max(numCoins, 0), nullptr});
    coinsOnTheirWay += flight->coinsLeft;
    ShowLandedCoins();

    const Listener<int> onCoinLanded(*this, [this, flight](int share) { Land(*flight, share); });
    // EndFlight has to come first: it stops the looping sound before the closing one plays, and it
    // resets the icon's scale, which would wipe out a pulse started earlier.
    const Listener<> onAllLanded(*this, [this, flight, onComplete] {
        EndFlight(*flight);
        DisplayedLayout().PulseCoinIcon(0.2f);
        BubbleAudioHooks::instance().defaultCollectCoinsCap.Play();
        onComplete();
    });
    // Without an effect, a delay of 0 takes its place and carries onAllLanded, so the count is
    // still settled and the caller still gets its callback.
    BubbleCollectCoinEffect* effect = BubbleCollectCoinEffect::GetEffectInstance();
    const TweenerPtr coins =
        effect ? effect->GetEffectTweener(
                     numCoins, CollectSpot::Behind(sourceImage.GetRectTransform()),
                     CollectSpot::Behind(GetCollectCoinAnimationTargetImage().GetRectTransform()),
                     onCoinLanded, onAllLanded)
               : KESGenericTweener::CreateDelay(0, onAllLanded);

    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(coins);
    // Measured from the start of the flight, hence the flight's duration is added to the pause.
    if (endDelay > 0)
        sequence->AddTweener(KESGenericTweener::CreateDelay(coins->duration + endDelay));
    const auto whole = std::make_shared<KESSequenceTweener>(sequence);
    // A tweener that is stopped during its delay leaves its sequence untouched.
    whole->onTweenCleanup += Listener<KESTweenerBase&>(*this, [this, flight, sequence](KESTweenerBase&) {
        // This runs after a normal end too. By then onAllLanded has set coinsLeft to 0, so
        // EndFlight isn't repeated; after an early stop it puts the coins that never landed into
        // the count.
        sequence->ForceCleanupSequence(true);
        if (flight->coinsLeft > 0)
            EndFlight(*flight);
    });
    return whole;
}

void BubbleInventoryHeaderController::Land(CoinFlight& flight, int coins)
{
    // With flights of 30 and 20, the total is 50; a share of 3 from the first leaves it 27 and the
    // total 47.
    flight.coinsLeft -= coins;
    coinsOnTheirWay = std::max(coinsOnTheirWay - coins, 0); // they may have been counted by a sync
    ShowLandedCoins();
    DisplayedLayout().PulseCoinIcon(0.1f);
    // The loop starts with the first share that lands, not with the flight, and is kept in the
    // flight so that EndFlight can stop it.
    if (!flight.loopSound)
        flight.loopSound =
            BubbleAudioHooks::instance().defaultCollectCoinsLoop.Play({}, 0, KESAudioRequest::INFINITE_LOOP);
}

void BubbleInventoryHeaderController::EndFlight(CoinFlight& flight)
{
    // Taking coinsLeft out and leaving 0 makes a second call subtract nothing. Coins of other
    // flights stay out of the count.
    coinsOnTheirWay = std::max(coinsOnTheirWay - std::exchange(flight.coinsLeft, 0), 0);
    ShowLandedCoins();
    // Goes to each layout, as the one on display may have changed since the pulse began.
    ForEachLayout(&Elements::CancelCoinIconPulse);
    if (const auto sound = std::exchange(flight.loopSound, nullptr))
        KESAudioManager::instance->StopRequest(sound);
}

void BubbleInventoryHeaderController::PlayCollectCoinsAnimation(int numCoins, const Image& sourceImage,
                                                                float endDelay, const Listener<>& onComplete)
{
    currentCollectCoinsTween = GetCollectCoinsTween(numCoins, sourceImage, endDelay, onComplete);
    currentCollectCoinsTween->Start();
}

void BubbleInventoryHeaderController::CancelCurrentCollectCoinsAnimation()
{
    // Cleared before Remove, so that a completion callback that cancels again finds nothing to do.
    const TweenerPtr flight = std::exchange(currentCollectCoinsTween, nullptr);
    if (!flight || !flight->TweenRunning())
        return;
    flight->Remove(TweenedValue::StaysAsItIs, OnComplete::IsCalled);
    // This resets the total for all flights, so coins of flights started through
    // GetCollectCoinsTween show at once as well.
    SyncCoinCount();
}

Image& BubbleInventoryHeaderController::GetCollectCoinAnimationTargetImage() const
{
    return DisplayedLayout().GetCollectCoinAnimationTargetImage();
}

// Showing.

void BubbleInventoryHeaderController::SetVisibleImmediately(bool show)
{
    // Cancelling a fade-out runs its completion, which calls this method again with false and
    // restores the hierarchy. The field is already empty then, so it goes no deeper, and the lines
    // below let the outer call's `show` win. A move above another object must therefore come after
    // this call.
    CancelCurrentFadeAnimation();
    SetCanvasGroupAlpha(1); // a fade may have left it transparent
    Object().SetActive(show);
}

void BubbleInventoryHeaderController::SetCanvasGroupAlpha(float alpha)
{
    canvasGroup->alpha = Clamp01(alpha);
}

void BubbleInventoryHeaderController::FadeIn()
{
    // Read before SetVisibleImmediately puts the alpha at 1. Fading in during a fade-out at 0.4
    // goes on from 0.4; an inactive header starts from 0.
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
    // Read before the cancel, since ending an earlier fade-out sets the alpha back to 1.
    const float start = canvasGroup->alpha;
    CancelCurrentFadeAnimation();
    // The alpha is 1 again after this, so it is being inactive that keeps the header unseen.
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
        fade->Remove(TweenedValue::StaysAsItIs, OnComplete::IsCalled);
}

void BubbleInventoryHeaderController::MoveAboveObjectInHierarchy(const SceneObject& target)
{
    // Take siblings H, A, B, C with H the header and B the target. Moved to the end, the header
    // leaves A, B, C, H; B has index 1, and index 2 gives A, B, H, C. Had H stayed first, B's
    // index would be 2, and 3 would put the header above C too.
    Object().SetParent(target.Parent(), SceneObject::Pose::KeepLocal);
    Object().MoveInFrontOfSiblings(); // so that the target's index doesn't count the header
    Object().SetSiblingIndex(target.SiblingIndex() + 1);
}

void BubbleInventoryHeaderController::RestoreOriginalHierarchyPosition()
{
    // The parent goes first, because the index counts among that parent's children.
    Object().SetParent(originalParent.Get(), SceneObject::Pose::KeepLocal);
    Object().SetSiblingIndex(originalSiblingIndex);
}

void BubbleInventoryHeaderController::Describe(FieldVisitor& fields)
{
    KESMultiLayoutUI::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, canvasGroup);
}

} // namespace vorpex
