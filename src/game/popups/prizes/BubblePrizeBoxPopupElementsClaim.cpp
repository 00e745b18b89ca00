// How the items of a claimed box double and fly away.
#include "game/popups/prizes/BubblePrizeBoxPopupElements.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/economy/BubbleInventoryItemDefinitions.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/popups/coins/CollectPath.h"
#include "game/popups/prizes/BubblePrizeBoxPopupItemView.h"
#include "game/screens/BubbleScreenController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"

#include <cmath>
#include <numbers>

namespace vorpex
{

// Looked up again at each call rather than kept, so the landing effect uses the button's place at
// that moment.
static RectTransform& PrizeTargetButton()
{
    return BubbleUIManager::gameInstance()->SagaMapFooter()->GetCurrentLevelButtonRectTransform();
}

// Reveals the doubled amounts at intervals of 0.3 seconds and then starts the ordinary claim.
// Three items change at 0, 0.3 and 0.6 seconds, and the claim follows at 0.9. With no items the
// claim is due at once.
void BubblePrizeBoxPopupElements::PerformDoubleRewardsAnimation(const BubblePrizeBoxData& doubledBox,
                                                                const Listener<>& onStarted,
                                                                const Listener<>& onCompleted)
{
    const auto sequence = std::make_shared<KESTweenSequencer>();
    float delay = 0;
    for (std::size_t index = 0; index < items.size(); ++index) {
        // Every shown item needs an entry in the doubled box, which holds when that is a doubled
        // copy of the box given to Init. The stored data must change too, because the coin flight
        // reads its count from there.
        items[index].data = *doubledBox[items[index].data.itemID];
        const Listener<> reveal(*items[index].view, [item = items[index], index] {
            item.view->SetAmount(item.data);
            item.view->PlayBurstParticles();
            PlayForItem(BubbleAudioHooks::instance().prizeBoxDoubleItem, index);
        });
        sequence->AddTweener(KESGenericTweener::CreateDelay(delay, reveal));
        delay += BURST_PARTICLE_DURATION;
    }
    // Both listeners are captured by value, since the references end with this call, long before
    // the delay does.
    const Listener<> claim(
        *this, [this, onStarted, onCompleted] { PerformClaimRewardsAnimation(onStarted, onCompleted); });
    sequence->AddTweener(KESGenericTweener::CreateDelay(delay, claim));
    sequence->StartSequence();
}

// Builds one sequence from a pulse for each item, a flight for each item and a pulse of the target
// button for each landing. Their delays alone put them in order. The popup may leave when the
// sequence starts, and is finished with when it completes.
void BubblePrizeBoxPopupElements::PerformClaimRewardsAnimation(const Listener<>& onStarted,
                                                               const Listener<>& onCompleted)
{
    FinishOpeningAnimation(); // the back key doesn't wait for the buttons
    // The prizes move out of the popup, so they stay visible when onStarted dismisses it. From
    // here on the completion handler below has to destroy them.
    prizeContainer->SetParent(&KESUIManager::instance->GetUiRoot()->Object());

    const BubbleUIAnimationParameters& parameters = BubbleUIAnimationParameters::instance();
    const float step = parameters.prizeBoxItemMoveTweenDelay;
    claimRewardsSequence = std::make_shared<KESTweenSequencer>();
    // The first flight waits for the dismiss delay and for the whole pulse, which begins after
    // that same delay.
    float delay = PRIZE_BOX_POPUP_DISMISS_DELAY + parameters.prizeBoxItemScaleDuration;
    std::size_t hits = 0;
    for (const ShownItem& item : items) {
        AddItemPulse(*item.view);
        // Coins go last wherever they stand in the list. With three items, first delay D and step
        // s, the other two leave at D and D + s. The coins leave at D + 3s if they come first, and
        // at D + 5s if they come last. Only the other items advance the delay and the hit count,
        // so coins leave no gap in the landing sounds.
        if (item.data.itemID == BubbleInventoryItemDefinitions::instance()->coinItemID()) {
            AddCoinFlight(item, delay + step * static_cast<float>(items.size()));
        } else {
            AddItemFlight(*item.view, delay, hits++);
            AddTargetButtonPulse(delay + parameters.prizeBoxItemMoveTweenDuration);
            delay += step;
        }
    }
    claimRewardsSequence->onSequenceStarted += onStarted;
    // Keeps its own reference to the container instead of using this object. The prizes go before
    // onCompleted, which may destroy the popup.
    claimRewardsSequence->onSequenceCompleted += [prizes = prizeContainer, onCompleted](bool, bool) {
        if (prizes)
            prizes->Destroy();
        onCompleted();
    };
    claimRewardsSequence->StartSequence();
}

void BubblePrizeBoxPopupElements::CancelClaimRewardsSequence()
{
    // There is no sequence before the first claim, so layouts that aren't claiming ignore the
    // call.
    if (claimRewardsSequence)
        claimRewardsSequence->CancelSequence();
}

void BubblePrizeBoxPopupElements::AddItemPulse(BubblePrizeBoxPopupItemView& view)
{
    const BubbleUIAnimationParameters& parameters = BubbleUIAnimationParameters::instance();
    Transform& image = view.ItemImage().GetTransform();
    // The tween runs there and back, so each way gets half the duration and the pulse ends just as
    // the first flight begins. Its end also stops the hovering, before the image is moved by a
    // flight.
    claimRewardsSequence->AddTweener(KESScaleTweener::Create(
        image.LocalScale(), image.LocalScale() * parameters.prizeBoxItemScaleFactor, image,
        {.duration = parameters.prizeBoxItemScaleDuration / 2,
         .delay = PRIZE_BOX_POPUP_DISMISS_DELAY,
         .easing = parameters.prizeBoxItemScaleTweenEasing,
         .onComplete = Bind<&BubblePrizeBoxPopupItemView::CancelItemHoverAnimation>(view),
         .style = PlayStyle::PingPongOnce}));
}

void BubblePrizeBoxPopupElements::AddCoinFlight(const ShownItem& coins, float delay)
{
    SceneObject& view = coins.view->Object();
    // The count is the doubled one if a doubling came before. The header supplies the flight; only
    // its delay and its start are set here, and the item's view disappears as the coins set off.
    const TweenerPtr flight = BubbleInventoryHeaderController::instance()->GetCollectCoinsTween(
        coins.data.count, coins.view->ItemImage());
    flight->delay = delay;
    flight->onTweenBegan += {view, [&view] { view.SetActive(false); }};
    claimRewardsSequence->AddTweener(flight);
}

void BubblePrizeBoxPopupElements::AddItemFlight(BubblePrizeBoxPopupItemView& view, float delay,
                                                std::size_t hitIndex)
{
    const BubbleUIAnimationParameters& parameters = BubbleUIAnimationParameters::instance();
    const RectTransform& button = PrizeTargetButton();
    // The target is fixed when the sequence is built, whereas the start of the curve is read again
    // at every step. The scale captured below is the one before the pulse, so the flight shrinks
    // from the normal size.
    const Vector3 end = button.LocalToWorld(Vector3(button.GetRect().Center()));
    const Listener<float> fly(
        view, [&view, &parameters, end, scale = view.ItemImage().GetTransform().LocalScale()](float factor) {
            // The image rests in the middle of its parent, wherever the hovering has left that.
            const KESBezierCurve path = CalculatePathCurve(view.ItemParentIcon().Position(), end,
                                                           parameters.prizeBoxItemMoveTweenCurvatureFactor);
            Transform& image = view.ItemImage().GetTransform();
            image.SetPosition(path.GetPointAlongCurve(factor));
            // An easing may overshoot the range from 0 to 1. The position may follow it, but scale
            // and opacity are clamped. Opacity falls from 1 through 0.6 at the halfway point to
            // 0.2, and the landing then hides the view.
            image.SetLocalScale(scale *
                                Lerp(1.0f, parameters.prizeBoxItemMoveTweenEndScaleFactor, Clamp01(factor)));
            view.ItemImageCanvasGroup().alpha = 1 - 0.8f * Clamp01(factor);
        });
    const Listener<> land(view, [&view, hitIndex] {
        BubbleScreenController::instance()->PlayParticleBurstEffect(
            CollectSpot::Behind(PrizeTargetButton()).position, {});
        PlayForItem(BubbleAudioHooks::instance().prizeBoxItemHits, hitIndex);
        view.Object().SetActive(false);
    });
    claimRewardsSequence->AddTweener(
        KESGenericTweener::Create(fly, {.duration = parameters.prizeBoxItemMoveTweenDuration,
                                        .delay = delay,
                                        .easing = parameters.prizeBoxItemMoveTweenEasing,
                                        .onComplete = land}));
}

void BubblePrizeBoxPopupElements::AddTargetButtonPulse(float delay)
{
    Transform& button = PrizeTargetButton();
    const Listener<float> pulse(button, [&button](float factor) {
        // The sine rises from 0 to 1 at the middle and returns to 0, so the button grows from 1 to
        // 1.1 and back. The BackOut easing lets the rise overshoot a little; at the middle both
        // formulas give 1, so the halves join without a jump.
        const float swell = std::sin(std::numbers::pi_v<float> * factor);
        const float amount = factor < 0.5f ? TweenEasings::EaseValue(TweenEasing::BackOut, swell) : swell;
        button.SetLocalScale(1 + 0.1f * amount);
    });
    claimRewardsSequence->AddTweener(KESGenericTweener::Create(pulse, {.duration = 0.2f, .delay = delay}));
    // Restores the button if the sequence ends in the middle of a pulse. The button belongs to the
    // map and outlives the popup, so it would otherwise stay swollen. One such listener is added
    // for each landing, and repeating it changes nothing.
    claimRewardsSequence->onSequenceCleanup +=
        Listener<bool, bool>(button, [&button](bool, bool) { button.SetLocalScale(1); });
}

} // namespace vorpex
