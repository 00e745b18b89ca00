// The experience bar, which slides in at the top of the screen.
#pragma once

#include "core/ui/KESMultiLayoutUI.h"
#include "framework/progression/views/bar/DOVProgressionElements.h"
#include "framework/progression/views/bar/PlayerProgressionSource.h"

namespace vorpex
{

/// Shows the player's state before the awards that still wait in the progression manager's queue, so that
/// each award is counted up from where the bar stood.
class DOVProgressionController : public KESMultiLayoutUI<DOVProgressionElements>,
                                 public KESIPresentableUIView,
                                 public PlayerProgressionSource
{
public:
    /// A slide that is cut short by the opposite one calls back at once.
    void ShowProgressionUI(const KESLayout& layout, bool argIsInteractable, Listener<> onShown = {});
    /// Does nothing, and doesn't call back, when it is hidden already.
    void HideProgressionUI(Listener<> onHidden = {});
    bool visible() const { return _visible; }
    void BringToFront();
    void ReloadView() { DisplayedLayout().ReloadViewData(); }

    /// Does nothing while the bar is off the screen or busy with another award. The callback also comes when
    /// the award ends because its layout goes.
    void StartProgressionAnimation(const Transform& origin, std::uint32_t xp, Listener<> onComplete = {});
    void CancelAnimation(bool performCallback);

    // Titles.
    void SetInteractable(bool argIsInteractable);
    void ShowTitlesUnlocked() { ForEachLayout(&Elements::TriggerNewTitlesAwarded); }
    void SetGenderSelectionAvailable(bool isAvailable);
    void SetOnTitleListShown(Listener<> callback) { titlePopupOpened = std::move(callback); }

    bool IsTitlePopupVisible() const override { return titlePopupVisible; }
    bool CanTitleBeChanged() const override { return isInteractable; }
    void SetTitlePopupVisible(bool isVisible) override;
    void SetTitlesScrollPercent(float percent) override { titlePopupScroll = percent; }
    float GetTitlesScrollPercent() const override { return titlePopupScroll; }

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void Describe(FieldVisitor& fields) override;

    // The bar moves by itself, also on the view stack.
    void ViewWillBeShown() override {}
    void ViewWasShown() override {}
    void ViewWillBeDismissed() override {}
    void ViewWasDismissed() override {}
    bool HandleBackButtonPressed() override { return false; }
    std::shared_ptr<KESPresentationParams> GetPresentationParams() override { return nullptr; }
    Transform* GetPresentationTarget() override;

private:
    /// Slides the bar in or out, as `_visible` says.
    void Slide(const Listener<>& onComplete);

    float showHideDuration = 1; // seconds
    TweenEasing tweenAlpha = TweenEasing::Linear;
    TweenEasing tweenPosition = TweenEasing::Linear;

    bool _visible = false;
    bool isInteractable = false;
    bool titlePopupVisible = false;
    float titlePopupScroll = -1;
    Listener<> titlePopupOpened;
    Listener<> animationCompleteCallback;
    std::shared_ptr<KESTweenerBase> fade;
    std::shared_ptr<KESTweenerBase> slide;
};

} // namespace vorpex
