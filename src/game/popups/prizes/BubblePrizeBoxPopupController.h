// Opens a prize box, and lets the player claim it as it is or doubled by a video.
#pragma once

#include "core/ui/KESPopup.h"
#include "game/popups/prizes/BubblePrizeBoxPopupElements.h"

namespace vorpex
{

enum class BubblePrizeBoxPopupType { None = 0, SagaMapLevel = 1 };

/// A claim grants and saves at once. The popup then leaves the view stack, but lives on until its items have
/// landed.
class BubblePrizeBoxPopupController : public KESPopup<BubblePrizeBoxPopupElements>
{
public:
    static std::string GetPopupNameForAnalytics(BubblePrizeBoxPopupType type);
    static std::string GetEntryPointNameForAnalytics(BubblePrizeBoxPopupType type);

    using KESPopup::Init;
    /// Call it before the popup is shown.
    void Init(BubblePrizeBoxData box);
    void SetPrizeBoxPopupType(BubblePrizeBoxPopupType type) { prizeBoxPopupType = type; }
    /// Called once, just before the popup destroys itself.
    void SetOnDismissedCallback(Listener<> callback) { onDismissedCallback = std::move(callback); }

    // Both do nothing during a claim or a video.
    void HandleClaimButtonPressed();
    void HandleRewardButtonPressed();

    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWillBeShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;

private:
    enum class Doubled { No, Yes };

    BubblePrizeBoxData DoubledBox() const;
    void HandleVideoFinished(bool isRewarded);
    void Grant(Doubled doubled);
    /// For a video's reward that comes after the player has claimed the box as it is.
    static void GrantSecondHalf(const BubblePrizeBoxData& box);
    static void SendAnalyticsEventsForPrizeBox(const BubblePrizeBoxData& box, Doubled doubled);
    void Leave() { Dismiss(); }
    void Finish();

    BubblePrizeBoxData prizeBoxData;
    BubblePrizeBoxPopupType prizeBoxPopupType = BubblePrizeBoxPopupType::None;
    Listener<> onDismissedCallback;
    bool isAnimatingClaimRewards = false; // also while the video runs
    bool isGranted = false;
};

} // namespace vorpex
