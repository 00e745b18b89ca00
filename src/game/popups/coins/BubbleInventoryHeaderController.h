// The coin counter at the top of the screen.
#pragma once

#include "core/ui/KESMultiLayoutUI.h"
#include "game/popups/coins/BubbleInventoryHeaderElements.h"

namespace vorpex
{

/// Coins change in the inventory first. The count that shows lags behind while coins fly in or are counted
/// off, and always ends on the inventory's.
class BubbleInventoryHeaderController : public KESMultiLayoutUI<BubbleInventoryHeaderElements>,
                                        public KESIPersistentUI
{
public:
    /// The interface manager's header; null without a manager.
    static Ref<BubbleInventoryHeaderController> instance();

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void ForceUpdateLayout();
    /// Call it after the screens' first layout.
    void DoFirstUpdate() override { ForceUpdateLayout(); }
    void DoUpdate(const KESTimeVals&) override {}

    // The count.

    int DisplayedCoinCount() const { return currentDisplayedCoinCount; }
    /// Shows the inventory's at once, including coins that still fly.
    void SyncCoinCount();
    void SetCoinCount(int count);
    void AddCoinCount(int count) { SetCoinCount(currentDisplayedCoinCount + count); }
    /// The callback also comes when the next change cuts this one short.
    void PlayCoinCountChangeAnimation(int startCount, int endCount, float endDelay,
                                      const Listener<>& onComplete);
    /// Counts off what was just paid, and leaves a moment to read the rest.
    void PlayCoinsSpentAnimation(int price, const Listener<>& onComplete);

    // Coins that fly in. They must be in the inventory already.

    /// Not started; for the caller's own sequence. From now on the count leaves these coins out until they
    /// land.
    TweenerPtr GetCollectCoinsTween(int numCoins, const Image& sourceImage, float endDelay = 0,
                                    const Listener<>& onComplete = {});
    void PlayCollectCoinsAnimation(int numCoins, const Image& sourceImage, float endDelay = 0,
                                   const Listener<>& onComplete = {});
    /// Only the flight that PlayCollectCoinsAnimation started.
    void CancelCurrentCollectCoinsAnimation();
    Image& GetCollectCoinAnimationTargetImage() const;

    // Showing. The interface manager decides when.

    void SetVisibleImmediately(bool show);
    void SetCanvasGroupAlpha(float alpha);
    void FadeIn();
    /// Afterwards it is inactive and back in its own place.
    void FadeOut();
    void CancelCurrentFadeAnimation();
    void MoveAboveObjectInHierarchy(const SceneObject& target);
    void RestoreOriginalHierarchyPosition();

    void Describe(FieldVisitor& fields) override;

private:
    struct CoinFlight;
    void Land(CoinFlight& flight, int coins);
    void EndFlight(CoinFlight& flight);
    void ShowLandedCoins();

    Ref<CanvasGroup> canvasGroup;
    Ref<SceneObject> originalParent;
    int originalSiblingIndex = 0;
    TweenerPtr currentFadeTween;
    TweenerPtr currentCollectCoinsTween;
    std::shared_ptr<KESTweenSequencer> currentCoinTextTween;
    int currentDisplayedCoinCount = 0;
    int coinsOnTheirWay = 0; // of all flights together
};

} // namespace vorpex
