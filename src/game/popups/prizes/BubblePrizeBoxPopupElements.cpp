/*
 * Builds the contents of the prize box popup and plays its opening. Init creates a hidden view and
 * a light trail for each item and places the views on an arc. The opening is a chain in which each
 * step starts the next on completion: the box scales in, its clip plays, the items burst out, and
 * the buttons fade in. FinishOpeningAnimation stops this chain at whatever point it has reached
 * and sets the final state directly, so that a claim can begin at once.
 */
#include "game/popups/prizes/BubblePrizeBoxPopupElements.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/MotionTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/economy/BubbleInventoryItemDefinitions.h"
#include "game/popups/prizes/BubblePrizeBoxPopupItemView.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/Template.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/controls/Button.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace vorpex
{

VORPEX_COMPONENT(BubblePrizeBoxPopupElements);

void BubblePrizeBoxPopupElements::Init(const BubblePrizeBoxData& box)
{
    // The buttons can't be seen or pressed until the end of the item burst fades them in.
    SetButtonsShown(0, false);
    rewardButton->Object().SetActive(BubbleGameLogic::IsRewardedVideoEnabled());
    prizeContainer->SetActive(false);

    const BubbleUIAnimationParameters& parameters = BubbleUIAnimationParameters::instance();
    std::vector<BubblePrizeBoxItemData> contents = box.GetItemDataList();
    // This order decides the items' places on the arc, their turn in the animations and which
    // sound each one gets.
    std::sort(contents.begin(), contents.end());
    for (const BubblePrizeBoxItemData& data : contents) {
        const auto* info = BubbleInventoryItemDefinitions::instance()->GetItemInfoForID(data.itemID);
        if (!info)
            continue;
        // The view and its trail start inactive; the item's burst switches each on in its turn.
        auto* view = parameters.prizeBoxPopupItemViewPrefab->Instantiate<BubblePrizeBoxPopupItemView>(
            prizeContainer.Get(), Template::Start::Inactive);
        view->SetItemImage(info->inventoryItemSprite());
        view->SetAmount(data);
        // The trail later flies to the view's anchored position, which only matches if both
        // containers lie in the same place.
        auto* trail = parameters.prizeBoxPopupItemTrailPrefab->Instantiate<RectTransform>(
            flyOverContainer.Get(), Template::Start::Inactive);
        trail->SetLocalPosition(trailSpawnPoint->LocalPosition());
        items.push_back({data, view, trail});
    }

    // On half an ellipse, from right to left.
    const Vector2 radii = prizeItemViewBounds->Size();
    // Dividing by one more than the number of items keeps them off the ends of the arc, and an
    // empty box doesn't divide by zero. Three items stand at 45, 90 and 135 degrees; with radii of
    // 200 and 100 that is about (141, 71), (0, 100) and (-141, 71).
    const float step = std::numbers::pi_v<float> / static_cast<float>(items.size() + 1);
    float angle = 0;
    for (const ShownItem& item : items) {
        angle += step;
        item.view->GetRectTransform().SetAnchoredPosition(
            {radii.x * std::cos(angle), radii.y * std::sin(angle)});
    }
}

void BubblePrizeBoxPopupElements::SetOnClaimButtonPressedCallback(const Listener<>& callback)
{
    claimButton->onClick += callback;
}

void BubblePrizeBoxPopupElements::SetOnRewardButtonPressedCallback(const Listener<>& callback)
{
    rewardButton->onClick += callback;
}

void BubblePrizeBoxPopupElements::SetButtonsShown(float alpha, bool areInteractable)
{
    for (const Ref<CanvasGroup>& group : {claimButtonCanvasGroup, rewardButtonCanvasGroup}) {
        group->alpha = alpha;
        group->SetInteractable(areInteractable);
    }
}

void BubblePrizeBoxPopupElements::PlayForItem(KESAudioHookSet& sounds, std::size_t index)
{
    // The test for an empty set has to come first, because size() - 1 would wrap round to a huge
    // number. With three sounds, index 5 plays the one at index 2.
    if (!sounds.audioHooks.empty())
        sounds[std::min(index, sounds.audioHooks.size() - 1)].Play();
}

// The opening.

void BubblePrizeBoxPopupElements::PlayOpeningAnimation()
{
    AnimatePrizeBoxScaleIn(Bind<&BubblePrizeBoxPopupElements::OpenBox>(*this));
}

void BubblePrizeBoxPopupElements::AnimatePrizeBoxScaleIn(const Listener<>& onComplete)
{
    const BubbleUIAnimationParameters& parameters = BubbleUIAnimationParameters::instance();
    boxTween = KESScaleTweener::Create({0, 0, 0}, {1, 1, 1}, GetPresentationTarget(),
                                       {.duration = parameters.prizeBoxScaleInTweenDuration,
                                        .easing = parameters.prizeBoxScaleInTweenEasing,
                                        .onComplete = onComplete});
    boxTween->Start();
}

void BubblePrizeBoxPopupElements::OpenBox()
{
    // Replaces the finished scale-in, so boxTween is the step that FinishOpeningAnimation has to
    // end.
    boxTween = KESEngineAnimationTweener::Create(
        prizeBoxOpenAnimation, prizeBoxOpenAnimation->GetClip(),
        {.onComplete = Bind<&BubblePrizeBoxPopupElements::PlayItemBurstAnimation>(*this)});
    boxTween->Start();
    BubbleAudioHooks::instance().prizeBoxOpens.Play();
}

void BubblePrizeBoxPopupElements::PlayItemBurstAnimation()
{
    itemBurstSequence = std::make_shared<KESTweenSequencer>();
    for (std::size_t index = 0; index < items.size(); ++index)
        AddItemBurst(index);
    // The delay is taken from the tweens already in the sequence, so this must come after the
    // loop. The buttons accept presses only when the fade reaches 1.
    const auto showButtons = KESGenericTweener::Create(
        Listener<float>(*this, [this](float factor) { SetButtonsShown(factor, factor >= 1); }),
        {.duration = 0.25f, .delay = itemBurstSequence->CalculateTotalDuration()});
    itemBurstSequence->AddTweener(showButtons);
    // The container becomes active while its views are still inactive, so nothing shows before the
    // first ring.
    prizeContainer->SetActive(true);
    itemBurstSequence->StartSequence();
}

/// A light flies out of the box and bursts into a ring, in which the item grows.
void BubblePrizeBoxPopupElements::AddItemBurst(std::size_t index)
{
    BubblePrizeBoxPopupItemView& view = *items[index].view;
    RectTransform& trail = *items[index].trail;
    Image& outline = view.ItemCircleOutline();

    // Start, size and target are captured now, so every step is computed from fixed values instead
    // of adding up. The trail reaches the item's place at twice its size.
    const Listener<float> fly(trail, [&trail, from = trail.AnchoredPosition(), size = trail.SizeDelta(),
                                      to = view.GetRectTransform().AnchoredPosition()](float factor) {
        trail.SetAnchoredPosition(Lerp(from, to, factor));
        trail.SetSizeDelta(size * (1 + factor));
    });
    // Each item starts 0.2 seconds after the one before. The item at index 1 flies from 0.2 to 0.7
    // seconds, its ring widens until 0.9, and its icon grows until 1.25.
    const auto flight =
        KESGenericTweener::Create(fly, {.duration = 0.5f, .delay = 0.2f * static_cast<float>(index)});
    flight->onTweenBegan += {trail, [&trail] { trail.Object().SetActive(true); }};
    flight->onTweenCompleted += {trail, [&trail] { trail.Object().SetActive(false); }};

    const float widest = BubbleUIAnimationParameters::instance().prizeBoxPopupItemCircleOutlineMaxScale;
    // Fades from the outline's own opacity to nothing while the ring widens from 1 to its largest
    // size.
    const Listener<float> widen(view, [&outline, widest, alpha = outline.color.a](float factor) {
        outline.GetRectTransform().SetSizeDelta(Vector2{1, 1} * Lerp(1.0f, widest, factor));
        outline.color.a = Lerp(alpha, 0.0f, factor);
    });
    const auto ring =
        KESGenericTweener::Create(widen, {.duration = 0.2f, .delay = flight->delay + flight->duration});
    // The whole view must be active for the ring to show, so the icon inside it is hidden until
    // its own growth begins.
    ring->onTweenBegan += {view, [&view, &outline] {
                               view.ItemParentIcon().Object().SetActive(false);
                               view.Object().SetActive(true);
                               outline.Object().SetActive(true);
                           }};
    ring->onTweenCompleted += {view, [&view, &outline, index] {
                                   outline.Object().SetActive(false);
                                   view.PlayItemAppearParticles();
                                   PlayForItem(BubbleAudioHooks::instance().prizeBoxItemAppears, index);
                               }};

    const auto growth = KESScaleTweener::Create({0.1f, 0.1f, 1}, {1, 1, 1}, view.ItemParentIcon(),
                                                {.duration = 0.35f, .delay = ring->delay + ring->duration});
    growth->onTweenBegan += {view, [&view] { view.ItemParentIcon().Object().SetActive(true); }};

    itemBurstSequence->AddTweeners(std::vector<TweenerPtr>{flight, ring, growth});
}

void BubblePrizeBoxPopupElements::FinishOpeningAnimation()
{
    // Stopping the tweens can leave trails, rings and icons halfway, so everything below sets
    // their final state by hand. After a complete opening this only repeats values that already
    // hold. The buttons' opacity is left as it is.
    RemoveAndForget(boxTween, TweenedValue::JumpsToItsEnd);
    if (const auto burst = std::exchange(itemBurstSequence, nullptr))
        burst->CancelSequence();
    // Shows the box open even if the scale-in was still running and the clip had not started.
    prizeBoxOpenAnimation->SampleAt(1);
    prizeContainer->SetActive(true);
    for (const ShownItem& item : items) {
        item.trail->Object().SetActive(false);
        item.view->Object().SetActive(true);
        item.view->ItemCircleOutline().Object().SetActive(false);
        item.view->ItemParentIcon().Object().SetActive(true);
        item.view->ItemParentIcon().SetLocalScale(1);
    }
}

void BubblePrizeBoxPopupElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, claimButton, claimButtonCanvasGroup, rewardButton, rewardButtonCanvasGroup,
                           prizeBoxOpenAnimation, prizeContainer, flyOverContainer, trailSpawnPoint,
                           prizeItemViewBounds);
}

} // namespace vorpex
