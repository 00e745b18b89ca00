#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "game/Forward.h"
#include "game/economy/BubblePrizeBox.h"

#include <vector>

namespace vorpex
{

class BubblePrizeBoxPopupItemView;
class KESAudioHookSet;

/// The parts of the prize box popup, and how they move. Nothing here grants anything.
class BubblePrizeBoxPopupElements : public KESMultiLayoutElementBase
{
public:
    static constexpr float PRIZE_BOX_POPUP_DISMISS_DELAY = 0.55f; // seconds before claimed items move
    static constexpr float BURST_PARTICLE_DURATION = 0.3f;        // seconds between items that double

    /// Items without a catalogue entry aren't shown.
    void Init(const BubblePrizeBoxData& box);
    void SetOnClaimButtonPressedCallback(const Listener<>& callback);
    void SetOnRewardButtonPressedCallback(const Listener<>& callback);

    /// The box scales in and opens, its items burst out one by one, then the buttons appear.
    void PlayOpeningAnimation();
    /// Jumps to the end of the opening animation.
    void FinishOpeningAnimation();

    // In BubblePrizeBoxPopupElementsClaim.cpp.

    /// The items leave the popup, which may then go: coins to their counter, the rest to the map's button.
    /// `onCompleted` also comes when it is cancelled.
    void PerformClaimRewardsAnimation(const Listener<>& onStarted, const Listener<>& onCompleted);
    /// Shows the doubled amounts one by one, then claims them.
    void PerformDoubleRewardsAnimation(const BubblePrizeBoxData& doubledBox, const Listener<>& onStarted,
                                       const Listener<>& onCompleted);
    void CancelClaimRewardsSequence();

    void Describe(FieldVisitor& fields) override;

private:
    struct ShownItem {
        BubblePrizeBoxItemData data;
        Ref<BubblePrizeBoxPopupItemView> view;
        Ref<RectTransform> trail;
    };

    /// The sounds of a set rise from item to item; the last one serves all further items.
    static void PlayForItem(KESAudioHookSet& sounds, std::size_t index);
    void AnimatePrizeBoxScaleIn(const Listener<>& onComplete);
    void OpenBox();
    void PlayItemBurstAnimation();
    void AddItemBurst(std::size_t index);
    void SetButtonsShown(float alpha, bool areInteractable);
    void AddItemPulse(BubblePrizeBoxPopupItemView& view);
    void AddCoinFlight(const ShownItem& coins, float delay);
    void AddItemFlight(BubblePrizeBoxPopupItemView& view, float delay, std::size_t hitIndex);
    void AddTargetButtonPulse(float delay);

    Ref<Button> claimButton;
    Ref<CanvasGroup> claimButtonCanvasGroup;
    Ref<Button> rewardButton;
    Ref<CanvasGroup> rewardButtonCanvasGroup;
    Ref<ClipPlayer> prizeBoxOpenAnimation;
    Ref<SceneObject> prizeContainer;
    Ref<SceneObject> flyOverContainer; // for the trails; in the same place as the prizes' container
    Ref<Transform> trailSpawnPoint;
    Ref<RectTransform> prizeItemViewBounds; // its size is the two radii of the items' arc

    std::vector<ShownItem> items; // by ascending id
    TweenerPtr boxTween;          // the scale-in, then the opening
    std::shared_ptr<KESTweenSequencer> itemBurstSequence;
    std::shared_ptr<KESTweenSequencer> claimRewardsSequence;
};

} // namespace vorpex
