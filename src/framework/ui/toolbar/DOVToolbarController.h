// The persistent bar of buttons at the bottom of the screen, or at its side.
#pragma once

#include "core/tween/Forward.h"
#include "core/ui/KESMultiLayoutUI.h"
#include "framework/ui/toolbar/DOVToolbarElements.h"

namespace vorpex
{

/// Setters go to every layout, questions to the displayed one. DOVToolbarElements explains the buttons.
class DOVToolbarController : public KESMultiLayoutUI<DOVToolbarElements>,
                             public KESIPersistentUI,
                             public KESIHandednessChangedHandler
{
public:
    using Slot = DOVToolbarButtonSlot;
    static constexpr float TOGGLE_ANIMATION_DURATION = 0.25f; // seconds

    // Buttons.

    void SetButton(Slot argSlot, const std::shared_ptr<Sprite>& argSprite, const std::string& argText,
                   const Listener<>& argCallback);
    void SetButtonCallback(Slot argSlot, const Listener<>& argCallback);
    void SetButtonSprite(Slot argSlot, const std::shared_ptr<Sprite>& argSprite);
    void SetButtonInteractable(Slot argSlot, bool argIsInteractable);
    void SetAllButtonsInteractable(bool argIsInteractable);
    void SetPressReleaseToolbarButtonCallbacks(Slot argSlot, const Listener<>& argOnPress,
                                               const Listener<>& argOnRelease);
    void ShowToolbarButton(Slot argSlot, bool argShow);
    void SetButtonFlashing(Slot argSlot, bool argIsFlashing);
    void SetButtonFlashData(Slot argSlot, const Elements::ButtonFlashData& argData);
    void AttachButtonBadge(Slot argSlot, const std::shared_ptr<Template>& argBadgePrefab);
    void RemoveButtonBadge(Slot argSlot);

    // The whole bar. Sizes are canvas units.

    virtual bool IsToolbarShowing() const { return isShowing; }
    /// Slides it in or out. A running slide turns back where it is, and calls its callback at once.
    virtual void ToggleToolbar(Listener<> argOnCompletion = {});
    virtual float GetWidth() const;
    /// From the bottom of the screen, while it shows.
    virtual float GetTopPosition() const { return TopOf(DisplayedLayout(), currentOrientation); }
    float GetTopPositionForLayout(const KESLayout& argLayout);
    virtual float GetSidePanelSize() const
    {
        return GetWidth() + GetOffsetForOrientation(currentOrientation).x;
    }
    virtual bool BlocksScreenPoint(Vector2 argScreenPoint, const Camera& argUICamera) const;
    /// The designers' distance from the bottom, or more where the safe area asks for it.
    virtual Vector2 GetOffsetForOrientation(KESLayout::LayoutOrientations argOrientation) const;

    void Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& argLayout) override;
    void HandleHandednessChanged(KESHandedness argHandedness) override;
    void Describe(FieldVisitor& fields) override;

protected:
    virtual void ApplyOffsetToCurrentLayout();

private:
    float TopOf(const Elements& argElements, KESLayout::LayoutOrientations argOrientation) const;
    void CleanupRunningToggleTween();
    void SetVisibility(bool argIsVisible);

    float landscapeOffset = 0;
    float portraitOffset = 0;
    float tabletLandscapeOffset = 0;
    float tabletPortraitOffset = 0;
    float androidSafeAreaBufferOffset = 20; // kept free above the unsafe margin
    bool fadeInAndOut = false;

    KESLayout::LayoutOrientations currentOrientation = KESLayout::LayoutOrientations::Portrait;
    std::shared_ptr<KESTweenerBase> toggleAnimation;
    bool isShowing = true;
    bool wasToggleInterrupted = false;
};

} // namespace vorpex
